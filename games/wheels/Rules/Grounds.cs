namespace ZozovevaReved;

/// <summary>
/// A basin, as large as its object, with the water line at its first child. Who has come into it stays in it up to its end, also above the
/// line: that is how he gets out.
/// </summary>
public sealed class ShuimianScr : RacePart
{
    /// <summary>So long before its end axles are lifted to the bank, and how high that is over the line.</summary>
    private const float Bank = 2.4f, Rise = 0.45f;

    private Vector2 minmaxZ, minmaxY;
    private bool isru;

    /// <summary>The height of the line.</summary>
    public float yzhi { get; private set; }

    public bool GetZainei(Vector3 place) => place.Y > minmaxY.X && place.Y < minmaxY.Y && !IsPast(place.Z);

    /// <summary>Whether the player's front axle has come in; then one hears the water.</summary>
    public bool Wanjia1RuShui()
    {
        if (!IsIn(Race.changjcaozuo.lun1)) return false;
        Sound();
        return true;
    }

    /// <inheritdoc cref="Wanjia1RuShui"/>
    public bool Wanjia2RuShui() => IsIn(Race.changjcaozuo.lun2);

    public bool AI1RuShui() => IsIn(Race.aicaozuo!.lun1);

    public bool AI2RuShui() => IsIn(Race.aicaozuo!.lun2);

    /// <summary>Whether it is past the end.</summary>
    public bool Wanjia1ChuShui()
    {
        if (!IsPast(Race.changjcaozuo.lun1.Transform.Position.Z)) return false;
        if (isru) SoundManager.Ins.StopSound(Transform);
        isru = false;
        return true;
    }

    /// <inheritdoc cref="Wanjia1ChuShui"/>
    public bool Wanjia2ChuShui() => IsPast(Race.changjcaozuo.lun2.Transform.Position.Z);

    public bool AI1ChuShui() => IsPast(Race.aicaozuo!.lun1.Transform.Position.Z);

    public bool AI2ChuShui() => IsPast(Race.aicaozuo!.lun2.Transform.Position.Z);

    public void Sound()
    {
        if (isru) return;
        isru = true;
        SoundManager.Ins.PlaySoundByType(SoundType.Water, true, Transform);
    }

    /// <summary>Near the bank the water lifts whoever wants to get out.</summary>
    public float LineFor(LunTaiScr axle) =>
        axle.Transform.Position.Z > minmaxZ.Y - Bank ? yzhi + Rise + axle.Radius / 2 + LunTaiScr.Draught : yzhi;

    protected override void OnStart()
    {
        var place = Transform.Position;
        var size = Transform.LocalScale / 2;
        minmaxZ = new(place.Z - size.Z, place.Z + size.Z);
        minmaxY = new(place.Y - size.Y, place.Y + size.Y);
        yzhi = Transform[0].Position.Y;
        Race.cjkongzhiqi.shuilist.Add(this);
    }

    private bool IsIn(LunTaiScr axle) => GetZainei(axle.Transform.Position);

    private bool IsPast(float z) => z <= minmaxZ.X || z >= minmaxZ.Y;
}

/// <summary>A stretch of both lanes, from one mark to another.</summary>
public abstract class Stretch : RacePart
{
    public SceneObject qidian = null!, enddian = null!;

    public bool GetZainei(float z) => z > qidian.Transform.Position.Z && z < enddian.Transform.Position.Z;

    protected bool IsIn(LunTaiScr axle) => GetZainei(axle.Transform.Position.Z);
}

/// <summary>Wheels slide on it; those with spikes or a good length less.</summary>
public sealed class IceScr : Stretch
{
    private bool isru;

    /// <summary>Whether the player's front axle is on it; then one hears the ice.</summary>
    public bool Wanjia1RuShui()
    {
        if (IsIn(Race.changjcaozuo.lun1))
        {
            Sound();
            return true;
        }

        if (isru) SoundManager.Ins.StopSound(Transform);
        return isru = false;
    }

    /// <inheritdoc cref="Wanjia1RuShui"/>
    public bool Wanjia2RuShui() => IsIn(Race.changjcaozuo.lun2);

    public bool AI1RuShui() => IsIn(Race.aicaozuo!.lun1);

    public bool AI2RuShui() => IsIn(Race.aicaozuo!.lun2);

    public void Sound()
    {
        if (isru) return;
        isru = true;
        SoundManager.Ins.PlaySoundByType(SoundType.Ice, true, Transform);
    }

    protected override void OnStart() => Race.cjkongzhiqi.icelist.Add(this);
}

/// <summary>A stretch that looks itself who is on it. There may be several: only the one that has let an axle in lets it out.</summary>
public abstract class Watch : Stretch
{
    private readonly HashSet<LunTaiScr> inside = [];

    protected override void OnUpdate()
    {
        if (!Race.isgame) return;
        Look(Race.changjcaozuo);
        if (Race.aicaozuo != null && !Race.aiover) Look(Race.aicaozuo);
    }

    protected virtual void Look(Rider rider)
    {
        Look(rider.lun1);
        Look(rider.lun2);
    }

    protected abstract void Enter(LunTaiScr axle);

    protected abstract void Leave(LunTaiScr axle);

    private void Look(LunTaiScr axle)
    {
        if (IsIn(axle))
        {
            inside.Add(axle);
            Enter(axle);
        }
        else if (inside.Remove(axle))
        {
            Leave(axle);
        }
    }
}

/// <summary>Burns what is in it.</summary>
public sealed class JavaScr : Watch
{
    protected override void Enter(LunTaiScr axle) => axle.RuJava();

    protected override void Leave(LunTaiScr axle) => axle.ChuJava();
}

/// <summary>Straight up.</summary>
public sealed class WallScr : Watch
{
    /// <summary>Where it stands, and the heights of the lane before it and above it, from its start.</summary>
    public float Face, Foot, Top;

    /// <summary>To the wall, up along it, and over its edge.</summary>
    public Vector3 WayFor(LunTaiScr axle)
    {
        var place = axle.Transform.Position;
        var lane = Race.RiderOf(axle)!.Lane;
        var isOver = place.Y > lane + Top + axle.Radius + 0.05f;
        return !isOver && place.Z > Face - axle.Radius - 0.25f ? new(0, 1, 0.08f) : new(0, 0, 1);
    }

    protected override void Look(Rider rider)
    {
        base.Look(rider);
        if (IsIn(rider.lun1)) rider.isTouchWall = true;
        else if (rider.lun1.Wall == this) rider.isTouchWall = false;
    }

    protected override void Enter(LunTaiScr axle)
    {
        axle.Wall = this;
        axle.RuWall();
    }

    protected override void Leave(LunTaiScr axle) => axle.ChuWall();
}

/// <summary>A gap, between its two children, that only wheels like propellers cross. The others hang in the air.</summary>
public sealed class FlyControl : RacePart
{
    /// <summary>Up to this grade nothing flies.</summary>
    private const float MostHanging = 3;

    /// <summary>Units a second: what any propeller makes of it, and what each grade adds. The rival is a little slower.</summary>
    private const float Least = 0.6f, PlayerGain = 0.55f, RivalGain = 0.38f;

    /// <summary>So far before the end nobody hangs any more, and so high over it all fly.</summary>
    private const float Landing = 2.6f, Height = 0.5f;

    private readonly HashSet<Rider> known = [];
    private Transform StartLine = null!, EndLine = null!;
    private bool PlayerIn, AiIn;

    /// <summary>He is in the air.</summary>
    public static bool PlayerFly => Race.changjcaozuo.isFly;

    /// <inheritdoc cref="PlayerFly"/>
    public static bool AiFly => Race.aicaozuo is { isFly: true };

    /// <summary>Carries the player on.</summary>
    public void Playeronair() => PlayerIn = Carry(Race.changjcaozuo, PlayerGain);

    /// <summary>Carries the rival on.</summary>
    public void Aionair() => AiIn = Carry(Race.aicaozuo!, RivalGain);

    protected override void OnCreate() => (StartLine, EndLine) = (Transform[0], Transform[1]);

    protected override void OnFixedUpdate()
    {
        if (!CountDown.CountOver) return;
        if (PlayerIn |= HasCome(Race.changjcaozuo)) Playeronair();
        if (Race.aicaozuo != null && (AiIn |= HasCome(Race.aicaozuo))) Aionair();
    }

    /// <summary>Everybody flies once.</summary>
    private bool HasCome(Rider rider)
    {
        if (rider.Front.Position.Z < StartLine.Position.Z || !known.Add(rider)) return false;
        rider.Feixing();
        rider.SetFly(true);
        return true;
    }

    /// <summary>False when he is there.</summary>
    private bool Carry(Rider rider, float gain)
    {
        if (rider.Back.Position.Z >= EndLine.Position.Z)
        {
            rider.TingFeixing();
            rider.SetFly(false);
            return false;
        }

        var grade = rider.GetSpeed();
        var isLanding = rider.Front.Position.Z >= EndLine.Position.Z - Landing;
        var missing = rider.Lane + EndLine.LocalPosition.Y + Height + rider.Radius - rider.Front.Position.Y;
        rider.Push(new(0, Math.Clamp(missing * 5, -1.5f, 2.5f), grade <= MostHanging && !isLanding ? 0 : Least + gain * grade));
        rider.Level();
        return true;
    }
}

/// <summary>For the first car that gets there.</summary>
public sealed class PowerDash : RacePart, ITriggerHooks
{
    private const float Seconds = 7;

    private Rider? rider;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (rider != null || other.Object.Tag != "tag5") return;
        rider = Race.RiderOf(other);
        if (rider == null) return;
        rider.lun2.SpeedUp();
        rider.lun1.SpeedUp();
        World.Sounds.Play("power up");
        CallLater(nameof(StopSpeedUp), Seconds);
        Object.SetActive(false);
    }

    public void StopSpeedUp()
    {
        rider!.lun2.EndSpeedUp();
        rider.lun1.EndSpeedUp();
    }
}

/// <summary>A belt that runs against the race, or with it: the larger the wheels, the less they mind.</summary>
public sealed class conveyor : RacePart, ITriggerHooks
{
    public bool goforword;

    /// <summary>Of the belt, in units a second.</summary>
    public float speed = 2.2f;

    /// <summary>A unit apart.</summary>
    public Transform Stripes = null!;

    private float Pull => goforword ? speed : -speed;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Run(other, Pull);

    void ITriggerHooks.OnTriggerExit(Collider other) => Run(other, 0);

    protected override void OnUpdate() => Stripes.LocalPosition = Stripes.LocalPosition with { Z = Clock.Time * Pull % 1 };

    private static void Run(Collider other, float pull)
    {
        if (other.Object.Tag == "tag5" && Race.RiderOf(other) is { } rider) rider.lun1.Belt = rider.lun2.Belt = pull;
    }
}
