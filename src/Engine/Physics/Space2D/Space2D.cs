/*
 * Runs the physics of a plane by handing bodies, joints and contacts to Aether and reading the
 * results back. Advance cuts a step into small ones; in each, the library calls MayTouch, Mix and
 * Press from within Step, and afterwards Retrieve and ReadContacts take over what came of it.
 * Press and ReadContacts both go through Read, which fills one Meeting per pair. Lengths in the
 * library are the engine's times LengthFactor, so what comes back is divided by it.
 */
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Contacts;
using Touching = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using Vector3 = System.Numerics.Vector3;

namespace Engine;

/// <summary>The 2D space, on Aether.</summary>
internal sealed partial class Space2D : PhysicsSpace
{
    private nkast.Aether.Physics2D.Dynamics.World? library;
    private nkast.Aether.Physics2D.Dynamics.Body? ground;

    public nkast.Aether.Physics2D.Dynamics.World Library => library ??= MakeLibrary();

    /// <summary>What joints without a second body are pinned to.</summary>
    public nkast.Aether.Physics2D.Dynamics.Body Ground => ground ??= Library.CreateBody();

    /// <summary>Chains need small steps to hold, the rest does as well with one.</summary>
    public int SmallSteps => Joints.Count > 0 ? 4 : 1;

    private protected override Rigid Make(Engine.Transform place, Engine.Body? body, int number) => new Rigid2D(this, place, body, number);

    /// <summary>
    /// The casts hold because Make gives this space nothing but Rigid2D.
    /// </summary>
    private protected override JointLink Tie(Joint joint, Rigid own, Rigid? other) =>
        JointLink2D.Tie(joint, this, (Rigid2D)own, (Rigid2D?)other);

    private protected override void Reconsider(Rigid a, Rigid b)
    {
        foreach (var collider in a.Colliders) collider.Refresh();
    }

    private protected override void Advance(float seconds)
    {
        var count = SmallSteps;
        for (var i = 0; i < count; i++)
        {
            // Comes before each Step, so that what it applies acts in every small step and not in
            // the first alone.
            foreach (var body in Bodies) ((Rigid2D)body).PushAgain();
            foreach (var joint in Joints) (joint.Link as JointLink2D)?.CountTurns();
            Library.Step(seconds / count);
            Retrieve();
            ReadContacts();
            // Hands over one divided by the small step: 0.02 seconds in 4 steps gives 4 / 0.02 =
            // 200, which is 1 / 0.005.
            foreach (var joint in Joints) (joint.Link as JointLink2D)?.Sum(count / seconds);
        }
    }

    private protected override void RetrieveGround()
    {
        // Asks the field, not the property, which would create a ground that no joint needs.
        if (ground is null) return;
        Rigid2D.Halt(ground);
        ground.SetTransform(Flat.Zero, 0);
    }

    private nkast.Aether.Physics2D.Dynamics.World MakeLibrary()
    {
        // Without gravity of its own, the library moves bodies only by what is given to them.
        var made = new nkast.Aether.Physics2D.Dynamics.World(Flat.Zero);
        made.ContactManager.ContactFilter = MayTouch;
        made.ContactManager.PreSolve = Mix;
        made.ContactManager.PostSolve = Press;
        return made;
    }

    private bool MayTouch(Fixture one, Fixture other)
    {
        // Needs each fixture to carry a Piece2D with an owner as its Tag.
        var a = ((Piece2D)one.Tag).Owner!;
        var b = ((Piece2D)other.Tag).Owner!;
        return !a.IsTrigger && !b.IsTrigger && MayMeet(a, b) && !AreJoined(a.Rigid!, b.Rigid!);
    }

    private static void Mix(Touching contact, ref Manifold before)
    {
        var a = ((Piece2D)contact.FixtureA.Tag).Owner!;
        var b = ((Piece2D)contact.FixtureB.Tag).Owner!;
        (contact.Friction, contact.Restitution) = Surface.Mix(a.Surface, b.Surface);
    }

    /// <summary>Only here are the impulses of fast impacts told, and what touches for a part of the step only.</summary>
    private void Press(Touching contact, ContactVelocityConstraint solved)
    {
        var meeting = Read(contact);
        for (var i = 0; i < solved.pointCount; i++) meeting.Impulse += solved.points[i].normalImpulse / LengthFactor;
    }

    private void ReadContacts()
    {
        var list = Library.ContactList;
        // The list is a ring whose head holds no contact, so an empty one ends at once.
        for (var contact = list.Next; contact != list; contact = contact.Next)
        {
            if (!contact.IsTouching || !contact.Enabled) continue;
            var a = ((Piece2D)contact.FixtureA.Tag).Owner!;
            var b = ((Piece2D)contact.FixtureB.Tag).Owner!;
            if (a.Rigid!.WasAwake || b.Rigid!.WasAwake) Read(contact);
        }
    }

    private Meeting Read(Touching contact)
    {
        var a = ((Piece2D)contact.FixtureA.Tag).Owner!;
        var b = ((Piece2D)contact.FixtureB.Tag).Owner!;
        var meeting = MarkContact(a, b);
        contact.GetWorldManifold(out var normal, out FixedArray2<Flat> points);
        // The library's normal points from fixture A to B; the sign makes it point to meeting.A,
        // whichever way round the pair was marked.
        meeting.Normal = new Vector3(normal.X, normal.Y, 0) * (meeting.A == a ? -1 : 1);
        // Points and velocity stay those of the first reading, while the normal is renewed.
        if (meeting.PointCount > 0) return meeting;
        for (var i = 0; i < contact.Manifold.PointCount; i++)
            meeting.AddPoint(new(points[i].X / LengthFactor, points[i].Y / LengthFactor, a.Rigid!.Position.Z));
        meeting.Velocity = meeting.B.Rigid!.OldVelocityAt(meeting.Points[0]) - meeting.A.Rigid!.OldVelocityAt(meeting.Points[0]);
        return meeting;
    }
}
