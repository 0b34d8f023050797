/*
 * Drives bundle loads from frame to frame. Each pass of _Update takes the loads in
 * m_BundleToLoading a stage further, from the download through the worker, or from a file or
 * memory request, to an opened bundle. A bundle that has arrived marks itself and its owners
 * through TriggerCheckLoaded. CheckBundleToCallBack then answers those who wait, once a bundle and
 * all it needs are there. At intervals, CheckFakeBundle starts loads again that stand still.
 */
using System.Text;

namespace Zuz.Base;

/// <summary>Watches what is on its way, and tells those who wait, bundle by bundle in the order in which they came.</summary>
public partial class AssetBundleManager
{
    public const float DELAY_RECALL_TIME = 3;

    /// <summary>How often loads that stand still are looked for.</summary>
    public static int CHECK_FAKE_AB_SEC = 3;

    /// <summary>Bundles whose callbacks may be due.</summary>
    public static List<string> m_BundleToCallback = [];

    /// <summary>
    /// Callbacks that wait for no bundle: the next pass calls them with the value stored beside
    /// them.
    /// </summary>
    public static LinkedList<CallBackConfig> m_ListToCallback = new();

    private static readonly LinkedList<LoadedAssetBundle> m_BundleToLoading = new();
    private static readonly List<AssetBundleLoadOperation> m_InProgressOperations = [];
    private static readonly Dictionary<string, string> m_DownloadingErrors = [];

    /// <summary>When a failed download is asked for again.</summary>
    private static readonly Dictionary<LoadedAssetBundle, double> ExpireTimeDic = [];

    /// <summary>
    /// Loads that ended in the current pass. IsUnderWay fills it, and CheckBundleToLoad empties it
    /// after its walk.
    /// </summary>
    private readonly List<LoadedAssetBundle> m_BundleToRemove = [];
    private readonly DebugSecret secret = new([1, 3, 2, 1, 2, 3, 3, 1]);
    private double lastCheckFakeTime;

    /// <summary>Asked whether a bundle whose callbacks run is whole; for patches.</summary>
    public static Action<string, object?>? CheckCallback;

    /// <summary>Those under way, in the order in which they were asked for.</summary>
    internal static IReadOnlyList<AssetBundleLoadOperation> Operations => m_InProgressOperations;

    public static void TriggerCheckLoaded(string name)
    {
        // Every pass would stumble over it.
        ArgumentNullException.ThrowIfNull(name);
        // A name stands here once, however many of its parts report their arrival.
        if (!m_BundleToCallback.Contains(name)) m_BundleToCallback.Add(name);
    }

    public static Loading<Bundle> LoadFromFileAsync(LoadedAssetBundle la, string path, uint crc, ulong offset) =>
        Create(la, nameof(LoadFromFileAsync), store => OpenTrusted(store, path, la.name, crc, (long)offset));

    public static Loading<Bundle> LoadFromMemoryAsync(LoadedAssetBundle la, byte[] bytes, uint crc) =>
        Create(la, nameof(LoadFromMemoryAsync), store => Bundle.FromBytes(store, bytes, crc, la.name));

    /// <summary>
    /// Gives CheckCallback a target that does nothing, so there is one to call even without a
    /// patch.
    /// </summary>
    protected override void OnCreate() => CheckCallback = instCheckCallback;

    protected override void OnUpdate()
    {
        for (var i = 0; i < UPDATE_NUM; i++) _Update();
    }

    private static Loading<Bundle> Create(LoadedAssetBundle la, string how, Func<AssetStore, Bundle?> open)
    {
        // One request for each bundle name: a second call is logged and shares the known request,
        // and its own way of opening is not used.
        if (abBundleDic.TryGetValue(la.name, out var known))
        {
            Log.Error($"AssetBundleCreateRequest exist-{how}:{la.name}");
            return la.m_AssetBundleRequest = known;
        }

        var store = ClientWorld.Assets;
        // Declared before it is started because the callback compares it with the load's present
        // request. If the load has moved on to another one or to none, the opened bundle would
        // have no owner, so it is unloaded with its assets.
        Loading<Bundle>? request = null;
        request = Loading<Bundle>.Start(ClientWorld, () => open(store), bundle =>
        {
            // Nobody wants it any more.
            if (bundle != null && la.m_AssetBundleRequest != request) bundle.Unload(true);
        });
        return la.m_AssetBundleRequest = abBundleDic[la.name] = request;
    }

    private void _Update()
    {
        // Loads go first, so that a bundle that arrives in this pass can be answered in the same
        // pass.
        CheckBundleToLoad();
        CheckBundleToCallBack();
        CheckListToCallBack();
        CheckRemoveBundle();
        CheckFakeBundle();
        // Saving clears the mark before it writes. After a failure the mark returns only after
        // five seconds, so a full disk is not tried again in each pass.
        if (hashLocal is { isDirty: true }) StartupNote.Try(UpdateFileTxt);
        if (!secret.Check()) return;
        secret.Reset();
        Log.Info(Describe());
    }

    private void CheckBundleToLoad()
    {
        for (var node = m_BundleToLoading.First; node is not null;)
        {
            // Taken beforehand, because a node that is removed loses its link to the next.
            var next = node.Next;
            var la = node.Value;
            if (!IsUnderWay(la)) m_BundleToLoading.Remove(node);
            node = next;
        }

        foreach (var la in m_BundleToRemove)
        {
            // Only a bundle that is in memory wakes its owners; a failed or idle load just loses
            // its load state.
            if (la.IsMem()) TellOwners(la.name);
            la.ClearLoadState();
        }

        m_BundleToRemove.Clear();
        // The index moves on only past operations that stay, since a removal shifts the next one
        // into the same place.
        for (var i = 0; i < m_InProgressOperations.Count;)
            if (m_InProgressOperations[i].Update()) i++;
            else m_InProgressOperations.RemoveAt(i);
    }

    /// <summary>Takes a load to its next stage.</summary>
    private bool IsUnderWay(LoadedAssetBundle la)
    {
        if (la.IsMem() || la.IsIdle())
        {
            m_BundleToRemove.Add(la);
            return false;
        }

        // An error in the worker's job ends the load. Errors of the download itself go to
        // TakeDownload, which can ask again.
        if (la.m_WWW is { error: { } error } job)
        {
            if (job.assetBundlePath is { } path) m_DownloadingErrors[path] = error;
            Log.Error($"Downloading {la.name}{error}");
            TrackEvent("asset_load_error", new() { ["asset_name"] = la.name, ["error_msg"] = error });
            m_BundleToRemove.Add(la);
            return false;
        }

        if (la.m_cWWW is { isDone: true } download) TakeDownload(la, download);
        // The bundle comes either from the bytes of the worker's job or from a request that opened
        // a file or memory. While neither is done, the load stays in the list.
        if (la.m_WWW is { isDone: true, bytes: { } bytes }) la.m_AssetBundle = Bundle.FromBytes(ClientWorld.Assets, bytes, name: la.name);
        else if (la.m_AssetBundleRequest is { IsDone: true } request) la.m_AssetBundle = request.Result;
        else return true;

        if (la.IsMem())
        {
            m_BundleToRemove.Add(la);
            return false;
        }

        // The load has finished without yielding a bundle. It stays in the list, so that a retry
        // is watched like the first attempt.
        la.Drop(withAssets: true);
        la.Rest();
        Log.Error("m_AssetBundle create null:" + la.name);
        RetryOnce(la, "ab_init_failed");
        return true;
    }

    private static void TakeDownload(LoadedAssetBundle la, WWW download)
    {
        if (download.error is { } error)
        {
            var now = ClientWorld.Clock.RealTime;
            // The first pass that sees the error only notes when to ask again, and later ones
            // compare the clock with it. A failure seen at second 100 notes 103; the first pass
            // after that calls ReWWW, provided the load is not resting.
            if (!ExpireTimeDic.TryGetValue(la, out var time))
            {
                if (!download.IsCut) la.Rest(LoadedAssetBundle.ShortRest);
                ExpireTimeDic[la] = now + DELAY_RECALL_TIME;
                Log.Error($"Downloading {download.url}{error}");
            }
            else if (time < now && !la.IsResting)
            {
                ReWWW(la, error);
            }

            return;
        }

        // The worker compares it with the list, keeps it, and deciphers it if need be.
        var job = la.m_WWW = new(la.name, hashPersistent?.pathFunc?.Invoke(la.name) ?? "",
            IsEncryptType(la.name)) { bytes = download.bytes, crc = EngineCrc(hashRemote, la.name) };
        // The job already holds the bytes. Were m_cWWW kept, the next pass would take the same
        // download again.
        download.Dispose();
        la.m_cWWW = null;
        // If it is the right one, nobody will ask again.
        la.Rest();
        m_EncryptResourceWorker!.RequestLoad(job);
    }

    private static void TellOwners(string name)
    {
        // Each owner has this part ticked off before it is marked, so that the check that follows
        // finds the new state.
        foreach (var owner in m_DependencyToOwnerDic.GetValueOrDefault(name) ?? [])
        {
            if (m_abDependenciesStateDic.TryGetValue(owner, out var state)) state[name] = true;
            TriggerCheckLoaded(owner);
        }

        TriggerCheckLoaded(name);
    }

    private static void CheckBundleToCallBack()
    {
        // Callbacks may add names, or begin everything anew.
        for (var i = m_BundleToCallback.Count - 1; i >= 0; i = Math.Min(i, m_BundleToCallback.Count) - 1)
        {
            // If a callback shortened the list, the index is cut to the new length: after i = 5
            // with two names left, the walk goes on at 1.
            var name = m_BundleToCallback[i];
            var waiting = m_abCallbackDic.GetValueOrDefault(name);
            // While its assets are still loading, a whole bundle keeps its name in the list and is
            // asked again in the next pass.
            if (waiting is not null && IsWhole(name) && !IsLoaded(GetLoadState(name)!, waiting)) continue;
            m_BundleToCallback.RemoveAt(i);

            // What is not whole is marked again when its last part has come.
            if (waiting is null || !(IsHopeless(name) || IsWhole(name))) continue;
            // Removed before the answers, so that a callback asking for the same bundle begins a
            // new list instead of changing the one being walked.
            m_abCallbackDic.Remove(name);
            Answer(GetLoadState(name)!, waiting);
        }
    }

    /// <summary>
    /// In memory with all its parts: with three dependencies, initCount must have reached 3. A
    /// bundle without a dependency state needs only itself.
    /// </summary>
    private static bool IsWhole(string name) =>
        GetLoadState(name) is { } la && la.IsMem()
            && (m_abDependenciesStateDic.GetValueOrDefault(name) is not { } state || state.initCount == m_Dependencies[name].Length);

    private static bool IsLoaded(LoadedAssetBundle la, List<LoadConfig> waiting)
    {
        var isDone = true;
        // The &= has no short cut: LoadAsset is called for each config even after one was not
        // ready, so no asset waits for another to be asked for.
        foreach (var config in waiting) isDone &= la.LoadAsset(config);
        return isDone;
    }

    private static void Answer(LoadedAssetBundle la, List<LoadConfig> waiting)
    {
        var name = la.name;
        var isHopeless = IsHopeless(name);
        if (!isHopeless && la.AssetName == "") Log.Error($"There is nothing in {name}");
        foreach (var config in waiting)
        {
            // Those who wait for a hopeless bundle are called as well, with null, instead of
            // waiting for good.
            var value = isHopeless ? null : la.GetAsset(config);
            if (value is EngineObject) GetAssets(name, value, null);
            // Caught one by one, so that a callback that throws does not cost the others their
            // answer.
            try
            {
                config.Call(value);
            }
            catch (Exception error)
            {
                TrackEvent("asset_callback_error", new() { ["asset_name"] = name, ["err"] = GameObjectPool.PrintError($"{name}|{error}") });
            }
        }
    }

    /// <summary>No list has it, or something that it needs.</summary>
    internal static bool IsHopeless(string name)
    {
        if (GetLoadState(name) is { IsUnknown: true }) return true;
        // One level is enough, as the list of a bundle names all that it needs.
        foreach (var needed in m_Dependencies.GetValueOrDefault(name) ?? [])
            if (GetLoadState(needed) is { IsUnknown: true }) return true;
        return false;
    }

    private static void CheckListToCallBack()
    {
        // An entry is taken out before its call, so one that throws is not called again. Entries
        // that a callback adds at the end still run in this pass.
        while (m_ListToCallback.First is { Value: var due })
        {
            m_ListToCallback.RemoveFirst();
            try
            {
                due.callback?.Invoke(due.obj);
            }
            catch (Exception error)
            {
                Log.Error(error.ToString());
            }
        }
    }

    /// <summary>Begins again with loads that somebody waits for and nothing works on.</summary>
    private void CheckFakeBundle()
    {
        if (Clock.RealTime - lastCheckFakeTime < CHECK_FAKE_AB_SEC) return;
        lastCheckFakeTime = Clock.RealTime;
        // Left out are loads that no list knows, that rest, or that are still being watched. The
        // walk goes over a copy, so ReWWW may change the table meanwhile.
        foreach (var la in m_LoadedAssetBundles.Values
            .Where(la => !la.IsUnknown && la.MissOperate() && !la.IsResting && !m_BundleToLoading.Contains(la))
            .ToArray())
            ReWWW(la, "MissOperate");
    }

    private void instCheckCallback(string name, object? value) { }

    private static uint EngineCrc(hashCheck? list, string name) => (uint)(list?.GetEngineCrc(GetEncryPath(name, false, name)) ?? 0);

    /// <summary>All that is on its way, for whoever looks into why something does not come.</summary>
    private static string Describe()
    {
        var text = new StringBuilder($"******************m_BundleToLoading{m_BundleToLoading.Count}\n");
        foreach (var la in m_BundleToLoading) text.Append($"Loading-{State(la.name)}\n");
        text.Append($"******************m_BundleToCallback{m_BundleToCallback.Count}\n");
        foreach (var name in m_BundleToCallback) text.Append($"Callback-{State(name)}\n");
        foreach (var (name, waiting) in m_abCallbackDic) text.Append($"m_abCallbackDic:{name} cbs:{waiting.Count}\n");
        // Only bundles with references are listed, each followed by those of its dependencies that
        // are missing or not valid.
        foreach (var la in m_LoadedAssetBundles.Values.Where(la => la.m_ReferencedCount != 0))
        {
            text.Append($"la:-{State(la.name)}\n");
            foreach (var needed in m_Dependencies.GetValueOrDefault(la.name) ?? [])
                if (GetLoadState(needed) is not { } one || !one.IsResValid()) text.Append($"--{State(needed)}\n");
        }

        FSMgr.Instance.Print();
        return text.Append($"GetAvailMemory:{GetAvailMemory()} -- {m_BundleToUnLoad.Count}\n***** dump done ******").ToString();

        static string State(string name) =>
            GetLoadState(name) is { } la ? $"{name},IsResValid:{la.IsResValid()},:rc:{la.m_ReferencedCount},IsIdle:{la.IsIdle()}" : name;
    }
}
