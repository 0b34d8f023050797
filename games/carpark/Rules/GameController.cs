/*
 * Starts, changes and ends levels and keeps the chosen skins and the coins. OnStart registers the
 * one instance, reads the skins and starts the first level; after that, static methods drive
 * LevelController, the camera and the UI. Two counters run side by side: ActualLevelId finds the
 * level in the database, and CurrentLevelId is what the player sees. FinishLevel pays the reward
 * and reports it through the action given to SetMessageAction, while SkipLevel and LosePatience
 * end there as losses without pay.
 */
namespace Curbline;

using Curbline.Gourdle;

/// <summary>Which level is played, what it pays, and how it ended.</summary>
public sealed class GameController : Component
{
    private static readonly PerGame<int> sharedCurrentLevelId = new(), sharedActualLevelId = new();
    private static readonly PerGame<CarSkinProduct?> sharedCharacterSkinProduct = new();
    private static readonly PerGame<EnvironmentSkinProduct?> sharedEnvironmentSkinProduct = new();
    private static readonly PerGame<bool> sharedStartStage = new(), sharedWinStage = new();

    private const int MostCoins = 100;
    private const float ProtestDelay = 0.07f;

    /// <summary>
    /// Null until OnStart has run, so the level database and the configurations cannot be read
    /// earlier.
    /// </summary>
    private static GameController instance => Only<GameController>.Instance!;

    public LevelDatabase levelDatabase = null!;
    public GameConfigurations gameConfigurations = null!;

    private Action<object[]>? messager;

    /// <summary>Counts on past the last level; shown to the player plus one.</summary>
    public static int CurrentLevelId
    {
        get => sharedCurrentLevelId.Value;
        private set => sharedCurrentLevelId.Value = value;
    }

    /// <summary>The place of the level in the database.</summary>
    public static int ActualLevelId
    {
        get => sharedActualLevelId.Value;
        // CurblineEnter sets this before it begins the world, from a number that counts from 1, so
        // level 1 arrives as 0. OnStart clamps it to the database.
        set => sharedActualLevelId.Value = value;
    }

    public static CarSkinProduct? CharacterSkinProduct
    {
        get => sharedCharacterSkinProduct.Value;
        private set => sharedCharacterSkinProduct.Value = value;
    }

    public static EnvironmentSkinProduct? EnvironmentSkinProduct
    {
        get => sharedEnvironmentSkinProduct.Value;
        private set => sharedEnvironmentSkinProduct.Value = value;
    }

    /// <summary>From the start of the game until another level begins.</summary>
    public static bool StartStage
    {
        get => sharedStartStage.Value;
        private set => sharedStartStage.Value = value;
    }

    /// <summary>While a result is being reported.</summary>
    public static bool WinStage
    {
        get => sharedWinStage.Value;
        private set => sharedWinStage.Value = value;
    }

    public static LevelDatabase LevelDatabase => instance.levelDatabase;

    public static GameConfigurations GameConfigurations => instance.gameConfigurations;

    public static int CarsSkinId
    {
        get => PrefsSettings.GetInt(PrefsSettings.Key.CarSkinID);
        set => PrefsSettings.SetInt(PrefsSettings.Key.CarSkinID, value);
    }

    public static int EnvironmentSkinId
    {
        get => PrefsSettings.GetInt(PrefsSettings.Key.EnvironmentSkinID);
        set => PrefsSettings.SetInt(PrefsSettings.Key.EnvironmentSkinID, value);
    }

    public static int CoinsCount
    {
        get => PrefsSettings.GetInt(PrefsSettings.Key.CoinsCountID);
        set => PrefsSettings.SetInt(PrefsSettings.Key.CoinsCountID, value);
    }

    /// <summary>What a level with so many cars pays.</summary>
    public static int RewardFor(int cars)
    {
        // Twice the cars, held between 14 and 25, then tripled. At both limits an odd level adds
        // one. 5 cars pay 42 or 45, 10 cars pay 60, and 13 cars pay 72 or 75.
        var coins = 2 * cars;
        if (coins <= 14) coins = 14 + CurrentLevelId % 2;
        if (coins >= 26) coins = 24 + CurrentLevelId % 2;
        return Math.Min(3 * coins, MostCoins);
    }

    /// <summary>
    /// Without an action, levels still end and pay, but nobody is told.
    /// </summary>
    public void SetMessageAction(Action<object[]> actionMessage) => messager = actionMessage;

    public static void StartLevel(int levelId, bool withLogo)
    {
        // Looked up first, so that an unknown level throws before the lot or the counters change.
        var level = LevelOf(levelId);
        if (withLogo) LevelController.InitLevelWithLogo(level);
        else LevelController.InitLevel(level);
        CameraController.Init(level);
        // Sets the shown counter to the place in the database. Whoever wants the counter to run on
        // must restore it, as StartAt does.
        CurrentLevelId = levelId;
        UIController.SetLevel(CurrentLevelId);
        StartGame();
    }

    public static void StartGame()
    {
        // OnStart sets this to true again after the first level has started.
        StartStage = false;
        LevelController.LoadObstaclesAndCars();
        UIController.SetSkipButtonVisibility(true);
        CameraController.ChangeAngleToGamePosition(LevelController.CurrentLevel);
    }

    /// <summary>After the last level any other one, again and again.</summary>
    public static void NextLevel(bool withTransition)
    {
        var count = LevelDatabase.LevelsCount;
        CurrentLevelId++;
        // Up to the last level both counters agree. Beyond it the place moves on by a random step
        // and wraps round: with 30 levels, place 25 and a step of 10 give 5. With a single level
        // the place stays.
        if (CurrentLevelId < count) ActualLevelId = CurrentLevelId;
        else if (count > 1) ActualLevelId = (ActualLevelId + instance.World.Dice.Range(1, count)) % count;
        UITouchHandler.CanReplay = false;
        if (withTransition) StartLevelWithTransition(ActualLevelId);
        else StartAt(ActualLevelId);
    }

    /// <summary>The lot changes before one's eyes.</summary>
    public static void StartLevelWithTransition(int levelId)
    {
        // Leaves both counters alone, so the caller must have set them; NextLevel does.
        LevelController.InitLevelWithTransition(LevelOf(levelId));
        UIController.SetLevel(CurrentLevelId);
        WinStage = false;
    }

    public static void PreviousLevel()
    {
        // Both counters step back together, so a shown number that had run on past the last level
        // falls back to the place in the database. At place 0 the first level starts again.
        if (ActualLevelId > 0) CurrentLevelId = --ActualLevelId;
        StartLevel(ActualLevelId, StartStage);
    }

    public static void FirstLevel()
    {
        CurrentLevelId = ActualLevelId = 0;
        StartLevel(0, StartStage);
    }

    public static void PrevLevelDev()
    {
        LevelController.DestroyLevel();
        PreviousLevel();
    }

    public static void FirstLevelDev()
    {
        LevelController.DestroyLevel();
        FirstLevel();
    }

    /// <param name="bSkip">The player gave up.</param>
    public static void FinishLevel(bool bSkip)
    {
        WinStage = true;
        // Counts the cars the level lists, not those still on the lot, which may all be gone by
        // now.
        var reward = bSkip ? 0 : RewardFor(LevelController.CurrentLevel.MovableObjects.Count);
        if (!bSkip) CollectCoins(reward);
        // CurblineEnter keeps this array as the result and reads its first element as won or lost,
        // so the order must stay.
        instance.messager?.Invoke([!bSkip, reward]);
        WinStage = false;
    }

    public static void SkipLevel()
    {
        // One that is on its way out would still win.
        foreach (var car in LevelObjectsSpawner.Movables) car.StopRoutines();
        // Runs on the GameController, so stopping the cars' own routines does not stop the hiding.
        instance.StartRoutine(LevelObjectsSpawner.HideBounceCars());
        LevelController.FinishLevel();
        UIController.GameUI.ShowLoss("Given up");
        FinishLevel(true);
    }

    /// <summary>So many bumps: all who wait here protest at once.</summary>
    public static void LosePatience()
    {
        // The cars begin one after another: the first at once, the eleventh after 0.7 seconds.
        for (var i = 0; i < LevelObjectsSpawner.MovablesCount; i++) LevelObjectsSpawner.Movables[i].Protest(i * ProtestDelay);
        LevelController.StopPlay();
        UIController.GameUI.ShowLoss("Honk, honk!");
        FinishLevel(true);
    }

    public static void ReplayLevel()
    {
        // A second request during a replay is ignored.
        if (!LevelController.isReplaying) LevelController.ReplayLevel();
    }

    public static void CollectCoins(int amount) => PrefsSettings.Add(PrefsSettings.Key.CoinsCountID, amount);

    /// <summary>
    /// Spending 30 adds -30 to the same stored count, so the amount is given as a positive number.
    /// </summary>
    public static void SpendCoins(int amount) => CollectCoins(-amount);

    /// <summary>Where a level is played: in its own place, as long as the player has not chosen one.</summary>
    public static EnvironmentSkinProduct? PlaceOf(Level? level) =>
        EnvironmentSkinProduct is { IsDefault: true } && level != null && level.place is var own && own != null ? own : EnvironmentSkinProduct;

    public static void SetCarSkin(CarSkinProduct skin)
    {
        // The new product and its stored ID are in place before the pools are built anew.
        CharacterSkinProduct = skin;
        CarsSkinId = skin.ID;
        // The cars go with their pools. Those still on the lot come back in their new shape, and those that left stay away.
        LevelObjectsSpawner.SaveCars();
        LevelPoolHandler.DeleteMovablesPools();
        LevelPoolHandler.InitMovablePools();
        LevelObjectsSpawner.RestoreCarsFromSave();
        // Comes after the restore, since the cars from before went with their pools.
        TutorialController.FollowNewCars();
    }

    public static void SetEnvironmentSkin(EnvironmentSkinProduct skin)
    {
        EnvironmentSkinProduct = skin;
        EnvironmentSkinId = skin.ID;
        LevelController.ResetEnvironment();
        // Obstacles are put back on the lot only if cars stand there; otherwise just the pools
        // change.
        LevelPoolHandler.ResetObstaclesSkinPools(withSpawn: !LevelObjectsSpawner.IsMovablesEmpty);
    }

    protected override void OnStart()
    {
        // Must come first: LevelDatabase, used further down, goes through this instance.
        Only<GameController>.Instance = this;
        CharacterSkinProduct = StoreController.GetSelectedProduct(StoreProductType.CharacterSkin) as CarSkinProduct;
        EnvironmentSkinProduct = StoreController.GetSelectedProduct(StoreProductType.EnvironmentSkin) as EnvironmentSkinProduct;
        LevelController.Init();
        ActualLevelId = Math.Clamp(ActualLevelId, 0, LevelDatabase.LevelsCount - 1);
        StartLevel(ActualLevelId, withLogo: true);
        // After StartLevel, because StartGame clears it.
        StartStage = true;
        WinStage = false;
    }

    /// <summary>The counter goes on although the levels begin again.</summary>
    private static void StartAt(int levelId)
    {
        // StartLevel overwrites the counter with the place in the database. Shown 31 and place 4
        // would otherwise go on as 4.
        var shown = CurrentLevelId;
        StartLevel(levelId, StartStage);
        CurrentLevelId = shown;
        UIController.SetLevel(shown);
    }

    /// <summary>
    /// Turns a missing level into an exception that names its number, so callers never get null.
    /// </summary>
    private static Level LevelOf(int levelId) =>
        LevelDatabase.GetLevel(levelId) ?? throw new ArgumentOutOfRangeException(nameof(levelId), $"There is no level {levelId}.");
}
