/*
 * Holds what acts on joints from outside: fire, wind and ropes. Fire and wind learn of joints
 * through trigger hooks; fire takes them out of play at once but removes them after a delay, then
 * lets the level judge whether anybody is left, while wind pushes its list in each fixed step. A
 * rope builds its chain once, when it is created, and from then on only draws or cuts it.
 */
using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Sets joints on fire, and what is near them. Beams burn away.</summary>
public sealed class JaroNodeRopeFireArea : QuibMono, ITriggerHooks
{
    /// <summary>
    /// Measured from the joint that touched the fire. Joints caught by it do not spread the fire
    /// further.
    /// </summary>
    private const float Reach = 3;

    public float fireTime = 1.5f;

    private JaroNodeRopeQuibLevel Level => GetAbove<JaroNodeRopeQuibLevel>()!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.GetAbove<JaroNodeRopePoint>() is { isActive: true } joint) BurnNode(joint);
    }

    public void BurnNode(JaroNodeRopePoint firePoint)
    {
        var effects = Root.Manager<QuibVfxMgr>()!;
        // The touching joint is found here too, and burns only if it passes the same test as its
        // neighbours.
        foreach (var hit in World.Physics2D.OverlapAll(Probe.Ball(Reach), firePoint.Transform.Position))
        {
            // What stands firm does not burn.
            if (hit.Get<JaroNodeRopePoint>() is not { isActive: true, type: EPointType.Normal } joint || joint.rig2D is { Kind: BodyKind.Static }) continue;
            // Cleared at once, not after fireTime: no new beam can be tied to it, and no fire
            // catches it twice.
            joint.isActive = false;
            this.CallLater(() =>
            {
                joint.Object.SetActive(false);
                JudgeGame();
            }, fireTime);
            // A beam burns even if only one of its ends does.
            foreach (var beam in joint.listConLines)
            {
                effects.PlayVfxForAWhile("003_MINI_EF_build_10_ranshao", fireTime, Middle(beam), parent: beam.Transform);
                this.CallLater(() => BurnDown(beam), fireTime);
            }
        }
    }

    /// <summary>It is lost when the fire took everybody's footing.</summary>
    public void JudgeGame()
    {
        // Also true when the list is empty.
        if (Level.littleMans.TrueForAll(man => man.IsGone)) Level.GameFail();
    }

    private static Vector3 Middle(JaroNodeRopeLine beam) => (beam.m_startPoint!.Transform.Position + beam.m_endPoint!.Transform.Position) / 2;

    private void BurnDown(JaroNodeRopeLine beam)
    {
        // If both ends burn, the beam is due twice; the second call stops here.
        if (!beam.Object.IsActive) return;
        Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("003_MINI_EF_build_10_ranshao_02baozhasuipian", 3, Middle(beam));
        beam.Object.SetActive(false);
        JudgeGame();
    }
}

/// <summary>Pushes every joint in it.</summary>
public sealed class JaroNodeRopeWindArea : QuibMono, ITriggerHooks
{
    /// <summary>
    /// Its length counts too: (2, 0) with a force of 10 pushes with 20.
    /// </summary>
    public Vector2 forceDir = Vector2.UnitX;
    public float force = 10;

    public List<JaroNodeRopePoint> listPoint { get; } = [];

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.GetAbove<JaroNodeRopePoint>() is { } joint) listPoint.Add(joint);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.GetAbove<JaroNodeRopePoint>(true) is { } joint) listPoint.Remove(joint);
    }

    /// <summary>They enter again when it goes on.</summary>
    protected override void OnDisable() => listPoint.Clear();

    protected override void OnFixedUpdate()
    {
        // Joints that do not move freely stay listed, and are pushed once their body is Dynamic.
        foreach (var joint in listPoint)
            if (joint.rig2D is { Kind: BodyKind.Dynamic } body) body.AddForce(new(forceDir * force, 0));
    }
}

/// <summary>A chain of links from one thing to another, drawn as one line.</summary>
public sealed class JaroNodeRopeRope : QuibMono
{
    private const float LinkMass = 0.2f;

    /// <summary>
    /// In order from A's side, with B last and A left out. RopeBreak relies on this order.
    /// </summary>
    private readonly List<Transform> points = [];

    public Transform? A;
    public Transform? B;

    /// <summary>The length of a link.</summary>
    public float precision = 0.2f;

    public LineRenderer? _lineRenderer;

    public bool isBreak { get; private set; }

    /// <summary>Cuts it above one of its links or what hangs on it: that falls, and the rest dangles on.</summary>
    public void RopeBreak(Transform target)
    {
        var cut = points.IndexOf(target);
        if (cut < 0) return;
        isBreak = true;
        // The hinge to the link before sits on the target itself, so what is below stays tied to
        // it and falls along.
        foreach (var joint in target.Object.GetAll<Joint>()) joint.Enabled = false;
        // Only the drawing forgets them. Cutting the third of 5 leaves 2 points.
        points.RemoveRange(cut, points.Count - cut);
    }

    protected override void OnCreate()
    {
        var from = A!.Position;
        var way = B!.Position - A.Position;
        // A length of 2 with a precision of 0.2 gives 10 steps: 9 links, and B as the tenth. At
        // least 2 keeps one link in between.
        var count = Math.Max(2, (int)MathF.Round(way.Length() / precision));
        var before = A;
        for (var i = 1; i < count; i++)
        {
            var link = new SceneObject("Link");
            link.Transform.SetParent(Transform, false);
            link.Transform.Position = from + way * i / count;
            link.Add<Body2D>().Mass = LinkMass;
            link.Get<Body2D>()!.Drag = 0.5f;
            before = Tie(link.Transform, before);
        }

        Tie(B, before);
    }

    protected override void OnLateUpdate()
    {
        _lineRenderer!.Points.Clear();
        _lineRenderer.Points.Add(A!.Position);
        foreach (var point in points) _lineRenderer.Points.Add(point.Get<Body2D>()!.DrawnPosition);
    }

    private Transform Tie(Transform link, Transform to)
    {
        var hinge = link.Object.Add<HingeJoint>();
        hinge.Other = to.Get<Body2D>();
        // Taken from where both are now, so a link must be placed before it is tied. It then
        // swings about the one before it.
        hinge.Anchor = link.ToLocal(to.Position);
        points.Add(link);
        return link;
    }
}
