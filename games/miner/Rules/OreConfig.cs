using static Morvane.Utility.Serialization;

namespace ZaviZaror;

/// <summary>What lies in a level, as its file tells.</summary>
public sealed class OreDataBase
{
    public string OreName = "";

    /// <summary>From 1 on; see <see cref="OreKind"/>.</summary>
    public int Type;

    /// <summary>From the middle of the mine.</summary>
    public float X, Y;

    public OreDataBase() { }

    public OreDataBase(string oreName, int type, float x, float y) => (OreName, Type, X, Y) = (oreName, type, x, y);

    public OreDataBase Clone() => (OreDataBase)MemberwiseClone();
}

/// <summary>Something that a hook can catch.</summary>
public sealed class OreData
{
    public string OreName = "";
    public int Type;
    public int Value;

    /// <summary>In hundreds of units.</summary>
    public float Radius;

    /// <summary>The hook comes back so many times more slowly, and once more.</summary>
    public float Mass;

    public float X, Y;

    public OreData() { }

    public OreData(int type, string oreName, int value, float radius, float mass) => (Type, OreName, Value, Radius, Mass) =
        (type, oreName, value, radius, mass);

    /// <summary>What it is worth and weighs stands in the table.</summary>
    public OreData(OreDataBase found)
    {
        var row = GI.Data.OreConfig.Of(found.Type);
        Type = found.Type;
        OreName = found.OreName;
        Value = row.Value;
        Radius = row.Radius;
        Mass = row.Mass;
    }

    public OreData Clone() => (OreData)MemberwiseClone();
}

/// <summary>The kinds by their numbers.</summary>
public static class OreKind
{
    public const int Diamond = 1, SmallGold = 2, MidGold = 3, BigGold = 4, SmallStone = 5, MidStone = 6, BigStone = 7, SmallBone = 8, MidBone = 9,
        LargeBone = 10,
        TNT = 11, Squirrel = 12, Squirrel_Diamond = 13;
}

/// <summary>What each kind is worth, and how large and heavy it is.</summary>
public sealed class OreConfig
{
    public const string OreConfig_path = "divivezeri/zavizaror/config/oreconfig.json";

    /// <summary>In the order of the kinds.</summary>
    public List<OreData> OreDatas = [];

    public static bool HasLoaded => GI.Data.OreConfig.OreDatas.Count > 0;

    public static void LoadOreConfig() => ConfigFile.Load<OreConfig>(OreConfig_path, read => GI.Data.OreConfig = read);

    /// <summary>The usual table: everything weighs the same.</summary>
    public static string GenerateOreConfig() => Serialize_Json_ContentOnly(new OreConfig
    {
        OreDatas =
        [
            new(1, "Diamond", 450, 0.5f, 1), new(2, "SmallGold", 100, 0.5f, 1), new(3, "MidGold", 200, 0.8f, 1), new(4, "BigGold", 300, 1.5f, 1),
            new(5, "SmallStone", 10, 0.5f, 1), new(6, "MidStone", 20, 0.8f, 1), new(7, "BigStone", 30, 1.5f, 1),
            new(8, "SmallBone", 12, 0.5f, 1), new(9, "MidBone", 24, 0.8f, 1), new(10, "LargeBone", 36, 0.7f, 1),
            new(11, "TNT", 0, 1, 1), new(12, "Squirrel", 0, 1, 1), new(13, "Squirrel_Diamond", 600, 1, 1),
        ],
    });

    public OreData Of(int type) => OreDatas[type - 1];
}

/// <summary>How many things a new level gets: each number with its weight.</summary>
public sealed class OreCountConfig
{
    public int[] OreCount = [];
    public int[] OreCountWeight = [];
}

/// <summary>How often a kind is chosen for a new level.</summary>
public sealed class OreWeight
{
    public string OreName = "";
    public int Weight;

    /// <summary>1 or 2 allow one piece, more allow one less; all else sets no limit.</summary>
    public int MaxLimit;

    public OreWeight() { }

    public OreWeight(string oreName, int weight, int maxLimit) => (OreName, Weight, MaxLimit) = (oreName, weight, maxLimit);
}

/// <summary>What new levels are made of.</summary>
public sealed class SummaryLevelConfig
{
    public const string SummaryConfig_path = "divivezeri/zavizaror/config/summaryconfig.json";

    private static readonly string[] Names = ["Diamond", "SmallGold", "MidGold", "BigGold", "SmallStone", "MidStone", "BigStone", "SmallBone", "MidBone",
        "LargeBone", "TNT"];

    /// <summary>For first levels, for those from 10 and for those from 21 on; each with weight and limit in the order of the kinds.</summary>
    private static readonly (int, int)[][] Usual =
    [
        [(60, -1), (90, -1), (60, -1), (30, 2), (90, -1), (60, -1), (30, -1), (60, 2), (60, 1), (60, 1), (0, 1)],
        [(60, -1), (90, -1), (60, -1), (30, 2), (90, -1), (60, -1), (30, 2), (60, 1), (60, 1), (60, 1), (27, 1)],
        [(60, -1), (90, -1), (60, -1), (30, 2), (90, -1), (60, -1), (30, 2), (60, 1), (60, 1), (60, 1), (12, 1)],
    ];

    public OreCountConfig OreCountConfigs = new();
    public List<List<OreWeight>> OreWeightConfigs = [];

    public static bool HasLoaded => GI.Data.SummaryLevelConfig.OreWeightConfigs.Count > 0;

    public static void LoadSummaryConfig() => ConfigFile.Load<SummaryLevelConfig>(SummaryConfig_path, read => GI.Data.SummaryLevelConfig = read);

    public static string GenerateSummaryConfig() => Serialize_Json_ContentOnly(new SummaryLevelConfig
    {
        OreCountConfigs = new() { OreCount = [8, 10, 11, 12, 13, 14, 15], OreCountWeight = [60, 60, 80, 100, 100, 80, 60] },
        OreWeightConfigs = [.. Usual.Select(band => band.Select((row, kind) => new OreWeight(Names[kind], row.Item1, row.Item2)).ToList())],
    });
}

public sealed class LevelConfig
{
    /// <summary>Some have none.</summary>
    public string Name = "";

    public OreDataBase[] OreDataBases = [];

    /// <summary>Throws; 0 gives four more than there are things.</summary>
    public int HookCount;

    /// <summary>How many are enough for whoever plans well.</summary>
    public int Least;

    /// <summary>Squirrels that come for sure, in place of those that come by chance.</summary>
    public int[]? Squirrels;

    public int Hooks => HookCount > 0 ? HookCount : OreDataBases.Length + 4;

    /// <summary>Whether there is all that lies in it.</summary>
    public bool IsKnown(OreConfig ores) => OreDataBases?.All(ore => ore?.Type >= 1 && ore.Type <= ores.OreDatas.Count) == true;

    public int GetTotalValue() => OreDataBases.Sum(ore => GI.Data.OreConfig.Of(ore.Type).Value);
}

internal static class ConfigFile
{
    /// <summary>Without it there is no game.</summary>
    public static void Load<T>(string path, Action<T> done) => GoldMinerEnter.Instance.resourceLoader(path, asset =>
    {
        if (Read<T>(asset) is { } read) done(read);
        else GoldMinerEnter.Instance.Close();
    });

    /// <summary>Nothing for what is no such text.</summary>
    public static T? Read<T>(EngineObject? asset)
    {
        if (asset is not TextAsset text || text == null) return default;
        try
        {
            return Deserialize_Json_ContentOnly<T>(text.Text);
        }
        catch (System.Text.Json.JsonException error)
        {
            Log.Error($"{text.Name}: {error.Message}");
            return default;
        }
    }
}
