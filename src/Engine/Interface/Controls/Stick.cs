namespace Engine;

/// <summary>
/// A stick for one finger on an area that can be touched. Its ring stands where it was laid out or comes to where the finger goes down;
/// the knob follows the finger within <see cref="Reach"/>.
/// </summary>
[Requires(typeof(Rectangle))]
public class Stick : Component, IOneFinger, IPointerDown, IPointerUp, IDrag
{
    /// <summary>Lies below this object.</summary>
    public Rectangle? Ring;

    /// <summary>Lies below the ring.</summary>
    public Rectangle? Knob;

    /// <summary>How far the knob goes, in units of the canvas.</summary>
    public float Reach = 90;

    /// <summary>The ring comes to the finger; without this it stays where it is.</summary>
    public bool Floats = true;

    /// <summary>The ring is only seen while it is held.</summary>
    public bool HidesAtRest;

    /// <summary>A finger that goes farther than the knob pulls the ring along, so that turning back works at once.</summary>
    public bool IsPulledAlong;

    /// <summary>Below this share of the way there is no <see cref="Value"/>.</summary>
    public float DeadZone = 0.08f;

    public EventList Taken = new();

    /// <summary>Each frame while it is held: tells <see cref="Value"/>.</summary>
    public EventList<Vector2> Held = new();

    /// <summary>Tells the last <see cref="Value"/> before it was let go.</summary>
    public EventList<Vector2> LetGo = new();

    private PointerEvent? pointer;
    private Vector2 center;

    /// <summary>Where the ring goes back to, while it is held. A copy that is made meanwhile is under no finger.</summary>
    [Stored] private Vector3? home;

    public Rectangle Rectangle => (Rectangle)Transform;

    public bool IsHeld => pointer is not null;

    /// <summary>Which way and how far, at most 1 long.</summary>
    public Vector2 Value { get; private set; }

    public float Strength => Value.Length();

    /// <summary>1 long, or nothing in the middle.</summary>
    public Vector2 Direction => Value == Vector2.Zero ? default : Vector2.Normalize(Value);

    public void OnPointerDown(PointerEvent by)
    {
        if (Rectangle.ScreenToLocal(by.Position, by.PressCamera) is not { } point) return;
        pointer = by;
        center = point;
        home ??= Ring == null ? default : Ring.LocalPosition;
        if (Ring != null)
        {
            if (!Floats && Transform.ToLocal(Ring.Position) is var place) center = new(place.X, place.Y);
            Ring.Object.SetActive(true);
        }

        Follow();
        Taken.Raise();
    }

    public void OnPointerUp(PointerEvent by) => Release();

    /// <summary>Being something that can be dragged keeps lists further up from taking the finger away.</summary>
    public void OnDrag(PointerEvent by) { }

    /// <summary>Lets it go, whatever the finger does.</summary>
    public void Release()
    {
        if (!IsHeld) return;
        var last = Value;
        pointer = null;
        Value = default;
        Rest();
        LetGo.Raise(last);
    }

    protected override void OnChanged()
    {
        if (!IsHeld) Rest();
    }

    protected override void OnUpdate()
    {
        if (!IsHeld) return;
        Follow();
        Held.Raise(Value);
    }

    protected override void OnDisable() => Release();

    private void Follow()
    {
        if (Rectangle.ScreenToLocal(pointer!.Position, pointer.PressCamera) is not { } point) return;
        var way = point - center;
        var length = way.Length();
        if (length > Reach)
        {
            way *= Reach / length;
            if (IsPulledAlong) center = point - way;
        }

        Value = length < DeadZone * Reach ? default : way / Reach;
        if (Ring != null) Ring.Position = Transform.ToWorld(new(center, 0));
        if (Knob != null) Knob.LocalPosition = new(way, 0);
    }

    private void Rest()
    {
        if (Ring != null) Ring.Object.SetActive(!HidesAtRest);
        if (home is not { } place) return;
        home = null;
        if (Ring != null) Ring.LocalPosition = place;
        if (Knob != null) Knob.LocalPosition = Vector3.Zero;
    }
}
