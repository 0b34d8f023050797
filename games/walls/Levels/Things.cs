/*
 * Builds what stands or lies on the table of a wall-drawing level. A record holds only where a
 * thing is and how large, and Put adds it to a level: a simple collider first, then the shape one
 * sees. Solid things get the layer DrawLines.Things, by way of Stand in most cases, while milk
 * gets DrawLines.Milk and a trigger. The pen and the trolls meet only collider and layer, so a
 * change to the looks alone doesn't change play.
 */
using Toys;
using static Toys.Palette;
using VodIravIze;

namespace Content.WallsGame;

/// <summary>Stands on the table, and holds. A dark rim at its foot says so.</summary>
internal abstract record Thing(float X, float Z)
{
    protected static readonly ToyColor Rim = 0x4A3D6B;

    /// <summary>
    /// Reads the record and changes only the level, so one record can be built again and again.
    /// </summary>
    public abstract void Put(Place level);

    /// <summary>
    /// The layer belongs to the very object that is returned, so the collider has to go on that one
    /// and not on a child.
    /// </summary>
    protected Place Stand(Place level, string name)
    {
        var place = level.Group(name).At(X, 0, Z);
        place.Object.Layer = DrawLines.Things;
        return place;
    }

    /// <summary>As high as a troll, with upright sides.</summary>
    protected static void Round(Place place, float radius) =>
        place.With<CapsuleCollider>(shape =>
        {
            shape.Radius = radius;
            // The round ends take up 2 * radius of the height, so a straight part of 2 is left
            // whatever the radius: 3 in all for a radius of 0.5.
            shape.Height = 2 * radius + 2;
            shape.Surface = new Surface(0.05f);
        });

    protected static void Square(Place place, float width, float depth) =>
        place.With<BoxCollider>(shape => (shape.Size, shape.Surface) = (new(width, 2, depth), new Surface(0.05f)));
}

internal sealed record Jar(float X, float Z, float Radius) : Thing(X, Z)
{
    public override void Put(Place level)
    {
        var place = Stand(level, "Cup");
        Round(place, Radius);
        place.Sculpt("Cup", cup =>
        {
            cup.Can(Radius + 0.05f, 0.1f, 0.03f).At(y: 0.05f).Plastic(Rim);
            // Pairs of distance from the axis and height: up the outside, over the lip at 0.97 and
            // down inside to a floor at 0.75. The drink at 0.78 lies just above that floor.
            cup.Lathe((0, 0.08f), (Radius * 0.8f, 0.08f), (Radius, 0.3f), (Radius, 0.95f), (Radius * 0.88f, 0.97f), (Radius * 0.86f, 0.75f), (0, 0.75f))
                .Paint(X < 0 ? 0xF4F0FF : 0xFFF6DC);
            cup.Can(Radius * 0.86f, 0.05f, 0.01f).At(y: 0.78f).Plastic(0x8A5A3C);
            cup.Ring(Radius, 0.05f).At(y: 0.62f).Paint(X < 0 ? Player : Marigold);
            // The handle points to the middle of the table, to the right on a cup that stands on
            // the left. It reaches beyond the collider, so trolls and lines pass through it.
            cup.Ring(0.2f, 0.06f).Turn(y: X < 0 ? 20 : -20, x: 90).At(X < 0 ? Radius + 0.1f : -Radius - 0.1f, 0.5f).Paint(X < 0 ? 0xF4F0FF : 0xFFF6DC);
        });
    }
}

/// <summary>What else there is for breakfast.</summary>
internal sealed record Snack(string Toy, float X, float Z, float Turn) : Thing(X, Z)
{
    public override void Put(Place level)
    {
        var place = Stand(level, "Snack");
        // The same radius for whatever toy it is, so a larger one sticks out of its collider.
        Round(place, 0.5f);
        place.Put("toys/" + Toy).At(0, 0.02f, 0).Turned(Turn);
    }
}

internal sealed record Toaster(float X, float Z, float Width) : Thing(X, Z)
{
    private const float Depth = 1.1f;

    public override void Put(Place level)
    {
        var place = Stand(level, "Toaster");
        Square(place, Width, Depth);
        place.Sculpt("Toaster", toaster =>
        {
            toaster.Box(Width + 0.08f, 0.14f, Depth + 0.08f, 0.06f).At(y: 0.07f).Plastic(Rim);
            toaster.Box(Width, 1, Depth, 0.28f).At(y: 0.6f).Metal(0xE8505F);
            foreach (var z in new[] { -0.2f, 0.22f })
            {
                // The slot is 1 shorter than the toaster, so Width must be greater than 1: 4.4
                // gives a slot of 3.4.
                toaster.Box(Width - 1, 0.06f, 0.22f, 0.03f).At(y: 1.09f, z: z).Plastic(Rim);
                toaster.Box(Width * 0.26f, 0.4f, 0.14f, 0.06f).At(Width * 0.2f, 1.18f, z).Cloth(0xE0A15A);
                toaster.Box(Width * 0.26f, 0.4f, 0.14f, 0.06f).At(-Width * 0.2f, 1.18f, z).Cloth(0xE0A15A);
            }

            toaster.Box(0.12f, 0.16f, 0.34f, 0.05f).At(-Width / 2 - 0.04f, 0.7f).Plastic(White);
        });
    }
}

/// <summary>Trolls run through it; icing doesn't stay on it.</summary>
internal sealed record Milk(float X, float Z, float Radius) : Thing(X, Z)
{
    public override void Put(Place level)
    {
        var place = level.Group("Milk").At(X, 0, Z);
        // The pen is stopped by this layer but doesn't slide along it as it does along things.
        place.Object.Layer = DrawLines.Milk;
        Round(place, Radius);
        // Changes the collider that Round has just added, so it has to come after it.
        place.With<CapsuleCollider>(shape => shape.IsTrigger = true);
        place.Sculpt("Milk", milk =>
        {
            // ScaleAnim makes the shape grow by Full. Drawn that much smaller, it ends up as wide
            // as the collider.
            var size = Radius / ScaleAnim.Full;
            milk.Can(size, 0.02f, 0.007f).At(y: 0.02f).Plastic(0xFCFDFF).Even();
            milk.Can(size * 0.2f, 0.013f, 0.003f).At(-size * 0.45f, 0.03f, size * 0.45f).Light(White);
        }).With<ScaleAnim>();
    }
}

/// <summary>Runs down the whole table, and is narrow.</summary>
internal sealed record Stream(float X) : Thing(X, 1.5f)
{
    private const float Width = 0.26f, Long = 9;

    public override void Put(Place level)
    {
        var place = level.Group("Milk").At(X, 0, Z);
        place.Object.Layer = DrawLines.Milk;
        Square(place, Width, Long);
        place.With<BoxCollider>(shape => shape.IsTrigger = true);
        place.Sculpt("Stream", milk =>
        {
            // A chain of round puddles 0.2 apart, whose radius swings between about 0.10 and 0.16,
            // gives a wavy bank. Positions are divided by Full too, since growing also moves them
            // apart.
            for (var z = -Long / 2; z < Long / 2; z += 0.2f)
                milk.Can(Width * (0.5f + 0.12f * MathF.Sin(z * 5)) / ScaleAnim.Full, 0.02f, 0.007f).At(0, 0.02f, z / ScaleAnim.Full).Plastic(0xFCFDFF).Even();
        }).With<ScaleAnim>();
    }
}

/// <summary>Goes one way as soon as they run.</summary>
internal sealed record Slice(float X, float Z, float Width, GSDir Type, float Way) : Thing(X, Z)
{
    private const float Depth = 0.5f;

    /// <summary>
    /// False unless a plan sets it; WallMove gets it along with the direction and the way.
    /// </summary>
    public bool Returns { get; init; }

    public override void Put(Place level)
    {
        var place = Stand(level, "Bread");
        Square(place, Width, Depth);
        // Kinematic, so that WallMove alone moves the bread and trolls can't push it aside.
        place.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<WallMove>(wall =>
        {
            wall.Type = Type;
            wall.Way = Way;
            wall.Returns = Returns;
        });
        place.Sculpt("Bread", bread =>
        {
            bread.Box(Width, 0.9f, Depth, 0.16f).At(y: 0.5f).Cloth(0xD98A3D);
            bread.Box(Width - 0.2f, 0.7f, 0.04f, 0.1f).At(y: 0.5f, z: -Depth / 2).Cloth(0xFFE8B8);
            bread.Box(Width + 0.06f, 0.08f, Depth + 0.06f, 0.03f).At(y: 0.04f).Plastic(Rim);
        });
    }
}

/// <summary>Lies on its side, open to those who come: nobody gets out on the other one.</summary>
internal sealed record Pot(float X, float Z) : Thing(X, Z)
{
    private const float Half = 0.98f, Deep = 1.3f, Thin = 0.16f;

    public override void Put(Place level)
    {
        // Two sides and a back towards the cake, as trolls come from greater z. For a pot at
        // (1.82, -1.6) the sides stand at x 0.84 and 2.8, and the back at z -2.25. A single box
        // would close the mouth.
        foreach (var (x, z, width, depth) in new[] { (-Half, 0f, Thin, Deep), (Half, 0f, Thin, Deep), (0f, -Deep / 2, 2 * Half + Thin, Thin) })
        {
            var side = level.Group("Pot").At(X + x, 0, Z + z);
            side.Object.Layer = DrawLines.Things;
            Square(side, width, depth);
        }

        // The shape is one piece without a collider. The handle behind the back therefore stops
        // nobody.
        level.Group("Pot").At(X, 0, Z).Sculpt("Pot", pot =>
        {
            foreach (var x in new[] { -Half, Half }) pot.Box(Thin, 0.9f, Deep, 0.06f).At(x, 0.45f).Metal(0x9FB2C8);
            pot.Box(2 * Half + Thin, 0.9f, Thin, 0.06f).At(0, 0.45f, -Deep / 2).Metal(0x8296B0);
            pot.Box(2 * Half, 0.04f, Deep, 0.01f).At(y: 0.05f).Plastic(0x5C6F88);
            pot.Box(0.3f, 0.16f, 0.9f, 0.07f).At(0, 0.6f, -Deep / 2 - 0.4f).Plastic(Rim);
        });
    }
}
