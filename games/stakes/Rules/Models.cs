namespace DuziRuzIvadu;

/// <summary>How the running level stands.</summary>
public static class GamingModel
{
    private static readonly PerGame<State> One = new(() => new());

    public static int SheepCount { get => One.Value.SheepCount; set => One.Value.SheepCount = value; }

    public static int SheepReachCount { get => One.Value.SheepReachCount; set => One.Value.SheepReachCount = value; }

    public static int StakeCount { get => One.Value.StakeCount; set => One.Value.StakeCount = value; }

    public static int WolfCount { get => One.Value.WolfCount; set => One.Value.WolfCount = value; }

    public static int RaftCount { get => One.Value.RaftCount; set => One.Value.RaftCount = value; }

    /// <summary>A sheep was caught, is in a pit or has nowhere to land.</summary>
    public static bool SheepDead { get => One.Value.SheepDead; set => One.Value.SheepDead = value; }

    /// <summary>They run: no stake can be planted any more.</summary>
    public static bool GameRun { get => One.Value.GameRun; set => One.Value.GameRun = value; }

    public static bool GameFinished { get => One.Value.GameFinished; set => One.Value.GameFinished = value; }

    public static bool IsReadyToFail { get => One.Value.IsReadyToFail; set => One.Value.IsReadyToFail = value; }

    public static bool IsReadyToWin { get => One.Value.IsReadyToWin; set => One.Value.IsReadyToWin = value; }

    /// <summary>The host has heard of the loss.</summary>
    public static bool IsBtnDownReturn { get => One.Value.IsBtnDownReturn; set => One.Value.IsBtnDownReturn = value; }

    /// <summary>The level is being built anew.</summary>
    public static bool IsBtnDownRestart { get => One.Value.IsBtnDownRestart; set => One.Value.IsBtnDownRestart = value; }

    /// <summary>What a sheep came to, if it did.</summary>
    public static Fate SheepFate { get => One.Value.SheepFate; set => One.Value.SheepFate = value; }

    private sealed class State
    {
        public int SheepCount, SheepReachCount, StakeCount = PreDataModel.Stakes, WolfCount, RaftCount;
        public bool SheepDead, GameRun, GameFinished, IsReadyToFail, IsReadyToWin, IsBtnDownReturn, IsBtnDownRestart;
        public Fate SheepFate;
    }
}

public enum Fate
{
    None,
    Caught,
    Trapped,
    Stranded,

    /// <summary>No way leads to the hay.</summary>
    LockedOut,
}

/// <summary>Numbers that were found by trying.</summary>
public static class PreDataModel
{
    public const int Stakes = 40;

    /// <summary>From one stake to the next.</summary>
    public const float GapX = 0.4f, GapZ = 0.4f;

    /// <summary>Seconds in which a sheep may still find its way; an eighth of it is the step of the other count.</summary>
    public const float CountDownTime = 6;

    public const float WolfAgentSpeed = 5;

    /// <summary>How high a stake stands.</summary>
    public const float PosY = 0.05f;

    /// <summary>Whoever would have to be moved farther than that to stand on free ground after a raft can't land.</summary>
    public const float MostStep = 0.25f;

    /// <summary>Of somebody who looks for a hole in a fence. Where only one stake is missing he does not get through: one would not see it.</summary>
    public const float AgentRadius = 0.21f;
}

/// <summary>What parts of a level are called by which others find them.</summary>
public static class NameModel
{
    public const string WoodenStakeParent = "WoodenStake", HaystackParent = "HaystackParent", SheepParent = "SheepParent", EnemyParent = "Enemy",
        RaftParent = "Rafts";

    public const string BtnGameRun = "BtnGamePlay", TxtStakeCount = "StakeCount", MainCamera = "MainCamera";

    /// <summary>Parts of somebody: what one sees of it, what hides it in a fight, and its voices.</summary>
    public const string CharacterSprite = "Sprite", FightCloud = "FightCloud", AudioPunches = "AudioPunches", AudioHowl = "AudioHowl",
        AudioSheepFail = "AudioSheepFail", AudioSheepWin = "AudioSheepWin", AudioFalling = "AudioFalling";

    /// <summary>States of a figure.</summary>
    public const string AnimeIdle = "Idle", AnimeRun = "Run", AnimeWin = "Win", AnimeFail = "Fail";
}

/// <summary>Tags of what stands or runs on a meadow.</summary>
public static class TagModel
{
    public const string TagGround = "tag10", TagWoodenStake = "tag11", TagSheep = "tag12", TagEnemy = "tag13", TagTrap = "tag14", TagRaft = "tag15";
}

/// <summary>Something that everybody in a level may want to hear of.</summary>
public abstract class BaseEvent<T> where T : BaseEvent<T>
{
    private static readonly PerGame<Listeners> One = new(() => new());

    public static void Register(Action callback) => One.Value.Add(callback);

    public static void UnRegister(Action callback) => One.Value.Remove(callback);

    public static void Trigger() => One.Value.Tell<Action>(static listener => listener());
}

public sealed class CharacterBeginRunEvent : BaseEvent<CharacterBeginRunEvent>;
public sealed class CharacterStopRunEvent : BaseEvent<CharacterStopRunEvent>;
public sealed class GameWinAnimeEvent : BaseEvent<GameWinAnimeEvent>;
public sealed class GameFailAnimeEvent : BaseEvent<GameFailAnimeEvent>;
public sealed class SheepWinEvent : BaseEvent<SheepWinEvent>;
public sealed class SheepFailEvent : BaseEvent<SheepFailEvent>;
public sealed class ClickBtnTeachEvent : BaseEvent<ClickBtnTeachEvent>;
public sealed class TouchDownTeachEvent : BaseEvent<TouchDownTeachEvent>;
public sealed class DropTrapTeachEvent : BaseEvent<DropTrapTeachEvent>;
public sealed class OutRaftTeachEvent : BaseEvent<OutRaftTeachEvent>;
public sealed class TeachSheepToStack : BaseEvent<TeachSheepToStack>;
