namespace BulletTime;

public enum AttackPlace
{
    Head = 1,
    Body = 2,
}

/// <summary>Which gun each level has, how many corks, and how much a hit takes.</summary>
public static class GameData
{
    /// <summary>Seconds between two attacks of somebody who throws.</summary>
    public const float EnemyAtkInterval = 2.5f;

    private const int RageFrom = 71;

    private static readonly int[][] Corks =
    [
        [80, 80, 80, 80, 80, 80, 80, 80, 80, 80],
        [80, 80, 80, 80, 80, 90, 80, 90, 90, 90],
        [100, 100, 100, 150, 100, 100, 100, 130, 140, 140],
        [100, 130, 100, 140, 120, 130, 110, 140, 110, 110],
        [150, 140, 140, 140, 140, 120, 170, 170],
    ];

    /// <summary>For each gun the least at a head and at a body, and what each further hit in one breath adds.</summary>
    private static readonly (int Head, int Body, int Step)[] Attacks = [(50, 20, 20), (70, 30, 30), (90, 40, 40), (120, 60, 60), (130, 70, 70)];

    public static readonly Level[] levelData = [.. Corks.SelectMany((row, gun) => row.Select((count, i) => new Level(gun * 10 + i + 1, gun + 1, count)))];

    public static Level? LevelOf(int number) => levelData.ElementAtOrDefault(number - 1);

    /// <summary>Chance has it that some hits count more.</summary>
    public static bool IsRage() => World.Current.Dice.Range(0, 100) >= RageFrom;

    /// <param name="hitCount">Which hit in one breath it is.</param>
    public static int GetGunAtk(int GunId, AttackPlace atkPlace, bool rageFlag, int hitCount)
    {
        if (GunId < 1 || GunId > Attacks.Length) return 0;
        var (head, body, step) = Attacks[GunId - 1];
        var dice = World.Current.Dice;
        var hit = atkPlace == AttackPlace.Body ? dice.Range(body, body + 10) : dice.Range(head, head + 20);
        return hit + step * (Math.Max(hitCount, 1) - 1 + (rageFlag ? 1 : 0));
    }
}

/// <param name="TotalCount">Corks for the whole level.</param>
public sealed record Level(int LevelId, int GunId, int TotalCount);
