using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Opens the game in which one eats to grow.</summary>
public sealed class EatFishEnter : FishEnter<EatFishEnter>
{
    protected override int First => 33;

    protected override string Part => "eatfish";
}

/// <summary>How a kind of fish is at one of its sizes.</summary>
/// <param name="groupid">The kind.</param>
/// <param name="id">Higher from size to size.</param>
/// <param name="grade">The number a fish of this kind begins with.</param>
/// <param name="nextgrade">With that number it grows; below 1 for the last size.</param>
/// <param name="scale">In hundredths.</param>
/// <param name="speed">In hundredths of a unit a second.</param>
public sealed record sFishLevelConfig(int groupid, int id, int grade, int nextgrade, int nextid, int scale, float speed, int skeleAnimID)
{
    public static readonly sFishLevelConfig None = new(0, 0, 0, 0, 0, 0, 0, 0);
}

/// <param name="levelIndex">1 for the first level.</param>
/// <param name="MG">All numbers are shown so many times as large.</param>
public readonly record struct sEatFishLevelConfig(int index, int levelIndex, int MG);

public sealed class EatFishConfigMgr : ConfigMgr
{
    public QuibReferObject EatFishCfgTextRefer = new();
    [NotStored] public sFishLevelConfig[] EatFishConfigs = [];

    /// <summary>Templates of all that a level can spawn.</summary>
    public List<CEatFishFish> FishList = [];

    public QuibReferObject EatFishLevelCfgTextRefer = new();
    [NotStored] public sEatFishLevelConfig[] EatFishLevelConfigs = [];

    public override void InitAllCustomCsv()
    {
        EatFishConfigs = Read(EatFishCfgTextRefer, row =>
            new sFishLevelConfig(Whole(row[0]), Whole(row[1]), Whole(row[2]), Whole(row[3]), Whole(row[4]), Whole(row[5]), Whole(row[6]), Whole(row[7])));
        EatFishLevelConfigs = Read(EatFishLevelCfgTextRefer, row => new sEatFishLevelConfig(Whole(row[0]), Whole(row[1]), Whole(row[2])));
    }

    public sEatFishLevelConfig GetLevelConfigByLevelID(int levelID) => EatFishLevelConfigs.FirstOrDefault(row => row.levelIndex == levelID);

    protected override void OnStart() => InitAllCustomCsv();
}
