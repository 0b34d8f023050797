/*
 * Steers one side of the match as a group: who belongs to it, who chases the ball, and which state
 * each player takes when the side attacks or waits. TeamFSM holds the states of the team and
 * begins with InitMainTeamState. The states are thin: Enter calls a method of Team, which in turn
 * changes the machines of the single players. SetPlayerData has to run before Init, which works
 * out the team mates from peoples. The chaser is remembered in followBall, and the methods that
 * choose him also change his state.
 */
namespace ZodeRivizaze;

/// <summary>One side of the match. It says who runs for the ball, and what all of them do when it is over.</summary>
public sealed class Team : Component
{
    /// <summary>Ours.</summary>
    public bool IsPlayer;

    public Goal? Goal;

    /// <summary>
    /// Made once and then reused for each sort. It reads the field ball, which must be set before
    /// sorting.
    /// </summary>
    private Comparison<Player>? nearest;
    private Vector3 ball;

    [field: NotStored] public IFSM FSM { get; private set; } = null!;

    [field: NotStored] public List<Player> peoples { get; private set; } = [];

    /// <summary>Who runs for the ball.</summary>
    [field: NotStored] public Player? followBall { get; private set; }

    /// <summary>
    /// May be called again after players were added: nobody is listed twice, while side and team
    /// are written anew. Hidden players count too.
    /// </summary>
    public void SetPlayerData()
    {
        foreach (var player in Object.GetAllBelow<Player>(true))
        {
            if (!peoples.Contains(player)) peoples.Add(player);
            player.IsPlayerTeam = IsPlayer;
            player.team = this;
        }
    }

    public void Init()
    {
        // A player who is alone gets an empty list, not null. The lists are fixed here, so players
        // who are added later need another Init.
        foreach (var player in peoples) player.FriendlyMembers = peoples.FindAll(mate => mate != player);
        if (IsPlayer) Goal = GlobalObject.Instance!.Goal;
    }

    public void SetFollowBall(Player player)
    {
        // The former chaser is sent to idle first; otherwise two would run for the ball.
        if (followBall != null) followBall.FSM!.ChangeState<IdleStateInField>();
        followBall = player;
        player.FSM!.ChangeState<ChaseBallState>();
    }

    public void RemoveFollowBall(Player player)
    {
        // A call for somebody who is not the chaser changes nothing.
        if (followBall == player) followBall = null;
    }

    public void UpdateFollowBall()
    {
        if (followBall == null || !followBall.IsBallInScanArea) LoseFollowBall();
    }

    /// <summary>When nobody runs for the ball, the nearest does.</summary>
    public void LoseFollowBall()
    {
        if (followBall != null || peoples.Count == 0) return;
        // Read once, so that all comparisons of one sort measure to the same point.
        ball = GlobalObject.Instance!.Football.NormalizedPosition;
        // Sorts peoples itself, so a place in that list means nothing lasting. Afterwards the
        // nearest is at 0 and the second nearest at 1.
        peoples.Sort(nearest ??= (one, other) => one.GetDistance(ball).CompareTo(other.GetDistance(ball)));
        var first = peoples[0];
        // While InitState of the nearest is false nobody is chosen, and a later call has to try
        // again.
        if (!first.InitState) return;
        Log.Info(first.FSM!.CurrentState!.StateName);
        // The nearest is taken up by a shot or by waiting, so the second may go instead. With
        // players at distances 2, 5 and 9 and the first in ShootBallState, the one at 5 is chosen.
        if (first.FSM.IsCurrentState<ShootBallState>() || first.FSM.IsCurrentState<WaitInFieldState>())
        {
            Log.Info(first.FSM.CurrentState.StateName);
            // One who is alone comes back to it by himself; goalkeepers stay where they are.
            followBall = peoples.Count > 1 && peoples[1].InitState ? peoples[1] : null;
        }
        else
        {
            followBall = first;
        }

        if (followBall != null) followBall.FSM!.ChangeState<ChaseBallState>();
    }

    public void Attack()
    {
        Log.Info("--->执行追球");
        foreach (var player in peoples)
        {
            // The type of the machine tells field players from goalkeepers. A player without a
            // machine is passed over.
            if (player.FSM is InFieldPlayerFSM) player.FSM.ChangeState<IdleStateInField>();
            else player.FSM?.ChangeState<WaitMainGoalKeeperState>();
        }
    }

    public void Defend() { }

    /// <summary>The match is over.</summary>
    public void Wait()
    {
        foreach (var player in peoples)
        {
            // A keeper goes back to InitMainState only from WaitMainGoalKeeperState; in another
            // state he is left as he is.
            if (player.FSM is InFieldPlayerFSM) player.FSM.ChangeState<ExitStateField>();
            else if (player.FSM is { } keeper && keeper.IsCurrentState<WaitMainGoalKeeperState>()) keeper.ChangeState<InitMainState>();
        }
    }

    public void MoveToDance()
    {
        if (IsPlayer)
        {
            UIManager.Instance!.dancePoints.SetDanceTeam(this, UIManager.Instance.mainCamera!);
            return;
        }

        // The other side celebrates where it stands. A player who is alone gets 0, those of a
        // larger team get 1.
        foreach (var player in peoples) player.GetPlayerAnimator.Win(peoples.Count == 1 ? 0 : 1);
    }

    public void FailGame()
    {
        foreach (var player in peoples) player.GetPlayerAnimator.Fail();
    }

    protected override void OnCreate() => FSM = Get<TeamFSM>()!;
}

public sealed class TeamFSM : MonoFSM<Team>
{
    /// <summary>
    /// The initial state is named after it was added, since a machine can only go to states it has.
    /// </summary>
    public override void AddStates()
    {
        SetUpdateFrequency(0.25f);
        AddState<AttackMainState>();
        AddState<DefendMainState>();
        AddState<InitMainTeamState>();
        AddState<WaitMainTeamState>();
        SetInitialState<InitMainTeamState>();
    }
}

public abstract class TeamState(string txt) : BState
{
    protected readonly string txt = txt;

    /// <summary>
    /// Works only in a state that belongs to a MonoFSM&lt;Team&gt;, because the cast relies on it.
    /// </summary>
    public Team Owner => ((MonoFSM<Team>)SuperMachine!).Owner;

    protected void Tell() => Log.Info($"Enter {txt}");
}

public sealed class InitMainTeamState() : TeamState("初始化状态")
{
    public override void Enter()
    {
        Tell();
        Owner.Init();
    }
}

public sealed class WaitMainTeamState() : TeamState("等待状态")
{
    public override void Enter()
    {
        Tell();
        Owner.Wait();
    }
}

public sealed class AttackMainState() : TeamState("进攻状态")
{
    public override void Enter() => Owner.Attack();
}

public sealed class DefendMainState() : TeamState("防守状态")
{
    public override void Enter() => Owner.Defend();
}
