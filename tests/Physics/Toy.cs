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
        return Body(made, flat);
    }

    public static Body Box(World world, bool flat, Vector3 at, Vector3? size = null)
    {
        var made = world.Create("Box");
        made.Transform.Position = at;
        AddBox(made, flat, size ?? Vector3.One);
        return Body(made, flat);
    }

    /// <summary>A collider without a body, its top at 0.</summary>
    public static Collider Floor(World world, bool flat)
    {
        var made = world.Create("Floor");
        made.Transform.Position = new(0, -0.5f, 0);
        return AddBox(made, flat, new(100, 1, 100));
    }

    public static Collider AddBox(SceneObject to, bool flat, Vector3 size)
    {
        if (!flat)
        {
            var box = to.Add<BoxCollider>();
            box.Size = size;
            return box;
        }

        var square = to.Add<BoxCollider2D>();
        square.Size = new(size.X, size.Y);
        return square;
    }

    public static Body Body(SceneObject on, bool flat) => flat ? on.Add<Body2D>() : on.Add<Body3D>();

    public static void Near(Vector3 expected, Vector3 actual, float within) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"{actual} is not within {within} of {expected}.");
}
