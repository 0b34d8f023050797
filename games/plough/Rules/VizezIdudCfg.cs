using System.Globalization;
using System.Text.Json;

namespace VizezIdud;

/// <summary>The blocks of all levels, in the order in which the plough meets them.</summary>
public sealed class VizezIdudCfg
{
    public VizezIdudCfg() { }

    public VizezIdudCfg(TextAsset text)
    {
        using var document = JsonDocument.Parse(text.Text, JsonStyle.Document);
        parser(document.RootElement);
    }

    public List<List<CacheBlockData>> arCacheLevel { get; private set; } = [];

    /// <param name="jd">An array of levels of blocks: [block, barID, barCount, [x, y, z, x, y, z]].</param>
    public void parser(JsonElement jd) =>
        arCacheLevel = [.. jd.EnumerateArray().Select(static level => level.EnumerateArray().Select(static block => new CacheBlockData(block)).ToList())];

    /// <param name="level">From 0 on.</param>
    public List<CacheBlockData> getLevelCacheData(int level) => arCacheLevel[level];
}

/// <summary>A block of the road and what stands on it.</summary>
public sealed class CacheBlockData
{
    public CacheBlockData(JsonElement data)
    {
        block = data[0].Deserialize<int>(JsonStyle.Fields);
        barID = data[1].Deserialize<int>(JsonStyle.Fields);
        barCount = data[2].Deserialize<int>(JsonStyle.Fields);
        arPos = [.. data[3].EnumerateArray().Select(ReadNumber).Chunk(3).Select(static place => new Vector3(place[0], place[1], place[2]))];
        if (block is not (GameDefine.SnowBallRight or GameDefine.SnowBallLeft) && arPos.Count < barCount)
            throw new FormatException($"A block has {barCount} things, but places for {arPos.Count}.");
    }

    /// <summary>Which template "House".</summary>
    public int block { get; }

    /// <summary>1 and more for cars, 0 and less for all else.</summary>
    public int barID { get; }

    /// <summary>How many of them; for snowballs the seconds in which one grows.</summary>
    public int barCount { get; }

    /// <summary>From the middle of the block's near edge.</summary>
    public List<Vector3> arPos { get; }

    private static float ReadNumber(JsonElement number) =>
        number.ValueKind == JsonValueKind.String ? float.Parse(number.GetString()!, CultureInfo.InvariantCulture) : number.GetSingle();
}

public static class GameDefine
{
    /// <summary>Of the road.</summary>
    public const float BLOCK_WID = 12.8f, BLOCK_HALFWID = 6.4f;

    /// <summary>Length of a block.</summary>
    public const int BLOCK_SIZE = 17;

    public const int NUM_BRIDGE = 3;

    /// <summary>Blocks behind that of the plough, and before it.</summary>
    public const int VIEW_MINZ = 1, VIEW_MAXZ = 3;

    /// <summary>The blocks on which a snowball rolls, and the crossroads.</summary>
    public const int SnowBallRight = 11, SnowBallLeft = 22, Crossing = 33;

    /// <summary>How near the plough is when things begin to move.</summary>
    public const float EMIT_STICK_DISTANCE = 10, EMIT_CAR_DISTANCE = 15, EMIT_SNOWMAN_DISTANCE = 20;

    public const float EMIT_CAR_E_SPEED = 5, EMIT_CAR_N_SPEED = 8;
    public const float SNOWBALL_SPEED = 10, SNOWBALL_ROT = 180;
    public const float STICK_SCALE = 10;

    /// <summary>Dots of snow in a metre, in a row across the road, and in a block.</summary>
    public const int SNOW_PIX = 40, SNOW_PIXWID = 512, SNOW_PIXHIG = 680;

    public const string STICK_NAME = "BingZhui001", SNOW_BALL = "SnowBall", CARROT = "carrot", SNOWMAN = "SnowManTpose";
}

public enum BlockType
{
    BT_BRIDGE = 1,
    BT_HOUSE,

    /// <summary>With a snowball to the right, and to the left.</summary>
    BT_HOUSE_LCAR,
    BT_HOUSE_RCAR,

    BT_HOUSE_CROSS,
    BT_END_CROSS,

    /// <summary>The plough is there.</summary>
    BT_END_CROSS2,
}

/// <summary>Chance that is the same at each try of a level.</summary>
public sealed class FakeRound
{
    private const float Range = 233280;

    public float _seed;

    /// <summary>From 0 up to 1.</summary>
    public float rand()
    {
        _seed = (_seed * 9301 + 4927) % Range;
        return _seed / Range;
    }
}
