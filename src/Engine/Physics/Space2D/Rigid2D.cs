/*
 * Carries one body of the 2D library through the engine's steps. Apply takes over the settings and
 * calls Settle, which makes missing fixtures and spreads the mass; Push works out one force and
 * torque, PushAgain hands them over for each small step, and Read brings pose and motion back. The
 * library knows x, y and the turn about z, so depth and tilt stay as the engine has them. Shapes
 * are made for one mirror side, and lengths are multiplied by LengthFactor on the way in and
 * divided on the way out.
 */
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

internal sealed class Rigid2D : Rigid
{
    /// <summary>In metres a second; slower things cannot pass through each other.</summary>
    private const float FastSpeed = 8;

    /// <summary>In radians. Beside larger angles the little that a slow wheel turns in a step would be lost.</summary>
    private const float MostTurned = 10 * MathF.Tau;

    private readonly Space2D space;
    private readonly nkast.Aether.Physics2D.Dynamics.Body body;
    /// <summary>
    /// 1 while the front shows, -1 for the back; the shapes and the centre of mass have their x
    /// turned by it.
    /// </summary>
    private float mirror = 1;
    /// <summary>
    /// In radians a second; the first value holds until Apply brings the one from the settings.
    /// </summary>
    private float fastestSpin = 50;
    private Flat force;
    private float torque;
    /// <summary>
    /// 1 for an axis that may move and 0 for a frozen one, so multiplying by it removes the frozen
    /// part.
    /// </summary>
    private Vector3 free = Vector3.One;

    public Rigid2D(Space2D space, Transform place, Body? settings, int number) : base(space, place, settings, number)
    {
        this.space = space;
        body = space.Library.CreateBody(Flat.Zero, 0, settings is null ? BodyType.Static : BodyType.Dynamic);
        // Push adds gravity itself, with the body's own share; the library's would come on top.
        body.IgnoreGravity = true;
    }

    public nkast.Aether.Physics2D.Dynamics.Body Library => body;

    public override bool IsAwake => body.BodyType != BodyType.Static && body.Awake;

    /// <summary>
    /// One NaN or infinity spoils the whole sum, even infinity minus infinity, so a single test
    /// covers six values.
    /// </summary>
    public override bool IsNumber =>
        float.IsFinite(body.Position.X + body.Position.Y + body.Rotation + body.LinearVelocity.X + body.LinearVelocity.Y + body.AngularVelocity);

    protected override Vector3 PresentCenter => new(body.WorldCenter.X / space.LengthFactor, body.WorldCenter.Y / space.LengthFactor, Position.Z);

    public override void Wake() => body.Awake = true;

    public override void Sleep() => body.Awake = false;

    public override void Retrieve()
    {
        // Switched off, the body has no contacts or boxes in the broad phase while its pose is put
        // back to the engine's last one.
        body.Enabled = false;
        Halt(body);
        SetPose(Position, Rotation);
        body.Enabled = true;
    }

    /// <summary>Also something that never moves has a velocity in there, and may not change it.</summary>
    public static void Halt(nkast.Aether.Physics2D.Dynamics.Body body)
    {
        var isStatic = body.BodyType == BodyType.Static;
        if (isStatic) body.BodyType = BodyType.Kinematic;
        body.LinearVelocity = Flat.Zero;
        body.AngularVelocity = 0;
        if (isStatic) body.BodyType = BodyType.Static;
    }

    public override Vector3 SpinFrom(Vector3 impulse)
    {
        // The impulse takes the factor twice and is divided by the inertia about the centre: 3 at
        // a factor of 2 and an inertia of 6 gives 12 / 6 = 2 radians a second.
        var inertia = CentralInertia;
        return inertia > 0 && !body.FixedRotation ? new(0, 0, impulse.Z * space.LengthFactor * space.LengthFactor / inertia) : default;
    }

    public override void Dispose()
    {
        // Has to come before the removal, which empties the lists of contacts and joints it walks
        // through.
        WakeNeighbours();
        foreach (var collider in Colliders) Detach(collider);
        space.Library.Remove(body);
    }

    public override void Settle()
    {
        var area = 0f;
        foreach (var part in Colliders)
        {
            var collider = (Collider2D)part;
            // An empty list means not made yet or cleared by Detach, so calling Settle again makes
            // nothing twice.
            if (collider.Pieces.Count == 0)
            {
                collider.Make(new(collider.Fit, mirror, space.LengthFactor));
                foreach (var piece in collider.Pieces) piece.Attach(body, collider.IsTrigger);
            }

            if (collider.IsTrigger) continue;
            // Triggers are left out above, as they carry no mass; Weigh divides the mass by this
            // area.
            foreach (var piece in collider.Pieces) area += piece.Shape.MassData.Area;
        }

        if (Body is not null) Weigh(Body, area);
    }

    protected override void Detach(Collider collider)
    {
        WakeNeighbours();
        foreach (var piece in ((Collider2D)collider).Pieces)
        {
            if (piece.Fixture is not { } fixture) continue;
            body.Remove(fixture);
            // The library remembers it for a while, and would keep a whole level in memory.
            fixture.Tag = null;
        }

        ((Collider2D)collider).Pieces.Clear();
    }

    protected override void Apply(Body settings, float step)
    {
        var kind = settings.Kind switch { BodyKind.Dynamic => BodyType.Dynamic, BodyKind.Kinematic => BodyType.Kinematic,
            _ => BodyType.Static };
        if (body.BodyType != kind) body.BodyType = kind;
        body.FixedRotation = (settings.Frozen & Axes.TurnZ) != 0;
        free = Engine.Body.FreeAxes((int)settings.Frozen >> 1);
        body.SleepingAllowed = settings.CanSleep;
        fastestSpin = settings.FastestSpin * MathF.PI / 180;
        // Comes last, because Weigh depends on the body type and the fixed rotation set above.
        Settle();
    }

    protected override void SetPose(Vector3 position, Quaternion rotation)
    {
        var (angle, mirrored) = Flatten(rotation);
        // Shapes made for the other side no longer fit after a turn from front to back.
        if (mirrored != mirror)
        {
            mirror = mirrored;
            foreach (var collider in Colliders) collider.Refresh();
        }

        body.SetTransform(new Flat(position.X, position.Y) * space.LengthFactor, angle);
        Wake();
        // Bodies resting on or tied to this one would otherwise sleep on as if it had not moved.
        WakeNeighbours();
    }

    protected override void SetMotion(Vector3 velocity, Vector3 spin)
    {
        if (body.BodyType == BodyType.Static) return;
        body.LinearVelocity = new Flat(velocity.X, velocity.Y) * space.LengthFactor;
        body.AngularVelocity = spin.Z;
    }

    protected override void Push(Body settings, float step)
    {
        var small = step / space.SmallSteps;
        // A drag of 30 and a small step of 0.1 give 30 / 4 = 7.5, so 1 - 0.75 = 0.25 of the speed
        // is left; with the plain 30 it would be 1 - 3 = -2.
        body.LinearDamping = Damping(settings.Drag, small);
        body.AngularDamping = Damping(settings.SpinDrag, small);
        body.IsBullet = settings.Detection == Detection.Continuous || body.LinearVelocity.LengthSquared() > FastSpeed * FastSpeed;
        var gain = space.Gravity * settings.GravityShare * settings.UsedMass;
        torque = 0;
        if (settings.HasForces)
        {
            var (push, turning, spinGain) = settings.TakeForces();
            gain += push;
            // The turning is a torque and takes the factor twice. The spin gain is an
            // acceleration, made a torque by an inertia that is already in library units.
            torque = turning.Z * space.LengthFactor * space.LengthFactor + spinGain.Z * CentralInertia;
            // PushAgain skips sleeping bodies, so without this the forces just taken would be
            // lost.
            Wake();
        }

        gain *= free * space.LengthFactor;
        force = new(gain.X, gain.Y);
    }

    /// <summary>The library forgets forces after each small step.</summary>
    public void PushAgain()
    {
        // Applying a force wakes a body, so gravity alone would keep a resting one awake for ever.
        if (!body.Awake || body.BodyType != BodyType.Dynamic) return;
        body.ApplyForce(force, body.WorldCenter);
        if (torque != 0) body.ApplyTorque(torque);
    }

    protected override void Read(out Vector3 position, out Quaternion rotation, out Vector3 velocity, out Vector3 spin)
    {
        if (MathF.Abs(body.AngularVelocity) > fastestSpin) body.AngularVelocity = MathF.CopySign(fastestSpin, body.AngularVelocity);
        if (free.X * free.Y == 0) HoldAxes();
        var place = body.Position;
        // Whole turns are taken off, which leaves the pose and its contacts as they are: 70
        // becomes 70 - 11 * 6.2832, about 0.885.
        if (MathF.Abs(body.Rotation) > MostTurned) body.SetTransformIgnoreContacts(ref place, MathF.IEEERemainder(body.Rotation, MathF.Tau));
        position = new(place.X / space.LengthFactor, place.Y / space.LengthFactor, Position.Z);
        // Just the difference in angle is put on top of the engine's rotation, about the world's
        // z, so its tilt survives. Below 1e-7 the old rotation is returned as it is, and a resting
        // body gathers no rounding errors.
        var turned = body.Rotation - Flatten(Rotation).Angle;
        rotation = MathF.Abs(turned) < 1e-7f ? Rotation
            : Quaternion.Normalize(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turned) * Rotation);
        velocity = new(body.LinearVelocity.X / space.LengthFactor, body.LinearVelocity.Y / space.LengthFactor, 0);
        spin = new(0, 0, body.AngularVelocity);
    }

    /// <summary>The library cannot freeze an axis, so what moved along it is taken back.</summary>
    private void HoldAxes()
    {
        var place = body.Position;
        var motion = body.LinearVelocity;
        if (free.X == 0)
        {
            place.X = Position.X * space.LengthFactor;
            motion.X = 0;
        }

        if (free.Y == 0)
        {
            place.Y = Position.Y * space.LengthFactor;
            motion.Y = 0;
        }

        // Setting a pose or velocity can wake the body, so its state is put back at the end.
        var isAwake = body.Awake;
        if (place != body.Position) body.SetTransform(place, body.Rotation);
        if (motion != body.LinearVelocity) body.LinearVelocity = motion;
        body.Awake = isAwake;
    }

    /// <summary>
    /// The library counts inertia from the body's origin, and writing it expects the same; Weigh
    /// therefore adds the mass times squared distance back.
    /// </summary>
    private float CentralInertia => body.Inertia - body.Mass * body.LocalCenter.LengthSquared();

    /// <summary>Explicit in the library: at a high drag the plain value would turn the motion round.</summary>
    private static float Damping(float drag, float step) => MathF.Max(drag, 0) / (1 + MathF.Max(drag, 0) * step);

    /// <summary>The angle about z, and whether the object shows its back. Figures that look the other way are turned about y.</summary>
    private static (float Angle, float Mirror) Flatten(Quaternion rotation)
    {
        // A turn by a moves up to (-sin a, cos a), from which Atan2 gets a back. Half a turn about
        // y leaves up alone but sends right to (-1, 0), and the cross product of -1 reveals the
        // back.
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        return (MathF.Atan2(-up.X, up.Y), right.X * up.Y - right.Y * up.X < 0 ? -1 : 1);
    }

    private void Weigh(Body settings, float area)
    {
        // One density for all solid pieces makes their masses add up to the wanted one: a mass of
        // 10 over areas 2 and 3 gives a density of 2, so 4 and 6.
        foreach (var part in Colliders)
            foreach (var piece in ((Collider2D)part).Pieces)
                piece.Shape.Density = part.IsTrigger || area <= 0 ? 0 : settings.UsedMass / area;
        Center = default;
        if (body.BodyType != BodyType.Dynamic) return;
        body.ResetMassData();
        // Only triggers or shapes without area: the densities give no mass, so mass and inertia
        // are set by hand after the reset.
        if (area <= 0)
        {
            body.Mass = settings.UsedMass;
            if (!body.FixedRotation) body.Inertia = settings.UsedMass * 0.1f * space.LengthFactor * space.LengthFactor;
        }

        var least = settings.UsedMass * LeastInertia;
        if (JointCount > 0 && !body.FixedRotation && CentralInertia < least)
            body.Inertia = least + body.Mass * body.LocalCenter.LengthSquared();

        if (settings.CenterOfMass is { } center)
        {
            center *= Scale * space.LengthFactor;
            body.LocalCenter = new(center.X * mirror, center.Y);
        }

        // Turned by the mirror a second time, which cancels the first, so Center does not depend
        // on the side that shows.
        Center = new Vector3(body.LocalCenter.X * mirror, body.LocalCenter.Y, 0) / space.LengthFactor;
    }

    private void WakeNeighbours()
    {
        for (var edge = body.ContactList; edge != null; edge = edge.Next)
            if (edge.Other.BodyType == BodyType.Dynamic) edge.Other.Awake = true;
        for (var edge = body.JointList; edge != null; edge = edge.Next)
            if (edge.Other.BodyType == BodyType.Dynamic) edge.Other.Awake = true;
    }
}
