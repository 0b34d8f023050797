namespace Quib;

/// <summary>
/// Lends copies of templates by name. What is given back keeps its switch and goes below <see cref="poolDefaultParent"/>, so let that one
/// be switched off.
/// </summary>
public class QuibPoolMgr : QuibMonoSingleton<QuibPoolMgr>
{
    private const int FirstSize = 2;

    /// <summary>A pool for each, by its name.</summary>
    public QuibReferSo? poolRefer;

    /// <summary>Writes down how full the pools are whenever that changes.</summary>
    public bool logStatus;

    /// <summary>New copies stand below it, and those that are lent without a parent.</summary>
    public Transform? root;

    public Transform? poolDefaultParent;

    /// <summary>All pools by their names.</summary>
    [NotStored] public readonly Dictionary<string, QuibObjectPool<SceneObject>> prefabLookup = [];

    private readonly Dictionary<SceneObject, Loan> lent = [];
    private readonly Dictionary<string, Type> kinds = [];
    private bool dirty;

    /// <summary>A new one each time something is lent.</summary>
    private sealed class Loan(QuibObjectPool<SceneObject> pool)
    {
        public QuibObjectPool<SceneObject> Pool { get; } = pool;
    }

    public override bool needAysncInit => true;

    /// <summary>Makes a pool, unless there is one of that name.</summary>
    /// <param name="prefab">An object, or a component of one.</param>
    public void warmPool(string poolName, EngineObject? prefab, int size = FirstSize)
    {
        var part = prefab as Component;
        var template = part != null ? part.Object : prefab as SceneObject;
        if (template == null || prefabLookup.ContainsKey(poolName)) return;
        if (part != null) kinds[poolName] = part.GetType();
        var pool = prefabLookup[poolName] = new(() => InstantiatePrefab(template), size);
        foreach (var container in pool.list) container.Item.SetActive(false);
        dirty = true;
    }

    public SceneObject? spawnObject(string poolName, Transform? parent = null) => spawnObject(poolName, Vector3.Zero, Quaternion.Identity, parent);

    public SceneObject? spawnObject(string poolName, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        if (!prefabLookup.TryGetValue(poolName, out var pool))
        {
            Log.Error($"no pool : {poolName}");
            return null;
        }

        var item = pool.GetItem();
        // One that was destroyed stays lent for good.
        while (item == null) item = pool.GetItem();
        // Before it comes to life: it may want to give itself back after a while.
        lent[item] = new(pool);
        dirty = true;
        item.Transform.SetParent(parent != null ? parent : root != null ? root : null);
        item.Transform.SetPose(position, rotation);
        item.SetActive(true);
        return item;
    }

    /// <summary>Destroys what it never lent, and what shall not come back.</summary>
    public void releaseObject(SceneObject clone, bool returnToPool = true)
    {
        if (returnToPool && (ReleaseObjectWithOutDestroy(clone) || IsAtHome(clone))) return;
        // Its place stays taken: it lives until the end of the frame, and whoever were lent it now would lose it.
        var isOurs = lent.Remove(clone) || IsAtHome(clone);
        clone.Destroy();
        if (!isOurs && Root.Copy.ReportsForeignObjects) Log.Warn($"No pool contains the object: {clone.Name}");
    }

    /// <summary>Tells whether it was lent.</summary>
    public bool ReleaseObjectWithOutDestroy(SceneObject clone, bool returnToPool = true)
    {
        if (!lent.Remove(clone, out var loan)) return false;
        loan.Pool.ReleaseItem(clone);
        dirty = true;
        if (returnToPool && poolDefaultParent != null) clone.Transform.SetParent(poolDefaultParent);
        return true;
    }

    /// <summary>Hides all that is lent; it stays lent.</summary>
    public void ReturnPoolAll()
    {
        foreach (var pool in lent.Values.Select(loan => loan.Pool).Distinct())
            foreach (var container in pool.list)
                if (container.Item != null) container.Item.SetActive(false);
    }

    /// <summary>Takes something back after a while, unless it was given back meanwhile: then it may already serve another.</summary>
    public void ReleaseLater(SceneObject clone, float seconds)
    {
        var loan = lent.GetValueOrDefault(clone);
        if (loan is not null) CallLater(() =>
        {
            if (clone != null && lent.GetValueOrDefault(clone) == loan) releaseObject(clone);
        }, seconds);
    }

    public bool HasPool(string poolName) => prefabLookup.ContainsKey(poolName);

    /// <summary>Of the component that the pool was made from, if it was one.</summary>
    public Type? KindOf(string poolName) => kinds.GetValueOrDefault(poolName);

    public void PrintStatus()
    {
        foreach (var (name, pool) in prefabLookup) Log.Info($"Object Pool for Prefab: {name} In Use: {pool.CountUsedItems} Total {pool.Count}");
    }

    /// <summary>One more that belongs to no pool, where new ones stand.</summary>
    public SceneObject InstantiatePrefab(SceneObject prefab)
    {
        var made = World.Instantiate(prefab);
        if (root != null) made.Transform.SetParent(root);
        return made;
    }

    /// <summary>It was given back before.</summary>
    private bool IsAtHome(SceneObject clone) => prefabLookup.Values.Any(pool => pool.list.Exists(place => place.Item == clone));

    protected override void OnCreate()
    {
        foreach (var refer in poolRefer != null ? poolRefer.list : [])
            refer.InitRefer(asset => warmPool(refer.name == "" && asset != null ? asset.Name : refer.name, asset));
        SetAysncInitBool(true);
    }

    protected override void OnUpdate()
    {
        if (!logStatus || !dirty) return;
        PrintStatus();
        dirty = false;
    }

    protected override void OnDestroy()
    {
        foreach (var pool in prefabLookup.Values) pool.Dispose();
        base.OnDestroy();
    }
}
