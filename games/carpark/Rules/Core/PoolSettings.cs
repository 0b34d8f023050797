/*
 * Holds what a pool is made from and what happens to an object on its way out of one. PoolSettings
 * is a value: its Set methods return a changed copy, while Reset and the RecalculateWeights
 * without arguments change the variable they are called on. PooledObjectSettings is a class and
 * works the other way: its Set methods change the one object and return it, and Apply later writes
 * the collected values to a target. PoolManager builds its starting pools from a list of
 * PoolSettings.
 */
namespace Curbline.Gourdle;

/// <summary>
/// Decides which template field counts: the constructor for Single leaves the list empty, the one
/// for Multi leaves singlePoolPrefab null.
/// </summary>
public enum PoolType
{
    Single,
    Multi,
}

/// <summary>One of several templates of a pool.</summary>
/// <param name="weight">Its share of the draws in percent.</param>
/// <param name="isWeightLocked">The share stays when the others are dealt out anew.</param>
[Stored]
public record struct MultiPoolPrefab(SceneObject? prefab, int weight, bool isWeightLocked);

/// <summary>What a pool is to be made from.</summary>
[Stored]
public record struct PoolSettings(
    string name, PoolType type, SceneObject? singlePoolPrefab, List<MultiPoolPrefab> multiPoolPrefabsList, int size, bool autoSizeIncrement,
        Transform? objectsContainer)
{
    public PoolSettings(string name, SceneObject singlePoolPrefab, int size, bool willGrow, Transform? objectsContainer = null)
        : this(name, PoolType.Single, singlePoolPrefab, [], size, willGrow, objectsContainer) { }

    public PoolSettings(string name, List<MultiPoolPrefab> multiPoolPrefabs, int size, bool willGrow, Transform? objectsContainer = null)
        : this(name, PoolType.Multi, null, multiPoolPrefabs, size, willGrow, objectsContainer) { }

    /// <summary>
    /// The list is copied, so adding or reweighting entries here does not reach the pool it came
    /// from. The scene objects in it stay shared.
    /// </summary>
    public PoolSettings(Pool origin) : this(
        origin.Name, origin.Type, origin.SinglePoolPrefab, [.. origin.Settings.multiPoolPrefabsList], origin.Size, origin.AutoSizeIncrement,
            origin.ObjectsContainer) { }

    /// <summary>
    /// Replaces the value in place, so calling it on a copy leaves the source as it was. The blank
    /// settings have size 10 and may grow.
    /// </summary>
    public void Reset() => this = new("", PoolType.Single, null, [], 10, true, null);

    /// <summary>
    /// The result has to be used, as the value it is called on does not change. The copy still
    /// points to the same multiPoolPrefabsList until SetMultiPrefabsList gives it another.
    /// </summary>
    public PoolSettings SetName(string name) => this with { name = name };

    public PoolSettings SetType(PoolType type) => this with { type = type };

    public PoolSettings SetSinglePrefab(SceneObject? prefab) => this with { singlePoolPrefab = prefab };

    public PoolSettings SetMultiPrefabsList(List<MultiPoolPrefab> prefabs) => this with { multiPoolPrefabsList = prefabs };

    public PoolSettings SetSize(int size) => this with { size = size };

    public PoolSettings SetAutoSizeIncrement(bool grows) => this with { autoSizeIncrement = grows };

    public PoolSettings SetObjectsContainer(Transform? container) => this with { objectsContainer = container };

    public void RecalculateWeights() => multiPoolPrefabsList = RecalculateWeights(multiPoolPrefabsList);

    /// <summary>Deals what the locked templates leave of 100 evenly to the others; the first ones get what does not go up.</summary>
    public static List<MultiPoolPrefab> RecalculateWeights(List<MultiPoolPrefab> prefabs)
    {
        // With nothing unlocked, an empty list included, there is nobody to deal to and the
        // division below would be by zero. The caller then gets the same list back, otherwise a
        // new one.
        var unlocked = prefabs.Count(entry => !entry.isWeightLocked);
        if (unlocked == 0) return prefabs;
        // With one template locked at 30 and two free, 70 / 2 gives 35 each. With three free and
        // none locked, 100 / 3 gives a share of 33 and a remainder of 1, so they get 34, 33 and
        // 33.
        var (share, remainder) = Math.DivRem(100 - prefabs.Sum(entry => entry.isWeightLocked ? entry.weight : 0), unlocked);
        // The remainder is counted down inside the query and just for unlocked entries, so the
        // query must run once and in list order, as the spread does.
        return [.. prefabs.Select(entry => entry.isWeightLocked ? entry : entry with { weight = share + (remainder-- > 0 ? 1 : 0) })];
    }
}

/// <summary>What is done to an object that a pool hands out; what was not set is left as it is.</summary>
public sealed class PooledObjectSettings(bool activate = true, bool useActiveOnHierarchy = false)
{
    private Transform? parrent;
    /// <summary>
    /// Null means not set, which keeps a zero vector that was asked for apart from no wish at all.
    /// The public properties show zero in both cases, so ask the matching Apply property first.
    /// </summary>
    private Vector3? position, localPosition, eulerRotation, localScale;

    public bool Activate { get; private set; } = activate;

    /// <summary>What lies below something that is switched off counts as free, too.</summary>
    public bool UseActiveOnHierarchy { get; } = useActiveOnHierarchy;

    public Transform? Parrent => parrent;
    public Vector3 Position => position ?? default;
    public Vector3 LocalPosition => localPosition ?? default;
    public Vector3 EulerRotation => eulerRotation ?? default;
    public Vector3 LocalScale => localScale ?? default;

    /// <summary>
    /// Needs a flag of its own, because a null parent is a valid wish and cannot also mean not set.
    /// </summary>
    public bool ApplyParrent { get; private set; }
    public bool ApplyPosition => position is not null;
    public bool ApplyLocalPosition => localPosition is not null;
    public bool ApplyEulerRotation => eulerRotation is not null;
    public bool ApplyLocalScale => localScale is not null;

    /// <summary>
    /// There is no Apply flag for this one: Apply passes the value on every time, and it is true
    /// unless the constructor or this method says otherwise.
    /// </summary>
    public PooledObjectSettings SetActivate(bool activate) => With(() => Activate = activate);

    /// <param name="parrent">None is the world itself.</param>
    public PooledObjectSettings SetParrent(Transform? parrent) => With(() => (this.parrent, ApplyParrent) = (parrent, true));

    public PooledObjectSettings SetPosition(Vector3 position) => With(() => this.position = position);

    public PooledObjectSettings SetLocalPosition(Vector3 localPosition) => With(() => this.localPosition = localPosition);

    public PooledObjectSettings SetEulerRotation(Vector3 eulerRotation) => With(() => this.eulerRotation = eulerRotation);

    public PooledObjectSettings SetLocalScale(Vector3 localScale) => With(() => this.localScale = localScale);

    /// <summary>
    /// The order matters. The parent comes first, as local values are measured from it; a local
    /// position is written after a world position and so wins when both are set; the active state
    /// comes last, when the object is already in place.
    /// </summary>
    internal void Apply(SceneObject target)
    {
        var transform = target.Transform;
        if (ApplyParrent) transform.SetParent(parrent);
        if (position is { } place) transform.Position = place;
        if (localPosition is { } localPlace) transform.LocalPosition = localPlace;
        if (eulerRotation is { } euler) transform.Euler = euler;
        if (localScale is { } scale) transform.LocalScale = scale;
        target.SetActive(Activate);
    }

    /// <summary>
    /// Runs the change at once and returns the same object for chaining. Settings that are used
    /// again therefore keep what earlier calls set, and no method takes a value back to not set.
    /// </summary>
    private PooledObjectSettings With(Action change)
    {
        change();
        return this;
    }
}
