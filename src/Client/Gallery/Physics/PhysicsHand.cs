/*
 * Lets the pointer pull a toy on a spring and throw it. The component's own object is a kinematic
 * body that follows the pointer, and Grab puts a spring on the toy with that body as its other
 * end. OnUpdate grabs, moves, releases and draws in this order, and a grip that is not null marks
 * a toy in hand. Release removes the spring, limits the speed and offers the toy to the hooks.
 */
namespace Client.Gallery;

/// <summary>Grabs the toy under the pointer with a rubber band, so that it can be swung and thrown.</summary>
internal sealed class PhysicsHand : Component
{
    private const float Strength = 160, Damping = 16, Calm = 4, Fastest = 24;
    private Body3D hand = null!;
    private LineRenderer band = null!;
    private SpringJoint? grip;
    private float usualDrag;

    /// <summary>The toy that hangs on it.</summary>
    public Body? Held => grip is var held && held != null ? held.Body : null;

    protected override void OnCreate()
    {
        hand = Object.Add<Body3D>();
        hand.Kind = BodyKind.Kinematic;
        band = World.Create<LineRenderer>("Band");
        band.Look = new() { StartWidth = 0.2f, EndWidth = 0.1f, StartColor = Color.Rgb(0xFFB01F), EndColor = Color.Rgb(0xFFF6E5) };
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface()) Grab();
        if (Held is var held && held != null)
        {
            // The depth found at the grab is kept, so the toy is pulled within one upright plane.
            Transform.Position = Aim(Transform.Position.Z);
            if (!input.IsHeld) Release(held);
        }

        Draw();
    }

    private void Grab()
    {
        var ray = World.MainCamera!.ScreenToRay(World.Input.Position);
        // A finger is thick: what lies beside its middle counts as well.
        var hit = World.Physics3D.Ray(ray.Origin, ray.Direction) ?? World.Physics3D.Sweep(Probe.Ball(0.35f), ray.Origin, ray.Direction);
        if (hit is not { Body: { Kind: BodyKind.Dynamic } body } found) return;
        // The hand jumps to the toy before the spring is tied, otherwise the spring would start
        // out stretched and jerk it.
        Transform.Position = Aim(found.Point.Z);
        grip = body.Object.Add<SpringJoint>();
        grip.Other = hand;
        grip.OtherAnchor = Vector3.Zero;
        // Kept in the toy's own space, so that the band stays on the same spot while the toy
        // turns.
        grip.Anchor = body.Transform.ToLocal(found.Point);
        grip.Longest = 0.05f;
        // Scaled by mass, so that heavy and light toys follow the pointer alike.
        grip.Strength = Strength * body.Mass;
        grip.Damping = Damping * body.Mass;
        // A band alone would let it circle for ever.
        (usualDrag, body.Drag) = (body.Drag, Calm);
        World.Find<PhysicsScore>()?.Begin();
    }

    private void Release(Body held)
    {
        // It must be gone at once: the search for a joint below would find this very spring, and
        // no toy would ever be hung up.
        grip!.DestroyNow();
        grip = null;
        held.Drag = usualDrag;
        var speed = held.Velocity.Length();
        // Keeps the direction and cuts the speed: at 48 the velocity is halved to 24.
        if (speed > Fastest) held.Velocity *= Fastest / speed;
        // What still hangs on a joint, such as the shelf, gets no second rope.
        if (held.Get<Joint>() != null || held.Get<PhysicsToy>() is not { } toy) return;
        foreach (var hook in World.FindAll<PhysicsHook>())
        {
            if (!hook.Reaches(held)) continue;
            hook.Hang(held, toy.Top);
            return;
        }
    }

    private Vector3 Aim(float z)
    {
        var ray = World.MainCamera!.ScreenToRay(World.Input.Position);
        // A ray that does not meet the plane yields its own origin. The lower bound keeps the hand
        // just above the ground.
        var at = ray.At(ray.Meet(new(0, 0, z), Vector3.UnitZ) ?? 0);
        return at with { Y = MathF.Max(at.Y, 0.1f) };
    }

    private void Draw()
    {
        band.Points.Clear();
        if (Held is var held && held == null) return;
        band.Points.Add(Transform.Position);
        band.Points.Add(held.Transform.ToWorld(grip!.Anchor));
    }
}
