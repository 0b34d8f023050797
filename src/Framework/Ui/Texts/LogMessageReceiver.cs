using Zuz.Base;

namespace Zuz.UI;

/// <summary>Lets scripts read all messages of the program.</summary>
public class LogMessageReceiver : Component
{
    public delegate void OnLogMessageReceive(string condition, string stackTrace, LogType type);

    public OnLogMessageReceive? onRecive;

    /// <summary>What is written while they read is not told: each message would bring more of them, without an end.</summary>
    [ThreadStatic] private static bool isTelling;

    private IDisposable? listening;

    protected override void OnStart()
    {
        var world = World;
        listening = Log.Listen(entry =>
        {
            if (onRecive is null || isTelling) return;
            // Others bring theirs from any thread.
            if (World.CurrentOrNone == world) Tell(entry);
            else world.Post(() => Tell(entry));
        });
    }

    protected override void OnDestroy()
    {
        listening?.Dispose();
        onRecive = null;
    }

    private void Tell(LogEntry entry)
    {
        isTelling = true;
        onRecive.Tell(listener => listener(entry.Text, entry.Trace, LogDebug.TypeOf(entry.Kind)));
        isTelling = false;
    }
}
