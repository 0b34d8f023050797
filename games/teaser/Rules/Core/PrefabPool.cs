/*
 * Keeps used scene objects by name so that they can be handed out again instead of being made
 * anew. PrefabPoolManager holds one PrefabPool for each name; its Get answers an idle object or
 * null, and its Recycle parks each marked object under a far root before giving it to the pool its
 * PrefabInfo names. The pools tell the IPoolItem parts of an object when it leaves and returns.
 * OnLateUpdate looks for pools left alone for long and empties them through _removeList, from
 * which asking for a pool withdraws it.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Pool;

/// <summary>Hears when its object leaves a pool and comes back to it.</summary>
public interface IPoolItem
{
    void OnSpawnFromPool();

    void OnRecoverToPool();
}

public abstract class PoolBehaviour : Component, IPoolItem
{
    public abstract void OnSpawnFromPool();

    public virtual void OnRecoverToPool() { }
}

/// <summary>On each thing of a pool: its name there. Its particles begin anew each time.</summary>
public sealed class PrefabInfo : Component, IPoolItem
{
    public string prefabName = "";

    private Emitter[] _particleSystemList = [];
    private TrailRenderer[] _trailRendererList = [];

    public void OnSpawnFromPool() => Array.ForEach(_particleSystemList, emitter => emitter.Play());

    /// <summary>
    /// Trails are cleared here, so a reused object draws no streak from its last place to the new
    /// one.
    /// </summary>
    public void OnRecoverToPool()
    {
        Array.ForEach(_particleSystemList, emitter => emitter.Stop());
        Array.ForEach(_trailRendererList, trail => trail.Clear());
    }

    /// <summary>
    /// Gathered once, so emitters or trails added below the object later are neither restarted nor
    /// cleared.
    /// </summary>
    protected override void OnCreate() => (_particleSystemList, _trailRendererList) =
        (Object.GetAllBelow<Emitter>(true), Object.GetAllBelow<TrailRenderer>(true));
}

/// <summary>The idle things of one name, the oldest first.</summary>
public sealed class PrefabPool(string name)
{
    private const float PatienceSeconds = 120;

    private readonly IdleThings _cacheQueue = new();
    private float _lastGetTime, _lastRecycleTime;

    public string Name => name;

    public SceneObject? Get()
    {
        _lastGetTime = World.Current.Clock.Time;
        var idle = _cacheQueue.Take();
        if (idle == null) return null;
        foreach (var part in idle.GetAllBelow<IPoolItem>(true)) part.OnSpawnFromPool();
        return idle;
    }

    public void Recycle(SceneObject? go)
    {
        // When the queue does not take the object, the time stays as it was and the parts hear
        // nothing.
        if (go == null || !_cacheQueue.Keep(go)) return;
        _lastRecycleTime = World.Current.Clock.Time;
        foreach (var part in go.GetAllBelow<IPoolItem>(true)) part.OnRecoverToPool();
    }

    public void Clear() => _cacheQueue.Clear();

    /// <summary>Nobody has asked for a long time.</summary>
    public bool CheckIsRemove() =>
        _cacheQueue.Count > 0 && _lastGetTime <= _lastRecycleTime && World.Current.Clock.Time - _lastRecycleTime > PatienceSeconds;
}

/// <summary>Keeps things that were made from templates for the next time. Pools that nobody uses are emptied, a few in each frame.</summary>
public sealed class PrefabPoolManager : BaseManager<PrefabPoolManager>
{
    private const float CheckInterval = 10;
    private const int ChecksAFrame = 2;

    private static readonly Vector3 FarAway = new(999999);

    private readonly Dictionary<string, PrefabPool> _pool = [];
    private readonly List<string> _checkList = [], _removeList = [];
    private Transform _poolTrans = null!;
    private float _checkSpaceTime;

    public PrefabPool GetPrefabPool(string name)
    {
        // Takes back a pending removal, since the pool is in use again. Recycling comes through
        // here as well.
        _removeList.Remove(name);
        if (!_pool.TryGetValue(name, out var pool)) _pool[name] = pool = new(name);
        return pool;
    }

    /// <summary>Null when none is idle: then a new one is made, with a <see cref="PrefabInfo"/>.</summary>
    public SceneObject? Get(string name)
    {
        _checkList.Remove(name);
        return GetPrefabPool(name).Get();
    }

    /// <summary>Things of other pools that hang below it go to theirs.</summary>
    public void Recycle(SceneObject? go)
    {
        if (go == null) return;
        var marked = go.GetAllBelow<PrefabInfo>(true);
        // All are parked before any is recycled, so that nested objects no longer hang below each
        // other and their parts are not told twice.
        foreach (var part in marked) Park(part.Object);
        foreach (var part in marked) GetPrefabPool(part.prefabName).Recycle(part.Object);
        // Marked children have moved to the root by now, so destroying an unmarked parent does not
        // take them along.
        if (!marked.Any(part => part.Object == go)) Destroy(go);
    }

    public void Destroy(SceneObject go)
    {
        Park(go);
        go.Destroy();
    }

    /// <param name="name">Without one, all.</param>
    public void Clear(string? name = null)
    {
        foreach (var found in string.IsNullOrEmpty(name) ? _pool.Keys.ToArray() : [name])
            if (_pool.ContainsKey(found) && !_removeList.Contains(found)) _removeList.Add(found);
    }

    protected override void OnCreate()
    {
        _poolTrans = Transform.Find("PoolRoot") ?? World.Create("PoolRoot", Transform).Transform;
        _poolTrans.Position = FarAway;
    }

    protected override void OnLateUpdate()
    {
        _checkSpaceTime -= Clock.Delta;
        if (_checkSpaceTime < 0)
        {
            _checkSpaceTime = CheckInterval;
            _checkList.Clear();
            // A snapshot of the names, worked off two a frame: seven pools take four frames.
            _checkList.AddRange(_pool.Keys);
        }
        else
        {
            for (var left = ChecksAFrame; left > 0 && TakeLast(_checkList) is { } name; left--)
                if (_pool.TryGetValue(name, out var pool) && pool.CheckIsRemove()) Clear(name);
        }

        // The pool leaves the dictionary before it is emptied, so the next request for that name
        // starts a new one.
        if (TakeLast(_removeList) is { } unused && _pool.Remove(unused, out var removed)) removed.Clear();
    }

    protected override void OnDestroy() => Log.Info("对象池销毁========================");

    private void Park(SceneObject go)
    {
        // Only parent and position change here; rotation and scale stay as the last user left
        // them.
        go.Transform.SetParent(_poolTrans);
        go.Transform.LocalPosition = Vector3.Zero;
    }

    private static string? TakeLast(List<string> names)
    {
        if (names.Count == 0) return null;
        var last = names[^1];
        names.RemoveAt(names.Count - 1);
        return last;
    }
}
