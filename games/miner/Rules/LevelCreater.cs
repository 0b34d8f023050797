namespace ZaviZaror;

/// <summary>Makes new levels: what the mine holds is drawn by weights, then scattered over nine cells.</summary>
public static class LevelCreater
{
    /// <summary>The side of a cell.</summary>
    public const float unit = 360;

    private const int Cells = 9, FirstMiddle = 10, FirstLate = 21, MostTries = 100_000;

    /// <summary>Two in one cell keep so far apart.</summary>
    private const float Gap = 80;

    /// <param name="dice">The same ones make the same level.</param>
    /// <param name="ores">What the kinds are like.</param>
    public static LevelConfig CreateConfigByLevel(int level, Dice dice, OreConfig ores, SummaryLevelConfig summary)
    {
        var counts = RandomOreListByWeight(SelectOreNum(summary, dice), SelectOreWeightAndLimitByLevel(level, summary), dice);
        var all = counts.SelectMany((count, kind) => Enumerable.Repeat(ores.OreDatas[kind], count)).Select(ore => ore.Clone()).ToList();
        return BuildData(TryPlaceOrePos(all, dice));
    }

    public static List<OreWeight> SelectOreWeightAndLimitByLevel(int level, SummaryLevelConfig summary) =>
        summary.OreWeightConfigs[level < FirstMiddle ? 0 : level < FirstLate ? 1 : 2];

    public static int SelectOreNum(SummaryLevelConfig summary, Dice dice) =>
        summary.OreCountConfigs.OreCount[Utils.RandomIndex(summary.OreCountConfigs.OreCountWeight, dice)];

    /// <summary>How many of each kind.</summary>
    public static int[] RandomOreListByWeight(int num, List<OreWeight> band, Dice dice)
    {
        var counts = new int[band.Count];
        var weights = band.Select(row => row.Weight).ToArray();
        for (var left = num; left > 0 && Utils.RandomIndex(weights, dice) is >= 0 and var kind; left--)
        {
            counts[kind]++;
            // A kind that has reached its limit is drawn no more.
            if (band[kind].MaxLimit >= 1 && counts[kind] + 1 >= band[kind].MaxLimit) weights[kind] = 0;
        }

        return counts;
    }

    public static float GetCenterRectPosXByIndex(int gridId) => unit * ((gridId - 1) % 3 - 1);

    public static float GetCenterRectPosYByIndex(int gridId) => unit * (1 - (gridId - 1) / 3);

    /// <summary>The largest first, one in each cell; then a second one where there is room. What finds none is left out.</summary>
    private static List<OreData> TryPlaceOrePos(List<OreData> all, Dice dice)
    {
        var grid = new List<OreData>[Cells + 1];
        var free = Enumerable.Range(1, Cells).ToList();
        foreach (var (place, ore) in all.OrderByDescending(ore => ore.Radius).ToList().Index())
        {
            var cell = place < Cells ? Take(free, dice) : 0;
            for (var tries = 0; cell == 0 && tries < MostTries; tries++)
            {
                var tried = dice.Range(1, Cells + 1);
                (ore.X, ore.Y) = GetInsertPos(tried, ore, dice);
                if (CheckIsCanInsert(ore, grid[tried])) cell = tried;
            }

            if (cell == 0) all.Remove(ore);
            else
            {
                if (place < Cells) (ore.X, ore.Y) = GetInsertPos(cell, ore, dice);
                (grid[cell] ??= []).Add(ore);
            }
        }

        return all;
    }

    private static int Take(List<int> free, Dice dice)
    {
        var cell = dice.Pick(free);
        free.Remove(cell);
        return cell;
    }

    private static (float X, float Y) GetInsertPos(int gridId, OreData ore, Dice dice)
    {
        var room = unit / 2 - 100 * ore.Radius;
        return (GetCenterRectPosXByIndex(gridId) + dice.Range(-room, room), GetCenterRectPosYByIndex(gridId) + dice.Range(-room, room));
    }

    private static bool CheckIsCanInsert(OreData ore, List<OreData> there) =>
        there.Count == 1 && Vector2.Distance(new(ore.X, ore.Y), new(there[0].X, there[0].Y)) > 100 * (ore.Radius + there[0].Radius) + Gap;

    private static LevelConfig BuildData(List<OreData> all) =>
        new() { OreDataBases = [.. all.Select(ore => new OreDataBase(ore.OreName, ore.Type, ore.X, ore.Y))] };
}
