/*
 * Builds the snowball levels from a table of short plans. All offers one parcel with the table of
 * speeds and one for each level, whose Build lays fields and gaps alternately along Z, handing the
 * end and height of one piece to the next. Each gap holds a way in the colour of each racer and
 * perhaps rides beside them; finish, scenery, racers, camera and screen follow. The order counts:
 * the screen looks up the player's way in the finished course, and the camera needs the player to
 * exist.
 */
using ZizuVere;

namespace Content.SnowballGame;

/// <summary>Snow fields with brooks, slopes and lava between them, and a flag at the end.</summary>
public static class SnowballLevels
{
    /// <summary>
    /// Lengths run along Z. FieldWidth is half a width, Bank the height of the first field, Rise
    /// the climb of a slope for each unit of length, and BlockLength the length a step comes near
    /// to.
    /// </summary>
    private const float Start = -7, FirstField = 10.4f, FieldDepth = 8, LastField = 11, Bank = 0.4f, Rise = 0.3f, FieldWidth = 4.5f, BlockLength = 1.1f;

    /// <summary>How a bus is scaled, and how high its roof is then.</summary>
    private const float BusSize = 0.6f, BusTop = 1.13f;

    /// <summary>
    /// Trodden colours the whole slab of a field, Fresh the smaller patch on top of it.
    /// </summary>
    private const int Trodden = 0xB7C8EA, Fresh = 0xD0DDF3;

    /// <summary>The camera, seen from the player.</summary>
    private static readonly Vector3 From = new(0, 9, -10.4f);

    private static readonly Color Groove = Color.Rgb(0xA5B8E0);

    private static readonly Color Water = Color.Rgb(0x5CC7E6), Deep = Color.Rgb(0x3FA9D6), Lava = Color.Rgb(0xFF8A3C), Fire = Color.Rgb(0xFFC54D);

    /// <summary>
    /// The first is the player, the others are rivals in the order of the table's Red, Green and
    /// Purple columns. With four entries a plan can have at most 3 rivals.
    /// </summary>
    private static readonly (PlayerColor Color, string Toy)[] Rollers =
        [(PlayerColor.blue, "blue roller"), (PlayerColor.red, "cherry roller"), (PlayerColor.green, "pine roller"), (PlayerColor.purple, "violet roller")];

    /// <param name="Gaps">
    /// What lies between two fields: S stairs, A slope, P pole, W floes or L lava, and how long it is. Besides, or alone: bus, lift, slide, play.
    /// </param>
    /// <param name="Pace">How fast the others roll and run, against what the player can.</param>
    private sealed record Plan(string Name, string Hint, int Rivals, float Pace, params string[] Gaps)
    {
        /// <summary>
        /// Half the width of the first field, like FieldWidth: 3.2 makes it 6.4 wide. Rides at the
        /// first gap override it.
        /// </summary>
        public float FirstWidth { get; init; } = FieldWidth;

        /// <summary>Snow that the others have when it begins.</summary>
        public float Ahead { get; init; }
    }

    /// <summary>
    /// The place in this list is the level number less one: it decides the path, the table row, the
    /// seed of the trees and, from the fifth on, the evening. "S8 slide play" means stairs over 8
    /// units with two rides beside them.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Over the brook", "Roll snow, build your way", 1, 0.62f, "S5.4"),
        new("Slippery", "Empty on a slope: back you slide", 2, 0.72f, "A6", "S4"),
        new("Narrow field", "The bigger ball wins", 3, 0.78f, "S5", "S4") { FirstWidth = 3.2f },
        new("Two loads", "Half a way stays built", 2, 0.95f, "A11"),
        new("One bus", "First come, first served", 2, 1, "W4", "S9 bus") { Ahead = 0.5f },
        new("Hot feet", "Ride your ball", 2, 0.8f, "L6", "S5") { FirstWidth = 3.8f, Ahead = 3 },
        new("The lift", "Wait, or build?", 3, 0.97f, "A6 lift", "S5") { Ahead = 1.5f },
        new("Long pole", "Carry it past the crowd", 3, 0.9f, "P6.5", "W5") { Ahead = 2 },
        new("Slide park", "Down is faster", 3, 1, "S6", "A6", "S8 slide play") { Ahead = 2.9f },
        new("To the summit", "Four ways to build", 3, 0.85f, "S5", "A9", "L5 lift", "P6") { Ahead = 2 },
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        new(GetABPath_CSV.GetCSVPath(), _ => [new TextAsset(Table())]),
        .. Plans.Select((plan, i) => Parcel.Of(GetLevelPath.GetPathByID(i + 1), root => Build(root, plan, i + 1))),
    ];

    /// <summary>
    /// A slower pace lengthens the rivals' times and lowers their speeds: at 0.62 the red one needs
    /// 8 / 0.62 = 12.9 against the player's 6 and moves at 4.1 * 0.62 = 2.54 against 4.2. Numbers
    /// are written invariantly because a decimal comma would split a column. The empty last entry
    /// ends the text with a line break.
    /// </summary>
    private static string Table() => string.Join('\n',
    [
        "Level,PlayerMaxCollectNeedTime,RedEnemyMaxCollectNeedTime,GreenEnemyMaxCollectNeedTime,PurpleEnemyMaxCollectNeedTime,"
            + "PlayerMoveSpeed,RedEnemyMoveSpeed,GreenEnemyMoveSpeed,PurpleEnemyMoveSpeed,AllCharacterSnowBallRotateSpeed",
        .. Plans.Select((plan, i) =>
        FormattableString.Invariant($"{i + 1},6,{8 / plan.Pace},{8.8f / plan.Pace},{9.6f / plan.Pace},") + FormattableString.Invariant(
            $"4.2,{4.1f * plan.Pace},{4 * plan.Pace},{3.9f * plan.Pace},90")), "",
    ]);

    private static void Build(Place root, Plan plan, int number)
    {
        var isEvening = number >= 5;
        var ground = root.Ground("peaks").With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            if (isEvening)
            {
                // The ground remains the peaks; the snow road just lends its sky, sun, fog and
                // shade.
                var evening = root.Art<SceneObject>("grounds/snow road").Get<SceneLight>()!.Surroundings;
                air.Sky = evening.Sky;
                air.SkyTop = evening.SkyTop;
                air.SkyLow = evening.SkyLow;
                air.Sun = evening.Sun;
                air.FogColor = evening.FogColor;
                air.Shade = evening.Shade;
                air.Bounce = evening.Bounce;
            }

            // Shadows are set alike for day and evening, after the evening's values are in place.
            air.ShadowDistance = 44;
            air.ShadowSoftness = 0.07f;
            // The game brightens it again.
            (air.Shade, air.Bounce) = (air.Shade * (1 / ZizuVereEnter.factor), air.Bounce * (1 / ZizuVereEnter.factor));
        });
        root.Song("winter");
        // Embers give no even light.
        if (plan.Gaps.Any(static gap => gap[0] == 'L'))
            ground.With<FXIntensityCurve>(embers =>
            {
                // Begins and ends at 1, so the loop has no jump; between them the light dips to
                // 0.93 and 0.9.
                embers.curve = new(new CurveKey(0, 1), new CurveKey(0.3f, 0.93f), new CurveKey(0.55f, 0.99f), new CurveKey(0.8f, 0.9f), new CurveKey(1, 1));
                embers.duration = 2.4f;
                embers.loop = true;
            });
        var game = root.Part<GameManagerZizuVere>(made => made.levelID = number);
        // The player and as many rivals as the plan names: 2 rivals take the first three rollers.
        var racers = Rollers[..(plan.Rivals + 1)];
        // The more racers, the closer their ways: the outer ones lie 1.4, 2.3 or 3.15 from the
        // middle for two, three or four racers, within a usual field's 4.5.
        var aside = racers.Length == 2 ? 2.8f : racers.Length == 3 ? 2.3f : 2.1f;

        // Both walk along with the loop. In the first level the first field runs from -7 to 3.4,
        // the gap to 8.8 and the last field to 19.8.
        var z = Start;
        var height = Bank;
        // There is one more field than there are gaps, so the last turn builds a field alone.
        for (var n = 0; n <= plan.Gaps.Length; n++)
        {
            // Rides stand beside the ways.
            var hasRides = n < plan.Gaps.Length && plan.Gaps[n].Contains(' ') || n > 0 && plan.Gaps[n - 1].Contains(' ');
            // 1.9 outside the outermost way: three racers 2.3 apart give 2.3 + 1.9 = 4.2, and the
            // fields before and after such a gap then reach out to 5.1.
            var rideAt = aside * (racers.Length - 1) / 2 + 1.9f;
            var depth = n == 0 ? FirstField : n == plan.Gaps.Length ? LastField : FieldDepth;
            z = Field(root, game, z, depth, height, hasRides ? rideAt + 0.9f : n == 0 ? plan.FirstWidth : FieldWidth);
            if (n < plan.Gaps.Length) (z, height) = Gap(root, game, plan.Gaps[n].Split(' '), z, height, racers, aside, rideAt);
        }

        // The loop has left z at the end of the last field; the flag belongs 2.6 behind its
        // beginning, which is 11.4 in the first level.
        var finish = z - LastField + 2.6f;
        // Its mountains stand behind the flag.
        ground.At(0, 0, finish - 12);
        // With 14 the zone is wider than the field, so nobody gets past the finish at its side.
        root.Group("Finish").At(0, height, finish + 0.6f).With<EndTriggerGameOver>()
            .Zone(new(14, 3, 0.6f), new(0, 1, 0.3f)).Object.Tag = AllTarget.ZhongDian;
        root.Toy("flag").At(1.5f, height, finish + 0.6f).Turned(180).Sized(1.3f);
        root.Toy("igloo").At(3.2f, height, finish + 4.6f).Turned(200).Sized(1.2f);
        Onlookers(root, height, finish);
        // Seeded with the level number, so a level has the same trees each time it is built.
        var dice = new Dice((ulong)number);
        // Moves in the evening alone, since by day the test is decided before it is counted.
        // Places 3, 9 and 15 get a street lamp, 6 and 12 a cottage, the others a pine.
        var count = 0;
        for (var at = Start; at < z + 12; at += 2.6f)
            foreach (var side in new[] { -1, 1 })
            {
                // In the evening there is light in the village.
                var (toy, size) = !isEvening || ++count % 3 > 0 ? ("pine", dice.Range(1.2f, 1.9f)) : count % 2 == 0 ? ("cottage", 1.6f) : ("street lamp", 1.5f);
                // At least 8.4 from the middle, outside the widest field. Pines are not turned;
                // lamps and cottages turn by 140 on one side and 220 on the other.
                root.Toy(toy).At(side * dice.Range(8.4f, 11.5f), 0, at + dice.Range(-1f, 1)).Sized(size).Turned(toy == "pine" ? 0 : 180 + side * 40);
            }

        Hall(root);

        // The player starts at z = -2.6 with 2 units of snow, the rivals 3.4 further ahead with
        // whatever the plan adds to those 2.
        Racer(root, racers[0], new(0, Start + 4.4f), true, 2);
        foreach (var (i, rival) in racers[1..].Index())
            Racer(root, rival, new((i - (plan.Rivals - 1) / 2f) * 2.4f + (plan.Rivals == 1 ? -1.5f : 0), Start + 7.8f), false, 2 + plan.Ahead);

        // The player has just been made by Racer; camera and screen both hang on it.
        var player = root.Object.GetBelow<PlayerControl>(inactive: true)!;
        // Starts at the offset From as seen from the player's starting place, y = 9.4 and z = -13,
        // so the camera begins where it will trail.
        var eye = root.Camera(From.Y + Bank, Start + 4.4f + From.Z, 29).With<Camera>(camera => camera.FieldOfView = 40)
            .With<TrailingCamera>(camera =>
            {
                camera.Target = player.Transform;
                camera.Lag = 0.2f;
                // Sideways the weight is 0.55 against 1 for height and depth, so a swerve moves
                // the picture less than the way forward.
                camera.Follows = new(0.55f, 1, 1);
            });
        root.Group("Cameras").With<CameraManager>(cameras => cameras.main = eye.Object.Get<Camera>()!);
        // Fields and gaps join the course in turn, so index 1 is the first gap. A plan therefore
        // needs at least one.
        Screen(root, plan, number, game.course[1].WayOf(player)!.Transform.Position, player.Transform, eye.Object.Transform);
    }

    /// <summary>A snowman in the way of the ball that the first one drops, and a sledge on its rounds.</summary>
    private static void Onlookers(Place root, float height, float finish)
    {
        var snowman = root.Toy("snowman").At(-3.1f, height, finish + 5).Turned(170).Sized(1.3f)
            .With<CapsuleCollider>(body =>
            {
                body.Radius = 0.6f;
                body.Offset = new(0, 1, 0);
                // As a trigger it notices the ball without stopping it.
                body.IsTrigger = true;
            });
        var head = snowman.Object.Transform.FindDeep("head")!;
        var hat = head.Find("hat")!.Object;
        // The head gets a collider and a body of its own, so it can come off as a separate piece.
        root.Of(head.Object).With<SphereCollider>(ball => (ball.Radius, ball.Offset) = (0.32f, new(0, 0.24f, 0))).With<Body3D>();
        // The hat is kinematic: physics does not move it while it sits on the head. It is also
        // listed as detachable for the ragdoll below.
        root.Of(hat).Box(new(0.6f, 0.3f, 0.6f), new(0, 0.15f, 0))
            .With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<FXUtils>();
        snowman.With<FXRagdoll>(parts =>
        {
            parts.rigRoot = head;
            parts.detachableObjects.Add(hat);
        }).With<FXExplosion>(bang =>
        {
            bang.radius = 2.5f;
            bang.forceRange = new(180, 300);
            bang.upward = 1;
            bang.offset = new(0.2f, 0.6f, -0.4f);
        });
        // Ragdoll and explosion are looked up on the snowman, so this must come after both have
        // been added.
        snowman.With<SnowMan>(man => (man.parts, man.bang) = (snowman.Object.Get<FXRagdoll>()!, snowman.Object.Get<FXExplosion>()!));

        var sledge = root.Group("Sledge").With<SplineFollower>(way =>
        {
            // Twelve points on a closed oval, 4 to each side and 0.9 deep, around a middle 7
            // behind the finish: the first lies at (0, finish + 7.9), the fourth at (4, finish +
            // 7).
            way.Path = new(Enumerable.Range(0, 12).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
                return new Vector3(4 * sin, height, finish + 7 + 0.9f * cos);
            }), isClosed: true);
            way.Speed = 2.6f;
            way.IsLoop = true;
            // The sledge has its way but stands still at first.
            way.IsMoving = false;
        }).With<Player>();
        sledge.Put("toys/sledge").Sized(0.6f).With<BlobShadow>(spot => spot.Radius = 0.5f);
        sledge.Put("toys/penguin").At(0, 0.25f, 0).Sized(0.6f).Plays("wave");
        // The husky runs 1.5 ahead of the sledge; all parts hang on one group and so follow the
        // path together.
        sledge.Put("toys/husky").At(0, 0, 1.5f).Sized(0.75f).Plays("gallop").With<BlobShadow>(spot => spot.Radius = 0.4f);
    }

    /// <summary>What is heard, and where lumps of snow lie.</summary>
    private static void Hall(Place root)
    {
        var areas = root.Group("Areas").With<GameManager>();
        areas.Group("Debris Area");
        areas.Group("FX Area");
        var sounds = root.Group("Sounds");
        // Kept apart because this sound must loop, unlike the others that are handed over as they
        // come.
        var steps = Source("snow steps loop");
        steps.Loops = true;
        sounds.With<AudioManager>(all =>
        {
            all.audio_hit = Source("snow hit");
            all.audio_walk = steps;
            all.audio_useSnow = Source("snow shovel");
            all.audio_victory = Source("crowd cheer");
            all.audio_fail = Source("oh");
        });

        SoundSource Source(string name) => sounds.Sound(name).Object.Get<SoundSource>()!;
    }

    private static void Screen(Place root, Plan plan, int number, Vector3 firstWay, Transform player, Transform eye)
    {
        // The first level shows no hint here, since its guide puts words into the snow instead.
        root.Signs("First to the flag", number == 1 ? "" : plan.Hint)
            .With<GameSigns>(signs => (signs.Level, signs.HasButtons) = ($"{number} · {plan.Name}", false));
        var back = root.SignButton("back", 20).Named("Back");
        var again = root.SignButton("retry", 620).Named("Again");
        var hand = root.Picture("skin/hint/point", 350, 950, 110, 110);
        var middle = root.Room("RotatePoint", 300, 950, 110, 110);
        hand.With<FXAlphaCurve>(fade =>
        {
            fade.curve = new(new CurveKey(0, 1), new CurveKey(0.5f, 0.7f), new CurveKey(1, 1));
            fade.duration = 1.2f;
            fade.loop = true;
            // The hand keeps pulsing while game time stands still.
            fade.ignoreTimeScale = true;
        });
        var start = root.Group("Start").Part<UIManager>(made =>
        {
            made.buttonClose = back.Object;
            made.buttonReturn = again.Object;
            made.HandUI = hand.Object.Transform;
            made.RotatePoint = middle.Object.Transform;
        });
        // The methods are bound by name, so renaming Game_Close or ReLoadScene on the UIManager
        // breaks the buttons without a compiler error.
        back.Object.Get<Button>()!.Clicked.Bound.Add(start, "Game_Close");
        again.Object.Get<Button>()!.Clicked.Bound.Add(start, "ReLoadScene");
        // Arrow and words belong to the first level; the others are complete here.
        if (number != 1) return;
        var guide = root.Group("Guide");
        // Floats 1.4 above the first field's height, just past the beginning of the player's own
        // way.
        var arrow = guide.Group("Arrow").At(firstWay.X, Bank + 1.4f, firstWay.Z + 0.4f);
        arrow.Flat("skin/hint/arrow", 30).Turned(0, 0, 180);
        // Stands at z = 2, ahead of the player's start at -2.6; the second text waits above the
        // way.
        var first = Words("Roll a big ball", 0, 3.3f, Start + 9);
        var second = Words("Then build", firstWay.X, 3.7f, firstWay.Z + 0.6f);
        guide.With<NewPlayerGuild>(made =>
        {
            made.UICamera = eye;
            made.jianTou = arrow.Object.Transform;
            made.FirstText = first;
            made.SecondText = second;
            made.player = player;
        });

        // Settings is replaced by a changed copy, so the values not named here stay as they were.
        Transform Words(string text, float x, float y, float z) => guide.Group(text).At(x, y, z).With<TextRenderer>(letters =>
        {
            letters.Text = text;
            letters.Order = 40;
            letters.Settings = letters.Settings with { Size = 56, OutlineWidth = 8, OutlineColor = Look.Ink };
        }).Object.Transform;
    }

    private static float Field(Place root, GameManagerZizuVere game, float from, float depth, float height, float halfWidth)
    {
        // The group sits in the middle of the field, so its parts are placed around 0, while the
        // stretch below keeps the two ends as world positions.
        var field = root.Group("Field").At(0, height, from + depth / 2).Zone(new(halfWidth * 2, 1, depth));
        field.Object.Tag = AllTarget.Ground;
        field.With<Glitter>();
        game.course.Add(field.Part<Stretch>(made =>
        {
            made.From = from;
            made.To = from + depth;
            made.Low = height;
            made.High = height;
            // Half a unit less than the snow itself, which leaves a rim between the course and the
            // edge.
            made.HalfWidth = halfWidth - 0.5f;
        }));
        // The slab reaches from the field's height down to -0.6 however high the field lies: at a
        // height of 0.4 it is 1 thick, at 2.2 it is 2.8.
        var high = height + 0.6f;
        field.Sculpt("Snow", snow => snow.Box(halfWidth * 2 + 0.6f, high, depth + 0.5f, 0.22f).Cloth(Trodden), 1).At(0, -high / 2, 0).Solid();
        // Where there is snow to find.
        field.Sculpt("Fresh", snow => snow.Box(halfWidth * 2 - 1.9f, 0.06f, depth - 1.7f, 0.03f).Cloth(Fresh), 1).At(0, 0, 0);
        // The end of this field is where the next gap begins.
        return from + depth;
    }

    private static (float Z, float Height) Gap(Place root, GameManagerZizuVere game, string[] words, float from, float height,
        (PlayerColor Color, string Toy)[] racers, float apart, float rideAt)
    {
        // The first word is a letter with a length, "S5.4" being stairs over 5.4; the words after
        // it are rides.
        var kind = words[0][0];
        var length = float.Parse(words[0][1..]);
        var to = from + length;
        // A slope alone climbs: 6 units raise the next field by 1.8, from 0.4 to 2.2. Other kinds
        // leave the height as it is.
        var top = kind == 'A' ? height + length * Rise : height;
        var stretch = root.Group("Gap").Part<Stretch>(made =>
        {
            made.From = from;
            made.To = to;
            made.Low = height;
            made.High = top;
        });
        game.course.Add(stretch);
        var (bright, deep) = kind == 'L' ? (Lava, Fire) : (Water, Deep);
        // The bright strip reaches 0.2 under both banks, so no slit shows. The deep one covers 30
        // to 75 percent of the length and lies 0.01 higher, which keeps the two surfaces from
        // flickering.
        new Paving().Area(-40, from - 0.2f, 40, to + 0.2f, 0.03f, bright).Area(-40, from + length * 0.3f, 40, to - length * 0.25f, 0.04f, deep)
            .On(root.Group("River"));
        if (kind == 'L')
            for (var x = -8f; x <= 8; x += 5.3f) root.Put("effects/steam").At(x, 0, from + length * 0.6f);

        // The ways are spread evenly around the middle: three racers 2.3 apart get -2.3, 0 and
        // 2.3, with the player's at the lowest x.
        for (var i = 0; i < racers.Length; i++)
            stretch.Ways.Add(Way(root, kind, racers[i].Color, (i - (racers.Length - 1) / 2f) * apart, from, length, height, top));
        // A play slide stands on one side and the other rides on the opposite one, so "slide play"
        // does not put both in one place.
        foreach (var ride in words[1..]) stretch.Rides.Add(Ride(root, ride, ride == "play" ? rideAt : -rideAt, from, to, height, top));
        // The caller builds the next field from this end and height.
        return (to, top);
    }

    private static GiveItem Way(Place root, char kind, PlayerColor color, float x, float from, float length, float low, float high)
    {
        // As many steps as come nearest to 1.1 in length, but at least two: 5.4 / 1.1 = 4.9 gives
        // 5.
        var count = Math.Max(2, (int)MathF.Round(length / BlockLength));
        // In degrees, and negative to tilt upwards along the way: a slope with a rise of 0.3 gives
        // about -16.7, a level way 0.
        var slope = -MathF.Atan2(high - low, length) * 180 / MathF.PI;
        var width = kind == 'P' ? 0.42f : kind == 'W' ? 0.82f : 0.95f;
        var way = root.Group("Way").At(x, low, from);
        // It lies there pale until it is built.
        var plan = root.Group("Plan").At(x, low, from);
        for (var i = 0; i < count; i++)
        {
            // Each kind shows flat, pale steps in the racer's colour, mixed half with white. Real
            // steps are made for stairs alone; the other kinds get a cover.
            var pale = Block(plan, i, "");
            foreach (var part in pale.GetAllBelow<MeshRenderer>(true)) part.Values.Set("_Color", Color.Lerp(GameColors.Of(color), Color.White, 0.5f));
            pale.Transform.LocalScale = pale.Transform.LocalScale with { Y = 0.12f };
            if (kind == 'S') Dye(Block(way, i, "edge"));
        }

        // Lies at the near end of the way and is handed to the item as the rivals' goal.
        var begin = root.Group("Give point").At(x, low, from).Object.Transform;
        // The zone starts with the way but ends 0.35 before the far bank, being that much shorter
        // and shifted back by half of it. It lies on the lane, so a relay passes its events on to
        // the way.
        var lane = root.Sculpt("Lane", lane => lane.Box(width * 1.7f, 0.02f, length, 0.01f).Cloth(0x9FD8EE), 1).At(x, 0.04f, from + length / 2)
            .Zone(new(1.5f, high + 3, length - 0.35f), new(0, (high + 1) / 2, -0.175f))
            .With<TriggerEventSnowBall>(relay => relay.target = way.Object);
        // S has no line of its own and gets the steps through the default.
        return kind switch
        {
            'A' => Cover<ShangPoGiveItem>(0.95f),
            'P' => Cover<GangGanGiveItem>(0.4f),
            'W' => Cover<WaterGiveItem>(0.85f),
            'L' => Cover<YanJiang>(0.95f),
            _ => Fill<LouTi>(),
        };

        // Sets what each kind needs: whose way it is and where a rival has to go to build it.
        T Fill<T>() where T : GiveItem => way.Part<T>(item => (item.itemColor, item.enemyToPoint) = (color, begin));

        // Adds to the common part a cover that lies along the slope; half is half its width.
        GiveItem Cover<T>(float half) where T : CoveredItem
        {
            var cover = way.Group("Cover").Turned(0, slope);
            cover.Sculpt("Built", built =>
            {
                // One unit long, from 0 to 1, so that stretching the cover lengthens it away from
                // the starting bank and leaves the near end in place.
                built.Box(half * 2, 0.2f, 1, 0.02f).At(0, -0.08f, 0.5f).Cloth(kind == 'W' ? 0xD6F1FB : 0xE6EEFB);
                built.Box(0.12f, 0.28f, 1, 0.02f).At(half, -0.08f, 0.5f).Plastic(GameColors.Hex(color)).Mirrored();
            }, 1);
            var made = Fill<T>();
            made.coverPlane = cover.Object.Transform;
            return made;
        }

        SceneObject Block(Place on, int i, string name)
        {
            // The middle of a step as a share of the way: five steps lie at 0.1, 0.3, 0.5, 0.7 and
            // 0.9, and rise with it.
            var share = (i + 0.5f) / count;
            var block = on.Put("toys/snow step").At(0, -0.06f + (high - low) * share, share * length).Turned(0, slope).Object;
            // Dividing by the cosine makes up for the tilt: on a slope of 6 with five steps, 1.2
            // becomes 1.25 along the incline. The factor leaves a slit between steps, a wider one
            // between floes.
            block.Transform.LocalScale = new(width, 1, length / count * (kind == 'W' ? 0.82f : 0.95f) / MathF.Cos(slope * MathF.PI / 180));
            return block;
        }

        void Dye(SceneObject step)
        {
            // Just the edge takes the racer's colour; the rest of the step stays as the model has
            // it.
            foreach (var part in step.GetAllBelow<MeshRenderer>(true))
                if (part.Object.Name == "edge") part.Values.Set("_Color", GameColors.Of(color));
        }
    }

    private static JiGuan Ride(Place root, string kind, float x, float from, float to, float low, float high)
    {
        // Rides begin on the near bank, 0.9 before the gap, where a racer can step on.
        var start = new Vector3(x, low, from - 0.9f);
        var ride = root.Group("Ride").At(start.X, start.Y, start.Z).Zone(new(1.2f, 2, 0.7f), new(0, 1, 0));
        ride.Object.Tag = AllTarget.JiGuan;
        // Measured from that start, this ends 1.2 beyond the gap, on the far bank.
        var length = to - from + 2.1f;
        var rise = high - low;
        JiGuan made;
        switch (kind)
        {
            case "bus":
                // One rides on its roof.
                var car = ride.Group("Car").At(0, BusTop, 0.6f);
                // Lowered by the height of its roof, so the car group's origin, which follows the
                // path, is the roof itself.
                car.Put("toys/bus").At(0, -BusTop, 0).Sized(BusSize);
                made = ride.Part<CarJiGuan>(bus => bus.doTime = 2.6f);
                Path((0, BusTop, 0.6f), (0, rise / 2 + BusTop, length / 2), (0, rise + BusTop, length + 0.2f));
                break;
            case "lift":
                var plane = ride.Group("Platform");
                plane.Sculpt("Planks", planks => planks.Box(1.5f, 0.14f, 1.3f, 0.04f).Wood(0xE8A35C), 1).At(0, -0.05f, 0);
                // No ropes: it hangs on balloons.
                foreach (var side in new[] { -1, 1 }) plane.Put("toys/party balloon").At(side * 1f, 1.7f, 0.3f).Turned(180, 0, side * -14).Sized(1.2f);
                made = ride.Part<DianTi>(lift => (lift.dianTiPlane, lift.doTime) = (plane.Object.Transform, 5));
                // Swings 1.4 higher than the far bank on its way and comes down 0.4 before it; the
                // platform is 1.3 deep and so still reaches over the edge.
                Path((0, 0, 0), (0, rise + 1.4f, length / 2), (0, rise + 0.1f, length - 1.6f));
                break;
            default:
                // Both slides share this shape and differ in colour and component. The path takes
                // no account of a rise, so they belong to level gaps, as in the plans.
                ride.Sculpt("Slide", slide =>
                {
                    slide.Box(1.3f, 0.14f, length + 0.5f, 0.06f).Plastic(kind == "play" ? 0xFFC33D : 0x6FD8FF);
                    slide.Box(0.14f, 0.4f, length + 0.5f, 0.06f).At(0.62f, 0.16f).Plastic(0xE8473F).Mirrored();
                }, 1).At(0, 0.02f, length / 2 + 0.1f);
                made = kind == "slide" ? ride.Part<HuaDaoJiGuan>(lane => lane.doTime = 1.5f) : ride.Part<HuaTiJiGuan>(lane => lane.doTime = 1.5f);
                Path((0, 0.1f, 0), (0, 0.35f, length / 2), (0, 0, length));
                break;
        }

        return made;

        // The points become children of the ride in the order given, relative to its start.
        void Path(params (float X, float Y, float Z)[] points)
        {
            var path = ride.Group("Path");
            foreach (var (px, py, pz) in points) path.Group("Point").At(px, py, pz);
        }
    }

    private static void Racer(Place root, (PlayerColor Color, string Toy) who, Vector2 at, bool isPlayer, float snow)
    {
        // Placed at the height of the first field, the one all racers start on.
        var racer = root.Group(isPlayer ? "Player" : "Rival").At(at.X, Bank, at.Y).With<SphereCollider>(body => (body.Radius, body.Offset) =
            (0.3f, new(0, 0.5f, 0)));
        racer.Object.Tag = isPlayer ? AllTarget.player : AllTarget.enemy;
        // Ball, spray and model hang below the figure and turn with it, while the racer itself
        // keeps its direction. Rivals look outwards by 15 per unit: at x = -2.4 that is -36.
        var body = racer.Group("Figure").Turned(isPlayer ? 128 : 15 * at.X);
        var model = body.Group("Model");
        var toy = model.Put("close/" + who.Toy).Sized(isPlayer ? 1.2f : 1.05f).With<BlobShadow>(spot => spot.Radius = 0.6f)
            .With<Animator>(life => life.Controller = Motions(root, isPlayer));
        // Centre and radius are both 0.46, so the ball just touches the snow; the model at 0.92 is
        // as wide as this sphere.
        var ball = body.Group("Ball").At(0, 0.46f, 0.72f).With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.46f, true)).With<SnowBall>();
        ball.Put("toys/rolled snowball").Sized(0.92f).With<BlobShadow>(spot => spot.Radius = 0.5f);
        var spray = body.Group("Spray").At(0, 0.1f, 0.7f).With<Emitter>(snow =>
        {
            snow.Loops = true;
            // No snow sprays until the rate is raised.
            snow.Rate = 0;
            snow.Lifetime = (0.25f, 0.5f);
            snow.Speed = (0.8f, 1.8f);
            snow.Size = (0.06f, 0.16f);
            snow.Radius = 0.3f;
            snow.SourceTurn = new(-120, 0, 0);
            snow.Pull = new(0, -6, 0);
            snow.Angle = 40;
        });
        // Hangs on the racer instead of the figure, so the flat track does not twist when the
        // figure turns. It keeps its width and fades out over 5 seconds.
        var groove = racer.Group("Groove").At(0, 0.05f, 0).Turned(0, 90).With<TrailRenderer>(track =>
        {
            track.Seconds = 5;
            track.IsFlat = true;
            track.Step = 0.12f;
            track.Look.StartWidth = 0.75f;
            track.Look.EndWidth = 0.75f;
            track.Look.StartColor = Groove;
            track.Look.EndColor = Groove.Fade(0);
        });
        if (isPlayer)
        {
            toy.With<PlayerAniCon>();
            racer.With<PlayerControl>(made =>
            {
                // The shared part comes first, then what the player has alone: its race view and
                // the sound of rolling.
                Fill(made);
                made.playerPre = model.Object.Transform;
                made.cameraSet_start = View("Race view", From).Object;
            }).Sound("snow roll loop").With<Hum>(hum => hum.FullSpeed = 3.8f);
        }
        else
        {
            toy.With<EnemyAniCon>();
            racer.With<EnemyControl>(made =>
            {
                Fill(made);
                made.enemyPre = model.Object.Transform;
            });
        }

        // Serves player and rival alike. It reads body, ball, spray, groove and the animator, so
        // those must have been made before the control is added.
        void Fill(Racer made)
        {
            made.color = who.Color;
            made.playerRotate = body.Object.Transform;
            made.snowball = ball.Object.Transform;
            made.startSnowNum = snow;
            made.ani = toy.Object.Get<Animator>()!;
            made.particle = spray.Object.Get<Emitter>()!;
            made.groove = groove.Object.Get<TrailRenderer>()!;
            made.characterRenderer.AddRange(toy.Object.GetAllBelow<MeshRenderer>(true));
            // Nearer than the race view, at (0, 7.2, -8.32) from the racer, and hidden for now.
            made.cameraSet_gameOver = View("End view", From * 0.8f).Hidden().Object;
        }

        // Looks up the Racer on the same object, so it has to be called from within With, when the
        // control is already there.
        Place View(string name, Vector3 from) => racer.Group(name).With<CameraSet>(view => (view.Who, view.From) = (racer.Object.Get<Racer>()!, from));
    }

    /// <summary>What a racer does, by what the rules say of it.</summary>
    private static AnimatorController Motions(Place root, bool isPlayer)
    {
        var life = new AnimatorController { Name = isPlayer ? "Player" : "Rival" };
        // The conditions below refer to these names as text; a name changed here must be changed
        // there too.
        life.Parameters.AddRange(
        [
            new("isRun", ParameterKind.Bool), new("BeHit", ParameterKind.Bool), new("isOnYanJiang", ParameterKind.Bool), new("isHuaXing", ParameterKind.Bool),
            new("SnowBallNum", ParameterKind.Number), new("success", ParameterKind.Trigger),
        ]);
        // The events go onto a copy, since the clip itself may serve other figures.
        var hit = (Clip)root.MotionOf("head first").Copy();
        hit.AddEvent(0.02f, "OnAttackStart").AddEvent(0.75f, "OnAttack").AddEvent(hit.Length, "OnAttackEnd");
        // Each flag gets a condition and its opposite, from which the transitions below are put
        // together.
        Condition down = new("BeHit"), up = new("BeHit", Test.IsFalse), rides = new("isOnYanJiang"), walks = new("isOnYanJiang", Test.IsFalse);
        Condition slides = new("isHuaXing"), stands = new("isHuaXing", Test.IsFalse), runs = new("isRun"), rests = new("isRun", Test.IsFalse);
        // Rest asks that not one of the four flags is set, so hit, ball, slide and run all end by
        // the same rule.
        AnimatorTransition[] toRest = [new("idle", up, walks, stands, rests)];
        life.States.AddRange(
        [
            new("start", root.MotionOf(isPlayer ? "wave" : "idle")), new("idle", root.MotionOf("idle")), new("run", root.MotionOf("push"), toRest),
            new("ball", root.MotionOf("trundle"), toRest), new("slide", root.MotionOf("slip down"), toRest),
            new("hit", hit, toRest), new("success", root.MotionOf("cheer")), new("sad", root.MotionOf("sad")),
        ]);
        // The flags are ranked by ruling each other out: hit before ball, ball before slide, slide
        // before run. Someone who runs while sliding has isRun and isHuaXing set, and just the
        // slide fits, because run asks for stands.
        life.FromAnywhere.AddRange(
        [
            new("success", new Condition("success")), new("hit", down), new("ball", up, rides), new("slide", up, walks, slides),
            new("run", up, walks, stands, runs),
        ]);
        return life;
    }
}
