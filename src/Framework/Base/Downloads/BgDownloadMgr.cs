using Common;

namespace Zuz.Base;

/// <summary>
/// Downloads bundles while the game runs. What was begun goes on where it stopped, even after a new start, and a file counts only
/// when its size and checksum are those of the published list. All events come on the game thread.
/// </summary>
public class BgDownloadMgr : DownloadHandler
{
    internal const int WrongFile = -11;
    internal const int Cancelled = -121;
    private const string NothingToResume = "416";

    private static BgDownloadMgr? instance;
    private readonly byte[]?[] bsCaches = new byte[10][];

    /// <summary>Asks a server on this machine without encryption. Others are never asked so, since scripts come this way too.</summary>
    public static bool useHttp;

    private readonly SafeDictionary<uint, DownloadData> taskList = new(100);
    private readonly SafeDictionary<string, bool> downloadList = new();
    private readonly SafeDictionary<string, uint> taskIDList = new();

    /// <summary>Scripts listen to it, but nothing raises it.</summary>
    public static event Action<int, int>? OnDownloadProgressChanged
    {
        add { }
        remove { }
    }

    /// <summary>Name, address, code and description.</summary>
    public static event Action<string, string, int, string>? OnDownloadTaskError;

    public static event Action<string>? OnDownloadTaskFinish;

    /// <summary>Nothing was started, because there is nothing to fetch or no way to.</summary>
    public static event Action<string>? OnDownloadTaskCancle;

    public static BgDownloadMgr Instance => instance ??= new();

    public class DownloadData
    {
        internal readonly Lock Gate = new();

        public uint Taskid;
        public long Crc;
        public string Url = "";
        public string FullPath = "";

        /// <summary>Of the whole file, as the server says.</summary>
        public long Length;

        /// <summary>Of the whole file, as the list says.</summary>
        public long recLength;

        /// <summary>What the file held at the start and everything written since.</summary>
        public long Offset;

        public string AbName = "";
        public FileStream? DataFs;
        public Task? mTask;
        internal bool IsTooLong;

        /// <summary>Cancelled: nobody is told of another end.</summary>
        internal bool IsStopped;

        private World? world;
        private bool isStarted;

        public void Start()
        {
            if (mTask is null || isStarted) return;
            isStarted = true;
            world = MainThread.Instance.World;
            world.BeginWork();
            DownloadMgr.Instance.Request(mTask);
        }

        internal void End() => Interlocked.Exchange(ref world, null)?.EndWork();
    }

    public void Start() => BgDownloadFileMgr.InitCachingFileMgr();

    /// <summary>A buffer for whoever works out sums on a thread of that number.</summary>
    public byte[] GetCrcBytes(int id) => id >= 0 && id < bsCaches.Length ? bsCaches[id] ??= new byte[64] : new byte[8];

    public void Request(string assetbundleName)
    {
        if (GetTask(assetbundleName) is not 0 and var running)
        {
            Log.Info($"Double Request Download ttid:{running}, {assetbundleName}");
            return;
        }

        RequestObj(assetbundleName, false)?.Start();
    }

    /// <summary>Prepares a download, to be started by its own <see cref="DownloadData.Start"/>.</summary>
    /// <param name="forceRemote">Even when there is a current copy.</param>
    public DownloadData? RequestObj(string assetbundleName, bool forceRemote)
    {
        if (AssetBundleManager.hashRemote is not { } remote) return null;
        if (string.IsNullOrEmpty(assetbundleName)) return Refuse(assetbundleName, "Request assetbundleName is Null", false);
        if (!forceRemote && AssetBundleManager.IsLocalFile(assetbundleName))
            return Refuse(assetbundleName, "Request file is Exit:" + assetbundleName, false);
        if (!AssetBundleManager.IsInRemote(assetbundleName))
            return Refuse(assetbundleName, "Request BackgroundDownload IsNotInHashRemote" + assetbundleName);
        if (Address(assetbundleName) is not { } address) return Refuse(assetbundleName, $"No safe address for {assetbundleName}");
        var path = BgDownloadFileMgr.GetNewCachingDataPath(assetbundleName);
        if (FSMgr.Instance.Get(path) is not { } file)
        {
            if (!FSMgr.Instance.IsLent(path)) NoteNoPlace(assetbundleName);
            return Refuse(assetbundleName, "Request BackgroundDownload fs == null" + assetbundleName);
        }

        if (downloadList.TryGetValue(assetbundleName, out var isLoading) && isLoading)
            Log.Warn("downloadList ContainsKey:" + assetbundleName);
        downloadList[assetbundleName] = true;

        // The last byte is fetched again, so that a file that is complete already has something to ask for.
        var task = DownloadMgr.Instance.ReqTask(address, "", this, Math.Max(0, file.Length - 1), -1);
        var data = new DownloadData
        {
            Taskid = task.ID,
            Crc = remote.GetCheckSum(assetbundleName),
            Url = address,
            FullPath = path,
            Offset = file.Length,
            recLength = remote.GetSize(assetbundleName),
            AbName = assetbundleName,
            DataFs = file,
            mTask = task,
        };
        taskList[task.ID] = data;
        taskIDList[assetbundleName] = task.ID;
        return data;
    }

    /// <summary>0 when none is running.</summary>
    public uint GetTask(string abName) => !string.IsNullOrEmpty(abName) && taskIDList.TryGetValue(abName, out var id) ? id : 0;

    /// <summary>Like <see cref="GetTask"/>, and starts one that a script has only prepared.</summary>
    internal uint Join(string abName)
    {
        if (!taskList.TryGetValue(GetTask(abName), out var data)) return 0;
        data.Start();
        return data.Taskid;
    }

    /// <summary>How much there is of a bundle that is on its way.</summary>
    internal long Received(string abName) => taskList.TryGetValue(GetTask(abName), out var data) ? data.Offset : 0;

    public void CancleTask(string abName)
    {
        if (!taskList.TryGetValue(GetTask(abName), out var data)) return;
        Stop(data);
        if (downloadList.ContainsKey(abName)) downloadList[abName] = false;
        TellError(data, Cancelled, "检测超时，主动取消任务");
    }

    public void Dispose()
    {
        var running = new List<DownloadData>();
        taskList.IterExe((_, data) => running.Add(data));
        running.ForEach(Stop);
        downloadList.Clear();
        instance = null;
    }

    public void CloseFileStream(DownloadData data)
    {
        // Scripts may hear meanwhile that the file takes no more.
        using (Blocking.Hold(data.Gate))
        {
            if (data.DataFs is null) return;
            FSMgr.Instance.Return(data.FullPath, data.DataFs);
            data.DataFs = null;
        }
    }

    public void OnDataStream(Task task, byte[] data, int length)
    {
        if (!taskList.TryGetValue(task.ID, out var download)) return;
        lock (download.Gate)
        {
            if (download.Length == 0) download.Length = task.Size + task.StartPos;
            if (length <= 0 || download.DataFs is not { } file) return;
            var position = task.StartPos + task.Length - length;
            if (position + length > download.recLength)
            {
                // Nothing of it is right, and the next try begins anew.
                file.SetLength(0);
                download.IsTooLong = true;
                throw new InvalidDataException($"{download.AbName} is longer than the {download.recLength} bytes that are listed.");
            }

            try
            {
                // Also when the server sends the whole file again: nothing old may stay behind the new.
                if (task.Length == length && file.Length > position) file.SetLength(position);
                file.Position = position;
                file.Write(data, 0, length);
                download.Offset += length;
            }
            catch (Exception error)
            {
                Log.Error($"BackgroundHttpError OnDataStream:taskid:{task.ID},url:{download.Url},mOffset:{file.Length},length:{length},"
                    + $"e:{error.Message}{error.StackTrace}");

                // What cannot be stored ends the download; the reason goes to whoever waits for it.
                MainThread.Instance.Post(() => NoteNoPlace(download.AbName));
                throw new IOException($"{download.AbName} cannot be stored: {error.Message}", error);
            }
        }
    }

    public void OnFinished(Task task)
    {
        if (!taskList.TryGetValue(task.ID, out var data)) return;
        var length = 0L;
        var sum = 0L;
        var text = "";
        var isSigned = false;
        try
        {
            lock (data.Gate)
            {
                if (data.DataFs is not { } file) return;
                length = file.Length;
                if (length == data.recLength) sum = data.Crc == 0 ? 0 : FileSum.Of(file);
                isSigned = AssetBundleManager.IsSigned(file, data.AbName);
            }
        }
        catch (IOException error)
        {
            text = error.ToString();
        }

        // A newer list may have come meanwhile, and want another file.
        var wanted = AssetBundleManager.hashRemote?.GetCheckSum(data.AbName) ?? data.Crc;
        if (length == data.recLength && sum == data.Crc && wanted == data.Crc && isSigned)
        {
            AssetBundleManager.SaveCachingHash(data.AbName);
            End(data, () => OnDownloadTaskFinish.Tell(data.AbName));
            return;
        }

        CloseFileStream(data);
        Forget(data);
        BgDownloadFileMgr.Drop(data.FullPath);
        text = $"crc校验不通过{data.FullPath}|{data.Crc}|{sum} recLength:{data.recLength} flen:{length} {text}";
        End(data, () => TellError(data, WrongFile, text));
    }

    public void OnError(Task task, int errorcode, string errordesc)
    {
        if (!taskList.TryGetValue(task.ID, out var data)) return;
        if (downloadList.ContainsKey(data.AbName)) downloadList[data.AbName] = false;
        End(data, () =>
        {
            Log.Warn($"{MainThread.Instance.World.Clock.RealTime}-BackgroundHttpError:id:{task.ID},url:{data.Url},errorcode:{errorcode},errordesc:{errordesc}");
            if (errordesc.EndsWith(NothingToResume, StringComparison.Ordinal)) BgDownloadFileMgr.Drop(data.FullPath);
            TellError(data, data.IsTooLong ? WrongFile : errorcode, errordesc);
        });
    }

    public static void RegisterDownloadFinishHandler(Action<string> handler) => OnDownloadTaskFinish += handler;
    public static void UnRegisterDownloadFinishHandler(Action<string> handler) => OnDownloadTaskFinish -= handler;
    public static void RegisterDownloadErrorHandler(Action<string, string, int, string> handler) => OnDownloadTaskError += handler;
    public static void UnRegisterDownloadErrorHandler(Action<string, string, int, string> handler) => OnDownloadTaskError -= handler;
    public static void RegisterDownloadCancleHandler(Action<string> handler) => OnDownloadTaskCancle += handler;
    public static void UnRegisterDownloadCancleHandler(Action<string> handler) => OnDownloadTaskCancle -= handler;
    public static void RegisterLoadingProgressChangedHandler(Action<int, int> handler) => OnDownloadProgressChanged += handler;
    public static void UnRegisterLoadingProgressChangedHandler(Action<int, int> handler) => OnDownloadProgressChanged -= handler;

    private static DownloadData? Refuse(string name, string reason, bool isWarning = true)
    {
        if (isWarning) Log.Warn(reason);
        else Log.Info(reason);
        OnDownloadTaskCancle.Tell(name);
        return null;
    }

    private static void TellError(DownloadData data, int code, string text) =>
        OnDownloadTaskError.Tell(listener => listener(data.AbName, data.Url, code, text));

    private static void NoteNoPlace(string name)
    {
        if (AssetBundleManager.GetLoadState(name) is { } la) la.HasNoPlace = true;
    }

    /// <summary>Null when the file would come unprotected from another machine.</summary>
    private static string? Address(string name)
    {
        var address = AssetBundleManager.GetResUrlOffset(AssetBundleManager.GetEncryPath(name, false, name));
        if (!SafeAddress.Is(address)) return null;
        return useHttp && new Uri(address).IsLoopback ? address.Replace("https://", "http://") : address;
    }

    private void Stop(DownloadData data)
    {
        data.IsStopped = true;
        DownloadMgr.Instance.CancelRequest(data.Taskid);
        DownloadMgr.Instance.RemoveTask(data.Taskid);
        data.mTask!.State = TASK_STATE.Canceling;
        CloseFileStream(data);
        Forget(data);
        // The bundle is asked for again if somebody waits for it.
        if (AssetBundleManager.GetLoadState(data.AbName) is { } la && la.m_bgId == data.Taskid) la.m_bgId = 0;
        data.End();
    }

    private void Forget(DownloadData data)
    {
        taskList.Remove(data.Taskid);
        if (GetTask(data.AbName) == data.Taskid) taskIDList.Remove(data.AbName);
    }

    /// <summary>Tells the outcome on the game thread, when the file is free again.</summary>
    private void End(DownloadData data, Action tell)
    {
        MainThread.Instance.Post(() =>
        {
            if (data.IsStopped) return;
            CloseFileStream(data);
            Forget(data);
            tell();
        });
        data.End();
    }
}
