/*
 * Turns rows of text cells into typed records. A loader hands LoadByLine a row; the override calls
 * the base first, which stores the row, then fills its own properties through the getters, which
 * look cells up with Cell. The key is read from the same row afterwards, under the name from
 * GetFirstKeyName, so ClearData may only follow that. RefUnits is such a record, kept in a map by
 * its id.
 */
using System.Globalization;

namespace RazoRadidEnter;

/// <summary>A record of a table. Each kind reads its own fields in <see cref="LoadByLine"/>; bad cells are reported and read as nothing.</summary>
public abstract class RefBase
{
    private const char Between = ';';

    /// <summary>
    /// Replaced as a whole, not emptied, so ClearData leaves the caller's dictionary untouched.
    /// </summary>
    private Dictionary<string, string> lineValue = [];
    private int line;

    /// <summary>
    /// A kind loaded into a table by number needs its own key column here. Without a column
    /// "refbase", GetInt gives 0 for each row, and later records overwrite earlier ones.
    /// </summary>
    public virtual string GetFirstKeyName() => "refbase";

    public virtual void LoadByLine(Dictionary<string, string> _value, int _line) => (lineValue, line) = (_value, _line);

    /// <summary>The row was read.</summary>
    public void ClearData() => lineValue = [];

    /// <summary>
    /// Empty text, "1.5" or a number too big for int gives 0 without a message; a missing column
    /// also gives 0, but Cell logs it.
    /// </summary>
    public int GetInt(string key) => int.TryParse(Cell(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public float GetFloat(string key) => float.TryParse(Cell(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public string GetString(string key) => Cell(key);

    public bool GetBool(string key)
    {
        var cell = Cell(key);
        // "TRUE" passes, as case doesn't matter; "1" is reported and gives false. An empty cell is
        // false without a report here.
        if (!bool.TryParse(cell, out var value) && cell != "") Complain(key, cell);
        return value;
    }

    /// <summary>The first value where the cell is empty or names none.</summary>
    /// <exception cref="ArgumentException">There is no such column: the row means nothing.</exception>
    public T GetEnum<T>(string key) where T : struct, Enum
    {
        var cell = Cell(key);
        // Checked after Cell, so that the table and line are logged before the throw.
        if (!lineValue.ContainsKey(key)) throw new ArgumentException($"There is no column '{key}'.");
        if (cell == "") return default;
        if (Enum.TryParse<T>(cell, true, out var value)) return value;
        Log.Error($"字段名{key}:填写错误 {typeof(T).Name}枚举不存在{cell}这个值, 将返回一个默认值");
        return default;
    }

    /// <summary>The parts between semicolons.</summary>
    public List<T?> GetList<T>(string key)
    {
        var cell = Cell(key);
        // The "x" in "1;x;3", read as int, is reported and becomes 0, giving [1, 0, 3].
        return cell == "" ? [] : Split<T>(cell, Between, () => Complain(key, cell));
    }

    /// <summary>The parts of any text.</summary>
    public static List<T?> GetList<T>(string? orgi, char separator)
    {
        if (!string.IsNullOrEmpty(orgi)) return Split<T>(orgi, separator, () => Log.Error($"字符串转换失败,原字符串为{orgi}"));
        Log.Error($"原字符串{orgi}：为空");
        return [];
    }

    /// <summary>A text, number, truth or name of an enumeration; nothing where it is none.</summary>
    public static object? ParseValue(string text, Type type)
    {
        text = text.Trim();
        if (type == typeof(string)) return text;
        // An empty part is no error for a number: "1;;3" gives a 0 in the middle.
        if (text == "") return type.IsValueType ? Activator.CreateInstance(type) : null;
        try
        {
            return type.IsEnum ? Enum.Parse(type, text, ignoreCase: true) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or InvalidCastException)
        {
            Log.Error($"ParseValue type:{type.Name}, value:{text}, failed: {error.Message}");
            return null;
        }
    }

    private static List<T?> Split<T>(string text, char separator, Action complain)
    {
        var parts = new List<T?>();
        foreach (var part in text.Split(separator))
        {
            var value = ParseValue(part, typeof(T));
            if (value is null) complain();
            // A failed part still takes its place, so later parts keep their index.
            parts.Add(value is T fit ? fit : default);
        }

        return parts;
    }

    private string Cell(string key)
    {
        // A cell that is there but empty returns quietly; only an absent column is reported.
        if (lineValue.TryGetValue(key, out var cell)) return cell;
        Complain(key, "");
        return "";
    }

    private void Complain(string key, string cell) => Log.Error($"表\"{GetType().FullName}\"：第{line}行第{key}列数据填写错误: {cell}");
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
        // Finds nothing until the table has been loaded into cacheMap.
        if (cacheMap.TryGetValue(id, out var known)) return known;
        Log.Error($"error RefUnits key:{id}");
        return null;
    }

    public override string GetFirstKeyName() => "UnitsID";

    public override void LoadByLine(Dictionary<string, string> _value, int _line)
    {
        // Must come first: the getters below read the row that it stores.
        base.LoadByLine(_value, _line);
        UnitsID = GetInt("UnitsID");
        Part = GetString("Part");
    }
}
