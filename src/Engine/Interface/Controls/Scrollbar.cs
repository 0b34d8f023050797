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

    /// <summary>Where on the handle the finger is, as a share of the track.</summary>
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
        if (!CanBeUsed || Handle == null || ShareAt(pointer) is not { } place) return;
        var isOnHandle = Handle.ContainsScreenPoint(pointer.Position, pointer.PressCamera);
        // Its picture may reach beyond its anchors.
        grip = isOnHandle ? place - Handle.AnchorMin[Axis] : handleShare / 2;
        if (!isOnHandle) Follow(pointer);
    }

    public virtual void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = false;

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (CanBeUsed) Follow(pointer);
    }

    protected override void OnChanged()
    {
        base.OnChanged();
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
        if (handleShare >= 1 || ShareAt(pointer) is not { } place) return;
        var share = (place - grip) / (1 - handleShare);
        Value = IsBackwards ? 1 - share : share;
    }

    /// <summary>Where along its track a finger is, from 0 to 1.</summary>
    private float? ShareAt(PointerEvent pointer)
    {
        if (Handle == null || Handle.Parent is not Rectangle track || track.Size[Axis] <= 0) return null;
        return track.ScreenToLocal(pointer.Position, pointer.PressCamera) is { } local
            ? (local[Axis] - track.Area.Min[Axis]) / track.Size[Axis]
            : null;
    }
}
