/*
 * Builds the paths and file URLs of the bundle folders, and brings up the bundle manager when the
 * component starts. The static methods build on one another: a root, the bundle folder, then the
 * platform's folder with a closing slash. Initialization runs as a routine that has the manager
 * set its folders and take the time threshold before it waits for the manager's own start.
 */
using System.Collections;

namespace Zuz.Base;

/// <summary>Knows where bundles lie, and starts the bundle manager.</summary>
[NotForContent]
public class BaseLoader : Component
{
    public const string kAssetBundlesPath = "/AssetBundles/";

    public float loadTimeThreshold = 0.01f;
    public bool bPrintAB;

    /// <param name="platform">As "WindowsPlayer", "OSXPlayer" or "IPhonePlayer"; all others share one folder.</param>
    public static string GetPlatformFolderForAssetBundles(string platform) => platform switch
    {
        "OSXPlayer" => "OSX",
        "WindowsPlayer" => "Windows",
        "IPhonePlayer" => "iOS",
        _ => "Android",
    };

    /// <summary>
    /// Asks the running system instead of taking a name; Linux, for example, falls through to
    /// "Android".
    /// </summary>
    public static string GetPlatformFolderForAssetBundles() =>
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Android";

    /// <summary>
    /// Has no slash at its end, since callers append their own; EncryptResourceWorker matches paths
    /// against this prefix character by character.
    /// </summary>
    public static string GetStreamAssetRelativePath() => (Folders.Content ?? Folders.Shipped).TrimEnd('/', '\\').Replace('\\', '/');

    public static string GetPersistentRelativeUrl() => "file://" + Folders.Persistent.Replace('\\', '/');

    public static string GetBasePersistentUrl() => $"{GetPersistentRelativeUrl()}{kAssetBundlesPath}{GetPlatformFolderForAssetBundles()}/";

    public static string GetShippedAssetsPath() =>
        $"{GetStreamAssetRelativePath()}{kAssetBundlesPath}{GetPlatformFolderForAssetBundles()}/";

    public virtual IEnumerator Initialize()
    {
        World.Scenes.Keep(Object);
        AssetBundleManager.SetFolders();
        AssetBundleManager.loadTimeThreshold = loadTimeThreshold;
        yield return AssetBundleManager.Initialize(GetPlatformFolderForAssetBundles());
    }

    public IEnumerator LoadLevel(string bundle, string? levelName, bool additive)
    {
        yield return AssetBundleManager.LoadLevelAsync(bundle, levelName, additive);
    }

    protected override void OnStart() => StartRoutine(Initialize());

    /// <summary>Those of the world at work, or of the client for other threads.</summary>
    internal static Folders Folders => (World.CurrentOrNone ?? MainThread.Instance.World).Device.Folders;
}
