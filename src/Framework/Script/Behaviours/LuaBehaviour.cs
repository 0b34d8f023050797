/*
 * Starts a Lua script for a scene object and passes the object's start and end on to it. OnCreate
 * leads to StartScript, at once or, when IsResetInitData says so, only after the channel settings
 * have loaded. StartScript takes the script at hand or loads one from a bundle; the load callbacks
 * end in Run, which stores the script and calls InitScript. That runs the text, makes the object
 * through the module's "New" and keeps its "Start" and "OnDestroy" for OnStart and OnDestroy. The
 * two tables belong to this component, which disposes them when it is destroyed.
 */
using AssetLoadCfg;
using UI.UiExtend;

namespace Zuz.Script;

/// <summary>
/// Runs one script as its module, makes an object of it and tells that one when it begins and ends. The script is given, or comes from a
/// bundle.
/// </summary>
public class LuaBehaviour : Component
{
    public static string fileExtension = ".txt";

    public TextAsset? luaScript;

    /// <summary>
    /// Used only when luaScript is null and prefabDatabase and doTextAssetName are not both filled
    /// in.
    /// </summary>
    public string luaScriptAssetBundleName = "";

    /// <summary>Or that of a template that has the script among its named things, and its name there.</summary>
    public string prefabDatabase = "";
    public string doTextAssetName = "";

    /// <summary>Called after the object has awoken, with its arguments.</summary>
    public string luaInitFncName = "";
    public string[] strParams = [];

    public Action<LuaTable>? luaStart;
    public Action<LuaTable>? luaOnDestroy;

    /// <summary>What the script has returned, and the object made of it.</summary>
    public LuaTable? scriptModule;
    public LuaTable? scriptObject;

    private ScrollRectItem? database;

    public ScrollRectItem? Database => database;

    /// <summary>True when settings must come first: the script starts with them.</summary>
    public bool IsResetInitData()
    {
        var config = Zuz.GameUp.JsonTable.Find("game_config");
        Log.Info("driver behaviour new");
        // Without the table, the key or a value nothing has to be waited for, and the caller
        // starts the script itself.
        if (config is null) return false;
        var isFound = config.TryGetValue("ENABLE_GOOGLE", out var value);
        Log.Info($"driver behaviour IsResetInitData{isFound}");
        if (!isFound || value is null) return false;
        var isEnabled = Convert.ToBoolean(value, System.Globalization.CultureInfo.InvariantCulture);
        Log.Info($"driver behaviour isEnableGoogle : {isEnabled}");
        // The callback starts the script in this case, so OnCreate must not do it as well; the
        // true result tells it to stop.
        if (isEnabled)
            LoadChannelCfg.LoadConfig(_ =>
            {
                Log.Info("driver behaviour delay luascript");
                StartScript();
            });
        return isEnabled;
    }

    public void InitScript()
    {
        if (luaScript == null || LuaEnvironment.LuaEnv is not { } lua) return;
        // The file name serves as the chunk name: a script named "Login" runs as "Login.txt". Only
        // the first result counts, and it has to be a table.
        var results = lua.Run(luaScript!.Bytes, luaScript.Name + fileExtension);
        if (results.Length == 0) return;
        scriptModule = results[0] as LuaTable;
        if (scriptModule is null) return;
        // "New" gets the module as its own argument, as the Lua call Module:New() would pass it.
        scriptObject = scriptModule.Get<Func<LuaTable, LuaTable?>>("New")?.Invoke(scriptModule);
        Prepare("Awake", [Object]);
        if (!string.IsNullOrEmpty(luaInitFncName)) Prepare(luaInitFncName, strParams);
        // Looked up after "Awake" and the init function have run, so that functions which those
        // put on the object are found too.
        luaStart = scriptObject?.Get<Action<LuaTable>>("Start");
        luaOnDestroy = scriptObject?.Get<Action<LuaTable>>("OnDestroy");
    }

    protected override void OnCreate()
    {
        Log.Info("driver behaviour Awak");
        if (IsResetInitData()) return;
        Log.Info("driver behaviour old");
        StartScript();
    }

    protected override void OnStart()
    {
        if (scriptObject is not null) luaStart?.Invoke(scriptObject);
    }

    protected override void OnDestroy()
    {
        // The script hears of the end first, while its tables still live; the delegates are
        // dropped before the tables are disposed.
        if (scriptObject is not null) luaOnDestroy?.Invoke(scriptObject);
        luaStart = null;
        luaOnDestroy = null;
        scriptModule?.Dispose();
        scriptObject?.Dispose();
        scriptModule = null;
        scriptObject = null;
    }

    private void StartScript()
    {
        // The settings may arrive late, when the object is already gone.
        if (IsDestroyed) return;
        if (luaScript != null) InitScript();
        else if (doTextAssetName != "" && prefabDatabase != "") Load(prefabDatabase, OnDatabaseLoadComplete);
        else if (luaScriptAssetBundleName != "") Load(luaScriptAssetBundleName, OnScriptLoadComplete);
    }

    /// <summary>
    /// The last part of the bundle's path is also the name of the asset in it: "ui/login" is
    /// searched for "login".
    /// </summary>
    private void Load(string bundle, Action<EngineObject?, string, Bundle?> done) =>
        StartRoutine(Utility.LoadAssetFileAsync(bundle, Path.GetFileName(bundle), done), rests: true);

    private void OnDatabaseLoadComplete(EngineObject? asset, string path, Bundle? bundle)
    {
        // The asset is still needed below, so only the bundle is let go, with false.
        if (bundle != null) bundle!.Unload(false);
        if (asset == null)
        {
            Log.Error("OnDatabaseLoadComplete failed:" + path, this);
            return;
        }

        if (asset is not SceneObject template) return;
        database = template.Get<ScrollRectItem>();
        // The checks run in order, and the first that fails is logged and ends the start: no item
        // list on the template, no name to look for, or a named thing that is not a text.
        if (database == null) Log.Error("OnDatabaseLoadComplete 未找到资源配置", this);
        else if (doTextAssetName == "") Log.Error("OnDatabaseLoadComplete 未配置初始化接口", this);
        else if (database!.Get(doTextAssetName) is not TextAsset script) Log.Error("OnDatabaseLoadComplete 初始化接口需要为TextAsset", this);
        else Run(script);
    }

    private void OnScriptLoadComplete(EngineObject? asset, string path, Bundle? bundle)
    {
        if (asset is not TextAsset script)
        {
            Log.Error($"Can not load asset bundle:{luaScriptAssetBundleName}, asset path:{path}", this);
            return;
        }

        if (bundle != null) bundle!.Unload(false);
        Run(script);
    }

    private void Run(TextAsset script)
    {
        luaScript = script;
        InitScript();
    }

    /// <summary>Calls a function of the script's object; a failing one must not keep the others from their turn.</summary>
    private void Prepare(string function, IList<object?> arguments)
    {
        // Script errors are logged here, so a failing "Awake" still lets the init function and the
        // lookups in InitScript go ahead. Other exceptions pass through.
        try
        {
            scriptObject?.Get<LuaInitAction>(function)?.Invoke(scriptObject, arguments);
        }
        catch (LuaException error)
        {
            Log.Exception(error, this);
        }
    }
}
