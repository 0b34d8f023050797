/// <summary>Moves a panel with the finger, inside its parent.</summary>
public class DragUIController : Component, IOneFinger, IPointerDown, IDrag, IPointerUp
{
    /// <summary>What is moved; by default its own object.</summary>
    public Rectangle? targetObject;

    [NotStored]
    public Rectangle? parentRectTransform;

    [NotStored]
    public Rectangle? targetRectTransform;

    /// <summary>It is being moved.</summary>
    [NotStored]
    public bool isEnter;

    // Where the finger and the panel were when it began.
    private Vector2 Local_Pointer_Position;
    private Vector3 Panel_Local_Position;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (targetRectTransform == null) return;
        if (pointer.Hit.Object == Object && PlaceOf(pointer) is { } place)
        {
            Panel_Local_Position = targetRectTransform.LocalPosition;
            Local_Pointer_Position = place;
            isEnter = true;
        }

        targetRectTransform.SetAsLast();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!isEnter || targetRectTransform == null || PlaceOf(pointer) is not { } place) return;
        targetRectTransform.LocalPosition = Panel_Local_Position + new Vector3(place - Local_Pointer_Position, 0);
    }

    public void OnPointerUp(PointerEvent pointer) => isEnter = false;

    protected override void OnStart()
    {
        if (targetObject == null) targetObject = Transform as Rectangle;
        targetRectTransform = targetObject;
        parentRectTransform = targetObject == null ? null : targetObject.Parent as Rectangle;
    }

    protected override void OnDisable() => isEnter = false;

    private Vector2? PlaceOf(PointerEvent pointer) =>
        parentRectTransform == null ? null : parentRectTransform.ScreenToLocal(pointer.Position, pointer.PressCamera);
}
