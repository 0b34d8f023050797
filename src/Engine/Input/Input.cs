namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Still,
    Ended,
    Canceled,
}

/// <summary>One finger during one frame. Positions count from the lower left of the portrait screen.</summary>
public readonly record struct Touch(int Id, TouchPhase Phase, Vector2 Position, Vector2 Movement, float Pressure = 1);

/// <summary>
/// Fingers, mouse and keys as a world sees them: the same for the whole frame. The mouse is also touch 0. Who needs no more than one pointer asks
/// for <see cref="Position"/>, <see cref="IsHeld"/> and their kin. They follow the finger that came first; when it goes, the next one that is
/// there comes down as soon as it moves, so that thumbs can take turns, and one that only rests on the screen does nothing.
/// A window, a test or a recording feeds it; what happens twice to a finger in one frame is spread over two.
/// </summary>
public sealed class Input
{
    private enum Change
    {
        Down,
        Move,
        Up,
        Cancel,
    }

    /// <summary>How far a resting finger may stray.</summary>
    internal const float Rest = 10;

    private readonly List<(int Id, Change Change, Vector2 Position)> waiting = [];
    private readonly List<Touch> touches = [];

    /// <summary>Fingers that came while another one was the pointer, and where they were when that went.</summary>
    private readonly Dictionary<int, Vector2> others = [];

    /// <summary>The finger that is the pointer now.</summary>
    private int? first;

    private readonly List<Vector2> way = [];
    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> wentDown = [];
    private readonly HashSet<Key> wentUp = [];
    private readonly List<(Key Key, bool Down)> waitingKeys = [];
    private string waitingText = "";
    private Vector2 waitingWheel;
    private float delay;
    private bool hasWaited;

    /// <summary>Where the mouse or that finger is, or was last.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>
    /// All places where it has been since the frame before; <see cref="Position"/> is the last of them. However slow a machine is, a line that
    /// follows them is round.
    /// </summary>
    public ReadOnlySpan<Vector2> Way => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(way);

    public bool IsHeld => first is not null;
    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    /// <summary>
    /// It went up, yet nobody let go here: the system took the finger, as when the window loses the focus, or it was lifted in a pause. What was
    /// aimed with it is no shot.
    /// </summary>
    public bool WasTaken { get; private set; }

    /// <summary>In the order in which the fingers came.</summary>
    public ReadOnlySpan<Touch> Touches => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(touches);

    /// <summary>Without it the others are not among the <see cref="Touches"/>.</summary>
    public bool IsMultiTouch { get; set; } = true;

    public Vector2 Wheel { get; private set; }

    /// <summary>What was typed in this frame, after the system's input method.</summary>
    public string Text { get; private set; } = "";

    /// <summary>Whether a finger that comes down there is for this world; if not, the world below gets it.</summary>
    public Func<Vector2, bool> Wants { get; set; } = static _ => true;

    /// <summary>Fingers that come down on this world reach neither it nor what lies below.</summary>
    public bool IsDeaf { get; set; }

    /// <summary>How the device is moved, in multiples of gravity.</summary>
    public Vector3 Acceleration { get; set; } = new(0, -1, 0);

    /// <summary>
    /// How the device is being turned, in radians a second about its axes. Only told while somebody <see cref="WantsTurns"/>.
    /// </summary>
    public Vector3 Turning { get; set; }

    /// <summary>Whether the device's gyroscope is needed.</summary>
    public bool WantsTurns { get; set; }

    public bool IsKeyHeld(Key key) => held.Contains(key);

    public bool DidKeyGoDown(Key key) => wentDown.Contains(key);

    public bool DidKeyGoUp(Key key) => wentUp.Contains(key);

    public bool DidAnythingGoDown => wentDown.Count > 0 || WentDown;

    public void PointerDown(Vector2 position, int id = 0) => waiting.Add((id, Change.Down, position));

    public void PointerMove(Vector2 position, int id = 0) => waiting.Add((id, Change.Move, position));

    public void PointerUp(Vector2 position, int id = 0) => waiting.Add((id, Change.Up, position));

    /// <summary>It was lifted while its world stood still: what was aimed or pressed with it must not go off when that goes on.</summary>
    internal void PointerTaken(Vector2 position, int id) => waiting.Add((id, Change.Cancel, position));

    /// <summary>The system took the fingers and keys away, as when the window loses the focus.</summary>
    public void Cancel()
    {
        CancelPointers();
        foreach (var key in held) KeyUp(key);
        // Some have gone down since, and no frame has seen it yet.
        for (var i = waitingKeys.Count - 1; i >= 0; i--)
            if (waitingKeys[i].Down) KeyUp(waitingKeys[i].Key);
    }

    /// <summary>For whoever can be touched from now on: a finger that has come too early comes down once more.</summary>
    public void PressAgain()
    {
        if (first is not { } id) return;
        waiting.Add((id, Change.Cancel, Position));
        PointerDown(Position, id);
    }

    /// <summary>For a scene in which not all can be touched from its first frame on: fingers that come sooner wait so long, and lose nothing.</summary>
    public void Delay(float seconds) => delay = seconds;

    public void CancelPointers()
    {
        var down = new Dictionary<int, Vector2>(others);
        foreach (var touch in touches)
            if (touch.Phase < TouchPhase.Ended) down[touch.Id] = touch.Position;
        // Some have come or gone since, and no frame has seen it yet.
        foreach (var (id, change, position) in waiting)
        {
            if (change is Change.Up or Change.Cancel) down.Remove(id);
            else if (change == Change.Down || down.ContainsKey(id)) down[id] = position;
        }

        foreach (var (id, position) in down) waiting.Add((id, Change.Cancel, position));
    }

    /// <summary>A finger that has just come down as the pointer counts as one that is not there, until it moves on.</summary>
    internal void ForgetPress()
    {
        if (first is not { } id || touches.RemoveAll(touch => touch.Id == id && touch.Phase == TouchPhase.Began) == 0) return;
        others[id] = Position;
        first = null;
        WentDown = false;
    }

    public void KeyDown(Key key) => waitingKeys.Add((key, true));

    public void KeyUp(Key key) => waitingKeys.Add((key, false));

    public void Type(string text) => waitingText += text;

    public void TurnWheel(Vector2 by) => waitingWheel += by;

    internal void BeginFrame(float seconds)
    {
        Wheel = waitingWheel;
        waitingWheel = default;
        Text = waitingText;
        waitingText = "";
        TakeKeys();
        TakePointers(seconds);
    }

    private void TakeKeys()
    {
        wentDown.Clear();
        wentUp.Clear();
        for (var i = 0; i < waitingKeys.Count; i++)
        {
            var (key, down) = waitingKeys[i];
            // The others need not wait for one that changes twice: a key must not come later than what was typed after it.
            if (wentDown.Contains(key) || wentUp.Contains(key)) continue;
            if (down && held.Add(key)) wentDown.Add(key);
            if (!down && held.Remove(key)) wentUp.Add(key);
            waitingKeys.RemoveAt(i--);
        }
    }

    private void TakePointers(float seconds)
    {
        touches.RemoveAll(static touch => touch.Phase >= TouchPhase.Ended);
        for (var i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Phase = TouchPhase.Still, Movement = default };
        WentDown = false;
        WentUp = false;
        WasTaken = false;
        way.Clear();
        if (delay > 0)
        {
            delay -= seconds;
            hasWaited = true;
            return;
        }

        var taken = 0;
        foreach (var (id, change, position) in waiting)
        {
            // A finger has gone far meanwhile, but sticks and lines begin where it came down.
            if ((hasWaited && WentDown && change == Change.Move) || !Take(id, change, position)) break;
            taken++;
        }

        hasWaited = false;
        waiting.RemoveRange(0, taken);
    }

    /// <summary>False when the finger has already changed in this frame and must wait for the next.</summary>
    private bool Take(int id, Change change, Vector2 position)
    {
        if (change == Change.Down) return TakeNew(id, position);
        var isOther = others.ContainsKey(id);
        if (isOther) TakeOther(id, change, position);
        var index = IndexOf(id);
        if (index >= 0) return TakeTouch(index, change, position);
        // A mouse moves without being pressed.
        if (id == 0 && !IsHeld && !isOther) Go(position);
        return true;
    }

    private bool TakeNew(int id, Vector2 position)
    {
        var index = IndexOf(id);
        if (index >= 0) return touches[index].Phase < TouchPhase.Ended;
        if (!IsHeld) return Lead(id, position);
        others[id] = position;
        if (IsMultiTouch) touches.Add(new(id, TouchPhase.Began, position, default));
        return true;
    }

    private void TakeOther(int id, Change change, Vector2 position)
    {
        if (change != Change.Move) others.Remove(id);
        else if (IsHeld) others[id] = position;
        else if (Vector2.Distance(position, others[id]) > Rest && Lead(id, position)) others.Remove(id);
    }

    private bool TakeTouch(int index, Change change, Vector2 position)
    {
        var touch = touches[index];
        var isPointer = touch.Id == first;
        var hasBegun = touch.Phase == TouchPhase.Began;
        if (touch.Phase >= TouchPhase.Ended || (change != Change.Move && (hasBegun || (isPointer && WentDown)))) return false;
        var phase = change switch
        {
            Change.Up => TouchPhase.Ended,
            Change.Cancel => TouchPhase.Canceled,
            _ => hasBegun ? TouchPhase.Began : TouchPhase.Moved,
        };
        touches[index] = touch with { Phase = phase, Position = position, Movement = touch.Movement + position - touch.Position };
        if (!isPointer) return true;
        Go(position);
        if (change == Change.Move) return true;
        first = null;
        WentUp = true;
        WasTaken = change == Change.Cancel;
        return true;
    }

    /// <summary>Makes a finger the pointer. False when another one has been it in this frame.</summary>
    private bool Lead(int id, Vector2 place)
    {
        if (WentUp) return false;
        if (IndexOf(id) < 0) touches.Add(new(id, TouchPhase.Began, place, default));
        first = id;
        WentDown = true;
        way.Clear();
        Go(place);
        return true;
    }

    private int IndexOf(int id)
    {
        var index = touches.Count - 1;
        while (index >= 0 && touches[index].Id != id) index--;
        return index;
    }

    private void Go(Vector2 position)
    {
        Position = position;
        way.Add(position);
    }
}
