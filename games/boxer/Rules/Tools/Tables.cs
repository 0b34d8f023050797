using System.Globalization;

namespace RazoRadidEnter;

/// <summary>
/// Reads tables from text: a line of notes, one with the names of the fields, then a line for each record; tabs between the cells,
/// and the key in the first of them.
/// </summary>
public static class D2TableMgr
{
    private const int FieldLine = 2, ContentLine = 3;

    /// <summary>The records by their keys, in the order of the text.</summary>
    public static Dictionary<string, Dictionary<string, string>> LoadTableByText(string tableName, string tableText, int fieldLine = FieldLine, int contentLine = ContentLine)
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

    /// <summary>Makes a typed record of each row. One that cannot be read is left out.</summary>
    public static bool LoadByTable<TRef>(Dictionary<int, TRef> _table, Dictionary<string, Dictionary<string, string>> rows) where TRef : RefBase, new()
    {
        var line = ContentLine;
        foreach (var row in rows.Values)
        {
            var made = new TRef();
            try
            {
                made.LoadByLine(row, line);
                _table[made.GetInt(made.GetFirstKeyName())] = made;
            }
            catch (Exception error) when (error is ArgumentException or FormatException or OverflowException)
            {
                Log.Exception(error);
                Log.Error($"{typeof(TRef).Name}表第{line}行解析错误 字段填写错误或是枚举不存在或是存在空行");
            }

            line++;
        }

        return true;
    }
}

/// <summary>Fills the tables of the game from their texts.</summary>
public sealed class RefDataMgr : Singleton<RefDataMgr>
{
    /// <summary>False when there is no such text; the table stays as it was.</summary>
    public bool LoadGeneric<TRef>(Dictionary<int, TRef> _table, string? text) where TRef : RefBase, new() =>
        text != null && D2TableMgr.LoadByTable(_table, D2TableMgr.LoadTableByText(typeof(TRef).Name[3..].ToLowerInvariant(), text));
}

/// <summary>A record of a table. Each kind reads its own fields.</summary>
public abstract class RefBase
{
    private Dictionary<string, string> lineValue = [];
    private int line;

    public virtual string GetFirstKeyName() => "refbase";

    public virtual void LoadByLine(Dictionary<string, string> _value, int _line) => (lineValue, line) = (_value, _line);

    public int GetInt(string key) => int.TryParse(Cell(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public float GetFloat(string key) => float.TryParse(Cell(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public string GetString(string key) => Cell(key);

    public bool GetBool(string key)
    {
        var cell = Cell(key);
        if (cell == "") return false;
        return bool.TryParse(cell, out var value) ? value : Complain(key, cell);
    }

    /// <summary>The first value where the cell is empty or names none.</summary>
    public T GetEnum<T>(string key) where T : struct, Enum
    {
        var cell = Cell(key);
        if (cell == "") return default;
        if (Enum.TryParse<T>(cell, true, out var value)) return value;
        Log.Error($"字段名{key}:填写错误 {typeof(T).Name}枚举不存在{cell}这个值, 将返回一个默认值");
        return default;
    }

    /// <summary>Parts stand between semicolons.</summary>
    public List<T> GetList<T>(string key, Func<string, T> read) => Cell(key) is "" ? [] : [.. Cell(key).Split(';').Select(part => read(part.Trim()))];

    private string Cell(string key)
    {
        if (lineValue.TryGetValue(key, out var cell)) return cell;
        Complain(key, "");
        return "";
    }

    private bool Complain(string key, string cell)
    {
        Log.Error($"表\"{GetType().FullName}\"：第{line}行第{key}列数据填写错误: {cell}");
        return false;
    }
}

/// <summary>What stands behind big numbers, such as "k".</summary>
public sealed class RefUnits : RefBase
{
    private static readonly PerGame<Dictionary<int, RefUnits>> Cache = new(() => []);

    public static Dictionary<int, RefUnits> cacheMap => Cache.Value;

    public int UnitsID { get; private set; }

    public string Part { get; private set; } = "";

    public static RefUnits? GetRef(int id)
    {
        if (cacheMap.TryGetValue(id, out var known)) return known;
        Log.Error($"error RefUnits key:{id}");
        return null;
    }

    public override string GetFirstKeyName() => "UnitsID";

    public override void LoadByLine(Dictionary<string, string> _value, int _line)
    {
        base.LoadByLine(_value, _line);
        (UnitsID, Part) = (GetInt("UnitsID"), GetString("Part"));
    }
}
