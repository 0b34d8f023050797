/*
 * Checks the maze map: finding ways, cutting them at events, the effects of an entrance and the
 * gliding camera. Build turns rows of text into a GameManager with its grid and returns a player
 * that searches on it; it also sets the map field, which the event test uses afterwards. The
 * effect and camera tests need no map and watch values change from frame to frame.
 */
using Zuz.Game;

namespace Tests.Tables;

public sealed class MapTests : IDisposable
{
    private readonly Stage stage = new();
    private GameManager map = null!;

    public void Dispose() => stage.Dispose();

    /// <summary>Of several shortest ways it is always this one. Rows are written from the top; the first point is in the lower left corner.</summary>
    [Theory]
    [InlineData("... ... ...", 0, 0, 2, 2, "00 01 02 12 22")]
    [InlineData("... .#. ...", 2, 2, 0, 0, "22 12 02 01 00")]
    [InlineData("..# ... #..", 2, 0, 0, 2, "20 10 11 01 02")]
    [InlineData("#.. ##. #..", 2, 2, 1, 0, "22 21 20 10")]
    [InlineData(".#. ### .#.", 0, 0, 2, 2, "")]
    [InlineData("..# ... ...", 0, 0, 2, 2, "")]
    [InlineData("... ... ...", 1, 1, 1, 1, "")]
    [InlineData("... ... ..#", 2, 0, 2, 2, "20 21 22")]
    [InlineData("... ... ...", 0.5f, 1.5f, 1, 2, "02 12")]
    public void TheWayIsAlwaysTheSame(string rows, float fromX, float fromY, float toX, float toY, string expected)
    {
        var player = Build(rows);
        (List<Vector3> Way, List<Vector2> Walked)? answer = null;
        player.index = 7;
        // The handler gets back the index set on the player, and an answer with another index
        // would be dropped. It must be called within GetPathRoute, as no frame passes before the
        // answer is read. Where there is no way it is still called, with empty lists.
        player.pathHandle = (index, way, walked) => answer = index == 7 ? (way, walked) : null;
        // Points are rounded to cells, halves to the even side: (0.5, 1.5) becomes cell (0, 2).
        player.GetPathRoute(new(fromX, fromY), new(toX, toY));
        Assert.Equal(expected, string.Join(' ', answer!.Value.Walked.Select(cell => $"{cell.X}{cell.Y}")));
        // Build sets the cells two units apart, so cell (1, 2) lies at (2, 0, 4).
        Assert.Equal(answer.Value.Walked.Select(cell => new Vector3(cell.X * 2, 0, cell.Y * 2)), answer.Value.Way);
    }

    [Theory]
    [InlineData(0, 0, 5)]
    [InlineData(1, 0, 1)]
    [InlineData(0, 2, 3)]
    [InlineData(2, 1, 2)]
    public void EventsCutAWalk(int barred, int automatic, int expected)
    {
        var player = Build("... ... ...");
        // The first cell counts for neither: who stands there is past it.
        map.Cell(0, 0).eventSid = 9;
        Point[] way = [new(0, 0), new(0, 1), new(0, 2), new(1, 2), new(2, 2)];
        // A barred cell ends the walk before it, so barring index 1 leaves one cell. An automatic
        // event ends it on its cell, so index 2 leaves three. With both, the earlier one decides.
        if (barred > 0) map.Cell(way[barred].X, way[barred].Y).ESid = 4;
        if (automatic > 0) map.Cell(way[automatic].X, way[automatic].Y).AutoSid[9] = 4;
        Assert.Equal(expected, player.CheckEvents([.. way]).Count);
    }

    [Fact]
    public void AnEntrancePulsesOnceAndBlinksUntilItIsLeft()
    {
        using var _ = stage.World.Use();
        var place = stage.World.Create<SpriteRenderer>("Entrance");
        place.Transform.LocalScale = new(2);
        var template = new SceneObject("Item");
        template.Add<GameItem>().m_ScaleTransform = place.Transform;
        var item = stage.World.Instantiate(template).Get<GameItem>()!;

        var sizes = new List<float>();
        item.StartScaleEffect(0.1f, 1.3f, 0);
        // The first size is taken before any frame has passed, so the effect takes its first step
        // at the start. It grows by 0.1 up to 1.3, shrinks back and then rests. Dividing by 2
        // removes the entrance's own scale.
        for (var i = 0; i < 7; i++, stage.Frames()) sizes.Add(MathF.Round(place.Transform.LocalScale.X / 2, 3));
        Assert.Equal([1.1f, 1.2f, 1.3f, 1.2f, 1.1f, 1, 1], sizes);

        item.SetSelected(true, 0.5f, 0.2f, 0);
        // Opacity is the top byte: 0x7F is 127, half of 255, and the next frame halves it again to
        // 63.
        Assert.Equal(0x7Fu, place.Color.Packed >> 24);
        stage.Frames();
        Assert.Equal(0x3Fu, place.Color.Packed >> 24);
        item.SetSelected(false, 0, 0, 0);
        stage.Frames(2);
        Assert.Equal(Color.White, place.Color);

        item.SetSelected(true, 0.5f, 0.2f, 0);
        // Hiding the item ends the blinking as deselecting does, and the colour is back without a
        // frame passing.
        item.Object.SetActive(false);
        Assert.Equal(Color.White, place.Color);

        item.Object.SetActive(true);
        place.Transform.SetParent(item.Transform);
        item.StartScaleEffect(0.1f, 1.3f, 0);
        item.SetSelected(true, 0.5f, 0.2f, 0);
        // The copy is taken while both effects run on a renderer that is now the item's child. It
        // must not inherit the faded colour, and the original has to go on blinking.
        var other = stage.World.Instantiate(item);
        Assert.Equal((place.Transform.LocalScale, Color.White), (other.m_LocalScale, other.m_Renderer!.Color));
        stage.Frames();
        Assert.NotEqual(Color.White, place.Color);
    }

    [Fact]
    public void TheCameraGlidesOnWhereItWasTurnedRound()
    {
        var camera = stage.World.Create<Controller.CameraController>("Camera");
        camera.SetPosition(3, 4, -10);
        // The depth is still -10 at the end of the test, so the 0 passed here doesn't replace it.
        camera.SetPosition(0, 0, 0);
        var first = 0;
        var second = 0;
        // The glides must run although the game clock stands still. 60 frames are one second of
        // two, hence 5 of 10.
        stage.World.Clock.Scale = 0;
        camera.MoveTo(10, 0, 2, () => first++);
        stage.Frames(60);
        Assert.Equal(5, camera.GetPosition().X, 1);
        // The new glide starts from where the camera is and replaces the old one, whose callback
        // stays uncalled. Its 0.5 seconds fit into the 40 frames in spite of the short hiding.
        camera.MoveTo(5, 10, 0.5f, () => second++);
        // A map that is hidden for a moment.
        camera.Object.SetActive(false);
        camera.Object.SetActive(true);
        stage.Frames(40);
        Assert.Equal((new Vector3(5, 10, -10), 0, 1), (camera.Transform.Position, first, second));
        // With no time to take, the move is done at once, without a frame.
        camera.MoveTo(1, 1, 0);
        Assert.Equal(new Vector2(1, 1), camera.GetPosition());
    }

    private PathFindingPlayer Build(string rows)
    {
        using var _ = stage.World.Use();
        // The text is written from the top while y grows upwards, so the lines are turned round.
        // The first one gives the width, so all of them must be equally long.
        var lines = rows.Split(' ').Reverse().ToArray();
        map = stage.World.Create<GameManager>("Map");
        map.gridWidth = lines[0].Length;
        map.gridHeight = lines.Length;
        // The size has to be set before this call, and the cells can be marked after it.
        map.InitMazeArray();
        for (var y = 0; y < lines.Length; y++)
        {
            for (var x = 0; x < lines[y].Length; x++)
            {
                stage.World.Create<MapGrid>($"{x}_{y}").Transform.Position = new(x * 2, 0, y * 2);
                // 1 bars a cell and 0 leaves it open.
                map.SetReachable(x, y, lines[y][x] == '#' ? 1 : 0);
            }
        }

        var player = stage.World.Create<PathFindingPlayer>("Player");
        player.Game = map;
        return player;
    }
}
