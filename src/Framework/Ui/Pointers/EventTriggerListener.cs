namespace Zuz.UI;

/// <summary>Hands what a pointer does to an object on to scripts.</summary>
public class EventTriggerListener
    : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IUpdateSelected, ISelect
{
    public delegate void VoidDelegate(SceneObject go);

    public event VoidDelegate? onClick;
    public event VoidDelegate? onDown;
    public event VoidDelegate? onEnter;
    public event VoidDelegate? onExit;
    public event VoidDelegate? onUp;
    public event VoidDelegate? onSelect;
    public event VoidDelegate? onUpdateSelect;

    /// <summary>The listener of an object, added if it has none.</summary>
    public static EventTriggerListener Get(SceneObject go) => go.GetOrAdd<EventTriggerListener>();

    public void OnPointerEnter(PointerEvent pointer) => onEnter?.Invoke(Object);

    public void OnPointerExit(PointerEvent pointer) => onExit?.Invoke(Object);

    public void OnPointerDown(PointerEvent pointer) => onDown?.Invoke(Object);

    public void OnPointerUp(PointerEvent pointer) => onUp?.Invoke(Object);

    public void OnPointerClick(PointerEvent pointer) => onClick?.Invoke(Object);

    public void OnUpdateSelected() => onUpdateSelect?.Invoke(Object);

    public void OnSelect() => onSelect?.Invoke(Object);
}
