namespace Zuz.UI;

/// <summary>Follows one finger that comes down beside the interface, and tells how it moves.</summary>
public class SwipeOnScreen : Component
{
    public const int DefaultFingerId = -1;

    /// <summary>Tells each step as a share of the screen's width, times <see cref="sensitive"/>.</summary>
    [Stored]
    public class OnMoveHandler : EventList<Vector2>;

    [Stored]
    public class OnMoveEndHandler : EventList<Vector2>;

    public OnMoveHandler onMove = new();
    public OnMoveEndHandler onMoveEnd = new();

    public float sensitive = 10;

    /// <summary>The part of the screen, from the left, in which no swipe begins.</summary>
    public float rangeForbidden = 0.3f;

    [NotStored]
    public int m_FingerId = DefaultFingerId;

    /// <summary>The mouse came down where it may swipe.</summary>
    [NotStored]
    public bool m_CanMove;

    private Vector2 lastMouse;

    public void MobileInput()
    {
        if (ProcessFingers()) return;
        // It went without a word. A finger that has just come may take its place.
        m_FingerId = DefaultFingerId;
        ProcessFingers();
    }

    /// <summary>True when the finger it follows is there.</summary>
    public bool ProcessFingers()
    {
        var isThere = false;
        foreach (var touch in World.Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began)
            {
                if (m_FingerId != DefaultFingerId || !MayBegin(touch.Position) || World.Pointers.IsOverInterface(touch.Id)) continue;
                m_FingerId = touch.Id;
                isThere = true;
                continue;
            }

            if (touch.Id != m_FingerId) continue;
            isThere = true;
            if (touch.Phase == TouchPhase.Moved) Tell(touch.Movement);
            if (touch.Phase < TouchPhase.Ended) continue;
            m_FingerId = DefaultFingerId;
            onMoveEnd.Raise(default);
        }

        return isThere;
    }

    /// <summary>The same by mouse, for scripts that ask each frame.</summary>
    public void DeskopInput()
    {
        var input = World.Input;
        var movement = input.Position - lastMouse;
        lastMouse = input.Position;
        if (input.WentDown)
        {
            if (World.Pointers.IsOverInterface()) return;
            m_CanMove = MayBegin(input.Position);
        }

        if (input.WentUp)
        {
            m_CanMove = false;
            onMoveEnd.Raise(default);
        }

        if (movement != default && input.IsHeld && m_CanMove && !input.WentDown) Tell(movement);
    }

    protected override void OnUpdate() => MobileInput();

    private bool MayBegin(Vector2 point) => point.X > rangeForbidden * World.Device.ScreenSize.X;

    private void Tell(Vector2 movement) => onMove.Raise(movement * (sensitive / World.Device.ScreenSize.X));
}
