/*
 * Turns each text map of HomingMaps into a level prefab. All hands every map with its number to
 * Build, which lays out hill and scenery, then shepherd, door, drums, rope and pen, then an object
 * for each sign that Put knows. SheepHomingLevel is added last because it is given those made
 * before. The ground is level under a steep camera: figures lean back towards it, while their
 * colliders stay upright. The layers of SheepHomingLevel decide what the line and the rope meet.
 */
using SheepHoming;

namespace Content.HomingGame;

/// <summary>A hill in autumn, a fold with light in its door, and an old shepherd who pulls.</summary>
public static class HomingLevels
{
    /// <summary>The hill rises towards its fold like a drawing board. Here it is level, and all that stands on it leans back by so much.</summary>
    private const float Lean = 22.8f;

    /// <summary>
    /// Row 0 lies at z 4.9 and column 6 at x 0, so the first sheep of map 1, in row 4 and column 4,
    /// stands at x -1.14, z 1.74. HomingPage has its own copies of Top, Step, Down and Middle; if
    /// only one side changes, its loops no longer fit the maps.
    /// </summary>
    private const float Fold = 6.5f, Top = 4.9f, Step = 0.57f, Middle = 6;

    /// <summary>What is farther left goes on out of the picture.</summary>
    private const float Edge = 0.1f - Middle * Step;

    /// <summary>One looks down the hill, so a step towards the player is longer.</summary>
    private const float Down = 0.79f;

    private static readonly (string Sky, string Light, int Grass, int Patch)[] Evenings =
        [("dusk", "desert", 0xD9A24C, 0xDDA953), ("dawn", "dawn", 0xA9BA62, 0xB7C770), ("night", "snow", 0xCFD8EE, 0xE2E9F8)];

    /// <summary>
    /// The number in the path is the map's index plus one, and SheepHomingEnter.AssetsOf asks for
    /// the same path. A map put in between shifts all later ones to another evening and another
    /// loop in HomingPage.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        HomingMaps.All.Select((map, i) => Parcel.Of($"divivezeri/sheephoming/prefab/level/{i + 1}.prefab", root => Build(root, map, i + 1)));

    private static void Build(Place root, (string Name, string Hint, string[] Rows) map, int number)
    {
        var evening = Evenings[number < 5 ? 0 : number < 8 ? 1 : 2];
        Hill(root, evening);
        var texts = root.Signs("Bring them home", map.Hint, $"{number} · {map.Name}");
        if (number == 1)
        {
            var hand = root.Picture("skin/hint/point", 165, 560, 116, 96)
                .With<GuideHand>(guide => (guide.Sides, guide.Seconds) = ([new(-25, -190), new(190, -210), new(205, 210), new(-20, 190)], 2.2f));
            texts.With<GameSigns>(made => made.Hand = hand.Object);
        }

        // Rows are counted, not columns: nine end at z -1.42 and leave room, thirteen reach down
        // to -4.58.
        Foreground(root, isWide: map.Rows.Length < 10);
        root.Song("lullaby");
        var time = root.Group("Time").Part<GoalBar>(bar => bar.Icon = "clock");

        // HomingPage.FindHero looks for this name. SheepHomingLevel moves and scales the figure's
        // parent, which is the leaning group that Stand makes.
        var shepherd = Stand(root, "close/grandfather", 2.9f, Fold - 1.3f, 190, 0.95f).Knows("wave", "pull", "run", "cheer", "sad").Named("Shepherd");
        var door = root.Group("Door").At(0, 0, Fold - 1.2f);
        var drums = new[] { -1.95f, 1.95f }.Select(x => root.Group("Drum").At(x, 0.2f, Fold - 1.05f).Object.Transform).ToArray();
        // One '*' anywhere gives the whole level burrs: a green rope that also catches by touch.
        // The sign itself puts nothing on the hill.
        var hasBurrs = Array.Exists(map.Rows, row => row.Contains('*'));
        var (light, dark) = hasBurrs ? (0xC9D96B, 0x5F8A3C) : (0xF0DDBB, 0xB9743F);
        var rope = root.Group("Rope").With<ParticleRope>(made =>
        {
            made.Radius = 0.13f;
            made.Mass = 2;
            made.Friction = 0.05f;
            made.Drag = 1;
            made.Bend = 0.05f;
            made.Give = 0.002f;
        }).With<RopeTube>(tube =>
        {
            tube.Light = Color.Rgb(light);
            tube.Dark = Color.Rgb(dark);
            tube.Lay = 20;
        }).Hidden();
        // Lies just above the ground, and HomingPage aims its drags at the same height of 0.12.
        // The mask holds layers 12 and 13: ponds and hedges, but also the animals and the oak's
        // trunk.
        var pen = root.Group("DrawLine").At(0, 0.12f, 0).Turned(0, 90).Part<Pen>(made =>
        {
            made.Width = 0.16f;
            made.Is3D = true;
            made.LeastStep = 0.15f;
            made.Blocks = made.Slides = (1 << SheepHomingLevel.NoLine) | (1 << SheepHomingLevel.Herd);
        });
        pen.Line = root.Of(pen.Object).InkLine(0.2f).Object;

        // A hidden pattern round the origin: SpawnMask copies it to each hedge's place and shows
        // the copy. It reaches 0.43 to each side, more than half a step, so the soil of neighbours
        // joins.
        var soil = root.Group("Soil").Hidden();
        new Paving().Fan(0.02f, Color.Rgb(0x9A7048), Ring(0, 0, Step * 0.75f, 0.34f)).On(soil);
        foreach (var (row, signs) in map.Rows.Index())
            foreach (var (column, sign) in signs.Index()) Put(root, sign, (column - Middle) * Step, Top - row * Down, number < 5 ? 1.25f : 1, soil.Object);
        // All water signs share one picture round their mean, so two ponds in a map would be drawn
        // as one between them. Columns 5 to 7 and rows 3 to 5 give x 0, z 1.74.
        if (map.Rows.SelectMany((row, y) => row.Select((sign, x) => (sign, X: (x - Middle) * Step, Z: Top - y * Down))).Where(place => place.sign == '~')
            .ToArray() is { Length: > 0 } water)
            Pond(root, water.Average(place => place.X), water.Average(place => place.Z), isAtEdge: water.Min(place => place.X) < Edge);
        root.With<SheepHomingLevel>(level =>
        {
            level.Pen = pen;
            level.Drums = drums;
            level.Door = door.Object.Transform;
            level.Rope = rope.Object.Get<ParticleRope>()!;
            level.laoTou = shepherd.Object;
            level.Time = time;
            level.CatchesByTouch = hasBurrs;
        });
    }

    /// <param name="soil">What is left of a hedge.</param>
    private static void Put(Place root, char sign, float x, float z, float size, SceneObject soil)
    {
        switch (sign)
        {
            case 's': Animal(root, "fine sheep", x, z, AnimalsType.Yang, 1.12f * size); break;
            case 'l': Animal(root, "fine lamb", x, z, AnimalsType.Yang, 1.25f * size); break;
            case 'w': Animal(root, "fine wolf", x, z, AnimalsType.Lang, 1.15f * size); break;
            // By type a wolf, so the level is lost when he is caught; HomingPage.Lazy looks for
            // "wool" in the name to be fooled by him.
            case 'v': Animal(root, "fine wolf in wool", x, z, AnimalsType.Lang, 1.12f * size); break;
            case 'T':
                Stand(root, "toys/red oak", x, z, 180, 1);
                // Upright, or the rope would climb it.
                root.Group("Trunk").At(x, 0, z).With<CapsuleCollider>(trunk => (trunk.Radius, trunk.Height) = (0.34f, 6)).Object.Layer = SheepHomingLevel.Herd;
                break;
            case '~':
                // Out of the picture there is no way round it either.
                var outside = x < Edge ? 2 : 0;
                // Column 0 lies at -3.42, left of Edge, and gets a box 2.57 wide, moved by -1. So
                // it grows to the left only, and its right side stays 0.285 from the sign's
                // middle.
                root.Group("Water").At(x, 0, z).Box(new(Step + outside, 1, Down), new(-outside / 2, 0, 0))
                    .With<EnterCollision>();
                break;
            case '#':
                // EnterCollision puts it on the layer that no line crosses. At "LevelStart"
                // ChangeRoot switches off its colliders, sinks it and destroys it; the soil hangs
                // on the level instead and so outlives it.
                var hedge = root.Group("Hedge").At(x, 0, z).With<ChangeRoot>().Box(new(Step, 1, 0.5f)).With<EnterCollision>()
                    .With<SpawnMask>(left => left.Mask = soil);
                hedge.Group("Stand").Turned(0, Lean).Put("toys/rusty bush").Turned(180).Sized(0.62f);
                break;
        }
    }

    private static void Pond(Place root, float x, float z, bool isAtEdge)
    {
        // One sees that there is no way round it.
        var wide = isAtEdge ? 1.4f : 1;
        if (isAtEdge) x -= 0.5f;
        var water = new Paving();
        foreach (var (size, height, color) in new[] { (1.22f, 0.03f, 0x9A7B4C), (1.1f, 0.04f, 0x5CB8E8), (0.72f, 0.05f, 0x86D0F2) })
            water.Fan(height, Color.Rgb(color), Ring(x, z, wide * size, size * 1.3f));
        water.On(root.Group("Pond"));
    }

    /// <summary>
    /// Forty points, 9 degrees apart, starting at the right and going round by the near side: point
    /// 10 is (x, z - halfDepth). All outlines given to Fan here wind this way.
    /// </summary>
    private static (float X, float Z)[] Ring(float x, float z, float halfWidth, float halfDepth) =>
        [.. Enumerable.Range(0, 40).Select(i => (x + halfWidth * MathF.Cos(-i * MathF.PI / 20), z + halfDepth * MathF.Sin(-i * MathF.PI / 20)))];

    private static void Animal(Place root, string toy, float x, float z, AnimalsType type, float size)
    {
        // The groups are nested because each is moved by something else: physics moves the outer
        // one with its collider, Stand only leans, and Figure is left free for the hop and for
        // shrinking at the door.
        var animal = root.Group(type == AnimalsType.Yang ? "Sheep" : "Wolf").At(x, 0, z);
        animal.Object.Layer = SheepHomingLevel.Herd;
        var figure = animal.Group("Stand").Turned(0, Lean).Group("Figure");
        var body = figure.Put("close/" + toy).Turned(180 - x * 9, -8).Sized(size);
        body.Object.Transform.Find("figure")!.Find("head")!.LocalEuler = new(-12, 0, 0);
        animal.With<CapsuleCollider>(room => (room.Radius, room.Height) = (0.3f, 3));
        // Kinematic until Run makes it dynamic. The Herd layer doesn't touch the ground, which
        // therefore can't carry it; so its height is frozen and gravity is off.
        animal.With<Body3D>(made =>
        {
            made.Kind = BodyKind.Kinematic;
            made.Frozen = Axes.MoveY | Axes.Turn;
            made.Drag = 4;
            made.GravityShare = 0;
        });
        animal.With<Animals>(made => (made.AnimalsType, made.Figure) = (type, figure.Object.Transform));
    }

    private static void Hill(Place root, (string Sky, string Light, int Grass, int Patch) evening)
    {
        const float down = 24 + Lean, far = 24;
        // The view is tilted by 46.8 degrees, which puts the camera, 24 away from the middle, at
        // about y 17.5, z -13.2.
        var (sin, cos) = MathF.SinCos(down * MathF.PI / 180);
        var middle = new Vector3(0, 0, 3.25f);
        root.Camera(middle.Y + far * sin, middle.Z - far * cos, down);
        root.Group("Light").Light(evening.Light).With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.HasShadows = true;
            air.ShadowDistance = 45;
            air.ShadowSoftness = 0.14f;
            air.ShadowStrength = 0.8f;
            air.Fog = FogKind.None;
        });
        var sky = root.Group("Sky").At(0, middle.Y + (far - 60) * sin, middle.Z + (60 - far) * cos).Turned(0, down);
        sky.Flat($"skin/{evening.Sky}/sky", -100).Sized(3);
        sky.Flat("skin/sky/sun", -99).At(-4.6f, 11.6f, 0).Sized(2.6f);

        root.Group("Ground").Box(new(60, 2, 60), new(0, -1, 0)).Object.Layer = SheepHomingLevel.Ground;
        var land = new Paving().Area(-12, -9, 12, 10.8f, 0, Color.Rgb(evening.Grass));
        // The width swings by a tenth. 0.47 times 40 is nearly three full turns, so the edge
        // closes without a visible jump.
        foreach (var (x, z, size, darker) in new[] { (-3f, -2.2f, 3.2f, false), (3.2f, 2.6f, 2.8f, false), (2.6f, -5f, 3f, true), (-3.4f, 5.4f, 2.6f, true) })
            land.Fan(0.01f, darker ? Color.Lerp(Color.Rgb(evening.Grass), Look.Ink, 0.06f) : Color.Rgb(evening.Patch), [.. Enumerable.Range(0, 40)
                .Select(i => (x + size * (1 + 0.1f * MathF.Sin(i * 0.47f)) * MathF.Cos(-i * MathF.PI / 20), z + 0.8f * size * MathF.Sin(-i * MathF.PI / 20)))]);
        land.On(root.Group("Land"));

        foreach (var (toy, x, z, size) in new[]
        {
            ("red oak", -4.1f, 9.3f, 1.6f), ("golden tree", 3.7f, 9.1f, 1.9f), ("golden tree", -2.6f, 10.2f, 1.5f), ("red oak", 2.2f, 10.4f, 1.3f),
            ("rusty bush", -4.2f, 6.1f, 1),
            ("rusty bush", 4.3f, 5f, 0.9f), ("pumpkin", 3.7f, 5.3f, 0.8f), ("pumpkin", -3.3f, 5.1f, 0.6f),
            ("dry grass", -3.9f, 2.8f, 0.9f), ("dry grass", 3.8f, 1.8f, 0.9f), ("dry grass", 0.9f, -4.4f, 0.8f), ("dry grass", -3.4f, -3.4f, 0.9f),
            ("dry grass", 3.2f, -4.2f, 0.8f),
        })
            Stand(root, $"toys/{toy}", x, z, 180, size);
        Stand(root, "close/fine sheep fold", 0, Fold, 180, 1.3f);
        // Light falls out of the door.
        new Paving().Fan(0.02f, Color.Rgb(0xFFDF9A, 0.55f),
            [.. Enumerable.Range(0, 40).Select(i => (1.5f * MathF.Cos(-i * MathF.PI / 20), 4.9f + 1.1f * MathF.Sin(-i * MathF.PI / 20)))])
            .On(root.Group("Glow"));
        foreach (var (size, strength) in new[] { (1.5f, 0.9f), (0.8f, 0.9f) })
            root.Flat("skin/effect/glow", 2).At(0, 0.5f, Fold - 1.2f).Turned(0, 24 + Lean).Sized(size)
                .Part<SpriteRenderer>().Color = Color.Rgb(0xFFB950, strength);
        Stand(root, "toys/hay", -3.1f, Fold - 0.4f, 200, 0.7f);
    }

    /// <summary>Where nobody grazes. In front of a small flock there is room for more.</summary>
    private static void Foreground(Place root, bool isWide)
    {
        Stand(root, "toys/pumpkin", -3.1f, -4.7f, 180, 1.1f);
        Stand(root, "toys/pumpkin", 3.2f, -4.5f, 200, 1.3f);
        if (!isWide) return;
        Stand(root, "toys/haystack", -2.5f, -3.5f, 180, 1);
        Stand(root, "toys/pumpkin", 2.2f, -4.3f, 160, 0.9f);
        Stand(root, "toys/hay", 2.6f, -3.1f, 160, 0.9f);
    }

    /// <summary>
    /// Returns the figure, not the leaning group round it. Turn and size go to the figure alone, so
    /// it turns about its leaning axis.
    /// </summary>
    private static Place Stand(Place root, string path, float x, float z, float turn, float size)
    {
        var place = root.Group("Stand").At(x, 0, z).Turned(0, Lean);
        return place.Put(path).Turned(turn).Sized(size);
    }
}
