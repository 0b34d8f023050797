/*
 * Plays the coin puzzle through a test host and checks how runs end and which rules hold on the
 * way. Play is the shared path of the two theories: it starts a level, pulls the pins of its
 * solution or its mistake, and waits until the host hears a finish. The facts reach into the level
 * instead, moving or destroying coins by hand and reading the counts that YuanbaoQuibLevel keeps.
 * Every test makes its own host or stage and disposes of it at the end.
 */
using Client.Games;
using DiviveZeri.JaroPinPuzzle;
using DiviveZeri.JaroPinPuzzle.Level;
using PinGame = DiviveZeri.JaroPinPuzzle.QuibG.QuibGame;

namespace Tests.Games;

/// <summary>
/// xUnit runs the tests of one collection one after another, so these never overlap with others of
/// the same name.
/// </summary>
[Collection("client")]
public class PinsTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 12).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void TheCoinsPourIntoTheCup(int level) => Play(level, true);

    /// <summary>
    /// Levels 1 and 5 are not in this list, so a mistake is played only for the ten named here.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    [InlineData(11)]
    [InlineData(12)]
    public void TheWrongPinLosesThem(int level) => Play(level, false);

    /// <summary>The same seed gives the same coins; they come to rest.</summary>
    [Fact]
    public void FourHundredCoinsSettle()
    {
        var places = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            using var host = new TestHost(PinPuzzleEnter.Instance);
            var player = host.Play(5);
            var level = player.Find<YuanbaoQuibLevel>();
            places.Add(string.Join(' ', level.coins.Select(coin => coin.Transform.Position)));
            Assert.Equal(400, level.coins.Count);
            // The second round is there only for its starting places. Those are noted before time
            // is advanced, so the comparison concerns how the coins are laid, not how they fall.
            if (i > 0) continue;
            player.Seconds(4);
            Assert.True(level.coins.Average(coin => coin.rb!.Velocity.Length()) < 0.1f);
            Assert.Empty(host.Heard);
        }

        Assert.Equal(places[0], places[1]);
    }

    [Fact]
    public void CoinsThatLeaveTheScreenAreLost()
    {
        using var host = new TestHost(PinPuzzleEnter.Instance);
        var player = host.Play(1);
        var level = player.Find<YuanbaoQuibLevel>();
        // The first level has no timer, so the loss must come from the count: with these coins
        // out, resetCount falls below resetNeedCount and OnFixedUpdate ends the run.
        foreach (var coin in level.coins.Take(16)) coin.Transform.Position = new(5, -9, 0);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    [Fact]
    public void WhatIsTouchedAfterTheEndStaysInItsRun()
    {
        using var host = new TestHost(PinPuzzleEnter.Instance);
        var player = host.Play(2);
        var flow = player.Find<ProgressMgr>();
        var pin = player.Find<YuanbaoLevel_SinglePin>();
        using (player.World.Use()) flow.FireFailRun();
        // UI3D.ToUI names the touchable place after the object it follows, with this ending, so
        // the press goes through the interface and not straight to the pin.
        player.Press($"{pin.Object.Name}-ui3d");
        player.Seconds(2);
        flow.ResetLua();
        player.Until(() => flow.state == "running", 3, "the next run");
        Assert.False(pin.isFunctioning);
    }

    /// <summary>Each chain of lights runs by itself.</summary>
    [Fact]
    public void PicturesRunRoundAndRound()
    {
        using var stage = new Stage();
        var shared = new Material("sprite");
        var shown = stage.World.Create<MeshRenderer>("Lights");
        shown.Material = shared;
        shown.Object.Add<OffsetScrolling>().scrollSpeed = 0.25f;
        stage.Seconds(5);
        // Five seconds at 0.25 a second make 1.25 rounds, of which only 0.25 remains as the
        // offset.
        Assert.Equal(0.25f, shown.Material!.Values.Get("_MainTex_ST").Z, 0.01f);
        Assert.False(shared.Values.Has("_MainTex_ST"));
    }

    /// <summary>It follows, is hidden and shown with its object, and goes back to the pool with it.</summary>
    [Fact]
    public void FlatThingsHaveSolidTwins()
    {
        using var host = new TestHost(PinPuzzleEnter.Instance);
        var player = host.Play(1);
        var twins = player.Find<PinGame>().GetOrMake<Physic3DWorldMgr>();
        var flat = player.Find<YuanbaoLevel_SinglePin>().Object.Add<PhysicObject2D>();
        twins.CreateNew3DPhyObject("Solid pin", flat, typeof(BoxCollider), new(0, 0, 2), 5, out var first);
        twins.CreateNew3DPhyObject("Solid pin", flat, typeof(BoxCollider), new(0, 0, 2), 5, out var twin);
        // The second call for the same flat object replaces the first, so one entry is left and it
        // is the later twin.
        Assert.Same(twin, Assert.Single(twins.dict).Value);
        Assert.Empty(twin.Object.GetAllBelow<Collider2D>(true));
        Assert.Empty(twin.Object.GetAllBelow<Renderer>(true));
        Assert.False(twin.col!.Enabled);
        twins.OnBeginRun();
        Assert.True(twin.col.Enabled);

        flat.Transform.Position += Vector3.UnitX;
        player.Seconds(0.1f);
        Assert.Equal(flat.Transform.Position + new Vector3(0, 0, 2), twin.Transform.Position);
        flat.Object.SetActive(false);
        Assert.False(twin.Object.IsActive);
        flat.Object.SetActive(true);
        Assert.True(twin.Object.IsActive);
        flat.Object.Destroy();
        player.Seconds(0.1f);
        Assert.Empty(twins.dict);
        Assert.False(twin.Object.IsActive);
    }

    /// <summary>A coin in a cup still counts when it makes room for others; every other coin is lost once.</summary>
    [Fact]
    public void EachCoinHasOneFate()
    {
        using var host = new TestHost(PinPuzzleEnter.Instance);
        var player = host.Play(6);
        var level = player.Find<YuanbaoQuibLevel>();
        var cup = player.Find<YuanbaoLevel_Collector>();
        Assert.Equal((50, 0, 50), (level.coins.Count, level.collectedCount, level.resetCount));
        // Collected twice and then destroyed, this coin counts once and stays counted: 1 in the
        // cup, 49 in play.
        cup.Collect(level.coins[0]);
        cup.Collect(level.coins[0]);
        level.DestoryCoin(level.coins[0]);
        Assert.Equal((1, 49), (level.collectedCount, level.resetCount));
        level.coins[1].SetSleep(true);
        level.DestoryCoin(level.coins[1]);
        level.DestoryCoin(level.coins[1]);
        level.coins[1].SetOut();
        level.coins[1].SetSleep(false);
        cup.Collect(level.coins[1]);
        Assert.Equal((1, 48), (level.collectedCount, level.resetCount));
        // Fifteen more leave 33 in play, which is still enough. The next one leaves 32 and loses
        // the level, so with one coin collected the target must be 34.
        foreach (var coin in level.coins.Skip(2).Take(15)) level.DestoryCoin(coin);
        player.Seconds(0.1f);
        Assert.False(level.isLose);
        level.DestoryCoin(level.coins[20]);
        player.Seconds(0.1f);
        Assert.True(level.isLose);
    }

    private static void Play(int number, bool wins)
    {
        using var host = new TestHost(PinPuzzleEnter.Instance);
        var player = host.Play(number);
        var level = player.Find<YuanbaoQuibLevel>();
        PinsPage.Pull(player, wins ? level.solution : level.mistake);
        player.Until(() => host.Heard.Count > 0, 40,
            $"the end; {level.collectedCount} of {level.config.targetCoin} coins, {level.resetCount} left, {level.coins.Count} in all");
        // A bool is written as True or False, which gives the ending that is expected here.
        Assert.StartsWith($"Finish {wins}", host.Heard[0]);
    }
}
