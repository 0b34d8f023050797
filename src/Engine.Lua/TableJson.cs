/*
 * Writes a script's table as JSON through System.Text.Json, in that direction only. Write chooses
 * between array and object, and WriteItem hands nested tables straight back to Write, so one
 * writer carries the depth through the whole recursion.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Lua;

/// <summary>Writes the tables of scripts: a list when they count from 1 without a gap, else an object.</summary>
internal sealed class TableJson : JsonConverter<LuaTable>
{
    private const int Deepest = 60;

    public override LuaTable Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        throw new NotSupportedException("Nothing is read into a script's table.");

    public override void Write(Utf8JsonWriter writer, LuaTable table, JsonSerializerOptions options)
    {
        // The writer's depth also counts what is open around the table, so 61 open levels are
        // refused even without a circle.
        if (writer.CurrentDepth > Deepest) throw new JsonException("A table of a script holds itself.");
        var pairs = table.Pairs();
        // Keys 1, 2 and "x" make three pairs against a length of 2, hence an object; an empty
        // table becomes {}.
        if (pairs.Count > 0 && pairs.Count == table.Length)
        {
            writer.WriteStartArray();
            for (var i = 1; i <= pairs.Count; i++) WriteItem(writer, table[i], options);
            writer.WriteEndArray();
            return;
        }

        writer.WriteStartObject();
        foreach (var (key, value) in pairs)
        {
            writer.WritePropertyName(key.ToString() ?? "");
            WriteItem(writer, value, options);
        }

        writer.WriteEndObject();
    }

    /// <summary>Functions and coroutines have no meaning outside.</summary>
    private void WriteItem(Utf8JsonWriter writer, object? value, JsonSerializerOptions options)
    {
        if (value is LuaTable table) Write(writer, table, options);
        else JsonSerializer.Serialize(writer, value is LuaReference ? null : value, options);
    }
}
