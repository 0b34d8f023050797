/*
 * Plays levels of the race in a host and checks its rules: how snow becomes a way, who is knocked
 * over, where rivals go, whom a bus carries and when the race ends. Start opens a level and gives
 * the first touch, without which nobody runs. Put then sets a racer down on the course, and Run or
 * Until let time pass until something has happened. In the course of these levels, places 0, 2 and
 * 4 are fields, and 1 and 3 lie between them.
 */
using Client.Games;
using ZizuVere;

namespace Tests.Games;

/// <summary>
/// The race is reached through static instances, and classes of one xunit collection do not run
/// side by side.
/// </summary>
[Collection("client")]
public class SnowballTests
{
    /// <summary>
    /// The first touch lands here, and later pulls are measured from it.
    /// </summary>
    private static readonly Vector2 Finger = new(360, 900);

    [Fact]
    public void SnowBuildsAWayAndWhatIsBuiltStays()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host, 4);
        var way = race.course[1].WayOf(me)!;
        // Half of the need, so the snow runs out in the middle of the way.
        me.CollectNum = way.needNum / 2;
        Put(me, way.Transform.Position.X, race.course[1].From - 0.6f);
        Run(player, 1, () => me.CollectNum <= 0);
        // Half a second more of pulling ahead must not bring her further without snow.
        Run(player, 1, () => false, 0.5f);
        Assert.Equal(PlayerState.shangPo, me.state);
        // CurrentRemainNum counts down from needNum, so half given leaves half to give.
        Assert.Equal(way.needNum / 2, way.CurrentRemainNum, 0.2f);
        Assert.Equal(way.BuiltLength, me.moveItemLenth, 0.3f);

        // Whoever turns back on a slope slides down, twice as fast as she runs.
        var before = me.Place.Y;
        Run(player, -1, () => false, 0.5f);
        // Twice her speed for half a second is one Speed of distance; the range leaves room for
        // the turn.
        Assert.InRange(before - me.Place.Y, me.Speed * 0.7f, me.Speed * 1.1f);
        Run(player, -1, () => me.state is PlayerState.run);
        // Sliding down takes nothing back from the way.
        Assert.Equal(way.needNum / 2, way.CurrentRemainNum, 0.2f);
    }

    [Fact]
    public void ALevelThatWasHiddenForAMomentLeavesEverybodyTheSnow()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host);
        me.CollectNum = 6;
        // First hidden, then shown again, with time passing in both.
        foreach (var isShown in new[] { false, true })
        {
            host.Game.gameObj!.SetActive(isShown);
            player.Seconds(0.1f);
        }

        Assert.Equal(6, me.CollectNum);
    }

    /// <summary>A step of growth seldom ends at exactly as much as it can hold.</summary>
    [Fact]
    public void AFullBallGrowsNoMore()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, _, me) = Start(host);
        // So little is missing that a step of growth goes past the limit; the count must then be
        // exactly the limit, without tolerance.
        me.CollectNum = me.maxCollectNum - 0.0105f;
        Run(player, 1, () => false, 0.5f);
        Assert.Equal(me.maxCollectNum, me.CollectNum);
    }

    [Fact]
    public void AWayHoldsAllOthersBack()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host);
        var own = race.course[1].Ways[0];
        var his = race.course[1].Ways[1];
        me.CollectNum = 10;
        Put(me, his.Transform.Position.X, race.course[1].From - 0.6f);
        Run(player, 1, () => false, 1);
        // She stands still before it, and none of her 10 has gone into it.
        Assert.Equal((PlayerState.stop, his.needNum), (me.state, his.CurrentRemainNum));
        Assert.True(me.Place.Y < race.course[1].From);
        // She has to turn back and run again before she is set down at her own way.
        Run(player, -1, () => me.state == PlayerState.run, 1);
        Put(me, own.Transform.Position.X, race.course[1].From - 0.6f);
        Run(player, 1, () => me.Stretch == race.course[2]);
        Assert.True(own.IsDone);
    }

    [Theory]
    [InlineData(6, 3, true)]
    [InlineData(3, 6, false)]
    public void TheBiggerBallKnocksTheOtherOver(float mine, float his, bool isHeDown)
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host);
        var rival = race.enemyCon[0];
        // Nobody is hit in the first moments.
        rival.Enabled = false;
        player.Until(() => race.GameTime > 3);
        rival.Enabled = true;
        me.CollectNum = mine;
        // SnowBall compares the scale of the balls, so this also checks that the scale follows the
        // count.
        rival.CollectNum = his;
        Put(rival, me.snowball.Position.X, me.snowball.Position.Z);
        player.Until(() => me.state == PlayerState.beHitDown || rival.state == EnemyState.beHitDown, 3);
        // Exactly one of the two may be down.
        Assert.Equal((!isHeDown, isHeDown), (me.state == PlayerState.beHitDown, rival.state == EnemyState.beHitDown));
        // Whoever falls loses all the snow.
        Assert.Equal(0, isHeDown ? rival.CollectNum : me.CollectNum);
        player.Until(() => me.state != PlayerState.beHitDown && rival.state != EnemyState.beHitDown, 3);
    }

    [Fact]
    public void WhoeverIsHiddenInAFallIsUpWhenHeIsBack()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, _) = Start(host);
        var rival = race.enemyCon[0];
        // SnowBall passes true when the player has a part in the hit; here she has none.
        rival.BeHit(false);
        player.Seconds(0.3f);
        // The end of a hit is told by the motion of the figure, which is cut off when the figure
        // is hidden, so the rival must get up without it.
        rival.Object.SetActive(false);
        player.Seconds(0.3f);
        rival.Object.SetActive(true);
        player.Until(() => rival.state == EnemyState.run, 1);
    }

    [Fact]
    public void WhoeverIsHitAsHeGetsUpGetsUpAgain()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, _) = Start(host);
        var rival = race.enemyCon[0];
        // The second hit comes as soon as the rival counts as running, when the motion of getting
        // up may still be under way.
        for (var i = 0; i < 2; i++)
        {
            rival.BeHit(false);
            Assert.Equal(EnemyState.beHitDown, rival.state);
            player.Until(() => rival.state == EnemyState.run, 5);
        }
    }

    /// <summary>Who is knocked over again and again never gets to the flag, and the race would have no end.</summary>
    [Fact]
    public void AFullBallThatJustLiesThereHoldsNobodyUpForEver()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host, 3);
        // From here on she does not move; only the rivals can end the race, and they have to pass
        // her.
        Put(me, 0, race.course[0].Middle);
        me.CollectNum = me.maxCollectNum;
        player.Until(() => host.Heard.Count > 0, 120);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void RivalsGoToTheirOwnWayWhenTheyHaveEnough()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, _) = Start(host, 2);
        var rival = race.enemyCon[0];
        Assert.Equal(2, rival.giveItemPoint.Count);
        // The points are in the order of the course, because giveItemIndex goes through them one
        // by one.
        Assert.True(rival.giveItemPoint[0].Z < rival.giveItemPoint[1].Z);
        // thisTimeCollectNum is how much the rival wants before it leaves the field.
        player.Until(() => rival.CollectNum > rival.thisTimeCollectNum, 20);
        player.Until(() => rival.state == EnemyState.shangPo, 5);
        Assert.Equal(rival.color, rival.item!.itemColor);
        // The index moves on only when the first way is behind the rival.
        player.Until(() => rival.giveItemIndex == 1, 60);
    }

    [Fact]
    public void ARivalWhoSlidesBackGoesToTheSameWayOnceMore()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, _) = Start(host, 2);
        var rival = race.enemyCon[0];
        // Beyond the first way and then before it again, as after a slide, with time at each place
        // for the rival to notice.
        foreach (var field in new[] { 2, 0 })
        {
            Put(rival, 0, race.course[field].Middle);
            player.Seconds(0.2f);
        }

        rival.CollectNum = 10;
        player.Until(() => rival.state == EnemyState.shangPo, 5);
        // It must choose by where it stands now, not by how far it once was.
        Assert.Equal(race.course[1].WayOf(rival), rival.item);
    }

    [Fact]
    public void ABusTakesOneAndOnlyOnce()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host, 5);
        var bus = race.course[3].Rides[0];
        // A ride may change the parent, and it has to be the old one again afterwards.
        var home = me.Transform.Parent;
        Put(me, bus.Transform.Position.X, bus.Transform.Position.Z);
        player.Until(() => bus.Rider == me, 1);
        // He comes while she is riding, and must be left behind on field 2.
        Put(race.enemyCon[0], bus.Transform.Position.X, bus.Transform.Position.Z);
        player.Until(() => !me.IsInJiGuan, 5);
        Assert.Equal((race.course[4], home), (me.Stretch, me.Transform.Parent));
        Assert.Equal(race.course[2], race.enemyCon[0].Stretch);
        player.Seconds(0.1f);
        Assert.True(bus.IsDestroyed);
    }

    [Fact]
    public void OnlyTheFirstAtTheFlagCounts()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, race, me) = Start(host);
        var flag = player.Find<EndTriggerGameOver>().Transform.Position;
        Put(race.enemyCon[0], 2, flag.Z);
        player.Seconds(0.1f);
        Put(me, 0, flag.Z);
        // Long enough for a second result to be heard, if her arrival gave one.
        player.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void NobodyRunsBeforeTheFirstTouch()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        // Not through Start, which would already touch.
        var player = host.Play();
        var race = player.Find<GameManagerZizuVere>();
        var rival = race.enemyCon[0];
        var place = rival.Place;
        player.Seconds(2);
        // Compared exactly: not even a small step is allowed, and the time of the race stands at
        // 0.
        Assert.Equal((place, 0), (rival.Place, race.GameTime));
        player.Press(Finger);
        player.Seconds(1);
        Assert.NotEqual(place, rival.Place);
    }

    /// <summary>A mouse may go there without leaving its row of dots.</summary>
    [Fact]
    public void WhoeverIsPulledStraightAsideRunsThere()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var (player, _, me) = Start(host);
        var place = me.Place;
        var pull = 0;
        // The finger goes 0, 10, 20 and so on up to 90 to the side, with nothing up or down.
        player.Follow(() => Finger + new Vector2(Math.Min(90, pull++ * 10), 0), () => me.Place.X > place.X + 1, 2);
    }

    private static (GamePlayer Player, GameManagerZizuVere Race, PlayerControl Me) Start(TestHost host, int level = 1)
    {
        var player = host.Play(level);
        player.Press(Finger);
        var race = player.Find<GameManagerZizuVere>();
        return (player, race, race.player);
    }

    /// <summary>
    /// The height comes from the stretch at z, so a racer set down on a slope is on it and not
    /// under it. It needs a running race.
    /// </summary>
    private static void Put(Racer racer, float x, float z) => racer.Transform.Position = new(x, GameManagerZizuVere.Instance!.At(z).HeightAt(z), z);

    /// <summary>Ahead, or back.</summary>
    private static void Run(GamePlayer player, int way, Func<bool> until, float seconds = 8)
    {
        // The pull grows by 10 with each call up to 60, the sign of way giving the direction.
        var pull = 0;
        var end = player.World.Clock.Time + seconds;
        // Ends quietly when the time is over, one second before the limit given to Follow. So a
        // test that needs the condition has to check it afterwards.
        player.Follow(() => Finger + new Vector2(0, way * Math.Min(60, pull++ * 10)), () => until() || player.World.Clock.Time >= end, seconds + 1);
    }
}
