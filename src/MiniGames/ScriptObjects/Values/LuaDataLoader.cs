/*
 * Reads the bytes of a file and gives null for an empty path, a missing file or one that cannot be
 * read.
 */
namespace DiviveZeri.lib_Ordwin;

public static class LuaDataLoader
{
    /// <summary>Leaves every module to the other loaders.</summary>
    public static byte[]? CustomLoader(ref string filepath) => null;

    public static byte[]? SafeReadAllBytes(string? inFile)
    {
        if (string.IsNullOrEmpty(inFile) || !File.Exists(inFile)) return null;
        try
        {
            // The file may vanish or be locked after the check above, hence the catch.
            return File.ReadAllBytes(inFile);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"SafeReadAllBytes failed! path = {inFile} with err = {error.Message}");
            return null;
        }
    }
}
