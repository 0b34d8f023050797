using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>A straight corridor, while a level is made. It lies on the grid and is sorted along its way.</summary>
public sealed class ZorazavPath : Component
{
    public const float gridSize = 0.5f;

    /// <summary>It goes up and down; otherwise from left to right.</summary>
    public bool isXSame;

    /// <summary>The coordinate that all its points share.</summary>
    public float sameValue;

    public List<Vector2> pathPoints = [];
    public LineRenderer? lineRenderer;

    /// <summary>As it is drawn: half a step longer at both ends.</summary>
    public List<Vector2> fillPoints { get; private set; } = [];

    public void UpdateView()
    {
        Transform.LocalPosition = Vector3.Zero;
        var before = sameValue;
        foreach (var shared in pathPoints.Select(point => isXSame ? point.X : point.Y))
            if (shared != before) sameValue = shared;
        var same = GridPlace.Snap(sameValue, gridSize);
        pathPoints = isXSame
            ? [.. pathPoints.Select(point => new Vector2(same, GridPlace.Snap(point.Y, gridSize))).OrderBy(point => point.Y)]
            : [.. pathPoints.Select(point => new Vector2(GridPlace.Snap(point.X, gridSize), same)).OrderBy(point => point.X)];
        fillPoints = [.. pathPoints];
        if (fillPoints.Count >= 2)
        {
            var longer = isXSame ? new Vector2(0, gridSize) : new(gridSize, 0);
            (fillPoints[0], fillPoints[^1]) = (fillPoints[0] - longer, fillPoints[^1] + longer);
        }

        UpdateRender();
    }

    public void UpdateRender()
    {
        if (lineRenderer != null) lineRenderer.Points = [.. fillPoints.Select(point => new Vector3(point, 0))];
    }
}

/// <summary>Half a unit of the wall beside the corridors. Its picture depends on which neighbours it has.</summary>
public sealed class ZorazavMapTile(Vector2 point, List<ZorazavMapTile> allTiles)
{
    private static readonly (Vector2 Way, char Sign)[] nearList = [(new(0, -0.5f), 'd'), (new(-0.5f, 0), 'l'), (new(0, 0.5f), 'u'), (new(0.5f, 0), 'r')];

    public Vector2 point { get; } = point;

    /// <summary>The sides on which there are others: of d, l, u and r.</summary>
    public string type { get; private set; } = "";

    /// <summary>It belongs to a run.</summary>
    public bool isInContinous { get; set; }

    public void UpdateState() => type = string.Concat(nearList.Where(side => At(side.Way) is not null).Select(side => side.Sign));

    public ZorazavMapTile? At(Vector2 way) => allTiles.Find(tile => Vector2.DistanceSquared(tile.point, point + way) < 1e-10f);
}

/// <summary>A straight run of such tiles, which is drawn in longer pieces.</summary>
public sealed class ZorazavMapTileLine(bool isHorinzontal)
{
    private const int Longest = 4;

    public bool isHorinzontal { get; } = isHorinzontal;

    public List<ZorazavMapTile> tiles { get; } = [];

    /// <summary>Cuts it into pieces of one to four tiles, as chance has it.</summary>
    /// <param name="place">Makes a piece: where, its type, its length.</param>
    public void DivideByMultipleTiles(Dice dice, Action<Vector2, string, int> place)
    {
        var left = new List<ZorazavMapTile>(tiles);
        while (left.Count > 0)
        {
            var piece = left[^Math.Min(left.Count, dice.Range(1, Longest + 1))..];
            left.RemoveRange(left.Count - piece.Count, piece.Count);
            foreach (var tile in piece) tile.isInContinous = true;
            place(piece.Aggregate(Vector2.Zero, (sum, tile) => sum + tile.point) / piece.Count, piece[0].type, piece.Count);
        }
    }
}

/// <summary>Draws the walls round the corridors below it, while a level is made. What it draws is saved with the level.</summary>
public sealed class ZorazavMap : QuibMono
{
    private const float Grid = ZorazavPath.gridSize;
    private const int SingleOrder = 9;
    private const int RunOrder = 10;
    private const int PieceOrder = 11;

    private static readonly Vector2[] Diagonals = [new(-Grid, -Grid), new(Grid, -Grid), new(Grid, Grid), new(-Grid, Grid)];
    private static readonly Vector2[] Sides = [new(0, -Grid), new(Grid, 0), new(0, Grid), new(-Grid, 0)];

    /// <summary>Lies on each point of a corridor.</summary>
    public SceneObject? template;

    /// <summary>Each piece of the walls.</summary>
    public PrMapTileSkin? template4;

    public Transform? templateParent;
    public List<SceneObject> nearPathFillObjects = [];

    public ZorazavPath[] paths { get; private set; } = [];
    public List<Vector2> allPointInPathList { get; private set; } = [];
    public List<ZorazavMapTileLine> continuousLine { get; private set; } = [];
    public List<ZorazavMapTile> allTiles { get; private set; } = [];

    public void ClearOutline()
    {
        foreach (var piece in nearPathFillObjects)
            if (piece != null) piece.Destroy();
        nearPathFillObjects.Clear();
    }

    public void UpdateView()
    {
        paths = Object.GetAllBelow<ZorazavPath>();
        foreach (var path in paths) path.UpdateView();
    }

    public void GenerateOutline()
    {
        ClearOutline();
        UpdateView();
        allPointInPathList = [.. paths.Where(path => path.pathPoints.Count >= 2).SelectMany(PointsOf).Distinct()];
        foreach (var point in allPointInPathList) Put(template!, point);

        // Two rings round the corridors: the nearer one is where walls begin.
        var taken = allPointInPathList.ToHashSet();
        var inner = Ring(1);
        var rings = inner.Concat(Ring(2)).ToHashSet();
        FindTiles(inner, rings);
        FindRuns();
        foreach (var line in continuousLine)
            line.DivideByMultipleTiles(World.Dice, (point, type, length) => Put(template4!.Object, point, length > 1 ? RunOrder : PieceOrder)
                .UpdateSkin(type, 1, length));
        foreach (var tile in allTiles.Where(tile => !tile.isInContinous))
            Put(template4!.Object, tile.point, tile.type is "du" or "lr" ? null : SingleOrder).UpdateSkin(tile.type, 1, 1);
        AddThinWalls(inner);

        List<Vector2> Ring(int steps)
        {
            var ring = allPointInPathList.SelectMany(point => Around(point, steps)).Distinct().Where(point => !taken.Contains(point)).OrderBy(point => point.X)
                .ThenBy(point => point.Y).ToList();
            taken.UnionWith(ring);
            return ring;
        }
    }

    private static IEnumerable<Vector2> PointsOf(ZorazavPath path)
    {
        var first = path.pathPoints[0];
        var last = path.pathPoints[^1];
        var step = path.isXSame ? new Vector2(0, Grid) : new(Grid, 0);
        for (var point = first; point.X <= last.X && point.Y <= last.Y; point += step) yield return point;
    }

    private static IEnumerable<Vector2> Around(Vector2 point, int steps)
    {
        for (var x = -steps; x <= steps; x++)
            for (var y = -steps; y <= steps; y++)
                if (Math.Max(Math.Abs(x), Math.Abs(y)) == steps) yield return point + new Vector2(x, y) * Grid;
    }

    /// <summary>A tile is wherever all four corners lie on the rings.</summary>
    private void FindTiles(List<Vector2> inner, HashSet<Vector2> rings)
    {
        allTiles = [];
        var centers = inner.SelectMany(point => Diagonals.Select(way => (point, Other: point + way)))
            .Where(pair => rings.Contains(pair.Other) && rings.Contains(new(pair.Other.X, pair.point.Y)) && rings.Contains(new(pair.point.X, pair.Other.Y)))
            .Select(pair => (pair.point + pair.Other) / 2).Distinct();
        foreach (var center in centers) allTiles.Add(new(center, allTiles));
        foreach (var tile in allTiles) tile.UpdateState();
    }

    private void FindRuns()
    {
        continuousLine = [];
        var seen = new HashSet<ZorazavMapTile>();
        foreach (var tile in allTiles)
        {
            if (tile.type is not ("lr" or "du") || seen.Contains(tile)) continue;
            var line = new ZorazavMapTileLine(tile.type == "lr");
            var way = line.isHorinzontal ? new Vector2(Grid, 0) : new(0, Grid);
            Walk(tile, way);
            Walk(tile.At(-way), -way);
            if (line.tiles.Count > 1) continuousLine.Add(line);

            void Walk(ZorazavMapTile? next, Vector2 step)
            {
                for (; next is not null && next.type == tile.type && seen.Add(next); next = next.At(step)) line.tiles.Add(next);
            }
        }
    }

    /// <summary>Where two corridors lie side by side there is no room for a tile.</summary>
    private void AddThinWalls(List<Vector2> inner)
    {
        var ring = inner.ToHashSet();
        var done = new HashSet<Vector2>();
        foreach (var point in inner)
            foreach (var way in Sides)
            {
                var middle = point + way / 2;
                var aside = way.X == 0 ? new Vector2(Grid / 2, 0) : new(0, Grid / 2);
                if (!ring.Contains(point + way) || allTiles.Exists(tile => tile.point == middle + aside || tile.point == middle - aside) || !done.Add(middle))
                    continue;
                Put(template4!.Object, middle, null).UpdateSkin(way.X == 0 ? "lr" : "du", PrMapTileSkin.Thin, 1);
            }
    }

    private PrMapTileSkin Put(SceneObject piece, Vector2 point, int? order)
    {
        var skin = Put(piece, point).Get<PrMapTileSkin>()!;
        if (order is { } number) skin.render!.Order = number;
        return skin;
    }

    private SceneObject Put(SceneObject piece, Vector2 point)
    {
        var made = World.Instantiate(piece, new Vector3(point, 0), null, templateParent);
        made.SetActive(true);
        nearPathFillObjects.Add(made);
        return made;
    }
}

/// <summary>Shows the picture of a piece of wall.</summary>
public sealed class PrMapTileSkin : QuibMono
{
    public const float Thin = 0.2f;

    public SpriteRenderer? render;

    /// <summary>What was asked for last.</summary>
    public string str = "";

    public void UpdateSkin(string type, float height, int width)
    {
        str = $"{type}{(height == Thin ? "01" : "")}{(width == 1 ? "" : width)}";
        render!.Sprite = Root.Any<PrMapTileSkinMgr>()!.GetSkinByType(str);
    }
}

/// <summary>The pictures of all pieces. Those whose names begin alike, up to a _, stand in for each other.</summary>
public sealed class PrMapTileSkinMgr : QuibMonoSingleton<PrMapTileSkinMgr>
{
    public List<Sprite> skins = [];

    private ILookup<string, Sprite>? dict;

    public void Init() => dict = skins.ToLookup(static picture => picture.Name.Split('_')[0]);

    public Sprite? GetSkinByType(string type)
    {
        if (dict is null) Init();
        Sprite[] known = [.. dict![type]];
        if (known.Length > 0) return World.Dice.Pick(known);
        Log.Error($"no such type : {type}");
        return null;
    }
}
