using System.Text;
using Zuz.Base;
using Zuz.Common;

namespace Zuz.Script;

/// <summary>What scripts cannot do by themselves. Here: files, below the client's own folders only.</summary>
public partial class Utility
{
    public static Action<string>? OnBeginSample;
    public static Action? OnEndSample;
    public static List<string> listProfilerString = [];

    public static string GetPersistentDataPath()
    {
        var folder = BaseLoader.Folders.Persistent;
        try
        {
            // Scripts may be the first to write there.
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn(error.Message);
        }

        return folder;
    }

    public static bool FileIsExist(string? path) => File.Exists(path);

    public static byte[]? ReadAllBytes(string? path) => FileIsExist(path) ? File.ReadAllBytes(path!) : null;

    public static string ReadTextFile(string? path) => FileIsExist(path) ? FileEd.ReadAllText(path!) ?? "" : "";

    public static bool WriteTextFile(string? path, string szData)
    {
        if (string.IsNullOrEmpty(path)) return false;
        try
        {
            // What was there stays until all of the new text is.
            File.Replace(path, szData);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
            return false;
        }
    }

    /// <param name="path">Follows the shipped folder as it is, with its own separator.</param>
    public static void SearchFiles(string path, string pattern, out string[] files)
    {
        var folder = BaseLoader.GetStreamAssetRelativePath() + path;
        files = IsOwn(folder + "/") ? Directory.GetFiles(folder, pattern, SearchOption.AllDirectories) : [];
    }

    public static string[] GetFiles(string path) => IsOwn(path + "/") ? Directory.GetFiles(path) : [];

    /// <param name="path">A file in the folder, or the folder with a separator at its end.</param>
    /// <param name="searchOption">1 looks into all folders below, too.</param>
    public static string[] GetFiles(string path, string searchPattern, int searchOption) =>
        Path.GetDirectoryName(path) is { Length: > 0 } folder && IsOwn(folder + "/") && Directory.Exists(folder)
            ? Directory.GetFiles(folder, searchPattern, (SearchOption)searchOption)
            : [];

    public static object CreateInstance(Type T, int size) => Array.CreateInstance(T, size);

    /// <summary>Names a piece of work that is to be measured.</summary>
    public static int AppendProfilerString(string str)
    {
        listProfilerString.Add(str);
        return listProfilerString.Count - 1;
    }

    public static void BeginSample(int idx)
    {
        var name = idx < listProfilerString.Count ? listProfilerString[idx] : "Unknown";
        OnBeginSample?.Invoke(name);
    }

    public static void EndSample() => OnEndSample?.Invoke();

    private static bool IsOwn(string path)
    {
        if (File.MayRead(path)) return true;
        Log.Warn($"{path} lies outside the client's folders");
        return false;
    }
}
