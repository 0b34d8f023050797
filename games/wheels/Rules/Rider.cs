namespace ZozovevaReved;

/// <summary>
/// A soapbox with a driver, two axles and the wheels that somebody has drawn. A wheel hangs on a mount: an object "temp" whose pieces are
/// bars, and joints where the line bends.
/// </summary>
public abstract class Rider : RacePart
{
    /// <summary>The small wheel that is always there.</summary>
    public const float Hub = 0.16f;

    /// <summary>Of one unit of the slate. A large circle is 215 of them in radius.</summary>
    protected const float Unit = 0.66f / 215;

    private const float Thickness = 0.08f;

    /// <summary>Smaller wheels do not burn.</summary>
    private const int LeastToBurn = 8;

    /// <summary>More corners than that, and a mesh begins another one.</summary>
    private const int MostCorners = 65535;

    private const float Balance = 8, Pop = 0.2f, Between = 0.04f, Tilt = 0.5f, TiltBack = 0.2f, Rotor = 1500;

    /// <summary>The wheels turn flat so far from the middle, where they are clear of the car.</summary>
    private const float RotorSide = 1.25f;

    /// <summary>How far a car may lean before it is turned back, and how hard.</summary>
    private const float MostPitch = 35, Righting = 12;

    /// <summary>Its axles are two apart. Whatever tears them farther than that has crushed it.</summary>
    private const float Torn = 4;

    [NotStored] public Transform Car = null!, Front = null!, Back = null!, FR = null!, FL = null!, BR = null!, BL = null!;
    [NotStored] public LunTaiScr lun1 = null!, lun2 = null!;
    [NotStored] public ManNode mankongzhi = null!;
    [NotStored] public Body3D carrig = null!;

    /// <summary>It climbs a wall.</summary>
    [NotStored] public bool isTouchWall;

    [NotStored] public bool isFly;

    /// <summary>It has not stopped for good.</summary>
    [NotStored] public bool clear = true;

    private Transform[] mounts = [];
    private Body3D[] bodies = [];

    /// <summary>Where its bodies were when it was whole.</summary>
    private readonly Vector3[] places = new Vector3[3];

    private float side;

    /// <summary>What water, walls, ice and air give for the shape of the wheels.</summary>
    public abstract float GetSpeed();

    /// <summary>Height of its lane at the start.</summary>
    public float Lane { get; private set; }

    public float Z => Car.Position.Z;

    /// <summary>For a moment a crushed car may be anywhere, also behind the finish.</summary>
    public bool IsWhole => Vector3.Distance(Front.Position, Back.Position) < Torn;

    /// <summary>Of the larger wheels.</summary>
    public float Radius => MathF.Max(lun1.Radius, lun2.Radius);

    /// <summary>How fast he turns his wheels, and how much he makes of their shape.</summary>
    public virtual float Haste => 1;

    /// <inheritdoc cref="Haste"/>
    public virtual float Strength => 1;

    protected abstract Color Chalk { get; }

    /// <summary>How many pieces a fire leaves.</summary>
    protected abstract int Rest(int pieces);

    /// <summary>Takes over a car that stands on its lane.</summary>
    protected void Onset(Transform model, bool isPlayer)
    {
        Lane = model.Position.Y;
        Car = model[1];
        Front = model[2];
        Back = model[3];
        FR = Front[0];
        FL = Front[1];
        BR = Back[0];
        BL = Back[1];
        side = FR.LocalPosition.X;
        carrig = Car.Object.Get<Body3D>()!;
        mankongzhi = Car[3].Object.Get<ManNode>()!;
        lun1 = Front.Object.Add<LunTaiScr>();
        lun2 = Back.Object.Add<LunTaiScr>();
        lun1.Onset(isPlayer);
        lun2.Onset(isPlayer);
        mounts = [FR, BR, FL, BL];
        bodies = [carrig, lun1.rig, lun2.rig];
    }

    public virtual void Staryouxi()
    {
        lun1.Stargame();
        lun2.Stargame();
    }

    public virtual void StopMove()
    {
        lun1.Overgame();
        lun2.Overgame();
        if (!clear) return;
        clear = false;
        CallLater(nameof(ClearRig), 1);
    }

    /// <summary>It stands, and nothing moves it any more.</summary>
    public void ClearRig()
    {
        foreach (var part in new[] { Front, Back, Car })
        {
            if (part.Object.Get<HingeJoint>() is { } joint) joint.DestroyNow();
            if (part.Object.Get<Body3D>() is not { } body) continue;
            body.Velocity = default;
            body.Spin = default;
            body.DestroyNow();
        }
    }

    /// <summary>Its wheels become rotors that lie flat, or wheels again.</summary>
    public virtual void SetFly(bool isfly)
    {
        if (isFly == isfly) return;
        isFly = isfly;
        var seconds = isfly ? Tilt : TiltBack;
        foreach (var mount in mounts)
        {
            var isRight = mount == FR || mount == BR;
            mount.KillTweens();
            mount.LocalMoveXTo((isRight ? 1 : -1) * (isfly ? RotorSide : side), seconds);
            var turn = mount.LocalTurnTo(Upright * Rotation.FromEuler(isfly ? isRight ? -90 : 90 : 0, 0, 0), seconds);
            if (mount == FL) turn.OnDone(Land);
        }

        // In the air they touch nothing.
        if (isfly) SetSolid(false);

        void Land()
        {
            Resetires();
            if (isFly) return;
            SetSolid(true);
            Lift();
        }
    }

    public virtual void Feixing()
    {
        lun1.ShowFlyEff();
        lun2.ShowFlyEff();
    }

    public virtual void TingFeixing()
    {
        lun1.HidFlyeEff();
        lun2.HidFlyeEff();
    }

    /// <summary>Only the wheels of that axle burn.</summary>
    public virtual void BurntireFront() => Burn(lun1, FR, FL);

    /// <inheritdoc cref="BurntireFront"/>
    public virtual void BurntireBack() => Burn(lun2, BR, BL);

    /// <summary>All wheels as they were drawn, not turned.</summary>
    public void Resetires()
    {
        foreach (var mount in mounts)
            if (mount.ChildCount > 0) mount[0].LocalRotation = Quaternion.Identity;
    }

    /// <summary>Takes all wheels off.</summary>
    public void ClearTires()
    {
        foreach (var mount in mounts)
            if (mount.ChildCount > 0) mount[0].Object.DestroyNow();
    }

    /// <summary>Makes one mesh of all pieces of a wheel, and of its hub and spokes.</summary>
    public void Combine(Transform Tires)
    {
        var wheel = Tires[0];
        var scene = Race.cjkongzhiqi;
        var look = new Mesh { Name = "CombineTire" };
        var ends = new List<Vector2>();
        foreach (var part in wheel.Object.GetAllBelow<MeshRenderer>())
        {
            if (look.Positions.Count + part.Mesh!.Positions.Count > MostCorners) Show();
            var place = part.Transform.Matrix * wheel.InverseMatrix;
            look.Append(part.Mesh, place);
            part.Enabled = false;
            // Bars lie along x, between two ends.
            if (part.Transform.SiblingIndex > 0) continue;
            ends.Add(Vector3.Transform(new(-0.5f, 0, 0), place).AsVector2());
            ends.Add(Vector3.Transform(new(0.5f, 0, 0), place).AsVector2());
        }

        if (ends.Count == 0) return;
        foreach (var end in new[] { ends[0], ends[^1] }) look.Append(scene.Joint, Matrix4x4.CreateTranslation(new(end, 0)));
        for (var i = 0; i < look.Colors.Count; i++) look.Colors[i] = Chalk.Packed & 0xFFFFFF | look.Colors[i] & 0xFF000000;
        look.Append(scene.HubLook, Matrix4x4.Identity);
        for (var i = 0; i < ends.Count; i += Math.Max(2, ends.Count / 8 * 2))
            look.Append(scene.Spoke, Matrix4x4.CreateScale(ends[i].Length(), 1, 1) * Matrix4x4.CreateRotationZ(MathF.Atan2(ends[i].Y, ends[i].X))
                * Matrix4x4.CreateTranslation(new(ends[i] / 2, 0)));
        Show();

        void Show()
        {
            look.Apply();
            var shown = World.Create<MeshRenderer>("CombineTire", wheel);
            shown.Mesh = look;
            shown.Material = scene.Material;
            look = new() { Name = "CombineTire" };
        }
    }

    public void RemoveCombine(Transform Tires)
    {
        var wheel = Tires[0];
        for (var i = wheel.ChildCount - 1; i > 0 && wheel[i].Name.Contains("Combine", StringComparison.Ordinal); i--) wheel[i].Object.DestroyNow();
    }

    /// <summary>In the air nothing but the rotors turns.</summary>
    public void Level()
    {
        foreach (var body in bodies) body.Spin = default;
        Front.Rotation = Back.Rotation = Quaternion.Identity;
        Car.Rotation = Quaternion.Slerp(Car.Rotation, Quaternion.Identity, Clock.Share(Balance));
    }

    /// <summary>All three bodies go that way.</summary>
    public void Push(Vector3 velocity)
    {
        foreach (var body in bodies) body.Velocity = velocity;
    }

    /// <summary>Turns the wheels about the hubs that look along x.</summary>
    protected static readonly Quaternion Upright = Rotation.FromEuler(0, -90, 0);

    /// <summary>Lays a wheel along points of the slate on the front right mount.</summary>
    protected Transform Lay(IReadOnlyList<Vector3> points)
    {
        var wheel = World.Create("temp", FR).Transform;
        wheel.LocalPosition = default;
        wheel.LocalRotation = Quaternion.Identity;
        wheel.LocalScale = Vector3.One;
        var before = Vector2.Zero;
        for (var i = 1; i < points.Count; i++)
        {
            var from = points[i - 1].AsVector2() * Unit;
            var to = points[i].AsVector2() * Unit;
            if (from == to) continue;
            var way = Vector2.Normalize(to - from);
            if (before != default && before != way) AddPiece(from, before + way, 0);
            AddPiece((from + to) / 2, way, Vector2.Distance(from, to));
            before = way;
        }

        return wheel;

        // One without a length is a joint.
        void AddPiece(Vector2 place, Vector2 way, float length)
        {
            var piece = World.Instantiate(Race.cjkongzhiqi.Tire_Cube, wheel).Transform;
            piece.LocalPosition = new(place, 0);
            piece.LocalRotation = Rotation.About(Vector3.UnitZ, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
            piece[0].Object.SetActive(length > 0);
            piece[1].Object.SetActive(length == 0);
            if (length == 0) return;
            piece[0].LocalScale = new(length, 1, 1);
            piece[0].Object.Get<CapsuleCollider>()!.Height = (length + 2 * Thickness) / length;
        }
    }

    /// <summary>Hangs copies of the finished wheel on the other mounts, and lets the car stand on them.</summary>
    /// <param name="delay">Seconds until one sees them, one after another.</param>
    protected void Spread(float delay = 0)
    {
        foreach (var mount in new[] { BR, FL, BL }) World.Instantiate(FR[0].Object, mount).Name = "temp";
        Resetires();
        foreach (var mount in mounts)
            foreach (var shown in mount[0])
            {
                if (shown.Name != "CombineTire") continue;
                shown.LocalScale = new(0.01f);
                shown.ScaleTo(1, Pop).Ease(Ease.BackOut).Delay(delay += Between);
            }

        lun1.Onsettui(true);
        lun2.Onsettui(false);
        foreach (var axle in new[] { lun1, lun2 })
        {
            if (!isFly) axle.Transform.Rotation = Quaternion.Identity;
            axle.SetSpeed(GetSpeed());
            Measure(axle);
        }

        // The crates on which it stood.
        Car.Parent![0].Object.SetActive(false);
        foreach (var body in bodies) body.Kind = BodyKind.Dynamic;
        SetSolid(!isFly);
        if (!isFly) Lift();
    }

    protected override void OnFixedUpdate()
    {
        if (carrig == null || carrig.IsDestroyed) return;
        carrig.GravityShare = lun1.IsHeld || lun2.IsHeld ? 0 : 1;
        var pitch = MathF.IEEERemainder(Car.Euler.X, 360);
        if (!isTouchWall && MathF.Abs(pitch) > MostPitch) carrig.AddTorque(new(-pitch * Righting, 0, 0), Engine.Push.Acceleration);
    }

    protected override void OnUpdate()
    {
        if (!carrig.IsDestroyed) Mend();
        if (!isFly || lun1.ttype == WheelMode.Stopped) return;
        foreach (var mount in mounts)
            if (mount.ChildCount > 0) mount[0].Rotate(Vector3.UnitZ, Rotor * Clock.Delta);
    }

    /// <summary>How large the wheels of an axle are.</summary>
    private static void Measure(LunTaiScr axle)
    {
        var farthest = 0f;
        foreach (var piece in axle.Transform[0][0])
        {
            if (piece.ChildCount == 0) continue;
            var half = Vector3.Transform(Vector3.UnitX, piece.LocalRotation) * (piece[0].Object.IsSelfActive ? piece[0].LocalScale.X / 2 : 0);
            farthest = MathF.Max(farthest, MathF.Max((piece.LocalPosition + half).Length(), (piece.LocalPosition - half).Length()));
        }

        axle.Radius = MathF.Max(Hub, farthest + Thickness);
    }

    private void Burn(LunTaiScr axle, Transform right, Transform left)
    {
        if (right.ChildCount == 0) return;
        RemoveCombine(right);
        RemoveCombine(left);
        var pieces = right[0].ChildCount;
        if (pieces > LeastToBurn)
            foreach (var wheel in new[] { right[0], left[0] })
                for (var i = pieces - 1; i >= Rest(pieces); i--) wheel[i].Object.DestroyNow();
        Combine(right);
        Combine(left);
        Measure(axle);
    }

    /// <summary>Both wheels of an axle go as one, so those on the right touch the ground for both.</summary>
    private void SetSolid(bool isSolid)
    {
        foreach (var mount in mounts)
            foreach (var piece in mount.Object.GetAllBelow<CapsuleCollider>()) piece.Enabled = isSolid && (mount == FR || mount == BR);
    }

    /// <summary>Wheels that are caught between an edge and what moves can throw a car out of the world: it goes on from where it was.</summary>
    private void Mend()
    {
        var isWhole = IsWhole;
        for (var i = 0; i < bodies.Length; i++)
        {
            var body = bodies[i];
            var place = bodies[i].Transform;
            if (isWhole) places[i] = place.Position;
            else
            {
                place.Position = places[i];
                place.Rotation = Quaternion.Identity;
                body.Velocity = default;
                body.Spin = default;
            }
        }
    }

    /// <summary>New wheels may reach into the ground.</summary>
    private void Lift()
    {
        var rise = 0f;
        foreach (var axle in new[] { lun1, lun2 })
        {
            var low = axle.Object.GetAllBelow<Collider>().Where(static piece => piece.Enabled).Min(static piece => piece.Bounds.Min.Y);
            var from = axle.Transform.Position + new Vector3(0, 1.5f, 0);
            var floor = World.Physics3D.Ray(from, -Vector3.UnitY, 6, ~(1 << ZozovevaRevedEnter.WheelLayer), triggers: false);
            if (floor is { } found) rise = MathF.Max(rise, found.Point.Y - low);
        }

        if (rise <= 0) return;
        foreach (var part in new[] { Car, Front, Back }) part.Position += new Vector3(0, rise + 0.02f, 0);
    }
}
