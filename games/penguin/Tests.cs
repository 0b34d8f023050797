using PenguinTrail;

namespace Tests.Games;

[Collection("client")]
public class PenguinTests
{
    /// <summary>What is too long goes at its beginning.</summary>
    [Fact]
    public void ATrackFollowsTheFingerLikeASnake()
    {
        using var host = new TestHost(PenguinTrailEnter.Instance);
        var player = host.Play(1);
        var line = player.Find<LinePainter>();
        for (var x = 0f; x <= 25; x += 0.25f) line.AddTouchPos(new(x, 3, 0));
        var points = line.Get<LineRenderer>()!.Points;
        Assert.Equal((5, 25), (points[0].X, points[^1].X));
        Assert.Equal(points.Count, line.Get<EdgeCollider2D>()!.Points.Count);
    }

    /// <summary>He is back at the start, the cactuses are where they were, and he can still reach the flag.</summary>
    [Fact]
    public void AResetBeginsTheSameLevelAnew()
    {
        using var host = new TestHost(PenguinTrailEnter.Instance);
        var player = host.Play(3);
        var before = Cactuses();
        player.Drag(0.5f, new Vector2(300, 600), new Vector2(500, 600));
        Assert.Equal(EBattleState.Battling, player.Find<LevelEnter>().BattleState);
        PenguinTrailEnter.Instance.Reset();
        player.Seconds(0.2f);
        Assert.Equal((EBattleState.Ready, 0), (player.Find<LevelEnter>().BattleState, player.Find<Ball>().Transform.Position.X));
        Assert.Equal(before, Cactuses());
        Assert.Empty(host.Heard);

        Vector3[] Cactuses() => [.. player.World.FindAll<Obstacle>().Select(cactus => cactus.Transform.Position)];
    }

    /// <summary>A table with fewer numbers than bands, and one that leaves all of them out.</summary>
    [Fact]
    public void ListsOfATableEndInNothing()
    {
        var row = new LevelStaticItem { m_xAxisZoneText = "30#180", m_yAxisZoneText = "2,8#9,15#1,2", m_obstacleNumText = "3" };
        Assert.Equal((30, 180, 0), (row.GetXAxisZone(0), row.GetXAxisZone(1), row.GetXAxisZone(2)));
        Assert.Equal((3, "9,15", 3, 0), (row.GetYAxisZoneCount(), row.GetYAxisZone(1), row.GetObstacleNum(0), row.GetObstacleNum(1)));
        Assert.Equal(0, new LevelStaticItem().GetYAxisZoneCount());
    }

    /// <summary>Both before and while he rolls, a stroke that ends leaves its line until the next one has begun.</summary>
    [Fact]
    public void ALineStaysUntilTheNextOneIsThere()
    {
        using var host = new TestHost(PenguinTrailEnter.Instance);
        var player = host.Play(1);
        player.Drag(0.3f, new Vector2(300, 500), new Vector2(680, 560));
        player.Seconds(0.1f);
        Assert.Equal(2, player.World.FindAll<LinePainter>().Count());
        var first = player.World.FindAll<LinePainter>().First(line => !line.enabledDrawing);
        player.Drag(0.4f, new Vector2(300, 700), new Vector2(680, 700));
        Assert.True(first.IsDestroyed);
    }

    /// <summary>The host may pause in the middle of a stroke, and begin again from there.</summary>
    [Fact]
    public void AResetInTheMiddleOfAStrokeLeavesOneLineAndSilence()
    {
        using var host = new TestHost(PenguinTrailEnter.Instance);
        var player = host.Play(1);
        var screen = host.World.Device.Worlds;
        screen.PointerDown(new(300, 600));
        player.Seconds(0.3f);
        PenguinTrailEnter.Instance.Pause();
        screen.PointerUp(new(300, 600));
        player.Seconds(0.1f);
        PenguinTrailEnter.Instance.Reset();
        player.Seconds(0.2f);
        Assert.Single(player.World.FindAll<LinePainter>());
        Assert.False(player.Find<Ball>().hum.IsPlaying);
    }
}
