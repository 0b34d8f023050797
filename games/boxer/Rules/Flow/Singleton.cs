namespace RazoRadidEnter;

public abstract class ISingleton;

/// <summary>A manager of which each opened game has one.</summary>
public abstract class Singleton<T> : ISingleton where T : class, new()
{
    private static readonly PerGame<T> One = new(() => new());

    public static T Instance => One.Value;

    protected static World World => World.Current;

    protected static Clock Clock => World.Current.Clock;
}

/// <summary>A manager that hears messages until it is cleared.</summary>
public abstract class Manager<T> : Singleton<T> where T : class, new()
{
    private readonly List<(SendType Type, BroadcastCallBack Handler)> heard = [];

    public virtual void Clear()
    {
        foreach (var (type, handler) in heard) Send.UnregisterMsg(type, handler);
        heard.Clear();
    }

    protected void Hear(SendType type, BroadcastCallBack handler)
    {
        heard.Add((type, handler));
        Send.RegisterMsg(type, handler);
    }
}

/// <summary>A component of which each opened game has one, made when it is first asked for.</summary>
public abstract class SingletonComponent<T> : ComponentSingleton<T> where T : SingletonComponent<T>
{
    public static new T Instance
    {
        get
        {
            if (ComponentSingleton<T>.Instance is { IsDestroyed: false } known) return known;
            return World.Current.Create<T>(typeof(T).Name);
        }
    }
}

/// <summary>Runs routines that outlive whoever has started them.</summary>
public sealed class CoDelegator : SingletonComponent<CoDelegator>
{
    public static Routine Coroutine(System.Collections.IEnumerator steps) => Instance.StartRoutine(steps);

    public static void StopCoroutineEx(Routine? routine) => routine?.Stop();
}
