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

    /// <summary>Of those that are down the one that came last.</summary>
    public PointerEvent? ped => World.Pointers.On(this);

    void IPointerDown.OnPointerDown(PointerEvent pointer) => onPointerDown.Tell();

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        // The others go on.
        if (!World.Pointers.All.Any(other => other != pointer && other.Pressed == Object)) onPointerUp.Tell();
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (ped == pointer) onDrag.Tell(pointer.Movement / World.Device.ScreenSize);
    }
}
