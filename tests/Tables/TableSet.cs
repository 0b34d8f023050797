/*
 * Packs tables given as text into files held in memory, and serves as the file system from which
 * the exporter reads them. Export opens the set, registers a function that fills a Lua table and
 * lets a script call it on the global t. Changes made to Files or by Edit between two exports are
 * seen by the next one, which opens the set again.
 */
using basetools;
using ContentBuilder;
using Engine.Lua;
using Zuz.Script;

namespace Tests.Tables;

/// <summary>A set in memory, and scripts that read it.</summary>
internal sealed class TableSet : IExternalFileSystem, IDisposable
{
    public readonly Dictionary<string, byte[]> Files;

    public TableSet(params (string Name, string Text)[] tables)
    {
        Files = TablePacker.Pack(tables).ToDictionary(file => file.Name, file => file.Bytes);
        Lua.Run("t = {}");
    }

    public LuaRuntime Lua { get; } = new();

    /// <summary>Fills the global t; gives what went wrong, or nothing.</summary>
    public string Export(int file = -1)
    {
        var center = CBaseToolsExporter.CreateBaseToolsLib().CreateDataCenter();
        if (!center.OpenDataSet(TablePacker.SetFile, "", this)) return center.GetLastError();
        var isDone = false;
        // The exporter works on a running script's state and stack, so it is called from inside
        // one; isDone carries the outcome out.
        Lua.Register("export", (lua, stack) =>
        {
            isDone = center.ExportDataToLua(new GameSchemeMgr.LuaInstance(lua, stack), -1, file);
            return 0;
        });
        Lua.Run("export(t)");
        return isDone ? "" : center.GetLastError();
    }

    /// <summary>Rewrites what the set says of itself.</summary>
    public void Edit(string before, string after) => Files[TablePacker.SetFile] = [.. System.Text.Encoding.UTF8.GetBytes(
        System.Text.Encoding.UTF8.GetString(Files[TablePacker.SetFile]).Replace(before, after))];

    public void Dispose() => Lua.Dispose();

    byte[]? IExternalFileSystem.ReadAllBytes(string path) => Files.GetValueOrDefault(path);

    bool IExternalFileSystem.IsFileExist(string path) => Files.ContainsKey(path);

    string IExternalFileSystem.GetLastError() => "";
}
