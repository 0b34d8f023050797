using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Climbs about on the tower, always towards its top. Whoever is out of sight for too long is lost.</summary>
public sealed class JaroNodeRopeLittleMan : QuibMono
{
    private const float Slow = 1.5f;
    private const float Fast = 0.5f;
    private const float Hop = 0.5f;

    /// <summary>From this speed on, the joint that he stands on frightens him, and so long.</summary>
    private const float Sway = 0.8f, Fright = 0.7f;

    private JaroNodeRopePoint? lastPoint;
    private JaroNodeRopeQuibLevel curLevel = null!;
    private float notInScreenTime;
    private float fear;

    /// <summary>By which a level asks for it.</summary>
    public int manId;

    public float moveTime = 1;
    public float maxNotInScreenTime = 3;
    public Transform? figure;

    public bool isArrived { get; private set; }

    public bool isFail { get; private set; }

    /// <summary>Burnt with the joint that it stood on, or lost.</summary>
    public bool IsGone => isFail || !Object.IsActive;

    protected override void OnCreate()
    {
        curLevel = GetAbove<JaroNodeRopeQuibLevel>()!;
        Transform.Position = curLevel.player!.highestPoint!.Transform.Position;
        this.CallLater(() => Move1(curLevel.player.highestPoint), 0.5f + 0.5f * World.Dice.Value);
    }

    protected override void OnUpdate()
    {
        if (isFail) return;
        if (!isArrived) FeelTower();
        var seen = Root.mainCam!.WorldToView(Transform.Position);
        var isInScreen = seen is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
        notInScreenTime = isInScreen ? 0 : notInScreenTime + Clock.Delta;
        if (notInScreenTime <= maxNotInScreenTime) return;
        isFail = true;
        if (curLevel.littleMans.TrueForAll(man => man.IsGone)) curLevel.GameFail();
    }

    /// <summary>His face tells that it will fall before it does.</summary>
    private void FeelTower()
    {
        var wasAfraid = fear > 0;
        var sways = Transform.Parent!.Object.Get<Body2D>() is { } joint && joint.Velocity.Length() > Sway;
        fear = sways ? Fright : fear - Clock.Delta;
        if (fear > 0 != wasAfraid) figure!.Object.Feel(fear > 0 ? Mood.Scared : Mood.Usual);
    }

    /// <summary>Several climb side by side, not in each other.</summary>
    public void Keep(float aside) => figure!.LocalPosition = figure.LocalPosition with { X = aside };

    /// <summary>He hops onto the stage and is proud of it.</summary>
    /// <param name="place">On the stage.</param>
    public void Celebrate(Transform stage, Vector3 place)
    {
        if (IsGone) return;
        isArrived = true;
        Transform.KillTweens();
        Transform.SetParent(stage);
        Transform.JumpTo(stage.ToWorld(place), 1, Hop);
        figure!.LocalPosition = new(0, 0.1f, 0);
        figure.LocalEuler = new(0, 180, 0);
        figure.Get<ClipPlayer>()!.Play("cheer");
        figure.Object.Feel(Mood.Grin);
    }

    /// <summary>One step of the climb.</summary>
    private void Move1(JaroNodeRopePoint target)
    {
        if (isArrived) return;
        Transform.SetParent(target.Transform);
        var way = target.Transform.Position.X - Transform.Position.X;
        if (MathF.Abs(way) > 0.1f) figure!.LocalEuler = new(0, way > 0 ? 120 : 240, 0);
        Transform.LocalMoveTo(default, moveTime).OnDone(() => Arrive(target));
    }

    private void Arrive(JaroNodeRopePoint point)
    {
        isArrived |= point.type == EPointType.Finish;
        if (isArrived) return;
        var player = curLevel.player!;
        var place = point.Transform.Position;
        var way = player.highestPoint!.Transform.Position - place;
        var ways = point.listConPoints.Where(next => next.Object.IsActive).ToList();
        if (lastPoint != null && ways.Count > 1) ways.Remove(lastPoint);
        if (ways.Count == 0 || !Object.IsActive)
        {
            // Until somebody builds up to him. Whoever burnt with the joint that he was on his way to does not come back.
            this.CallLater(() => Arrive(point), Fast);
            return;
        }

        lastPoint = point;
        moveTime = point == player.highestPoint ? Slow : Fast;
        Move1(ways.MinBy(next => Angle(next.Transform.Position - place, way))!);
    }

    private static float Angle(Vector3 one, Vector3 other) =>
        other.Length() < 0.01f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(one), Vector3.Normalize(other)), -1, 1));
}
