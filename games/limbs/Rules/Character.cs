namespace LimbFight;

public enum CharacterCamp
{
    Player,
    Enemy,
}

/// <summary>A fighter. One blow is enough for everybody.</summary>
public sealed class Character : Component
{
    private const float Flour = 0.26f, Weight = 28;

    public CharacterCamp camp;

    /// <summary>What is laid over him: nobody's skin is lost by it, but who is down is white as flour.</summary>
    public Color playerColor = new(0, 0, 0, 0), enemyColor = new(0, 0, 0, 0), deathColor = new(Flour, Flour, Flour, 0);

    public List<MeshRenderer> renderers = [];

    /// <summary>How long a blow pushes.</summary>
    public float forcedTime = 1;

    private Body3D? mForcedBody;
    private Vector3 mForcedDir;
    private float mForce, mForcedTimeEscaped;

    public bool dead { get; private set; }

    public IKController? ikCtrl => Get<IKController>();

    /// <summary>What he falls with.</summary>
    public Figure? Limp { get; private set; }

    /// <summary>The middle of him, wherever he hangs, stands or has fallen.</summary>
    public Transform Shown => Limp != null ? Limp.Trunk.Transform : Get<RubberBody>() is { } body ? body.BoneOf(Effector.Body) : Transform;

    /// <summary>Kills the other one.</summary>
    public void Hit(Character target)
    {
        target.OnDead();
        Global.eventManager?.DispatchEvent(EventName.HitCharacter, this, target);
        Global.eventManager?.DispatchEvent(EventName.SpawnDeathSound);
    }

    public void OnDead()
    {
        dead = true;
        if (Get<RubberBody>() is { } body)
        {
            // The film goes on without him.
            Transform.SetParent(GetAbove<LevelController>(true) is { } level ? level.Transform : null);
            body.Enabled = false;
            (Limp = Object.GetOrAdd<Figure>()).Rises = false;
            Limp.Mass = Weight;
            Limp.GoLimp();
        }

        ResetColor();
    }

    public void ResetColor()
    {
        var color = dead ? deathColor : camp == CharacterCamp.Enemy ? enemyColor : playerColor;
        foreach (var skin in renderers) skin.Values.Set("_EmissionColor", color);
    }

    public void AddForce(Body3D body, Vector3 direction, float force)
    {
        mForcedBody = body;
        mForcedDir = direction;
        mForce = force;
        mForcedTimeEscaped = 0;
    }

    protected override void OnStart() => ResetColor();

    protected override void OnFixedUpdate()
    {
        if (mForcedBody == null || mForcedTimeEscaped >= forcedTime) return;
        mForce = Weaker(mForce, mForcedTimeEscaped);
        mForcedBody.AddForce(mForcedDir * mForce, Push.Impulse);
        mForcedTimeEscaped += Clock.FixedStep;
    }

    /// <summary>What is left of a blow after so many seconds.</summary>
    public static float Weaker(float force, float seconds) => force * (1 - Math.Clamp(seconds, 0, 1));
}

/// <summary>A fist or a foot that strikes. Two that meet: the hero's is the weaker one.</summary>
public sealed class HitBox : Component, ITriggerHooks
{
    private const float Force = 20;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (GetAbove<Character>() is not { dead: false } me || other.GetAbove<Character>() is not { dead: false } him || me.camp == him.camp) return;
        var (attacker, struck) = him.camp == CharacterCamp.Enemy && other.Get<HitBox>() != null ? (him, me) : (me, him);
        var way = Vector3.Normalize(struck.Transform.Position - attacker.Transform.Position);
        attacker.Hit(struck);
        if (struck.Limp != null) struck.AddForce(struck.Limp.Trunk.Body, way, Force);
        Global.eventManager?.DispatchEvent(EventName.SpawnParticle, other.Transform.Position);
        Global.eventManager?.DispatchEvent(EventName.SpawnHitSound);
    }
}

/// <summary>Nobody is hit before everybody has taken his place.</summary>
public sealed class CharacterColliderController : Component
{
    public float delayEnable = 0.1f;
    public List<Collider> colliderList = [];

    protected override void OnStart() => CallLater(() =>
    {
        foreach (var part in colliderList) part.Enabled = true;
    }, delayEnable);
}

/// <summary>On the hero: asks for a finger when time stands still.</summary>
public sealed class PlayerController : Component
{
    public IKController ikCtrl = null!;

    protected override void OnCreate()
    {
        if (ikCtrl == null) ikCtrl = Get<IKController>()!;
        if (ikCtrl != null) return;
        Log.Error($"{Name} has no {nameof(IKController)}.");
        Enabled = false;
    }

    protected override void OnStart() => Global.eventManager!.AddEventListener<Character>(EventName.WaitForInput, OnWaitForInput);

    private void OnWaitForInput(Character target) => Global.eventManager?.DispatchEvent(EventName.ShowUIInput, ikCtrl, target.ikCtrl!);
}
