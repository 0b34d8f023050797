namespace Quib;

/// <summary>Lies over the level and hears the finger.</summary>
public abstract class QuibTouch<TSelf> : QuibMonoSingleton<TSelf>, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag where TSelf : QuibTouch<TSelf>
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
        onPointerUp?.Invoke();
        ped = null;
    }

    void IBeginDrag.OnBeginDrag(PointerEvent pointer) => ped = pointer;

    void IDrag.OnDrag(PointerEvent pointer)
    {
        onDrag?.Invoke(pointer.Movement / World.Device.ScreenSize);
        ped = pointer;
    }

    void IEndDrag.OnEndDrag(PointerEvent pointer) => ped = null;
}
