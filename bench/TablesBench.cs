/*
 * Measures exporting 100,000 table records into Lua against building such tables by hand through
 * raw stack calls. Rows are written as text, packed by TablePacker, and opened by a data center
 * that is given Files, which serves them from memory. All this happens before the timing; the
 * measured runs enter through two small Lua functions that call the registered export and build.
 */
using basetools;
using ContentBuilder;
using Engine.Lua;
using Zuz.Script;

namespace Bench;

[Area("tables")]
public static class TablesBench
{
    private const int Records = 100_000;

    public static IEnumerable<Measure> IntoScripts()
    {
        // Row 12 reads 12 | toy 12 | 36 | 5 | 0.5 | 12 2 3; Build uses its id, name, price, kind
        // and weight as constants.
        var rows = Enumerable.Range(0, Records).Select(i => $"{i} | toy {i % 500} | {i * 3} | {i % 7} | 0.5 | {i % 100} 2 3");
        var files = new Files(TablePacker.Pack([("toys", "id:int32 | name:string | price:int32 | kind:uint8 | weight:float | drops:int16[]\n"
            + string.Join('\n', rows))]));
        var center = CBaseToolsExporter.CreateBaseToolsLib().CreateDataCenter();
        if (!center.OpenDataSet(TablePacker.SetFile, "", files)) throw new InvalidDataException(center.GetLastError());

        var lua = new LuaRuntime();
        lua.Register("export", (runtime, stack) => center.ExportDataToLua(new GameSchemeMgr.LuaInstance(runtime, stack), -1, 1) ? 0
            : throw new InvalidDataException(center.GetLastError()));
        lua.Register("build", Build);
        var export = lua.Run("return function() export {} end")[0];
        var build = lua.Run("return function() build() end")[0];
        yield return new("100,000 records from a file into Lua", ((LuaFunction)export!).As<Action>(), "the same from constants", ((LuaFunction)build!)
            .As<Action>(), 2);
    }

    /// <summary>As one would write it by hand.</summary>
    private static int Build(LuaRuntime lua, nint stack)
    {
        LuaApi.NewTable(stack, Records, 0);
        for (var i = 1; i <= Records; i++)
        {
            LuaApi.NewTable(stack, 0, 6);
            Field("id"u8, 12);
            LuaApi.PushBytes(stack, "name"u8);
            LuaApi.PushBytes(stack, "toy 12"u8);
            // The key and value just pushed lie above the record, which puts it at -3; RawSet
            // takes both off and leaves the record on top.
            LuaApi.RawSet(stack, -3);
            Field("price"u8, 36);
            Field("kind"u8, 5);
            LuaApi.PushBytes(stack, "weight"u8);
            LuaApi.PushNumber(stack, 0.5);
            LuaApi.RawSet(stack, -3);
            LuaApi.PushBytes(stack, "drops"u8);
            LuaApi.NewTable(stack, 0, 2);
            Field("count"u8, 3);
            LuaApi.PushBytes(stack, "data"u8);
            LuaApi.NewTable(stack, 3, 0);
            for (var drop = 0; drop < 3; drop++)
            {
                LuaApi.PushInteger(stack, drop + 1);
                // With one value pushed the table is at -2; keys run from 0 to 2 for the values 1
                // to 3.
                LuaApi.RawSet(stack, -2, drop);
            }

            // Closes from the inside out: data into drops, drops into the record, then the record
            // into the outer table at i.
            LuaApi.RawSet(stack, -3);
            LuaApi.RawSet(stack, -3);
            LuaApi.RawSet(stack, -2, i);
        }

        return 0;

        void Field(ReadOnlySpan<byte> name, int value)
        {
            LuaApi.PushBytes(stack, name);
            LuaApi.PushInteger(stack, value);
            LuaApi.RawSet(stack, -3);
        }
    }

    private sealed class Files(List<(string Name, byte[] Bytes)> files) : IExternalFileSystem
    {
        /// <summary>
        /// An unknown name finds the default tuple, whose Bytes is null, and IsFileExist relies on
        /// that.
        /// </summary>
        public byte[]? ReadAllBytes(string path) => files.Find(file => file.Name == path).Bytes;

        public bool IsFileExist(string path) => ReadAllBytes(path) is not null;

        public string GetLastError() => "";
    }
}
