namespace Kesh;

/// <summary>
/// One opening of a game, from <see cref="IFGame.Open"/> to the next one or to <see cref="IFGame.Close"/>. It gives the game a world
/// of its own above the host's, so that nothing the game does there outlives it, and speaks with the host.
/// </summary>
public sealed class GameSession
{
    /// <summary>In the <see cref="WorldStack"/>: above the client, below what the client shows over a game.</summary>
    public const int Height = 10;

    private bool isOver;
    private bool isReported;
    private bool hasBegun;

    /// <param name="before">The opening that this one follows; its world stays in sight until there is a new one.</param>
    public GameSession(GameLoader loader, GameMessager messager, GameSession? before = null)
    {
        Loader = loader;
        Messager = messager;
        // A game that opens itself anew is at work in its own world.
        Host = before is null ? World.Current : before.Host;
        if (before is not null)
        {
            before.isOver = true;
            World = before.World;
            before.World = null;
        }
    }

    /// <summary>Where it was opened.</summary>
    public World Host { get; }

    internal GameLoader Loader { get; }

    internal GameMessager Messager { get; private set; }

    /// <summary>Where the game lives; until it is loaded that of the opening before, if there was one.</summary>
    public World? World { get; private set; }

    /// <summary>Whoever asks is at work in the world of the opening before: what happens there counts no more.</summary>
    public bool IsAskedFromBefore => !hasBegun && World is { } world && World.CurrentOrNone == world;

    /// <summary>Loads one after another, then brings the game to life. What arrives after the end of this opening is dropped.</summary>
    /// <param name="begin">Runs inside the new world.</param>
    /// <param name="missing">Runs instead when something is not there.</param>
    /// <param name="rest">Tells from these what else is needed; null when there is nothing to begin with.</param>
    /// <param name="isExtra">What may be missing.</param>
    public void Load(string[] paths, Action<World, EngineObject[]> begin, Action missing, Func<EngineObject[], string[]?>? rest = null,
        Predicate<string>? isExtra = null)
    {
        var found = new List<EngineObject>();
        var first = paths.Length;
        Next(0);

        void Next(int index)
        {
            if (index == first && rest is not null)
            {
                if (FindRest() is not { } more)
                {
                    Outside(missing);
                    return;
                }

                paths = [.. paths, .. more];
            }

            if (index == paths.Length) Outside(() => Start(world => begin(world, [.. found]), missing));
            else Ask(paths[index], asset => Take(index, asset));
        }

        string[]? FindRest()
        {
            try
            {
                return rest([.. found]);
            }
            catch (Exception error)
            {
                // A table that makes no sense is as good as none.
                Log.Exception(error);
                return null;
            }
        }

        void Take(int index, EngineObject? asset)
        {
            if (isOver || isReported) return;
            if (asset != null) found.Add(asset);
            else if (isExtra?.Invoke(paths[index]) == true) Log.Warn($"A game is played without '{paths[index]}'.");
            else
            {
                Log.Error($"A game cannot be opened: there is no '{paths[index]}'.");
                Outside(missing);
                return;
            }

            Next(index + 1);
        }
    }

    /// <summary>Loads something more for a game that is already running; null when there is no such thing.</summary>
    public void Load(string path, Action<EngineObject?> done)
    {
        if (!isOver) Ask(path, Take);

        void Take(EngineObject? asset)
        {
            if (isOver || World is not { } world) return;
            if (asset == null) Log.Error($"A game misses '{path}'.");
            using (world.Use()) done(asset);
        }
    }

    public void SetPaused(bool isPaused, bool isHidden)
    {
        if (World is not { } world) return;
        world.IsPaused = isPaused;
        world.Device.Worlds.Remove(world);
        if (!isHidden) world.Device.Worlds.Add(world, Height);
    }

    /// <summary>Tells the host how it ended, once; not any more if it has closed or reopened the game meanwhile.</summary>
    public void Finish(object[] result)
    {
        if (isOver || isReported) return;
        isReported = true;
        Outside(() =>
        {
            if (!isOver) Messager("Finish", result);
        });
    }

    /// <summary>The next end counts as the first.</summary>
    public void PlayAgain() => isReported = false;

    public void Tell(string message, object[]? values = null) => Outside(() => Messager(message, values));

    /// <summary>The host has ended: nobody is there any more to hear of anything.</summary>
    public void FallSilent() => Messager = static (_, _) => { };

    /// <summary>Ends it, and its world with everything in it.</summary>
    public void Close()
    {
        isOver = true;
        Outside(EndWorld);
    }

    /// <summary>A loader that answers twice is heard once.</summary>
    private void Ask(string path, Action<EngineObject?>? done) => Loader(path, asset => Interlocked.Exchange(ref done, null)?.Invoke(asset));

    private void Start(Action<World> begin, Action missing)
    {
        if (isOver || isReported) return;
        if (World is { } before) Host.Device.Worlds.LetGo(before);
        EndWorld();
        World = new(parent: Host, seed: Host.Dice.State);
        hasBegun = true;
        // The next one goes another way.
        _ = Host.Dice.Value;
        Host.Device.Worlds.Add(World, Height);
        try
        {
            using (World.Use()) begin(World);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            missing();
        }
    }

    private void EndWorld()
    {
        World?.Close();
        World = null;
    }

    /// <summary>
    /// The answer to a message may close or reopen the game, and a world must not end in the middle of its own frame:
    /// what the game itself sets off waits until that is over.
    /// </summary>
    private void Outside(Action action)
    {
        if (World is { } world && World.CurrentOrNone == world)
        {
            Host.Post(action);
            return;
        }

        using (Host.Use()) action();
    }
}
