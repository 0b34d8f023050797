namespace Kit;

/// <inheritdoc/>
public abstract class PrefabPool<T> : PrefabPool where T : PrefabPool<T>
{
    public static T? Instance => Only<T>.Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        Only<T>.Instance = (T)this;
    }
}

/// <summary>Lends copies of templates by path, and keeps those that come back for the next time. Each game derives its own.</summary>
public abstract class PrefabPool : Component
{
    /// <summary>What waits to be lent again hangs here.</summary>
    public Transform RootTrans = null!;

    public PrefabItem[]? mPrefabArr = [];

    private readonly Dictionary<string, PrefabItem> mPrefabDict = [];

    protected override void OnCreate()
    {
        foreach (var item in mPrefabArr ?? []) mPrefabDict.Add(item.assetPath, item);
    }

    /// <summary>Null for a path that nothing was registered under.</summary>
    public SceneObject? Get(string assetPath)
    {
        if (!mPrefabDict.TryGetValue(assetPath, out var item)) return null;
        var lent = item.Get(World);
        lent.GetOrAdd<PoolItemInfo>().assetPath = assetPath;
        return lent;
    }

    /// <summary>Takes it back, at once or after some seconds; what is not from here is destroyed.</summary>
    public void Recycle(SceneObject go, float delay = -1)
    {
        if (go == null) return;
        if (go.Get<PoolItemInfo>() is not { } info || !mPrefabDict.TryGetValue(info.assetPath, out var item)) go.Destroy();
        else if (delay >= 0) CallLater(() => Recycle(go), delay);
        else item.Recycle(go, RootTrans);
    }

    /// <summary>Lends an effect for so many seconds. False when there is none of that path.</summary>
    /// <param name="rotation">Without it, it stays turned as it is.</param>
    public bool Play(string assetPath, float seconds, Vector3 place, Transform? parent, Quaternion? rotation = null)
    {
        if (Get(assetPath) is not { } effect) return false;
        effect.Transform.SetParent(parent);
        effect.Transform.SetPose(place, rotation ?? effect.Transform.Rotation);
        foreach (var emitter in effect.GetAllBelow<Emitter>()) emitter.Play();
        Recycle(effect, seconds);
        return true;
    }

    /// <summary>Parts of what is lent that must know when they go and return.</summary>
    public interface IPoolItem
    {
        /// <summary>Not for a copy that is new.</summary>
        void OnSpawnFromPool();

        void OnRecoverToPool();
    }

    /// <summary>On everything that is lent.</summary>
    public sealed class PoolItemInfo : Component
    {
        public string assetPath = "";
    }

    [Stored]
    public sealed class PrefabItem
    {
        public string assetPath = "";
        public SceneObject assetObj = null!;

        private readonly IdleThings mPrefabList = new();
        private readonly List<IPoolItem> mCacheList = [];

        internal SceneObject Get(World world)
        {
            var idle = mPrefabList.Take();
            if (idle == null) return world.Instantiate(assetObj);
            foreach (var part in PartsOf(idle)) part.OnSpawnFromPool();
            return idle;
        }

        internal void Recycle(SceneObject go, Transform root)
        {
            var isNew = mPrefabList.Keep(go, leaving =>
            {
                foreach (var part in PartsOf(leaving)) part.OnRecoverToPool();
            });
            if (!isNew) return;
            go.Transform.SetParent(root);
            go.Transform.LocalPosition = default;
        }

        private List<IPoolItem> PartsOf(SceneObject go)
        {
            mCacheList.Clear();
            go.CollectBelow(mCacheList, true);
            return mCacheList;
        }
    }
}
