using DiviveZeri.Dezi.Extension;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>One board: a floor with a hole, and whatever stands on it.</summary>
public sealed class DeziQuibLevelPart : QuibMono
{
    /// <summary>Draws a ball that is near to the middle of the hole.</summary>
    private const float HolePull = 45;

    private static readonly Color Grey = new(0.62f, 0.6f, 0.7f);

    private readonly List<MeshRenderer> grounds = [];

    public enum EState
    {
        Hide,
        Current,

        /// <summary>Still to come: it lies in the shade.</summary>
        Next,
    }

    /// <summary>Where the ball begins, seen from the board.</summary>
    public Vector3 posStart;

    public Transform? flag;

    /// <summary>A shot that gets there: degrees to the right of straight ahead, and its strength up to 1.</summary>
    public Vector2 solution;

    /// <summary>When to let go, in seconds of a round of <see cref="cycle"/>. Only where something moves.</summary>
    public float moment;

    /// <summary>After so many seconds all that moves is where it was.</summary>
    public float cycle;

    /// <summary>The ball has dropped in.</summary>
    [NotStored] public bool isEnd;

    [NotStored] public int index;

    [NotStored] public DeziQuibLevel? level;

    private DeziLevel_Hole hole = null!;

    /// <summary>The hole, seen from the board.</summary>
    public Vector3 posEnd { get; private set; }

    private ConfigMgr Config => Root.Any<ConfigMgr>()!;

    public void SetState(EState state)
    {
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(state != EState.Hide);
        SetColor(state);
    }

    public void SetColor(EState state)
    {
        if (state == EState.Hide) return;
        var isNext = state == EState.Next;
        foreach (var part in Object.GetAllBelow<MeshRenderer>(true))
        {
            part.Values.Set("_Color", isNext ? Grey : Color.White);
            // Its shadow on the land would lie beside the board in play.
            part.CastsShadow = !isNext;
        }

        foreach (var ground in grounds)
        {
            if (!isNext) ground.Values.Set("_Color", level!.groundColor);
            ground.Values.Set("_EmissionColor", isNext ? Color.Black : level!.groundEmissionColor);
        }
    }

    public void RaiseFlag()
    {
        if (flag != null) flag.Hop(0.8f, 0.45f);
    }

    protected override void OnCreate()
    {
        hole = Object.GetBelow<DeziLevel_Hole>(true)!;
        posEnd = hole.Transform.LocalPosition;
        grounds.Add(hole.Get<MeshRenderer>()!);
        if (hole.Transform.Find("PlaneBg") is { } lawn) grounds.Add(lawn.Get<MeshRenderer>()!);
        hole.holeFallTrigger!.onTriggerEnter += OnHoleFall;
        hole.holeAreaTrigger!.onTriggerEnter += OnHoleAreaEnter;
        hole.holeAreaTrigger.Object.GetOrAddComponent<QuibFunc_OnTriggerStay>().onTriggerStay += OnHoleAreaStay;
        hole.holeAreaTrigger.Object.GetOrAddComponent<QuibFunc_OnTriggerExit>().onTriggerExit += OnHoleAreaExit;
        var edge = hole.Transform.Find("HoleEdge")!.Object;
        edge.GetOrAddComponent<QuibFunc_OnCollideEnter>().onCollideEnter += OnEnterHoleEdge;
        edge.GetOrAddComponent<QuibFunc_OnCollideStay>().onCollideStay += OnStayHoleEdge;
    }

    private void OnHoleFall(Collider other)
    {
        if (DeziLevel_Ball.Of(other) == null || isEnd || this != level!.curPart) return;
        isEnd = true;
        level.NextPartTransition();
    }

    /// <summary>From here on it is on its way into the hole, unless it is leaving already.</summary>
    private void OnHoleAreaEnter(Collider other)
    {
        if (DeziLevel_Ball.Of(other) is not { } ball) return;
        var way = ball.Transform.Position - hole.Transform.Position;
        var speed = ball.rb!.Velocity;
        if (way.X * speed.X + way.Z * speed.Z < 0) ball.SetState(1);
    }

    private void OnHoleAreaStay(Collider other)
    {
        if (DeziLevel_Ball.Of(other) is not { } ball) return;
        ball.passed = true;
        var way = (hole.Transform.Position - ball.Transform.Position) * HolePull;
        ball.rb!.AddForce(new(way.X, -Config.holeAreaGravity, way.Z));
    }

    private void OnHoleAreaExit(Collider other)
    {
        if (DeziLevel_Ball.Of(other) is not { } ball || isEnd) return;
        ball.SetState(0);
        ball.ForgetTimers();
        ball.passed = false;
    }

    /// <summary>It has met the far side of the hole: it shall not hop out.</summary>
    private void OnEnterHoleEdge(Contact contact)
    {
        if (DeziLevel_Ball.Of(contact.Other) is { } ball) ball.rb!.Velocity = ball.rb.Velocity with { Y = MathF.Min(0, ball.rb.Velocity.Y) };
    }

    private void OnStayHoleEdge(Contact contact)
    {
        if (DeziLevel_Ball.Of(contact.Other) is { } ball) ball.rb!.AddForce(new(0, -Config.holeEdgeGravity, 0));
    }
}
