using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Finds the asset that comes nearest to a name that nobody made: content asks for "Vfx_Confetti" or "explosion_large",
/// and gets "confetti" and "explosion 4".
/// </summary>
/// <param name="folder">Where the assets lie, as "sounds/".</param>
/// <param name="otherwise">What stands in when nothing fits.</param>
/// <param name="words">Lines of an asset's name without its size, a colon, and words that mean it. What says most about a name comes
/// first.</param>
internal sealed partial class StandIns(string folder, string otherwise, string words)
{
    private readonly (string Name, string[] Words)[] rows =
    [
        .. from line in words.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
           let colon = line.IndexOf(':')
           select (line[..colon], line[(colon + 1)..].Split(' ', StringSplitOptions.RemoveEmptyEntries)),
    ];

    private readonly Dictionary<string, string?> known = [];

    /// <summary>The path for a name; null when there is no content at all.</summary>
    public string? Find(AssetStore assets, string name)
    {
        if (known.TryGetValue(name, out var path)) return path;
        path = $"{folder}{name}";
        if (!assets.Has(path))
        {
            path = Nearest(assets.List(folder), name);
            Log.Info(path is null ? $"There is no '{name}' below {folder}, nor anything else."
                : $"There is no '{name}' below {folder}: '{path[folder.Length..]}' stands in.");
        }

        return known[name] = path;
    }

    private string? Nearest(IReadOnlyList<string> paths, string name)
    {
        if (paths.Count == 0) return null;
        var parts = Part().Matches(name).Select(part => part.Value.ToLowerInvariant()).ToArray();
        // What has no line of its own goes by its first word.
        var all = rows.Concat(paths.Select(path => Number().Replace(path[folder.Length..], ""))
            .Select(family => (Name: family, Words: new[] { family.Split(' ')[0] })));
        var family = all.FirstOrDefault(row => row.Words.Any(parts.Contains)).Name;
        if (family is null)
        {
            var whole = string.Concat(parts);
            family = all.Select(row => (row.Name, Length: row.Words.Max(word => IsIn(whole, word) ? word.Length : 0)))
                .MaxBy(row => row.Length) is { Length: > 0 } best
                ? best.Name
                : otherwise;
        }

        var size = parts.LastOrDefault(part => char.IsAsciiDigit(part[0])) is { Length: < 9 } digits ? int.Parse(digits) : SizeOf(parts);
        return InSize(paths, family, size);
    }

    /// <summary>Two letters may stand anywhere, two Chinese signs are a word.</summary>
    private static bool IsIn(string whole, string word) =>
        (word.Length > 2 || word[0] > '\u3400') && whole.Contains(word, StringComparison.Ordinal);

    /// <summary>Many things come in sizes: "pop 1" is the smallest.</summary>
    private string InSize(IReadOnlyList<string> paths, string family, int size)
    {
        var sizes = paths.Where(path => Number().Replace(path, "") == folder + family).ToArray();
        return sizes.Length == 0 ? paths[0]
            : sizes[size == int.MaxValue ? ^1 : size < 0 ? sizes.Length / 2 : (size + sizes.Length - 1) % sizes.Length];
    }

    private static int SizeOf(string[] parts) =>
        parts.Any(part => part is "small" or "little" or "light" or "xiao") ? 1
            : parts.Any(part => part is "large" or "big" or "huge" or "heavy" or "da") ? int.MaxValue : -1;

    [GeneratedRegex("[A-Z]?[a-z]+|[A-Z]+(?![a-z])|[0-9]+|[\u3400-\u9fff]+")]
    private static partial Regex Part();

    [GeneratedRegex(" [0-9]+$")]
    private static partial Regex Number();
}
