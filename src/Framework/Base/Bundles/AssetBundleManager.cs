using Zuz.Common;

namespace Zuz.Base;

/// <summary>
/// Knows every copy of every bundle and which of them is current. All of it is shared; the component only gives it a place in the scene.
/// </summary>
[NotForContent]
public partial class AssetBundleManager : Component
{
    public const string HashCachingPath = "ncfiles.txt";
    private const string PersistentList = "files.txt";

    // Limits that only scripts go by.
    public const float TIMEOUT_RECALL_TIME = 120;
    public const int SUGGEST_MAX_ASSETBUNDLE_COUNT = 8000;
    public const int MAX_REWWW_URL_TIMES = 2;
    public const bool FIX_CHECK_LOADED_LIST = true;

    public static string REQ_URL_CONFIG = "reqUrl.json";

    /// <summary>Under any other name than the first one the file is stored enciphered.</summary>
    public static string UPDATE_CONFIG = PlainConfig;

    public static string UpdateConfigEncryptKey = BundleCipher.Key;

    /// <summary>The configuration as the update service gave it.</summary>
    public static string? serverUpdateJson;

    /// <summary>The store looks at this build: it gets bundles of its own.</summary>
    public static bool s_IsReviewing;

    /// <summary>Everything comes from the shipped copies.</summary>
    public static bool s_IsLocalReviewing;

    public static string? res_key;
    public static string? ch_res_key;
    public static string? file_url;

    /// <summary>Every bundle as last published. Its checksums decide which copy is current.</summary>
    public static hashCheck? hashRemote;

    public static hashCheck? hashShippedAssets;
    public static hashCheck? hashPersistent;

    /// <summary>What was downloaded in the background.</summary>
    public static hashCheck? hashCaching;

    /// <summary>The list that is written back.</summary>
    public static hashCheck? hashLocal;

    /// <summary>In the order in which copies are looked for.</summary>
    public static List<hashCheck?> mCacheList = [];

    /// <summary>No remote list is in use.</summary>
    public static bool isLocal;

    /// <summary>Tells what needs what; null until it is loaded.</summary>
    public static BundleManifest? m_AssetBundleManifest;

    public static ABPathKey? abpathInstance;
    public static EncryptResourceWorker? m_EncryptResourceWorker;

    /// <summary>Above 0 shipped bundles are stored with every so many bytes inverted.</summary>
    public static int m_workparam;

    /// <summary>With <see cref="m_abNameMod"/> shipped bundles begin further back in their files.</summary>
    public static int m_abBaseOffset;

    public static int m_abNameMod;

    /// <summary>Passes in a frame.</summary>
    public static int UPDATE_NUM = 1;

    /// <summary>Where shipped bundles lie, once somebody has asked.</summary>
    public static string? m_shippedAssetsRootPath;

    // Counters and notes of the scripts.
    public static int ReWWW_Count;
    public static Dictionary<string, object?> _event_param = [];

    /// <summary>For the scripts, as the loader was set.</summary>
    public static float loadTimeThreshold = 222;

    /// <summary>Hears the name of each bundle that is about to be downloaded.</summary>
    public static Action<string>? OnTryLoad;

    /// <summary>Hears whatever scripts tell it through <see cref="OnEvent"/>.</summary>
    public static Action<string, object?>? on_event;

    private const string PlainConfig = "update.json";
    private static string baseDownloadingUrl = "";
    private static string? httpDownloadingPath;
    private static string? persistentCachingPath;

    public static event Action? OnDestroyAction;

    /// <summary>The persistent bundle folder as an address; <see cref="BaseDownloadingPath"/> is the same as a path.</summary>
    public static string BaseDownloadingURL
    {
        get => baseDownloadingUrl;
        set => (baseDownloadingUrl, BaseDownloadingPath) = (value, value.Replace("file://", ""));
    }

    public static string BaseDownloadingPath { get; private set; } = "";

    /// <summary>The shipped bundle folder.</summary>
    public static string BaseInternalPath { get; set; } = "";

    /// <summary>Where the background downloader keeps its files.</summary>
    public static string HttpDownloadingPath => httpDownloadingPath ??= PersistentFolder("NewCaching");

    public static string PersistentCachingPath => persistentCachingPath ??= PersistentFolder("Caching");

    /// <summary>Takes the folders of the client's device anew.</summary>
    public static void SetFolders()
    {
        BaseDownloadingURL = BaseLoader.GetBasePersistentUrl();
        BaseInternalPath = BaseLoader.GetShippedAssetsPath();
        httpDownloadingPath = null;
        persistentCachingPath = null;
        BgDownloadFileMgr.InitCachingFileMgr();
    }

    /// <summary>Wanted forms of bundles that come in several, the best first: "hd" asks for "menu.hd".</summary>
    public static string[] Variants { get; set; } = [];

    public static BundleManifest? AssetBundleManifestObject { set => m_AssetBundleManifest = value; }

    public static void OnEvent(string mark, object?[] args) => on_event?.Invoke(mark, args);

    internal static string PersistentFolder(string name) => $"{BaseLoader.GetPersistentRelativeUrl().Replace("file://", "")}/{name}/";
}
