/*
 * Holds the layouts of the twelve levels and builds them, six to a parcel, together with what the
 * levels of a parcel share. Levels makes the parcels, Build fills a parcel's root, and Level
 * builds one course: it runs the layout on a CardCourse, then places stage, runner, camera and
 * land by the length that comes out. Stage builds the finale, and Templates the boxes and barriers
 * given to LoadPrefabs. Objects are mostly made before the controllers that refer to them, and
 * that order has to be kept.
 */
using CardRun;
using static CardRun.RopeA.ColorType;
using static CardRun.RopeA.PositonType;

namespace Content.CardsGame;

/// <summary>Twelve ways to the stage.</summary>
public static class CardLevels
{
    /// <summary>
    /// Levels in one parcel. The number of rows in All must be a multiple of it, since the division
    /// in Levels drops a remainder.
    /// </summary>
    private const int Group = 6;

    /// <summary>
    /// The place in this list is the level's number, counted from 0, and also decides its land. Lay
    /// is only run when Level builds that course. Adding rows also means changing CardsPage.Levels
    /// and giving CardLand a land for them.
    /// </summary>
    private static readonly (string Name, string Hint, Action<CardCourse> Lay)[] All =
    [
        ("First trick", "Drag left and right", way => way.To(10).Box(4, 0).To(14).Rope(Purple, Center).To(13).Box(6, -1.7f).Money(2).To(13).Saw(0).To(12)),
        ("Help!", "Aim at whoever is tied", way => way.To(12).Friend(2.4f).To(9).HangingMoney(-1.5f).To(8).HangingMoney(1.5f).To(11).Saw(0).To(9).Box(6, 1.6f)
            .Money(-2).To(12)),
        ("Longer arms", "Farther is better", way => way.To(10).Gates(-2, 3).To(12).Saw(0).To(16).Shut(8).To(12).Rope(yellow, Left).Rope(Blue, Right).To(12)),
        ("Faster hands", "", way => way.To(10).Gates(1, 4, rightIsRate: true).To(12).Saw(0, 0).To(16).Shut(10).To(12).More(2).To(12)),
        ("Don't cut that", "What hangs will fall", way => way.To(12).HangingBomb(0).HangingMoney(-2.4f).To(10).HangingBomb(-2).HangingBomb(0.3f).Money(2.5f)
            .To(11).Saw(0).To(10)
            .HangingBomb(2).HangingBomb(-0.4f).To(12).Box(6, 2).HangingBomb(-2).To(12)),
        ("Two by two", "Room for two", way => way.To(12).Friend(-2.4f).To(14).Saw(-3.5f).Saw(1.1f).To(13).Saw(-1.1f).Saw(3.5f).To(13).Saw(-3.5f).Saw(1.1f)
            .To(13).Gates(-2, 2).To(14).Shut(14).To(12)),
        ("Double cards", "", way => way.To(12).Hammer(-3.4f).More(2.2f).To(10).Hammer(3.4f, 0.6f).To(8).Saw(0).To(6).Double(2).To(18).Shut(14).To(12)),
        ("Only one of you", "The first gate counts", way => way.To(12).Friend(2.4f).To(14).Pairs(true).To(3).Gates(-3, 4).To(10).Gates(-2, 3).To(3).Pairs(false)
            .To(8).Saw(0).Saw(-2.6f).To(18).Shut(16).To(12)),
        ("Over the top", "Jump when you must", way => way.To(12).Pad(-2).Money(2).To(7).Spikes(-2.6f).Spikes(0).Spikes(2.6f).To(10).Spikes(-2.6f).Spikes(0)
            .Spikes(2.6f).To(22).Box(6, 0).Box(6, 2.6f).Box(8, -2.6f)
            .To(12).Saw(0).To(10).Pad(2).To(8).Spikes(-2.6f).Spikes(0).Spikes(2.6f).To(30)),
        ("Bad luck lane", "Less is not the end", way => way.To(10).Gates(-4, -1).To(9).More(2).To(7).Saw(0).To(7).More(-2).To(16).Shut(8).To(12)
            .Gates(-3, -1, rightIsRate: true).To(14).Box(4, 0).Money(2.6f).To(12)),
        ("The grand illusion", "Get ready", way => way.To(10).Gates(1, 4).To(8).More(-2).More(2, true).To(8).Gates(-2, 2, rightIsRate: true).To(7).Saw(0).To(7)
            .More(2, true).To(7).Gates(1, 2).To(18).Shut(16).To(12)),
        ("Gala", "Bring everybody", way => way.To(10).Gates(-1, 3).To(10).Hammer(-3.4f).Saw(0).To(10).Rope(Purple, Left).Rope(Blue, Right).To(10).HangingBomb(0)
            .Money(2.4f).To(12).Shut(8)
            .To(12).Saw(-2.6f).Saw(0).To(11).Friend(2.4f).To(12).Saw(0).To(16).Shut(14).To(12)),
    ];

    /// <summary>
    /// Two parcels come out: the first takes its path from level 1 and builds rows 0 to 5, the
    /// second takes its path from level 7 and builds rows 6 to 11.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Levels() =>
        Enumerable.Range(0, All.Length / Group).Select(group => Parcel.Of(CardRunEnter.PathOf(group * Group + 1), root => Build(root, group * Group)));

    private static void Build(Place root, int first)
    {
        // One CardLand for the six levels, so its lollies are sculpted once per parcel. They stay
        // on a hidden shelf, and only their copies are seen.
        var land = new CardLand(root.Group("Relay").With<CardRunLevelEnter>().Group("Shelf").Hidden());
        for (var i = 0; i < Group; i++) Level(root, land, first + i);
        // The nulls hold places, so that each clip keeps its index: the rope snap is 4, the
        // applause 9. Inserting or removing an entry would shift the ones after it.
        root.Group("Sounds").With<AudioManager>(sounds => sounds.allClips =
            [null, root.SoundOf("combo 3"), root.SoundOf("debuff"), null, root.SoundOf("rope snap"), null, null, root.SoundOf("explosion 1"),
                root.SoundOf("crowd groan"), root.SoundOf("applause")]);
        root.Group("Effects").With<EffectManager>();
        root.Group("Templates").With<LoadPrefabs>(all => all.prefabList = Templates(root));
        root.Song("night market");
        // Hand and start sign come before the panel, which receives both.
        var hand = root.Picture("skin/hint/point", 300, 974, 140, 116);
        hand.With<GuideHand>(guide => (guide.Way, guide.Seconds) = (new(190, 0), 0.9f));
        var start = root.Sign("", 160, 1092, 400, 50).With<TapToStartScaleChange>();
        root.Group("Panel").With<MainPanel>(panel => (panel.arrowImg, panel.tapToStartBtn) = (hand.Object, start.Object));
    }

    private static void Level(Place root, CardLand land, int number)
    {
        var (name, hint, lay) = All[number];
        // LevelData goes on first, because CardCourse asks for it as soon as it is constructed.
        var course = root.Group($"Level {number + 1}").Hidden().With<LevelData>();
        var way = new CardCourse(course);
        lay(way);
        course.Signs("Reach the stage", hint, $"{number + 1} · {name}");
        // Known only now that the layout has run. Path, stage and ground all hang on it.
        var end = way.End;
        var (target, play) = Stage(course, end + 9);

        // The path stops at the end of the layout, 9 short of the middle of the stage.
        // CardWay.Pace repeats the speed of 6 for its forecasts, so change them together.
        var follow = course.Group("Follow").With<SplineFollower>(path => (path.Path, path.Speed) = (new([Vector3.Zero, new(0, 0, end)]), 6));
        var group = follow.Group("Group").With<PeopleController>().With<PosLimit>();
        CardRunners.Add(group, "male_01 (1)", "miss presto").Turned(180);
        // A child of the group, 5 up and 5.1 behind, so it goes along with the runners without
        // code of its own.
        var eye = group.Group("Main Camera").At(0, 5, -5.1f).Turned(0, 23).With<SoundListener>().Part<Camera>(eye => eye.FieldOfView = 60);
        // Comes after group, path, target and camera, because it ties them together.
        course.With<SlideController>(slide =>
        {
            slide.target = group.Object.Transform;
            slide.Follow = follow.Part<SplineFollower>();
            slide.targetPoint = target.Object.Transform;
            slide.mainCamera = eye;
        });
        // The road runs on to 7 beyond the middle of the stage, so that the stage does not stand
        // on its end.
        land.Lay(course, end + 16, number);
    }

    private static (Place Target, StagePlay Play) Stage(Place course, float z)
    {
        var stage = course.Group("Stage").At(0, 0, z);
        var toy = stage.Put("toys/magic stage").Turned(180);
        foreach (var (picture, size, color) in new[] { ("glow", 4.6f, 0xFFE9A0), ("rays", 4.2f, 0xFFD966) })
            stage.Flat($"skin/effect/{picture}").At(0, 2.6f, 0.6f).Sized(size).With<SpriteRenderer>(light => light.Color = Color.Rgb(color, 0.55f));
        var target = stage.Group("Target").At(0, 0.95f, -1.7f);
        // Rabbit and pack start hidden, and StagePlay gets hold of them below.
        var rabbit = stage.Put("toys/rabbit").At(0, 0.95f, -2.3f).Turned(180).Sized(0.62f).Feels(Mood.Grin).Hidden();
        var pack = stage.Group("Pack").At(0, 3.2f, -1.2f).Sized(0.1f).Hidden();
        for (var i = 0; i < 22; i++)
        {
            // Spreads 22 cards evenly round a circle.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 22);
            // The distance cycles through 1.8, 2.2 and 2.6, so the cards form a thick ring instead
            // of a thin line.
            var far = 1.8f + i % 3 * 0.4f;
            // The minus binds before the remainder, so the depth cycles through 0, -0.35, -0.7 and
            // -1.05, towards the camera. Card 5 gets a distance of 2.6 and a depth of -0.35.
            pack.Put("toys/card").At(cos * far, sin * far * 1.1f, -i % 4 * 0.35f).Turned(i * 61, i * 23, i * 37).Sized(0.6f + i % 3 * 0.1f);
        }

        // Subtracting 2.5 centres the six guests, from -2.25 to 2.25, and every second one stands
        // 0.1 higher. ToArray makes Select run now and just once; a lazy sequence would put the
        // guests again at each pass.
        var audience = new[] { "boy", "grandmother", "sailor", "schoolgirl", "clown", "chef" }
            .Select((guest, i) => stage.Put($"close/{guest}").At((i - 2.5f) * 0.9f, -0.62f + i % 2 * 0.1f, -4).Sized(0.7f).Knows("idle", "cheer").Plays("idle")
            .Part<ClipPlayer>()).ToArray();
        var eye = stage.Group("Marker").At(0, 3.5f, -7.7f).Turned(0, 8).Part<TestCamera>(camera => camera.Enabled = false);
        var play = stage.Part<StagePlay>(show =>
        {
            // The toy must have children with these two names, as StagePlay is given them without
            // a check.
            show.lightLeft = toy.Object.Transform.Find("left light")!;
            show.lightRight = toy.Object.Transform.Find("right light")!;
            show.Rabbit = rabbit.Object.Transform;
            show.Pack = pack.Object.Transform;
            show.Eye = eye;
            show.Audience = audience;
        });
        return (target, play);
    }

    /// <summary>Five boxes, then ropes in three colours.</summary>
    private static List<SceneObject> Templates(Place root)
    {
        var shelf = root.Group("Shelf").Hidden();
        // Only the first box gets mayBeEmpty. ToList builds them at once, so the boxes take
        // indexes 0 to 4 and the barriers follow from 5.
        var list = Enumerable.Range(0, 5).Select(i => Box(shelf, i == 0)).ToList();
        // Four barriers of each colour in a mixed order, at indexes 5 to 16.
        foreach (var color in new[] { yellow, Purple, Blue, yellow, Purple, yellow, Blue, Purple, Blue, Purple, Blue, yellow }) list.Add(Barrier(shelf, color));
        return list;
    }

    private static SceneObject Box(Place shelf, bool mayBeEmpty)
    {
        var box = shelf.Group("Box_Money (1)");
        var body = box.Group("Body");
        var toy = body.Put("toys/roped box").Turned(180);
        // Looks a piece up by name among the toy's children. A missing name gives null, which
        // fails at its first use.
        Transform Part(string name) => toy.Object.Transform.Find(name)!;
        // These two stay hidden for good. "rope 1" and "rope 3" are hidden as well, but go to
        // BoxController as patterns for upright and level ropes.
        foreach (var unused in new[] { "rope 2", "rope 4" }) Part(unused).Object.SetActive(false);
        var column = Part("rope 1").Object;
        var row = Part("rope 3").Object;
        column.SetActive(false);
        row.SetActive(false);
        var number = box.Group("Number").At(0, 1.75f, -0.4f).Part<TextRenderer>(text =>
        {
            text.Order = 5;
            text.Settings = text.Settings with { Size = 70, OutlineWidth = 9, OutlineColor = Look.Ink };
        });
        // Both things are put into the box hidden, and the controller gets them in this order.
        var contents = new[] { "money bag", "duck" }.Select(inside => box.Put($"toys/{inside}").At(0, 0.6f, 0).Turned(180).Sized(0.7f).Hidden().Object)
            .ToArray();
        box.Zone(new(1.6f, 1.4f, 1.1f), new(0, 0.7f, 0));
        box.With<BoxController>(made =>
        {
            made.Body = body.Object.Transform;
            made.Lid = Part("lid");
            made.colPrefab = column;
            made.rowPrefab = row;
            made.Contents = contents;
            made.Number = number;
            made.isprobabilityDisable = mayBeEmpty;
        });
        return box.Object;
    }

    private static SceneObject Barrier(Place shelf, RopeA.ColorType color)
    {
        // The whole name is put in small letters, not just the colour, so Purple gives
        // "obstaclerope_01_purple".
        var rope = shelf.Group($"obstacleRope_01_{color}".ToLowerInvariant());
        rope.Put("toys/velvet barrier").Turned(180);
        // At 3.4 wide, a barrier at 1.95 covers 0.25 to 3.65, so one at the side leaves the other
        // half of the road open.
        rope.With<RopeA>(made => made.colorType = color)
            .Zone(new(3.4f, 1.6f, 0.4f), new(0, 0.8f, 0));
        return rope.Object;
    }
}
