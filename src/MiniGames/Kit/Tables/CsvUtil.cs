using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Kit;

/// <param name="strict">Warns of every line that lacks a cell.</param>
/// <param name="fieldLineNum">The line with the names, from 0.</param>
/// <param name="dataStartLineNum">The first line with data.</param>
/// <param name="dataStartColumnNum">Columns before it are notes.</param>
public readonly record struct CsvConfig(bool strict, int fieldLineNum, int dataStartLineNum, int dataStartColumnNum);

/// <summary>Reads tables whose header names the members of a record: "ai_shot_interval" fills <c>m_aiShotInterval</c>.</summary>
public static partial class CsvUtil
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase;

    public static CsvConfig CreateConfig(bool strict, int fieldLineNum, int startLineNum, int startColumnNum) =>
        new(strict, fieldLineNum, startLineNum, startColumnNum);

    public static List<T> LoadObjects<T>(byte[] datas, CsvConfig csvConfig) where T : new()
    {
        using var reader = new StreamReader(new MemoryStream(datas));
        return LoadObjects<T>(reader, csvConfig);
    }

    public static List<T> LoadObjects<T>(TextReader rdr, CsvConfig config) where T : new()
    {
        var records = new List<T>();
        Dictionary<string, int>? columns = null;
        for (var number = 0; rdr.ReadLine() is { } line; number++)
        {
            if (number == config.fieldLineNum && number < config.dataStartLineNum) columns = ParseHeader(line, config);
            if (number < config.dataStartLineNum) continue;
            if (columns is null) break;
            var record = new T();
            if (Fill(record, line, columns, config.strict)) records.Add(record);
        }

        return records;
    }

    /// <summary>The cells of a line. Quotes protect commas; a comma at the end begins no further cell.</summary>
    public static IEnumerable<string> EnumerateCsvLine(string line) =>
        Cell().Matches(line).Select(cell => cell.Groups["quoted"].Success ? cell.Groups["quoted"].Value : cell.Groups["plain"].Value);

    internal static object Parse(string text, Type type) =>
        type == typeof(string) ? text
        : type.IsEnum ? Enum.Parse(type, text)
        : Convert.ChangeType(text.Trim(), type, CultureInfo.InvariantCulture);

    private static Dictionary<string, int> ParseHeader(string header, CsvConfig config)
    {
        var map = new Dictionary<string, int>();
        foreach (var (column, cell) in EnumerateCsvLine(header).Index())
        {
            if (column < config.dataStartColumnNum || cell.Trim().StartsWith('#')) continue;
            map[MemberName(string.Concat(cell.Where(letter => !char.IsWhiteSpace(letter))))] = column;
        }

        return map;
    }

    private static string MemberName(string cell)
    {
        var words = cell.Split('_');
        return "m_" + words[0] + string.Concat(words.Skip(1).Select(word => word == "array" ? "Text" : char.ToUpperInvariant(word[0]) + word[1..]));
    }

    /// <summary>Whether anything was set.</summary>
    private static bool Fill(object record, string line, Dictionary<string, int> columns, bool isStrict)
    {
        var (cells, isSet) = (EnumerateCsvLine(line).ToArray(), false);
        foreach (var (name, column) in columns)
        {
            if (column < cells.Length) isSet |= Set(record, name, cells[column]);
            else if (isStrict) Log.Warn($"CsvUtil: error parsing line '{line}': not enough fields");
        }

        return isSet;
    }

    private static bool Set(object record, string name, string text)
    {
        var (property, field) = (record.GetType().GetProperty(name, Members), record.GetType().GetField(name, Members));
        property?.SetValue(record, Parse(text, property.PropertyType));
        field?.SetValue(record, Parse(text, field.FieldType));
        return property is not null || field is not null;
    }

    [GeneratedRegex("""\G(?:(?=[,\r\n])|"(?<quoted>(?:[^"]|"")+)"|(?<plain>[^,\r\n]+)),?""")]
    private static partial Regex Cell();
}
