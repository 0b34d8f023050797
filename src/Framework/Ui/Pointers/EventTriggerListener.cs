/*
 * Pointer and selection callbacks each pass their own event to Tell, which hands this component's
 * object to the listeners. The PointerEvent goes no further, so scripts learn which object was
 * meant, but not where or by which finger.
 */
namespace Zuz.UI;

/// <summary>Hands what a pointer does to an object on to scripts.</summary>
public class EventTriggerListener
    : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IUpdateSelected, ISelect
{
    public delegate void VoidDelegate(SceneObject go);

    /// <summary>
    /// As events, these only take += and -= from outside; no script can replace another's handlers.
    /// </summary>
    public event VoidDelegate? onClick;
    public event VoidDelegate? onDown;
    public event VoidDelegate? onEnter;
    public event VoidDelegate? onExit;
    public event VoidDelegate? onUp;
    public event VoidDelegate? onSelect;
    public event VoidDelegate? onUpdateSelect;

    /// <summary>The listener of an object, added if it has none.</summary>
    public static EventTriggerListener Get(SceneObject go) => go.GetOrAdd<EventTriggerListener>();

    public void OnPointerEnter(PointerEvent pointer) => Tell(onEnter);

    public void OnPointerExit(PointerEvent pointer) => Tell(onExit);

    public void OnPointerDown(PointerEvent pointer) => Tell(onDown);

    public void OnPointerUp(PointerEvent pointer) => Tell(onUp);

    public void OnPointerClick(PointerEvent pointer) => Tell(onClick);

    public void OnUpdateSelected() => Tell(onUpdateSelect);

    public void OnSelect() => Tell(onSelect);

    /// <summary>
    /// The object travels as an argument because the static lambda can capture nothing, which
    /// spares a closure per call.
    /// </summary>
    private void Tell(VoidDelegate? listeners) => listeners.Tell(Object, static (listener, go) => listener(go));
}
