/*
 * Parses the short text that describes the layout of a field, and reads values by it without any
 * C# type. ReadSchema turns the schema of a type into names and kinds; ReadFields takes these
 * through the bytes of a record, and Read calls itself for entries and ReadFields for records
 * within. The outcome is a tree of LooseValue and LooseRecord, which StoredConversion fits to
 * today's types. Reads must keep to the order and sizes of the schema, since one wrong step shifts
 * all that follows in the same part.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A value read without knowing its type.</summary>
/// <param name="Bytes">The block that plain values form.</param>
internal sealed record LooseValue(StoredKind Kind, byte[]? Bytes = null, int Count = 0, IReadOnlyList<LooseValue>? Items = null,
    object? Value = null);

/// <summary>
/// A field that was not marked as stored is missing from Fields, which is not the same as being
/// there with null.
/// </summary>
internal sealed record LooseRecord(StoredType Type, IReadOnlyList<(string Name, LooseValue Value)> Fields);

/// <summary>
/// The layout of a value, as files describe it. With that, files of older types can still be read, and any file can be printed.
/// </summary>
internal sealed class StoredKind
{
    private enum Codes
    {
        Number,
        Plain,
        Text,
        Link,
        List,
        Map,
        Record,
    }

    private static readonly Dictionary<string, (int Size, Func<byte[], object> Read)> Numbers = new()
    {
        ["bool"] = (1, bytes => bytes[0] != 0), ["char"] = (2, bytes => (char)MemoryMarshal.Read<ushort>(bytes)),
        ["i8"] = (1, bytes => (sbyte)bytes[0]), ["u8"] = (1, bytes => bytes[0]),
        ["i16"] = (2, bytes => MemoryMarshal.Read<short>(bytes)), ["u16"] = (2, bytes => MemoryMarshal.Read<ushort>(bytes)),
        ["i32"] = (4, bytes => MemoryMarshal.Read<int>(bytes)), ["u32"] = (4, bytes => MemoryMarshal.Read<uint>(bytes)),
        ["i64"] = (8, bytes => MemoryMarshal.Read<long>(bytes)), ["u64"] = (8, bytes => MemoryMarshal.Read<ulong>(bytes)),
        ["f32"] = (4, bytes => MemoryMarshal.Read<float>(bytes)), ["f64"] = (8, bytes => MemoryMarshal.Read<double>(bytes)),
    };

    private readonly Codes code;
    /// <summary>
    /// The bytes that a value takes, or 0 where this differs from value to value.
    /// </summary>
    private readonly int size;
    /// <summary>
    /// The entries of a list or the keys of a map; the field value is set for maps only.
    /// </summary>
    private readonly StoredKind? item;
    private readonly StoredKind? value;
    private readonly string number = "";

    /// <summary>
    /// Reads one kind from at onwards and leaves at behind it, so the outer kind goes on where the
    /// inner one ended: {text:[i32]} is a map from texts to lists of i32.
    /// </summary>
    private StoredKind(ReadOnlySpan<char> text, ref int at)
    {
        if (at >= text.Length) throw new DamagedException("a type without sense");
        var start = at;
        switch (text[at])
        {
            case '@':
                at++;
                code = Codes.Record;
                break;
            case '[':
                at++;
                (code, item) = (Codes.List, new(text, ref at));
                Skip(text, ref at, ']');
                break;
            case '{':
                at++;
                (code, item) = (Codes.Map, new(text, ref at));
                Skip(text, ref at, ':');
                value = new(text, ref at);
                Skip(text, ref at, '}');
                break;
            default:
                while (at < text.Length && char.IsAsciiLetterOrDigit(text[at])) at++;
                var word = text[start..at].ToString();
                // What follows '=' does not matter for reading and is passed over up to the next
                // ']', '}' or ':'. A part in round brackets is skipped up to its ')', so such
                // signs within it end nothing. All of it stays in Text, which StoredConversion
                // compares.
                if (at < text.Length && text[at] == '=')
                {
                    while (at < text.Length && text[at] is not (']' or '}' or ':' or '(')) at++;
                    if (at < text.Length && text[at] == '(')
                        while (at < text.Length && text[at++] != ')') { }
                }

                if (word is "text" or "link") code = word == "text" ? Codes.Text : Codes.Link;
                else if (Numbers.TryGetValue(word, out var known))
                {
                    code = Codes.Number;
                    number = word;
                    size = known.Size;
                }
                else if (int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var length) && length > 0)
                {
                    code = Codes.Plain;
                    size = length;
                }
                else throw new DamagedException($"an unknown kind of value, '{word}'");
                break;
        }

        Text = text[start..at].ToString();
    }

    public string Text { get; }

    public StoredKind? Item => item;

    private bool IsBlock => size > 0;

    public static List<(string Name, StoredKind Kind)> ReadSchema(string schema)
    {
        var fields = new List<(string, StoredKind)>();
        foreach (var line in schema.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var space = line.IndexOf(' ');
            var at = 0;
            // Each opening sign costs one more nested constructor call, so they are counted before
            // parsing; a damaged schema could otherwise use up the stack.
            if (space < 0 || line.Count(letter => letter is '[' or '{') > StoreWriter.DeepestRecord)
                throw new DamagedException("a type without sense");
            fields.Add((line[..space], new(line.AsSpan(space + 1), ref at)));
        }

        return fields;
    }

    public static LooseRecord ReadFields(StoreReader from, StoredType type)
    {
        var marks = 0;
        var fields = new List<(string, LooseValue)>();
        for (var i = 0; i < type.Fields.Count; i++)
        {
            // A byte of marks stands before each group of eight fields, not all of them in front:
            // field 9 is bit 1 of the second byte, which is read after the values of fields 0 to
            // 7.
            if (i % 8 == 0) marks = from.Raw<byte>();
            if ((marks & 1 << i % 8) == 0) continue;
            // Lets StoredLoader name the field if reading it fails.
            from.Field = $"{type.Name}.{type.Fields[i].Name}";
            fields.Add((type.Fields[i].Name, type.Fields[i].Kind.Read(from)));
        }

        return new(type, fields);
    }

    public LooseValue Read(StoreReader from)
    {
        switch (code)
        {
            case Codes.Number: return new(this, Value: Numbers[number].Read(from.Bytes(size).ToArray()));
            case Codes.Plain: return new(this, from.Bytes(size).ToArray());
            case Codes.Text: return new(this, Value: from.Text());
            case Codes.Link: return new(this, Value: from.Link());
            case Codes.Record:
                if (from.Type() is not { } type) return new(this);
                from.Enter();
                var record = ReadFields(from, type);
                from.Leave();
                return new(this, Value: record);
        }

        // 0 stands for no list at all and 1 for an empty one, so 4 means three entries.
        var count = from.Number() - 1;
        if (count < 0) return new(this, Count: -1);
        // Entries of a fixed size are taken as one block, 12 bytes for three i32. An absurd count
        // throws here instead of wrapping round to a small size.
        if (code == Codes.List && item!.IsBlock) return new(this, from.Bytes(checked(count * item.size)).ToArray(), count);
        // An entry takes at least one byte, so a larger count can only be damage.
        if (count > from.Left) throw new DamagedException($"{count} entries where {from.Left} bytes are left");
        from.Enter();
        var items = new List<LooseValue>();
        for (var i = 0; i < count; i++)
        {
            items.Add(item!.Read(from));
            // Keys and values alternate, so a map of two pairs has a Count of 2 but four Items.
            if (value is not null) items.Add(value.Read(from));
        }

        from.Leave();
        return new(this, Count: count, Items: items);
    }

    private static void Skip(ReadOnlySpan<char> text, ref int at, char expected)
    {
        if (at >= text.Length || text[at++] != expected) throw new DamagedException("a type without sense");
    }
}
