using DuziRuzIvadu;

namespace Content.StakesGame;

/// <summary>River meadows through the year, seen from above like maps in a picture book.</summary>
public static class StakesLevels
{
    /// <summary>A stake, and a sign with its two by two.</summary>
    private const float Grid = PreDataModel.GapX, Sign = 2 * Grid;

    private const float BodyTip = -16, HeadTip = -26;

    private static readonly string[] Coats = ["fine wolf", "fine red wolf", "fine black wolf"];

    /// <summary>From the first level on, from the fifth, from the eighth.</summary>
    private static readonly (string Ground, int Bright, int Dark, string[] Trees)[] Seasons =
        [("day", 0x9FDB63, 0x7CC457, ["blossom tree", "pine", "tulip"]), ("day", 0xC8D860, 0x8FC04E, ["golden tree", "pine", "daisy"]),
            ("dawn", 0xE0B468, 0xC99A54, ["red oak", "golden tree", "pumpkin"])];

    [Parcels]
    public static IEnumerable<Parcel> All() => Meadows.All.Select((meadow, i) => Parcel.Of(GetABPath.GetPathByID(i + 1), root => Build(root, meadow, i + 1)));

    private static void Build(Place root, (string Name, string Hint, string[] Rows) meadow, int number)
    {
        var season = Seasons[number < 5 ? 0 : number < 8 ? 1 : 2];
        var rows = meadow.Rows;
        root.Group(NameModel.MainCamera).At(0, 20, -14).Turned(0, 55)
            .With<Camera>(camera => (camera.IsFlat, camera.HalfHeight) = (true, 7.5f)).With<SoundListener>().With<AreaSizeManager>();
        root.Ground(season.Ground).With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            (air.ToSun, air.ShadowDistance, air.ShadowSoftness, air.Fog) = (new(-0.75f, 1, -0.15f), 42, 0.16f, FogKind.None);
        });
        Lawn(root, season, rows);
        root.Song("sneaking");
        root.Signs(rows.Sum(row => row.Count(sign => sign is 'w' or 'U' or 'V')) > 1 ? "Keep the wolves out" : "Keep the wolf out", meadow.Hint)
            .With<GameSigns>(signs => signs.Level = $"{number} · {meadow.Name}");

        var groups = new Groups(root.Group(NameModel.SheepParent), root.Group(NameModel.EnemyParent), root.Group(NameModel.HaystackParent),
            root.Group(NameModel.RaftParent), root.Group(NameModel.WoodenStakeParent));
        var landings = (from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[y].Length) where rows[y][x] == 'R' select At(rows, x, y))
            .ToList();
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++) Put(root, groups, rows[y][x], At(rows, x, y), landings);

        var stake = root.Group("Stake").With<Obstacle>().Hidden();
        stake.Object.Tag = TagModel.TagWoodenStake;
        stake.Put("toys/stake").Turned(180);
        var refusal = root.Flat("skin/icon/cross", 30).Turned(0, 55).Sized(1.6f).Named("Refusal").Hidden();
        refusal.Object.Get<SpriteRenderer>()!.Color = Color.Rgb(0xE8473F);
        root.Group("Control").With<SoundSource>(voice => (voice.Sound, voice.PlaysWhenEnabled) = (root.SoundOf("stake"), false)).With<PlayerControl>(control =>
            (control.pfWoodenStake, control.StakeParent, control.refusal) =
                (stake.Object, groups.Stakes.Object.Transform, refusal.Object.Get<SpriteRenderer>()!));

        root.Picture("skin/pill/dark", 290, 114, 140, 46);
        root.Picture("portraits/stake", 298, 112, 50, 50);
        var count = root.Sign("X40", 350, 117, 72, 30).Named(NameModel.TxtStakeCount);
        var play = root.Room(NameModel.BtnGameRun, 606, 1130, 88, 88).With<TouchArea>();
        play.Picture("skin/round-sign/plum", 0, 0, 88, 88);
        play.Picture("skin/icon/play", 22, 18, 46, 46);
        var display = root.Group("Display").Part<TempUIManager>(made => (made.StakeCount, made.BtnGamePlay) = (count.Object.Get<Text>()!, play.Object));
        play.With<Button>(button => button.Clicked.Bound.Add(display, "Run"));

        var (low, high) = (At(rows, 0, rows.Length - 1) - new Vector2(Sign / 2), At(rows, 9, 0) + new Vector2(Sign / 2));
        root.Group("LocalBuilder").With<LocalMeshBuilder>(meadow => (meadow.Low, meadow.High) = (low, high));
        root.With<TempGameManager>(game => (game.SheepParent, game.Enemy, game.Rafts) =
            (groups.Sheep.Object.Transform, groups.Wolves.Object.Transform, groups.Rafts.Object.Transform));
        Teach(root, number, rows);
    }

    /// <summary>Shows how it goes, and what is new.</summary>
    private static void Teach(Place root, int number, string[] rows)
    {
        switch (number)
        {
            case 1:
                var (drag, press) = (root.Picture("skin/hint/point", 330, 700, 130, 130), root.Picture("skin/hint/point", 560, 1040, 110, 110).Hidden());
                root.Group("Lesson").With<TeachLevel01>(lesson => (lesson.DragHand, lesson.PressHand) = (drag.Object, press.Object));
                var fence = root.Group("Fence").With<TeachPointDirection>();
                foreach (var (x, z) in new[] { (-1, 6), (0, 7), (1, 7), (2, 6) })
                    fence.Flat("skin/hint/dot", 20).At(x * Grid, 0.3f, z * Grid).Turned(0, 55).Sized(2);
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

        void Point<T>(char sign) where T : TeachSign
        {
            int[] all = [.. Enumerable.Range(0, rows.Length).Where(row => rows[row].Contains(sign))];
            var y = all[all.Length / 2];
            var at = At(rows, rows[y].IndexOf(sign), y);
            root.Flat("skin/hint/arrow", 30).At(at.X, 1.5f, at.Y).Turned(0, 55, 180).With<T>();
        }
    }

    private sealed record Groups(Place Sheep, Place Wolves, Place Hay, Place Rafts, Place Stakes);

    /// <summary>The middle of a sign. Stakes stand on whole steps of the grid.</summary>
    private static Vector2 At(string[] rows, int x, int y) => new((2 * x - 8.5f) * Grid, (rows.Length - 2 * y - 0.5f) * Grid);

    private static void Put(Place root, Groups groups, char sign, Vector2 at, List<Vector2> landings)
    {
        switch (sign)
        {
            case 's' or 'v' or 'u':
                var isLamb = groups.Sheep.Object.Transform.ChildCount % 2 == 1;
                Animal(groups.Sheep, isLamb ? "fine lamb" : "fine sheep", at, isLamb ? 1.5f : 1.35f)
                    .With<Sheep>(sheep => Fill(sheep, sign != 's', sign == 'u'));
                break;
            case 'w' or 'V' or 'U':
                Animal(groups.Wolves, Coats[groups.Wolves.Object.Transform.ChildCount % Coats.Length], at, 1.25f)
                    .With<Enemy>(wolf => Fill(wolf, sign != 'w', sign == 'U'));
                break;
            case 'h':
                Block(groups.Hay.Group("Hay"), at, Sign, false).Put("close/fine haystack").Turned(180).Sized(1.05f);
                break;
            case '#':
                Block(root.Group("Hedge"), at, Sign, true).Put("toys/hedge").Turned(180).Sized(0.42f);
                break;
            case '~':
                Block(root.Group("Water"), at, Sign, true);
                break;
            case '=':
                Block(root.Group("Road"), at, Sign, false);
                break;
            case 'o':
                var pit = Block(root.Group("Pit"), at, Sign, false).With<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(0.5f, 1, 0.5f), true));
                var (hole, crack) = (pit.Put("toys/open pit").Turned(180).Sized(0.5f).Hidden(), pit.Put("toys/covered pit").Turned(180).Sized(0.5f));
                pit.Object.Tag = TagModel.TagTrap;
                pit.With<TrapCrack>(trap => (trap.TrapHole, trap.Crack) = (hole.Object, crack.Object));
                break;
            case 'r':
                var raft = Block(groups.Rafts.Group("Raft"), at, Sign, false);
                raft.Object.Tag = TagModel.TagRaft;
                raft.Put("toys/raft").Turned(262).Sized(0.62f);
                // The nearest shore beyond the water.
                var goal = landings.Where(place => place.Y > at.Y).MinBy(place => Vector2.Distance(place, at));
                var end = root.Group("RaftEnd").At(goal.X, 0, goal.Y);
                raft.With<Raft>(made => made.RaftEnd = end.Object.Transform);
                break;
        }
    }

    private static void Fill(Character one, bool takesRaft, bool takesTwo) =>
        (one.goRaftFirst, one.goRaftTwice, one.Sprite) = (takesRaft, takesTwo, one.Transform.Find(NameModel.CharacterSprite)!);

    private static Place Block(Place thing, Vector2 at, float size, bool stopsWalkers) =>
        thing.At(at.X, 0, at.Y).With<Obstacle>(made => (made.Size, made.StopsWalkers) = (new(size, size), stopsWalkers));

    /// <summary>Heads are tipped back, or nobody has a face from above.</summary>
    private static Place Animal(Place group, string toy, Vector2 at, float size)
    {
        var animal = group.Group(toy).At(at.X, 0, at.Y).With<Obstacle>(room => (room.Size, room.StopsWalkers) = (new(Sign, Sign), false));
        animal.Object.Tag = toy.EndsWith("wolf") ? TagModel.TagEnemy : TagModel.TagSheep;
        animal.With<WalkAgent>(agent => (agent.Speed, agent.Radius) = (PreDataModel.WolfAgentSpeed, 0.3f));
        animal.With<SphereCollider>(body => (body.Radius, body.IsTrigger) = (0.2f, true));
        var sprite = animal.Group(NameModel.CharacterSprite).Turned(180 - at.X * 5);
        var figure = sprite.Put($"close/{toy}").Turned(0, BodyTip).Sized(size);
        figure.Object.Transform.Find("figure")!.Find("head")!.LocalEuler = new(HeadTip, 0, 0);
        return animal;
    }

    /// <summary>Patches of clover, what grows at the edges, roads and water as the signs say.</summary>
    private static void Lawn(Place root, (string Ground, int Bright, int Dark, string[] Trees) season, string[] rows)
    {
        var lawn = new Paving();
        (float X, float Z)[] path =
            [.. Enumerable.Range(0, 40).Select(i => (0.4f + 0.4f * MathF.Sin(i * 0.3f + rows.Length) * MathF.Abs(i - 21) / 12, i * 0.6f - 12))];
        foreach (var (x, z, size,
            isBright) in new[] { (-2.6f, -5, 3f, true), (3, -6.6f, 2.4f, true), (2.2f, 5, 2.8f, false), (-3.4f, 5.4f, 2.2f, false),
            (0.4f, -9.4f, 2.4f, false) })
            lawn.Fan(0.006f, Color.Rgb(isBright ? season.Bright : season.Dark), [.. Enumerable.Range(0, 40).Select(i => Blob(x, z, size, i * -MathF.PI / 20))]);

        if (!Array.Exists(rows, row => row.Contains('=') && !row.Contains('~')))
            lawn.Band(1.3f, 0.008f, Color.Rgb(season.Bright), path).Band(1.05f, 0.012f, Color.Rgb(0xE0CB93), path);
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                var at = At(rows, x, y);
                var (left, right) = (at.X - Sign / 2, at.X + Sign / 2);
                // Rivers and roads go on beyond the meadow.
                if (x == 0) left -= 2;
                if (x == rows[y].Length - 1) right += 2;
                if (rows[y][x] == '=' && !IsBridge(rows, x, y)) lawn.Area(left, at.Y - Sign / 2, right, at.Y + Sign / 2, 0.012f, Color.Rgb(0xDCC89A));
            }

        for (var y = 0; y < rows.Length; y++)
        {
            if (!rows[y].Contains('~') || y > 0 && rows[y - 1].Contains('~')) continue;
            var last = y;
            while (last + 1 < rows.Length && rows[last + 1].Contains('~')) last++;
            River(lawn, (At(rows, 0, y).Y + At(rows, 0, last).Y) / 2, (last - y + 1) * Sign);
        }

        var ground = root.Group("Lawn");
        ground.Object.Tag = TagModel.TagGround;
        lawn.On(ground);
        if (Bridge(rows) is { } bridge) root.Put("toys/drop bridge").At(bridge.X, 0.06f, bridge.Y).Object.Transform.LocalScale = new(0.52f, 1, 0.62f);
        foreach (var (kind, x, z, size) in new[]
        {
            (0, -4.2f, 8.4f, 1.3f), (0, 4.3f, 7.1f, 1.2f), (1, -1.9f, 9.2f, 1.3f), (1, 0.6f, 9.4f, 1.4f), (1, 2.4f, 8.9f, 1.2f), (0, -4.5f, -8.8f, 1.2f),
            (0, 4.6f, -8.6f, 1.1f),
        })
            root.Put($"toys/{season.Trees[kind]}").At(x, 0, z).Turned(180).Sized(size);
        var dice = new Dice(5);
        for (var i = 0; i < 26; i++)
        {
            var (x, z) = (dice.Range(-4.2f, 4.2f), dice.Range(-7.6f, 7.6f));
            if (MathF.Abs(z) < rows.Length * Grid + 0.3f) continue;
            root.Put($"toys/{(i % 3 == 0 ? season.Trees[2] : i % 3 == 1 ? "daisy" : "grass")}").At(x, 0, z).Turned(180).Sized(i % 3 == 2 ? 0.4f : 0.5f);
        }

        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                if (rows[y][x] != '.' || !dice.Chance(0.16f)) continue;
                var at = At(rows, x, y) + new Vector2(dice.Range(-0.3f, 0.3f), dice.Range(-0.3f, 0.3f));
                root.Put($"toys/{(dice.Chance(0.5f) ? "grass" : season.Trees[2])}").At(at.X, 0, at.Y).Turned(180).Sized(0.32f);
            }

        static (float X, float Z) Blob(float x, float z, float size, float turn) =>
            (x + size * (1 + 0.12f * MathF.Sin(3 * turn)) * MathF.Cos(turn), z + size * 0.8f * (1 + 0.1f * MathF.Cos(2 * turn)) * MathF.Sin(turn));
    }

    private static void River(Paving lawn, float middle, float width)
    {
        (float X, float Z)[] Way(float aside) => [.. Enumerable.Range(0, 41).Select(i => (i * 0.5f - 10, middle + 0.1f * MathF.Sin(i * 0.5f) + aside))];
        lawn.Band(width + 0.34f, 0.02f, Color.Rgb(0xDCC78C), Way(0)).Band(width + 0.1f, 0.03f, Color.Rgb(0x9FDDE2), Way(0))
            .Band(width - 0.08f, 0.04f, Color.Rgb(0x4FBBD6), Way(0));
        for (var line = -width / 2 + 0.25f; line < width / 2; line += 0.45f) lawn.Band(0.05f, 0.05f, Color.Rgb(0x9FE3EE), Way(line));
    }

    /// <summary>A road between waters.</summary>
    private static bool IsBridge(string[] rows, int x, int y) => rows[y][x] == '=' && rows[y].Contains('~');

    private static Vector2? Bridge(string[] rows)
    {
        Vector2[] planks = [.. from y in Enumerable.Range(0, rows.Length) from x in Enumerable.Range(0, rows[y].Length) where IsBridge(rows, x, y)
            select At(rows, x, y)];
        return planks.Length == 0 ? null : planks.Aggregate(Vector2.Zero, (sum, plank) => sum + plank) / planks.Length;
    }
}
