/*
 * Takes one race from loading to its result, and defines the numbers, layers and tags the rest
 * agrees on. OnInit asks for two runners and a course; the arrival that completes the three sets
 * the sky, reports that all is ready and has the course place the runners. After that a touch
 * outside the interface starts the intro. The end sets the state and is broadcast through
 * EventManager, which calls listeners by number.
 */
namespace PartsRace;

/// <summary>
/// Idle comes first and so is the default: a new race is in it without being told.
/// </summary>
public enum GameState
{
    /// <summary>Waits for the first touch.</summary>
    Idle,
    Playing,
    End,
}

public abstract class BaseEntity : Component
{
    protected bool _destroyed;

    /// <summary>
    /// A subclass with its own OnDestroy has to call this one, or the flag stays false.
    /// </summary>
    protected override void OnDestroy() => _destroyed = true;
}

/// <summary>Runs one race.</summary>
public sealed class GameManager : BaseEntity
{
    /// <summary>
    /// Two runners and the course.
    /// </summary>
    private const int Assets = 3;

    public static GameManager? Instance => Only<GameManager>.Instance;

    private SceneObject uiGo = null!;
    private LevelView levelView = null!;
    private int _loadCount;

    [field: NotStored] public Camera GameCamera { get; private set; } = null!;
    [field: NotStored] public Level? CurLevel { get; private set; }
    [field: NotStored] public LevelStaticItem LevelStaticItem { get; private set; } = null!;
    [field: NotStored] public GameState State { get; set; }
    [field: NotStored] public SceneObject? Runner { get; set; }
    /// <summary>
    /// Null until loaded, and again on a course without a rival, where Level.InitPlayer destroys
    /// him.
    /// </summary>
    [field: NotStored] public SceneObject? AiRunner { get; set; }

    internal CameraAnimatorController Intro => GameCamera.Get<CameraAnimatorController>()!;

    public void OnInit()
    {
        LevelStaticItem = StaticPool.Levels.GetByKey(PartsRaceEnter.Instance.Level)
            ?? throw new InvalidOperationException($"No line of the table is for level {PartsRaceEnter.Instance.Level}.");
        // The loads may end in any order, since each arrival counts itself and then checks whether
        // it was the last.
        ResMgr.Instance.LoadAsync<SceneObject>(PartsRaceEnter.Folder + "elements/airunner.prefab", asset => Take(asset, made => AiRunner = made));
        ResMgr.Instance.LoadAsync<SceneObject>(PartsRaceEnter.Folder + "elements/runner.prefab", asset => Take(asset, made => Runner = made));
        // Needs LevelStaticItem, whose Lv gives the path.
        LoadLevel();
    }

    /// <summary>
    /// In lower case, a table name such as Level3 gives levels/level3.prefab, the form that
    /// PartsRaceEnter.AssetsOf lists.
    /// </summary>
    public void LoadLevel() =>
        ResMgr.Instance.LoadAsync<SceneObject>($"{PartsRaceEnter.Folder}levels/{LevelStaticItem.Lv.ToLowerInvariant()}.prefab", OnLoadLevelEnd);

    public void OnLoadLevelEnd(SceneObject? asset)
    {
        // What did not come is not counted, so the race does not become ready without it.
        if (asset == null) return;
        _loadCount++;
        CurLevel = World.Instantiate(asset, Transform).Get<Level>()!;
        // Comes last: if this was the third arrival, InitPlayer is called on CurLevel at once.
        CheckLoadComplete();
    }

    public void CheckLoadComplete()
    {
        if (_loadCount != Assets) return;
        var air = World.Drawing.Surroundings;
        // The table holds its colours without the leading sign.
        air.SkyTop = ("#" + LevelStaticItem.CameraColor).ToColor();
        air.SkyLow = ("#" + LevelStaticItem.FogColor).ToColor();
        air.FogColor = ("#" + LevelStaticItem.FogColor).ToColor();
        PartsRaceEnter.Instance.AllResourceLoadComplete();
        CurLevel!.InitPlayer();
    }

    /// <summary>
    /// Leaves State as it is; OnUpdate calls this only while it is Idle.
    /// </summary>
    public void StartGame()
    {
        if (State == GameState.End) return;
        Intro.OnStartGame();
        DestroyGuide();
    }

    public void ShowGuide() => uiGo.Transform.Find("guide")?.Object.SetActive(true);

    public void DestroyGuide()
    {
        // Only switched off, in spite of the name, so that ShowGuide can find it again when an
        // idle race is restarted.
        if (uiGo.Transform.Find("guide") is { } guide) guide.Object.SetActive(false);
        GameSigns.HideHint(World);
    }

    public void CheckProgress(Transform runner)
    {
        // At 150 of 600 the bar gets 0.25. Off the road it keeps its last value. Before the Start
        // event no piece is sorted, so the distance is null and nothing is divided by a length of
        // zero.
        if (CurLevel != null && GetCurDistance(runner) is { } way) levelView.UpdateProgress(way / CurLevel.TotalDistance);
    }

    /// <summary>Nothing when it is nowhere near the road.</summary>
    public float? GetCurDistance(Transform runner) => CurLevel!.CalculateCurDistance(runner);

    public void OnUpdateSpeed(float oldSpeed, float speed, bool isUp) => levelView.OnUpdateSpeed(oldSpeed, speed, isUp);

    public bool CheckIsAiLevel() => CurLevel!.IsAiLevel;

    public void Success()
    {
        // Set before the broadcast, so that listeners find the race over already.
        State = GameState.End;
        EventManager.Instance.Broadcast(EventDefine.Win);
    }

    public void Fail()
    {
        State = GameState.End;
        EventManager.Instance.Broadcast(EventDefine.Defeat);
    }

    protected override void OnCreate()
    {
        Only<GameManager>.Instance = this;
        GameCamera = Object.GetBelow<Camera>()!;
        uiGo = Transform.Find("UI")!.Object;
        levelView = uiGo.GetBelow<LevelView>(true)!;
    }

    protected override void OnUpdate()
    {
        // A touch on a button must not start the race, nor one that comes before everything is
        // loaded.
        if (_loadCount == Assets && State == GameState.Idle && World.Input.WentDown && !World.Pointers.IsOverInterface(World.Input.Position)) StartGame();
    }

    private void Take(SceneObject? template, Action<SceneObject> keep)
    {
        if (template == null) return;
        _loadCount++;
        var made = World.Instantiate(template, Transform);
        // Stays hidden until Level.InitPlayer has put it in its place.
        made.SetActive(false);
        // Stored before the check, because InitPlayer reads both runners from here.
        keep(made);
        CheckLoadComplete();
    }
}

/// <summary>What happens in a race, by number.</summary>
public sealed class EventManager
{
    private static readonly PerGame<EventManager> One = new(() => new());

    private readonly StrictEvents<int> _eventDic = new();

    public static EventManager Instance => One.Value;

    public void AddListener(int id, Action listener) => _eventDic.Add(id, listener);

    public void AddListener<T>(int id, Action<T> listener) => _eventDic.Add(id, listener);

    public void RemoveListener(int id, Action listener) => _eventDic.Remove(id, listener);

    public void RemoveListener<T>(int id, Action<T> listener) => _eventDic.Remove(id, listener);

    public void Broadcast(int id) => _eventDic.Tell<Action>(id, static listener => listener());

    /// <summary>For scripts, which name no types.</summary>
    public void Broadcast(int id, object? argument) => _eventDic.TellValues(id, argument);

    /// <summary>
    /// T has to agree with the type the listener was added with, as PlayerCollectable does for
    /// TriggerCollectable.
    /// </summary>
    public void Broadcast<T>(int id, T argument) => _eventDic.Tell<Action<T>>(id, listener => listener(argument));
}

public static class EventDefine
{
    public const int Defeat = 100, Win = 101, Start = 102, Reset = 103;

    /// <summary>With what the player holds now.</summary>
    public const int TriggerCollectable = 104;
}

public static class LayerDefine
{
    /// <summary>Road, walls, slopes, and the beds of water and snow.</summary>
    public const int LAYER_TERRAIN = 12;

    public const int LAYER_PLAYER = 13;
    public const int LAYER_OBSTACLE = 14;
    public const int LAYER_COLLECTABLE = 15;
    /// <summary>
    /// Rays take one bit for each layer, not its number: 1 &lt;&lt; 12 is 4096, and with 1 &lt;&lt;
    /// 14, which is 16384, ground makes 20480.
    /// </summary>
    public const int LAYERMASK_TERRAIN = 1 << LAYER_TERRAIN;
    public const int LAYERMASK_OBSTACLE = 1 << LAYER_OBSTACLE;
    public const int LAYERMASK_GROUND = LAYERMASK_TERRAIN | LAYERMASK_OBSTACLE;
}

public static class TagsDefine
{
    /// <summary>
    /// TagWall is given out by Level.OnStartGame, to colliders with the names of walls.
    /// </summary>
    public const string TagSlope = "tag1", TagWater = "tag2", TagSnow = "tag3", TagNos = "tag4", TagPushBox = "tag5", TagWall = "tag6";
}
