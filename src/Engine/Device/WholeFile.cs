namespace Engine;

/// <summary>Writes files that are always whole, however a program ends.</summary>
internal static class WholeFile
{
    private static int count;

    /// <param name="backup">Where the old content stays.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, string? backup = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);

        // Another program may write the same file at the same moment.
        var beside = $"{path}.{Environment.ProcessId}-{Interlocked.Increment(ref count)}";
        try
        {
            using (var file = new FileStream(beside, FileMode.CreateNew, FileAccess.Write, FileShare.None))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }

            if (backup is not null && File.Exists(path)) File.Copy(path, backup, overwrite: true);
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }
}
