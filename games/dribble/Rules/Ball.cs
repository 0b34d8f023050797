/*
 * Moves the ball and reports how its run ends. The stick sets a target velocity, and each physics
 * step pushes a ball on the ground towards it, then looks below for ground; kicks add velocity at
 * once. Triggers count holes and tell the level of a goal or a loss, and IsEnable is cleared first
 * so that a run is reported once. ResetBall leaves the ball disabled until StartBattleMode, and
 * StartMoving has to come before UpdateMovingDir because it clears the target. BallFace and
 * GrassTrailBehaviour correct the looks after each frame's movement.
 */
namespace PitchDribble;

/// <summary>Goes where the stick says, flies when it is flicked, and falls into holes.</summary>
public sealed class BallBehaviour : Component, IContactHooks, ITriggerHooks
{
    private const float Settling = 0.5f, Look = 0.2f, Lift = 0.1f, NetHold = 0.3f, Afloat = 0.5f, Bob = 0.25f;

    public float mBallSpeed = 20;

    /// <summary>Of a kick, from the weakest to the strongest: along the ground and up.</summary>
    public float mMinShotHSpeed = -10;

    public float mMaxShotHSpeed = 45;
    public float mMinShotVSpeed = 5;
    public float mMaxShotVSpeed = 10;
    public float mAirHSpeed = 10;

    private SphereCollider mSphereCollider = null!;
    private TrailRenderer mAirTrail = null!, mGrassTrail = null!;
    private bool mIsMoving, mIsOnGroundByRaycast;
    private Vector3 mTargetVelocity;
    /// <summary>
    /// The side the stick last showed in the air, and when the ball was created; ResetBall does not
    /// renew that time.
    /// </summary>
    private float mLastDirX, mAwakeTime;
    /// <summary>
    /// A count and not a flag, because the ranges of two holes may overlap.
    /// </summary>
    private int mHoleTriggerNum;

    [field: NotStored] public Body3D Body { get; private set; } = null!;

    [field: NotStored] public SkinBehaviour mSkin { get; private set; } = null!;

    /// <summary>Takes kicks, and can be lost or scored.</summary>
    [field: NotStored] public bool IsEnable { get; private set; }

    /// <summary>Fell into the water, and bobs up and down there.</summary>
    [field: NotStored] public bool IsSwimming { get; private set; }

    public float Radius => mSphereCollider.Radius;

    public bool IsOverHole => mHoleTriggerNum > 0;

    public bool IsOnGround
    {
        get => mIsOnGroundByRaycast;
        set
        {
            // Without this, each physics step on the ground would wipe the trail, and each one in
            // the air would forget the last steering.
            if (value == mIsOnGroundByRaycast) return;
            mIsOnGroundByRaycast = value;
            mLastDirX = 0;
            mGrassTrail.Object.SetActive(value);
            mAirTrail.Object.SetActive(!value);
            if (value) ClearTrails();
        }
    }

    public void ResetBall(Vector3 position)
    {
        IsEnable = false;
        mIsMoving = false;
        mHoleTriggerNum = 0;
        // The bobbing loops without end, so it has to stop before the ball is placed, or it would
        // go on moving its height.
        Transform.KillTweens();
        Body.Kind = BodyKind.Dynamic;
        IsSwimming = false;
        Get<BlobShadow>()!.Enabled = true;
        Body.Velocity = default;
        Body.Spin = default;
        IsOnGround = true;
        // Swim switches this trail off, and the setter above does nothing if the ball already
        // counted as grounded.
        mGrassTrail.Object.SetActive(true);
        Object.Layer = GameDefine.LAYER_BALL;
        Transform.Position = position;
        // Only after the move, else a trail could stretch from the old place to the new one.
        ClearTrails();
    }

    public void StartBattleMode() => (IsEnable, IsOnGround) = (true, true);

    public void StartMoving() => (mIsMoving, mTargetVelocity) = (true, default);

    /// <summary>
    /// Only the push ends; the ball keeps the velocity it has.
    /// </summary>
    public void StopMoving() => mIsMoving = false;

    public void UpdateMovingDir(Vector3 dir, float strength)
    {
        mTargetVelocity = dir * (mBallSpeed * strength);
        InGameUI.Instance!.OnBallMoving();
    }

    /// <summary>Kicks it up and away.</summary>
    public void ShootBall(Vector3 dir, float strength)
    {
        if (!IsEnable) return;
        strength = Math.Clamp(strength, 0, 1);
        // Strength 0.5 gives 17.5 along the ground and 7.5 up. Below about 0.18 the first value is
        // negative, so the ball goes backwards.
        var h = float.Lerp(mMinShotHSpeed, mMaxShotHSpeed, strength);
        var v = float.Lerp(mMinShotVSpeed, mMaxShotVSpeed, strength);
        Body.AddForce(new(dir.X * h, v, dir.Z * h), Push.Velocity);
        InGameUI.Instance!.OnBallShoot();
    }

    /// <summary>Pushes it along the ground.</summary>
    public void MoveBall(Vector3 dir, float strength)
    {
        if (IsEnable) Body.AddForce(dir * (float.Lerp(mMinShotHSpeed, mMaxShotHSpeed, Math.Clamp(strength, 0, 1)) * 0.5f), Push.Velocity);
    }

    /// <summary>Steers it while it flies, for sticks that want that.</summary>
    public void UpdateAirDir(float dirX)
    {
        if (dirX == mLastDirX) return;
        // Only a change of the stick pushes: from 0 to 1 adds up to 10 sideways, holding it adds
        // nothing, and letting go pushes back. For a ball that flies along z, a positive change
        // pushes towards x.
        if (mIsMoving) Body.AddForce(Vector3.Cross(Vector3.UnitY, Body.Velocity.Unit()) * ((dirX - mLastDirX) * mAirHSpeed), Push.Velocity);
        mLastDirX = dirX;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Get<HoleRangeTrigger>() != null)
        {
            // Counted before IsEnable is asked, so a ball that is already lost can still come to
            // be over a hole.
            if (mHoleTriggerNum++ == 0) Object.Layer = GameDefine.LAYER_BALLINHOLE;
            return;
        }

        if (!IsEnable) return;
        if (other.Get<GoalTrigger>() != null)
        {
            IsEnable = false;
            // The net holds it.
            (Body.Velocity, Body.Spin) = (Body.Velocity * NetHold, Body.Spin * NetHold);
            SoundManager.Instance!.PlayGoal();
            WorldManager.Instance!.Level.OnBallGoalComplete();
        }
        else if (other.Get<OutOfFieldTrigger>() is { } field && field != null)
        {
            IsEnable = false;
            field.Swallow(Transform.Position);
            // Negative infinity means there is no water, and the ball just falls on.
            if (field.WaterLevel > float.NegativeInfinity) Swim(field.WaterLevel + Afloat);
            WorldManager.Instance!.Level.OnBallOutOfField();
        }
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        // One that is lost stays the ball that fell into a hole, however deep it goes.
        if (!IsEnable || mHoleTriggerNum == 0 || other.Get<HoleRangeTrigger>() == null) return;
        // With two ranges entered, leaving one keeps the hole layer; only leaving the last gives
        // the ball its own back.
        if (--mHoleTriggerNum == 0) Object.Layer = GameDefine.LAYER_BALL;
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (DefenderBehaviour.Of(contact.Other) is { } defender && defender != null && !defender.IsDead)
            WorldManager.Instance!.PlayFx(GameDefine.PREFAB_KEY_BALL_KICK_FX, Transform.Position, 1);
        // Contacts in the first half second after creation, or at a speed of 2 or less, stay
        // silent.
        if (Clock.Time - mAwakeTime > Settling && contact.Speed > 2) SoundManager.Instance!.PlayBounce();
    }

    protected override void OnCreate()
    {
        var skin = PrefabPoolManager.Instance!.Get(GameDefine.PREFAB_KEY_DEFAULT_BALL)!;
        skin.Transform.SetParent(Transform);
        // Set after the parent, so that the skin sits at the ball's centre.
        skin.Transform.LocalPosition = default;
        skin.Transform.LocalRotation = Quaternion.Identity;
        mSkin = skin.Get<SkinBehaviour>()!;
        Body = Get<Body3D>()!;
        mSphereCollider = Get<SphereCollider>()!;
        mAirTrail = Transform.Find("AirTrail")!.Get<TrailRenderer>()!;
        mGrassTrail = Transform.Find("GrassTrail")!.Get<TrailRenderer>()!;
        mIsOnGroundByRaycast = true;
        mAwakeTime = Clock.Time;
        mGrassTrail.Object.SetActive(true);
        mAirTrail.Object.SetActive(false);
    }

    protected override void OnFixedUpdate()
    {
        if (!IsEnable) return;
        // The push is as great as the speed that is missing: target 20 at speed 15 gives 5, and it
        // fades as the ball gets there. IsOnGround still comes from the step before.
        if (IsOnGround && mIsMoving) Body.AddForce(mTargetVelocity - Body.Velocity, Push.Force);
        // Starts 0.1 higher and reaches 0.2 down, so ground up to 0.1 beneath the ball still
        // counts.
        var below = World.Physics3D.Sweep(Probe.Ball(Radius), Transform.Position + Vector3.UnitY * Lift, -Vector3.UnitY, Look,
            GameDefine.MASK_CHECK_GROUND, false);
        // The hole layer is no ground, so over it the stick stops pushing.
        IsOnGround = below is { } hit && hit.Object.Layer != GameDefine.LAYER_HOLE;
        if (Transform.Position.Y < GameDefine.OUT_HEIGHT) return;
        // Catches a ball that fell without touching a trigger; cleared first, so the next step
        // does not report it again.
        IsEnable = false;
        WorldManager.Instance!.Level.OnBallOutOfField();
    }

    private void Swim(float height)
    {
        // Kinematic, so that gravity does not pull against the tween.
        Body.Kind = BodyKind.Kinematic;
        IsSwimming = true;
        Get<BlobShadow>()!.Enabled = false;
        foreach (var trail in new[] { mGrassTrail, mAirTrail }) trail.Object.SetActive(false);
        // With water at 0 the height is 0.5: the ball rises to 0.75, then swings between 0.25 and
        // 0.75 until ResetBall ends it.
        Transform.MoveYTo(height + Bob, 0.5f).Ease(Ease.SineOut)
            .OnDone(() => Transform.MoveYTo(height - Bob, 0.8f).Ease(Ease.SineInOut).Loop(kind: LoopKind.PingPong));
    }

    private void ClearTrails()
    {
        mAirTrail.Clear();
        mGrassTrail.Clear();
    }
}

/// <summary>Marks what a ball looks like.</summary>
public sealed class SkinBehaviour : Component;

/// <summary>A ball with a face: it rolls, but its face looks at whoever plays, and leans into curves.</summary>
[Order(200)]
public sealed class BallFace : Component
{
    private const float Up = -24, Lean = 1.1f, Speed = 6, Thrill = 6;

    public Transform Round = null!;
    public Transform Face = null!;

    private float lean;
    private Mood mood = Mood.Smile;

    protected override void OnLateUpdate()
    {
        if (World.MainCamera == null || GetAbove<BallBehaviour>() is not { } ball) return;
        var eye = World.MainCamera.Transform;
        var aside = Vector3.Dot(ball.Body.Velocity, eye.Right);
        // Leans against the sideways movement: 10 to the right aims at -11, reached smoothly.
        lean = Maths.Blend(lean, -aside * Lean, Clock.Share(Speed));
        Round.Rotation = ball.Body.DrawnRotation;
        var towards = eye.Position - Transform.Position;
        // A swimming ball looks straight at the camera. Otherwise height is left out, and a fixed
        // tilt and the lean are added.
        Face.Rotation = ball.IsSwimming ? Rotation.Towards(towards) : Rotation.Towards(towards.Flat()) * Rotation.FromEuler(Up, 0, lean);
        var now = mood;
        // Fear comes before speed. Outside the battle the last mood stays.
        if (ball.IsOverHole || ball.IsSwimming) now = Mood.Scared;
        else if (WorldManager.Instance!.CurGameState == EGameState.Battle) now = ball.Body.Velocity.Length() > Thrill ? Mood.Grin : Mood.Smile;
        if (now == mood) return;
        mood = now;
        Object.Feel(mood);
    }
}

/// <summary>Keeps the trail of a rolling ball flat.</summary>
public sealed class GrassTrailBehaviour : Component
{
    private static readonly Quaternion mRot = Rotation.About(Vector3.UnitX, 90);

    /// <summary>
    /// Set anew each frame, because the trail hangs below a ball that turns.
    /// </summary>
    protected override void OnLateUpdate() => Transform.Rotation = mRot;
}
