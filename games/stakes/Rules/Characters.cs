using System.Collections;

namespace DuziRuzIvadu;

public enum CharacterType
{
    Sheep,
    Enemy,
}

/// <summary>Stands while the fence is planted, then runs to what it wants.</summary>
public abstract class Character : Component
{
    /// <summary>Whoever would have to be moved so far to stand on free ground is locked in.</summary>
    private const float LockedIn = 0.2f;

    private const float HopHeight = 0.22f, HopSpeed = 15, BoardAt = 0.25f, TurnSpeed = 720;

    /// <summary>It takes a raft first, and another one after that.</summary>
    public bool goRaftFirst, goRaftTwice;

    /// <summary>What one sees of it.</summary>
    public Transform Sprite = null!;

    private float hop;
    private bool isOnRaft;

    public abstract CharacterType cType { get; }

    /// <summary>Whom or what it runs to.</summary>
    [field: NotStored] public Transform? Target { get; protected set; }

    protected WalkAgent Agent => Get<WalkAgent>()!;

    public float Speed => Agent.Velocity.Length();

    public bool HasFallen { get; private set; }

    /// <summary>It has no room to move.</summary>
    public bool IsLocked { get; private set; }

    protected bool IsRunning { get; private set; }

    /// <summary>Where it wants to go now.</summary>
    protected virtual Vector2? Goal => Target == null ? null : new(Target.Position.X, Target.Position.Z);

    public void PlayAnimeWin() => Sprite.Object.Feel(Mood.Grin);

    public void PlayAnimeFail() => Sprite.Object.Feel(Mood.Sad);

    /// <summary>Goes to the nearest raft that nobody has taken. False if there is none.</summary>
    public bool DetectRaftAround()
    {
        var raft = RaftTool.FindNearestValidRaft(Transform);
        if (raft != null) StartRoutine(Ride(raft));
        return raft != null;
    }

    /// <summary>To the nearest place where a stake could stand.</summary>
    public void FixPosition()
    {
        var place = PlayerControl.Snap(Agent.Place);
        Transform.Position = new(place.X, Transform.Position.Y, place.Y);
    }

    /// <summary>Once more in the air, with a look at the player, and gone.</summary>
    public void DropIntoTrap(Vector3 dropPos)
    {
        HasFallen = true;
        StopRun();
        DropTrapTeachEvent.Trigger();
        World.Sounds.Play("fall");
        Sprite.Object.Feel(Mood.Surprised);
        this.Sequence().Append(Transform.MoveTo(dropPos with { Y = 0.6f }, 0.25f)).Wait(0.2f)
            .Append(Transform.MoveYTo(-1.8f, 0.35f).Ease(Ease.QuadIn)).Join(Sprite.ScaleTo(0.4f, 0.35f)).OnDone(() => Object.SetActive(false));
    }

    protected override void OnStart()
    {
        CharacterBeginRunEvent.Register(Begin);
        CharacterStopRunEvent.Register(StopRun);
    }

    protected override void OnUpdate()
    {
        if (!IsRunning || isOnRaft) return;
        if (Goal is { } goal) Agent.GoTo(goal);
        hop += HopSpeed * Clock.Delta;
        var way = Agent.Velocity;
        var isFast = way.Length() > 0.7f;
        Sprite.LocalPosition = new(0, isFast ? MathF.Abs(MathF.Sin(hop)) * HopHeight : 0, 0);
        if (isFast) Sprite.LocalRotation = Rotation.Step(Sprite.LocalRotation, Rotation.FromEuler(0, MathF.Atan2(way.X, way.Y) * 180 / MathF.PI, 0),
            TurnSpeed * Clock.Delta);
        OnRun();
    }

    protected virtual void OnRun() { }

    protected virtual void OnLocked() { }

    public void StopRun()
    {
        IsRunning = false;
        Agent.Stop();
    }

    private void Begin()
    {
        if (GamingModel.GameFinished) return;
        Agent.Area = LocalMeshBuilder.Instance!.Area;
        if (Vector2.Distance(Agent.Area.Nearest(Agent.Place), Agent.Place) >= LockedIn)
        {
            IsLocked = true;
            OnLocked();
            return;
        }

        IsRunning = true;
        if (goRaftFirst) DetectRaftAround();
    }

    private IEnumerator Ride(Raft? raft)
    {
        while (raft != null && !GamingModel.GameFinished && !HasFallen)
        {
            isOnRaft = true;
            var goal = new Vector2(raft.Transform.Position.X, raft.Transform.Position.Z);
            Agent.GoTo(goal);
            if (raft.RaftIsOccupied()) raft = RaftTool.FindNearestValidRaft(Transform);
            else if (Vector2.Distance(Agent.Place, goal) < BoardAt) break;
            yield return null;
        }

        if (raft == null || HasFallen)
        {
            isOnRaft = false;
            yield break;
        }

        raft.OccupyThisRaft();
        Agent.Stop();
        while (!raft.RaftIsReachTarget())
        {
            Transform.Position = raft.RaftPos() + new Vector3(0, 0.25f, 0);
            yield return null;
        }

        OutRaftTeachEvent.Trigger();
        var shore = Agent.Area!.Nearest(Agent.Place);
        Transform.Position = new(shore.X, 0, shore.Y);
        if (goRaftTwice && RaftTool.FindNearestValidRaft(Transform) is { } next)
        {
            goRaftTwice = false;
            yield return Ride(next);
            yield break;
        }

        isOnRaft = false;
        if (this is Sheep && Goal is { } hay && !Agent.Area.FindWay(shore, hay, [])) new SheepDeadCommand(Fate.Stranded).Execute();
    }
}

/// <summary>Wants its hay.</summary>
public sealed class Sheep : Character
{
    private const float MinDisBetweenHaystack = 0.3f, CounterCantReachHaystack = 2.5f, AtRest = 0.1f;

    private float counterToLose;
    private bool hasArrived;

    public override CharacterType cType => CharacterType.Sheep;

    protected override void OnStart()
    {
        base.OnStart();
        var stacks = FindSceneObject.FindTarget(Transform, NameModel.HaystackParent)!;
        Target = CalculateTool.NearestObject2D(Transform, Enumerable.Range(0, stacks.ChildCount).Select(i => stacks[i]));
        GameWinAnimeEvent.Register(PlayAnimeWin);
        GameFailAnimeEvent.Register(PlayAnimeFail);
        SheepWinEvent.Register(() => World.Sounds.Play("sheep"));
        if (Target == null) CharacterBeginRunEvent.Register(Arrive);
    }

    protected override void OnRun()
    {
        if (hasArrived || Goal is not { } goal) return;
        if (Vector2.Distance(Agent.Place, goal) < MinDisBetweenHaystack)
        {
            TeachSheepToStack.Trigger();
            StopRun();
            World.Effects.Play("hearts", Transform.Position + new Vector3(0, 1.4f, 0));
            Arrive();
            return;
        }

        counterToLose = Speed < AtRest ? counterToLose + Clock.Delta : 0;
        if (counterToLose > CounterCantReachHaystack) new SheepCantReachCommand().Execute();
    }

    /// <summary>It will never get there.</summary>
    protected override void OnLocked() => CallLater(new SheepCantReachCommand().Execute, CounterCantReachHaystack);

    private void Arrive()
    {
        hasArrived = true;
        new SheepReachCommand().Execute();
    }
}

/// <summary>Wants its sheep.</summary>
public sealed class Enemy : Character
{
    /// <summary>So near is caught.</summary>
    private const float Reach = 0.62f;

    /// <summary>Seconds at rest after which he has understood.</summary>
    private const float Patience = 0.35f;

    private float still;
    private bool hasBumped, hasCaught;

    public override CharacterType cType => CharacterType.Enemy;

    /// <summary>Nobody hunts what lies in a pit.</summary>
    protected override Vector2? Goal => Target == null || Target.Get<Character>() is { HasFallen: true } ? null : base.Goal;

    public void SetEnemyTarget(Transform target) => Target = target;

    public void CatchSheep(Sheep sheep) => StartRoutine(Catch(sheep));

    protected override void OnStart()
    {
        base.OnStart();
        GameWinAnimeEvent.Register(PlayAnimeFail);
        GameFailAnimeEvent.Register(PlayAnimeWin);
    }

    protected override void OnRun()
    {
        foreach (var sheep in World.FindAll<Sheep>())
            if (!hasCaught && !sheep.HasFallen && Vector3.Distance(sheep.Transform.Position, Transform.Position) < Reach
                && Agent.Area!.FindWay(Agent.Place, new(sheep.Transform.Position.X, sheep.Transform.Position.Z), []))
                CatchSheep(sheep);
        still = Speed < 0.3f ? still + Clock.Delta : 0;
        if (hasBumped || still < Patience || Goal is null) return;
        hasBumped = true;
        World.Sounds.Play("boing");
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 1.6f, 0), 0.8f);
        Sprite.Object.Feel(Mood.Sad);
        Sprite.PunchScale(new(0.2f, -0.3f, 0.2f), 0.5f);
        foreach (var stake in World.FindAll<Obstacle>())
            if (stake.StopsWalkers && Vector3.Distance(stake.Transform.Position, Transform.Position) < 1) stake.Transform.ShakeTurn(new(12, 0, 12), 0.5f);
    }

    /// <summary>A cloud of dust and wool.</summary>
    private IEnumerator Catch(Sheep sheep)
    {
        hasCaught = true;
        new SheepBeCatchedCommand().Execute();
        StopRun();
        World.Effects.Play("smoke", Transform.Position + new Vector3(0, 0.6f, -0.4f), 1.4f);
        World.Sounds.Play("scuffle loop", 0.8f);
        Sprite.Shake(new(0.2f, 0.1f, 0.2f), 0.9f, 20);
        sheep.Sprite.Shake(new(0.2f, 0.1f, 0.2f), 0.9f, 20);
        yield return Wait.Seconds(0.9f);
        SheepFailEvent.Trigger();
        World.Sounds.Play("wolf");
        new SheepDeadCommand(Fate.Caught).Execute();
    }
}
