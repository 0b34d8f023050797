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

    /// <summary>Seconds for which it looks for a way to a raft that has none.</summary>
    private const float LongestTry = 3;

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
            Log.Info(cType == CharacterType.Sheep ? "Sheep is locked" : "Wolf is locked");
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
        var tried = 0f;
        isOnRaft = true;
        PlayAnimeRun();
        while (raft != null && !GamingModel.GameFinished && !HasFallen)
        {
            if (raft.GetPointsInfo() is not { } points)
            {
                raft = RaftTool.FindNearestValidRaft(Transform);
                tried = 0;
                continue;
            }

            var first = points[(int)RaftPointIndex.RaftSelf].Position;
            Agent.GoTo(new(first.X, first.Z));
            if (CalculateTool.Distance2D(Transform.Position, first) < BoardAt) break;
            // Behind a fence: then it must do without. In a crowd it never comes to rest there.
            tried += Clock.Delta;
            if (!Agent.CanReach && (Agent.HasArrived || tried > LongestTry)) raft = null;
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
        if (GamingModel.GameFinished) yield break;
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
