/*
 * Plays the jelly game in a test host and checks what the player would see: pieces that return,
 * fall, close up or wait. A test opens the game or starts a level through the host, acts through a
 * GamePlayer, lets game time pass and then looks at positions and at DorivUdudManager. The waits
 * are chosen to outlast the moves of the pieces, so changing the time of a move can break a test.
 */
using Client.Games;
using DorivUdud;

namespace Tests.Games;

[Collection("client")]
public class JellyTests
{
    [Fact]
    public void APieceThatIsLetGoBelowTheGlassReturnsToTheTray()
    {
        var game = DorivUdudEnter.Instance;
        using var host = new TestHost(game);
        host.Open();
        host.Deliver();
        host.Stage.Frames(10);
        var player = new GamePlayer(host.Stage, game);
        var piece = player.Find("Slot 1")[0];
        var place = piece.Position;
        // At -3.5 the finger stays below JellyDrag's lift line of -3, so letting go only starts
        // the way back, which takes 0.3 of the 0.5 seconds waited.
        player.Drag(piece, new Vector3(1, -3.5f, 0));
        player.Seconds(0.5f);
        Assert.True(Vector3.Distance(place, piece.Position) < 0.01f);
        Assert.Equal(2, DorivUdudManager.Instance!.interactionObjCount);
        game.Close();
    }

    [Fact]
    public void ALongPieceHeldFarOutFallsBesideTheWallNotOntoIt()
    {
        using var host = new TestHost(DorivUdudEnter.Instance);
        var player = host.Play(level: 4);
        player.Drag(player.Find("Slot 2")[0], new Vector3(-4, 2, 0));
        var bar = DorivUdudManager.Instance!.tempJellyList[0].Transform;
        var height = bar.Position.Y;
        player.Seconds(2);
        Assert.True(height - bar.Position.Y > 4, $"It hangs at {bar.Position}.");
        Assert.True(MathF.Abs(bar.Right.Y) < 0.05f, "It does not lie.");
    }

    [Fact]
    public void AButtonKeepsItsSizeHoweverQuicklyOneTurnsAPiece()
    {
        using var host = new TestHost(DorivUdudEnter.Instance);
        var player = host.Play();
        var button = player.Find("Slot 1/Turn");
        var size = button.LocalScale;
        for (var i = 0; i < 5; i++) player.Press(button);
        player.Seconds(0.5f);
        Assert.Equal(size, button.LocalScale);
    }

    [Fact]
    public void ALongTrayClosesAllGapsAlsoThoseThatAScriptMakes()
    {
        using var host = new TestHost(DorivUdudEnter.Instance);
        var player = host.Play(level: 16);
        var tray = player.Find("Slot 1").Parent!;
        var places = Places();
        // Four slots, one copy more, one destroyed and one whose piece drops leave three. They
        // must stand exactly where the first three stood, measured within the tray, so that a
        // shift of the tray itself does not count.
        player.World.Instantiate(tray[3].Object, tray).Transform.LocalPosition += new Vector3(2, 0, 0);
        tray[1].Object.DestroyNow();
        player.Drag(tray[0][0], new Vector3(0, 2, 0));
        player.Seconds(0.3f);
        Assert.Equal(places[..3], Places());

        float[] Places() => [.. Enumerable.Range(0, tray.ChildCount).Select(i => tray[i].LocalPosition.X)];
    }

    [Fact]
    public void AJellyWaitsInTheAirUntilItsPlaceIsFree()
    {
        var game = DorivUdudEnter.Instance;
        using var host = new TestHost(game);
        host.Open();
        host.Deliver();
        host.Stage.Frames(10);
        var level = DorivUdudManager.Instance!;
        var place = new Vector3(0, 5, 0);
        var first = game.World!.Instantiate(level.jellyList[0], place);
        var second = game.World.Instantiate(level.jellyList[0], place);
        first.Get<Body2D>()!.Frozen = Axes.All;
        using (game.World.Use()) level.ChangeCollider(second);
        // Longer than JellyAudio's first half second, so the second jelly must still be held by
        // the frozen one in its place and not merely be newly born.
        host.Stage.Seconds(1.2f);
        Assert.Equal(place.Y, second.Transform.Position.Y, 0.01f);
        first.Destroy();
        host.Stage.Seconds(1.5f);
        Assert.True(second.Transform.Position.Y < place.Y - 1, $"{second.Transform.Position}");
        Assert.All(second.GetAllBelow<Collider>(true), part => Assert.True(part.Enabled));
    }

    [Theory]
    [InlineData(300, true)]
    [InlineData(30, false)]
    public void APieceOnTheCanvasIsUsedUpOnlyWhenItWasLifted(float way, bool isUsed)
    {
        var game = DorivUdudEnter.Instance;
        using var host = new TestHost(game);
        host.Open();
        host.Deliver();
        var canvas = Kit.Widgets.Canvas(game.World!, "Pieces", 200);
        DorivUdudManager.Instance!.jellyCanvas = canvas.Rectangle;
        // JellyUI takes the piece's first child as the picture of the way and the slot's second
        // child as the turn button, so the order of creation counts and both must exist before it
        // starts.
        var slot = game.World!.Create<Image>("Slot", canvas.Transform);
        slot.CatchesPointer = false;
        var piece = game.World.Create<Image>("Piece", slot.Transform);
        game.World.Create<Image>("Way", piece.Transform);
        game.World.Create<Button>("Turn", slot.Transform);
        piece.Object.Add<JellyUI>();
        host.Stage.Frames(10);

        var player = new GamePlayer(host.Stage, game);
        var from = player.PointOf(piece.Transform);
        player.Drag(0.6f, from, from + new Vector2(0, way));
        player.Seconds(0.5f);
        Assert.Equal(!isUsed, piece.Object.IsActive);
        if (!isUsed) Assert.True(piece.Rectangle.AnchoredPosition.Length() < 0.1f, $"{piece.Rectangle.AnchoredPosition}");
    }
}
