namespace Zuz.Base;

/// <summary>Reads files that came with the program, by paths below their folder.</summary>
public static class AndroidAssetLoader
{
    /// <summary>The library that does this on phones.</summary>
    public const string NativeAssetLoaderDLL = "NativeAssetLoader";

    /// <summary>Phones hand over their packed files here. On desktops these lie in a folder, which is always open.</summary>
    public static void SetupAssetManager(object? assetManager, string dataPath) =>
        Log.Info($"Files come from {BaseLoader.GetStreamAssetRelativePath()}");

    /// <summary>-1 when there is no such file.</summary>
    public static int GetStreamAssetLength(string filename) => Find(filename) is { } path ? (int)File.Length(path) : -1;

    /// <summary>Fills the first bytes of the array, and tells how many.</summary>
    public static int GetStreamAssetContent(string filename, byte[] data, int count)
    {
        if (Find(filename) is not { } path) return 0;
        using var file = File.OpenRead(path);
        return file.ReadAtLeast(data.AsSpan(0, count), count, throwOnEndOfStream: false);
    }

    private static string? Find(string name) =>
        BundlePath.Below(BaseLoader.GetStreamAssetRelativePath() + "/", name) is { } path && File.Exists(path) ? path : null;
}
