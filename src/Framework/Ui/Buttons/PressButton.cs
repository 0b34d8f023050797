using System.Collections;

namespace Zuz.UI;

/// <summary>Tells when it is pressed and when it is let go, wherever the finger is by then.</summary>
public class PressButton : Selectable, ISubmit
{
    [Stored]
    public class PressEvent : EventList;

    [Stored]
    public class ExitEvent : EventList;

    public PressEvent m_OnPress = new();
    public ExitEvent m_OnExit = new();

    /// <summary>The finger that is still on it has been told of already.</summary>
    private bool hasEnded;

    public PressEvent onPress { get => m_OnPress; set => m_OnPress = value; }
    public ExitEvent onExit { get => m_OnExit; set => m_OnExit = value; }

    public override void OnPointerDown(PointerEvent pointer)
    {
        if (!CanBeUsed) return;
        base.OnPointerDown(pointer);
        hasEnded = false;
        m_OnPress.Raise();
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        // Always, or a button that was locked meanwhile would look pressed for ever.
        base.OnPointerUp(pointer);
        if (CanBeUsed && !hasEnded) m_OnExit.Raise();
        hasEnded = false;
    }

    /// <summary>Only looks pressed for a moment.</summary>
    public void OnSubmit()
    {
        if (CanBeUsed) StartRoutine(OnFinishSubmit());
    }

    public IEnumerator OnFinishSubmit() => Flash();

    /// <summary>It will not hear how the finger is lifted, and what goes on while it is held would never end.</summary>
    protected override void OnDisable()
    {
        var isHeld = IsPressed && IsInteractive;
        base.OnDisable();
        if (!isHeld) return;
        // Of a hidden one the finger is forgotten; of one that is only switched off it is still to be lifted.
        hasEnded = Object.IsActive;
        m_OnExit.Raise();
    }
}
