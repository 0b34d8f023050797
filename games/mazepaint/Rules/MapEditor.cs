/*
 * Edits the walls and tiles below two roots and moves them to and from the chosen MapAsset.
 * OnUpdate turns the held finger into a cell and clears or fills it by the chosen action; Save and
 * Load copy places between the roots and the asset, shifting tiles by MapAsset.Depth. Draw writes
 * the same scene as text, which Save puts on the clipboard. FixAll works on the assets alone and
 * leaves the scene as it is.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>Makes mazes: a finger puts walls and tiles on a grid, or takes them away. Q is for walls, W for tiles.</summary>
public sealed class MapEditor : Component
{
    /// <summary>
    /// The numbers are those of the options in m_ActionSelect, which are cast to and fro, so both
    /// must keep the same order.
    /// </summary>
    public enum ActionType
    {
        None,
        AddWall,
        AddGround,
        Remove,
    }

    /// <summary>
    /// A squared distance: places closer than 0.00001 count as one.
    /// </summary>
    private const float Same = 1e-10f;

    private static readonly Color WallColor = Color.Rgb(0x7A64C4);
    private static readonly PerGame<bool> g_InEditor = new();

    public Camera m_Camera = null!;

    /// <summary>One for each level.</summary>
    public MapAsset[] m_MapAssets = [];

    // What walls and tiles hang below.
    public Transform m_NodesRoot = null!;
    public Transform m_GroundRoot = null!;

    /// <summary>Has an option for each action.</summary>
    public Dropdown m_ActionSelect = null!;

    /// <summary>The number of the level.</summary>
    public InputField m_LevelIndex = null!;

    private ActionType m_ActionType;

    /// <summary>While there is one, tiles fill their cells.</summary>
    public static bool InEditor => g_InEditor.Value;

    /// <summary>
    /// Levels count from 1 and the array from 0. "3" gives index 2, "0" and text that is no number
    /// give 0, and too high a number gives the last map.
    /// </summary>
    public MapAsset CurrentAsset => m_MapAssets[Math.Clamp(int.TryParse(m_LevelIndex.Content, out var level) ? level : 1, 1, m_MapAssets.Length) - 1];

    public void Save()
    {
        var asset = CurrentAsset;
        asset.CameraData.Setup(m_Camera);
        asset.NodePositions = [.. PlacesOf(m_NodesRoot)];
        // Load takes the same depth away again, so saving and loading leaves tiles where they
        // were.
        asset.GroundPosition = [.. PlacesOf(m_GroundRoot).Select(place => place with { Z = place.Z + MapAsset.Depth })];
        // Whoever writes levels puts the drawing there.
        World.Device.Clipboard = Draw();
        Log.Info("保存成功!");
    }

    public void Load()
    {
        var asset = CurrentAsset;
        asset.CameraData.Apply(m_Camera);
        // Without this the loaded maze would be added to the one that stands.
        ClearNodes();
        foreach (var place in asset.NodePositions) Put(asset.Node, m_NodesRoot).LocalPosition = place;
        foreach (var place in asset.GroundPosition) Put(asset.GroundNode.Object, m_GroundRoot).LocalPosition = place with { Z = place.Z - MapAsset.Depth };
        Log.Info("加载成功");
    }

    /// <summary>
    /// Goes from the last child to the first, as DestroyNow takes a child out at once and would
    /// shift those behind it.
    /// </summary>
    public void ClearNodes()
    {
        foreach (var root in new[] { m_NodesRoot, m_GroundRoot })
            for (var i = root.ChildCount - 1; i >= 0; i--) root[i].Object.DestroyNow();
    }

    /// <summary>Takes out of all maps what lies twice, and tiles below walls.</summary>
    public void FixAll()
    {
        foreach (var asset in m_MapAssets)
        {
            var tiles = new List<Vector3>();
            foreach (var tile in asset.GroundPosition)
            {
                if (tiles.Exists(other => Vector3.DistanceSquared(other, tile) < Same)) continue;
                // Height is left out, since tiles lie deeper than walls.
                if (!asset.NodePositions.Exists(wall => wall.X == tile.X && wall.Y == tile.Y)) tiles.Add(tile);
            }

            asset.GroundPosition = tiles;
        }
    }

    public void UpdateActionType() => m_ActionType = (ActionType)m_ActionSelect.Value;

    /// <summary>The maze as levels are written: rows from above, # for a wall, a where the ball begins.</summary>
    public string Draw()
    {
        var walls = PlacesOf(m_NodesRoot).Select(Cell).ToHashSet();
        var tiles = PlacesOf(m_GroundRoot).Select(Cell).ToHashSet();
        if (tiles.Count == 0) return "";
        // The frame is drawn round the tiles alone; walls outside it don't show up in the text.
        var left = tiles.Min(tile => tile.X);
        var right = tiles.Max(tile => tile.X);
        var low = tiles.Min(tile => tile.Y);
        var high = tiles.Max(tile => tile.Y);
        // Tiles at (0, 0), (1, 0) and (1, 1) give "#. a.": the upper row first, with # where no
        // tile is. Cell (0, 0) is where the ball begins and is written as a even if it holds a
        // wall.
        return string.Join(' ', Enumerable.Range(0, high - low + 1).Select(row =>
            string.Concat(Enumerable.Range(left, right - left + 1)
                .Select(column => (column, high - row) is var cell && cell == (0, 0) ? 'a' : tiles.Contains(cell) && !walls.Contains(cell) ? '.' : '#'))));

        static (int X, int Y) Cell(Vector3 place) => ((int)MathF.Round(place.X), (int)MathF.Round(place.Y));
    }

    protected override void OnCreate() => g_InEditor.Value = true;

    protected override void OnStart() => m_ActionSelect.Changed.Add(_ => UpdateActionType());

    protected override void OnDestroy() => g_InEditor.Value = false;

    protected override void OnUpdate()
    {
        if (World.Input.DidKeyGoDown(Key.Q)) Choose(ActionType.AddWall);
        if (World.Input.DidKeyGoDown(Key.W)) Choose(ActionType.AddGround);
        var finger = World.Input.Position;
        var screen = World.Device.ScreenSize;
        if (!World.Input.IsHeld || finger.X >= screen.X || finger.Y >= screen.Y || World.Pointers.IsOverInterface()) return;
        var ray = m_Camera.ScreenToRay(finger);
        if (m_ActionType == ActionType.Remove)
        {
            if (World.Physics3D.Ray(ray.Origin, ray.Direction, m_Camera.Far, -1) is { } hit) hit.Object.DestroyNow();
            return;
        }

        // A ray that doesn't go deeper can't be followed to the plane of the maze, and at 0 the
        // division below would fail.
        if (m_ActionType == ActionType.None || ray.Direction.Z <= 0) return;
        // Follows the ray to Z 0 and picks the nearest cell: (2.3, -0.6) plus a half is (2.8,
        // -0.1), which floors to (2, -1). The half on Z keeps tiny rounding errors from dropping
        // the cell to -1.
        var cell = CoreUtils.Floor(ray.Origin - ray.Direction * (ray.Origin.Z / ray.Direction.Z) + new Vector3(0.5f));
        // Empties the cell first, so a finger held still replaces its piece frame by frame and
        // doesn't pile them up.
        if (World.Physics3D.Overlap(Probe.Box(new(0.5f)), cell, -1) is { } other) other.Object.DestroyNow();
        var (template, root) = m_ActionType == ActionType.AddWall ? (CurrentAsset.Node, m_NodesRoot) : (CurrentAsset.GroundNode.Object, m_GroundRoot);
        Put(template, root).Position = cell;
    }

    private void Choose(ActionType action)
    {
        m_ActionSelect.Value = (int)action;
        // Called directly, so the choice counts whether or not setting the value raises Changed.
        UpdateActionType();
    }

    private Transform Put(SceneObject template, Transform root)
    {
        var made = World.Instantiate(template, root);
        made.SetActive(true);
        // Walls get the editor's colour; tiles keep their own.
        if (root == m_NodesRoot && made.GetBelow<MeshRenderer>() is { } look) look.Values.Set("_Color", WallColor);
        return made.Transform;
    }

    private static IEnumerable<Vector3> PlacesOf(Transform root) => Enumerable.Range(0, root.ChildCount).Select(i => root[i].LocalPosition);
}
