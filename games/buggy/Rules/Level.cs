/*
 * Places the runners on a course and measures how far along the road one of them is. InitPlayer
 * runs when all is loaded; the Start event later sorts the pieces and adds up their length.
 * Distances rest on that order, so before it there are none. Lengths are straight lines between
 * the positions of pieces, not the curve of the road. Apart from this, Road shifts the parts of
 * road models slightly.
 */
namespace PartsRace;

/// <summary>A course: where both start, and the pieces of its road.</summary>
public sealed class Level : BaseEntity
{
    /// <summary>The first piece is the one nearest to it.</summary>
    public Transform startTran = null!;

    /// <summary>Somebody races the player.</summary>
    [Stored] private bool isAiLevel = true;

    public Vector3 playPos;
    public Vector3 aiPos;

    /// <summary>
    /// In driving order; empty until OnStartGame.
    /// </summary>
    private readonly List<Transform> sortTerrainList = [];

    public bool IsAiLevel
    {
        get => isAiLevel;
        set => isAiLevel = value;
    }

    /// <summary>
    /// From the first piece to the last; the way from the start to the first is left out.
    /// </summary>
    [field: NotStored] public float TotalDistance { get; private set; }

    /// <summary>Puts the pieces of the road into their order, from one to the nearest next.</summary>
    public void OnStartGame()
    {
        // Another Start builds the order anew instead of adding to it.
        sortTerrainList.Clear();
        TotalDistance = 0;
        var left = new List<Transform>();
        foreach (var piece in Transform.Find("Roads")!)
        {
            if (piece.Object.Layer == LayerDefine.LAYER_TERRAIN) left.Add(piece);
            foreach (var wall in piece.Object.GetAllBelow<BoxCollider>(true))
                if (wall.Name is "Left Wall" or "Right Wall") wall.Object.Tag = TagsDefine.TagWall;
        }

        // From a start at 0, pieces at 30, 10 and 20 come out as 10, 20, 30 with a total of 20.
        // This holds only if the next piece is always nearer than any later one.
        for (var current = startTran; left.Count > 0;)
        {
            var next = left.MinBy(piece => Vector3.Distance(piece.Position, current.Position))!;
            if (sortTerrainList.Count > 0) TotalDistance += Vector3.Distance(current.Position, next.Position);
            sortTerrainList.Add(next);
            left.Remove(next);
            current = next;
        }
    }

    /// <summary>Puts the runners on their places.</summary>
    public void InitPlayer()
    {
        var manager = GameManager.Instance!;
        Put(manager.Runner!, playPos);
        if (IsAiLevel) Put(manager.AiRunner!, aiPos);
        else
        {
            // He is loaded for every course, so one without a rival has to get rid of him.
            manager.AiRunner!.DestroyNow();
            manager.AiRunner = null;
        }
    }

    /// <summary>Nothing when it is on no piece of the road.</summary>
    public float? CalculateCurDistance(Transform runner)
    {
        if (GetNearestTerrain(runner) is not { } piece) return null;
        var place = sortTerrainList.IndexOf(piece);
        // The first piece has none before it to measure from.
        if (place == 0) return Vector3.Distance(runner.Position, startTran.Position);
        // With pieces at 10, 20 and 30 and the runner at 27 on the third, this gives 7, and the
        // loop adds 10: 17.
        var way = Vector3.Distance(runner.Position, sortTerrainList[place - 1].Position);
        for (var i = 1; i < place; i++) way += Vector3.Distance(sortTerrainList[i - 1].Position, sortTerrainList[i].Position);
        return way;
    }

    public Transform? GetNearestTerrain(Transform runner)
    {
        if (runner.Get<Walker>() is { IsGrounded: true }
            && World.Physics3D.Ray(runner.Position + runner.Up * 0.2f, -runner.Up, 1.2f, LayerDefine.LAYERMASK_TERRAIN) is { } hit)
        {
            foreach (var piece in sortTerrainList)
                if (hit.Object.Transform == piece || hit.Object.Transform.IsBelow(piece)) return piece;
            return null;
        }

        // In the air, or when the ray hits nothing, the closest piece counts.
        return sortTerrainList.MinBy(piece => Vector3.DistanceSquared(piece.Position, runner.Position));
    }

    protected override void OnCreate() => EventManager.Instance.AddListener(EventDefine.Start, OnStartGame);

    private void Put(SceneObject runner, Vector3 place)
    {
        runner.Transform.SetParent(Transform);
        runner.Transform.Position = place;
        runner.SetActive(true);
    }
}

/// <summary>On models of roads: parts in one plane keep a hair's breadth between them.</summary>
public sealed class Road : Component
{
    private const float Hair = 0.0000002f;

    protected override void OnCreate()
    {
        // Scaled from the world's origin, so parts at different places move by different amounts:
        // about 0.00002 at a distance of 100.
        foreach (var shown in Object.GetAllBelow<MeshRenderer>())
            if (shown.Materials.Exists(static material => material != null && material.Name.Contains("Roads"))) shown.Transform.Position *= 1 + Hair;
    }
}
