namespace GrowArena;

/// <summary>Begins a level, sends the rivals by their timetable, and reports how it ended.</summary>
[Order(-10)]
public sealed class ArenaGameManager : ComponentSingleton<ArenaGameManager>
{
    private const float StartDelay = 0.1f, ResultDelay = 0.5f;

    public int levelID = 1;

    /// <summary>Seconds of the duel with the boss.</summary>
    public float finalTime = 6;

    /// <summary>The space key begins again what happens at the start.</summary>
    public bool hasTestKey;

    public SoundSource? bgm;

    public EventList failedEvent { get; } = new();
    public EventList succeededEvent { get; } = new();
    public EventList finalFightEvent { get; } = new();
    public EventList backEvent { get; } = new();
    public EventList retryEvent { get; } = new();

    public LevelData data { get; private set; } = null!;
    public Player player { get; private set; } = null!;
    public PlayerInput playerInput { get; private set; } = null!;

    /// <summary>Since the player can move.</summary>
    public float curTime { get; private set; }

    /// <summary>The next line of the timetable.</summary>
    public int createIndex { get; private set; }

    [field: NotStored] public bool isGameStart { get; set; }
    public bool isGameOver { get; private set; }
    public bool isSucceeded { get; private set; }
    public bool isBack { get; private set; }
    public bool isRetry { get; private set; }

    public void GameStart()
    {
        player.GameStart();
        playerInput.GameStart();
        ArenaCameraManager.Instance!.GameStart();
    }

    public void GameSucceeded()
    {
        if (isBack || isRetry) return;
        isGameOver = true;
        isSucceeded = true;
        CallLater(nameof(SuccessCall), ResultDelay);
    }

    public void GameFailed()
    {
        if (isBack || isRetry) return;
        isGameOver = true;
        CallLater(nameof(FailedCall), ResultDelay);
    }

    public void SuccessCall() => GameCallBack(CallBackType.Succeeded);

    public void FailedCall() => GameCallBack(CallBackType.Failed);

    public void GameCallBack(CallBackType type)
    {
        if (type == CallBackType.Failed) GrowArenaEnter.Instance.Fail();
        else GrowArenaEnter.Instance.Success();
    }

    /// <summary>The player leaves: what was about to be reported does not count any more.</summary>
    public void Btn_Back()
    {
        isBack = true;
        Stop(backEvent);
    }

    public void Btn_Retry()
    {
        isRetry = true;
        Stop(retryEvent);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        player = Object.GetBelow<Player>()!;
        playerInput = Object.GetBelow<PlayerInput>(inactive: true)!;
        data = Get<LevelData>()!;
    }

    protected override void OnStart()
    {
        GrowArenaEnter.Instance.curLevelID = levelID;
        if (bgm != null) bgm.Volume = GrowArenaEnter.bgmVolume;
        failedEvent.Add(GameFailed);
        succeededEvent.Add(GameSucceeded);
        CallLater(nameof(GameStart), StartDelay);
    }

    protected override void OnUpdate()
    {
        if (hasTestKey && World.Input.DidKeyGoDown(Key.Space)) GameStart();
        if (!isGameStart || isGameOver) return;
        curTime += Clock.Delta;
        if (createIndex >= data.spawnTime.Length || curTime < data.spawnTime[createIndex]) return;
        var items = ItemManager.Instance!;
        items.CreateEnemy(data.spawnLevel[createIndex++], false);
        if (createIndex == data.spawnTime.Length) items.isFinalEnemy = true;
    }

    private void Stop(EventList told)
    {
        if (isGameOver) CancelCalls(isSucceeded ? nameof(SuccessCall) : nameof(FailedCall));
        told.Raise();
    }
}

/// <summary>The numbers of a level.</summary>
public sealed class LevelData : Component
{
    /// <summary>Shares of what lies on the ground; together they are 1.</summary>
    public const float rate_Food = 0.439f, rate_Obstacle_S = 0.013f, rate_Obstacle_M = 0.009f, rate_Obstacle_L = 0.007f, rate_Poison = 0.06f,
        rate_Attack = 0.09f, rate_Destroy = 0.382f;

    /// <summary>When rivals come, in seconds, and how strong each is.</summary>
    public float[] spawnTime = [];

    /// <inheritdoc cref="spawnTime"/>
    public int[] spawnLevel = [];

    public int bossLevel;

    /// <summary>Where the second, third and fourth shape begin. At the last one everybody is full grown.</summary>
    public int[] playerEvolveLevel = [10, 20, 40];

    public int playerStartLevel = 5;

    /// <summary>What a bite does in each shape.</summary>
    public int[] playerDamage = [1, 2, 3, 4];

    public int enemyDamage = 1;
    public int foodLevel = 1;
    public int obstacleHP = 3;
    public int reduceHP = 1;

    /// <summary>From half to full size.</summary>
    public float SizeAt(int level) => 0.5f + 0.5f * Math.Clamp(level / (float)playerEvolveLevel[^1], 0, 1);

    /// <summary>The shape that belongs to a level, from 0 to 3.</summary>
    public int StageAt(int level)
    {
        for (var stage = playerEvolveLevel.Length; stage > 0; stage--)
            if (level >= playerEvolveLevel[stage - 1]) return stage;
        return 0;
    }
}
