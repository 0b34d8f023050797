/*
 * Keeps made objects for reuse, one list per template, and tells free from used by whether an
 * object is switched on. The getters all end in GetMultiPooledObjectByIndex, which fills the pool
 * at the first request, takes the first free object or makes one more if allowed, and applies the
 * wanted settings. A pool of type Multi first draws the template by weight. PoolGeneric adds a
 * lookup from object to component, kept up through the two virtual hooks.
 */
namespace Curbline.Gourdle;

/// <summary>Ready-made objects, asleep until they are needed. Whatever is switched off is free again.</summary>
public class Pool
{
    /// <summary>
    /// Shared by requests without a position; those with one make their own settings.
    /// </summary>
    private static readonly PooledObjectSettings Awake = new(), Asleep = new(false);

    /// <summary>
    /// The index is the same here, in prefabs and, for a Multi pool, in multiPoolPrefabsList.
    /// </summary>
    private readonly List<SceneObject>[] objects;
    private readonly SceneObject?[] prefabs;
    private bool inited;

    public Pool(PoolSettings settings)
    {
        Settings = settings;
        // A Single pool has just index 0, even if its template is null.
        prefabs = settings.type == PoolType.Single ? [settings.singlePoolPrefab] : [.. settings.multiPoolPrefabsList.Select(entry => entry.prefab)];
        objects = [.. prefabs.Select(_ => new List<SceneObject>())];
    }

    public PoolSettings Settings { get; private set; }

    public string Name => Settings.name;
    public PoolType Type => Settings.type;
    public SceneObject? SinglePoolPrefab => Settings.singlePoolPrefab;
    public int MultiPoolPrefabsAmount => Settings.multiPoolPrefabsList.Count;
    public int Size => Settings.size;
    public bool AutoSizeIncrement => Settings.autoSizeIncrement;
    public Transform? ObjectsContainer => Settings.objectsContainer;

    /// <summary>All of them, in use or not.</summary>
    public IEnumerable<SceneObject> Objects => objects.SelectMany(list => list);

    /// <summary>Makes the first objects, so many of each template.</summary>
    public void Initialize()
    {
        // Size counts per template: 3 templates and a size of 5 make 15 objects.
        if (inited) return;
        for (var i = 0; i < prefabs.Length; i++)
        {
            if (prefabs[i] == null)
            {
                if (Settings.type == PoolType.Multi) Log.Error($"[PoolManager] There's not attached prefab at pool: \"{Name}\"");
                continue;
            }

            for (var made = 0; made < Settings.size; made++) AddObject(i, " ");
            // Stays false as long as no template is there, so the next request tries again.
            inited = true;
        }
    }

    /// <summary>
    /// False for a Multi pool with an empty list, too.
    /// </summary>
    public bool IsAllPrefabsAssigned() => prefabs.Length > 0 && prefabs.All(prefab => prefab != null);

    public MultiPoolPrefab MultiPoolPrefabByIndex(int index) => Settings.multiPoolPrefabsList[index];

    /// <summary>
    /// Settings is replaced as a whole, and Draw reads the new weights from it.
    /// </summary>
    public void RecalculateWeights() => Settings = Settings.SetMultiPrefabsList(PoolSettings.RecalculateWeights(Settings.multiPoolPrefabsList));

    /// <summary>The free one that has waited longest; null when all are in use and there must be no more.</summary>
    public SceneObject? GetPooledObject(bool activateObject = true) => GetPooledObject(activateObject ? Awake : Asleep);

    public SceneObject? GetPooledObject(Vector3 position, bool activateObject = true) =>
        GetPooledObject(new PooledObjectSettings(activateObject).SetPosition(position));

    /// <summary>Those below something that is switched off count as free, too.</summary>
    public SceneObject? GetHierarchyPooledObject(bool activateObject = true) => GetPooledObject(new PooledObjectSettings(activateObject, true));

    public SceneObject? GetHierarchyPooledObject(Vector3 position, bool activateObject = true) =>
        GetPooledObject(new PooledObjectSettings(activateObject, true).SetPosition(position));

    /// <param name="checkTypeActiveSelf">Those below something that is switched off are still in use.</param>
    public SceneObject? GetPooledObject(bool checkTypeActiveSelf, bool activateObject, bool setPosition, Vector3 position)
    {
        // The flag is turned round here: checking an object's own switch means not looking at its
        // parents.
        var wanted = new PooledObjectSettings(activateObject, !checkTypeActiveSelf);
        return GetPooledObject(setPosition ? wanted.SetPosition(position) : wanted);
    }

    public SceneObject? GetPooledObject(PooledObjectSettings settings) => GetMultiPooledObjectByIndex(Settings.type == PoolType.Single ? 0 : Draw(), settings);

    /// <summary>One made from a certain template.</summary>
    public SceneObject? GetMultiPooledObjectByIndex(int index, PooledObjectSettings settings)
    {
        // Fills the pool when needed, so callers need not call Initialize themselves.
        Initialize();
        SceneObject? free = null;
        // Searches in the order of making, so the first free object in the list comes, regardless
        // of when it was switched off.
        foreach (var candidate in objects[index])
        {
            // An object switched on below a parent that is off is in use by IsSelfActive but free
            // by IsActive.
            if (settings.UseActiveOnHierarchy ? candidate.IsActive : candidate.IsSelfActive) continue;
            free = candidate;
            break;
        }

        // The pool grows by one and keeps the new object for later requests. The " e" in its name
        // marks it as an extra one.
        if (free == null && Settings.autoSizeIncrement && prefabs[index] != null) free = AddObject(index, " e");
        if (free == null) return null;
        settings.Apply(free);
        return free;
    }

    public void ReturnToPoolEverything(bool resetParrent = false)
    {
        // Brings objects home that were hung below something else, which could otherwise take them
        // along when it is destroyed.
        if (resetParrent) ResetParrents();
        foreach (var item in Objects) item.SetActive(false);
    }

    public void ResetParrents()
    {
        foreach (var item in Objects) item.Transform.SetParent(Settings.objectsContainer);
    }

    /// <summary>Destroys everything in it.</summary>
    public void Clear()
    {
        foreach (var item in Objects) item.DestroyNow();
        // The lists must go together with their objects, or later requests would come upon
        // destroyed ones. OnPoolCleared then lets a derived pool drop its own records.
        foreach (var list in objects) list.Clear();
        OnPoolCleared();
    }

    /// <summary>
    /// Called once for each new object, when it is already switched off and in its list.
    /// </summary>
    protected virtual void InitGenericObject(int index, SceneObject made) { }

    protected virtual void OnPoolCleared() { }

    private int Draw()
    {
        var drawn = World.Current.Dice.Range(1, 101);
        var sum = 0;
        for (var i = 0; i < prefabs.Length; i++)
        {
            // Adds up the weights until they reach the draw. With 20, 30 and 50, a draw of 45
            // passes 20 and stops at 50, which is index 1; the second template so has 30 chances
            // in 100.
            sum += Settings.multiPoolPrefabsList[i].weight;
            if (sum >= drawn) return i;
        }

        // Reached when the weights add up to less than the draw; the first template then stands
        // in.
        Log.Error($"[Pool Manager] Random value({drawn}) is out of weights sum range at pool: \"{Name}\"");
        return 0;
    }

    private SceneObject AddObject(int index, string nameAddition)
    {
        var made = PoolManager.SpawnObject(prefabs[index]!, Settings.objectsContainer);
        made.Name += $"{nameAddition}{PoolManager.SpawnedObjectsAmount}";
        // Must be off before it is handed out, since being on is what marks an object as used.
        made.SetActive(false);
        objects[index].Add(made);
        InitGenericObject(index, made);
        return made;
    }
}

/// <summary>A pool that knows the one component of its objects that matters.</summary>
public sealed class PoolGeneric<T>(PoolSettings settings) : Pool(settings) where T : Component
{
    /// <summary>
    /// Filled when an object is made, so that a request costs a lookup and not a search for the
    /// component.
    /// </summary>
    private readonly Dictionary<SceneObject, T> components = [];

    public T? GetPooledComponent(bool activateObject = true) => ComponentOf(GetPooledObject(activateObject));

    public T? GetPooledComponent(Vector3 position, bool activateObject = true) => ComponentOf(GetPooledObject(position, activateObject));

    public T? GetPooledComponent(bool checkTypeActiveSelf, bool activateObject, bool setPosition, Vector3 position) =>
        ComponentOf(GetPooledObject(checkTypeActiveSelf, activateObject, setPosition, position));

    public T? GetPooledComponent(PooledObjectSettings settings) => ComponentOf(GetPooledObject(settings));

    /// <summary>One made from a certain template; any of them below 0.</summary>
    public T? GetPooledComponentMultiType(PooledObjectSettings settings, int poolIndex = -1) =>
        ComponentOf(poolIndex < 0 ? GetPooledObject(settings) : GetMultiPooledObjectByIndex(poolIndex, settings));

    protected override void InitGenericObject(int index, SceneObject made)
    {
        // Without the component the object stays in the pool, but the component getters give null
        // for it.
        if (made.TryGet<T>(out var component)) components[made] = component;
        else Log.Error($"There's no attached component of type: {typeof(T)} on prefab at pool called: {Name}");
    }

    /// <summary>
    /// Keeps the dictionary from holding on to destroyed objects as keys.
    /// </summary>
    protected override void OnPoolCleared() => components.Clear();

    private T? ComponentOf(SceneObject? made) => made == null ? null : components.GetValueOrDefault(made);
}
