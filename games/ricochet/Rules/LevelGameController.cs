using System.Collections;

namespace ZoDoziruZoveravi;

/// <summary>Knows the names and layers of a level, counts who still dances, and decides how it ends.</summary>
public sealed class LevelGameController : ComponentSingleton<LevelGameController>
{
    // Tags of what a ray can meet.
    public const string wallTag = "tag1", ironTag = "tag2", woodTag = "tag3", enemyTag = "tag4", playerTag = "tag5", hostageTag = "tag6", tntTag = "tag7",
        linkTag = "tag8", deadTag = "tag9", bodyTag = "tag10";

    /// <summary>Layers: seen by the line and by rays; the player and parts of somebody, seen by rays only; nobody's any more.</summary>
    public const int canDetectLayer = 12, playerLayer = 15, bodyDetectLayer = 13, cantDetectLayer = 14;

    /// <summary>Where there is no row for a level.</summary>
    private const int UsualRays = 3, UsualBounces = 15;

    /// <summary>Seconds after the last ray, and as many more as something falls at that speed, though not for ever.</summary>
    private const float ResultDelay = 1, Falling = 1, Patience = 2;

    public int levelID = 1;
    public Player player = null!;

    /// <summary>The first level shows how one aims: she looks where this finger goes, until somebody touches the screen.</summary>
    public Transform? noviceGuideFinger;

    public Sound gameVictoryAudio = null!, gameDefeatAudio = null!;

    /// <summary>Something in the level rejoices or is sorry.</summary>
    public event Action? victoryEvent, defeatEvent;

    public bool isGameOver { get; private set; }

    /// <summary>Why it was lost: nobody, if rays ran out.</summary>
    public StruckObject? Victim { get; private set; }

    public int enemyCount { get; private set; }

    public (int Rays, int Bounces) Numbers =>
        CSVDataLoader.Instance.TryGet(levelID, out var row) ? (row.BulletCount, row.BulletReflectCount) : (UsualRays, UsualBounces);

    public void EnemyAdd() => enemyCount++;

    /// <summary>Whoever was hit last.</summary>
    public StruckObject? LastHit { get; private set; }

    public void EnemyDead(StruckObject rogue)
    {
        LastHit = rogue;
        if (--enemyCount <= 0) DetectGameResult();
    }

    /// <summary>The last ray has ended. What it cut loose may still hit somebody.</summary>
    public IEnumerator WatchTheLast()
    {
        yield return ResultDelay;
        yield return Settling.While(World, static body => body.Velocity.Y < -Falling, Patience);
        DetectGameResult();
    }

    /// <summary>After the last rogue, and after the last ray.</summary>
    public void DetectGameResult()
    {
        if (player.isDead || enemyCount > 0) Game_Fail();
        else Game_Success();
    }

    public void Game_Fail(StruckObject? victim = null)
    {
        if (isGameOver) return;
        Victim = victim;
        End(gameDefeatAudio, defeatEvent);
        ZoDoziruZoveraviEnter.Instance.Fail();
    }

    public void Game_Success()
    {
        if (isGameOver) return;
        End(gameVictoryAudio, victoryEvent);
        ZoDoziruZoveraviEnter.Instance.Success();
    }

    /// <summary>The player gives up.</summary>
    public void Game_Quit()
    {
        isGameOver = true;
        player.GameOver();
        ZoDoziruZoveraviEnter.Instance.Fail();
    }

    public void ReLoadScene()
    {
        player.GameOver();
        ZoDoziruZoveraviEnter.Instance.Reset();
    }

    /// <summary>There is nothing to leave or to begin again any more.</summary>
    public void CloseButton() => GameSigns.HideAll(World);

    protected override void OnStart()
    {
        player.StartGame();
        if (noviceGuideFinger != null) noviceGuideFinger.MoveBy(new(-0.6f, 1.2f, 0), 1.2f).Ease(Ease.SineInOut).PingPong();
    }

    protected override void OnUpdate()
    {
        if (noviceGuideFinger == null || !noviceGuideFinger.Object.IsActive) return;
        if (World.Input.WentDown) noviceGuideFinger.Object.SetActive(false);
        else player.NoviceGuideAim(noviceGuideFinger.Position.X, noviceGuideFinger.Position.Y);
    }

    private void End(Sound sound, Action? told)
    {
        isGameOver = true;
        // Above the last hit, which is still heard.
        World.Sounds.Play(sound, 0.7f);
        told.Tell();
        CloseButton();
        player.GameOver();
    }
}
