namespace RurireziVodevezod;

/// <summary>How a duel stands.</summary>
public enum STATE
{
    NONE,

    /// <summary>A shot flies.</summary>
    WEAPON,
    PLAYER,
    ENEMY,
}

public enum WeaponType
{
    Javelin,

    /// <summary>Three arrows at once.</summary>
    Bow,
    Bomb,
}

/// <summary>The hour of a level.</summary>
public enum RoadType
{
    Orange,
    Cyan,
    Purple,
}

/// <summary>What a sign of the game says.</summary>
public enum TipType
{
    LevelTitle,
    HeadTip,
    RoleTip,
    MeterTip,
    LastTip,
    OkTip,
    BattleTip,
    ForceTip,
    AngleTip,
}

/// <summary>What was hit.</summary>
public enum BodyPart
{
    Head,
    Body,
    Legs,
}

/// <param name="playerHp">The rival has as much.</param>
/// <param name="exactPro">In how many of a hundred shots the rival aims well.</param>
public sealed record Level(float playerHp, float playerAtk, float enemyAtk, int exactPro)
{
    public float enemyHp => playerHp;
}

/// <summary>The numbers of all duels.</summary>
public static class GameData
{
    public const float headMul = 1.5f, otherMul = 1, javelinMul = 1, bowMul = 0.75f, bombMul = 1.25f;

    public static readonly Level[] levelData =
    [
        new(30, 30, 6, 30), new(30, 30, 6, 40), new(30, 30, 6, 30), new(40, 40, 10, 40), new(40, 40, 10, 50), new(50, 50, 12, 30),
        new(50, 50, 12, 10), new(50, 50, 12, 40), new(50, 40, 15, 60), new(60, 45, 15, 30), new(60, 45, 15, 30), new(60, 45, 15, 50),
        new(60, 40, 15, 20), new(70, 40, 20, 50), new(70, 40, 20, 50), new(70, 40, 20, 70), new(70, 35, 30, 20), new(80, 40, 23, 90),
        new(80, 35, 23, 45), new(80, 35, 23, 50), new(80, 35, 23, 50), new(80, 35, 23, 60), new(90, 30, 25, 30), new(90, 30, 25, 50),
        new(90, 30, 25, 50), new(90, 30, 25, 50), new(90, 30, 25, 70), new(100, 30, 27, 40), new(100, 30, 27, 30), new(100, 30, 27, 50),
        new(100, 30, 27, 40), new(100, 30, 27, 80), new(110, 35, 30, 90), new(110, 35, 30, 40), new(110, 35, 30, 50), new(110, 35, 30, 35),
        new(110, 35, 30, 50), new(120, 35, 32, 50), new(120, 35, 32, 50), new(120, 37, 37, 50), new(120, 37, 37, 50), new(120, 37, 37, 50),
        new(130, 40, 40, 50), new(130, 40, 40, 50), new(140, 40, 40, 50), new(140, 40, 40, 50), new(150, 45, 45, 30), new(150, 45, 45, 70),
    ];

    public static float WeaponMul(WeaponType type) => type switch { WeaponType.Bow => bowMul, WeaponType.Bomb => bombMul, _ => javelinMul };

    /// <summary>Levels beyond the table begin anew.</summary>
    public static Level Of(int level) => levelData[((level - 1) % levelData.Length + levelData.Length) % levelData.Length];

    public static float Damage(BodyPart part, float attack, WeaponType weapon, bool isBlast = false) =>
        (part == BodyPart.Head && !isBlast ? headMul : otherMul) * attack * WeaponMul(weapon);
}
