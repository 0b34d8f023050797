namespace Engine;

/// <summary>Shows which part of something long is seen, and moves it.</summary>
public class Scrollbar : Selectable, IPrepareDrag, IDrag
{
    [Stored] private float value;
    [Stored] private float handleShare = 0.2f;

    /// <summary>Its anchors are moved.</summary>
    public Rectangle? Handle;

    public SlideDirection Direction;
    public EventList<float> Changed = new();

    private float grip;

    /// <summary>0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (!Show(value, handleShare)) return;
            Changed.Raise(this.value);
        }
    }

    /// <summary>How much of the bar the handle takes, 0 to 1.</summary>
    public float HandleShare
    {
        get => handleShare;
        set => Show(this.value, value);
    }

    private int Axis => Direction < SlideDirection.BottomToTop ? 0 : 1;

    private bool IsBackwards => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    /// <summary>Without telling anybody. False when nothing has changed.</summary>
    public bool Show(float newValue, float newShare)
    {
        newValue = Math.Clamp(newValue, 0, 1);
        newShare = Math.Clamp(newShare, 0.05f, 1);
        var isNew = value != newValue;
        if (!isNew && handleShare == newShare) return false;
        value = newValue;
        handleShare = newShare;
        ShowValue();
        return isNew;
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!CanBeUsed || Handle == null) return;
        var isOnHandle = Handle.ScreenToLocal(pointer.Position, pointer.PressCamera) is { } local && Handle.Area.Contains(local);
        grip = isOnHandle ? (Handle.ScreenToLocal(pointer.Position, pointer.PressCamera)!.Value - Handle.Area.Min)[Axis]
            : Handle.Size[Axis] / 2;
        if (!isOnHandle) Follow(pointer);
    }

    public virtual void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = false;

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (CanBeUsed) Follow(pointer);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    private void ShowValue()
    {
        if (Handle == null) return;
        var start = (IsBackwards ? 1 - value : value) * (1 - handleShare);
        var from = Handle.AnchorMin;
        var to = Handle.AnchorMax;
        from[Axis] = start;
        to[Axis] = start + handleShare;
        Handle.AnchorMin = from;
        Handle.AnchorMax = to;
    }

    private void Follow(PointerEvent pointer)
    {
        if (Handle == null || Handle.Parent is not Rectangle track
            || track.ScreenToLocal(pointer.Position, pointer.PressCamera) is not { } local) return;
        var room = track.Size[Axis] * (1 - handleShare);
        if (room <= 0) return;
        var share = (local[Axis] - grip - track.Area.Min[Axis]) / room;
        Value = IsBackwards ? 1 - share : share;
    }
}
