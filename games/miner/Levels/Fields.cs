using ZaviZaror;

namespace Content.MinerGame;

/// <summary>
/// What lies where. Levels up to 12 are written by hand: three rows of three cells with D diamond; g G Q gold; s S R stone; b B C bones, from small
/// to big; T dynamite. Later ones come from the generator, chosen so that whoever grabs the nearest loses.
/// </summary>
public static class Fields
{
    private const string Letters = "DgGQsSRbBCT";
    private const int FirstMade = 13;

    /// <summary>So many degrees wide is what one can hit.</summary>
    private const float LeastRoom = 3;

    /// <summary>From the second level on, with the throws that one has.</summary>
    private static readonly (string Name, string Cells, int Hooks, int[] Squirrels)[] Written =
    [
        ("All that glitters", "g . g / . G . / s Q s", 5, []), ("Pebbles first?", "g s g / b G b / Q s G", 5, []),
        ("In the way", "g S g / Q R b / s D Q", 5, []), ("Between two rocks", "R . R / g D g / Q s Q", 4, []),
        ("Bones of a giant", "b C b / G B G / S D R", 4, []), ("Hands off", "g s g / D T D / Q b G", 3, []),
        ("Let it burn", "R T S / R G S / R D S", 3, []),
        ("Somebody lives here", "g b g / . G . / Q s D", 4, [OreKind.Squirrel, OreKind.Squirrel]),
        ("Only one way down", "g C g / R g S / D S R", 4, []), ("Three floors", "G s b / C g S / S D R", 4, []),
        ("The last fuse", "S s T / R Q R / R D D", 4, []),
    ];

    /// <summary>What those of the generator grow from.</summary>
    private static readonly ulong[] Seeds = [13, 17, 28, 27, 100, 161, 183, 99, 346, 139, 229, 347, 305, 331, 893, 433, 469, 1723, 482, 680];

    public static int Count => Written.Length + 1 + Seeds.Length;

    /// <summary>All weigh the same in the usual table; here the large ones take their time.</summary>
    public static OreConfig Ores { get; } = Weigh(Morvane.Utility.Serialization.Deserialize_Json_ContentOnly<OreConfig>(OreConfig.GenerateOreConfig())!,
        0.2f, 0.5f, 1.2f, 3, 0.8f, 2, 4, 0.5f, 1, 1.4f, 0.5f, 0.6f, 0.6f);

    public static SummaryLevelConfig Summary { get; } =
        Morvane.Utility.Serialization.Deserialize_Json_ContentOnly<SummaryLevelConfig>(SummaryLevelConfig.GenerateSummaryConfig())!;

    /// <param name="level">From 2 on.</param>
    public static LevelConfig Of(int level) => level < FirstMade ? Write(level) : Make(level, Seeds[level - FirstMade])!;

    /// <summary>A generated field, if it is a good one.</summary>
    public static LevelConfig? Make(int level, ulong seed)
    {
        var made = LevelCreater.CreateConfigByLevel(level, new(seed), Ores, Summary);
        // The hook needs room where it hangs.
        foreach (var ore in made.OreDataBases)
        {
            ore.X = Math.Clamp(ore.X, -Widest(ore), Widest(ore));
            MakeRoom(ore);
            BringIntoReach(ore);
        }

        if (Overlap(made)) return null;
        made.HookCount = Math.Max(4, made.OreDataBases.Length / 3 + 1);
        made.Squirrels = level == 26 ? [OreKind.Squirrel_Diamond, OreKind.Squirrel] : null;
        var mine = Prospect(made);
        var asked = Target(made);
        made.Least = mine.Least(asked, made.HookCount);
        return made.Least >= made.HookCount - 1 && mine.Earn(made.HookCount, (_, distance) => -distance) < asked ? made : null;
    }

    public static Prospector Prospect(LevelConfig level) =>
        new([.. level.OreDataBases.Select(ore => new Find(ore.Type, new(ore.X, ore.Y), 100 * Ores.Of(ore.Type).Radius, Ores.Of(ore.Type).Value))]);

    public static int Target(LevelConfig level) => level.OreDataBases.Sum(ore => Ores.Of(ore.Type).Value) / 2;

    private static LevelConfig Write(int number)
    {
        var (name, cells, hooks, squirrels) = Written[number - 2];
        var found = new List<OreDataBase>();
        var dice = new Engine.Dice(11);
        foreach (var (place, letter) in cells.Replace(" ", "").Replace("/", "").Index())
        {
            var x = dice.Range(-1f, 1);
            var y = dice.Range(-1f, 1);
            if (letter == '.') continue;
            var ore = Ores.Of(Letters.IndexOf(letter) + 1);
            var sway = (1.8f - ore.Radius) * 22;
            var made = new OreDataBase(ore.OreName, ore.Type, 0, (1 - place / 3) * LevelCreater.unit + y * sway);
            made.X = Math.Clamp((place % 3 - 1) * LevelCreater.unit + x * sway, -Widest(made), Widest(made));
            MakeRoom(made);
            found.Add(made);
        }

        var level = new LevelConfig { Name = name, OreDataBases = [.. found], HookCount = hooks, Squirrels = squirrels };
        level.Least = Prospect(level).Least(Target(level), hooks);
        return level;
    }

    /// <summary>Where nothing is cut off at the side.</summary>
    private static float Widest(OreDataBase ore) => 528 - Ores.Of(ore.Type).Radius * 117;

    /// <summary>Moves away what the resting hook would touch.</summary>
    private static void MakeRoom(OreDataBase ore)
    {
        const float air = 12;
        var way = new Vector2(ore.X, ore.Y) - Prospector.Pulley;
        var least = Prospector.Start + HookMono.Radius + air + 100 * Ores.Of(ore.Type).Radius;
        if (way.Length() < least) ore.Y = Prospector.Pulley.Y - MathF.Sqrt(least * least - ore.X * ore.X);
    }

    /// <summary>In the upper corners lies what the hook never points at.</summary>
    private static void BringIntoReach(OreDataBase ore)
    {
        while (Prospect(new() { OreDataBases = [ore] }).Chances(1) is not [{ Room: >= LeastRoom }]) ore.Y -= 10;
    }

    private static bool Overlap(LevelConfig level) => level.OreDataBases.Index().Any(one => level.OreDataBases.Skip(one.Index + 1).Any(other =>
        Vector2.Distance(new(one.Item.X, one.Item.Y), new(other.X, other.Y)) < 100 * (Ores.Of(one.Item.Type).Radius + Ores.Of(other.Type).Radius) + 20));

    private static OreConfig Weigh(OreConfig ores, params float[] masses)
    {
        foreach (var (kind, mass) in masses.Index()) ores.OreDatas[kind].Mass = mass;
        return ores;
    }
}
