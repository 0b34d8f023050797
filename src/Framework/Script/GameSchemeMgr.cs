/*
 * Loads table files from asset bundles into memory, opens them as data sets and registers Lua
 * functions that export them. Init does this for the game's tables and InitLangScheme for those of
 * a language; each needs the Lua environment to exist by the time its bundle has loaded. A
 * script's call goes through the registered function to Export, which lets the data center write
 * into the script's table by way of LuaInstance. Both kinds share one tools library, made on first
 * use.
 */
using basetools;
using basetools.DataCenterLite;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>
/// Gives scripts the game's data tables: once a set is open, <c>ExportGameSchemeToLua(file, t)</c> fills a table with what one file
/// holds, or all of them for -1. The tables of a language have a function of their own.
/// </summary>
public class GameSchemeMgr : Component
{
    public const string GameSchemeAssetBundleName = "gamescp";
    private const string GameSchemeDsrName = "GameScheme.dsr";

    /// <summary>
    /// Null until OnStart has run; the component started last takes the place.
    /// </summary>
    public static GameSchemeMgr? Instance;

    [NotForScripts]
    public static IBaseToolsLib? pToolsLib;

    [NotStored]
    public IDataCenterLite? GameSchemeDataCenter;

    [NotStored]
    public AssetBundleFileSystem? gameSchemeFileSystem;

    [NotStored]
    public IDataCenterLite? langDataCenter;

    [NotStored]
    public AssetBundleFileSystem? langFileSystem;

    /// <summary>Opens the game's tables. Only the first to ask is called back.</summary>
    public void Init(LuaFunction callback)
    {
        // The file system doubles as the mark that loading was asked for. It is set before the
        // load begins, so a second call is turned away even while the first is still loading.
        if (gameSchemeFileSystem is not null) return;
        gameSchemeFileSystem = new();
        gameSchemeFileSystem.Init(GameSchemeAssetBundleName, () =>
        {
            GameSchemeDataCenter = CreateDataCenter();
            // When the set does not open, the error is logged, no function is registered and the
            // callback is not called.
            if (!GameSchemeDataCenter.OpenDataSet(GameSchemeDsrName, "", gameSchemeFileSystem))
            {
                Log.Error($"打开GameScheme dataset失败，{GameSchemeDataCenter.GetLastError()}");
                return;
            }

            // Registered before the callback, so that the script can export tables from within it.
            RegisterFuncToLua();
            callback.Answer();
        });
    }

    /// <summary>Opens the tables of a language, in place of those of the one before.</summary>
    public void InitLangScheme(string langAssetBundleName, string langDsrName, LuaFunction? callback)
    {
        // The local keeps the file system of this very request, to be compared with the field when
        // the bundle arrives. Until then the data center of the previous language stays in use.
        var files = langFileSystem = new();
        files.Init(langAssetBundleName, () =>
        {
            // Somebody may have asked for another one meanwhile.
            if (files != langFileSystem) return;
            langDataCenter = CreateDataCenter();
            if (!langDataCenter.OpenDataSet(langDsrName, "", files))
            {
                Log.Error($"打开{langDsrName} 失败，{langDataCenter.GetLastError()}");
                return;
            }

            RegisterFuncToLua_Lang();
            callback.Answer();
        });
    }

    internal static IDataCenterLite CreateDataCenter() => (pToolsLib ??= CBaseToolsExporter.CreateBaseToolsLib()).CreateDataCenter();

    /// <summary>
    /// The data center is passed as a function and read anew at each export. For languages this
    /// means that an exporter registered earlier also uses the center that was opened last.
    /// </summary>
    internal void RegisterFuncToLua() => Register("ExportGameSchemeToLua", () => GameSchemeDataCenter!, "导出GameScheme失败");

    internal void RegisterFuncToLua_Lang() => Register("ExportGameSchemeToLua_Lang", () => langDataCenter!, "导出LangScheme失败");

    protected override void OnStart()
    {
        Instance = this;
        World.Scenes.Keep(Object);
    }

    private static void Register(string name, Func<IDataCenterLite> center, string error)
    {
        try
        {
            LuaEnvironment.LuaEnv!.Register(name, (lua, stack) =>
            {
                // The script gets one result, a boolean that tells whether the export worked; the
                // 1 returned below is the number of results on the stack.
                LuaApi.PushBoolean(stack, Export(lua, stack, center(), error) ? 1 : 0);
                return 1;
            });
        }
        catch (LuaException)
        {
            Log.Error($"Failed to register {name} to lua");
        }
    }

    private static bool Export(LuaRuntime lua, nint stack, IDataCenterLite center, string error)
    {
        // Arguments are counted from the top of the stack: for ExportGameSchemeToLua(5, t) the
        // table is at -1 and the 5 at -2. Without a table on top the answer is false, and nothing
        // is logged.
        if (LuaApi.TypeOf(stack, -1) != LuaType.Table) return false;
        if (center.ExportDataToLua(new LuaInstance(lua, stack), -1, (int)LuaApi.ToInteger(stack, -2))) return true;
        Log.Error($"{error} {center.GetLastError()}");
        return false;
    }

    /// <summary>The files of a bundle, held in memory under their exact names.</summary>
    [NotPatchable]
    public sealed class AssetBundleFileSystem : IExternalFileSystem
    {
        private readonly Dictionary<string, byte[]> schemeBytes_ = [];

        public void Init(string bundleName, Action completion) => AssetLoader.LoadAssetBundleLoadAllAssetsAsync(bundleName, assets =>
        {
            // A result that is not an array of assets counts as empty, and assets other than texts
            // are skipped. Of two files with the same name the later one stays.
            foreach (var file in (assets as EngineObject[] ?? []).OfType<TextAsset>()) schemeBytes_[file.Name] = file.Bytes;
            // Let go only after the files are in the dictionary, which serves all reads from here
            // on.
            AssetLoader.UnloadAssetBundle(bundleName, false);
            completion();
        });

        /// <summary>
        /// Null for an unknown name. The lookup is case-sensitive and takes the whole string, so
        /// the path must equal the asset's name.
        /// </summary>
        public byte[]? ReadAllBytes(string strFilePath) => schemeBytes_.GetValueOrDefault(strFilePath);

        public bool IsFileExist(string strFilePath) => schemeBytes_.ContainsKey(strFilePath);

        public string GetLastError() => "";

        /// <summary>Bundles stay as they are.</summary>
        public bool WriteAllBytes(string strFilePath, byte[] bytes) => true;
    }

    /// <summary>The stack of a call that came from a script.</summary>
    [NotPatchable, NotForScripts]
    public sealed class LuaInstance : ILuaInstance
    {
        private const int RoomForRecords = 32;

        private readonly LuaRuntime lua;
        private readonly nint L_;

        public LuaInstance(LuaRuntime lua, nint stack)
        {
            this.lua = lua;
            L_ = stack;
            // Pushing does not enlarge a Lua stack by itself, so room for the export's nested
            // tables, keys and values is requested up front.
            _ = LuaApi.CheckStack(stack, RoomForRecords);
        }

        public int lua_gettop() => LuaApi.GetTop(L_);

        public void lua_settop(int iTop) => LuaApi.SetTop(L_, iTop);

        public void lua_newtable() => LuaApi.NewTable(L_, 0, 0);

        /// <summary>
        /// A negative index counts from the top, and the value there becomes the new top. With five
        /// values, popping two sets the top to -3, the third value.
        /// </summary>
        public void lua_pop(int iNum) => LuaApi.SetTop(L_, -iNum - 1);

        public void lua_gettable(int iTab) => lua.GetItem(L_, iTab);

        public void lua_settable(int iTab) => lua.SetItem(L_, iTab);

        /// <summary>
        /// Whole numbers go in as Lua integers, those of the double overload as floats; the type of
        /// the argument decides.
        /// </summary>
        public void lua_pushnumber(int value) => LuaApi.PushInteger(L_, value);

        public void lua_pushnumber(double value) => LuaApi.PushNumber(L_, value);

        public void lua_pushstring(string value) => LuaApi.PushText(L_, value);

        public bool lua_isnil(int iPos) => LuaApi.TypeOf(L_, iPos) == LuaType.Nil;

        public bool lua_istable(int iPos) => LuaApi.TypeOf(L_, iPos) == LuaType.Table;

        public void lua_pushinteger(long value) => LuaApi.PushInteger(L_, value);

        /// <summary>
        /// The sizes only reserve room for list items and named fields; the table can still grow
        /// beyond them.
        /// </summary>
        public void lua_createtable(int iItems, int iFields) => LuaApi.NewTable(L_, iItems, iFields);
    }
}
