using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Floats in the way. It acts once, as soon as a joint or a beam of the tower reaches it.</summary>
public abstract class JaroNodeRopePropBase : QuibMono, ITriggerHooks
{
    public bool isUsed { get; private set; }

    protected JaroNodeRopeQuibLevel Level => GetAbove<JaroNodeRopeQuibLevel>()!;

    protected JaroNodeRopePlayer Player => Level.player!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        var joint = Touching<JaroNodeRopePoint>(other);
        var beam = Touching<JaroNodeRopeLine>(other);
        if (joint == null && beam == null || joint is { type: not EPointType.Normal }) return;
        if (!isUsed)
        {
            isUsed = true;
            Act(joint != null ? joint : beam!.m_endPoint!);
        }

        Object.SetActive(false);
    }

    protected virtual T? Touching<T>(Collider other) where T : Component => other.Get<T>();

    /// <param name="touched">The joint that touched it, or that the beam leads to.</param>
    protected abstract void Act(JaroNodeRopePoint touched);

    protected void Show(string effect) => Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile(effect, 5, Transform.Position);

    protected void Thump(string? sound)
    {
        if (sound != null) Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile(sound, 3);
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
    }

    protected void BlowAway(Probe reach)
    {
        foreach (var ground in World.Physics2D.OverlapAll(reach, Transform.Position).Select(hit => hit.GetAbove<JaroNodeRopeGround>())
            .OfType<JaroNodeRopeGround>().Distinct())
            ground.BeDestory();
    }
}

/// <summary>More joints for the box.</summary>
public sealed class JaroNodeRopePropAddPoint : JaroNodeRopePropBase
{
    public int num = 5;

    protected override void Act(JaroNodeRopePoint touched)
    {
        Player.AddPointToBox(num);
        Player.pointBox!.StopeWarning();
        if (!Level.gameEnd) Root.Manager<JaroNodeRopeInputMgr>()!.Enabled = true;
        Show("003_MINI_EF_build_05_chupeng");
    }
}

/// <summary>Blows the ground round it away, and the tower stands firm.</summary>
public sealed class JaroNodeRopePropBomb : JaroNodeRopePropBase
{
    public float range = 3;

    protected override void Act(JaroNodeRopePoint touched) => Boom();

    public void Boom()
    {
        BlowAway(Probe.Ball(range));
        Thump("BombBoom");
        Show("003_MINI_EF_build_04_baozha");
        Player.FixAllNode(0.1f);
    }
}

/// <summary>Throws joints about that can be built on wherever they stick.</summary>
public sealed class JaroNodeRopePropLaunchPoint : JaroNodeRopePropBase
{
    public JaroNodeRopeColorPoint? colorPoint;
    public int num = 8;
    public float speed = 5;

    protected override void Act(JaroNodeRopePoint touched) => LaunchPoint();

    public void LaunchPoint()
    {
        Thump(null);
        Show("003_MINI_EF_build_07_tanshecaidai");
        for (var i = 0; i < num; i++)
        {
            var thrown = World.Instantiate(colorPoint!, Player.pointPool);
            thrown.Transform.Position = Transform.Position;
            thrown.Object.SetActive(true);
            // Fair to all sides.
            var angle = MathF.Tau * i / num;
            thrown.Get<Body2D>()!.Velocity = new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * speed;
        }
    }
}

/// <summary>Cuts a rope, and what hangs on it falls.</summary>
public sealed class JaroNodeRopePropScissors : JaroNodeRopePropBase
{
    public JaroNodeRopeRope? rope;

    protected override void Act(JaroNodeRopePoint touched)
    {
        rope!.RopeBreak(rope.B!);
        Thump("Scissors");
        Show("003_MINI_EF_build_05_chupeng");
    }
}

/// <summary>Cuts through the ground beside it, and a bridge grows out of it.</summary>
public sealed class JaroNodeRopePropLightning : JaroNodeRopePropBase
{
    protected override void Act(JaroNodeRopePoint touched) => Lightning(touched);

    /// <param name="from">Here the bridge begins.</param>
    public void Lightning(JaroNodeRopePoint from)
    {
        BlowAway(Probe.Box(new(10, 1.5f, 1)));
        Thump("BombBoom");
        Player.FixAllNode(0.1f);
        Player.AutomaticBuildProp(from);
    }
}

/// <summary>Half of the way is done: the tower stands firm.</summary>
public sealed class JaroNodeRopeFinishLine : JaroNodeRopePropBase
{
    /// <summary>Any part of them will do.</summary>
    protected override T? Touching<T>(Collider other) where T : class => other.GetAbove<T>();

    protected override void Act(JaroNodeRopePoint touched)
    {
        Player.FixAllNode(0.1f);
        Thump("Arrived");
        Show("003_MINI_EF_build_06_caidai");
    }
}

/// <summary>A joint that was thrown. Where it meets ground it sticks, else it is soon gone.</summary>
public sealed class JaroNodeRopeColorPoint : QuibMono, ITriggerHooks, IContactHooks
{
    private const float Flight = 5;
    private const float Still = 0.01f;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Land(other);

    void IContactHooks.OnContactEnter(Contact contact) => Land(contact.Other);

    protected override void OnCreate()
    {
        Get<JaroNodeRopePoint>()!.isActive = false;
        this.CallLater(() =>
        {
            if (Get<Body2D>()!.Velocity.Length() > Still) Object.SetActive(false);
        }, Flight);
    }

    private void Land(Collider other)
    {
        if (other.GetAbove<JaroNodeRopeGround>() == null) return;
        Get<Body2D>()!.Kind = BodyKind.Static;
        Get<JaroNodeRopePoint>()!.isActive = true;
    }
}

/// <summary>Rises as soon as a beam touches it, with all that hangs on it.</summary>
public sealed class JaroNodeRopeBalloon : QuibMono, ITriggerHooks
{
    /// <summary>How much of the gravity it feels.</summary>
    public float force = -40;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Get<JaroNodeRopeLine>() == null || Get<Body2D>() is not { } body) return;
        body.Kind = BodyKind.Dynamic;
        body.GravityShare = force;
    }
}

/// <summary>Joints stay where they touch it.</summary>
public sealed class JaroNodeRopeSticky : QuibMono, IContactHooks
{
    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Other.Get<JaroNodeRopePoint>() is { } joint) StickyPoint(joint);
    }

    public void StickyPoint(JaroNodeRopePoint joint)
    {
        joint.SetBlack();
        joint.rig2D!.Kind = BodyKind.Static;
    }
}
