/*
 * Plays the line-drawing game with simulated fingers and checks the line that results: its length,
 * where it comes to rest and what it may cross. The constructor builds a flat camera, a line
 * template and the drawer that clones it. Each test then moves the pointer, lets frames pass and
 * reads the line through the Line property.
 */
using Kesh.DaziZidaz;

namespace Tests.ScriptGames;

public sealed class LineTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly LinesDrawer_DaziZidaz drawer;

    public LineTests()
    {
        var game = stage.World.Create("Game");
        var camera = stage.World.Create<Camera>("Camera", game.Transform);
        // The distances in the tests work out at 100 pixels a unit with this camera: a drag of 320
        // pixels gives a line about 3.2 long.
        camera.IsFlat = true;
        camera.HalfHeight = 6.4f;
        camera.Transform.Position = new(0, 0, -10);
        var template = new SceneObject("Line", typeof(LineRenderer), typeof(PolygonCollider2D), typeof(Body2D), typeof(LineA_DaziZidaz));
        var line = template.Get<LineA_DaziZidaz>()!;
        line.lineRenderer = template.Get<LineRenderer>()!;
        line.edgeCollider = template.Get<PolygonCollider2D>()!;
        line.rigidBody = template.Get<Body2D>()!;
        drawer = stage.World.Create<LinesDrawer_DaziZidaz>("Drawer", game.Transform);
        drawer.linePrefab = line;
        stage.Frames();
    }

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Searches the world at each use, so it gives null until a line exists and again once it is
    /// gone.
    /// </summary>
    private LineA_DaziZidaz? Line => stage.World.Find<LineA_DaziZidaz>();

    private void Add(string name, float x, float y, float width = 1)
    {
        var block = stage.World.Create<BoxCollider2D>(name);
        block.Size = new(width, 1);
        block.Transform.Position = new(x, y, 0);
    }

    [Fact]
    public void ADrawnLineFallsAndRestsOnWhatIsBelow()
    {
        Add("Block", -1, -2);
        Add("Block", 1, -2);
        stage.Drag(new(200, 700), new(520, 700), 1);
        Assert.Equal(12, Line!.Object.Layer);
        Assert.InRange(Line.Length, 3, 3.3f);
        stage.Seconds(3);
        // The blocks are centred at -2 and one unit high, so their tops are at -1.5 and the thin
        // line settles with its centre just above that.
        Assert.Equal(-1.4f, Line.GetBelow<PolygonCollider2D>()!.Bounds.Center.Y, 0.1f);
        Assert.Equal(Line.points, stage.World.Instantiate(Line).points);
    }

    [Fact]
    public void ALineThatCrossesItselfIsSolidToo()
    {
        Add("Block", 0, -2, 7);
        stage.World.Input.PointerDown(new(360, 700));
        // The angle runs to 7 radians, past the 6.28 of a full circle, so the end of the stroke
        // overlaps its beginning.
        for (var i = 0; i <= 70; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 10f);
            stage.World.Input.PointerMove(new(360 + 80 * sin, 620 + 80 * cos));
            stage.Frames();
        }

        stage.World.Input.PointerUp(new(360, 700));
        stage.Seconds(3);
        Assert.InRange(Line!.Get<StrokeCollider2D>()!.Bounds.Min.Y, -1.55f, -1.4f);
    }

    [Fact]
    public void ALineGoesRoundTheCornersThatAFingerHasPassedWithinOnePicture()
    {
        // The moves below are 2 units apart, so the template's value is raised before a frame
        // makes a line from it.
        drawer.linePrefab.pointsMaxDistance = 10;
        stage.World.Input.PointerDown(new(200, 800));
        stage.Frames();
        // The three moves arrive between two frames. Each must count: the sides add up to 2 + 2 +
        // 2 = 6, while the last place alone would give 2.
        foreach (var place in new Vector2[] { new(400, 800), new(400, 600), new(200, 600) }) stage.World.Input.PointerMove(place);
        stage.Frames();
        Assert.Equal(6, Line!.Length, 0.1f);
    }

    [Fact]
    public void ATapLeavesNothing()
    {
        stage.Press(300, 700);
        Assert.Null(Line);
    }

    /// <summary>
    /// The two cases differ only in the name of the obstacle. Where drawing is stopped there is no
    /// second point, and Max turns a count of 0 or 1 into 0 segments.
    /// </summary>
    [Theory]
    [InlineData("Block", 0)]
    [InlineData("Line(Clone)", 1)]
    public void OnlyLinesCanBeDrawnOver(string name, int expected)
    {
        Add(name, 0, 0);
        stage.World.Input.PointerDown(new(300, 640));
        drawer.linePrefab.pointsMaxDistance = 10;
        stage.Frames();
        stage.World.Input.PointerMove(new(500, 640));
        stage.Frames(2);
        Assert.Equal(expected, Math.Max(0, Line!.pointCount - 1));
    }
}
