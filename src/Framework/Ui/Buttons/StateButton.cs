namespace Zuz.UI;

/// <summary>
/// Shrinks under the finger, and clicks when it is let go, unless a list has taken the finger away. Scripts give it one of three looks.
/// </summary>
public class StateButton : Selectable
{
    public enum State
    {
        Blank,
        Normal,
        Selected,
    }

    [Stored]
    public class ClickedEvent : EventList;

    public ClickedEvent onClick = new();
    public State curState = State.Normal;
    public float blankOpacity = 1;
    public float pressedSize = 1;
    public Sprite? selectedSprite;

    /// <summary>What the present look has changed; below 0, and nothing, when it changed nothing.</summary>
    public float oldOpacity = -1;
    public Sprite? oldSprite;

    /// <summary>A copy that is made meanwhile is under no finger.</summary>
    [Stored] private bool isShrunk;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Transform.LocalScale = new(pressedSize);
        isShrunk = true;
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        Grow();
        base.OnPointerUp(pointer);
        if (!pointer.IsDragging) onClick.Raise();
    }

    protected override void OnCreate()
    {
        if (isShrunk) Grow();
    }

    protected override void OnDisable()
    {
        if (isShrunk) Grow();
        base.OnDisable();
    }

    /// <param name="state">A <see cref="State"/>; what stands behind the point is ignored.</param>
    public void SetState(double state)
    {
        var image = TargetImage;
        if (image != null && oldOpacity >= 0) image.Opacity = oldOpacity;
        if (image != null && oldSprite != null) image.Sprite = oldSprite;
        oldOpacity = -1;
        oldSprite = null;
        curState = (State)(int)state;
        if (image == null) return;
        if (curState == State.Selected && selectedSprite != null)
        {
            oldSprite = image.Sprite;
            image.Sprite = selectedSprite;
        }

        if (curState == State.Blank)
        {
            oldOpacity = image.Opacity;
            image.Opacity = blankOpacity;
        }
    }

    private void Grow()
    {
        Transform.LocalScale = Vector3.One;
        isShrunk = false;
    }
}
