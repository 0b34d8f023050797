/*
 * Builds the assets of the circus game in code: a layout for each ring, a prefab for each animal
 * or obstacle that a layout may name, and the one stage they are played on. Base sets up that
 * stage from the floor to the signs and wires its parts together, making each part before the one
 * that takes it. Lists per level follow the order of Ring.All. The parts also agree on collision
 * layers: 12 for wild animals, 13 for tame ones, 14 for obstacles and 16 for the strand of the
 * rope.
 */
using RoruzizaDeduruz;

namespace Content.SeparateGame;

/// <summary>A circus ring in the evening. The rules count y upwards on the screen; here that is z, into the picture.</summary>
public static class SeparateLevels
{
    private const string Home = "divivezeri/roruzizadeduruz/";
    /// <summary>
    /// The camera's tilt in degrees and its distance from the point it looks at.
    /// </summary>
    private const float Down = 58, Far = 23.5f;

    /// <summary>Where the eye looks: a little lower than the middle, for the public that sits before the ring.</summary>
    private const float Sight = -1.1f;

    /// <summary>
    /// SegmentLength also turns a ring's Rope into a number of pieces. Thick is the radius of the
    /// cord, both drawn and simulated. With an Overlap of 0.3 a template is 0.16 * 1.3 = 0.208
    /// long; overlapFactor is then 1 / 1.3 - 1, about -0.23, and 0.208 less that share is 0.16
    /// again.
    /// </summary>
    private const float SegmentLength = 0.16f, Thick = 0.13f, Overlap = 0.3f;

    /// <summary>Pieces of cord in which its stripes go once round.</summary>
    private const int Turns = 4;

    /// <summary>
    /// The ellipse of sand, with z in the second number: it reaches from z = -5.09 to 3.65 and so
    /// holds the layouts, whose rows go from 3 down to -4.
    /// </summary>
    private static readonly Vector2 Middle = new(0, -0.72f), Radii = new(3.72f, 4.37f);

    /// <summary>
    /// Name has to match the values in Ring's own table, since layouts refer to it. IsWild settles
    /// the layer, the colour of the spot and the component. Size enlarges the figure only; the
    /// collider is the same for all.
    /// </summary>
    private static readonly (string Name, string Toy, bool IsWild, float Size)[] Animals =
    [
        ("Lion", "lion", true, 1), ("Tiger", "tiger", true, 1), ("Bear", "bear", true, 1), ("Cat", "cat", true, 1.05f), ("Wolf", "wolf", true, 1),
        ("Snake", "snake", true, 1),
        ("Monkey", "monkey", false, 1.05f), ("Mouse", "mouse", false, 1.2f), ("Penguin", "penguin", false, 1.05f), ("Pig", "pig", false, 1.1f),
        ("Rhinoceros", "rhinoceros", false, 1), ("Sheep", "sheep", false, 1),
    ];

    /// <summary>
    /// File names count from 1 while the index counts from 0. The JSON is written inside the
    /// callback, when the parcel's contents are asked for.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Layouts() =>
        Ring.All.Select((ring, i) =>
            new Parcel($"{Home}prefab/levelcomponents/lv{i + 1}json.json", _ => [new TextAsset(ring.ToJson()) { Name = $"lv{i + 1}json" }]));

    /// <summary>
    /// The line is two curbs 0.7 apart, and arcs 1 to 3 have radii of 1, 1.5 and 2. A new obstacle
    /// in Ring needs its piece here under the same name.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Pieces() =>
    [
        .. Animals.Select(animal => Piece(animal.Name, root => Animal(root, animal.Toy, animal.IsWild, animal.Size))),
        Piece("Obstacle_Line", root => Curbs(root, [(-0.35f, 0, 0), (0.35f, 0, 0)])),
        .. Enumerable.Range(1, 3).Select(size => Piece($"Obstacle_Arc{size}", root => Arc(root, 0.5f + 0.5f * size))),
        Piece("Obstacle_Circle", root => Block(root, "toys/pedestal", 0.5f, 0.62f)),
        Piece("Obstacle_Triangles", root => Block(root, "toys/drum", 0.34f, 0.6f)),
    ];

    /// <summary>
    /// The path is in small letters, but the root object keeps the name as the layout spells it.
    /// </summary>
    private static Parcel Piece(string name, Action<Place> write) =>
        Parcel.Of($"{Home}art/prefabs/{LvList.FolderOf(name)}{name.ToLowerInvariant()}.prefab", root => write(root.Named(name)));

    /// <summary>
    /// The stage without animals or obstacles, shared by the levels. The order matters: the bar and
    /// the winches are handed to the rope, the pen and the line, and LevelEnter at the end collects
    /// the sounds and clowns made before it.
    /// </summary>
    [Scene(Home + "prefab/levelcomponents/levelbase.prefab")]
    public static void Base(Place ring)
    {
        Room(ring);
        var hand = ring.Picture("skin/hint/point", 128, 520, 120, 120).With<GuideHand>(guide => (guide.Way, guide.Seconds) = (new(400, 0), 1.4f));
        // The hints stand in level order. The buttons are switched off here because Interface
        // makes its own.
        ring.Group("Signs").With<GameSigns>(signs =>
        {
            signs.HasButtons = false;
            signs.Hints = [.. Ring.All.Select(level => level.Hint)];
            signs.Hand = hand.Object;
        });
        // The same limits as in SeparatePage.CountStars; change both together, or the bar promises
        // other stars than the page gives.
        var bar = ring.Group("Bar").Part<GoalBar>(made => (made.TwoStars, made.ThreeStars) = (0.08f, 0.2f));
        var left = Winch(ring, -1);
        var right = Winch(ring, 1);
        // The left clown comes first, and LevelEnter below relies on that. At 3.3 they stand just
        // outside the winches at 3.
        var clowns = new[] { -1, 1 }.Select(side => ring.Put("close/clown").At(side * 3.3f, 0, 1.2f).Turned(180 - side * 20, -14).Sized(0.85f)
            .Plays("idle").Object.Get<ClipPlayer>()!).ToArray();
        // The simulated cord, hidden at first. Its Radius is that of the drawn one, so what bumps
        // is as thick as what is seen. It has no weight, since the rope lies in a level plane 0.5
        // above the floor.
        var strand = ring.Group("Strand").With<ParticleRope>(made =>
        {
            made.Radius = Thick;
            made.Mass = 2;
            made.Friction = 0.05f;
            made.Drag = 2;
            made.Give = 0.002f;
            made.Gravity = Vector3.Zero;
        }).At(0, 0.5f, 0).Hidden();
        // A layer of its own, outside the three that the pen's mask names.
        strand.Object.Layer = 16;
        var rope = ring.Group("Rope").At(0, 0.5f, 0).Turned(0, 90).Part<Rope>(made =>
        {
            // One hidden template for each phase of the stripes, in the order of the phases, so
            // that pieces taken in turn run on without a seam.
            made.SegmentsTemplates = [.. Enumerable.Range(0, Turns).Select(turn => ring.Shape(Cord(turn)).Hidden().Object.Get<Renderer>()!)];
            // The templates reach into their neighbours, or one would see through where it bends.
            made.overlapFactor = 1 / (1 + Overlap) - 1;
            made.useBendLimit = true;
            made.bendLimit = 171;
            // The anchors are at the x of the winch posts, side * 3 in Winch. Move one and the
            // other has to follow.
            made.FirstSegmentConnectionAnchor = new(-3, 0);
            made.LastSegmentConnectionAnchor = new(3, 0);
            made.mLeftRope = left;
            made.mRightRope = right;
            made.Strand = strand.Object.Get<ParticleRope>()!;
        });

        // It lies at a height of 0.09, above the floor, the animals' spots and the touch marks.
        // SeparatePage.Draw aims at the same height.
        var pen = ring.Group("Pen").At(0, 0.09f, 0).Turned(0, 90).Part<Pen>(made =>
        {
            made.Width = 0.2f;
            made.Is3D = true;
            made.LeastStep = 0.15f;
            made.Bar = bar;
            // The bits of layers 12, 13 and 14: wild animals, tame ones and obstacles. An object
            // on another layer is not in the mask.
            made.Blocks = made.Slides = 1 << 12 | 1 << 13 | 1 << 14;
            made.Sound = ring.Sound("pencil loop").With<SoundSource>(pencil => pencil.Loops = true).Object.Get<SoundSource>()!;
        });
        pen.Line = ring.Of(pen.Object).InkLine(0.2f).Object;
        // Both lines hang under the pen's object, and so share its height and its turn.
        var loose = new[] { 0, 1 }.Select(_ => ring.Of(pen.Object).Group("Loose").Hidden()
            .Part<LineRenderer>(line =>
            {
                line.IsInWorld = false;
                line.Order = 20;
                line.Look.Color = Color.Rgb(0x7A58D1, 0.4f);
                line.Look.Width = 0.09f;
            }))
            .ToArray();
        ring.Group("Line").With<DrawColliderLine>(line =>
        {
            line.mPen = pen;
            line.mRope = rope;
            line.mLeftRope = left;
            line.mRightRope = right;
            line.Loose = loose;
            line.Bar = bar;
            // Whole pieces, rounded down: 14.5 / 0.16 is 90.6, which gives 90. Changing
            // SegmentLength therefore changes these counts, though the rope's length stays nearly
            // the same.
            line.MaxRopeCounts = [.. Ring.All.Select(level => (int)(level.Rope / SegmentLength))];
        });

        var sounds = ring.Group("Sounds").With<SoundManager>(made =>
        {
            made.mOneShotSource = ring.Group("Effects").Part<SoundSource>();
            made.mBGMSource = ring.Group("Music").Part<SoundSource>(music => music.Loops = true);
            made.mBGM = ring.Art<Sound>("songs/circus");
            made.mWin = ring.SoundOf("applause");
            made.mLose = ring.SoundOf("crowd groan");
        });
        // It sits on the root of the stage, where it gathers the parts that a level in play needs.
        ring.With<LevelEnter>(level =>
        {
            level.battleView = Interface(ring);
            level.soundManager = sounds.Object.Get<SoundManager>()!;
            level.MTipAni1 = Tip(ring, -1);
            level.MTipAni2 = Tip(ring, 1);
            level.mSkeletalLeft = clowns[0];
            level.mSkeletalRight = clowns[1];
            level.Idle = ring.MotionOf("idle");
            level.Crank = ring.MotionOf("pull");
        });
    }

    /// <summary>
    /// Makes the signs over the picture and hands them to BattleView, which sits on the level sign
    /// itself.
    /// </summary>
    private static BattleView Interface(Place ring)
    {
        var sign = ring.LevelSign("Keep them apart", out var level, "");
        var clock = ring.Picture("skin/round-sign/plum", 324, 164, 72, 72).Named("DeadTime");
        // A radial fill lets the face empty like a clock, with the seconds written on top.
        clock.With<Image>(face => (face.Kind, face.FillMethod) = (ImageKind.Filled, FillMethod.Radial360));
        var seconds = clock.Sign("5", 6, 13, 60, 34).Object.Get<Text>()!;
        return sign.Part<BattleView>(view =>
        {
            view.Text_lv = level;
            view.LevelWord = "";
            // Inside this lambda ring is a level from Ring.All and hides the Place of that name;
            // in the lines below it is the Place again.
            view.Names = [.. Ring.All.Select(ring => ring.Name)];
            view.DeadTime = clock.Object;
            view.Text_DeadTime = seconds;
            view.Btn_Home = ring.SignButton("back", 20).Named("Back").Object.Get<Button>()!;
            view.Btn_ReSet = ring.SignButton("retry", 620).Named("Again").Object.Get<Button>()!;
            view.ImgWin = Result("portraits/gold cup");
            view.ImgFail = Result("portraits/cream splash");
        });

        Image Result(string picture)
        {
            var image = ring.Picture(picture, 260, 1050, 200, 200);
            // The picture starts at a tenth of its size, 20 instead of 200, until its scale is
            // changed.
            image.Object.Transform.LocalScale = new(0.1f, 0.1f, 1);
            return image.Object.Get<Image>()!;
        }
    }

    /// <summary>
    /// One mark just inside each winch, where a line may begin. At 0.06 it lies above the spots at
    /// 0.05 and below the pen at 0.09.
    /// </summary>
    private static TipAni Tip(Place ring, int side) =>
        ring.Flat("skin/hint/touch", 10).At(side * 2.55f, 0.06f, 0).Turned(0, 90).Sized(1).With<SpriteRenderer>(mark => mark.Color = Color.White.Fade(0.8f))
            .Part<TipAni>();

    /// <summary>A piece of candy cord. The next one goes on with its stripes.</summary>
    private static Mesh Cord(int number)
    {
        // This gives 7 circles of 24 points, so 168 points and 288 triangles. The tube is open at
        // both ends, which its neighbours cover.
        const int sides = 24, rings = 6;
        var mesh = new Mesh { Name = $"Cord {number + 1}" };
        var length = SegmentLength * (1 + Overlap);
        for (var ring = 0; ring <= rings; ring++)
        {
            // From -0.104 to 0.104, so the piece is centred on its own place and reaches equally
            // far into both neighbours.
            var y = (ring / (float)rings - 0.5f) * length;
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                mesh.Positions.Add(new(cos * Thick, y, sin * Thick));
                mesh.Normals.Add(new(cos, 0, sin));
                // The way round plus the way along, both in turns of the stripe. Where two pieces
                // meet they agree: y = 0.08 on piece 0 gives 0.5 / 4 = 0.125, and y = -0.08 on
                // piece 1 gives (-0.5 + 1) / 4, the same.
                var share = side / (float)sides + (y / SegmentLength + number) / Turns;
                // Half of each turn is pale and half red. Floor and not a cast, because shares
                // below zero occur: -0.1625 has to become 0.8375.
                mesh.Colors.Add((share - MathF.Floor(share) < 0.5f ? Color.Rgb(0xF3DDB8) : Color.Rgb(0xE0402F)).Packed & 0xFFFFFF);
                // The first circle has none before it to be joined to.
                if (ring == 0) continue;
                var a = (ring - 1) * sides + side;
                // The remainder closes the tube: after side 23 comes side 0.
                var b = (ring - 1) * sides + (side + 1) % sides;
                // Two triangles for each face. Some of these points are added only later in the
                // same circle, so the indices are complete once the loop ends.
                mesh.Triangles.AddRange([a, a + sides, b, b, a + sides, b + sides]);
            }
        }

        return mesh;
    }

    /// <summary>
    /// The side is -1 for left and 1 for right. The model must have a part called drum, or this
    /// fails while the stage is built.
    /// </summary>
    private static LRRope Winch(Place ring, int side)
    {
        var post = ring.Put("toys/winch post").At(side * 3, 0, 0).Turned(180).Sized(0.9f);
        // It turns on the spot, and nobody bumps into it.
        var drum = post.Object.Transform.FindDeep("drum")!.Object;
        // The body and the hinge go on the drum, while LRRope goes on the post and turns the drum
        // through pointMotor.
        var body = drum.Add<Body3D>();
        body.GravityShare = 0;
        body.Detection = Detection.Off;
        body.Mass = 5;
        var motor = drum.Add<HingeJoint>();
        // The axis is upright, so the drum spins like a top.
        motor.Axis = Vector3.UnitY;
        return post.Part<LRRope>(winch =>
        {
            winch.pointMotor = motor;
            winch.Creak = ring.Sound("winch loop").With<SoundSource>(sound => (sound.Loops, sound.Volume) = (true, 0.4f)).Object.Get<SoundSource>()!;
        });
    }

    /// <summary>
    /// The root carries the body, the collider and the behaviour; the figure below it is only what
    /// one sees, and can be tilted and sized without touching the physics.
    /// </summary>
    private static void Animal(Place root, string toy, bool isWild, float size)
    {
        root.With<Body3D>(body =>
        {
            body.Mass = 8;
            body.Drag = 4;
            // It can be pushed about the floor but neither lifted nor turned, so it stays in the
            // plane of the rope and upright.
            body.Frozen = Axes.Turn | Axes.MoveY;
            body.GravityShare = 0;
        });
        // Centred 0.6 up and 2.4 tall, the capsule crosses both the height of the pen, 0.09, and
        // that of the rope, 0.5.
        root.With<CapsuleCollider>(touch =>
        {
            touch.Radius = 0.45f;
            touch.Height = 2.4f;
            touch.Offset = new(0, 0.6f, 0);
        }).Object.Layer = isWild ? 12 : 13;
        var figure = root.Put($"toys/fine {toy}").At(0, 0.04f, 0).Turned(180, -16).Sized(size * 1.24f).Plays("idle");
        // The sand-coloured disc lies over the coloured one and leaves a rim 0.12 wide: red for
        // wild, blue for tame. The page's text about losing speaks of these colours.
        new Paving().Fan(0.045f, isWild ? Color.Rgb(0xE8473F) : Color.Rgb(0x2F86F0), Disc(0.72f)).Fan(0.05f, Color.Rgb(0xE9C48C), Disc(0.6f))
            .On(root.Group("Spot"));
        // The component's type is what tells wild from tame later on; SeparatePage searches by it.
        if (isWild) root.With<AttackAnimal>(Fill);
        else root.With<DefenseAnimal>(Fill);

        void Fill(BaseAnimal animal)
        {
            animal.Figure = figure.Object.Transform;
            animal.Face = isWild ? Mood.Grim : Mood.Smile;
            animal.Idle = root.MotionOf("idle");
            animal.Walk = root.MotionOf("trot");
        }
    }

    /// <summary>
    /// An obstacle that is one solid toy. The radius is that of the collider and size that of the
    /// picture, so they have to be matched by hand.
    /// </summary>
    private static void Block(Place root, string toy, float radius, float size)
    {
        root.Put(toy).Turned(180).Sized(size);
        root.With<CapsuleCollider>(solid => (solid.Radius, solid.Height) = (radius, 4)).Object.Layer = 14;
    }

    /// <summary>A quarter of a circle round its own place, from the right to the top.</summary>
    private static void Arc(Place root, float radius)
    {
        // About one curb for each 0.7 of the arc, as in the straight line: radius 1 gives 2.24 and
        // so 2 curbs, radius 1.5 gives 3 and radius 2 gives 4.
        var count = (int)MathF.Round(radius * MathF.PI / 2 / 0.7f);
        Curbs(root, [.. Enumerable.Range(0, count).Select(i =>
        {
            // The middle of each share, so that no curb sticks out past the quarter: two curbs
            // stand at 22.5 and 67.5 degrees.
            var degrees = (i + 0.5f) * 90 / count;
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return (radius * cos, radius * sin, 90 + degrees);
        })]);
    }

    /// <summary>
    /// Sets curbs of two kinds in turn. The angles count from the right towards the back of the
    /// picture; Turned goes the other way, hence the minus.
    /// </summary>
    private static void Curbs(Place root, params (float X, float Z, float Turn)[] places)
    {
        foreach (var (i, (x, z, turn)) in places.Index())
        {
            var curb = root.Put(i % 2 == 0 ? "toys/ring curb" : "toys/cream ring curb").At(x, 0, z).Turned(-turn).Sized(0.85f);
            // The box is 0.9 wide and 0.85 of that is 0.765, still more than the 0.7 between curbs
            // in a straight line, so no gap is left there for the rope. The layer is set on the
            // curb, not on the root.
            curb.Box(new(0.9f, 4, 0.4f), Vector3.Zero).Object.Layer = 14;
        }
    }

    private static void Room(Place ring)
    {
        var (sin, cos) = MathF.SinCos(Down * MathF.PI / 180);
        // The eye stands 19.9 up and at z = -13.55, so that a look 58 degrees down over 23.5 units
        // meets the floor at Sight. Changing Down or Far keeps that point.
        ring.Camera(Far * sin, Sight - Far * cos, Down).With<CalcCameraSize>(size => (size.devWidth, size.Distance) = (8.05f, Far));
        ring.Group("Light").Light("desert").With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.HasShadows = true;
            air.ShadowDistance = 45;
            air.ShadowSoftness = 0.14f;
            air.ShadowStrength = 0.75f;
            air.Fog = FogKind.None;
        });

        // The three groups below follow the numbers in Since: Evening from level 1, Blue from 4,
        // Gala from 8.
        var shows = ring.Group("Shows").With<ByLevel>(all => all.Since = [1, 4, 8]);
        Show(shows.Group("Evening"), ["ring curb", "cream ring curb"], 0x5A3B86, 0x8C5AA8, 0xD9A868, 0xE3B97C);
        Show(shows.Group("Blue"), ["royal ring curb", "sky ring curb"], 0x2F4489, 0x5677C4, 0xCDB58C, 0xDCC69E);
        Show(shows.Group("Gala"), ["gold ring curb", "violet ring curb"], 0x7C2F55, 0xB4517A, 0xE6AE4E, 0xF0C064);

        ring.Put("toys/circus curtain").At(0, 0, 6.1f).Turned(180);
        foreach (var x in new[] { -3.1f, 3.1f }) ring.Put("toys/spectators").At(x, 0, 4.7f).Turned(180).Sized(1.15f);
        foreach (var x in new[] { -1.45f, 1.45f }) ring.Put("toys/spectators").At(x, 0, -6.1f).Sized(1.15f);
        foreach (var (toy, x, z) in new[] { ("red", -3.4f, -5.7f), ("yellow", -2.7f, -6.4f), ("blue", 3.3f, -5.8f), ("green", 2.6f, -6.5f),
            ("yellow", 3.7f, -6.8f), ("blue", -3.7f, -7) })
            ring.Put($"toys/{toy} balloon").At(x, 0, z).Turned(180, -20).Sized(1.2f);
    }

    /// <summary>What the ring is dressed in: two kinds of curbs in turn, the hall from far to near, and the sand.</summary>
    private static void Show(Place show, string[] curbs, int far, int near, int sand, int light)
    {
        var floor = new Paving().Area(-9, -12, 9, 12, -0.02f, Color.Rgb(far));
        // Five ovals, each smaller, nearer in colour and 0.005 higher than the last, from 1.32
        // down to 1.08. Sheets at the same height would flicker through each other, so those that
        // follow go on rising too, up to 0.04.
        for (var i = 0; i < 5; i++) floor.Fan(-0.015f + i * 0.005f, Color.Lerp(Color.Rgb(far), Color.Rgb(near), i / 4f), Oval(1.32f - i * 0.06f));
        floor.Fan(0.01f, Color.Rgb(sand), Oval(1)).Fan(0.02f, Color.Rgb(light), Oval(0.86f)).Fan(0.03f, Color.Rgb(sand), Oval(0.56f))
            .Fan(0.04f, Color.Rgb(light), Oval(0.5f));
        floor.On(show.Group("Floor"));

        // Keep it even: the kinds alternate, and with an odd number two alike would meet where the
        // round closes.
        const int count = 30;
        for (var i = 0; i < count; i++)
        {
            var (s, c) = MathF.SinCos(i * 2 * MathF.PI / count);
            // The curb faces straight out of the ellipse, which is not the direction from its
            // middle: at 60 degrees the turn is about 64. That is why each radius is multiplied
            // with the other axis.
            var turn = MathF.Atan2(s * Radii.Y, c * Radii.X) * 180 / MathF.PI;
            show.Put($"toys/{curbs[i % 2]}").At(Middle.X + Radii.X * s, 0, Middle.Y + Radii.Y * c).Turned(turn);
        }
    }

    /// <summary>
    /// Sixty points, 6 degrees apart, round the middle of the sand; a size of 1 is the edge where
    /// the curbs stand. The minus sign sets the way round, the same as in Disc.
    /// </summary>
    private static (float X, float Z)[] Oval(float size) =>
        [.. Enumerable.Range(0, 60)
            .Select(i => (Middle.X + size * Radii.X * MathF.Cos(-i * MathF.PI / 30), Middle.Y + size * Radii.Y * MathF.Sin(-i * MathF.PI / 30)))];

    /// <summary>
    /// Round the origin of its own object and not the middle of the sand, since it moves with an
    /// animal.
    /// </summary>
    private static (float X, float Z)[] Disc(float radius) =>
        [.. Enumerable.Range(0, 32).Select(i => (radius * MathF.Cos(-i * MathF.PI / 16), radius * MathF.Sin(-i * MathF.PI / 16)))];
}
