/*
 * Builds a level of the eating game and brings it to life. EatFishLevelMgr turns the running
 * number into the game's own and builds the level; StartGame then calls Init on it. Init prepares
 * the manager, lets StartCurLevel find the player, spawn the fish and set up the camera, and
 * starts the tutorial in the first level. Each CSpawnEnemy copies a template from the list of the
 * config manager to its own place.
 */
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Its levels have numbers of their own.</summary>
public sealed class EatFishLevelMgr : FishLevelMgr
{
    private const int Before = 32;

    [field: NotStored] public sEatFishLevelConfig eatFishLevelConfig { get; private set; }

    public override void GenLevel(int index, bool reset)
    {
        // EatFishEnter begins at 33, which becomes 1 here; Build is given both numbers.
        currentLevelIndex = index - Before;
        eatFishLevelConfig = Root.Any<EatFishConfigMgr>()!.GetLevelConfigByLevelID(currentLevelIndex);
        Build(eatFishLevelConfig.levelIndex, index);
    }

    public override void StartGame() => ((EatFishQuibLevel)curLevel!).Init();
}

/// <summary>A stretch of the reef, from the player to the boss.</summary>
public sealed class EatFishQuibLevel : SampleLevel
{
    private const float Length = 80;
    private static readonly Vector3 LookAhead = new(2, 0, 0);
    private const float FollowRate = 30;
    private const float HighestCamera = 20;

    /// <summary>Of the boss.</summary>
    public Sprite? Face;

    public string Title = "";

    /// <summary>Swims by in the end, far larger than whoever has won.</summary>
    public Passer? Passer;

    /// <summary>Between them one can swim.</summary>
    public float Lowest = -100, Highest = 100;

    /// <summary>As they were spawned.</summary>
    [NotStored] public List<CEatFishFish> listEnemy = [];

    [NotStored] public CEatFishFish? player;
    [NotStored] public CEatFishFish? Boss;

    public void Init()
    {
        var game = Root.Any<EatFishGameMgr>()!;
        // Must come first: it reads LevelConfig, and InitProgress multiplies by its MG.
        game.Init();
        StartCurLevel();
        if (Root.Any<EatFishLevelMgr>()!.currentLevelIndex == 1) game.StartTut();
    }

    public void StartCurLevel()
    {
        player = FishOf(EFishType.Player);
        // A place whose kind has no template yields null, which OfType drops. The tutorial goes by
        // the indexes of this list.
        listEnemy = [.. Object.GetAllBelow<CSpawnEnemy>().Select(place => place.GenerateEnemy()).OfType<CEatFishFish>()];
        foreach (var field in Object.GetAllBelow<BubbleGenBubble>()) field.Gen();
        // Looked up after the spawning, so that a boss made by one of the places is found too.
        Boss = FishOf(EFishType.Boss);
        if (Root.Any<CameraMgr>() is { follower: { } follower } cameras)
        {
            follower.Init(Length, LookAhead, 1, FollowRate, new(0, HighestCamera));
            cameras.SetPlayerFollow(player == null ? null : player.Object);
        }

        var game = Root.Any<EatFishGameMgr>()!;
        // Hands over the boss, whose value InitProgress reads right after.
        game.OpenCheck(this);
        game.InitProgress();
    }

    private CEatFishFish? FishOf(EFishType type) => Object.GetAllBelow<CEatFishFish>().FirstOrDefault(fish => fish.FishType == type);
}

/// <summary>Where a fish begins, and which way it looks.</summary>
public sealed class CSpawnEnemy : QuibMono
{
    /// <summary>The kind.</summary>
    public int id;

    /// <summary>
    /// The template that was found, not the fish that swims.
    /// </summary>
    [field: NotStored] public CEatFishFish? fish { get; private set; }

    public CEatFishFish? GenerateEnemy()
    {
        fish = Root.Any<EatFishConfigMgr>()!.FishList.Find(template => template.groupId == id);
        if (fish == null)
        {
            Log.Error($"There is no fish of the kind {id}.");
            return null;
        }

        var made = World.Instantiate(fish, Transform.Position, Transform.Rotation, Transform);
        made.Object.SetActive(true);
        return made;
    }
}
