namespace PitchDribble;

/// <summary>Leads from try to try, and tells the host how one ended, a little later than the player sees it.</summary>
public sealed class WorldManager : Component, IRounds
{
    private const float TimeToSee = 2;

    public static WorldManager? Instance => Only<WorldManager>.Instance;

    private readonly List<Emitter> mPSList = [];
    private int mLevelId;

    [field: NotStored] public EGameState CurGameState { get; private set; }

    public bool IsOver => CurGameState == EGameState.Over;

    [field: NotStored] public LevelBehaviour Level { get; private set; } = null!;

    [field: NotStored] public CameraFollow Camera { get; private set; } = null!;

    private static PitchDribbleEnter Entry => PitchDribbleEnter.Instance;

    private static InGameUI Signs => InGameUI.Instance!;

    public void InitBattle(int levelId)
    {
        mLevelId = levelId;
        Level = GetBelow<LevelBehaviour>()!;
        Level.Init(Camera);
        CurGameState = EGameState.Ready;
        Signs.InitUI(mLevelId);
        StartBattleMode();
    }

    public void StartBattleMode()
    {
        CurGameState = EGameState.Battle;
        Signs.StartBattle();
        Level.StartBattleMode();
        SoundManager.Instance!.PlayStart();
    }

    public void ResetBattle()
    {
        if (CurGameState is EGameState.Ready or EGameState.Reset) return;
        CurGameState = EGameState.Reset;
        StopRoutines();
        Object.CollectBelow(mPSList);
        foreach (var emitter in mPSList) emitter.Stop(true);
        mPSList.Clear();
        SoundManager.Instance!.ResetSound();
        Level.ResetLevel();
        Signs.ClearAllGuide();
        StartBattleMode();
    }

    /// <summary>The host has lost its patience.</summary>
    public void OnQuit()
    {
        CurGameState = EGameState.Over;
        StopRoutines();
        Entry.Fail();
    }

    public void OnFail()
    {
        if (CurGameState != EGameState.Battle) return;
        CurGameState = EGameState.Over;
        SoundManager.Instance!.PlayFail();
        Signs.OnFail();
        this.StartDelayCall(TimeToSee, Entry.Fail);
    }

    public void OnSuccess()
    {
        if (CurGameState != EGameState.Battle) return;
        CurGameState = EGameState.Over;
        SoundManager.Instance!.PlayVictory();
        Signs.OnSuccess();
        Entry.IsWon = true;
        this.StartDelayCall(TimeToSee, Entry.Success);
    }

    /// <summary>Lends an effect and takes it back.</summary>
    public void PlayFx(string key, Vector3 place, float seconds) =>
        PrefabPoolManager.Instance!.Play(key, seconds, place, Transform, Quaternion.Identity);

    protected override void OnCreate()
    {
        Only<WorldManager>.Instance = this;
        Camera = GetBelow<CameraFollow>(true)!;
    }
}
