namespace CarChase;

/// <summary>The shell of a tank; it is used again and again. Its children: where it bursts, its picture, its trail.</summary>
public sealed class Bullet : Component, ITriggerHooks
{
    private const float Longest = 5;

    private Collider _collider = null!;
    private Emitter hiteffect = null!;
    private SpriteRenderer bulletRender = null!;
    private SceneObject trail = null!;
    private Vector3 dir;
    private float speed;
    private float length;
    private bool isShooting;
    private bool canTrigger;

    protected override void OnCreate()
    {
        _collider = Get<Collider>()!;
        hiteffect = Transform[0].Object.Get<Emitter>()!;
        bulletRender = GetBelow<SpriteRenderer>(true)!;
        trail = Transform[2].Object;
        trail.SetActive(false);
    }

    public void StartShoot(float _speed, Vector3 direction)
    {
        speed = _speed;
        dir = Vector3.Normalize(direction);
        length = 0;
        isShooting = true;
        Transform.TurnNose(dir);
        Show(true);
    }

    public void Explode()
    {
        Show(false);
        hiteffect.Play();
    }

    // Each step rather than each frame: in a long frame it would jump over a car.
    protected override void OnFixedUpdate()
    {
        if (!isShooting) return;
        var way = speed * Clock.FixedStep;
        length += way;
        Transform.Position += dir * way;
        if (length < Longest) return;
        isShooting = false;
        Explode();
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!canTrigger || other.Get<EnemyStateMachine>() is not { } car) return;
        car.DieAndRemove();
        Explode();
    }

    private void Show(bool isFlying)
    {
        bulletRender.Enabled = _collider.Enabled = canTrigger = isFlying;
        trail.SetActive(isFlying);
    }
}
