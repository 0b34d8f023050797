namespace Zuz.UI;

/// <summary>A picture that is only touched inside the outline of the collider on its object.</summary>
public class IrregularImage : Image, IPointerFilter
{
    [NotStored]
    public PolygonCollider2D? polygon;

    /// <summary>Units of the outline in one of the canvas.</summary>
    [NotStored]
    public float invScale = 1;

    public bool Accepts(Vector2 screenPoint, Camera? camera) => IsRaycastLocationValid(screenPoint, camera);

    public bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera)
    {
        if (polygon == null || Rectangle.ScreenToLocal(screenPoint, eventCamera) is not { } local) return false;
        return IsPointInPolygon(local * invScale, polygon.Points);
    }

    /// <summary>Whether a line from the point to the right crosses the outline an odd number of times.</summary>
    public bool IsPointInPolygon(Vector2 pt, IReadOnlyList<Vector2> pts)
    {
        var isInside = false;
        for (var i = 0; i < pts.Count; i++)
        {
            var a = pts[i];
            var b = pts[(i + 1) % pts.Count];
            if (a.Y == b.Y || pt.Y < MathF.Min(a.Y, b.Y) || pt.Y >= MathF.Max(a.Y, b.Y)) continue;
            if (pt.X < a.X + (pt.Y - a.Y) * (b.X - a.X) / (b.Y - a.Y)) isInside = !isInside;
        }

        return isInside;
    }

    protected override void OnStart()
    {
        polygon = Object.Get<PolygonCollider2D>();
        if (Object.GetAbove<CanvasScaler>(true) is { } scaler) invScale = 1 / scaler.ReferencePixelsPerUnit;
    }
}
