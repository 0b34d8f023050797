namespace Zuz.UI;

/// <summary>A thumb that follows one finger for a part of the screen's width, and tells how that moves.</summary>
public class DragOnScreen : Component, IOneFinger, IBeginDrag, IDrag, IEndDrag, IPointerUp, IPointerExit
{
    private const int Nobody = -1;

    /// <summary>Tells each step as a share of the screen's width.</summary>
    [Stored]
    public class DragEvent : EventList<Vector2>;

    [Stored]
    public class BeginDragEvent : EventList;

    [Stored]
    public class EndDragEvent : EventList;

    public DragEvent m_OnDrag = new();
    public BeginDragEvent m_OnBeginDrag = new();
    public EndDragEvent m_OnEndDrag = new();

    /// <summary>Without it, it cannot be dragged.</summary>
    [NotStored]
    public Transform? parentToReturnTo;

    /// <summary>The ground is only seen during a drag.</summary>
    public bool hideParentImage;

    [NotStored]
    public Image? parentImage;

    /// <summary>How far the thumb goes, as a share of the screen's width.</summary>
    public float radius = 0.5f;

    public float sensitive = 1;

    [NotStored]
    public CanvasGroup? m_CanvasGroup;

    /// <summary>The finger that drags it.</summary>
    [NotStored]
    public int m_PointerID = Nobody;

    [NotStored]
    public Rectangle? rectTransform;

    /// <summary>A copy that is made meanwhile is under no finger.</summary>
    [Stored] private bool isHeld;

    /// <summary>Where the thumb was on the screen when the drag began.</summary>
    private Vector2 originalPos;

    public DragEvent onDrag { get => m_OnDrag; set => m_OnDrag = value; }
    public BeginDragEvent onBeginDrag { get => m_OnBeginDrag; set => m_OnBeginDrag = value; }
    public EndDragEvent onEndDrag { get => m_OnEndDrag; set => m_OnEndDrag = value; }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (parentImage != null) parentImage.Enabled = true;
        m_PointerID = pointer.Id;
        isHeld = true;
        var eye = pointer.PressCamera;
        var place = eye == null ? Transform.Position : eye.WorldToScreen(Transform.Position);
        originalPos = new(place.X, place.Y);
        m_OnBeginDrag.Raise();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (parentToReturnTo is not Rectangle { IsDestroyed: false } ground || pointer.Id != m_PointerID) return;
        var width = World.Device.ScreenSize.X;
        var reached = Maths.Approach(originalPos, pointer.Position, radius * width);
        if (ground.ScreenToLocal(reached, pointer.PressCamera) is { } place) Transform.LocalPosition = new(place, 0);
        m_OnDrag.Raise(pointer.Movement * (sensitive / width));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (pointer.Id == m_PointerID) End();
    }

    /// <summary>For patches, like the next one.</summary>
    public void OnPointerUp(PointerEvent pointer) { }

    public void OnPointerExit(PointerEvent pointer) { }

    public void ReturnOrignalPos()
    {
        Transform.LocalPosition = Vector3.Zero;
        m_PointerID = Nobody;
        isHeld = false;
        if (hideParentImage && parentImage != null) parentImage.Enabled = false;
    }

    protected override void OnCreate()
    {
        m_CanvasGroup = Object.Get<CanvasGroup>();
        parentToReturnTo = Transform.Parent;
        rectTransform = Transform as Rectangle;
        parentImage = parentToReturnTo == null ? null : parentToReturnTo.Object.Get<Image>();
        if (isHeld) ReturnOrignalPos();
        else if (hideParentImage && parentImage != null) parentImage.Enabled = false;
    }

    protected override void OnDisable() => End();

    private void End()
    {
        ReturnOrignalPos();
        m_OnEndDrag.Raise();
    }
}
