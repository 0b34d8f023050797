/*
 * Takes a level from loading to its result. StartLoad has LoadManager fetch the layout and call
 * Init, which builds the pieces, readies the player and waits in Ready. The first tap outside the
 * interface starts the run, and Settlement ends it and tells ZaziZideZadEnter. GameReSet goes back
 * to Ready with the pieces already built.
 */
namespace ZaziZideZad;

public enum GameState
{
    /// <summary>Until the first tap.</summary>
    Ready,
    Playing,
    Resault,
}

/// <summary>Builds a track from its layout, starts the run, and tells how it ended.</summary>
public sealed class LevelEnter : Component, ILayoutLevel
{
    public HpTipMgr mHpTipMgr = null!;
    public HpBar mHpBar = null!;
    public BattleView mBattleView = null!;

    [field: NotStored] public GameState mGameState { get; private set; }

    [field: NotStored] public int curLv { get; private set; }

    public LvList? mLvList { get; private set; }

    public bool IsBuilt => mLvList is not null;

    /// <summary>
    /// Looked up by name at each use, so the child must be called Player.
    /// </summary>
    public Player mPlayer => Transform.Find("Player")!.Get<Player>()!;

    public void StartLoad(int levelId)
    {
        curLv = levelId;
        Get<LoadManager>()!.StartLoad(levelId, Init);
    }

    public void Init(LvList lvList)
    {
        mLvList = lvList;
        lvList.Build(Transform, (piece, made) =>
        {
            // Pieces without a live BaseProp are plain scenery and need no setup.
            if (made.Get<BaseProp>() is not { IsDestroyed: false } prop) return;
            prop.FirstInit(piece.mPosition, piece.mRotation, piece.mSacle, piece.t_Int1, piece.t_Float1);
            prop.ReSet();
        });
        mPlayer.Init();
        Begin();
    }

    /// <param name="isZhuDong">Nobody is told.</param>
    public void Settlement(bool isWin, bool isZhuDong)
    {
        // Only a run in progress can be settled aloud, so a second call can't report another
        // result. With isZhuDong the state changes from anywhere, silently.
        if (!isZhuDong && mGameState != GameState.Playing) return;
        mGameState = GameState.Resault;
        GotoResault(isWin, isZhuDong);
    }

    public void GotoResault(bool isWin, bool isZhuDong)
    {
        if (isZhuDong) return;
        if (isWin)
        {
            SoundManager.Instance!.PlayWin();
            ZaziZideZadEnter.Instance.Success();
        }
        else
        {
            SoundManager.Instance!.PlayLose();
            ZaziZideZadEnter.Instance.Fail();
        }
    }

    /// <summary>
    /// Ends the run without sound or report; a later Settlement that isn't isZhuDong is then
    /// ignored.
    /// </summary>
    public void GameFail() => mGameState = GameState.Resault;

    public void GameReSet()
    {
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform[i].Get<BaseProp>() is { IsDestroyed: false } prop) prop.ReSet();
        mPlayer.ReSet();
        Begin();
    }

    public bool IsPointerOverInterface() => World.Pointers.IsOverInterface();

    protected override void OnUpdate()
    {
        // Ready is also the state before anything is loaded, so the check of mLvList keeps an
        // early tap from starting a run.
        if (mGameState != GameState.Ready || mLvList is null || !World.Input.WentDown || IsPointerOverInterface()) return;
        mGameState = GameState.Playing;
        mPlayer.startRun();
        mBattleView.HideTip();
    }

    private void Begin()
    {
        mGameState = GameState.Ready;
        mBattleView.ShowLv(curLv);
        mBattleView.ShowTip();
    }
}
