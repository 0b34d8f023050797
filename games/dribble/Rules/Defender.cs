namespace PitchDribble;

public enum EControlMode
{
    None,

    /// <summary>Walks over the pitch, round its holes.</summary>
    NavMesh,

    /// <summary>Slides in one piece.</summary>
    Rigidbody,

    /// <summary>Lies about.</summary>
    Ragdoll,
}

/// <summary>Somebody who wants the ball: how he moves, falls, and gets up again. What he decides is up to his states.</summary>
public sealed partial class DefenderBehaviour : Component, IContactHooks
{
    public const float POUNCE_DISTANCE = 11;

    /// <summary>How far he throws the ball when he has hit it, as a share of the hardest kick: so much for each unit a second that he slides.</summary>
    private const float Knock = 0.03f;

    private const float TurnSpeed = 540;

    public static readonly int Ani_Idle = Animator.IdOf("Idle"), Ani_StandUp = Animator.IdOf("StandUp"),
        Attr_IsGoalKeeperMove = Animator.IdOf("IsGoalKeeperMove"),
        Attr_IsGoalKeeper = Animator.IdOf("IsGoalKeeper"), Attr_IsRush = Animator.IdOf("IsRush"), Attr_IsWalk = Animator.IdOf("IsWalk"),
            Attr_MoveLR = Animator.IdOf("MoveLR"),
        Attr_MoveFB = Animator.IdOf("MoveFB"), Attr_TriggerTackle = Animator.IdOf("TriggerTackle"), Attr_TriggerPounceL = Animator.IdOf("TriggerPounceL"),
        Attr_TriggerPounceR = Animator.IdOf("TriggerPounceR");

    public bool mIsGoalKeeper;
    public DefenderGoalKeep.Config mGoalKeepConfig = new();
    public DefenderRush.Config mRushConfig = new();
    public DefenderWander.Config mWanderConfig = new();

    private EControlMode mControlMode;
    private Body3D mRigidbody = null!;
    private CapsuleCollider mRigidCollider = null!;
    private Vector3 mOriginPos;
    private Quaternion mOriginRot;

    /// <summary>Hearts over his head: so often he gets up. Without any he sulks.</summary>
    private List<SceneObject>? mHpList;

    public EControlMode ControlMode => mControlMode;

    [field: NotStored] public WalkAgent NavAgent { get; private set; } = null!;

    public Body3D RigidAgent => mRigidbody;

    [field: NotStored] public RagdollBehaviour RagdollAgent { get; private set; } = null!;

    [field: NotStored] public Animator Ani { get; private set; } = null!;

    public bool IsGoalKeeper => mIsGoalKeeper;

    [field: NotStored] public EmoteBehaviour Emote { get; private set; } = null!;

    public DefenderGoalKeep.Config GoalKeepConfig => mGoalKeepConfig;

    public DefenderRush.Config RushConfig => mRushConfig;

    public DefenderWander.Config WanderConfig => mWanderConfig;

    public bool IsDead => mCurDefenderState == EDefenderState.Dead;

    /// <summary>He looks where he walks.</summary>
    [field: NotStored] public bool TurnsToWay { get; set; }

    /// <summary>Whose body, or part of a body, that is.</summary>
    public static DefenderBehaviour? Of(Collider part) =>
        part.Get<FigurePart>() is { } limb && limb != null ? limb.Figure.GetAbove<DefenderBehaviour>() : part.GetAbove<DefenderBehaviour>();

    public void Init()
    {
        if (mHpList != null)
            foreach (var heart in mHpList) heart.SetActive(true);
        Ani.Set(Attr_IsGoalKeeper, mIsGoalKeeper);
        mTargetDefenderState = mIsGoalKeeper ? EDefenderState.GoalKeep : HasState(EDefenderState.Wander) ? EDefenderState.Wander : EDefenderState.Idle;
        UpdateControlMode(EControlMode.NavMesh);
        Emote.IsVisible = false;
    }

    public void ResetDefender()
    {
        NavAgent.Stop();
        RagdollAgent.StandAt(null);
        Transform.LocalPosition = mOriginPos;
        Transform.LocalRotation = mOriginRot;
        mRigidbody.Velocity = default;
        mRigidbody.Spin = default;
        RagdollAgent.ClearAllForce();
        foreach (var flag in new[] { Attr_IsGoalKeeperMove, Attr_IsRush, Attr_IsWalk }) Ani.Set(flag, false);
        Ani.Set(Attr_MoveLR, 0);
        Ani.Set(Attr_MoveFB, 0);
        Ani.Enabled = true;
        Ani.Play(Ani_Idle);
        Ani.Step(0);
        mCurDefenderState = EDefenderState.None;
        Init();
    }

    public void UpdateControlMode(EControlMode mode)
    {
        if (mode == mControlMode) return;
        var speed = mControlMode == EControlMode.Rigidbody ? mRigidbody.Velocity : new(NavAgent.Velocity.X, 0, NavAgent.Velocity.Y);
        mControlMode = mode;
        var isSliding = mode == EControlMode.Rigidbody;
        NavAgent.Enabled = mode == EControlMode.NavMesh;
        mRigidbody.Kind = isSliding ? BodyKind.Dynamic : BodyKind.Kinematic;
        mRigidbody.GravityShare = isSliding ? 1 : 0;
        if (!isSliding)
        {
            mRigidbody.Velocity = default;
            mRigidbody.Spin = default;
        }

        mRigidCollider.Enabled = isSliding;
        // Whoever falls goes on half as fast.
        RagdollAgent.EnableRagdoll(mode == EControlMode.Ragdoll, speed / 2);
        Ani.Enabled = mode != EControlMode.Ragdoll;
    }

    public void OnStartTackle() => SoundManager.Instance!.PlayTackle();

    /// <summary>His slide is over. The motion calls this.</summary>
    public void OnTriggerRagdollMode()
    {
        if (mCurDefenderState != EDefenderState.Tackle) return;
        if (mHpList?.Find(heart => heart.IsActive) is { } heart && heart != null) heart.SetActive(false);
        UpdateControlMode(EControlMode.Ragdoll);
        mTargetDefenderState = EDefenderState.Dead;
    }

    /// <summary>Motions call this for each step.</summary>
    public void OnStepDown() => SoundManager.Instance!.PlayDownStep();

    /// <summary>Shows what he thinks of it.</summary>
    public void PlayRandomEmote()
    {
        if (mHpList != null) return;
        Emote.IsVisible = true;
        Emote.PlayRandomEmote();
    }

    void IContactHooks.OnContactEnter(Contact contact) => Meet(contact.Other);

    /// <summary>While he slides or dives he knocks the ball away; once he lies there it only bounces.</summary>
    internal void Meet(Collider other)
    {
        if (mCurDefenderState is not (EDefenderState.Tackle or EDefenderState.Pounce)) return;
        if (other.Object.Layer is not (GameDefine.LAYER_BALL or GameDefine.LAYER_BALLINHOLE) || other.Get<BallBehaviour>() is not { } ball
            || ball == null) return;
        ball.Body.Velocity = default;
        ball.ShootBall((ball.Transform.Position - RagdollAgent.Place).Flat().Unit() * (Knock * RushConfig.tackleForce), 1);
    }

    protected override void OnCreate()
    {
        mRigidbody = Get<Body3D>()!;
        mRigidCollider = Get<CapsuleCollider>()!;
        Ani = Get<Animator>()!;
        NavAgent = Get<WalkAgent>()!;
        RagdollAgent = Get<RagdollBehaviour>()!;
        Emote = GetBelow<EmoteBehaviour>(true)!;
        mOriginPos = Transform.LocalPosition;
        mOriginRot = Transform.LocalRotation;
        if (Transform.Find("HP") is { } hearts)
        {
            mHpList = [];
            foreach (var heart in hearts) mHpList.Add(heart.Object);
        }

        mCurDefenderState = EDefenderState.None;
        mRigidCollider.Enabled = false;
        MakeStates();
    }

    protected override void OnUpdate()
    {
        Think();
        var way = NavAgent.Velocity;
        if (mControlMode == EControlMode.NavMesh && TurnsToWay && way.LengthSquared() > 0.2f)
            Transform.Rotation = Rotation.Step(Transform.Rotation, Rotation.Towards(new(way.X, 0, way.Y)), TurnSpeed * Clock.Delta);
    }
}

/// <summary>The body of a defender when nothing holds it: it falls, and swims when it has fallen off the pitch.</summary>
public sealed class RagdollBehaviour : Component
{
    /// <summary>So deep in the water they float.</summary>
    private const float Afloat = 1.1f;

    private const float Grasp = 1.3f;

    /// <summary>The toy below this object.</summary>
    public Figure mFigure = null!;

    /// <summary>Where water begins, if there is any below the pitch.</summary>
    public float WaterLevel = float.NegativeInfinity;

    private readonly List<Body3D> mRigidbodies = [];
    private DefenderBehaviour owner = null!;

    public Body3D mRootBody => mFigure.Trunk.Body;

    public Body3D mHeadLeft => mFigure.Head.Body;

    public Body3D mHandLeft => mFigure.LeftHand.Body;

    public Body3D mHandRight => mFigure.RightHand.Body;

    /// <summary>Fell into the water, and will stay there.</summary>
    [field: NotStored] public bool IsSwimming { get; private set; }

    public bool IsMoving
    {
        get
        {
            foreach (var body in mRigidbodies)
                if (body.Enabled && body.Velocity.LengthSquared() > 1) return true;
            return false;
        }
    }

    /// <summary>Of his middle, on the ground.</summary>
    public Vector3 Place => owner.ControlMode == EControlMode.Ragdoll ? mRootBody.Transform.Position : Transform.Position;

    /// <param name="force">A change of speed for all of him.</param>
    public void EnableRagdoll(bool isEnable, Vector3 force)
    {
        if (!isEnable)
        {
            mFigure.Lead(0.2f);
            return;
        }

        mFigure.GoLimp();
        foreach (var body in mRigidbodies)
            if (body.Enabled) body.AddForce(force, Push.Velocity);
    }

    /// <summary>Throws him somewhere, his hands and his head first.</summary>
    /// <param name="force">Five times the change of speed of the whole body.</param>
    public void AddPounceForce(Vector3 force)
    {
        foreach (var body in mRigidbodies)
            if (body.Enabled) body.AddForce(force / 5 * (body == mHandLeft || body == mHandRight || body == mHeadLeft ? Grasp : 1), Push.Velocity);
    }

    public void ReduceSomeForce()
    {
        foreach (var body in mRigidbodies)
            if (body.Enabled) body.Velocity /= 2;
    }

    public void ClearAllForce()
    {
        foreach (var body in mRigidbodies)
            if (body.Enabled)
            {
                body.Velocity = default;
                body.Spin = default;
            }
    }

    /// <summary>Puts him on his feet, at a place or where he belongs.</summary>
    public void StandAt(Vector3? place)
    {
        mFigure.Lead(0);
        IsSwimming = false;
        if (place is { } there) Transform.Position = there;
        mFigure.Transform.LocalPosition = default;
        mFigure.Transform.LocalRotation = Quaternion.Identity;
    }

    protected override void OnStart()
    {
        owner = Get<DefenderBehaviour>()!;
        foreach (var part in mFigure.Parts) mRigidbodies.Add(part.Body);
        mFigure.Touched += (_, contact) => owner.Meet(contact.Other);
    }

    protected override void OnUpdate()
    {
        if (owner.ControlMode != EControlMode.Ragdoll || IsSwimming || mRootBody.Transform.Position.Y > WaterLevel) return;
        var place = mRootBody.Transform.Position with { Y = WaterLevel - Afloat };
        StandAt(place);
        IsSwimming = true;
        World.Effects.Play("splash", place + Vector3.UnitY * Afloat);
        World.Sounds.Play("splash");
        Get<Animator>()!.Enabled = true;
        Get<Animator>()!.Play("Swim");
    }
}

/// <summary>A bubble over somebody's head.</summary>
public sealed class EmoteBehaviour : Component
{
    private const float PopTime = 0.3f, StayTime = 1;

    public Sprite[] mEmoteArr = [];
    public SpriteRenderer mEmoteRenderer = null!;
    public SpriteRenderer mBgRenderer = null!;

    public bool IsVisible { set => Object.SetActive(value); }

    public void PlayRandomEmote()
    {
        Stop();
        mEmoteRenderer.Color = mEmoteRenderer.Color.Fade(1);
        mBgRenderer.Color = mEmoteRenderer.Color;
        mEmoteRenderer.Sprite = World.Dice.Pick(mEmoteArr);
        Transform.LocalScale = default;
        Transform.ScaleTo(1, PopTime);
        mEmoteRenderer.OpacityTo(0, PopTime).Delay(StayTime);
        mBgRenderer.OpacityTo(0, PopTime).Delay(StayTime);
    }

    protected override void OnDestroy() => Stop();

    private void Stop()
    {
        Transform.KillTweens();
        mEmoteRenderer.KillTweens();
        mBgRenderer.KillTweens();
    }
}
