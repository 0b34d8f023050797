using System.Collections;

namespace ZizuVere;

public enum PlayerColor
{
    blue,
    purple,
    red,
    green,
}

/// <summary>What something on the course is, by the tag of its collider.</summary>
public static class AllTarget
{
    public const string player = "tag1", enemy = "tag2", Ground = "tag3", JiGuan = "tag4", ZhongDian = "tag5";
}

/// <summary>Knows the course and who runs on it, and ends the race when the first one is at the flag.</summary>
[Order(-10)]
public sealed class GameManagerZizuVere : ComponentSingleton<GameManagerZizuVere>
{
    private const float ResultDelay = 2;

    public int levelID = 1;

    /// <summary>How strongly the sun shines.</summary>
    public float LightIntensity = 1;

    /// <summary>From the start to the flag, in order.</summary>
    public List<Stretch> course = [];

    public PlayerControl player { get; private set; } = null!;

    /// <summary>Those who are still in the race.</summary>
    public List<EnemyControl> enemyCon { get; } = [];

    /// <summary>What the ways of the player are dyed with.</summary>
    public PlayerColor playerColor { get; private set; }

    public SceneLight? thisMainLight { get; private set; }

    /// <summary>Who was at the flag first: the body that one sees.</summary>
    [field: NotStored] public Transform? Winner { get; private set; }

    /// <summary>The first touch starts the race.</summary>
    public bool HasBegun => UIManager.Instance is not { isFirst: true };

    /// <summary>Seconds since the race began.</summary>
    public float GameTime { get; private set; }

    /// <summary>What lies at a place along the course.</summary>
    public Stretch At(float z)
    {
        foreach (var stretch in course)
            if (z < stretch.To) return stretch;
        return course[^1];
    }

    /// <summary>The field before or after a stretch.</summary>
    public Stretch Next(Stretch stretch, int way) => course[Math.Clamp(course.IndexOf(stretch) + way, 0, course.Count - 1)];

    public void SetPlayerAndEnemyCollectTime(float playerTime, float redEnemyTime, float greenTime, float purpleTime)
    {
        Gather();
        player.collectMaxNeedTime = playerTime;
        foreach (var racer in enemyCon) racer.collectMaxNeedTime = Of(racer, racer.collectMaxNeedTime, redEnemyTime, greenTime, purpleTime);
    }

    public void SetPlayerAndEnemyMoveSpeedAndSnowRotate(float playerSpeed, float redEnemySpeed, float greenSpeed, float purpleSpeed,
        float snowRoate)
    {
        Gather();
        player.Speed = playerSpeed;
        player.snowRotateSpeed = snowRoate;
        foreach (var racer in enemyCon)
        {
            racer.Speed = Of(racer, racer.Speed, redEnemySpeed, greenSpeed, purpleSpeed);
            racer.snowRotateSpeed = snowRoate;
        }
    }

    /// <summary>The player was first.</summary>
    public void GameOverSuccess()
    {
        Winner = player.playerRotate;
        StartRoutine(End(true));
    }

    /// <summary>One of the others was, and has left the list.</summary>
    public void GameOverFail(EnemyControl winner)
    {
        Winner = winner.playerRotate;
        player.GameOver();
        StartRoutine(End(false));
    }

    public void ReLoadScene() => ZizuVereEnter.Instance.Reset();

    protected override void OnCreate()
    {
        base.OnCreate();
        // Whoever runs moves in fixed steps, and is seen in each frame.
        Clock.FixedStep = Stage.UsualFrame;
    }

    protected override void OnEnable()
    {
        thisMainLight = GetBelow<SceneLight>();
        if (thisMainLight != null) thisMainLight.Surroundings.Sun *= LightIntensity;
    }

    protected override void OnStart()
    {
        Gather();
        ZizuVereEnter.Instance.currLevelID = levelID;
    }

    protected override void OnUpdate()
    {
        if (HasBegun) GameTime += Clock.Delta;
    }

    private void Gather()
    {
        if (player != null) return;
        player = GetBelow<PlayerControl>()!;
        playerColor = player.color;
        enemyCon.AddRange(Object.GetAllBelow<EnemyControl>());
    }

    /// <summary>By the colour of a racer; a blue one keeps what it has.</summary>
    private static float Of(EnemyControl racer, float own, float red, float green, float purple) =>
        racer.color switch { PlayerColor.red => red, PlayerColor.green => green, PlayerColor.purple => purple, _ => own };

    private IEnumerator End(bool isWon)
    {
        if (isWon) GameEntry.Of(World)?.IsWon = true;
        World.Effects.Play("confetti", Winner!.Position + new Vector3(0, 2.5f, 0));
        foreach (var racer in enemyCon) racer.GameOver();
        yield return Wait.Seconds(ResultDelay);
        var sounds = AudioManager.Instance!;
        (isWon ? sounds.audio_victory : sounds.audio_fail).Play();
        if (isWon) ZizuVereEnter.Instance.Succeed();
        else ZizuVereEnter.Instance.Fail();
    }
}
