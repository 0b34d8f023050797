namespace GrowArena;

/// <summary>Knows all that lies about and everybody who comes, and draws what is to be there.</summary>
[Order(-20)]
public sealed class ItemManager : ComponentSingleton<ItemManager>
{
    private const float Nearest = 7.5f, Farthest = 8.5f;

    /// <summary>Points of the screen beyond its edge up to which things are kept.</summary>
    private const float Margin = 300;

    public Transform area_Enemy = null!;
    public List<SceneObject> list_Food = [], list_Obs_S = [], list_Obs_M = [], list_Obs_L = [], list_Poison = [], list_Attack = [], list_Destroy = [];

    private (int To, List<SceneObject> From)[] kinds = [];
    private (Vector3 Middle, float Radius) stage;

    public List<Thing> things { get; } = [];
    public List<Enemy> enemyList { get; } = [];

    /// <summary>Whoever is here now is the last before the boss.</summary>
    [field: NotStored] public bool isFinalEnemy { get; set; }

    private static ArenaGameManager Game => ArenaGameManager.Instance!;

    /// <param name="draw">1 to 1000.</param>
    public List<SceneObject> KindOf(int draw)
    {
        foreach (var (to, from) in kinds)
            if (draw <= to) return from;
        return list_Destroy;
    }

    public SceneObject Draw() => World.Dice.Pick(KindOf(World.Dice.Range(1, 1001)));

    public bool IsNear(Vector3 place)
    {
        var seen = World.MainCamera!.WorldToScreen(place);
        return seen is { Z: > 0, X: > -Margin and < 720 + Margin, Y: > -Margin and < 1280 + Margin };
    }

    public void Burst(Vector3 place, Color color, float size) => World.Effects.Play("pieces", place, size, color: color);

    public Enemy CreateEnemy(int level, bool isBoss)
    {
        var (player, data) = (Game.player, Game.data);
        var angle = World.Dice.Range(0, MathF.Tau);
        var kinds = ArenaGameData.Instance!.enemyPres;
        var made = World.Instantiate(kinds[isBoss ? ^1 : data.StageAt(level)], area_Enemy);
        made.Transform.Position = player.Transform.Position
            + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * (World.Dice.Range(Nearest, Farthest) * Creature.Unit);
        made.SetActive(true);
        var enemy = made.Get<Enemy>()!;
        (enemy.isBoss, enemy.level) = (isBoss, isBoss ? data.bossLevel : level);
        enemyList.Add(enemy);
        return enemy;
    }

    /// <summary>Makes room for those who fight there, and for whoever watches from the near side.</summary>
    public void Clear(Vector3 middle, float radius)
    {
        stage = (middle, radius);
        foreach (var thing in things.ToArray())
            if (IsOnStage(thing.Transform.Position)) thing.Object.SetActive(false);
    }

    /// <summary>Nothing grows any more where there is a fight.</summary>
    public bool IsOnStage(Vector3 place)
    {
        var way = place - stage.Middle;
        return way.Length() < stage.Radius || way.Z < 0 && MathF.Abs(way.X) < stage.Radius;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var end = 0f;
        kinds =
        [
            .. new[]
            {
                (LevelData.rate_Food, list_Food), (LevelData.rate_Obstacle_S, list_Obs_S), (LevelData.rate_Obstacle_M, list_Obs_M),
                (LevelData.rate_Obstacle_L, list_Obs_L),
                (LevelData.rate_Poison, list_Poison), (LevelData.rate_Attack, list_Attack), (LevelData.rate_Destroy, list_Destroy),
            }.Select(kind => ((int)MathF.Round(end += kind.Item1 * 1000), kind.Item2)),
        ];
    }
}

/// <summary>The ground has no end: there are always the tile on which the player stands and the eight round it.</summary>
public sealed class ItemPlaneManager : ComponentSingleton<ItemPlaneManager>
{
    public const float TileSize = 10 * Creature.Unit;

    public SceneObject itemPlanePre = null!;

    /// <summary>What is seen beyond the tiles.</summary>
    public Transform distance = null!;

    private readonly List<(int, int)> left = [];

    public Dictionary<(int X, int Y), ItemPlane> planeDict { get; } = [];
    public (int X, int Y) curLocation { get; private set; }

    public static (int X, int Y) LocationOf(Vector3 place) => ((int)MathF.Round(place.X / TileSize), (int)MathF.Round(place.Z / TileSize));

    public void PlaneChange((int X, int Y) location)
    {
        curLocation = location;
        left.Clear();
        foreach (var place in planeDict.Keys)
            if (Math.Abs(place.X - location.X) > 1 || Math.Abs(place.Y - location.Y) > 1) left.Add(place);
        foreach (var place in left)
        {
            planeDict.Remove(place, out var old);
            old!.Object.Destroy();
        }

        for (var x = location.X - 1; x <= location.X + 1; x++)
            for (var y = location.Y - 1; y <= location.Y + 1; y++)
                if (!planeDict.ContainsKey((x, y))) planeDict.Add((x, y), Create(x, y));
        distance.Position = new(location.X * TileSize, distance.Position.Y, location.Y * TileSize);
    }

    protected override void OnStart() => PlaneChange((0, 0));

    protected override void OnUpdate()
    {
        var player = ArenaGameManager.Instance!.player;
        if (!player.isDead && LocationOf(player.Transform.Position) is var now && now != curLocation) PlaneChange(now);
    }

    private ItemPlane Create(int x, int y)
    {
        var made = World.Instantiate(itemPlanePre, Transform);
        made.Transform.SetLocalPose(new(x * TileSize, 0, y * TileSize), Rotation.FromEuler(0, 90 * World.Dice.Range(0, 4), 0), Vector3.One);
        made.SetActive(true);
        var plane = made.Get<ItemPlane>()!;
        plane.InitPlane((x, y));
        return plane;
    }
}

/// <summary>A piece of the meadow, with places for things on it.</summary>
public sealed class ItemPlane : Component
{
    /// <summary>Areas along a side, and places in each.</summary>
    private const int Areas = 5, Fewest = 5, Most = 7;

    private const float AreaSize = 2 * Creature.Unit, Reach = 0.9f * Creature.Unit, itemDistance = 0.8f * Creature.Unit;

    /// <summary>It looks after its places in turn.</summary>
    private const int Turns = 6;

    private readonly List<ItemShow> places = [];
    private int turn;

    public (int X, int Y) location { get; private set; }

    public void InitPlane((int X, int Y) location)
    {
        this.location = location;
        for (var x = -Areas / 2; x <= Areas / 2; x++)
            for (var z = -Areas / 2; z <= Areas / 2; z++)
                // Where the egg lies there is nothing else.
                if (location != (0, 0) || (x, z) != (0, 0))
                    foreach (var point in GetPoint(World.Dice, World.Dice.Range(Fewest, Most + 1)))
                        places.Add(new(Transform, Transform.Position + new Vector3(x * AreaSize, 0, z * AreaSize) + point, World.Dice.Range(0, 360)));
    }

    /// <summary>Points round a middle that keep their distance; fewer, when there is no room for all.</summary>
    public static List<Vector3> GetPoint(Dice dice, int num)
    {
        var points = new List<Vector3>(num);
        for (var tries = 40 * num; points.Count < num && tries > 0; tries--)
        {
            var point = new Vector3(dice.Range(-Reach, Reach), 0, dice.Range(-Reach, Reach));
            var isFree = true;
            foreach (var other in points) isFree &= Vector3.DistanceSquared(other, point) >= itemDistance * itemDistance;
            if (isFree) points.Add(point);
        }

        return points;
    }

    protected override void OnUpdate()
    {
        turn = (turn + 1) % Turns;
        for (var i = turn; i < places.Count; i += Turns) places[i].Look();
    }
}

/// <summary>A place that has something on it while it is near. What was taken comes back when nobody sees it.</summary>
public sealed class ItemShow(Transform parent, Vector3 position, float turn)
{
    private bool isDestroy;

    public Transform Parent => parent;

    public SceneObject? go { get; private set; }

    public void Look()
    {
        if (ItemManager.Instance!.IsNear(position))
        {
            if (go == null && !isDestroy && !ItemManager.Instance.IsOnStage(position)) CreateItem();
            return;
        }

        if (go != null) go.Destroy();
        (go, isDestroy) = (null, false);
    }

    public void CreateItem()
    {
        go = parent.Object.World!.Instantiate(ItemManager.Instance!.Draw(), parent);
        go.Transform.SetPose(position, Rotation.FromEuler(0, turn, 0));
        foreach (var thing in go.GetAllBelow<Thing>(inactive: true)) thing.itemParent = this;
        go.SetActive(true);
    }

    /// <summary>It was used up.</summary>
    public void ItemDestroy() => (isDestroy, go) = (true, null);
}
