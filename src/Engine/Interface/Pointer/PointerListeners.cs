namespace Engine;

public enum PointerEventKind
{
    Enter,
    Exit,
    Down,
    Up,
    Click,
    BeginDrag,
    Drag,
    EndDrag,
    Drop,
    Scroll,
}

/// <summary>Lets code listen to the pointer without a class of its own. Events that nobody listens to go on to what is above.</summary>
public sealed class PointerListeners : Component,
    IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag, IDrop, IScroll
{
    /// <summary>One list for each <see cref="PointerEventKind"/> that was asked for.</summary>
    public List<Entry> Entries = [];

    [Stored]
    public sealed class Entry
    {
        public PointerEventKind Kind;
        public EventList<PointerEvent> Raised = new();
    }

    /// <summary>The list of an event, made when first asked for.</summary>
    public EventList<PointerEvent> On(PointerEventKind kind)
    {
        if (Find(kind) is { } known) return known.Raised;
        Entries.Add(new() { Kind = kind });
        return Entries[^1].Raised;
    }

    /// <summary>Whether anybody wants events of an interface. Something can be dragged if any part of a drag is listened to.</summary>
    internal bool Hears(Type handler) =>
        handler == typeof(IDrag)
            ? IsHeard(PointerEventKind.BeginDrag) || IsHeard(PointerEventKind.Drag) || IsHeard(PointerEventKind.EndDrag)
            : IsHeard(KindOf(handler));

    void IPointerEnter.OnPointerEnter(PointerEvent pointer) => Raise(PointerEventKind.Enter, pointer);
    void IPointerExit.OnPointerExit(PointerEvent pointer) => Raise(PointerEventKind.Exit, pointer);
    void IPointerDown.OnPointerDown(PointerEvent pointer) => Raise(PointerEventKind.Down, pointer);
    void IPointerUp.OnPointerUp(PointerEvent pointer) => Raise(PointerEventKind.Up, pointer);
    void IPointerClick.OnPointerClick(PointerEvent pointer) => Raise(PointerEventKind.Click, pointer);
    void IBeginDrag.OnBeginDrag(PointerEvent pointer) => Raise(PointerEventKind.BeginDrag, pointer);
    void IDrag.OnDrag(PointerEvent pointer) => Raise(PointerEventKind.Drag, pointer);
    void IEndDrag.OnEndDrag(PointerEvent pointer) => Raise(PointerEventKind.EndDrag, pointer);
    void IDrop.OnDrop(PointerEvent pointer) => Raise(PointerEventKind.Drop, pointer);
    void IScroll.OnScroll(PointerEvent pointer) => Raise(PointerEventKind.Scroll, pointer);

    private static PointerEventKind KindOf(Type handler) =>
        handler == typeof(IPointerEnter) ? PointerEventKind.Enter
        : handler == typeof(IPointerExit) ? PointerEventKind.Exit
        : handler == typeof(IPointerDown) ? PointerEventKind.Down
        : handler == typeof(IPointerUp) ? PointerEventKind.Up
        : handler == typeof(IPointerClick) ? PointerEventKind.Click
        : handler == typeof(IBeginDrag) ? PointerEventKind.BeginDrag
        : handler == typeof(IEndDrag) ? PointerEventKind.EndDrag
        : handler == typeof(IDrop) ? PointerEventKind.Drop
        : PointerEventKind.Scroll;

    private bool IsHeard(PointerEventKind kind) => Find(kind) is { Raised.Count: > 0 };

    private Entry? Find(PointerEventKind kind)
    {
        foreach (var entry in Entries)
            if (entry.Kind == kind) return entry;
        return null;
    }

    private void Raise(PointerEventKind kind, PointerEvent pointer) => Find(kind)?.Raised.Raise(pointer);
}
