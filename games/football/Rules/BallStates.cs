using Kesh.MiniGameBase;

namespace ZodeRivizaze;

/// <summary>Has the ball, and runs at the goal with it until he must shoot.</summary>
public sealed class ControlBallState : PlayerState
{
    private const float CheckTime = 0.2f, ShootFrom = 6, GoalCone = 120, AheadCone = 20, Pressure = 0.95f;

    private Goal _goal = null!;
    private PassBallToTarget? _passBallToTarget;
    private Football football = null!;

    /// <summary>It is time to look who is in the way.</summary>
    private bool _isChangeDir;

    private float duration = CheckTime;

    public override void Enter()
    {
        football = Ball;
        if (football.owner != null)
        {
            Machine!.ChangeState<IdleStateInField>();
            return;
        }

        MiniVibration.PlayPreset(MiniVibration.PresetType.LightImpact);
        MusicPlay.Play(MusicType.Intercept);
        if (Owner.IsPlayerTeam) Owner.ShowFace(0);
        football.Trap();
        football.Position = Owner.GetPickBallPoint();
        football.owner = Owner;
        if (_passBallToTarget == null) _passBallToTarget = Owner.Get<PassBallToTarget>();
        if (!Owner.IsPlayerTeam)
        {
            football.Stopper = Owner.Object;
            Machine!.ChangeState<ShootBallState>();
        }

        _isChangeDir = true;
        if (Owner.team is { Goal: { } goal }) _goal = goal;
    }

    public override void Execute()
    {
        football.Position = Owner.GetPickBallPoint();
        var toGoal = Owner.GetDistance(_goal.Position);
        if (_passBallToTarget != null && _passBallToTarget.target != null && toGoal > Owner.GetDistance(_passBallToTarget.target.Position))
        {
            Shoot(_passBallToTarget.target.Position);
            return;
        }

        foreach (var other in Owner.OppositionMembers)
        {
            if (Owner.GetDistance(other.Position) >= Pressure * Owner.DistanceThreatMax) continue;
            Shoot(_goal.Position);
            return;
        }

        if (!_isChangeDir && (duration -= Owner.Clock.Delta) < 0)
        {
            duration = CheckTime;
            _isChangeDir = true;
        }

        if (_isChangeDir)
        {
            LookAhead();
            _isChangeDir = false;
        }

        if (toGoal < ShootFrom && Owner.IsPositionInDirection(Movement.MovementDirection, _goal.Position, GoalCone)) Shoot(_goal.Position);
    }

    public override void Exit() => football.Position = Owner.GetPickBallPoint();

    /// <summary>A team mate to pass to, when the way ahead is closed.</summary>
    public Player? FindPlayer()
    {
        var found = default(Player);
        var toGoal = Owner.GetDistance(_goal.Position);
        foreach (var mate in Owner.FriendlyMembers)
        {
            var isAhead = MathF.Abs(Maths.SignedAngle(Movement.MovementDirection, mate.Position - Owner.Position, Vector3.UnitY)) <= AheadCone;
            if (!isAhead && Owner.GetDistance(mate.Position) < toGoal) found = mate;
        }

        return found;
    }

    private void LookAhead()
    {
        foreach (var other in Owner.OppositionMembers)
        {
            if (!Owner.IsPositionThreatened(other.Position) || !Owner.IsPositionInDirection(Movement.MovementDirection, other.Position, AheadCone)) continue;
            if (FindPlayer() is { } mate) Shoot(mate.Position);
            else FixedBallOrientation(Movement.MovementDirection, other.Position - Owner.Position);
            return;
        }

        Movement.SetRotateFacePosition(_goal.Position);
        Movement.SetMoveTarget(_goal.Position);
        Movement.SetSteeringOn();
        Movement.SetTrackingOn();
    }

    /// <summary>Turns square to whoever is in the way, to the side on which he is not.</summary>
    private void FixedBallOrientation(Vector3 playerDir, Vector3 dir)
    {
        var side = Maths.SignedAngle(playerDir, dir, Vector3.UnitY) > 0 ? -Vector3.UnitX : Vector3.UnitX;
        var aside = Vector3.Transform(side, Rotation.Towards(dir));
        Movement.SetMoveDirection(aside);
        Movement.SetDirectlyFaceDir(aside);
    }

    private void Shoot(Vector3 at)
    {
        Owner.Face(at);
        Machine!.ChangeState<ShootBallState>();
    }
}

/// <summary>The kick. One of theirs kicks straight ahead; one of ours holds still with his leg back until the shot is drawn.</summary>
public sealed class ShootBallState : PlayerState
{
    private const float PassCone = 20, GuideCone = 120, LossTime = 0.5f;

    /// <summary>How wide somebody covers what is behind him: four times the angle of this, seen from the kicker.</summary>
    private const float Cover = 0.25f;

    private Football football = null!;
    private bool _isShoot;
    private readonly List<Player> teammate = [], others = [];

    public override void Enter()
    {
        Stand();
        _isShoot = false;
        football = Ball;
        Owner.Rigidbody.Frozen = Axes.All;
        football.DisablePhysic();
        if (football.owner == null) football.owner = Owner;
        Owner.StepAside(true);
        Owner.GetPlayerAnimator.ShootBall(Kick);
    }

    public override void Execute()
    {
        if (_isShoot) return;
        football.Position = Owner.GetPickBallPoint();
        if (!Owner.GetPlayerAnimator.IsKicking) Owner.GetPlayerAnimator.ShootBall(Kick);
    }

    public override void Exit()
    {
        Movement.Reset();
        Owner.StepAside(false);
    }

    /// <summary>The leg is at the ball.</summary>
    private void Kick()
    {
        _isShoot = true;
        if (Owner.IsPlayerTeam)
        {
            if (!UIManager.IsGamePlay) return;
            football.Trap();
            Owner.GetPlayerAnimator.GetAnimator.Speed = 0;
            ShootBallController.instance!.OnOpenShootBall(Owner, Shoot, ScanTransmissionTarget(Owner.Transform.Forward, GuideCone));
            return;
        }

        MiniVibration.PlayPreset(MiniVibration.PresetType.HeavyImpact);
        MusicPlay.Play(MusicType.Shoot);
        football.EnablePhysic();
        football.Trap();
        ShootBallController.instance!.OnAIShootBall(Owner.Transform.Forward);
        Machine!.ChangeState<WaitInFieldState>();
        // Who has it back has won, wherever the ball flies now.
        Owner.StartDelayCall(LossTime, () =>
        {
            if (UIManager.IsGamePlay) EventCenter.Broadcast(EventType.GameOver, false);
        });
    }

    private void Shoot(Vector3 way)
    {
        football.EnablePhysic();
        Owner.GetPlayerAnimator.GetAnimator.Speed = 1;
        MiniVibration.PlayPreset(MiniVibration.PresetType.Selection);
        MusicPlay.Play(MusicType.Shoot);
        UIManager.Instance!.dancePoints.lastShootPlayer = Owner;
        var target = football.Position + way;
        football.ShootBallPoint(target);
        CheakTroops(target);
        Machine!.ChangeState<WaitInFieldState>();
        Owner.team!.RemoveFollowBall(Owner);
    }

    /// <summary>Of those who stand where the shot goes, the one nearest to its end runs for it.</summary>
    private void CheakTroops(Vector3 targetPos)
    {
        var receiver = default(Player);
        var least = float.MaxValue;
        foreach (var mate in Owner.FriendlyMembers)
        {
            if (!Owner.IsPositionInDirection((targetPos - Owner.Position).Flat(), mate.Position, PassCone)) continue;
            var distance = mate.GetDistance(targetPos.Flat());
            if (distance < least)
            {
                receiver = mate;
                least = distance;
            }
        }

        if (receiver != null) receiver.FSM!.ChangeState<ReceiveBallInField>();
    }

    /// <summary>Where a beginner is told to shoot: to the half of the goal, or to the team mate, that nobody covers.</summary>
    /// <returns>Zero for nowhere.</returns>
    private Vector3 ScanTransmissionTarget(Vector3 dir, float angle)
    {
        Collect(Owner.OppositionMembers, others);
        Collect(Owner.FriendlyMembers, teammate);
        // Seen from the ball, a mate at the edge may stand where no shot can go.
        var candidate = teammate.Find(mate => Owner.IsDirInArea(mate.Position - football.Position) && !IsCovered(mate.Position));
        var goal = GlobalObject.Instance!.Goal;
        var left = goal.BottomLeftRelativePosition;
        var right = goal.BottomRightRelativePosition;
        var isGoalAhead = Owner.IsPositionInDirection(dir, left.Flat(), angle) && Owner.IsPositionInDirection(dir, right.Flat(), angle);
        if (isGoalAhead && (candidate == null || Owner.GetDistance(candidate.Position) > Owner.GetDistance(goal.Position)))
        {
            var l = (goal.Position + left).Flat() / 2;
            var r = (goal.Position + right).Flat() / 2;
            if (!GetNearGoalPos(l)) return l;
            if (!GetNearGoalPos(r)) return r;
        }

        return candidate == null ? Vector3.Zero : candidate.Position;

        void Collect(List<Player> from, List<Player> into)
        {
            into.Clear();
            foreach (var player in from)
                if (Owner.IsPositionInDirection(dir, player.Position, angle)) into.Add(player);
            into.Sort((one, other) => Owner.GetDistance(one.Position).CompareTo(Owner.GetDistance(other.Position)));
        }
    }

    /// <summary>Somebody stands before that part of the goal.</summary>
    private bool GetNearGoalPos(Vector3 targetPos) => IsCovered(targetPos);

    private bool IsCovered(Vector3 place)
    {
        foreach (var other in others)
        {
            var distance = Owner.GetDistance(other.Position);
            if (distance >= Owner.GetDistance(place)) break;
            var width = 4 * MathF.Atan(Cover / distance) * 180 / MathF.PI;
            if (Owner.IsPositionInDirection(other.Position - Owner.Position, place, width)) return true;
        }

        return false;
    }
}

/// <summary>Keeps the ball where he stands, and shoots as soon as somebody comes near. For machines that want it; none of the match does.</summary>
public sealed class ControlBallSubGoHomeState : PlayerState
{
    private Football football = null!;

    public override void Enter()
    {
        football = Ball;
        if (football.owner != null)
        {
            Machine!.ChangeState<IdleStateInField>();
            return;
        }

        football.Trap();
        football.Position = Owner.GetPickBallPoint();
    }

    public override void Execute()
    {
        foreach (var other in Owner.OppositionMembers)
        {
            if (!Owner.IsPositionThreatened(other.Position)) continue;
            Machine!.ChangeState<ShootBallState>();
            return;
        }

        football.Position = Owner.GetPickBallPoint();
        if (football.owner != Owner) Machine!.ChangeState<IdleStateInField>();
    }
}
