namespace Kit;

/// <summary>
/// Files in which games keep something for their players. What makes no sense gives way to what is written next. What the disk doesn't give today,
/// as while a backup holds it, stays as it is until the game is opened again; but for what lies on a damaged part of it, and will never come back.
/// </summary>
public static class SaveFile
{
    private static readonly PerGame<HashSet<string>> OutOfReach = new(() => []);

    /// <summary>Whether nothing is kept in it until the game is opened again.</summary>
    public static bool IsOutOfReach(string file) => OutOfReach.Value.Contains(file);

    /// <returns>Null when there is none, or when it makes no sense.</returns>
    public static T? Read<T>(string file, Func<byte[], T?> parse) where T : class
    {
        try
        {
            return Parse(file, ReadBytes(file), parse);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} can't be read: {error.Message}");
            OutOfReach.Value.Add(file);
            return null;
        }
    }

    /// <summary>The old file stays until the new one is whole.</summary>
    /// <param name="make">Takes what is there by now, since other windows of the client may write to it: null when that makes no sense.</param>
    /// <returns>Whether the disk has it.</returns>
    public static bool Write<T>(string file, Func<byte[], T?> parse, Func<T?, byte[]> make) where T : class
    {
        var isLost = OutOfReach.Value.Contains(file);
        if (isLost && !IsDamaged(file)) return false;
        try
        {
            File.Replace(file, () =>
            {
                var present = isLost ? [] : ReadBytes(file);
                var content = make(Parse(file, present, parse));
                return content.AsSpan().SequenceEqual(present) ? null : content;
            });
            OutOfReach.Value.Remove(file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} can't be written: {error.Message}");
            return false;
        }
    }

    /// <inheritdoc cref="Write{T}"/>
    public static bool Write(string file, byte[] content) => Write<object>(file, static _ => null, _ => content);

    /// <summary>Nothing where there is no file. The system, asked for that alone, says the same when a disk fails for a moment.</summary>
    private static byte[] ReadBytes(string file)
    {
        try
        {
            return File.ReadAllBytes(file);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return [];
        }
    }

    private static bool IsDamaged(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            stream.CopyTo(Stream.Null);
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return WholeFile.IsDiskDamage(error);
        }
    }

    private static T? Parse<T>(string file, byte[] content, Func<byte[], T?> parse) where T : class
    {
        if (content.Length == 0) return null;
        try
        {
            return parse(content);
        }
        catch (Exception error)
        {
            Log.Warn($"{file} makes no sense: {error.Message}");
            return null;
        }
    }
}
