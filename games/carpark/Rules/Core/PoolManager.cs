namespace Curbline.Gourdle;

/// <summary>All pools of the game by their names.</summary>
[Order(-50)]
public sealed class PoolManager : Component
{
    private static PoolManager? instance => Only<PoolManager>.Instance;

    /// <summary>Those that are there from the start.</summary>
    public List<PoolSettings> poolsList = [];

    private readonly Dictionary<string, Pool> pools = [];
    private int spawnedObjectAmount;

    /// <summary>How many objects all pools have made so far.</summary>
    public static int SpawnedObjectsAmount => Instance.spawnedObjectAmount;

    private static PoolManager Instance => instance != null ? instance : throw new InvalidOperationException("There is no pool manager.");

    /// <summary>A new pool with its first objects; under a name that is taken, the one that has it.</summary>
    public static Pool AddPool(PoolSettings poolBuilder) => AddPool(new Pool(poolBuilder));

    public static T AddPool<T>(T pool) where T : Pool
    {
        if (Instance.pools.TryGetValue(pool.Name, out var known))
        {
            Log.Error($"[Pool manager] Adding a new pool failed. Name \"{pool.Name}\" already exists.");
            return (T)known;
        }

        Instance.pools.Add(pool.Name, pool);
        pool.Initialize();
        return pool;
    }

    public static Pool? GetPoolByName(string poolName) => instance != null ? instance.pools.GetValueOrDefault(poolName) : null;

    public static bool PoolExists(string name) => GetPoolByName(name) is not null;

    public static void DestroyPool(Pool pool)
    {
        pool.Clear();
        Instance.pools.Remove(pool.Name);
    }

    /// <param name="poolIndex">In the order in which they were added. What is not there lacks nothing.</param>
    public static bool IsAllPrefabsAssignedAtPool(int poolIndex) => Instance.pools.Values.ElementAtOrDefault(poolIndex)?.IsAllPrefabsAssigned() ?? true;

    public static void RecalculateWeightsAtPool(int poolIndex) => Instance.pools.Values.ElementAtOrDefault(poolIndex)?.RecalculateWeights();

    public static SceneObject SpawnObject(SceneObject prefab, Transform? parrent = null)
    {
        Instance.spawnedObjectAmount++;
        return Instance.World.Instantiate(prefab, parrent);
    }

    protected override void OnCreate()
    {
        Only<PoolManager>.Instance = this;
        foreach (var settings in poolsList) AddPool(settings);
    }
}
