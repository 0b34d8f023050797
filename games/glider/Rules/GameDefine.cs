/*
 * Holds the shared names of the glider, where the numbers matter too: DamageObstacle picks its
 * effect path by the value of EFxHitType, and PathGliderEnter switches contacts off by layer
 * number.
 */
namespace PathGlider;

public enum EGameState
{
    Ready,
    Drawing,
    Running,
    Over,
    Reset,
}

public enum EObstacleType
{
    Wall,
    Gear,
    Fire,
    Bat,
    MeteorHammer,
}

public enum EEnvironmentType
{
    Water,
    Magma,
    Venom,
}

/// <summary>What is seen when something hits him.</summary>
public enum EFxHitType
{
    /// <summary>
    /// The order down to DropMagma has to match the Effects array in DamageObstacle: Fire is 2 and
    /// so plays the third path.
    /// </summary>
    Blood,
    Smoke,
    Fire,
    DropWater,
    DropVenom,
    DropMagma,
    /// <summary>
    /// Has no path, so AddHitFx skips it; as an index its 6 would lie past the end.
    /// </summary>
    None,
}

public enum EFaceType
{
    Right,
    Left,
}

public static class GameDefine
{
    public const string PREFAB_GAME = "divivezeri/pathglider/prefab/game.prefab";
    public const string PREFAB_LEVEL = "divivezeri/pathglider/prefab/level/level{0}.prefab";
    public const string PREFAB_KEY_FX_BLOOD = "divivezeri/pathglider/art/fx/fxblood.prefab";
    public const string PREFAB_KEY_FX_SMOKE = "divivezeri/pathglider/art/fx/fxsmoke.prefab";
    public const string PREFAB_KEY_FX_FIRE = "divivezeri/pathglider/art/fx/fxfire.prefab";
    public const string PREFAB_KEY_FX_DROPMAGMA = "divivezeri/pathglider/art/fx/fxdropmagma.prefab";
    public const string PREFAB_KEY_FX_DROPVENOM = "divivezeri/pathglider/art/fx/fxdropvenom.prefab";
    public const string PREFAB_KEY_FX_DROPWATER = "divivezeri/pathglider/art/fx/fxdropwater.prefab";

    /// <summary>"L12" to "L14".</summary>
    public const int LAYER_ROLE = 12, LAYER_HANDLE = 13, LAYER_DISABLEZONE = 14;
}
