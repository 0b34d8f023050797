using System.Collections;

namespace DuziRuzIvadu;

public enum CharacterType
{
    Sheep,
    Enemy,
}

/// <summary>Stands while the fence is planted, then runs to what it wants. Its parts are found by the names in <see cref="NameModel"/>.</summary>
public abstract class Character : Component
{
    /// <summary>Whoever would have to be moved so far to stand on free ground is locked in.</summary>
    private const float LockedIn = 0.2f;

    /// <summary>Slower ones keep looking where they looked.</summary>
    private const float Running = 0.7f;

    private const float BoardAt = 0.25f, TurnSpeed = 720, StepTime = 0.21f, MostAside = 55;

    /// <summary>Of a fall: seconds to the middle of the pit, for a last look, and down; degrees in a second.</summary>
    private const float FallTime = 0.25f, LookTime = 0.25f, SinkTime = 0.6f, FallSpin = 500;

    /// <summary>It takes a raft first, and another one after that.</summary>
    public bool goRaftFirst, goRaftTwice;

    private float sinceStep;
    private bool isOnRaft;

    public abstract CharacterType cType { get; }

    /// <summary>What one sees of it.</summary>
    [field: NotStored] public Transform Sprite { get; private set; } = null!;

    /// <summary>Whom or what it runs to.</summary>
    [field: NotStored] public Transform? Target { get; protected set; }

    public float Speed => Agent.Velocity.Length();

    public bool HasFallen { get; private set; }

    /// <summary>It has no room to move.</summary>
    public bool IsLocked { get; private set; }

    protected WalkAgent Agent => Get<WalkAgent>()!;

    protected bool IsRunning { get; private set; }

    /// <summary>Where it wants to go now.</summary>
    protected virtual Vector2? Goal => Target == null ? null : new(Target.Position.X, Target.Position.Z);

    /// <summary>Of its steps.</summary>
    protected abstract float Loudness { get; }

    public void PlayAnimeIdle() => Show(NameModel.AnimeIdle);

    public void PlayAnimeRun() => Show(NameModel.AnimeRun);

    public void PlayAnimeWin()
    {
        Show(NameModel.AnimeWin);
        Sprite.Object.Feel(Mood.Grin);
    }

    public void PlayAnimeFail()
    {
        Show(NameModel.AnimeFail);
        Sprite.Object.Feel(Mood.Sad);
    }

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

    /// <summary>A last look at the player, and down it goes, round and round.</summary>
    public virtual void DropIntoTrap(Vector3 dropPos)
    {
        HasFallen = true;
        StopRun();
        Get<Collider>()!.Enabled = false;
        DropTrapTeachEvent.Trigger();
        Voice(NameModel.AudioFalling).Play();
        Sprite.Object.Feel(Mood.Surprised);
        this.Sequence().Append(Transform.MoveTo(dropPos with { Y = 0.6f }, FallTime)).Wait(LookTime)
            .Append(Transform.MoveYTo(-1.8f, SinkTime).Ease(Ease.QuadIn)).Join(Sprite.ScaleTo(0.1f, SinkTime).Ease(Ease.QuadIn))
            .Join(Sprite.SpinBy(new(0, FallSpin * SinkTime, 0), SinkTime)).OnDone(() => Object.SetActive(false));
    }

    /// <summary>Nobody goes on, whatever happens now.</summary>
    public void StopRun()
    {
        IsRunning = false;
        Agent.Stop();
        Sprite.LocalPosition = Vector3.Zero;
    }

    protected SoundSource Voice(string name) => FindSceneObject.FindChild(Transform, name)!.Get<SoundSource>()!;

    protected override void OnCreate()
    {
        Sprite = FindSceneObject.FindChild(Transform, NameModel.CharacterSprite)!;
        Agent.Speed = PreDataModel.WolfAgentSpeed;
    }

    protected override void OnStart()
    {
        CharacterBeginRunEvent.Register(Begin);
        CharacterStopRunEvent.Register(StopRun);
    }

    protected override void OnUpdate()
    {
        if (!IsRunning || isOnRaft) return;
        AgentToTarget();
        OnRun();
    }

    protected virtual void OnRun() { }

    protected virtual void OnLocked() { }

    /// <summary>As far as one still sees its face.</summary>
    protected void LookTo(Vector3 there)
    {
        var way = there - Transform.Position;
        var aside = Maths.AngleBetween(180, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI);
        Sprite.LocalEuler = new(0, 180 + Math.Clamp(aside, -MostAside, MostAside), 0);
    }

    private void Show(string state) => Sprite.GetBelow<Animator>(inactive: true)!.Play(state);

    private void AgentToTarget()
    {
        if (Goal is { } goal) Agent.GoTo(goal);
        var way = Agent.Velocity;
        if (way.Length() <= Running) return;
        Sprite.LocalRotation = Rotation.Step(Sprite.LocalRotation, Rotation.FromEuler(0, MathF.Atan2(way.X, way.Y) * 180 / MathF.PI, 0),
            TurnSpeed * Clock.Delta);
        sinceStep += Clock.Delta;
        if (sinceStep < StepTime) return;
        sinceStep = 0;
        World.Sounds.Play("step grass", Loudness);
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
        if (Goal != null) PlayAnimeRun();
        if (goRaftFirst) DetectRaftAround();
    }

    /// <summary>To the raft, over the water, and on. Whoever comes too late looks for another one.</summary>
    private IEnumerator Ride(Raft? raft)
    {
        isOnRaft = true;
        PlayAnimeRun();
        while (raft != null && !GamingModel.GameFinished && !HasFallen)
        {
            if (raft.GetPointsInfo() is not { } points)
            {
                raft = RaftTool.FindNearestValidRaft(Transform);
                continue;
            }

            var first = points[(int)RaftPointIndex.RaftSelf].Position;
            Agent.GoTo(new(first.X, first.Z));
            if (CalculateTool.Distance2D(Transform.Position, first) < BoardAt) break;
            // Behind a fence: then it must do without.
            if (Agent.HasArrived && !Agent.CanReach) raft = null;
            yield return null;
        }

        if (raft == null || HasFallen || GamingModel.GameFinished)
        {
            isOnRaft = false;
            yield break;
        }

        raft.OccupyThisRaft();
        Agent.Stop();
        PlayAnimeIdle();
        while (!raft.RaftIsReachTarget())
        {
            Transform.Position = raft.RaftPos() + new Vector3(0, 0.25f, 0);
            yield return null;
        }

        if (GamingModel.SheepDead) yield break;
        var shore = raft.Shore;
        yield return Transform.JumpTo(shore, 0.7f, 0.25f);
        OutRaftTeachEvent.Trigger();
        if (goRaftTwice && RaftTool.FindNearestValidRaft(Transform) is var next && next != null)
        {
            goRaftTwice = false;
            yield return Ride(next);
            yield break;
        }

        isOnRaft = false;
        if (Vector2.Distance(Agent.Area!.Nearest(Agent.Place), Agent.Place) <= PreDataModel.MostStep) PlayAnimeRun();
        else
        {
            // There is a fence where it wants to land.
            StopRun();
            OnStranded();
        }
    }

    protected virtual void OnStranded() { }
}

/// <summary>Wants its hay.</summary>
public sealed class Sheep : Character
{
    private const float MinDisBetweenHaystack = 0.3f, CounterCantReachHaystack = 2.5f, AtRest = 0.1f;

    /// <summary>Seconds between two bleats while nothing happens, and how loud they are.</summary>
    private const float Talks = 7, Mumble = 0.35f;

    private float counterToLose;
    private bool hasArrived;

    public override CharacterType cType => CharacterType.Sheep;

    protected override float Loudness => 0.5f;

    public override void DropIntoTrap(Vector3 dropPos)
    {
        base.DropIntoTrap(dropPos);
        Voice(NameModel.AudioSheepFail).Play();
    }

    protected override void OnStart()
    {
        base.OnStart();
        var stacks = FindSceneObject.FindTarget(Transform, NameModel.HaystackParent)!;
        Target = CalculateTool.NearestObject2D(Transform, Enumerable.Range(0, stacks.ChildCount).Select(i => stacks[i]));
        GameWinAnimeEvent.Register(PlayAnimeWin);
        GameFailAnimeEvent.Register(PlayAnimeFail);
        SheepWinEvent.Register(Voice(NameModel.AudioSheepWin).Play);
        SheepFailEvent.Register(Voice(NameModel.AudioSheepFail).Play);
        if (Target == null) CharacterBeginRunEvent.Register(Arrive);
        CallLater(Bleat, World.Dice.Range(1.5f, Talks), Talks);
    }

    protected override void OnRun()
    {
        if (hasArrived || Goal is not { } goal) return;
        if (Vector2.Distance(Agent.Place, goal) < MinDisBetweenHaystack)
        {
            TeachSheepToStack.Trigger();
            StopRun();
            PlayAnimeIdle();
            World.Effects.Play("hearts", Transform.Position + new Vector3(0, 1.4f, 0));
            Arrive();
            return;
        }

        // Some run to and fro behind their fence.
        counterToLose = Speed < AtRest || !Agent.CanReach ? counterToLose + Clock.Delta : 0;
        if (counterToLose > CounterCantReachHaystack) new SheepCantReachCommand().Execute();
    }

    /// <summary>It will never get there.</summary>
    protected override void OnLocked() => CallLater(new SheepCantReachCommand().Execute, CounterCantReachHaystack);

    protected override void OnStranded() => new SheepDeadCommand(Fate.Stranded).Execute();

    private void Arrive()
    {
        hasArrived = true;
        new SheepReachCommand().Execute();
    }

    private void Bleat()
    {
        if (GamingModel.GameRun) return;
        var voice = Voice(NameModel.AudioSheepWin);
        voice.PlayOnce(voice.Sound, Mumble);
        Sprite.PunchScale(new(0.05f, 0.12f, 0.05f), 0.4f);
    }
}

/// <summary>Wants its sheep.</summary>
public sealed class Enemy : Character
{
    /// <summary>So near is caught.</summary>
    private const float Reach = 0.62f;

    /// <summary>Seconds on one spot after which he has understood, and how large that spot is. Then he looks again now and then.</summary>
    private const float Patience = 0.35f, Spot = 0.25f, LookAgain = 0.4f;

    private const float FightTime = 1;

    /// <summary>Between two dots that lead to whom he hunts, and how far from both they end.</summary>
    private const float DotGap = 0.42f, DotEnd = 0.95f;

    private readonly List<SceneObject> hunt = [];
    private float still;
    private Vector3 spot;
    private bool hasGivenUp, hasBumped, hasCaught;

    /// <summary>One of the dots, to be copied, and the sign that says what he is.</summary>
    public SceneObject dot = null!, danger = null!;

    public override CharacterType cType => CharacterType.Enemy;

    protected override float Loudness => 0.8f;

    /// <summary>Nobody hunts what lies in a pit.</summary>
    protected override Vector2? Goal => hasGivenUp || Target == null || Target.Get<Character>() is { HasFallen: true } ? null : base.Goal;

    /// <summary>He looks at her, and as long as the fence is planted dots lead there.</summary>
    public void SetEnemyTarget(Transform target)
    {
        Target = target;
        foreach (var one in hunt) one.Destroy();
        hunt.Clear();
        LookTo(target.Position);
        var (from, way) = (Transform.Position, target.Position - Transform.Position);
        for (var at = DotEnd; at < way.Length() - DotEnd; at += DotGap)
        {
            var one = World.Instantiate(dot, from + Vector3.Normalize(way) * at + new Vector3(0, 0.08f, 0), dot.Transform.Rotation, Transform.Parent);
            one.SetActive(true);
            hunt.Add(one);
        }
    }

    public void CatchSheep(Sheep sheep) => StartRoutine(Catch(sheep));

    protected override void OnStart()
    {
        base.OnStart();
        GameWinAnimeEvent.Register(PlayAnimeFail);
        GameFailAnimeEvent.Register(PlayAnimeWin);
        ClickBtnTeachEvent.Register(() =>
        {
            danger.SetActive(false);
            foreach (var one in hunt) one.SetActive(false);
        });
    }

    protected override void OnRun()
    {
        foreach (var sheep in TempGameManager.Instance!.Flock)
            if (!hasCaught && !sheep.HasFallen && Vector3.Distance(sheep.Transform.Position, Transform.Position) < Reach
                && Agent.Area!.FindWay(Agent.Place, new(sheep.Transform.Position.X, sheep.Transform.Position.Z), []))
                CatchSheep(sheep);
        if (hasCaught || Target == null) return;
        if (Vector3.Distance(spot, Transform.Position) > Spot) (spot, still) = (Transform.Position, 0);
        still += Clock.Delta;
        if (hasGivenUp)
        {
            if (still < LookAgain) return;
            // She may have come out.
            still = 0;
            hasGivenUp = !Agent.Area!.FindWay(Agent.Place, new(Target.Position.X, Target.Position.Z), []);
            if (!hasGivenUp) PlayAnimeRun();
            return;
        }

        if (still < Patience || Agent.CanReach || Goal is null) return;
        (hasGivenUp, still) = (true, 0);
        Agent.Stop();
        PlayAnimeIdle();
        LookTo(Target.Position);
        if (hasBumped) return;
        hasBumped = true;
        TempGameManager.Instance!.Show(this);
        World.Sounds.Play("boing");
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 1.6f, 0), 0.8f);
        Sprite.Object.Feel(Mood.Sad);
        Sprite.PunchScale(new(0.2f, -0.3f, 0.2f), 0.5f);
        foreach (var stake in World.FindAll<Obstacle>())
            if (stake.StopsWalkers && Vector3.Distance(stake.Transform.Position, Transform.Position) < 1) stake.Transform.ShakeTurn(new(12, 0, 12), 0.5f);
    }

    /// <summary>A cloud of dust and wool; then he howls.</summary>
    private IEnumerator Catch(Sheep sheep)
    {
        hasCaught = true;
        new SheepBeCatchedCommand().Execute();
        StopRun();
        sheep.StopRun();
        var (cloud, punches) = (FindSceneObject.FindChild(Transform, NameModel.FightCloud)!.Object, Voice(NameModel.AudioPunches));
        Fight(true);
        punches.Play();
        yield return Wait.Seconds(FightTime);
        SheepFailEvent.Trigger();
        punches.Stop();
        Fight(false);
        Voice(NameModel.AudioHowl).Play();
        new SheepDeadCommand(Fate.Caught).Execute();

        void Fight(bool goesOn)
        {
            cloud.SetActive(goesOn);
            Sprite.Object.SetActive(!goesOn);
            sheep.Sprite.Object.SetActive(!goesOn);
        }
    }
}
