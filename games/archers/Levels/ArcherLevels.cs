/*
 * Builds what the ring game asks for by prefab path: the root with its tables and managers, the
 * screen, the archers, the leader of a band, the shoes, the box and the map. All pairs each path
 * with the method that fills the Place it is given. The static tables at the top feed several of
 * these methods, so their order matters: Plans gives the level rows as well as the names and hints
 * on the screen, and Teams gives both colours and toys. Field and Circle draw the flat ground that
 * Map needs, and Circle also shapes the ring of a leader.
 */
using RingArena;

namespace Content.ArcherGame;

/// <summary>The whole field is one great target, so that one always knows where its middle is.</summary>
public static class ArcherLevels
{
    private const float Edge = Const.MapRadiusWalk + 1.5f, FineSight = 19;

    /// <summary>
    /// From the largest to the smallest. Field pairs these by index with the Rings of a look, so
    /// every look needs seven colours, and the order decides what lies on top.
    /// </summary>
    private static readonly float[] Radii = [76, 62, 48, 34, 22, 12.5f, 5.5f];

    /// <summary>Sand, lawn and snow: first what lies outside, then the rings from outside to the middle, and the lines between them.</summary>
    private static readonly (int Ground, int Line, int[] Rings)[] Looks =
    [
        (0xF0D3A0, 0xF7E6C6, [0xE8CC9A, 0xCDBDDC, 0xE8CC9A, 0xACC9E2, 0xE8CC9A, 0xE6AE98, 0xEFCB8A]),
        (0x9CCF7C, 0xE4F2C4, [0x8FC56F, 0xB7C7A6, 0x8FC56F, 0x9CCBB4, 0x8FC56F, 0xC9C48A, 0xA9D588]),
        (0xEAF0FA, 0xFFFFFF, [0xDCE6F5, 0xD3CDEB, 0xDCE6F5, 0xC3DCF2, 0xDCE6F5, 0xE8D2DC, 0xF2F4FB]),
    ];

    /// <summary>The player's first.</summary>
    private static readonly (string Toy, int Color)[] Teams =
        [("blue archer", 0x2F86F0), ("cherry archer", 0xE0402F), ("lemon archer", 0xE9A800), ("violet archer", 0xA967E0), ("pine archer", 0x17927F)];

    private static readonly Color Dark = Color.Rgb(0x6A5A78);

    /// <param name="Simple">How many simple bands, and the archers of each.</param>
    /// <param name="Hunters">The same for hunters.</param>
    private sealed record Plan(string Name, string Hint, (int Count, string Archers) Simple, (int Count, string Archers) Hunters, int Free, int Seconds,
        int Map);

    /// <summary>
    /// The place in this list is the level: the first gets id 1. A band without hunters still has
    /// "0#0", so that its cell keeps the form of two numbers. Map runs from 1 to 3, and there are
    /// three Looks. ArchersPage.Levels says 10 as well and must change together with this list.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Hello, you!", "Run into friends", (6, "3#4"), (0, "0#0"), 100, 45, 1),
        new("Two bands", "Touch only smaller ones", (5, "4#6"), (0, "0#0"), 90, 45, 1),
        new("Boxes", "Who falls leaves a box", (14, "4#6"), (0, "0#0"), 45, 50, 1),
        new("Quick shoes", "Shoes make you fast", (6, "8#12"), (0, "0#0"), 60, 50, 2),
        new("The hunter", "Run! He gets tired", (4, "6#8"), (1, "18#18"), 70, 50, 2),
        new("Let them quarrel", "The third one laughs", (3, "4#5"), (4, "11#14"), 55, 50, 2),
        new("Hardly anybody", "Live on boxes", (18, "3#4"), (0, "0#0"), 20, 60, 3),
        new("Half a minute", "Straight ways", (8, "10#14"), (0, "0#0"), 90, 30, 3),
        new("Late crown", "He is huge: grow elsewhere", (4, "6#8"), (2, "22#26"), 85, 55, 3),
        new("All of them", "Everything you know", (7, "6#8"), (4, "11#14"), 45, 60, 1),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(RingArenaEnter.PrefabFullPath("GameRoot"), Root),
        Parcel.Of(RingArenaEnter.PrefabFullPath("UI"), Screen),
        Parcel.Of(RingArenaEnter.PrefabFullPath(Const.O_Ally), People),
        Parcel.Of(RingArenaEnter.PrefabFullPath(Const.O_Crate), crate => crate.Toy("crate").Sized(1.1f).Turned(20)),
        Parcel.Of(RingArenaEnter.PrefabFullPath(Const.O_Robot), Leader),
        Parcel.Of(RingArenaEnter.PrefabFullPath(Const.O_Buff_Speech), Shoes),
        Parcel.Of(RingArenaEnter.PrefabFullPath("map"), Map),
    ];

    private static void Root(Place root)
    {
        root.Song("desert");
        root.With<StaticPool>(tables =>
        {
            // The cells must follow the order of the header, which puts map before time although
            // Plan has Seconds before Map. The first plan becomes "1,6,3#4,0,0#0,100,1,45". Ranges
            // are split by # since the comma already parts the cells.
            tables.mLevelObj = ArenaTables.Write("id,normal_counts,normal_range,hard_counts,hard_range,white_counts,map,time",
                Plans.Select((plan, i) =>
                    $"{i + 1},{plan.Simple.Count},{plan.Simple.Archers},{plan.Hunters.Count},{plan.Hunters.Archers},{plan.Free},{plan.Map},{plan.Seconds}"));
            tables.globalConfigObj = ArenaTables.Write("id,param1,desc", "1,7,speed of the player", "2,5,seconds with shoes",
                "3,12,seconds until there are shoes", "4,2,speed of free archers", "5,3,speed by shoes");
            // Strolls, fetches, goes to others; seconds of a stroll; sight; seconds of a hunt; rest; how often a friend rather than a box.
            tables.robotObj = ArenaTables.Write("id,type,speed,param1,param2,param4,param5,param6,param7", "1,simple,5,60#20#15,1#3,3,1#3,6,75",
                "2,hunter,6,40#20#35,1#2,9,4#7,5,60");
        });
        root.With<SoundMgr>();
        root.With<TeamBehaviour>(team =>
        {
            var colors = Teams.Select(one => Color.Rgb(one.Color)).ToArray();
            team.mPlayerMat = colors[0];
            team.mArrowMat = Color.White;
            // Rivals are counted without the player, so index 0 here is the cherry archer. The
            // toys below keep all five, which is why TeamBehaviour.ToyOf adds 1 to the index of a
            // rival.
            team.mMats = colors[1..];
            // One entry for each rival colour, all the same, because GetHatColorByIndex uses the
            // same index as mMats.
            team.mHatMats = [.. team.mMats.Select(_ => Dark)];
            team.toys = [.. Teams.Select(one => one.Toy)];
        });
        var arrow = root.Sculpt("Arrow", Toys.Weapons.Arrow, main: 0xFFFFFF).Sized(1.3f).Hidden();
        root.Group("Arrows").Object.Transform.SetAsLast();
        root.With<ArrowBehaviour>(arrows => arrows.arrow = arrow.Object);
        root.With<GameMgr>();
        root.Camera(8.9f, -6.8f, 46).With<Camera>(eye => eye.FieldOfView = 60).With<CameraBehaviour>(eye =>
        {
            eye.Lag = 0;
            eye.mMaxFieldVal = 84;
            // The numbers go in pairs, a count and then a field of view. Both ends of a step are
            // given, so it stays level between them: 12 and 19 have 63, 20 and 29 have 66. The
            // last, 84, is also mMaxFieldVal, and the first, 60, is what the camera starts with.
            eye.mCount2FieldList = [1, 60, 11, 60, 12, 63, 19, 63, 20, 66, 29, 66, 30, 70, 44, 70, 45, 76, 59, 76, 60, 81, 79, 81, 80, 84];
        });
    }

    private static void Screen(Place screen)
    {
        screen.Steering<MoveBehaviour>(stick => stick.DeadZone = 0.06f);
        var hand = screen.Picture("skin/hint/point", 420, 1080, 116, 96).With<GuideHand>(guide => (guide.Way, guide.Seconds) = (new(0, 170), 0.9f));
        screen.Signs("Biggest band wins", "Slide to steer").With<GameSigns>(signs => signs.Hand = hand.Object);
        var crown = screen.Sign("The crown is yours!", 60, 1110, 600, 56).Hidden();
        var board = screen.Group("Board").Part<ArenaBoard>();
        screen.With<UIPanel>(panel =>
        {
            panel.board = board;
            // This searches below the screen, so the signs have to be put there before the panel
            // is filled.
            panel.signs = screen.Object.GetBelow<GameSigns>(true)!;
            panel.crown = crown.Object.Get<Text>()!;
            // Names and hints keep the order of Plans, and so agree with the ids in the level
            // table.
            panel.names = [.. Plans.Select(plan => plan.Name)];
            panel.hints = [.. Plans.Select(plan => plan.Hint)];
        });
    }

    /// <summary>One of each look, to be copied for those who are seen.</summary>
    private static void People(Place shelf)
    {
        // Makes ten figures: the five teams and the free archer, and a hunter for each of the four
        // rivals. Figures.Take finds them by name, so the names must be those that
        // AllyBehaviour.LookOf can give.
        foreach (var toy in Teams.Select(team => team.Toy).Append("free archer"))
        {
            Archer(shelf, toy);
            if (toy is "blue archer" or "free archer") continue;
            var hunter = Archer(shelf, toy).Named(TeamBehaviour.HunterOf(toy));
            // Just the parts called "hat" are darkened, so a hunter still shows the colour of his
            // band elsewhere.
            foreach (var part in hunter.Object.GetAllBelow<MeshRenderer>(true))
                if (part.Object.Name == "hat") part.Values.Set("_Color", Dark);
        }
    }

    /// <summary>
    /// The player's archers and the free ones start from the "close" art, the rivals from the
    /// "toys" art. The motions listed are the eight that AllyBehaviour.Motion can return; a new one
    /// there has to be added here too.
    /// </summary>
    private static Place Archer(Place shelf, string toy)
    {
        var archer = shelf.Put($"{(toy is "blue archer" or "free archer" ? "close" : "toys")}/{toy}").With<BlobShadow>(spot => spot.Radius = 0.6f)
            .Knows("idle", "wave", "walk", "run", "draw bow", "topple", "cheer", "sad");
        // Large rings are seen from far away, and there are many in them. Parts that the plainest toy lacks come from the usual one.
        MeshRenderer.AddFar(archer.Object, shelf.Art<SceneObject>($"toys/{toy}"), FineSight);
        if (toy == "blue archer") MeshRenderer.AddFar(archer.Object, shelf.Art<SceneObject>($"far/{toy}"), FineSight);
        // AllyBehaviour.Show looks for a child with just this name and does not expect to miss it.
        // It is hidden until DowithTrail shows it for a band with quick shoes.
        archer.Group("Trail").At(0, 0.5f, 0).Hidden().With<TrailRenderer>(trail => (trail.Seconds, trail.Look) =
            (0.45f, new() { StartWidth = 0.7f, EndWidth = 0, StartColor = Color.White.Fade(0.8f), EndColor = Color.White.Fade(0) }));
        return archer;
    }

    private static void Leader(Place robot)
    {
        // Circle does not repeat its first point, so round adds it at the end, giving 91 points.
        // Without it the border would lack its last piece.
        const float Line = 0.045f;
        (float X, float Z)[] round = [.. Circle(1), Circle(1)[0]];
        robot.With<RobotBehaviour>(leader =>
        {
            // Radius 1 and white, so neither the size nor the colour of a band is settled here. At
            // 0.11 and 0.12 the ground and border lie above the highest ring of the field, which
            // is at 0.09.
            leader.ground = new Paving().Fan(0.11f, Color.White, Circle(1)).On(robot.Group("Ground")).Part<MeshRenderer>();
            leader.border = new Paving().Band(Line, 0.12f, Color.White, round).On(robot.Group("Border")).Part<MeshRenderer>();
        });
    }

    private static void Shoes(Place shoes)
    {
        // One shoe is built, set 0.42 off the middle and mirrored to make the pair. The last ball
        // is mirrored within the shoe, so it sits on both sides of it.
        shoes.Sculpt("Shoes", pair => pair.Add(shoe =>
        {
            shoe.Ball(.34f, .26f, .56f).At(0, .1f, .12f).Plastic(0xE8473F);
            shoe.Can(.24f, .5f, .1f).At(0, .4f, -.18f).Plastic(0xE8473F);
            shoe.Box(.62f, .12f, 1.05f, .06f).At(0, -.08f, .08f).Plastic(0xFFFFFF);
            shoe.Ball(.08f, .2f, .34f).Turn(x: 40).At(.3f, .5f, -.4f).Plastic(0xFFE97A).Mirrored();
        }).At(.42f).Mirrored()).Sized(1.3f).With<BlobShadow>(spot => spot.Radius = 0.8f);
        shoes.With<BuffBehaviour>();
    }

    private static void Map(Place map)
    {
        var ground = map.Ground("arena")
            .With<SceneLight>(light => (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (40, 0.06f));
        // Of the arena ground the light is kept, while its own surface and scenery are put out of
        // sight, because the fields made from Looks take their place.
        ground.Object.Get<MeshRenderer>()!.Enabled = false;
        ground.Object.Transform.Find("scenery")!.Object.SetActive(false);
        // Each look gets a hidden group of its own, and MapBehaviour receives them in the order of
        // Looks.
        var looks = Looks.Select((look, i) => Field(map.Group("Look").Hidden(), look.Ground, look.Line, look.Rings).Object).ToList();
        map.With<MapBehaviour>(made => made.looks = looks);

        // Walls and people stand round it. On the near side one looks over them.
        for (var at = -Edge + 6; at < Edge; at += 12)
        {
            map.Put("far/full stand").At(at, 0, Edge + 3).Turned(180).Sized(2.4f);
            map.Put("far/full stand").At(Edge + 3, 0, at).Turned(270).Sized(2.4f);
            map.Put("far/full stand").At(-Edge - 3, 0, at).Turned(90).Sized(2.4f);
            map.Put("toys/hay").At(at, 0, -Edge - 1).Sized(1.4f);
        }

        // Both loops below draw from this one dice, so a draw more or less in the first also
        // changes what the tents get.
        var dice = new Dice(12);
        string[] things = ["barrel", "hay", "archery target", "hay", "barrel", "flag"];
        for (var i = 0; i < 260; i++)
        {
            var place = new Vector2(dice.Range(-92f, 92), dice.Range(-92f, 92));
            // Keeps the middle free. The place is drawn before it is refused, so fewer than 260
            // things may stand, and a refused one still uses up its turn in the list.
            if (place.Length() < 8) continue;
            map.Toy(things[i % things.Length]).At(place.X, 0, place.Y).Turned(dice.Range(0, 360)).Sized(1.15f).With<Hurdle>();
        }

        for (var i = 0; i < 28; i++)
        {
            var along = dice.Range(-88f, 88);
            var side = i % 4;
            // Sides 0 and 3 are both at the far end, at 95 and 94, so of the 28 tents 14 stand
            // there, 7 on the right, 7 on the left and none on the near side.
            var place = side switch { 0 => new Vector2(along, 95), 1 => new(95, along), 2 => new(-95, along), _ => new(along, 94) };
            map.Toy("tent").At(place.X, 0, place.Y).Turned(dice.Range(140, 220)).Sized(1.6f);
        }
    }

    private static Place Field(Place look, int ground, int line, int[] rings)
    {
        // From the top: what is covered is never painted.
        var target = new Paving();
        foreach (var (i, radius) in Radii.Index().Reverse())
            target.Fan(0.018f + i * 0.012f, Color.Rgb(rings[i]), Circle(radius)).Fan(0.012f + i * 0.012f, Color.Rgb(line), Circle(radius + 0.14f));
        target.Area(-180, -180, 180, 180, 0, Color.Rgb(ground));
        target.On(look);
        return look;
    }

    /// <summary>
    /// Ninety points, 4 degrees apart, beginning at (0, radius) and turning towards positive X. Fan
    /// takes them as they are; a closed band needs the first point once more.
    /// </summary>
    private static (float X, float Z)[] Circle(float radius) =>
        [.. Enumerable.Range(0, 90).Select(i => MathF.SinCos(i * MathF.Tau / 90)).Select(way => (radius * way.Sin, radius * way.Cos))];
}
