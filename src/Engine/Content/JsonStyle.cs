using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// How JSON is read that somebody may have written by hand: comments, a comma behind the last item and 4.0 for a whole number are no mistakes.
/// </summary>
[NotForScripts]
public static class JsonStyle
{
    /// <summary>For objects whose fields are kept as well as their properties. Others begin with a copy of it.</summary>
    public static readonly JsonSerializerOptions Fields = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new Whole<int>(), new Whole<uint>(), new Whole<long>(), new Whole<ulong>(), new Whole<short>(), new Whole<byte>() },
    };

    /// <summary>For those who look for single values.</summary>
    public static readonly JsonDocumentOptions Document = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private sealed class Whole<T> : JsonConverter<T> where T : struct, System.Numerics.IBinaryInteger<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var isNumber = reader.TokenType == JsonTokenType.Number
                || (reader.TokenType == JsonTokenType.String && options.NumberHandling.HasFlag(JsonNumberHandling.AllowReadingFromString));
            // What is said of it comes from the serializer, with its place.
            return isNumber && T.TryParse(reader.ValueSpan, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number
                : throw new JsonException();
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteNumberValue(decimal.CreateChecked(value));
    }
}
