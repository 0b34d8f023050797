using System.Buffers;
using System.ComponentModel;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;

namespace Kit;

/// <param name="strict">Warns of every line that lacks a cell.</param>
/// <param name="fieldLineNum">The line with the names, from 0.</param>
/// <param name="dataStartLineNum">The first line with data.</param>
/// <param name="dataStartColumnNum">Columns before it are notes.</param>
public readonly record struct CsvConfig(bool strict, int fieldLineNum, int dataStartLineNum, int dataStartColumnNum);

/// <summary>
/// Reads tables whose header names the members of a record: "ai_shot_interval" fills <c>m_aiShotInterval</c>.
/// What it writes has the members' own names: <see cref="LoadObject{T}(TextReader, ref T)"/> reads those again.
/// </summary>
public static partial class CsvUtil
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>A value with one of them is written between quotes.</summary>
    private static readonly SearchValues<char> quotedChars = SearchValues.Create(",;\n");

    public static CsvConfig CreateConfig(bool strict, int fieldLineNum, int startLineNum, int startColumnNum) =>
        new(strict, fieldLineNum, startLineNum, startColumnNum);

    public static List<T> LoadObjects<T>(byte[] datas, CsvConfig csvConfig) where T : new()
    {
        using var reader = new StreamReader(new MemoryStream(datas));
        return LoadObjects<T>(reader, csvConfig);
    }

    public static List<T> LoadObjects<T>(string filename, CsvConfig csvConfig) where T : new()
    {
        using var reader = File.OpenText(filename);
        return LoadObjects<T>(reader, csvConfig);
    }

    public static List<T> LoadObjects<T>(TextReader rdr, CsvConfig config) where T : new()
    {
        var records = new List<T>();
        if (config.fieldLineNum < 0 || config.fieldLineNum >= config.dataStartLineNum) return records;
        Dictionary<string, int>? columns = null;
        for (var number = 0; rdr.ReadLine() is { } line; number++)
        {
            if (number == config.fieldLineNum) columns = ParseHeader(line, config);
            if (number < config.dataStartLineNum) continue;
            object record = new T();
            if (ParseLineToObject(line, columns!, record, config)) records.Add((T)record);
        }

        if (columns is null) throw new InvalidDataException("The table ends before the line with its names.");
        return records;
    }

    /// <inheritdoc cref="LoadObject{T}(TextReader, ref T)"/>
    public static void LoadObject<T>(string filename, ref T destObject) where T : notnull
    {
        using var reader = File.OpenText(filename);
        LoadObject(reader, ref destObject);
    }

    /// <summary>Fills one record from lines with a name and a value. Those that begin with # are notes.</summary>
    public static void LoadObject<T>(TextReader rdr, ref T destObject) where T : notnull
    {
        object record = destObject;
        while (rdr.ReadLine() is { } line)
        {
            if (line.StartsWith('#')) continue;
            if (EnumerateCsvLine(line).Take(2).ToArray() is [var name, var value]) SetField(RemoveSpaces(name), value, record);
            else Log.Warn($"CsvUtil: ignoring line '{line}': not enough fields");
        }

        destObject = (T)record;
    }

    /// <inheritdoc cref="SaveObjects{T}(IEnumerable{T}, TextWriter)"/>
    public static void SaveObjects<T>(IEnumerable<T> objs, string filename) where T : notnull => File.Replace(filename, file =>
    {
        using var writer = new StreamWriter(file, Encoding.UTF8, leaveOpen: true);
        SaveObjects(objs, writer);
    });

    /// <summary>Writes the public fields: a line with their names, then one for each record.</summary>
    public static void SaveObjects<T>(IEnumerable<T> objs, TextWriter w) where T : notnull
    {
        var fields = typeof(T).GetFields();
        WriteHeader(fields, w);
        foreach (var (place, record) in objs.Index())
        {
            if (place > 0) w.Write('\n');
            WriteObjectToLine(record, fields, w);
        }
    }

    /// <inheritdoc cref="SaveObject{T}(T, TextWriter)"/>
    public static void SaveObject<T>(T obj, string filename) where T : notnull => File.Replace(filename, file =>
    {
        using var writer = new StreamWriter(file, Encoding.UTF8, leaveOpen: true);
        SaveObject(obj, writer);
    });

    /// <summary>Writes a line for each public field, with its name and value.</summary>
    public static void SaveObject<T>(T obj, TextWriter w) where T : notnull =>
        w.Write(string.Join('\n', typeof(T).GetFields().Select(field => $"{field.Name},{TextOf(field, obj)}")));

    public static void WriteHeader(FieldInfo[] fi, TextWriter w) => w.Write(string.Join(',', fi.Select(field => field.Name)) + '\n');

    public static void WriteObjectToLine<T>(T obj, FieldInfo[] fi, TextWriter w) where T : notnull =>
        w.Write(string.Join(',', fi.Select(field => TextOf(field, obj))));

    /// <summary>The cells of a line. Quotes protect commas; a comma at the end begins no further cell.</summary>
    public static IEnumerable<string> EnumerateCsvLine(string line) =>
        Cell().Matches(line).Select(cell => cell.Groups["quoted"].Success ? cell.Groups["quoted"].Value : cell.Groups["plain"].Value);

    /// <summary>Whole numbers may be hexadecimal, as in #1F, 0x1F and &amp;h1F.</summary>
    internal static object? ParseString(string strValue, Type type) => TypeDescriptor.GetConverter(type).ConvertFromInvariantString(strValue);

    private static Dictionary<string, int> ParseHeader(string header, CsvConfig config)
    {
        var map = new Dictionary<string, int>();
        foreach (var (column, cell) in EnumerateCsvLine(header).Index())
        {
            if (column < config.dataStartColumnNum || cell.Trim().StartsWith('#')) continue;
            map[ConvertFieldName(RemoveSpaces(cell))] = column;
        }

        return map;
    }

    private static string ConvertFieldName(string source)
    {
        var words = source.Split('_');
        return "m_" + words[0] + string.Concat(words.Skip(1)
            .Select(word => word == "array" ? "Text" : word == "" ? "" : char.ToUpperInvariant(word[0]) + word[1..]));
    }

    private static string RemoveSpaces(string text) => string.Concat(text.Where(letter => !char.IsWhiteSpace(letter)));

    /// <summary>Whether anything was set.</summary>
    private static bool ParseLineToObject(string line, Dictionary<string, int> columns, object destObject, CsvConfig config)
    {
        var cells = EnumerateCsvLine(line).ToArray();
        var isSet = false;
        foreach (var (name, column) in columns)
        {
            if (column < cells.Length) isSet |= SetField(name, cells[column], destObject);
            else if (config.strict) Log.Warn($"CsvUtil: error parsing line '{line}': not enough fields");
        }

        return isSet;
    }

    private static bool SetField(string fieldName, string val, object destObject)
    {
        bool IsMeant(MemberInfo member) => member.Name.Equals(fieldName, StringComparison.OrdinalIgnoreCase);
        var property = destObject.GetType().GetProperties(Members).FirstOrDefault(property => property.CanWrite && IsMeant(property));
        var field = destObject.GetType().GetFields(Members).FirstOrDefault(IsMeant);
        property?.SetValue(destObject, ParseString(val, property.PropertyType));
        field?.SetValue(destObject, ParseString(val, field.FieldType));
        return property is not null || field is not null;
    }

    private static string TextOf(FieldInfo field, object record)
    {
        var text = Convert.ToString(field.GetValue(record), CultureInfo.InvariantCulture) ?? "";
        return text.AsSpan().ContainsAny(quotedChars) ? $"\"{text}\"" : text;
    }

    [GeneratedRegex("""\G(?:[\r\n]|(?:(?=,)|"(?<quoted>(?:[^"]|"")+)"|(?<plain>[^,\r\n]+)),?)""")]
    private static partial Regex Cell();
}
