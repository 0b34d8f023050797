namespace Quib;

// Each event has two functions that others may hang on it: one hears the event, the one with a 2 finds it in a field.

/// <summary>Hands on that its object is pressed, let go and clicked.</summary>
public sealed class QuibFunc_PointerClick : Component, IPointerDown, IPointerUp, IPointerClick
{
    public PointerEvent? eventData;
    public Action<PointerEvent>? onPointerDown, onPointerUp, onPointerClick;
    public Action? onPointerDown2, onPointerUp2, onPointerClick2;

    public void OnPointerDown(PointerEvent pointer) => Relays.Tell(onPointerDown, ref onPointerDown2, pointer, ref eventData);

    public void OnPointerUp(PointerEvent pointer) => Relays.Tell(onPointerUp, ref onPointerUp2, pointer, ref eventData);

    public void OnPointerClick(PointerEvent pointer) => Relays.Tell(onPointerClick, ref onPointerClick2, pointer, ref eventData);
}

/// <summary>Hands on that its object is dragged.</summary>
public sealed class QuibFunc_Drag : Component, IBeginDrag, IDrag, IEndDrag
{
    public PointerEvent? eventData;
    public Action<PointerEvent>? onDrag, onBeginDrag, onEndDrag;
    public Action? onDrag2, onBeginDrag2, onEndDrag2;

    public void OnBeginDrag(PointerEvent pointer) => Relays.Tell(onBeginDrag, ref onBeginDrag2, pointer, ref eventData);

    public void OnDrag(PointerEvent pointer) => Relays.Tell(onDrag, ref onDrag2, pointer, ref eventData);

    public void OnEndDrag(PointerEvent pointer) => Relays.Tell(onEndDrag, ref onEndDrag2, pointer, ref eventData);
}

/// <summary>Hands on that a pointer comes over its object and leaves it.</summary>
public sealed class QuibFunc_PointerMove : Component, IPointerEnter, IPointerExit
{
    public PointerEvent? eventData;
    public Action<PointerEvent>? onPointerEnter, onPointerExit;
    public Action? onPointerEnter2, onPointerExit2;

    public void OnPointerEnter(PointerEvent pointer) => Relays.Tell(onPointerEnter, ref onPointerEnter2, pointer, ref eventData);

    public void OnPointerExit(PointerEvent pointer) => Relays.Tell(onPointerExit, ref onPointerExit2, pointer, ref eventData);
}

internal static class Relays
{
    /// <param name="plain">By reference: the other function may still change it.</param>
    /// <param name="last">Only changes when the plain function is about to read it.</param>
    public static void Tell<T>(Action<T>? typed, ref Action? plain, T value, ref T? last)
    {
        typed?.Invoke(value);
        if (plain is null) return;
        last = value;
        plain();
    }
}
