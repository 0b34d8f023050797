using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The 3D space, on Jitter.</summary>
internal sealed partial class Space3D : PhysicsSpace
{
    /// <summary>Towers, chains and figures need four; more pays less than it costs.</summary>
    public const int SmallSteps = 4;

    /// <summary>Whatever meets more slowly comes to rest instead of trembling. In metres a second, as for the library.</summary>
    private const float LeastBounce = 1;

    /// <summary>The share of what a body without frozen axes would yield.</summary>
    private const float LeastYield = 0.05f;

    private readonly Dictionary<ulong, Collider3D> owners = [];
    private readonly List<float> impulses = [];
    private readonly List<(ArbiterKey Key, RigidBodyShape A, RigidBodyShape B)> overlaps = [];
    private Jitter2.World? library;

    public Jitter2.World Library => library ??= MakeLibrary();

    /// <summary>The collider that a shape of the library belongs to.</summary>
    public Collider3D Owner(RigidBodyShape shape)
    {
        var rigid = (Rigid3D)shape.RigidBody.Tag!;
        return rigid.Colliders.Count == 1 ? (Collider3D)rigid.Colliders[0] : owners[shape.ShapeId];
    }

    public void Own(RigidBodyShape shape, Collider3D owner) => owners[shape.ShapeId] = owner;

    public void Disown(RigidBodyShape shape) => owners.Remove(shape.ShapeId);

    protected override void OnClose()
    {
        base.OnClose();
        // Colliders leave with the next question. One that came later would write into memory that others have by then.
        Synchronize();
        // Whoever outlives the world, as what comes while it closes, needs it still. The library gives it back once nobody knows it.
        if (Rigids.Count > 0) return;
        library?.Dispose();
        library = null;
    }

    private protected override Rigid Make(Transform place, Body? body, int number) => new Rigid3D(this, place, body, number);

    /// <summary>The library takes the larger values of two bodies when they begin to touch, so both get what the pair shall have.</summary>
    public void Mix(RigidBodyShape a, RigidBodyShape b)
    {
        var one = a.RigidBody;
        var other = b.RigidBody;
        var (friction, bounce) = Surface.Mix(Owner(a).Surface, Owner(b).Surface);
        one.Friction = friction;
        one.Restitution = bounce;
        other.Friction = friction;
        other.Restitution = bounce;
    }

    /// <summary>
    /// Whether a touch is one for the solver. Where frozen axes let neither side give way, it would part them by a turn, about next to
    /// nothing at worst, and fling them out of the world: so how deep they lie in each other does not count, or they only hear of the touch.
    /// </summary>
    public bool CanPart(RigidBodyShape a, RigidBodyShape b, Vector3 pointA, ref JVector pointB, Vector3 normal, float depth)
    {
        var one = (Rigid3D)a.RigidBody.Tag!;
        var other = (Rigid3D)b.RigidBody.Tag!;
        if (!one.IsHeld && !other.IsHeld) return true;
        var least = (one.FreeYield + other.FreeYield) * LeastYield;
        if (one.Yield(normal) + other.Yield(normal) > least) return true;
        if (depth > 0) pointB = pointA;
        if (one.Yield(pointA, normal) + other.Yield(pointA, normal) > least) return true;
        if (depth < 0) return false;
        var meeting = MarkContact(Owner(a), Owner(b));
        meeting.Normal = normal * (meeting.A == Owner(a) ? -1 : 1);
        meeting.AddPoint(pointA / LengthFactor);
        meeting.Velocity = meeting.B.Rigid!.OldVelocityAt(meeting.Points[0]) - meeting.A.Rigid!.OldVelocityAt(meeting.Points[0]);
        return false;
    }

    private protected override JointLink Tie(Joint joint, Rigid own, Rigid? other) => JointLink3D.Tie(joint, this, own, other);

    private protected override void Reconsider(Rigid a, Rigid b)
    {
        foreach (var contact in ((Rigid3D)a).Library.Contacts.ToArray())
            if (contact.Body1.Tag == b || contact.Body2.Tag == b) Library.Remove(contact);
    }

    public bool MayCollide(Collider a, Collider b) => MayMeet(a, b) && !AreJoined(a.Rigid!, b.Rigid!);

    private protected override void Advance(float seconds)
    {
        impulses.Clear();
        KeepAwake();
        Library.Step(seconds, false);
        Retrieve();
    }

    /// <summary>
    /// At the end of a step the library chooses who sleeps from the next one on, and waking does not change its mind. Whoever was pushed or lost
    /// his ground in between would hang in the air for good.
    /// </summary>
    private void KeepAwake()
    {
        var bodies = Library.RigidBodies;
        for (var i = 0; i < bodies.ActiveCount; i++)
            if (CalmSeconds(bodies[i]) == 0) IsWanted(bodies[i].Island) = true;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "InternalSleepTime")]
    private static extern ref float CalmSeconds(RigidBody body);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "MarkedAsActive")]
    private static extern ref bool IsWanted(Island island);

    private protected override void RetrieveGround() => Rigid3D.Halt(Library.NullBody);

    private Jitter2.World MakeLibrary()
    {
        var made = new Jitter2.World
        {
            SubstepCount = SmallSteps,
            SolverIterations = (6, 4),
            SolveMode = SolveMode.Deterministic,
            Gravity = JVector.Zero,
            BroadPhaseFilter = new MeetingFilter(this),
            NarrowPhaseFilter = new ContactFilter3D(this),
        };
        FindInOrder(made);
        made.PostSubStep += _ =>
        {
            ReadContacts(made);
            foreach (var joint in Joints) (joint.Link as JointLink3D)?.Sum();
        };
        return made;
    }

    /// <summary>
    /// The library looks for contacts in the order of hash codes, which are others each time that the program starts, and what comes first
    /// counts. Here it finds them in the order in which their shapes were made: the same seed and the same touches give the same game.
    /// </summary>
    private void FindInOrder(Jitter2.World world)
    {
        ref var detect = ref DetectOf(world);
        var find = detect;
        var note = new Action<IDynamicTreeProxy, IDynamicTreeProxy>(Note);
        detect = static (_, _) => { };
        world.PreStep += _ =>
        {
            overlaps.Clear();
            world.DynamicTree.EnumerateOverlaps(note);
            overlaps.Sort(static (a, b) => a.Key.Key1 != b.Key.Key1 ? a.Key.Key1.CompareTo(b.Key.Key1) : a.Key.Key2.CompareTo(b.Key.Key2));
            foreach (var (_, a, b) in overlaps) find(a, b);
        };
    }

    private void Note(IDynamicTreeProxy a, IDynamicTreeProxy b)
    {
        var one = (RigidBodyShape)a;
        var other = (RigidBodyShape)b;
        if (one.ShapeId > other.ShapeId) (one, other) = (other, one);
        overlaps.Add((new(one.ShapeId, other.ShapeId), one, other));
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "detect")]
    private static extern ref Action<IDynamicTreeProxy, IDynamicTreeProxy> DetectOf(Jitter2.World world);

    /// <summary>The library keeps the impulses of its last small step only, so they are added up after each.</summary>
    private void ReadContacts(Jitter2.World world)
    {
        var contacts = world.RawData.ActiveContacts;
        var isFirst = impulses.Count == 0;
        passes = isFirst ? 1 : passes + 1;
        for (var i = 0; i < contacts.Length; i++)
        {
            ref var data = ref contacts[i];
            var sum = 0f;
            var used = (data.UsageMask | data.UsageMask >> 4) & 15;
            if ((used & 1) != 0) sum += data.Contact0.Impulse;
            if ((used & 2) != 0) sum += data.Contact1.Impulse;
            if ((used & 4) != 0) sum += data.Contact2.Impulse;
            if ((used & 8) != 0) sum += data.Contact3.Impulse;
            if (isFirst) impulses.Add(sum);
            else impulses[i] += sum;
        }

        if (passes < SmallSteps) return;
        for (var i = 0; i < contacts.Length; i++) Take(ref contacts[i], impulses[i]);
    }

    private int passes;

    private void Take(ref ContactData data, float impulse)
    {
        var used = (data.UsageMask | data.UsageMask >> 4) & 15;
        if (used == 0) return;
        var (a, b) = Mix(ref data);
        var meeting = MarkContact(a, b);
        meeting.Impulse += impulse / LengthFactor;
        var side = meeting.A == a ? -1 : 1;
        var body = data.Body1.Data.Position;
        if ((used & 1) != 0) Take(meeting, data.Contact0, body, side);
        if ((used & 2) != 0) Take(meeting, data.Contact1, body, side);
        if ((used & 4) != 0) Take(meeting, data.Contact2, body, side);
        if ((used & 8) != 0) Take(meeting, data.Contact3, body, side);
        meeting.Velocity = meeting.B.Rigid!.OldVelocityAt(meeting.Points[0]) - meeting.A.Rigid!.OldVelocityAt(meeting.Points[0]);
        if (impulse > 0 && data.Restitution > 0) ThrowBack(meeting, data.Restitution);
    }

    /// <summary>
    /// Of fast bodies the library sees meetings coming, and brakes them before they touch: then they have no speed left to return with.
    /// So they get here what is missing.
    /// </summary>
    private void ThrowBack(Meeting meeting, float bounce)
    {
        var a = (Rigid3D)meeting.A.Rigid!;
        var b = (Rigid3D)meeting.B.Rigid!;
        var normal = meeting.Normal;
        var speed = Vector3.Dot(meeting.Velocity, normal) * LengthFactor;
        if (speed < LeastBounce || !(a.Library.EnableCcd || b.Library.EnableCcd)) return;
        var middle = default(Vector3);
        for (var i = 0; i < meeting.PointCount; i++) middle += meeting.Points[i] * (LengthFactor / meeting.PointCount);
        var missing = speed * bounce - Vector3.Dot(a.VelocityAt(middle) - b.VelocityAt(middle), normal);
        var yield = a.Yield(middle, normal) + b.Yield(middle, normal);
        // What is held fast on the way of a moving wall cannot be thrown anywhere.
        if (missing <= 0 || yield <= 0) return;
        var push = missing / yield;
        a.Hit(middle, normal * push);
        b.Hit(middle, normal * -push);
        meeting.Impulse += push / LengthFactor;
    }

    private (Collider3D, Collider3D) Mix(ref ContactData data)
    {
        var a = owners[data.Key.Key1];
        var b = owners[data.Key.Key2];
        (data.Friction, data.Restitution) = Surface.Mix(a.Surface, b.Surface);
        return (a, b);
    }

    private void Take(Meeting meeting, in ContactData.Contact contact, JVector body, int side)
    {
        meeting.Normal = (Vector3)contact.Normal * side;
        meeting.AddPoint((Vector3)(body + contact.RelativePosition1) / LengthFactor);
    }
}
