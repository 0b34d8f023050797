using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>A wheel with teeth. It turns while it sits on an axle and another one drives it.</summary>
public sealed class Ele_Gear : EleMono
{
    public float radius = 0.8f;

    /// <summary>It is a motor.</summary>
    public bool rotateSelf;

    /// <summary>Radians a second, to the left.</summary>
    public float rotateSelfSpeed;

    public Transform? wheel;

    public float curSpeed { get; internal set; }

    /// <summary>Wheels that drive it contradict each other, or stand in its way.</summary>
    public bool isJammed { get; internal set; }

    /// <summary>Loose ones turn nothing.</summary>
    public bool IsMounted => magnet == null || magnet.isAbsorbing;

    internal bool isDriven;

    protected override void OnUpdate()
    {
        if (curSpeed != 0) wheel!.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, curSpeed * Clock.Delta);
    }
}

/// <summary>Winds up the chain of a cage when its wheel turns to the left, and lets it down when it turns to the right.</summary>
public sealed class Ele_Rotor : EleMono
{
    /// <summary>The drum is smaller than the wheel.</summary>
    private const float Drum = 0.45f;

    public Ele_Gear? gear;
    public Ele_Cage? cage;
    public LineRenderer? chain;

    protected override void OnFixedUpdate()
    {
        if (gear!.curSpeed != 0 && Flow.state == "running") cage!.Pull(gear.curSpeed * Drum * Clock.FixedStep);
    }

    protected override void OnLateUpdate()
    {
        chain!.Points.Clear();
        chain.Points.Add(default);
        chain.Points.Add(new(0, cage!.Transform.Position.Y + CageTop - Transform.Position.Y, 0));
    }

    /// <summary>From the middle of a cage to its roof.</summary>
    public const float CageTop = 1.2f;
}

/// <summary>Lets motors drive all wheels that touch, each against its neighbour.</summary>
public sealed class GearTrain : QuibMono
{
    private const float Play = 0.12f;

    private readonly List<Ele_Gear> train = [];
    private Ele_Gear[] gears = [];

    protected override void OnStart() => gears = [.. Object.GetAllBelow<Ele_Gear>()];

    protected override void OnFixedUpdate()
    {
        foreach (var gear in gears) (gear.curSpeed, gear.isDriven, gear.isJammed) = (0, false, false);
        foreach (var motor in gears)
            if (motor.rotateSelf && !motor.isDriven) Drive(motor);
    }

    private void Drive(Ele_Gear motor)
    {
        train.Clear();
        train.Add(motor);
        (motor.curSpeed, motor.isDriven) = (motor.rotateSelfSpeed, true);
        var isJammed = false;
        for (var i = 0; i < train.Count; i++)
        {
            var driver = train[i];
            foreach (var gear in gears)
            {
                if (gear == driver || !gear.IsMounted) continue;
                var gap = Vector2.Distance(gear.Transform.Position.AsVector2(), driver.Transform.Position.AsVector2()) - gear.radius - driver.radius;
                if (gap > Play) continue;
                var speed = -driver.curSpeed * driver.radius / gear.radius;
                isJammed |= gap < -Play || MathF.Abs((gear.isDriven ? gear.curSpeed : gear.rotateSelf ? gear.rotateSelfSpeed : speed) - speed) > 0.01f;
                if (gear.isDriven) continue;
                (gear.curSpeed, gear.isDriven) = (speed, true);
                train.Add(gear);
            }
        }

        if (!isJammed) return;
        foreach (var gear in train) (gear.curSpeed, gear.isJammed) = (0, true);
    }
}
