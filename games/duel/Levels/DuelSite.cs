/*
 * Places everything that stands in one bout: the hero, his opponents, walls, kegs and rubber.
 * Nearly each public method first raises a Column at the given spot and then puts its figure or
 * obstacle at the column's top; only Rider brings a raft instead. Opponents go through Opponent
 * and Duellist, which wire up body, animator and gun, and the site remembers the first of them for
 * the portrait. Sea, below, makes the flat meshes for the water and the foam round the columns.
 */
using DiviveZeri.JaroPlatformDuel;
using Quib;

namespace Content.DuelGame;

/// <summary>Puts duellists, and what protects them or doesn't, on columns in the sea.</summary>
internal sealed class DuelSite(Place bout, AnimatorController motions)
{
    /// <summary>
    /// Width is the side of the top block, Deep the height at which a pillar begins below the
    /// water, and Gap the slit that keeps pillar and block from touching.
    /// </summary>
    private const float Width = 1.15f, Deep = -1.4f, Gap = 0.03f;

    /// <summary>How far the opponents' shots stray.</summary>
    private const float Aside = 0.035f, Up = 0.05f;

    private static readonly Color Foam = Color.Rgb(0xC9F4FF);

    /// <summary>
    /// Counts the opponents of this site only, so names begin with "Foe 1" in each bout.
    /// </summary>
    private int foes;

    /// <summary>The toy of the first opponent.</summary>
    public string First { get; private set; } = "";

    /// <summary>What flies there, and how large it is.</summary>
    public (string Toy, float Size) Ball { get; set; } = ("cannonball", 0.3f);

    /// <summary>
    /// Goes straight to Duellist rather than through Opponent, so he gets no AI and no gun here,
    /// and First stays free for a real opponent.
    /// </summary>
    public void Hero(string toy, float x, float top, float z)
    {
        Column("grass block", x, top, z);
        Duellist(toy, x, top, z, 0, Layer.Hero).With<PlatformDuelPlayer>(player => player.isPlayer = true);
    }

    public void Foe(string toy, float x, float top, float z)
    {
        Column("sand block", x, top, z);
        Opponent(toy, x, top, z);
    }

    /// <summary>So heavy that one bullet only makes her stagger.</summary>
    public void Boss(float x, float top, float z)
    {
        const float Size = 1.5f;
        Column("sand block", x, top, z);
        // Mass grows with volume: 1.5 * 1.5 * 1.5 makes her 3.375 times as heavy.
        Opponent("petronel", x, top, z).Sized(Size).With<Figure>(body => body.Mass *= Size * Size * Size);
    }

    /// <summary>Does not shoot, and no bullet from ahead harms him.</summary>
    public void Guard(float x, float top, float z)
    {
        Column("stone block", x, top, z);
        var man = Opponent("legionary", x, top, z);
        // Not at his side, but between him and the player.
        man.Object.Transform.FindDeep("left tool")!.Object.SetActive(false);
        // Hung on the body so that it moves with him, and hidden at first; PlatformDuelAI gets it
        // as goShield. The toy must have parts named "left tool" and "body", or this throws.
        var shield = man.Of(man.Object.Transform.FindDeep("body")!.Object).Put("toys/tower shield").At(0, 0.26f, 0.62f).Sized(1.2f).Hidden();
        man.With<PlatformDuelAI>(mind => (mind.isShield, mind.goShield) = (true, shield.Object));
    }

    /// <summary>On a raft that goes to and fro.</summary>
    public void Rider(string toy, float x, float z, float way, float seconds)
    {
        const float Top = 0.75f;
        var raft = bout.Group("Raft").At(x, 0, z);
        raft.Put("toys/wood slab").At(0, Top - 0.5f, 0).Object.Transform.LocalScale = new(1.7f, 1, 1.5f);
        foreach (var side in new[] { -0.5f, 0.5f }) raft.Put("toys/barrel").At(side, 0.1f, -0.6f).Turned(0, 90).Sized(0.62f);
        // The box is 0.5 high with its middle at 0.75 - 0.25 = 0.5, so it reaches from 0.25 to
        // 0.75, just where the rider's feet are put. The sign of way gives the direction: 2.2 and
        // -2.6 set two rafts going opposite ways.
        Moor(raft, new(1.7f, 0.5f, 1.5f), Top - 0.25f).With<PlatformDuelPlatform>(ferry => (ferry.way, ferry.seconds) = (new(way, 0, 0), seconds));
        Opponent(toy, x, Top, z);
    }

    /// <summary>One sees who is behind them, but no bullet passes.</summary>
    public void Bars(float x, float top, float z)
    {
        // Wall gives one solid box over the full size. The posts and rails below are there to be
        // seen, so moving them opens no gap for bullets.
        var wall = Wall(x, top, z, WallSize);
        const int Posts = 5;
        // Five posts spread evenly round the middle, 1.5 / 5 = 0.3 apart: from -0.6 for i = 0 to
        // 0.6 for i = 4.
        for (var i = 0; i < Posts; i++) Part((i - (Posts - 1) / 2f) * WallSize.X / Posts, 0.2f, new(0.13f, 2, 0.18f));
        Part(0, 0, new(WallSize.X, 0.26f, WallSize.Z));
        Part(0, WallSize.Y - 0.26f, new(WallSize.X, 0.26f, WallSize.Z));

        void Part(float aside, float up, Vector3 size) => wall.Put("toys/metal block").At(aside, up, 0).Object.Transform.LocalScale = size;
    }

    /// <summary>Whole, cracked, and as a heap of bricks.</summary>
    public void Bricks(float x, float top, float z)
    {
        // One sees the hat of whoever is behind it.
        var size = WallSize with { Y = 1.9f };
        var whole = Wall(x, top, z, size).With<QuibFunc_OnCollideEnter>();
        for (var row = 0; row < 2; row++) whole.Put("toys/brick block").At(0, row * size.Y / 2, 0).Object.Transform.LocalScale = size with { Y = size.Y / 2 };
        var wall = bout.Group("Brick wall").At(x, top, z).With<PlatformDuelCubeBase>(cube => cube.type = CubeType.Brick);
        // Wall made it directly below the bout; now all three stages hang on the one object that
        // carries PlatformDuelCubeBrick.
        whole.Object.Transform.SetParent(wall.Object.Transform);
        var cracked = wall.Group("Cracked").Hidden();
        var broken = wall.Group("Broken").Hidden();
        // As large as the whole wall and with a collision reporter of its own, so the cracked wall
        // stops a bullet and tells of it too. It must come before size is divided.
        cracked.Box(size, new(0, size.Y / 2, 0)).With<QuibFunc_OnCollideEnter>();
        const int Rows = 4, Columns = 3;
        // From here on size means one brick: 1.5 / 3 = 0.5 wide, 1.9 / 4 = 0.475 high and 0.4
        // deep. The local Brick reads it as well, so it may only be called after this.
        size /= new Vector3(Columns, Rows, 1);
        for (var i = 0; i < Rows * Columns; i++)
        {
            var row = i / Columns;
            // Columns run from -1 to 1 round the middle. For i = 5 the row is 1 and the column 1,
            // so the brick lies at 0.5, 0.475.
            var column = i % Columns - 1;
            var place = new Vector3(column * size.X, row * size.Y, 0);
            // Sines of the index look random but come out the same each time. Nothing is shifted
            // upwards, so the rows keep their heights.
            var loose = new Vector3(MathF.Sin(i * 2.1f) * 0.04f, 0, MathF.Sin(i * 3.7f) * 0.09f);
            Brick(cracked, place + loose).Turned(MathF.Sin(i * 1.3f) * 8, 0, MathF.Sin(i * 4.1f) * 5);
            // Only bricks of the heap get a box and a body each; the cracked ones are held by the
            // single box above.
            Piece(Brick(broken, place), size, 3);
        }

        wall.With<PlatformDuelCubeBrick>(brick =>
        {
            brick.IntactCube = whole.Object;
            brick.preBreakCube = cracked.Object;
            brick.breakCube = broken.Object;
            brick.col = whole.Object.Get<QuibFunc_OnCollideEnter>();
            brick.col1 = cracked.Object.Get<QuibFunc_OnCollideEnter>();
            brick.breakForce = 9;
        });

        Place Brick(Place wall, Vector3 at)
        {
            var brick = wall.Group("Brick").At(at.X, at.Y, at.Z);
            // Three hundredths less than its place, which leaves joints between the bricks.
            brick.Put("toys/brick block").Object.Transform.LocalScale = size * 0.97f;
            return brick;
        }
    }

    public void Keg(float x, float top, float z)
    {
        Column("wood block", x, top, z);
        var keg = bout.Group("Keg").At(x, top, z).With<PlatformDuelCubeBase>(cube => cube.type = CubeType.Bomb);
        // The keg has a body of its own and stands loose on its column, so it can be pushed, and
        // its collisions are reported from here.
        var whole = keg.Put("toys/tnt barrel").Turned(180).Body(40).With<QuibFunc_OnCollideEnter>();
        var broken = keg.Group("Broken").Hidden();
        const int Staves = 8;
        for (var i = 0; i < Staves; i++)
        {
            // Eight staves in a ring, each turned by its own angle: i = 2 gives 90 degrees and
            // stands at x = 0.4, z = 0.
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Staves);
            var stave = broken.Group("Stave").At(sin * 0.4f, 0.1f, cos * 0.4f).Turned(i * 360f / Staves);
            var size = new Vector3(0.28f, 0.8f, 0.1f);
            stave.Put("toys/wood block").Object.Transform.LocalScale = size;
            Piece(stave, size, 2);
        }

        keg.With<PlatformDuelCubeBomb>(bomb =>
        {
            bomb.IntactCube = whole.Object;
            bomb.breakCube = broken.Object;
            bomb.col = whole.Object.Get<QuibFunc_OnCollideEnter>();
            // The bouts in which one keg lights the next put them 2 to 2.14 apart, inside this
            // range. Whoever lowers it must check those rows.
            bomb.boomRange = 2.4f;
            bomb.boomForce = 0.6f;
            bomb.boomForcePlayer = 22;
        });
    }

    /// <summary>Turned so that a shot of the player leaves it sideways.</summary>
    public void Rubber(float x, float top, float z, float turn)
    {
        Column("wood block", x, top, z);
        var pad = bout.Group("Rubber").At(x, top, z).Turned(turn).With<PlatformDuelCubeBase>(cube => cube.type = CubeType.Bounce)
            .With<PlatformDuelCubeBounce>();
        // Set in the turned group, so it turns along; with its middle at half of 2.2 it stands on
        // the column.
        pad.Box(new(1.7f, 2.2f, 0.3f), new(0, 1.1f, 0));
        for (var row = 0; row < 4; row++) pad.Put("toys/bounce wall").At(0, row * 0.56f, 0).Sized(0.85f);
    }

    /// <summary>
    /// Wider than a column's block, 1.5 against 1.15, so it covers whoever stands behind it. Each
    /// call gives a fresh value, which Bricks may alter.
    /// </summary>
    private static Vector3 WallSize => new(1.5f, 2.4f, 0.4f);

    /// <summary>
    /// Common to all who are not the hero. It relies on Duellist having set weaponSlot, since the
    /// gun is made inside that slot; a toy not named in the switch gets a ray gun.
    /// </summary>
    private Place Opponent(string toy, float x, float top, float z)
    {
        if (First == "") First = toy;
        var man = Duellist(toy, x, top, z, 180, Layer.Foes).Named($"Foe {++foes}")
            .With<PlatformDuelAI>(mind => (mind.randomRange, mind.randomRangeY) = (Aside, Up));
        var player = man.Object.Get<PlatformDuelPlayer>()!;
        player.weapon = DuelWeapons.Gun(man.Of(player.weaponSlot!.Object), EWeaponType.GunA,
            toy switch { "musketeer" or "legionary" => "musket", "petronel" => "giant gun", _ => "ray gun" }, gun => gun.player = player);
        return man;
    }

    private Place Duellist(string toy, float x, float top, float z, float turn, int layer)
    {
        var man = bout.Put($"toys/{toy}").At(x, top, z).Turned(turn).With<Figure>().With<Animator>(animator => animator.Controller = motions);
        man.Object.SetLayer(layer);
        // A toy needs a part called "gun" or, failing that, "right tool". Only its picture is
        // switched off, because the part itself stays in use as the weapon slot.
        var hand = man.Object.Transform.FindDeep("gun") ?? man.Object.Transform.FindDeep("right tool")!;
        // He gets another one.
        hand.Get<MeshRenderer>()!.Enabled = false;
        // Figure and Animator were attached when the toy was put down, so they can be fetched
        // here.
        return man.With<PlatformDuelPlayer>(player =>
        {
            player.ragdollRig = man.Object.Get<Figure>();
            player.animator = man.Object.Get<Animator>();
            player.weaponSlot = hand;
            player.pelvisTf = man.Object.Transform.FindDeep("body");
        });
    }

    private Place Wall(float x, float top, float z, Vector3 size)
    {
        Column("wood block", x, top, z);
        return bout.Group("Wall").At(x, top, z).Box(size, new(0, size.Y / 2, 0));
    }

    /// <summary>
    /// The box is a tenth smaller than the piece, so that neighbours do not overlap at the start
    /// and push each other apart: bricks 0.5 wide get boxes of 0.45.
    /// </summary>
    private static void Piece(Place piece, Vector3 size, float mass)
    {
        piece.Object.SetLayer(Layer.Pieces);
        piece.Box(size * 0.9f, new(0, size.Y / 2, 0)).With<Body3D>(body => body.Mass = mass);
    }

    /// <summary>A firm pillar, and on it a block that gives way a little.</summary>
    private void Column(string block, float x, float top, float z)
    {
        var column = bout.Group("Column").At(x, 0, z);
        // With top = 2.2 this is 2.57: the pillar goes from -1.4 to 1.17, and after the gap of
        // 0.03 the block fills 1.2 to 2.2.
        var height = top - 1 - Gap - Deep;
        column.Box(new(Width * 0.86f, height, Width * 0.86f), new(0, Deep + height / 2, 0));
        // Wooden blocks are stacked downwards from under the top one until they are below the
        // water; for top = 2.2 they start at 0.2 and -0.8.
        for (var y = top - 2; y > -1; y--) column.Put("toys/wood block").At(0, y, 0).Object.Transform.LocalScale = new(Width * 0.86f, 1, Width * 0.86f);
        column.Shape(Sea.Disc(0.95f, Foam)).At(0, 0.03f, 0).With<MeshRenderer>(shown => shown.CastsShadow = false);
        var head = bout.Group("Block").At(x, top - 1, z).With<PlatformDuelPlatform>();
        head.Put($"toys/{block}").Object.Transform.LocalScale = new(Width, 1, Width);
        Moor(head, new(Width, 1, Width), 0.5f);
    }

    /// <summary>
    /// Without gravity the block does not sink though nothing carries it, and the spring of the
    /// joint turns it upright again after a push.
    /// </summary>
    private static Place Moor(Place block, Vector3 size, float middle) => block.Box(size, new(0, middle, 0))
        .With<Body3D>(body => (body.Mass, body.GravityShare) = (60, 0)).With<TurnJoint>(upright => upright.Spring = new(2600, 120))
        .With<PlatformDuelCubeBase>();
}

/// <summary>The water, wide and in two tones.</summary>
internal static class Sea
{
    /// <summary>
    /// Goes into the highest byte of each vertex colour, in place of what the colour had there.
    /// </summary>
    private const uint Paint = 2u << 24;
    private static readonly Color Deep = Color.Rgb(0x2AA7D8), Light = Color.Rgb(0x55C8E8);

    public static Mesh Surface()
    {
        const int Cells = 90;
        const float Size = 1.5f;
        var mesh = new Mesh { Name = "Sea" };
        for (var row = 0; row <= Cells; row++)
        {
            for (var column = 0; column <= Cells; column++)
            {
                // Points lie 0.9 apart in x, from -40.5 to 40.5, and 1.05 apart in z, from -14 to
                // 80.5. All have height 0; the waves are only colour.
                var x = (column - Cells / 2) * Size * 0.6f;
                var z = row * Size * 0.7f - 14;
                var wave = MathF.Sin(x * 0.5f + MathF.Sin(z * 0.6f) * 1.4f) + MathF.Sin(z * 1.3f - MathF.Sin(x * 0.4f));
                Add(mesh, new(x, 0, z), Color.Lerp(Deep, Light, Math.Clamp(wave * 0.9f + 0.4f, 0, 1)));
                // The first row and column have no neighbours to close a square with, but their
                // points are needed by the next ones, so this comes after Add.
                if (row == 0 || column == 0) continue;
                // Each row has 91 points. For row 1, column 1 the corner is 92 and below is 1,
                // which gives the triangles 0, 91, 92 and 0, 92, 1.
                var corner = row * (Cells + 1) + column;
                var below = corner - Cells - 1;
                mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
        }

        return mesh;
    }

    public static Mesh Disc(float radius, Color color)
    {
        const int Corners = 32;
        var mesh = new Mesh { Name = "Foam" };
        Add(mesh, default, color);
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Corners);
            Add(mesh, new Vector3(sin, 0, cos) * radius * (1 + 0.07f * MathF.Sin(i * 1.2f)), color);
            // Point 0 is the centre and the rim is 1 to 32. The remainder closes the ring: i = 31
            // gives 0, 32, 1.
            mesh.Triangles.AddRange([0, i + 1, (i + 1) % Corners + 1]);
        }

        return mesh;
    }

    /// <summary>
    /// The three lists must grow together, as triangles refer to a point by its place in them.
    /// </summary>
    private static void Add(Mesh mesh, Vector3 position, Color color)
    {
        mesh.Positions.Add(position);
        mesh.Normals.Add(Vector3.UnitY);
        mesh.Colors.Add(color.Packed & 0xFFFFFF | Paint);
    }
}
