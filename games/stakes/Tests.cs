/*
 * Plays the stake game through taps, drags and button presses on a simulated player, and checks
 * what is planted and how a level ends. A test that plays opens its own TestHost, starts a level
 * with Play, plants stakes, mostly presses BtnGamePlay, and lets time pass until host.Heard holds
 * a line. That line is the verdict: "Finish True" for a win, "Finish False" for a loss. The others
 * check where a stake snaps to, and what scripts and commands may do to the shared GamingModel.
 */
using DuziRuzIvadu;
using Engine.Lua;
using Zuz.Script;

namespace Tests.Games;

[Collection("client")]
public class StakesTests
{
    /// <summary>
    /// Places lie 0.4 apart, so a drag from -3.2 to -2 passes -3.2, -2.8, -2.4 and -2, which makes
    /// four stakes. The second, equal drag must find them taken. The count falls from 40 to 36, so
    /// neither the repeated drag nor the presses on road and water may use up a stake.
    /// </summary>
    [Fact]
    public void ADragPlantsAStakeInEachPlaceAndNoneTwice()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        for (var i = 0; i < 2; i++) player.Drag(0.3f, player.PointOf(new Vector3(-3.2f, 0, 3.2f)), player.PointOf(new Vector3(-2, 0, 3.2f)));
        Assert.Equal(4, player.Find<PlayerControl>().Count);
        // Nothing holds on a bridge, nor in the river.
        player.Press(player.Find("Road").Position);
        player.Press(player.Find("Water").Position);
        Assert.Equal(4, player.Find<PlayerControl>().Count);
        Assert.Equal(36, GamingModel.StakeCount);
    }

    /// <summary>The second finger is down before a picture without one is seen.</summary>
    [Fact]
    public void BetweenTwoQuickTapsNothingIsPlanted()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        // From -3.2 to 0 there are nine places. If the second tap were taken for the first finger
        // moving on, the row between them would fill up; two stakes prove that it is not.
        foreach (var x in new[] { -3.2f, 0 })
        {
            var place = player.PointOf(new Vector3(x, 0, 3.2f));
            host.World.Device.Worlds.PointerDown(place);
            host.Stage.Frames();
            host.World.Device.Worlds.PointerUp(place);
            host.Stage.Frames();
        }

        Assert.Equal(2, player.Find<PlayerControl>().Count);
    }

    [Fact]
    public void WhatIsNewIsPointedAtUntilOneHasSeenIt()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play(2);
        // Held from the start, so that the same object is asked before and after. Planting a row
        // must not put the sign away; a sheep that has arrived must.
        var sign = player.Find<TeachSheepStack>().Object;
        player.Drag(1.5f, player.PointOf(new Vector3(-3.6f, 0, 1.6f)), player.PointOf(new Vector3(4, 0, 1.6f)));
        Assert.True(sign.IsActive);
        player.Press("BtnGamePlay");
        player.Until(() => GamingModel.SheepReachCount == 1, 12);
        Assert.False(sign.IsActive);
    }

    /// <summary>
    /// The places are multiples of 0.4: 0.7 / 0.4 = 1.75 goes to 2, so 0.8, where cutting off would
    /// give 0.4. On the negative side -0.19 / 0.4 = -0.475 goes to 0, where rounding down would
    /// give -0.4.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.4f)]
    [InlineData(0.7f, 0.8f)]
    [InlineData(-0.7f, -0.8f)]
    [InlineData(-0.19f, 0)]
    public void StakesStandAtTheNearestPlace(float finger, float stake) => Assert.Equal(stake, PlayerControl.Snap(new(finger, 0)).X, 0.001f);

    [Fact]
    public void TheLastStakeLetsThemRunAndAClosedFenceWins()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        // The row from -3.6 to 4 has exactly 20 places, so the drag uses up the last stake.
        // BtnGamePlay is not pressed here: the run has to begin by itself.
        using (player.World.Use()) GamingModel.StakeCount = 20;
        player.Drag(1.5f, player.PointOf(new Vector3(-3.6f, 0, 0)), player.PointOf(new Vector3(4, 0, 0)));
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void AScriptSeesHowItStandsAndMayFailWhenItIsWon()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        using var _ = host.Play().World.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // The script takes 30 from the 40 stakes, which C# must then read as 10, and registers a
        // handler that raises an error when the game is won. The win must still be reported, and
        // just once.
        lua.Run("""
            DuziRuzIvadu.GamingModel.StakeCount = DuziRuzIvadu.GamingModel.StakeCount - 30
            DuziRuzIvadu.GameWinAnimeEvent.Register(function() error('mine') end)
            """);
        Assert.Equal(10, GamingModel.StakeCount);
        TempGameManager.Instance!.GameWin();
        host.Stage.Frames();
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WithoutALevelNoCommandDoesAnything()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // Executes each of the eight commands on a bare stage where no game was opened. The names
        // are put together in the loop, so a renamed command must be renamed in this list too.
        lua.Run("""
            for _, name in ipairs { 'LandStake', 'GameRun', 'GameRestart', 'GameReturn', 'SheepBeCatched', 'SheepDead', 'SheepCantReach', 'SheepReach' } do
              DuziRuzIvadu[name .. 'Command']():Execute()
            end
            """);
        // The values from before any play. The same 40 lies behind the 36 and the 10 that other
        // tests expect.
        Assert.Equal((40, 0, false), (GamingModel.StakeCount, GamingModel.SheepReachCount, GamingModel.GameRun));
    }

    /// <summary>Between it and the water is room for a stake, but not for a wolf.</summary>
    [Fact]
    public void AFenceBeforeTheBridgeNeedNotTouchTheWater()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        player.Drag(0.5f, player.PointOf(new Vector3(-1, 0, 0)), player.PointOf(new Vector3(1.4f, 0, 0)));
        player.Press("BtnGamePlay");
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void NoWolfIsPushedThroughAClosedFence()
    {
        // Eighteen widths from 1.2 to about 1.88, each in a fresh level. A ring snaps to other
        // places as it grows, so corners and steps of many shapes are tried, and one gap would be
        // enough to fail.
        for (var wide = 1.2f; wide < 1.9f; wide += 0.04f)
        {
            using var host = new TestHost(DuziRuzIvaduEnter.Instance);
            var player = host.Play(5);
            // Halfway between the first haystack and the sheep, so that the ring closes round both
            // of them.
            var middle = (player.Find("HaystackParent")[0].Position + player.Find<Sheep>().Transform.Position) / 2;
            // 65 points for 64 steps: the last one falls on the first, which closes the ring. It
            // is 0.3 longer along z than along x.
            player.Drag(1.5f, [.. Enumerable.Range(0, 65).Select(i => player.PointOf(middle + Ring(i * MathF.Tau / 64, wide)))]);
            player.Press("BtnGamePlay");
            player.Until(() => host.Heard.Count > 0, 12);
            Assert.Equal(["Finish True 51"], host.Heard);
        }

        static Vector3 Ring(float turn, float wide) => new(MathF.Sin(turn) * wide, 0, MathF.Cos(turn) * (wide + 0.3f));
    }

    [Fact]
    public void ASheepWithoutRoomToMoveIsALossAfterAWhile()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        var sheep = player.Find<Sheep>().Transform.Position;
        // Without this wolf, a loss can only come from the sheep being shut in.
        player.World.FindAll<Enemy>()[0].Object.DestroyNow();
        // A square of four stakes a side, 0.4 apart and 0.6 from the sheep at the nearest: 4 * 4
        // less the 4 shared corners makes 12.
        foreach (var (x, z) in new[] { (-0.6f, -0.6f), (-0.2f, -0.6f), (0.2f, -0.6f), (0.6f, -0.6f), (0.6f, -0.2f), (0.6f, 0.2f), (0.6f, 0.6f), (0.2f, 0.6f),
            (-0.2f, 0.6f), (-0.6f, 0.6f), (-0.6f, 0.2f), (-0.6f, -0.2f) })
            player.Press(sheep + new Vector3(x, 0, z));
        player.Press("BtnGamePlay");
        player.Until(() => host.Heard.Count > 0, 12);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoeverLandsBehindAFenceIsLost()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play(8);
        // All wolves go, so that none of them can end the level before the raft has landed.
        foreach (var wolf in player.World.FindAll<Enemy>()) wolf.Object.DestroyNow();
        var shore = player.Find<Raft>().Shore;
        // Four neighbouring places round the point where the raft lands. That 36 stakes are left
        // shows that all four were accepted, as a refused one would leave the landing open.
        foreach (var (x, z) in new[] { (-0.2f, -0.2f), (-0.2f, 0.2f), (0.2f, -0.2f), (0.2f, 0.2f) }) player.Press(shore + new Vector3(x, 0, z));
        Assert.Equal(36, GamingModel.StakeCount);
        player.Press("BtnGamePlay");
        player.Until(() => host.Heard.Count > 0, 8);
        // The reason is compared along with the result, since a loss of another kind would put the
        // same line into Heard.
        Assert.Equal(("Finish False 51", Fate.Stranded), (host.Heard[0], GamingModel.SheepFate));
    }

    [Fact]
    public void AFightHidesBothAndTheLossComesAfterIt()
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        var wolf = player.Find<Enemy>();
        var sheep = player.Find<Sheep>();
        player.Press("BtnGamePlay");
        player.Until(() => GamingModel.SheepDead, 5);
        Assert.Equal((false, false), (wolf.Sprite.Object.IsActive, sheep.Sprite.Object.IsActive));
        // Brackets the length of the fight: nothing is reported 0.8 seconds after the sheep is
        // caught, but by 1.2 seconds the loss is there and both pictures are shown again.
        player.Seconds(0.8f);
        Assert.Empty(host.Heard);
        player.Seconds(0.4f);
        Assert.Equal(["Finish False 51"], host.Heard);
        Assert.True(wolf.Sprite.Object.IsActive && sheep.Sprite.Object.IsActive);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ALevelIsLostAlsoWhenAScriptHidesTheWolfInTheFightOrTakesHimAway(bool hides)
    {
        using var host = new TestHost(DuziRuzIvaduEnter.Instance);
        var player = host.Play();
        var wolf = player.Find<Enemy>().Object;
        player.Press("BtnGamePlay");
        player.Until(() => GamingModel.SheepDead, 5);
        // Switched off or destroyed, the wolf can no longer be counted on to finish the fight, yet
        // the loss must come within two seconds.
        if (hides) wolf.SetActive(false);
        else wolf.Destroy();
        player.Until(() => host.Heard.Count > 0, 2);
        Assert.Equal(["Finish False 51"], host.Heard);
    }
}
