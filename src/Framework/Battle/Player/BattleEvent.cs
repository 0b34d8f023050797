/*
 * Declares the static lists of listeners through which a battle and its scripts reach each other,
 * and the delegate types that fix what a listener is told. BattlePlayer raises several of them
 * through Tell, and its Register and UnRegister pairs add and remove handlers. As the fields are
 * static, players share them, and a handler left in is called in the next battle as well.
 */
namespace Zuz.Battle;

public delegate void LoadingEventHandler();
/// <summary>
/// The share of finished loads: with four tasks it starts at 0, is 0.25 after the stage and ends at
/// 1.
/// </summary>
public delegate void LoadingProgressEventHandler(float progress);
public delegate void BattleEventHandler(string eventName);
public delegate void RoundEventHandler(int round);
public delegate void RoundActionBindHandler(TimelinePlayer director, Timeline timeline, EpisodeAction e);

/// <param name="value">The power and the weapon, as in "20#13".</param>
public delegate void WeaponPowerEventHandler(string value);
/// <summary>
/// Unlike the others it answers. Invoked directly with several listeners, a delegate gives back the
/// answer of the last one.
/// </summary>
public delegate string? RequireBubbleTextHandler(int bubbleId);
public delegate void BattleCutsceneHandler(int langID);
public delegate void BattleSuspendHandler(int heroSID);
public delegate void ClickNodeHandler(BattleActorNode node);
public delegate void ShowTalkingBubble(int soundID);
public delegate void BattleBossHpChangeInfo(int deltaHp, double hp, double maxHp);
public delegate void BattleHpChangeInfo(int deltaHp, uint from, uint caster);
public delegate void BattleRoleDeadInfo(uint roleID);
public delegate void BattleLuaCallBack(string param);
public delegate void BattleRolePropChangedHandler(uint caster, double propId, double prop1, double prop2, double prop3);
public delegate void BattleRoleLoaded(Role role);

/// <summary>
/// What scripts can hear of a battle. The lists outlast the battles; scripts may add to them, replace them and raise them.
/// </summary>
public class BattleEvent
{
    public static LoadingEventHandler? OnLoadingBegin;
    /// <summary>
    /// Raised a frame after the hub has been prepared and the state of the dice saved.
    /// </summary>
    public static LoadingEventHandler? OnLoadingCompleted;
    public static LoadingProgressEventHandler? OnLoadingProgressChanged;

    // Raised by scripts only, like the end of a round, narrations and touched places.
    public static BattleEventHandler? OnBattleBegin;
    public static BattleEventHandler? OnBattleEnd;
    public static BattleEventHandler? OnBattleSkip;

    /// <summary>"BattleBegin", "BattleEnd" or "BattleSkip".</summary>
    public static BattleEventHandler? OnBattleEvent;

    /// <summary>
    /// CurrentRound already holds the new number when listeners are called.
    /// </summary>
    public static RoundEventHandler? OnRoundBegin;
    public static RoundEventHandler? OnRoundEnd;
    public static RoundActionBindHandler? OnRoundActionBind;
    public static WeaponPowerEventHandler? OnWeaponPowerChange;
    public static RequireBubbleTextHandler? OnRequireBubbleText;
    public static BattleCutsceneHandler? OnBattleDialog;
    public static BattleCutsceneHandler? OnBattleNarration;
    public static BattleSuspendHandler? OnBattleSuspend;
    public static ClickNodeHandler? OnClickNodeHandler;
    public static BattleSuspendHandler? OnClickBattleSuspend;
    public static ShowTalkingBubble? OnBubbleShow;
    public static BattleBossHpChangeInfo? OnBattleBossHpChange;
    public static BattleHpChangeInfo? OnBattleHpChange;
    public static BattleRoleDeadInfo? OnRoleDeadInfo;
    /// <summary>
    /// The text carries the actor and the first targets when an action sent it, as in "x#7#3,5".
    /// </summary>
    public static BattleLuaCallBack? OnBattleLuaCallBack;
    public static BattleRolePropChangedHandler? OnBattleRolePropChanged;
    public static BattleRoleLoaded? OnBattleRoleLoaded;
}
