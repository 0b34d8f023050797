using Client.Games;
using Kesh;
using Kit;
using StrokeBridge;

namespace Tests.Games;

[Collection("client")]
public class BridgeTests
{
    /// <summary>Too low, too high, a little of both, and from right to left; the road may miss the ground by less than a step.</summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(0.25f, 0.25f, true)]
    [InlineData(-0.2f, 0, true)]
    [InlineData(-0.5f, -0.5f, false)]
    [InlineData(0.7f, 0.7f, false)]
    public void TheRoadMustBeLevel(float left, float right, bool wins)
    {
        using var host = new TestHost(StrokeBridgeEnter.Instance);
        var player = host.Play(1);
        var answer = player.Find<StrokeBridgeScene>().answer;
        BridgePage.Cut(player, answer.X + left, answer.Y + right);
        player.Until(() => host.Heard.Count > 0, 14, "the end");
        Assert.Equal($"Finish {wins} 51", host.Heard[0]);
        // She stays beside her lamb, not before it.
        player.Seconds(2);
        Assert.InRange(player.Find<SheepMgr>().Transform.Position.X, -5, player.Find<SheepDesMgr>().Transform.Position.X - 1);
    }

    /// <summary>Beside the earth, straight down, from rock to rock: one may try again, and from right to left is as good.</summary>
    [Fact]
    public void ALineThatCutsNothingCostsNothing()
    {
        using var host = new TestHost(StrokeBridgeEnter.Instance);
        var player = host.Play(6);
        var block = player.Find<Clod>();
        foreach (var (from, to) in new[] { (new Vector2(-1.8f, 4), new Vector2(1.8f, 4)), (new(0, 4), new(0, -2)), (new(-3, 1.7f), new(3, 1.7f)) })
        {
            Draw(from, to);
            Assert.True(block.Object.IsActive);
        }

        Draw(new(1.8f, 1.7f), new(-1.8f, 1.7f));
        Assert.False(block.Object.IsActive);
        player.Until(() => host.Heard.Count > 0, 14, "the end");
        Assert.Equal("Finish True 51", host.Heard[0]);

        void Draw(Vector2 from, Vector2 to) => player.Drag(0.3f, player.PointOf(new Vector3(from, 0)), player.PointOf(new Vector3(to, 0)));
    }

    [Fact]
    public void AResetHangsTheEarthUpAgain()
    {
        using var host = new TestHost(StrokeBridgeEnter.Instance);
        var player = host.Play(5);
        var answer = player.Find<StrokeBridgeScene>().answer;
        var home = player.Find<SheepMgr>().Transform.Position;
        BridgePage.Cut(player, 0.5f, 0.5f);
        player.Seconds(0.8f);
        Assert.NotNull(player.World.Find<Thud>());
        StrokeBridgeEnter.Instance.Reset();
        player.Seconds(1);
        Assert.Null(player.World.Find<Thud>());
        Assert.Equal(home.X, player.Find<SheepMgr>().Transform.Position.X);
        Assert.Empty(host.Heard);
        BridgePage.Cut(player, answer.X, answer.Y);
        player.Until(() => host.Heard.Count > 0, 14, "the end");
        Assert.Equal("Finish True 51", host.Heard[0]);
    }

    /// <summary>It is told once, when the sheep is over both, with the seconds of both; whoever tries the level again begins with the first.</summary>
    [Fact]
    public void SomeLevelsHaveASecondHole()
    {
        using var host = new TestHost(StrokeBridgeEnter.Instance);
        var player = host.Play(8);
        for (var hole = 1; hole <= 2; hole++)
        {
            Assert.Empty(host.Heard);
            var scene = player.Find<StrokeBridgeScene>();
            Assert.Equal(hole == 1, scene.hasMore);
            BridgePage.Cut(player, scene.answer.X, scene.answer.Y);
            player.Until(() => host.Heard.Count > 0 || StrokeBridgeEnter.Instance.State() == GAME_STATE.LOADING, 14, "the other side");
            host.Deliver();
            host.Stage.Frames(40);
        }

        Assert.Equal(["Finish True 51"], host.Heard);
        Assert.True(StrokeBridgeEnter.Instance.Played > StrokeBridgeEnter.Instance.World!.Clock.Time + 1);
        Assert.True(host.Play(8).Find<StrokeBridgeScene>().hasMore);
    }

    /// <summary>A comb that is cut through its teeth: its back, and each tooth by itself with its own outline.</summary>
    [Fact]
    public void WhatHangsTogetherIsOnePiece()
    {
        var comb = FlatMeshes.Fill([new(0, 3), new(0, 0), new(1, 0), new(1, 2), new(2, 2), new(2, 0), new(3, 0), new(3, 3)], 0);
        Assert.True(MeshCutter.Cut(comb, new(Vector3.UnitY, -1), out var above, out var below));
        Assert.Equal([5], FlatMeshes.Parts(above).Select(part => Area(FlatMeshes.Outline(part))));
        Assert.Equal([(1, 0), (1, 2)], FlatMeshes.Parts(below).Select(FlatMeshes.Outline).Select(outline => (Area(outline), outline.Min(point => point.X)))
            .Order());

        static float Area(List<Vector2> outline) =>
            MathF.Round(outline.Select((point, i) => (point, next: outline[(i + 1) % outline.Count]))
                .Sum(edge => edge.point.X * edge.next.Y - edge.point.Y * edge.next.X) / 2, 3);
    }
}
