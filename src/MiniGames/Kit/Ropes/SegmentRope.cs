namespace Kit;

/// <summary>Which template the next piece of a rope is made from.</summary>
public enum SegmentSelectionMode
{
    RoundRobin,
    Random,
}

/// <summary>How the length of a span becomes a whole number of pieces.</summary>
public enum LineOverflowMode
{
    Round,
    Shrink,
    Extend,
}

/// <summary>
/// How a rope is put together from pieces that hang on each other; <see cref="SegmentRopes"/> does it. Its children are the pieces. They lie
/// along its nodes, on its own x and y, and have bodies of the kind that the first template has: 2D if it has none.
/// </summary>
public abstract class SegmentRope : Component
{
    /// <summary>What pieces look like, upright. The height of the first is the length of all.</summary>
    public Renderer[] SegmentsTemplates = [];

    public SegmentSelectionMode SegmentsMode;
    public LineOverflowMode OverflowMode;

    /// <summary>Pieces turn against each other by no more than the limit, in degrees from how they were laid.</summary>
    public bool useBendLimit;

    /// <inheritdoc cref="useBendLimit"/>
    public int bendLimit = 180;

    /// <summary>Its ends are tied to whatever body lies at their anchors, or to the world.</summary>
    public bool HangFirstSegment = true;

    /// <inheritdoc cref="HangFirstSegment"/>
    public bool HangLastSegment = true;

    public Vector2 FirstSegmentConnectionAnchor;
    public Vector2 LastSegmentConnectionAnchor;

    /// <summary>Room between the middles of two pieces that goes beyond their length, as a share of it. Below 0 they overlap.</summary>
    public float overlapFactor;

    public List<Vector3> nodes = [new(-3, 0, 0), new(3, 0, 0)];

    /// <summary>Without it the pieces only lie there.</summary>
    public bool WithPhysics = true;

    /// <summary>From the middle of one piece to that of the next.</summary>
    public float SegmentHeight =>
        SegmentsTemplates is [var first, ..] ? first.LocalBounds.Size.Y * first.Transform.LocalScale.Y * (1 + overlapFactor) : 0;

    /// <summary>Gives a piece what it needs to move, and ties it to the one before it.</summary>
    public virtual void Join(SceneObject? previous, SceneObject piece)
    {
        if (piece.Get<Body>() == null) piece.Add<Body2D>();
        if (previous != null) SegmentRopes.AddJoint(this, SegmentHeight, previous.Get<Body>()!, piece);
    }

    /// <summary>Ties one of its ends at a place of the world.</summary>
    /// <param name="to">Pinned to the world without one.</param>
    public virtual void Tie(bool isLast, Body? to, Vector3 place)
    {
        var joint = SegmentRopes.EndJoint(this, isLast);
        joint.Other = to;
        joint.Anchor = joint.Transform.ToLocal(place);
        joint.OtherAnchor = to == null ? place : to.Transform.ToLocal(place);
    }

    /// <summary>Nothing holds that end.</summary>
    public virtual void Untie(bool isLast)
    {
        var joints = SegmentRopes.EndOf(this, isLast).GetAll<HingeJoint>().Skip(isLast ? 1 : 0).ToList();
        foreach (var joint in joints) joint.DestroyNow();
    }
}
