namespace ZirezUdode;

/// <summary>
/// Swipes push it, once in each step: hard on firm ground until it is as fast as it can be, a little on ice and in the air, where it is spun
/// as well.
/// </summary>
public sealed partial class BallPhysics : Component, IContactHooks
{
    private const string Slippery = "slippery", Soft = "LowCollision";

    /// <summary>Steps without ground after which it flies.</summary>
    private const int StepsToFly = 6;

    private const float LongestFall = 17, DeepestFall = 100, SureFall = 3.5f, Depth = 60, Pressing = 2, FastestPressing = 10, HardHit = 0.01f, Settling = 0.5f,
        Lying = 0.3f, Steady = 4, LongestPause = 0.1f, LongestLoss = 3;

    private readonly HashSet<Collider> mCurrentContacts = [];
    private Body3D mRigidbody = null!;
    private SphereCollider mBallCollider = null!;
    private Vector3 beginPos, before;
    private Quaternion beginRotation;
    private float freeFallStartY, lostTime;
    private int mInAirTimes, airborneDirection;
    private bool isAirborne, mIsDying;
    private Tween? levelEndTween;

    /// <summary>It waits for the first touch.</summary>
    public bool initState { get; private set; } = true;

    /// <summary>Where it goes, and the slower it is, where it should go: neither a hammer nor a swaying pipe leaves one looking backwards.</summary>
    public Vector3 heading { get; private set; } = Vector3.UnitZ;

    /// <summary>It rolls on its course.</summary>
    public bool IsOnWay { get; private set; }

    public Vector3 velocity { get; private set; }

    public float velocityMagnitude { get; private set; }

    public Vector3 angularVelocity { get; private set; }

    /// <summary>Where pictures show it.</summary>
    public Vector3 Seen => mRigidbody.DrawnPosition;

    /// <summary>It is lost, and one watches it fall.</summary>
    public bool IsFalling => mIsDying;

    /// <summary>There is no track any more below it.</summary>
    public bool IsLost { get; private set; }

    /// <summary>It waits where it was put.</summary>
    public bool IsHeld => mRigidbody.Kind == BodyKind.Kinematic;

    /// <summary>He has arrived, and hovers among his family.</summary>
    public bool IsHome => levelEndTween != null;

    private static FollowTarget Eye => FollowTarget.Instance!;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (mRigidbody.Kind == BodyKind.Kinematic) return;
        mCurrentContacts.Add(contact.Other);
        if (!initState)
        {
            var hit = 0.005f * (contact.Velocity + mRigidbody.Velocity).LengthSquared() * (contact.OtherObject.Tag == Soft ? 0.25f : 1);
            if (hit > HardHit)
            {
                var share = Math.Clamp((hit - HardHit) * 0.5f, 0, 1);
                Eye.Shake(0.2f * share, 0.15f * share);
                if (share > 0.25f) BallBehaviour.Model!.Hit(share);
            }
        }

        if (Utils.IsInLayerMask(contact.OtherObject, LayerDefine.LAYERMASK_OBSTACLE) && ZirezUdodeEnter.Instance.levelId == 1) GameManager.Instance!.Toast();
    }

    void IContactHooks.OnContactExit(Contact contact) => mCurrentContacts.Remove(contact.Other);

    public bool IsGrounded() =>
        World.Physics3D.Overlap(Probe.Ball(1.05f * mBallCollider.Radius), mRigidbody.Transform.Position, LayerDefine.LAYERMASK_GROUND, triggers: false) != null;

    public bool IsOnSlippery()
    {
        foreach (var ground in mCurrentContacts)
            if (ground != null && ground.Object.Tag == Slippery) return true;
        return false;
    }

    public void ResumeMovement()
    {
        mRigidbody.Kind = BodyKind.Dynamic;
        mIsProcessTouch = true;
        isBegan = false;
        mHaveCurrentValues = false;
        mHavePrevValues = false;
        mRigidbody.Velocity = default;
        mRigidbody.Spin = default;
        mRigidbody.Wake();
    }

    public void StopMovement()
    {
        CancelCalls(nameof(ResumeMovement));
        mRigidbody.Kind = BodyKind.Kinematic;
        mIsProcessTouch = false;
        velocity = default;
        angularVelocity = default;
        velocityMagnitude = 0;
    }

    /// <summary>Puts it to a place at rest; soon it can be pushed again.</summary>
    public void OnReset(Vector3 position)
    {
        KillLevelEndTween();
        StopMovement();
        initState = true;
        mIsDying = false;
        IsLost = false;
        isAirborne = false;
        mInAirTimes = 0;
        mCurrentContacts.Clear();
        CallLater(ResumeMovement, LongestPause);
        Transform.Position = position == default ? beginPos : position;
        Transform.Rotation = beginRotation;
        heading = Vector3.UnitZ;
        Eye.LateUpdateByBall(this);
    }

    /// <summary>Far away from everything.</summary>
    public void SetToNeutralPosition() => (Transform.Position, heading) = (new(10000), Vector3.UnitZ);

    /// <summary>From where it fell back to the last checkpoint.</summary>
    public void OnResurgence()
    {
        var last = GameManager.Instance!.LastResurgence;
        OnReset(last == null ? beginPos : last.Transform.Position);
        if (last != null) heading = last.Transform.Forward;
        Eye.LateUpdateByBall(this);
        Eye.UpdateCurrentValues();
        BallBehaviour.Model!.Appear();
    }

    public void OnTriggerTrampoline(float elastic)
    {
        Log.Info($"velocity:{mRigidbody.Velocity}");
        mRigidbody.Velocity = mRigidbody.Velocity with { Y = 0 };
        mRigidbody.AddForce(new(0, elastic, 0), Push.Impulse);
    }

    /// <summary>Rolls to the very end, and hops there for joy.</summary>
    public void OnLevelEnd(Transform levelEnd)
    {
        KillLevelEndTween();
        StopMovement();
        levelEndTween = Glide(levelEnd.Position + new Vector3(0, 0.75f, 0), 0.4f).Ease(Ease.CubicOut)
            .OnDone(() => levelEndTween = Glide(GetRigidbodyPosition() - new Vector3(0, 0.1f, 0), 1).Ease(Ease.SineInOut).PingPong());

        Tween Glide(Vector3 goal, float seconds) => this.Animate(GetRigidbodyPosition, SetRigidbodyPosition, goal, seconds);
    }

    public void KillLevelEndTween()
    {
        levelEndTween?.Kill();
        levelEndTween = null;
    }

    /// <summary>From now on it goes where it is put.</summary>
    public void SetManualData(Vector3 position, Quaternion rotation, Vector3 velocity, Vector3 angularVelocity)
    {
        mRigidbody.Kind = BodyKind.Kinematic;
        mRigidbody.MoveTo(position);
        mRigidbody.TurnTo(rotation);
        this.velocity = velocity;
        this.angularVelocity = angularVelocity;
        velocityMagnitude = velocity.Length();
    }

    public Vector3 GetRigidbodyPosition() => Transform.Position;

    public void SetRigidbodyPosition(Vector3 position) => SetManualData(position, Transform.Rotation, velocity, angularVelocity);

    protected override void OnCreate()
    {
        mRigidbody = Get<Body3D>()!;
        mBallCollider = Get<SphereCollider>()!;
        StopMovement();
    }

    protected override void OnStart()
    {
        beginPos = Transform.Position;
        beginRotation = Transform.Rotation;
        ResumeMovement();
    }

    protected override void OnUpdate()
    {
        if (GameManager.Instance!.State != GameState.Playing) return;
        ReadTouch();
        UpdateFPS();
        if (!isAirborne) freeFallStartY = Transform.Position.Y;
        else
        {
            var drop = freeFallStartY - Transform.Position.Y;
            if (!IsLost && drop > SureFall)
                IsLost = World.Physics3D.Ray(Transform.Position, -Vector3.UnitY, Depth, LayerDefine.LAYERMASK_GROUND, triggers: false) == null;
            if (mIsDying && drop > DeepestFall) StopMovement();
            mIsDying |= drop > LongestFall;
            lostTime = IsLost && !IsHeld ? lostTime + Clock.Delta : 0;
            // It lies on a mountain, or rolls through the valley.
            if (lostTime > 0 && velocityMagnitude < Lying || lostTime > LongestLoss) GameManager.Instance.OnDeductionLife();
        }
    }

    protected override void OnFixedUpdate()
    {
        var isGrounded = IsGrounded();
        if (isGrounded) Land();
        else Fly();
        before = Transform.Position;
        // A ball that only settles into its pipe heads nowhere.
        if (initState ? (velocity with { Y = 0 }).Length() > Settling : velocityMagnitude > 0.001f) heading = velocity;
        IsOnWay = !initState && isGrounded && GameManager.Instance!.curLevel is { Way.Length: > 1 };
        if (IsOnWay && velocity + Steady * GameManager.Instance!.curLevel!.Ahead(Transform.Position) is var ahead && ahead.Length() > Settling) heading = ahead;
        if (mRigidbody.Kind == BodyKind.Kinematic) return;
        velocity = mRigidbody.Velocity;
        angularVelocity = mRigidbody.Spin;
        velocityMagnitude = velocity.Length();
        HandleTouch(isGrounded);
        // The faster it is, the harder it is pressed onto its track.
        if (isGrounded) mRigidbody.AddForce(new(0, -Pressing * Math.Min(velocityMagnitude, FastestPressing), 0), Push.Acceleration);
    }

    protected override void OnLateUpdate()
    {
        Eye.LateUpdateByBall(this);
        BallBehaviour.Model!.UpdateByPhysics(this);
    }

    private void Land()
    {
        if (isAirborne) Eye.OnBallLanded();
        // There was some track after all.
        (mInAirTimes, isAirborne, IsLost) = (0, false, false);
    }

    private void Fly()
    {
        if (++mInAirTimes >= StepsToFly && !isAirborne)
        {
            if (velocity.Y > 1) Eye.OnBallLiftOff(this);
            isAirborne = true;
            airborneDirection = 1;
        }

        if (!isAirborne) return;
        var direction = Transform.Position.Y >= before.Y ? 1 : -1;
        if (airborneDirection >= 0 && direction < 0) Eye.OnBallInAirPeaked();
        airborneDirection = direction;
    }
}
