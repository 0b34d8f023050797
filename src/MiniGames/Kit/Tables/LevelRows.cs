using System.Reflection;

namespace Kit;

/// <summary>
/// A plain table: one line of names, then a line for each level, found by its place. Every line has to end, the last one too.
/// A game derives its own class with the record that it fills: public whole numbers, broken numbers and texts.
/// </summary>
public abstract class LevelRows<TSelf, T> where TSelf : LevelRows<TSelf, T>, new() where T : new()
{
    private static readonly Type[] Known = [typeof(int), typeof(float), typeof(string)];

    private static TSelf? instance;

    /// <summary>Once read, a table stays for later levels.</summary>
    public static TSelf Instance => instance ??= new();

    public List<T> CSVDataList { get; } = [];

    /// <summary>The row of a level, by its place. There is none for levels beyond the table.</summary>
    public bool TryGet(int level, out T row)
    {
        var isThere = level >= 1 && level <= CSVDataList.Count;
        row = isThere ? CSVDataList[level - 1] : new();
        return isThere;
    }

    /// <summary>What a level has to load for its rows: nothing once they are known.</summary>
    public string[] Missing(string table) => CSVDataList.Count == 0 ? [table] : [];

    /// <summary>
    /// Reads the table among the assets of a level, unless its rows are known. Without one, or with one that makes no sense, levels go by what they
    /// have themselves.
    /// </summary>
    public void Read(EngineObject[] assets)
    {
        if (CSVDataList.Count > 0 || assets.OfType<TextAsset>().FirstOrDefault() is not { } table) return;
        try
        {
            LoadCSVData(table);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Adds the rows of a table to those that are there.</summary>
    public void LoadCSVData(TextAsset table)
    {
        var lines = table.Text.Split(table.Text.Contains('\r') ? '\r' : '\n');
        if (lines[^1].Trim() != "") Log.Warn($"The last line of a table has no end and is left out: {lines[^1].Trim()}");
        var fields = lines[0].Split(',').Select(name => typeof(T).GetField(name, BindingFlags.Instance | BindingFlags.Public)).ToArray();
        foreach (var line in lines.Skip(1).SkipLast(1))
        {
            var cells = line.Split(',');
            if (cells.Length < fields.Length) throw new FormatException($"'{line.Trim()}' has fewer cells than its table has names.");
            object row = new T();
            for (var i = 0; i < fields.Length; i++)
                if (fields[i] is { } field && Known.Contains(field.FieldType)) field.SetValue(row, CsvUtil.ParseString(cells[i], field.FieldType));
            CSVDataList.Add((T)row);
        }
    }
}
