using System.Formats.Nrbf;
using System.Text;

namespace Kit;

/// <summary>
/// Keeps one small record in a file, in the binary form (MS-NRBF) in which older saves are. Members are whole and broken numbers,
/// truths, texts and lists of whole numbers. A file can hold nothing but the expected record: no other type is ever made from it.
/// Several windows of the client may keep the same record: see <see cref="SharedRecord"/>.
/// </summary>
public static class RecordFile
{
    private const string ListName =
        "System.Collections.Generic.List`1[[System.Int32, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089]]";

    private const int RootId = 1, LibraryId = 2;

    private static readonly string[] ListMembers = ["_items", "_size", "_version"];

    /// <summary>What each file held when it was last read or written here.</summary>
    private static readonly PerGame<Dictionary<string, byte[]>> Known = new(() => []);

    private enum Record : byte
    {
        Header = 0,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        NumberArray = 15,
    }

    private enum Kind : byte
    {
        Plain = 0,
        Text = 1,
        SystemClass = 3,
        PlainArray = 7,
    }

    private enum Plain : byte
    {
        Bool = 1,
        Int = 8,
        Float = 11,
    }

    /// <summary>Null when there is no such file, or when it holds something else.</summary>
    public static T? Read<T>(string file) where T : class, new() => SaveFile.Read(file, bytes =>
    {
        var record = Parse<T>(bytes);
        Known.Value[file] = bytes;
        return record;
    });

    /// <summary>Tells whether the disk has it. What other windows have changed is in the record, too, from then on.</summary>
    public static bool Write<T>(string file, T record) where T : class, new()
    {
        var merged = record;
        byte[] written = [];
        var isWritten = SaveFile.Write(file, Parse<T>, newest =>
        {
            if (newest is not null) SharedRecord.Follow(newest, Known.Value.TryGetValue(file, out var known) ? Parse<T>(known) : new(), record);
            merged = newest ?? record;
            return written = Format(merged);
        });
        if (!isWritten) return false;
        Known.Value[file] = written;
        foreach (var field in SharedRecord.FieldsOf<T>()) field.SetValue(record, field.GetValue(merged));
        return true;
    }

    public static byte[] Format<T>(T record) where T : class
    {
        using var stream = new MemoryStream();
        using var to = new BinaryWriter(stream, Encoding.UTF8);
        var fields = SharedRecord.FieldsOf<T>();
        var lists = new List<(int Id, List<int> Numbers)>();
        to.Write((byte)Record.Header);
        foreach (var number in new[] { RootId, -1, 1, 0 }) to.Write(number);
        to.Write((byte)Record.Library);
        to.Write(LibraryId);
        to.Write(typeof(T).Assembly.GetName().Name!);

        to.Write((byte)Record.Class);
        WriteNames(RootId, typeof(T).FullName!, [.. fields.Select(field => field.Name)]);
        foreach (var field in fields) to.Write((byte)KindOf(field.FieldType));
        foreach (var field in fields)
            if (KindOf(field.FieldType) == Kind.Plain) to.Write((byte)PlainOf(field.FieldType));
            else if (KindOf(field.FieldType) == Kind.SystemClass) to.Write(ListName);
        to.Write(LibraryId);

        var nextId = LibraryId + 1;
        foreach (var field in fields)
        {
            switch (field.GetValue(record))
            {
                case bool value: to.Write(value); break;
                case int value: to.Write(value); break;
                case float value: to.Write(value); break;
                case string value:
                    to.Write((byte)Record.Text);
                    to.Write(nextId++);
                    to.Write(value);
                    break;
                case List<int> value:
                    to.Write((byte)Record.Reference);
                    to.Write(nextId);
                    lists.Add((nextId, value));
                    // It takes two: its own and that of what it holds.
                    nextId += 2;
                    break;
                default: to.Write((byte)Record.Null); break;
            }
        }

        foreach (var (id, numbers) in lists)
        {
            to.Write((byte)Record.SystemClass);
            WriteNames(id, ListName, ListMembers);
            to.Write([(byte)Kind.PlainArray, (byte)Kind.Plain, (byte)Kind.Plain, (byte)Plain.Int, (byte)Plain.Int, (byte)Plain.Int, (byte)Record.Reference]);
            foreach (var number in new[] { id + 1, numbers.Count, 0 }) to.Write(number);
            to.Write((byte)Record.NumberArray);
            to.Write(id + 1);
            to.Write(numbers.Count);
            to.Write((byte)Plain.Int);
            foreach (var number in numbers) to.Write(number);
        }

        to.Write((byte)Record.End);
        to.Flush();
        return stream.ToArray();

        void WriteNames(int id, string name, string[] members)
        {
            to.Write(id);
            to.Write(name);
            to.Write(members.Length);
            foreach (var member in members) to.Write(member);
        }
    }

    /// <exception cref="FormatException">It is something else.</exception>
    public static T Parse<T>(byte[] bytes) where T : class, new()
    {
        try
        {
            var stored = NrbfDecoder.DecodeClassRecord(new MemoryStream(bytes));
            var fields = SharedRecord.FieldsOf<T>();
            if (!stored.TypeNameMatches(typeof(T)) || stored.MemberNames.Count() != fields.Length) throw new FormatException();
            var record = new T();
            foreach (var field in fields)
            {
                var value = stored.GetRawValue(field.Name);
                if (value is ClassRecord list) value = ReadList(list);
                if (value is not null) field.SetValue(record, value);
            }

            return record;
        }
        catch (Exception error)
        {
            // Nothing but the content is to blame.
            throw new FormatException($"This is no {typeof(T).Name}.", error);
        }
    }

    private static List<int> ReadList(ClassRecord list) =>
        [.. ((SZArrayRecord<int>)list.GetArrayRecord(ListMembers[0])!).GetArray()[..list.GetInt32(ListMembers[1])]];

    private static Kind KindOf(Type type) => type == typeof(string) ? Kind.Text : type == typeof(List<int>) ? Kind.SystemClass : Kind.Plain;

    private static Plain PlainOf(Type type) =>
        type == typeof(bool) ? Plain.Bool
        : type == typeof(int) ? Plain.Int
        : type == typeof(float) ? Plain.Float
        : throw new NotSupportedException($"A record cannot hold a {type.Name}.");
}
