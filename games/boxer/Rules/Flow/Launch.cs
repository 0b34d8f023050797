/*
 * Drives the game from its root object: OnCreate adds the helpers and sets which layers may touch,
 * OnStart readies the managers in a fixed order, and the update methods pass frames on to them as
 * far as BattleMgr's state allows. GameStateMgr swaps the screens, and entering Battle is also
 * what starts the fight. Clear takes the managers down again, after which the updates do nothing
 * until InitLogic has run.
 */
namespace RazoRadidEnter;

/// <summary>On the root of the game: brings its managers to life and keeps them going.</summary>
public sealed class Launch : SingletonComponent<Launch>
{
    private bool isInit;

    public void Clear()
    {
        // Shuts both update methods first, as they would otherwise reach managers that are already
        // cleared.
        isInit = false;
        StopRoutines();
        TimeMgr.Instance.Clear();
        LevelMgr.Instance.Clear();
        BattleMgr.Instance.Clear();
        CurrencyMgr.Instance.Clear();
        EnemyMgr.Instance.Clear();
        PlayerMgr.Instance.Clear();
        BulletMgr.Instance.Clear();
        WindowMgr.Instance.Clear();
        GameStateMgr.Instance.Clear();
        ObjectPool.Instance.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.GetOrAdd<CoDelegator>();
        Object.GetOrAdd<SoundMgr>();
        Sides.Prepare(World.Layers);
    }

    protected override void OnStart() => InitLogic();

    private void InitLogic()
    {
        // The order matters: LevelMgr takes its arena from the pool, and PlayerMgr puts its
        // fighter on the spot that LevelMgr has found there.
        ObjectPool.Instance.Init(Transform);
        ParticleMgr.Instance.PreLoadPrefab();
        CoDelegator.Coroutine(RefDataMgr.Instance.Init());
        TimeMgr.Instance.Init();
        LevelMgr.Instance.Init();
        BattleMgr.Instance.Init();
        CameraMgr.Instance.Init();
        CurrencyMgr.Instance.Init();
        EnemyMgr.Instance.Init();
        PlayerMgr.Instance.Init();
        BulletMgr.Instance.Init();
        SoundMgr.Instance.PlayMusic("stadium");
        GameStateMgr.Instance.SwitchState(GameState.Main);
        isInit = true;
    }

    protected override void OnUpdate()
    {
        if (!isInit) return;
        // PlayerMgr checks the state itself, because it also runs after the end. The state is read
        // again below, so a fight that ends in this call stops the others in the same frame.
        PlayerMgr.Instance.Update();
        if (BattleMgr.Instance.state != BattleState.Game) return;
        EnemyMgr.Instance.Update();
        BulletMgr.Instance.Update();
        CameraMgr.Instance.Update();
        BattleMgr.Instance.Update();
    }

    protected override void OnFixedUpdate()
    {
        // The camera makes its closing move in GameOver, so these steps outlast the fight.
        if (!isInit || BattleMgr.Instance.state is not (BattleState.Game or BattleState.GameOver)) return;
        PlayerMgr.Instance.FixedUpdate();
        EnemyMgr.Instance.FixedUpdate();
        CameraMgr.Instance.FixedUpdate();
    }
}

public enum GameState
{
    None,
    Loading,
    Main,
    Battle,
    GameOver,
}

/// <summary>Decides which screen is open.</summary>
public sealed class GameStateMgr : Singleton<GameStateMgr>
{
    public GameState curState { get; private set; }

    public GameState preState { get; private set; }

    public void Clear() => (curState, preState) = (GameState.None, GameState.None);

    public void SwitchState(GameState state)
    {
        // This is only reported: the switch goes on, so the screen is closed and opened afresh.
        if (state == curState) Log.Error("The Same State, Please Check Code");
        preState = curState;
        curState = state;
        // State numbers serve as window groups here. GameOver has to stay the highest, or groups
        // above it would be left open.
        for (var group = 0; group <= (int)GameState.GameOver; group++) WindowMgr.Instance.CloseGroupWindow(group);
        switch (state)
        {
            case GameState.Loading:
                WindowMgr.Instance.OpenWindow<LoadingWindow>();
                break;
            case GameState.Main:
                WindowMgr.Instance.OpenWindow<MainWindow>();
                break;
            case GameState.Battle:
                // Opened before the bell, so that the window is there when StartBattle sends its
                // messages.
                WindowMgr.Instance.OpenWindow<BattleWindow>();
                BattleMgr.Instance.StartBattle();
                break;
            // BattleMgr fills GameOverWindow itself after switching to GameOver.
            case GameState.None or GameState.GameOver:
                break;
            default:
                Log.Error($"Undefined:{state}");
                break;
        }
    }
}

/// <summary>The layers of this game.</summary>
public static class Sides
{
    public const string Enemy = "L12", Player = "L13", EnemyShot = "L14", PlayerShot = "L15", Floor = "Water", Drawing = "UI", Untouchable = "Ignore Raycast";

    /// <summary>What can be hit.</summary>
    public const string CanBeGrabbed = "CanBeGrabbed";

    /// <summary>Nobody is hit by his own side's shots.</summary>
    internal static void Prepare(Layers layers)
    {
        var enemy = layers.Find(Enemy);
        var player = layers.Find(Player);
        var theirs = layers.Find(EnemyShot);
        var ours = layers.Find(PlayerShot);
        // Shots pass through one another too, whoever fired them.
        layers.SetTouch(enemy, theirs, false);
        layers.SetTouch(player, ours, false);
        layers.SetTouch(theirs, theirs, false);
        layers.SetTouch(ours, ours, false);
        layers.SetTouch(theirs, ours, false);
    }
}
