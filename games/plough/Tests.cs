/*
 * Checks the plough game from single dots of snow up to whole levels. Most tests call Start, which
 * plays a level on a TestHost, and then reach into its world or read from Heard what the host was
 * told. Code that is called directly on the scene runs inside World.Use(). The snow tests go
 * through Sweep and Cleared, which turn metres into blade moves and dots into column numbers; a
 * column is 40 times the metres plus 256.
 */
using System.Text.Json;
using Client.Games;
using VizezIdud;

namespace Tests.Games;

/// <summary>
/// Classes of one collection do not run side by side, which matters as the tests share
/// VizezIdudEnter.Instance.
/// </summary>
[Collection("client")]
public class PloughTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "plough");

    /// <summary>
    /// Counted from the page, so an added level is tested without a change here.
    /// </summary>
    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    [Theory, MemberData(nameof(Levels))]
    public void EachRoadCanBeClearedAndBlocked(int level) => Page.LetAllPlay(level);

    /// <summary>Two metres wide, from 10 to 10.1 metres.</summary>
    [Fact]
    public void TheBladeClearsWhatItHasSweptAndNothingElse()
    {
        using var host = Start(1);
        using var world = host.Game.World!.Use();
        var snow = SnowFloor.create(0);
        var blade = new ClearnPoints();
        // The first push has no earlier place to start from, so it clears row 400 alone; the
        // second joins it to row 404. From -1 to 1 metre are columns 216 to 296, which makes 81.
        Sweep(snow, blade, -1, 1, 10);
        Sweep(snow, blade, -1, 1, 10.1f);
        for (var row = 0; row < GameDefine.SNOW_PIXHIG; row++)
            Assert.Equal(row is >= 400 and <= 404 ? Enumerable.Range(216, 81) : [], Cleared(snow, row));
        snow.remove();
        // The removed floor comes back from the pool, and row 402, swept before, must be white
        // again.
        Assert.Empty(Cleared(SnowFloor.create(17), 402));
    }

    /// <summary>A second time over a row that is clear from column 216 to 296.</summary>
    [Theory]
    [InlineData(350, 400, 216, 400)]
    [InlineData(100, 150, 100, 150)]
    [InlineData(250, 260, 216, 296)]
    [InlineData(-90, 20, 0, 20)]
    public void OnlyWhatLiesToTheRightIsClearedUpToTheOldLane(int left, int right, int first, int last)
    {
        using var host = Start(1);
        using var world = host.Game.World!.Use();
        var snow = SnowFloor.create(0);
        Sweep(snow, new(), -1, 1, 5);
        // A new blade each time, so that nothing between the two sweeps is joined. From 350 to 400
        // the gap after 296 is cleared as well, but from 100 to 150 the snow from 151 to 215
        // stays. A left edge of -90 is cut off at column 0.
        Sweep(snow, new(), (left - 256) / 40f, (right - 256) / 40f, 5);
        Assert.Equal(Enumerable.Range(first, last - first + 1).Union(Enumerable.Range(216, 81)).Order(), Cleared(snow, 200));
    }

    [Fact]
    public void WhoeverHasPausedOrLeftHasNotLost()
    {
        using var host = Start(1);
        host.Game.Pause();
        host.Game.Fail();
        // It goes on as if nobody had asked.
        Assert.False(host.Game.isEnd);
        host.Game.Suspend();
        host.Game.Fail();
        // Gives a late report the time to show up in Heard, where only the one from Suspend may
        // be.
        host.Stage.Frames();
        Assert.Equal(["Suspend"], host.Heard);
    }

    [Fact]
    public void ChanceIsTheSameAtEachTry()
    {
        var chance = new FakeRound { _seed = 1 };
        // The numbers depend on float rounding: 14228 * 9301 + 4927 leaves 69795 in exact
        // arithmetic, but 69792 here. A wider type for the seed would change the sequence.
        Assert.Equal([14228, 69792, 155328], Enumerable.Range(0, 3).Select(_ =>
        {
            chance.rand();
            return chance._seed;
        }));
    }

    /// <summary>
    /// The first text mixes in a number written as a string, and has a snowball block (11) without
    /// places, where the 2 means seconds. The second has two things but only three coordinates, so
    /// one place.
    /// </summary>
    [Theory]
    [InlineData("""[[[1, 3, 2, [-3, 0, 5, "2.5", 0, 12]], [11, 0, 2, []]]]""", true)]
    [InlineData("[[[1, 3, 2, [-3, 0, 5]]]]", false)]
    [InlineData("""[[["one", 3, 0, []]]]""", false)]
    public void ALevelHasAPlaceForEachThing(string text, bool isGood)
    {
        var levels = new VizezIdudCfg();
        var error = Record.Exception(() => levels.parser(JsonDocument.Parse(text).RootElement));
        Assert.Equal(isGood, error is null);
        if (isGood) Assert.Equal(new(2.5f, 0, 12), levels.getLevelCacheData(0)[0].arPos[1]);
    }

    [Fact]
    public void ItsHostIsAskedForTheRoadsOnce()
    {
        using var host = Start(1);
        var asked = new List<string>();
        // Start has already read the levels into _cfg, so the second level asks for its two
        // prefabs and not for the JSON.
        host.Open(2);
        host.Deliver(path =>
        {
            asked.Add(Path.GetFileName(path));
            return host.World.Assets.Get<EngineObject>(path);
        });
        Assert.Equal(["minigame.prefab", "vizezidudres.prefab"], asked);
        Assert.Equal(2, host.Game.World!.Find<LevelEnter>()!.levelId);
    }

    /// <summary>However far it drives, there is the same stretch of road.</summary>
    [Fact]
    public void TheRoadGoesAlongWithThePlough()
    {
        using var host = Start(1);
        var world = host.Game.World!;
        var car = world.Find<SimulaCar>()!;
        for (var block = 3; block < 14; block++)
        {
            car.Transform.Position = new(6, 0, block * GameDefine.BLOCK_SIZE + 1);
            host.Stage.Frames(2);
            // One block behind, the plough's own and three ahead: at block 3 the car is at 52
            // metres, and blocks 2 to 6 are there.
            using (world.Use()) Assert.Equal(Enumerable.Range(block - 1, 5), SceneMgr.ins.Blocks.Select(one => one.index));
        }
    }

    /// <summary>
    /// After the last level, 10, the next is 10 again; a loss names the level just played.
    /// </summary>
    [Theory]
    [InlineData(1, true, "Finish True 2")]
    [InlineData(10, true, "Finish True 10")]
    [InlineData(4, false, "Finish False 4")]
    public void AWinNamesTheNextLevel(int level, bool wins, string told)
    {
        using var host = Start(level);
        var entry = host.Game.World!.Find<LevelEnter>()!;
        using (host.Game.World.Use())
            if (wins) entry.showWin();
            else entry.stopCar();
        // A little longer than the 5 seconds after a win and the 2 after a loss, before which
        // nothing is reported.
        host.Stage.Seconds(wins ? 5.2f : 2.2f);
        Assert.Equal([told], host.Heard);
    }

    /// <summary>Further on it would run into them.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4.6f)]
    public void ItStopsBeforeThoseWhoWaitWhereverItComesFrom(float side)
    {
        using var host = Start(1);
        var car = host.Game.World!.Find<SimulaCar>()!;
        car.Transform.Position = new(side, 0, 20);
        car.brakeToCenter(28.5f);
        host.Stage.Seconds(3);
        Assert.Equal(0, car.Transform.Position.X);
        Assert.InRange(car.Transform.Position.Z, 28.5f, 31);
    }

    private static TestHost Start(int level)
    {
        var host = new TestHost(VizezIdudEnter.Instance);
        host.Play(level);
        return host;
    }

    private static void Sweep(SnowFloor snow, ClearnPoints blade, float left, float right, float z)
    {
        // The push must come first, as update reads the edges that it sets.
        blade.push(new(left, 0, z), new(right, 0, z));
        snow.update(blade);
    }

    private static IEnumerable<int> Cleared(SnowFloor snow, int row)
    {
        // Copied because a lambda cannot hold a span; the result also keeps the dots as they were
        // at the call.
        var dots = snow.Dots.Slice(row * GameDefine.SNOW_PIXWID, GameDefine.SNOW_PIXWID).ToArray();
        return Enumerable.Range(0, dots.Length).Where(column => dots[column] == 0);
    }

    /// <summary>The second finger takes over where the wheel is, wherever it lies.</summary>
    [Fact]
    public void WhoeverChangesFingersDrivesStraightOn()
    {
        using var host = new TestHost(VizezIdudEnter.Instance);
        var player = host.Play(1);
        var screen = host.World.Device.Worlds;
        foreach (var finger in new[] { 0, 1 })
        {
            // The second finger lands 400 further right while the first still lies there. If the
            // wheel jumped to it when the first lifts, the car would turn away from 0.
            screen.PointerDown(new(200 + 400 * finger, 300), finger);
            player.Seconds(0.1f);
        }

        screen.PointerUp(new(200, 300));
        player.Seconds(0.3f);
        Assert.Equal(0, player.Find<SimulaCar>().Transform.LocalEuler.Y, 0.1f);
    }
}
