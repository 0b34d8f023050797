using System.Globalization;
using System.IO.Compression;
using System.IO.Hashing;
using System.Text;
using Zuz.Base;
using Zuz.GameUp;

/// <summary>Fetches the list of everything that is published, from whichever mirror answers first.</summary>
public partial class AssetsUpdator
{
    private const string LocalCopy = "localfiles.txt";
    private const string ListKey = "files";
    private const string PlainList = "files2.txt", ZippedList = "files2.bytes";
    private const int MostBadArchives = 5;
    private const double LongestListPause = 300;

    /// <summary>Of an unpacked list. The longest that are published have a tenth of it.</summary>
    private const int MostListBytes = 64 << 20;

    private const string SumPreference = "_sum";

    /// <summary>Looks for the list at the moment.</summary>
    private RockHttp? listFetcher;

    private string listAddress = "";

    /// <param name="filesVer">The preference that remembers whose list the local copy is.</param>
    public void DownloadFiles2Txt(string currentPatchUrl, string filesVer)
    {
        if (hashRemote is not null) return;
        // A slow line brings it in the end, unless it has to begin again and again.
        if (listFetcher is { finish: false } && listAddress == currentPatchUrl) return;
        StopAsking();
        listAddress = currentPatchUrl;
        TrackEvent("update_file_start", [], JsonModule.Indented);
        LogHelpBase.LogMessage("www-" + currentPatchUrl);
        var config = UpdateConfig!;
        if (config.Text("files_url") is not { } address)
        {
            LogHelpBase.LogError("files_url can not found");
            return;
        }

        var zipped = OnlySafe(Mirrors(config, address));
        string[] plain = [.. zipped.Select(mirror => mirror.Replace(ZippedList, PlainList))];
        var badArchives = 0;
        var failures = new HashSet<(string, EMHTTP_METHOD)>();
        if (config.IsTrue("use_file2_zip")) Ask(zipped, TakeZipped, Miss);
        else Ask(plain, TakePlain);

        // Where no host gives the archive, perhaps nobody has made one: from then on both are asked for.
        void Miss(CCallbackResponse request)
        {
            if (failures.Add((request.url, request.cMethod)) && failures.Count == zipped.Length * RockHttp.methodList.Length)
                listFetcher!.SetUrls(ListKey, plain);
        }

        bool TakePlain(CCallbackResponse answer)
        {
            if (Accept(answer.text, answer.url)) return true;
            // The next one will hardly be any better.
            listFetcher!.Slow(2, LongestListPause);
            return false;
        }

        // Whoever serves broken archives for ever may still have the plain list.
        bool TakeZipped(CCallbackResponse answer)
        {
            if (!zipped.Contains(answer.url)) return TakePlain(answer);
            if (badArchives > MostBadArchives)
            {
                Ask(plain, TakePlain);
                return true;
            }

            var text = Unzip(answer.data ?? []);
            if (text is not null && Accept(text, answer.url)) return true;
            // What cannot even be unpacked counts twice.
            badArchives += text is null ? 2 : 1;
            return false;
        }

        bool Accept(string text, string url)
        {
            if (ParseList(text) is not { list: not null } list)
            {
                LogHelpBase.LogError("hashRemote parse error");
                return false;
            }

            if (StartupNote.Try(() => AssetBundleManager.SaveFile(PersistentFolder + LocalCopy, text, LocalCopy)))
            {
                World.Device.Preferences.Set(filesVer, currentPatchUrl);
                World.Device.Preferences.Set(filesVer + SumPreference, SumOf(text));
            }

            hashRemote = list;
            iReportFilesFinish = Downloaded;
            TrackEvent("update_file_finish", new() { ["finish_id"] = Downloaded, ["url"] = url }, JsonModule.Indented);
            return true;
        }
    }

    /// <summary>The same address on every host that the service names.</summary>
    private static IEnumerable<string> Mirrors(Dictionary<string, object?> config, string address)
    {
        string[] known = config.Texts("update_urls") ?? (config.Text("update_url") is { } only ? [only] : []);
        if (!Uri.TryCreate(address, UriKind.Absolute, out var own)) return [address];
        var hosts = known.Select(mirror => Uri.TryCreate(mirror, UriKind.Absolute, out var uri) ? uri.Host : "").Where(host => host != "")
            .Distinct().ToArray();
        return hosts.Length == 0 ? [address] : hosts.Select(host => address.Replace(own.Host, host, StringComparison.OrdinalIgnoreCase));
    }

    private static string SumOf(string text) => Crc32.HashToUInt32(Encoding.UTF8.GetBytes(text)).ToString(CultureInfo.InvariantCulture);

    private void StopAsking()
    {
        if (listFetcher is not null) listFetcher.finish = true;
        listFetcher = null;
    }

    private void Ask(string[] addresses, Func<CCallbackResponse, bool> take, Action<CCallbackResponse>? failed = null)
    {
        if (addresses.Length == 0) return;
        var fetcher = new RockHttp { timeout = FetchTimeout, failed = failed, callback = http => http.finish = take(http.Cache[ListKey]!) };
        fetcher.SetUrls(ListKey, addresses);
        fetcher.Start();
        listFetcher = fetcher;
    }

    /// <summary>The list inside an archive; null when it is damaged, without a list, or larger than any list.</summary>
    private static string? Unzip(byte[] archive)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(archive));
            using var packed = zip.GetEntry(PlainList)?.Open() ?? throw new InvalidDataException("There is no list in it.");
            var list = new MemoryStream();
            var buffer = new byte[65536];
            while (packed.Read(buffer) is > 0 and var count)
            {
                if (list.Length + count > MostListBytes) throw new InvalidDataException("It is too large for a list.");
                list.Write(buffer, 0, count);
            }

            list.Position = 0;
            return new StreamReader(list).ReadToEnd();
        }
        catch (InvalidDataException error)
        {
            LogHelpBase.LogErrorFormat(" 解压报错 {0}", error.Message);
            return null;
        }
    }
}
