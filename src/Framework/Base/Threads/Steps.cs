using System.Collections;

namespace Zuz.Base;

/// <summary>Runs a sequence of steps that must not end in silence.</summary>
internal static class Steps
{
    /// <param name="failed">Takes what went wrong, here or in a sequence that was waited for. The steps end with it, and whoever waits goes
    /// on.</param>
    public static IEnumerator Guard(IEnumerator steps, Action<Exception> failed)
    {
        var open = new Stack<IEnumerator>([steps]);
        try
        {
            while (open.TryPeek(out var step))
            {
                object? wait;
                try
                {
                    if (!step.MoveNext())
                    {
                        open.Pop();
                        continue;
                    }

                    wait = step.Current;
                }
                catch (Exception error)
                {
                    Log.Exception(error);
                    Routine.End(open);
                    failed(error);
                    yield break;
                }

                if (wait is IEnumerator inner) open.Push(inner);
                else yield return wait;
            }
        }
        finally
        {
            Routine.End(open);
        }
    }
}
