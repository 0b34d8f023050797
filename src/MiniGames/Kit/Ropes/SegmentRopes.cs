namespace Kit;

/// <summary>Puts ropes together as they are set. Games add what their own ropes hang from.</summary>
public abstract class SegmentRopes
{
    private const float ToDegrees = 57.29578f;

    /// <summary>In a span, however far it reaches: each piece is a body of its own.</summary>
    private const float MostPieces = 500;

    /// <summary>The middles of all pieces that a rope needs, on the rope. Nothing is made.</summary>
    public static List<Vector3> calcuteRope(SegmentRope rope)
    {
        var middles = new List<Vector3>();
        for (var span = 1; span < rope.nodes.Count; span++) AddSpan(rope, span, middles);
        Log.Info($"{middles.Count}   {middles.Count}");
        return middles;
    }

    /// <summary>Makes its pieces anew, and ties its ends.</summary>
    public static void UpdateRope(SegmentRope rope)
    {
        DestroyChildren(rope);
        if (rope.SegmentsTemplates is not { Length: > 0 })
        {
            Log.Warn("Rope Segments Prefabs is Empty");
            return;
        }

        SceneObject? previous = null;
        var middles = new List<Vector3>();
        var template = 0;
        var number = 0;
        for (var span = 1; span < rope.nodes.Count; span++)
        {
            middles.Clear();
            var turn = Rotation.FromEuler(0, 0, AddSpan(rope, span, middles) * ToDegrees - 90);
            foreach (var middle in middles)
            {
                template = rope.SegmentsMode == SegmentSelectionMode.Random ? rope.World.Dice.Range(0, rope.SegmentsTemplates.Length)
                    : (template + 1) % rope.SegmentsTemplates.Length;
                var piece = rope.World.Instantiate(rope.SegmentsTemplates[template], rope.Transform).Object;
                piece.Name = $"Segment_{number++}";
                piece.Transform.SetLocalPose(middle, turn, piece.Transform.LocalScale);
                piece.SetActive(true);
                if (rope.WithPhysics) rope.Join(previous, piece);
                previous = piece;
            }
        }

        if (number > 0) UpdateEndsJoints(rope);
    }

    /// <summary>Hangs a piece from the one before it.</summary>
    /// <param name="segmentHeight">From the middle of one to the middle of the other.</param>
    public static void AddJoint(SegmentRope rope, float segmentHeight, Body previousSegment, SceneObject segment)
    {
        var joint = segment.Add<HingeJoint>();
        var half = segmentHeight / 2 / segment.Transform.LocalScale.Y;
        joint.Other = previousSegment;
        joint.Anchor = new(0, -half, 0);
        joint.OtherAnchor = new(0, half, 0);
        // A hinge counts from how its bodies were tied: where the way turns, the turn is in it already.
        if (rope.useBendLimit) joint.Limits = new(-rope.bendLimit, rope.bendLimit);
    }

    /// <summary>Ties both ends as the rope is set, or lets go of them.</summary>
    public static void UpdateEndsJoints(SegmentRope rope)
    {
        if (!rope.WithPhysics || rope.Transform.ChildCount == 0) return;
        foreach (var isLast in new[] { false, true })
        {
            if (!(isLast ? rope.HangLastSegment : rope.HangFirstSegment))
            {
                rope.Untie(isLast);
                continue;
            }

            var place = rope.Transform.ToWorld(new(isLast ? rope.LastSegmentConnectionAnchor : rope.FirstSegmentConnectionAnchor, 0));
            rope.Tie(isLast, GetConnectedObject(rope, place), place);
        }
    }

    /// <summary>The first body at a place, as one sees it from before the rope; its own pieces don't count.</summary>
    public static Body? GetConnectedObject(SegmentRope rope, Vector3 place)
    {
        var ahead = rope.Transform.Forward;
        foreach (var body in rope.World.FindAll<Body>())
            if (body.Object.Parent != rope.Object && body.Object.GetAllBelow<Renderer>().Any(Covers)) return body;
        return null;

        bool Covers(Renderer seen)
        {
            var room = seen.Bounds;
            return room.Contains(place + ahead * Vector3.Dot(room.Center - place, ahead));
        }
    }

    public static void DestroyChildren(SegmentRope rope)
    {
        while (rope.Transform.ChildCount > 0) rope.Transform[0].Object.DestroyNow();
    }

    public static SceneObject EndOf(SegmentRope rope, bool isLast) => rope.Transform[isLast ? rope.Transform.ChildCount - 1 : 0].Object;

    /// <summary>What ties an end. The first joint of the last piece holds it to the one before it.</summary>
    public static HingeJoint EndJoint(SegmentRope rope, bool isLast)
    {
        var end = EndOf(rope, isLast);
        return end.GetAll<HingeJoint>().ElementAtOrDefault(isLast ? 1 : 0) ?? end.Add<HingeJoint>();
    }

    /// <returns>The way of the span, in radians.</returns>
    private static float AddSpan(SegmentRope rope, int span, List<Vector3> middles)
    {
        var from = rope.nodes[span - 1];
        var way = (rope.nodes[span] - rope.nodes[span - 1]).AsVector2();
        var height = rope.SegmentHeight;
        var angle = MathF.Atan2(way.Y, way.X);
        if (height <= 0) return angle;
        var length = way.Length() / height;
        var count = rope.OverflowMode switch
        {
            LineOverflowMode.Round => MathF.Round(length),
            LineOverflowMode.Shrink => MathF.Floor(length),
            LineOverflowMode.Extend => MathF.Ceiling(length),
            _ => 0,
        };
        var (sin, cos) = MathF.SinCos(angle);
        for (var i = 0; i < MathF.Min(count, MostPieces); i++) middles.Add(new(from.X + height * (i + 0.5f) * cos, from.Y + height * (i + 0.5f) * sin, 0));
        return angle;
    }
}
