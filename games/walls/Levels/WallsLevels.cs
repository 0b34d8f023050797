/*
 * Makes the prefabs of the wall-drawing game: the frame with camera and clock, the baker with his
 * cake, and a level for each entry of Plans. All hands them out as parcels, and Build turns a plan
 * into a level: table, things, marks, edges, hordes and at last the pen with DrawLines. The level
 * number, counted from 1, also picks the marks, snacks, cloth colours and the trolls' force, so
 * moving a plan changes more than its place. On the table x goes to the right and z away from the
 * cake, which stands at z -4.7; a Vector2 holds z as its Y.
 */
using Toys;
using VodIravIze;
using Mood = Engine.Mood;

namespace Content.WallsGame;

/// <summary>A breakfast table from above, a cake, and a horde with forks.</summary>
public static class WallsLevels
{
    private const string Home = "divivezeri/vodiravize/prefab/levelcomponents/";
    /// <summary>
    /// Half the table's width, the cake's z, the radius of an ordinary troll and that troll's
    /// scale. Add works out the radius of a big one from the last two.
    /// </summary>
    private const float Edge = 2.95f, Cake = -4.7f, Wide = 0.32f, Usual = 0.85f;
    /// <summary>
    /// Steps between the dots of a mark. The loop includes both ends, so ten dots are laid.
    /// </summary>
    private const int Dots = 9;

    /// <summary>A line goes on beyond it.</summary>
    private const float NarrowMilk = 0.32f;

    private static readonly ToyColor Icing = 0xFF8FB2;

    /// <summary>By what they are for: a click, a lost cake, a wall that is being drawn, a saved cake.</summary>
    private static readonly string[] Sounds = ["click 1", "splash", "paint loop", "win short"];

    /// <summary>For those who have lost a level again and again: from where to where one of its walls goes.</summary>
    private static readonly (Vector2 From, Vector2 To)[] Marks =
    [
        (new(-2.4f, -0.7f), new(2.4f, -0.7f)), (new(-2.6f, -0.5f), new(-1.2f, -0.5f)), (new(-2.5f, -1.3f), new(2.5f, 0.5f)),
        (new(-2.4f, -0.4f), new(2.4f, -0.4f)), (new(-2.5f, -1.1f), new(2.5f, -1.1f)), (new(-2.5f, -1.4f), new(2.5f, -0.4f)),
        (new(-1.4f, -1.2f), new(1.4f, -1.2f)), (new(-2.4f, 0.3f), new(0.9f, -0.8f)), (new(-2.5f, -1.4f), new(2.5f, -1.4f)),
        (new(-2.4f, -0.8f), new(2.4f, -0.8f)), (new(-2.5f, -1.8f), new(2.5f, -1.8f)), (new(-2.5f, -1.1f), new(2.5f, -1.1f)),
    ];

    /// <summary>
    /// The way of a horde that has none of its own: a single point, the cake.
    /// </summary>
    private static readonly Vector2[] Straight = [new(0, Cake)];

    /// <summary>For each of the tables.</summary>
    private static readonly string[][] Snacks =
        [["lemon", "strawberry", "cookie", "doughnut"], ["orange", "fried egg", "tomato", "cheese"], ["lolly", "cherries", "candy", "chocolate"]];

    /// <summary>
    /// The order gives the level number. A new plan needs an entry at the same index in Marks, or
    /// Build fails when it reads it.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Nine forks", "Draw a wall of icing", [new(9, 0, 1.2f) { IsStraight = true }], new Jar(-2.4f, -1.5f, 0.5f), new Jar(2.4f, -1.5f, 0.5f)),
        new("Round the toaster", "Where must they pass?", [new(9, 0, 1.2f) { Way = [new(-2.1f, -0.6f), new(-2.1f, -2), new(0, Cake)] }],
            new Toaster(0.75f, -1.3f, 4.4f)),
        new("Lean on something", "Lean it on both cups", [new(12, 0, 1.2f)], new Jar(-2.5f, -2.1f, 0.45f), new Jar(2.5f, -0.3f, 0.45f)),
        new("Spilled milk", "Not here: farther ahead", [new(12, 0, 1.2f)], new Milk(0, -4.3f, 1.9f), new Milk(-1.8f, -4.5f, 1.4f), new Milk(1.8f, -4.5f, 1.4f),
            new Jar(-2.4f, -1.2f, 0.45f), new Jar(2.4f, -1.2f, 0.45f)),
        new("Both ends", "There is time for a second wall", [new(6, 0, 1.2f), new(6, -6.5f, -3.6f) { Turn = 90 }], new Jar(-1.95f, -1.9f, 0.45f),
            new Jar(2.5f, -1.9f, 0.45f), new Jar(-1.95f, -6.1f, 0.4f))
            { IsOpen = true, Walls = 2 },
        new("Blockheads", "They only know one way", [new(4, -1.8f, 1.2f) { IsStraight = true, Columns = 2 }, new(6, 1.2f, 1.2f) { Columns = 2 }],
            new Jar(-2.5f, -2.2f, 0.45f), new Jar(2.5f, -1.2f, 0.45f)),
        new("The bread slides", "Close only what stays open", [new(18, 0, 1.2f)], new Slice(-3.4f, -1.8f, 2.4f, GSDir.Right, 1.6f),
            new Slice(3.4f, -1.8f, 2.4f, GSDir.Left, 1.6f)),
        new("This way, please", "Lead them somewhere", [new(12, 0, 1.2f) { IsStraight = true }], new Pot(1.82f, -1.6f), new Jar(-2.5f, -0.2f, 0.45f)),
        new("Big brother", "Thick beats long", [new(1, 0, 2.2f) { IsBig = true }], new Jar(-2.5f, -2.2f, 0.45f),
            new Jar(2.5f, -2.2f, 0.45f)) { Walls = 3 },
        new("Milk and islands", "One line, three islands", [new(12, 0, 1.4f)], new Stream(-0.95f), new Stream(0.95f),
            new Milk(0, -4.1f, 1.9f), new Milk(-1.9f, -4.3f, 1.4f),
            new Milk(1.9f, -4.3f, 1.4f), new Jar(-2.5f, -1.6f, 0.45f), new Jar(2.5f, -1.6f, 0.45f)),
        new("Merry-go-round", "At the right time", [new(9, 0, 1.4f), new(1, 0, 3.6f) { IsBig = true }],
            new Slice(-1.9f, -1, 2, GSDir.Right, 2) { Returns = true },
            new Slice(1.9f, -2.4f, 2, GSDir.Left, 2) { Returns = true },
            new Jar(-2.5f, -3.1f, 0.4f), new Jar(2.5f, -3.1f, 0.4f)),
        new("The last piece", "From two sides, and one is big", [new(9, 0, 1.4f), new(6, -6.5f, -3.6f) { Turn = 90 }, new(1, 0, 5.2f) { IsBig = true }],
            new Milk(0.2f, -3.9f, 1.5f), new Jar(-1.95f, -1.9f, 0.45f), new Jar(2.5f, -1.9f, 0.45f),
            new Jar(-1.95f, -6.1f, 0.4f)) { IsOpen = true, Walls = 2 },
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(Home + "game.prefab", Game), Parcel.Of(Home + "player.prefab", Player),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}level{i + 1}.prefab", level => Build(level, plan, i + 1))),
    ];

    private static void Game(Place root)
    {
        // Tilted by 44 degrees from a height of 15.3, the camera looks at the table near z -0.4.
        // Signs that shall face it are tilted by the same 44.
        root.Group("Camera").At(0, 15.3f, -16.2f).Turned(0, 44).With<Camera>(camera => camera.FieldOfView = 26).With<SoundListener>();
        root.Song("sneaking");
        root.Picture("skin/pill/dark", 274, 114, 172, 48);
        root.Picture("portraits/cake", 282, 108, 54, 54);
        var clock = root.Sign("00:06", 336, 118, 104, 28);
        clock.With<CountDown>(count => count.texTimer = clock.Object.Get<Text>()!);
        var voice = root.Group("Voice").Part<SoundSource>(source => source.PlaysWhenEnabled = false);
        // The clips keep the order of Sounds, so a new one in the middle would shift those after
        // it.
        root.With<SoundManager>(made => (made.clipCommonList, made.audioSource) = ([.. Sounds.Select(root.SoundOf)], voice));
        var table = root.Group("Table");
        var sky = root.Group("Rockets").With<firework>();
        foreach (var x in new[] { -1.6f, 1.6f }) sky.Group("Rocket").At(x, 3, 3.6f);
        // The table is empty here; the game gets it as parentObj.
        root.With<VodIravIzeLevelEnter>(game => game.parentObj = table.Object);
    }

    private static void Player(Place root)
    {
        root.At(0, 0, Cake);
        var place = root.Group("Place").At(-1.05f, 0, 0);
        // He leans back so that one sees his face, wherever he looks.
        var baker = place.Group("Lean").Turned(0, 22).Group("Baker").Turned(166);
        baker.Put("close/baker").Sized(1.12f).Plays("idle").Knows("idle", "cheer", "sad");
        // Tilted like the camera, so that the sign isn't seen foreshortened.
        var question = place.Group("Question").At(0.75f, 2.3f, 0.6f).Turned(0, 44).With<TextRenderer>(sign =>
        {
            sign.Text = "?";
            sign.Settings = sign.Settings with { Size = 90, OutlineWidth = 9, OutlineColor = Look.Ink };
            sign.Color = Color.Rgb(0xFFD23F);
        });
        var gloom = place.Group("Gloom").At(0, 2.9f, 0.9f).Hidden();
        gloom.Put("toys/rain cloud").Turned(180).Sized(0.5f);
        place.With<CapsuleCollider>(body =>
        {
            body.Radius = 0.5f;
            body.Height = 2;
            body.Offset = new(0, 0.8f, 0);
        });
        var cake = root.Put("toys/cake").At(1.05f, 0, 0.15f).Turned(180).Sized(1.3f);
        cake.With<CapsuleCollider>(body =>
        {
            body.Radius = 0.5f;
            body.Height = 2;
            body.Offset = new(0, 0.6f, 0);
        });
        // Nobody slips in between them.
        root.Box(new(2, 2, 0.8f), new(0, 0.8f, 0));
        // Lines keep clear of them: a wall that touches them has lost the cake, and nobody shall draw it there.
        root.Group("Room").Zone(new(3.9f, 2, 1.9f), new(0.05f, 0, 0.15f)).Object.Layer = DrawLines.Things;
        // Kinematic, so trolls that run into baker or cake don't push them away.
        root.With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .With<GameDetermine>(judge =>
            {
                // The group inside Lean, so that turning him leaves his lean towards the camera as
                // it is.
                judge.Figure = baker.Object.Transform;
                judge.Cake = cake.Object.Transform;
                judge.Question = question.Object;
                judge.Gloom = gloom.Object;
            });
    }

    private static void Build(Place level, Plan plan, int number)
    {
        Table(level, number);
        level.With<playerpos>();
        // Only the first level shows a hand that draws; in others GameSigns gets null for it.
        var hand = number == 1 ? level.Picture("skin/hint/point", 84, 656, 116, 96).With<GuideHand>(lesson => lesson.Way = new(500, 0)).Object : null;
        level.Signs("Save the cake", plan.Hint, $"{number} · {plan.Name}").With<GameSigns>(signs => signs.Hand = hand);
        foreach (var thing in plan.Things) thing.Put(level);
        // Levels 1 to 4, 5 to 8 and 9 onwards share a set. Table changes its colours at the same
        // numbers, so change both together.
        var snacks = Snacks[number < 5 ? 0 : number < 9 ? 1 : 2];
        new Snack(snacks[0], 2.75f, 2.2f, 180).Put(level);
        new Snack(snacks[1], 2.45f, -5.2f, 160).Put(level);
        // On an open table the left side belongs to the second horde: a warning takes the place of
        // the two snacks there.
        if (plan.IsOpen) Warn(level);
        else
        {
            new Snack(snacks[2], -2.75f, 1.6f, 30).Put(level);
            new Snack(snacks[3], -2.45f, -5.6f, 20).Put(level);
        }

        var (from, to) = Marks[number - 1];
        var mark = level.Group("Mark").With<location>(dots => dots.IsForAll = number == 1);
        // In level 1 the mark runs from x -2.4 to 2.4, so the dots lie about 0.53 apart. Without
        // the cast to float, whole-number division would put all but the last at the start.
        for (var i = 0; i <= Dots; i++)
        {
            var place = Vector2.Lerp(from, to, i / (float)Dots);
            mark.Flat("skin/hint/dot").At(place.X, 0.06f, place.Y).Turned(0, 90).Sized(0.8f);
        }

        // The edge of the table; side doors are where a second horde comes from.
        Wall(level, Edge + 0.5f, -1, 1, 14);
        // Reaches only from z -2.1 to 6.5 and leaves the stretch beside the cake open, where the
        // second horde comes in at z -3.6. A closed edge goes from -8 to 6.
        if (plan.IsOpen) Wall(level, -Edge - 0.5f, 2.2f, 1, 8.6f);
        else Wall(level, -Edge - 0.5f, -1, 1, 14);

        // Pots are worn from level 6 on, although the trolls of level 1 run straight too. Force is
        // 1.3 in levels 1 and 2, 4.5 in 3 and from 7 on, and 3 in 4 to 6; Add raises it for
        // straight and big ones.
        foreach (var horde in plan.Hordes) Add(level, horde, number > 5, number switch { < 3 => 1.3f, 3 or > 6 => 4.5f, _ => 3 });

        var pen = level.Group("DrawLine").At(0, 0.3f, 0).Turned(0, 90).Part<Pen>(made =>
        {
            made.Width = DrawLines.Thick;
            made.Is3D = true;
            made.LeastStep = 0.12f;
            made.Return = NarrowMilk + DrawLines.Thick;
            made.Leaps = true;
            // One bit for each layer. The pen is led along things and trolls; milk is added only
            // to Blocks, so it stops the line with nothing to slide along.
            made.Slides = (1 << DrawLines.Things) | (1 << DrawLines.Horde);
            made.Blocks = made.Slides | (1 << DrawLines.Milk);
        });
        var line = level.Of(pen.Object).InkLine(0.2f).Hidden();
        line.With<LineRenderer>(ink => ink.Look.Color = Color.Rgb(0xFF8FB2));
        // Only the number of colours counts here, one hidden rosette for each. The loop below
        // gives them their colours by index, so both have to agree.
        var rosettes = new[] { Icing, Icing.Lighter(0.3f) }
            .Select(_ => level.Of(pen.Object).Group("Rosette").Hidden()).ToList();
        foreach (var (i, rosette) in rosettes.Index())
            rosette.Group("Icing").Turned(0, -90).At(0, 0, 0.28f).Sculpt("Rosette", Food.IcingRosette, main: i == 0 ? Icing : Icing.Lighter(0.3f));
        var cross = level.Group("cross").Hidden();
        cross.Sculpt("No", sign =>
        {
            sign.Tube(0.07f, (-0.25f, 0, -0.25f), (0.25f, 0, 0.25f)).Plastic(0xE8473F);
            sign.Tube(0.07f, (-0.25f, 0, 0.25f), (0.25f, 0, -0.25f)).Plastic(0xE8473F);
        }, 1);
        level.With<DrawLines>(lines =>
        {
            lines.Pen = pen;
            lines.m_Line = line.Object;
            lines.m_target = rosettes.ConvertAll(rosette => rosette.Object);
            lines.cross = cross.Object;
            // The plan's count of walls that still earns three stars.
            lines.Enough = plan.Walls;
            lines.Marks = [.. Enumerable.Range(0, 3).Select(i => level
                .Picture("portraits/star", 306 + 36 * i, 166, 36, 36).Object.Get<Image>()!)];
        });
    }

    /// <summary>Somebody waits beside the table.</summary>
    private static void Warn(Place level)
    {
        var sign = level.Room("Beside the table", -60, 1010, 150, 84).With<location>(mark => mark.IsForAll = true);
        sign.Picture("skin/pill/night", 0, 0, 150, 84);
        sign.Picture("portraits/troll", 66, 4, 76, 76);
        sign.Picture("skin/stage/alert", 122, -20, 44, 44).With<Nod>();
    }

    private static void Table(Place level, int number)
    {
        var (near, middle, far) =
            number switch { < 5 => (0xCFDCF4, 0xA3C0F0, 0x7BA3E8), < 9 => (0xFFF1C9, 0xFFDF8E, 0xF9C95A), _ => (0xB9AEDD, 0x9A8CCB, 0x7D6DB5) };
        var table = level.Ground("kitchen table");
        table.Object.Transform.Find("scenery")!.Object.SetActive(false);
        // The far corners of the cloth are about 31 away from the camera, so a shadow distance of
        // 34 covers the whole table.
        table.With<SceneLight>(light => (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (34, 0.05f));
        level.Sculpt("Cloth", cloth =>
        {
            for (var z = -9; z < 11; z++)
                for (var x = -5; x < 6; x++)
                {
                    // Counts how many of x and z are odd: 0, 1 or 2, which gives the three tones
                    // of a checked cloth. The & also works below zero, where -5 % 2 would be -1.
                    var tone = (x & 1) + (z & 1);
                    // A little larger than its square, so that no gaps show between neighbours.
                    // The top lies at 0.01, which is why flat things start just above that.
                    cloth.Box(1.001f, 0.1f, 1.001f, 0).At(x, -0.04f, z).Cloth(tone == 0 ? near : tone == 1 ? middle : far).Even();
                }
        }, 1);
    }

    /// <summary>In rows, a little out of line.</summary>
    private static void Add(Place level, Horde horde, bool hasPots, float force)
    {
        var path = level.Group("Path");
        // The points are followed in the order in which the plan lists them.
        foreach (var point in horde.Way ?? Straight) path.Group("Point").At(point.X, 0, point.Y);
        var way = path.Part<GetPath>();
        var scale = horde.IsBig ? 1.5f : Usual;
        for (var i = 0; i < horde.Count; i++)
        {
            var column = i % horde.Columns;
            var row = i / horde.Columns;
            // Three columns stand at -1.25, 0 and 1.25, and rows shift by 0.2 to either side in
            // turn. With two columns they stand at -0.625 and 0.625 without a shift. Math.Min
            // keeps a horde smaller than a row in the middle, though a single troll still gets the
            // -0.2 of its first row.
            var aside = (column - (Math.Min(horde.Count, horde.Columns) - 1) / 2f) * 1.25f + (row % 2 - 0.5f) * 0.4f * (horde.Columns > 2 ? 1 : 0);
            var behind = row * 0.95f;
            // From the left, rows reach back along x and columns spread along z, squeezed to 0.55
            // so that they fit through the gap: 1.25 becomes about 0.69.
            var (x, z) = horde.Turn == 0 ? (horde.X + aside, horde.Z + behind) : (horde.X - behind, horde.Z + aside * 0.55f);
            var troll = level.Group("Troll").At(x, 0, z);
            // Turns each a little, by -20 to 19 degrees: 17 for the second troll, 14 for the
            // third. Worked out from the index and not by chance, so a level looks the same each
            // time it is built.
            var figure = troll.Group("Lean").Turned(0, 18).Group("Figure").Turned(180 - horde.Turn + i * 37 % 40 - 20);
            var body = figure.Put("close/troll").Sized(scale).Feels(Mood.Usual).Plays("idle").Knows("idle", "run", "cheer");
            Arm(level, body, horde.IsStraight && hasPots);
            troll.With<CapsuleCollider>(shape =>
            {
                // Grows with the figure: 0.32 for an ordinary troll, about 0.56 for a big one.
                shape.Radius = Wide * scale / Usual;
                shape.Height = 1.6f;
                shape.Offset = new(0, 0.6f, 0);
                shape.Surface = new Surface(0.05f);
            }).With<Body3D>(made =>
            {
                made.Mass = horde.IsBig ? 8 : 1;
                made.GravityShare = 0;
                // Trolls only slide over the table. Bumps can't lift or topple them, and as the
                // body can't turn, MonsterMove gets the figure as a separate node.
                made.Frozen = Axes.MoveY | Axes.Turn;
                made.CanSleep = false;
            })
            .With<MonsterMove>(move =>
            {
                move.Path = way;
                move.Figure = figure.Object.Transform;
                move.gostraight = horde.IsStraight;
                move.force = force;
                // They go at half their speed.
                if (horde.IsStraight)
                {
                    move.force = 2 * force;
                    move.speed = 4;
                }

                if (horde.IsBig)
                {
                    // Comes after the straight case and overwrites it, so a troll that is both
                    // moves as a big one. At a force of 4.5 this gives 112.5 for a mass of 8,
                    // about three times the push per mass of an ordinary one.
                    move.force = 25 * force;
                    move.speed = 1.6f;
                }
            });
            // Lets the pen know trolls from things; the layer sits on the object that holds the
            // collider.
            troll.Object.Layer = DrawLines.Horde;
        }
    }

    /// <summary>A fork in place of the club; who runs straight ahead wears a pot on his head.</summary>
    private static void Arm(Place level, Place troll, bool isBlockhead)
    {
        var hand = troll.Object.Transform.FindDeep("right tool")!;
        // Has to happen before the fork is hung in the same hand, or the fork would be switched
        // off with the club.
        foreach (var club in hand.Object.GetAllBelow<MeshRenderer>(true)) club.Enabled = false;
        var fork = level.Put("toys/cake fork").At(0, -0.3f, 0);
        fork.Object.Transform.Find("bite")!.Object.SetActive(false);
        // Without keeping its pose in the world, the fork's position counts from the hand, and it
        // moves along with the animation. The pot on the head works the same way.
        fork.Object.Transform.SetParent(hand, keepPose: false);
        if (!isBlockhead) return;
        var pot = level.Sculpt("Pot", made =>
        {
            made.Can(0.42f, 0.36f, 0.04f).At(y: 0.17f).Metal(0xB9C6DA);
            made.Ring(0.42f, 0.04f).At(y: 0.02f).Plastic(0x4A3D6B);
            made.Box(0.12f, 0.07f, 0.5f, 0.03f).At(y: 0.08f, z: -0.62f).Plastic(0x4A3D6B);
        }).At(0, 0.74f, 0);
        pot.Object.Transform.SetParent(troll.Object.Transform.FindDeep("head")!, keepPose: false);
    }

    /// <summary>
    /// From 0.5 below the table to 1.5 above it. On the layer of things, so a line can be led along
    /// the edge but not across it.
    /// </summary>
    private static void Wall(Place level, float x, float z, float width, float depth) =>
        level.Group("Edge").At(x, 0.5f, z).Box(new(width, 2, depth)).Object.Layer = DrawLines.Things;

    private sealed record Plan(string Name, string Hint, Horde[] Hordes, params Thing[] Things)
    {
        /// <summary>On the left, where others come from.</summary>
        public bool IsOpen { get; init; }

        /// <summary>How many may be drawn for three stars.</summary>
        public int Walls { get; init; } = 1;
    }

    /// <param name="X">The middle of its first row.</param>
    private sealed record Horde(int Count, float X, float Z)
    {
        /// <summary>
        /// Null sends them straight to the cake by way of Straight.
        /// </summary>
        public Vector2[]? Way { get; init; }

        /// <summary>
        /// With more than two, rows are also shifted against each other.
        /// </summary>
        public int Columns { get; init; } = 3;

        /// <summary>
        /// Doubles the force and sets the speed to 4; from level 6 on it also brings the pot.
        /// </summary>
        public bool IsStraight { get; init; }

        public bool IsBig { get; init; }

        /// <summary>90 for those who come from the left.</summary>
        public int Turn { get; init; }
    }
}
