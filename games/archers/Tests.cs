/*
 * Checks how an archers' match is won and lost, how bands fight, and how shoes come back, by
 * running the game inside a TestHost. Four of the five tests start with Begin, which waits for the
 * battle and cuts the field down to the player and one rival with bands of known size. A test then
 * forces one event, lets stage time pass, and compares crowns, strengths and the lines in
 * host.Heard. Direct changes to a match mostly happen inside match.World.Use(), which must be open
 * around them.
 */
using Client.Games;
using RingArena;

namespace Tests.Games;

[Collection("client")]
public class ArchersTests
{
    [Theory]
    [InlineData(5, 6, false)]
    [InlineData(6, 6, true)]
    [InlineData(7, 6, true)]
    public void TheCrownIsForTheLargestBandAndATieIsForThePlayer(int mine, int his, bool isMine)
    {
        using var host = new TestHost(RingArenaEnter.Instance);
        var (_, match, rival) = Begin(host, mine, his);
        using (match.World.Use()) match.GameTimeOut();
        Assert.Equal((isMine, !isMine), (match.mPlayerRobot.isFirst, rival.isFirst));
        // The report is read only after the stage has run on for three seconds, since GameTimeOut
        // alone does not yet bring it to the host.
        host.Stage.Seconds(3);
        Assert.Equal([$"Finish {isMine} 51"], host.Heard);
    }

    /// <summary>One still sees it, and the host has not heard of it yet.</summary>
    [Fact]
    public void NobodyLosesAWonMatchByTheButtonThatBeginsAgain()
    {
        using var host = new TestHost(RingArenaEnter.Instance);
        var (player, match, _) = Begin(host, 3, 2);
        // The button's place is looked up before time runs out, so that the press follows
        // GameTimeOut with no stage time between them. The single line expected below also rules
        // out a second report.
        var again = player.PointOf(player.Find("Again"));
        using (match.World.Use()) match.GameTimeOut();
        player.Press(again);
        host.Stage.Seconds(3);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void BandsThatMeetTradeOneForOneAndLeaveBoxes()
    {
        using var host = new TestHost(RingArenaEnter.Instance);
        var (player, match, rival) = Begin(host, 6, 2);
        rival.Transform.Position = match.mPlayerRobot.Transform.Position + new Vector3(0, 0, 2.6f);
        // Slots are offsets from the leader, so each archer is set anew around the rival's new
        // place.
        foreach (var ally in rival.mAllyList) ally.Place = rival.Place + ally.Slot;
        player.Until(() => match.Crates.Count == 2, 5, "a box for each of his archers");
        // Two fall on each side: 6 - 2 leaves 4, and the rival, with nobody left, is off the list.
        Assert.Equal((4, false), (match.mPlayerRobot.Strength, match.Robots.Contains(rival)));
        Assert.Empty(host.Heard);
    }

    /// <summary>Also when the last rival falls with him, whoever of them is taken off the field first.</summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(1, true)]
    [InlineData(1, false)]
    public void WhoeverLosesHisLastArcherHasLost(int his, bool isRivalFirst)
    {
        using var host = new TestHost(RingArenaEnter.Instance);
        var (player, match, rival) = Begin(host, 1, his);
        var me = match.mPlayerRobot;
        using (match.World.Use()) match.SendArrow(isRivalFirst ? rival : me, isRivalFirst ? me : rival);
        Assert.False(host.Game.IsWon);
        player.Seconds(3);
        // The rival loses one archer in each case, 3 to 2 or 1 to 0, yet even 1 against 1 counts
        // as lost.
        Assert.Equal(his - 1, rival.Strength);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void NewShoesComeAlsoWhenWhoeverWoreTheLastOnesIsGone()
    {
        using var host = new TestHost(RingArenaEnter.Instance);
        var player = host.Play();
        var match = player.Find<GameMgr>();
        player.Until(() => match.Buff != null, 60, "shoes");
        using (match.World.Use())
        {
            var rival = match.Robots[^1];
            // The shoes are laid at the rival's own place, so that he gets them and can be removed
            // as their last wearer.
            match.Buff!.Position = new(rival.Place.X, 0.9f, rival.Place.Y);
            player.Until(() => match.Buff == null, 1, "somebody in shoes");
            match.RemoveRobot(rival);
        }

        player.Until(() => match.Buff != null, GlobalConfig.GetBuffTime() + GlobalConfig.GetBuffAppearTime() + 1, "new shoes");
    }

    /// <summary>One rival, nobody else, and both bands as large as asked for.</summary>
    private static (GamePlayer Player, GameMgr Match, RobotBehaviour Rival) Begin(TestHost host, int mine, int his)
    {
        var player = host.Play();
        var match = player.Find<GameMgr>();
        player.Until(() => match.CurGameState == EGameState.Battle, what: "the start");
        using (match.World.Use())
        {
            while (match.Robots.Count > 2) match.RemoveRobot(match.Robots[^1]);
            match.FreeAllies.Clear();
            var rival = match.Robots[1];
            // Nobody steers him.
            rival.Get<EnemyBehaviour>()!.Enabled = false;
            foreach (var (band, count) in new[] { (match.mPlayerRobot, mine), (rival, his) })
            {
                while (band.Strength > count) band.RemoveAlly(band.mAllyList[^1]);
                // At most one of the two loops runs for a band. A newcomer is started at the
                // band's place before he joins it.
                while (band.Strength < count)
                {
                    var ally = new AllyBehaviour(match);
                    ally.GameStart(band.Place);
                    band.AddAlly(ally);
                }
            }

            return (player, match, rival);
        }
    }
}
