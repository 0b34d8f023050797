namespace Zuz.UI;

/// <summary>
/// An item that is carried above everything else. Dropped on another one the two change places; dropped on a <see cref="DropZone"/> it
/// moves there; else it goes back. Only one is carried at a time.
/// </summary>
public class Draggable : Component, IOneFinger, IBeginDrag, IDrag, IDrop, IEndDrag
{
    public delegate bool OnAcceptEventHandler(object? userData);
    public delegate void OnBeginDragEventHandler();
    public delegate void OnEndDragEventHandler();
    public delegate bool GetDragEnableEventHandler();
    public delegate object? GetUserDataEventHandler();

    private static readonly WeakReference<Draggable?> Carried = new(null);

    /// <summary>It lets the pointer through. A copy that is made meanwhile must not.</summary>
    [Stored] private bool isLettingThrough;

    /// <summary>Where it goes when it is let go; nothing after a drop that has already placed it.</summary>
    [NotStored]
    public Transform? parentToReturnTo;

    /// <summary>Asked when another item is dropped on this one.</summary>
    public OnAcceptEventHandler? onAccept;
    public OnBeginDragEventHandler? onBeginDrag;
    public OnEndDragEventHandler? onEndDrag;

    /// <summary>Without it the item can always be taken.</summary>
    public GetDragEnableEventHandler? getDragEnable;

    /// <summary>What those who judge a drop get to know of it.</summary>
    public GetUserDataEventHandler? getUserData;

    [NotStored]
    public int siblingIndex;

    /// <summary>The present drag was accepted and not broken off.</summary>
    [NotStored]
    public bool m_bDragEnable;

    [NotStored]
    public CanvasGroup? m_CanvasGroup;

    /// <summary>The item that is being carried.</summary>
    public static Draggable? curDraggable
    {
        get => Carried.TryGetTarget(out var item) && item != null ? item : null;
        set => Carried.SetTarget(value);
    }

    /// <summary>Puts an item back, or whichever is carried. It stays there, whatever the finger still does.</summary>
    public static void CancelDragging(Draggable? draggable)
    {
        var item = curDraggable;
        if (item == null || (draggable != null && draggable != item)) return;
        item.m_bDragEnable = false;
        item._CancelDragging();
        curDraggable = null;
    }

    public bool IsDragEnable() => m_bDragEnable;

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        var other = curDraggable;
        m_bDragEnable = getDragEnable?.Invoke() != false && (other == null || !other.IsActive);
        if (!m_bDragEnable) return;
        try
        {
            onBeginDrag?.Invoke();
        }
        finally
        {
            CancelDragging(null);
            // The script that heard of it may have hidden its page, or taken the item out of the game.
            m_bDragEnable = IsActive;
            if (m_bDragEnable)
            {
                curDraggable = this;
                AfterBeginDrag(pointer);
            }
        }
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (m_bDragEnable) AfterDrag(pointer);
    }

    public virtual void OnDrop(PointerEvent pointer)
    {
        var item = ItemOf(pointer);
        if (item == null || item == this || !item.IsDragEnable() || onAccept?.Invoke(item.getUserData?.Invoke()) != true) return;
        // What was used up by it has no place any more that the item could take.
        if (!IsDestroyed) AfterDrop(item, pointer);
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!m_bDragEnable) return;
        try
        {
            onEndDrag?.Invoke();
        }
        finally
        {
            // Nobody could be dragged any more as long as this one hung in the air.
            AfterEndDrag(pointer);
        }
    }

    public virtual void AfterBeginDrag(PointerEvent pointer)
    {
        parentToReturnTo = Transform.Parent;
        CatchPointer(false);
        siblingIndex = Transform.SiblingIndex;
        var canvas = Object.GetAbove<Canvas>(true);
        if (canvas == null) return;
        MoveTo(canvas.Transform);
        Transform.SetAsLast();
    }

    public virtual void AfterDrag(PointerEvent pointer)
    {
        var canvas = Object.GetAbove<Canvas>(true);
        if (canvas != null) Transform.Position = PlaceUnder(pointer, canvas);
    }

    public virtual void AfterEndDrag(PointerEvent pointer)
    {
        _CancelDragging();
        curDraggable = null;
    }

    /// <summary>The two change places.</summary>
    public virtual void AfterDrop(Draggable dropObj, PointerEvent pointer)
    {
        // Of an image only the likeness is carried: it is at home all the time.
        var isAway = dropObj.parentToReturnTo != null;
        var home = isAway ? dropObj.parentToReturnTo : dropObj.Transform.Parent;
        var place = isAway ? dropObj.siblingIndex : dropObj.Transform.SiblingIndex;
        dropObj.PutInto(Transform.Parent, Transform.SiblingIndex);
        PutInto(home, place);
        dropObj.parentToReturnTo = null;
    }

    public virtual void _CancelDragging()
    {
        if (parentToReturnTo != null) PutInto(parentToReturnTo, siblingIndex);
        // Its page has closed meanwhile, and it would hang over the others for ever.
        else if (parentToReturnTo is { IsDestroyed: true }) Object.Destroy();
        parentToReturnTo = null;
        CatchPointer(true);
    }

    /// <summary>What a pointer drags, if it is such an item.</summary>
    internal static Draggable? ItemOf(PointerEvent pointer) => pointer.Dragged != null ? pointer.Dragged.Get<Draggable>() : null;

    /// <summary>Where a carried thing lies: under the finger, in the plane of its canvas.</summary>
    protected static Vector3 PlaceUnder(PointerEvent pointer, Canvas canvas) =>
        canvas.Rectangle.ScreenToWorld(pointer.Position, canvas.PointerCamera) ?? new(pointer.Position, 0);

    protected override void OnCreate()
    {
        m_CanvasGroup = Object.Get<CanvasGroup>();
        if (isLettingThrough) CatchPointer(true);
    }

    /// <summary>Its page was hidden while it was carried.</summary>
    protected override void OnEnable()
    {
        if (curDraggable == this) CancelDragging(this);
    }

    /// <summary>It will not hear how the finger is lifted, and whoever waits for the end would wait for ever.</summary>
    protected override void OnDisable()
    {
        if (curDraggable != this || !m_bDragEnable) return;
        // Alone it can go back at once; nobody would take it out of the air any more.
        if (!Enabled && Object.IsActive) CancelDragging(this);
        m_bDragEnable = false;
        onEndDrag?.Invoke();
    }

    protected override void OnDestroy()
    {
        onAccept = null;
        onBeginDrag = null;
        onEndDrag = null;
        getDragEnable = null;
        getUserData = null;
    }

    private void PutInto(Transform? parent, int place)
    {
        MoveTo(parent);
        Transform.SiblingIndex = place;
        Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>Stays where it is seen, and as large as it was told to be.</summary>
    private void MoveTo(Transform? parent)
    {
        var scale = Transform.LocalScale;
        Transform.SetParent(parent);
        Transform.LocalScale = scale;
    }

    /// <summary>While it is carried, what lies below must get the drop.</summary>
    private void CatchPointer(bool catches)
    {
        isLettingThrough = !catches;
        if (m_CanvasGroup != null) m_CanvasGroup.CatchesPointer = catches;
        else if (Object.Get<Graphic>() is var graphic && graphic != null) graphic.CatchesPointer = catches;
    }
}
