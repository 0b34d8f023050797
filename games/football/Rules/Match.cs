/*
 * Carries one set piece from loading to its result. ZodeRivizazeEnter hands the root a dictionary
 * of actions; ZodeRivizazeLevelEnter lets LoadLevel place the level and the ball, then ties the
 * buttons and the results to those actions by name. MatchManager waits for the GameOver event,
 * gives both teams their last orders and passes the result to UIManager, whose callbacks lead back
 * through OnFail or OnFinish into the dictionary. Play time is switched on at the end of Init and
 * off when the root is destroyed.
 */
namespace ZodeRivizaze;

public sealed class ZodeRivizazeEnter : SingletonSimple<ZodeRivizazeEnter>
{
    private const string filePath = "divivezeri/zoderivizaze/prefab/levelcomponents/minizoderivizazegame.prefab";

    public void Finish() => Success();

    protected override string[] AssetsOf(int level) => [filePath];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        root.SetActive(true);
        // Finish is set here, while Fail, Reset and Close must already be in what LevelActions
        // returns: the root looks them up by name only when the event comes, and a missing one
        // throws then.
        var actions = LevelActions();
        actions["Finish"] = Finish;
        root.Get<ZodeRivizazeLevelEnter>()!.Init(levelId, actions);
        return root;
    }
}

/// <summary>On the root of the game: sets a match up, and tells the game what has become of it.</summary>
public sealed class ZodeRivizazeLevelEnter : Component
{
    public UserModels userModels = null!;
    public UIManager uiManager = null!;
    public Transform allGamesPrefabsTran = null!;
    public Transform objectRoot = null!;

    private LevelItem _levelItem = null!;
    private Dictionary<string, Action> eventsDict = [];

    [field: NotStored] public Camera cameraMain { get; private set; } = null!;

    [field: NotStored] public int levelId { get; private set; }

    public LoadLevel GetLoadLevel => field == null ? field = Get<LoadLevel>()! : field;

    public void Init(int levelId, Dictionary<string, Action> actions)
    {
        this.levelId = levelId;
        eventsDict = actions;
        // The order matters: this stores the parent and the level number that LoadGame reads, and
        // LoadGame yields the camera that the screen needs.
        GetLoadLevel.Init(objectRoot, allGamesPrefabsTran, levelId);
        _levelItem = GetLoadLevel.LoadGame();
        cameraMain = _levelItem.gameCamera;
        uiManager.Init(levelId, cameraMain,
            new() { ["OnTapBackBtn"] = OnTapBackBtn, ["OnTapRestBtn"] = OnTapRestBtn, ["OnFail"] = OnFail, ["OnFinish"] = OnFinish });
        userModels.Init(levelId);
        MusicPlay.Open(true);
        TimeSet.IsTimeRun = true;
    }

    public void CloseAll()
    {
        TimeSet.RemoveAll();
        TimeSet.IsTimeRun = false;
    }

    public void OnFail() => eventsDict["Fail"]();

    public void OnFinish() => eventsDict["Finish"]();

    public void OnTapRestBtn() => eventsDict["Reset"]();

    public void OnTapBackBtn() => eventsDict["Close"]();

    protected override void OnDestroy() => CloseAll();
}

/// <summary>Finds the set piece of a level, and brings its people and the ball onto the pitch.</summary>
public sealed class LoadLevel : Component
{
    private const string Key = "CUR_LEVEL";
    private const int UsualCount = 10;

    public SceneObject InFieldPlayer = null!;
    public SceneObject PlayerGoalKeeper = null!;
    public ShootBallController shootBallController = null!;
    public List<SceneObject> prefabs = [];

    /// <summary>After the last one comes the first again; otherwise after the tenth.</summary>
    public bool isReadPrefabs;

    private Transform allGamePrefabsTran = null!;

    public static int GetCurLevel
    {
        // Kept in the preferences of the device; 1 while nothing is stored.
        get => World.Current.Device.Preferences.GetInt(Key, 1);
        set => World.Current.Device.Preferences.Set(Key, value);
    }

    [field: NotStored] public SceneObject? curGame { get; private set; }

    [field: NotStored] public Football football { get; private set; } = null!;

    public void Init(Transform rootTran, Transform allGamePrefabsTran, int level) =>
        (this.allGamePrefabsTran, GetCurLevel) = (allGamePrefabsTran, level);

    /// <summary>
    /// Levels count from 1 and wrap around. Level 12 gives (12 - 1) % 10 = 1, the second prefab;
    /// with isReadPrefabs and 3 prefabs it gives 11 % 3 = 2, the third. Anything below 1 counts as
    /// 1. The list must hold ten entries in the first case and at least one in the second.
    /// </summary>
    public SceneObject GetLevel(int id) => prefabs[(Math.Max(id, 1) - 1) % (isReadPrefabs ? prefabs.Count : UsualCount)];

    public LevelItem LoadGame()
    {
        football = Get<GlobalObject>()!.Football;
        // The football comes from GlobalObject and not from the level prefab, so what an earlier
        // match left on it is reset here and below: owner, IsOver, place and activity.
        football.owner = null;
        shootBallController.HideScanAim();
        curGame = World.Instantiate(GetLevel(GetCurLevel), Vector3.Zero, Quaternion.Identity, allGamePrefabsTran);
        curGame.SetActive(true);
        var level = curGame.Get<LevelItem>()!;
        level.Init(this, football.Transform);
        football.IsOver = false;
        football.Position = level.footBallTran.Position;
        shootBallController.mainCamera = level.gameCamera;
        football.Object.SetActive(true);
        shootBallController.SetWaiting(false);
        return level;
    }
}

/// <summary>The referee of a set piece.</summary>
public sealed class MatchManager : Singleton<MatchManager>
{
    private const float Listening = 0.25f;

    public Team teamHome = null!;
    public Team teamAway = null!;

    public void SetOppositionMembers()
    {
        foreach (var player in teamAway.peoples) player.OppositionMembers = teamHome.peoples;
        foreach (var player in teamHome.peoples) player.OppositionMembers = teamAway.peoples;
    }

    protected override void OnStart()
    {
        // Whoever has the ball from the beginning aims before anybody listens.
        SetOppositionMembers();
        // Events broadcast in this first quarter of a second do not reach the referee, who
        // subscribes only in Init.
        CallLater(nameof(Init), Listening);
    }

    private void Init()
    {
        SetOppositionMembers();
        EventCenter.AddListener<bool>(EventType.GameOver, OnGameOver);
        EventCenter.AddListener(EventType.ChaseBall, OnChaseBall);
    }

    private void OnChaseBall()
    {
        // Ignored once the match is decided, or when nobody at home follows the ball.
        if (UIManager.IsGamePlay && teamHome.followBall != null) teamHome.UpdateFollowBall();
    }

    /// <summary>
    /// The result is seen from the home team: true lets teamHome dance, false, as after a keeper's
    /// catch, lets teamAway dance. Both teams are put into their waiting state first, and the new
    /// orders come after that.
    /// </summary>
    private void OnGameOver(bool isPass)
    {
        teamAway.FSM.ChangeState<WaitMainTeamState>();
        teamHome.FSM.ChangeState<WaitMainTeamState>();
        var screen = UIManager.Instance!;
        screen.mainUiPanel.homeBtn.IsInteractive = screen.mainUiPanel.resetBtn.IsInteractive = false;
        if (isPass)
        {
            teamAway.FailGame();
            teamHome.MoveToDance();
        }
        else
        {
            teamAway.MoveToDance();
            teamHome.FailGame();
            // Not after the ball, which may roll far away.
            screen.mainCamera!.Get<CameraFollow>()!.ChangeMode(CameraMode.ShowTime);
            Log.Info("---Game Over-->");
        }

        // A loss runs the fail action before this returns, so the lines below come after it; a win
        // keeps its action until the confetti is over.
        screen.GameOver(isPass);
        UIManager.IsGamePlay = false;
        LiveBroadcast.BroadcastEvent(isPass);
        World.Sounds.Play(isPass ? "crowd cheer" : "crowd groan");
    }
}
