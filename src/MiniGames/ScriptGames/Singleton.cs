namespace Kesh.MiniGameBase;

/// <summary>An object of which there is one, made when it is first asked for.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static T? m_instance;

    public static T Instance
    {
        get
        {
            if (m_instance is not null) return m_instance;
            m_instance = new();
            m_instance.OnSingletonInit();
            return m_instance;
        }
    }

    /// <summary>The next one who asks gets a new one.</summary>
    public static void Dispose()
    {
        m_instance?.OnDispose();
        m_instance = null;
    }

    /// <summary>Asking for the instance is what starts it.</summary>
    public void StartUp() { }

    public virtual void OnSingletonInit() { }

    public virtual void OnDispose() { }
}
