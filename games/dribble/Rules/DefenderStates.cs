/*
 * Runs what a defender decides as a state machine. Checks such as RushIfNeed, and calls from
 * outside such as OnPlayerWin, only write the wanted state; Think compares it with the current one
 * and makes the change. So a state never calls another, and a request made while a state is
 * entered waits for the next Think. Each defender makes his own state objects, since several of
 * them keep timers, indexes or paths between frames. The states act through the defender's walking
 * agent, body, ragdoll and animator, and read the ball from the current level.
 */
namespace PitchDribble;

public interface IDefenderState
{
    /// <returns>Itself.</returns>
    IDefenderState Init(DefenderBehaviour defender);

    /// <summary>
    /// Called once when he changes to this state, in a frame that brings no OnUpdate.
    /// </summary>
    void OnEnter(DefenderBehaviour defender);
    void OnUpdate(DefenderBehaviour defender, float frameTime);
    /// <summary>
    /// Called on a change made by Think. ResetDefender sets the current state to None without it,
    /// and so clears the animator flags itself.
    /// </summary>
    void OnExit(DefenderBehaviour defender);
}

// What he decides, and when.
public sealed partial class DefenderBehaviour
{
    /// <summary>
    /// Not every state is in here: a lookup that finds nothing yields null, and Think then simply
    /// has nothing to call.
    /// </summary>
    private readonly Dictionary<EDefenderState, IDefenderState> mDefenderStateDict = [];
    /// <summary>
    /// The first is a request, and the last one written before Think counts. The second changes in
    /// Think, apart from being set to None at creation and on reset, which makes Think enter the
    /// wanted state afresh.
    /// </summary>
    private EDefenderState mTargetDefenderState, mCurDefenderState;

    public EDefenderState State => mCurDefenderState;

    private static LevelBehaviour Level => WorldManager.Instance!.Level;

    public bool HasState(EDefenderState state) => mDefenderStateDict.ContainsKey(state);

    public void UpdateNewState(EDefenderState state) => mTargetDefenderState = state;

    /// <summary>
    /// Like the other checks it returns whether the condition held, so that a state can stop its
    /// own update at once.
    /// </summary>
    public bool RushIfNeed() => GoIf(IsBallWithin(mRushConfig.warningDis), EDefenderState.Rush);

    public bool TackleIfNeed() => GoIf(IsBallWithin(mRushConfig.tackleDis), EDefenderState.Tackle);

    /// <summary>The ball flies at the goal.</summary>
    public bool PounceIfNeed()
    {
        // Undoing the goal's rotation gives the ball's place along the goal's own axes, whichever
        // way the goal faces. A ball in the air 10 before it and 5 aside counts; at 12 before it,
        // it does not. Which way the ball flies is not tested here but in DefenderPounce.
        var place = Vector3.Transform(Level.Ball.Transform.Position - Level.GoalTrans.Position, Quaternion.Inverse(Level.GoalTrans.Rotation));
        return GoIf(MathF.Abs(place.Z) < POUNCE_DISTANCE && MathF.Abs(place.X) < 6 && !Level.Ball.IsOnGround, EDefenderState.Pounce);
    }

    /// <summary>He lies still and has a heart left.</summary>
    public bool ReviveIfNeed() =>
        GoIf(mHpList != null && !RagdollAgent.IsSwimming && mHpList.Exists(heart => heart.IsActive) && !RagdollAgent.IsMoving, EDefenderState.Revive);

    /// <summary>
    /// Whoever slides, dives, lies or gets up is left to finish that.
    /// </summary>
    public void OnPlayerWin() => GoIf(IsOnHisFeet, EDefenderState.Defeat);

    public void OnPlayerFail() => GoIf(IsOnHisFeet, EDefenderState.Idle);

    private bool IsOnHisFeet => mCurDefenderState is EDefenderState.Wander or EDefenderState.GoalKeep or EDefenderState.Rush;

    /// <summary>
    /// A ball in the air draws nobody, however near it is.
    /// </summary>
    private bool IsBallWithin(float distance) => Level.Ball.IsOnGround && Vector3.Distance(Level.Ball.Transform.Position, Transform.Position) < distance;

    private bool GoIf(bool isTrue, EDefenderState state)
    {
        if (isTrue) mTargetDefenderState = state;
        return isTrue;
    }

    private void MakeStates()
    {
        // Wander exists only with at least one place, which its index 0 and its remainder by the
        // length rely on. DefenderBehaviour.Init asks HasState for it and otherwise starts him in
        // Idle.
        if (mIsGoalKeeper) Add(EDefenderState.GoalKeep, new DefenderGoalKeep());
        else if (mWanderConfig.posArr.Length > 0) Add(EDefenderState.Wander, new DefenderWander());
        Add(EDefenderState.Idle, new DefenderIdle());
        Add(EDefenderState.Rush, new DefenderRush());
        Add(EDefenderState.Tackle, new DefenderTackle());
        Add(EDefenderState.Pounce, new DefenderPounce());
        Add(EDefenderState.Dead, new DefenderDead());
        Add(EDefenderState.Defeat, new DefenderDefeat());
        Add(EDefenderState.Revive, new DefenderRevive());

        void Add(EDefenderState key, IDefenderState state) => mDefenderStateDict.Add(key, state.Init(this));
    }

    private void Think()
    {
        var now = mDefenderStateDict.GetValueOrDefault(mCurDefenderState);
        if (mCurDefenderState != EDefenderState.None && mCurDefenderState == mTargetDefenderState)
        {
            now?.OnUpdate(this, Clock.Delta);
            return;
        }

        now?.OnExit(this);
        // Set before OnEnter, so that whatever asks for the state meanwhile, such as Meet or
        // IsDead, sees the new one.
        mCurDefenderState = mTargetDefenderState;
        mDefenderStateDict.GetValueOrDefault(mCurDefenderState)?.OnEnter(this);
    }
}

/// <summary>Does nothing but what a state overrides.</summary>
public abstract class DefenderState : IDefenderState
{
    protected static BallBehaviour Ball => WorldManager.Instance!.Level.Ball;

    public virtual IDefenderState Init(DefenderBehaviour defender) => this;

    public virtual void OnEnter(DefenderBehaviour defender) { }

    public virtual void OnUpdate(DefenderBehaviour defender, float frameTime) { }

    public virtual void OnExit(DefenderBehaviour defender) { }

    /// <summary>
    /// The agent walks on a plane: its Y is the Z of the world, and height is dropped.
    /// </summary>
    protected static void GoTo(DefenderBehaviour defender, Vector3 place) => defender.NavAgent.GoTo(new(place.X, place.Z));

    /// <summary>To his left below 0, to his right above.</summary>
    protected static float SideOf(DefenderBehaviour defender, float size)
    {
        var way = new Vector3(defender.NavAgent.Velocity.X, 0, defender.NavAgent.Velocity.Y);
        // Only the sign comes from here. Facing (0, 0, 1) and walking along (1, 0, 0) the Y is 1,
        // which gives +size; walking along (-1, 0, 0) gives -size.
        return Vector3.Cross(defender.Transform.Forward, way.Unit()).Y < 0 ? -size : size;
    }
}

public sealed class DefenderIdle : DefenderState
{
    public override void OnEnter(DefenderBehaviour defender) => defender.NavAgent.Stop();

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        // Both cannot hold for the same ball: a dive needs it in the air, a rush needs it on the
        // ground.
        if (!defender.IsGoalKeeper || !defender.PounceIfNeed()) defender.RushIfNeed();
    }
}

/// <summary>Walks from place to place until the ball comes near.</summary>
public sealed class DefenderWander : DefenderState
{
    private int mMoveIndex;

    [Stored]
    public sealed class Config
    {
        public float moveSpeed = 3;
        public Vector3[] posArr = [];
    }

    public override void OnEnter(DefenderBehaviour defender)
    {
        mMoveIndex = 0;
        // Speed and TurnsToWay stay on the defender after a state ends, so each walking state sets
        // its own.
        defender.NavAgent.Speed = defender.WanderConfig.moveSpeed;
        defender.TurnsToWay = true;
        GoTo(defender, defender.WanderConfig.posArr[0]);
        defender.Ani.Set(DefenderBehaviour.Attr_IsWalk, true);
    }

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        // He turns to the next place when less than 1 is left. Three places go 0, 1, 2, 0.
        if (defender.RushIfNeed() || defender.NavAgent.Remaining >= 1) return;
        var places = defender.WanderConfig.posArr;
        mMoveIndex = (mMoveIndex + 1) % places.Length;
        GoTo(defender, places[mMoveIndex]);
    }

    public override void OnExit(DefenderBehaviour defender) => defender.Ani.Set(DefenderBehaviour.Attr_IsWalk, false);
}

/// <summary>Goes from side to side before the goal, and looks at the ball.</summary>
public sealed class DefenderGoalKeep : DefenderState
{
    /// <summary>
    /// Empty for a goalkeeper who does not move; he then stands and only watches for the ball.
    /// </summary>
    private readonly List<Vector3> mWayPoints = [];
    private float mWaitTime;
    private int mMoveIndex;

    [Stored]
    public sealed class Config
    {
        public bool isNeedMove;

        /// <summary>He rests at each end.</summary>
        public bool isNeedWait;

        public float waitTime;
        public float moveSpeed = 3;
    }

    public override IDefenderState Init(DefenderBehaviour defender)
    {
        const float aside = 2;
        var place = defender.Transform.Position;
        var right = defender.Transform.Right * aside;
        // The ends are fixed around where he stands at creation, 4 apart. This adds to the list,
        // so Init must run once for each state object.
        if (defender.GoalKeepConfig.isNeedMove) mWayPoints.AddRange([place + right, place - right]);
        return this;
    }

    public override void OnEnter(DefenderBehaviour defender)
    {
        defender.Ani.Set(DefenderBehaviour.Attr_IsGoalKeeperMove, true);
        defender.Ani.Set(DefenderBehaviour.Attr_MoveLR, 0.5f);
        mMoveIndex = 0;
        mWaitTime = 0;
        defender.TurnsToWay = false;
        defender.NavAgent.Speed = defender.GoalKeepConfig.moveSpeed;
        if (mWayPoints.Count > 0) GoTo(defender, mWayPoints[0]);
    }

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        if (defender.PounceIfNeed() || defender.RushIfNeed()) return;
        var agent = defender.NavAgent;
        if (mWayPoints.Count > 0)
        {
            // While he rests the index must not move on, hence the test of the wait.
            if (agent.Remaining < 1 && mWaitTime <= 0)
            {
                mMoveIndex = (mMoveIndex + 1) % mWayPoints.Count;
                if (defender.GoalKeepConfig.isNeedWait) mWaitTime = defender.GoalKeepConfig.waitTime;
                else GoTo(defender, mWayPoints[mMoveIndex]);
            }

            // The rest begins to count in the frame in which it is set, and he sets off when it
            // runs out.
            if (mWaitTime > 0 && (mWaitTime -= frameTime) <= 0) GoTo(defender, mWayPoints[mMoveIndex]);
        }

        // The share of his full speed: 1.5 at a speed of 3 gives 0.5 to one side or the other.
        defender.Ani.Set(DefenderBehaviour.Attr_MoveLR, SideOf(defender, agent.Velocity.Length() / agent.Speed));
    }

    public override void OnExit(DefenderBehaviour defender) => defender.Ani.Set(DefenderBehaviour.Attr_IsGoalKeeperMove, false);
}

/// <summary>Runs after the ball.</summary>
public sealed class DefenderRush : DefenderState
{
    private const float Acceleration = 30, Stopping = 0.5f, Damping = 0.2f;

    private readonly List<Vector2> mCalcuPath = [];
    private float forward;

    [Stored]
    public sealed class Config
    {
        /// <summary>So near the ball begins to interest him, and so near he slides into it.</summary>
        public float warningDis = 10;

        /// <inheritdoc cref="warningDis"/>
        public float tackleDis = 4;

        /// <summary>How fast he slides.</summary>
        public float tackleForce = 16;

        public float moveSpeed = 8;
        public float acceleration = Acceleration;
    }

    public override void OnEnter(DefenderBehaviour defender)
    {
        var agent = defender.NavAgent;
        agent.Speed = defender.RushConfig.moveSpeed;
        agent.Acceleration = Acceleration;
        agent.Reach = Stopping;
        defender.TurnsToWay = true;
        defender.Ani.Set(DefenderBehaviour.Attr_IsRush, true);
        // Shows nothing for a defender with hearts.
        defender.PlayRandomEmote();
    }

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        // The way out that he takes himself. He does not give up a ball that gets far away.
        if (defender.TackleIfNeed()) return;
        var agent = defender.NavAgent;
        var ball = Ball.Transform.Position;
        agent.Area!.FindWay(agent.Place, new(ball.X, ball.Z), mCalcuPath);
        // He heads for the end of the path found, not for the ball itself. Without a path he keeps
        // the goal he had.
        if (mCalcuPath.Count > 0) agent.GoTo(mCalcuPath[^1]);
        forward = Maths.Blend(forward, agent.Remaining > agent.Reach ? 1 : 0, frameTime / Damping);
        defender.Ani.Set(DefenderBehaviour.Attr_MoveFB, forward);
        var way = new Vector3(agent.Velocity.X, 0, agent.Velocity.Y);
        // Without a way there is no angle to measure. A way square to where he looks gives 0.5.
        defender.Ani.Set(DefenderBehaviour.Attr_MoveLR, way == default ? 0 : SideOf(defender, Maths.Angle(defender.Transform.Forward, way) / 180));
    }

    public override void OnExit(DefenderBehaviour defender) => defender.Ani.Set(DefenderBehaviour.Attr_IsRush, false);
}

/// <summary>Slides at the ball until his motion throws him over.</summary>
public sealed class DefenderTackle : DefenderState
{
    private Vector3 mMoveDir;

    public override void OnEnter(DefenderBehaviour defender)
    {
        // Must come before the push: until then the body is kinematic and the walking agent moves
        // him.
        defender.UpdateControlMode(EControlMode.Rigidbody);
        // Taken once, so he does not follow a ball that turns aside. The state has no update:
        // OnTriggerRagdollMode, called by the motion, ends it.
        mMoveDir = (Ball.Transform.Position - defender.Transform.Position).Flat().Unit();
        defender.Ani.Trigger(DefenderBehaviour.Attr_TriggerTackle);
        defender.Transform.Rotation = Rotation.Towards(mMoveDir);
        defender.RigidAgent.AddForce(mMoveDir * defender.RushConfig.tackleForce, Push.Velocity);
        defender.OnStartTackle();
    }
}

/// <summary>A goalkeeper dives to where the ball will pass him.</summary>
public sealed class DefenderPounce : DefenderState
{
    private const float Fastest = 50;

    private float mFlyTime;

    public override void OnEnter(DefenderBehaviour defender)
    {
        var ball = Ball.Transform.Position;
        var v = Ball.Body.Velocity.Flat();
        var normal = defender.Transform.Forward;
        var place = defender.Transform.Position;
        var towards = Vector3.Dot(v, normal);
        // When the ball crosses the plane through him, square to where he looks. With him at the
        // origin looking along (0, 0, 1), a ball at (1, 2, 10) with a speed of (1, 0, -20) gives
        // -10 / -20 = 0.5 seconds. A ball flying along the plane gets -1.
        var time = towards == 0 ? -1 : Vector3.Dot(place - ball, normal) / towards;
        // The ball has passed, flies away or never crosses: he stays on his feet.
        if (time <= 0)
        {
            defender.UpdateNewState(EDefenderState.Idle);
            return;
        }

        // Before the push, which reaches only enabled parts of the body. It also hands him half
        // the speed he had.
        defender.UpdateControlMode(EControlMode.Ragdoll);
        (mFlyTime, var way) = (time, ball + v * time - place);
        // In the example above he must get to (1.5, 2, 0), a way of 2.5 in 0.5 seconds, so at 5.
        // The factor 5 undoes the division in AddPounceForce, where hands and head get 1.3 times
        // as much.
        defender.RagdollAgent.AddPounceForce(way.Unit() * (MathF.Min(Fastest, way.Length() / mFlyTime) * 5));
        defender.OnStartTackle();
    }

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        // Until the ball should have reached him he flies on; then he is slowed by half, once, and
        // Dead ends his knocking of the ball.
        if (mFlyTime <= 0 || (mFlyTime -= frameTime) > 0) return;
        defender.RagdollAgent.ReduceSomeForce();
        defender.UpdateNewState(EDefenderState.Dead);
    }
}

/// <summary>Lies there, and gets up if he has a heart left.</summary>
public sealed class DefenderDead : DefenderState
{
    /// <summary>
    /// Without an active heart, or once he swims, he lies there until he is reset. A dive costs no
    /// heart, a tackle does.
    /// </summary>
    public override void OnUpdate(DefenderBehaviour defender, float frameTime) => defender.ReviveIfNeed();
}

/// <summary>The ball is in, and he sulks.</summary>
public sealed class DefenderDefeat : DefenderState
{
    public override void OnEnter(DefenderBehaviour defender)
    {
        defender.NavAgent.Stop();
        defender.Ani.Play("Sulk");
        defender.Object.Feel(Mood.Sad);
    }
}

public sealed class DefenderRevive : DefenderState
{
    public override void OnEnter(DefenderBehaviour defender)
    {
        // Place must be read while he is still a ragdoll, for only then does it follow his trunk.
        // After the switch it would be where he began to fall.
        defender.RagdollAgent.StandAt(defender.RagdollAgent.Place with { Y = 0 });
        defender.UpdateControlMode(EControlMode.NavMesh);
        // After the switch, which turns on the animator again that the ragdoll had turned off.
        defender.Ani.Play(DefenderBehaviour.Ani_StandUp);
    }

    public override void OnUpdate(DefenderBehaviour defender, float frameTime)
    {
        // He waits for the motion to end, then runs for the ball however far away it is.
        if (defender.Ani.StateName != "StandUp") defender.UpdateNewState(EDefenderState.Rush);
    }
}
