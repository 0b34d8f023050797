namespace PillarRace;

/// <param name="AttackNum">Lives of the player.</param>
/// <param name="nandu">1 for a rival who looks before he throws.</param>
/// <param name="shuanbeilv">How often in a hundred his next jump is a high one.</param>
/// <param name="ailianshe">Knives that he throws after each of those.</param>
/// <param name="changjing">0 to 8: three places, three times each.</param>
public sealed record Levels(int levelID, int AttackNum, int nandu, int shuanbeilv, int ailianshe, int changjing)
{
    private bool IsKnown => changjing is >= 0 and <= 8;

    /// <summary>Which of the three places, from 1 on.</summary>
    public int Scene => IsKnown ? changjing / 3 + 1 : 1;

    public int Sky => IsKnown ? changjing / 3 : 1;

    public int View => IsKnown ? changjing % 3 : 0;
}

public static class LevelData
{
    public static readonly Levels[] dataList =
    [
        new(1, 3, 0, 50, 5, 3), new(2, 3, 0, 50, 5, 4), new(3, 3, 0, 50, 5, 5), new(4, 3, 1, 70, 5, 5),
        new(5, 3, 0, 60, 5, 3), new(6, 3, 1, 50, 8, 0), new(7, 3, 0, 60, 6, 1), new(8, 3, 1, 60, 6, 2),
        new(9, 3, 0, 60, 8, 0), new(10, 3, 0, 60, 8, 0), new(11, 3, 1, 50, 8, 6), new(12, 3, 0, 80, 8, 7),
        new(13, 3, 1, 80, 8, 8), new(14, 3, 0, 60, 12, 8), new(15, 3, 0, 60, 10, 8), new(16, 3, 1, 80, 10, 3),
        new(17, 3, 0, 50, 5, 4), new(18, 3, 0, 80, 15, 5), new(19, 3, 1, 80, 8, 5), new(20, 2, 1, 80, 8, 3),
        new(21, 2, 0, 50, 5, 2), new(22, 2, 1, 80, 8, 1), new(23, 2, 1, 80, 8, 0), new(24, 2, 1, 100, 12, 1),
        new(25, 2, 1, 80, 8, 2), new(26, 2, 0, 80, 12, 7), new(27, 2, 0, 80, 12, 8), new(28, 2, 1, 100, 12, 6),
        new(29, 2, 1, 80, 8, 7), new(30, 2, 1, 90, 8, 8), new(31, 2, 1, 90, 8, 3), new(32, 2, 1, 100, 12, 4),
        new(33, 2, 1, 90, 8, 5), new(34, 2, 0, 90, 12, 3), new(35, 2, 1, 90, 8, 4), new(36, 2, 1, 100, 12, 1),
        new(37, 2, 1, 90, 8, 0), new(38, 2, 1, 90, 8, 2), new(39, 2, 0, 90, 15, 1), new(40, 2, 1, 100, 15, 0),
        new(41, 1, 1, 90, 8, 8), new(42, 1, 1, 90, 8, 5), new(43, 1, 1, 90, 8, 2), new(44, 1, 1, 90, 10, 7),
        new(45, 1, 1, 90, 10, 4), new(46, 1, 1, 90, 10, 0), new(47, 1, 1, 100, 13, 6), new(48, 1, 1, 100, 12, 2),
    ];

    public static Levels Getdata() => MyGameManager.Getinstance.Level;

    /// <summary>Beyond the table the last ones go on.</summary>
    public static Levels Of(int level) => dataList[Math.Clamp(level, 1, dataList.Length) - 1];
}
