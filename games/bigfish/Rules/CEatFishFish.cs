using Quib;

namespace DiviveZeri.ZoraZav;

public enum EFishType
{
    Player,
    NormalEnemy,
    Boss,
}

/// <summary>What a fish is made of at one of its sizes.</summary>
[Stored]
public sealed class sFishLevel
{
    /// <summary>Of the row in the table.</summary>
    public int id;

    /// <summary>Switched on at this size only.</summary>
    public SceneObject? goLeve;

    /// <summary>What it touches is eaten.</summary>
    public QuibFunc_OnTriggerEnter2D? eatTrigger2D;

    /// <summary>What it touches makes the mouth open.</summary>
    public QuibFunc_OnTriggerEnter2D? preEatTrigger2D;

    /// <summary>How far above its middle the number stands.</summary>
    public float top;
}

/// <summary>A fish that eats to grow: the player's, one of the others, or the boss. This half is how it swims.</summary>
public sealed partial class CEatFishFish : ReefFish
{
    private const float Near = 1;
    private const float NearTap = 1.5f;
    private const float DriftSpeed = 1;
    private const float Steepest = 85;
    private const float OnCourse = 10;
    private const float LongestTurn = 0.5f;
    private const float LevelHaste = 21.4f;
    private const float LargeNumber = 1.25f;

    public EFishType FishType;

    /// <summary>Its kind.</summary>
    public int groupId;

    public List<sFishLevel> listLevel = [];

    /// <summary>How each of its looks lies on it.</summary>
    public Vector3 offsetPos;

    public Vector3 BaseScale = Vector3.One;

    [NotStored] public float speed = 1;
    [NotStored] public bool canMove;
    [NotStored] public bool isInTut;
    [NotStored] public bool isPointMove;
    [NotStored] public Vector3 destination;

    private float distance;
    private float rotateAngle;
    private float top;
    private bool moveForward = true;
    private EatFishInputMgr? input;

    [field: NotStored] public bool isEating { get; private set; }
    [field: NotStored] public bool isLevelUp { get; private set; }
    [field: NotStored] public bool isBeingEat { get; private set; }
    [field: NotStored] public sFishLevelConfig CurFishLevel { get; private set; } = sFishLevelConfig.None;
    [field: NotStored] public List<sFishLevelConfig> listLevelCsv { get; private set; } = [];

    private EatFishGameMgr Manager => (EatFishGameMgr)Game;

    private bool IsPlayer => FishType == EFishType.Player;

    private sFishLevel? Size => listLevel.Find(size => size.id == CurFishLevel.id);

    /// <summary>Whether there is still some way to go.</summary>
    public bool JudgeDestination(Vector3 destination) => Vector3.Distance(Transform.Position, destination) >= Near;

    /// <summary>One who is busy forgets where he wanted to go.</summary>
    public bool JudegCanMove()
    {
        if (!isEating && !isBeingEat && !isLevelUp) return speed != 0;
        if (IsPlayer) destination = Transform.Position;
        return false;
    }

    public void SwitchMove(bool canMove) => this.canMove = canMove;

    public void OnStartMove() => isPointMove = true;

    public void HideUI() => HideFightUI();

    /// <summary>Puts on the look of its present size.</summary>
    public void SetMotion()
    {
        if (Size is not { goLeve: { } place }) return;
        Dress(CurFishLevel.skeleAnimID, place.Transform);
        if (_skeletonAnim == null) return;
        _skeletonAnim.Transform.LocalPosition = offsetPos;
        _skeletonAnim.Transform.LocalScale = BaseScale;
    }

    /// <summary>The player swims to where it is touched; never back, only up or down.</summary>
    public void OnPointerDown()
    {
        if (input == null || input.ped is not { } pointer || Root.mainCam is not { IsDestroyed: false } camera) return;
        var point = camera.ScreenToWorld(new(pointer.Position, 0));
        if (Root.Any<EatFishLevelMgr>()?.curLevel is EatFishQuibLevel water) point.Y = Math.Clamp(point.Y, water.Lowest, water.Highest);
        moveForward = point.X > Transform.Position.X;
        destination = moveForward ? new(point.X, point.Y, 0) : Transform.Position with { Y = point.Y };
        if (JudgeDestination(destination) && JudegCanMove())
        {
            isPointMove = true;
            GameSigns.HideHint(World);
        }

        var way = destination - Transform.Position;
        distance = way.Length();
        rotateAngle = Math.Clamp(Maths.SignedAngle(Transform.Right, way, Vector3.UnitZ), -Steepest, Steepest);
    }

    protected override void OnStart()
    {
        destination = Transform.Position;
        foreach (var size in listLevel) size.goLeve!.SetActive(false);
        if (IsPlayer)
        {
            input = Root.Any<EatFishInputMgr>()!;
            input.onPointerDown = OnPointerDown;
            input.onDrag = _ => OnPointerDown();
        }
        else
        {
            distance = Get<CEatFishAI>()!.distance;
            destination = (Transform.Position + Transform.Right * distance) with { Z = 0 };
        }

        AddLabel();
        if (FishType != EFishType.NormalEnemy && currentfight != null) currentfight.Transform.LocalScale = new(LargeNumber);
        listLevelCsv = [.. Root.Any<EatFishConfigMgr>()!.EatFishConfigs.Where(row => row.groupid == groupId).OrderBy(row => row.id)];
        if (listLevelCsv.Count > 0) Begin();
        AddTrail();
        canMove = true;
    }

    protected override void OnUpdate()
    {
        // The last fight moves both.
        if (Manager.isEnterBoss) return;
        if (IsPlayer && !isInTut)
        {
            if (Distance(destination) < NearTap) isPointMove = false;
            if (!isPointMove)
            {
                Drift();
                return;
            }
        }

        if (!canMove || !JudgeDestination(destination) || !JudegCanMove()) return;
        if (IsPlayer && moveForward && Transform.Euler.Y != 0) Transform.Euler = Transform.Euler with { Y = 0 };
        var course = Vector3.Normalize(destination - Transform.Position);
        Transform.Position += course * speed * Clock.Delta;
        // Touched while it was busy, it has no way to turn to.
        if (distance == 0 || Maths.Angle(Transform.Right, course) <= OnCourse) return;
        var turned = Rotation.Wrap(Transform.Euler.Z) + rotateAngle / MathF.Min(distance / speed, LongestTurn) * Clock.Delta;
        Transform.Euler = Transform.Euler with { Z = Math.Clamp(turned > 180 ? turned - 360 : turned, -Steepest, Steepest) };
    }

    protected override void OnLateUpdate()
    {
        if (currentfight != null && top > 0 && Root.mainCam is { IsDestroyed: false } eye)
            currentfight.targetOffset = new(0, top * Transform.LocalScale.Y / (2 * eye.HalfHeight));
    }

    private void Begin()
    {
        CurFishLevel = listLevelCsv[0];
        SetSize();
        // It may grow at once.
        var first = CurFishLevel;
        UpdateFishValue(first.grade);
        speed = first.speed / 100;
        Transform.LocalScale = new(first.scale / 100f, first.scale / 100f, 1);
        if (!isLevelUp)
        {
            SetMotion();
            if (_skeletonAnim != null) _skeletonAnim.Switch();
        }

        if (FishType != EFishType.Boss) return;
        speed = 0;
        Manager.ShowBossProgress();
    }

    /// <summary>To the right, as long as nobody says where to.</summary>
    private void Drift()
    {
        Transform.Position = (Transform.Position + Vector3.UnitX * MathF.Min(Clock.Delta, 1) * DriftSpeed) with { Z = 0 };
        if (Rotation.Wrap(Transform.Euler.Z) > 1) Transform.Rotation = Rotation.Blend(Transform.Rotation, Quaternion.Identity, Clock.Share(LevelHaste));
    }
}
