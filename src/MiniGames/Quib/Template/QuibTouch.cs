namespace Quib;

/// <summary>
/// Lies over the level and hears the finger. Each one that comes down takes the place of the one before, unless the class is an
/// <see cref="IOneFinger"/>.
/// </summary>
public abstract class QuibTouch<TSelf> : QuibMonoSingleton<TSelf>, IPointerDown, IPointerUp, IDrag where TSelf : QuibTouch<TSelf>
{
    public Action? onPointerDown;
    public Action? onPointerUp;

    /// <summary>Hears each move as a share of the screen.</summary>
    public Action<Vector2>? onDrag;

    /// <summary>One that was down before, and counts again when the last one goes.</summary>
    private PointerEvent? other;

    /// <summary>The finger that came down last, as long as one is down.</summary>
    public PointerEvent? ped { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        other = ped;
        ped = pointer;
        onPointerDown.Tell();
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        if (pointer == other) other = null;
        if (ped != pointer) return;
        if (other is null) onPointerUp.Tell();
        ped = other;
        other = null;
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (ped == pointer) onDrag.Tell(pointer.Movement / World.Device.ScreenSize);
    }

    /// <summary>It would not hear the finger go.</summary>
    protected override void OnDisable() => ped = other = null;
}
