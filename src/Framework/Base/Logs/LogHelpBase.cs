/*
 * Stamps messages with the milliseconds since a shared start, and collects named steps until
 * PrintAll writes them to the log and to a folder of their own. The clock starts when
 * mTimeSinceStartMiliSecond is first read, which Reset, Log and the stamped messages all do.
 * Unlike the messages, the steps reach the log only with PrintAll.
 */
using System.Globalization;
using Zuz.Base;

/// <summary>Messages with the time since start, and a journal of named steps that can be written to a file.</summary>
public class LogHelpBase
{
    private const string TimeFormat = "yyyy-MM-dd.HH-mm-ss-ff";
    private const string JournalFile = "Fightlog.txt";
    private const int LongestJournal = 10001;
    private const int KeptFiles = 5;
    private static readonly Lock StartGate = new();

    public static LogHelpBase? _instance;
    public static DateTime? startTick;
    public static long last;
    /// <summary>
    /// Turns off the three static message methods; Log and PrintAll do not ask it.
    /// </summary>
    public static bool bPrintT = true;

    public readonly List<string> cache = [];

    public static LogHelpBase Instance => _instance ??= new();

    public static long mTimeSinceStartMiliSecond
    {
        get
        {
            // Remembered so that the start is logged after the lock is released. By then startTick
            // is set, so whatever reads the time while handling that message gets a value and
            // causes no second one.
            bool isFirst;
            DateTime start;
            lock (StartGate)
            {
                isFirst = startTick is null;
                start = startTick ??= DateTime.UtcNow;
            }

            if (isFirst) global::Engine.Log.Info("mStartTick:" + start.ToString(TimeFormat, CultureInfo.InvariantCulture));
            return (long)(DateTime.UtcNow - start).TotalMilliseconds;
        }
    }

    public static string clipboard
    {
        get => World.Current.Device.Clipboard;
        set => World.Current.Device.Clipboard = value;
    }

    /// <summary>
    /// Only the interval begins anew; the start and the journal stay.
    /// </summary>
    public void Reset() => last = mTimeSinceStartMiliSecond;

    public void Log(string title)
    {
        var now = mTimeSinceStartMiliSecond;
        var time = DateTime.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture);
        if (cache.Count >= LongestJournal) cache.RemoveAt(0);
        // Milliseconds become seconds: with last at 1000 and now at 2500 it says 1.5 and 2.5.
        cache.Add($"LogHelp:{title}==now:{time} lastItvl:{(now - last) / 1000f} since_start:{now / 1000f}");
        last = now;
    }

    public void PrintAll()
    {
        var text = string.Join('\n', Enumerable.Reverse(cache));
        global::Engine.Log.Warn(text);
        StartupNote.Try(() =>
        {
            var place = BaseLoader.GetBasePersistentUrl().Replace("file://", "");
            // The name must stay a plain number, because Journals finds and sorts the folders by
            // it.
            var folder = Directory.CreateDirectory(Path.Combine(place, DateTime.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture)));
            // As it comes: one that a full disk leaves empty goes with the others, and its folder with it.
            using (var journal = new StreamWriter(File.Create(Path.Combine(folder.FullName, JournalFile)))) journal.Write(text);
            // The new journal already counts among the five: of seven, the two oldest go.
            foreach (var old in Journals(place).SkipLast(KeptFiles)) old.Delete(true);
        });
    }

    public static void LogMessage(object? message)
    {
        if (bPrintT) global::Engine.Log.Info(Stamp(message));
    }

    public static void LogError(object? message)
    {
        if (bPrintT) global::Engine.Log.Error(Stamp(message));
    }

    public static void LogErrorFormat(string? message, params object?[] ps)
    {
        // The stamp is set before the placeholders are filled; it holds no braces, so "{0} gone"
        // with "x" gives "1500-x gone". Braces meant as text must be doubled in the message.
        if (bPrintT) global::Engine.Log.Error(string.Format(CultureInfo.InvariantCulture, Stamp(message), ps));
    }

    private static string Stamp(object? message) => $"{mTimeSinceStartMiliSecond}-{message ?? "null"}";

    /// <summary>
    /// Oldest first. Both tests matter, since what is listed may be deleted with all its content:
    /// other folders in this place must not match.
    /// </summary>
    private static IEnumerable<DirectoryInfo> Journals(string place) => Directory.Open(place).GetDirectories()
        .Where(folder => long.TryParse(folder.Name, out _) && File.Exists(Path.Combine(folder.FullName, JournalFile)))
        .OrderBy(folder => long.Parse(folder.Name, CultureInfo.InvariantCulture));
}
