using Engine;
using Kit;

namespace ZozovevaReved;

/// <summary>A soapbox with a driver, two axles and the wheels that somebody has drawn.</summary>
public abstract class Rider : RacePart
{
    /// <summary>Of the slate's units.</summary>
    private const float Scale = 0.66f / 215;

    private const float Thickness = 0.08f, Hub = 0.16f;

    /// <summary>From the middle to the wheels.</summary>
    private const float Side = 0.9f;

    private readonly List<SceneObject> wheels = [];

    public Transform Car { get; private set; } = null!;
    public LunTaiScr lun1 { get; private set; } = null!;
    public LunTaiScr lun2 { get; private set; } = null!;
    public ManNode mankongzhi { get; private set; } = null!;
    public Body3D carrig { get; private set; } = null!;

    /// <summary>Null until something was drawn.</summary>
    public Tires? Tires { get; private set; }

    /// <summary>What the ground gives for the shape of the wheels.</summary>
    public virtual float fspeed => Tires?.fspeed ?? 0;

    /// <summary>Of the wheels, as large as they are.</summary>
    public float Radius { get; private set; } = Hub;

    /// <summary>Height of its lane at the start.</summary>
    public float Lane { get; private set; }

    public float Z => Car.Position.Z;

    private Body3D[] Bodies => [carrig, lun1.Body, lun2.Body];

    protected abstract Color Chalk { get; }

    /// <summary>Puts a driver on his lane.</summary>
    public void Onset(SceneObject model, Vector3 start)
    {
        Lane = start.Y;
        model.Transform.Position = start;
        Car = model.Transform.Find("car")!;
        (carrig, mankongzhi) = (Car.Object.Get<Body3D>()!, Car.Object.GetBelow<ManNode>()!);
        (lun1, lun2) = (Axle("front"), Axle("back"));

        LunTaiScr Axle(string name)
        {
            var axle = model.Transform.Find(name)!.Object.Add<LunTaiScr>();
            axle.Rider = this;
            return axle;
        }
    }

    /// <summary>Other wheels, at once.</summary>
    public virtual void ChangeTire(Tires tires)
    {
        Tires = tires;
        foreach (var wheel in wheels) wheel.DestroyNow();
        wheels.Clear();
        Radius = MathF.Max(Hub, tires.Radius * Scale + Thickness);
        var look = Combine(tires);
        foreach (var axle in new[] { lun1, lun2 })
        {
            axle.Transform.Rotation = Quaternion.Identity;
            var solid = World.Create("temp", axle.Transform);
            solid.Tag = "tag3";
            wheels.Add(solid);
            AddColliders(solid.Transform, tires);
            foreach (var side in new[] { -Side, Side })
            {
                var shown = World.Create<MeshRenderer>("Wheel", solid.Transform);
                (shown.Mesh, shown.Material) = (look, Race.cjkongzhiqi.Material);
                shown.Transform.LocalPosition = new(side, 0, 0);
                shown.Transform.LocalScale = new(0.3f);
                shown.Transform.ScaleTo(1, 0.2f).Ease(Ease.BackOut);
            }
        }

        foreach (var body in Bodies) body.Kind = BodyKind.Dynamic;
        Lift();
    }

    /// <summary>Half of the wheels is gone.</summary>
    public void Burntire()
    {
        if (Tires?.Burn() is { } rest) ChangeTire(rest);
    }

    public void Staryouxi()
    {
        lun1.Stargame();
        lun2.Stargame();
    }

    public void StopMove()
    {
        lun1.Overgame();
        lun2.Overgame();
    }

    public float GetSpeed() => fspeed;

    /// <summary>Its wheels become propellers, or wheels again.</summary>
    public void SetFly(bool isfly)
    {
        if (isfly) Feixing();
        else TingFeixing();
    }

    public void Feixing()
    {
        lun1.ShowFlyEff();
        lun2.ShowFlyEff();
    }

    public void TingFeixing()
    {
        lun1.HidFlyeEff();
        lun2.HidFlyeEff();
    }

    public void Push(Vector3 velocity)
    {
        foreach (var body in Bodies) body.Velocity = velocity;
    }

    /// <summary>It stays level, unless it climbs a wall.</summary>
    protected override void OnFixedUpdate()
    {
        if (carrig == null) return;
        var isHeld = lun1.ttype is WheelMode.Wall or WheelMode.Water or WheelMode.Fly || lun2.ttype is WheelMode.Wall or WheelMode.Water or WheelMode.Fly;
        carrig.GravityShare = isHeld ? 0 : 1;
        var pitch = MathF.IEEERemainder(Car.Euler.X, 360);
        if (lun1.ttype != WheelMode.Wall && MathF.Abs(pitch) > 35) carrig.AddTorque(new(-pitch * 12, 0, 0), Engine.Push.Acceleration);
    }

    private void AddColliders(Transform wheel, Tires tires)
    {
        var hub = wheel.Object.Add<SphereCollider>();
        (hub.Radius, hub.Surface, wheel.Object.Layer) = (Hub, Race.cjkongzhiqi.Rubber, ZozovevaRevedEnter.WheelLayer);
        for (var i = 1; i < tires.Points.Count; i++)
        {
            var (from, to) = (tires.Points[i - 1] * Scale, tires.Points[i] * Scale);
            var (middle, way) = ((from + to) / 2, to - from);
            var piece = World.Create<CapsuleCollider>("Piece", wheel);
            piece.Object.Layer = ZozovevaRevedEnter.WheelLayer;
            piece.Transform.LocalPosition = new(0, middle.Y, middle.X);
            piece.Transform.LocalRotation = Rotation.About(Vector3.UnitX, -MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
            (piece.Direction, piece.Radius, piece.Height, piece.Surface) = (2, Thickness, way.Length() + 2 * Thickness, Race.cjkongzhiqi.Rubber);
        }
    }

    /// <summary>One mesh for all wheels: bars, the joints between them, and some spokes.</summary>
    private Mesh Combine(Tires tires)
    {
        var (look, scene) = (new Mesh { Name = "CombineTire" }, Race.cjkongzhiqi);
        var (bar, joint, spoke) = (Painted(scene.Bar), Painted(scene.Joint), scene.Spoke);
        look.Append(scene.HubLook, Matrix4x4.Identity);
        for (var i = 0; i < tires.Points.Count; i++)
        {
            var point = tires.Points[i] * Scale;
            look.Append(joint, Matrix4x4.CreateTranslation(0, point.Y, point.X));
            if (i > 0) look.Append(bar, Between(tires.Points[i - 1] * Scale, point));
            if (i % Math.Max(1, tires.Points.Count / 4) == 0) look.Append(spoke, Between(default, point));
        }

        look.Apply();
        return look;

        // Bars are one long, along z.
        static Matrix4x4 Between(Vector2 from, Vector2 to)
        {
            var (middle, way) = ((from + to) / 2, to - from);
            return Matrix4x4.CreateScale(1, 1,
                MathF.Max(way.Length(), 0.01f)) * Matrix4x4.CreateRotationX(-MathF.Atan2(way.Y, way.X)) * Matrix4x4.CreateTranslation(0, middle.Y, middle.X);
        }

        Mesh Painted(Mesh plain)
        {
            var painted = new Mesh();
            painted.Append(plain, Matrix4x4.Identity);
            for (var i = 0; i < painted.Colors.Count; i++) painted.Colors[i] = Chalk.Packed & 0xFFFFFF | painted.Colors[i] & 0xFF000000;
            return painted;
        }
    }

    /// <summary>New wheels may reach into the ground.</summary>
    private void Lift()
    {
        var rise = 0f;
        foreach (var axle in new[] { lun1, lun2 })
        {
            var low = axle.Object.GetAllBelow<Collider>().Min(static piece => piece.Bounds.Min.Y);
            var from = axle.Transform.Position + new Vector3(0, 1.5f, 0);
            if (World.Physics3D.Ray(from, -Vector3.UnitY, 6, ~(1 << ZozovevaRevedEnter.WheelLayer)) is { } floor) rise = MathF.Max(rise, floor.Point.Y - low);
        }

        if (rise <= 0) return;
        foreach (var part in new[] { Car, lun1.Transform, lun2.Transform }) part.Position += new Vector3(0, rise + 0.02f, 0);
    }
}
