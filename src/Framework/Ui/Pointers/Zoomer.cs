namespace Zuz.UI;

/// <summary>Tells of the mouse wheel, and where on its rectangle the mouse is.</summary>
public class Zoomer : Component
{
    public delegate void OnZoomEventHandler(Vector2 center, double delta);

    public OnZoomEventHandler? onZoom;

    protected override void OnUpdate()
    {
        var turned = World.Input.Wheel.Y;
        if (turned == 0 || onZoom is null) return;
        var place = Transform is Rectangle rectangle ? rectangle.ScreenToLocal(World.Input.Position, rectangle.PointerCamera) : null;
        onZoom(place ?? default, turned);
    }
}
