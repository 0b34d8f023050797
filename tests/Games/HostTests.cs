/*
 * Runs a small ball game inside a GameHost and checks what the host does around it: coins, stars
 * and best times in the preferences, the way to the next level, and input that crosses from one
 * try to the next. The constructor opens level 1 and waits until it plays, so each test starts in
 * a running level. Win is the common step: it lets time pass, fills the GoalBar and calls Success.
 * What the host shows afterwards is looked up in the topmost world through Shown and Button.
 */
using System.Reflection;
using Client;
using Client.Games;
using Kesh;
using Kit;
using Zuz.Base;

namespace Tests.Games;

/// <summary>What the client does with a game and its result, tried with two small ones.</summary>
[Collection("client")]
public sealed class HostTests : IDisposable
{
    private sealed class Ball : Grip
    {
        /// <summary>
        /// Counts how often the ball was taken, which tells whether a press got through to the
        /// game.
        /// </summary>
        public int Takes;

        protected override void OnTake() => Takes++;
    }

    private sealed class BallGame : GameEntry, IFTinyNet
    {
        protected override string[] AssetsOf(int level) => ["toys/beach ball"];

        /// <summary>
        /// Builds its world by hand and ignores the delivered assets. The tests rely on these
        /// parts: Win looks for the GoalBar, and the camera is needed to place the ball below a
        /// point of the screen.
        /// </summary>
        protected override SceneObject Begin(World world, EngineObject[] assets)
        {
            world.Create<Camera>("Eye").Transform.Position = new(0, 0, -10);
            world.Create<GoalBar>("Bar");
            var ball = world.Create<SphereCollider>("Ball").Object;
            ball.Add<Ball>();
            return ball;
        }

        public void Note(string text) => WriteRecord(text);

        /// <summary>
        /// Works only because the getter answers before it returns; a later answer would leave the
        /// empty text.
        /// </summary>
        public string Noted()
        {
            var noted = "";
            NetGetter!(gameType, text => noted = text);
            return noted;
        }
    }

    // Only the client's own pages are in the list.
    private sealed class BallPage(string name, GameEntry? game = null) : GamePage
    {
        public override string Name => name;
        public override string About => "a ball";
        /// <summary>
        /// Made once for each page, so the same game object serves all levels and tries.
        /// </summary>
        public override GameEntry Game { get; } = game ?? new BallGame();
        /// <summary>
        /// Two levels, so that level 1 leads on and level 2 is the last.
        /// </summary>
        public override int Levels => 2;
        public override LossText Loss => new("Oh", "It is gone.", "Hold it.");

        protected override void Win(GamePlayer player) { }

        protected override void Lose(GamePlayer player) { }
    }

    private readonly BallPage page = new("ball"), other = new("other ball");
    private readonly Stage stage;

    public HostTests()
    {
        stage = page.Open(1);
        Wait(page);
    }

    public void Dispose()
    {
        // The games are closed while the stage that carries their worlds is still there.
        page.Game.Close();
        other.Game.Close();
        stage.Dispose();
    }

    private GameHost Host => GameHost.Of(stage.World);

    private Preferences Memory => stage.World.Device.Preferences;

    /// <summary>
    /// The sums follow from 20 coins for each new star and 10 for a win without one. Two stars give
    /// 40; the slower second win brings no star and adds 10; the third star adds 20. The best time
    /// stays at 2 whole seconds after the win at 4.5 and falls to 1 after the one at 1.5.
    /// </summary>
    [Fact]
    public void EachStarIsPaidOnceAndOnlyTheBestIsKept()
    {
        var kept = new List<(int Coins, int Stars, int Seconds)>();
        foreach (var (seconds, bar) in new[] { (2.5f, 0.3f), (4.5f, 0.1f), (1.5f, 1f) })
        {
            // The constructor has already opened the first try; only the later ones need a new
            // one.
            if (kept.Count > 0) Host.Again();
            Win(seconds, bar);
            kept.Add((Memory.GetInt("coins"), Memory.GetInt("games/ball/stars 1"), Memory.GetInt("games/ball/best 1")));
        }

        Assert.Equal([(40, 2, 2), (50, 2, 2), (70, 3, 1)], kept);
    }

    /// <summary>Whoever plays on in a second window, and comes back to the first one.</summary>
    [Fact]
    public void WhatWasWonInAnotherWindowStaysWon()
    {
        var file = Path.Combine(stage.World.Device.Folders.Data, "preferences.json");
        // A second Preferences on the same file plays the other window. The host read its own
        // values earlier and knows nothing of these.
        var other = new Preferences(file);
        other.Set("games/ball/won", 2);
        other.Set("games/ball/stars 1", 3);
        other.Save();
        Host.Again();
        Win(4.5f, 0.1f);
        // Read from the file afresh, to see what was really saved. Winning level 1 with fewer
        // stars must not lower the 2 levels or the 3 stars, and with no new star it pays 10.
        var later = new Preferences(file);
        Assert.Equal((2, 3, 10), (later.GetInt("games/ball/won"), later.GetInt("games/ball/stars 1"), later.GetInt("coins")));
    }

    /// <summary>Where the file should be lies a folder, which no user may write over.</summary>
    [Fact]
    public void WhoWinsWhatCannotBeKeptIsTold()
    {
        // A folder with the name of the file makes saving fail.
        Directory.CreateDirectory(Path.Combine(stage.World.Device.Folders.Data, "preferences.json"));
        Win(1);
        // The result is shown only after the page's Farewell, so the test waits a little longer
        // than that.
        stage.Seconds(page.Farewell + 0.2f);
        var reason = StartupNote.ReasonOf(Memory.Trouble!);
        Assert.Contains(Shown.FindAll<Text>(), text => text.Content == reason);
    }

    [Fact]
    public void AWinLeadsOnUpToTheLastLevel()
    {
        Win(1);
        stage.Seconds(page.Farewell + 0.2f);
        Button("Next")!.Click();
        stage.Frames(2);
        Wait(page);
        Assert.Equal((2, GAME_STATE.PLAYING), (page.Game.levelId, page.Game.State()));
        Win(1);
        stage.Seconds(page.Farewell + 0.2f);
        // Level 2 is the last of this page, so the button has another text and leads to no further
        // level.
        Assert.Null(Button("Next"));
        Assert.NotNull(Button("All done!"));
        Assert.Equal(2, Memory.GetInt("games/ball/won"));
    }

    [Fact]
    public void OneGameIsOpenAtATimeAndKeepsItsOwnRecord()
    {
        var first = page.Game.World!;
        ((BallGame)page.Game).Note("mine");
        using (stage.World.Use()) Host.Open(other, 1);
        Wait(other);
        Assert.True(first.IsClosed);
        Assert.Equal((GAME_STATE.NONE, GAME_STATE.PLAYING), (page.Game.State(), other.Game.State()));
        ((BallGame)other.Game).Note("yours");
        // Both games are of the same class, and still the first reads back its own note and not
        // the later one of the other.
        Assert.Equal("\"mine\"", ((BallGame)page.Game).Noted());
    }

    [Fact]
    public void EachTryGoesAnotherWay()
    {
        // The game itself never uses the dice, so two equal values would mean that both tries
        // began alike.
        var first = page.Game.World!.Dice.Value;
        Host.Again();
        Wait(page);
        Assert.NotEqual(first, page.Game.World!.Dice.Value);
    }

    [Fact]
    public void NobodyPlaysOnAfterTheEnd()
    {
        var ball = page.Game.World!.Find<Ball>()!;
        var player = new GamePlayer(stage, page.Game);
        // Shows first that a press does reach the ball while the game runs; without this, the
        // unchanged count after the win would prove nothing.
        player.Press(ball.Transform);
        player.Seconds(0.2f);
        Assert.Equal(1, ball.Takes);
        Win(1);
        player.Press(ball.Transform);
        Assert.Equal(1, ball.Takes);
    }

    /// <summary>The game still cheers, and will tell of it in a moment. From another window he may also leave the system.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("closes")]
    [InlineData("goes to another")]
    public void WhoHasWonKeepsItHoweverHeLeaves(string window)
    {
        stage.Seconds(1);
        // The level is won, but Success has not been called yet, so the host has not heard of it.
        // Leaving at this moment must pay all the same, in each of the three ways.
        page.Game.IsWon = true;
        if (window == "closes") stage.World.Device.RaiseQuitting();
        else if (window == "") Host.Quit();
        else stage.World.Device.RaiseFocusChanged(false);
        stage.Frames();
        Assert.Equal((1, 60), (Memory.GetInt("games/ball/won"), Memory.GetInt("coins")));
        // The late Success and a second Quit find the win already paid, so the coins stay at 60.
        page.Game.Success();
        Host.Quit();
        Assert.Equal(60, Memory.GetInt("coins"));
    }

    /// <summary>It was meant for the button that led there.</summary>
    [Fact]
    public void ASecondTapIsNoMoveInAGameThatHasJustCome()
    {
        Win(1);
        stage.Seconds(page.Farewell + 1.5f);
        var player = new GamePlayer(stage, page.Game);
        // Taken before the press, because the button goes away with its screen.
        var place = player.PointOf(Button("Next")!.Transform);
        player.Press(place);
        Wait(page);
        stage.Frames(2);
        var ball = page.Game.World!.Find<Ball>()!;
        // Puts the ball exactly below the point that was tapped, 10 away from the camera, so the
        // second tap would hit it if it counted.
        ball.Transform.Position = page.Game.World.MainCamera!.ScreenToWorld(new(place, 10));
        player.Press(place);
        Assert.Equal(0, ball.Takes);
        // The same tap counts 0.3 seconds later, so the game refuses it only for a short time
        // after it has come.
        player.Seconds(0.3f);
        player.Press(place);
        Assert.Equal(1, ball.Takes);
    }

    /// <summary>His thumb comes down on the last try, on its result, or while the next one is loaded.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 0.45f)]
    public void WhoPressesAgainCanSteerAtOnce(bool isLost, float pause)
    {
        // A lost level goes through the result and its button, and the pause sets how far the next
        // try has come when the thumb lands. Otherwise the game is reset straight away.
        if (isLost)
        {
            page.Game.Fail();
            stage.Seconds(page.Farewell + 1.5f);
            new GamePlayer(stage, page.Game).Press(Button("Try again")!.Transform);
            stage.Seconds(pause);
        }
        else page.Game.Reset();

        var last = page.Game.World;
        var screen = stage.World.Device.Worlds;
        // The finger goes down while the last world is still the game's, and is not lifted. The
        // new world never saw it land, yet it must treat it as held once it moves.
        screen.PointerDown(new(360, 500));
        stage.Frames();
        stage.Until(() => page.Game.World != last);
        stage.Seconds(0.2f);
        screen.PointerMove(new(450, 500));
        stage.Frames();
        Assert.True(page.Game.World!.Input.IsHeld);
    }

    /// <summary>Scripts set it by the name of the class, before there is a game.</summary>
    [Fact]
    public void HostsSayHowLoudTheMusicIs() =>
        Assert.Empty(from game in GameLibraries.Types
                     where game.IsSubclassOf(typeof(GameEntry))
                     from volume in game.GetMember("bgmVolume")
                     where volume is not (FieldInfo { IsStatic: true, IsLiteral: false } or PropertyInfo { SetMethod.IsStatic: true })
                     select game.Name);

    private sealed class SceneGame : GameEntry
    {
        protected override string[] AssetsOf(int level) => ["ball/rules", "ball/level 1"];

        /// <summary>
        /// Names its object after both assets, so a mix of versions would show as "old new" or "new
        /// old".
        /// </summary>
        protected override SceneObject Begin(World world, EngineObject[] assets) => world.Create($"{assets[0].Name} {assets[1].Name}");
    }

    /// <summary>The update service may be gone when the game begins, or have only a part: old and new ones need not fit together.</summary>
    [Theory]
    [InlineData("nothing", "new new")]
    [InlineData("/b/ball/rules", "old old")]
    [InlineData("/b/*", "old old")]
    public void NewerAssetsComeFromTheUpdateServiceTogether(string missing, string expected)
    {
        using var client = new Bundles.BundleClient();
        string[] paths = ["ball/rules", "ball/level 1"];
        static byte[] Scene(string path, string name) => Bundle.Write([(path, StoredForm.Write(new SceneObject(name)))]);
        // The old versions are shipped with the client, and the new ones are published on the
        // service.
        foreach (var path in paths) client.Ship(path, Scene(path, "old")).Publish(path, Scene(path, "new"));
        client.Start();
        foreach (var path in paths) Bundle.FromBytes(client.Stage.World.Assets, Scene(path, "old"));
        client.Service.On(missing, visit => visit.Fail(404));
        var wanted = new BallPage("scene", new SceneGame());
        using (client.Stage.World.Use()) GameHost.Of(client.Stage.World).Open(wanted, 1);
        client.Stage.Until(() => wanted.Game.State() == GAME_STATE.PLAYING, 60, "the game");
        Assert.Equal(expected, wanted.Game.gameObj!.Name);
        wanted.Game.Close();
    }

    /// <summary>As the home screen does, which opens one game after the other.</summary>
    [Fact]
    public void WhoOpensGamesHearsOnceOfTheEndOfEach()
    {
        // The constructor has opened a game in this world, and it has to be out of the way first.
        page.Game.Close();
        var left = 0;
        var game = GamePage.Games.First();
        for (var time = 1; time <= 2; time++)
        {
            // Only the last callback counts. It must come once for each game, also when the same
            // game is opened a second time, so left goes 1, 2.
            using (stage.World.Use()) PageOpener.Open(game.Name, 1, () => { }, () => left++);
            stage.Until(() => game.IsSeen, 30, "the game");
            game.Game.Close();
            stage.Frames(2);
            Assert.Equal(time, left);
        }
    }

    /// <summary>What lies above all else.</summary>
    private World Shown => stage.World.Device.Worlds[stage.World.Device.Worlds.Count - 1];

    /// <summary>
    /// Gives null when no button has this text, which the tests also use to show that a button is
    /// missing.
    /// </summary>
    private SlabButton? Button(string text) => Shown.FindAll<SlabButton>()
        .FirstOrDefault(button => button.GetBelow<Text>() is { } label && label != null && label.Content == text);

    private void Wait(GamePage opened) => stage.Until(() => opened.Game.State() == GAME_STATE.PLAYING, 10, "the game");

    /// <summary>
    /// Waits for PLAYING first, since a game that is still loading cannot be won. It works on page
    /// alone and needs the GoalBar in its world; the frames at the end let the host take in the
    /// result.
    /// </summary>
    private void Win(float seconds, float bar = 1)
    {
        Wait(page);
        stage.Seconds(seconds);
        page.Game.World!.Find<GoalBar>()!.Value = bar;
        page.Game.Success();
        stage.Frames(2);
    }
}
