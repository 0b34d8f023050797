/*
 * Builds the paths and file addresses under which bundles are found. The persistent address and
 * the shipped path both end in a slash, so a bundle name can be appended as it is.
 */
namespace Zuz.Base;

/// <summary>Knows where bundles lie.</summary>
public class BaseLoader : Component
{
    /// <summary>
    /// Whatever is neither Windows nor macOS counts as Android, Linux too.
    /// </summary>
    public static string GetPlatformFolderForAssetBundles() =>
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Android";

    public static string GetStreamAssetRelativePath() => Folders.Shipped.TrimEnd('/', '\\').Replace('\\', '/');

    public static string GetPersistentRelativeUrl() => "file://" + Folders.Persistent.Replace('\\', '/');

    public static string GetBasePersistentUrl() => $"{GetPersistentRelativeUrl()}/AssetBundles/{GetPlatformFolderForAssetBundles()}/";

    public static string GetShippedAssetsPath() => $"{GetStreamAssetRelativePath()}/AssetBundles/{GetPlatformFolderForAssetBundles()}/";

    /// <summary>Those of the world at work, or of the client for other threads.</summary>
    internal static Folders Folders => (World.CurrentOrNone ?? MainThread.Instance.World).Device.Folders;
}
