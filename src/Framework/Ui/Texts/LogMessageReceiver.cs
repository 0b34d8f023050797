namespace Zuz.UI;

/// <summary>Lets scripts read all messages of the program.</summary>
public class LogMessageReceiver : Component
{
    public delegate void OnLogMessageReceive(string condition, string stackTrace, LogKind type);

    public OnLogMessageReceive? onRecive;

    private IDisposable? listening;

    protected override void OnStart()
    {
        var world = World;
        // They come from any thread.
        listening = Log.Listen(entry =>
        {
            if (onRecive is not null) world.Post(() => onRecive?.Invoke(entry.Text, entry.Trace, entry.Kind));
        });
    }

    protected override void OnDestroy() => listening?.Dispose();
}
