/*
 * Hands each drag on this component to the delegates kept in three static properties and works out
 * nothing itself. A setter replaces the whole delegate, so listeners join with += and leave with
 * -=, or they push out those who came before.
 */
namespace RocketRound.View;

/// <summary>The part of the screen on which one aims. Others hear of each drag here.</summary>
public sealed class TouchInput : Component, IBeginDrag, IDrag, IEndDrag
{
    private static readonly PerGame<Action<PointerEvent>?> Begin = new(), Moved = new(), End = new();

    public static Action<PointerEvent>? BeginDragEvt
    {
        get => Begin.Value;
        set => Begin.Value = value;
    }

    public static Action<PointerEvent>? DragEvt
    {
        get => Moved.Value;
        set => Moved.Value = value;
    }

    public static Action<PointerEvent>? EndDragEvt
    {
        get => End.Value;
        set => End.Value = value;
    }

    public void OnBeginDrag(PointerEvent pointer) => BeginDragEvt.Tell(pointer);

    public void OnDrag(PointerEvent pointer) => DragEvt.Tell(pointer);

    public void OnEndDrag(PointerEvent pointer) => EndDragEvt.Tell(pointer);
}
