namespace Zuz.UI;

/// <summary>Takes items that are dropped on it, if it wants them.</summary>
public class DropZone : Component, IDrop, IPointerEnter, IPointerExit
{
    public delegate bool OnAcceptEventHandler(object? userData);

    public OnAcceptEventHandler? onAccept;

    public void OnDrop(PointerEvent pointer)
    {
        var item = Draggable.ItemOf(pointer);
        if (item == null || onAccept?.Invoke(item.getUserData?.Invoke()) != true) return;
        // Used up by the item, which then goes home.
        if (IsDestroyed || World.IsEnding(Object)) return;
        item.parentToReturnTo = Transform;
        item.siblingIndex = 0;
    }

    /// <summary>For patches, like the next one.</summary>
    public void OnPointerEnter(PointerEvent pointer) { }

    public void OnPointerExit(PointerEvent pointer) { }

    protected override void OnDestroy() => onAccept = null;
}
