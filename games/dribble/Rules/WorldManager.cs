/*
 * Runs the tries of one level through Ready, Battle, Over and Reset. InitBattle prepares level and
 * signs once, then StartBattleMode starts a try; ResetBattle clears the last one and starts
 * another. LevelBehaviour reports goals and losses here, and sound and signs follow only if End
 * accepts the result.
 */
namespace PitchDribble;

/// <summary>Leads from try to try, and tells the host how one ended, a little later than the player sees it.</summary>
public sealed class WorldManager() : Rounds<WorldManager, EGameState>(playing: EGameState.Battle, over: EGameState.Over)
{
    private readonly List<Emitter> mPSList = [];
    private int mLevelId;

    [field: NotStored] public LevelBehaviour Level { get; private set; } = null!;

    [field: NotStored] public CameraFollow Camera { get; private set; } = null!;

    private static InGameUI Signs => InGameUI.Instance!;

    public void InitBattle(int levelId)
    {
        mLevelId = levelId;
        Level = GetBelow<LevelBehaviour>()!;
        Level.Init(Camera);
        CurGameState = EGameState.Ready;
        // Must come before StartBattleMode, as the signs need the level's number to decide about
        // the lesson.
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

    public override void ResetBattle()
    {
        // Only a try that runs or has ended can be reset, so a call during a reset does nothing.
        if (CurGameState is EGameState.Ready or EGameState.Reset) return;
        CurGameState = EGameState.Reset;
        StopRoutines();
        // PlayFx hangs its effects below this object, so this also finds those still running from
        // the last goal.
        Object.CollectBelow(mPSList);
        foreach (var emitter in mPSList) emitter.Stop(true);
        mPSList.Clear();
        SoundManager.Instance!.ResetSound();
        Level.ResetLevel();
        Signs.ClearAllGuide();
        StartBattleMode();
    }

    public void OnFail()
    {
        if (!End(won: false)) return;
        SoundManager.Instance!.PlayFail();
        Signs.OnFail();
    }

    public void OnSuccess()
    {
        if (!End(won: true)) return;
        SoundManager.Instance!.PlayVictory();
        Signs.OnSuccess();
    }

    /// <summary>Lends an effect and takes it back.</summary>
    public void PlayFx(string key, Vector3 place, float seconds) =>
        PrefabPoolManager.Instance!.Play(key, seconds, place, Transform, Quaternion.Identity);

    protected override void OnCreate()
    {
        base.OnCreate();
        Camera = GetBelow<CameraFollow>(true)!;
    }
}
