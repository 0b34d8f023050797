using System.Collections;
using Kesh.MiniGameBase;
using Log = Engine.Log;
using static ZedovaVuvavuMiniGame.GameConfig.ZedovaVuvavuEnter_MsgCode;

namespace ZedovaVuvavuMiniGame;

public enum GameStaus
{
    LoginInGame,
    PlayGameing,
    GameOver,

    /// <summary>Moves cost nothing, no rope is freed, and the level has no end.</summary>
    EditorGame,
}

/// <summary>How a level goes from its start to its end.</summary>
public sealed partial class ZedovaVuvavuGame : QuessaSingleton<ZedovaVuvavuGame>, IEventSink
{
    private const float OwnLossSeconds = 2;

    private static readonly GameConfig.ZedovaVuvavuEnter_MsgCode[] Heard = [STAGE_OPEM, STAGE_RESET, STAGE_PAUSE, STAGE_RESUME, STAGE_FAIL, STAGE_CLOSE];

    /// <summary>Use <see cref="BrenloGameUtilities"/>, which tells others of changes.</summary>
    [NotStored] internal int _levelCurrent, numberOfSteps;

    /// <summary>Ropes of this level.</summary>
    [NotStored] public int _numberOfRope;

    private GameStaus staus;

    /// <summary>Before a pause. Who has used up all steps doesn't get more by one.</summary>
    private bool wasPlayable;

    /// <summary>Ropes that lay clear, and those of them that are gone.</summary>
    private int _totalFree, _totalFreeDone;

    private Routine? _corou;

    public static GameStaus curGameStaus => instance != null ? instance.staus : GameStaus.LoginInGame;

    public static RopeManager ropeManager => RopeManager.instance!;
    public static PlugPlacesManager plugPlacesManager => PlugPlacesManager.instance!;
    public static LevelsManager levelsManager => LevelsManager.instance!;
    public static GameController gameController => GameController.instance!;
    public static HangerManager hangerManager => HangerManager.instance!;
    public static LockManager lockManager => LockManager.instance!;

    public bool isPlayable { get; private set; }

    /// <summary>What the player shall learn about his loss.</summary>
    public LossCause Cause { get; private set; }

    public static void DestroyObj(SceneObject obj) => obj.Destroy();

    /// <summary>Shows a level; it begins with <see cref="StartGame"/>.</summary>
    public void LoginInToGame(int level)
    {
        staus = GameStaus.LoginInGame;
        BrenloGameUtilities.LevelCurrent = level;
        levelsManager.LoadLevel(level);
        MenuMain.instance!.Open();
    }

    public void StartGame()
    {
        if (staus != GameStaus.LoginInGame) return;
        staus = GameStaus.PlayGameing;
        Allow(true);
        foreach (var rope in ropeManager.ropes.Values) rope.ropeChecker.isCheckFree = true;
    }

    public void ResetGame()
    {
        ResetAllData();
        ResetAllScene();
        ResetAllUI();
        LoginInToGame(_levelCurrent);
    }

    public void ResetAllData()
    {
        Allow(false);
        _totalFree = 0;
        _totalFreeDone = 0;
        _activeRopePlugger = null;
        StopRoutines();
    }

    public void ResetAllScene()
    {
        ropeManager.RemoveAll();
        plugPlacesManager.RemoveAll();
        hangerManager.RemoveAll();
        lockManager.RemoveAll();
    }

    public void ResetAllUI()
    {
        foreach (var menu in new IMenu[] { MenuMain.instance!, MenuEditor.instance!, MenuWellDone.instance!, MenuAddPlugPlace.instance!, MenuAddRope.instance!,
            MenuAddHanger.instance!, MenuLockRope.instance! })
            menu.Close();
    }

    public void EditorMode()
    {
        staus = GameStaus.EditorGame;
        Allow(true);
    }

    public void EditorModeExit()
    {
        ResetAllData();
        ResetAllScene();
        LoginInToGame(_levelCurrent);
    }

    public void LoadNextLevel()
    {
        _totalFree = 0;
        _totalFreeDone = 0;
        isPlayable = false;
        foreach (var rope in ropeManager.ropes.Values) rope.OnNextLevel();
        // After the last one of one's own the game goes on where it was.
        var next = _levelCurrent + 1;
        LoginInToGame(levelsManager.IsOwn && levelsManager.LoadSaveLevel(next)._numberOfRope == 0 ? ZedovaVuvavuEnter.Instance.levelId : next);
    }

    /// <summary>A rope lies clear of all others.</summary>
    public void IsFree(Rope rope)
    {
        if (staus == GameStaus.EditorGame) return;
        _totalFree++;
        Log.Info($"绳子解开 {_totalFree}/{_numberOfRope}");
        if (_totalFree == _numberOfRope)
        {
            Log.Info("绳子全部解开 结束游戏");
            if (!levelsManager.IsOwn)
            {
                GameEntry.Of(World)?.IsWon = true;
                MenuEditor.instance!.way.SetActive(false);
            }

            _corou?.Stop();
            _corou = StartRoutine(ShowWellDone());
        }

        rope.SetFree(() =>
        {
            _totalFreeDone++;
            if (World.Find<Sail>() is { IsDestroyed: false } sail) sail.LetDown(rope);
            if (World.Find<Sailor>() is { IsDestroyed: false } sailor) sailor.Cheer();
        });
    }

    public void GameOver(bool isWin)
    {
        if (staus == GameStaus.EditorGame) return;
        Allow(false);
        staus = GameStaus.GameOver;
        if (levelsManager.IsOwn)
        {
            EndOwn(isWin);
            return;
        }

        MenuEditor.instance!.way.SetActive(false);
        ZedovaVuvavuEnter.Send(isWin ? GAME_SUCCESS : GAME_FAIL);
    }

    public void OnExcute(int code, object? context)
    {
        switch ((GameConfig.ZedovaVuvavuEnter_MsgCode)code)
        {
            case STAGE_RESET: ResetGame(); break;
            case STAGE_PAUSE when staus == GameStaus.PlayGameing:
                staus = GameStaus.LoginInGame;
                wasPlayable = isPlayable;
                Allow(false);
                MenuMain.instance!.Show();
                break;
            case STAGE_RESUME when staus == GameStaus.LoginInGame && !MenuMain.instance!.IsStarting:
                staus = GameStaus.PlayGameing;
                Allow(wasPlayable);
                MenuMain.instance!.Close();
                break;
        }
    }

    protected override void OnStart()
    {
        foreach (var code in Heard) EventMessager.RegisterEvent((int)code, this);
    }

    protected override void OnDestroy()
    {
        foreach (var code in Heard) EventMessager.UnRegisterEvent((int)code, this);
    }

    /// <summary>The host knows nothing of levels that were made here, and pays nothing for them.</summary>
    private void EndOwn(bool isWin)
    {
        var banner = MenuWellDone.instance!;
        banner.ShowWin(isWin);
        banner.Open();
        if (isWin) return;
        CallLater(() =>
        {
            if (staus == GameStaus.GameOver) ResetGame();
        }, OwnLossSeconds);
    }

    private void Allow(bool on) => isPlayable = gameController.isControllable = on;

    private IEnumerator ShowWellDone()
    {
        while (_totalFreeDone < _numberOfRope) yield return null;
        GameOver(true);
    }
}

public enum LossCause
{
    Steps,

    /// <summary>Nothing is tangled any more, but a rope is locked, or hangs in a place of another colour.</summary>
    WrongPlace,

    Bomb,
}
