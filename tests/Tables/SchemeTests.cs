/*
 * Follows data tables from a shipped bundle into Lua. Set packs tables written as text into a
 * bundle, the client ships it, and a GameSchemeMgr loads it for the scripts. Loading takes frames,
 * so scripts count finished loads in a global and the test waits for that number before it goes
 * on.
 */
using ContentBuilder;
using Tests.Bundles;
using Zuz.Script;

namespace Tests.Tables;

/// <summary>Data tables on their whole way: from a bundle into a script.</summary>
[Collection("client")]
public sealed class SchemeTests : IDisposable
{
    private readonly BundleClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void ScriptsOpenTheirTables()
    {
        LuaEnvironment.Restart();
        client.Ship("gamescp", Set(("items", "name:string\n# What the shop sells.\nhat\n#.#"))).Ship("lang/en", Set(("texts", "text:string\nHello")))
            .Ship("lang/de", Set(("texts", "text:string\nHallo"))).Start();
        var manager = client.Stage.World.Create<GameSchemeMgr>("Tables");
        var lua = LuaEnvironment.LuaEnv!;
        lua.Set("manager", manager);
        using (client.Stage.World.Use())
        {
            lua.Run("""
                calls = 0
                manager:Init(function() calls = calls + 1 end)
                manager:Init(function() calls = calls + 100 end)
                """);
            client.Stage.Until(() => lua.Get<int>("calls") == 1, 30, "the game's tables");
            // With -1 both sets arrive at once: 0 lists the tables and 1 holds the items, with
            // rows counted from 1. The line "# What the shop sells." is a remark, but "#.#" is a
            // row.
            lua.Run("""
                t = {}
                assert(ExportGameSchemeToLua(-1, t) and t[0][2][1].name == 'items' and t[1][2][1].name == 'hat' and t[1][2][2].name == '#.#')
                assert(ExportGameSchemeToLua(7, t) == false and ExportGameSchemeToLua(1) == false)
                manager:InitLangScheme('lang/en', 'GameScheme.dsr', function() calls = calls + 1 end)
                """);
            client.Stage.Until(() => lua.Get<int>("calls") == 2, 30, "a language");
            lua.Run("manager:InitLangScheme('lang/de', 'GameScheme.dsr', function() calls = calls + 1 end)");
            client.Stage.Until(() => lua.Get<int>("calls") == 3, 30, "another language");
            // The second language has taken the place of the first. The file name is then given in
            // small letters, which must fail with a message and without the callback, so the count
            // stays at 3.
            lua.Run("""
                local s = {}
                assert(ExportGameSchemeToLua_Lang(1, s) and s[1][2][1].text == 'Hallo')
                manager:InitLangScheme('lang/en', 'gamescheme.dsr', function() calls = calls + 1 end)
                """);
            client.Stage.Until(() => client.Errors.Any(error => error.Contains("打开gamescheme.dsr 失败")), 30, "a message");
            Assert.Equal(3, lua.Get<int>("calls"));
            // Whoever puts himself in place of the tables gets no hold of the raw stack.
            lua.Run("""
                manager.GameSchemeDataCenter = { ExportDataToLua = function(self, raw) reached = pcall(function() raw:lua_gettop() end) end }
                ExportGameSchemeToLua(1, {})
                assert(reached == false)
                """);
        }
    }

    /// <summary>
    /// Every packed file is stored as a text asset under its own name, by which the manager asks
    /// for it.
    /// </summary>
    private static byte[] Set(params (string, string)[] tables) =>
        Bundle.Write(TablePacker.Pack(tables).Select(file => (file.Name, StoredForm.Write(new TextAsset(file.Bytes) { Name = file.Name }))));
}
