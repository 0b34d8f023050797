/*
 * Writes and reads JSON with the same JsonStyle.Fields options, so both directions agree on the
 * format.
 */
using System.Text.Json;

namespace Quib;

public static class JsonHelper
{
    public static string ToJson(object obj) => JsonSerializer.Serialize(obj, JsonStyle.Fields);

    public static T? FromJson<T>(string str)
    {
        // Deserializing does not call EndInit, so it follows here; null and other types skip it.
        var read = JsonSerializer.Deserialize<T>(str, JsonStyle.Fields);
        (read as System.ComponentModel.ISupportInitialize)?.EndInit();
        return read;
    }

    /// <summary>Several objects in one text.</summary>
    public static T[] FromJsonArr<T>(string value, char[] toSplit) =>
        [.. value.Split(toSplit, StringSplitOptions.RemoveEmptyEntries).Select(FromJson<T>).OfType<T>()];
}
