/*
 * Checks how canvases shrink into a safe area that leaves out 20 at the bottom and 100 at the top
 * of a 720 by 1280 screen, and how grounds still reach the screen's edges. The first two tests
 * compare corners in world space after two frames. The last one looks at what is really drawn,
 * through Show, which runs a frame and measures the painted vertices.
 */
namespace Tests.Interface;

/// <summary>Canvases keep clear of what cuts into the screen; grounds go on below it.</summary>
public sealed class NotchTests
{
    private readonly Stage stage = new(new World(new Device { SafeArea = new(0, 20, 720, 1160) }));

    /// <summary>
    /// The safe height gives the scale: 1160 / 1280 = 0.90625. The width becomes 720 * 0.90625 =
    /// 652.5, and half of the rest, 33.75, stays free on each side. Size remains 720 by 1280, since
    /// only the scale changes.
    /// </summary>
    [Theory]
    [InlineData(false, 33.75f, 20, 686.25f, 1180)]
    [InlineData(true, 0, 0, 720, 1280)]
    public void ACanvasKeepsItsShapeWhereNothingHidesIt(bool fills, float left, float low, float right, float high)
    {
        var canvas = stage.World.Create<Canvas>("Canvas");
        canvas.FillsScreen = fills;
        stage.Frames(2);
        Span<Vector3> corners = stackalloc Vector3[4];
        canvas.Rectangle.GetWorldCorners(corners);
        Assert.Equal((new Vector3(left, low, 0), new Vector3(right, high, 0)), (corners[0], corners[2]));
        Assert.Equal(new Vector2(720, 1280), canvas.Rectangle.Size);
    }

    /// <summary>
    /// Being as wide as the canvas makes a ground; a gap of 10 on both sides, or a small piece in a
    /// corner, does not.
    /// </summary>
    [Theory]
    [InlineData(0, 900, 720, 380, true)]
    [InlineData(0, 0, 720, 1280, true)]
    [InlineData(10, 900, 700, 380, false)]
    [InlineData(0, 0, 100, 100, false)]
    public void OnlyGroundsGoOnToTheEdges(float x, float y, float width, float height, bool expected)
    {
        var canvas = stage.World.Create<Canvas>("Canvas");
        var ground = stage.World.Create<RectangleMask>("Ground", canvas.Transform);
        ground.Rectangle.At(x, y, width, height);
        stage.Frames(2);
        var low = ground.Rectangle.ToWorld(new(ground.Area.Min, 0));
        var high = ground.Rectangle.ToWorld(new(ground.Area.Max, 0));
        Assert.Equal(expected, MathF.Abs(low.X) < 0.01f && MathF.Abs(low.Y) < 0.01f && MathF.Abs(high.X - 720) < 0.01f);
        // Only the painted Area grows. The rectangle used for layout stays as it was, so the two
        // differ just for grounds.
        Assert.Equal(expected, ground.Area != ground.Rectangle.Area);
    }

    [Theory]
    [InlineData(0, -1280, 1, 1)]
    [InlineData(900, 0, 1, 1)]
    [InlineData(0, 0, 0, 0)]
    [InlineData(0, 0, 1, 0)]
    public void AGroundThatSlidesOrUnfoldsGoesOnToTheEdgesOnceItIsThere(float x, float y, float width, float height)
    {
        var ground = stage.World.Create<Image>("Ground", stage.World.Create<Canvas>("Canvas").Transform);
        ground.Rectangle.Fill();
        ground.Rectangle.AnchoredPosition = new(x, y);
        ground.Transform.LocalScale = new(width, height, 1);
        // Drawn once while it is away or folded to nothing, so that anything remembered from that
        // state would spoil the later result.
        Show();
        ground.Rectangle.AnchoredPosition = default;
        ground.Transform.LocalScale = Vector3.One;
        Show();
        var (low, high) = Show();
        Assert.True(Vector3.Distance(low, Vector3.Zero) < 0.01f && Vector3.Distance(high, new(720, 1280, 0)) < 0.01f, $"{low} to {high}");
    }

    private (Vector3 Low, Vector3 High) Show()
    {
        stage.Frames();
        var painter = new Painter();
        stage.World.Drawing.ListOverlay(painter);
        // Starts from reversed extremes, so the first vertex sets both corners. If nothing is
        // painted they stay reversed, which does no harm where the result is ignored.
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        foreach (var corner in painter.Vertices)
        {
            low = Vector3.Min(low, corner.Position);
            high = Vector3.Max(high, corner.Position);
        }

        return (low, high);
    }
}
