using System.Collections;
using System.Globalization;
using com.an.logcat;
using Karsk;
using Zuz.Base;
using Zuz.Common;
using Zuz.GameUp;

/// <summary>The way from the creation to the scripts. It is gone once in a run of the program.</summary>
public partial class AssetsUpdator
{
    private const int KeptLogLines = 3000;
    private const int FastestFrames = 300;
    private const float RetryPause = 2;
    private const string RolePreference = "last_role_id";
    private const string Background = "StartupCanvas/Bg/Model/UILoginBg/imgLoginBg";

    protected override void OnCreate()
    {
        MainThread.Initialise();
        // Scripts make others, for a list or a patch: what the start had to say still counts.
        if (first) StartupNote.Forget();
        // The answer may come when the update is over, and this with it.
        StartRoutine(LoadShippedAssetsPathUrl(() => MainThread.Instance.StartRoutine(ReqISOCode())));
        (AssetBundleManager.UPDATE_CONFIG, isGarbleUpdateJson) = FindGarbled(AssetBundleManager.UPDATE_CONFIG);
        (PACKAGE_JSON, isGarblePackageJson) = FindGarbled(PACKAGE_JSON);
        (files_key, isGarbleFiles) = FindGarbled(files_key);
        StartRoutine(CheckAgreePri());
    }

    protected override void OnDestroy()
    {
        ms_IsReady = false;
        EndUnpacking();
    }

    public IEnumerator CheckAgreePri()
    {
        while (KarskSDK.Instance is { } publisher && !(isAgreePri = publisher.GetIsAgreePri())) yield return null;
        Init();
    }

    public void Init()
    {
        if (UtilityManager.GetInstance() == null) World.Create<UtilityManager>(nameof(UtilityManager));
        LogDebug.Instance.EnableLogFile = true;
        LogDebug.Instance.MAX_CACHED_COUNT = KeptLogLines;
        LogDebug.Instance.DeleteOldLogFiles();
        StartRoutine(loadShippedAssetsBg());

        var config = JsonTable.Find("game_config") ?? throw new InvalidDataException("game_config is missing.");
        ChannelStr = config.Text("CHANNEL_ID") ?? throw new InvalidDataException("game_config has no CHANNEL_ID.");
        enableLuaApk = config.TryGetValue("ENABLE_LUA_APK", out _) ? config.IsTrue("ENABLE_LUA_APK") : enableLuaApk;
        InitLogCat(config);
        AssetBundleManager.s_IsEnableHttpsocket2Rewww = config.IsTrue("ENABLE_HTTPSOCKET_2_REWWW");

        ms_IsReady = false;
        World.Dice.State = (ulong)DateTime.Now.Millisecond;
        Clock.TargetFrameRate = FastestFrames;
        LogHelpBase.LogMessage("Version " + World.Device.ApplicationVersion);
        if (!first) return;
        first = false;
        Zuz.Script.Utility.OnBeginSample += _ => { };
        Zuz.Script.Utility.OnEndSample += () => { };
        StartRoutine(InitStart());
    }

    /// <summary>
    /// Lets the phone's own log take the place of the client's in the log file: it also holds what others say of the client.
    /// </summary>
    public static void InitLogCat(Dictionary<string, object?> gameConfig)
    {
        const string key = "ENABLE_LOGCAT_CATCH";
        if (gameConfig.Text(key)?.ToLowerInvariant() is not { } value) return;
        global::Engine.Log.Info($"{key}: {value}");
        var relay = LogcatManager.Instance;
        if (value != "true" || !relay.isEnable()) return;
        global::Engine.Log.Error("isEnable:True");
        if (UtilityManager.GetInstance() is { } manager) manager.StopLogging();
        relay.logMessageReceivedThreaded -= LogCallback;
        relay.logMessageReceivedThreaded += LogCallback;
        relay.Start();
        global::Engine.Log.Info($"ProcessID {Environment.ProcessId}");
        relay.AddPattern($"{Environment.ProcessId}");
    }

    public static void LogCallback(string line) => LogDebug.Instance.HandleLog(line, "", LogType.Log);

    public IEnumerator InitStart()
    {
        LogHelpBase.LogMessage("AssetsUpdator Start");
        AssetBundleManager.trackEvent += TrackEventHandler;
        AssetLoader.trackEvent += TrackEventHandler;
        startTime = (float)Clock.RealTime;
        loopTimes = 0;
        TellPublisher();
        StartRoutine(CheckUpdateFileTxt());
        while (true)
        {
            // Whatever is wrong in an answer, the next one may be better.
            var failure = "";
            if (UpdateConfig is null) yield return Steps.Guard(Load(), error => failure = error.Message);
            loopTimes++;
            if (UpdateConfig is not null) yield return Steps.Guard(PrepareRes(), error => failure = error.Message);
            if (UpdateConfig is not null && failure == "") break;
            if (failure != "")
            {
                UpdateConfig = null;
                RaiseError(ErrCode.ERequestPatchList, failure);
            }

            yield return Wait.RealSeconds(RetryPause);
            AssetBundleManager.NEXT_DNS();
        }

        // A newer program has to be installed first.
        if (!shouldInstallApk) yield return OnUpdateCompleted();
        StopRoutines();
    }

    public IEnumerator OnUpdateCompleted()
    {
        LogHelpBase.LogMessage("OnUpCompleted:");
        TrackEvent("asset_updator_end", new()
        {
            ["consume"] = ((float)Clock.RealTime - startTime).ToString(CultureInfo.InvariantCulture),
            ["loop_times"] = loopTimes.ToString(CultureInfo.InvariantCulture),
        }, JsonModule.Indented);
        StartEvent("updateEnd", "ver=" + Now());
        OnCompleted.Tell(static listener => listener());
        LogHelpBase.LogMessage("Updator:CompleteCallback");
        ms_IsReady = true;
        yield return null;
    }

    /// <summary>Keeps the list of downloaded files on disk up to date.</summary>
    public IEnumerator CheckUpdateFileTxt()
    {
        while (true)
        {
            StartupNote.Try(() => AssetsSync.Instance.UpdateFileTxt(hashPersistent));
            yield return null;
        }
    }

    /// <summary>A picture that came with this copy of the client takes the place of the usual one.</summary>
    public IEnumerator loadShippedAssetsBg()
    {
        var address = BaseLoader.GetStreamAssetRelativePath() + "/updatehero1.png";
        if (!File.Exists(address)) yield break;
        LogHelpBase.LogMessage("loadShippedAssetsBg: " + address);
        using var request = DownloadFromServer(address);
        yield return request;
        if (request.error is { } error) LogHelpBase.LogMessage(error);
        else if (World.Find(Background) is { } place && place.Get<RawImage>() is { } image)
        {
            image.Picture = request.texture;
            image.Enabled = true;
        }
    }

    internal static string Now() => DateTime.Now.ToString("yyyy-MM-dd.HH-mm-ss-ff", CultureInfo.InvariantCulture);

    private static void TrackEventHandler(string eventName, string properties) => KarskSDK.Instance?.TrackEvent(eventName, properties);

    private void TellPublisher()
    {
        if (KarskSDK.Instance is not { } publisher) return;
        var memory = World.Device.MemoryMegabytes;
        TrackEvent("asset_updator_start", new() { ["system_memory_size"] = memory, [RolePreference] = (double)LastRole() },
            JsonModule.Compact);
        publisher.StartEvent("updateBegin", "ver=" + Now());
        publisher.ChannelSDKReport("sdk_page_game_start");
        publisher.SetSuperProperties(AssetBundleManager.ToJson(new Dictionary<string, object> { ["system_memory_size"] = memory },
            (int)JsonModule.Compact));
    }

    private static float LastRole() => MainThread.Instance.World.Device.Preferences.GetFloat(RolePreference, -1);

    /// <summary>The name under which a file is really stored; under another one it is also enciphered. Later updaters ask by that one.</summary>
    private static (string Name, bool IsGarbled) FindGarbled(string name)
    {
        if (ABPathKey.Instance is var keys && keys == null) return (name, false);
        return keys.Get(name) is { Length: > 0 } stored ? (stored, true) : (name, keys.keys.Exists(pair => pair.value == name));
    }
}
