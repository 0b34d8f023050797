/*
 * Holds the fish table, the level's data and the manager that runs a level from its setup to the
 * win or loss. Init makes the enemies, then the player, then the bubble fields, and starts Watch,
 * which compares distances frame by frame. Once the player is near enough to the boss, steering is
 * taken away, the duel starts and the boss shows his trick. CheckGame turns the message about who
 * was eaten into Win or Fail. The table must be read and a level chosen before Init runs.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav.Bubble;

/// <summary>Opens the game of the fish that sucks in bubbles.</summary>
public sealed class BubblesEnter : FishEnter<BubblesEnter>
{
    protected override int First => 1;

    protected override string Part => "bubble";
}

/// <summary>A row of the fish table; see <see cref="FishData"/>.</summary>
public readonly record struct BubbleConfig(int ID, int BasicFight, int evoluteNum, int NextID, float Scale, float adsorpteRadiation, float adsorpteOffset);

[Stored]
public sealed class BubbleGameSetting : FishCameraSetting
{
    /// <summary>Half of the height that is seen by the smallest fish.</summary>
    public float defaultZoomSize = 10;

    /// <summary>The higher, the less the view grows with the fish.</summary>
    public float totalZoomSize = 20;
}

public sealed class BubbleConfigMgr : ConfigMgr
{
    public QuibReferObject FishCfgTextRefer = new();
    public BubbleGameSetting BubbleGameSetting = new();
    [NotStored] public BubbleConfig[]? FishConfigs;

    /// <summary>
    /// Columns 1 to 7 fill the row in the order of the record's parameters; column 0 is not read.
    /// </summary>
    public override void InitAllCustomCsv() => FishConfigs = Read(FishCfgTextRefer, row =>
        new BubbleConfig(Whole(row[1]), Whole(row[2]), Whole(row[3]), Whole(row[4]), Decimal(row[5]), Decimal(row[6]), Decimal(row[7])));
}

/// <summary>
/// Adds nothing to its base, but gives this game a type of its own to ask for with Root.Any.
/// </summary>
public sealed class BubbleLevelMgr : FishLevelMgr;

public sealed class BubbleLevel : SampleLevel
{
    /// <summary>The others and the boss, in the order in which they are made.</summary>
    public List<BubblePlaceHolder> enemyPlaceList = [];

    /// <summary>
    /// The enemies and the bubble fields are made below this.
    /// </summary>
    public Transform? enemyGroup;
    public Transform? PlayerStartPos;
    public List<BubbleGenBubble> genBubbleList = [];

    /// <summary>The face and the name of the boss.</summary>
    public Sprite? Face;

    public string Title = "";

    public BossTrick Trick;
}

/// <summary>The fish swims by itself. Steered up and down it gathers bubbles and the weaker, until it is strong enough for the boss.</summary>
public sealed class BubbleGameMgr : FishDuelMgr
{
    /// <summary>
    /// The row of the fish table with which the player begins.
    /// </summary>
    private const int PlayerId = 1001;
    private const int FirstBubbles = 200;
    private const float ZoomRange = 6;

    public BaseFish? playerGo;
    public BaseFish? enemyGo;
    public SceneObject? bubbleGo;

    /// <summary>Shows how to steer.</summary>
    public SceneObject? TutGo;

    public BubbleJoyStick? JoyStick;
    public BossCard? card;

    /// <summary>What lies behind each level.</summary>
    public List<SceneObject> waters = [];

    /// <summary>So near, from left to right, the boss notices the player.</summary>
    public float CheckDistance = 15;

    [NotStored] public BaseFish? player;
    /// <summary>
    /// Set by AddEnemy when a place is of the boss's type; without such a place nothing in Init
    /// sets it.
    /// </summary>
    [NotStored] public BaseFish? boss;

    private SceneObject? currentTut;

    [field: NotStored] public List<BubbleConfig>? FishConfigList { get; private set; }
    [field: NotStored] public List<BaseFish> enemyFishList { get; private set; } = [];
    [field: NotStored] public BubbleGameSetting BubbleGameSetting { get; private set; } = new();
    [field: NotStored] public bool isInTut { get; private set; }

    public override ReefFish? Hero => player;

    protected override ReefFish? Boss => boss;

    protected override DuelRules Duel { get; } = new() { Arrived = 5, BossRate = 0.5f, PlayerRate = 0.2f, ShowsBoss = true };

    /// <summary>That of the level in play.</summary>
    private SceneObject Water => waters[(Root.Any<BubbleLevelMgr>()!.currentLevelIndex - 1) % waters.Count];

    protected override (float Player, float Boss) DuelUnit => (CheckDistance, CheckDistance);

    public override void Init()
    {
        base.Init();
        var tables = Root.Any<BubbleConfigMgr>()!;
        var levels = Root.Any<BubbleLevelMgr>()!;
        var level = (BubbleLevel)levels.curLevel!;
        // Levels count from 1 and the waters repeat: with 4 waters, level 5 gives (5 - 1) % 4 = 0,
        // the first one again.
        foreach (var water in waters) water.SetActive(water == Water);
        if (card != null) card.Announce(level.Face, level.Title);
        // A table that was not read becomes an empty list here, so looking up an ID then gives an
        // empty row and no error in the log.
        FishConfigList = [.. tables.FishConfigs ?? []];
        fightMg = levels.currentMg;
        Root.Pools!.warmPool("bubble", bubbleGo, FirstBubbles);
        // The list is filled at once, and AddEnemy also sets boss on the way. Watch and the
        // progress bar need him further down.
        enemyFishList = [.. level.enemyPlaceList.Select(place => AddEnemy(place, level))];

        player = World.Instantiate(playerGo!, level.PlayerStartPos!.Position, null, level.Transform);
        player.Object.SetActive(true);
        player.Init(PlayerId, FishType.Player, 0);
        foreach (var field in level.genBubbleList)
        {
            var made = World.Instantiate(field, field.Transform.Position, null, level.enemyGroup);
            made.Object.SetActive(true);
            // The fields follow the player, so he has to exist before them.
            made.SetTarget(player.Transform);
        }

        BubbleGameSetting = tables.BubbleGameSetting;
        if (Root.Any<CameraMgr>() is { } cameras) BubbleGameSetting.Follow(cameras, player.Object, new(0, 20));

        // Watch ends at once if the player or the boss is missing, so it starts only after both
        // are made.
        OpenCheck();
        JoyStick!.Init();
        if (levels.currentLevelIndex == 1)
        {
            StartTut();
            // With this set, the first touch that steers calls CloseTut, which lets the waiting
            // player swim.
            JoyStick.isTut = true;
        }

        if (uiMgr == null) return;
        uiMgr.ShowLevel();
        uiMgr.ShowProgress(boss == null ? 0 : boss.Strength);
        uiMgr.UpdateProgress(0);
        uiMgr.UpdateProgress(player.Strength);
    }

    public override void ClearCache()
    {
        base.ClearCache();
        CloseTut();
        // The duel takes the input away, so it is given back here for the next round.
        JoyStick!.canInput = true;
    }

    public void OpenCheck() => StartRoutine(Watch());

    public void StartTut()
    {
        player!.PauseWithTut();
        // A lesson that is still there is shown again instead of making a second one.
        if (currentTut == null && TutGo != null) currentTut = World.Instantiate(TutGo, TutGo.Transform.Parent);
        if (currentTut != null) currentTut.SetActive(true);
        isInTut = true;
    }

    public void CloseTut()
    {
        // ClearCache calls this in levels without a lesson, too; the player must not be sent
        // swimming then.
        if (!isInTut) return;
        if (currentTut != null) currentTut.Destroy();
        currentTut = null;
        isInTut = false;
        if (player != null) player.SwitchToMove();
    }

    public void UpdateProgress(int current)
    {
        if (uiMgr != null) uiMgr.UpdateProgress(current);
    }

    public override void PauseGame()
    {
        base.PauseGame();
        if (player != null) player.Pause();
        // The boss is in this list as well, as AddEnemy returns him like the others.
        foreach (var fish in enemyFishList)
            if (fish != null && fish.isAlive) fish.SwitchToEat();
    }

    public void CheckEnterBossProgress()
    {
        // Only the distance along X counts, however far above or below he is: with 15, a distance
        // of 14.9 starts the duel and 15 does not. While the player is still eating, nothing
        // happens, and Watch asks again in the next frame.
        if (isEnterBoss || player!.isProgressEat || MathF.Abs(player.Transform.Position.X - boss!.Transform.Position.X) >= CheckDistance) return;
        Shake(HapticType.Warning);
        if (uiMgr != null) uiMgr.ShowProgress(boss.Strength);
        player.SwitchToBoss();
        JoyStick!.canInput = false;
        // JoyStick.Init shows the stick again when a level is set up.
        JoyStick.Object.SetActive(false);
        boss.SwitchToEat();
        boss.Transform.Euler = new(0, -180, 0);
        StartDuel();
        StartRoutine(Impress());
    }

    /// <summary>He shows what he can do, and the player's face tells what to think of it.</summary>
    private IEnumerator Impress()
    {
        // The routine waits here for the whole trick, so the player's face changes only
        // afterwards.
        yield return new BossTricks(boss!, Water).Play(((BubbleLevel)Root.Any<BubbleLevelMgr>()!.curLevel!).Trick);
        player!.Object.Feel(CheckWin() ? Mood.Grin : Mood.Scared);
    }

    /// <summary>The player or the boss was eaten.</summary>
    public override void CheckGame(Message msg)
    {
        // Eaten fish of other kinds decide nothing.
        if (msg.Body is FishType.Boss) Win();
        else if (msg.Body is FishType.Player) Fail();
    }

    public override void Win()
    {
        base.Win();
        PauseGame();
    }

    public override void Fail()
    {
        base.Fail();
        PauseGame();
    }

    /// <summary>
    /// With the default sizes a level adds 6 / 20 = 0.3, so level 4 gives 10 + 1.2 = 11.2.
    /// </summary>
    public float GetCurrenLevelZoomSize(int level) => BubbleGameSetting.defaultZoomSize + ZoomRange / BubbleGameSetting.totalZoomSize * level;

    public BubbleConfig GetFishDataByID(int id)
    {
        // The first row with this ID wins. If there is none, Find returns an empty row whose ID is
        // 0, without a word in the log.
        if (FishConfigList is not null) return FishConfigList.Find(row => row.ID == id);
        Log.Error("data list not exist!");
        return default;
    }

    protected override void Devour(ReefFish winner, ReefFish loser)
    {
        ((BaseFish)winner).Eat((BaseFish)loser);
        // Ends Watch and Impress, which have nothing more to do once one of the two is being
        // eaten.
        StopRoutines();
    }

    private IEnumerator Watch()
    {
        while (!isEnterBoss && player != null && boss != null && player.isAlive && boss.isAlive)
        {
            yield return Wait.EndOfFrame;
            CheckEnterBossProgress();
            // The other fish are told where the player is; the boss is left out because
            // CheckEnterBossProgress looks after him.
            foreach (var fish in enemyFishList)
                if (fish != null && fish != boss) fish.CheckPlayerDistance(player.Transform.Position);
        }
    }

    private BaseFish AddEnemy(BubblePlaceHolder place, BubbleLevel level)
    {
        // A fish that is tilted swims that way.
        var tilt = place.Transform.Euler.Z;
        // Turns the tilt into a share of a right angle, up or down: 30 gives 0.33, and 330 counts
        // as -30 and gives -0.33. Fish that are not plain enemies get 0.
        var up = place.Type != FishType.Enemy ? 0 : (tilt <= 90 ? tilt : tilt - 360) / 90;
        var fish = World.Instantiate(enemyGo!, place.Transform.Position, Rotation.FromEuler(0, 180, tilt), level.enemyGroup);
        fish.Object.SetActive(true);
        fish.Init(place.id, place.Type, up);
        if (place.Type == FishType.Boss) boss = fish;
        // The place only marks where the fish belongs, so it is hidden once the fish is there.
        place.Object.SetActive(false);
        return fish;
    }
}
