namespace ZodeRivizaze;

/// <summary>The match ball: who has it, how it flies to where a shot was drawn, and who may take it.</summary>
public sealed class Football : Component, IContactHooks
{
    /// <summary>Along the ground, whatever the distance.</summary>
    public const float ShotSpeed = 3 * 4;

    private const float Rise = 0.98f / 3, FastestRise = 12, Lowest = -2, Size = 0.2f;

    public TrailRenderer? trailRenderer;

    /// <summary>The ball as one sees it: larger than what others touch.</summary>
    public Transform? Look;

    public float LookSize = 0.29f;

    private readonly float _perceivedRange = 2.5f;
    private readonly List<Collider> near = [];
    private Transform? _tempParent;
    private float _guardTime;
    private Vector3 _fallPosition, pull, seen;
    private float pullTime;
    private bool _isFly;

    /// <summary>Who has it.</summary>
    [field: NotStored] public Player? owner { get; set; }

    public Player? Owner { get => owner; set => owner = value; }

    public Body3D Rigidbody => field == null ? field = Get<Body3D>()! : field;

    public SphereCollider SphereCollider => field == null ? field = Get<SphereCollider>()! : field;

    public Vector3 Position { get => Transform.Position; set => Transform.Position = value; }

    public Vector3 NormalizedPosition { get => Position.Flat(); set => Position = value.Flat(); }

    public bool IsCanPick => owner == null && UIManager.IsGamePlay && _guardTime <= 0;

    /// <summary>It has left the pitch.</summary>
    [field: NotStored] public bool IsOver { get; set; }

    /// <summary>How high it was then.</summary>
    [field: NotStored] public float ExitHeight { get; private set; }

    /// <summary>What the last shot has run into first: somebody, or a thing on the pitch.</summary>
    [field: NotStored] public SceneObject? Stopper { get; set; }

    /// <summary>Whatever it meets out there, it has left once.</summary>
    public void Leave()
    {
        if (!IsOver)
        {
            IsOver = true;
            ExitHeight = Position.Y;
        }
    }

    public bool IsFlying => _isFly && owner == null;

    /// <summary>Where the flight leads, or where it lies.</summary>
    public Vector3 FallPosition => _isFly ? _fallPosition : _fallPosition = NormalizedPosition;

    /// <summary>How much the next shot leaves to the right before it comes back to its way: the tangent of the angle.</summary>
    [field: NotStored] public float Bow { get; set; }

    /// <summary>Where a shot will be seen, from the foot to where it is aimed at.</summary>
    public static void Foresee(Vector3 from, Vector3 to, float bow, float fall, List<Vector3> into)
    {
        const int Steps = 24;
        into.Clear();
        var way = (to - from).Flat();
        var length = way.Length();
        var aside = Vector3.Cross(Vector3.UnitY, way) * bow;
        for (var i = 0; i <= Steps; i++)
        {
            var share = i / (float)Steps;
            var time = share * length / ShotSpeed;
            var height = MathF.Min(length * Rise, FastestRise) * time - fall / 2 * time * time;
            into.Add((from + way * share + aside * (share * (1 - share))) with { Y = from.Y + MathF.Max(0, height) });
        }
    }

    public Vector3 MoveDir() => Rigidbody.Velocity.Flat();

    public Vector3 NextPoint() => Position + MoveDir() * Clock.Delta;

    /// <summary>A drawn shot: the farther it is to go, the higher it flies.</summary>
    public void ShootBallPoint(Vector3 targetPos)
    {
        owner = null;
        Stopper = null;
        var way = (targetPos - Position).Flat();
        var distance = way.Length();
        var direction = distance > 0 ? way / distance : default;
        var aside = Vector3.Cross(Vector3.UnitY, direction) * (ShotSpeed * Bow);
        Rigidbody.Velocity = direction * ShotSpeed + aside + new Vector3(0, distance * Rise, 0);
        pullTime = distance / ShotSpeed;
        pull = pullTime > 0 ? aside * (-2 / pullTime) : default;
        _fallPosition = targetPos;
        _isFly = true;
        _guardTime = 0.1f;
        Bow = 0;
        EventCenter.Broadcast(EventType.Event1, 0);
    }

    public void ShootBall(Vector3 dir)
    {
        Rigidbody.AddForce(new(2 * dir.X, 0.8f * dir.Length() + 2 * dir.Y, 2 * dir.Z), Push.Velocity);
        EventCenter.Broadcast(EventType.Event1, 0);
    }

    public void Trap()
    {
        Rigidbody.Velocity = default;
        Rigidbody.Spin = default;
        _isFly = false;
        pullTime = 0;
        if (trailRenderer != null) trailRenderer.Clear();
    }

    public void DisablePhysic()
    {
        Rigidbody.Kind = BodyKind.Kinematic;
        Rigidbody.GravityShare = 0;
        Rigidbody.Frozen = Axes.All;
    }

    public void EnablePhysic()
    {
        Rigidbody.Kind = BodyKind.Dynamic;
        Rigidbody.GravityShare = 1;
        Rigidbody.Frozen = Axes.None;
    }

    public void SetCollider(bool isEnable) => SphereCollider.Enabled = isEnable;

    public void RestGuardTime() => _guardTime = 0;

    /// <summary>A goalkeeper has it in his hands for a moment.</summary>
    public void GoalKeeperInterception(Transform handPoint)
    {
        _tempParent = Transform.Parent;
        Position = handPoint.Position;
        Transform.SetParent(handPoint);
        StartRoutine(WaitTimeCallBack(0.3f, () =>
        {
            Transform.SetParent(_tempParent);
            SetCollider(true);
            EnablePhysic();
        }));
    }

    public System.Collections.IEnumerator WaitTimeCallBack(float duration, CallBack? callBack)
    {
        yield return Wait.Seconds(duration);
        callBack?.Invoke();
    }

    /// <summary>Whether the first footballer found round the ball is one of ours.</summary>
    public bool IsAutomaticDetectionInAreaHaveOther()
    {
        near.Clear();
        World.Physics3D.OverlapAll(Probe.Ball(_perceivedRange), Position, into: near);
        foreach (var thing in near)
            if (thing.Object.Tag == CommTag.TAG_PLAY && thing.Get<Player>() is { } player) return player.IsPlayerTeam;
        return false;
    }

    /// <summary>Whoever it has met and left takes it.</summary>
    void IContactHooks.OnContactExit(Contact contact)
    {
        if (!_isFly || !IsCanPick || contact.Other.Object.Tag != CommTag.TAG_PLAY) return;
        if (contact.Other.Get<Player>() is { FSM: InFieldPlayerFSM machine }) machine.ChangeState<ControlBallState>();
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherBody == null && contact.Speed > 1.5f)
            World.Sounds.Play(contact.Normal.Y > 0.7f ? "bounce 1" : "goal post", Math.Clamp(contact.Speed / 12, 0.1f, 0.8f));
        if (contact.Normal.Y >= 0.7f) return;
        // What has hit something flies straight on.
        pullTime = 0;
        if (Stopper == null && !IsOver) Stopper = contact.OtherObject;
    }

    protected override void OnCreate()
    {
        SphereCollider.Radius = Size;
        Object.Tag = CommTag.TAG_BALL;
        seen = Position;
    }

    protected override void OnUpdate()
    {
        if (owner != null && Vector3.Distance(owner.Position, Position) > 1.2f * owner.pickRadius) owner = null;
        if (IsCanPick && IsAutomaticDetectionInAreaHaveOther()) EventCenter.Broadcast(EventType.ChaseBall);
        if (_guardTime > 0 && (_guardTime -= Clock.Delta) <= 0) EventCenter.Broadcast(EventType.GameStart);
        if (Position.Y >= Lowest) return;
        if (UIManager.IsGamePlay) EventCenter.Broadcast(EventType.GameOver, false);
        Object.SetActive(false);
    }

    protected override void OnFixedUpdate()
    {
        if (Rigidbody.Velocity.Y > FastestRise) Rigidbody.Velocity = Rigidbody.Velocity with { Y = FastestRise };
        if (pullTime <= 0) return;
        pullTime -= Clock.FixedStep;
        Rigidbody.AddForce(pull, Push.Acceleration);
    }

    protected override void OnLateUpdate()
    {
        if (Look == null) return;
        var place = Rigidbody.DrawnPosition;
        var way = place - seen;
        var size = LookSize;
        seen = place;
        Look.Position = place + new Vector3(0, size - Size, 0);
        // It rolls as far as it goes.
        if (way.Flat().Length() is > 1e-5f and < 1)
            Look.Rotation = Rotation.About(Vector3.Cross(Vector3.UnitY, way), way.Flat().Length() / size * 180 / MathF.PI) * Look.Rotation;
    }
}

/// <summary>The four corners of the opening.</summary>
[Stored]
public struct GoalMouth
{
    public Transform _pointBottomLeft, _pointBottomRight, _pointTopLeft, _pointTopRight;
}

public sealed class Goal : Component
{
    public GoalMouth _goalMouth;
    public Transform _shotTargetReferencePoint = null!;
    public GoalArea goalArea = null!;

    /// <summary>For whoever wants to know of each touch; see <see cref="GoalTrigger"/>.</summary>
    public event CallBack? OnCollideWithBall;

    [field: NotStored] public Vector3 BottomLeftRelativePosition { get; private set; }

    [field: NotStored] public Vector3 BottomRightRelativePosition { get; private set; }

    public Vector3 Position => Transform.Position;

    public Vector3 ShotTargetReferencePoint => _shotTargetReferencePoint.Position;

    /// <summary>As seen from ahead, however deep it lies.</summary>
    public bool IsInsideGoalMouth(Vector3 position)
    {
        var point = Transform.ToLocal(position);
        var low = At(_goalMouth._pointBottomLeft);
        var right = At(_goalMouth._pointBottomRight);
        var top = At(_goalMouth._pointTopLeft);
        return point.X > low.X && point.X < right.X && point.Y > low.Y && point.Y < top.Y;

        Vector3 At(Transform corner) => Transform.ToLocal(corner.Position);
    }

    public void RaiseBallTouched() => OnCollideWithBall.Tell(static listener => listener());

    protected override void OnAuthored()
    {
        if (goalArea == null) goalArea = GetBelow<GoalArea>(true)!;
        if (goalArea != null) goalArea.Transform.LocalPosition = new(0, 0.279f, 0.9f);
    }

    protected override void OnCreate() =>
        (BottomLeftRelativePosition, BottomRightRelativePosition) = (_goalMouth._pointBottomLeft.Position, _goalMouth._pointBottomRight.Position);
}

/// <summary>Notices the ball once, after the first shot, and as long as nothing else has ended the match.</summary>
public abstract class Sensor : Component, ITriggerHooks
{
    private bool _isPass;

    /// <summary>The first shot is on its way.</summary>
    public void Init() => Get<Collider>()!.Enabled = true;

    public void OnGameOver(bool isOver) => _isPass = true;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (_isPass || other.Object.Tag != CommTag.TAG_BALL || other.Get<Football>() is not { } ball) return;
        _isPass = true;
        Notice(ball);
    }

    protected abstract void Notice(Football ball);

    protected override void OnCreate()
    {
        Get<Collider>()!.Enabled = false;
        EventCenter.AddListener(EventType.GameStart, Init);
        EventCenter.AddListener<bool>(EventType.GameOver, OnGameOver);
    }
}

public sealed class GoalArea : Sensor
{
    protected override void Notice(Football ball)
    {
        ball.Rigidbody.Velocity *= 0.2f;
        World.Sounds.Play("goal net");
        UIManager.Instance!.scoringUiPanel.ShowEvaluate(World.Dice.Range(0, 3));
        EventCenter.Broadcast(EventType.GameOver, true);
    }
}

public sealed class OutOfBounds : Sensor
{
    protected override void Notice(Football ball)
    {
        ball.Leave();
        EventCenter.Broadcast(EventType.GameOver, false);
    }
}

/// <summary>Tells of every touch of the ball, whatever it means.</summary>
public sealed class GoalTrigger : Component, ITriggerHooks
{
    public GoalArea? Goal;

    public event CallBack? OnCollidedWithBall;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == CommTag.TAG_BALL) OnCollidedWithBall.Tell(static listener => listener());
    }
}

/// <summary>Whom a footballer passes to when he has the ball.</summary>
public sealed class PassBallToTarget : Component
{
    public Player? target;

    [field: NotStored] public Vector3 BackWaitPos { get; private set; }

    protected override void OnStart() => BackWaitPos = Get<Player>()!.Position;
}

/// <summary>Where a goalkeeper holds the ball.</summary>
public sealed class ReciveBallPoint : Component
{
    public Transform holdBallPoint = null!;
}

/// <summary>Places in their order.</summary>
public sealed class PointArray : Component
{
    public List<Transform> points = [];
}
