using Engine;

namespace Curbline.Gourdle;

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
    string name, PoolType type, SceneObject? singlePoolPrefab, List<MultiPoolPrefab> multiPoolPrefabsList, int size, bool autoSizeIncrement, Transform? objectsContainer)
{
    public PoolSettings(string name, SceneObject singlePoolPrefab, int size, bool willGrow, Transform? objectsContainer = null)
        : this(name, PoolType.Single, singlePoolPrefab, [], size, willGrow, objectsContainer) { }

    public PoolSettings(string name, List<MultiPoolPrefab> multiPoolPrefabs, int size, bool willGrow, Transform? objectsContainer = null)
        : this(name, PoolType.Multi, null, multiPoolPrefabs, size, willGrow, objectsContainer) { }

    /// <summary>Deals what the locked templates leave of 100 evenly to the others; the first ones get what does not go up.</summary>
    public static List<MultiPoolPrefab> RecalculateWeights(List<MultiPoolPrefab> prefabs)
    {
        var unlocked = prefabs.Count(entry => !entry.isWeightLocked);
        if (unlocked == 0) return prefabs;
        var (share, remainder) = Math.DivRem(100 - prefabs.Sum(entry => entry.isWeightLocked ? entry.weight : 0), unlocked);
        return [.. prefabs.Select(entry => entry.isWeightLocked ? entry : entry with { weight = share + (remainder-- > 0 ? 1 : 0) })];
    }
}

/// <summary>What is done to an object that a pool hands out; what stays null is left as it is.</summary>
public sealed record PooledObjectSettings(bool Activate = true, bool UseActiveOnHierarchy = false)
{
    public Transform? Parrent { get; init; }
    public Vector3? Position { get; init; }
    public Vector3? LocalPosition { get; init; }
    public Vector3? EulerRotation { get; init; }
    public Vector3? LocalScale { get; init; }

    internal void Apply(SceneObject target)
    {
        var transform = target.Transform;
        if (Parrent is { IsDestroyed: false }) transform.SetParent(Parrent);
        if (Position is { } position) transform.Position = position;
        if (LocalPosition is { } localPosition) transform.LocalPosition = localPosition;
        if (EulerRotation is { } euler) transform.Euler = euler;
        if (LocalScale is { } scale) transform.LocalScale = scale;
        target.SetActive(Activate);
    }
}
