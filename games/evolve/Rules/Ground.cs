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
        var player = Game.player;
        var data = Game.data;
        var angle = World.Dice.Range(0, MathF.Tau);
        var kinds = ArenaGameData.Instance!.enemyPres;
        var made = World.Instantiate(kinds[isBoss ? ^1 : data.StageAt(level)], area_Enemy);
        made.Transform.Position = player.Transform.Position
            + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * (World.Dice.Range(Nearest, Farthest) * Creature.Unit);
        made.SetActive(true);
        var enemy = made.Get<Enemy>()!;
        enemy.isBoss = isBoss;
        enemy.level = isBoss ? data.bossLevel : level;
        enemyList.Add(enemy);
        return enemy;
    }

    /// <summary>He comes as soon as all others are gone.</summary>
    public void CallBoss()
    {
        if (enemyList.Count == 0 && isFinalEnemy) CreateEnemy(0, true);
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

    /// <summary>Which draws bring which kind.</summary>
    public void SetRange()
    {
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

    protected override void OnCreate()
    {
        base.OnCreate();
        SetRange();
    }
}

/// <summary>The ground has no end: there are always the tile on which the player stands and the eight round it.</summary>
public sealed class ItemPlaneManager : ComponentSingleton<ItemPlaneManager>
{
    public const float TileSize = 10 * Creature.Unit;

    public SceneObject itemPlanePre = null!;

    /// <summary>What is seen beyond the tiles.</summary>
    public Transform distance = null!;

    private readonly List<(int X, int Y)> removeLocationList = [], addLocationList = [];

    public Dictionary<(int X, int Y), ItemPlane> planeDict { get; } = [];
    public (int X, int Y) curLocation { get; private set; }
    public (int X, int Y) preLocation { get; private set; }

    /// <summary>That on which the player stands.</summary>
    public ItemPlane curPlane => planeDict[curLocation];

    public static (int X, int Y) LocationOf(Vector3 place) => ((int)MathF.Round(place.X / TileSize), (int)MathF.Round(place.Z / TileSize));

    /// <summary>The player has come onto another one.</summary>
    public void PlaneChange(ItemPlane plane) => GoTo(plane.location);

    /// <summary>Finds what is too far away after a step, and what is new.</summary>
    public void GetLocationArray((int X, int Y) offset)
    {
        for (var x = -1; x <= 1; x++)
            for (var y = -1; y <= 1; y++)
            {
                // In the old block, but not in the new one; and the other way round.
                if (Math.Abs(x - offset.X) > 1 || Math.Abs(y - offset.Y) > 1) removeLocationList.Add((preLocation.X + x, preLocation.Y + y));
                if (Math.Abs(x + offset.X) > 1 || Math.Abs(y + offset.Y) > 1) addLocationList.Add((curLocation.X + x, curLocation.Y + y));
            }
    }

    /// <summary>Takes away the ones and lays the others.</summary>
    public void InstantiatePlane()
    {
        foreach (var place in removeLocationList)
            if (planeDict.Remove(place, out var old)) old.Object.Destroy();
        foreach (var place in addLocationList)
            if (!planeDict.ContainsKey(place)) planeDict.Add(place, Create(place));
        removeLocationList.Clear();
        addLocationList.Clear();
    }

    protected override void OnStart()
    {
        ArenaGameData.Instance!.Cover(distance.Object);
        for (var x = -1; x <= 1; x++)
            for (var y = -1; y <= 1; y++) addLocationList.Add((x, y));
        InstantiatePlane();
    }

    protected override void OnUpdate()
    {
        var player = ArenaGameManager.Instance!.player;
        if (!player.isDead && LocationOf(player.Transform.Position) is var now && now != curLocation) GoTo(now);
    }

    private void GoTo((int X, int Y) location)
    {
        preLocation = curLocation;
        curLocation = location;
        GetLocationArray((curLocation.X - preLocation.X, curLocation.Y - preLocation.Y));
        InstantiatePlane();
        distance.Position = new(location.X * TileSize, distance.Position.Y, location.Y * TileSize);
    }

    private ItemPlane Create((int X, int Y) location)
    {
        var made = World.Instantiate(itemPlanePre, Transform);
        var plane = made.Get<ItemPlane>()!;
        plane.location = location;
        plane.InitPlane();
        made.SetActive(true);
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

    [field: NotStored] public (int X, int Y) location { get; set; }

    /// <summary>Lies where its location tells, turned anyhow.</summary>
    public void InitPlane()
    {
        const float size = ItemPlaneManager.TileSize;
        Transform.SetLocalPose(new(location.X * size, 0, location.Y * size), Rotation.FromEuler(0, 90 * World.Dice.Range(0, 4), 0), Vector3.One);
        ArenaGameData.Instance!.Cover(Object);
        for (var x = -Areas / 2; x <= Areas / 2; x++)
            for (var z = -Areas / 2; z <= Areas / 2; z++)
                // Where the egg lies there is nothing else.
                if (location != (0, 0) || (x, z) != (0, 0)) InitArea(Transform.Position + new Vector3(x * AreaSize, 0, z * AreaSize));
    }

    /// <summary>Places for things round a point.</summary>
    public void InitArea(Vector3 middle)
    {
        foreach (var point in GetPoint(World.Dice, World.Dice.Range(Fewest, Most + 1)))
            places.Add(new(Transform, middle + point, World.Dice.Range(0, 360)));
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
        go = null;
        isDestroy = false;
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
