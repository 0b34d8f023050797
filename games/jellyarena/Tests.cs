/*
 * Plays matches in a test host and checks who eats whom, how a match ends, how a score is spread
 * and where the map lets a role go. Most tests call Begin, which plays up to the battle and then
 * clears the table, so that only the scores and places set by the test decide. They then change
 * the match directly, let some seconds pass and compare what the host has heard. The map test
 * needs no host and works on a map of its own.
 */
using Client.Games;
using JellyArena;

namespace Tests.Games;

/// <summary>
/// xUnit runs the tests of one collection one after another, which matters because they share
/// JellyArenaEnter.Instance.
/// </summary>
[Collection("client")]
public class JellyArenaTests
{
    /// <summary>
    /// The score is divided evenly, and what is left over goes to the front: 11 over a head and 4
    /// cells is 2 each, and the head gets the spare one. In the last case only 15 parts remain of
    /// the 51, none of them below 2.
    /// </summary>
    [Theory]
    [InlineData(7, 2, "3 2 2")]
    [InlineData(10, 4, "2 2 2 2 2")]
    [InlineData(11, 4, "3 2 2 2 2")]
    [InlineData(40, 50, "3 3 3 3 3 3 3 3 3 3 2 2 2 2 2")]
    public void TheScoreIsSpreadOverHeadAndTail(int score, int cells, string expected)
    {
        using var host = new TestHost(JellyArenaEnter.Instance);
        var (_, match, rival) = Begin(host, 1, 1);
        // Direct calls into the match need its world to be the current one.
        using (match.World.Use())
        {
            for (var i = 0; i < cells; i++) rival.AddCell(rival.Place, 1);
            rival.SetScore(score);
        }

        Assert.Equal(expected, string.Join(' ', rival.CellList.Select(cell => cell.Score).Prepend(rival.HeadScore)));
    }

    [Theory]
    [InlineData(5, 4, true)]
    [InlineData(5, 5, true)]
    [InlineData(5, 6, false)]
    public void WhoeverIsLargerEatsTheOtherAndATieIsForThePlayer(int mine, int his, bool isMine)
    {
        using var host = new TestHost(JellyArenaEnter.Instance);
        var (player, match, rival) = Begin(host, mine, his);
        var me = match.mPlayer!;
        // Near enough for the heads to meet without anybody crawling.
        rival.Place = me.Place + new Vector2(0, 2);
        // With the truce still running, Meet would skip the cases in which the player loses.
        match.Truce = 0;
        player.Seconds(3);
        Assert.Equal((isMine, !isMine), (me.IsAlive, rival.IsAlive));
        // A catch by the player ends nothing, because other rivals are still there. His loss is
        // reported after FailTime, which the three seconds cover.
        Assert.Equal(isMine ? [] : ["Finish False 51"], host.Heard);
        // Neither has a tail, so the head carries the whole score and the eater ends with the sum.
        Assert.Equal((1, mine + his), isMine ? (me.EatNum, me.TotalScore) : (rival.EatNum, rival.TotalScore));
    }

    [Theory]
    [InlineData(20, 20, true)]
    [InlineData(20, 21, false)]
    public void WhenTimeIsOverTheLargestOneHasWon(int mine, int his, bool hasWon)
    {
        using var host = new TestHost(JellyArenaEnter.Instance);
        var (player, match, rival) = Begin(host, mine, his);
        using (match.World.Use())
        {
            // Sugar is already on its way to the loser when time runs out; if it still counted, 20
            // to 20 could tip over afterwards. Begin has cleared the table, so new sugar is laid
            // first.
            RoleBehaviour loser = hasWon ? rival : match.mPlayer!;
            match.CheckEmptyDropNum();
            match.EmptyDrops[0].Transform.Position = new(loser.Place.X + 1, 0, loser.Place.Y);
            match.EmptyDrops[0].StartAttract(loser, loser.Transform);
            match.OnTimeOut();
        }

        player.Seconds(3);
        Assert.Equal([$"Finish {hasWon} 51"], host.Heard);
        // What he still pulls in does not make him the larger one.
        Assert.Equal((mine, his), (match.mPlayer!.TotalScore, rival.TotalScore));
    }

    [Fact]
    public void RivalsWhomAScriptTakesAwayAreBeaten()
    {
        using var host = new TestHost(JellyArenaEnter.Instance);
        var (player, match, _) = Begin(host, 1, 9);
        // Destroying them goes past TriggerEaten, so OnUpdate has to notice by itself that they
        // are gone. The player wins although a rival had 9 against his 1.
        foreach (var rival in match.Roles.Skip(1)) rival.Object.Destroy();
        player.Seconds(3);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoeverGaveUpAtTheLastMomentMayTryAgain()
    {
        using var host = new TestHost(JellyArenaEnter.Instance);
        var (_, match, _) = Begin(host, 9, 1);
        // At 9 to 1 this is a victory, but no time passes, so the failure from the host arrives
        // while the victory is still being shown.
        using (match.World.Use()) match.OnTimeOut();
        host.Game.Fail();
        host.Game.Reset();
        Assert.Equal(Kesh.GAME_STATE.LOADING, host.Game.State());
    }

    [Fact]
    public void NobodyLeavesTheTableOrCrawlsThroughWhatStandsOnIt()
    {
        var map = new SceneObject("Map").Add<MapBehaviour>();
        // Two round zones, joined by a bridge 4 wide, with a round block of radius 2 standing in
        // the first.
        map.mEmptyZoneArr = [new() { radius = 10 }, new() { pos = new(0, 0, 30), radius = 5 }];
        map.bridges.Add(new() { From = Vector2.Zero, To = new(0, 30), Width = 4 });
        map.blocks.Add(new() { Middle = new(5, 0), Round = 2 });
        // The margin of 1 is taken off each edge: 10 - 1 gives -9 on the rim, half the bridge less
        // 1 gives 1, 30 + 5 - 1 gives 34, and before the block 5 - 2 - 1 gives 2.
        Assert.Equal(new(-9, 0), map.Keep(new(-20, 0), 1));
        Assert.Equal(new(1, 18), map.Keep(new(6, 18), 1));
        Assert.Equal(new(0, 34), map.Keep(new(0, 50), 1));
        Assert.Equal(new(2, 0), map.Keep(new(4, 0), 1));
    }

    /// <summary>Nobody steers, there is nothing to eat, and all but one rival are as small as can be.</summary>
    private static (GamePlayer Player, WorldManager Match, RoleBehaviour Rival) Begin(TestHost host, int mine, int his)
    {
        var player = host.Play();
        var match = player.Find<WorldManager>();
        player.Seconds(2);
        player.Press(new Vector2(360, 230));
        player.Until(() => match.CurGameState == EGameState.Battle, what: "the start");
        using (match.World.Use())
        {
            // Walks a copy, because removing a drop changes the list behind EmptyDrops.
            foreach (var drop in match.EmptyDrops.ToArray()) match.RemoveEmptyDrop(drop);
            foreach (var (i, role) in match.Roles.Index())
            {
                role.StopBattle();
                // Puts them in a row 8 apart, the player at -16 and the rival at -8, so that
                // nobody touches anybody until the test wants it.
                role.Place = new(8 * i - 16, 0);
                while (role.CellList.Count > 0) role.DropCell(role.CellList[0]);
                role.SetScore(i == 0 ? mine : i == 1 ? his : 1);
            }
        }

        return (player, match, match.Roles[1]);
    }
}
