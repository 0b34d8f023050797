using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Zuz.Base;

namespace Zuz.GameUp;

/// <summary>JSON objects as plain dictionaries, which scripts can walk, read by kind and with a default.</summary>
internal static partial class JsonTable
{
    /// <exception cref="JsonException">It is no JSON object.</exception>
    public static Dictionary<string, object?> Parse(string text)
    {
        // Tools cut texts in the middle of a rare letter and write the half that is left: that becomes a sign for an unknown one.
        text = Escaped().Replace(text, static one => one.Length == @"\uD83D".Length ? @"\uFFFD" : one.Value);
        using var document = JsonDocument.Parse(text.TrimStart('\uFEFF').TrimEnd('\0'), JsonStyle.Document);
        return ToPlain(document.RootElement) as Dictionary<string, object?> ?? throw new JsonException("There is no JSON object.");
    }

    /// <summary>A text that came with the program, or nothing.</summary>
    public static Dictionary<string, object?>? Find(string resource)
    {
        var assets = World.Current.Assets;
        if (!assets.Has(resource) || assets.Find<TextAsset>(resource) is not { } text) return null;
        try
        {
            return Parse(text.Text);
        }
        catch (JsonException error)
        {
            Log.Error($"{resource} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Null when the key is missing.</summary>
    public static string? Text(this Dictionary<string, object?> table, string key) =>
        table.TryGetValue(key, out var value) ? ToText(value) : null;

    /// <summary>The text "true" in any letters, the JSON value, or a number that is not 0.</summary>
    public static bool IsTrue(this Dictionary<string, object?> table, string key)
    {
        var text = table.Text(key);
        return bool.TryParse(text, out var isTrue) ? isTrue
            : long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) && number != 0;
    }

    /// <summary>What is no number counts as missing.</summary>
    public static long Number(this Dictionary<string, object?> table, string key, long otherwise)
    {
        if (table.GetValueOrDefault(key) is not { } value) return otherwise;
        if (value is long whole) return whole;
        if (double.TryParse(ToText(value), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && Math.Abs(number) < long.MaxValue)
            return (long)Math.Round(number);
        Log.Warn($"{key} should be a number: {ToText(value)}");
        return otherwise;
    }

    /// <summary>Null when there is no list.</summary>
    public static string[]? Texts(this Dictionary<string, object?> table, string key) =>
        table.GetValueOrDefault(key) is List<object?> list ? [.. list.Select(ToText)] : null;

    public static void Merge(this Dictionary<string, object?> table, Dictionary<string, object?> other)
    {
        foreach (var (key, value) in other) table[key] = value;
    }

    public static string ToText(object? value) => value switch
    {
        null => "",
        string text => text,
        bool isTrue => isTrue ? "true" : "false",
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => AssetBundleManager.ToJson(value, (int)JsonModule.Compact),
    };

    private static object? ToPlain(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Object => ToDictionary(value),
        JsonValueKind.Array => value.EnumerateArray().Select(ToPlain).ToList(),
        JsonValueKind.String => value.GetString(),
        // Without the cast, whole ones would become fractions as well. One beyond all numbers could not be written again.
        JsonValueKind.Number =>
            value.TryGetInt64(out var whole) ? (object)whole : Math.Clamp(value.GetDouble(), double.MinValue, double.MaxValue),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    private static Dictionary<string, object?> ToDictionary(JsonElement value)
    {
        var table = new Dictionary<string, object?>();
        foreach (var member in value.EnumerateObject()) table[member.Name] = ToPlain(member.Value);
        return table;
    }

    /// <summary>Each letter that is written with a backslash; rare ones take two halves.</summary>
    [GeneratedRegex(@"\\(u[dD][89abAB]..\\u[dD][c-fC-F]..|u[dD][89a-fA-F]..|.)")]
    private static partial Regex Escaped();
}
