/*
 * Compares this build with what a server offers and fetches the files that differ. CheckUpdateMode
 * asks for the app info; ParseCheckUpdateMode then answers the handler or goes on to the asset
 * lists, which CheckUpdateList sorts into files to fetch now and files that wait for a level.
 * StartUpdateRes shares the files among DownloadThread workers, which report back through
 * SaveAssetBundleFile and SetDownloadResult. IsDownloadComplete tells when WriteToLocal may note
 * the new hash, and Clear empties the lists for another check. The lists have no lock; workers are
 * coroutines that give way only at their yield.
 */
using System.Collections;
using System.Diagnostics;
using System.Net;
using System.Text.Json;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;

/// <summary>Finds out what a server has that is newer, and fetches it.</summary>
public sealed class ResDownloader
{
    /// <summary>
    /// A check that failed also comes as None, but with a message; None without one means there is
    /// nothing to fetch.
    /// </summary>
    public delegate void UpdateCheckCall(UpdateMode updateMode, string? exceptionMsg);

    public enum UpdateMode
    {
        None = 0,
        UpdateApp = 1,
        UpdateRes = 2,
    }

    /// <summary>
    /// The first holds the names that are finished, failed ones too. The others hold error texts:
    /// from fetching or saving a file, and from recording it.
    /// </summary>
    private readonly List<string> _downloadList = [], _downloadFailList = [], _SaveFailList = [];
    private readonly List<DownloadThread> _threadList = [];
    /// <summary>
    /// _waits holds files whose level the player has not reached. They are not fetched, but they
    /// keep WriteToLocal from noting the new hash.
    /// </summary>
    private readonly List<AssetInfo> _updates = [], _waits = [];
    /// <summary>
    /// _local is changed in place: CheckUpdateList drops entries, Record adds or updates them and
    /// writes the whole out.
    /// </summary>
    private AssetTotalInfo _remote = new(), _local = new();
    private AppInfo? _remoteAppInfo;
    private UpdateCheckCall? _checkHandler;
    private HTTPRequest? _check;
    private string _resBaseUrl = "", _localUpdatePath = "";
    private long _totalUpdateSize;
    private bool _isDownError;

    public void SetCheckHandler(UpdateCheckCall checkHandler) => _checkHandler = checkHandler;

    public void CheckUpdateMode()
    {
        var urls = UrlManager.Instance;
        if (!urls.IsCheckUpdate())
        {
            Tell(UpdateMode.None);
            return;
        }

        var address = urls.GetUpdateUrl(false) + PathConst.APP_INFO_FILE_NAME;
        DownloadView.Report("AnalysisTypeGameResCompareBegin", "AnalysisParamResCompareUrl", address);
        var asked = new HttpData(address) { retryCount = 1 };
        // The second address goes along as a candidate, so the answer's own Url is what later
        // decides where the files come from.
        asked.AddCandidateUrl(urls.GetUpdateUrl(true) + PathConst.APP_INFO_FILE_NAME);
        Ask(asked, ParseCheckUpdateMode);
    }

    public void ParseCheckUpdateMode(HTTPResponse httpResponse)
    {
        if (Parse<AppInfo>(httpResponse) is not { } remote) return;
        var local = ResourceLoad.GetLocalAppInfo();
        _remoteAppInfo = remote;
        // Any difference counts, not only a higher version. It is tested first, so a build with
        // another version gets no resource files.
        if (remote.appVersion != local.appVersion) Tell(UpdateMode.UpdateApp);
        else if (remote.assetTotalHash == local.assetTotalHash) Tell(UpdateMode.None);
        else
        {
            // Whichever server answered also has the rest.
            _resBaseUrl = httpResponse.Url[..httpResponse.Url.IndexOf(PathConst.APP_INFO_FILE_NAME, StringComparison.Ordinal)];
            // Needs _resBaseUrl, which is why it is set just before.
            CheckUpdateItems();
        }
    }

    public void CheckUpdateItems() => Ask(new(_resBaseUrl + PathConst.ASSET_INFO_FILE_NAME) { retryCount = 1 }, ParseCheckUpdateItems);

    public void ParseCheckUpdateItems(HTTPResponse httpResponse)
    {
        var watch = Stopwatch.StartNew();
        if (Parse<AssetTotalInfo>(httpResponse) is not { } remote) return;
        _remote = remote;
        _local = AssetBundleManager.GetLocalAssetInfo();
        var level = ResourceLoad.GetLocalAppInfo().curLevel;
        CheckUpdateList(_local.allAssetBundles, _remote.allAssetBundles, level);
        CheckUpdateList(_local.allLuaAsset, _remote.allLuaAsset, level);
        CheckUpdateList(_local.needReleaseAsset, _remote.needReleaseAsset, level);
        Log.Info($"CheckUpdateList {watch.ElapsedMilliseconds}");
        // Told even when _updates stayed empty, for instance when the server only dropped files or
        // all new ones wait for a level.
        Tell(UpdateMode.UpdateRes);
    }

    /// <summary>Notes what is new or different, and forgets what the server has no more.</summary>
    public void CheckUpdateList(List<AssetInfo> localList, List<AssetInfo> remoteList, int curLevel)
    {
        // Grouping first lets a name occur twice in the local list, where a plain ToDictionary
        // would throw; the last hash counts.
        var known = localList.GroupBy(item => item.bundleName).ToDictionary(group => group.Key, group => group.Last().hash);
        foreach (var item in remoteList)
        {
            // Remove also ticks the name off, so known ends up with only what the server lacks.
            // With A:1, B:2, C:3 here and A:1, B:5, D:7 there, A is skipped, B and D go on, and C
            // is left for the RemoveAll below.
            if (known.Remove(item.bundleName, out var hash) && hash == item.hash) continue;
            // At level 2 a file of level 3 waits, while one of level 2 is fetched.
            if (curLevel < item.level)
            {
                _waits.Add(item);
                continue;
            }

            _updates.Add(item);
            _totalUpdateSize += item.fileSize;
        }

        localList.RemoveAll(item => known.ContainsKey(item.bundleName));
    }

    /// <summary>
    /// Call it after the handler heard UpdateRes. It sets _localUpdatePath, which saving and
    /// recording both need.
    /// </summary>
    public void StartUpdateRes()
    {
        _localUpdatePath = ResourceLoad.GetUpdateResPath();
        DownloadView.Report("AnalysisTypeGameResDownloadBegin", "AnalysisParamResDownloadUrl", _resBaseUrl);
        ResourceLoad.MakePath();
        // Half the count, rounded down, is the size of a share: 6 files make two workers, 5 make
        // three with 2, 2 and 1, and a single file makes one. Without the Max, one file would give
        // a size of 0, which Chunk refuses.
        foreach (var share in _updates.Chunk(Math.Max(1, _updates.Count / 2)))
        {
            var worker = new DownloadThread(this);
            Array.ForEach(share, worker.AddTask);
            _threadList.Add(worker);
        }

        _threadList.ForEach(worker => worker.Start());
    }

    /// <summary>The list is written after each file, so that a later try fetches only what is missing.</summary>
    public void SetDownloadResult(string name, bool bSuccess, string error = "")
    {
        if (bSuccess) Record(name);
        else
        {
            Log.Warn(error);
            _downloadFailList.Add(error);
            _isDownError = true;
        }

        // Failed files are added too, or IsDownloadComplete would never come true after an error.
        // Adding comes last, so the name counts as finished only once it has been recorded.
        _downloadList.Add(name);
    }

    public bool SaveAssetBundleFile(byte[] data, string assetBundleName)
    {
        try
        {
            // A name such as "../x" makes Below return null; the exception is caught here and the
            // file counts as not saved.
            ResourceLoad.SaveFile(data, ZipHelper.Below(_localUpdatePath, assetBundleName) ?? throw new IOException($"{assetBundleName} lies outside."));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"save file fail  message : {error.Message}");
            return false;
        }
    }

    public bool IsDownloadComplete() => _downloadList.Count == _updates.Count;

    /// <summary>
    /// Whole percent, rounded down: 1 of 3 files gives 33, so 100 appears only when all are
    /// finished. With nothing to fetch it stays 0 although IsDownloadComplete is true.
    /// </summary>
    public int GetProgress() => _updates.Count == 0 ? 0 : _downloadList.Count * 100 / _updates.Count;

    public long GetTotalUpdateSize() => _totalUpdateSize;

    public string GetUpdateNotice() => _remoteAppInfo?.updateNotice ?? "update";

    public string GetBaseUrl() => _resBaseUrl;

    public bool IsDownloadError() => _isDownError;

    /// <summary>
    /// The list itself, not a copy: Clear empties it for whoever still holds it.
    /// </summary>
    public List<string> GetDownloadError() => _downloadFailList;

    public List<string> GetSaveError() => _SaveFailList;

    /// <summary>Notes that all is as on the server. Not while something is missing.</summary>
    public void WriteToLocal()
    {
        var local = ResourceLoad.GetLocalAppInfo();
        // It does not look whether all files have arrived, so ask IsDownloadComplete first.
        // Leaving the old hash after an error or with files waiting makes the next check compare
        // the lists again.
        if (_isDownError || _waits.Count > 0 || _remoteAppInfo is not { } remote || local.assetTotalHash == remote.assetTotalHash) return;
        local.assetTotalHash = remote.assetTotalHash;
        // A failed save shows up through IsDownloadError.
        _isDownError |= !ResourceLoad.SaveLocalAppInfo(local);
    }

    /// <summary>
    /// CheckUpdateList only appends, so a second check without this would count the earlier files
    /// and sizes again. The handler stays set.
    /// </summary>
    public void Clear()
    {
        _isDownError = false;
        _resBaseUrl = "";
        _totalUpdateSize = 0;
        _updates.Clear();
        _waits.Clear();
        foreach (var list in new[] { _downloadList, _downloadFailList, _SaveFailList }) list.Clear();
        Dispose();
    }

    public void DisposeThread()
    {
        _threadList.ForEach(worker => worker.Dispose());
        _threadList.Clear();
    }

    /// <summary>Nothing more comes, neither files nor the answer to a check.</summary>
    public void Dispose()
    {
        _check?.Clear();
        DisposeThread();
    }

    /// <summary>The text at an address. The caller waits until it is there.</summary>
    public string SimpleHttp(string url)
    {
        using var asked = new Request(url) { TimeLimit = DownloadThread.LongestSilence, LimitsSilence = true }.Send();
        // Blocks the calling thread, unlike the workers, which yield while they wait. A failure
        // comes as an IOException.
        asked.Wait();
        return asked.HasSucceeded ? asked.Text : throw new IOException(asked.Error);
    }

    private void Ask(HttpData what, Action<HTTPResponse> done)
    {
        // Kept in a field so that Dispose can reach a check still under way.
        _check = new(what, done);
        _check.Start();
    }

    private void Record(string name)
    {
        try
        {
            // The first folder of the name picks the pair of lists: "Lua/a" goes to allLuaAsset.
            // An unknown folder throws, and the catch below turns that into a save error.
            var (local, remote) = name.Split('/')[0] switch
            {
                PathConst.AB_DIR_NAME => (_local.allAssetBundles, _remote.allAssetBundles),
                "Lua" => (_local.allLuaAsset, _remote.allLuaAsset),
                "Release" => (_local.needReleaseAsset, _remote.needReleaseAsset),
                _ => throw new IOException($"{name} belongs to no list."),
            };
            // Found only if the names in a remote list begin with that list's own folder.
            var arrived = remote.Find(item => item.bundleName == name)!;
            if (local.Find(item => item.bundleName == name) is { } old)
            {
                old.depends = arrived.depends;
                old.resources = arrived.resources;
                // The next check compares this hash, so it may change only after the file has been
                // saved.
                old.hash = arrived.hash;
            }
            else local.Add(arrived);
            ResourceLoad.SaveJson(_local, Path.Combine(_localUpdatePath, PathConst.ASSET_INFO_FILE_NAME));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            var what = $"record error {error}, save file is error : {name}";
            Log.Warn(what);
            _SaveFailList.Add(what);
            _isDownError = true;
        }
    }

    private void Tell(UpdateMode mode, string? error = null) => _checkHandler?.Invoke(mode, error);

    /// <summary>Null after it told what is wrong.</summary>
    private T? Parse<T>(HTTPResponse answer) where T : class
    {
        var error = answer.TrustError;
        if (string.IsNullOrEmpty(error))
        {
            try
            {
                if (JsonSerializer.Deserialize<T>(answer.data, ResourceLoad.Style) is { } value) return value;
                // The JSON text null is valid but yields no object, so it is reported as an error
                // of its own.
                error = "null";
            }
            catch (JsonException damage)
            {
                error = damage.Message;
            }
        }

        Tell(UpdateMode.None, error);
        return null;
    }
}

/// <summary>Fetches some of the files one after another, beside others that do the same.</summary>
public sealed class DownloadThread(ResDownloader parent)
{
    internal const int LongestSilence = 10;

    /// <summary>
    /// Read when the worker is made, so the base address must be known by then; a later Clear does
    /// not change it.
    /// </summary>
    private readonly string _baseUrl = parent.GetBaseUrl();
    private readonly Dictionary<string, long> _sizeDic = [];
    private Routine? _thread;
    private Request? asked;
    private bool isOver;

    /// <summary>
    /// Add throws when a name comes twice.
    /// </summary>
    public void AddTask(AssetInfo assetInfo) => _sizeDic.Add(assetInfo.bundleName, assetInfo.fileSize);

    public void Start() => _thread = GameTimers.inst.StartCoroutine(ThreadingDownload());

    public bool IsThreadEnd() => isOver;

    public void Dispose()
    {
        _sizeDic.Clear();
        // The routine is stopped before its request is disposed of, so that it cannot resume on a
        // dead one. isOver stays false for a worker stopped early.
        _thread?.Stop();
        asked?.Dispose();
        _thread = null;
        asked = null;
    }

    private IEnumerator ThreadingDownload()
    {
        // Works on a copy, because Dispose clears the dictionary. Tasks added after this point are
        // not fetched.
        foreach (var (name, size) in _sizeDic.ToArray())
        {
            var address = _baseUrl + name;
            asked = new Request(address) { TimeLimit = LongestSilence, LimitsSilence = true }.Send();
            yield return asked;
            // The first test that fails names the error, and saving is tried only after the others
            // pass. Status 206 is let through, but a partial body then fails on its length. An
            // empty text means success.
            var error = asked.HasNetworkError ? $"download error{asked.Error},download file {address} is error"
                : asked.Status is not (200 or 206) ? $"{address} response is error : httpResponse.StatusCode  {(HttpStatusCode)asked.Status}"
                : asked.Bytes.Length != size ? $"{address} size is error : down is {asked.Bytes.Length}   server is {size}"
                : !parent.SaveAssetBundleFile(asked.Bytes, name) ? $"{address} save is error" : "";
            asked.Dispose();
            parent.SetDownloadResult(name, error == "", error);
        }

        isOver = true;
    }
}
