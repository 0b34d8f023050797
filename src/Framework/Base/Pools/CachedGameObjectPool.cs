/*
 * Keeps returned copies by kind, so that the next request for the same bundle and asset skips the
 * queue of GameObjectPool. CachedGameObjectPool finds or makes a CachedInfo for the kind, which
 * moves each copy between usedObj and unusedObj. A miss goes on to GameObjectPool.GetAsync; what
 * exceeds the limit or is cleared goes back through GameObjectPool.Release, and until then still
 * belongs to the cache. A copy must come back under the kind with which it was requested.
 * Initialize reads the limits and makes the root below which copies wait.
 */
namespace Zuz.Base;

/// <summary>Copies of some kinds wait here a while before they go back to the pool, as figures of a battle do.</summary>
public class CachedGameObjectPool
{
    public const int defaultCachedCount = 20;

    public static string Cached_Type_Character = "character";

    /// <summary>No kind keeps more.</summary>
    public static int AllMaxCachedCount = 60;

    public static HashSet<CachedTypeInfo> cachedTypeInfo = [new() { cacheType = Cached_Type_Character, maxCachedCount = 40 }];
    public static Dictionary<string, CachedTypeInfo> cachedTypeMap = [];
    private static Transform? rootTransform;

    private readonly Dictionary<string, CachedInfo> cachedPool = [];

    public static void Initialize()
    {
        // Each cacheType may occur once; a duplicate makes ToDictionary throw.
        cachedTypeMap = cachedTypeInfo.ToDictionary(info => info.cacheType);
        rootTransform = GameObjectPool.MakeRoot("CachedGameObjectPool");
    }

    internal static void End()
    {
        if (rootTransform != null) rootTransform!.Object.DestroyNow();
    }

    /// <summary>Counts for kinds that were not used yet.</summary>
    public static void ResetAllMaxCachedCount(int count)
    {
        AllMaxCachedCount = count;
        // Changes the same objects that cachedTypeMap holds. The limits only go down: 30 turns 40
        // into 30, and 50 afterwards leaves 30.
        foreach (var info in cachedTypeInfo) info.maxCachedCount = Math.Min(count, info.maxCachedCount);
    }

    /// <summary>A copy that waits here is handed over at once.</summary>
    public void GetAsyncWithCache(string cacheType, string assetBundleName, string assetName, Action<EngineObject?>? callback,
        bool autoRelease)
    {
        if (!cachedPool.TryGetValue(cacheType, out var info))
        {
            // Fixed at the first use of a kind: character gets min(40, 60) = 40, an unlisted kind
            // min(20, 60) = 20.
            var limit = cachedTypeMap.GetValueOrDefault(cacheType)?.maxCachedCount ?? defaultCachedCount;
            cachedPool[cacheType] = info = new(Math.Min(limit, AllMaxCachedCount));
        }

        info.GetAsyncWithCache(assetBundleName, assetName, callback, autoRelease);
    }

    public void Release(string cacheType, EngineObject? obj)
    {
        // The root is inactive, so a waiting copy is hidden while its own switch stays as it was.
        if (cachedPool.TryGetValue(cacheType, out var info) && info.Release(obj) && obj is SceneObject made)
            made.Transform.SetParent(rootTransform);
    }

    public void Clear()
    {
        foreach (var info in cachedPool.Values) info.ClearCache();
    }
}

public class CachedTypeInfo
{
    public string cacheType = "";
    public int maxCachedCount;
}

/// <summary>A copy that was handed out or waits.</summary>
public class GameObjectInfo
{
    /// <summary>When it first came, in seconds since the start.</summary>
    public float time;

    public string assetbundleName = "";
    public string assetName = "";
    public EngineObject gameObject = null!;
    public string orgObjName = "";
}

/// <summary>The copies of one kind.</summary>
public class CachedInfo(int maxCachedCount)
{
    private readonly Dictionary<EngineObject, GameObjectInfo> usedObj = [];

    /// <summary>The newest first.</summary>
    private readonly LinkedList<GameObjectInfo> unusedObj = new();

    public void GetAsyncWithCache(string assetBundleName, string assetName, Action<EngineObject?>? callback, bool autoRelease)
    {
        // Oldest first. The neighbour is read beforehand, because Remove cuts the node's links;
        // copies destroyed meanwhile are dropped on the way.
        for (var node = unusedObj.Last; node is not null;)
        {
            var before = node.Previous;
            var info = node.Value;
            if (info.gameObject == null)
            {
                unusedObj.Remove(node);
            }
            else if (info.assetbundleName == assetBundleName && info.assetName == assetName)
            {
                unusedObj.Remove(node);
                // Listed as used before the callback, which may release it at once.
                usedObj[info.gameObject] = info;
                callback?.Invoke(info.gameObject);
                return;
            }

            node = before;
        }

        GameObjectPool.GetAsync(assetBundleName, assetName, made =>
        {
            if (made != null)
                usedObj[made] =
                    new() { time = (float)World.Current.Clock.RealTime, assetbundleName = assetBundleName, assetName = assetName,
                    gameObject = made, orgObjName = made.Name };
            // Null also goes to the callback, but is not listed.
            callback?.Invoke(made);
        }, autoRelease);
    }

    /// <returns>Whether it waits here now.</returns>
    public bool Release(EngineObject? obj)
    {
        if (obj == null || !usedObj.Remove(obj!, out var info))
        {
            const string message = "CachedGameObjectPool释放异常,{0}未能找到在正在使用的对象，可能被多次释放";
            GameObjectPool.PrintError(string.Format(message, obj == null ? "" : obj!.Name)
                + (obj == null ? "" : ",对象存在，直接调用GameObjectPool.Release(obj)"));
            // A copy that already waits was released twice and stays; giving it back as well would
            // let two users have it.
            if (obj != null && !unusedObj.Any(waiting => waiting.gameObject == obj)) GameObjectPool.Release(obj);
            return false;
        }

        unusedObj.AddFirst(info);
        // With a limit of 20, the 21st copy pushes out the one that waited longest.
        while (unusedObj.Count > maxCachedCount)
        {
            var oldest = unusedObj.Last!.Value;
            unusedObj.RemoveLast();
            if (oldest.gameObject != null) GameObjectPool.Release(oldest.gameObject);
        }

        return true;
    }

    /// <summary>Those that wait go back to their pool.</summary>
    public void ClearCache()
    {
        // usedObj stays, so copies still in use can come back later.
        foreach (var info in unusedObj)
            if (info.gameObject != null) GameObjectPool.Release(info.gameObject);
        unusedObj.Clear();
    }
}
