/*
 * Turns presses, drags and directional moves into a number between two limits, shown by the
 * anchors of the fill and the handle. A press beside the handle or a drag goes through Follow,
 * which makes a share of the track from the pointer's place. Every new number ends in Set, which
 * limits it and, only if it differs, stores it, shows it and may raise Changed. A press sets the
 * grip that later drags subtract.
 */
namespace Engine;

public enum SlideDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>Chooses a number by a handle on a line.</summary>
public class Slider : Selectable, IPrepareDrag, IDrag, IMove
{
    [Stored] private float value;
    [Stored] private float least;
    [Stored] private float most = 1;

    /// <summary>Grows with the value; its anchors are moved.</summary>
    public Rectangle? Fill;

    /// <summary>Stands at the value; its anchors are moved.</summary>
    public Rectangle? Handle;

    public SlideDirection Direction;
    public bool IsWhole;
    public EventList<float> Changed = new();

    private float grip;

    public float Least
    {
        get => least;
        set
        {
            least = value;
            // Fits the number into the new range. Set returns early if it still fits, yet its
            // share has changed, hence the ShowValue that follows.
            Value = this.value;
            ShowValue();
        }
    }

    public float Most
    {
        get => most;
        set
        {
            most = value;
            Value = this.value;
            ShowValue();
        }
    }

    public float Value
    {
        get => value;
        set => Set(value, tells: true);
    }

    /// <summary>0 to 1.</summary>
    public float Share
    {
        get => Maths.Share(least, most, value);
        set => Value = Maths.Blend(least, most, value);
    }

    /// <summary>
    /// Relies on the order of SlideDirection: both horizontal directions come before BottomToTop.
    /// </summary>
    private int Axis => Direction < SlideDirection.BottomToTop ? 0 : 1;

    private bool IsBackwards => Direction is SlideDirection.RightToLeft or SlideDirection.TopToBottom;

    /// <summary>Without telling anybody.</summary>
    public void Show(float newValue) => Set(newValue, tells: false);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!CanBeUsed) return;
        // Taken by the handle, it does not jump under the finger.
        grip = 0;
        if (Handle != null && Handle.ScreenToLocal(pointer.Position, pointer.PressCamera) is { } local && Handle.Area.Contains(local))
            grip = (local - Handle.Area.Center)[Axis];
        else
            Follow(pointer);
    }

    public virtual void OnPrepareDrag(PointerEvent pointer) => pointer.UsesThreshold = false;

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (CanBeUsed) Follow(pointer);
    }

    public virtual void OnMove(Vector2 way)
    {
        // A step is 1 for whole numbers, else a tenth of the range: 2 for 0 to 20.
        if (CanBeUsed && way[Axis] != 0) Value += (IsBackwards ? -way[Axis] : way[Axis]) * (IsWhole ? 1 : (most - least) / 10);
    }

    protected override void OnChanged()
    {
        base.OnChanged();
        ShowValue();
    }

    protected virtual void ShowValue()
    {
        // Right to left, a share of 0.3 puts the handle at 0.7 and the fill from 0.7 to 1.
        var share = IsBackwards ? 1 - Share : Share;
        if (Fill != null)
        {
            var from = Fill.AnchorMin;
            var to = Fill.AnchorMax;
            (from[Axis], to[Axis]) = IsBackwards ? (share, 1f) : (0f, share);
            Fill.AnchorMin = from;
            Fill.AnchorMax = to;
        }

        if (Handle == null) return;
        var start = Handle.AnchorMin;
        var end = Handle.AnchorMax;
        start[Axis] = end[Axis] = share;
        Handle.AnchorMin = start;
        Handle.AnchorMax = end;
    }

    private void Follow(PointerEvent pointer)
    {
        var line = Handle != null && Handle.Parent is Rectangle track ? track : Fill != null && Fill.Parent is Rectangle area ? area
            : Rectangle;
        if (line.Size[Axis] <= 0 || line.ScreenToLocal(pointer.Position, pointer.PressCamera) is not { } local) return;
        // With a track from -100, 200 long, a finger at 50 and a grip of 10 give (50 - 10 + 100) /
        // 200 = 0.7.
        var share = Math.Clamp((local[Axis] - grip - line.Area.Min[Axis]) / line.Size[Axis], 0, 1);
        Share = IsBackwards ? 1 - share : share;
    }

    private void Set(float wanted, bool tells)
    {
        // Math.Clamp throws if its limits are reversed, so they are sorted first; Least may exceed
        // Most.
        wanted = Math.Clamp(IsWhole ? MathF.Round(wanted) : wanted, MathF.Min(least, most), MathF.Max(least, most));
        if (value == wanted) return;
        value = wanted;
        ShowValue();
        if (tells) Changed.Raise(value);
    }
}
