/*
 * Keeps the outline of a field's standing grass as closed polygons and turns it into edge
 * colliders and tufts. InitShape lays down a rectangle; CaculatePolygons subtracts a circle with
 * Clipper and raises isCut. ShowOutline, called from the field's OnUpdate, then renews walls and
 * tufts. GrassInitDigHole passes the places marked by GrassHoleConfig to InitHoleData, which cuts
 * them and also queues them for the mask. Polygon points are whole units, with the field's middle
 * at zero.
 */
using System.Collections;
using Clipper2Lib;

namespace RediziVovi;

// The outline of what still stands. Its sides are walls, and tufts grow on them.
public sealed partial class GrassEntity
{
    private const float TuftDistance = 40, Plain = 1, Crumb = 60;
    /// <summary>
    /// The order of a tuft at the lower border; it drops by one for each 20 units upwards. In a
    /// field 600 high a tuft at the very top gets 370.
    /// </summary>
    private const int TuftOrder = 400;

    /// <summary>
    /// Entry i carries path i of _shapeData. The list grows but does not shrink: walls left over
    /// are switched off and used again later.
    /// </summary>
    private readonly List<EdgeCollider2D> _EdgeCollider2DPool = [];
    /// <summary>
    /// Keyed by the exact corner. This works because corners are whole numbers, so one that a cut
    /// leaves alone compares equal the next time.
    /// </summary>
    private readonly Dictionary<Vector2, SceneObject> _grassPosDic = [];
    private readonly HashSet<Vector2> corners = [];
    private readonly List<Vector2> kept = [];
    private Paths64 _shapeData = [];
    private bool isCut;

    /// <summary>How many walls there are.</summary>
    public int OutlineCount => _shapeData.Count;

    /// <summary>
    /// Replaces whatever _shapeData holds, so it has to run before the first cut.
    /// </summary>
    public void InitShape()
    {
        var half = Size / 2;
        _shapeData = [ConvertToIntPointList([new(-half.X, half.Y), half, new(half.X, -half.Y), -half])];
        isCut = true;
    }

    /// <summary>Cuts a circle out of it.</summary>
    public void CaculatePolygons(Vector2 centre, int radius)
    {
        if (GetVectorsByCenter(centre, radius) is not { Count: >= 3 } circle) return;
        var rest = new Paths64();
        var clipper = new Clipper64();
        clipper.AddSubject(_shapeData);
        clipper.AddClip(ConvertToIntPointList(circle));
        clipper.Execute(ClipType.Difference, FillRule.EvenOdd, rest);
        // Without what nobody would notice it stays quick, however long one mows.
        _shapeData = Clipper.SimplifyPaths(rest, Plain);
        // Clipper gives holes a negative area, hence Abs: small holes are dropped from the outline
        // just as small islands are.
        _shapeData.RemoveAll(path => Math.Abs(Clipper.Area(path)) < Crumb);
        isCut = true;
    }

    public static List<Vector2> GetVectorsByCenter(Vector2 centre, int radius)
    {
        // A radius of 80 gives 43 points and 40 gives 21. A radius of 5 gives only 2, which is no
        // polygon, and CaculatePolygons then cuts nothing.
        var count = (int)(radius / GrassGloabelSetting.DIG_RADIUS * 1.2f * GrassGloabelSetting.DIG_SEGMENTS);
        var points = new List<Vector2>(count);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / count);
            points.Add(centre + radius * new Vector2((float)cos, (float)sin));
        }

        return points;
    }

    /// <summary>
    /// Clipper64 works on whole numbers. The cast drops the fraction towards zero: 12.7 becomes 12
    /// and -12.7 becomes -12.
    /// </summary>
    public static Path64 ConvertToIntPointList(List<Vector2> points) => [.. points.Select(point => new Point64((long)point.X, (long)point.Y))];

    public static List<Vector2> ConvertToVectorList(Path64 points) => [.. points.Select(point => new Vector2(point.X, point.Y))];

    /// <summary>Nothing when too few are left.</summary>
    public static List<Vector2> FilterSameValue(List<Vector2> points) => points.Distinct().ToList() is { Count: >= 3 } different ? different : [];

    /// <summary>
    /// Both lists belong together by index. A radius of 100 mows a circle of 50. A field 70 away
    /// from the point still passes the first test and queues the circle, but its outline is cut
    /// only if the smaller circle touches it.
    /// </summary>
    public void InitHoleData(List<Vector2> points, List<int> radii)
    {
        foreach (var (i, point) in points.Index())
        {
            if (!CheckPointInRect(point.X, point.Y, radii[i])) continue;
            var place = Transform.ToLocal(new(point, Transform.Position.Z)).AsVector2();
            var radius = radii[i] / 2;
            CirclePixelQueue.Enqueue(new(radius, place));
            if (CheckPointInRect(point.X, point.Y, radius)) CaculatePolygons(place, radius);
        }
    }

    /// <summary>Once a frame, however often it was cut.</summary>
    private void ShowOutline()
    {
        if (!isCut) return;
        isCut = false;
        for (var i = 0; i < _shapeData.Count; i++) SetEdgeColliderData(FilterSameValue(ConvertToVectorList(_shapeData[i])), i);
        for (var i = _shapeData.Count; i < _EdgeCollider2DPool.Count; i++) _EdgeCollider2DPool[i].Object.SetActive(false);
        CreateGrass();
    }

    private void SetEdgeColliderData(List<Vector2> points, int index)
    {
        while (_EdgeCollider2DPool.Count <= index)
        {
            // The first wall sits on ColliderRoot's own object; later ones get objects of their
            // own.
            var place = _EdgeCollider2DPool.Count == 0 ? ColliderRoot.Object : World.Create($"newCollider_{_EdgeCollider2DPool.Count}", ColliderRoot);
            place.Layer = World.Layers.Find(GrassGloabelSetting.OBSTACLE_LAYER);
            var made = place.Add<EdgeCollider2D>();
            made.Surface = new(0) { FrictionMixing = Mixing.Least };
            _EdgeCollider2DPool.Add(made);
        }

        var edge = _EdgeCollider2DPool[index];
        edge.Object.SetActive(points.Count > 0);
        if (points.Count == 0) return;
        // Repeating the first point closes the ring, so four corners become five points. Empty
        // lists have left above, so there is a first point.
        points.Add(points[0]);
        edge.Radius = EdgeRadius;
        // An outline that the cut did not change keeps its points and is not assigned again.
        if (!edge.Points.SequenceEqual(points)) edge.Points = points;
    }

    /// <summary>Tufts stay where they are as long as there is a corner below them; new ones keep away from them.</summary>
    private void CreateGrass()
    {
        corners.Clear();
        kept.Clear();
        foreach (var path in _shapeData)
            foreach (var corner in path) corners.Add(new(corner.X, corner.Y));
        foreach (var (place, tuft) in _grassPosDic)
            if (corners.Contains(place)) kept.Add(place);
            else GrassObjectPool.Me.SetObj(GrassPrefab.Name, tuft);
        // Places are removed only after the walk over the dictionary, and from a copy, because
        // Except reads the keys lazily while Remove changes them.
        if (kept.Count < _grassPosDic.Count)
            foreach (var place in _grassPosDic.Keys.Except(kept).ToArray()) _grassPosDic.Remove(place);
        foreach (var corner in corners)
        {
            // The left and right borders get no tufts: with a Size.X of 400, corners from 199
            // outwards are passed over.
            if (MathF.Abs(corner.X) >= Size.X / 2 - 1 || IsTaken(corner)) continue;
            if (GrassObjectPool.Me.GetObj(GrassPrefab.Name) is not { } tuft) return;
            kept.Add(corner);
            _grassPosDic[corner] = tuft;
            tuft.SetActive(true);
            // Over the field, below all that stands on it; lower ones in front.
            tuft.Get<SpriteRenderer>()!.Order = TuftOrder - (int)((corner.Y + Size.Y / 2) / 20);
            tuft.Transform.SetParent(ColliderRoot, false);
            tuft.Transform.LocalPosition = new(corner, corner.Y * 0.5f);
            tuft.Transform.LocalScale = new(GrassGloabelSetting.GRASS_SCALE, GrassGloabelSetting.GRASS_SCALE, 1);
        }
    }

    /// <summary>
    /// By now kept holds the old tufts and those set earlier in the same pass, so of two close
    /// corners the one that comes first wins. A distance of exactly 40 still counts as taken.
    /// </summary>
    private bool IsTaken(Vector2 place)
    {
        foreach (var other in kept)
            if (Vector2.DistanceSquared(other, place) <= TuftDistance * TuftDistance) return true;
        return false;
    }
}

/// <summary>In the middle of a place that is mown from the start.</summary>
public sealed class GrassHoleConfig : Component
{
    /// <summary>Of a circle twice as large as what is mown.</summary>
    public int Radius = 100;
}

/// <summary>Above fields and holes: mows what is mown from the start, a field each frame.</summary>
public sealed class GrassInitDigHole : Component
{
    protected override void OnStart() => StartRoutine(Dig());

    private IEnumerator Dig()
    {
        var points = new List<Vector2>();
        var radii = new List<int>();
        foreach (var hole in Object.GetAllBelow<GrassHoleConfig>())
        {
            points.Add(hole.Transform.Position.AsVector2());
            radii.Add(hole.Radius);
            hole.Object.SetActive(false);
        }

        yield return Wait.EndOfFrame;
        // Every field is given all the holes and picks out those that touch it.
        foreach (var field in Object.GetAllBelow<GrassEntity>().OrderBy(field => field.Transform.Position.X))
        {
            field.InitHoleData(points, radii);
            yield return Wait.EndOfFrame;
        }
    }
}
