using System.Text;
using Log = Engine.Log;

namespace ZaviZaror;

/// <summary>What lasts from one day to the next, as it stands in the file.</summary>
public sealed class ArchiveData
{
    public string version = "";
    public int money, prop1, prop2, prop3, prop4;
    public bool freePP, freeAM, hasPassGuide;
}

/// <summary>
/// Keeps it. Files are written on another thread; the newest text wins, and whatever ends the program, a file is whole. What the disk
/// doesn't take lasts until the end of the program.
/// </summary>
public static class ArchiveLocalRWTool
{
    private const string fixVersion = "1.0.0";

    private static readonly Lock m_writelock = new();

    /// <summary>By the place where it will lie.</summary>
    private static readonly Dictionary<string, string> waiting = [];

    /// <summary>There is one that the disk doesn't give today: nothing may take its place.</summary>
    private static readonly PerGame<bool> isOutOfReach = new();

    private static string archivePath => Path.Combine(World.Current.Device.Folders.Persistent, "save.dat");

    public static void AsyncSaveArchive()
    {
        if (isOutOfReach.Value) return;
        var data = GI.Data;
        var path = archivePath;
        var content = Morvane.Utility.Serialization.Serialize_Json_ContentOnly(new ArchiveData
        {
            version = fixVersion, money = data.Money, prop1 = data.Prop1, prop2 = data.Prop2, prop3 = data.Prop3, prop4 = data.Prop4, freePP = data.FreePP,
                freeAM = data.FreeAM,
        });
        lock (waiting) waiting[path] = content;
        Task.Run(() => WriteInner(path));
    }

    /// <summary>Comes back when all is written.</summary>
    public static void Finish() => WriteInner(archivePath);

    /// <returns>Whether there was one that this game understands.</returns>
    public static bool TryReadArchive()
    {
        Finish();
        try
        {
            string? content;
            lock (waiting) waiting.TryGetValue(archivePath, out content);
            if (content is null && !File.Exists(archivePath)) return false;
            Log.Info("读取存档: " + archivePath);
            content ??= File.ReadAllText(archivePath);
            if (Morvane.Utility.Serialization.Deserialize_Json_ContentOnly<ArchiveData>(content) is not { version: fixVersion } saved)
            {
                Log.Warn("存档的版本号不匹配，读取失败!");
                return false;
            }

            var data = GI.Data;
            data.Money = saved.money;
            data.Prop1 = saved.prop1;
            data.Prop2 = saved.prop2;
            data.Prop3 = saved.prop3;
            data.Prop4 = saved.prop4;
            data.FreePP = saved.freePP;
            data.FreeAM = saved.freeAM;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            Log.Warn($"读档失败! {error.Message}");
            isOutOfReach.Value = error is not System.Text.Json.JsonException;
            return false;
        }
    }

    public static void ClearArchive()
    {
        lock (waiting) waiting.Remove(archivePath);
        lock (m_writelock)
            if (File.Exists(archivePath)) File.Delete(archivePath);
        isOutOfReach.Value = false;
    }

    private static void WriteInner(string path)
    {
        lock (m_writelock)
        {
            string? content;
            lock (waiting)
                if (!waiting.Remove(path, out content)) return;
            try
            {
                File.Replace(path, Encoding.UTF8.GetBytes(content));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"存档失败! {error.Message}");
                lock (waiting) waiting.TryAdd(path, content);
            }
        }
    }
}
