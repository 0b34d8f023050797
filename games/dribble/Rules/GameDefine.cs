namespace PitchDribble;

public enum EGameState
{
    Ready,
    Battle,
    Over,
    Reset,
}

public enum EDefenderState
{
    None,
    Idle,
    Wander,
    GoalKeep,
    Rush,
    Tackle,
    Pounce,
    Dead,
    Defeat,
    Revive,
}

public static class GameDefine
{
    public const string PREFAB_GAME = "divivezeri/pitchdribble/prefab/game.prefab";
    public const string PREFAB_LEVEL_FORMAT = "divivezeri/pitchdribble/prefab/level/level{0}.prefab";
    public const string PREFAB_KEY_DEFAULT_BALL = "divivezeri/pitchdribble/art/prefab/defaultball.prefab";
    public const string PREFAB_KEY_BALL_KICK_FX = "divivezeri/pitchdribble/art/prefab/ballkickparticle.prefab";
    public const string PREFAB_KEY_GOAL_FX = "divivezeri/pitchdribble/art/prefab/goalparticle.prefab";

    /// <summary>A ball so high up is gone.</summary>
    public const float OUT_HEIGHT = 10;

    // "L12" to "L16" are the numbers 12 to 16.
    public const int LAYER_BALL = 12;
    public const int LAYER_GROUND = 13;

    /// <summary>Walls of holes, and the floors in them.</summary>
    public const int LAYER_HOLE = 14;

    /// <inheritdoc cref="LAYER_HOLE"/>
    public const int LAYER_HOLEGROUND = 15;

    /// <summary>A ball over a hole: the ground does not hold it any more.</summary>
    public const int LAYER_BALLINHOLE = 16;

    public const int MASK_CHECK_GROUND = 1 << LAYER_GROUND | 1 << LAYER_HOLE | 1 << LAYER_HOLEGROUND;
}

internal static class Directions
{
    public static Vector3 Flat(this Vector3 way) => way with { Y = 0 };

    /// <summary>1 long, or nothing at all.</summary>
    public static Vector3 Unit(this Vector3 way) => way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : default;
}
