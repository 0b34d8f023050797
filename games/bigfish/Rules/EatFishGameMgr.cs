/*
 * Leads one round of the eating game, from setting the stage to the bite that ends it. The level
 * calls Init first, which reads LevelConfig, and then OpenCheck, which takes over the player and
 * the boss and starts a routine that compares their places frame by frame. Once the two are near
 * enough, CheckEnterBossProgress holds the player, turns both fish to each other and starts the
 * duel of the base class. Beside that runs the tutorial: the routine Teach waits on isInTut, while
 * StepTut and CloseTut move currentTutIndex on and end it.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Hears where the player wants to swim.</summary>
public sealed class EatFishInputMgr : QuibTouch<EatFishInputMgr>;

/// <summary>Eat the smaller, keep away from the bigger, and be big enough for the boss in the end.</summary>
public sealed partial class EatFishGameMgr : FishDuelMgr
{
    /// <summary>
    /// Hints begin at index 1 of listEnemy and there are three steps, so the tutorial needs at
    /// least four fish.
    /// </summary>
    private const int LastHint = 3;
    private const int FirstBubbles = 40;
    private const float WatchInterval = 0.1f;
    private const float EatingSpeed = 1;

    /// <summary>So near, from left to right, the boss notices the player.</summary>
    public float CheckDistance = 7;

    public SceneObject? bubbleGo;
    public SceneObject? BGGo;

    /// <summary>Shows what to eat first.</summary>
    public SceneObject? TutGo;

    [NotStored] public CEatFishFish? boss;
    [NotStored] public CEatFishFish? player;
    [NotStored] public bool isInTut;
    [NotStored] public int currentTutIndex;

    private SceneObject? currentTut;
    private EatFishQuibLevel? level;

    [field: NotStored] public sEatFishLevelConfig LevelConfig { get; private set; }

    public override ReefFish? Hero => player;

    protected override ReefFish? Boss => boss;

    protected override DuelRules Duel { get; } = new() { MeetAt = 0.5f, Arrived = 3, BossRate = 1, PlayerRate = 2, ShowsBoss = true };

    protected override (float Player, float Boss) DuelUnit => (CheckDistance, CheckDistance);

    public override void Init()
    {
        base.Init();
        var levels = Root.Any<EatFishLevelMgr>()!;
        LevelConfig = Root.Any<EatFishConfigMgr>()!.GetLevelConfigByLevelID(levels.currentLevelIndex);
        if (Root.Pools != null) Root.Pools.warmPool("bubble", bubbleGo, FirstBubbles);
        if (BGGo != null)
        {
            var ground = World.Instantiate(BGGo, new Vector3(28, -22, 0), null, levels.curLevel!.Transform);
            ground.SetActive(true);
        }

        if (uiMgr != null) uiMgr.ShowLevel();
        SetStage();
    }

    public void ShowBossProgress()
    {
        if (uiMgr != null) uiMgr.ShowProgress(Shown(boss != null ? boss.fishValue : 0));
    }

    public void InitProgress()
    {
        ShowBossProgress();
        UpdateProgress(0);
    }

    public void UpdateProgress(int value)
    {
        if (uiMgr != null) uiMgr.UpdateProgress(Shown(value));
    }

    /// <summary>For the next try.</summary>
    public void SetFalse() => base.ClearCache();

    public override void ClearCache()
    {
        SetFalse();
        CloseTut();
    }

    public void StartTut()
    {
        // The player and the list are filled by StartCurLevel, so this has to come after it.
        // Without a player, or with fewer than four fish, there is no tutorial.
        level = Root.Any<EatFishLevelMgr>()!.curLevel as EatFishQuibLevel;
        if (level is not { player: { } learner } || level.listEnemy.Count <= LastHint) return;
        StartRoutine(Teach(learner));
    }

    /// <summary>
    /// Points the sign at the first fish from currentTutIndex on that is not being eaten: with
    /// index 1 and that fish already in a mouth, it goes to index 2. If none is left, the sign
    /// keeps its last target.
    /// </summary>
    public void InitTut()
    {
        if (currentTut == null || level == null) return;
        currentTut.SetActive(true);
        // Some may have been eaten before it was their turn.
        var next = level.listEnemy.Skip(currentTutIndex).FirstOrDefault(fish => !fish.isBeingEat);
        if (next != null) currentTut.Get<ZoraZavUIFollow>()!.Init(next.Transform);
    }

    /// <summary>Somebody was eaten: on to the next.</summary>
    public void StepTut()
    {
        // The index runs 1, 2, 3; the step to 4 closes the tutorial.
        currentTutIndex++;
        if (currentTutIndex > LastHint) CloseTut();
        else InitTut();
    }

    /// <summary>
    /// Clearing isInTut is also what ends the loop in Teach. ClearCache comes here whether or not a
    /// tutorial ran, so sign and player may both be null.
    /// </summary>
    public void CloseTut()
    {
        if (currentTut != null) currentTut.Destroy();
        if (player != null) player.isInTut = false;
        isInTut = false;
    }

    public override void PauseGame()
    {
        base.PauseGame();
        // The goal becomes the place where the fish already is, so that nothing remains of an
        // earlier one.
        if (player != null) player.destination = player.Transform.Position;
    }

    public void OpenCheck(EatFishQuibLevel level)
    {
        player = level.player;
        boss = level.Boss;
        StartRoutine(Watch());
        StartRoutine(Snore());

        IEnumerator Watch()
        {
            while (!isEnterBoss && player != null && boss != null)
            {
                yield return Wait.EndOfFrame;
                CheckEnterBossProgress();
            }
        }
    }

    public void CheckEnterBossProgress()
    {
        if (isEnterBoss || player is not { IsActive: true } || boss is not { IsActive: true }) return;
        // Only the distance from left to right counts: with 7, a gap of 6.9 starts the duel and
        // one of exactly 7 does not. A bite under way has to end first; the routine asks again in
        // the next frame.
        if (MathF.Abs(player.Transform.Position.X - boss.Transform.Position.X) >= CheckDistance || player.isEating || player.isBeingEat) return;
        Shake(HapticType.HeavyImpact);
        player.canMove = false;
        CEatFishFish.SetAllCollider(player.Object, false);
        CEatFishFish.SetAllCollider(boss.Object, false);
        // Half a turn apart, so that they face each other.
        player.Transform.Euler = Vector3.Zero;
        boss.Transform.Euler = new(0, -180, 0);
        StartDuel();
        AnnounceBoss();
    }

    /// <summary>The player or the boss was eaten.</summary>
    public void CheckGame(bool isWin)
    {
        if (isWin) Win();
        else Fail();
    }

    protected override void Devour(ReefFish winner, ReefFish loser)
    {
        if (winner == boss) boss!.speed = EatingSpeed;
        ((CEatFishFish)winner).EatEnemy((CEatFishFish)loser);
        StopRoutines();
    }

    /// <summary>
    /// For signs only: with an MG of 10, a value of 12 is shown as 120, while the fish keeps its
    /// 12.
    /// </summary>
    private int Shown(int value) => value * LevelConfig.MG;

    private IEnumerator Teach(CEatFishFish learner)
    {
        currentTutIndex = 1;
        isInTut = true;
        learner.isInTut = true;
        // They set themselves in motion when they start.
        while (!level!.listEnemy.TrueForAll(enemy => enemy.canMove)) yield return null;
        // Speed, goal and leave to move go as well as the search, so that each fish waits where it
        // is until the learner comes.
        foreach (var enemy in level.listEnemy)
        {
            enemy.Get<CEatFishAI>()!.StopSearch();
            enemy.speed = 0;
            enemy.canMove = false;
            enemy.destination = enemy.Transform.Position;
        }

        if (currentTut == null && TutGo != null && uiMgr is { gameCanvas: { } canvas })
        {
            currentTut = World.Instantiate(TutGo, canvas.Transform);
            if (currentTut.GetBelow<Text>(true) is { } text) text.Content = Root.Any<QuibLocalizeMgr>()!.GetTranslate("click");
        }

        InitTut();
        // The fish stand still by now, so this is a fixed mark: swimming as far as the fourth one
        // ends the lesson, even if nothing was eaten.
        var end = level.listEnemy[LastHint].Transform.Position.X;
        while (isInTut)
        {
            yield return WatchInterval;
            if (learner.Transform.Position.X >= end) CloseTut();
        }
    }
}
