/*
 * Takes a level from its start to its result. InitBattle finds the level, has it set up the player
 * and the camera, and goes straight on to StartBattleMode; ResetBattle plays the same level again
 * without building it anew. What happens to the snake reaches LevelBehaviour, which passes it to
 * enemies, bar and camera, and reports a loss to WorldManager.OnFail. CurGameState guards the
 * restart, and End decides whether a result still counts.
 */
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>Starts a level, and tells how it ends.</summary>
public sealed class WorldManager() : Rounds<WorldManager, EGameState>(playing: EGameState.Battle, over: EGameState.Over)
{
    [NotStored] public int mLevelId;

    public CameraFollow mCameraFollow { get; private set; } = null!;

    public LevelBehaviour Level { get; private set; } = null!;

    public Camera WorldCamera => mCameraFollow.Get<Camera>()!;

    public void InitBattle(int levelId)
    {
        mLevelId = levelId;
        InGameUI.Instance!.InitUI(levelId);
        Level = Object.GetBelow<LevelBehaviour>(true)!;
        Level.Init(mCameraFollow);
        // Ready lasts for the moment until StartBattleMode; a ResetBattle called in between
        // returns at once.
        CurGameState = EGameState.Ready;
        StartBattleMode();
    }

    public void StartBattleMode()
    {
        CurGameState = EGameState.Battle;
        InGameUI.Instance!.StartBattle();
        Level.StartBattleMode();
    }

    /// <summary>Also drops a result that has not been told yet.</summary>
    public override void ResetBattle()
    {
        if (CurGameState is EGameState.Ready or EGameState.Reset) return;
        // The state changes before the level is touched, so a reset called from within the reset
        // does nothing.
        CurGameState = EGameState.Reset;
        StopRoutines();
        Level.ResetLevel();
        StartBattleMode();
    }

    public void OnFail()
    {
        // A loss can be reported repeatedly, as the level does in each frame of the morning; where
        // End returns false no sound is played.
        if (!End(won: false)) return;
        SoundManager.Instance!.PlayFail();
    }

    public void OnSuccess()
    {
        if (!End(won: true)) return;
        InGameUI.Instance!.PlayVictoryEffect();
        SoundManager.Instance!.PlayWin();
    }

    public void PlayFx(string fxKey, float duration, Vector3 pos, Transform? parent = null)
    {
        // Without a parent the effect hangs on this manager. An unknown key throws instead of
        // passing silently.
        if (!PrefabPoolManager.Instance!.Play(fxKey, duration, pos, parent != null ? parent : Transform))
            throw new ArgumentException($"There is no effect '{fxKey}'.", nameof(fxKey));
    }

    /// <summary>
    /// View coordinates run from 0 to 1 across the picture, edges included: (0.5, 1, 12) is seen if
    /// Far is at least 12, (1.2, 0.5, 12) is not.
    /// </summary>
    public bool IsVisibleInCamera(Vector3 pos) => WorldCamera.WorldToView(pos) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: >= 0 } seen
        && seen.Z <= WorldCamera.Far;

    protected override void OnCreate()
    {
        base.OnCreate();
        mCameraFollow = Object.GetBelow<CameraFollow>(true)!;
    }
}

/// <summary>Parts of a level that begin and end with a battle.</summary>
public interface IBattleListener
{
    void OnBattleReset();

    void OnBattleInit();

    void OnBattleStart();
}

/// <summary>Notices when the player comes near.</summary>
public interface IWarningByPlayer
{
    float WarningDis { get; }

    Vector3 Pos { get; }

    /// <summary>It still waits.</summary>
    bool IsCheck { get; }

    void OnWarningEvent();
}

/// <summary>A level: the player's snake, and all that it meets.</summary>
public sealed class LevelBehaviour : Component
{
    /// <summary>
    /// Offsets from the player and tilts: Behind serves the first start, BehindAgain each reset and
    /// is 0.2 lower, Above and FarDown serve the pillars.
    /// </summary>
    private static readonly Vector3 Behind = new(0, 4.05f, -9.5f), BehindAgain = new(0, 3.85f, -9.5f), Down = new(15.18f, 0, 0);
    private static readonly Vector3 Above = new(0, 8.5f, -15.6f), FarDown = new(30, 0, 0);

    private const float SinkSeconds = 0.2f;

    /// <summary>How much less the camera sees at the pillars than on the road.</summary>
    private const float PillarLens = 32 / 44f;

    private FinishBehaviour mFinish = null!;
    private CameraFollow mCameraFollow = null!;
    private EnemyBehaviour[] mEnemyList = [];
    private IBattleListener[] mListenerList = [];
    private IWarningByPlayer[] mWarningList = [];
    /// <summary>
    /// Neither the night nor the warnings begin before the first touch.
    /// </summary>
    private bool mIsAlreadyTouch;
    /// <summary>
    /// The lens is the camera's own angle, read once in Init; the pillars narrow it and LookOn
    /// restores it.
    /// </summary>
    private float time, lens;

    /// <summary>The price of all pillars.</summary>
    public int mTargetScoreVal = 100;

    public ESnakeColor mSnakeColor = ESnakeColor.Yellow;
    public int mInitSnakeScoreVal = 3;
    public Vector3 mInitPos;

    /// <summary>Seconds until the night is over.</summary>
    public float night = 120;

    public PlayerBehaviour Player { get; private set; } = null!;

    /// <summary>It lies beside the road.</summary>
    public bool HasFallen { get; private set; }

    public bool IsMorning => time > night;

    /// <summary>Points without which it does not come round the last pillar.</summary>
    public int Missing => Enumerable.Range(0, mFinish.mPillarArr.Length).Sum(mFinish.PriceOf) - Player.Snake.ScoreNum;

    /// <summary>
    /// The player comes first and LookOn last, since LookOn reads the snake's points and places the
    /// camera by the player.
    /// </summary>
    public void Init(CameraFollow cf)
    {
        mCameraFollow = cf;
        lens = cf.Get<Camera>()!.FieldOfView;
        Player.Init(mInitPos, mInitSnakeScoreVal, mSnakeColor);
        foreach (var listener in mListenerList) listener.OnBattleInit();
        LookOn(Behind);
    }

    /// <summary>
    /// Clearing the touch stops clock and warnings until the player touches again. The listeners
    /// are reset before the player, and LookOn follows when the snake has its starting points.
    /// </summary>
    public void ResetLevel()
    {
        mIsAlreadyTouch = false;
        HasFallen = false;
        time = 0;
        foreach (var listener in mListenerList) listener.OnBattleReset();
        Player.OnBattleReset();
        LookOn(BehindAgain);
    }

    public void StartBattleMode()
    {
        Player.OnBattleStart();
        foreach (var listener in mListenerList) listener.OnBattleStart();
        // Also undoes the standstill that OnPlayerFalled imposed on the camera.
        mCameraFollow.IsEnable = true;
    }

    public void OnPlayerSnakeScoreChanged()
    {
        TellEnemies();
        InGameUI.Instance!.UpdateCurScore(Player.Snake.ScoreNum);
    }

    public void OnPlayerTouchEvent()
    {
        mIsAlreadyTouch = true;
        TellEnemies();
        InGameUI.Instance!.OnTouchEvent();
    }

    public void OnTriggerFinish()
    {
        mCameraFollow.SetFollowInfo(Player.Transform, Above, FarDown);
        // A lens of 44 narrows to 32 within a second; LookOn has to stop this tween if a new start
        // comes sooner.
        mCameraFollow.Get<Camera>()!.FieldOfViewTo(lens * PillarLens, 1);
        mFinish.OnFinishBySnake(Player.Snake);
    }

    /// <summary>It floats, and is not amused.</summary>
    public void OnPlayerFalled()
    {
        HasFallen = true;
        mCameraFollow.IsEnable = false;
        World.Effects.Play("splash", Player.Transform.Position with { Y = 0.2f }, 1.5f);
        World.Sounds.Play("splash");
        Player.Snake.HeadTrans.Object.Feel(Mood.Sad);
        // Falling ends after 0.2 seconds if the snake still lies there. If the level was reset
        // meanwhile, HasFallen is false and EnableFall keeps its value.
        CallLater(() => Player.Snake.EnableFall &= !HasFallen, SinkSeconds);
        WorldManager.Instance!.OnFail();
    }

    public void OnPlayerDead() => WorldManager.Instance!.OnFail();

    protected override void OnCreate()
    {
        // The snake is hung below the level before the searches, so listeners on it would be found
        // too. The arrays are filled here once; what joins the level later is not told of
        // anything.
        var snake = PrefabPoolManager.Instance!.Get(PREFAB_KEY_SNAKE)!;
        snake.Transform.SetParent(Transform);
        snake.Transform.LocalPosition = mInitPos;
        Player = snake.AddCompIfNull<PlayerBehaviour>();
        mFinish = Object.GetBelow<FinishBehaviour>()!;
        mEnemyList = Object.GetAllBelow<EnemyBehaviour>();
        mListenerList = Object.GetAllBelow<IBattleListener>();
        mWarningList = Object.GetAllBelow<IWarningByPlayer>();
    }

    protected override void OnUpdate()
    {
        if (!mIsAlreadyTouch) return;
        time += Clock.Delta;
        // Morning ends the run for a snake that still crawls; in another state it may go on.
        if (IsMorning && Player.IsCrawling) OnPlayerDead();
        // Squares are compared, which saves the root: a warning distance of 5 gives 25, and a
        // player 4.9 away gives 24.01 and sets it off.
        foreach (var waiting in mWarningList)
            if (waiting.IsCheck && waiting.WarningDis * waiting.WarningDis > Vector3.DistanceSquared(waiting.Pos, Player.Transform.Position))
                waiting.OnWarningEvent();
    }

    private void LookOn(Vector3 offset)
    {
        // The enemies need the starting points at once; the bar moved along with them is set to 0
        // by InitScoreInfo below.
        OnPlayerSnakeScoreChanged();
        mCameraFollow.SetFollowInfo(Player.Transform, offset, Down);
        mCameraFollow.ApplyImmediatly();
        // A lens tween left over from the pillars would otherwise overwrite the angle set next.
        mCameraFollow.Get<Camera>()!.KillTweens();
        mCameraFollow.Get<Camera>()!.FieldOfView = lens;
        // The pillars draw their prices from this total, so it must be the same number that the
        // bar is measured against.
        mFinish.mTotalScore = mTargetScoreVal;
        InGameUI.Instance!.InitScoreInfo(mTargetScoreVal);
    }

    private void TellEnemies()
    {
        foreach (var enemy in mEnemyList) enemy.OnPlayerSnakeScoreChanged(Player.Snake.ScoreNum);
    }
}
