namespace Kesh.MiniGameBase;

/// <summary>
/// A component of which there is one. It is found or made when it is first asked for, in the world that is at work then, and ends with it.
/// </summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    /// <summary>The device whose program has ended; another one may start in the same process.</summary>
    private static Device? mOnApplicationQuit;

    public static bool IsApplicationQuit => mOnApplicationQuit is not null && World.CurrentOrNone?.Device == mOnApplicationQuit;

    /// <summary>None once the program is ending.</summary>
    public static T? Instance
    {
        get
        {
            if (Only<T>.Instance is var known && known != null) return known;
            var made = IsApplicationQuit ? null : MonoSingletonCreator.CreateMonoSingleton<T>();
            if (made == null) return null;
            Only<T>.Instance = made;
            made.OnSingletonInit();
            return made;
        }
    }

    public static void Dispose()
    {
        var ended = Only<T>.Instance;
        if (ended == null) return;
        ended.OnDispose();
        if (!MonoSingletonCreator.IsUnitTestMode)
        {
            ended.Object.Destroy();
            return;
        }

        ended.Object.Root.DestroyNow();
        Only<T>.Instance = null;
    }

    /// <inheritdoc cref="Singleton{T}.StartUp"/>
    public void StartUp() { }

    public virtual void OnSingletonInit() { }

    public virtual void OnDispose() { }

    protected override void OnCreate() => World.Device.Quitting += OnApplicationQuit;

    protected virtual void OnApplicationQuit()
    {
        mOnApplicationQuit = World.Device;
        if (Only<T>.Instance != this) return;
        OnDispose();
        Object.Destroy();
        Only<T>.Instance = null;
    }

    protected override void OnDestroy() => World.Device.Quitting -= OnApplicationQuit;
}
