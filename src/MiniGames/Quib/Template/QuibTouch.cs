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

    /// <summary>The finger, as long as it is down.</summary>
    public PointerEvent? ped { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        ped = pointer;
        onPointerDown?.Invoke();
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer)
    {
        if (ped != pointer) return;
        onPointerUp?.Invoke();
        ped = null;
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (ped == pointer) onDrag?.Invoke(pointer.Movement / World.Device.ScreenSize);
    }

    /// <summary>It would not hear the finger go.</summary>
    protected override void OnDisable() => ped = null;
}
