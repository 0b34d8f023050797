using Engine;

namespace ZozovevaReved;

/// <summary>A stretch of both lanes on which wheels go in another way.</summary>
public abstract class Zone : RacePart
{
    /// <summary>Along the race.</summary>
    public float qidian, enddian;

    /// <summary>Of the lane before it, from its start.</summary>
    public float Height;

    public abstract WheelMode Mode { get; }

    public bool GetZainei(float z) => z > qidian && z < enddian;

    /// <summary>How high an axle wants to be in it.</summary>
    public virtual float HeightFor(LunTaiScr axle) => axle.Rider.Lane + Height + axle.Rider.Radius;

    /// <summary>An axle has come in.</summary>
    public virtual void Greet(LunTaiScr axle) { }

    protected override void OnCreate() => Race.cjkongzhiqi.Zones.Add(this);
}

/// <summary>A basin. Who gets out of it must be up before its end.</summary>
public sealed class ShuimianScr : Zone
{
    private const float Dip = 0.5f, Bank = 1.6f;

    public override WheelMode Mode => WheelMode.Water;

    public override float HeightFor(LunTaiScr axle) =>
        base.HeightFor(axle) + (axle.Transform.Position.Z > enddian - Bank ? 0.06f : -Dip - axle.Rider.Radius / 2);

    public override void Greet(LunTaiScr axle)
    {
        Race.effkongzhi.Show("splash", axle.Transform.Position);
        if (axle == Race.changjcaozuo.lun1) World.Sounds.Play("splash");
    }
}

public sealed class IceScr : Zone
{
    public override WheelMode Mode => WheelMode.Ice;
}

/// <summary>Burns what is in it.</summary>
public sealed class JavaScr : Zone
{
    public override WheelMode Mode => WheelMode.Lava;
}

/// <summary>Straight up.</summary>
public sealed class WallScr : Zone
{
    /// <summary>Where it stands, and how high it is.</summary>
    public float Face, Rise;

    public override WheelMode Mode => WheelMode.Wall;

    /// <summary>To the wall, up along it, and over its edge.</summary>
    public Vector3 WayFor(LunTaiScr axle)
    {
        var (place, radius) = (axle.Transform.Position, axle.Rider.Radius);
        var isOver = place.Y > axle.Rider.Lane + Height + Rise + radius + 0.05f;
        return !isOver && place.Z > Face - radius - 0.25f ? new(0, 1, 0.08f) : new(0, 0, 1);
    }
}

/// <summary>A gap that only wheels like propellers cross.</summary>
public sealed class FlyControl : Zone
{
    public override WheelMode Mode => WheelMode.Fly;

    public override float HeightFor(LunTaiScr axle) => base.HeightFor(axle) + 0.5f;
}

/// <summary>For the first one who gets there.</summary>
public sealed class PowerDash : RacePart, ITriggerHooks
{
    private const float Seconds = 3;

    private bool accelerate;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (accelerate || other.Object.GetAbove<LunTaiScr>() is not { } axle) return;
        accelerate = true;
        axle.Rider.lun1.SpeedUp(Seconds);
        axle.Rider.lun2.SpeedUp(Seconds);
        World.Sounds.Play("power up");
        Transform.ScaleTo(0, 0.2f);
    }
}

/// <summary>A belt that runs against the race, or with it: the larger the wheels, the less they mind.</summary>
public sealed class Conveyor : Zone
{
    private const float Speed = 2.2f;

    public bool goforword;

    /// <summary>One for each lane, a unit apart.</summary>
    public List<Transform> Stripes = [];

    public override WheelMode Mode => WheelMode.Belt;

    public float Pull => goforword ? Speed : -Speed;

    protected override void OnUpdate()
    {
        foreach (var stripes in Stripes) stripes.LocalPosition = stripes.LocalPosition with { Z = Clock.Time * Pull % 1 };
    }
}

/// <summary>Throws up who stands on it: the smaller his wheels, the higher.</summary>
public sealed class Trampoline : Zone
{
    private const float Force = 14.6f, Weight = 16, Least = 4.2f, Most = 9.2f, Along = 3.6f;

    /// <summary>Seconds until it has taken in who lands on it.</summary>
    private const float Sink = 0.12f;

    private const float Near = 0.2f;

    /// <summary>One for each lane, the player's first.</summary>
    public List<Transform> Mats = [];

    private readonly float[] sunk = new float[2];

    public override WheelMode Mode => WheelMode.Normal;

    protected override void OnFixedUpdate()
    {
        if (!Race.isgame) return;
        Take(0, Race.changjcaozuo);
        Take(1, Race.aicaozuo);
    }

    private void Take(int lane, Rider rider)
    {
        var isOn = GetZainei(rider.Z) && MathF.Min(rider.lun1.Transform.Position.Y, rider.lun2.Transform.Position.Y) < HeightFor(rider.lun1) + Near;
        sunk[lane] = isOn ? sunk[lane] + Clock.FixedStep : 0;
        if (sunk[lane] < Sink) return;
        sunk[lane] = 0;
        rider.Push(new(0, Math.Clamp(Force - Weight * rider.Radius, Least, Most), Along));
        Mats[lane].Punch(new(0, -0.15f, 0), 0.5f, 5);
        if (lane == 0) World.Sounds.Play("trampoline");
    }
}

/// <summary>Knocks when a wheel moves it.</summary>
public sealed class WooddeScr : RacePart, IContactHooks
{
    private const float Loud = 0.6f, Pause = 0.3f;

    private float quiet = 1;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (quiet > 0 || contact.OtherObject.Get<LunTaiScr>() is not { } axle || axle.Rider != Race.changjcaozuo
            || Get<Body3D>()!.Velocity.Length() < Loud) return;
        quiet = Pause;
        World.Sounds.Play("block");
    }

    protected override void OnUpdate() => quiet -= Clock.Delta;
}

/// <summary>Turns in the road, whatever drives over it.</summary>
public abstract class Turning : RacePart
{
    /// <summary>Degrees a second.</summary>
    public float speed = 30;

    private Body3D rig = null!;

    /// <summary>Its top goes with the race, or against it.</summary>
    protected virtual bool IsForward => true;

    protected override void OnCreate() => rig = Get<Body3D>()!;

    protected override void OnFixedUpdate() =>
        rig.TurnTo(Rotation.About(Vector3.UnitX, (IsForward ? speed : -speed) * Clock.FixedStep) * Transform.Rotation);
}

public sealed class Windmill : Turning;

public sealed class StarRock : Turning;

/// <summary>A drum.</summary>
public sealed class Rolling : Turning
{
    public bool clockwise;

    protected override bool IsForward => clockwise;
}

/// <summary>Goes to pieces at the fifth knock.</summary>
public sealed class BoxBomb : RacePart
{
    private const int Strength = 5;
    private const float Pause = 0.1f, Patience = 1.3f;

    private int pengci;
    private float last;

    public void OnPneg()
    {
        if (Clock.Time < last + Pause) return;
        last = Clock.Time;
        Transform.PunchScale(new(0.06f), 0.15f, 3);
        if (++pengci >= Strength) OnBomb();
    }

    private void OnBomb()
    {
        Race.effkongzhi.Show("pieces", Transform.Position);
        World.Sounds.Play("wood break");
        Object.Destroy();
    }

    /// <summary>Who only leans against it gets through too, but late.</summary>
    protected override void OnUpdate()
    {
        if (pengci > 0 && Clock.Time > last + Patience) OnPneg();
    }
}

/// <summary>A lift: up, a moment there, and down again.</summary>
public sealed class UpandDown : RacePart
{
    private const float Rest = 0.7f;

    public float Way = 1, fspeed = 1.2f;

    protected override void OnStart()
    {
        var low = Transform.Position.Y;
        this.Sequence().Wait(Rest).Append(Transform.MoveYTo(low + Way, fspeed).Ease(Ease.SineInOut)).Wait(Rest)
            .Append(Transform.MoveYTo(low, fspeed).Ease(Ease.SineInOut)).Loop();
    }
}
