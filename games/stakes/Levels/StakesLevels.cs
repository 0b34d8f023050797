/*
 * Turns meadows drawn as rows of signs into playable levels. All offers one parcel for each
 * meadow, and Build fills it: camera and light, the painted lawn, the scenery, then one object for
 * each sign through Put, and last the controls, managers and lessons, which need those objects. At
 * is the one rule from a sign's column and row to the ground, where row 0 is farthest away and has
 * the greatest Z. Lawn only paints, while Put makes what can be met, so water and roads need both.
 */
using DuziRuzIvadu;

namespace Content.StakesGame;

/// <summary>River meadows through the year, seen from above like maps in a picture book.</summary>
public static class StakesLevels
{
    /// <summary>A stake, and a sign with its two by two.</summary>
    private const float Grid = PreDataModel.GapX, Sign = 2 * Grid;

    /// <summary>
    /// Degrees by which the body and the head of an animal lean back towards the camera. The head's
    /// is handed to FaceUp.
    /// </summary>
    private const float BodyTip = -16, HeadTip = -26;

    /// <summary>
    /// Worn in turn by the wolves of a meadow. Each name has to end in "wolf", since Animal tells
    /// wolves from sheep by that.
    /// </summary>
    private static readonly string[] Coats = ["fine wolf", "fine red wolf", "fine black wolf"];

    /// <summary>From the first level on, from the fifth, from the eighth.</summary>
    private static readonly Season[] Seasons =
    [
        new("day", 0x9FDB63, 0x7CC457, ["blossom tree", "pine", "blossom tree"], ["tulip", "daisy", "tulip"], ["tulip", "sunflower"]),
        new("day", 0xC8D860, 0x8FC04E, ["golden tree", "pine", "tree"], ["daisy", "mushroom", "daisy"], ["corn", "sunflower"]),
        new("dawn", 0xE0B468, 0xC99A54, ["red oak", "golden tree", "pine"], ["mushroom", "daisy", "pumpkin"], ["pumpkin", "corn"]),
    ];

    /// <summary>
    /// Levels count from one, the list from zero. StakesPage keeps its fences in the same order, so
    /// moving a meadow means moving its fence.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() => Meadows.All.Select((meadow, i) => Parcel.Of(GetABPath.GetPathByID(i + 1), root => Build(root, meadow, i + 1)));

    /// <summary>
    /// The order matters: groups and landings must exist before Put, the hidden stake and cross
    /// before PlayerControl, and the groups before the game manager.
    /// </summary>
    private static void Build(Place root, (string Name, string Hint, string[] Rows) meadow, int number)
    {
        // Levels 1 to 4 have the first season, 5 to 7 the second, and the rest the third.
        var season = Seasons[number < 5 ? 0 : number < 8 ? 1 : 2];
        var rows = meadow.Rows;
        // From 20 up and looking down at 55 degrees, the view meets the ground 20 / tan 55, about
        // 14, further on. That is the origin, the middle of the meadow. Flat pictures in the world
        // are turned by the same 55 to face the camera.
        root.Group(NameModel.MainCamera).At(0, 20, -14).Turned(0, 55)
            .With<Camera>(camera => (camera.IsFlat, camera.HalfHeight) = (true, 7.5f)).With<SoundListener>().With<AreaSizeManager>();
        root.Ground(season.Ground).With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.ToSun = new(-0.75f, 1, -0.15f);
            air.ShadowDistance = 42;
            air.ShadowSoftness = 0.16f;
            air.Fog = FogKind.None;
        });
        Lawn(root, season, rows);
        new Scenery(root, season, rows, number).Build();
        root.Sings("sneaking");
        // The first level has a lesson instead.
        root.Signs(rows.Sum(row => row.Count(sign => sign is 'w' or 'U' or 'V')) > 1 ? "Keep the wolves out" : "Keep the wolf out",
                number == 1 ? "" : meadow.Hint)
            .With<GameSigns>(signs => signs.Level = $"{number} · {meadow.Name}");

        // The sheep and wolf groups must hold animals only, because Put counts their children to
        // choose the next look. The red dot is a single one for all wolves.
        var groups = new Groups(root.Group(NameModel.SheepParent), root.Group(NameModel.EnemyParent), root.Group(NameModel.HaystackParent),
            root.Group(NameModel.RaftParent), root.Group(NameModel.WoodenStakeParent),
            root.Flat("skin/hint/dot", 15).Turned(0, 55).Sized(0.9f).With<SpriteRenderer>(dot => dot.Color = Color.Rgb(0xE8473F).Fade(0.55f)).Hidden());
        // Collected before anything is placed, since a raft needs to know every landing, whichever
        // sign comes first.
        var landings = (from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[y].Length) where rows[y][x] == 'R' select At(rows, x, y))
            .ToList();
        // Goes from the far row to the near one and from left to right. This order decides who is
        // a lamb and which coat a wolf wears.
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++) Put(root, groups, rows[y][x], At(rows, x, y), landings);

        // A hidden pattern that PlayerControl gets as pfWoodenStake. Tag, obstacle and looks are
        // all set here, before it is handed over.
        var stake = root.Group("Stake").With<Obstacle>().Hidden();
        stake.Object.Tag = TagModel.TagWoodenStake;
        stake.Put("toys/stake").Turned(180);
        var refusal = root.Flat("skin/icon/cross", 30).Turned(0, 55).Sized(1.6f).Named("Refusal").Hidden();
        refusal.Object.Get<SpriteRenderer>()!.Color = Color.Rgb(0xE8473F);
        // The sound is loaded but not played when enabled, or each level would open with the knock
        // of a stake.
        root.Group("Control").With<SoundSource>(voice => (voice.Sound, voice.PlaysWhenEnabled) = (root.SoundOf("stake"), false)).With<PlayerControl>(control =>
        {
            control.pfWoodenStake = stake.Object;
            control.StakeParent = groups.Stakes.Object.Transform;
            control.refusal = refusal.Object.Get<SpriteRenderer>()!;
        });

        root.Picture("skin/pill/dark", 290, 114, 140, 46);
        root.Picture("portraits/stake", 298, 112, 50, 50);
        var count = root.Sign("X40", 350, 117, 72, 30).Named(NameModel.TxtStakeCount);
        var play = root.Room(NameModel.BtnGameRun, 606, 1130, 88, 88).With<TouchArea>();
        play.Picture("skin/round-sign/plum", 0, 0, 88, 88);
        play.Picture("skin/icon/play", 22, 18, 46, 46);
        var display = root.Group("Display").Part<TempUIManager>(made => (made.StakeCount, made.BtnGamePlay) = (count.Object.Get<Text>()!, play.Object));
        // The click is bound by the method's name, so renaming Run in TempUIManager has to be
        // followed here.
        play.With<Button>(button => button.Clicked.Bound.Add(display, "Run"));

        // The outer corners of the meadow, half a sign beyond the middles. Column 9 is taken as
        // the last one, so a row has ten signs. In steps of the grid X goes from -9.5 to 10.5,
        // which makes 20 columns for stakes.
        var low = At(rows, 0, rows.Length - 1) - new Vector2(Sign / 2);
        var high = At(rows, 9, 0) + new Vector2(Sign / 2);
        root.Group("LocalBuilder").With<LocalMeshBuilder>(builder => (builder.Low, builder.High) = (low, high));
        root.With<TempGameManager>(game =>
        {
            game.SheepParent = groups.Sheep.Object.Transform;
            game.Enemy = groups.Wolves.Object.Transform;
            game.Rafts = groups.Rafts.Object.Transform;
        });
        Teach(root, number, rows);
    }

    /// <summary>Shows how it goes, and what is new.</summary>
    private static void Teach(Place root, int number, string[] rows)
    {
        switch (number)
        {
            case 1:
                var lesson = root.Room("Lesson", 0, 0, 720, 1280).With<TeachLevel01>();
                lesson.HintPill(130, 1174, 460).Label("", 64, 4, 380, 52, 24).Named("TextTeach")
                    .With<Text>(text => (text.Color, text.LeastSize) = (Color.White, 15));
                lesson.Picture("skin/hint/point", 316, 632, 130, 130).Named("ImageTeach_Drag").With<GuideHand>(hand => hand.Way = new(100, 0));
                lesson.Picture("skin/hint/point", 640, 1160, 110, 110).Named("ImageTeach").With<Nod>();
                var fence = root.Group("Fence").With<TeachPointDirection>();
                // Four dots in a shallow bow, at steps -1 to 2 across. These are the columns 8 to
                // 11 of the first fence in StakesPage, as column 8 lies at -9 + 8 = -1.
                foreach (var (x, z) in new[] { (-1, 1), (0, 0), (1, 0), (2, 1) })
                    fence.Flat("skin/hint/dot", 20).At(x * Grid, 0.5f, z * Grid).Turned(0, 55).Sized(2);
                break;
            case 2:
                Point<TeachSheepStack>('h');
                break;
            case 3:
                Point<TeachStone>('=');
                break;
            case 6:
                Point<TeachTrap>('o');
                break;
            case 8:
                Point<TeachRaft>('r');
                break;
        }

        // Hangs an arrow over one example of the sign, and T says which lesson it gives. The
        // meadow must contain the sign, or there is no row to pick and the index fails.
        void Point<T>(char sign) where T : TeachSign
        {
            int[] all = [.. Enumerable.Range(0, rows.Length).Where(row => rows[row].Contains(sign))];
            // The middle one of the rows that have it: of rows 3, 4 and 5 it is 4, and of two rows
            // the nearer one. In that row the first such sign counts.
            var y = all[all.Length / 2];
            var at = At(rows, rows[y].IndexOf(sign), y);
            root.Flat("skin/hint/arrow", 30).At(at.X, 1.5f, at.Y).Turned(0, 55, 180).With<T>();
        }
    }

    private sealed record Groups(Place Sheep, Place Wolves, Place Hay, Place Rafts, Place Stakes, Place Dot);

    /// <summary>The middle of a sign. Stakes stand on whole steps of the grid.</summary>
    internal static Vector2 At(string[] rows, int x, int y) => new((2 * x - 8.5f) * Grid, (rows.Length - 2 * y - 0.5f) * Grid);

    /// <summary>
    /// Makes what one sign stands for. Signs without a case leave the spot empty: '.' is plain
    /// grass, and 'R' was already read into landings.
    /// </summary>
    private static void Put(Place root, Groups groups, char sign, Vector2 at, List<Vector2> landings)
    {
        switch (sign)
        {
            case 's' or 'v' or 'u':
                // Counted before this one is added: the first is a sheep, the second a lamb, the
                // third a sheep again.
                var isLamb = groups.Sheep.Object.Transform.ChildCount % 2 == 1;
                // An 's' takes no raft, a 'v' takes one and a 'u' takes two. For wolves 'w', 'V'
                // and 'U' say the same.
                Animal(groups.Sheep, isLamb ? "fine lamb" : "fine sheep", at, isLamb ? 1.65f : 1.5f)
                    .With<Sheep>(sheep => Fill(sheep, sign != 's', sign == 'u'));
                break;
            case 'w' or 'V' or 'U':
                // The count is taken before the new wolf joins, so the fourth wolf wears the first
                // coat again.
                var hunter = Animal(groups.Wolves, Coats[groups.Wolves.Object.Transform.ChildCount % Coats.Length], at, 1.35f);
                var danger = hunter.Put("crowd/exclamation mark").At(0.75f, 1.9f, 0).Turned(180, -35).Sized(0.9f);
                danger.Object.Get<MeshRenderer>()!.CastsShadow = false;
                hunter.With<Enemy>(wolf =>
                {
                    Fill(wolf, sign != 'w', sign == 'U');
                    // All wolves are given the same dot object, so it can mark only one place at a
                    // time.
                    wolf.dot = groups.Dot.Object;
                    wolf.danger = danger.Object;
                });
                break;
            case 'h':
                Block(groups.Hay.Group("Hay"), at, Sign, false).Put("close/fine haystack").Turned(180).Sized(1.05f);
                break;
            case '#':
                Block(root.Group("Hedge"), at, Sign, true).Put("toys/hedge").Turned(180).Object.Transform.LocalScale = new(0.84f, 0.9f, 1.5f);
                break;
            case '~':
                // Nothing to see is made here, because Lawn paints the river. This is only the
                // block that walkers cannot cross.
                Block(root.Group("Water"), at, Sign, true);
                break;
            case '=':
                // Walkers may pass, but the ground is still taken by an obstacle. The stones come
                // from Lawn.
                Block(root.Group("Road"), at, Sign, false);
                break;
            case 'o':
                // The block fills the whole sign, while the zone is only 0.5 wide, so one has to
                // come near the middle to touch it. The covered pit shows at first and the open
                // one is hidden.
                var pit = Block(root.Group("Pit"), at, Sign, false).Zone(new(0.5f, 1, 0.5f));
                pit.Put("toys/open pit").Turned(180).Sized(0.5f).Named("TrapHoleSprite").Hidden();
                pit.Put("toys/covered pit").Turned(180).Sized(0.5f).Named("TrapCrackSprite");
                pit.Object.Tag = TagModel.TagTrap;
                pit.With<TrapCrack>();
                break;
            case 'r':
                // A landing counts only if it lies farther away than the raft. From (0, -1), with
                // landings at (0, -2), (1, 2) and (0, 3), the goal is (1, 2), which gives the
                // offset (1, 3). Each 'r' needs an 'R' beyond it, as MinBy throws when none is
                // left.
                var raft = Block(groups.Rafts.Group("Raft"), at, Sign, false);
                raft.Object.Tag = TagModel.TagRaft;
                raft.Put("toys/raft").Turned(262).Sized(0.62f).Named("RaftSprite");
                // The nearest shore beyond the water.
                var goal = landings.Where(place => place.Y > at.Y).MinBy(place => Vector2.Distance(place, at)) - at;
                raft.Group("PointStart");
                // Children of the raft are placed relative to it, hence the offset and not the
                // landing itself. RaftEnd lies 0.5 short of it, on the water side. Raft is added
                // once all three points are there.
                raft.Group("PointEnd").At(goal.X, 0, goal.Y);
                raft.Group("RaftEnd").At(goal.X, 0, goal.Y - 0.5f);
                raft.With<Raft>();
                break;
        }
    }

    /// <summary>
    /// The two flags go together: who takes two rafts must have takesRaft set as well, and the
    /// callers see to that.
    /// </summary>
    private static void Fill(Character one, bool takesRaft, bool takesTwo) => (one.goRaftFirst, one.goRaftTwice) = (takesRaft, takesTwo);

    /// <summary>
    /// Gives a thing its place and a square footprint, and hands it back so that looks and tags can
    /// follow. Only stopsWalkers tells a wall from ground that is merely taken.
    /// </summary>
    private static Place Block(Place thing, Vector2 at, float size, bool stopsWalkers) =>
        thing.At(at.X, 0, at.Y).With<Obstacle>(made => (made.Size, made.StopsWalkers) = (new(size, size), stopsWalkers));

    /// <summary>Heads are tipped back, or nobody has a face from above.</summary>
    private static Place Animal(Place group, string toy, Vector2 at, float size)
    {
        // The name of the toy decides everything that follows: tag, width, motions and voices.
        var isWolf = toy.EndsWith("wolf");
        var animal = group.Group(toy).At(at.X, 0, at.Y).With<Obstacle>(room => (room.Size, room.StopsWalkers) = (new(Sign, Sign), false));
        animal.Object.Tag = isWolf ? TagModel.TagEnemy : TagModel.TagSheep;
        // The wolf's radius is five times that of sheep and lambs, so a gap may be wide enough for
        // them and too narrow for him. The trigger is equally small for both.
        animal.With<WalkAgent>(agent => agent.Radius = isWolf ? 0.6f : 0.12f).With<SphereCollider>(body => (body.Radius, body.IsTrigger) = (0.2f, true));
        // The group turns and the toy inside it leans, so that neither disturbs the other. Animals
        // away from the middle are turned a little: at X 2 it is 170 degrees, at X -2 it is 190.
        var figure = animal.Group(NameModel.CharacterSprite).Turned(180 - at.X * 5).Put($"close/{toy}").Turned(0, BodyTip).Sized(size);
        figure.With<Animator>(life => life.Controller = Life(group, isWolf))
            .With<FaceUp>(face => (face.head, face.tip) = (figure.Object.Transform.Find("figure")!.FindDeep("head")!, HeadTip));

        // Lambs have higher voices.
        var pitch = toy == "fine lamb" ? 1.35f : 1;
        // Both kinds can fall, so both have this voice. The others are given by kind, and the
        // cloud of a fight goes with the wolf alone.
        Voice(NameModel.AudioFalling, "fall");
        if (isWolf)
        {
            Voice(NameModel.AudioPunches, "scuffle loop");
            Voice(NameModel.AudioHowl, "wolf");
            Cloud(animal);
        }
        else
        {
            Voice(NameModel.AudioSheepWin, "sheep");
            Voice(NameModel.AudioSheepFail, "sheep");
        }

        return animal;

        void Voice(string name, string sound) => animal.Sound(sound).Named(name).With<SoundSource>(voice => voice.Pitch = pitch);
    }

    /// <summary>
    /// Makes a new controller for each animal. The states have the same names for both kinds, so
    /// the same calls work on either, and only the idle motion differs.
    /// </summary>
    private static AnimatorController Life(Place art, bool isWolf)
    {
        var life = new AnimatorController { Name = isWolf ? "Wolf" : "Sheep" };
        foreach (var (state, motion) in new[]
        {
            (NameModel.AnimeIdle, isWolf ? "breathe" : "graze"), (NameModel.AnimeRun, "gallop"), (NameModel.AnimeWin, "frolic"),
            (NameModel.AnimeFail, "droop"),
        })
            life.States.Add(new(state, art.MotionOf(motion)));
        return life;
    }

    /// <summary>What one sees of a fight: dust, wool and stars.</summary>
    private static void Cloud(Place animal)
    {
        // The clip loops, so each curve ends on the value it began with, such as -9 at 0 and at
        // 0.36. Otherwise the cloud would jerk at each turn.
        var shake = new Clip("scuffle", 0.36f, isLoop: true);
        shake.Add("", "Turn", Curve.Constant(0), Curve.Flat((0, 0), (0.18f, 50), (0.36f, 0)), Curve.Flat((0, -9), (0.12f, 9), (0.24f, -5), (0.36f, -9)));
        shake.Add("", "Scale", Curve.Flat((0, 1), (0.1f, 1.14f), (0.2f, 0.94f), (0.36f, 1)), Curve.Flat((0, 1), (0.14f, 0.9f), (0.36f, 1)), Curve.Constant(1));
        var cloud = animal.Group(NameModel.FightCloud).At(0, 0.9f, 0).With<ClipPlayer>(player => player.Clip = shake).Hidden();
        cloud.Sculpt("Dust", dust =>
        {
            // Nine balls in a ring, 40 degrees apart, in three sizes and at two heights. The big
            // ball after the loop fills the hole in the middle.
            for (var i = 0; i < 9; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
                dust.Ball(0.42f + i % 3 * 0.07f).At(sin * 0.75f, i % 2 * 0.3f - 0.1f, cos * 0.75f)
                    .Cloth(i % 3 == 0 ? 0xFFFFFF : i % 3 == 1 ? 0xE9DFCB : 0xCFC3B2);
            }

            dust.Ball(0.75f).Cloth(0xF4ECDC);
        }, 1);
        foreach (var (x, z) in new[] { (-1f, 0.6f), (0.9f, 0.8f), (0.2f, -1f) }) cloud.Put("crowd/star").At(x, 0.7f, z).Turned(180, 35).Sized(0.34f);
    }

    /// <summary>Patches of clover, what grows at the edges, roads and water as the signs say.</summary>
    private static void Lawn(Place root, Season season, string[] rows)
    {
        // Layers lie a little above one another, so that the upper covers the lower: clover at
        // 0.006, the footpath up to 0.012, roads up to 0.02 and water up to 0.05. A new layer
        // needs a height of its own where it crosses others.
        var lawn = new Paving();
        (float X, float Z)[] path =
            [.. Enumerable.Range(0, 40).Select(i => (0.4f + 0.4f * MathF.Sin(i * 0.3f + rows.Length) * MathF.Abs(i - 21) / 12, i * 0.6f - 12))];
        foreach (var (x, z, size, isBright) in new[]
        {
            (-2.6f, -5, 3f, true), (3, -6.6f, 2.4f, true), (2.2f, 5, 2.8f, false), (-3.4f, 5.4f, 2.2f, false), (0.4f, -9.4f, 2.4f, false),
        })
            lawn.Fan(0.006f, Color.Rgb(isBright ? season.Bright : season.Dark), [.. Enumerable.Range(0, 40).Select(i => Blob(x, z, size, i * -MathF.PI / 20))]);

        // A road over land takes the place of the footpath. Rows with water do not count, so a
        // meadow whose only road is a bridge keeps its path. The path bends less near the middle,
        // where i is close to 21, and more towards both ends.
        if (!Array.Exists(rows, row => row.Contains('=') && !row.Contains('~')))
            lawn.Band(1.3f, 0.008f, Color.Rgb(season.Bright), path).Band(1.05f, 0.012f, Color.Rgb(0xE0CB93), path);
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                var at = At(rows, x, y);
                // The edges of this one sign. The outermost ones are then drawn out, by 2 to the
                // sides and by 6 to the front and back, so that no road ends in sight.
                var left = at.X - Sign / 2;
                var right = at.X + Sign / 2;
                // Rivers and roads go on beyond the meadow.
                if (x == 0) left -= 2;
                if (x == rows[y].Length - 1) right += 2;
                var near = at.Y - Sign / 2 - (y == rows.Length - 1 ? 6 : 0);
                var far = at.Y + Sign / 2 + (y == 0 ? 6 : 0);
                // Somebody may stand on a road.
                var isRoad = rows[y][x] == '=' || rows[y][x] == 'w' && x + 1 < rows[y].Length && rows[y][x + 1] == '=';
                // A wolf just left of a road sign counts as road, so the stones do not break off
                // under him. Bridges are left out, as the river and the planks are drawn there.
                if (isRoad && !IsBridge(rows, x, y)) Cobbles(lawn, left, near, right, far);
            }

        // A river over rows 4 and 5 of ten has them at 1.5 and -0.5 steps, so its middle is at 0.5
        // and its width two signs, which covers both rows exactly.
        foreach (var (first, last) in Rivers(rows)) River(lawn, (At(rows, 0, first).Y + At(rows, 0, last).Y) / 2, (last - first + 1) * Sign);

        var ground = root.Group("Lawn");
        ground.Object.Tag = TagModel.TagGround;
        lawn.On(ground);
        // Without a bridge the result is null and nothing is put. Otherwise the planks lie at
        // 0.06, just above the topmost lines of the water.
        if (Bridge(rows) is { } bridge) root.Put("toys/drop bridge").At(bridge.X, 0.06f, bridge.Y + 0.14f).Object.Transform.LocalScale = new(0.52f, 1, 0.5f);

        // A circle with three soft bulges, pressed to 0.8 of its depth, so that the patches do not
        // look drawn with a compass.
        static (float X, float Z) Blob(float x, float z, float size, float turn) =>
            (x + size * (1 + 0.12f * MathF.Sin(3 * turn)) * MathF.Cos(turn), z + size * 0.8f * (1 + 0.1f * MathF.Cos(2 * turn)) * MathF.Sin(turn));
    }

    /// <summary>Stones in rows: no stake goes in there.</summary>
    private static void Cobbles(Paving lawn, float left, float near, float right, float far)
    {
        // The darker area is 0.07 wider on each side and lies lower, so only a rim of it shows
        // round the road.
        lawn.Area(left - 0.07f, near - 0.07f, right + 0.07f, far + 0.07f, 0.012f, Color.Rgb(0x9C9384))
            .Area(left, near, right, far, 0.016f, Color.Rgb(0xB4AB9C));
        var row = 0;
        // Two rows of stones to each step of the grid. Every other row starts 0.15 of a step
        // further in, so that the joints do not line up.
        for (var z = near + Grid / 4; z < far; z += Grid / 2, row++)
            for (var x = left + Grid / 4 * (1 + row % 2 * 0.6f); x < right - 0.05f; x += Grid / 2)
            {
                // The shade comes from the place and not from dice, so a road looks the same each
                // time. At x 1 and z 0.5 it is 88 % 3 = 1, the middle shade.
                var shade = (int)(MathF.Abs(x * 7.3f + z * 3.1f) * 10) % 3;
                var px = x;
                var pz = z;
                lawn.Fan(0.02f, Color.Rgb(shade == 0 ? 0xD9D2C6 : shade == 1 ? 0xCCC3B5 : 0xE3DDD2),
                    [.. Enumerable.Range(0, 8).Select(i => (px + 0.085f * MathF.Cos(i * -MathF.PI / 4), pz + 0.075f * MathF.Sin(i * -MathF.PI / 4)))]);
            }
    }

    private static void River(Paving lawn, float middle, float width)
    {
        (float X, float Z)[] Way(float aside) => [.. Enumerable.Range(0, 41).Select(i => (i * 0.5f - 10, middle + 0.1f * MathF.Sin(i * 0.5f) + aside))];
        // Three bands on the same winding line, each narrower and higher than the last: a sandy
        // shore, pale shallows and deep water.
        lawn.Band(width + 0.34f, 0.02f, Color.Rgb(0xDCC78C), Way(0)).Band(width + 0.1f, 0.03f, Color.Rgb(0x9FDDE2), Way(0))
            .Band(width - 0.08f, 0.04f, Color.Rgb(0x4FBBD6), Way(0));
        // Lines of light that run along with the river, 0.45 apart. A width of 1.5 gets three, at
        // -0.5, -0.05 and 0.4.
        for (var line = -width / 2 + 0.25f; line < width / 2; line += 0.45f) lawn.Band(0.05f, 0.05f, Color.Rgb(0x9FE3EE), Way(line));
    }

    /// <summary>The first and the last row of each.</summary>
    internal static IEnumerable<(int First, int Last)> Rivers(string[] rows)
    {
        // Water in rows 2, 3 and 6 gives (2, 3) and (6, 6). A row whose upper neighbour has water
        // belongs to a river already given and is passed over.
        for (var y = 0; y < rows.Length; y++)
        {
            if (!rows[y].Contains('~') || y > 0 && rows[y - 1].Contains('~')) continue;
            var last = y;
            while (last + 1 < rows.Length && rows[last + 1].Contains('~')) last++;
            yield return (y, last);
        }
    }

    /// <summary>A road between waters.</summary>
    private static bool IsBridge(string[] rows, int x, int y) => rows[y][x] == '=' && rows[y].Contains('~');

    /// <summary>
    /// The average place of all planks in the meadow, or null if there are none. They are taken
    /// together, so a meadow can have one bridge at most.
    /// </summary>
    private static Vector2? Bridge(string[] rows)
    {
        Vector2[] planks = [.. from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[y].Length) where IsBridge(rows, x, y)
            select At(rows, x, y)];
        return planks.Length == 0 ? null : planks.Aggregate(Vector2.Zero, (sum, plank) => sum + plank) / planks.Length;
    }
}
