/*
 * Gives out copies along two paths. GetAsync finds or makes the ObjectPool for a bundle and asset
 * name and queues a LoadNode, which OnUpdate answers once the pool has loaded; Release looks up
 * the pool of a copy in ms_Object2Pools. Effects of a battle come at once from prefabObjPool
 * instead. Requests with a kind go through cachedPool first. The state is static: Initialize must
 * run before anything is pooled, and when its component is destroyed, OnDestroy ends the pools so
 * that Initialize can run again.
 */
using GenericObjectPool;

/// <summary>Effects and signs that a battle uses again and again.</summary>
public enum PoolType
{
    ParticleSystemDriver,
    BuffFx,
    BuffIcon,
    MpEffect,
    HudEffect,
    IntroductionBubble,
    WinningStreak,
}

namespace Zuz.Base
{
    /// <summary>
    /// Hands out copies of templates by the name of their bundle, and keeps those that come back. Answers come with a later frame,
    /// in the order of the requests.
    /// </summary>
    public class GameObjectPool : Component
    {
        /// <summary>A request that waits.</summary>
        public class LoadNode
        {
            public Action<EngineObject?>? callback;
            public ObjectPool<EngineObject>? pool;
        }

        /// <summary>
        /// By bundle, then by asset name, which is empty when the caller gave none.
        /// </summary>
        private static readonly Dictionary<string, Dictionary<string, ObjectPool<EngineObject>>> ms_Pools = [];

        /// <summary>Just those that are handed out.</summary>
        private static readonly Dictionary<EngineObject, ObjectPool<EngineObject>> ms_Object2Pools = [];

        /// <summary>
        /// In the order of the requests; null marks one that OnUpdate has taken out in this pass.
        /// </summary>
        private static readonly List<LoadNode?> m_LoadNodes = [];
        private static readonly Stack<LoadNode> m_LoadNodesInactive = new();
        /// <summary>
        /// By bundle; the prefab added last is the one that GetAssetPrefab returns.
        /// </summary>
        private static readonly Dictionary<string, Stack<SceneObject>> assetPrefabPool = [];
        private static CachedGameObjectPool cachedPool = new();
        private static PrefabObjPool<SceneObject, PoolType>? prefabObjPool;
        private static SceneObject? battleObjectPool;
        private static Transform? ms_PoolRootTrans;

        /// <summary>Tells where the scripts are; set by whoever runs them.</summary>
        public static Func<string>? PrintTraceBack;

        public static void Initialize()
        {
            // A destroyed object compares equal to null here, so Initialize works again after
            // OnDestroy, but not twice in a row.
            if (ms_PoolRootTrans != null)
            {
                const string message = "GameObjectPool Init multiply times!";
                PrintError(message);
                throw new InvalidOperationException(message);
            }

            var world = World.Current;
            // This component gets OnUpdate, without which no request is answered; kept, so that it
            // outlives scene changes.
            world.Scenes.Keep(world.Create("GameObjectPool", null, typeof(GameObjectPool)));
            ms_PoolRootTrans = MakeRoot("Pool");
            CachedGameObjectPool.Initialize();
            if (prefabObjPool is not null) return;
            battleObjectPool = MakeRoot("BattleObjectPool").Object;
            prefabObjPool = new(battleObjectPool.Transform);
        }

        /// <summary>Ends the pool of effects; the others stay.</summary>
        public static void Destroy()
        {
            // From here on GetPrefabPoolGameObject returns null and ReleasePrefabPoolGameObject
            // destroys what comes back.
            prefabObjPool?.Destroy();
            prefabObjPool = null;
            if (battleObjectPool != null) battleObjectPool!.DestroyNow();
            battleObjectPool = null;
        }

        /// <param name="callback">Gets the copy, or null when there is no such template.</param>
        public static void GetAsync(string assetBundleName, string? assetName, Action<EngineObject?>? callback, bool autoRelease = false)
        {
            if (!ms_Pools.TryGetValue(assetBundleName, out var pools)) ms_Pools[assetBundleName] = pools = [];
            // A pool that has stopped is replaced by a new one under the same name.
            if (!pools.TryGetValue(assetName ??= "", out var pool) || pool.GetLoadState() == LoadState.STOP)
                pools[assetName] = pool =
                    new(assetBundleName, assetName, ActiveObject, DeactiveObject, OnObjectAdd, OnObjectRemove, autoRelease);
            pool.Touch();
            // Queued even when the pool has loaded, so the callback never runs inside this call.
            var node = GetLoadNode();
            node.callback = callback;
            node.pool = pool;
            m_LoadNodes.Add(node);
        }

        public static void Release(EngineObject? obj)
        {
            // For null or a copy that is not handed out, Owner logs an error and nothing else
            // happens.
            if (Owner(obj) is { } pool) pool.Release(obj!);
        }

        public static string? GetABNameViaObj(EngineObject? obj) => Owner(obj)?.m_AssetBundleName;

        /// <param name="bDestroy">Also ends pools with copies that are handed out.</param>
        public static void Clear(bool bDestroy)
        {
            // Dictionary lets entries be removed during foreach, but an addition would break the
            // loop.
            foreach (var (bundle, pools) in ms_Pools)
            {
                foreach (var (name, pool) in pools)
                    if (pool.Clear(bDestroy)) pools.Remove(name);
                if (pools.Count == 0) ms_Pools.Remove(bundle);
            }
        }

        /// <summary>The bundles of copies that somebody destroyed instead of giving them back.</summary>
        public static string[] CorruptedObjectPools() =>
            [.. ms_Object2Pools.Where(pair => pair.Key == null).Select(pair => pair.Value.m_AssetBundleName)];

        /// <summary>For the authoring tools; the client itself stays silent.</summary>
        public static void CheckRef(EngineObject? obj) { }

        public static PrefabObjPool<SceneObject, PoolType>? GetPrefabPool() => prefabObjPool;

        public static SceneObject? GetPrefabPoolGameObject(SceneObject prefab, PoolType poolType, Transform? parent,
            bool instantiateInWorldSpace)
        {
            if (prefabObjPool is null) return null;
            var made = prefabObjPool.GetElement(prefab, poolType, prefab, null, false);
            if (made.Transform.Parent != parent) made.Transform.SetParent(parent);
            return made;
        }

        public static void ReleasePrefabPoolGameObject(PoolType poolType, SceneObject obj)
        {
            if (prefabObjPool is not null) prefabObjPool.ReleaseElement(poolType, obj);
            else obj.Destroy();
        }

        public static SceneObject? GetAssetPrefab(string assetbundle) =>
            assetPrefabPool.TryGetValue(assetbundle, out var known) && known.TryPeek(out var prefab) ? prefab : null;

        public static void AddAssetPrefab(string assetbundle, SceneObject? prefab)
        {
            if (prefab == null) return;
            if (!assetPrefabPool.TryGetValue(assetbundle, out var known)) assetPrefabPool[assetbundle] = known = new();
            known.Push(prefab!);
        }

        public static void ClearAssetPrefab()
        {
            // Once for each bundle, however many of its prefabs were added.
            foreach (var bundle in assetPrefabPool.Keys) AssetLoader.UnloadAssetBundle(bundle, false);
            assetPrefabPool.Clear();
        }

        /// <summary>
        /// The same as <see cref="GetAsync"/>, from copies that <see cref="ReleaseWithCache"/> has kept apart for their kind.
        /// </summary>
        public static void GetAsyncWithCache(string cacheType, string assetBundleName, string assetName, Action<EngineObject?>? callback,
            bool autoRelease = false) =>
            cachedPool.GetAsyncWithCache(cacheType, assetBundleName, assetName, callback, autoRelease);

        public static void ReleaseWithCache(string cacheType, EngineObject? obj) => cachedPool.Release(cacheType, obj);

        public static void ClearAllCachePool() => cachedPool.Clear();

        /// <summary>Also tells where the scripts are.</summary>
        public static string PrintError(string str)
        {
            // Gives "text||trace", or "text||" when PrintTraceBack is not set.
            var text = Traced(str);
            Log.Error(text);
            return text;
        }

        public static void PrintWarning(string str) => Log.Warn(Traced(str));

        public static void PrintLog(string str) => Log.Info(Traced(str));

        /// <summary>
        /// Handed to each ObjectPool as its action. It only takes the copy out of the root; it does
        /// not undo the SetActive(false) of DeactiveObject.
        /// </summary>
        public static void ActiveObject(EngineObject obj)
        {
            if (obj is SceneObject made) made.Transform.SetParent(null, keepPose: false);
        }

        public static void DeactiveObject(EngineObject obj)
        {
            // Nothing to do for assets that are no scene objects, for destroyed copies, or after
            // the root has gone.
            if (obj is not SceneObject made || made == null || ms_PoolRootTrans == null) return;
            made.SetActive(false);
            made.Transform.SetParent(ms_PoolRootTrans, keepPose: false);
            // A timer left from this use would take the copy away from its next user.
            if (made.Get<AutoReleaseToPool>() is { } timer) timer.Forget();
        }

        /// <summary>
        /// Lets Release find the pool from the copy alone; OnObjectRemove ends that.
        /// </summary>
        public static void OnObjectAdd(EngineObject obj, ObjectPool<EngineObject> objectPool) => ms_Object2Pools[obj] = objectPool;

        public static void OnObjectRemove(EngineObject obj, ObjectPool<EngineObject> objectPool)
        {
            ms_Object2Pools.Remove(obj);
            CheckRef(obj);
        }

        public static LoadNode GetLoadNode() => m_LoadNodesInactive.TryPop(out var node) ? node : new();

        public static void ReleaseLoadNode(LoadNode loadNode)
        {
            // Otherwise the spare node would keep the callback and the pool alive.
            loadNode.callback = null;
            loadNode.pool = null;
            m_LoadNodesInactive.Push(loadNode);
        }

        /// <summary>An inactive object that survives scene changes, for what waits.</summary>
        internal static Transform MakeRoot(string name)
        {
            var root = World.Current.Create(name);
            World.Current.Scenes.Keep(root);
            root.SetActive(false);
            return root.Transform;
        }

        protected override void OnUpdate()
        {
            // Requests that callbacks add lie beyond this count and wait for the next frame.
            var count = m_LoadNodes.Count;
            if (count == 0) return;
            // Callbacks may begin everything anew.
            for (var i = 0; i < count && i < m_LoadNodes.Count; i++)
            {
                // A callback that failed has left it behind.
                if (m_LoadNodes[i] is not { } node) continue;
                var callback = node.callback;
                var pool = node.pool!;
                // Stays in the list for a later frame. Requests behind it go on, so the order
                // holds only among those for the same pool.
                if (pool.GetLoadState() == LoadState.LOADING) continue;
                // Callback and pool were read before, since the node is emptied here and a
                // callback may get it again through GetAsync. The empty slot keeps the request
                // from being answered twice, even if the callback throws.
                m_LoadNodes[i] = null;
                ReleaseLoadNode(node);
                if (pool.IsCorrupted())
                {
                    Log.Error($"缓存池损坏 AssetBundleName: {pool.m_AssetBundleName}, AssetName: {pool.m_AssetName}");
                    pool.ClearCorrupted(true);
                }

                // After a corruption the request starts over and joins the end of the list. If the
                // pool has stopped meanwhile, the callback is not called.
                if (pool.WasCorrupted) GetAsync(pool.m_AssetBundleName, pool.m_AssetName, callback);
                else if (pool.GetLoadState() != LoadState.STOP) pool.Process(callback);
            }

            m_LoadNodes.RemoveAll(static node => node is null);
        }

        /// <summary>All pools end with it, so that the next scripts can begin with new ones.</summary>
        protected override void OnDestroy()
        {
            Destroy();
            // Copies that wait below the root go with it.
            if (ms_PoolRootTrans != null) ms_PoolRootTrans!.Object.DestroyNow();
            CachedGameObjectPool.End();
            // The old one still lists copies of the pools that end here.
            cachedPool = new();
            ms_Pools.Clear();
            ms_Object2Pools.Clear();
            m_LoadNodes.Clear();
        }

        private static ObjectPool<EngineObject>? Owner(EngineObject? obj)
        {
            // Both failures are logged with the trace of the scripts; callers only see null.
            if (obj == null) PrintError("Release obj is null! ");
            else if (ms_Object2Pools.TryGetValue(obj!, out var pool)) return pool;
            else PrintError($"object pool not found, object name: {obj!.Name}! ");
            return null;
        }

        private static string Traced(string text) => $"{text}||{PrintTraceBack?.Invoke()}";
    }
}
