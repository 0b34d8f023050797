/*
 * Plays the tracing and colouring game through a test host and checks what its objects hold and
 * what the host hears. Every test wraps a TestHost of its own round the one
 * TracePaintEnter.Instance, so callbacks given to SetupNetAPI would outlast the test; the tests
 * that set them put nulls back. Drawing and rubbing go through ColouringPage, buttons through the
 * player, and the asserts then read Pen and Painting straight from the scene.
 */
using Client.Games;
using TracePaint;

namespace Tests.Games;

/// <summary>
/// Classes of one xUnit collection do not run at the same time, which matters because the game
/// instance is shared.
/// </summary>
[Collection("client")]
public class ColouringTests
{
    /// <summary>
    /// Fresh for each test and each row of data, since xUnit makes a new object of the class every
    /// time.
    /// </summary>
    private readonly List<string> stored = [];

    /// <summary>Whoever lets go soon after the end of a line has no spike, whoever lets go late has one, and undo takes it away.</summary>
    [Fact]
    public void ALineMayBeHeldALittleTooLong()
    {
        using var host = new TestHost(TracePaintEnter.Instance);
        var player = host.Play(2);
        var pen = player.Find<Pen>();
        ColouringPage.Hold(player, pen, 0.05f);
        Assert.Equal(pen.wayPaths[0].At(1), pen.lines[0].Get<LineRenderer>()!.Points[^1]);
        ColouringPage.Hold(player, pen, 1);
        Assert.Equal([false, true, false], pen.Spikes);
        Assert.True(Vector3.Distance(pen.wayPaths[1].At(1), pen.lines[1].Get<LineRenderer>()!.Points[^1]) > 0.5f);
        player.Press("Undo");
        Assert.Equal((1, 0f), (pen.wayindex, pen.follower.Fraction));
        Assert.Equal([false, false], pen.Spikes);
    }

    [Fact]
    public void OnePictureLeadsToOthers()
    {
        using var host = new TestHost(TracePaintEnter.Instance);
        host.Play(2).Find<UIManager>().NextLevel();
        host.Deliver();
        Assert.Equal(3, host.Game.levelId);
        host.Game.World!.Create<TempLevelManager>("List").ChhooseLevel(1);
        host.Deliver();
        Assert.Equal((1, Kesh.GAME_STATE.PLAYING), (host.Game.levelId, host.Game.State()));
    }

    /// <summary>It still comes off its page, and the host has not heard of it yet.</summary>
    [Fact]
    public void NobodyLosesAFinishedPictureByTheButtonThatLeavesIt()
    {
        using var host = new TestHost(TracePaintEnter.Instance);
        var player = host.Play(2);
        // Taken before the picture is finished, so that the later press goes to the place of the
        // button and not to its name.
        var back = player.PointOf(player.Find("Back"));
        using (player.World.Use()) player.Find<UIManager>().GameOver();
        player.Press(back);
        host.Stage.Seconds(3);
        // Comparing the whole list also fails when the win is told twice.
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>A piece is full before every dot of it is, and undo gives it back white.</summary>
    [Fact]
    public void UndoGoesBackPieceByPieceAndThenToTheLines()
    {
        using var host = new TestHost(TracePaintEnter.Instance);
        var player = host.Play(2);
        ColouringPage.Trace(player);
        var pen = player.Find<Pen>();
        var painting = player.Find<Painting>();
        player.Press("Crayon 1");
        player.Seconds(0.3f);
        ColouringPage.Rub(player);
        Assert.Equal((1, PaintState.WaitColor), (painting.PaintPieceIndex, painting.paintstate));
        player.Press("Undo");
        Assert.Equal(0, painting.PaintPieceIndex);
        Assert.Equal(Color.White, Middle(painting.paintings[0]));
        Assert.Equal([1, 0], painting.paintings.Take(2).Select(piece => piece.Color.A));
        player.Press("Undo");
        Assert.Equal("Draw the ice cream", player.Find<UIManager>().goal.Content);
        // With no painted piece left, undo takes back only the last line, hence Count - 1; drawing
        // that one again is enough to return to WaitColor.
        Assert.Equal((PaintState.DrawLine, PenState.Pause, pen.wayPaths.Count - 1), (painting.paintstate, pen.state, pen.wayindex));
        ColouringPage.Hold(player, pen, 0.05f);
        Assert.Equal(PaintState.WaitColor, painting.paintstate);
    }

    /// <summary>
    /// The second row shows that a missing number becomes 0, the third that an unknown one is
    /// dropped on saving, the fourth that text which is no JSON leaves the earlier values standing.
    /// </summary>
    [Theory]
    [InlineData("", 100, 0)]
    [InlineData("""{"gold":5}""", 5, 0)]
    [InlineData("""{"gold":7,"Tutorial3":1,"more":2}""", 7, 1)]
    [InlineData("gold", 7, 1)]
    public void WhatTheHostKeepsIsRead(string text, long gold, long lesson)
    {
        var game = TracePaintEnter.Instance;
        using var host = new TestHost(game);
        // Gives the unreadable text something to leave alone: 7 and 1 are loaded first and must
        // still be there afterwards.
        if (text == "gold") Open("""{"gold":7,"Tutorial3":1}""");
        Open(text);
        Assert.Equal((gold, lesson), (game.originData!.gold, game.originData.Tutorial3));
        game.Save();
        Assert.Equal($$"""{"gold":{{gold}},"score":0,"Tutorial1":0,"Tutorial2":0,"Tutorial3":{{lesson}},"Tutorial4":0,"Tutorial5":0,"Tutorial6":0}""",
            stored[^1]);
        game.SetupNetAPI(null!, null!);

        void Open(string kept)
        {
            // The answer comes at once, within the call, and host.Open follows because the
            // callbacks must be in place when the game asks for its data.
            game.SetupNetAPI((_, data, _) => stored.Add(data), (_, answer) => answer(kept));
            host.Open();
        }
    }

    [Fact]
    public void AHostThatFailsToKeepAnythingHearsOfTheWin()
    {
        var game = TracePaintEnter.Instance;
        using var host = new TestHost(game);
        game.SetupNetAPI((_, _, _) => throw new IOException("full"), (_, answer) =>
        {
            // The data arrives before the failure, so the game has had its answer when loading
            // throws; saving throws without keeping anything.
            answer("");
            throw new IOException("gone");
        });
        var player = host.Play();
        player.Find<UIManager>().GameOver();
        player.Until(() => host.Heard.Count > 0, 5, "the win");
        // Cleared before the assert, so that a wrong message does not leave the throwing callbacks
        // to the next test.
        game.SetupNetAPI(null!, null!);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    private static Color Middle(SpriteRenderer piece) => piece.Sprite!.Texture![piece.Sprite.Texture.Width / 2, piece.Sprite.Texture.Height / 2];
}
