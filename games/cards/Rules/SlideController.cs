namespace CardRun;

/// <summary>Carries the group along the course, and lets a finger steer it.</summary>
public sealed class SlideController : Component
{
    private const float MostPush = 50, ScreenWidth = 750, NarrowScreen = 1.8f;

    /// <summary>How hard it steers, and how quickly the push fades when the finger rests.</summary>
    public float speed = 0.35f, lerpSpeed = 20;

    public Transform target = null!;
    public SplineFollower Follow = null!;

    /// <summary>Where they take their bow.</summary>
    public Transform targetPoint = null!;

    public Camera mainCamera = null!;

    private PosLimit limit = null!;
    private Vector2 _downPos;

    /// <summary>The run has begun, and is not over.</summary>
    public bool isSlide { get; private set; }

    public PeopleController Group => target.Object.Get<PeopleController>()!;

    public void Begin()
    {
        isSlide = true;
        Follow.IsMoving = true;
        foreach (var runner in Group.Runners)
        {
            runner.Transform.LocalTurnTo(Vector3.Zero, 0.2f);
            runner.Act("run");
            runner.ShootCards();
        }
    }

    public void Stop() => (isSlide, Follow.IsMoving) = (false, false);

    /// <summary>Whoever still runs stands where he is.</summary>
    public void Halt()
    {
        Stop();
        foreach (var runner in Group.Runners)
        {
            runner.isGameOver = true;
            runner.Act("idle");
        }
    }

    protected override void OnCreate()
    {
        // A narrow screen shows as much of the road.
        var screen = World.Device.ScreenSize;
        if (screen.Y / screen.X > NarrowScreen) mainCamera.FieldOfView = 65;
    }

    protected override void OnStart()
    {
        limit = target.Object.Get<PosLimit>()!;
        Follow.IsMoving = false;
        Follow.Ended += _ => ReachedEvent();
        Get<LevelData>()!.Init();
        MainPanel.Instance!.Init(this);
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown) _downPos = input.Position;
        if (input.IsHeld && isSlide)
        {
            var push = Math.Clamp(input.Position.X - _downPos.X, -MostPush, MostPush) * ScreenWidth / World.Device.ScreenSize.X;
            target.LocalPosition = target.LocalPosition with { X = Math.Clamp(target.LocalPosition.X + push * Clock.Delta * speed, limit.MinPos,
                limit.MaxPos) };
        }

        _downPos = Vector2.Lerp(_downPos, input.Position, Clock.Share(lerpSpeed));
    }

    /// <summary>The end of the road is the stage.</summary>
    public void ReachedEvent()
    {
        if (Group.isFail || CardRunEnter.Instance.isFinish) return;
        CardRunEnter.Instance.isFinish = true;
        GameEntry.Of(World)?.IsWon = true;
        Stop();
        // Whoever is in the air comes down on the stage.
        Group.Transform.KillTweens();
        var runners = Group.Runners;
        foreach (var (place, runner) in runners.Index())
            runner.TakeTheStage(targetPoint.Position + new Vector3(runners.Length == 1 ? 0 : 1.05f - place * 2.1f, 0, 0));
        AudioManager.Instance!.PlaySound(AudioManager.Reached);
        GetBelow<StagePlay>()!.Begin(runners.Length == 1);
    }
}

/// <summary>A box of the level's table.</summary>
[Stored]
public struct RopeBoxData()
{
    /// <summary>How many ropes are round it.</summary>
    public int boxType;
    public Vector3 Scale = Vector3.One;

    /// <summary>In the world, whatever carries it.</summary>
    public Vector3 Postion;
    public Quaternion Rotation = Quaternion.Identity;

    /// <summary>The level carries what names nobody.</summary>
    public Transform? Parent;
}

/// <summary>A rope across the road.</summary>
[Stored]
public struct RopeAData()
{
    public Vector3 Scale = Vector3.One;
    public Vector3 Postion;
    public Quaternion Rotation = Quaternion.Identity;
    public Transform? Parent;
    public RopeA.ColorType ColorType;
    public RopeA.PositonType PositonType;
}

/// <summary>Boxes and ropes are not in the level itself: it only tells where they stand.</summary>
public sealed class LevelData : Component
{
    public List<RopeBoxData> ropeBoxDatas = [];
    public List<RopeAData> ropeADatas = [];

    /// <summary>The template of a box; null where there is none.</summary>
    public SceneObject? GetBoxByType(int boxType) => Find(boxType switch { 4 or 6 => 0, 8 => 1, 10 => 2, 12 or 14 => 3, 16 => 4, _ => -1 });

    public SceneObject? GetRopeAById(RopeA.ColorType color, RopeA.PositonType side) => Find((color, side) switch
    {
        (RopeA.ColorType.yellow, RopeA.PositonType.None) => 5,
        (RopeA.ColorType.Purple, RopeA.PositonType.None) => 6,
        (RopeA.ColorType.Blue, RopeA.PositonType.None) => 7,
        (RopeA.ColorType.yellow, RopeA.PositonType.Left) => 8,
        (RopeA.ColorType.Purple, RopeA.PositonType.Left) => 9,
        (RopeA.ColorType.yellow, RopeA.PositonType.Right) => 10,
        (RopeA.ColorType.Blue, RopeA.PositonType.Left) => 11,
        (RopeA.ColorType.Purple, RopeA.PositonType.Center) => 12,
        (RopeA.ColorType.Blue, RopeA.PositonType.Center) => 13,
        (RopeA.ColorType.Purple, RopeA.PositonType.Right) => 14,
        (RopeA.ColorType.Blue, RopeA.PositonType.Right) => 15,
        (RopeA.ColorType.yellow, RopeA.PositonType.Center) => 16,
        _ => -1,
    });

    public void Init()
    {
        foreach (var box in ropeBoxDatas)
        {
            if (Make(GetBoxByType(box.boxType), box.Postion, box.Rotation, box.Scale, box.Parent) is not { } made) continue;
            made.Name = "Box_Money (1)";
            made.Get<BoxController>()!.Init(box.boxType);
        }

        foreach (var rope in ropeADatas) Make(GetRopeAById(rope.ColorType, rope.PositonType), rope.Postion, rope.Rotation, rope.Scale, rope.Parent);
    }

    private static SceneObject? Find(int id) => id < 0 ? null : LoadPrefabs.instance!.GetPrefabById(id);

    private SceneObject? Make(SceneObject? template, Vector3 place, Quaternion rotation, Vector3 scale, Transform? parent)
    {
        if (template == null) return null;
        var made = World.Instantiate(template, place, rotation, parent != null ? parent : Transform);
        made.Transform.LocalScale = scale;
        made.SetActive(true);
        return made;
    }
}

/// <summary>The templates of all boxes and ropes.</summary>
public sealed class LoadPrefabs : Component
{
    public List<SceneObject> prefabList = [];

    public static LoadPrefabs? instance => Only<LoadPrefabs>.Instance;

    public SceneObject GetPrefabById(int id) => prefabList[id];

    protected override void OnCreate() => Only<LoadPrefabs>.Instance = this;
}
