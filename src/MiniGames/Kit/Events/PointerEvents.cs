namespace Kit;

/// <summary>Tells a template's lists, and by name the whole game, what a pointer does on its object.</summary>
public abstract class PointerEvents : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IMove
{
    public EventList PointerEnter = new(), PointerExit = new(), PointerDown = new(), PointerUp = new();
    public EventList PointerClick = new(), PointerClickDouble = new(), PointerMove = new();

    /// <summary>Raised at each click; empty for none.</summary>
    public string eventName = "";

    public void OnPointerEnter(PointerEvent pointer) => PointerEnter.Raise();

    public void OnPointerExit(PointerEvent pointer) => PointerExit.Raise();

    public virtual void OnPointerDown(PointerEvent pointer) => PointerDown.Raise();

    public void OnPointerUp(PointerEvent pointer) => PointerUp.Raise();

    public void OnMove(Vector2 way) => PointerMove.Raise();

    public void OnPointerClick(PointerEvent pointer)
    {
        PointerClick.Raise();
        if (!string.IsNullOrEmpty(eventName)) NamedHub.EmitEvent(eventName);
        if (pointer.ClickCount == 2) PointerClickDouble.Raise();
    }
}
