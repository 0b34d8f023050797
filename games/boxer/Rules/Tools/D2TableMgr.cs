using System.Globalization;

namespace RazoRadidEnter;

/// <summary>
/// Reads tables from text: a line of notes, one with the names of the fields, then a line for each record; tabs between the cells,
/// and the key in the first of them.
/// </summary>
public static class D2TableMgr
{
    private const int FieldLine = 2, ContentLine = 3;

    /// <summary>Without a text an empty table.</summary>
    public static Dictionary<string, Dictionary<string, string>> LoadTable(TextAsset? tableText, int fieldLine = FieldLine, int contentLine = ContentLine) =>
        tableText == null ? [] : LoadTableByText(tableText.Name, tableText.Text, fieldLine, contentLine);

    /// <summary>The records by their keys, in the order of the text.</summary>
    public static Dictionary<string, Dictionary<string, string>> LoadTableByText(string tableName, string tableText, int fieldLine = FieldLine,
        int contentLine = ContentLine)
    {
        var table = new Dictionary<string, Dictionary<string, string>>();
        string[]? fields = null;
        foreach (var (index, line) in tableText.Split('\n', StringSplitOptions.RemoveEmptyEntries).Index())
        {
            var number = index + 1;
            if (string.IsNullOrWhiteSpace(line)) continue;
            if (number == fieldLine) fields = [.. line.Split('\t').Select(name => name.Trim())];
            if (number < contentLine) continue;
            if (fields is null)
            {
                Log.Error($"ParseTable fieldCnt null(fieldLine: {fieldLine}), name: {tableName}");
                break;
            }

            var cells = line.Split('\t');
            if (cells.Length < 2 && cells.Length < fields.Length)
            {
                Log.Error($"这是一个空行,表:{tableName} , 行:{number}");
                continue;
            }

            var row = new Dictionary<string, string>();
            for (var i = 0; i < fields.Length; i++) row[fields[i]] = i < cells.Length ? cells[i].Trim() : "";
            if (!table.TryAdd(cells[0], row)) Log.Error($"{tableName}, {number}: '{cells[0]}' is there already.");
        }

        return table;
    }

    /// <summary>What a table is called: its record's class without "Ref", in small letters.</summary>
    public static string NameOf<TRef>() => typeof(TRef).Name[3..].ToLowerInvariant();

    /// <summary>Makes a typed record of each row. One that cannot be read is left out.</summary>
    public static bool LoadByTable<TKey, TRef>(Dictionary<TKey, TRef> _table, Dictionary<string, Dictionary<string, string>> parsed)
        where TKey : notnull where TRef : RefBase, new()
    {
        var line = ContentLine;
        foreach (var row in parsed.Values)
        {
            try
            {
                LoadGenericLineBySelf(_table, row, line);
            }
            catch (Exception error)
            {
                Log.Exception(error);
                Log.Error($"{NameOf<TRef>()}表第{line}行解析错误 字段填写错误或是枚举不存在或是存在空行");
            }

            line++;
        }

        Log.Info($"LoadTable:<{NameOf<TRef>()}> end !!! cnt:{_table.Count}");
        return true;
    }

    /// <summary>Keys are whole numbers, texts or names of an enumeration.</summary>
    public static void LoadGenericLineBySelf<TKey, TRef>(Dictionary<TKey, TRef> _table, Dictionary<string, string> row, int _line)
        where TKey : notnull where TRef : RefBase, new()
    {
        var made = new TRef();
        var text = row.GetValueOrDefault(made.GetFirstKeyName());
        object? key = typeof(TKey) == typeof(int) ? int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0
            : typeof(TKey) == typeof(string) ? text
            : typeof(TKey).IsEnum ? Enum.Parse(typeof(TKey), text!, ignoreCase: true)
            : throw new NotSupportedException($"{typeof(TKey).Name} is no key of a table.");
        made.LoadByLine(row, _line);
        made.ClearData();
        _table[(TKey)key!] = made;
    }
}
