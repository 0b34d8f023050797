using Engine;

namespace Kesh.MiniGameBase;

/// <summary>
/// A component of which there is one. It is found or made when it is first asked for, in the world that is at work then, and ends with it.
/// </summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>
{
    private static T? m_instance;

    /// <summary>The device whose program has ended; another one may start in the same process.</summary>
    private static Device? mOnApplicationQuit;

    public static bool IsApplicationQuit => mOnApplicationQuit is not null && World.CurrentOrNone?.Device == mOnApplicationQuit;

    /// <summary>None once the program is ending.</summary>
    public static T? Instance
    {
        get
        {
            if (m_instance != null) return m_instance;
            m_instance = IsApplicationQuit ? null : MonoSingletonCreator.CreateMonoSingleton<T>();
            if (m_instance != null) m_instance.OnSingletonInit();
            return m_instance;
        }
    }

    public static void Dispose()
    {
        if (m_instance == null) return;
        var ended = m_instance;
        ended.OnDispose();
        if (!MonoSingletonCreator.IsUnitTestMode)
        {
            ended.Object.Destroy();
            return;
        }

        ended.Object.Root.DestroyNow();
        m_instance = null;
    }

    /// <inheritdoc cref="Singleton{T}.StartUp"/>
    public void StartUp() { }

    public virtual void OnSingletonInit() { }

    public virtual void OnDispose() { }

    protected override void OnCreate() => World.Device.Quitting += OnApplicationQuit;

    protected virtual void OnApplicationQuit()
    {
        mOnApplicationQuit = World.Device;
        if (m_instance == null) return;
        m_instance.OnDispose();
        m_instance.Object.Destroy();
        m_instance = null;
    }

    protected override void OnDestroy()
    {
        World.Device.Quitting -= OnApplicationQuit;
        if (ReferenceEquals(m_instance, this)) m_instance = null;
    }
}
