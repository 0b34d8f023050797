namespace PartsRace;

/// <summary>Something beside or on the road that does something to runners.</summary>
public abstract class BaseObstacle : Landmark<Player>
{
    protected Collider collider = null!;

    protected override void OnCreate() => collider = Get<Collider>()!;
}

/// <summary>It bursts.</summary>
public sealed class Box : BaseObstacle
{
    protected override void OnReach(Player runner)
    {
        if (runner.IsInInvincible()) return;
        runner.OnTriggerObstacle();
        if (Get<Animator>() is { } animator)
        {
            animator.Enabled = true;
            animator.Play("Explode");
        }

        collider.Enabled = false;
        foreach (var particles in Object.GetAllBelow<Emitter>(true)) particles.Play();
    }
}

public sealed class CommonObstacle : BaseObstacle
{
    protected override void OnReach(Player runner)
    {
        if (runner.IsInInvincible()) return;
        World.Effects.Play("pieces", Transform.Position + Vector3.UnitY * 2, 3);
        Object.SetActive(false);
        runner.OnTriggerObstacle();
    }
}

/// <summary>A bottle that makes faster for a moment.</summary>
public sealed class NosBottle : BaseObstacle
{
    protected override void OnReach(Player runner)
    {
        Object.SetActive(false);
        runner.OnTriggerNox();
    }
}

/// <summary>The sign over something dangerous. Whoever is there needs it no more, and it would hide her; so would a high thing behind her.</summary>
public sealed class DangerSign : Component
{
    private const float Far = 30, ShrinkTime = 0.15f;

    /// <summary>So far ahead of her it goes, or behind her when it is below 0.</summary>
    public float Near = 7;

    protected override void OnUpdate()
    {
        if (GameManager.Instance!.Runner is not { IsDestroyed: false } runner) return;
        var way = Transform.Position - runner.Transform.Position;
        if (way.Length() > Far || Vector3.Dot(way, runner.Transform.Forward) > Near) return;
        Enabled = false;
        Transform.ScaleTo(0, ShrinkTime);
    }
}

/// <summary>Paints whoever has a body.</summary>
public sealed class GateColor : BaseObstacle
{
    public Material colorMaterial = null!;

    protected override void OnReach(Player runner)
    {
        runner.OnTriggerGate(colorMaterial);
        if (runner.IsReal && Get<SoundSource>() is { } sound) sound.Play();
    }
}

public sealed class GateParticleTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner)
    {
        foreach (var particles in Transform.Parent!.Object.GetAllBelow<Emitter>(true)) particles.Play();
    }
}

/// <summary>The top of a slope.</summary>
public sealed class SlopeTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner) => runner.OnTriggerSlope();
}

/// <summary>A corner of the road.</summary>
public sealed class TurnAroundTrigger : Landmark<Player>
{
    public TurnAroundType turnTYpe;

    protected override void OnReach(Player runner)
    {
        runner.OnTurnAround(turnTYpe);
        if (runner.IsReal && Get<SoundSource>() is { } sound) sound.Play();
    }
}

/// <summary>Water or snow begins.</summary>
public sealed class WaterSnowTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner)
    {
        if (Object.Tag == TagsDefine.TagWater)
        {
            runner.isUpWater = runner.CheckCanWater();
            if (runner.IsReal) runner.OnWaterEffect();
        }
        else if (Object.Tag == TagsDefine.TagSnow)
        {
            runner.IsUpSnow = runner.CheckCanSnow();
            if (runner.IsReal) runner.OnSnowEffect();
        }
    }
}

/// <summary>It ends, and takes the gear for it.</summary>
public sealed class EndWaterSnowTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner)
    {
        if (Object.Tag == TagsDefine.TagWater)
        {
            runner.isUpWater = false;
            runner.DelWater();
        }
        else if (Object.Tag == TagsDefine.TagSnow)
        {
            runner.IsUpSnow = false;
            runner.DelSnow();
        }
    }
}

/// <summary>Below the road.</summary>
public sealed class DeathTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner)
    {
        if (runner.IsReal) PartsRaceEnter.Instance.Fail();
    }
}

public sealed class EndTrigger : Landmark<Player>
{
    protected override void OnReach(Player runner)
    {
        runner.HasArrived = true;
        if (!runner.IsReal)
        {
            PartsRaceEnter.Instance.Fail();
            return;
        }

        // She may have passed him on the last metres.
        runner.Object.Feel(Mood.Grin);
        runner.GetBelow<PlayerAnimator>(true)!.OnCheer();
        PartsRaceEnter.Instance.Success();
    }
}

/// <summary>Slides to and fro across the road, and turns.</summary>
public sealed class RotatingTottem : Component
{
    public bool isLeftRight;
    public float moveDistance = 10;

    /// <summary>For one way.</summary>
    public float time = 1;

    private Vector3 beginPos;

    protected override void OnStart()
    {
        beginPos = Transform.Position;
        Transform.MoveTo(beginPos + (isLeftRight ? Vector3.UnitZ : Vector3.UnitX) * moveDistance, time).Ease(Ease.Linear).PingPong();
        Transform.SpinTo(Transform.Euler + new Vector3(0, 360, 0), time).Ease(Ease.Linear).PingPong();
    }
}

/// <summary>Stays where it is until somebody comes near, and can then be pushed.</summary>
public sealed class PushBox : Component
{
    private const float Near = 5;

    private Body _rigidbody = null!;
    private bool canMove;
    private Vector3 beginPos;
    private Quaternion beginRotation;

    public void OnGameEnd() => _rigidbody.Velocity = default;

    protected override void OnCreate()
    {
        _rigidbody = Get<Body>()!;
        beginPos = Transform.Position;
        beginRotation = Transform.Rotation;
        EventManager.Instance.AddListener(EventDefine.Defeat, OnGameEnd);
        EventManager.Instance.AddListener(EventDefine.Win, OnGameEnd);
    }

    protected override void OnLateUpdate()
    {
        if (canMove) return;
        Transform.SetPose(beginPos, beginRotation);
        var manager = GameManager.Instance!;
        canMove = IsNear(manager.Runner) || IsNear(manager.AiRunner);
    }

    private bool IsNear(SceneObject? runner) => runner != null && Vector3.Distance(runner.Transform.Position, Transform.Position) <= Near;
}

/// <summary>Those who watch stay where they are.</summary>
public sealed class StandsPeopleComponent : Component
{
    private Vector3 pos;

    protected override void OnCreate() => pos = Transform.Position;

    protected override void OnLateUpdate() => Transform.Position = pos;
}

/// <summary>A crate that is gone as soon as its box has burst.</summary>
public sealed class Vanish : Component
{
    private Collider box = null!;

    protected override void OnStart() => box = GetAbove<Collider>()!;

    protected override void OnUpdate()
    {
        if (!box.Enabled) Object.SetActive(false);
    }
}
