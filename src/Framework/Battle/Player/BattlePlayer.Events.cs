/*
 * Takes the events that timelines reach and hands them by name to the episode they came from, or
 * on to scripts. OnEventEpisode looks the name up in internalHandlers, which
 * InitializeInternalHandler must have filled before. OnNext works differently: it sets
 * canPlayNext, which the playing routine reads to start the next episode early. The Fire and
 * Changed methods tell listeners of BattleEvent directly, and the Register pairs edit those same
 * static lists, so handlers are not bound to this player.
 */
using System.Globalization;

namespace Zuz.Battle;

/// <summary>Answers an event of a timeline.</summary>
public delegate void InternalEventHandler(string? param, Episode? ep);

public partial class BattlePlayer
{
    /// <summary>
    /// The name under which a timeline says that the next skill may begin.
    /// </summary>
    public const string NextEvent = "OnNext";

    /// <summary>
    /// Empty until InitializeInternalHandler has run; events that come earlier find no handler and
    /// are dropped.
    /// </summary>
    public Dictionary<string, InternalEventHandler> internalHandlers = [];

    /// <summary>
    /// Puts a new dictionary in place, so handlers that were added to the former one are gone
    /// afterwards.
    /// </summary>
    public void InitializeInternalHandler()
    {
        Role.Init();
        internalHandlers = new()
        {
            ["OnHit"] = OnHitHandler, ["OnDie"] = OnDieHandler, [NextEvent] = OnNextHandler, ["OnRevive"] = OnRevive,
            ["OnLuaCallback"] = OnLuaCallbackHandler,
        };
    }

    /// <summary>A timeline has come to one of its events.</summary>
    public void OnEventEpisode(string eventName, string? param, Episode? ep)
    {
        // Names must match exactly, upper and lower case included; an unknown one is ignored.
        if (internalHandlers.TryGetValue(eventName, out var handler)) handler(param, ep);
    }

    /// <summary>
    /// The parameter is the number of the segment that hits. Episodes of other kinds fall through
    /// the cast and nothing happens.
    /// </summary>
    public void OnHitHandler(string? param, Episode? ep) => (ep as EpisodeAction)?.OnHit(SegmentOf(param));

    public void OnDieHandler(string? param, Episode? ep) => (ep as EpisodeAction)?.OnDie();

    /// <summary>
    /// An event from an episode that still runs in the background must not release the one playing
    /// now, hence the comparison. The null check matters because playingAction may be null too, and
    /// the two would then be equal. The flag is never lowered here; PlayAll lowers it before each
    /// episode of the main list.
    /// </summary>
    public void OnNextHandler(string? param, Episode? ep) => canPlayNext |= ep is not null && ep == playingAction;

    public void OnRevive(string? param, Episode? ep) => (ep as EpisodeAction)?.OnRevive(SegmentOf(param));

    public void OnLuaCallbackHandler(string? param, Episode? ep)
    {
        // For an action of actor 7 whose first blow hits 3 and 5, "x" becomes "x#7#3,5". Without
        // targets it is "x#7", and a null parameter counts as empty text, giving "#7". From other
        // episodes the parameter goes out as it came.
        if (ep is EpisodeAction action)
        {
            param += $"#{action.role?.id ?? action.caster}";
            if (action.targets.Count > 0) param += "#" + string.Join(',', action.targets[0]);
        }

        BattleEvent.OnBattleLuaCallBack.Tell(listener => listener(param ?? ""));
    }

    public void FireRoundStart(int round)
    {
        // Set before the listeners are told, so that they read the new round if they ask for it.
        CurrentRound = round;
        BattleEvent.OnRoundBegin.Tell(listener => listener(round));
    }

    public void FireWeaponPowerChanged(int value, uint sid) =>
        BattleEvent.OnWeaponPowerChange.Tell(listener => listener($"{value}#{sid}"));

    public void RolePropChanged(uint caster, double propId, double prop1, double prop2, double prop3) =>
        BattleEvent.OnBattleRolePropChanged.Tell(listener => listener(caster, propId, prop1, prop2, prop3));

    public void RoleLoaded(Role role) => BattleEvent.OnBattleRoleLoaded.Tell(listener => listener(role));

    // Each pair adds a handler to a list of BattleEvent and takes it out again.
    public void RegisterLoadingBeginHandler(LoadingEventHandler handler) => BattleEvent.OnLoadingBegin += handler;
    /// <summary>
    /// Delegates are compared by method and target, so the same handler must be given here as on
    /// registering. One that is not in the list changes nothing; one registered twice is called
    /// twice and has to be taken out twice.
    /// </summary>
    public void UnRegisterLoadingBeginHandler(LoadingEventHandler handler) => BattleEvent.OnLoadingBegin -= handler;
    public void RegisterLoadingCompleteHandler(LoadingEventHandler handler) => BattleEvent.OnLoadingCompleted += handler;
    public void UnRegisterLoadingCompleteHandler(LoadingEventHandler handler) => BattleEvent.OnLoadingCompleted -= handler;
    public void RegisterLoadingProgressChangedHandler(LoadingProgressEventHandler handler) =>
        BattleEvent.OnLoadingProgressChanged += handler;
    public void UnRegisterLoadingProgressChangedHandler(LoadingProgressEventHandler handler) =>
        BattleEvent.OnLoadingProgressChanged -= handler;
    /// <summary>
    /// Beginning, end and skipping share this list; the listener tells them apart by the name it
    /// gets.
    /// </summary>
    public void RegisterBattleEventHandler(BattleEventHandler handler) => BattleEvent.OnBattleEvent += handler;
    public void UnRegisterBattleEventHandler(BattleEventHandler handler) => BattleEvent.OnBattleEvent -= handler;
    /// <summary>
    /// Stands for the beginning of rounds; OnRoundEnd has no part in it.
    /// </summary>
    public void RegisterRoundEventHandler(RoundEventHandler handler) => BattleEvent.OnRoundBegin += handler;
    public void UnRegisterRoundEventHandler(RoundEventHandler handler) => BattleEvent.OnRoundBegin -= handler;
    public void RegisterWeaponPowerEventHandler(WeaponPowerEventHandler handler) => BattleEvent.OnWeaponPowerChange += handler;
    public void UnRegisterWeaponPowerEventHandler(WeaponPowerEventHandler handler) => BattleEvent.OnWeaponPowerChange -= handler;
    public void RegisterRequireBubbleTextHandler(RequireBubbleTextHandler handler) => BattleEvent.OnRequireBubbleText += handler;
    public void UnRegisterRequireBubbleTextHandler(RequireBubbleTextHandler handler) => BattleEvent.OnRequireBubbleText -= handler;
    public void RegisterClickNodeHandlerr(ClickNodeHandler handler) => BattleEvent.OnClickNodeHandler += handler;
    public void UnRegisterClickNodeHandler(ClickNodeHandler handler) => BattleEvent.OnClickNodeHandler -= handler;
    /// <summary>
    /// Joins the list for the health of bosses and has nothing to do with OnHitHandler, which
    /// answers timelines.
    /// </summary>
    public void RegisterOnHitHandler(BattleBossHpChangeInfo handler) => BattleEvent.OnBattleBossHpChange += handler;
    public void UnRegisterOnHitHandler(BattleBossHpChangeInfo handler) => BattleEvent.OnBattleBossHpChange -= handler;
    public void RegisterOnHpChangedHandler(BattleHpChangeInfo handler) => BattleEvent.OnBattleHpChange += handler;
    public void UnRegisterOnHpChangedHandler(BattleHpChangeInfo handler) => BattleEvent.OnBattleHpChange -= handler;
    public void RegisterOnRoleDeadHandler(BattleRoleDeadInfo handler) => BattleEvent.OnRoleDeadInfo += handler;
    public void UnRegisterOnRoleDeadHandler(BattleRoleDeadInfo handler) => BattleEvent.OnRoleDeadInfo -= handler;
    public void RegisterOnLuaCallbackHandler(BattleLuaCallBack handler) => BattleEvent.OnBattleLuaCallBack += handler;
    public void UnRegisterOnLuaCallbackHandler(BattleLuaCallBack handler) => BattleEvent.OnBattleLuaCallBack -= handler;
    public void RegisterRolePropChangedHandler(BattleRolePropChangedHandler handler) => BattleEvent.OnBattleRolePropChanged += handler;
    public void UnRegisterRolePropChangedHandler(BattleRolePropChangedHandler handler) => BattleEvent.OnBattleRolePropChanged -= handler;
    public void RegisterRoleLoadedHandler(BattleRoleLoaded handler) => BattleEvent.OnBattleRoleLoaded += handler;
    public void UnRegisterRoleLoadedHandler(BattleRoleLoaded handler) => BattleEvent.OnBattleRoleLoaded -= handler;

    /// <summary>
    /// Null, empty or unreadable text gives segment 0. A sign and surrounding spaces are accepted,
    /// so "-1" comes through as -1, and the invariant culture keeps the reading alike on all
    /// devices.
    /// </summary>
    private static int SegmentOf(string? param) =>
        int.TryParse(param, NumberStyles.Integer, CultureInfo.InvariantCulture, out var segment) ? segment : 0;
}
