using Zuz.Base;

namespace Zuz.Script;

/// <summary>
/// The base of components of which the client has one: found or made when first asked for, kept through changes of scene.
/// Once it has been destroyed there is none for the rest of the run.
/// </summary>
public class Singleton<T> : Component where T : Component
{
    public static T? _instance;

    private static readonly Lock _lock = new();

    /// <summary>The run in which it has ended; another one may begin in the same process.</summary>
    private static Device? ended;

    public static bool _applicationIsQuiting => ended is not null && Home.Device == ended;

    public static T? Instance
    {
        get
        {
            if (_applicationIsQuiting) return null;
            if (_instance != null) return _instance;
            _instance = Home.Find<T>();
            if (_instance == null) _instance = Home.Create<T>(typeof(T).FullName!);
            _instance.World.Scenes.Keep(_instance.Object.Root);
            return _instance;
        }
    }

    /// <summary>The same for threads that may ask at the same time.</summary>
    public static T? InstanceThreadSafe
    {
        get
        {
            lock (_lock) return Instance;
        }
    }

    protected override void OnDestroy() => (ended, _instance) = (World.Device, null);

    /// <summary>The client's own world, also when a game asks.</summary>
    private static World Home =>
        MainThread.InstanceOrNone is { World: var client } && (World.CurrentOrNone is not { } current || current.Device == client.Device)
            ? client : World.Current;
}
