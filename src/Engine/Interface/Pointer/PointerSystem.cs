namespace Engine;

/// <summary>
/// Finds out what fingers, mouse and keys mean for things on canvases and for colliders, and tells their components:
/// see <see cref="IPointerHandler"/> and <see cref="IColliderTouch"/>.
/// </summary>
public sealed partial class PointerSystem : WorldSystem
{
    /// <summary>How far apart the two taps of a double tap are at most, in units of the screen.</summary>
    internal const float DoubleTapReach = 40;

    private readonly List<Raycaster> raycasters = [];
    private readonly List<PointerEvent> pointers = [];
    private readonly List<Hit> hits = [];

    /// <summary>Without it nothing on canvases hears anything, and no collider either. What is held then is let go.</summary>
    public bool Enabled { get; set; } = true;

    protected override bool WorksWithin => true;

    /// <summary>How far a finger moves before it drags, in units of the screen.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>Clicks that follow each other within this time are counted together.</summary>
    public float ClickInterval { get; set; } = 0.3f;

    /// <summary>Those that are there now: the mouse, and each finger until it is lifted.</summary>
    public IReadOnlyList<PointerEvent> All => pointers;

    public PointerEvent? Find(int id = 0)
    {
        foreach (var pointer in pointers)
            if (pointer.Id == id) return pointer;
        return null;
    }

    /// <summary>The finger that holds a component, of several the last one. What is hidden hears of no release, but has none here.</summary>
    /// <param name="part">An <see cref="IPointerDown"/>, though it may do nothing there.</param>
    public PointerEvent? On(Component part)
    {
        var last = default(PointerEvent);
        foreach (var pointer in pointers)
            if (part.IsActive && pointer.Pressed == part.Object && !(last?.PressTime > pointer.PressTime)) last = pointer;
        return last;
    }

    internal void Add(Raycaster raycaster) => raycasters.Add(raycaster);

    internal void Remove(Raycaster raycaster) => raycasters.Remove(raycaster);

    protected override void OnInput()
    {
        if (!Enabled)
        {
            LetGo();
            return;
        }

        World.Interface.Prepare();
        if (World.Input.WentDown && IsLate(World.Input.Position)) World.Input.ForgetPress();
        var hasMouse = false;
        foreach (var touch in World.Input.Touches)
        {
            hasMouse |= touch.Id == 0;
            var pointer = Follow(touch.Id, touch.Position, touch.Movement);
            if (touch.Phase == TouchPhase.Began) Press(pointer);
            else Hold(pointer);
            if (touch.Phase < TouchPhase.Ended) continue;
            Release(pointer, isCanceled: touch.Phase == TouchPhase.Canceled);
            if (touch.Id == 0) continue;
            MoveOver(pointer, null);
            pointers.Remove(pointer);
        }

        if (!hasMouse && !World.Input.IsHeld) Follow(0, World.Input.Position, null);
        if (World.Input.Wheel != Vector2.Zero && Find() is { } mouse)
        {
            mouse.Scroll = World.Input.Wheel;
            SendUp<IScroll>(mouse.Hit.Object, mouse, static (handler, pointer) => handler.OnScroll(pointer));
        }

        TouchColliders();
        UseKeys();
    }

    /// <summary>
    /// The second tap of a double tap is for what the first one has clicked. Where that has led to another screen, it must not press what lies
    /// there now.
    /// </summary>
    private bool IsLate(Vector2 position)
    {
        if (Find() is not { } mouse || World.Clock.UnscaledSeconds - mouse.LastClickTime >= ClickInterval) return false;
        if (Vector2.Distance(position, mouse.LastClickPosition) > DoubleTapReach) return false;
        return !IsThere(mouse.LastClicked) || Nearest<IPointerClick>(First(mouse.LastClickPosition).Object) != mouse.LastClicked;
    }

    private PointerEvent Follow(int id, Vector2 position, Vector2? movement)
    {
        var pointer = Find(id);
        if (pointer is null) pointers.Add(pointer = new(World, id) { Position = position });
        pointer.Movement = movement ?? position - pointer.Position;
        pointer.Position = position;
        pointer.Hit = First(position);
        MoveOver(pointer, pointer.Hit.Object);
        return pointer;
    }

    private void Press(PointerEvent pointer)
    {
        var below = pointer.Hit.Object;
        var time = World.Clock.UnscaledSeconds;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        pointer.PressTime = (float)time;
        pointer.IsDragging = false;
        pointer.UsesThreshold = true;
        pointer.CanClick = true;
        pointer.IsWaiting = IsTaken(Nearest<IPointerDown>(below), pointer);
        if (pointer.IsWaiting) return;
        Select(Nearest<ISelect>(below));

        pointer.ClickTarget = Nearest<IPointerClick>(below);
        var isRepeated = pointer.ClickTarget == pointer.LastClicked && time - pointer.LastClickTime < ClickInterval;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.Dragged = Nearest<IDrag>(below);
        pointer.Pressed = Nearest<IPointerDown>(below);
        if (pointer.Pressed == null) pointer.Pressed = pointer.ClickTarget;
        Send<IPointerDown>(pointer.Pressed, pointer, static (handler, pointer) => handler.OnPointerDown(pointer));
        Send<IPrepareDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnPrepareDrag(pointer));
    }

    private void Hold(PointerEvent pointer)
    {
        if (pointer.IsWaiting) Wait(pointer);

        // What was switched off meanwhile hears no more of this press, even if it comes back.
        if (!IsThere(pointer.Pressed)) pointer.Pressed = null;
        if (!IsThere(pointer.ClickTarget)) pointer.ClickTarget = null;
        if (!IsThere(pointer.Dragged))
        {
            pointer.Dragged = null;
            pointer.IsDragging = false;
        }

        if (pointer.Dragged == null || pointer.Movement == Vector2.Zero) return;

        if (!pointer.IsDragging)
        {
            if (pointer.UsesThreshold && Vector2.Distance(pointer.Position, pointer.PressPosition) < DragThreshold) return;
            if (IsTaken(pointer.Dragged, pointer)) return;
            pointer.IsDragging = true;
            Send<IBeginDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnBeginDrag(pointer));
        }

        if (pointer.Pressed != pointer.Dragged)
        {
            // A list has taken the finger away from a button on it.
            Send<IPointerUp>(pointer.Pressed, pointer, static (handler, pointer) => handler.OnPointerUp(pointer));
            pointer.Pressed = null;
            pointer.ClickTarget = null;
        }

        if (pointer.IsDragging) Send<IDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnDrag(pointer));
    }

    /// <summary>Whether something is for one finger, and another one has it. Of two that lie on it, the first that moves will.</summary>
    private bool IsTaken(SceneObject? target, PointerEvent by)
    {
        if (target is null || Nearest<IOneFinger>(target) != target) return false;
        foreach (var pointer in pointers)
            if (pointer != by && (pointer.IsDragging ? pointer.Dragged == target : pointer.Pressed == target && by.Pressed != target)) return true;
        return false;
    }

    private void Wait(PointerEvent pointer)
    {
        var target = Nearest<IPointerDown>(pointer.PressHit.Object);
        if (IsTaken(target, pointer)) pointer.PressPosition = pointer.Position;
        else if (target is null || Nearest<IPointerDown>(pointer.Hit.Object) != target) pointer.IsWaiting = false;
        else if (Vector2.Distance(pointer.Position, pointer.PressPosition) > Input.Rest)
        {
            var place = pointer.Position;
            pointer.Position = pointer.PressPosition;
            Press(pointer);
            pointer.Position = place;
        }
    }

    private void Release(PointerEvent pointer, bool isCanceled)
    {
        pointer.IsWaiting = false;
        Send<IPointerUp>(pointer.Pressed, pointer, static (handler, pointer) => handler.OnPointerUp(pointer));
        pointer.Pressed = null;
        var target = pointer.ClickTarget;
        // Of two fingers on a panel that closes, the first one counts.
        if (!isCanceled && pointer.CanClick && IsThere(target) && !World.IsEnding(target) && Nearest<IPointerClick>(pointer.Hit.Object) == target)
        {
            pointer.LastClicked = target;
            pointer.LastClickTime = World.Clock.UnscaledSeconds;
            pointer.LastClickPosition = pointer.Position;
            Send<IPointerClick>(target, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
        }

        if (pointer.IsDragging)
        {
            if (!isCanceled) SendUp<IDrop>(pointer.Hit.Object, pointer, static (handler, pointer) => handler.OnDrop(pointer));
            Send<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
        }

        pointer.ClickTarget = null;
        pointer.Dragged = null;
        pointer.IsDragging = false;
    }

    private void LetGo()
    {
        foreach (var pointer in pointers)
        {
            Release(pointer, isCanceled: true);
            MoveOver(pointer, null);
        }

        pointers.Clear();
        LeaveColliders();
    }

    /// <summary>Tells everything from the new place up that the pointer came, and what it left that it went.</summary>
    private static void MoveOver(PointerEvent pointer, SceneObject? place)
    {
        if (!IsThere(place)) place = null;
        if (pointer.Entered == place && place != null) return;
        pointer.Entered = place;
        var under = pointer.Under;
        for (var i = 0; i < under.Count; i++)
        {
            var left = under[i];
            if (place != null && left != null && place.Transform.IsBelow(left.Transform)) continue;
            under.RemoveAt(i--);
            Send<IPointerExit>(left, pointer, static (handler, pointer) => handler.OnPointerExit(pointer));
        }

        for (var above = place; above != null && !under.Contains(above); above = above.Parent)
        {
            under.Add(above);
            Send<IPointerEnter>(above, pointer, static (handler, pointer) => handler.OnPointerEnter(pointer));
        }
    }
}

public sealed partial class World
{
    private PointerSystem? pointers;

    public PointerSystem Pointers => pointers ??= System<PointerSystem>();
}
