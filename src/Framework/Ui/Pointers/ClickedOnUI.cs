namespace Zuz.UI;

/// <summary>Cannot be seen, and tells where on it a click was.</summary>
public class ClickedOnUI : TouchArea, IPointerClick
{
    public delegate void OnMouseClickEventHandler(Vector2 mousePos);

    public OnMouseClickEventHandler? onMouseClick;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (onMouseClick is not null && Rectangle.ScreenToLocal(pointer.Position, pointer.PressCamera) is { } place) onMouseClick(place);
    }
}
