namespace ZizuVere;

/// <summary>On the figure of a racer: its motions say here how far a hit has come.</summary>
public abstract class HitMotion : Component
{
    private Racer? racer;

    /// <summary>Up in the air.</summary>
    public void OnAttackStart() => Object.Feel(Mood.Surprised);

    /// <summary>Head first.</summary>
    public void OnAttack()
    {
        World.Effects.Play("snow", Transform.Position, 1.2f);
        World.Sounds.Play("snow hit", 0.8f);
    }

    /// <summary>On its feet again.</summary>
    public void OnAttackEnd()
    {
        Object.Feel(Mood.Smile);
        if (racer != null) racer.Attack_End();
    }

    protected override void OnCreate() => racer = GetAbove<Racer>(inactive: true);
}

public sealed class PlayerAniCon : HitMotion;

public sealed class EnemyAniCon : HitMotion;

/// <summary>Loses its head when a ball rolls into it.</summary>
public sealed class SnowMan : Component, ITriggerHooks
{
    public FXRagdoll parts = null!;
    public FXExplosion bang = null!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (parts.EnableRagdoll || !other.Object.TryGet<SnowBall>(out _)) return;
        parts.EnableRagdoll = true;
        bang.Explode();
        World.Sounds.Play("snow hit");
    }

    protected override void OnStart()
    {
        parts.FindObjects();
        parts.EnableRagdoll = false;
    }
}

/// <summary>Fresh snow glitters here and there.</summary>
public sealed class Glitter : Component
{
    private const float Every = 0.7f;

    protected override void OnStart() => CallLater(Shine, World.Dice.Range(0, Every), Every);

    private void Shine()
    {
        var place = ColliderUtils.RandomPoint(Get<BoxCollider>()!);
        World.Effects.Play("shine", place with { Y = Transform.Position.Y + 0.1f }, 0.25f, GameManager.Instance!.FxArea);
    }
}

/// <summary>On something that goes its rounds beside the course.</summary>
public sealed class Player : Component
{
    protected override void OnStart() => Get<SplineFollower>()!.IsMoving = true;
}

/// <summary>A way to look at the race, as long as it is switched on. Who has more snow is seen from farther away.</summary>
public sealed class CameraSet : Component
{
    /// <summary>For a full ball.</summary>
    private const float Farther = 0.12f;

    public Racer Who = null!;

    /// <summary>From whom it shows to the camera.</summary>
    public Vector3 From;

    private bool hasBegun;

    private Transform Target => Who.Transform;

    protected override void OnUpdate()
    {
        var eye = CameraManager.Instance!.main.Get<TrailingCamera>()!;
        if (!hasBegun)
        {
            hasBegun = true;
            eye.Target = Target;
        }

        if (eye.Target == Target) eye.Offset = From * (1 + Farther * Who.CollectNum / Who.maxCollectNum);
    }
}

public sealed class CameraManager : ComponentSingleton<CameraManager>
{
    public Camera main = null!;
}

/// <summary>What is heard of the race.</summary>
public sealed class AudioManager : ComponentSingleton<AudioManager>
{
    public SoundSource audio_hit = null!, audio_walk = null!, audio_useSnow = null!, audio_victory = null!, audio_fail = null!;
}

/// <summary>Where things lie that come and go.</summary>
public sealed class GameManager : ComponentSingleton<GameManager>
{
    public Transform DebrisArea { get; private set; } = null!;

    public Transform FxArea { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        DebrisArea = Transform.Find("Debris Area")!;
        FxArea = Transform.Find("FX Area")!;
    }
}
