namespace CarChase;

/// <summary>Builds a level from its row of the table, counts the lives and tells how it ended.</summary>
public sealed class GameManager : SingletonBehaviour<GameManager>
{
    private const string EnemyStr = "enemy", PlayerStr = "player", DifficultyStr = "difficulty", MapStr = "map";

    /// <summary>Columns that a table may leave out.</summary>
    private const string FasterStr = "faster", BlocksStr = "blocks", BehindStr = "behind";

    /// <summary>
    /// Where the first police cars are before it begins. In the first level they soon meet each other, and one learns what it is about.
    /// Later they come one after the other, and the player has to see to it.
    /// </summary>
    private static readonly Vector3[] Abreast = [new(-2.7f, -8.8f, 0), new(2.8f, -10.4f, 0), new(-1.6f, -20, 0)],
        InARow = [new(1.4f, -8.8f, 0), new(-1.8f, -17, 0), new(1.6f, -26, 0), new(-1.4f, -35, 0), new(0, -44, 0)];

    /// <summary>Seconds in which the last wreck can be seen.</summary>
    private const float ResultAfter = 1;

    /// <summary>A line of column names, then one for each level.</summary>
    public TextAsset dataText_ = null!;

    public Emitter? successEffect;

    private readonly List<Dictionary<string, string>> data = [];
    private Dictionary<string, Action> btnNames = [];
    private Tween? bump;

    /// <summary>The result was told.</summary>
    [field: NotStored] public bool gameIsFinish { get; set; }

    [field: NotStored] public CarList carTypeList { get; set; } = null!;

    public int level { get; private set; }

    public PlayerController playerController { get; private set; } = null!;

    /// <summary>The sleeping car that all police cars are copies of.</summary>
    public EnemyStateMachine enemyStateMachine { get; private set; } = null!;

    public EnemyManager enemyManager { get; private set; } = null!;

    public int playerMaxHealth { get; } = 3;

    public int playerHealth { get; private set; } = 3;

    /// <summary>It is decided, and will be told in a moment.</summary>
    public bool IsgameOver { get; private set; }

    public void Init(int levelId, Dictionary<string, Action> _btnNames)
    {
        level = levelId;
        btnNames = _btnNames;
        gameIsFinish = false;
        LoadDataFromCsv(dataText_.Text);
        InitPlayer(levelId);
        InitEnemy(levelId);
        InitMap(levelId);
        GetBelow<GamePanel>()!.SetLevelText(levelId);
    }

    /// <summary>The scene of the quarter in which a level is played.</summary>
    public string QuarterOf(int levelId)
    {
        LoadDataFromCsv(dataText_.Text);
        return GetBelow<MapMoveManager>(true)!.QuarterOf(levelId >= 1 && levelId <= data.Count ? Read(levelId, MapStr) : 1);
    }

    public void LoadDataFromCsv(string datatext)
    {
        data.Clear();
        var lines = datatext.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        var columnNames = lines[0].Split(',');
        foreach (var line in lines.AsSpan(1))
        {
            var row = new Dictionary<string, string>();
            // Tables often end in several columns without a name.
            foreach (var (name, cell) in columnNames.Zip(line.Split(','))) row[name] = cell;
            data.Add(row);
        }
    }

    public void PlayerGetHurt(int i)
    {
        playerHealth -= i;
        EventCenter.OnPlayerHurted(playerHealth, playerMaxHealth);
        if (bump is not { IsRunning: true }) bump = playerController.Transform[0].PunchScale(new(0.5f, -0.3f, 0), 0.35f, 5);
        if (playerHealth > 0) return;
        playerController.Get<DestoryEffect>()!.DestorySelf();
        playerController.Enabled = false;
        GameFail();
    }

    public void GameFail()
    {
        if (IsgameOver || gameIsFinish) return;
        IsgameOver = true;
        PlayerDie();
        CallLater(() =>
        {
            if (gameIsFinish) return;
            btnNames["Fail"]();
            AudioManager.Instance!.PlaySound("10lose");
        }, ResultAfter);
    }

    public void GameSuccess()
    {
        if (IsgameOver || gameIsFinish) return;
        IsgameOver = true;
        GameEntry.Of(World)?.IsWon = true;
        enemyManager.StopGenerateEnemyAndDestoryAll(true);
        CallLater(() =>
        {
            if (gameIsFinish) return;
            if (successEffect != null) successEffect.Play();
            btnNames["Success"]();
            AudioManager.Instance!.PlaySound("09win");
        }, ResultAfter);
    }

    /// <summary>The police gives up.</summary>
    public void PlayerDie() => enemyManager.PlayerDie();

    public void StartGame(bool isStart)
    {
        if (isStart) enemyManager.StartInitEnemycoroutine();
        playerController.isStartGame = isStart;
    }

    public void StopGame(bool destoryAll)
    {
        enemyManager.StopGenerateEnemyAndDestoryAll(destoryAll);
        foreach (var sound in Object.GetAllBelow<SoundSource>()) sound.Stop();
    }

    private void InitPlayer(int levelId)
    {
        playerController = MakeCar(Read(levelId, PlayerStr), "玩家车类型").Add<PlayerController>();
        GetBelow<CarCamFollow>()!.Init(playerController.Transform);
    }

    private void InitEnemy(int levelId)
    {
        enemyStateMachine = MakeCar(Read(levelId, EnemyStr), "敌人类型").Add<EnemyStateMachine>();
        enemyStateMachine.Object.SetActive(false);
        enemyManager = GetBelow<EnemyManager>()!;
        enemyManager.InitEnemyManager(playerController, enemyStateMachine, Read(levelId, DifficultyStr));
        enemyManager.MoreSpeed = ReadMore(levelId, FasterStr);
        var places = levelId == 1 ? Abreast : InARow;
        enemyManager.LetWait(places.AsSpan(0, Math.Clamp(ReadMore(levelId, BehindStr), 0, places.Length)));
    }

    private void InitMap(int levelId)
    {
        var map = Read(levelId, MapStr);
        Log.Info($"地图类型{map}");
        GetBelow<MapMoveManager>()!.InitMap(map, ReadMore(levelId, BlocksStr));
    }

    private int ReadMore(int levelId, string column) => data[levelId - 1].ContainsKey(column) ? Read(levelId, column) : 0;

    private SceneObject MakeCar(int type, string kind)
    {
        var isKnown = type >= 1 && type <= carTypeList.carList.Count;
        Log.Info(isKnown ? $"{kind}{type}" : $"{kind}超过范围{type}");
        var car = World.Instantiate(carTypeList.carList[isKnown ? type - 1 : 0], Vector3.Zero, Quaternion.Identity, Transform);
        car.SetActive(true);
        return car;
    }

    /// <summary>What is no number counts as 0; without the cell there is no such level.</summary>
    private int Read(int levelId, string column)
    {
        if (levelId < 1 || levelId > data.Count || !data[levelId - 1].TryGetValue(column, out var cell))
            throw new InvalidDataException($"The table of levels has no '{column}' for level {levelId}.");
        return int.TryParse(cell, out var number) ? number : 0;
    }
}
