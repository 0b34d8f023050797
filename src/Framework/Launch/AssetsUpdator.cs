using Karsk;
using Zuz.Base;
using Zuz.GameUp;

/// <summary>
/// Brings the client up to date before its scripts start: finds out what is published, and hands the lists to the bundle manager.
/// The start-up screen and the scripts follow it through its events.
/// </summary>
[NotPatchable]
[NotForContent]
public partial class AssetsUpdator : Component
{
    public enum Status
    {
        None,
        LoadingLocalVersionInfo,
        RequestingRemoteVersionInfo,
        RequestingPatchInfo,
        DownloadingPatch,
        WaitingForExtraction,
        UpdateServerInfo,
    }

    public enum ErrCode
    {
        ELoadStreamAssetsVersion,
        ERequestRemoteAssetVersion,
        ERequestPatchList,
        EDownloadPatch,
        EReinstall,
        EUpdateServerInfo,
        EShowAppStoreUI,
    }

    public delegate void UpdateProgress(int value, int total);
    public delegate void ErrorCallback(ErrCode code, string message);
    public delegate void StatusChangedCallback(Status status);
    public delegate void UpdateCompleteCallback();

    public const int TRUNK_SIZE = 2048;
    public const int DOWNLOAD_RETRY_TIMES = 3;
    public const float DOWNLOAD_RETRY_INTERVAL = 3;
    public const int MaxTry = 20;

    public static Action? onSetReviewFinish;
    public static Action? onSetReviewFinishNative;
    public static bool isSetReview;
    public static Action<string>? StartDownloadApk;

    /// <summary>An update asks for a new start of the program.</summary>
    public static Action<bool>? IsUpdateDll;

    /// <summary>What the update service answered; set once for each answer.</summary>
    public static Dictionary<string, object?>? UpdateConfig;

    /// <summary>What came with the program, with the changes of the publisher.</summary>
    public static Dictionary<string, object?>? ApkUpdateConfig;

    /// <summary>For the scripts.</summary>
    public static Dictionary<string, string>? UrlConfig;

    public static Dictionary<string, object?>? ExtParams;

    /// <summary>Worked out from both configurations.</summary>
    public static Dictionary<string, object?> local_config = [];

    public static string localUpJsonStr = "";
    public static string remoteUpJsonStr = "";
    public static Action<string>? OnUpdateDriverNodeUrl;
    public static Action? OnInitDynamicUrl;

    /// <summary>This very build is the one that the store looks at.</summary>
    public static bool s_IsReviewing;

    public static bool s_last_IsReviewing;
    public static bool first = true;
    public static bool enableLuaApk;
    public static bool isAgreePri;
    public static string PACKAGE_JSON = "package.json";
    public static string files_key = "files.txt";
    public static string DIFF_CHANNEL_CONFIG_JSON = "diff_channel_config.json";
    public static bool isGarbleUpdateJson;
    public static bool isGarblePackageJson;
    public static bool isGarbleFiles;
    public static Dictionary<string, object?>? assetsReqUrlInfo;
    public static string ISOReqStr = "";
    public static List<string> CN_LANGS = ["Chinese", "ChineseSimplified", "ChineseTraditional"];

    private static bool ms_IsReady;
    private static Status currStatus;

    public string ChannelStr = "0";
    public bool shouldInstallApk;
    public string ISOUrl = "";
    public float startTime;
    public float loopTimes;
    public long assetsVersion;
    public int totalZip;
    public int unpackedZip;

    /// <summary>How the remote list was got: 0 not at all, 1 downloaded, 2 from its local copy, 3 the shipped one stands in.</summary>
    public int iReportFilesFinish;

    [NotStored] public Dictionary<string, object?>? assetsUpdateInfo;
    [NotStored] public hashCheck? hashRemote;
    [NotStored] public hashCheck? hashShippedAssets;
    [NotStored] public hashCheck? hashPersistent;

    public static event UpdateProgress? OnProgress;
    public static event UpdateProgress? OnDownload;
    public static event ErrorCallback? OnError;
    public static event UpdateCompleteCallback? OnCompleted;
    public static event StatusChangedCallback? OnStatusChanged;

    public static bool IsReady => ms_IsReady;

    public static int URL_LENGTH
    {
        get => AssetBundleManager.URL_LENGTH;
        set => AssetBundleManager.URL_LENGTH = value;
    }

    /// <summary>Every write is told, also one that changes nothing.</summary>
    public static Status CurrStatus
    {
        get => currStatus;
        set
        {
            currStatus = value;
            OnStatusChanged.Tell(listener => listener(value));
        }
    }

    public static void RaiseError(ErrCode code, string message) => OnError.Tell(listener => listener(code, message));

    public static void RegisterDriverNodeUpdateCb(Action<string> callback) => OnUpdateDriverNodeUrl += callback;

    public static void RegisterInitDynamicUrlCb(Action callback) => OnInitDynamicUrl += callback;

    public static int GetTimeout(int i) => AssetBundleManager.GetTimeout(i);

    public static Dictionary<string, object?> CopyDic(Dictionary<string, object?> dic) => new(dic);

    public static void SetHookResKey()
    {
        if (Config.HookResKey != "" && ApkUpdateConfig is { } config) config["res_key"] = Config.HookResKey;
    }

    public static void StartEvent(string action, string msg) => KarskSDK.Instance?.StartEvent(action, msg);

    public static void TrackEvent(string ev, Dictionary<string, object?>? dic, JsonModule jsonModule) =>
        AssetBundleManager.TrackEvent(ev, dic, (int)jsonModule);

    public bool isCn() => CN_LANGS.Contains(World.Device.Language);

    public string? GetUrlByPlatform(string? url, long version) => url?
        .Replace("$platform", BaseLoader.GetPlatformFolderForAssetBundles())
        .Replace("$version", version.ToString(System.Globalization.CultureInfo.InvariantCulture))
        .Replace("http://$service", LaunchSettings.ServiceAddress)
        .Replace("$service", LaunchSettings.Service);

    protected static void RaiseProgress(int value, int total) => OnProgress.Tell(listener => listener(value, total));

    protected static void RaiseDownload(int value, int total) => OnDownload.Tell(listener => listener(value, total));
}
