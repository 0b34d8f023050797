namespace Zuz.UI;

/// <summary>Tells scripts where the finger is on the screen while it drags.</summary>
public class Drag : Component, IBeginDrag, IDrag, IEndDrag, IDrop
{
    public delegate void OnBeginDragCall(Vector2 vtPos);
    public delegate void OnDragCall(Vector2 vtPos);
    public delegate void OnEndDragCall(Vector2 vtPos);
    public delegate void OnDropCall(Vector2 vtPos);

    public OnBeginDragCall? onBeginDrag;
    public OnDragCall? onDrag;
    public OnEndDragCall? onEndDrag;
    public OnDropCall? onDrop;

    public void OnBeginDrag(PointerEvent pointer) => onBeginDrag?.Invoke(pointer.Position);

    public void OnDrag(PointerEvent pointer) => onDrag?.Invoke(pointer.Position);

    public void OnEndDrag(PointerEvent pointer) => onEndDrag?.Invoke(pointer.Position);

    public void OnDrop(PointerEvent pointer) => onDrop?.Invoke(pointer.Position);
}
