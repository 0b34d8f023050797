/*
 * Builds all that RunLevel works with: one piece for each SceneType, one area for each last fight,
 * the looks of each age, the screens, the light and the start. Runner makes them as groups under
 * the hidden Templates and hands their objects over in data lists. Piece and Area put shapes from
 * MobGates, MobHazards, MobTowers and MobLand together with zones and the components that act on
 * them. Number makes the text that those components show, and AddSliding serves both the track and
 * the fights.
 */
using zezoraridadadude.actor;
using zezoraridadadude.collision;
using zezoraridadadude.data;
using zezoraridadadude.Level;
using zezoraridadadude.look;
using zezoraridadadude.Script.GameCore.Level;
using zezoraridadadude.UI;

namespace Content.MobGame;

/// <summary>The pieces from which the level file builds its tracks, and the places of the last fights.</summary>
public static class MobLevels
{
    /// <summary>
    /// Floor is the length of one floor piece, used for its way and its sea alike so that both end
    /// at the same edges. Mark is how far the side positions lie from the middle.
    /// </summary>
    private const float Half = MobLand.Half, Floor = 27.16247f, Mark = 5.4f;

    /// <summary>What a gate fills: its lane.</summary>
    private const float Lane = 5.6f;

    /// <summary>
    /// Given to the running figures and to MobCannon alike, so that people have one size in both.
    /// </summary>
    private const float PersonSize = 1.15f;

    /// <summary>
    /// The order counts: the index picks the cannon and the tower, and index + 1 goes into the
    /// avatar's entry. An age put in the middle therefore shifts those after it, and Until has to
    /// keep rising.
    /// </summary>
    private static readonly (int Until, float Radius, string Toy)[] Ages =
    [
        (499, 0.68f, "viking"), (999, 0.7f, "knight"), (1799, 0.72f, "corsair"), (9999, 0.74f, "rocketeer"),
    ];

    [Scene("divivezeri/mobages/prefab/runnerlevel.prefab")]
    public static void Runner(Place level)
    {
        var templates = level.Group("Templates").Hidden();
        var member = templates.Group("Member");
        member.With<ActorBase>(actor => (actor.render, actor.logic) = (member.Group("render").Object.Transform, member.Group("logic").Object.Transform));
        var pieces = new SceneData { Name = "Pieces" };
        var areas = new BombLevelData { Name = "Areas" };
        // A new value of SceneType gets its piece here by itself, but without a case in Piece it
        // becomes a rotor.
        foreach (var kind in Enum.GetValues<SceneType>()) pieces.sceneList.Add(new(kind, Piece(templates.Group(kind.ToString()), kind).Object));
        // All fields have the same ground.
        var field = templates.Group("Field");
        // 47.98 / 3.4 rounds to 14 rows, each about 3.43 deep. The sea goes on to 74, so the end
        // pieces behind the way still stand in it.
        MobLand.AddWay(field, 0.02f, 48);
        MobLand.AddSea(field, 0, 74, 40);
        MobLand.AddEnd(field);
        // The spread runs through Areas at once, and each Area takes a copy of the field, so way,
        // sea and end have to be on the field before this line.
        areas.BombLevels = [.. Areas.Select((area, i) => Area(templates.Group($"Area {i + 1}"), area, field.Object).Object)];
        level.With<RunLevel>(run =>
        {
            // Looks comes before Screens, since the head count there asks for the "blue"
            // photographs by the names under which Looks takes them.
            run.AvatarData = Looks(templates);
            run.SceneData = pieces;
            run.BombLevelData = areas;
            run.uiData = Screens(templates);
            run.Actor = member.Object;
            run.LevelNames = [.. MobTracks.Names];
            run.LevelHints = [.. MobTracks.Hints];
            // Four journeys over three lands: Volcanoes comes twice, the second time with another
            // sky.
            run.Journeys =
            [
                new(Land.Volcanoes, Air(0x4B3FB4, 0xFF9F8C, 0xB0A2E6, 0xE0A088)), new(Land.Fjord, Air(0x4F8FEA, 0xFFE3E4, 0xA6B2EA, 0xB0B6DC)),
                new(Land.River, Air(0x2FA3C4, 0xFFE9B0, 0x94A8D4, 0xA8B07C)), new(Land.Volcanoes, Air(0x7A2F7E, 0xFFB05C, 0xB69AD8, 0xE0A088)),
            ];
            run.LightRoot = Light(templates);
            run.Startpingtai = Start(templates).Object;
            run.PaoPao = level.SoundOf("pop 1");
            run.UpEffect = level.SoundOf("evolve");
        });
        var hand = level.Picture("skin/hint/grab", 255, 1050, 116, 96).With<GuideHand>(guide => guide.Way = new(190, 0));
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hand) = ("Topple every tower", hand.Object));
        // Each song goes into its own land's group, which carries a LandPart, and not on the level
        // itself.
        foreach (var land in MobLand.All) land.In(level).Song(land.Song);
    }

    /// <param name="Number">How many hits a tower or a wall takes; how many a gate makes of one.</param>
    private sealed record Spot(float X, float Z, int Number, bool Slides = false);

    /// <param name="Block">Where one stands across the whole way, to be pushed off by whoever is stronger.</param>
    /// <param name="Saw">Where one slides to and fro.</param>
    private sealed record Plan(Spot[] Towers, Spot[] Gates, Spot[] Walls, float Block = 0, float Saw = 0);

    /// <summary>One for each level.</summary>
    private static readonly Plan[] Areas =
    [
        new([new(0, 30, 6)], [new(0, 17, 2)], []),
        new([new(-3.2f, 31, 5), new(3.2f, 31, 5)], [new(0, 17, 3)], []),
        new([new(0, 32, 12)], [new(2.6f, 14, 2), new(-2.6f, 22, 3)], []),
        new([new(-3.2f, 31, 7), new(3.2f, 33, 9)], [new(0, 15, 3, Slides: true), new(0, 23, 2)], []),
        new([new(-3.2f, 32, 9), new(3.2f, 32, 9)], [new(-3.2f, 15, 4)], [new(3.2f, 17, 12)]),
        new([new(-3.2f, 35, 8), new(3.2f, 35, 8)], [new(-2.2f, 12.5f, 3)], [], Block: 25),
        new([new(-3.2f, 33, 9), new(3.2f, 33, 9)], [new(0, 13, 3), new(0, 25, 2, Slides: true)], [], Saw: 19),
        new([new(-3.9f, 31, 8), new(0, 37, 12), new(3.9f, 31, 8)], [new(3, 14, 2), new(-3, 21, 4)], []),
        new([new(-3.2f, 33, 10), new(3.2f, 33, 12)], [new(0, 21, 4, Slides: true)], [new(0, 13.5f, 9)]),
        new([new(-3.9f, 35, 10), new(0, 40, 12), new(3.9f, 35, 10)], [new(0, 12.5f, 5, Slides: true)], [], Block: 26),
    ];

    private static Place Area(Place area, Plan plan, SceneObject field)
    {
        field.Copy().Transform.SetParent(area.Object.Transform, keepPose: false);
        area.With<BombLevel>(fight =>
        {
            fight.BombStartPos = area.Group("Fort").At(0, 0, 6).Object.Transform;
            // Towers and walls drop the fourth value, so Slides has an effect on gates alone.
            foreach (var (x, z, hits, _) in plan.Towers)
            {
                var tower = area.Group("Tower").At(x, 0, z)
                    .Zone(new(4.4f, 3, 4.4f), new(0, 1.5f, 0));
                tower.With<EnemyHome>(home => (home.EnemyNum, home.text) = (hits, Number(tower, 4.6f, 2)));
                // The fight gets its towers through this list, so a tower has to be added to it as
                // well as built.
                fight.EnemyHomes.Add(tower.Object.Transform);
            }
        });
        foreach (var (x, z, factor, slides) in plan.Gates)
        {
            var gate = area.Group("Split").At(x, 0, z).Zone(new(5, 2, 0.8f), new(0, 1, 0));
            MobGates.AddCopier(gate, 5.2f);
            // One sees the block over it.
            if (plan.Block > 0) gate.Sized(0.8f);
            gate.With<ToSplit>(split => (split.SplitNum, split.text) = (factor, Number(gate, 4.1f, 1.7f)));
            if (!slides) continue;
            // Both ends belong to the area and not to the gate, or they would move along with it.
            // At 3.6 a gate 5.2 wide reaches 6.2, still inside Half.
            var left = area.Group("From").At(-3.6f, 0, z);
            var right = area.Group("To").At(3.6f, 0, z);
            gate.With<MoveSplit>(slide => (slide.LeftPos, slide.RightPos) = (left.Object.Transform, right.Object.Transform));
        }

        foreach (var (x, z, hits, _) in plan.Walls)
        {
            var wall = area.Group("Wall").At(x, 0, z)
                .Zone(new(5.6f, 2, 1.2f), new(0, 1, 0));
            MobTowers.AddWall(wall, 5.6f);
            wall.With<DestroyActor>(swallow =>
            {
                swallow.root = wall.Object;
                swallow.Num = hits;
                swallow.text = Number(wall, 1.55f, 1.8f);
            });
        }

        // Zero, the default in Plan, means that there is no block or saw; any other value is its
        // z.
        if (plan.Block > 0) AddBlock(area, plan.Block);
        if (plan.Saw > 0) AddSliding(area.Group("Saws").At(0, 0, plan.Saw));
        // The zone that ends the game and the glowing stripe below are separate and share only the
        // 2.4, so they have to be moved together.
        area.Group("Line").At(0, 0, 2.4f).Zone(new(2 * Half, 2, 1), new(0, 1, 0))
            .With<CollisionGameOver>();
        area.Sculpt("Our line", line => line.Box(2 * Half - .6f, .06f, .8f, .02f).At(y: .03f).Light(0x8FDCFF), 1)
            .At(0, 0, 2.4f).Object.Get<MeshRenderer>()!.CastsShadow = false;
        return area;
    }

    private static void AddBlock(Place area, float z)
    {
        var block = area.Group("Block").At(0, 0, z)
            .Zone(new(2 * Half, 2, 10), new(0, 1, 0));
        var toy = block.Put("toys/push block").Turned(180);
        toy.Object.Transform.LocalScale = new(3.55f, 1.8f, 1.3f);
        // Near and Far belong to the area, so they stay put while the block moves. For a block at
        // 25 they lie at 8 and 29; Forward takes the far one, Behind the near one.
        var near = area.Group("Near").At(0, 0, 8);
        var far = area.Group("Far").At(0, 0, z + 4);
        block.With<MoveActor>(push =>
        {
            // The toy must have children named "red" and "blue"; the ! only quiets the compiler
            // and does not check.
            push.Red = toy.Object.Transform.Find("red")!.Object;
            push.Blue = toy.Object.Transform.Find("blue")!.Object;
            push.Text = Number(block.Group("Face").At(0, 0, -0.5f), 4.3f, 2.4f);
            push.Forward = far.Object.Transform;
            push.Behind = near.Object.Transform;
            push.Speed = 2;
        });
    }

    private static Place Piece(Place root, SceneType kind)
    {
        switch (kind)
        {
            case SceneType.LeftGap or SceneType.RightGap or SceneType.NoGap:
                var side = kind == SceneType.LeftGap ? -1 : kind == SceneType.RightGap ? 1 : 0;
                // 27.16 / 3.4 rounds to 8 rows of about 3.395. The middles of the two inner rows
                // lie 1.7 from the centre, less than Row, so on the gap's side these two are
                // missing: a hole 6.79 long.
                MobLand.AddWay(root, -Floor / 2, Floor / 2, side);
                // The kind as seed gives each of the three floors its own sea, the same one in
                // every run.
                MobLand.AddSea(root, -Floor / 2, Floor / 2, (int)kind);
                foreach (var (name, x) in new[] { ("LeftPos", -Mark), ("MidPos", 0), ("RightPos", Mark) }) root.Group(name).At(x, 0, 0);
                if (side == 0) break;
                // 5.7 wide about 3.25, the zone covers .4 to 6.1 of a hole that goes from 0 to
                // 6.5, so its edges beside the floor and the kerb do no harm.
                root.Group("Gap").At(side * Half / 2, 0, 0).Zone(new(Half - 0.8f, 2, 7))
                    .With<DamageActor>();
                break;
            case SceneType.AddCollisionDoor or SceneType.SubCollisionDoor:
                MobGates.AddGate(root, kind == SceneType.AddCollisionDoor);
                // Part hands back the component itself where With hands back the place; GateTop
                // below needs the door.
                var door = Trigger(root, 0.6f).Part<CollisionDoor>(door => (door.Root, door.text) = (root.Object, Number(root, 4.1f, 1.7f)));
                // 5.05 is the upper edge of the board, 4.1 plus half of 1.9. The bomb has radius 1
                // and sits .9 above, so it sinks in by .1.
                var top = root.Group("Top").At(0, 5.05f, 0);
                top.With<GateTop>(shown => (shown.Door, shown.Bomb) = (door, top.Sculpt("Bomb", MobGates.AddBomb).At(0, 0.9f, 0).Hidden().Object));
                break;
            case SceneType.SpawnEnemy:
                // The box runs from -9.5 to -0.5, so it lies wholly before the piece's middle and
                // the flags.
                root.Box(new(2 * Half, 3, 9), new(0, 1, -5)).With<CrowdPoint>();
                foreach (var x in new[] { -6, 6 }) root.Put("crowd/flag").At(x, 0, 1.5f).Turned(180).Sized(1.3f);
                break;
            case SceneType.ChangeGameMode or SceneType.Skeleton:
                // One flag picks both the gate's look and bGameOver, so the two cannot disagree.
                var isEnd = kind == SceneType.Skeleton;
                if (isEnd) MobGates.AddBombGate(root);
                else MobGates.AddFortGate(root);
                Trigger(root, 1).With<ChangeGameMode>(last => (last.Root, last.bGameOver) = (root.Object, isEnd));
                break;
            case SceneType.ChuiZi:
                MobHazards.AddHammer(root);
                break;
            case SceneType.GuDingChiLun:
                MobHazards.AddSaw(root);
                break;
            case SceneType.ShuiPingYiDongChiLun:
                AddSliding(root);
                break;
            // Catches every kind not named above; only ShuangTouZhuanZi turns at 120, the rest at
            // 80.
            default:
                MobHazards.AddRotor(root, kind == SceneType.ShuangTouZhuanZi ? 120 : 80);
                break;
        }

        return root;
    }

    private static void AddSliding(Place root)
    {
        // The ends hang on the root and only the Saw group moves. At 4.4 its zone, 3.4 wide,
        // reaches 6.1, just inside Half.
        var from = root.Group("From").At(-4.4f, 0, 0);
        var to = root.Group("To").At(4.4f, 0, 0);
        MobHazards.AddSaw(root.Group("Saw"))
            .With<MoveSplit>(slide =>
            {
                slide.LeftPos = from.Object.Transform;
                slide.RightPos = to.Object.Transform;
                slide.Speed = 0.4f;
            });
    }

    /// <summary>
    /// 3 high about 1.5, the zone stands on the ground and fills the lane. Lane has to agree with
    /// MobGates.Wide, since nothing ties the two together.
    /// </summary>
    private static Place Trigger(Place root, float depth) =>
        root.Group("Trigger").Zone(new(Lane, 3, depth), new(0, 1.5f, 0));

    private static TextRenderer Number(Place root, float height, float size)
    {
        // A gate's board has its front at -.3, so -0.4 keeps the digits before it. The with
        // expression changes three settings and keeps the others; a size of 1.7 becomes 170.
        var sign = root.Group("Number").At(0, height, -0.4f)
            .With<TextRenderer>(text => text.Settings = text.Settings with { Size = 100 * size, OutlineWidth = 8, OutlineColor = Look.Ink });
        return sign.Object.Get<TextRenderer>()!;
    }

    private static Place Start(Place templates)
    {
        var start = templates.Group("Start");
        // Both groups are raised by 1, so way and water keep their distance. The sea begins 33
        // behind the way and ends .6 beyond it.
        MobLand.AddWay(start.Group("Stones").At(0, 1, 0), -27, 0);
        MobLand.AddSea(start.Group("Sea").At(0, 1, 0), -60, 0.6f, 77);
        return start;
    }

    private static AvatarData Looks(Place templates)
    {
        var looks = new AvatarData { Name = "Ages" };
        foreach (var (age, (until, radius, toy)) in Ages.Index())
        {
            // The shadow is on the outer group and the scale on Size within it, so PersonSize does
            // not change its radius.
            var look = templates.Group(toy).With<BlobShadow>(spot => spot.Radius = 0.62f);
            var size = look.Group("Size").Sized(PersonSize);
            var ours = templates.Photograph($"blue {toy}", "wave", "run", "cheer", "sad");
            size.FlipBook(ours, "wave").Named("Player");
            // Both sides share one look: Player is shown and Enemy hidden until something swaps
            // them.
            size.FlipBook(templates.Photograph($"red {toy}", "run", "cheer"), "run").Named("Enemy").Hidden();
            var cannon = MobCannon.Make(templates.Group($"{toy} cannon"), age, ours, PersonSize);
            looks.Avatars.Add(new(age + 1, until, radius, look.Object, cannon, MobTowers.Make(templates.Group($"{toy} tower"), age)));
        }

        return looks;
    }

    private static SceneObject Light(Place templates)
    {
        // The horizon hangs on the light's group, so whatever moves LightRoot takes the far land
        // with it.
        var light = templates.Group("Light").With<SceneLight>();
        MobLand.AddHorizon(light, 18);
        return light.Object;
    }

    /// <param name="bounce">What the fire or the water throws back from below.</param>
    private static Surroundings Air(int high, int low, int shade, int bounce) => new()
    {
        SkyTop = Color.Rgb(high), SkyLow = Color.Rgb(low), Shade = Color.Rgb(shade), Bounce = Color.Rgb(bounce), ShadowDistance = 60,
        Fog = FogKind.Linear, FogColor = Color.Rgb(low), FogStart = 60, FogEnd = 330,
    };

    private static UIData Screens(Place templates)
    {
        var screens = new UIData { Name = "Screens" };
        var widgets = templates.Widgets;
        Add(UIType.UIStart, screen => screen.Add<UIStart>());
        Add(UIType.UIMain, screen =>
        {
            screen.Add<UIMain>();
            MobSigns.AddFireHint(widgets, screen);
        });
        // Names are built from Ages in its order, so they keep step with the photographs made in
        // Looks.
        Add(UIType.UIHeadBar, screen => MobSigns.AddHeadCount(templates, screen, [.. Ages.Select(age => $"blue {age.Toy}")]));
        return screens;

        // Fills a screen before it joins the list, so each entry in uiList already has its
        // contents. All screens share canvas order 20.
        void Add(UIType kind, Action<SceneObject> fill)
        {
            var screen = templates.Group(kind.ToString()).With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>().With<CanvasRaycaster>();
            fill(screen.Object);
            screens.uiList.Add(new(kind, screen.Object));
        }
    }
}
