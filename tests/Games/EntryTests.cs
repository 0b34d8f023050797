/*
 * Drives small games derived from GameEntry through a TestHost and checks their state, their
 * worlds and what the host hears. The usual path is host.Open, which leaves the game LOADING, then
 * host.Deliver, which answers the requests for assets so that the game can build its world, then
 * Stage.Frames, which lets that world run. host.Heard keeps what reached the host as text, "Finish
 * True 51" for a win, "Finish False 51" for a loss and "Close" for a closed game. The order
 * matters: a level can end only after its assets were delivered, and a further end needs a new
 * Open or Reset before it.
 */
using Client.Games;
using Kesh;

namespace Tests.Games;

/// <summary>What every game gets from its base, tried with the smallest game there can be.</summary>
[Collection("client")]
public class EntryTests
{
    /// <summary>
    /// Moves one unit along X with each update, so its X position counts the frames in which its
    /// world really ran.
    /// </summary>
    private sealed class Ball : Component
    {
        protected override void OnUpdate() => Transform.Position += Vector3.UnitX;
    }

    private sealed class BallGame : GameEntry
    {
        /// <summary>
        /// The level number becomes part of the path: level 2 asks for "ball/2".
        /// </summary>
        protected override string[] AssetsOf(int level) => [$"ball/{level}"];
    }

    /// <summary>
    /// Makes a new object at each call, so no two deliveries share a level that an earlier world
    /// has already destroyed.
    /// </summary>
    private static SceneObject Level() => new("Level", typeof(Ball));

    [Fact]
    public void AGameLivesInAWorldOfItsOwnUntilItIsClosed()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        Assert.Equal(GAME_STATE.LOADING, game.State());
        host.Deliver(_ => Level());
        // No frame has run yet: the delivery alone takes the game from LOADING to PLAYING.
        Assert.Equal(GAME_STATE.PLAYING, game.State());
        host.Stage.Frames(3);
        Assert.Equal(3, game.gameObj!.Transform.Position.X);
        // The level must hang in the game's own world, so the host's world still has no roots.
        Assert.Empty(host.World.Roots);
        // Taken before Close, because a closed game gives null for its World.
        var world = game.World!;
        game.Close();
        Assert.True(world.IsClosed);
        host.Stage.Frames();
        // The one world left is the host's.
        Assert.Equal(1, host.World.Device.Worlds.Count);
        Assert.Equal(["Close"], host.Heard);
    }

    [Fact]
    public void WhatArrivesAfterTheGameWasClosedOrReopenedIsDropped()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        game.Close();
        // A load that is asked for after closing must be dropped too; its callback would fail the
        // test if it ran.
        game.Session.Load("more", static _ => Assert.Fail("It has come all the same."));
        host.Deliver(_ => Level());
        Assert.Null(game.World);
        Assert.Equal(GAME_STATE.NONE, game.State());

        // Level 2 is opened before level 1 has its assets. The delivery may then begin one game
        // only: two worlds are the host's and that of level 2, where a third would mean that level
        // 1 had begun as well.
        host.Open(1);
        host.Open(2);
        host.Deliver(_ => Level());
        Assert.Equal(2, host.World.Device.Worlds.Count);
        Assert.Equal(2, game.levelId);
    }

    [Fact]
    public void ALoaderThatAnswersTwiceBeginsOneGame()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        World? begun = null;
        // Opened directly and not by host.Open, so that the test can pass a loader of its own. It
        // answers before Open returns, and the world is noted between its two answers: the second
        // one must neither close that world nor put another in its place.
        using (host.World.Use())
            game.Open(1, (_, done) =>
            {
                done(Level());
                begun = game.World;
                done(Level());
            }, static (_, _) => { });
        Assert.False(begun!.IsClosed);
        Assert.Same(begun, game.World);
    }

    /// <summary>As a page that the player leaves by the client's sign, while a game is open above it.</summary>
    [Fact]
    public void AGameEndsWithTheWorldThatHasOpenedIt()
    {
        var game = new BallGame();
        using var page = new TestHost(game);
        page.Open();
        page.Deliver(_ => Level());
        var world = game.World!;
        // Closes the world of the opener, not the game. The game has to follow by itself, and the
        // host hears no "Close" of it.
        page.World.Close();
        Assert.True(world.IsClosed);
        Assert.Equal(GAME_STATE.NONE, game.State());
        Assert.Empty(page.Heard);

        // The same game object must be usable again under another host. Its new ball starts from
        // 0, so three frames bring it to 3.
        using var client = new TestHost(game);
        client.Open();
        client.Deliver(_ => Level());
        client.Stage.Frames(3);
        Assert.Equal(3, game.gameObj!.Transform.Position.X);
    }

    [Fact]
    public void AMissingAssetClosesTheGame()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        // A null answer means that the asset could not be had. The game then goes back to NONE and
        // tells its host, instead of staying at LOADING.
        host.Deliver(_ => null);
        Assert.Equal(GAME_STATE.NONE, game.State());
        Assert.Equal(["Close"], host.Heard);
    }

    private sealed class TableGame : GameEntry
    {
        protected override string[] AssetsOf(int level) => ["table"];

        /// <summary>
        /// Loading goes in two steps here: the text of the first asset is the path of the next one.
        /// The cast throws when the first asset is no TextAsset, and the test below brings that
        /// about by delivering a SceneObject.
        /// </summary>
        protected override string[] AssetsAfter(EngineObject[] first) => [((TextAsset)first[0]).Text];
    }

    /// <summary>It would stay on its way for ever.</summary>
    [Fact]
    public void ATableThatMakesNoSenseClosesTheGame()
    {
        using var host = new TestHost(new TableGame());
        host.Open();
        host.Deliver(static _ => new SceneObject("No table"));
        Assert.Equal(["Close"], host.Heard);
    }

    [Fact]
    public void EachOpeningEndsOnce()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        host.Deliver(_ => Level());
        game.Success();
        // The level is already won, so this loss is ignored. Only Reset with a new delivery lets
        // the game end again, which gives the second entry below.
        game.Fail();
        Assert.Equal(["Finish True 51"], host.Heard);
        game.Reset();
        host.Deliver(_ => Level());
        game.Fail();
        Assert.Equal(["Finish True 51", "Finish False 51"], host.Heard);
    }

    /// <summary>
    /// Hands itself to the given action at its end, whether won or lost, so that a test can throw,
    /// close or reset from inside OnEnd.
    /// </summary>
    private sealed class BusyGame(Action<GameEntry> atEnd) : GameEntry
    {
        protected override string[] AssetsOf(int level) => ["root"];

        protected override void OnEnd(bool won) => atEnd(this);
    }

    /// <summary>
    /// The error is thrown within Success, yet the host must still hear of the win. HeardOf calls
    /// Success twice, but without a Reset the second call finds a level that has already ended, so
    /// there is one entry.
    /// </summary>
    [Fact]
    public void AnErrorAtTheEndTakesNoWinAway() =>
        Assert.Equal(["Finish True 51"], HeardOf(static _ => throw new InvalidOperationException("What a level shows at its end has failed.")));

    [Fact]
    public void WhatListensToTheEndMayCloseTheGameOrBeginItAnew()
    {
        // Closing from OnEnd takes the place of the result: the host hears "Close" and no
        // "Finish".
        Assert.Equal(["Close"], HeardOf(static game => game.Close()));
        var hasBegunAnew = false;
        // The Reset at the first end swallows that result. The second round of HeardOf delivers
        // the level anew and wins it, and as hasBegunAnew is then true, this win is told. One
        // entry therefore comes from two wins.
        Assert.Equal(["Finish True 51"], HeardOf(game =>
        {
            if (!hasBegunAnew) game.Reset();
            hasBegunAnew = true;
        }));
    }

    /// <summary>Wins a level, and the next one if there is one.</summary>
    private static List<string> HeardOf(Action<GameEntry> atEnd)
    {
        var game = new BusyGame(atEnd);
        using var host = new TestHost(game);
        host.Open();
        // The second round matters only if atEnd has begun the level anew. Otherwise the game has
        // ended or is closed, and Success adds nothing.
        for (var i = 0; i < 2; i++)
        {
            host.Deliver(_ => Level());
            game.Success();
            host.Stage.Frames();
        }

        // Copied into a list of its own, since the host is disposed on the way out.
        return [.. host.Heard];
    }

    [Fact]
    public void HelpComesAfterTheSameLevelWasLostTwice()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        // Losses count for one level in a row: the second loss of level 1 brings help, the first
        // loss of level 2 takes it away, and the second brings it back.
        Lose(1);
        Assert.False(game.NeedsHelp);
        Lose(1);
        Assert.True(game.NeedsHelp);
        Lose(2);
        Assert.False(game.NeedsHelp);
        Lose(2);
        // Trying again keeps the two losses, so help is still there when the level has come. Only
        // the win clears it.
        game.Reset();
        host.Deliver(_ => Level());
        Assert.True(game.NeedsHelp);
        game.Success();
        Assert.False(game.NeedsHelp);

        void Lose(int level)
        {
            // Opens the level each time, because one opening can be lost only once.
            host.Open(level);
            host.Deliver(_ => Level());
            game.Fail();
        }
    }

    [Fact]
    public void APausedGameStandsStill()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        // Paused while the assets are still on their way. The level is built all the same, but it
        // comes up standing still: X is 0 after three frames, and 2 after Resume and two more.
        game.Pause();
        host.Deliver(_ => Level());
        host.Stage.Frames(3);
        Assert.Equal(GAME_STATE.PAUSE, game.State());
        Assert.Equal(0, game.gameObj!.Transform.Position.X);
        game.Resume();
        host.Stage.Frames(2);
        Assert.Equal(2, game.gameObj!.Transform.Position.X);
    }

    /// <summary>
    /// Tries to win in each frame in which its world updates, both by the flag and by the call.
    /// </summary>
    private sealed class Scorer : Component
    {
        /// <summary>
        /// Must be set right after the component is added, before the next frame, since OnUpdate
        /// uses it without a check.
        /// </summary>
        public BallGame? Game;

        protected override void OnUpdate()
        {
            Game!.IsWon = true;
            Game.Success();
        }
    }

    /// <summary>It stays in sight, and may be lost a moment after the player has asked for another try.</summary>
    [Fact]
    public void TheOldLevelCannotEndTheNextOne()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        host.Deliver(_ => Level());
        host.Stage.Frames();
        game.Reset();
        // Until the next level is delivered, game.World is still the old one, so the Scorer lands
        // there. Two frames of it must leave IsWon false and the host without a result.
        game.World!.Create<Scorer>("Late").Game = game;
        host.Stage.Frames(2);
        Assert.False(game.IsWon);
        host.Deliver(_ => Level());
        // The old world went with the delivery and took the Scorer along, so the new level plays
        // on untouched.
        host.Stage.Frames(2);
        Assert.Empty(host.Heard);
        Assert.Equal(GAME_STATE.PLAYING, game.State());
    }

    [Fact]
    public void AHostMayCloseAGameFromItsAnswer()
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        // Also when it hears that the game is closed.
        host.Answer = _ => game.Close();
        // The Scorer wins from inside its world's update, and the answer to "Finish" closes the
        // game right there. Closing is heard too, and its answer calls Close once more. That
        // second call must do nothing, or "Close" would be heard again and again.
        host.Open();
        host.Deliver(_ => Level());
        // Kept here, because the test has to look at the level after the game has let go of it.
        var level = game.gameObj!;
        level.Add<Scorer>().Game = game;
        host.Stage.Frames(2);
        Assert.Equal(["Finish True 51", "Close"], host.Heard);
        Assert.True(level.IsDestroyed);
    }

    [Fact]
    public void NoCallHurtsAGameThatWasNeverOpened()
    {
        // Each of these calls must pass without an exception although there is no world, level or
        // host, and none may move the state away from NONE.
        var game = new BallGame();
        game.Reset();
        game.Pause();
        game.Resume();
        game.Fail();
        game.Suspend();
        game.Close();
        Assert.Equal(GAME_STATE.NONE, game.State());
    }

    /// <summary>Whoever drives games by a script reads there what each of them was asked.</summary>
    [Theory]
    [InlineData(true, "Success")]
    [InlineData(false, "Fail")]
    public void TheLogTellsWhatAGameWasAsked(bool won, string end)
    {
        var game = new BallGame();
        using var host = new TestHost(game);
        host.Open();
        host.Deliver(_ => Level());
        // Starts to listen after the opening, so the list begins with Pause.
        using var log = new LogProbe();
        game.Pause();
        game.Resume();
        game.Reset();
        host.Deliver(_ => Level());
        if (won) game.Success();
        else game.Fail();
        // The game has ended by now, so this loss does nothing and is not logged. That is why the
        // list has one end, while Suspend and Close still appear after it.
        game.Fail();
        game.Suspend();
        game.Close();
        Assert.Equal(["Pause", "Resume", "Reset", end, "Suspend", "Close"], log.Texts);
    }

    /// <summary>
    /// Counts as won when the player leaves it, and takes its world out of sight while it is
    /// suspended.
    /// </summary>
    private sealed class KindGame : GameEntry
    {
        protected override bool LeavingWins => true;

        protected override bool HidesWhenSuspended => true;

        protected override string[] AssetsOf(int level) => ["root"];

        protected override bool Restart(World world) => true;
    }

    [Fact]
    public void WhoLeavesAKindGameHasWonItOnce()
    {
        var game = new KindGame();
        using var host = new TestHost(game);
        host.Open();
        // Nothing has been delivered yet, so there is no level to win by leaving, and the host
        // hears nothing.
        game.Suspend();
        Assert.Empty(host.Heard);
        host.Open();
        host.Deliver(_ => Level());
        // Leaving the running level wins it. The Fail that follows comes too late.
        game.Suspend();
        game.Fail();
        Assert.Equal(["Finish True 51"], host.Heard);

        game.Close();
        // Once closed, coming back and leaving again must not win a second time.
        game.Resume();
        game.Suspend();
        Assert.Equal(["Finish True 51", "Close"], host.Heard);
    }

    [Fact]
    public void WhoComesBackToAKindGameCanBeginItAnew()
    {
        var game = new KindGame();
        using var host = new TestHost(game);
        host.Open();
        host.Deliver(_ => Level());
        game.Suspend();
        game.Resume();
        // The suspension has already won the level. Reset begins a new try with a result of its
        // own, so the loss below is told as well.
        game.Reset();
        host.Deliver(_ => Level());
        game.Fail();
        Assert.Equal(["Finish True 51", "Finish False 51"], host.Heard);
    }

    [Fact]
    public void SomeGamesMakeWayWhileTheyAreSuspended()
    {
        var game = new KindGame();
        using var host = new TestHost(game);
        host.Open();
        host.Deliver(_ => Level());
        var worlds = host.World.Device.Worlds;
        // Counts the worlds while the game is in sight. Pause keeps that number, while Suspend
        // lowers it by one.
        var shown = worlds.Count;
        game.Pause();
        Assert.Equal(shown, worlds.Count);
        game.Suspend();
        // Suspending twice takes the world away once. The Pause after it does not bring it back,
        // and one Resume undoes all of them.
        game.Suspend();
        Assert.Equal(shown - 1, worlds.Count);
        game.Pause();
        game.Resume();
        Assert.Equal(shown, worlds.Count);

        // Also while the next level is on its way.
        game.Reset();
        game.Suspend();
        host.Deliver(_ => Level());
        // The new level arrives hidden, because the game was suspended before the delivery. It
        // comes into sight with Resume.
        Assert.Equal(shown - 1, worlds.Count);
        game.Resume();
        Assert.Equal(shown, worlds.Count);
    }

    /// <summary>
    /// Stays at LOADING after its assets have come, until its Builder calls SetStatePlaying. The
    /// level number doubles as the number of updates the Builder needs.
    /// </summary>
    private sealed class SlowGame : GameEntry
    {
        protected override bool LoadsMore => true;

        /// <summary>
        /// So many frames may run unseen during the delivery itself before the level is shown,
        /// finished or not.
        /// </summary>
        protected override int HiddenFrames => 5;

        protected override string[] AssetsOf(int level) => ["root"];

        protected override SceneObject Begin(World world, EngineObject[] assets)
        {
            var root = base.Begin(world, assets);
            root.Add<Builder>().Frames = levelId;
            return root;
        }
    }

    private sealed class Builder : Component
    {
        public int Frames;

        protected override void OnUpdate()
        {
            // Tells the game once, in the update that reaches zero; later updates go on below it.
            // Frames has to start at 1 or more, as 0 would become -1 and miss the mark.
            if (--Frames == 0) GameEntry.Of(World)!.SetStatePlaying();
        }
    }

    /// <summary>Nobody sees a level that is half done, but one that takes long holds nothing up.</summary>
    [Theory]
    [InlineData(3, GAME_STATE.PLAYING)]
    [InlineData(7, GAME_STATE.LOADING)]
    public void ALevelBuildsItselfUnseen(int frames, GAME_STATE state)
    {
        var game = new SlowGame();
        using var host = new TestHost(game);
        host.Open(frames);
        host.Deliver(_ => Level());
        Assert.Equal(state, game.State());
        host.Stage.Frames(2);
        Assert.Equal(GAME_STATE.PLAYING, game.State());
    }

    [Fact]
    public void ALevelThatIsLeftWhileItBuildsItselfDoesNotBeginTheNextOne()
    {
        var game = new SlowGame();
        using var host = new TestHost(game);
        // The delivery uses up five of the 20 updates, so 15 are left when Reset comes. The 20
        // frames after it would be enough for the old Builder to finish, and still the game must
        // wait for the new level.
        host.Open(20);
        host.Deliver(_ => Level());
        game.Reset();
        host.Stage.Frames(20);
        Assert.Equal(GAME_STATE.LOADING, game.State());
        host.Deliver(_ => Level());
        host.Stage.Frames(20);
        Assert.Equal(GAME_STATE.PLAYING, game.State());
    }

    private sealed class PieceGame : GameEntry
    {
        protected override bool LoadsMore => true;

        protected override string[] AssetsOf(int level) => ["root"];

        protected override SceneObject Begin(World world, EngineObject[] assets)
        {
            var root = base.Begin(world, assets);
            // Asks for the pieces only after the root is there. Begin returns while they are on
            // their way, and the callback hangs them below the root when they have come.
            root.Add<DaroVova.LoadManager>().StartLoad(levelId, list => list.Build(root.Transform));
            return root;
        }
    }

    /// <summary>
    /// With a layout of one cup the game plays with one child below its root. Without a layout it
    /// ends in FINISH and has none.
    /// </summary>
    [Theory]
    [InlineData("""{ "mLvInfo": [{ "mName": "Cup", "isAI": true, "tempArr": [2, 0] }] }""", GAME_STATE.PLAYING, 1)]
    [InlineData(null, GAME_STATE.FINISH, 0)]
    public void AGameOfPiecesPlaysWhenTheyHaveCome(string? layout, GAME_STATE state, int pieces)
    {
        var game = new PieceGame();
        using var host = new TestHost(game);
        host.Open(12);
        // Answers for the root alone; a request for anything else would throw here.
        host.Deliver(path => path == "root" ? new SceneObject("root") : throw new InvalidOperationException(path), 1);
        Assert.Equal(GAME_STATE.LOADING, game.State());
        // Resume must lead back to LOADING and not to PLAYING, since the pieces are still missing.
        game.Pause();
        game.Resume();
        Assert.Equal(GAME_STATE.LOADING, game.State());
        // Level 12 asks for lv12.json, and the name "Cup" in that layout becomes cup.prefab in
        // lower case. Other paths throw, so a wrong request fails the test.
        host.Deliver(path => path switch
        {
            "divivezeri/darovova/prefab/levelcomponents/lv12.json" => layout is null ? null : new TextAsset(layout),
            "divivezeri/darovova/art/prefabs/common/cup.prefab" => new SceneObject("cup"),
            _ => throw new InvalidOperationException(path),
        });
        host.Stage.Frames(2);
        Assert.Equal(state, game.State());
        Assert.Equal(pieces, game.gameObj!.Transform.ChildCount);
    }

    /// <summary>As when the window loses the focus: half a line would mostly lose, and nobody meant to end it there.</summary>
    [Theory]
    [InlineData("bridge")]
    [InlineData("carts")]
    [InlineData("glider")]
    [InlineData("guard")]
    [InlineData("homing")]
    [InlineData("matchstick")]
    [InlineData("rescue")]
    [InlineData("separate")]
    [InlineData("shieldline")]
    [InlineData("walls")]
    [InlineData("wheels")]
    public void OneDrawsAnewWhenTheSystemTookTheFinger(string name)
    {
        var page = GamePage.Games.First(page => page.Name == name);
        using var stage = page.Open(1);
        stage.Seconds(2);
        var worlds = stage.World.Device.Worlds;
        var pen = page.Game.World!.Find<Kit.Pen>()!;
        // Somewhere one can draw.
        var drawn = 0f;
        // Tries up to 15 heights, from 300 to 1140, until a stroke leaves a line. Each stroke runs
        // 150 to the right and 20 down in ten moves, with a frame after each so that the pen can
        // follow.
        for (var place = new Vector2(200, 300); drawn == 0 && place.Y < 1200; place.Y += 60)
        {
            worlds.PointerDown(place);
            stage.Frames(2);
            for (var step = 1; step <= 10; step++)
            {
                worlds.PointerMove(place + new Vector2(15 * step, 2 * step));
                stage.Frames(1);
            }

            // Read before the input is cancelled, because cancelling empties the stroke.
            drawn = pen.Stroke.Length;
            worlds.CancelInput();
            stage.Frames(30);
        }

        Assert.True(drawn > 0);
        Assert.Equal((false, 0), (pen.IsDrawing, pen.Points.Count));
        // Nothing has gone on with it.
        stage.Seconds(8);
        // The broken stroke must have neither won nor lost the level, even after a while. The
        // page's own winning player then shows that the level can still be played to its end.
        Assert.Null(GameHost.Of(stage.World).HasWon);
        page.Players["win"](stage);
        Assert.True(GameHost.Of(stage.World).HasWon);
        page.Game.Close();
    }
}
