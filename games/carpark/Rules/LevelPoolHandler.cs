/*
 * Keeps one pool for each kind of obstacle and car, looked up by the kind's asset, and separately
 * for each running game. LevelController.Init fills the pools once the environment stands, because
 * obstacle models come from LevelController.Place. LevelObjectsSpawner then takes objects out by
 * kind, and LevelController returns them between levels. A change of place rebuilds the obstacle
 * pools alone.
 */
namespace Curbline;

using Curbline.Gourdle;

/// <summary>A pool for each kind of car and obstacle.</summary>
public static class LevelPoolHandler
{
    private const int Size = 5;

    private static readonly PerGame<Dictionary<Obstacle, PoolGeneric<ObstacleController>>> ofObstacles = new(() => []);
    private static readonly PerGame<Dictionary<MovableObject, PoolGeneric<MovableController>>> ofMovables = new(() => []);

    private static Dictionary<Obstacle, PoolGeneric<ObstacleController>> obstaclePools => ofObstacles.Value;

    private static Dictionary<MovableObject, PoolGeneric<MovableController>> movablePools => ofMovables.Value;

    public static void InitPools()
    {
        obstaclePools.Clear();
        movablePools.Clear();
        InitObstaclePools();
        InitMovablePools();
    }

    public static void InitObstaclePools()
    {
        var all = GameController.LevelDatabase;
        var skin = LevelController.Place;
        // Without a place the dictionary stays empty, and GetObstaclePool then throws for any
        // kind.
        if (skin == null) return;
        // One index serves both lists, so a skin's ObstacleModels must follow the order of the
        // database's obstacles and be at least as long.
        for (var i = 0; i < all.ObstaclesCount; i++)
            obstaclePools[all.GetObstacle(i)!] =
                PoolManager.AddPool(new PoolGeneric<ObstacleController>(new($"Obstacle_{i}", skin.ObstacleModels[i].obstaclePrefab, Size, true)));
    }

    public static void InitMovablePools()
    {
        for (var i = 0; i < GameController.LevelDatabase.MovableObjectsCount; i++)
        {
            var kind = GameController.LevelDatabase.GetMovableObject(i)!;
            // A kind without a model in the present skin gets no pool, so GetMovablePool throws
            // for it.
            if (kind.MovablePrefab is var prefab && prefab == null) continue;
            var name = $"Movable_{kind.Size.x}x{kind.Size.y}";
            // Several kinds may be of one size.
            if (PoolManager.PoolExists(name)) name += $"_{kind.index}";
            // Of two 2x4 kinds the first becomes Movable_2x4, and a second with index 3 becomes
            // Movable_2x4_3.
            movablePools[kind] = PoolManager.AddPool(new PoolGeneric<MovableController>(new(name, prefab, Size, true)));
        }
    }

    public static PoolGeneric<ObstacleController> GetObstaclePool(Obstacle key) => obstaclePools[key];

    public static PoolGeneric<MovableController> GetMovablePool(MovableObject key) => movablePools[key];

    public static void ReturnEverythingToPool()
    {
        ReturnObstaclesToPool();
        ReturnMovablesToPool();
    }

    public static void ReturnObstaclesToPool()
    {
        foreach (var pool in obstaclePools.Values) pool.ReturnToPoolEverything();
    }

    /// <summary>Wherever they are on their way: in the next level they stand still, and can be touched.</summary>
    public static void ReturnMovablesToPool()
    {
        // Goes through the pools, not LevelObjectsSpawner.Movables, and leaves that list as it is.
        foreach (var car in movablePools.Values.SelectMany(static pool => pool.Objects)) car.Get<MovableController>()!.Disable();
    }

    /// <summary>Another environment has other obstacles.</summary>
    public static void ResetObstaclesSkinPools(bool withSpawn)
    {
        // Must come first: refilling overwrites the entries, and the old pools could no longer be
        // found here to be destroyed.
        DeleteObstaclePools();
        InitObstaclePools();
        if (withSpawn) LevelObjectsSpawner.SpawnObstacles(true);
    }

    public static void DeleteObstaclePools()
    {
        foreach (var pool in obstaclePools.Values) PoolManager.DestroyPool(pool);
        obstaclePools.Clear();
    }

    public static void DeleteMovablesPools()
    {
        foreach (var pool in movablePools.Values) PoolManager.DestroyPool(pool);
        movablePools.Clear();
    }
}
