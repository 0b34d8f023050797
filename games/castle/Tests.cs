/*
 * Plays levels through a TestHost and checks the grass, the army and what the host is told. A test
 * starts a level with host.Play, acts by drags, by events or by calling the game's methods
 * directly, and lets game time pass with player.Seconds before it looks at delayed results.
 * GrassRaidMain.instance and the controller are there only after Play. Calls that reach for the
 * current world are wrapped in World.Use.
 */
using Client.Games;
using RediziVovi;

namespace Tests.Games;

/// <summary>
/// The game is a shared static instance. Within one collection xUnit does not run tests side by
/// side, so they cannot disturb each other's level.
/// </summary>
[Collection("client")]
public sealed class CastleTests : IDisposable
{
    private readonly TestHost host = new(RediziVoviEnter.Instance);

    private static GrassGameController Controller => GrassRaidMain.instance!.gameController;

    public void Dispose() => host.Dispose();

    [Fact]
    public void AHoleInAFieldIsAWallOfItsOwnAndOnlyThereTheGrassIsGone()
    {
        var field = Field(host.Play());
        var before = field.OutlineCount;
        field.CaculatePolygons(new(-200, 200), 80);
        field.GetCircleAllPixels(80, new(-200, 200));
        Assert.Equal(before + 1, field.OutlineCount);
        // Places are counted from the middle of the field, pixels from its corner, hence half the
        // size.
        var x = (int)(field.Size.X / 2) - 200;
        var y = (int)(field.Size.Y / 2) + 200;
        // Alpha 1 marks what is mown. The radius is 80: 79 lies inside and 81 outside, and (57,
        // 57) is 57 * 1.414 = 80.6 away, just outside.
        Assert.Equal([1, 1, 0, 0], new[] { (0, 0), (79, 0), (81, 0), (57, 57) }.Select(way => field.tex![x + way.Item1, y + way.Item2].A));

        // One over the edge opens the outline in place of a hole, and writes nothing on the far side.
        field.CaculatePolygons(new(field.Size.X / 2, 300), 80);
        field.GetCircleAllPixels(80, new(field.Size.X / 2, 300));
        Assert.Equal(before + 1, field.OutlineCount);
        Assert.Equal(0, field.tex![0, (int)(field.Size.Y / 2) + 300].A);
    }

    [Fact]
    public void ItsHostHearsOnceThatItIsClosed()
    {
        host.Play();
        host.Game.Close();
        host.Game.Close();
        Assert.Equal(["Close"], host.Heard);
    }

    [Theory]
    [InlineData(80, 43)]
    [InlineData(50, 27)]
    [InlineData(5, 2)]
    public void SmallHolesHaveFewerCorners(int radius, int corners) => Assert.Equal(corners, GrassEntity.GetVectorsByCenter(default, radius).Count);

    [Fact]
    public void AGateCountsEverybodyOnceAndATollIsPaidUp()
    {
        var player = host.Play(4);
        var gates = player.World.FindAll<GrassRaidChangeNum>();
        var toll = gates.Single(gate => gate.Transform.Position.Y == 400);
        var twice = gates.Single(gate => gate.Transform.Position.Y == 520);
        // The controller's own list, not a snapshot: it grows and shrinks while the test runs, and
        // the counts below rely on that.
        var men = Controller.GetAllSodier();
        Meet(men[0], twice);
        player.Seconds(0.2f);
        Assert.Equal(7, men.Count);
        Meet(men[0], twice);
        // The last in the list is a clone from this very gate. He must count as having passed it,
        // or he would multiply again.
        Meet(men[^1], twice);
        player.Seconds(0.2f);
        Assert.Equal(7, men.Count);

        // Each payment kills the first man, so men[0] is another one every time: 7 - 4 = 3.
        for (var i = 0; i < 4; i++) Meet(men[0], toll);
        Assert.False(toll.Object.IsActive);
        Assert.Equal(3, men.Count);

        void Meet(GrassSodier man, GrassRaidChangeNum gate)
        {
            // The hook plays sounds through the current world, which has to be set when a test
            // calls it from outside.
            using var game = host.Game.World!.Use();
            ((ITriggerHooks)man).OnTriggerEnter(gate.Get<Collider>()!);
        }
    }

    [Fact]
    public void WhoComesThroughAGateFromTheSideCountsToo()
    {
        CastlePage.Mow(host.Play(), [new(370, 300), new(205, 480), new(205, 680), new(525, 950), new(525, 1100)]);
        Assert.Equal(16, Controller.GetAllSodier().Count);
    }

    [Fact]
    public void WhoSleepsJoinsThemOnceHoweverManyWakeHim()
    {
        var player = host.Play(5);
        var men = Controller.GetAllSodier();
        var sleeper = player.World.FindAll<DTAType>().First(type => type.entityType == DTAEntityType.NeutralSodier);
        var count = men.Count;
        // Halfway between two men, so that both can reach him in the same moment; still only one
        // may be added.
        sleeper.Transform.Position = (men[0].Transform.Position + men[1].Transform.Position) / 2;
        player.Seconds(0.5f);
        // The variable still holds a reference. Only the engine's == tells that the object is
        // destroyed, so Assert.Null would not do.
        Assert.True(sleeper == null);
        Assert.Equal(count + 1, men.Count);
    }

    [Fact]
    public void TheHintComesOnlyWhenNobodyHasMownForAWhile()
    {
        var player = host.Play();
        var main = GrassRaidMain.instance!;
        var tips = RediziVoviEnter.Instance.tipsobj!;
        main.Dispatch(EventName.wait);
        // The hint is due somewhere between 4.8 and 5.2 seconds after the wait event, and damp is
        // what makes the game look.
        player.Seconds(4.8f);
        main.Dispatch(EventName.damp);
        Assert.False(tips.IsActive);
        player.Seconds(0.4f);
        main.Dispatch(EventName.damp);
        Assert.True(tips.IsActive);
    }

    /// <summary>His touch ends the flight over the meadow.</summary>
    [Fact]
    public void WhoCannotWaitMowsWithTheSameFinger()
    {
        var player = host.Play();
        player.Drag(1.5f, new(200, 400), new(520, 500), new(200, 600));
        Assert.True(Controller.fristSlide);
    }

    [Fact]
    public void WhoTakesTheLastOneWithHimHasWon()
    {
        var player = host.Play();
        using (host.Game.World!.Use())
        {
            // Copies are walked through, because each death may change the list. The enemies go
            // first, and with both sides gone it has to count as won.
            foreach (var enemy in Controller.Enemies.ToArray()) enemy.ChangeState(EnumCharacterState.eDie);
            foreach (var man in Controller.GetAllSodier().ToArray()) man.Die(emDieType.eFight);
        }

        // The result is not told at once; it has to arrive within the next 2.5 seconds.
        Assert.Empty(host.Heard);
        player.Seconds(2.5f);
        Assert.Equal(["Finish True True 0"], host.Heard);
    }

    [Theory]
    [InlineData(true, "Finish True True 0")]
    [InlineData(false, "Finish False False 0")]
    public void ALevelAlsoEndsWhenAScriptTakesTheLastOneAway(bool isEnemy, string told)
    {
        var player = host.Play();
        // Destroyed without ChangeState or Die, so nothing reports the loss and the game has to
        // notice by itself that a side is empty.
        foreach (var one in isEnemy ? Controller.Enemies.Cast<Component>().ToArray() : [.. Controller.GetAllSodier()]) one.Object.Destroy();
        player.Seconds(1.5f);
        Assert.Equal([told], host.Heard);
    }

    /// <summary>Through both gates, but along the hedge, where the band in the middle does not hear them. The way down to it is free.</summary>
    [Fact]
    public void WhomTheArmyHasPassedComesWhenTheCastleHasFallen()
    {
        var player = host.Play(3);
        CastlePage.Mow(player, [new(360, 210), new(150, 400), new(150, 470), new(570, 730), new(570, 800), new(640, 960), new(640, 1200), new(150, 1470),
            new(150, 1540), new(360, 1900), new(360, 1130)]);
        Assert.True(Controller.IsWon, $"{Controller.GetAllSodier().Count} against {Controller.Enemies.Count}");
    }

    private static GrassEntity Field(GamePlayer player) => player.Find<GrassEntity>();
}
