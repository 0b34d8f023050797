namespace Tests;

/// <summary>Collects messages of this thread: the log is one for the whole program, and other tests write to it as well.</summary>
internal sealed class LogProbe : IDisposable
{
    private readonly IDisposable listening;

    /// <param name="part">Only messages that contain it.</param>
    public LogProbe(string part = "")
    {
        var thread = Environment.CurrentManagedThreadId;
        listening = Log.Listen(entry =>
        {
            if (Environment.CurrentManagedThreadId == thread && entry.Text.Contains(part, StringComparison.Ordinal)) Entries.Add(entry);
        });
    }

    public List<LogEntry> Entries { get; } = [];

    public IReadOnlyList<string> Texts => [.. Entries.Select(entry => entry.Text)];

    public void Dispose() => listening.Dispose();
}
