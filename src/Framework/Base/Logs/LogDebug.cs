using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Zuz.Base;

public enum LogType
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>
/// Writes the messages of the program to files, in the background, so that they can be read and sent later.
/// </summary>
public partial class LogDebug
{
    /// <summary>A file longer than this is closed before the next batch.</summary>
    public const long MAX_SIZE = 5 * 1024 * 1024;

    public const uint MAX_FILE_COUNT = 50;
    public const uint DELETE_FILE_COUNT = 20;
    private const string TimeFormat = "yyyy-MM-dd.HH-mm-ss-ff";
    private const int WriterBuffer = 65536;

    /// <summary>Mostly called as the player is. The makers get to read these files.</summary>
    private static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private static readonly Lock InstanceGate = new();
    private static readonly ConcurrentDictionary<string, Stopwatch> watchDic = new();
    private static LogDebug? instance;

    private readonly Lock logSetLock = new();
    private readonly Lock logFileWriteLock = new();
    private readonly ManualResetEventSlim destroying = new();
    private readonly string logRootPath;
    private List<LogInfo> logSet = [];
    private List<LogInfo> logWritingSet = [];
    private Thread? writeThread;
    private FileStream? logInFile;
    private StreamWriter? logInFileWriter;
    private int maxCachedCount = 3000;
    private bool hasFailed;

    public LogDebug() => logRootPath = BaseLoader.GetBasePersistentUrl().Replace("file://", "").TrimEnd('/') + "/Log/";

    public record struct LogInfo(string logString, string stackTrace, LogType type);

    public static LogDebug Instance
    {
        get
        {
            lock (InstanceGate) return instance ??= new();
        }
    }

    public bool EnableLogFile { get; set; }

    /// <summary>In milliseconds: how long the writer rests when there is nothing to write.</summary>
    public int CHECK_LOG_INTERVAL_TIME { get; set; } = 2000;

    /// <summary>How many messages may wait; more are dropped.</summary>
    public int MAX_CACHED_COUNT
    {
        set => maxCachedCount = value > 0 ? value : maxCachedCount;
    }

    public bool isPaused { get; private set; }

    private bool bDestroyLog => destroying.IsSet;

    /// <summary>For <see cref="Log.Listen"/>.</summary>
    public void HandleLog(LogEntry entry) => HandleLog(entry.Text, entry.Trace, TypeOf(entry.Kind));

    public void HandleLog(string logString, string stackTrace, LogType type)
    {
        if (EnableLogFile) PushLog(logString, stackTrace, type);
    }

    internal static LogType TypeOf(LogKind kind) => kind switch
    {
        LogKind.Info => LogType.Log,
        LogKind.Warning => LogType.Warning,
        LogKind.Error => LogType.Error,
        _ => LogType.Exception,
    };

    public void PushLog(string logString, string stackTrace, LogType type)
    {
        if (bDestroyLog || !EnableLogFile) return;
        lock (logSetLock)
        {
            if (logSet.Count >= maxCachedCount) return;
            logSet.Add(new(logString, stackTrace, type));
            if (writeThread is not null) return;
            writeThread = new(ThreadWriteFile) { IsBackground = true, Name = "Log writer" };
            writeThread.Start();
        }
    }

    public void ThreadWriteFile()
    {
        while (true)
        {
            var isLast = bDestroyLog;
            lock (logSetLock) (logSet, logWritingSet) = (logWritingSet, logSet);
            var isIdle = logWritingSet.Count == 0;
            try
            {
                WriteFile(logWritingSet);
                hasFailed = false;
            }
            catch (Exception error)
            {
                // Said once, because this message will be written as well.
                if (!hasFailed) Log.Warn($"The log cannot be written: {error.Message}");
                hasFailed = true;
            }

            logWritingSet.Clear();
            if (isLast) return;
            if (isIdle) destroying.Wait(CHECK_LOG_INTERVAL_TIME);
        }
    }

    public void WriteFile(List<LogInfo> batch)
    {
        if (batch.Count == 0) return;
        lock (logFileWriteLock)
        {
            // Scripts may delete what they have sent.
            if (logInFile is { } open && (open.Position > MAX_SIZE || !File.Exists(open.Name)))
            {
                CloseFile();
                // A script that fails in each frame writes one after another.
                DeleteOldLogFiles();
            }

            if (logInFileWriter is null)
            {
                var path = GetLogFilePath();
                while (File.Exists(path))
                {
                    Thread.Sleep(10);
                    path = GetLogFilePath();
                }

                CheckValidPath(path);
                logInFile = File.Open(path, FileMode.Append, FileAccess.Write, FileShare.Read);
                logInFileWriter = new(logInFile, new UTF8Encoding(false), WriterBuffer);
            }

            foreach (var entry in batch)
            {
                logInFileWriter.Write(entry.type.ToString());
                logInFileWriter.WriteLine(WithoutHome(entry.logString));
                logInFileWriter.WriteLine(WithoutHome(entry.stackTrace));
            }

            logInFileWriter.Flush();
        }
    }

    public string GetLogFileRootPath() => logRootPath;

    public string GetLogFilePath() => logRootPath + Now() + ".log";

    public string? GetCurrentLogFilePath() => logInFile?.Name;

    public static void CheckValidPath(string filePath) => Directory.CreateDirectory(Path.GetDirectoryName(filePath)!);

    public void OnApplicationPause(bool pauseStatus) => isPaused = pauseStatus;

    /// <summary>Writes what is waiting and ends the threads. The next use begins a new log.</summary>
    public void Destroy()
    {
        // A disk may have gone.
        const int longestWait = 3000;
        lock (InstanceGate)
            if (instance == this) instance = null;
        destroying.Set();
        // The threads may be waiting for the scripts, and these for them.
        LuaLock.Free(() =>
        {
            readThread?.Join(longestWait);
            writeThread?.Join(longestWait);
            lock (logFileWriteLock) CloseFile();
        });
    }

    public static void LogError(string message, string? tag = null) => Log.Error(Tagged(message, tag));

    public static void LogWarning(string message, string? tag = null) => Log.Warn(Tagged(message, tag));

    /// <summary>Starts a stopwatch anew, or stops it and says what it shows.</summary>
    public static void StopwatchTime(string key, bool start)
    {
        if (start)
        {
            watchDic.GetOrAdd(key, _ => new()).Restart();
        }
        else if (watchDic.TryGetValue(key, out var watch))
        {
            watch.Stop();
            Log.Info($"{key}: {watch.ElapsedMilliseconds}");
        }
        else
        {
            Log.Error("No key exists; key: " + key);
        }
    }

    /// <summary>Keeps the folder small: of many files only those stay that were used last.</summary>
    public System.Threading.Tasks.Task DeleteOldLogFiles() => System.Threading.Tasks.Task.Run(() =>
    {
        try
        {
            var files = Directory.Open(logRootPath).GetFiles("*", SearchOption.AllDirectories);
            if (files.Length < MAX_FILE_COUNT) return;
            foreach (var file in files.OrderBy(file => file.LastAccessTimeUtc).SkipLast((int)(MAX_FILE_COUNT - DELETE_FILE_COUNT)))
                file.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
        }
    });

    private static string Now() => DateTime.Now.ToString(TimeFormat, CultureInfo.InvariantCulture);

    private static string Tagged(string message, string? tag) =>
        string.IsNullOrEmpty(tag) ? "LogDebug " + message : $"{tag} {Now()} :{message}";

    /// <summary>On Windows paths come with both separators. Scripts may say nothing.</summary>
    private static string? WithoutHome(string? text) =>
        Home.Length > 1 ? text?.Replace(Home, "~").Replace(Home.Replace('\\', '/'), "~") : text;

    private void CloseFile()
    {
        try
        {
            logInFileWriter?.Dispose();
        }
        catch (IOException)
        {
            // A full disk does not take the last lines.
        }

        logInFileWriter = null;
        logInFile = null;
    }
}
