using Kesh;

namespace Tests.Games;

/// <summary>What every game gets from its base, tried with the smallest game there can be.</summary>
[Collection("client")]
public class EntryTests
{
    private sealed class Ball : Component
    {
        protected override void OnUpdate() => Transform.Position += Vector3.UnitX;
    }

    private sealed class BallGame : GameEntry
    {
        protected override string[] AssetsOf(int level) => [$"ball/{level}"];

        public void Success() => End(true);
    }

    /// <summary>A host that notes what it hears, and delivers assets when told to.</summary>
    private sealed class Host : IDisposable
    {
        private readonly List<Action<EngineObject?>> asked = [];

        public Host() => Stage = new(World, () => World.Device.Worlds.Step(Stage.FrameTime));

        public World World { get; } = new();
        public Stage Stage { get; }
        public BallGame Game { get; } = new();
        public List<string> Heard { get; } = [];
        public Action<string>? Answer { get; set; }

        public void Open(int level = 1)
        {
            if (World.Device.Worlds.Count == 0) World.Device.Worlds.Add(World);
            using (World.Use()) Game.Open(level, (_, done) => asked.Add(done), Hear);
        }

        public void Deliver(EngineObject? asset = null)
        {
            var waiting = asked.ToArray();
            asked.Clear();
            foreach (var done in waiting) done(asset);
        }

        public void Dispose() => Stage.Dispose();

        private void Hear(string message, object[]? values)
        {
            Heard.Add(values is null ? message : $"{message} {string.Join(' ', values)}");
            Answer?.Invoke(message);
        }
    }

    private static SceneObject Level() => new("Level", typeof(Ball));

    [Fact]
    public void AGameLivesInAWorldOfItsOwnUntilItIsClosed()
    {
        using var host = new Host();
        host.Open();
        Assert.Equal(GAME_STATE.LOADING, host.Game.State());
        host.Deliver(Level());
        Assert.Equal(GAME_STATE.PLAYING, host.Game.State());
        host.Stage.Frames(3);
        Assert.Equal(3, host.Game.gameObj!.Transform.Position.X);
        Assert.Empty(host.World.Roots);
        var world = host.Game.World!;
        host.Game.Close();
        Assert.True(world.IsClosed);
        host.Stage.Frames();
        Assert.Equal(1, host.World.Device.Worlds.Count);
        Assert.Equal(["Close"], host.Heard);
    }

    [Fact]
    public void WhatArrivesAfterTheGameWasClosedOrReopenedIsDropped()
    {
        using var host = new Host();
        host.Open();
        host.Game.Close();
        host.Deliver(Level());
        Assert.Null(host.Game.World);
        Assert.Equal(GAME_STATE.NONE, host.Game.State());

        host.Open(1);
        host.Open(2);
        host.Deliver(Level());
        Assert.Equal(2, host.World.Device.Worlds.Count);
        Assert.Equal(2, host.Game.levelId);
    }

    [Fact]
    public void AMissingAssetClosesTheGame()
    {
        using var host = new Host();
        host.Open();
        host.Deliver();
        Assert.Equal(GAME_STATE.NONE, host.Game.State());
        Assert.Equal(["Close"], host.Heard);
    }

    [Fact]
    public void EachOpeningEndsOnce()
    {
        using var host = new Host();
        host.Open();
        host.Deliver(Level());
        host.Game.Success();
        host.Game.Fail();
        Assert.Equal(["Finish True 51"], host.Heard);
        host.Game.Reset();
        host.Deliver(Level());
        host.Game.Fail();
        Assert.Equal(["Finish True 51", "Finish False 51"], host.Heard);
    }

    [Fact]
    public void APausedGameStandsStill()
    {
        using var host = new Host();
        host.Open();
        host.Game.Pause();
        host.Deliver(Level());
        host.Stage.Frames(3);
        Assert.Equal(GAME_STATE.PAUSE, host.Game.State());
        Assert.Equal(0, host.Game.gameObj!.Transform.Position.X);
        host.Game.Resume();
        host.Stage.Frames(2);
        Assert.Equal(2, host.Game.gameObj!.Transform.Position.X);
    }

    private sealed class Scorer : Component
    {
        public BallGame? Game;

        protected override void OnUpdate() => Game!.Success();
    }

    [Fact]
    public void AHostMayCloseAGameFromItsAnswer()
    {
        using var host = new Host();
        host.Answer = message =>
        {
            if (message == "Finish") host.Game.Close();
        };
        host.Open();
        host.Deliver(Level());
        var level = host.Game.gameObj!;
        level.Add<Scorer>().Game = host.Game;
        host.Stage.Frames(2);
        Assert.Equal(["Finish True 51", "Close"], host.Heard);
        Assert.True(level.IsDestroyed);
    }

    [Fact]
    public void NoCallHurtsAGameThatWasNeverOpened()
    {
        var game = new BallGame();
        game.Reset();
        game.Pause();
        game.Resume();
        game.Fail();
        game.Suspend();
        game.Close();
        Assert.Equal(GAME_STATE.NONE, game.State());
    }
}
