using Client.Games;
using ZizuVere;

namespace Tests.Games;

[Collection("client")]
public class SnowballTests
{
    [Fact]
    public void SnowBuildsAWayAndWhatIsBuiltStays()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var player = host.Play();
        var race = player.Find<GameManagerZizuVere>();
        var (me, gap) = (race.player, race.course[1]);
        var way = gap.WayOf(me)!;
        // Half of what it needs.
        me.CollectNum = way.needNum / 2;
        me.Transform.Position = new(way.Transform.Position.X, me.Transform.Position.Y, gap.From - 0.5f);
        Run(player, () => me.CollectNum <= 0);
        player.Seconds(0.5f);
        Assert.Equal(way.needNum / 2, way.CurrentRemainNum, 0.4f);
        Assert.InRange(me.Place.Y, gap.From + way.thisItemLenth * 0.4f, gap.From + way.thisItemLenth * 0.6f);
        me.CollectNum = 10;
        Run(player, () => me.Stretch.IsField);
        Assert.True(way.IsDone);
        // The last block closes the way, even if it is not quite full.
        Assert.InRange(me.CollectNum, 10 - way.needNum / 2 - 0.2f, 7);
    }

    [Theory]
    [InlineData(6, 3, true)]
    [InlineData(3, 6, false)]
    public void TheBiggerBallKnocksTheOtherOver(float mine, float his, bool isHeDown)
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var player = host.Play();
        var race = player.Find<GameManagerZizuVere>();
        var (me, rival) = (race.player, race.enemyCon[0]);
        player.Press(new Vector2(360, 900));
        (me.CollectNum, rival.CollectNum) = (mine, his);
        rival.Transform.Position = me.snowball.Position with { Y = me.Transform.Position.Y };
        player.Until(() => me.IsDown || rival.IsDown, 3);
        Assert.Equal((!isHeDown, isHeDown), (me.IsDown, rival.IsDown));
        Assert.Equal(0, (isHeDown ? rival.CollectNum : me.CollectNum), 0.1f);
    }

    [Fact]
    public void OnlyTheFirstAtTheFlagCounts()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var player = host.Play();
        var race = player.Find<GameManagerZizuVere>();
        player.Press(new Vector2(360, 900));
        race.enemyCon[0].Transform.Position = new(0, 0, race.Finish);
        player.Seconds(0.1f);
        race.player.Transform.Position = new(0, 0, race.Finish);
        player.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void NobodyRunsBeforeTheFirstTouch()
    {
        using var host = new TestHost(ZizuVereEnter.Instance);
        var player = host.Play();
        var rival = player.Find<GameManagerZizuVere>().enemyCon[0];
        var place = rival.Place;
        player.Seconds(2);
        Assert.Equal(place, rival.Place);
        player.Press(new Vector2(360, 900));
        player.Seconds(1);
        Assert.NotEqual(place, rival.Place);
    }

    private static void Run(GamePlayer player, Func<bool> until)
    {
        var pull = 0;
        player.Follow(() => new(360, 900 + Math.Min(60, pull++ * 5)), until, 8);
    }
}
