namespace Kesh.MiniGameBase;

/// <summary>An object of which each game has one, made when it is first asked for.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    public static T Instance
    {
        get
        {
            if (Only<T>.Instance is { } known) return known;
            var made = new T();
            Only<T>.Instance = made;
            made.OnSingletonInit();
            return made;
        }
    }

    /// <summary>The next one who asks gets a new one.</summary>
    public static void Dispose()
    {
        Only<T>.Instance?.OnDispose();
        Only<T>.Instance = null;
    }

    /// <summary>Asking for the instance is what starts it.</summary>
    public void StartUp() { }

    public virtual void OnSingletonInit() { }

    public virtual void OnDispose() { }
}
