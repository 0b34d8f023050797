using System.Runtime.CompilerServices;
using Client.Games;
using Engine.Lua;
using Kesh;

namespace Tests.Games;

/// <summary>Walks every game through all that a host may ask of it.</summary>
[Collection("client")]
public class ContractTests
{
    /// <summary>All games, or the one that ./test was asked for.</summary>
    public static TheoryData<string> Names
    {
        get
        {
            var wanted = Environment.GetEnvironmentVariable("GAME");
            return [.. GamePage.Games.Select(page => page.Name).Where(name => wanted is null or "" || name == wanted)];
        }
    }

    [Fact]
    public void EveryGameIsInTheList()
    {
        var written = GameLibraries.Types.Where(type => type.IsAssignableTo(typeof(IFGame)) && !type.IsAbstract && !type.IsInterface);
        Assert.Equal(written.Select(type => type.Name).Order(), GamePage.Games.Select(page => page.Game.GetType().Name).Distinct().Order());
    }

    /// <summary>Else the home screen shows it with another toy, in another colour, or on another shelf.</summary>
    [Theory, MemberData(nameof(Names))]
    public void ItsTileNamesAToyAColourAndATabThatThereAre(string name)
    {
        var tile = Page(name).Tile!;
        using var stage = new Stage();
        using var lua = new LuaRuntime();
        var assets = stage.World.Assets;
        var toybox = (LuaTable)lua.Run(assets.Get<TextAsset>("scripts/toybox").Bytes)[0]!;
        var tabs = toybox.Get<LuaTable>("kinds")!.Pairs().Select(pair => ((LuaTable)pair.Value!).Get<string>(1));
        Assert.Contains(tile.Kind, tabs);
        Assert.True(assets.Has($"portraits/{tile.Toy}"), $"There is no toy '{tile.Toy}'.");
        Assert.True(assets.Has($"skin/tile/{tile.Color}"), $"There is no colour '{tile.Color}'.");
    }

    /// <summary>Easy levels forgive a simple thought, late ones don't, and all of them can be won.</summary>
    [Theory, MemberData(nameof(Names))]
    public void LevelsBecomeHarderButNeverTooHard(string name)
    {
        var page = Page(name);
        // Some games have no lazy way to be played.
        if (!page.Players.ContainsKey("lazy")) return;
        var levels = Enumerable.Range(1, page.Levels).ToArray();
        var lazy = new SortedDictionary<int, bool?>();
        var good = levels.ToDictionary(level => level, level => Ends(page, level, "win", seed: 2));
        Expect(good.Values.All(won => won == true), "Win must win every level.");
        // The late ones first: it is soon known that a third is too hard for Lazy.
        var most = levels.Length * 2 / 3;
        foreach (var level in levels.Reverse().Prepend(1).Distinct())
            if (lazy.Count < 2 || lazy.Values.Count(won => won != true) < levels.Length - most) lazy[level] = EndsForLazy(level);
        Expect(lazy[1] == true && lazy[levels.Length] != true, "Lazy must win the first level, and not the last.");
        Expect(lazy.Values.Count(won => won == true) <= most, "Lazy must not win more than two levels of three.");

        // Luck helps nobody twice.
        bool? EndsForLazy(int level)
        {
            var hasWon = Ends(page, level, "lazy");
            return hasWon == true && level > 1 ? Ends(page, level, "lazy", seed: 2) : hasWon;
        }

        void Expect(bool isSo, string rule) => Assert.True(isSo, string.Join('\n',
            levels.Select(level => $"Level {level}: Win {Told(good[level])}{(lazy.TryGetValue(level, out var won) ? $", Lazy {Told(won)}" : "")}")
                .Prepend(rule)));

        static string Told(bool? hasWon) => hasWon switch { true => "won", false => "lost", null => "came to no end" };
    }

    /// <summary>A slow machine shows half as many pictures. That makes no level harder.</summary>
    [Theory, MemberData(nameof(Names))]
    public void EveryLevelIsWonOnASlowMachine(string name)
    {
        var page = Page(name);
        var lost = Enumerable.Range(1, page.Levels).Where(level => Ends(page, level, "win", rate: 30) != true).ToArray();
        Assert.True(lost.Length == 0, $"Not won: {string.Join(", ", lost)}. See: ./run --open {name} --rate 30 --play win --level {lost.FirstOrDefault()}");
    }

    private static bool? Ends(GamePage page, int level, string player, int rate = 60, ulong seed = 1)
    {
        using var stage = page.Open(level, new(seed: seed), rate);
        try
        {
            page.Players[player](stage);
        }
        catch (Exception trouble) when (trouble is InvalidOperationException or TimeoutException)
        {
            // The result tells it.
        }

        var hasWon = GameHost.Of(stage.World).HasWon;
        page.Game.Close();
        return hasWon;
    }

    /// <summary>What still has to happen until the host hears of it goes on when the game is back.</summary>
    [Theory, MemberData(nameof(Names))]
    public void AWinCountsAlsoWhenAScriptHidesItForAMoment(string name) =>
        WinHidden(name, static game => game.Roots.FindAll(static root => root.IsSelfActive));

    /// <summary>The same with whoever is just busy, but not with the whole level.</summary>
    [Theory, MemberData(nameof(Names))]
    public void AWinCountsAlsoWhenAScriptHidesSomeOfItForAMoment(string name) =>
        WinHidden(name, static game =>
        [
            .. game.FindAll<Component>().Where(static part => part.State.HasFlag(Component.States.Routines)).Select(static part => part.Object)
                .Where(thing => game.Whole == null || !game.Whole.Transform.IsBelow(thing.Transform)).Distinct(),
        ]);

    /// <param name="choose">What is hidden for a frame, as soon as the game is won.</param>
    private static void WinHidden(string name, Func<World, List<SceneObject>> choose)
    {
        var page = Page(name);
        using var opened = page.Open(1);
        var worlds = opened.World.Device.Worlds;
        var wasHidden = false;
        page.Players["win"](new(opened.World, seconds =>
        {
            worlds.Step(seconds);
            if (wasHidden || page.Game is not { IsWon: true, World: { } game }) return;
            wasHidden = true;
            using var _ = game.Use();
            var hidden = choose(game);
            foreach (var thing in hidden) thing.SetActive(false);
            worlds.Step(seconds);
            foreach (var thing in hidden)
                if (thing != null) thing.SetActive(true);
        }));
        page.Game.Close();
    }

    [Theory, MemberData(nameof(Names))]
    public void EveryLevelCanBeSeenWellAndStandsStillWhilePaused(string name)
    {
        var page = Page(name);
        using var host = new TestHost(page.Game);
        var faults = new List<(PictureRule Rule, string Text)>();
        for (var level = 1; level <= page.Levels; level++)
        {
            host.Open(level);
            host.Deliver();
            host.Stage.Frames(60);
            faults.AddRange(Picture.Check(page).Select(fault => (fault.Rule, $"Level {level}: {fault.Text}")));
            Assert.Equal(GAME_STATE.PLAYING, page.Game.State());
            page.Game.Pause();
            var time = page.Game.World!.Clock.Time;
            host.Stage.Frames(5);
            Assert.Equal(GAME_STATE.PAUSE, page.Game.State());
            Assert.Equal(time, page.Game.World.Clock.Time);
            page.Game.Resume();
            host.Stage.Frames(5);
            Assert.True(page.Game.World.Clock.Time > time);
        }

        // Stars and best times are those of one try, however long one has tried before.
        page.Game.Reset();
        host.Deliver();
        host.Stage.Frames(10);
        Assert.InRange(page.Game.Played, 0, 1);
        page.Game.Close();
        var wrong = faults.Where(fault => !page.Excuses.ContainsKey(fault.Rule)).Select(fault => fault.Text)
            .Concat(page.Excuses.Keys.Except(faults.Select(fault => fault.Rule)).Select(rule => $"Nothing is wrong with {rule}: it needs no excuse."))
            .ToArray();
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }

    /// <summary>A phone may ring while one sees how it ended.</summary>
    [Theory, MemberData(nameof(Names))]
    public void EachOpeningEndsOnce(string name)
    {
        var game = Page(name).Game;
        using var host = new TestHost(game);
        host.Open();
        host.Deliver();
        host.Stage.Frames(3);
        game.Fail();
        game.Fail();
        game.Pause();
        game.Resume();
        game.Reset();
        host.Deliver();
        host.Stage.Frames(3);
        game.Fail();
        game.Close();
        Assert.Equal(["Finish", "Finish", "Close"], host.Heard.Select(message => message.Split(' ')[0]));
    }

    [Theory, MemberData(nameof(Names))]
    public void TheHostDoesNotWaitForALevelThatThereIsNot(string name)
    {
        var page = Page(name);
        foreach (var level in new[] { page.Levels + 1, 0, -1 })
        {
            using var log = new LogProbe();
            using var host = new TestHost(page.Game);
            host.Open(level);
            host.Deliver(path => host.World.Assets.Manifest.Bundles.Exists(bundle => bundle.Name == path) ? host.World.Assets.Get<EngineObject>(path) : null);
            host.Stage.Frames(60);
            Assert.NotEqual(GAME_STATE.LOADING, page.Game.State());
            // Some always have a further level.
            Assert.True(host.Heard.Count > 0 || !log.Entries.Exists(entry => entry.Kind == LogKind.Exception), $"Level {level} is played half built.");
        }
    }

    /// <summary>The host stops the world of a game that is over, until the player has decided what comes next.</summary>
    [Theory, MemberData(nameof(Names))]
    public void ALostGameCanBeWonAndAWonOnePlayedAgain(string name)
    {
        var page = Page(name);
        using var stage = page.Open(1);
        page.Players["lose"](stage);
        Assert.False(GameHost.Of(stage.World).HasWon);
        stage.Seconds(page.Farewell + 0.5f);
        GameHost.Of(stage.World).Again();
        // The screen is never empty between two tries.
        var worlds = stage.World.Device.Worlds;
        for (var frame = 0; frame < 30; frame++)
        {
            stage.Frames(1);
            Assert.Contains(Enumerable.Range(0, worlds.Count), i => worlds[i].MainCamera != null);
        }

        page.Players["win"](stage);
        Assert.True(GameHost.Of(stage.World).HasWon);
        using var log = new LogProbe();
        stage.Seconds(page.Farewell + 0.5f);
        Assert.DoesNotContain(log.Entries, entry => entry.Kind == LogKind.Exception);
        if (!page.HasOwnResult)
        {
            GameHost.Of(stage.World).Again();
            stage.Until(() => page.Game.State() == GAME_STATE.PLAYING);
        }

        page.Game.Close();
    }

    /// <summary>
    /// Not even with a tap in the middle, so that it begins. To two games a tap is a line, which is enough for the first level.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void WhoDoesNothingNeverWins(string name)
    {
        var page = Page(name);
        foreach (var level in new[] { 1, 2, page.Levels }.Where(level => level <= page.Levels).Distinct())
        {
            using var stage = page.Open(level, rate: 30);
            var middle = stage.World.Device.ScreenSize / 2;
            var screen = stage.World.Device.Worlds;
            stage.Seconds(3);
            if (level > 1 || name is not ("glider" or "separate"))
            {
                screen.PointerDown(middle);
                stage.Seconds(0.1f);
                screen.PointerUp(middle);
            }

            for (var second = 0; second < 30 && GameHost.Of(stage.World).HasWon is null; second++) stage.Seconds(1);
            Assert.False(GameHost.Of(stage.World).HasWon == true, $"Level {level} was won.");
            page.Game.Close();
        }
    }

    /// <summary>Three fingers anywhere, while it loads, plays, rests and is over; and a host that changes its mind all the time.</summary>
    [Theory, MemberData(nameof(Names))]
    public void NoMischiefBreaksAGame(string name)
    {
        var page = Page(name);
        var dice = new Dice(1);
        var down = new bool[3];
        var game = page.Game;
        using var log = new LogProbe();
        using var host = new TestHost(game);
        host.Open();
        var screen = host.World.Device.Worlds;
        for (var frame = 0; frame < 1500; frame++)
        {
            for (var finger = 0; finger < down.Length; finger++)
            {
                var place = new Vector2(dice.Range(-20, 740), dice.Range(-20, 1300));
                if (!dice.Chance(0.1f)) screen.PointerMove(place, finger);
                else if (down[finger] = !down[finger]) screen.PointerDown(place, finger);
                else screen.PointerUp(place, finger);
            }

            switch (dice.Range(0, 200))
            {
                case 0: game.Reset(); break;
                case 1: game.Pause(); break;
                case 2: game.Fail(); break;
                case 3: game.Close(); break;
                case < 8: game.Resume(); break;
            }

            if (game.State() == GAME_STATE.NONE) host.Open(dice.Range(1, page.Levels + 1));
            if (dice.Chance(0.3f)) host.Deliver(host.World.Assets.Get<EngineObject>, 1);
            host.Stage.Frames();
        }

        Assert.DoesNotContain(log.Entries, entry => entry.Kind >= LogKind.Error);
    }

    [Theory, MemberData(nameof(Names))]
    public void NothingIsLeftOfAGameThatWasClosed(string name)
    {
        var game = Page(name).Game;
        using var host = new TestHost(game);
        var before = Settings(host.World);
        for (var time = 0; time < 3; time++)
        {
            host.Open();
            host.Deliver();
            host.Stage.Frames(time * 10);
            var world = game.World!;
            var root = game.gameObj!;
            game.Close();
            Assert.True(world.IsClosed && root.IsDestroyed);
        }

        host.Open();
        game.Close();
        host.Deliver();
        host.Stage.Frames(2);
        Assert.Equal(GAME_STATE.NONE, game.State());
        Assert.Equal(1, host.World.Device.Worlds.Count);
        Assert.Empty(host.World.Roots);
        Assert.Equal(before, Settings(host.World));
    }

    [Theory, MemberData(nameof(Names))]
    public void NothingRemembersTheWorldOfAClosedGame(string name)
    {
        var world = Visit(Page(name));
        for (var round = 0; round < 5 && world.IsAlive; round++)
        {
            // The client's scripts may have been asked something, such as the language.
            Zuz.Script.LuaEnvironment.LuaEnv?.Collect();
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        if (world.Target is { } left)
            Assert.Fail($"Something still holds the world of a closed game: {Holders.WayTo(left) ?? "no static field, but a thread or the system"}.");
    }

    // On its own, so that no local variable keeps anything.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Visit(GamePage page)
    {
        using var host = new TestHost(page.Game);
        host.Open();
        host.Deliver();
        host.Stage.Frames(60);
        var world = new WeakReference(page.Game.World);
        page.Game.Close();
        host.Stage.Frames(2);
        return world;
    }

    private static GamePage Page(string name) => GamePage.Games.First(page => page.Name == name);

    /// <summary>Whatever a game could change outside of its own world.</summary>
    private static object Settings(World client) => (
        client.Clock.Scale, client.Clock.FixedStep, client.Physics3D.Gravity, client.Physics2D.Gravity, client.Layers.Version, client.Input.IsMultiTouch,
        client.Drawing.Surroundings, client.Device.ScreenSize, client.Device.Mixer);
}
