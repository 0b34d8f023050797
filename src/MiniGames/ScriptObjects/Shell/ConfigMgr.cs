using System.Globalization;
using Engine.Lua;
using Quib;

namespace DiviveZeri.lib_Ordwin;

/// <summary>A table of texts with named columns. Its first row tells the types.</summary>
public sealed class DataTable
{
    public List<string> Columns = [];
    public List<string[]> Rows = [];
}

/// <summary>
/// Reads tables for scripts: a line that nobody reads, the names of the columns, their types, then the rows. Nothing is quoted.
/// </summary>
public sealed class ConfigMgr : QuibMonoSingleton<ConfigMgr>
{
    /// <summary>Lines with too few or too many fields are left out.</summary>
    public DataTable ConvertCSVtoDataTable(string text)
    {
        string[][] lines = [.. text.Replace("\r", "").Split('\n').Select(line => line.Split(','))];
        return new() { Columns = [.. lines[1]], Rows = [.. lines[2..].Where(line => line.Length == lines[1].Length)] };
    }

    /// <summary>Writes a row into a table of a script.</summary>
    /// <param name="index">From 1 on.</param>
    public void SetLuaValue(DataTable table, int index, LuaTable? lua)
    {
        if (index == 0)
        {
            Log.Info("index cannot be 0");
            return;
        }

        for (var i = 0; i < table.Columns.Count; i++)
        {
            var type = table.Rows[0][i];
            var cell = lua is null ? "" : table.Rows[index][i];
            if (type is not ("int" or "float" or "bool" or "string" or "int[]" or "float[]" or "bool[]" or "string[]"))
                Log.Error($"not supported type : {type}");
            else if (lua is not null)
                lua[table.Columns[i]] = type switch
                {
                    "int" => int.Parse(cell, CultureInfo.InvariantCulture),
                    "float" => float.Parse(cell, CultureInfo.InvariantCulture),
                    "bool" => bool.Parse(cell),
                    _ => cell,
                };
        }
    }
}
