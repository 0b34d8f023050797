/*
 * Builds ropes from pieces 0.5 high and checks how many there are, how they are laid and what they
 * carry. Make creates a rope with its way and two templates, and a test then has the pieces
 * computed by calcuteRope or created by UpdateRope. UpdateEndsJoints comes later, when only the
 * hold at the ends changes.
 */
using Kit;

namespace Tests.Games;

/// <summary>Ropes that are put together from pieces.</summary>
public class SegmentRopeTests
{
    private sealed class Cord : SegmentRope;

    [Theory]
    [InlineData(3, 0, LineOverflowMode.Round, 6)]
    [InlineData(3.2f, 0, LineOverflowMode.Shrink, 6)]
    [InlineData(3.2f, 0, LineOverflowMode.Extend, 7)]
    [InlineData(3, 1, LineOverflowMode.Round, 3)]
    public void ItsLengthBecomesAWholeNumberOfPieces(float length, float overlap, LineOverflowMode mode, int pieces)
    {
        using var stage = new Stage();
        var rope = Make(stage, Vector3.Zero, new(length, 0, 0));
        rope.OverflowMode = mode;
        rope.overlapFactor = overlap;
        // The step from piece to piece is 0.5 * (1 + overlap), so an overlap of 1 halves the count
        // to 3. A length of 3.2 gives 6.4 steps, which Shrink cuts to 6 and Extend raises to 7.
        var middles = SegmentRopes.calcuteRope(rope);
        Assert.Equal(pieces, middles.Count);
        Assert.Equal(0.25f * (1 + overlap), middles[0].X, 4);
    }

    [Fact]
    public void PiecesTakeTurnsAndFollowTheWay()
    {
        using var stage = new Stage();
        var rope = Make(stage, Vector3.Zero, new(1, 0, 0), new(1, 1, 0));
        SegmentRopes.UpdateRope(rope);
        Assert.Equal(["Segment_0", "Segment_1", "Segment_2", "Segment_3"], Pieces(rope).Select(piece => piece.Name));
        // The layer shows which template a piece was made from. The turn starts with the second
        // one.
        Assert.Equal([2, 1, 2, 1], Pieces(rope).Select(piece => piece.Object.Layer));
        Assert.True(Vector3.Distance(Vector3.UnitX, Pieces(rope)[0].Up) < 0.001f && Vector3.Distance(Vector3.UnitY, Pieces(rope)[3].Up) < 0.001f);
    }

    [Fact]
    public void ItHangsFromWhatIsAtItsEndsAndCarriesIt()
    {
        using var stage = new Stage();
        var load = stage.World.Create<Body2D>("Load");
        load.Mass = 20;
        load.Transform.Position = new(0, -3.2f, 0);
        load.Object.Add<MeshRenderer>().Mesh = Block(0.5f);
        load.Object.Add<BoxCollider2D>().Size = new(0.5f, 0.5f);
        var rope = Make(stage, Vector3.Zero, new(0, -3, 0));
        // The rope is given a point and not the load. The point lies inside the box of the load,
        // which reaches from -3.45 to -2.95.
        rope.LastSegmentConnectionAnchor = new(0, -3);
        SegmentRopes.UpdateRope(rope);
        stage.Frames(120);
        Assert.Equal(-3.2f, load.Transform.Position.Y, 0.15f);

        rope.HangLastSegment = false;
        // Frees the load without building the rope anew, so it drops well below the end.
        SegmentRopes.UpdateEndsJoints(rope);
        stage.Frames(60);
        Assert.True(load.Transform.Position.Y < -5);
    }

    private static Transform[] Pieces(SegmentRope rope) => [.. Enumerable.Range(0, rope.Transform.ChildCount).Select(i => rope.Transform[i])];

    private static Cord Make(Stage stage, params Vector3[] way)
    {
        var rope = stage.World.Create<Cord>("Rope");
        rope.nodes = [.. way];
        rope.SegmentsTemplates = [.. new[] { 1, 2 }.Select(layer =>
        {
            var piece = stage.World.Create<MeshRenderer>("Piece");
            piece.Mesh = Block(0.5f);
            piece.Object.Layer = layer;
            piece.Object.Add<BoxCollider2D>().Size = new(0.1f, 0.5f);
            // Templates are switched off so that they take no part in the scene themselves.
            piece.Object.SetActive(false);
            return piece;
        })];
        return rope;
    }

    private static Mesh Block(float height)
    {
        var mesh = new Mesh();
        // Two opposite corners are enough to give the mesh its bounds; it has no triangles.
        mesh.Positions.AddRange([new(-0.25f, -height / 2, -0.25f), new(0.25f, height / 2, 0.25f)]);
        return mesh;
    }
}
