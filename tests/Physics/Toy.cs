/*
 * Builds balls, boxes and floors for physics tests, in the 2D or the 3D space according to one
 * flag, and records the contact and trigger calls that an object gets. The shape helpers create an
 * object, place it and add the matching collider; those that return a body finish with AddBody.
 * Nothing here steps the world: the test does that, then reads the outcome from an Ear or compares
 * places with Near.
 */
namespace Tests.Physics;

/// <summary>Small things for both spaces, so that one test can speak for both.</summary>
internal static class Toy
{
    public static Body Ball(World world, bool flat, Vector3 at, float radius = 0.5f)
    {
        var made = world.Create("Ball");
        made.Transform.Position = at;
        if (flat) made.Add<CircleCollider2D>().Radius = radius;
        else made.Add<SphereCollider>().Radius = radius;
        return AddBody(made, flat);
    }

    /// <summary>
    /// Block returns the collider, so its Object is what gets the body. Without a size the box
    /// measures one unit each way.
    /// </summary>
    public static Body Box(World world, bool flat, Vector3 at, Vector3? size = null) => AddBody(Block(world, flat, at, size ?? Vector3.One).Object, flat);

    /// <summary>A box without a body.</summary>
    public static Collider Block(World world, bool flat, Vector3 at, Vector3 size, bool isTrigger = false)
    {
        var made = world.Create(isTrigger ? "Trigger" : "Block");
        made.Transform.Position = at;
        var box = AddBox(made, flat, size);
        box.IsTrigger = isTrigger;
        return box;
    }

    /// <summary>Its top is at 0.</summary>
    public static Collider Floor(World world, bool flat) => Block(world, flat, new(0, -0.5f, 0), new(200, 1, 200));

    public static Collider AddBox(SceneObject to, bool flat, Vector3 size)
    {
        if (!flat)
        {
            var box = to.Add<BoxCollider>();
            box.Size = size;
            return box;
        }

        var square = to.Add<BoxCollider2D>();
        // The flat space has no depth, so Z is dropped: (200, 1, 200) becomes 200 by 1.
        square.Size = new(size.X, size.Y);
        return square;
    }

    public static Body AddBody(SceneObject to, bool flat) => flat ? to.Add<Body2D>() : to.Add<Body3D>();

    public static PhysicsSpace Space(this World world, bool flat) => flat ? world.Physics2D : world.Physics3D;

    public static void Near(Vector3 expected, Vector3 actual, float within) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"{actual} is not within {within} of {expected}.");
}

/// <summary>Writes down what its object hears.</summary>
internal sealed class Ear : Component, IContactHooks, ITriggerHooks
{
    public readonly List<string> Heard = [];
    /// <summary>
    /// Overwritten at each OnContactEnter, so after several hits it holds the latest contact.
    /// </summary>
    public Contact First;
    public int Stays;
    public Action<Collider>? Answer;

    /// <summary>
    /// Empties the list as well, so the next call returns only what was heard since this one.
    /// </summary>
    public string Take()
    {
        var all = string.Join(" ", Heard);
        Heard.Clear();
        return all;
    }

    public void OnContactEnter(Contact contact)
    {
        First = contact;
        Note("hit", contact.Other);
    }

    public void OnContactStay(Contact contact) => Stays++;

    public void OnContactExit(Contact contact) => Note("left", contact.Other);

    public void OnTriggerEnter(Collider other) => Note("in", other);

    public void OnTriggerStay(Collider other) => Stays++;

    public void OnTriggerExit(Collider other) => Note("out", other);

    private void Note(string what, Collider other)
    {
        Heard.Add($"{what} {other.Name}");
        // Runs after the note is stored, so an answer that calls Take gets this event too.
        Answer?.Invoke(other);
    }
}
