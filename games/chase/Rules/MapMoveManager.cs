namespace CarChase;

/// <summary>Ground without an end: nine tiles that stay round the camera, and what stands on them.</summary>
public sealed class MapMoveManager : Component
{
    private const float gap = 40.96f;

    public Transform camTran = null!;

    /// <summary>What the ground may look like; levels count from 1. Each picture comes with its quarter.</summary>
    public List<Sprite?> mapList = [];

    /// <summary>The scenes of these quarters. Only that of the level is ever loaded.</summary>
    public List<string> quarters = [];

    [NotStored] public SceneObject? loaded;

    /// <summary>Where light and music go, which nobody but the end of a game makes silent.</summary>
    public Transform? air;

    /// <summary>Maps 2 and 3 are seen at night.</summary>
    public Color nightColor;

    private readonly List<Transform> mapPool = [];
    private readonly List<Clutter> clutter = [];
    private readonly List<Roadblock> blocks = [];
    private Quarter? quarter;
    private SpriteRenderer mapPrefab = null!;
    private int lastx;
    private int lasty;

    /// <param name="blockCount">How many things for police cars to drive into stand on each tile.</param>
    public void InitMap(int num, int blockCount = 0)
    {
        mapPrefab = GetBelow<SpriteRenderer>(true)!;
        if (num is 2 or 3) mapPrefab.Color = nightColor;
        if (loaded != null)
        {
            Settle(World.Instantiate(loaded, air).Get<Quarter>()!, blockCount);
            mapList[PlaceOf(num)] = quarter!.ground;
        }

        CreatMap(num - 1);
    }

    /// <summary>Which scene belongs to a number of the level table.</summary>
    public string QuarterOf(int num) => quarters[PlaceOf(num)];

    public void CreatMap(int num)
    {
        var isKnown = num >= 0 && num < mapList.Count;
        Log.Info(isKnown ? $"更换为{num}地图" : "地图不存在");
        mapPrefab.Sprite = mapList[isKnown ? num : 0];
        // That of another quarter is not here.
        if (mapPrefab.Sprite == null && quarter != null) mapPrefab.Sprite = quarter.ground;
        foreach (var old in mapPool) old.Object.DestroyNow();
        mapPool.Clear();
        mapPrefab.Object.SetActive(true);
        for (var i = 0; i < 9; i++) mapPool.Add(World.Instantiate(mapPrefab, Transform).Transform);
        mapPrefab.Object.SetActive(false);
        Lay(0, 0);
    }

    public void UpdateMap(int x, int y)
    {
        if (x == lastx && y == lasty) return;
        Lay(x, y);
    }

    // After the camera.
    protected override void OnLateUpdate()
    {
        if (mapPool.Count == 0) return;
        UpdateMap((int)MathF.Round(camTran.Position.X / gap), (int)MathF.Round(camTran.Position.Y / gap));
    }

    private int PlaceOf(int num) => num >= 1 && num <= quarters.Count ? num - 1 : 0;

    private void Settle(Quarter chosen, int blockCount)
    {
        foreach (var old in clutter) old.Object.Destroy();
        foreach (var old in blocks) old.Object.Destroy();
        clutter.Clear();
        blocks.Clear();
        if (quarter != null) quarter.Object.Destroy();
        quarter = chosen;
        if (quarter.GetBelow<SoundSource>() is { } song) AudioManager.Instance!.bkMusic = song;
        foreach (var lamps in World.FindAll<Headlight>(inactive: true)) lamps.Object.SetActive(quarter.isDark);
        if (World.Find<GameSigns>() is var signs && signs != null)
        {
            signs.Goal = quarter.goal;
            signs.Level = $"{CarChaseEnter.Instance.levelId} · {quarter.title}";
        }

        for (var i = 0; i < 9; i++) clutter.Add(World.Instantiate(quarter.clutter, Transform));
        if (quarter.block != null)
            for (var i = 0; i < 9 * Math.Min(blockCount, quarter.blockPlaces.Count); i++) blocks.Add(World.Instantiate(quarter.block, Transform));
    }

    private void Lay(int x, int y)
    {
        lastx = x;
        lasty = y;
        for (var i = 0; i < mapPool.Count; i++)
        {
            var column = x + i / 3 - 1;
            var row = y + i % 3 - 1;
            mapPool[i].Position = new(column * gap, row * gap, 0);
            // Things stay where they are for as long as their tile can be seen.
            if (clutter.Count > 0) clutter[Third(column) * 3 + Third(row)].Put((column, row), mapPool[i].Position);
            for (var j = 0; j < blocks.Count / 9; j++)
                blocks[i * (blocks.Count / 9) + j].Put((column, row, j), mapPool[i].Position + new Vector3(quarter!.blockPlaces[j], 0));
        }

        static int Third(int number) => (number % 3 + 3) % 3;
    }
}

/// <summary>On what shines at night only.</summary>
public sealed class Headlight : Component;
