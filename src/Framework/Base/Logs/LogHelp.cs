/*
 * Keeps titled steps in memory, each with the seconds since the step before and since the start,
 * and also sends each to the log at once. Log adds a step, Reset sets both marks to now but keeps
 * the journal, and PrintAll writes it out.
 */
using System.Globalization;
using Zuz.Base;

/// <summary>A journal that tells with each step how long it took.</summary>
[NotPatchable]
public class LogHelp
{
    private const int LongestJournal = 10001;

    private static LogHelp? instance;

    public readonly List<string> cache = [];
    public DateTime? startTime;
    public DateTime last;

    public static LogHelp Instance => instance ??= new();

    public static string clipboard
    {
        get => LogHelpBase.clipboard;
        set => LogHelpBase.clipboard = value;
    }

    public void Log(string title)
    {
        var now = DateTime.Now;
        // Without a Reset the first step is the start, and its since_start is 0.
        startTime ??= now;
        var time = now.ToString("t", CultureInfo.InvariantCulture);
        var entry = FormattableString.Invariant(
            $"LogHelp:{title}==now:{time} lastItvl:{(now - last).TotalSeconds} since_start:{(now - startTime.Value).TotalSeconds}");
        // The oldest step makes room, so the journal stays at 10001 entries at most.
        if (cache.Count >= LongestJournal) cache.RemoveAt(0);
        cache.Add(entry);
        global::Engine.Log.Info(entry);
        last = now;
    }

    public void Reset() => startTime = last = DateTime.Now;

    /// <summary>Writes the newest step first, to the messages and into a file of its own.</summary>
    public void PrintAll()
    {
        var text = string.Join('\n', Enumerable.Reverse(cache));
        global::Engine.Log.Warn(text);
        // The ticks in the name keep the prints apart and in order of time.
        StartupNote.Try(() => SaveText($"{BaseLoader.Folders.Persistent}/Log/LogHelp/{DateTime.UtcNow.Ticks}_Fightlog.txt", text));
    }

    public void SaveText(string path, string content) => File.Replace(path, content);
}
