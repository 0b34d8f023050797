using System.Collections;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>A bout: it is won when all opponents are in the water, and lost when the player is.</summary>
public sealed class JaroPlatformDuelQuibLevel : QuibLevel
{
    private const float Slow = 0.5f, SlowSeconds = 1, LastHit = 0.35f, LastHitSeconds = 0.45f;

    /// <summary>The bout after this one.</summary>
    public JaroPlatformDuelQuibLevel? next;

    /// <summary>Seconds between two shots of an opponent.</summary>
    public float aiShootTime = 5;

    public PlatformDuelBulletPool? bulletPool;

    private Routine? slowness;

    public PlatformDuelPlayer? player { get; private set; }

    public List<PlatformDuelPlayer> enemys { get; } = [];

    /// <summary>It has been decided.</summary>
    public bool gameEnd { get; private set; }

    public bool IsPlayed => Root.running && !gameEnd;

    public override IEnumerator InitLevel()
    {
        enemys.Clear();
        foreach (var duellist in Object.GetAllBelow<PlatformDuelPlayer>())
        {
            if (duellist.isPlayer) player = duellist;
            else enemys.Add(duellist);
        }

        yield return null;
    }

    /// <summary>Whoever falls at last, falls slowly.</summary>
    public void Savour(PlatformDuelPlayer struck)
    {
        if (gameEnd || slowness is { IsRunning: true } || struck.isDead || struck.isPlayer || enemys.Exists(other => other != struck && !other.isDead)) return;
        slowness = StartRoutine(SlowDown(LastHit, LastHitSeconds, null));
    }

    /// <summary>Somebody has died.</summary>
    public void CheckGameResult()
    {
        if (gameEnd) return;
        if (enemys.TrueForAll(enemy => enemy.isDead)) GameWin();
        else if (player!.isDead) GameFail();
    }

    private void GameWin()
    {
        player!.Cheer();
        Finish(Root.Any<QuibLevelMgr>()!.SetCurLevel);
    }

    private void GameFail()
    {
        foreach (var enemy in enemys)
            if (!enemy.isDead) enemy.Cheer();
        Finish(Root.Any<ProgressMgr>()!.FireFailRun);
    }

    private void Finish(Action then)
    {
        gameEnd = true;
        slowness?.Stop();
        slowness = StartRoutine(SlowDown(Slow, SlowSeconds, then));
    }

    private IEnumerator SlowDown(float scale, float seconds, Action? then)
    {
        World.Clock.Scale = scale;
        yield return seconds;
        World.Clock.Scale = 1;
        then?.Invoke();
    }
}
