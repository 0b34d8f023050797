namespace RazoRadidEnter;

public delegate void BroadcastCallBack(object[] values);

/// <summary>Brings messages to whoever wants them, in the order in which they came to ask.</summary>
public abstract class BaseSend<TKey, T> : Singleton<T> where TKey : notnull where T : class, new()
{
    // Lists are replaced, never changed: a handler may register others while a message is under way.
    private readonly Dictionary<TKey, BroadcastCallBack[]> broadcastTable = [];

    public void BaseRegisterMsg(TKey type, BroadcastCallBack callback)
    {
        var known = broadcastTable.GetValueOrDefault(type, []);
        if (!known.Contains(callback)) broadcastTable[type] = [.. known, callback];
    }

    public void BaseUnregisterMsg(TKey type, BroadcastCallBack callback)
    {
        if (broadcastTable.TryGetValue(type, out var known)) broadcastTable[type] = [.. known.Where(other => other != callback)];
    }

    public void BaseSendMsg(TKey type, object[] values)
    {
        if (!broadcastTable.TryGetValue(type, out var known)) return;
        foreach (var callback in known) callback.Tell(values, static (callback, values) => callback(values));
    }
}

/// <summary>Through this all parts of the game talk to each other.</summary>
public sealed class Send : BaseSend<SendType, Send>
{
    public static void SendMsg(SendType _type, params object[] _objs) => Instance.BaseSendMsg(_type, _objs);

    public static void RegisterMsg(SendType _type, BroadcastCallBack _callback) => Instance.BaseRegisterMsg(_type, _callback);

    public static void UnregisterMsg(SendType _type, BroadcastCallBack _callback) => Instance.BaseUnregisterMsg(_type, _callback);
}

/// <summary>Behind each message what it carries; the others carry nothing.</summary>
public enum SendType
{
    TimeUpdate = 1, // seconds since the bell
    LoadingProgress, // 0 to 1
    SignChane,
    GradeChange,
    ExpChange,
    GoldChange,
    ScoreChange,
    RoleChange,
    SignDayChange,
    TryUnLockItem,
    UnLockItemSuccess,
    UseItemChange,
    TaskComplete,
    TaskValueChange,
    AddExp,
    CanGradeUp,
    CtrlDown, // pointer event
    CtrlUp, // pointer event
    CtrlDrag, // pointer event
    CreatePlayerComplete,
    EnemyDeath,
    PlayerDeath,
    RestartGame,
    GameWin,
    GameLoss,
    AddLevel,
    HideLine,
    LevelCreateComplete, // number of the fight, number that is shown
    LevelChange,
    ClearComplete,
    TryCreateBullet, // kind, direction, muzzle, shooter
    ShowNearEnemy, // list of angles, list of names
    HideNearEnemy,
    TryShowNearEnemy, // list of places
    PlayerATK, // what was struck, damage
    EnemyATK, // damage
    TryCreatePlayerBullet, // kind, direction, muzzle, shooter
    PlayerMoveComplete,
    BeforeBattleBonus, // bonus
    CreateTrapCannonBullet, // kind, muzzle, damage
    SkillComplete,
    SkillStart,
    PlayerTrapATK, // what was struck, place, damage, force
    GameStart,
    GameBattleStart,
}
