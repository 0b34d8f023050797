/*
 * Defines what can lie across the lane and how each kind puts itself there. A Row is plain data
 * until SquadLevels calls its Build with a level and a z; it then adds its groups and sets up the
 * components that act in play, such as NumerCube, ColliderObject, Wheel or Move. Cubes and Slides
 * share AddCube, and cubes and gates share Write for their numbers. Guns count from 1, so
 * Guns.Names is read at the number less one, and 0 in a Cube means no gun.
 */
using DurOredOza;

namespace Content.SquadGame;

/// <summary>A cube, and the gun that may be in it.</summary>
internal readonly record struct Cube(int Number, int Gun = 0)
{
    public static implicit operator Cube(int number) => new(number);
}

internal readonly record struct Gate(ColliderType Type, int Num)
{
    /// <summary>
    /// Speed and range have no text here, because ColliderObject.OnStart writes their number. A gun
    /// has neither icon nor text, as Gates.Add hangs a model of it there instead.
    /// </summary>
    public (string Icon, string Text) Sign => Type switch
    {
        ColliderType.FIRERATE => ("speed", ""),
        ColliderType.DISTANCE => ("arrow", ""),
        ColliderType.PEOPLE => ("person", $"+{Num}"),
        _ => ("", Type == ColliderType.TRIPLE ? "3 ways" : ""),
    };
}

/// <summary>What lies across the lane at one place.</summary>
internal abstract record Row
{
    protected const float Floor = 0.1f;

    /// <summary>
    /// Has to go from small to large, as AddCube takes the first whose Most isn't below the number:
    /// 25 is a sugar cube, 26 a rose cube. The last limit takes in everything above 200, so a match
    /// is always found.
    /// </summary>
    private static readonly (int Most, string Toy, int Color)[] Sugars =
        [(25, "sugar cube", 0xFFFFFF), (80, "rose cube", 0xFFA9C6), (200, "caramel cube", 0xE89A3C), (int.MaxValue, "cocoa cube", 0x7A4A33)];

    public abstract void Build(Place level, float z);

    /// <summary>
    /// Returns the cube's place so that a caller can add to it, as Slides does. The text stays
    /// empty here; NumerCube gets the renderer together with the number.
    /// </summary>
    protected static Place AddCube(Place level, Cube cube, float x, float z)
    {
        var (_, toy, color) = Sugars.First(sugar => cube.Number <= sugar.Most);
        var block = level.Group("Cube").At(x, Floor, z);
        block.Put($"toys/{toy}").Turned(180);
        var number = Write(block, 0, 1.05f, -1, 0.95f);
        // It looks out of the sugar.
        var gun = cube.Gun == 0 ? null : block.Group("Gun").At(0, 2.2f, 0).Sized(0.55f).Hidden()
            .Part<ColliderObject>(found => (found.colliderType, found.num) = (ColliderType.GUN, cube.Gun));
        // The collider sits on the group below the cube, so ColliderObject.OnEnable finds a
        // NumerCube above it and keeps it out of the level until Free.
        if (gun != null) level.Of(gun.Object).Put($"toys/{Guns.Names[cube.Gun - 1]} honey gun").Turned(112, 0, -14).Sized(2.2f);
        return block.With<NumerCube>(made =>
        {
            made.number = cube.Number;
            made.numText = number;
            made.showGun = gun;
            made.Sugar = Color.Rgb(color);
        });
    }

    protected static TextRenderer Write(Place at, float x, float y, float z, float height, string text = "") =>
        at.Group("Number").At(x, y, z).Part<TextRenderer>(sign =>
        {
            sign.Text = text;
            sign.Order = 4;
            sign.Settings = sign.Settings with { Size = 100 * height, OutlineWidth = 9, OutlineColor = Look.Ink };
        });
}

internal sealed record Cubes(Cube[] Numbers) : Row
{
    public override void Build(Place level, float z)
    {
        // Four cubes stand at -3, -1, 1 and 3. SquadLevels.Build relies on this when it takes
        // indexes above 1 for the right side.
        foreach (var (i, cube) in Numbers.Index()) AddCube(level, cube, i * 2 - 3, z);
    }
}

/// <summary>One can only run through one of them.</summary>
internal sealed record Gates(Gate? Left, Gate? Right) : Row
{
    /// <summary>
    /// A gate reaches 1.8 to each side in ColliderObject, so at 1.9 the pair covers -3.7 to -0.1
    /// and 0.1 to 3.7, and no bee is in both at once.
    /// </summary>
    private const float Aside = 1.9f, SignHeight = 3.62f;

    /// <summary>
    /// One side is enough, even if it shortens the range. An empty side compares as false.
    /// </summary>
    public bool ChangesRange => Left?.Type == ColliderType.DISTANCE || Right?.Type == ColliderType.DISTANCE;

    public override void Build(Place level, float z)
    {
        var left = Add(level, Left, -Aside, z);
        var right = Add(level, Right, Aside, z);
        // A gate alone keeps bindObject null. Two are bound both ways, since either may be the one
        // taken.
        if (left == null || right == null) return;
        left.bindObject = right;
        right.bindObject = left;
    }

    private static ColliderObject? Add(Place level, Gate? gate, float x, float z)
    {
        if (gate is not { } given) return null;
        var made = level.Group("Gate").At(x, Floor, z);
        // The look goes by the sign of Num alone, so 0 would count as bad.
        made.Put(given.Num > 0 ? "toys/good gate" : "toys/bad gate").Turned(180).Sized(1.3f);
        var (icon, text) = given.Sign;
        if (icon != "") made.Flat($"skin/icon/{icon}", 4, 0.76f, 0.76f).At(-0.78f, SignHeight, -0.3f);
        if (given.Type == ColliderType.GUN) made.Put($"toys/{Guns.Names[given.Num - 1]} honey gun").At(0, SignHeight, -0.5f).Turned(90).Sized(0.9f);
        var number = Write(made, icon == "" ? 0 : 0.38f, SignHeight, -0.3f, 0.62f, text);
        return made.Part<ColliderObject>(thing =>
        {
            thing.colliderType = given.Type;
            thing.num = given.Num;
            // The others already have their text from Sign, and OnStart leaves a null Number
            // alone.
            thing.Number = given.Type is ColliderType.FIRERATE or ColliderType.DISTANCE ? number : null;
        });
    }
}

/// <summary>A cake roll on its way from side to side.</summary>
internal sealed record Rolls(float Speed) : Row
{
    private const float Radius = 0.9f;

    public override void Build(Place level, float z)
    {
        var way = level.Group("Roller").At(0, Floor, z);
        // Moves hangs below the group that holds Wheel and ColliderObject, so the roll can shift
        // without them. That is why Touch measures from the wheel's moveObject.
        way.Group("Moves").At(-2, Radius, 0).Group("Turns").Sculpt("Cake roll", roll =>
        {
            roll.Can(Radius, 1.1f, 0.08f).Turn(x: 90).Cloth(0xE8475F);
            for (var ring = 0; ring < 3; ring++)
            {
                roll.Ring(0.72f - ring * 0.24f, 0.07f).Turn(x: 90).At(z: -0.56f).Cloth(0xFFF3E0);
                roll.Ball(0.1f).At(0.5f - ring * 0.3f, 0.5f - ring * 0.35f, -0.55f).Cloth(0xFFD34D);
            }
        }, 1);
        way.With<Wheel>(wheel => wheel.moveSpeed = Speed).With<ColliderObject>(thing => thing.colliderType = ColliderType.WHEEL);
    }
}

/// <summary>A cube that doesn't wait where it is.</summary>
internal sealed record Slides(int Number, float Speed) : Row
{
    /// <summary>
    /// The Move on it sets it apart from other cubes: SwarmPlan.Rows leaves it out, and
    /// SquadPage.Dodge steers round it.
    /// </summary>
    public override void Build(Place level, float z) => AddCube(level, Number, 1, z).With<Move>(way => way.moveSpeed = Speed);
}

internal static class Guns
{
    /// <summary>
    /// Bees, drops, cubes and gates share this order, and SwarmPlan takes a higher number for a
    /// better gun when it finds one in a cube.
    /// </summary>
    public static readonly string[] Names = ["first", "second", "third", "fourth", "fifth"];
}
