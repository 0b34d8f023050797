using System.Collections;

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
    private readonly Hearing heard = new();

    public virtual void Clear() => ClearMsg();

    protected void ClearMsg() => heard.Clear();

    protected void Hear(SendType type, BroadcastCallBack handler) => heard.Add(type, handler);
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
    private readonly List<(IEnumerator Steps, Routine Handle)> running = [];

    public static Routine Coroutine(IEnumerator steps)
    {
        var routine = Instance.StartRoutine(steps);
        Instance.running.RemoveAll(static known => !known.Handle.IsRunning);
        Instance.running.Add((steps, routine));
        return routine;
    }

    public static void StopCoroutineEx(Routine? routine) => routine?.Stop();

    public static void StopCoroutineEx(IEnumerator steps) => Stop(known => known == steps);

    /// <summary>All that a method has made.</summary>
    public static void StopCoroutineEx(string method) => Stop(known => known.GetType().Name.StartsWith($"<{method}>", StringComparison.Ordinal));

    private static void Stop(Func<IEnumerator, bool> isMeant)
    {
        foreach (var (steps, routine) in Instance.running)
            if (isMeant(steps)) routine.Stop();
    }
}
