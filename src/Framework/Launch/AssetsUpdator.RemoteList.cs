using Zuz.Base;
using Zuz.GameUp;
using ScriptUtility = Zuz.Script.Utility;

/// <summary>Fetches the list of everything that is published, from whichever mirror answers first.</summary>
public partial class AssetsUpdator
{
    private const string LocalCopy = "localfiles.txt";
    private const string ListKey = "files";
    private const string PlainList = "files2.txt", ZippedList = "files2.bytes";
    private const int MostBadArchives = 5;

    /// <param name="filesVer">The preference that remembers whose list the local copy is.</param>
    public void DownloadFiles2Txt(string currentPatchUrl, string filesVer)
    {
        if (hashRemote is not null) return;
        TrackEvent("update_file_start", [], JsonModule.Indented);
        LogHelpBase.LogMessage("www-" + currentPatchUrl);
        var config = UpdateConfig!;
        if (config.Text("files_url") is not { } address)
        {
            LogHelpBase.LogError("files_url can not found");
            return;
        }

        string[] zipped = [.. Mirrors(config, address)];
        string[] plain = [.. zipped.Select(mirror => mirror.Replace(ZippedList, PlainList))];
        var badArchives = 0;
        if (config.IsTrue("use_file2_zip")) Ask(zipped, TakeZipped);
        else Ask(plain, TakePlain);

        bool TakePlain(CCallbackResponse answer) => Accept(answer.text, answer.url);

        // Whoever serves broken archives for ever may still have the plain list.
        bool TakeZipped(CCallbackResponse answer)
        {
            if (badArchives > MostBadArchives)
            {
                Ask(plain, TakePlain);
                return true;
            }

            if (Unzip(answer.data ?? []) is { } text)
            {
                if (Accept(text, answer.url)) return true;
            }
            else
            {
                badArchives++;
            }

            badArchives++;
            return false;
        }

        bool Accept(string text, string url)
        {
            if (ParseList(text) is not { list: not null } list)
            {
                LogHelpBase.LogError("hashRemote parse error");
                return false;
            }

            AssetBundleManager.SaveFile(PersistentFolder + LocalCopy, text, LocalCopy);
            World.Device.Preferences.Set(filesVer, currentPatchUrl);
            (hashRemote, iReportFilesFinish) = (list, Downloaded);
            TrackEvent("update_file_finish", new() { ["finish_id"] = Downloaded, ["url"] = url }, JsonModule.Indented);
            return true;
        }
    }

    /// <summary>The same address on every host that the service names.</summary>
    private static IEnumerable<string> Mirrors(Dictionary<string, object?> config, string address)
    {
        string[] known = config.Texts("update_urls") ?? (config.Text("update_url") is { } only ? [only] : []);
        if (known.Length == 0 || !Uri.TryCreate(address, UriKind.Absolute, out var own)) return [address];
        return known.Select(mirror => address.Replace(own.Authority, new Uri(mirror).Authority)).Distinct();
    }

    private static void Ask(string[] addresses, Func<CCallbackResponse, bool> take)
    {
        var fetcher = new RockHttp { timeout = FetchTimeout, callback = http => http.finish = take(http.Cache[ListKey]!) };
        fetcher.SetUrls(ListKey, addresses);
        fetcher.Start();
    }

    /// <summary>The list inside an archive; null when it is damaged or tries to write elsewhere.</summary>
    private static string? Unzip(byte[] archive)
    {
        var (folder, path) = (PersistentFolder, PersistentFolder + ZippedList);
        try
        {
            AssetBundleManager.SaveFile(path, archive, ZippedList);
            using var zip = ScriptUtility.OpenZip(File.OpenRead(path));
            if (ScriptUtility.DecompressFile(zip, path, folder) && File.Exists(folder + PlainList)) return File.ReadAllText(folder + PlainList);
            LogHelpBase.LogErrorFormat(" 解压失败,路径= {0}", path);
        }
        catch (Exception error)
        {
            LogHelpBase.LogErrorFormat(" 解压报错 {0}", error);
        }

        File.Delete(path);
        return null;
    }
}
