using Engine;

namespace CarChase;

/// <summary>Ground without an end: nine tiles that stay round the camera.</summary>
public sealed class MapMoveManager : Component
{
    private const float gap = 40.96f;

    public Transform camTran = null!;

    /// <summary>What the ground may look like; levels count from 1.</summary>
    public List<Sprite> mapList = [];

    /// <summary>Maps 2 and 3 are seen at night.</summary>
    public Color nightColor;

    private readonly List<Transform> mapPool = [];
    private SpriteRenderer mapPrefab = null!;
    private int lastx;
    private int lasty;

    public void InitMap(int num)
    {
        mapPrefab = GetBelow<SpriteRenderer>()!;
        if (num is 2 or 3) FallDark();
        CreatMap(num - 1);
    }

    public void CreatMap(int num)
    {
        var isKnown = num >= 0 && num < mapList.Count;
        Log.Info(isKnown ? $"更换为{num}地图" : "地图不存在");
        mapPrefab.Sprite = mapList[isKnown ? num : 0];
        for (var i = 0; i < 9; i++) mapPool.Add(World.Instantiate(mapPrefab, Transform).Transform);
        mapPrefab.Enabled = false;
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

    private void Lay(int x, int y)
    {
        (lastx, lasty) = (x, y);
        for (var i = 0; i < mapPool.Count; i++) mapPool[i].Position = new((x + i / 3 - 1) * gap, (y + i % 3 - 1) * gap, 0);
    }
}

/// <summary>On what a car switches on at night.</summary>
public sealed class Headlight : Component;
