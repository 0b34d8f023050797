namespace Zuz.Base;

/// <summary>Names of files come from the update service. None may lead out of the folder it belongs to.</summary>
internal static class BundlePath
{
    private const int HashDigits = 32;

    /// <summary>The path of a file below a folder; null, and an error in the log, when it would lie elsewhere.</summary>
    public static string? Below(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        if (name.IndexOfAny(['\\', ':', '\0']) < 0 && !Path.IsPathRooted(name)
            && Path.GetFullPath(root + name).StartsWith(root, StringComparison.Ordinal))
            return folder + name;

        Log.Error($"A bundle list names a file outside of its folder: {name}");
        return null;
    }

    public static bool IsHash(string text) => text.Length == HashDigits && text.All(char.IsAsciiHexDigit);
}
