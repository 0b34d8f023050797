/*
 * Drives a field player from one behaviour to the next, each a state that sets his movement and
 * tests the shared ball. From idle he reports a free ball to his team or goes to close down an
 * opposing owner; a chase or a received pass leads to ControlBallState, and a kick passes through
 * waiting back to idle. Speed factors and frozen axes live on the player, not on the state, so
 * what one state sets lasts until another resets it. That is why several states put them back in
 * Exit.
 */
namespace ZodeRivizaze;

/// <summary>The machine of all but goalkeepers.</summary>
public sealed class InFieldPlayerFSM : MonoFSM<Player>
{
    public enum DefaultState
    {
        InitMainState,
        IdleStateInField,
        ChaseBallState,
        ControlBallState,
        ShootBallState,
        WaitState,
    }

    /// <summary>
    /// Picks the state he starts in. Receiving, defending and the end of the match are not on
    /// offer, and are entered only through ChangeState.
    /// </summary>
    public DefaultState defaultState;

    public override void AddStates()
    {
        base.AddStates();
        SetUpdateFrequency(0.2f);
        AddState<InitMainState>();
        AddState<IdleStateInField>();
        AddState<ChaseBallState>();
        AddState<ControlBallState>();
        AddState<ShootBallState>();
        AddState<WaitInFieldState>();
        AddState<ReceiveBallInField>();
        AddState<DefenseStateInField>();
        AddState<ExitStateField>();
        switch (defaultState)
        {
            case DefaultState.InitMainState: SetInitialState<InitMainState>(); break;
            case DefaultState.IdleStateInField: SetInitialState<IdleStateInField>(); break;
            case DefaultState.ChaseBallState: SetInitialState<ChaseBallState>(); break;
            case DefaultState.ControlBallState: SetInitialState<ControlBallState>(); break;
            case DefaultState.ShootBallState: SetInitialState<ShootBallState>(); break;
            case DefaultState.WaitState: SetInitialState<WaitInFieldState>(); break;
        }

        // IdleStateInField reads this: until it is true, even a player coming from
        // WaitInFieldState gets the short pause.
        Owner.InitState = true;
    }
}

public abstract class PlayerState : BState
{
    /// <summary>
    /// The cast holds only while the state sits in a machine for Player; in any other it throws.
    /// </summary>
    public Player Owner => ((MonoFSM<Player>)SuperMachine!).Owner;

    protected static Football Ball => GlobalObject.Instance!.Football;

    protected BodyMovement Movement => Owner.BodyMovement;

    protected void Stand()
    {
        Movement.SetSteeringOff();
        Movement.SetTrackingOff();
    }

    /// <summary>
    /// Scales acceleration and agility together and does not add up over calls. The states that
    /// raise it set it to 1 again in Exit.
    /// </summary>
    protected void Hurry(float by) => Movement.Acceleration = Movement.Agility = by;
}

/// <summary>Stands until somebody else wants something of him.</summary>
public sealed class InitMainState : PlayerState
{
    public override void Enter() => Stand();
}

/// <summary>Watches the ball, and decides now and then whether to go for it.</summary>
public sealed class IdleStateInField : PlayerState
{
    private const float Thinking = 0.5f, AfterKick = 2;

    /// <summary>To the ball, when it last lay free.</summary>
    private float distance;

    private Football football = null!;

    public override void Enter()
    {
        football = Ball;
        // Two seconds after a kick and its wait, half a second otherwise. Execute counts it down,
        // and ManualExecute decides nothing until it is used up.
        Owner.ThinkingTime = Owner.InitState && Machine!.IsPreviousState<WaitInFieldState>() ? AfterKick : Thinking;
        Owner.GetPlayerAnimator.SetIdle(1);
        Movement.SetTrackingOn();
        // Holds him in place while he idles; Exit must loosen this, or the next state could not
        // move him.
        Owner.Rigidbody.Frozen = Axes.All;
    }

    public override void Execute()
    {
        Movement.SetSteeringOff();
        Movement.SetRotateFacePosition(football.NormalizedPosition);
        if (Owner.ThinkingTime > 0) Owner.ThinkingTime -= Owner.Clock.Delta;
    }

    public override void ManualExecute()
    {
        if (Owner.ThinkingTime > 0 || Owner.team == null) return;
        var team = Owner.team;
        // A free ball is only reported to the team, which is told to follow or to give up; this
        // state does not start the chase itself. A held ball leaves the distance as last measured,
        // and that old value decides whether he defends.
        if (football.IsCanPick)
        {
            distance = Owner.GetDistance(football.NormalizedPosition);
            if (distance <= Owner.property.scanRadius) team.SetFollowBall(Owner);
            else team.LoseFollowBall();
        }
        else if (football.owner != null && football.owner.IsPlayerTeam != Owner.IsPlayerTeam && distance > Owner.DistanceThreatMax)
        {
            Machine!.ChangeState<DefenseStateInField>();
        }
    }

    public override void Exit()
    {
        Owner.GetPlayerAnimator.SetIdle(1);
        Owner.Rigidbody.Frozen = Axes.Turn;
    }
}

public sealed class ChaseBallState : PlayerState
{
    private float distance;
    private Vector3 targetPos;
    private Football football = null!;

    public override void Enter()
    {
        football = Ball;
        Movement.SetRotateFacePosition(football.Position);
        Movement.SetMoveTarget(football.Position);
        Movement.SetSteeringOn();
        Movement.SetTrackingOn();
        Hurry(1.1f);
    }

    public override void Execute()
    {
        Movement.SetRotateFacePosition(football.Position);
        // False as soon as somebody owns the ball, play stops, or the short guard time after a
        // shot is running.
        if (!football.IsCanPick)
        {
            Machine!.ChangeState<IdleStateInField>();
            return;
        }

        targetPos = football.NormalizedPosition;
        distance = Owner.GetDistance(targetPos);
        Owner.MoveTarget(targetPos);
        if (distance > Owner.pickRadius) return;
        // The distance above is to the ball's place on the ground, so a ball passing overhead
        // would count as reached. Its height is tested separately, and he lets it go if it is
        // above pickRadius.
        if (football.Position.Y > Owner.pickRadius)
        {
            Machine!.ChangeState<IdleStateInField>();
            return;
        }

        Log.Info("--->Cash");
        Machine!.ChangeState<ControlBallState>();
    }

    public override void Exit()
    {
        Hurry(1);
        // Sent however the chase ends, with the ball won or given up. The argument has to stay an
        // int, as listeners to Event1 share one signature and a shot sends 0.
        EventCenter.Broadcast(EventType.Event1, Owner.IsPlayerTeam ? 1 : -1);
    }
}

/// <summary>Closes down an opponent who has the ball.</summary>
public sealed class DefenseStateInField : PlayerState
{
    private float _distance;
    private Football football = null!;

    public override void Enter()
    {
        football = Ball;
        Hurry(1.5f);
        // Seven tenths of the way from pickRadius to DistanceThreatMax: with 1 and 3 he stops
        // closing in at 2.4.
        _distance = float.Lerp(Owner.pickRadius, Owner.DistanceThreatMax, 0.7f);
    }

    public override void Execute()
    {
        if (football.IsCanPick)
        {
            Machine!.ChangeState<IdleStateInField>();
        }
        else if (Owner.GetDistance(football.NormalizedPosition) < _distance)
        {
            Machine!.ChangeState<IdleStateInField>();
            Owner.ThinkingTime = 0.5f;
        }
        else
        {
            // Aims one frame ahead of the ball along its ground velocity, so he follows a moving
            // ball rather than where it was.
            Owner.MoveTarget(football.NextPoint());
        }
    }

    public override void Exit() => Hurry(1);
}

/// <summary>Looks after the ball that he has kicked.</summary>
public sealed class WaitInFieldState : PlayerState
{
    private const float AfterKick = 2;

    private float waitTime;
    private bool _isExit;

    public override void Enter()
    {
        // Only a kick starts the wait. Entered from elsewhere with no time left over, he goes to
        // idle on the first Execute.
        if (Machine!.IsPreviousState<ShootBallState>()) waitTime = AfterKick;
        _isExit = false;
        Owner.GetPlayerAnimator.SetIdle(0);
        Stand();
    }

    public override void Execute()
    {
        // Lets the change to idle be asked for once per stay; Enter clears it.
        if (_isExit) return;
        if (waitTime > 0)
        {
            waitTime -= Owner.Clock.Delta;
            return;
        }

        _isExit = true;
        Machine!.ChangeState<IdleStateInField>();
        Log.Info($"--->{Owner.Name}", Owner);
    }

    /// <summary>
    /// Undoes the full freeze that ShootBallState put on him for the kick, leaving only tilting
    /// locked.
    /// </summary>
    public override void Exit() => Owner.Rigidbody.Frozen = Axes.TurnX | Axes.TurnZ;
}

/// <summary>Runs to a pass that is meant for him.</summary>
public sealed class ReceiveBallInField : PlayerState
{
    /// <summary>From where the ball comes down, when he began.</summary>
    private float distance;

    private Football football = null!;

    public override void Enter()
    {
        football = Ball;
        // Needs the shot to have been launched already, since FallPosition gives the end of the
        // flight only while the ball flies, and otherwise the place where it lies.
        distance = Owner.GetDistance(football.FallPosition);
        Hurry(1.8f);
    }

    public override void Execute()
    {
        if (football.owner != null && football.owner != Owner)
        {
            Machine!.ChangeState<IdleStateInField>();
            return;
        }

        var place = football.NormalizedPosition;
        var d = Owner.GetDistance(place);
        // Until the ball comes within scanRadius he gets no new target from here.
        if (d >= Owner.property.scanRadius) return;
        if (d < Owner.pickRadius && Owner.GetDistance(football.Position) < Owner.pickRadius)
        {
            football.RestGuardTime();
            // Rates the pass by where he stood when it was kicked, not by where he takes it: 2 if
            // it was to come down within pickRadius of him, 1 within scanRadius, 0 beyond.
            UIManager.Instance!.scoringUiPanel.ShowEvaluate(distance <= Owner.pickRadius ? 2 : distance < Owner.property.scanRadius ? 1 : 0);
            Machine!.ChangeState<ControlBallState>();
            return;
        }

        Owner.MoveTarget(place);
    }

    public override void Exit() => Hurry(1);
}

/// <summary>The match is over.</summary>
public sealed class ExitStateField : PlayerState
{
    public override void Enter() => Stand();
}
