/*
 * Holds the state of the level in play and reads it from the level's text. LoadLevel has Read
 * build a fresh Level and puts it in place of the old one, so counts, shots and powers start anew;
 * the static members then read and change that one object. Read tries each line against the known
 * settings and takes what matches none as a row of bubbles, which fills the map and gathers cubs
 * and colours. What depends on all lines, the goal's total and any colours left to chance, is
 * settled after the last one.
 */
using System.Globalization;

namespace ZiredozEdarazEnter;

/// <summary>Counts what is to be freed.</summary>
public class Target
{
    public int target_count;
    public int total_target_count;

    public void AddTargetCount(int count) => target_count += count;

    /// <summary>
    /// A total of 0 counts as complete at once.
    /// </summary>
    public bool CheckTargetComplete() => target_count >= total_target_count;
}

public sealed class CubTarget : Target;

public sealed class TargetManager(TargetType type)
{
    public TargetType targetType = type;
    public Target target = type == TargetType.RescuePets ? new CubTarget() : new Target();
}

/// <summary>The level that is played, as its text tells it: a line for each setting, and one for each row of bubbles.</summary>
public static class LevelData
{
    /// <summary>
    /// 11 columns times 70 rows, the default size in Level; a text with cells beyond this makes
    /// ReadRow throw.
    /// </summary>
    private const int MostCells = 770;

    /// <summary>What has to come down in levels without cubs.</summary>
    private const int WholeTop = 6, Middle = 1;

    /// <summary>
    /// Before LoadLevel has run, the defaults of Level answer.
    /// </summary>
    private static readonly PerGame<Level> One = new(() => new());

    public static int[] map => One.Value.Map;

    /// <summary>Colours of the level, by the order in which they appear.</summary>
    public static Dictionary<int, ItemColor> colorsDict => One.Value.Colors;

    public static TargetManager targetManager => One.Value.Target;

    /// <summary>
    /// The level's own array, not a copy: BoostButton counts down in it directly.
    /// </summary>
    public static int[] powerups => One.Value.Powerups;

    public static int star1 => One.Value.Stars[0];

    public static int star2 => One.Value.Stars[1];

    public static int star3 => One.Value.Stars[2];

    public static int maxCols => One.Value.Columns;

    public static int maxRows => One.Value.Rows;

    /// <summary>Shots that are left.</summary>
    public static float LimitAmount
    {
        get => One.Value.Limit;
        set => One.Value.Limit = Math.Max(0, value);
    }

    /// <summary>Reads the text of the level that was opened.</summary>
    public static void LoadLevel(Action<int, int> done)
    {
        // The new level must be in place before done is called, for maxRows and maxCols are read
        // from it.
        One.Value = Read(ZiredozEdarazEnter.Instance.GetLevelMapText(mainscript.Instance!.currentLevel), LevelEditorBase.THIS!.items);
        done(maxRows, maxCols);
    }

    public static TargetType GetTarget() => targetManager.targetType;

    /// <summary>What any level is about, without reading the rest of it.</summary>
    public static TargetType GetTargetOnLevel(int level)
    {
        // Leaves the loaded level untouched, so it can be asked before LoadLevel. A text without a
        // MODE line counts as RescuePets, as in Level.
        foreach (var line in ZiredozEdarazEnter.Instance.GetLevelMapText(level).Split('\n'))
            if (Numbers(line, "MODE ") is [var mode, ..]) return (TargetType)mode;
        return TargetType.RescuePets;
    }

    public static bool IsTargetCubs() => GetTarget() == TargetType.RescuePets;

    public static void AddTargetCount(int count) => targetManager.target.AddTargetCount(count);

    public static int GetTargetCount() => targetManager.target.target_count;

    public static void SetTotalTargetCount(int count) => targetManager.target.total_target_count = count;

    public static int GetTotalTargetCount() => targetManager.target.total_target_count;

    /// <summary>All are free, and at least one star is earned.</summary>
    public static bool CheckTargetComplete() => targetManager.target.CheckTargetComplete() && mainscript.Instance!.stars > 0;

    private static Level Read(string text, List<ItemKind> items)
    {
        var level = new Level();
        var row = 0;
        var cubs = 0;
        var colors = 2;
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            // A setting with too few numbers matches no pattern and falls through to ReadRow,
            // which throws on its first word. "LIMIT 0/35" gives 35 shots; its first number is
            // ignored.
            if (Numbers(line, "MODE ") is [var mode, ..]) level.Target = new((TargetType)mode);
            else if (Numbers(line, "SIZE ") is [var columns, var rows, ..])
            {
                level.Columns = columns;
                level.Rows = rows;
            }
            else if (Numbers(line, "LIMIT ") is [_, var shots, ..]) level.Limit = Math.Max(0, shots);
            else if (Numbers(line, "COLOR LIMIT ") is [var limit, ..]) colors = limit;
            else if (Numbers(line, "STARS ") is [_, _, _] stars) level.Stars = stars;
            else if (Numbers(line, "POWERUPS ") is [_, _, _, _] powers) level.Powerups = powers;
            else ReadRow(line);
        }

        if (level.Colors.Count == 0)
        {
            // A level that leaves its colours to chance.
            List<ItemColor> others = [ItemColor.BLUE, ItemColor.GREEN, ItemColor.VIOLET];
            World.Current.Dice.Shuffle(others);
            // Yellow and red are always in; the limit adds from the three shuffled ones. A limit
            // of 4 gives two more, 2 or less gives none, and above 5 there are no more to add.
            foreach (var color in (ItemColor[])[ItemColor.YELLOW, ItemColor.RED, .. others.Take(colors - 2)]) level.Colors.Add(level.Colors.Count, color);
        }

        // Has to wait for the end: a MODE line replaces the whole Target, and cubs are counted row
        // by row.
        level.Target.target.total_target_count = level.Target.targetType switch { TargetType.Top => WholeTop, TargetType.Round => Middle, _ => cubs };
        return level;

        void ReadRow(string line)
        {
            foreach (var (column, word) in line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Index())
            {
                // The map's stride is creatorBall.columns, whatever SIZE says, so a row with more
                // words than that would run into the next one.
                var code = int.Parse(word, CultureInfo.InvariantCulture);
                // Narrow levels leave the cells beside them empty.
                level.Map[creatorBall.columns * row + column] = code;
                // Such a code stays in the map but has no kind to look up.
                if (code < 1) continue;
                var kind = items[code];
                if (kind.itemType == ItemTypes.Cub) cubs++;
                // Only plain bubbles and cubs of a definite colour add to the level's colours;
                // other kinds are placed without doing so.
                if (kind.itemType is not (ItemTypes.Simple or ItemTypes.Cub) || kind.color is ItemColor.random or ItemColor.Unbreakable) continue;
                // The count serves as the next key, so keys run from 0 without gaps: green, red,
                // green gives 0 green, 1 red.
                if (!level.Colors.ContainsValue(kind.color)) level.Colors.Add(level.Colors.Count, kind.color);
            }

            row++;
        }
    }

    /// <summary>
    /// A line that starts otherwise gives an empty array, which fails the callers' patterns. "STARS
    /// 10/20/30" gives 10, 20 and 30; a part that is no number throws.
    /// </summary>
    private static int[] Numbers(string line, string word) => !line.StartsWith(word, StringComparison.Ordinal) ? []
        : [.. line[word.Length..].Split('/', StringSplitOptions.RemoveEmptyEntries).Select(number => int.Parse(number, CultureInfo.InvariantCulture))];

    private sealed class Level
    {
        public readonly int[] Map = new int[MostCells];
        public readonly Dictionary<int, ItemColor> Colors = [];
        public TargetManager Target = new(TargetType.RescuePets);
        public int[] Powerups = new int[4], Stars = new int[3];
        public int Columns = 11, Rows = 70;
        public float Limit = 40;
    }
}
