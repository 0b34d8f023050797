namespace CarChase;

public enum EnemyState
{
    distantfollow,
    straightfollow,
    rotationfollow,
    die,
    fail,
}

/// <summary>
/// Drives a police car. The nearer it comes, the slower it steers, so that a quick swerve makes it miss. Whatever it touches wrecks it.
/// </summary>
public sealed class EnemyStateMachine : Component, ITriggerHooks
{
    private const float Near = 16, VeryNear = 8;

    /// <summary>The distance at which its motor grows silent, and how loud it still is there.</summary>
    private const float Earshot = 12, Hum = 0.6f;

    private Transform playerTransform = null!;
    private Vector3? escort;
    private DestoryEffect effect = null!;
    private float speed;
    private float rotationSmooth;
    private bool initFinished;

    public EnemyState currentState { get; private set; }

    public bool isDie { get; private set; }

    /// <summary>What it drives faster than others.</summary>
    [field: NotStored] public float MoreSpeed { get; set; }

    private float Distance => Vector3.Distance(Transform.Position, playerTransform.Position);

    /// <summary>It stays at its place behind the player until the chase begins.</summary>
    public void Escort(Transform player, Vector3 place)
    {
        playerTransform = player;
        escort = place;
        Get<Collider>()!.Enabled = false;
    }

    public void Init(Transform player)
    {
        if (escort != null) Get<Collider>()!.Enabled = true;
        escort = null;
        playerTransform = player;
        speed = World.Dice.Range(19f, 23f) + MoreSpeed;
        initFinished = true;
        Enter(EnemyState.distantfollow);
    }

    public void Die()
    {
        isDie = true;
        if (currentState != EnemyState.die) Enter(EnemyState.die);
    }

    /// <summary>It was hit by a shell.</summary>
    public void DieAndRemove()
    {
        Die();
        EnemyManager.Instance!.RemoveEnemy(this);
        CarCamFollow.Instance!.ShakeCam();
    }

    /// <summary>There is nobody left to follow.</summary>
    public void PlayerDie()
    {
        if (!isDie && currentState != EnemyState.fail) Enter(EnemyState.fail);
    }

    public bool TransitionByDistanceExceed(float num) => Distance > num;

    protected override void OnCreate() => effect = Get<DestoryEffect>()!;

    // Each frame rather than each step: a car that moves unevenly cannot be looked at.
    protected override void OnUpdate()
    {
        if (escort is { } place)
        {
            var swerve = 0.5f * MathF.Sin(Clock.Time * 2.2f + place.X);
            Transform.SetPose(playerTransform.ToWorld(place + new Vector3(swerve, 0.6f * swerve, 0)), playerTransform.Rotation);
        }

        if (!initFinished || currentState == EnemyState.die) return;
        if (NextState() is var next && next != currentState) Enter(next);
        if (currentState != EnemyState.fail)
            Transform.TurnNose(Vector3.Normalize(playerTransform.Position - Transform.Position), Clock.Delta * rotationSmooth);
        Transform.Position += Transform.Up * speed * Clock.Delta;
        effect.Loudness = Math.Clamp((Earshot - Distance) / Earshot + Hum, 0, 1);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isDie || !initFinished || (other.Object.Get<Roadblock>() is var block && block != null && !block.Stops(this))) return;
        Die();
        var hasHitPlayer = other.Body is var body && body != null && body.Get<PlayerController>() is not null;
        if (hasHitPlayer) GameManager.Instance!.PlayerGetHurt(1);
        EnemyManager.Instance!.RemoveEnemy(this, counts: !hasHitPlayer);
        CarCamFollow.Instance!.ShakeCam();
    }

    private EnemyState NextState() => currentState switch
    {
        EnemyState.distantfollow when !TransitionByDistanceExceed(Near) => EnemyState.straightfollow,
        EnemyState.straightfollow when TransitionByDistanceExceed(Near) => EnemyState.distantfollow,
        EnemyState.straightfollow when !TransitionByDistanceExceed(VeryNear) => EnemyState.rotationfollow,
        EnemyState.rotationfollow when TransitionByDistanceExceed(VeryNear) => EnemyState.straightfollow,
        _ => currentState,
    };

    private void Enter(EnemyState state)
    {
        currentState = state;
        switch (state)
        {
            case EnemyState.distantfollow: rotationSmooth = World.Dice.Range(5f, 8f); break;
            case EnemyState.straightfollow: rotationSmooth = World.Dice.Range(3f, 5f); break;
            case EnemyState.rotationfollow: rotationSmooth = World.Dice.Range(1f, 2f); break;
            case EnemyState.die: effect.DestorySelf(); break;
            case EnemyState.fail: Get<Collider>()!.Enabled = false; break;
        }
    }
}
