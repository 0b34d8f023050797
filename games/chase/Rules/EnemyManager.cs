using System.Collections;

namespace CarChase;

/// <summary>Sends police cars and counts those that are wrecked.</summary>
public sealed class EnemyManager : SingletonBehaviour<EnemyManager>
{
    /// <summary>Just out of sight.</summary>
    private const float NearestStart = 19, FarthestStart = 21;

    /// <summary>They come from behind and from both sides: two cars that drive at each other meet before anybody can swerve.</summary>
    private const float StartAngle = 240;

    private EnemyStateMachine prefab = null!;
    private PlayerController player = null!;
    private Routine? initEnemycoroutine;

    /// <summary>Those that are still after the player, in the order in which they came.</summary>
    public List<EnemyStateMachine> enemyList { get; } = [];

    /// <summary>Right behind the player before it begins.</summary>
    private readonly List<EnemyStateMachine> waiting = [];

    /// <summary>All that can run into something.</summary>
    public IEnumerable<EnemyStateMachine> Cars => waiting.Count == 0 ? enemyList : waiting.Concat(enemyList);

    /// <summary>All of them drive so much faster than usual.</summary>
    [field: NotStored] public float MoreSpeed { get; set; }

    /// <summary>No more than this many at once.</summary>
    public int maxCount { get; private set; }

    public int needKillCount { get; private set; }

    public int currentKillCount { get; private set; }

    public void InitEnemyManager(PlayerController _player, EnemyStateMachine enemyPrefab, int difficulty)
    {
        player = _player;
        prefab = enemyPrefab;
        (maxCount, needKillCount) = difficulty switch
        {
            3 => (5, 5),
            4 => (6, 10),
            _ => (4, 3),
        };
        EventCenter.OnEnemyKilled(0, needKillCount);
    }

    public void StartInitEnemycoroutine()
    {
        foreach (var car in waiting)
        {
            car.Init(player.Transform);
            enemyList.Add(car);
        }

        waiting.Clear();
        initEnemycoroutine?.Stop();
        initEnemycoroutine = StartRoutine(SendCars());
    }

    /// <summary>Police cars that are in sight from the first moment on.</summary>
    /// <param name="places">As the player sees them, from his car.</param>
    public void LetWait(params ReadOnlySpan<Vector3> places)
    {
        foreach (var old in waiting) old.Object.Destroy();
        waiting.Clear();
        foreach (var place in places)
        {
            var car = World.Instantiate(prefab, place, parent: Transform);
            car.Object.SetActive(true);
            car.MoreSpeed = MoreSpeed;
            car.Escort(player.Transform, place);
            waiting.Add(car);
        }
    }

    public void InitNewEnemy()
    {
        var behind = player.Transform.Euler.Z - 90;
        var place = CreatRingRandomPoint(player.Transform.Position, FarthestStart, NearestStart, StartAngle, Vector3.UnitZ, behind);
        var car = World.Instantiate(prefab, place, parent: Transform);
        car.Object.SetActive(true);
        car.MoreSpeed = MoreSpeed;
        car.Init(player.Transform);
        car.Transform.TurnNose(player.Transform.Position - place);
        enemyList.Add(car);
    }

    /// <summary>A place between two circles, within an angle round a direction; zero when there is no such ring.</summary>
    public Vector3 CreatRingRandomPoint(Vector3 center, float ringRadius, float insideRadius, float angle, Vector3 axis, float orientation)
    {
        if (angle is < 0 or > 360 || insideRadius < 0 || ringRadius <= insideRadius) return Vector3.Zero;
        var distance = World.Dice.Range(insideRadius, ringRadius);
        var turn = World.Dice.Range(-angle / 2, angle / 2) + orientation;
        return RotateRound(axis == Vector3.UnitZ ? new(distance, 0, 0) : new(0, distance, 0), center, axis, turn);
    }

    public static Vector3 RotateRound(Vector3 position, Vector3 center, Vector3 axis, float angle) =>
        center + Vector3.Transform(position, Rotation.About(axis, angle));

    /// <summary>One is wrecked.</summary>
    /// <param name="counts">It has met another one or a shell, and not the player.</param>
    public void RemoveEnemy(EnemyStateMachine enemy, bool counts = true)
    {
        if (enemyList.Remove(enemy))
        {
            if (counts && ++currentKillCount <= needKillCount) EventCenter.OnEnemyKilled(currentKillCount, needKillCount);
            if (CrashShow.Instance is var show && show != null) show.Show(enemy.Transform.Position, counts);
        }

        if (currentKillCount >= needKillCount) GameManager.Instance!.GameSuccess();
    }

    public void StopGenerateEnemyAndDestoryAll(bool DestoryAll)
    {
        if (DestoryAll)
            foreach (var car in enemyList) car.Die();
        initEnemycoroutine?.Stop();
        initEnemycoroutine = null;
    }

    public void PlayerDie()
    {
        foreach (var car in enemyList) car.PlayerDie();
    }

    private IEnumerator SendCars()
    {
        yield return Wait.Seconds(World.Dice.Range(3f, 5f));
        while (true)
        {
            if (enemyList.Count < maxCount) InitNewEnemy();
            yield return Wait.Seconds(World.Dice.Range(3f, 4f));
        }
    }
}
