using Zuz.Common;

namespace Zuz.Base;

/// <summary>
/// Knows every copy of every bundle and which of them is current. All of it is shared; the component only gives it a place in the scene.
/// </summary>
public partial class AssetBundleManager : Component
{
    public const string HashCachingPath = "ncfiles.txt";
    private const string PersistentList = "files.txt";

    public static string UPDATE_CONFIG = "update.json";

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

    /// <summary>Everything comes from the shipped copies.</summary>
    public static bool s_IsLocalReviewing;

    public static ABPathKey? abpathInstance;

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
        (httpDownloadingPath, persistentCachingPath) = (null, null);
        BgDownloadFileMgr.InitCachingFileMgr();
    }

    protected override void OnDestroy() => OnDestroyAction?.Invoke();

    internal static string PersistentFolder(string name) => $"{BaseLoader.GetPersistentRelativeUrl().Replace("file://", "")}/{name}/";
}
