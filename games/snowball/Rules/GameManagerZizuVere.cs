using System.Collections;

namespace ZizuVere;

public enum PlayerColor
{
    blue,
    purple,
    red,
    green,
}

/// <summary>Knows the course and who runs on it, and ends the race when the first one is at the flag.</summary>
[Order(-10)]
public sealed class GameManagerZizuVere : ComponentSingleton<GameManagerZizuVere>
{
    private const float ResultDelay = 2;

    public int levelID = 1;

    /// <summary>From the start to the flag, in order.</summary>
    public List<Stretch> course = [];

    /// <summary>Where the flag stands.</summary>
    public float Finish;

    public PlayerControl player { get; private set; } = null!;

    public List<EnemyControl> enemyCon { get; } = [];

    public List<Racer> Racers { get; } = [];

    /// <summary>Somebody has won.</summary>
    public bool isOver { get; private set; }

    public Racer? Winner { get; private set; }

    /// <summary>The first touch starts the race.</summary>
    public bool HasBegun { get; private set; }

    public PlayerColor playerColor => player.color;

    /// <summary>Seconds since the level is there.</summary>
    public float GameTime => Clock.Time;

    /// <summary>What lies at a place along the course.</summary>
    public Stretch At(float z)
    {
        foreach (var stretch in course)
            if (z < stretch.To) return stretch;
        return course[^1];
    }

    /// <summary>The field before or after a stretch.</summary>
    public Stretch Next(Stretch stretch, int way) => course[Math.Clamp(course.IndexOf(stretch) + way, 0, course.Count - 1)];

    /// <summary>She was first.</summary>
    public void GameOverSuccess() => Arrive(player);

    /// <summary>One of the others was: whoever is farthest.</summary>
    public void GameOverFail() => Arrive(enemyCon.MaxBy(static racer => racer.Place.Y)!);

    public void ReLoadScene() => ZizuVereEnter.Instance.Reset();

    /// <summary>Somebody has touched the flag; only the first one counts.</summary>
    public void Arrive(Racer racer)
    {
        if (isOver) return;
        (isOver, Winner) = (true, racer);
        UIManager.Instance!.CloseUI();
        World.Effects.Play("confetti", racer.Transform.Position + new Vector3(0, 2.5f, 0));
        StartRoutine(End(racer == player));
    }

    protected override void OnStart()
    {
        Racers.AddRange(Object.GetAllBelow<Racer>());
        player = Racers.OfType<PlayerControl>().First();
        enemyCon.AddRange(Racers.OfType<EnemyControl>());
        if (CSVDataLoader.Instance.CSVDataList.ElementAtOrDefault(levelID - 1) is not { Level: > 0 } row) return;
        SetPlayerAndEnemyCollectTime(row.PlayerMaxCollectNeedTime, row.RedEnemyMaxCollectNeedTime, row.GreenEnemyMaxCollectNeedTime,
            row.PurpleEnemyMaxCollectNeedTime);
        SetPlayerAndEnemyMoveSpeedAndSnowRotate(row.PlayerMoveSpeed, row.RedEnemyMoveSpeed, row.GreenEnemyMoveSpeed, row.PurpleEnemyMoveSpeed,
            row.AllCharacterSnowBallRotateSpeed);
    }

    protected override void OnUpdate()
    {
        if (!HasBegun && World.Input.WentDown) HasBegun = true;
    }

    public void SetPlayerAndEnemyCollectTime(float playerTime, float redEnemyTime, float greenTime, float purpleTime)
    {
        foreach (var racer in Racers) racer.collectMaxNeedTime = Of(racer, playerTime, redEnemyTime, greenTime, purpleTime);
    }

    public void SetPlayerAndEnemyMoveSpeedAndSnowRotate(float playerSpeed, float redEnemySpeed, float greenSpeed, float purpleSpeed, float snowRoate)
    {
        foreach (var racer in Racers) (racer.Speed, racer.snowRotateSpeed) = (Of(racer, playerSpeed, redEnemySpeed, greenSpeed, purpleSpeed), snowRoate);
    }

    private static float Of(Racer racer, float player, float red, float green, float purple) =>
        racer is PlayerControl ? player : racer.color switch { PlayerColor.red => red, PlayerColor.green => green, _ => purple };

    private IEnumerator End(bool isWon)
    {
        yield return Wait.Seconds(ResultDelay);
        if (isWon) ZizuVereEnter.Instance.Succeed();
        else ZizuVereEnter.Instance.Fail();
    }
}

/// <summary>A part of the course: a field of snow, or what lies between two fields.</summary>
public sealed class Stretch : Component
{
    public float From, To;

    /// <summary>Half of what one can run on.</summary>
    public float HalfWidth = 4.5f;

    /// <summary>How high it begins and ends.</summary>
    public float Low, High;

    /// <summary>Ways to be built over it, one for each racer. None on a field.</summary>
    public List<GiveItem> Ways = [];

    /// <summary>What carries somebody over it.</summary>
    public List<JiGuan> Rides = [];

    public bool IsField => Ways.Count == 0 && Rides.Count == 0;

    public float Middle => (From + To) / 2;

    public GiveItem? WayOf(Racer racer) => Ways.Find(way => way.itemColor == racer.color);

    public float HeightAt(float z) => Maths.Blend(Low, High, (z - From) / (To - From));
}
