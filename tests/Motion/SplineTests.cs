/*
 * Checks the geometry of splines on simple figures whose lengths and points can be worked out by
 * hand, then lets a follower and a tween travel along the same corners. Both travellers rely on
 * fractions of the length, so the pace along the way must be even whatever the kind.
 */
namespace Tests.Motion;

public class SplineTests
{
    /// <summary>
    /// Three sides of a square of 4 units: 12 long when open, 16 when closed.
    /// </summary>
    private static readonly Vector3[] Corners = [new(0, 0, 0), new(4, 0, 0), new(4, 0, 4), new(0, 0, 4)];

    [Theory]
    [InlineData(SplineKind.Straight, false, 12)]
    [InlineData(SplineKind.Straight, true, 16)]
    [InlineData(SplineKind.Smooth, true, 16.8f)]
    [InlineData(SplineKind.Loose, false, 9.9f)]
    public void IsWalkedAtAnEvenPace(SplineKind kind, bool isClosed, float length)
    {
        var way = new Spline(Corners, kind, isClosed);
        Assert.Equal(length, way.Length, 0.3f);
        for (var i = 0; i < 40; i++)
        {
            var step = Vector3.Distance(way.At(i / 40f), way.At((i + 1) / 40f));
            // The straight distance between two points is never longer than the way between them,
            // and 1.02 leaves room for rounding. It is shorter around a corner: a step bent in its
            // middle spans 0.71 of its length, hence the lower bound of 0.7.
            Assert.InRange(step, way.Length / 40 * 0.7f, way.Length / 40 * 1.02f);
        }
    }

    [Fact]
    public void KnowsItsPointsDirectionsAndWhatIsNear()
    {
        var way = new Spline(Corners, SplineKind.Straight);
        // Half of 12 is 6: 4 units along X, then 2 along Z. Point 2 lies at 8 of 12, and a
        // fraction beyond 1 gives the end.
        Assert.Equal(new(4, 0, 2), way.At(0.5f));
        Assert.Equal(Vector3.UnitZ, way.DirectionAt(0.5f));
        Assert.Equal(2 / 3f, way.FractionOf(2), 0.001f);
        Assert.Equal(0.5f, way.Nearest(new(9, 3, 2)), 0.001f);
        Assert.Equal(Corners[3], way.At(7));
    }

    [Fact]
    public void BezierWaysBeginAndEndInTheDirectionOfTheirHandles()
    {
        var way = new Spline([new(0, 0, 0), new(0, 3, 0), new(6, 3, 0), new(6, 0, 0)], SplineKind.Bezier);
        // The middle weighs the four points 1, 3, 3, 1 over 8, so Y is (9 + 9) / 8 = 2.25.
        Assert.Equal(new(3, 2.25f, 0), way.At(0.5f));
        Assert.True(way.DirectionAt(0).Y > 0.95f && way.DirectionAt(1).Y < -0.95f);
    }

    [Fact]
    public void WaysWithoutExtentDoNotFail()
    {
        foreach (var points in new Vector3[][] { [], [Vector3.One], [Vector3.One, Vector3.One] })
            Assert.Equal(points.FirstOrDefault(), new Spline(points).At(0.4f));
    }

    [Fact]
    public void AFollowerFacesItsWayAndTellsWhenItArrives()
    {
        using var stage = new Stage();
        var follower = stage.World.Create<SplineFollower>("Runner");
        follower.Path = new(Corners, SplineKind.Straight);
        follower.Speed = 4;
        follower.Offset = new(0.5f, 0, 0);
        var ends = new List<float>();
        follower.Ended += ends.Add;
        stage.Seconds(1.5f);
        // In 1.5 s it goes 6 units, to (4, 0, 2). There it faces along Z without any turn, so the
        // offset adds 0.5 to X.
        Assert.Equal(4.5f, follower.Transform.Position.X, 0.001f);
        Assert.Equal(2, follower.Transform.Position.Z, 0.1f);
        Assert.Equal(0, Rotation.Angle(Quaternion.Identity, follower.Transform.Rotation), 0.1f);
        stage.Seconds(3);
        Assert.Equal([1], ends);
    }

    [Fact]
    public void ATweenAlongAWayTellsEachPoint()
    {
        using var stage = new Stage();
        var toy = stage.World.Create("Toy").Transform;
        var points = new List<int>();
        toy.MoveAlong(new(Corners, SplineKind.Straight), 1, true, points.Add);
        stage.Seconds(0.5f);
        // The corners lie at 0, 1/3, 2/3 and 1 of the way.
        Assert.Equal([0, 1], points);
        stage.Seconds(0.6f);
        Assert.Equal([0, 1, 2, 3], points);
        Assert.Equal(Corners[3], toy.Position);
    }
}
