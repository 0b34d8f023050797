using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>A post to which ends of ropes are tied.</summary>
public sealed class PRSingleNode : QuibMono
{
    /// <summary>How far a rope reaches from post to post.</summary>
    public const float Reach = 1.42f;

    private const float GlideRate = 10;
    private const float Close = 0.01f;
    private static readonly Color Off = Color.Rgb(0xC4B8E8);
    private const int TiedMask = 1 << ZoraZavString.FD_PR_Node_Layer | 1 << ZoraZavString.AS_Enemy_Layer;

    /// <summary>What one sees of it; paler while nothing can be dragged.</summary>
    public SpriteRenderer? _spriteRenderer;

    /// <summary>Shown while the end that is held reaches here.</summary>
    public SceneObject? glow;

    /// <summary>The ends that are tied to it, the oldest first. They glide to it.</summary>
    public List<PRSingleHandle> linkedHandleList { get; } = [];

    /// <summary>Ties what lies on it. Of two posts at one place the second goes.</summary>
    public void Init()
    {
        if (!Object.IsActive) return;
        linkedHandleList.Clear();
        foreach (var hit in World.Physics3D.RayAll(Transform.Position + Vector3.UnitZ, -Vector3.UnitZ, 1.5f, TiedMask))
        {
            if (hit.Object.Get<PRSingleHandle>() is { } handle && !linkedHandleList.Contains(handle))
            {
                handle.linkedFrontNode = this;
                linkedHandleList.Add(handle);
            }

            if (hit.Object.Get<PRSingleNode>() is { } other && other != this) other.Object.SetActive(false);
        }
    }

    public void SwitchNode(bool isActive)
    {
        if (_spriteRenderer != null) _spriteRenderer.Color = isActive ? Color.White : Off;
        if (glow != null) glow.SetActive(false);
        Get<Collider3D>()!.Enabled = isActive;
    }

    /// <summary>While an end is held: whether it may come here.</summary>
    public void ShowReach(bool canCome)
    {
        if (glow != null) glow.SetActive(canCome);
        if (_spriteRenderer == null) return;
        _spriteRenderer.Color = canCome ? Color.White : Off;
        if (canCome) _spriteRenderer.Transform.PunchScale(0.5f * _spriteRenderer.Transform.LocalScale, 0.35f);
    }

    public bool CheckNodeCanDrag()
    {
        linkedHandleList.RemoveAll(static handle => handle == null);
        return linkedHandleList.Count > 0;
    }

    /// <summary>Takes off the oldest end. For the fish its rope stays where it was until it is tied again.</summary>
    public PRSingleHandle MoveCurrentHandle()
    {
        var handle = linkedHandleList[0];
        linkedHandleList.RemoveAt(0);
        return handle;
    }

    /// <summary>The end that was tied last.</summary>
    public PRSingleHandle? GetCanMoveHandle() => CheckNodeCanDrag() ? linkedHandleList[^1] : null;

    public void AddHandleToNode(PRSingleHandle handle)
    {
        linkedHandleList.Add(handle);
        handle.linkedFrontNode = this;
    }

    /// <summary>Not too far from the other end, nor where that already is, and no second rope between two posts.</summary>
    public bool CheckHandleCanLink(PRSingleHandle handle)
    {
        var end = handle.otherHandle!.linkedFrontNode!;
        return Vector2.DistanceSquared(end.Transform.Position.AsVector2(), Transform.Position.AsVector2()) <= Reach * Reach
            && !linkedHandleList.Exists(other => other == handle || other == handle.otherHandle || other.otherHandle!.linkedFrontNode == end);
    }

    protected override void OnAuthored() => GridPlace.Snap(Transform, PRPathFinder.Grid);

    protected override void OnUpdate()
    {
        foreach (var handle in linkedHandleList)
        {
            if (handle == null) continue;
            var place = handle.Transform;
            var goal = Transform.Position with { Z = place.Position.Z };
            place.Position = Vector3.Distance(place.Position, goal) < Close ? goal : Maths.Blend(place.Position, goal, GlideRate * Clock.Delta);
        }
    }
}

/// <summary>One end of a rope.</summary>
public sealed class PRSingleHandle : QuibMono
{
    public PRSingleHandle? otherHandle;
    public LineRenderer? linkedRope;

    [NotStored] public PRSingleNode? linkedFrontNode;

    /// <summary>That of its post.</summary>
    public Vector2 Place => (linkedFrontNode == null ? Transform : linkedFrontNode.Transform).Position.AsVector2();

    /// <summary>Whether the rope is longer than a way is wide.</summary>
    public bool CheckHandleIsBlockRoad() => MathF.Abs(Transform.Position.X - otherHandle!.Transform.Position.X) > 3;

    /// <summary>Shows whether it can stay there.</summary>
    public void SwitchRope(bool canDrop)
    {
        var input = Root.Any<PRInputMgr>()!;
        linkedRope!.Look = canDrop ? input.defaultRope : input.errorRope;
    }

    /// <summary>Follows the finger, as far as the rope reaches.</summary>
    public void UpdateHandlePos(Vector3 pos)
    {
        var end = otherHandle!.Place;
        var way = pos.AsVector2() - end;
        if (way.Length() > PRSingleNode.Reach) way = Vector2.Normalize(way) * PRSingleNode.Reach;
        Transform.Position = new(end + way, Transform.Position.Z);
    }

    protected override void OnAuthored() => GridPlace.Snap(Transform, PRPathFinder.Grid);
}

/// <summary>A rope as one sees it: a chain of points that trails a little behind its ends.</summary>
public sealed class PRsimulateRope : Component
{
    private const int Passes = 50;

    public Transform? startPos;
    public Transform? EndPos;
    public int segmentLength = 20;

    private Vector2[] now = [];
    private Vector2[] before = [];
    private LineRenderer? line;

    public void Simulate()
    {
        if (now.Length != segmentLength) Stretch();
        var gap = Vector3.Distance(startPos!.Position, EndPos!.Position) / segmentLength;
        for (var i = 1; i < segmentLength - 1; i++) (now[i], before[i]) = (2 * now[i] - before[i], now[i]);
        for (var pass = 0; pass < Passes; pass++) ApplyConstraint(gap);
    }

    protected override void OnStart()
    {
        line = Get<LineRenderer>();
        Stretch();
    }

    protected override void OnFixedUpdate() => Simulate();

    protected override void OnLateUpdate()
    {
        line!.Points.Clear();
        foreach (var point in now) line.Points.Add(new(point, EndPos!.Position.Z));
    }

    private void Stretch()
    {
        now = [.. Enumerable.Range(0, segmentLength).Select(i => Vector3.Lerp(startPos!.Position, EndPos!.Position, i / (segmentLength - 1f)).AsVector2())];
        before = [.. now];
    }

    private void ApplyConstraint(float gap)
    {
        now[0] = startPos!.Position.AsVector2();
        for (var i = 0; i < segmentLength - 1; i++)
        {
            var way = now[i] - now[i + 1];
            var length = way.Length();
            if (length == 0) continue;
            var change = way / length * (length - gap);
            if (i > 0) now[i] -= change / 2;
            now[i + 1] += i > 0 ? change / 2 : change;
        }

        now[^1] = EndPos!.Position.AsVector2();
    }
}
