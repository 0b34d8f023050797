/*
 * Turns the pointer's state into touch calls on colliders. TouchColliders compares what ColliderAt
 * finds with the object touched before, then tells of enter and exit, over, press, drag and
 * release in that order; LeaveColliders ends whatever is still going on.
 */
namespace Engine;

public sealed partial class PointerSystem
{
    private SceneObject? touched;
    private SceneObject? held;

    private void TouchColliders()
    {
        if (ColliderSpaces.Count == 0) return;
        var input = World.Input;
        var now = ColliderAt(input.Position);
        if (now != touched)
        {
            Tell(touched, static touch => touch.OnTouchExit());
            touched = now;
            Tell(now, static touch => touch.OnTouchEnter());
        }

        Tell(now, static touch => touch.OnTouchOver());
        if (input.WentDown)
        {
            // Stays the target until the release. A press on nothing leaves it null, so sliding
            // onto a collider later starts no drag.
            held = now;
            Tell(held, static touch => touch.OnTouchDown());
        }

        if (held is null) return;
        if (input.IsHeld) Tell(held, static touch => touch.OnTouchDrag());
        if (!input.WentUp) return;
        var released = held;
        held = null;
        Tell(released, static touch => touch.OnTouchUp());
    }

    private void LeaveColliders()
    {
        var released = held;
        var left = touched;
        // Both are cleared before anyone is told, so a handler that leads back here finds nothing
        // left to end.
        held = null;
        touched = null;
        Tell(released, static touch => touch.OnTouchUp());
        Tell(left, static touch => touch.OnTouchExit());
    }

    /// <summary>The nearest collider, unless a graphic that does not belong to its object lies in front.</summary>
    private SceneObject? ColliderAt(Vector2 point)
    {
        hits.Clear();
        FindAll(point, hits);
        // The list runs from front to back, so what stands before this index covers the collider.
        var index = hits.FindIndex(static hit => hit.Collider is not null);
        if (index < 0) return null;
        var found = hits[index].Object!;
        for (var i = 0; i < index; i++)
        {
            var graphic = hits[i].Object!.Transform;
            if (!graphic.IsBelow(found.Transform) && !found.Transform.IsBelow(graphic)) return null;
        }

        return found;
    }

    private static void Tell(SceneObject? target, Action<IColliderTouch> call)
    {
        if (IsThere(target)) target.Tell(call);
    }
}
