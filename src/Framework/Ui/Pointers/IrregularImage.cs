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

    public bool IsPointInPolygon(Vector2 pt, IReadOnlyList<Vector2> pts) => Maths.IsInside(pt, pts);

    protected override void OnStart()
    {
        polygon = Object.Get<PolygonCollider2D>();
        if (Object.GetAbove<CanvasScaler>(true) is { } scaler) invScale = 1 / scaler.ReferencePixelsPerUnit;
    }
}
