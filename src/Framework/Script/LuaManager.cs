using System.Collections;
using Zuz.Base;
using Zuz.Common;

namespace Zuz.Script;

/// <summary>
/// Takes the scripts from their bundle, hands them to their environment, runs "init" and binds the globals that the main loop calls.
/// </summary>
[NotForContent]
public partial class LuaManager : Component
{
    public const string LuaScriptAssetBundleName = "luascript";

    /// <summary>Where the sources lie.</summary>
    public const string LuaScriptPath = "Assets/Lua";

    public static LuaManager? Instance;

    /// <summary>Kept for the scripts, like the next one.</summary>
    public static bool bSimulatAbAndLocalLua;
    public static Action<int>? m_luaDestroy;

    /// <summary>Scripts by name, until the environment has taken them.</summary>
    [NotStored]
    public Dictionary<string, byte[]>? m_ScriptTextBytes;

    [NotStored]
    public LuaRuntime? luaEnv;

    public Action<bool>? ClickBackBtn;
    public Action<float>? FixedUpdateFunc;
    public Action<float>? UpdateFunc;
    public Action? LateUpdateFunc;

    /// <summary>Adds the scripts of a key asset, in place of others of their names.</summary>
    public void AddRKLoader(ResKey resKey)
    {
        foreach (var pair in resKey.keys) m_ScriptTextBytes![pair.key] = pair.value;
    }

    /// <summary>Runs the script "init" and binds what it defined.</summary>
    public void StartScripts()
    {
        if (luaEnv is null)
        {
            luaEnv = LuaEnvironment.LuaEnv ?? throw new InvalidOperationException("The script environment has ended.");
            luaEnv.AddLoader(ScriptLoader);
        }

        luaEnv.Run("require \"init\""u8, "chunk");
        LogHelpBase.LogMessage("loadtextinfinish");
        GameObjectPool.PrintTraceBack = () => luaEnv is { } lua ? string.Concat(lua.Run("return debug.traceback()"u8, "chunk")) : "";
        BindGlobals();
    }

    protected void BindGlobals()
    {
        ClickBackBtn = luaEnv!.Get<Action<bool>>("ClickBackBtn");
        FixedUpdateFunc = luaEnv.Get<Action<float>>("FixedUpdate");
        UpdateFunc = luaEnv.Get<Action<float>>("Update");
        LateUpdateFunc = luaEnv.Get<Action>("LateUpdate");
    }

    /// <summary>Gives each script out once.</summary>
    protected byte[]? ScriptLoader(ref string fileName) =>
        m_ScriptTextBytes is { } scripts && scripts.Remove(fileName, out var bytes) ? bytes : null;

    /// <summary>For patches, like the next one.</summary>
    public static void RegisterDestroy(LuaFunction? callback) { }

    protected override void OnUpdate() { }

    protected override void OnCreate()
    {
        Instance = this;
        World.Scenes.Keep(Object);
        m_ScriptTextBytes = [];
    }

    protected override void OnStart() => StartRoutine(Begin());

    /// <summary>After so many failures the player hears of it, and older scripts stand in if there are any.</summary>
    private const int MostTries = 3;

    private IEnumerator Begin()
    {
        yield return Wait.Until(() => AssetLoader.IsReady);
        Report(1);
        LogHelpBase.LogMessage("loadtext");
        decryptorStartTime = (float)Clock.RealTime;
        decryptorPercent = 0;
        PrepareProgress();
        AssetLoader.LoadAssetBundleLoadAllAssetsAsync(LuaScriptAssetBundleName, TakeScripts);
        yield return Wait.Until(() =>
        {
            ShowLoading();
            if (m_ScriptTextBytes!.Count == 0) HelpLoading();
            return m_ScriptTextBytes.Count > 0;
        });
        Report(0);
        progressTrans = null;
        progressTxt = null;
        LogHelpBase.LogMessage("loadtextfinish");
        AssetBundleManager.UnloadAssetBundle(LuaScriptAssetBundleName, false);
        try
        {
            StartScripts();
        }
        catch (LuaException error)
        {
            StartupNote.Show(error.Message.Split('\n')[0]);
            throw;
        }

        void Report(int begin) => AssetBundleManager.TrackEvent("luascript_load", new() { ["log_begin"] = begin });
    }

    private void HelpLoading()
    {
        const string stored = LuaScriptAssetBundleName + ".zip";
        if (AssetBundleManager.cacheRetryTimesDic.GetValueOrDefault(stored) < MostTries) return;
        AssetBundleManager.cacheRetryTimesDic.Remove(stored);
        if (!AssetBundleManager.FallBack(LuaScriptAssetBundleName)) StartupNote.Show(I18NManager.GetText("scripts_damaged"));
    }

    private void TakeScripts(object? assets)
    {
        if (assets is null) LogHelpBase.LogMessage("loadtextfail");
        foreach (var script in (assets as EngineObject[] ?? []).OfType<TextAsset>()) m_ScriptTextBytes![script.Name] = script.Bytes;
        if (m_ScriptTextBytes!.Count > 0) return;
        LogHelpBase.LogMessage("loadtextfail0");
        StartupNote.Show("This copy of the game has no scripts. Please install it again.");
    }

    protected override void OnDestroy()
    {
        m_ScriptTextBytes = null;
        ClickBackBtn = null;
        FixedUpdateFunc = null;
        UpdateFunc = null;
        LateUpdateFunc = null;
        GameObjectPool.PrintTraceBack = null;
        Instance = null;
    }
}
