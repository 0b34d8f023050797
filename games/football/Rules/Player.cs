namespace ZodeRivizaze;

/// <summary>What a footballer is good at.</summary>
[Stored]
public sealed class FootballPlayerProperty
{
    public float speed = 2;

    /// <summary>So far he notices the ball.</summary>
    public float scanRadius = 2;

    /// <summary>Degrees to each side of where he looks into which he can shoot.</summary>
    public float fireAngle = 60;

    public float threatenRadius = 1;

    public bool IsDirInArea(Vector3 forward, Vector3 fireDir) => MathF.Abs(Maths.SignedAngle(forward.Flat(), fireDir.Flat(), Vector3.UnitY)) <= fireAngle;
}

/// <summary>A footballer of either side, goalkeepers too: who he is, whom he plays with, and what he can tell of places around him.</summary>
public sealed class Player : Component
{
    public FootballPlayerProperty property = new();
    public PlayerAnimator _playerAnimator = null!;
    public float speed = 2;

    /// <summary>Within this he reaches the ball.</summary>
    public float pickRadius = 0.5f;

    public float _distanceThreatMax = 0.5f;
    public float _radius;

    /// <summary>Steps aside when he shoots, so that one sees the ball.</summary>
    public Transform? Model;

    [field: NotStored] public IFSM? FSM { get; private set; }

    /// <summary>His machine has begun; that of a goalkeeper never tells.</summary>
    [field: NotStored] public bool InitState { get; set; }

    /// <summary>Seconds until an idle one decides something.</summary>
    [field: NotStored] public float ThinkingTime { get; set; }

    [field: NotStored] public bool IsPlayerTeam { get; set; }

    [field: NotStored] public Team? team { get; set; }

    [field: NotStored] public List<Player> OppositionMembers { get; set; } = [];

    [field: NotStored] public List<Player> FriendlyMembers { get; set; } = [];

    [field: NotStored] public Vector3 MoveTargetPosition { get; set; }

    public PlayerAnimator GetPlayerAnimator => _playerAnimator;

    public BodyMovement BodyMovement => field == null ? field = Object.GetOrAdd<BodyMovement>() : field;

    public Body3D Rigidbody => BodyMovement.RigidBody;

    /// <summary>On the ground.</summary>
    public Vector3 Position
    {
        get => Transform.Position with { Y = 0 };
        set => Transform.Position = value with { Y = 0 };
    }

    public Quaternion Rotation { get => Transform.Rotation; set => Transform.Rotation = value; }

    public bool IsBallInScanArea => Vector3.Distance(Position, GlobalObject.Instance!.Football.NormalizedPosition) < property.scanRadius;

    public float DistanceThreatMax { get => _distanceThreatMax + _radius; set => _distanceThreatMax = value; }

    public void SetData(NpcDate npcDate)
    {
        property = npcDate.FootballPlayerProperty;
        speed = npcDate.Speed;
        pickRadius = npcDate.PickRadius;
        _distanceThreatMax = npcDate.DistanceThreatMax;
    }

    public float GetDistance(Vector3 target) => Vector3.Distance(Position, target);

    /// <summary>Where a ball lies that he has.</summary>
    public Vector3 GetPickBallPoint() => Position + Transform.Forward * (pickRadius * 0.8f) + new Vector3(0, 0.2f, 0);

    /// <summary>Runs straight there. May be called in every frame.</summary>
    public void MoveTarget(Vector3 target)
    {
        target.Y = 0;
        BodyMovement.SetMoveTarget(target);
        BodyMovement.SetRotateFacePosition(target);
        if (Vector3.Distance(Position, target) < 0.01f)
        {
            _playerAnimator.SetSpeed(0);
            BodyMovement.SetSteeringOff();
            return;
        }

        BodyMovement.SetSteeringOn();
        BodyMovement.SetTrackingOn();
    }

    /// <summary>Between the two planes through A and B that stand square on the line between them.</summary>
    public bool IsPositionBetweenTwoPoints(Vector3 A, Vector3 B, Vector3 point) => Vector3.Dot(B - A, point - A) > 0 && Vector3.Dot(A - B, point - B) > 0;

    public bool IsPositionCloserThanPosition(Vector3 target, Vector3 position001, Vector3 position002) =>
        Vector3.Distance(position001, target) < Vector3.Distance(position002, target);

    /// <param name="angle">The full width of the cone.</param>
    public bool IsPositionInDirection(Vector3 forward, Vector3 position, float angle) => Maths.Angle(forward, position - Position) <= angle / 2;

    public bool IsPositionThreatened(Vector3 position)
    {
        foreach (var other in OppositionMembers)
            if (IsPositionWithinHighThreatDistance(position, other.Position)) return true;
        return false;
    }

    public bool IsPositionWithinHighThreatDistance(Vector3 center, Vector3 position) => IsWithinDistanceRange(center, position, 0, DistanceThreatMax);

    public bool IsWithinDistanceRange(Vector3 center, Vector3 position, float minDistance, float maxDistance) =>
        Vector3.Distance(center, position) is var distance && distance > minDistance && distance <= maxDistance;

    public bool IsWithinDistance(Vector3 center, Vector3 position, float distance) => Vector3.Distance(center, position) <= distance;

    public bool IsDirInArea(Vector3 fireDir) => property.IsDirInArea(Transform.Forward, fireDir);

    public bool IsPositionInArea(Vector3 areaDir, Vector3 targetPos) => property.IsDirInArea(areaDir, targetPos - Transform.Position);

    /// <summary>Where a straight ball crosses the pitch as deep as he stands.</summary>
    public Vector3 CalculateBallFallPos(Vector3 shootPos, Vector3 dir) =>
        UtilTools.CalculateLineIntersectPanelPoint(shootPos, shootPos + dir.Flat(), -Vector3.UnitZ, Position, false);

    /// <summary>0 is shocked, 1 in tears, 2 angry.</summary>
    public void ShowFace(int id)
    {
        var tag = id switch { 1 => "Teary", 2 => "Angry", _ => "Shocked" };
        var pools = PoolMananger.instance;
        if (pools == null || pools.SpawnFromPool(tag, Position + new Vector3(0, 1.6f, 0), Quaternion.Identity) is not { } face) return;
        face.Transform.SetParent(Transform);
        pools.DelayDespawn(face, 1.5f);
    }

    /// <summary>He turns to a place at once, and stands.</summary>
    public void Face(Vector3 place)
    {
        BodyMovement.SetDirectlyFaceDir((place - Position).Flat());
        BodyMovement.SetTrackingOff();
        BodyMovement.SetSteeringOff();
    }

    /// <param name="isAside">Beside the ball, or where he really stands.</param>
    public void StepAside(bool isAside)
    {
        const float Aside = -0.62f, Time = 0.22f;
        if (Model != null) Model.LocalMoveXTo(isAside ? Aside : 0, Time);
    }

    protected override void OnCreate()
    {
        Object.GetOrAdd<BodyMovement>();
        FSM = Get<InFieldPlayerFSM>() is { } inField ? inField : Get<GoalKeeperFSM>();
        InitState = false;
        Object.Tag = CommTag.TAG_PLAY;
    }

    protected override void OnStart() => BodyMovement.Init(1, 2, 10, 4);

    protected override void OnFixedUpdate() => _playerAnimator.SetSpeed(BodyMovement.Steer && TimeSet.IsTimeRun ? BodyMovement.CurrentSpeed : 0);
}

/// <summary>Moves and turns a footballer, as long as play time runs.</summary>
public sealed class BodyMovement : Component
{
    public float Acceleration = 1;
    public float Agility = 1;
    public float RotationSpeed = 3;
    public float Speed = 4;

    /// <summary>He goes along <see cref="MovementDirection"/>.</summary>
    [field: NotStored] public bool Steer { get; set; }

    /// <summary>He turns towards <see cref="RotationDirection"/>.</summary>
    [field: NotStored] public bool Track { get; set; }

    [field: NotStored] public float CurrentSpeed { get; private set; }

    [field: NotStored] public Vector3 MovementDirection { get; set; }

    [field: NotStored] public Vector3 RotationDirection { get; set; }

    [field: NotStored] public CapsuleCollider? CapsuleCollider { get; private set; }

    public Body3D RigidBody => field == null ? field = Object.GetOrAdd<Body3D>() : field;

    public Vector3 Velocity { get => RigidBody.Velocity; set => RigidBody.Velocity = value; }

    public void Init(float acceleration, float agility, float rotationSpeed, float speed)
    {
        Acceleration = acceleration;
        Agility = agility;
        RotationSpeed = rotationSpeed;
        Speed = speed;
    }

    public void SetSteeringOn() => Steer = true;

    public void SetSteeringOff() => Steer = false;

    public void SetTrackingOn() => Track = true;

    public void SetTrackingOff()
    {
        Track = false;
        Reset();
    }

    public void SetMoveDirection(Vector3 direction) => MovementDirection = direction;

    public void SetMoveTarget(Vector3 target) => MovementDirection = (target - Transform.Position).Flat();

    public void SetRotateFaceDirection(Vector3 direction) => RotationDirection = direction;

    public void SetRotateFacePosition(Vector3 target) => RotationDirection = (target - Transform.Position).Flat();

    public void SetDirectlyFaceDir(Vector3 dir)
    {
        if (dir.Length() >= 0.01f) Transform.Rotation = Engine.Rotation.Towards(dir);
    }

    public void Reset() => Velocity = Vector3.Zero;

    /// <summary>One step of physics. He gathers speed the faster the longer the game runs.</summary>
    public void Move(Vector3 direction)
    {
        CurrentSpeed = Maths.Approach(CurrentSpeed, Speed, Acceleration * Clock.Time);
        if (direction.LengthSquared() < 1e-8f) return;
        RigidBody.MoveTo(Transform.Position + Vector3.Normalize(direction) * (CurrentSpeed * Clock.FixedStep));
    }

    /// <summary>One step of physics.</summary>
    public void Rotate(Vector3 direction)
    {
        if (direction.Length() >= 0.01f)
            Transform.Rotation = Engine.Rotation.Blend(Transform.Rotation, Engine.Rotation.Towards(direction), Agility * RotationSpeed * Clock.FixedStep);
    }

    protected override void OnCreate() => CapsuleCollider = Get<CapsuleCollider>();

    protected override void OnFixedUpdate()
    {
        if (!TimeSet.IsTimeRun) return;
        if (Steer) Move(MovementDirection);
        if (Track) Rotate(RotationDirection);
    }
}

internal static class Directions
{
    public static Vector3 Flat(this Vector3 way) => way with { Y = 0 };
}
