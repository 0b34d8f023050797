/*
 * Holds the layer numbers and tag strings of the games in one place and turns the numbers into bit
 * masks. LayerUtils shifts 1 by a number from ZoraZavString, so a changed number carries through
 * to its mask. The games reuse numbers and strings for different things, so a value has a meaning
 * only together with its game.
 */
namespace DiviveZeri.ZoraZav;

/// <summary>Layers and tags on which the games of the reef agree.</summary>
public static class ZoraZavString
{
    public const string gameName = "ZoraZav";

    public const int AS_Ground_Layer = 13;
    public const int AS_Enemy_Layer = 16;
    public const int AS_Cell_Layer = 17;
    /// <summary>
    /// 13 is also AS_Ground_Layer and FD_PR_Wall_Layer. ProgressMgr.SePhy2DCollisionMask writes 12,
    /// 13 and 14 as plain numbers, so a change here has to be made there too.
    /// </summary>
    public const int FD_Bubble_Fish = 13;
    public const int FD_Bubble_Bubble = 12;
    public const int FD_PullRope_Player = 14;
    public const int FD_PR_Node_Layer = 12;
    public const int FD_PR_Wall_Layer = 13;
    public const int FD_PR_PathNode_Layer = 14;

    public const string FS_Bubble_Bubble_Tag = "BLUE";
    public const string FS_Bubble_Player_Tag = "Rainbow";
    public const string FS_Bubble_DetectFish_Method = "ProgressEat";
    public const string FS_Bubble_Magnet_Tag = "Bullet";
    public const string FS_Bubble_AddItem_Tag = "Skill";
    public const string FS_PR_Wall_Tag = "Skill";
    public const string FS_PR_PathNode_Tag = "Rainbow";
}

public static class LayerUtils
{
    public static int GetNodeLayerMask() => 1 << ZoraZavString.FD_PR_Node_Layer;

    /// <summary>
    /// Shifts bind tighter than the or, so this is 8192 | 16384 = 24576, bits 13 and 14.
    /// </summary>
    public static int GetDetectPathLayerMask() => 1 << ZoraZavString.FD_PR_Wall_Layer | 1 << ZoraZavString.FD_PR_PathNode_Layer;

    public static int GetGroundLayerMask() => 1 << ZoraZavString.AS_Ground_Layer;

    public static int GetEnemyLayerMask() => 1 << ZoraZavString.AS_Enemy_Layer;

    public static int GetFD_Bubble_FishMask() => 1 << ZoraZavString.FD_Bubble_Fish;

    public static int GetFD_Bubble_BubbleMask() => 1 << ZoraZavString.FD_Bubble_Bubble;

    public static int GetFD_PullRope_PlayerMask() => 1 << ZoraZavString.FD_PullRope_Player;

    public static int GetEnemyAOELayerMask() => GetGroundLayerMask() | GetEnemyLayerMask();

    public static int GetForceAOELayerMask() => GetGroundLayerMask() | GetEnemyLayerMask();

    /// <summary>A layer, not a mask.</summary>
    public static int GetEnemyHitBoxLayer() => ZoraZavString.AS_Enemy_Layer;

    /// <inheritdoc cref="GetEnemyHitBoxLayer"/>
    public static int GetForceHitBoxLayer() => ZoraZavString.AS_Ground_Layer;
}
