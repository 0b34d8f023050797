namespace ZozovevaReved;

/// <summary>
/// Throws up who stands on it: the smaller his wheels, the higher. Its children are pads, by turns one for the player's lane and one for the
/// rival's; the second child of a pad is a burst.
/// </summary>
public sealed class Trampoline : RacePart
{
    private const float Weight = 16, Least = 4.2f, Most = 9.2f, Along = 3.6f;

    /// <summary>Steps until it has taken in who lands on it.</summary>
    private const int Sink = 6;

    /// <summary>Steps after a high throw in which the ledge holds nobody back who rises before it.</summary>
    private const int Flight = 50;

    private const float High = 7;

    /// <summary>What is smaller is no wheel, and the cloth hardly feels it.</summary>
    private const float Dot = 0.2f;

    /// <summary>How near to a pad a wheel is on it.</summary>
    private const float Near = 0.3f;

    /// <summary>Whom it threw earlier than so far before its middle, he would hit the ledge behind it.</summary>
    private const float Early = 0.6f;

    public float Force = 14.6f;

    /// <summary>Half the length of a pad.</summary>
    public float Reach = 2;

    private int fptime, fatime;

    protected override void OnFixedUpdate()
    {
        if (!Race.isgame) return;
        for (var i = 0; i + 1 < Transform.ChildCount; i += 2)
        {
            Take(Transform[i], Race.changjcaozuo, ref fptime);
            if (Race.aicaozuo != null) Take(Transform[i + 1], Race.aicaozuo, ref fatime);
        }
    }

    private void Take(Transform pad, Rider rider, ref int time)
    {
        if (time < 0)
        {
            time++;
            if (rider.carrig.Velocity.Z < Along) rider.Push(rider.carrig.Velocity with { X = 0, Z = Along });
            return;
        }

        var past = rider.Z - pad.Position.Z;
        if (past < -Early || past > Reach || !IsOn(rider.lun1) && !IsOn(rider.lun2)) return;
        if (++time < Sink) return;
        var up = rider.Radius < Dot ? Least : Math.Clamp(Force - Weight * rider.Radius, Least, Most);
        time = up > High ? -Flight : 0;
        pad[1].Object.SetActive(true);
        pad[1].Object.GetBelow<Emitter>()!.Play();
        rider.Push(new(0, up, Along));
        pad[0].Punch(new(0, -0.15f, 0), 0.5f, 5);
        if (rider == Race.changjcaozuo) SoundManager.Ins.PlaySoundByType(SoundType.Trampoline, false, Transform);

        bool IsOn(LunTaiScr axle) => axle.Transform.Position.Y < pad.Position.Y + axle.Radius + Near;
    }
}

/// <summary>Knocks when a wheel of the player moves it.</summary>
public sealed class WooddeScr : RacePart, IContactHooks
{
    private const float Loud = 0.6f, Pause = 0.3f;

    private bool isbno = true;
    private Body3D rig = null!;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isbno || rig.Velocity.Length() <= Loud || !IsWheel(contact.Other.Transform)) return;
        isbno = true;
        SoundManager.Ins.PlaySoundByType(SoundType.Wood, false, Transform);
        CallLater(nameof(Sheng), Pause);
    }

    /// <summary>It can be heard again.</summary>
    public void Sheng() => isbno = false;

    protected override void OnStart()
    {
        rig = Get<Body3D>()!;
        CallLater(nameof(Sheng), 1);
    }

    private static bool IsWheel(Transform? part)
    {
        while (part != null && part.Object.Tag != "tag3") part = part.Parent;
        return part != null;
    }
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
public sealed class BoxBomb : RacePart, IContactHooks
{
    private const int Strength = 5;

    /// <summary>Seconds in which one sees it break.</summary>
    private const float Breaking = 0.7f;

    /// <summary>Who only leans against it gets through too, but late.</summary>
    private const float Patience = 0.25f;

    /// <summary>Its boards, which fly apart in the state "break".</summary>
    public Animator ani = null!;

    private int pengci;
    private float last;

    public void OnPneg()
    {
        last = Clock.Time;
        Transform.PunchScale(new(0.06f), 0.15f, 3);
        World.Sounds.Play("hit soft");
        if (++pengci == Strength) OnBomb();
    }

    public void OnBomb()
    {
        pengci = Strength;
        World.Sounds.Play("wood break");
        Race.effkongzhi.GetGroundEff().Transform.Position = Transform.Position;
        ani.Transform.SetParent(Transform.Parent);
        ani.Play("break");
        Object.SetActive(false);
        CallLater(nameof(Xiaohui), Breaking);
    }

    public void Xiaohui()
    {
        ani.Object.Destroy();
        Object.Destroy();
    }

    void IContactHooks.OnContactStay(Contact contact)
    {
        if (pengci < Strength && Clock.Time > last + Patience && Race.RiderOf(contact.Other) != null) OnPneg();
    }
}

/// <summary>Gives three things one material, another one in each race.</summary>
public sealed class LunTaiMaters : RacePart
{
    public Material[] materss = [];
    public MeshRenderer node1 = null!, node2 = null!, node3 = null!;

    protected override void OnStart() => node1.Material = node2.Material = node3.Material = World.Dice.Pick(materss);
}

/// <summary>A lift: to one side of where it stands, and then always from there to the other and back.</summary>
public sealed class UpandDown : RacePart
{
    /// <summary>Half the way of a whole lift.</summary>
    private const float Way = 1;

    public enum moveposition
    {
        Up,
        Down,
        HalfUp,
        HalfDown,
    }

    /// <summary>Seconds from the middle to an end, and how much longer the first one takes.</summary>
    public float fspeed = 0.9f, DelayT;

    /// <summary>Where it goes first, and how far.</summary>
    public moveposition dirMove;

    protected override void OnStart()
    {
        var middle = Transform.Position.Y;
        var first = dirMove switch { moveposition.Up => Way, moveposition.Down => -Way, moveposition.HalfUp => Way / 2, _ => -Way / 2 };
        Transform.MoveYTo(middle + first, fspeed + DelayT).Ease(Ease.SineOut).OnDone(() => this.Sequence()
            .Append(Transform.MoveYTo(middle - first, 2 * fspeed).Ease(Ease.SineInOut))
            .Append(Transform.MoveYTo(middle + first, 2 * fspeed).Ease(Ease.SineInOut)).Loop());
    }
}
