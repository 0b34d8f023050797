using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zuz.Base;

/// <summary>How JSON from the update service is read: as it stands, with times in UTC.</summary>
public static class Converter
{
    public static readonly JsonSerializerOptions Settings = new(JsonStyle.Fields)
    {
        PropertyNameCaseInsensitive = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Converters = { new UtcTimes() },
    };

    private sealed class UtcTimes : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => DateTime.Parse(
            reader.GetString()!, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString("O", CultureInfo.InvariantCulture));
    }
}
