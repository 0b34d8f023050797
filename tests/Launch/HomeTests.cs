/*
 * Runs the client from its start to the home screen and checks tiles, pages, games, fights,
 * settings and the ways back. The constructor builds the client page in a world on a temporary
 * data folder and waits for Home, so each test starts there. Tests then tap, press paths or send
 * keys, and let the stage run until an object appears or goes. A page can open as a further world
 * above the client's, so the number of worlds tells whether it was left. Games, bundle lists and
 * service addresses are static, so tests close their game or put such values back before they end.
 */
using Client;
using Kesh;
using Kit;
using Zuz.Base;

namespace Tests.Launch;

/// <summary>
/// Classes of one xunit collection run one after another, which matters because they set the same
/// static values, such as AssetsUpdator.first.
/// </summary>
[Collection("client")]
public sealed class HomeTests : IDisposable
{
    /// <summary>
    /// New for each test, as xunit builds the class anew each time, so preferences stored by one
    /// test do not reach the next.
    /// </summary>
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Device device;
    private readonly Stage stage;

    /// <summary>What one saw of the start when the home screen came.</summary>
    private readonly SceneObject? startPicture;

    /// <summary>
    /// The world must be in the device's list before the page is built, because the stage advances
    /// through Worlds.Step and not through the world alone. The two AssetsUpdator values are static
    /// and would otherwise still hold what an earlier start left.
    /// </summary>
    public HomeTests()
    {
        device = new(new Folders(AppContext.BaseDirectory, data.FullName));
        stage = new(new World(device), device.Worlds.Step);
        device.Worlds.Add(stage.World);
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        using (stage.World.Use()) Page.Find("client")!.Build(stage.World, 1);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the home screen");
        // Looked up as soon as Home exists and before the ten frames below, in which a start
        // picture could still vanish. Null means that neither name was found.
        startPicture = stage.World.Find("Start picture") ?? stage.World.Find("StartupCanvas");
        stage.Frames(10);
    }

    /// <summary>
    /// The stage ends before the folder is deleted, since its world works with files in there. The
    /// listeners of SmallBattle are static and would outlast the test.
    /// </summary>
    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
        Battle.SmallBattle.ForgetListeners();
    }

    /// <summary>
    /// Searched anew at each use, so the same expression gives the games first and the workshop's
    /// tiles after OpenWorkshop. Children without a SlabButton are left out, so an index counts
    /// buttons only.
    /// </summary>
    private Transform[] Tiles => Array.FindAll<Transform>([.. stage.Find("Home/Shelf/View/Tiles").Transform], child => child.Object.Get<SlabButton>() != null);

    /// <summary>
    /// The frames let the panel and then the shelf come up before the next tap. Press answers false
    /// for a missing button and that answer is dropped here, so a failure shows only in what the
    /// test finds afterwards.
    /// </summary>
    private void OpenWorkshop()
    {
        Press("Home/gear");
        stage.Frames(20);
        Press("Settings/Panel/Workshop");
        stage.Frames(20);
    }

    [Fact]
    public void EverythingThatCanBeOpenedHasATile()
    {
        // The names are copied before the workshop opens, because the tiles they are read from may
        // be gone then.
        var shown = Tiles.Select(tile => tile.Object.Name).ToList();
        OpenWorkshop();
        shown.AddRange(Tiles.Select(tile => tile.Object.Name));
        Assert.Empty(Page.All.Where(page => page.Group != "client").Select(page => page.Tile?.Name ?? page.Name)
            .Except(shown, StringComparer.OrdinalIgnoreCase));
        // Except compares sets, so a tile shown twice or one without a page could slip through
        // above. Equal counts rule out a surplus.
        Assert.Equal(Page.All.Count(page => page.Group != "client"), shown.Count);
    }

    [Fact]
    public void TheHomeScreenDoesNotShareAPictureWithTheStart() => Assert.Null(startPicture);

    [Fact]
    public void NewsAreReadAndLiked()
    {
        // The tapping itself is done by the client page's own "news" player; only what it leaves
        // behind is checked here.
        Page.Find("client")!.Players["news"](stage);
        device.Worlds.Key(Key.Back, true);
        stage.Frames(3);
        Assert.Null(stage.World.Find("Home/bell/New"));
        Assert.Equal(3, device.Preferences.GetInt("news/read"));
    }

    [Fact]
    public void TheGameServersAreKnownAfterTheStart() => stage.Until(Zuz.Script.ServerInfo.Instance.IsValid, 60, "the list of servers");

    [Fact]
    public void WhoHasPlayedIsShownOneNewGameAndNoMore()
    {
        device.Preferences.Set("coins", 50);
        device.Preferences.Set("games/duel/won", 1);
        // The shelf was already there when the values were stored. Going to the workshop and back
        // brings it up again with them.
        OpenWorkshop();
        Press("Home/Shelf/back");
        // Tiles without a Tag are passed over. Single fails for two tiles marked New as well as
        // for none.
        Assert.Single(Tiles, tile => tile.Find("Tag") is { } tag && tag.Object.GetBelow<Text>()!.Content == "New");
    }

    [Fact]
    public void ATileOpensItsPageAndTheSignLeadsBack()
    {
        OpenWorkshop();
        stage.Tap(Tiles[0]);
        stage.Until(() => device.Worlds.Count > 1, 60, "the page");
        stage.Frames(5);
        Assert.Null(stage.World.Find("Home"));

        // The sign belongs to the page's world and not to stage.World, so it is tapped by its
        // place on the screen.
        stage.Tap(new Vector2(54, 1224));
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        // The client's own world stays in the list while a page is open, so 1 means that only the
        // page's world has gone.
        Assert.Equal(1, device.Worlds.Count);
    }

    /// <summary>What the client knows of its bundles may be gone from the service by then.</summary>
    [Fact]
    public void TheWayBackFromAPageWithScriptsNeedsNoService()
    {
        var known = AssetBundleManager.serverUpdateJson;
        using (stage.World.Use()) PageOpener.Open("beads", 1, () => { }, () => { });
        // Both conditions are needed: Home is gone as soon as the page takes over, but its loading
        // must be finished before the address below is spoilt.
        stage.Until(() => stage.World.Find("Home") == null && AssetLoader.IsReady, 60, "the page");
        // Nothing should answer at this address, so a way back that asked the service would not
        // reach Home by the usual path.
        AssetBundleManager.serverUpdateJson = """{"files_url":"http://127.0.0.1:1/files.txt"}""";
        device.Worlds.Key(Key.Back, true);
        try
        {
            stage.Until(() => stage.World.Find("Home") != null, 30, "the way back");
        }
        finally
        {
            // The value is static; left as it is, it would spoil the tests that follow.
            AssetBundleManager.serverUpdateJson = known;
        }
    }

    [Fact]
    public void TheBackKeyLeadsFromAPageToWhereItWasOpened()
    {
        device.Preferences.Set("home/last", "worm");
        OpenWorkshop();
        // Kept before the tap, to tell later which shelf is on show: the workshop and the games
        // have different first tiles.
        var first = Tiles[0].Object.Name;
        stage.Tap(Tiles[0]);
        stage.Until(() => stage.World.Find("Home") == null, 60, "the page");
        device.Worlds.Key(Key.Back, true);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        Assert.Equal(first, Tiles[0].Object.Name);
        // A page from the workshop must not take the place of the game that was played last.
        Assert.Equal("worm", device.Preferences.GetText("home/last"));
    }

    [Fact]
    public void TheWayBackFromAGameThatAPageHasOpenedLeadsToThatPage()
    {
        using (stage.World.Use()) PageOpener.Open("fair", 1, () => { }, () => { });
        World? fair = null;
        // The page may come up as a world of its own, so each check goes through the whole list
        // instead of relying on stage.World.
        stage.Until(() =>
        {
            for (var i = 0; i < device.Worlds.Count; i++)
                if (device.Worlds[i].Find("Stalls") != null) fair = device.Worlds[i];
            return fair is not null;
        }, 60, "the fair");
        stage.Tap(fair!.Find("Stalls/Moon Hoops/Play")!.Transform);
        stage.Until(() => fair.Find("Stalls") == null, 60, "the game");
        var game = GameEntry.Above(fair)!;
        // The order matters: the focus is taken first and given back last, so the game is left
        // playing for the steps below.
        foreach (var (hasFocus, state) in new[] { (false, GAME_STATE.PAUSE), (true, GAME_STATE.PLAYING) })
        {
            device.RaiseFocusChanged(hasFocus);
            Assert.Equal(state, game.State());
        }

        // The win is set by hand, as only its way into the preferences matters: the fair must
        // store 1 under the game's name.
        game.IsWon = true;
        device.Worlds.Key(Key.Back, true);
        stage.Until(() => fair.Find("Stalls") != null, 10, "the fair again");
        Assert.Equal(1, device.Preferences.GetInt("fair/Moon Hoops"));
        // The key is still down from leaving the game. It is let go for two frames so that the
        // next press counts as a new one, which now leaves the fair.
        device.Worlds.Key(Key.Back, false);
        stage.Frames(2);
        device.Worlds.Key(Key.Back, true);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way home");
        Assert.Equal(1, device.Worlds.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheGameThatWasPlayedLastWaitsOnTheBigButton(bool isAllWon)
    {
        // The second tile is taken, so a title that simply named the first game would fail.
        var name = Tiles[1].Object.Name;
        stage.Tap(Tiles[1]);
        stage.Until(() => stage.World.Find("Home") == null, 60, "the game");
        // Single also demands that the client has exactly one music voice. It is held while the
        // game is open and must run again after the way back.
        Assert.True(stage.World.Sounds.Voices.Single(voice => voice.Sound.IsMusic).IsPaused, "Two songs at once");
        // With isAllWon every game gets as many won levels as it has, so none is left to suggest,
        // and the last one played must be named even then. Otherwise the loop has nothing to go
        // through.
        foreach (var page in isAllWon ? Client.Games.GamePage.Games : []) device.Preferences.Set($"games/{page.Name}/won", page.Levels);
        device.Worlds.Key(Key.Back, true);
        stage.Frames(2);
        device.Worlds.Key(Key.Back, false);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        Assert.Equal(1, device.Worlds.Count);
        Assert.Equal(name, stage.Find("Home/Title").GetBelow<Text>()!.Content);
        Assert.False(stage.World.Sounds.Voices.Single(voice => voice.Sound.IsMusic).IsPaused);
    }

    [Fact]
    public void ThePagesOfControlsWorkAboveTheClientAndLeaveItSilent()
    {
        using (stage.World.Use()) PageOpener.Open("widgets", 1, () => { }, () => { });
        stage.Until(() => device.Worlds.Count > 1, 60, "the page");
        // The inner stage looks at the page's world but passes each of its frames on to the outer
        // one, so client and page advance together.
        Page.Find("widgets")!.Players["try"](new Stage(device.Worlds[1], _ => stage.Frames()));
        device.Worlds.Key(Key.Back, true);
        stage.Frames(2);
        device.Worlds.Key(Key.Back, false);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        Assert.Null(Zuz.Script.MusicController.AS);
    }

    [Fact]
    public void AWonLevelCanBeChosenAgainButNoneThatIsStillClosed()
    {
        // With two levels won, level 4 is still closed and its tap must leave the panel open,
        // while level 2 has been won and must start.
        device.Preferences.Set("games/carpark/won", 2);
        device.Preferences.Set("games/carpark/stars 1", 3);
        OpenWorkshop();
        Press("Home/Shelf/back");
        var tile = Tiles.First(tile => tile.Object.Name == "Car Park");
        // It may lie below the edge: drawn up, as by a finger.
        tile.Parent!.Position += new Vector3(0, 300 - MiddleOf(tile).Y, 0);
        stage.Frames(1);
        // This is the small part of the tile that opens the choice of levels; a tap on the tile
        // itself would start the game.
        stage.Tap(tile.Find("Levels")!);
        stage.Frames(20);
        Press("Levels/Panel/View/List/Level 4");
        stage.Frames(5);
        Assert.NotNull(stage.World.Find("Levels/Panel"));

        Press("Levels/Panel/View/List/Level 2");
        stage.Until(() => Curbline.CurblineEnter.Instance.State() == Kesh.GAME_STATE.PLAYING, 60, "the game");
        Assert.Equal(2, Curbline.CurblineEnter.Instance.levelId);
        // Instance is static, so the game is closed here rather than left running for the next
        // test.
        Curbline.CurblineEnter.Instance.Close();
    }

    [Fact]
    public void WhoHasComeFarFindsHisPlaceAmongTheLevelsAndOnTheShelf()
    {
        device.Preferences.Set("games/teaser/won", 85);
        OpenWorkshop();
        Press("Home/Shelf/back");
        var tile = Tiles.First(tile => tile.Object.Name == "Think Twice");
        // Adds to the shelf's height what the tile's middle lacks to 300: a middle at -100 adds
        // 400, one at 700 takes 400 away.
        tile.Parent!.Position += new Vector3(0, 300 - MiddleOf(tile).Y, 0);
        stage.Frames(1);
        // Taken after the shelf was moved, so the last check fails if the shelf comes back at its
        // starting position.
        var place = tile.Parent.Position;
        stage.Tap(tile.Find("Levels")!);
        stage.Frames(20);
        // The list is not drawn up first, although 85 levels come before this one, so the panel
        // must open with level 86 within reach.
        Press("Levels/Panel/View/List/Level 86");
        stage.Until(() => Client.Games.GamePage.Games.Any(page => page.IsSeen), 60, "the game");

        device.Worlds.Key(Key.Back, true);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        stage.Frames(5);
        Assert.Equal(place, stage.Find("Home/Shelf/View/Tiles").Transform.Position);
    }

    /// <summary>
    /// Both places are measured before the first tap, because Home and its tiles may be gone after
    /// it.
    /// </summary>
    [Fact]
    public void TwoQuickTapsOpenOneGame()
    {
        // The first game may be there before the second tap.
        var (first, second) = (MiddleOf(Tiles[0]), MiddleOf(Tiles[1]));
        stage.Tap(first);
        stage.Tap(second);
        stage.Until(() => stage.World.Find("Home") == null, 60, "the game");
        // Gives a second game time to appear if the second tap was wrongly taken. A game whose
        // World is not null counts as open.
        stage.Frames(30);
        Assert.Single(Client.Games.GamePage.Games, page => page.Game.World is not null);
        Client.Games.GamePage.Games.First(page => page.Game.World is not null).Game.Close();
    }

    /// <summary>Where the sign that leads home was, there is a tile.</summary>
    [Fact]
    public void TwoQuickTapsOnTheWayHomeOpenNothing()
    {
        stage.Tap(Tiles[0]);
        stage.Until(() => stage.World.Find("Home") == null, 60, "the game");
        var page = Client.Games.GamePage.Games.First(page => page.Game.World is not null);
        page.Game.Success();
        // Waits out the farewell that follows a success, and a little more, until the sign that
        // leads home can be tapped.
        stage.Seconds(page.Farewell + 1.5f);
        var home = new Vector2(102, 169);
        stage.Tap(home);
        stage.Tap(home);
        // A game opened by the second tap would have replaced Home within this second.
        stage.Seconds(1);
        Assert.NotNull(stage.World.Find("Home"));
    }

    [Fact]
    public void AGameWaitsWhileTheWindowIsOutOfSight()
    {
        var games = Client.Games.GamePage.Games;
        // It may still be on its way.
        using (stage.World.Use()) Client.Games.GameHost.Of(stage.World).Open(games.First(), 1);
        // Comes right after Open, when the game may not exist yet, so the pause has to be
        // remembered until it does.
        device.RaisePaused(true);
        stage.Until(() => games.First().Game.State() == Kesh.GAME_STATE.PAUSE, 60, "the game");
        // The game's clock may run briefly before it is held, but no longer than 1.
        Assert.InRange(games.First().Game.World!.Clock.Time, 0.3f, 1);
        // A script may begin another one meanwhile.
        using (stage.World.Use()) Client.Games.GameHost.Of(stage.World).Open(games.First(), 2);
        stage.Until(() => games.First().Game.State() == Kesh.GAME_STATE.PAUSE, 60, "the next game");
        device.RaisePaused(false);
        stage.Until(() => games.Any(page => page.Game.State() == Kesh.GAME_STATE.PLAYING), 60, "the game");
        var game = games.First(page => page.Game.State() == Kesh.GAME_STATE.PLAYING).Game;
        // Makes a change, gives it two frames to take hold and counts how far the game's clock
        // gets in the next ten: 0 means it stands, 10 that it runs with every frame.
        long Passed(Action change)
        {
            change();
            stage.Frames(2);
            var before = game.World!.Clock.Frame;
            stage.Frames(10);
            return game.World!.Clock.Frame - before;
        }

        // The window to which the player has gone may lie above it.
        Assert.Equal(0, Passed(() => device.RaiseFocusChanged(false)));
        Assert.Equal(0, Passed(() => device.RaisePaused(true)));
        // These calls build on each other. The pause is over here, but the focus taken by the
        // first call is still missing, so the game must go on standing until the next line gives
        // it back.
        Assert.Equal(0, Passed(() => device.RaisePaused(false)));
        Assert.Equal(10, Passed(() => device.RaiseFocusChanged(true)));
        game.Close();
    }

    [Fact]
    public void ASignInTheCampLeadsToItsFight()
    {
        var hook = stage.World.FindAll<Zuz.Game.HookLevel>().First(hook => hook.level == 7);
        // The hook lies in the camp's scene, so the camp's own camera has to turn its position
        // into a place on the screen.
        var sign = stage.Find("Camp/Camera").Get<Camera>()!.WorldToScreen(hook.Transform.Position);
        stage.Tap(new Vector2(sign.X, sign.Y));
        stage.Until(() => stage.World.FindAll<Text>().Any(text => text.Content == "Oakram"), 60, "the fight against Oakram");
    }

    [Theory]
    [InlineData("battle/player.prefab", true)]
    [InlineData("battle/heroes/rondel.prefab", false)]
    public void WhoeverWaitsInVainForAFightFindsTheWayBack(string missing, bool byKey)
    {
        // There is a newer one, and the line is lost.
        var published = AssetBundleManager.hashRemote!;
        // Kept whole, since the same entry is put back below. Only a changed hash makes the client
        // want to fetch the bundle again.
        var entry = published.Entry(missing)!;
        published.Update(missing, [entry[0], new('0', 32), entry[2], "1", "1"]);
        var addresses = AssetBundleManager.resource_urls;
        AssetBundleManager.resource_urls = ["http://127.0.0.1:1/"];
        Press("Home/Battle");
        // Long enough for Home to give way to the waiting screen, while the bundle cannot arrive.
        stage.Seconds(6);
        Assert.Null(stage.World.Find("Home"));
        // Listens from here on, so the failed loading before does not count, only what leaving the
        // wait causes in scripts.
        using var log = new LogProbe("Lua");
        if (byKey) device.Worlds.Key(Key.Back, true);
        else Press("Battle on its way/back");
        stage.Frames(3);
        Assert.NotNull(stage.World.Find("Home"));
        Assert.Empty(log.Entries);

        // With the entry and the addresses back, the same button must lead to a fight.
        published.Update(missing, entry);
        AssetBundleManager.resource_urls = addresses;
        Press("Home/Battle");
        stage.Until(() => stage.World.Find("Battle signs") != null, 60, "the fight");
        Assert.Null(stage.World.Find("Battle on its way"));
        // A second player would mean that the abandoned attempt went on and finished beside the
        // new one.
        Assert.Single(stage.World.FindAll<Zuz.Battle.BattlePlayer>());
    }

    [Fact]
    public void AFightDoesNotBeginUnderAGameThatIsOnItsWay()
    {
        using (stage.World.Use())
        {
            // Click is called directly and twice without a frame between, so the fight is asked
            // for while the game is still only on its way.
            Tiles[0].Object.Get<SlabButton>()!.Click();
            stage.Find("Home/Battle").Get<SlabButton>()!.Click();
        }

        stage.Until(() => Client.Games.GamePage.Games.Any(page => page.IsSeen), 60, "the game");
        stage.Seconds(1);
        Assert.Null(stage.World.Find<Zuz.Battle.BattlePlayer>());
        Client.Games.GamePage.Games.First(page => page.IsSeen).Game.Close();
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way back");
        stage.Seconds(0.4f);
        Press("Home/Battle");
        // Shows that the fight refused before does not block a later one.
        stage.Until(() => stage.World.Find<Zuz.Battle.BattlePlayer>() != null, 60, "a fight");
    }

    [Theory]
    [InlineData("script", 10)]
    [InlineData("map", 120)]
    [InlineData("phone", 60)]
    [InlineData("theatre", 120)]
    public void AfterAPageWithScriptsOfItsOwnTheClientsBeginAnew(string page, int frames)
    {
        // Takes in the whole test, from the first request of the scripts to the way back, and must
        // hold no errors at the end.
        using var log = new LogProbe();
        // Some of what they have asked for may still be on its way.
        using (stage.World.Use()) Zuz.Script.LuaEnvironment.LuaEnv!.Run("require 'tables'.learn()");
        // One frame only, so that the request may still be unanswered when the page opens.
        stage.Frames(1);
        using (stage.World.Use()) PageOpener.Open(page, 1, () => { }, () => { });
        // Each round runs one frame inside IsBright, so a single dark frame fails the test.
        for (; frames > 0; frames--) Assert.True(IsBright());
        Assert.Null(stage.World.Find("Home"));

        device.Worlds.Key(Key.Back, true);
        // IsBright also lets the frame pass in which the key is down, before it is released below.
        Assert.True(IsBright());
        device.Worlds.Key(Key.Back, false);
        stage.Until(() =>
        {
            Assert.True(IsBright());
            return stage.World.Find("Home") != null;
        }, 60, "the home screen");

        // There is something to see: a camera's picture, or what was on show before.
        bool IsBright()
        {
            // Runs a frame itself before it looks, so every call moves time on, also within Until
            // above.
            stage.Frames();
            var worlds = Enumerable.Range(0, device.Worlds.Count).Select(i => device.Worlds[i]);
            return worlds.Any(world => world.MainCamera != null || world.Find("Before") != null);
        }

        // Home must come back with the shelf on which the page has its tile. A page without a tile
        // of its own is looked for by its name.
        Assert.Contains(Tiles, tile => string.Equals(tile.Object.Name, Page.Find(page)!.Tile?.Name ?? page, StringComparison.OrdinalIgnoreCase));
        Assert.DoesNotContain(log.Entries, entry => entry.Kind >= LogKind.Error);
        stage.Until(() => stage.World.Find("Data tables") == null, 10, "the texts");
        // Without it battles have no effects.
        Assert.NotNull(Zuz.Base.GameObjectPool.GetPrefabPool());
        // Single fails if the loading of the manifest was noted twice, and also if it was not
        // noted at all.
        Assert.Single(LogHelpBase.Instance.cache, step => step.Contains("ABM:AssetBundleManifest"));
    }

    [Fact]
    public void APageThatShowsNothingButAGameIsLeftWithIt()
    {
        using (stage.World.Use()) PageOpener.Open("tester", 1, () => { }, () => { });
        stage.Until(() => Client.Games.GamePage.Games.Any(page => page.IsSeen), 60, "the game");
        // One press has to end both the game and the page around it, which has nothing else to
        // show.
        device.Worlds.Key(Key.Back, true);
        stage.Frames(3);
        Assert.Equal(1, device.Worlds.Count);
    }

    [Fact]
    public void ASwitchIsRememberedAndSilencesTheMusic()
    {
        Press("Home/gear");
        Assert.Equal(0, device.Mixer.Get("VolumeBGM"));
        Press("Settings/Panel/Switch");
        Assert.Equal(-80, device.Mixer.Get("VolumeBGM"));
        // The fallback is 1, so a switch that was never stored would not pass for one turned off.
        Assert.Equal(0, device.Preferences.GetInt("settings/music", 1));

        device.Worlds.Key(Key.Back, true);
        stage.Frames(3);
        Assert.Null(stage.World.Find("Settings"));
    }

    /// <summary>
    /// Answers false instead of failing when nothing is found. Callers here ignore this, so a wrong
    /// path shows up only in their later checks.
    /// </summary>
    private bool Press(string path)
    {
        if (stage.World.Find(path) is not { } found || found == null) return false;
        stage.Tap(found.Transform);
        return true;
    }

    /// <summary>
    /// A point can be kept and tapped after the object it was measured from has gone.
    /// </summary>
    private static Vector2 MiddleOf(Transform place) => ((Rectangle)place).Middle.AsVector2();
}
