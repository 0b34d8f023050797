/*
 * Turns the touches of each frame into events for single fingers and for pairs. OnUpdate goes
 * through the touches twice: Note brings the state of the fingers up to date, then Tell raises
 * events from it, so that those listeners see where all the fingers are in this frame. TellGesture
 * comes last and compares fingers 0 and 1. Nothing is raised while input is disabled.
 */
namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

/// <summary>Tells what each finger does, over the panels and beside them, and what two do together.</summary>
public sealed class InputManager : BaseManager<InputManager>
{
    public const int MAX_SUPPORT_FINGERID = 10;

    /// <summary>How exactly fingers move along the line between them when they pinch.</summary>
    private const float Along = 0.95f;

    /// <summary>
    /// The same object serves a finger id for good and is rewritten in place, so a listener that
    /// needs a value later must copy it.
    /// </summary>
    public sealed class ClickStatus
    {
        public bool IsDown, IsMove, IsOverUI;
        public Vector2 Position, Delta;
    }

    [NotStored] public Action<float>? onRotateEvent, onWheelEvent;
    [NotStored] public Action<Key>? onkeyCodeDownEvent, onKeyCodeUpEvent;
    [NotStored] public Action<int, ClickStatus>? onDown, onUp, onDrag, onDownScene, onUpScene, onDragScene, onDownUI, onUpUI, onDragUI;

    private readonly ClickStatus[] ClickMap = [.. Enumerable.Range(0, MAX_SUPPORT_FINGERID + 1).Select(_ => new ClickStatus())];
    private bool touchEnabled = true;

    public void SetInputEnabled(bool bTouchEnabled) => touchEnabled = World.Pointers.Enabled = bTouchEnabled;

    public bool GetInputEnabled() => touchEnabled;

    public bool IsOverGUI() => World.Pointers.IsOverInterface();

    public SceneObject? DetectHit(Vector2 position)
    {
        var hit = World.MainCamera == null ? null : World.Physics2D.Point(World.MainCamera.ScreenToWorld(new(position, 0)));
        return hit == null ? null : hit.Object;
    }

    protected override void OnUpdate()
    {
        if (!touchEnabled || World.Input.Touches.Length == 0) return;
        foreach (var touch in World.Input.Touches)
            if (touch.Id is >= 0 and < MAX_SUPPORT_FINGERID) Note(touch, ClickMap[touch.Id]);
        foreach (var touch in World.Input.Touches)
            if (touch.Id is >= 0 and < MAX_SUPPORT_FINGERID) Tell(touch.Id, touch.Phase, ClickMap[touch.Id]);
        // One that was lifted while touches were switched off still counts as down.
        if (World.Input.Touches.Length > 1) TellGesture(ClickMap[0], ClickMap[1]);
    }

    private void Note(Touch touch, ClickStatus finger)
    {
        finger.IsMove = touch.Phase == TouchPhase.Moved;
        // A lifted finger keeps the Position and Delta of its last frame, and onUp passes these
        // on.
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
        {
            finger.IsDown = false;
            return;
        }

        finger.Position = touch.Position;
        finger.Delta = finger.IsMove ? touch.Movement : default;
        if (touch.Phase != TouchPhase.Began) return;
        finger.IsDown = true;
        Raise(onDown, touch.Id, finger);
        // Asked only when the finger goes down: one that began on a panel stays with the UI events
        // even when it slides off.
        finger.IsOverUI = World.Pointers.IsOverInterface(touch.Id);
    }

    private void Tell(int id, TouchPhase phase, ClickStatus finger)
    {
        switch (phase)
        {
            case TouchPhase.Ended:
                Raise(onUp, id, finger);
                Raise(finger.IsOverUI ? onUpUI : onUpScene, id, finger);
                break;
            case TouchPhase.Moved:
                Raise(onDrag, id, finger);
                // A finger whose start was not noted has no valid IsOverUI, so it raises onDrag
                // alone.
                if (finger.IsDown) Raise(finger.IsOverUI ? onDragUI : onDragScene, id, finger);
                break;
            case TouchPhase.Began:
                Raise(onDown, id, finger);
                Raise(finger.IsOverUI ? onDownUI : onDownScene, id, finger);
                break;
        }
    }

    private static void Raise(Action<int, ClickStatus>? listeners, int id, ClickStatus finger) =>
        listeners.Tell((id, finger), static (listener, touch) => listener(touch.id, touch.finger));

    private void TellGesture(ClickStatus one, ClickStatus other)
    {
        if (!one.IsDown || !other.IsDown || one.IsOverUI || other.IsOverUI || (!one.IsMove && !other.IsMove)) return;
        var way = one.Position - other.Position;
        var moved = one.IsMove ? one : other;
        // The line between the fingers before the movement. With one at (100,0), other at (0,0)
        // and one.Delta (10,0), way is 100 long and before 90, so onWheelEvent gets 10; fingers
        // that close in give a negative value.
        var before = way - (one.IsMove ? one.Delta : -other.Delta);
        if (way == default || before == default) return;
        // The absolute value lets movement towards and away both count, within about 18 degrees of
        // the line. A zero Delta cannot be normalized, hence the first test.
        var isPinch = moved.Delta != default && MathF.Abs(Vector2.Dot(Vector2.Normalize(way), Vector2.Normalize(moved.Delta))) > Along;
        if (isPinch)
        {
            onWheelEvent.Tell(way.Length() - before.Length());
            return;
        }

        var old = one.Position - one.Delta - other.Position + other.Delta;
        // The remainder keeps the turn within half a circle: from 179 to -179 degrees the
        // difference is -358, which becomes 2. Turns below half a degree round to 0 and are not
        // told.
        var angle = MathF.Round(MathF.IEEERemainder((MathF.Atan2(way.Y, way.X) - MathF.Atan2(old.Y, old.X)) * 180 / MathF.PI, 360));
        if (angle != 0) onRotateEvent.Tell(angle);
    }
}
