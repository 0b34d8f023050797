using System.Collections;
using System.Globalization;
using System.Text;
using Zuz.Base;
using Zuz.GameUp;

/// <summary>Prepares the lists that tell the bundle manager which copy of each bundle is current.</summary>
public partial class AssetsUpdator
{
    private const string RemoteListAddress = "filesVer_new";

    /// <summary>Seconds after which a complete package stops waiting for the remote list.</summary>
    private const float LongestListWait = 8;

    /// <summary>Seconds after which all others ask the update service anew.</summary>
    private const float LongestSearch = 60;

    private const int Downloaded = 1, FromLocalCopy = 2, ShippedStandsIn = 3;

    private static bool IsWholePackage => local_config.IsTrue("use_inner_files") && local_config.IsTrue("wholepackage");

    /// <summary>The number of a version of the resources, as it stands in the address of its list; -1 without one.</summary>
    public static int GetFileVer(string? files_url)
    {
        const string start = "/resource/", end = "/files";
        if (string.IsNullOrEmpty(files_url)) return 0;
        var from = files_url.IndexOf(start, StringComparison.Ordinal);
        if (from < 0) return -1;
        from += start.Length;
        var to = files_url.IndexOf(end, from, StringComparison.Ordinal);
        return to >= 0
            && int.TryParse(files_url.AsSpan(from, to - from), NumberStyles.Integer, CultureInfo.InvariantCulture, out var version)
            ? version : -1;
    }

    public string GetUseLang()
    {
        var language = World.Device.Preferences.GetText("_USE_LANG_");
        LogHelpBase.LogMessage("uselang:" + language);
        return language;
    }

    public IEnumerator UpdateRes()
    {
        yield return PrepareRes();
        // A newer program has to be installed first.
        if (!shouldInstallApk) yield return OnUpdateCompleted();
    }

    private IEnumerator PrepareRes()
    {
        var config = UpdateConfig!;
        var remote = config.Number("reviewing_version", -1);
        var local = assetsUpdateInfo!.Number("reviewing_version", -1);
        LogHelpBase.LogMessage($"version--> local:{local} , remote:{remote}");
        s_IsReviewing = AssetBundleManager.s_IsReviewing = remote != -1 && remote == local;
        isSetReview = true;
        onSetReviewFinish.Tell();
        onSetReviewFinishNative.Tell();
        yield return PrepareHashCheck(config.Text("files_url") ?? "");
        LogHelpBase.LogMessage("Updator:PrepareHashCheck");
        World.Device.Preferences.Save();
        if ((World.Device.Preferences.Trouble ?? World.Device.Folders.Trouble) is { } trouble) StartupNote.Explain(trouble);
        if (!s_IsReviewing) yield return UpdateApk(config, PersistentFolder);
    }

    /// <param name="fileUrl">Where the remote list is.</param>
    public IEnumerator PrepareHashCheck(string fileUrl)
    {
        hashRemote = null;
        hashShippedAssets = null;
        hashPersistent = null;
        iReportFilesFinish = 0;
        totalZip = 0;
        unpackedZip = 0;
        AssetsSync.Instance.m_BaseDownloadingPath = PersistentFolder;
        yield return ReadShippedList();

        var isSameVersion = JsonTable.ToText(local_config.GetValueOrDefault("remote_filesVer"))
            == JsonTable.ToText(local_config.GetValueOrDefault("GetShippedAssetsPath_filesVer"));
        if (IsWholePackage && isSameVersion)
        {
            hashRemote = hashShippedAssets;
            iReportFilesFinish = ShippedStandsIn;
            LogHelpBase.LogMessage("Updator:remote hashShippedAssets");
        }

        if (s_IsReviewing) hashRemote ??= hashShippedAssets;
        if (hashRemote is null && fileUrl != "") yield return GetRemoteList(fileUrl);
        Publish();
        // Scripts look for a newer list while the game runs: what is loaded from now on comes by that one.
        if (AssetBundleManager.m_AssetBundleManifest != null) yield return AssetBundleManager.PrepareHashCheck(null);
    }

    /// <summary>
    /// Lets go of downloaded files that have come with the program in the meantime, and of notes about files that are gone.
    /// </summary>
    public void CombineHashCheck(hashCheck? remote, hashCheck? persistent, hashCheck? stream)
    {
        if (remote is null || stream is null) return;
        var folder = AssetsSync.Instance.m_BaseDownloadingPath = PersistentFolder;
        foreach (var name in remote.list?.Keys.ToArray() ?? [])
        {
            if (BundlePath.Below(folder, name) is not { } path) continue;
            if (stream.Entry(name) is { } shipped && remote.CheckSame(name, shipped))
            {
                if (persistent?.Entry(name) is { } held && stream.CheckSame(name, held)) File.Delete(path);
                persistent?.Update(name, shipped);
            }
            else if (persistent?.Entry(name) is not null && !File.Exists(path))
            {
                persistent.list!.Remove(name);
            }
        }

        AssetsSync.Instance.UpdateFileTxt(persistent);
    }

    private static string?[] ResourceKeys() => [ApkUpdateConfig?.Text("res_key"), ApkUpdateConfig?.Text("ch_res_key")];

    private static hashCheck? ParseList(string? text) => hashCheck.Parse(text, ResourceKeys()!);

    private IEnumerator ReadShippedList()
    {
        var address = BaseLoader.GetShippedAssetsPath() + files_key;
        LogHelpBase.LogMessage("GetShippedAssetsPath:" + address);
        Zuz.Script.Utility.SetZipDefaultCodePage(Encoding.UTF8.CodePage);
        using var request = DownloadFromServer(address);
        yield return request;
        if (request.error is null)
        {
            var text = Decode(request.bytes, files_key, isGarbleFiles);
            hashShippedAssets = hashCheck.Parse(text, ResourceKeys()!, isPublished: false);
            // Scripts can replace whatever has fetched it: what counts is the file itself, where nobody can write.
            if (hashShippedAssets is { } shipped && File.Exists(address) && !File.MayWrite(address))
                BundleSignature.Trust(shipped, Encoding.UTF8.GetBytes(Decode(File.ReadAllBytes(address), files_key, isGarbleFiles)));
            LogHelpBase.LogMessage($"GetShippedAssetsPath finish:{address} {isGarbleFiles}");
        }
        else
        {
            LogHelpBase.LogErrorFormat("Download fileUrl list {0} failed!", address);
        }

        LogHelpBase.LogMessage("Updator:hashShippedAssets");
    }

    private IEnumerator GetRemoteList(string fileUrl)
    {
        LogHelpBase.LogMessage("PreFileTxt");
        if (World.Device.Preferences.GetText(RemoteListAddress) == fileUrl && ReadLocalFile(PersistentFolder + LocalCopy) is { } text)
        {
            // One wrong digit would make a good bundle look bad for ever.
            if (World.Device.Preferences.GetText(RemoteListAddress + SumPreference) == SumOf(text)) hashRemote = ParseList(text);
            else LogHelpBase.LogError("The kept list of bundles is damaged");
            if (hashRemote is not null) iReportFilesFinish = FromLocalCopy;
            LogHelpBase.LogMessage("Updator:hashRemoteCache1");
        }

        if (hashRemote is null) DownloadFiles2Txt(fileUrl, RemoteListAddress);
        var begun = Clock.RealTime;
        while (hashRemote is null)
        {
            var waited = Clock.RealTime - begun;
            if (IsWholePackage && (waited > LongestListWait || listFetcher is null)) yield break;

            // The service may have named another place by now.
            if (listFetcher is null || waited > LongestSearch) throw new TimeoutException("There is no list of bundles at " + fileUrl);
            yield return null;
        }
    }

    private void Publish()
    {
        SetHookResKey();
        LogHelpBase.LogMessage($"Updator:hashRemote {hashRemote == hashShippedAssets}");
        var path = PersistentFolder + "files.txt";
        hashPersistent = hashCheck.Parse(ReadLocalFile(path)) ?? hashCheck.Parse(ReadLocalFile(path + "backup"));
        if (hashPersistent is null) LogHelpBase.LogMessage($"Download basePersistentPath filetxt {path} failed!");
        hashPersistent ??= new();
        hashPersistent.list ??= [];
        hashPersistent.isDirty = false;
        LogHelpBase.LogMessage("Updator:hashPersistent");

        if (hashRemote is null && !s_IsReviewing)
        {
            TrackEvent("SkipRemoteHash", [], JsonModule.Indented);
            LogHelpBase.LogMessage("Updator:SkipRemoteHash");
            hashRemote = hashShippedAssets;
        }

        AssetBundleManager.hashRemote = hashRemote;
        AssetBundleManager.hashShippedAssets = hashShippedAssets;
        AssetBundleManager.hashPersistent = hashPersistent;
        AssetBundleManager.InitHashCachingCheck();
        if (hashRemote is not null && iReportFilesFinish != Downloaded)
            TrackEvent("update_file_finish", new() { ["finish_id"] = iReportFilesFinish }, JsonModule.Indented);
    }
}
