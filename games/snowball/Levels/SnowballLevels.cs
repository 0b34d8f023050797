using ZizuVere;

namespace Content.SnowballGame;

/// <summary>Snow fields with brooks, slopes and lava between them, and a flag at the end.</summary>
public static class SnowballLevels
{
    private const float Start = -7, FirstField = 10.4f, FieldDepth = 8, LastField = 6, Bank = 0.4f, Rise = 0.3f, FieldWidth = 4.5f, BlockLength = 1.1f;

    private static readonly Color Water = Color.Rgb(0x5CC7E6), Deep = Color.Rgb(0x3FA9D6), Lava = Color.Rgb(0xFF8A3C), Fire = Color.Rgb(0xFFC54D);

    private static readonly (PlayerColor Color, string Toy)[] Rollers =
        [(PlayerColor.blue, "blue roller"), (PlayerColor.red, "cherry roller"), (PlayerColor.green, "pine roller"), (PlayerColor.purple, "violet roller")];

    /// <param name="Gaps">
    /// What lies between two fields: S stairs, A slope, P pole, W floes or L lava, and how long it is. Besides, or alone: bus, lift, slide, play.
    /// </param>
    /// <param name="Pace">How fast the others roll and run, against what the player can.</param>
    private sealed record Plan(string Name, string Hint, int Rivals, float Pace, params string[] Gaps)
    {
        public float FirstWidth { get; init; } = FieldWidth;

        /// <summary>Snow that the others have when it begins.</summary>
        public float Ahead { get; init; }
    }

    private static readonly Plan[] Plans =
    [
        new("Over the brook", "Roll snow, build your way", 1, 0.62f, "S5.4"),
        new("Slippery", "Empty on a slope: back you slide", 2, 0.72f, "A6", "S4"),
        new("Narrow field", "The bigger ball wins", 3, 0.78f, "S5", "S4") { FirstWidth = 3.2f },
        new("Two loads", "Half a way stays built", 2, 0.85f, "A11"),
        new("One bus", "First come, first served", 2, 0.88f, "W4", "S9 bus"),
        new("Hot feet", "Ride your ball", 2, 0.9f, "L6", "S5") { FirstWidth = 3.4f },
        new("The lift", "Wait, or build?", 3, 0.92f, "A6 lift", "S5"),
        new("Long pole", "Carry it past the crowd", 3, 0.94f, "P6.5", "W5") { Ahead = 3 },
        new("Slide park", "Down is faster", 3, 0.97f, "S6", "A6", "S8 slide play"),
        new("To the summit", "All of it", 3, 1, "S5", "A9", "L5 lift", "P6"),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        new(GetABPath_CSV.GetCSVPath(), _ => [new TextAsset(Table())]),
        .. Plans.Select((plan, i) => Parcel.Of(GetLevelPath.GetPathByID(i + 1), root => Build(root, plan, i + 1))),
    ];

    private static string Table() => string.Join('\n',
    [
        "Level,PlayerMaxCollectNeedTime,RedEnemyMaxCollectNeedTime,GreenEnemyMaxCollectNeedTime,PurpleEnemyMaxCollectNeedTime,PlayerMoveSpeed,RedEnemyMoveSpeed,GreenEnemyMoveSpeed,PurpleEnemyMoveSpeed,AllCharacterSnowBallRotateSpeed",
        .. Plans.Select((plan, i) =>
        FormattableString.Invariant($"{i + 1},6,{8 / plan.Pace},{8.8f / plan.Pace},{9.6f / plan.Pace},4.2,{4.1f * plan.Pace},{4 * plan.Pace},{3.9f * plan.Pace},90")), "",
    ]);

    private static void Build(Place root, Plan plan, int number)
    {
        var ground = root.Ground(number < 5 ? "peaks" : "snow road")
            .With<SceneLight>(light => (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (44, 0.07f));
        root.Signs("First to the flag", plan.Hint).With<GameSigns>(signs => signs.Level = $"{number} · {plan.Name}");
        root.Song("winter");
        var game = root.Part<GameManagerZizuVere>(made => made.levelID = number);
        var racers = Rollers[..(plan.Rivals + 1)];

        var (z, height) = (Start, Bank);
        z = Field(root, game, z, FirstField, height, plan.FirstWidth);
        foreach (var gap in plan.Gaps)
        {
            (z, height) = Gap(root, game, gap.Split(' '), z, height, racers);
            z = Field(root, game, z, gap == plan.Gaps[^1] ? LastField : FieldDepth, height, FieldWidth);
        }

        game.Finish = z - LastField + 2.6f;
        // Its mountains stand behind the flag.
        ground.At(0, 0, game.Finish - 12);
        root.Toy("flag").At(0, height, game.Finish + 0.6f).Turned(180).Sized(1.3f).With<EndTriggerGameOver>();
        root.Toy("igloo").At(3.2f, height, game.Finish + 1.6f).Turned(200).Sized(1.2f);
        root.Toy("snowman").At(-3, height, game.Finish + 0.8f).Turned(170).Sized(1.3f);
        var dice = new Dice((ulong)number);
        for (var at = Start; at < z + 12; at += 2.6f)
            foreach (var side in new[] { -1, 1 })
                root.Toy("pine").At(side * dice.Range(6.4f, 9.5f), 0, at + dice.Range(-1f, 1)).Sized(dice.Range(1.2f, 1.9f));

        Racer(root, racers[0], new(0, Start + 4.4f), true, 0);
        foreach (var (i, rival) in racers[1..].Index())
            Racer(root, rival, new((i - (plan.Rivals - 1) / 2f) * 2.4f + (plan.Rivals == 1 ? -1.5f : 0), Start + 7.8f), false, plan.Ahead);

        var player = root.Object.GetBelow<PlayerControl>(inactive: true)!;
        var (hand, middle) = (root.Picture("skin/hint/point", 610, 900, 90, 90), root.Room("RotatePoint", 570, 900, 90, 90));
        root.Group("Start").With<UIManager>(start => (start.HandUI, start.RotatePoint) = (hand.Object.Transform, middle.Object.Transform));
        if (number == 1)
        {
            var way = game.course[1].Ways[0].Transform.Position;
            var arrow = root.Flat("skin/hint/arrow", 30).At(way.X, Bank + 1.4f, way.Z + 0.4f).Turned(0, 29, 180);
            root.Group("Guide").With<NewPlayerGuild>(guide => (guide.jianTou, guide.player) = (arrow.Object.Transform, player.Transform));
        }

        root.Camera(9 + Bank, Start + 4.4f - 10.4f, 29).With<Camera>(camera => camera.FieldOfView = 40)
            .With<TrailingCamera>(camera => (camera.Target, camera.Lag, camera.Follows) = (player.Transform, 0.2f, new(0.55f, 1, 1)));
    }

    private static float Field(Place root, GameManagerZizuVere game, float from, float depth, float height, float halfWidth)
    {
        root.Group("Field").With<Stretch>(field => (field.From, field.To, field.Low, field.High, field.HalfWidth) =
            (from, from + depth, height, height, halfWidth - 0.5f));
        game.course.Add(root.Object.GetAllBelow<Stretch>(inactive: true)[^1]);
        var high = height + 0.6f;
        root.Sculpt("Snow", snow => snow.Box(halfWidth * 2 + 0.6f, high, depth + 0.5f, 0.22f).Cloth(0xCBD9F0), 1).At(0, height - high / 2, from + depth / 2);
        return from + depth;
    }

    private static (float Z, float Height) Gap(Place root, GameManagerZizuVere game, string[] words, float from, float height,
        (PlayerColor Color, string Toy)[] racers)
    {
        var (kind, length) = (words[0][0], float.Parse(words[0][1..]));
        var to = from + length;
        var top = kind == 'A' ? height + length * Rise : height;
        var stretch = root.Group("Gap").Part<Stretch>(made => (made.From, made.To, made.Low, made.High) = (from, to, height, top));
        game.course.Add(stretch);
        var (bright, deep) = kind == 'L' ? (Lava, Fire) : (Water, Deep);
        new Paving().Area(-40, from - 0.2f, 40, to + 0.2f, 0.03f, bright).Area(-40, from + length * 0.3f, 40, to - length * 0.25f, 0.04f, deep)
            .On(root.Group("River"));

        for (var i = 0; i < racers.Length; i++)
        {
            var x = (i - (racers.Length - 1) / 2f) * (racers.Length == 2 ? 2.8f : 2.3f);
            stretch.Ways.Add(Way(root, kind, racers[i].Color, x, from, length, height, top));
        }

        foreach (var ride in words[1..]) stretch.Rides.Add(Ride(root, ride, from, to, height, top));
        return (to, top);
    }

    private static GiveItem Way(Place root, char kind, PlayerColor color, float x, float from, float length, float low, float high)
    {
        var way = root.Group("Way").At(x, 0, from);
        var count = Math.Max(2, (int)MathF.Round(length / BlockLength));
        var slope = -MathF.Atan2(high - low, length) * 180 / MathF.PI;
        var blocks = new List<Transform>();
        for (var i = 0; i < count; i++)
        {
            var share = (i + 0.5f) / count;
            var block = way.Put("toys/snow step").At(0, low - 0.06f + (high - low) * share, share * length).Turned(0, slope);
            var width = kind == 'P' ? 0.42f : kind == 'W' ? 0.82f : 0.95f;
            block.Object.Transform.LocalScale = new(width, 1, length / count * (kind == 'W' ? 0.82f : 0.95f) / MathF.Cos(slope * MathF.PI / 180));
            GiveItem.Fade(block.Object, color);
            blocks.Add(block.Object.Transform);
        }

        return kind switch
        {
            'A' => Add<ShangPoGiveItem>(),
            'P' => Add<GangGanGiveItem>(),
            'W' => Add<WaterGiveItem>(),
            'L' => Add<YanJiang>(),
            _ => Add<LouTi>(),
        };

        GiveItem Add<T>() where T : GiveItem => way.Part<T>(item => (item.itemColor, item.thisItemLenth, item.louTis) = (color, length, blocks));
    }

    private static JiGuan Ride(Place root, string kind, float from, float to, float low, float high)
    {
        var x = kind == "play" ? 3.6f : -3.7f;
        var (start, end) = (new Vector3(x, low, from - 0.9f), new Vector3(x, high, to + 1.2f));
        var place = root.Group("Ride");
        var plane = kind switch
        {
            "bus" => place.Put("toys/bus").At(x, low, from - 0.4f).Turned(0).Sized(0.5f),
            "lift" => place.Put("toys/elevator").At(x, low - 0.1f, from - 0.9f).Turned(180).Sized(0.6f),
            _ => null,
        };
        if (plane == null)
            place.Sculpt("Slide", slide =>
            {
                slide.Box(1.3f, 0.14f, to - from + 2.6f, 0.06f).Plastic(kind == "play" ? 0xFFC33D : 0x6FD8FF);
                slide.Box(0.14f, 0.4f, to - from + 2.6f, 0.06f).At(0.62f, 0.16f).Plastic(0xE8473F).Mirrored();
            }, 1).At(x, (low + high) / 2 + 0.02f, (from + to) / 2 + 0.1f);
        var points = new List<Vector3> { start, Vector3.Lerp(start, end, 0.5f) + new Vector3(0, kind == "lift" ? 1.4f : 0.35f, 0), end };
        var (moves, seconds) = (plane?.Object.Transform, kind switch { "lift" => 5f, "bus" => 2.6f, _ => 1.5f });
        return kind switch { "bus" => Add<CarJiGuan>(), "lift" => Add<DianTi>(), "slide" => Add<HuaDaoJiGuan>(), _ => Add<HuaTiJiGuan>() };

        JiGuan Add<T>() where T : JiGuan => place.Part<T>(ride => (ride.pathPoints, ride.Plane, ride.doTime) = (points, moves, seconds));
    }

    private static void Racer(Place root, (PlayerColor Color, string Toy) who, Vector2 at, bool isPlayer, float ahead)
    {
        var racer = root.Group(isPlayer ? "Player" : "Rival").At(at.X, Bank, at.Y);
        var figure = racer.Group("Figure").Turned(isPlayer ? 165 : 15 * at.X);
        figure.Put("close/" + who.Toy).Sized(isPlayer ? 1.2f : 1.05f).With<BlobShadow>(spot => spot.Radius = 0.6f)
            .Knows(isPlayer ? "wave" : "push", "idle", "push", "flee", "cheer", "sad");
        var ball = racer.Put("toys/rolled snowball").At(0.8f, 0.5f, 0.3f).With<BlobShadow>(spot => spot.Radius = 0.5f);
        if (isPlayer) racer.With<PlayerControl>(Fill).Sound("snow roll loop").With<Hum>(hum => hum.FullSpeed = 3.8f);
        else racer.With<EnemyControl>(Fill);

        void Fill(Racer made) => (made.color, made.playerRotate, made.snowball, made.CollectNum) =
            (who.Color, figure.Object.Transform, ball.Object.Transform, 2 + ahead);
    }
}
