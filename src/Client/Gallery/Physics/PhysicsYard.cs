/*
 * Builds the yard from tables: walls, beam and chain once, toys, shelf and hooks anew for each
 * round. Build sets up what lasts and then calls Stock, which PhysicsScore calls again for a
 * refill. Make turns a row of Kinds into a toy with collider, body and reactions, while Put places
 * mere pictures stretched to a size. Everything that moves is held in the plane where z is 0, and
 * Stock knows what to clear by its PhysicsToy and PhysicsHook components.
 */
using Kit;

namespace Client.Gallery;

/// <summary>What stands in the yard.</summary>
internal static class PhysicsYard
{
    /// <summary>
    /// Width is half the yard, from the middle to the inner face of a side wall. Beam and Shelf are
    /// heights above the ground.
    /// </summary>
    private const float Width = 3.9f, Beam = 10.4f, Shelf = 4.9f;

    private enum Form
    {
        Ball,
        Box,
        Skin,
    }

    /// <summary>A toy and how it behaves. What has a toughness breaks under a harder blow.</summary>
    private sealed record Kind(string Toy, Form Form, float Mass, float Size = 1, float Bounce = 0.1f, float Toughness = 0, uint Chips = 0);

    /// <summary>
    /// The name is the key for everything: the rows of Places, the assets under toys and crowd, and
    /// the lookup in Make, which throws for a name that is not here. A toughness of 0 means
    /// unbreakable.
    /// </summary>
    private static readonly Kind[] Kinds =
    [
        new("crate", Form.Box, 1.2f, 0.95f, Toughness: 6.5f, Chips: 0xD99A55),
        new("gift", Form.Box, 0.8f, 1.1f, Toughness: 4.5f, Chips: 0xA967E0),
        new("pumpkin", Form.Skin, 1, 0.95f, Toughness: 5, Chips: 0xF78F26),
        new("melon", Form.Skin, 1, 0.95f, Toughness: 5, Chips: 0xE0402F),
        new("bowling ball", Form.Ball, 7, 1.5f, 0.05f),
        new("football", Form.Ball, 0.6f, 1.5f, 0.75f),
        new("beach ball", Form.Ball, 0.25f, 1.2f, 0.85f),
        new("penguin ball", Form.Skin, 1.5f, 0.8f, 0.5f),
        new("sheep", Form.Skin, 2, 0.62f, 0.4f),
        new("captain", Form.Skin, 1.5f, 0.6f, 0.2f),
        new("frog", Form.Skin, 0.8f, 0.9f, 0.6f),
        new("bomb", Form.Ball, 1, 1.1f, 0.2f),
    ];

    /// <summary>
    /// Y is the height of a toy's foot. Those on the shelf start at 0.15 above its middle, 0.05
    /// clear of its upper side, and settle from there.
    /// </summary>
    private static readonly (string Toy, float X, float Y, float Turn)[] Places =
    [
        ("crate", 0.7f, 0, 0), ("crate", 1.75f, 0, 0), ("crate", 2.8f, 0, 0), ("crate", 1.2f, 0.97f, 0), ("crate", 2.3f, 0.97f, 0),
        ("pumpkin", 1.2f, 1.95f, 0), ("captain", 2.3f, 1.95f, 180), ("bomb", 3.58f, 0, 0),
        ("bowling ball", -3.2f, 0, 0), ("frog", -2.25f, 0, 180), ("football", -1.4f, 0, 0), ("beach ball", -0.4f, 0, 0),
        ("gift", -0.1f, Shelf + 0.15f, 0), ("pumpkin", -0.95f, Shelf + 0.15f, 0), ("melon", 0.8f, Shelf + 0.15f, 0),
    ];

    /// <summary>
    /// The first of Hooks carries the chain, the second stays free for the player and the third
    /// holds the sheep.
    /// </summary>
    private static readonly float[] Hooks = [-2.6f, 0, 2.6f], ShelfHooks = [-1.4f, 1.2f];

    private static readonly (string Toy, float X, float Z, float Turn, float Size)[] Scenery =
    [
        ("windmill", 2.2f, 24, 200, 2.1f), ("tent", -5.5f, 9, 150, 1.2f), ("pine", -3, 15, 0, 1.5f), ("pine", -6.5f, 18, 40, 1.8f), ("oak", -2.2f, 26, 0, 1.8f),
        ("pine", 6.6f, 16, 60, 1.6f), ("oak", 7, 24, 0, 1.8f), ("bush", -2.4f, 6, 30, 1), ("bush", 5, 7, 70, 1.1f), ("daisy", -3, -3.4f, 0, 1),
        ("tulip", 2.7f, -3.7f, 0, 1), ("daisy", 3.4f, -3.2f, 60, 1), ("cloud", -5, 34, 0, 1.8f), ("cloud", 6, 38, 20, 2.2f),
    ];

    public static void Build(World world)
    {
        Camp.Grass(world, 27, 78);
        Meadow.MakeYard(world, Color.Rgb(0xF5DE9C), 5.4f, new(0, 0, 0.6f));
        Camp.Furnish(world, Scenery, 13.8f);
        // Each wall is 2 wide and stands 1 further out than Width, so its inner face lies exactly
        // at 3.9 on either side.
        foreach (var (x, width) in new[] { (-Width - 1, 2f), (Width + 1, 2f) }) Wall(world, new(x, 15, 0), new(width, 34, 12));
        // The floor is 2 thick with its middle at -1, so its upper side is at 0.
        Wall(world, new(0, -1, 0), new(40, 2, 40));
        Wall(world, new(0, 15, 2.6f), new(20, 34, 2));
        Wall(world, new(0, 15, -2.4f), new(20, 34, 2));

        Put(world, "wood block", new(0, Beam, 0.7f), new(Width * 2 + 1, 0.5f, 0.5f));
        foreach (var x in new[] { -Width - 0.2f, Width + 0.2f }) Put(world, "wood block", new(x, Beam / 2, 0.9f), new(0.45f, Beam, 0.45f));
        // Only pictures of rings. The points where ropes are tied come from AddHook, a little
        // lower and at depth 0.
        foreach (var x in (float[])[.. Hooks, .. ShelfHooks]) Put(world, "ring", new(x, Beam - 0.42f, 0.7f), new(0.5f, 0.5f, 0.16f));
        Stock(world);
        // The chain carries neither PhysicsToy nor PhysicsHook, so Stock leaves it alone, and it
        // must be built here, once.
        Chain(world, Hooks[0]);
    }

    /// <summary>Takes away what is left and puts up everything anew.</summary>
    public static void Stock(World world)
    {
        // Removed at once, so that the count which PhysicsScore takes right after stocking finds
        // only the new toys.
        foreach (var toy in world.FindAll<PhysicsToy>()) toy.Object.DestroyNow();
        foreach (var hook in world.FindAll<PhysicsHook>()) hook.Object.DestroyNow();
        HangShelf(world);
        foreach (var (toy, x, y, turn) in Places) Make(world, toy, new(x, y, 0), turn);
        AddHook(world, Hooks[1]);
        // The sheep is made first and then tied at its top, so the rope's length follows from
        // where it was put.
        var sheep = Make(world, "sheep", new(Hooks[2], Beam - 4.2f, 0), 200);
        AddHook(world, Hooks[2]).Hang(sheep, sheep.Get<PhysicsToy>()!.Top);
    }

    private static Body Make(World world, string name, Vector3 at, float turn)
    {
        var kind = Kinds.First(kind => kind.Toy == name);
        var made = Camp.Put(world, $"toys/{name}", at, turn);
        // The name is used later: Break picks its sound by "crate", and the play-through looks for
        // "bowling ball".
        made.Name = name;
        made.Transform.LocalScale = new(kind.Size);
        var mesh = Skin(world, name);
        // The bounds are in the mesh's own measure. The colliders take them as they are, as the
        // object's scale enlarges them, while the position must count the size in: a lowest point
        // of -0.5 at size 1.5 lifts the toy by 0.75.
        var middle = mesh.Bounds.Center;
        var size = mesh.Bounds.Size;
        // Balls lie round their middle, everything else stands on its foot.
        made.Transform.Position = at with { Y = at.Y - mesh.Bounds.Min.Y * kind.Size };
        Collider shape;
        if (kind.Form == Form.Ball)
        {
            var ball = made.Add<SphereCollider>();
            ball.Radius = MathF.Min(size.X, size.Z) / 2;
            ball.Offset = middle;
            shape = ball;
        }
        else if (kind.Form == Form.Box)
        {
            var box = made.Add<BoxCollider>();
            box.Size = size;
            box.Offset = middle;
            shape = box;
        }
        else
        {
            var skin = made.Add<ConvexCollider>();
            skin.Mesh = mesh;
            shape = skin;
        }

        shape.Surface = new(0.6f, kind.Bounce) { BounceMixing = Mixing.Most };
        var body = made.Add<Body3D>();
        body.Mass = kind.Mass;
        body.SpinDrag = 0.6f;
        // Toys cannot leave their plane, so they are sure to meet each other, but they may still
        // turn freely.
        body.Frozen = Axes.MoveZ;
        made.Add<PhysicsToy>();
        if (name == "bomb") made.Add<PhysicsBomb>();
        // Without a toughness there is nothing to break, and the score does not count the toy.
        if (kind.Toughness <= 0) return body;
        var fragile = made.Add<PhysicsFragile>();
        fragile.Toughness = kind.Toughness;
        fragile.Chips = kind.Chips;
        return body;
    }

    private static void HangShelf(World world)
    {
        var shelf = world.Create("shelf");
        shelf.Transform.Position = new(-0.1f, Shelf, 0);
        Put(world, "wood block", shelf.Transform.Position, new(2.9f, 0.2f, 1.1f)).SetParent(shelf.Transform);
        shelf.Add<BoxCollider>().Size = new(2.9f, 0.2f, 1.1f);
        var body = shelf.Add<Body3D>();
        body.Mass = 2.5f;
        // The shelf may swing and tilt sideways, but not tip towards the viewer or turn about its
        // ropes.
        body.Frozen = Axes.MoveZ | Axes.TurnX | Axes.TurnY;
        body.Drag = 0.3f;
        body.SpinDrag = 1;
        // Marks the shelf as something that Stock takes away, so that a refill does not hang a
        // second one.
        shelf.Add<PhysicsToy>();
        // Tied at the upper side, straight below each hook: from 9.85 down to 5.0 the ropes are
        // 4.85 long. Hang also makes these hooks refuse other toys.
        foreach (var x in ShelfHooks) AddHook(world, x).Hang(body, new(x, Shelf + 0.1f, 0));
    }

    private static PhysicsHook AddHook(World world, float x)
    {
        var hook = world.Create<PhysicsHook>("Hook");
        hook.Transform.Position = new(x, Beam - 0.55f, 0);
        return hook;
    }

    /// <summary>A wrecking ball on real links.</summary>
    private static void Chain(World world, float x)
    {
        const float length = 0.34f;
        Body? above = null;
        for (var i = 0; i < 12; i++)
        {
            // Each middle lies half a link below the end of the one before: the first at 9.63, the
            // twelfth ending at 5.72.
            var at = new Vector3(x, Beam - 0.6f - length * (i + 0.5f), 0);
            var made = world.Create("Link");
            made.Transform.Position = at;
            Put(world, "ring", at, new(0.34f, 0.46f, 0.12f)).SetParent(made.Transform);
            // Every other link is turned by a quarter, as in a real chain. The ring is already a
            // child here and turns along.
            made.Transform.Euler = new(0, i % 2 * 90, 0);
            made.Add<SphereCollider>().Radius = 0.12f;
            above = Tie(made, above, length / 2, 0.5f);
        }

        var ball = world.Create("wrecking ball");
        // The middle lies 0.85 below the last link, and Tie gets the same 0.85 as reach, so the
        // joint starts without a pull. With a radius of 0.75, a gap of 0.1 remains.
        ball.Transform.Position = new(x, Beam - 0.6f - length * 12 - 0.85f, 0);
        Put(world, "cannonball", ball.Transform.Position, new(1.5f)).SetParent(ball.Transform);
        ball.Add<SphereCollider>().Radius = 0.75f;
        Tie(ball, above, 0.85f, 6).SpinDrag = 2;
    }

    private static Body Tie(SceneObject made, Body? above, float reach, float mass)
    {
        var body = made.Add<Body3D>();
        body.Mass = mass;
        body.Drag = 0.15f;
        body.Frozen = Axes.MoveZ;
        var joint = made.Add<BallJoint>();
        joint.Other = above;
        // The joint sits above the body's own middle, where the link above ends. The first link
        // has no body above it and passes null.
        joint.Anchor = new(0, reach, 0);
        return body;
    }

    /// <summary>A toy of the box, stretched to a size, with its middle at a place.</summary>
    private static Transform Put(World world, string toy, Vector3 middle, Vector3 size)
    {
        var bounds = Skin(world, toy).Bounds;
        var made = Camp.Put(world, $"toys/{toy}", default, 0).Transform;
        // Stretches each axis by itself: a picture 2 high that shall be 0.5 gets 0.25 there.
        made.LocalScale = size / bounds.Size;
        // The mesh need not lie round its origin, so its scaled centre is taken off to bring the
        // middle to the wanted place.
        made.Position = middle - bounds.Center * made.LocalScale;
        return made;
    }

    /// <summary>All of a toy in one mesh.</summary>
    private static Mesh Skin(World world, string toy) => world.Assets.Get<SceneObject>($"crowd/{toy}").GetBelow<MeshRenderer>()!.Mesh!;

    private static void Wall(World world, Vector3 at, Vector3 size)
    {
        // A bare collider without a picture; what the player sees there is put up separately.
        var wall = world.Create<BoxCollider>("Wall");
        wall.Transform.Position = at;
        wall.Size = size;
        wall.Object.Layer = 2;
    }
}
