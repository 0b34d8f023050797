/*
 * Drives a goalkeeper through a few states that move him as their Owner. He starts in
 * WaitMainGoalKeeperState, which turns him to the ball each frame and then walks him home, runs
 * him at a free ball, or hands over to GoalKeeperInterceptionState once the ball is within
 * pickRadius. That state prepares the catch in Enter and glides him to the ball; then Caught moves
 * on to InitMainState and broadcasts the lost game. When the ball is over, waiting ends in
 * InitMainState too.
 */
namespace ZodeRivizaze;

public sealed class GoalKeeperFSM : MonoFSM<Player>
{
    public override void AddStates()
    {
        base.AddStates();
        AddState<SteerToHomeState>();
        AddState<WaitMainGoalKeeperState>();
        AddState<InitMainState>();
        AddState<GoalKeeperInterceptionState>();
        // Needs the AddState above, since the initial state is looked up in the table at once.
        SetInitialState<WaitMainGoalKeeperState>();
    }
}

/// <summary>Watches the ball from his goal, and goes for it when it lies free and near.</summary>
public sealed class WaitMainGoalKeeperState : PlayerState
{
    private readonly float forbiddenRange = 4, maxRang = 3;

    private Football football = null!;
    private Goal goal = null!;
    private Vector3 footBallPos;
    private bool isReturning;

    public override void Enter()
    {
        football = Ball;
        goal = GlobalObject.Instance!.Goal;
        Owner.GetPlayerAnimator.SetIdle(1);
        Movement.SetTrackingOn();
    }

    public override void Execute()
    {
        if (football.IsOver)
        {
            Machine!.ChangeState<InitMainState>();
            return;
        }

        footBallPos = football.NormalizedPosition;
        Movement.SetRotateFacePosition(footBallPos);
        var dBall = Owner.GetDistance(footBallPos);
        var dGoal = Owner.GetDistance(goal.Position);
        if (!football.IsCanPick || dBall >= forbiddenRange)
        {
            GoHome(dGoal);
            return;
        }

        if (dBall > Owner.pickRadius)
        {
            Owner.MoveTarget(footBallPos);
            return;
        }

        Stand();
        Machine!.ChangeState<GoalKeeperInterceptionState>();
    }

    /// <summary>Back to his line when he is too far out; otherwise he stays where he is.</summary>
    private void GoHome(float dGoal)
    {
        // Two limits keep him from dithering: he sets off at 3 or more from the goal and walks
        // until he is at 2 or less. At 2.5 he walks on if he was on his way, and stays if he was
        // standing. The target lies 2 from the goal on his own side, and dGoal is above 2 whenever
        // it divides.
        isReturning |= dGoal >= maxRang;
        isReturning &= dGoal > forbiddenRange * 0.5f;
        if (isReturning) Owner.MoveTarget(goal.Position + (Owner.Position - goal.Position) / dGoal * (forbiddenRange * 0.5f));
        else Movement.SetSteeringOff();
    }
}

/// <summary>Catches what is not too high for him, and shows it to everybody.</summary>
public sealed class GoalKeeperInterceptionState : PlayerState
{
    /// <summary>How high his hands come.</summary>
    private const float Highest = 1.159f;

    private const float Ahead = 0.4f, CatchTime = 0.4f;

    private float height;
    private Vector3 _ballMoveDir, _enterPos;
    private Football football = null!;

    public override void Enter()
    {
        if (!Machine!.IsPreviousState<WaitMainGoalKeeperState>()) return;
        football = Ball;
        _ballMoveDir = football.Rigidbody.Velocity;
        // A ball at rest has no direction, and normalizing zero would give NaN, so its own place
        // serves.
        _enterPos = football.Position + (_ballMoveDir == default ? default : Vector3.Normalize(_ballMoveDir) * Ahead);
        height = _enterPos.Y - Owner.Position.Y;
        if (height >= Highest)
        {
            Owner.ShowFace(1);
            return;
        }

        var isJump = height >= Owner.pickRadius;
        _enterPos.Y = isJump ? height : 0;
        Owner.GetPlayerAnimator.ReceiveBall(isJump);
        MusicPlay.Play(MusicType.Intercept);
        football.Trap();
        football.DisablePhysic();
        football.SetCollider(false);
        // Off already here, 0.4 seconds before GameOver is broadcast, so that MatchManager ignores
        // a ChaseBall in between.
        UIManager.IsGamePlay = false;
        football.owner = Owner;
        Owner.Transform.MoveTo(_enterPos, CatchTime).OnDone(Caught);
    }

    private void Caught()
    {
        Owner.ShowFace(0);
        football.GoalKeeperInterception(Owner.Get<ReciveBallPoint>()!.holdBallPoint);
        Machine!.ChangeState<InitMainState>();
        EventCenter.Broadcast(EventType.GameOver, false);
    }
}

/// <summary>For keepers who are sent home. In the match they go by themselves.</summary>
public sealed class SteerToHomeState : PlayerState;
