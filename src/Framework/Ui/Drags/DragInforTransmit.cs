namespace Zuz.UI;

/// <summary>Hands the pointer on while it drags. A press counts as a step of a drag, a release as its end.</summary>
public class DragInforTransmit : Component, IBeginDrag, IDrag, IEndDrag, IPointerDown, IPointerUp
{
    [Stored]
    public class DragEvent : EventList<PointerEvent>;

    public DragEvent m_OnBeginDrag = new();
    public DragEvent m_OnDrag = new();
    public DragEvent m_OnEndDrag = new();

    public DragEvent onBeginDrag { get => m_OnBeginDrag; set => m_OnBeginDrag = value; }
    public DragEvent onDrag { get => m_OnDrag; set => m_OnDrag = value; }
    public DragEvent onEndDrag { get => m_OnEndDrag; set => m_OnEndDrag = value; }

    public void OnBeginDrag(PointerEvent pointer) => m_OnBeginDrag.Raise(pointer);

    public void OnDrag(PointerEvent pointer) => m_OnDrag.Raise(pointer);

    public void OnEndDrag(PointerEvent pointer) => m_OnEndDrag.Raise(pointer);

    public void OnPointerDown(PointerEvent pointer) => m_OnDrag.Raise(pointer);

    public void OnPointerUp(PointerEvent pointer) => m_OnEndDrag.Raise(pointer);
}
