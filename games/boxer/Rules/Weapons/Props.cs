namespace RazoRadidEnter;

/// <summary>A crate that flies off when the player runs into it, and is gone soon after.</summary>
public sealed class BoxProxy : Component, IContactHooks
{
    private const float HIDE_HEIGH = -1, Force = 50, HideTime = 2;

    private bool isHit;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        var other = contact.OtherObject;
        if (isHit || World.Layers[other.Layer] != Sides.Player || other.Get<HandContact>() is { hasJoint: true }) return;
        isHit = true;
        var way = Transform.Position - other.Transform.Position;
        if (way.LengthSquared() > 1e-6f) Get<Body>()!.AddForce(Vector3.Normalize(way) * Force, Push.Impulse);
        SoundMgr.Instance.PlaySound("hit soft");
        CallLater(() =>
        {
            ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, Transform.Position);
            Object.SetActive(false);
        }, HideTime);
    }

    protected override void OnFixedUpdate()
    {
        if (Transform.Position.Y <= HIDE_HEIGH) Object.SetActive(false);
    }
}

/// <summary>Turns for ever about its own z axis.</summary>
public sealed class RotateProxy : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed = 60;

    protected override void OnUpdate() => Transform.Rotate(Vector3.UnitZ, speed * Clock.Delta);
}

/// <summary>Tells what comes into its trigger.</summary>
public sealed class TriggerProxy : Component, ITriggerHooks
{
    public Action<SceneObject>? TriggerStay;

    void ITriggerHooks.OnTriggerEnter(Collider other) => TriggerStay?.Invoke(other.Object);
}

/// <summary>What is shown again has no tail from where it was before.</summary>
public sealed class ClearTrail : Component
{
    private TrailRenderer? trailRenderer;

    protected override void OnCreate() => trailRenderer = Get<TrailRenderer>();

    protected override void OnEnable()
    {
        if (trailRenderer != null) trailRenderer.Clear();
    }
}
