using System.Text;

namespace Zuz.Base;

/// <summary>Keeps the lists of local copies on disk, and checks the copies against them.</summary>
public partial class AssetBundleManager
{
    private const string Backup = "backup";
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromSeconds(5);
    private static readonly Dictionary<string, int> m_AssetBundleName2Size = new(8000);

    /// <summary>All bundles that one needs, as far as they are known.</summary>
    private static readonly Dictionary<string, string[]> m_Dependencies = new(16000);

    private static SceneObject? mConfirmUI;

    /// <summary>
    /// Replaces a file as a whole: whatever happens meanwhile, the old or the new content is there.
    /// </summary>
    public static void SaveFile(string path, byte[] bytes, string assetbundleName)
    {
        LogHelpBase.LogMessage("SaveFile:" + path);
        File.Replace(path, bytes);
        // Of a client that was stopped while it wrote. It would be read in place of a file that cannot be.
        File.Delete(path + Backup);
    }

    /// <summary>Scripts hand over texts as bytes.</summary>
    [NotForScripts]
    public static void SaveFile(string path, string text, string assetbundleName) => SaveFile(path, Encoding.UTF8.GetBytes(text), assetbundleName);

    public static void CheckDir(string path) => Directory.CreateDirectory(Path.GetDirectoryName(path)!);

    /// <summary>Notes that the published file now lies in the persistent folder.</summary>
    public static void SaveLocalHash(string assetbundleName) => CopyEntry(hashLocal, assetbundleName);

    /// <summary>Notes that the published file was downloaded.</summary>
    public static void SaveCachingHash(string assetbundleName) => CopyEntry(hashCaching, assetbundleName);

    public static void UpdateFileTxt()
    {
        if (hashLocal is not { } list) return;
        LogHelpBase.LogMessage("UpdateFileTxt");
        Save(list, BaseDownloadingPath + PersistentList, Indented);
    }

    public static void UpdateCachingFileTxt()
    {
        if (hashCaching is not { } list) return;
        try
        {
            Save(list, HttpDownloadingPath + HashCachingPath, Compact);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
    }

    /// <summary>Whether the downloaded copy is the published file. A wrong one is deleted, unless it is in use.</summary>
    public static bool CheckLocalHash(string abName)
    {
        if (hashRemote is not { } remote || hashCaching is not { } caching || caching.Entry(abName) is null) return false;
        var path = BgDownloadFileMgr.GetNewCachingDataPath(abName);
        if (!File.Exists(path))
        {
            caching.Remove(abName);
            return false;
        }

        if (FSMgr.Instance.Get(path) is not { } file) return false;
        string? reason = null;
        try
        {
            if (file.Length != remote.GetSize(abName)) reason = $"len error- {file.Length} | {remote.GetSize(abName)}";
            else if (FileSum.Of(file) is var sum && sum != remote.GetCheckSum(abName))
                reason = $"crc error- {remote.GetCheckSum(abName)} | {sum}";
            else if (!IsSigned(file, abName)) reason = "digest error";
        }
        catch (IOException error)
        {
            // Where the disk is damaged, a new copy comes to lie elsewhere.
            reason = error.Message;
        }

        FSMgr.Instance.Return(path, file);
        if (reason is null) return caching.Update(abName, remote.Entry(abName));

        Log.Error($"CheckHash:{abName} check {reason}");
        BgDownloadFileMgr.Drop(path);
        caching.Remove(abName);
        return false;
    }

    /// <summary>The bundles that are still to be downloaded, the last listed first.</summary>
    public static string[]? GetDiffList(bool addLangRes)
    {
        if (hashRemote is not { } remote) return null;
        var left = addLangRes || remote.langkey2mark is null
            ? []
            : (remote.langmark2list?.Values ?? Enumerable.Empty<string[]>()).SelectMany(files => files).ToHashSet();
        return [.. (remote.list?.Keys ?? Enumerable.Empty<string>()).Where(name => !IsLocalFile(name) && !left.Contains(name)).Reverse()];
    }

    /// <summary>In bytes, with everything it needs.</summary>
    public static int GetResSize(string assetBundleName)
    {
        if (m_AssetBundleName2Size.TryGetValue(assetBundleName, out var size)) return size;
        if (hashRemote is not { } remote) return 0;
        size = remote.GetSize(assetBundleName) + (m_Dependencies.GetValueOrDefault(assetBundleName) ?? []).Sum(remote.GetSize);
        return m_AssetBundleName2Size[assetBundleName] = size;
    }

    public static void ShowConfirm(bool show)
    {
        if (mConfirmUI == null) mConfirmUI = ClientWorld.Find("ConfirmRoot");
        if (mConfirmUI != null && mConfirmUI.Transform.ChildCount > 0) mConfirmUI.Transform[0].Object.SetActive(show);
    }

    private static void CopyEntry(hashCheck? list, string assetbundleName)
    {
        var stored = GetEncryPath(assetbundleName, false, assetbundleName);
        list?.Update(stored, hashRemote?.Entry(stored));
    }

    internal static void Save(hashCheck list, string path, System.Text.Json.JsonSerializerOptions? form = null)
    {
        // A change made meanwhile marks it again.
        list.isDirty = false;
        try
        {
            SaveFile(path, list.ToJson(form), Path.GetFileName(path));
        }
        catch
        {
            // Some look at the mark in each frame: it comes back when there may be room again.
            _ = System.Threading.Tasks.Task.Delay(PauseAfterFailure).ContinueWith(_ => list.isDirty = true, System.Threading.Tasks.TaskScheduler.Default);
            throw;
        }
    }
}
