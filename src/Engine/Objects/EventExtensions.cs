namespace Engine;

/// <summary>Tells all who listen to an event. One that fails keeps neither the others from hearing, nor whoever tells them from going on.</summary>
[NotForScripts]
public static class EventExtensions
{
    public static void Tell(this Action? listeners) => listeners.Tell(static listener => listener());

    public static void Tell<TNews>(this Action<TNews>? listeners, TNews news) => listeners.Tell(news, static (listener, news) => listener(news));

    public static void Tell<T>(this T? listeners, Action<T> call) where T : Delegate =>
        listeners.Tell(call, static (listener, call) => call(listener));

    /// <summary>The same for what is told in each frame: a static function that is handed what it tells allocates nothing.</summary>
    public static void Tell<T, TNews>(this T? listeners, TNews news, Action<T, TNews> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener, news);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
