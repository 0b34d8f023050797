namespace Kit;

/// <summary>
/// A thing of a game that a finger can take hold of. Its object needs a collider, in 2D or 3D. Derived classes say what comes of it.
/// </summary>
public abstract class Grip : Component, IColliderTouch
{
    private const float Edge = 20;

    private Vector3 offset;
    private float distance;

    /// <summary>Where the finger is in the world, as far from the camera as the thing was when it was taken.</summary>
    protected Vector3 Finger => World.MainCamera!.ScreenToWorld(new(WithinReach(World), distance));

    /// <summary>Where the thing belongs to stay in the hand as it was taken.</summary>
    protected Vector3 Held => Finger + offset;

    /// <summary>
    /// Where the finger can take hold of something again. A mouse leaves the picture with its button down, but what it drops out there would be gone.
    /// </summary>
    /// <param name="signs">How much of the picture lies behind signs at the top.</param>
    public static Vector2 WithinReach(World world, float signs = Edge) =>
        Vector2.Clamp(world.Input.Position, new(Edge), world.Device.ScreenSize - new Vector2(Edge, signs));

    protected override void OnAuthored()
    {
        if (Get<Collider>() == null)
            throw new ArgumentException($"No finger can take hold of '{Object.Name}': it has no collider. Solid() gives it one.");
    }

    protected virtual void OnTake() { }

    /// <summary>Each frame until it is let go.</summary>
    protected virtual void OnPull() { }

    protected virtual void OnLetGo() { }

    void IColliderTouch.OnTouchDown()
    {
        distance = World.MainCamera!.WorldToScreen(Transform.Position).Z;
        offset = Transform.Position - Finger;
        OnTake();
    }

    void IColliderTouch.OnTouchDrag() => OnPull();

    void IColliderTouch.OnTouchUp() => OnLetGo();
}
