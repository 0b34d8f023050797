/*
 * Runs one bout from its setup to its result. QuibLevelMgr switches the bout on and starts
 * InitLevel, which sorts the duellists, arms the player, sets camera, signs and pace, and lets
 * input in at the end. CheckGameResult then leads to GameWin or GameFail, and both go through
 * Finish, which closes the bout, slows the game and afterwards calls for the next bout or the
 * failed run. The gameEnd flag keeps later deaths and hits from changing anything.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>A bout: it is won when all opponents are in the water, and lost when the player is.</summary>
public sealed class JaroPlatformDuelQuibLevel : QuibLevel
{
    private const int LastTutorial = 3;
    /// <summary>
    /// The first pair is for the end of the bout, the second for a hit on the last opponent.
    /// </summary>
    private const float Slow = 0.5f, SlowSeconds = 1, LastHit = 0.3f, LastHitSeconds = 0.4f;

    public PlatformDuelBulletPool? bulletPool;

    /// <summary>Of the first opponent.</summary>
    public Sprite? face;

    /// <summary>The level it is fought in; 0 takes the one that is played.</summary>
    public int BelongLevelIndex;

    /// <summary>
    /// The latest slowdown, whether from Savour or Finish; both look at it so that two do not set
    /// the pace at once.
    /// </summary>
    private Routine? slowness;

    /// <summary>Of the opponents' bullets.</summary>
    public float bulletSpeedMul { get; private set; } = 1;

    /// <summary>Seconds between two shots of an opponent.</summary>
    public float aiShootTime { get; private set; } = 5;

    /// <summary>What the player holds.</summary>
    public EWeaponType weaponType { get; private set; }

    public PlatformDuelPlayer? player { get; private set; }

    public List<PlatformDuelPlayer> enemys { get; } = [];

    /// <summary>All of them, the player first.</summary>
    public List<PlatformDuelPlayer> players { get; } = [];

    /// <summary>It has been decided.</summary>
    public bool gameEnd { get; private set; }

    public bool IsPlayed => Root.running && !gameEnd;

    private PlatformDuelLevelUI Signs => Root.Any<UIMgr>()!.levelUIPanel!;

    private PlatformDuelGameMgr Tempo => Root.Any<PlatformDuelGameMgr>()!;

    private UnitCameraAdjust Framing => Root.Any<CameraMgr>()!.Framing!;

    public override IEnumerator InitLevel()
    {
        var levels = Root.Any<QuibLevelMgr>()!;
        if (BelongLevelIndex == 0) BelongLevelIndex = levels.curLevelIndex;
        // Still 0 means that no level is being played. The bout then stops here, before GameStart,
        // and does not enable input.
        if (BelongLevelIndex == 0)
        {
            Log.Error("BelongLevelIndex为0");
            yield break;
        }

        Tempo.Pace = 1;
        // False sorts before true, so descending order puts the player first; the opponents keep
        // the order in which they were found.
        players.AddRange(Object.GetAllBelow<PlatformDuelPlayer>().OrderByDescending(duellist => duellist.isPlayer));
        foreach (var duellist in players)
        {
            if (duellist.isPlayer) player = duellist;
            else enemys.Add(duellist);
        }

        var tables = Root.Any<ConfigMgr>()!;
        var row = tables.levelConfigs.Find(level => level.levelIndex == BelongLevelIndex);
        if (row is null) Log.Error($"There is no row for level {BelongLevelIndex} in the table.");
        row ??= PlatformDuelLevelConfig.Usual;
        weaponType = (EWeaponType)row.weaponID;
        // Without a template for this type the player's weapon is left as it is.
        if (tables.listWeapon.Find(weapon => weapon.type == weaponType) is { } template)
        {
            player!.weapon = World.Instantiate(template, player.weaponSlot);
            player.weapon.Object.SetActive(true);
            player.weapon.SetPlayer(player);
        }

        // Every opponent needs a PlatformDuelAI, since this line and CheckGameResult use it
        // without a test.
        foreach (var enemy in enemys) enemy.Get<PlatformDuelAI>()!.player = player;
        UpdateCameraTarget();
        Framing.Arrive();
        ShowSigns(levels.curLevelList);
        // The f matters: 80 / 100f is 0.8, while whole numbers would give 0. Likewise a shootTime
        // of 250 becomes 2.5 seconds, and the usual row gives 1 and 3.
        bulletSpeedMul = row.shootSpeed / 100f;
        aiShootTime = row.shootTime / 100f;
        GameStart();
    }

    /// <summary>Keeps those in the picture who still fight.</summary>
    public void UpdateCameraTarget()
    {
        if (gameEnd || player == null) return;
        Framing.SetTarget([.. players.Where(duellist => !duellist.isDead).Select(Middle)], Middle(player));

        static Transform Middle(PlatformDuelPlayer duellist) => duellist.ragdollRig!.Trunk.Transform;
    }

    public void GameStart() => Root.Any<PlatformDuelInputMgr>()!.Enabled = true;

    /// <summary>Whoever falls at last, falls slowly.</summary>
    public void Savour(PlatformDuelPlayer struck)
    {
        // Slows the game for a living opponent when all others are dead: with three opponents, the
        // hit counts once two have fallen. He need not die of it, so no result is set here.
        if (gameEnd || slowness is { IsRunning: true } || struck.isDead || struck.isPlayer || enemys.Exists(other => other != struck && !other.isDead)) return;
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("slow in", 1);
        slowness = StartRoutine(SlowDown(LastHit, LastHitSeconds, null));
    }

    /// <summary>Somebody has died.</summary>
    public void CheckGameResult()
    {
        if (gameEnd) return;
        // The win is tested first, so if the player and the last opponent are both dead, the bout
        // is won. An empty list of opponents counts as a win too. When just shield bearers are
        // left alive, StandAlone is called for all opponents, the dead included.
        if (enemys.TrueForAll(enemy => enemy.isDead)) GameWin();
        else if (player!.isDead) GameFail();
        else if (enemys.TrueForAll(enemy => enemy.isDead || enemy.Get<PlatformDuelAI>()!.isShield))
            foreach (var guard in enemys) guard.Get<PlatformDuelAI>()!.StandAlone();
    }

    public void GameWin()
    {
        Signs.ShowGameWin();
        player!.Cheer();
        var bouts = Root.Any<QuibLevelMgr>()!;
        // SetCurLevel has already counted on, so during the third of three bouts the index is 3
        // and this is the last one.
        if (bouts.curLevelPartIndex == bouts.curLevelList.Count) GameEntry.Of(World)?.IsWon = true;
        Finish(bouts.SetCurLevel);
    }

    public void GameFail()
    {
        Signs.ShowGameFail();
        foreach (var enemy in enemys)
            if (!enemy.isDead) enemy.Cheer();
        Finish(Root.Any<ProgressMgr>()!.FireFailRun);
    }

    private void ShowSigns(List<JaroPlatformDuelQuibLevel> bouts)
    {
        Signs.Show();
        Signs.SyncLevelList(bouts.Count);
        // Zip ends with the shorter list, so items beyond the number of bouts keep their picture.
        foreach (var (item, bout) in Signs.listCurItem.Zip(bouts)) item.face!.Sprite = bout.face;
        Signs.SyncCurLevelText(BelongLevelIndex);
        Signs.InitGameResult();
        Signs.InitTutorial();
        if (BelongLevelIndex <= LastTutorial) Signs.ShowTutorial();
        else Signs.CloseTutorial();
    }

    private void Finish(Action then)
    {
        // Set before the slowdown starts, so whoever falls during it can no longer turn the
        // result.
        gameEnd = true;
        Root.Any<PlatformDuelInputMgr>()!.Enabled = false;
        GameSigns.HideHint(World);
        Signs.CloseTutorial();
        // A slowdown left over from Savour would otherwise put the pace back to 1 in the middle of
        // this one.
        slowness?.Stop();
        slowness = StartRoutine(SlowDown(Slow, SlowSeconds, () =>
        {
            // The player may have given up meanwhile.
            if (!Root.running) return;
            Framing.isInit = false;
            then();
        }));
    }

    /// <summary>
    /// If it is stopped on the way, the pace stays slow and then is not called; whoever stops it
    /// has to set the pace anew, as Finish does with its own slowdown.
    /// </summary>
    private IEnumerator SlowDown(float pace, float seconds, Action? then)
    {
        Tempo.Pace = pace;
        yield return seconds;
        Tempo.Pace = 1;
        then?.Invoke();
    }
}
