using System.Collections;

namespace Zuz.Base;

/// <summary>
/// Where sockets, downloads and other threads hand over what touches the engine or the scripts. Lives for the whole run.
/// </summary>
public sealed class MainThread
{
    private static MainThread? instance;
    private readonly Runner runner;

    private MainThread(World world)
    {
        World = world;
        runner = world.Find<Runner>() is { } known ? known : world.Create<Runner>(nameof(MainThread));
        world.Scenes.Keep(runner.Object);
    }

    /// <summary>The client's world, for code that may run outside it.</summary>
    public World World { get; }

    /// <summary>The same for code that can do without.</summary>
    public static MainThread? InstanceOrNone => instance;

    public static MainThread Instance
    {
        get
        {
            if (instance is not null) return instance;
            const string message = "Main-thread dispatcher not initialised";
            Log.Error(message);
            throw new InvalidOperationException(message);
        }
    }

    /// <summary>Binds it to the world at work. To be called on the game thread, once or more.</summary>
    public static void Initialise()
    {
        if (instance?.World != World.Current) instance = new(World.Current);
    }

    /// <summary>Runs the action on the game thread, at the start of its next frame, in the order of the calls. For any thread.</summary>
    public void Post(Action action) => World.Post(action);

    /// <summary>Starts a routine that belongs to no object of its own. Only on the game thread.</summary>
    public Routine StartRoutine(IEnumerator steps) => runner.StartRoutine(steps);

    private sealed class Runner : Component;
}
