/*
 * Checks whether points lie in convex polygons, for corners listed in either direction, and what
 * happens with fewer than three corners. Both shapes are listed counter-clockwise, as IsConvexCCW
 * demands.
 */
using Common;

namespace Tests.Common;

public class MathUtilTests
{
    private static readonly Vector2[] Square = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
    private static readonly Vector2[] Roof = [new(0, 0), new(4, 0), new(4, 2), new(2, 4), new(0, 2)];

    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(2, 0.5f, false)]
    [InlineData(0.5f, 1.1f, false)]
    [InlineData(-0.1f, 0.5f, false)]
    public void APointInASquareIsFoundEitherWayRound(float x, float y, bool isInside)
    {
        Assert.Equal(isInside, MathUtil.IsInConvex(new(x, y), Square));
        Assert.Equal(isInside, MathUtil.IsInConvex(new(x, y), [.. Square.Reverse()]));
    }

    /// <summary>
    /// The slopes of the roof are y = x + 2 and x + y = 6. At (0.5, 3) the left one ends at 2.5,
    /// and 3.5 + 3 = 6.5 lies beyond the right one, though both points are within the outer bounds.
    /// </summary>
    [Theory]
    [InlineData(2, 3.9f, true)]
    [InlineData(0.5f, 3, false)]
    [InlineData(3.5f, 3, false)]
    [InlineData(3.5f, 1, true)]
    public void EverySliceOfAPolygonCounts(float x, float y, bool isInside) => Assert.Equal(isInside, MathUtil.IsInConvex(new(x, y), Roof));

    [Fact]
    public void ALineIsNoPolygon()
    {
        Assert.True(MathUtil.IsConvexCCW(Square));
        // Two corners are answered with false here but with an exception by IsInConvex.
        Assert.False(MathUtil.IsConvexCCW(Square[..2]));
        Assert.Throws<ArgumentException>(() => MathUtil.IsInConvex(default, Square[..2]));
    }
}
