using Client.Games;
using Kesh;

namespace Tests.Games;

/// <summary>A host that notes what it hears from a game, and delivers assets when it is told to.</summary>
internal sealed class TestHost : IDisposable
{
    private readonly List<(string Path, Action<EngineObject?> Done)> asked = [];

    public TestHost(GameEntry game)
    {
        Game = game;
        World.Device.Worlds.Add(World);
        Stage = new(World, World.Device.Worlds.Step);
    }

    public World World { get; } = new();
    public Stage Stage { get; }
    public GameEntry Game { get; }
    public List<string> Heard { get; } = [];
    public Action<string>? Answer { get; set; }

    public void Open(int level = 1)
    {
        using (World.Use()) Game.Open(level, (path, done) => asked.Add((path, done)), Hear);
    }

    /// <summary>Opens a level with the content of the client, and waits until it has settled.</summary>
    public GamePlayer Play(int level = 1)
    {
        Open(level);
        Deliver();
        Stage.Frames(40);
        return new(Stage, Game);
    }

    /// <summary>Gives a level up, and begins it anew as soon as it hears that it was lost: the new one must not suffer from it.</summary>
    public void TryAgainAtOnce()
    {
        Answer = message =>
        {
            if (message != "Finish") return;
            Open();
            Deliver();
        };
        Game.Fail();
    }

    /// <summary>Answers all that was asked for, and what is asked for thereupon, or only the first few.</summary>
    public void Deliver(Func<string, EngineObject?> assets, int most = int.MaxValue)
    {
        for (; asked.Count > 0 && most > 0; most--)
        {
            var (path, done) = asked[0];
            asked.RemoveAt(0);
            using (World.Use()) done(assets(path));
        }
    }

    /// <summary>With the content of the client. All of it lies in bundles of its name: scripts that open games know no other way to it.</summary>
    public void Deliver() => Deliver(path =>
    {
        Assert.True(World.Assets.Manifest.Bundles.Exists(bundle => bundle.Name == path), $"'{path}' is no bundle.");
        return World.Assets.Get<EngineObject>(path);
    });

    /// <summary>A game that is still open would take the next host for this one.</summary>
    public void Dispose()
    {
        Game.Close();
        // The game still knows this host, and what it had asked for would keep its world.
        asked.Clear();
        Stage.Dispose();
    }

    private void Hear(string message, object[]? values)
    {
        Heard.Add(values is null ? message : $"{message} {string.Join(' ', values)}");
        Answer?.Invoke(message);
    }
}
