using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>Runs one level from its first car to its last.</summary>
[Order(-10)]
public sealed class LevelController : Component
{
    private static readonly PerGame<EnvironmentController> sharedEnvironment = new();
    private static readonly PerGame<EnvironmentSkinProduct?> sharedPlace = new();
    private static readonly PerGame<Level> sharedCurrentLevel = new();
    private static readonly PerGame<bool> sharedIsReplaying = new();

    /// <summary>From the start of a level until it can be touched.</summary>
    private const float SetUpSeconds = 1;

    /// <summary>Cars on one road keep this much more than their own length between them.</summary>
    private const float SafeDistance = 10;

    private static readonly PerGame<int> sharedBumps = new();

    private static LevelController instance => Only<LevelController>.Instance!;

    private Routine? replay;

    public static EnvironmentController Environment
    {
        get => sharedEnvironment.Value;
        private set => sharedEnvironment.Value = value;
    }

    /// <summary>Where the car park lies now.</summary>
    public static EnvironmentSkinProduct? Place => sharedPlace.Value;

    public static Level CurrentLevel
    {
        get => sharedCurrentLevel.Value;
        private set => sharedCurrentLevel.Value = value;
    }

    /// <summary>How often cars have bumped into something since the level began.</summary>
    public static int Bumps
    {
        get => sharedBumps.Value;
        private set
        {
            sharedBumps.Value = value;
            if (CurrentLevel.patience > 0) UIController.GameUI.ShowPatience(1 - value / (float)CurrentLevel.patience);
        }
    }

    /// <summary>Most of those who wait have not lost their temper yet.</summary>
    public static bool ArePatient => CurrentLevel.patience == 0 || Bumps * 2 < CurrentLevel.patience;

    public static bool isReplaying
    {
        get => sharedIsReplaying.Value;
        private set => sharedIsReplaying.Value = value;
    }

    public static void Init()
    {
        Environment = MakeEnvironment(GameController.PlaceOf(GameController.LevelDatabase.GetLevel(GameController.ActualLevelId)));
        LevelPoolHandler.InitPools();
    }

    public static void InitLevelWithLogo(Level level)
    {
        MoveTo(level);
        Environment.Init(level, clear: true);
        LevelPoolHandler.ReturnEverythingToPool();
    }

    /// <summary>Cars and obstacles come with the start of play.</summary>
    public static void InitLevel(Level level)
    {
        MoveTo(level);
        Environment.Init(level, clear: false);
        LevelPoolHandler.ReturnEverythingToPool();
    }

    public static void InitLevelWithTransition(Level level)
    {
        MoveTo(level);
        Environment.EnvironmentWinPanel.HideWinCanvas();
        Environment.NewLevelTransition(level);
        UIController.SetSkipButtonVisibility(true);
        CameraController.ChangeAngleToGamePosition(level);
        Spawn();
    }

    public static void LoadObstaclesAndCars()
    {
        Environment.FirstTap();
        Spawn();
    }

    public static void ReplayLevel()
    {
        instance.replay?.Stop();
        instance.replay = instance.StartRoutine(ReplayLevelCoroutine());
    }

    public static void DestroyLevel() => LevelPoolHandler.ReturnEverythingToPool();

    /// <summary>A car has driven out of sight.</summary>
    public static void MovableFinished(MovableController movable)
    {
        LevelObjectsSpawner.RemoveCar(movable);
        // While all cars are on their way back, the last one to leave wins nothing.
        if (!LevelObjectsSpawner.IsMovablesEmpty || isReplaying) return;
        GameAudioController.VibrateLevelFinish();
        FinishLevel();
        GameController.FinishLevel(bSkip: false);
    }

    /// <summary>A script has taken a car away, or the whole game goes: then there is no next frame.</summary>
    public static void MovableGone(MovableController movable)
    {
        if (Only<LevelController>.Instance is { IsDestroyed: false } level) level.CallLater(() =>
        {
            // Another skin has put a new car in its place.
            if (LevelObjectsSpawner.Movables.Contains(movable)) MovableFinished(movable);
        }, 0);
    }

    /// <summary>A car has driven into something.</summary>
    public static void CountBump()
    {
        if (!UITouchHandler.Enabled || isReplaying) return;
        Bumps++;
        if (CurrentLevel.patience > 0 && Bumps >= CurrentLevel.patience) GameController.LosePatience();
    }

    public static void FinishLevel()
    {
        StopPlay();
        instance.StartRoutine(LevelObjectsSpawner.HideBounceObstacles());
        Environment.BlendToClear();
        CameraController.ChangeAngleToMenuPosition(CurrentLevel);
    }

    /// <summary>Nothing can be touched any more, but all of it stays.</summary>
    public static void StopPlay()
    {
        // Cars that were on their way back stay away.
        instance.replay?.Stop();
        isReplaying = false;
        UITouchHandler.Enabled = false;
        UIController.SetReplayButtonVisibility(false);
        UIController.SetSkipButtonVisibility(false);
    }

    public static Vector3 GetFinishPosition(Transform roadTransform) => Environment.GetFinishPosition(roadTransform);

    /// <summary>Whether another car is on the same road and not far enough ahead or behind to join it.</summary>
    public static bool IsOtherFinishingMovableClose(MovableController current)
    {
        var end = GetFinishPosition(current.Road!);
        foreach (var other in LevelObjectsSpawner.Movables)
        {
            if (other == current || !other.IsFinishing || other.IsWaitingForOtherCarToPass || other.Road != current.Road) continue;
            var own = current.Data.MovableObject.Size.y;
            var length = other.Data.MovableObject.Size.y;
            if (Vector3.Distance(current.Position, end) > Vector3.Distance(other.Position, end) + length) continue;
            if (Vector3.Distance(current.Position, other.Position) < (own + length) / 2 + SafeDistance) return true;
        }

        return false;
    }

    /// <summary>Another skin was chosen.</summary>
    public static void ResetEnvironment()
    {
        var old = Environment;
        var made = MakeEnvironment(GameController.PlaceOf(CurrentLevel));
        if (GameController.WinStage || GameController.StartStage) made.Init(old);
        else made.Init(CurrentLevel, clear: false);
        old.Object.Destroy();
        Environment = made;
    }

    protected override void OnStart() => (Only<LevelController>.Instance, isReplaying) = (this, false);

    private static EnvironmentController MakeEnvironment(EnvironmentSkinProduct? place)
    {
        sharedPlace.Value = place;
        return instance.World.Instantiate(place!.SkinPrefab).GetBelow<EnvironmentController>()!;
    }

    /// <summary>Levels may lie elsewhere than the one before.</summary>
    private static void MoveTo(Level level)
    {
        CurrentLevel = level;
        if (GameController.PlaceOf(level) == sharedPlace.Value) return;
        var old = Environment;
        Environment = MakeEnvironment(GameController.PlaceOf(level));
        Environment.Init(old);
        old.Object.Destroy();
        LevelPoolHandler.ResetObstaclesSkinPools(withSpawn: false);
    }

    private static void Spawn()
    {
        UITouchHandler.Enabled = false;
        Bumps = 0;
        UIController.ShowHint();
        instance.StartRoutine(LevelObjectsSpawner.SpawnBounceCars());
        instance.StartRoutine(LevelObjectsSpawner.SpawnBounceObstacles());
        var level = CurrentLevel;
        Tween.DelayedCall(SetUpSeconds, () =>
        {
            if (CurrentLevel != level) return;
            UITouchHandler.Enabled = true;
            TutorialController.Init(level);
        });
    }

    private static IEnumerator ReplayLevelCoroutine()
    {
        isReplaying = true;
        Bumps = 0;
        yield return LevelObjectsSpawner.HideBounceCars();
        yield return LevelObjectsSpawner.SpawnBounceCars();
        isReplaying = false;
        // A lesson begins again as well.
        if (TutorialController.Active) TutorialController.Init(CurrentLevel);
    }
}
