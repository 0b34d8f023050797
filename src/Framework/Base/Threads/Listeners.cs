namespace Zuz.Base;

/// <summary>Tells everybody who listens to an event. Scripts listen, too: one that fails must not keep the others from hearing.</summary>
[NotPatchable]
internal static class Listeners
{
    public static void Tell<T>(T? listeners, Action<T> call) where T : Delegate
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
