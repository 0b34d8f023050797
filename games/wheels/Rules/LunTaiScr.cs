using Engine;

namespace ZozovevaReved;

public enum WheelMode
{
    Normal,
    Water,
    Wall,
    Lava,
    Ice,
    Fly,
    SpeedUp,
    Belt,
    Stopped = 9,
}

/// <summary>An axle: turns its wheels, and goes as the ground below it wants.</summary>
public sealed class LunTaiScr : RacePart, IContactHooks
{
    private const float ToDegrees = 180 / MathF.PI;

    /// <summary>Turns in radians a second, and how fast they come.</summary>
    private const float UsualSpin = 6.4f, RushSpin = 10, Torque = 400;

    private const float Forward = 3;
    private const float BurnInterval = 0.8f, FirstBurn = 0.3f;

    /// <summary>Units a second: what any wheel makes of it, and what each grade adds.</summary>
    private static readonly (float Least, float Gain) Rowing = (0.7f, 0.5f), Climbing = (0.2f, 0.42f), Gripping = (0.5f, 0.5f), Flying = (0.6f, 0.55f);

    /// <summary>Less than that only hangs in the air.</summary>
    private const float LeastFlight = 4;

    /// <summary>So far before the end of a gap nobody hangs any more.</summary>
    private const float Landing = 2.6f;

    /// <summary>Speed at which a wheel hits something hard.</summary>
    private const float Knock = 1.6f;

    /// <summary>Wheels that are larger turn slower.</summary>
    private const float LargeWheel = 0.85f;

    private float burn, splash, surface;
    private bool iskai;

    [NotStored] public Rider Rider = null!;
    public Body3D Body { get; private set; } = null!;
    public WheelMode ttype { get; private set; }

    /// <summary>Where it is in that mode.</summary>
    public Zone? Zone { get; private set; }

    /// <summary>Where water or air hold it.</summary>
    private float Height => Zone == null ? surface : Zone.HeightFor(this);

    private bool IsLanding => Zone != null && Transform.Position.Z >= Zone.enddian - Landing;

    public void Stargame() => iskai = true;

    public void Overgame() => ttype = WheelMode.Stopped;

    /// <summary>It is now in a zone, or in none.</summary>
    public void Enter(Zone? zone)
    {
        if (ttype == WheelMode.Stopped || Zone == zone) return;
        Zone = zone;
        Change(zone == null ? WheelMode.Normal : zone.Mode);
        if (zone != null) zone.Greet(this);
    }

    /// <summary>Into water of that height, also where there is no basin.</summary>
    public void RuShui(float yzhis)
    {
        surface = yzhis;
        Change(WheelMode.Water);
    }

    public void RuWall() => Change(WheelMode.Wall);

    public void RuJava() => Change(WheelMode.Lava);

    public void RuIce() => Change(WheelMode.Ice);

    /// <summary>It flies, as high as it is.</summary>
    public void ShowFlyEff()
    {
        surface = Transform.Position.Y;
        Change(WheelMode.Fly);
    }

    public void ChuShui() => Leave(WheelMode.Water);

    public void ChuWall() => Leave(WheelMode.Wall);

    public void ChuJava() => Leave(WheelMode.Lava);

    public void ChuIce() => Leave(WheelMode.Ice);

    public void HidFlyeEff() => Leave(WheelMode.Fly);

    /// <summary>For a while it turns faster.</summary>
    public void SpeedUp(float seconds)
    {
        if (ttype != WheelMode.Normal) return;
        ttype = WheelMode.SpeedUp;
        CallLater(EndSpeedUp, seconds);
    }

    public void EndSpeedUp() => Leave(WheelMode.SpeedUp);

    /// <summary>Lava has got it.</summary>
    public void ShaotaiEff()
    {
        Race.effkongzhi.Show("fire", Transform.Position);
        if (Rider == Race.changjcaozuo) World.Sounds.Play("sizzle");
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!iskai) return;
        // A smooth wheel only leans against it.
        if (MathF.Abs(Vector3.Dot(contact.Velocity, contact.Normal)) > Knock && contact.Other.Object.Get<BoxBomb>() is { } box) box.OnPneg();
        if (splash > 0 || contact.Speed < 1) return;
        splash = 0.3f;
        Race.effkongzhi.Show(ttype == WheelMode.Lava ? "sparks" : "dust", contact.Point);
    }

    protected override void OnCreate() => Body = Get<Body3D>()!;

    protected override void OnFixedUpdate()
    {
        splash -= Clock.FixedStep;
        Body.GravityShare = ttype is WheelMode.Water or WheelMode.Wall or WheelMode.Fly ? 0 : 1;
        if (!iskai) return;
        var grade = Rider.fspeed;
        switch (ttype)
        {
            case WheelMode.Stopped:
                Body.Velocity = new(0, Body.Velocity.Y, Body.Velocity.Z * 0.92f);
                break;
            case WheelMode.Normal:
                Drive(UsualSpin);
                break;
            case WheelMode.SpeedUp:
                Drive(RushSpin);
                break;
            case WheelMode.Belt:
                Drive(UsualSpin + ((Conveyor)Zone!).Pull / Rider.Radius, -Torque);
                break;
            case WheelMode.Lava:
                Drive(UsualSpin);
                burn -= Clock.FixedStep;
                if (burn > 0 || Rider.lun1 != this) break;
                burn = BurnInterval;
                ShaotaiEff();
                Rider.Burntire();
                break;
            case WheelMode.Ice:
                Roll(Gripping.Least + Gripping.Gain * grade, 0);
                Body.Velocity = Body.Velocity with { Z = float.Lerp(Body.Velocity.Z, Gripping.Least + Gripping.Gain * grade, 0.1f) };
                break;
            case WheelMode.Water:
                Go(Rowing.Least + Rowing.Gain * grade, Height);
                break;
            case WheelMode.Fly:
                Go(grade < LeastFlight && !IsLanding ? 0 : Flying.Least + Flying.Gain * grade, Height);
                break;
            case WheelMode.Wall:
                var way = Zone is WallScr wall ? wall.WayFor(this) : Vector3.UnitY;
                Body.Velocity = way * (Climbing.Least + Climbing.Gain * grade);
                Body.Spin = new(UsualSpin * ToDegrees * 0.6f, 0, 0);
                break;
        }
    }

    private void Change(WheelMode mode)
    {
        if (ttype != WheelMode.Stopped) (ttype, burn) = (mode, FirstBurn);
    }

    private void Leave(WheelMode mode)
    {
        if (ttype == mode) ttype = WheelMode.Normal;
    }

    /// <summary>Only what is missing, or the car would turn over.</summary>
    private void Drive(float spin, float least = 0)
    {
        if (Rider.Radius > LargeWheel) spin *= LargeWheel / Rider.Radius;
        var missing = Math.Clamp((spin - Body.Spin.X / ToDegrees) / Clock.FixedStep, least, Torque);
        Body.AddTorque(new(missing * ToDegrees, 0, 0), Push.Acceleration);
        Body.AddForce(new(0, 0, Forward));
    }

    private void Go(float speed, float height)
    {
        Roll(speed, 1.5f);
        Body.Velocity = new(0, Math.Clamp((height - Transform.Position.Y) * 5, -1.5f, 2.5f), speed);
    }

    private void Roll(float speed, float least) => Body.Spin = new((speed / Rider.Radius + least) * ToDegrees, 0, 0);
}
