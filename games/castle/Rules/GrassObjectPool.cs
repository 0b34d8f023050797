/*
 * Hands out scene objects by the name of their template and takes them back, so that they need not
 * be made anew for each use. InitPrefabPool registers a template and fills its store; GetObj takes
 * from the store, or has InstantiateGo make more when it is empty. SetObj brings a thing back, and
 * a GrassRecycleObj on it can do so after a delay. A template must be registered before its name
 * is asked for.
 */
using System.Collections;

namespace RediziVovi;

/// <summary>Tufts and lost helmets that wait for their next use, by the name of their template.</summary>
public sealed class GrassObjectPool : Component
{
    private const int InitSpawnCount = 50;

    private readonly Dictionary<string, SceneObject> _prefabDic = [];
    private readonly Dictionary<string, IdleThings> _poolDic = [];

    public static GrassObjectPool Me
    {
        get
        {
            if (Only<GrassObjectPool>.Instance is var known && known != null) return known;
            return Only<GrassObjectPool>.Instance = World.Current.Create<GrassObjectPool>(nameof(GrassObjectPool));
        }
    }

    /// <summary>Makes some before they are needed.</summary>
    public void InitPrefabPool(SceneObject? template, int spawnCount = 0)
    {
        if (template == null) return;
        if (spawnCount < 1) spawnCount = InitSpawnCount;
        _prefabDic.TryAdd(template.Name, template);
        // Too few waiting brings a whole batch, not the difference: with 30 there and 50 wanted,
        // 80 wait afterwards.
        if (WaitingOf(template.Name).Count >= spawnCount) return;
        for (var i = 0; i < spawnCount; i++) SetObj(template.Name, Make(template));
    }

    /// <summary>Null for a name that nobody has brought.</summary>
    public SceneObject? GetObj(string name)
    {
        var found = WaitingOf(name).Take();
        if (found == null) return InstantiateGo(name);
        // A thing used again needs a new countdown; a newly made one gets it from its OnStart.
        if (found.Get<GrassRecycleObj>() is { } own) own.PreRecycle();
        return found;
    }

    public SceneObject? InstantiateGo(string name)
    {
        if (!_prefabDic.TryGetValue(name, out var template)) Log.Error("prefab not cache: " + name);
        else if (template == null) Log.Error("resources not exist: " + name);
        else
        {
            // Makes 50 spares besides the one returned, so the next calls find the store filled.
            for (var i = 0; i < InitSpawnCount; i++) SetObj(name, Make(template));
            return Make(template);
        }

        return null;
    }

    public void SetObj(string name, SceneObject thing)
    {
        WaitingOf(name).Keep(thing);
        thing.Transform.SetParent(Transform);
    }

    /// <summary>
    /// Ends the thing for good; SetObj is the way to keep it.
    /// </summary>
    public void RecycleGO(SceneObject thing, string name) => thing.Destroy();

    public void Clear()
    {
        _prefabDic.Clear();
        _poolDic.Clear();
        // Waiting things were put below this object and go with it. The templates are forgotten
        // too, so InitPrefabPool must bring them again.
        Object.DestroyNow();
    }

    private IdleThings WaitingOf(string name) => _poolDic.TryGetValue(name, out var waiting) ? waiting : _poolDic[name] = new();

    private SceneObject Make(SceneObject template)
    {
        var made = World.Instantiate(template, Transform);
        // Recycle hands this name to SetObj; without it the thing would land in the wrong store.
        if (made.Get<GrassRecycleObj>() is { } own) own.Name = template.Name;
        return made;
    }
}

/// <summary>Goes back to the pool by itself.</summary>
public sealed class GrassRecycleObj : Component
{
    /// <summary>0 stays.</summary>
    public float DelayRecycleTime;

    [NotStored] public new string Name = "";

    public void PreRecycle()
    {
        // An older countdown would otherwise run on and take the thing back too early.
        StopRoutines();
        if (DelayRecycleTime > 0) StartRoutine(Recycle());
    }

    protected override void OnStart() => PreRecycle();

    private IEnumerator Recycle()
    {
        yield return Wait.Seconds(DelayRecycleTime);
        GrassObjectPool.Me.SetObj(Name, Object);
    }
}
