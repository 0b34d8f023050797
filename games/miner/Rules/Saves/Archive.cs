using System.Text;
using Log = Engine.Log;

namespace ZaviZaror;

/// <summary>What lasts from one day to the next, as it stands in the file.</summary>
public sealed class ArchiveData
{
    public string version = "";
    [Counted] public int money, prop1, prop2, prop3, prop4;
    public bool freePP, freeAM, hasPassGuide;
}

/// <summary>
/// Keeps it. Files are written on another thread; what has changed since the last time is added to what another window has written, and
/// whatever ends the program, a file is whole. What the disk doesn't take lasts until the end of the program.
/// </summary>
public static class ArchiveLocalRWTool
{
    private const string fixVersion = "1.0.0";

    private static readonly Lock m_writelock = new();

    /// <summary>By the place where it will lie.</summary>
    private static readonly Dictionary<string, (ArchiveData Before, ArchiveData Now)> waiting = [];

    /// <summary>As it was read or saved last.</summary>
    private static readonly PerGame<ArchiveData> known = new();

    /// <summary>There is one that the disk doesn't give today: nothing may take its place.</summary>
    private static readonly PerGame<bool> isOutOfReach = new();

    private static string archivePath => Path.Combine(World.Current.Device.Folders.Persistent, "save.dat");

    public static void AsyncSaveArchive()
    {
        if (isOutOfReach.Value) return;
        var path = archivePath;
        var before = known.Value;
        var now = Describe();
        known.Value = now;
        lock (waiting) waiting[path] = (waiting.TryGetValue(path, out var earlier) ? earlier.Before : before, now);
        Log.Info("[Local]存档: " + path);
        Task.Run(() => WriteInner(path));
    }

    /// <summary>Comes back when all is written.</summary>
    public static void Finish() => WriteInner(archivePath);

    /// <summary>What was earned and paid in another window counts here, too.</summary>
    public static void Refresh()
    {
        if (isOutOfReach.Value) return;
        AsyncSaveArchive();
        TryReadArchive();
        // All that counts is known here, even if the disk doesn't give it now.
        isOutOfReach.Value = false;
    }

    /// <returns>Whether there was one that this game understands.</returns>
    public static bool TryReadArchive()
    {
        known.Value = Describe();
        try
        {
            var saved = FindUnsaved();
            if (saved is null && !File.Exists(archivePath)) return false;
            Log.Info("读取存档: " + archivePath);
            saved ??= Read(archivePath);
            if (saved is null)
            {
                Log.Warn("存档的版本号不匹配，读取失败!");
                return false;
            }

            var data = GI.Data;
            // Two windows may have spent the same money.
            data.Money = Math.Max(0, saved.money);
            data.Prop1 = Math.Max(0, saved.prop1);
            data.Prop2 = Math.Max(0, saved.prop2);
            data.Prop3 = Math.Max(0, saved.prop3);
            data.Prop4 = Math.Max(0, saved.prop4);
            data.FreePP = saved.freePP;
            data.FreeAM = saved.freeAM;
            known.Value = Describe();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            Log.Warn($"读档失败! {error.Message}");
            isOutOfReach.Value = !IsLost(error);
            return false;
        }
    }

    public static void ClearArchive()
    {
        lock (waiting) waiting.Remove(archivePath);
        using (Blocking.Hold(m_writelock))
            if (File.Exists(archivePath)) File.Delete(archivePath);
        isOutOfReach.Value = false;
    }

    /// <summary>What the disk doesn't take; null when all is written.</summary>
    private static ArchiveData? FindUnsaved()
    {
        // Whoever else writes would hold it in his hands meanwhile.
        using (Blocking.Hold(m_writelock))
        {
            Finish();
            lock (waiting) return waiting.TryGetValue(archivePath, out var unsaved) ? unsaved.Now : null;
        }
    }

    private static ArchiveData Describe()
    {
        var data = GI.Data;
        return new()
        {
            version = fixVersion, money = data.Money, prop1 = data.Prop1, prop2 = data.Prop2, prop3 = data.Prop3, prop4 = data.Prop4,
            freePP = data.FreePP, freeAM = data.FreeAM,
        };
    }

    private static ArchiveData? Read(string path) =>
        Morvane.Utility.Serialization.Deserialize_Json_ContentOnly<ArchiveData>(File.ReadAllText(path)) is { version: fixVersion } saved ? saved : null;

    private static void WriteInner(string path)
    {
        using (Blocking.Hold(m_writelock))
        {
            (ArchiveData Before, ArchiveData Now) change;
            lock (waiting)
                if (!waiting.Remove(path, out change)) return;
            try
            {
                File.Replace(path, () =>
                    Encoding.UTF8.GetBytes(Morvane.Utility.Serialization.Serialize_Json_ContentOnly(Merge(path, change.Before, change.Now))));
                Log.Info("[local]存档成功!");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"存档失败! {error.Message}");
                lock (waiting) waiting[path] = (change.Before, waiting.TryGetValue(path, out var later) ? later.Now : change.Now);
            }
        }
    }

    /// <summary>What makes no sense, or lies on a damaged part of the disk, gives way.</summary>
    private static bool IsLost(Exception error) => error is System.Text.Json.JsonException || WholeFile.IsDiskDamage(error);

    private static ArchiveData Merge(string path, ArchiveData before, ArchiveData now)
    {
        try
        {
            if (!File.Exists(path) || Read(path) is not { } newest) return now;
            SharedRecord.Follow(newest, before, now);
            return newest;
        }
        catch (Exception error) when (IsLost(error))
        {
            return now;
        }
    }
}
