namespace Quib;

/// <summary>
/// A table of these games: the first line is a note, the second names the columns. Nothing is quoted, so no cell holds a comma.
/// </summary>
public sealed class QuibTable
{
    public string[] Columns { get; private init; } = [];

    /// <summary>Each with a cell for every column.</summary>
    public List<string[]> Rows { get; } = [];

    /// <summary>Lines with too few or too many cells are left out, and empty ones.</summary>
    public static QuibTable Parse(string text)
    {
        var lines = text.Split('\n');
        if (lines.Length < 2) return new();
        var table = new QuibTable { Columns = lines[1].Split(',') };
        foreach (var line in lines.Skip(2))
            if (!string.IsNullOrWhiteSpace(line) && line.Split(',') is var cells && cells.Length == table.Columns.Length) table.Rows.Add(cells);
        return table;
    }

    /// <summary>A whole number; one that cannot be read is 0 and a line in the log.</summary>
    public static int Number(string cell)
    {
        if (int.TryParse(cell, out var number)) return number;
        Log.Error($"'{cell.Trim()}' in a table is no number.");
        return 0;
    }

    /// <summary>Numbers with a + between them.</summary>
    public static List<int> Numbers(string cell) => [.. cell.Split('+').Select(Number)];
}
