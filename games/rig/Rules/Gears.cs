using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Something that turns about its axle, by itself or because others drive it.</summary>
public interface ISelfRotator
{
    /// <summary>Radians a second, to the left.</summary>
    float curSpeed { get; }

    bool RotateSelf { get; set; }
    float RotateSelfSpeed { get; set; }

    /// <summary>Those that drive it at this moment.</summary>
    HashSet<ISelfRotator> Drives { get; }

    void RotateByOther(float speed);
}

/// <summary>What gears and rotors have in common. <see cref="GearTrain"/> decides how fast each turns.</summary>
public abstract class Wheel : EleMono, ISelfRotator
{
    private const float ToDegrees = 180 / MathF.PI, Loud = 1, Strain = 60, StrainSpeed = 40;

    /// <summary>A cage or a stone that slows this motor down while it rises, and stops it at the top.</summary>
    public EleMonoProgress? triggerEle;

    public bool rotateSelf;

    /// <summary>Radians a second.</summary>
    public float rotateSelfSpeed;

    /// <summary>It is heard when it begins to turn.</summary>
    public bool hasSfx;

    internal bool IsDriven;
    internal float Planned;

    public float curSpeed { get; private set; }

    public HashSet<ISelfRotator> Drives { get; } = [];

    /// <summary>Those that drive it contradict each other.</summary>
    public bool isJammed
    {
        get;
        internal set
        {
            if (value && !field)
            {
                Sound("gear break", 1);
                Effect("sparks", Transform.Position, 0.6f);
            }

            field = value;
        }
    }

    /// <summary>Loose ones turn nothing.</summary>
    public bool IsMounted => Object.IsActive && (magnet == null || magnet.isMagnetStatic || magnet.IsAttached);

    bool ISelfRotator.RotateSelf { get => rotateSelf; set => rotateSelf = value; }

    float ISelfRotator.RotateSelfSpeed { get => rotateSelfSpeed; set => rotateSelfSpeed = value; }

    /// <summary>1 while what it lifts stands where it began, less the higher it is, 0 at the end.</summary>
    public float speedMult => triggerEle == null ? 1 : triggerEle.reacheEnd ? 0 : triggerEle.Value * 0.7f + 0.3f;

    /// <summary>How fast it would turn by itself.</summary>
    public float OwnSpeed => rotateSelf ? rotateSelfSpeed * speedMult : 0;

    public void RotateByOther(float speed)
    {
        if (hasSfx && MathF.Abs(speed) > Loud && MathF.Abs(curSpeed) <= Loud) Sound("gear", 1);
        curSpeed = speed;
        if (!IsMounted) return;
        // What is jammed strains against its neighbours.
        var strain = isJammed ? Strain * MathF.Cos((float)Clock.Time * StrainSpeed) : 0;
        rb!.Spin = new(0, 0, speed * ToDegrees + strain);
    }
}

/// <summary>A wheel with teeth.</summary>
public sealed class Ele_Gear : Wheel
{
    public const float ToothSize = 0.065f;

    public int teeth = 12;

    public float Radius => teeth * ToothSize;

    /// <summary>Turns it so that its teeth fit between those of another one.</summary>
    internal void Align(Ele_Gear other)
    {
        var way = Transform.Position - other.Transform.Position;
        var direction = MathF.Atan2(way.Y, way.X);
        var turned = (other.Transform.Euler.Z * MathF.PI / 180 - direction) * other.teeth / MathF.Tau;
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, direction + MathF.PI - (turned + 0.5f) * MathF.Tau / teeth);
    }
}

/// <summary>A drum. It winds up the rope that is tied to it, and turns with the gear on its axle or with a bar on its pin.</summary>
public sealed class Ele_Rotor : Wheel
{
    public float drum = 0.4f;

    /// <summary>On the same axle.</summary>
    public Ele_Gear? gear;
}

/// <summary>Lets motors drive all wheels that hang together, each gear against its neighbour, once in each step.</summary>
public sealed class GearTrain : QuibMono
{
    private const float Play = 0.12f, Same = 0.01f;

    /// <summary>Slower gears, in radians a second, make no noise.</summary>
    private const float Audible = 1.5f, LowestPitch = 0.8f, PitchGain = 0.08f;

    /// <summary>Heard as long as gears drive each other: the faster, the higher.</summary>
    public SoundSource? audioSource;

    private readonly List<(Wheel A, Wheel B, float Ratio)> links = [];
    private readonly List<Wheel> train = [];
    private readonly HashSet<Ele_Gear> aligned = [];
    private Wheel[] wheels = [];
    private Ele_Bar[] bars = [];

    protected override void OnStart() => (wheels, bars) = (Object.GetAllBelow<Wheel>(), Object.GetAllBelow<Ele_Bar>());

    protected override void OnFixedUpdate()
    {
        if (wheels.Length == 0) return;
        FindLinks();
        foreach (var wheel in wheels)
        {
            wheel.Drives.Clear();
            wheel.IsDriven = false;
            wheel.Planned = 0;
        }

        // One can put pieces together in peace.
        var turns = Root.Any<ProgressMgr>()!.state == "running" && Root.Any<UIInputMgr>()!.dragging == null;
        foreach (var wheel in wheels)
            if (turns && wheel.rotateSelf && !wheel.IsDriven) Drive(wheel);
        foreach (var wheel in wheels)
        {
            wheel.isJammed &= wheel.IsDriven && wheel.Planned == 0;
            wheel.RotateByOther(wheel.Planned);
        }

        if (audioSource != null) Rattle(audioSource);
    }

    private void Rattle(SoundSource source)
    {
        var fastest = 0f;
        foreach (var wheel in wheels)
            if (wheel is Ele_Gear { Drives.Count: > 0 }) fastest = MathF.Max(fastest, MathF.Abs(wheel.curSpeed));
        if (fastest <= Audible)
        {
            if (source.IsPlaying) source.Stop();
            return;
        }

        source.Pitch = LowestPitch + PitchGain * fastest;
        if (!source.IsPlaying) source.Play();
    }

    private void FindLinks()
    {
        links.Clear();
        for (var i = 0; i < wheels.Length; i++)
        {
            if (wheels[i] is Ele_Rotor { gear: { } axle } rotor) links.Add((rotor, axle, 1));
            if (wheels[i] is not Ele_Gear gear) continue;
            if (!gear.IsMounted) aligned.Remove(gear);
            for (var k = 0; k < i; k++)
            {
                if (wheels[k] is not Ele_Gear other || !gear.IsMounted || !other.IsMounted) continue;
                var gap = Vector2.Distance(gear.Transform.Position.AsVector2(), other.Transform.Position.AsVector2()) - gear.Radius - other.Radius;
                if (gap > Play) continue;
                links.Add((gear, other, gap < -Play ? 0 : -other.Radius / gear.Radius));
                if (!aligned.Contains(gear)) gear.Align(other);
                else if (!aligned.Contains(other)) other.Align(gear);
                aligned.Add(gear);
                aligned.Add(other);
            }
        }

        foreach (var bar in bars)
            if (bar.IsFitted) links.Add((bar.bar1!.connectedTo!, bar.bar2!.connectedTo!, 1));
    }

    private void Drive(Wheel motor)
    {
        train.Clear();
        train.Add(motor);
        motor.IsDriven = true;
        motor.Planned = motor.OwnSpeed;
        var isJammed = false;
        for (var i = 0; i < train.Count; i++)
        {
            var driver = train[i];
            foreach (var (a, b, ratio) in links)
            {
                if (a != driver && b != driver) continue;
                var driven = a == driver ? b : a;
                var speed = ratio == 0 ? 0 : driver.Planned * (a == driver ? 1 / ratio : ratio);
                // Wheels that overlap stand in each other's way.
                isJammed |= ratio == 0 || (driven.IsDriven ? MathF.Abs(driven.Planned - speed) > Same : driven.rotateSelf
                    && MathF.Abs(driven.OwnSpeed - speed) > Same);
                if (driven.IsDriven) continue;
                driven.Drives.Add(driver);
                driven.IsDriven = true;
                driven.Planned = speed;
                train.Add(driven);
            }
        }

        if (!isJammed) return;
        foreach (var wheel in train)
        {
            wheel.Planned = 0;
            wheel.isJammed = true;
        }
    }
}
