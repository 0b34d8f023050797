using Engine;

namespace CarChase;

/// <summary>Ground without an end: nine tiles that stay round the camera.</summary>
public sealed class MapMoveManager : Component
{
    private const float gap = 40.96f;
    private const float BlockWidth = 2.6f;

    public Transform camTran = null!;

    /// <summary>What the ground may look like; levels count from 1.</summary>
    public List<Sprite> mapList = [];

    /// <summary>Copied for each place beside the streets.</summary>
    public Roadblock? block;

    /// <summary>What blocks look like on each map.</summary>
    public List<Sprite> blockList = [];

    /// <summary>Where they stand on a tile, from its middle; levels use the first ones.</summary>
    public List<Vector2> blockPlaces = [];

    /// <summary>Maps 2 and 3 are seen at night.</summary>
    public Color nightColor;

    private readonly List<Transform> mapPool = [];
    private readonly List<Roadblock> blocks = [];
    private SpriteRenderer mapPrefab = null!;
    private int lastx;
    private int lasty;

    /// <param name="blockCount">How many stand on each tile.</param>
    public void InitMap(int num, int blockCount = 0)
    {
        mapPrefab = GetBelow<SpriteRenderer>()!;
        if (num is 2 or 3) FallDark();
        if (block != null) AddBlocks(num - 1, Math.Min(blockCount, blockPlaces.Count));
        CreatMap(num - 1);
    }

    public void CreatMap(int num)
    {
        var isKnown = num >= 0 && num < mapList.Count;
        Log.Info(isKnown ? $"更换为{num}地图" : "地图不存在");
        mapPrefab.Sprite = mapList[isKnown ? num : 0];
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

    private void FallDark()
    {
        mapPrefab.Color = nightColor;
        foreach (var lamps in World.FindAll<Headlight>(inactive: true)) lamps.Object.SetActive(true);
    }

    private void AddBlocks(int map, int count)
    {
        for (var i = 0; i < 9 * count; i++)
        {
            var made = World.Instantiate(block!, Transform);
            if (map >= 0 && map < blockList.Count) made.picture.Sprite = blockList[map];
            made.picture.Transform.LocalScale = new(BlockWidth / made.picture.Sprite!.Size.X);
            made.picture.Color = mapPrefab.Color;
            blocks.Add(made);
        }
    }

    private void Lay(int x, int y)
    {
        (lastx, lasty) = (x, y);
        for (var i = 0; i < mapPool.Count; i++)
        {
            var (column, row) = (x + i / 3 - 1, y + i % 3 - 1);
            mapPool[i].Position = new(column * gap, row * gap, 0);
            for (var j = 0; j < blocks.Count / 9; j++)
                blocks[i * (blocks.Count / 9) + j].Put((column, row, j), mapPool[i].Position + new Vector3(blockPlaces[j], 0));
        }
    }
}

/// <summary>On what shines at night only.</summary>
public sealed class Headlight : Component;
