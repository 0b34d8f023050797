namespace Engine;

/// <summary>Tells all who listen to an event. One that fails keeps neither the others from hearing, nor whoever tells them from going on.</summary>
[NotForScripts]
public static class EventExtensions
{
    public static void Tell<T>(this T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
