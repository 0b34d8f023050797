namespace Kesh.DaziZidaz;

/// <summary>A line that a finger draws, and that then falls like any other thing.</summary>
public class LineA_DaziZidaz : Component
{
    public LineRenderer lineRenderer = null!;
    public PolygonCollider2D edgeCollider = null!;
    public Body2D rigidBody = null!;

    [Stored] private Stroke stroke = new();

    public float pointsMinDistance = 0.1f;
    public float pointsMaxDistance = 0.3f;
    public float circleColliderRadius;

    /// <summary>How long it can become.</summary>
    public float ink = float.PositiveInfinity;

    public List<Vector2> points => stroke.Points;

    public int pointCount => points.Count;

    public float Length => stroke.Length;

    /// <summary>1 to 0.</summary>
    public float InkLeft => stroke.InkLeft;

    /// <summary>Adds a point of the world, unless it lies too near to the last one or too far.</summary>
    public void AddPoint(Vector2 newPoint)
    {
        stroke.LeastStep = pointsMinDistance;
        stroke.MostStep = pointsMaxDistance;
        stroke.Ink = ink;
        if (stroke.Add(newPoint)) lineRenderer.Points.Add(Place(points[^1]));
    }

    /// <summary>Takes the trembling out of it.</summary>
    public void Smooth()
    {
        Strokes.Smooth(points);
        for (var i = 0; i < points.Count; i++) lineRenderer.Points[i] = Place(points[i]);
    }

    public Vector2 GetLastPoint() => points[^1];

    /// <summary>The point beside the first one, half the line's width away.</summary>
    public Vector2 Cross(Vector2 v2, Vector2 v1)
    {
        var ahead = Vector2.Normalize(v2 - v1);
        return v1 + new Vector2(ahead.Y, -ahead.X) * (lineRenderer.Look.StartWidth * 0.5f);
    }

    /// <summary>The outline: along one side to the last point, and back along the other.</summary>
    public void GetLineCollider()
    {
        var count = points.Count;
        var outline = new Vector2[count * 2];
        for (var i = 0; i < count - 1; i++)
        {
            outline[i] = Cross(points[i + 1], points[i]);
            outline[count + i] = Cross(points[count - 2 - i], points[count - 1 - i]);
        }

        outline[count - 1] = points[^1];
        outline[^1] = points[0];
        if (Strokes.CrossesItself(outline)) Strokes.MakeSolid(Object, lineRenderer.Look.StartWidth);
        else edgeCollider.Points = [.. outline.Select(Flat)];
    }

    public void UsePhysics(bool usePhysics)
    {
        if (usePhysics) GetLineCollider();
        rigidBody.Kind = usePhysics ? BodyKind.Dynamic : BodyKind.Kinematic;
    }

    public void SetLineColor(Gradient colorGradient) => lineRenderer.Look.Colors = colorGradient;

    public void SetPointsMinDistance(float distance) => pointsMinDistance = distance;

    public void SetLineWidth(float width)
    {
        lineRenderer.Look.Width = width;
        circleColliderRadius = width * 0.5f;
    }

    /// <summary>Whether a disc meets anything on its way, however far that is.</summary>
    public static bool CircleCast(Vector2 pos, float width, Vector2 orgin, float distance, int layer)
    {
        Log.Info($"pos{pos} width{width} orgin{orgin} distance{distance} layer{layer}");
        var hit = World.Current.Physics2D.Sweep(Probe.Ball(width), new(pos, 0), new(orgin, 0), mask: -1);
        Log.Info(hit is { } met ? $"hit{met.Collider}" : "falsefalsefalsefalsefalsefalse");
        return hit is not null;
    }

    private Vector3 Place(Vector2 point) => lineRenderer.IsInWorld ? new(point, 0) : Transform.ToLocal(new(point, 0));

    private Vector2 Flat(Vector2 point)
    {
        var place = Transform.ToLocal(new(point, 0));
        return new(place.X, place.Y);
    }
}
