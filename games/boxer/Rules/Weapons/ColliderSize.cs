namespace RazoRadidEnter;

/// <summary>On a weapon: how it is held, and whether it lies about.</summary>
public sealed class ColliderSize : Component
{
    /// <summary>Nobody takes it up before it has landed.</summary>
    private const float PickupTime = 0.75f;

    /// <summary>Seconds in which it is aimed, at the usual speed.</summary>
    private const float AimTime = 0.25f, UsualSpeed = 6;

    public EnemyWeaponType EnemyWeaponType;

    /// <summary>The room that it takes, on its object.</summary>
    public Vector3 centerPos, sizePos = Vector3.One;

    /// <summary>One strikes with it.</summary>
    public bool isCanReach = true;

    /// <summary>In somebody's hand; otherwise it lies in the arena from the beginning.</summary>
    public bool isConnect = true;

    /// <summary>Blows from the front hit it instead of its owner.</summary>
    public bool IsShield;

    /// <summary>How much more than others it takes to tear it away.</summary>
    public float Firmness = 1;

    /// <summary>How fast it is aimed.</summary>
    public float turnSpeed = UsualSpeed;

    private Quaternion held;

    /// <summary>Lies somewhere and can be taken.</summary>
    [field: NotStored]
    public bool isBreak { get; private set; }

    /// <summary>Where it was aimed at.</summary>
    [field: NotStored]
    public Quaternion rotateAngle { get; private set; }

    /// <summary>Where its shots come from.</summary>
    public IEnumerable<Transform> GetBulletPos()
    {
        foreach (var child in Transform)
            if (child.Name.Contains("BulletPos")) yield return child;
    }

    /// <summary>Points at somebody until <see cref="Lower"/>.</summary>
    public void Rotate(Vector3 target)
    {
        rotateAngle = Rotation.Towards((target - Transform.Position) with { Y = 0 });
        Transform.TurnTo(rotateAngle, AimTime * UsualSpeed / turnSpeed);
    }

    /// <summary>As it is held when nobody is aimed at.</summary>
    public void Lower() => Transform.LocalTurnTo(held, AimTime);

    /// <summary>Falls, and can soon be taken by whoever comes.</summary>
    public void SetBreak(Vector3 velocity)
    {
        Object.Layer = 0;
        var box = Object.Add<BoxCollider>();
        box.Size = sizePos;
        box.Offset = centerPos;
        var body = Object.Add<Body3D>();
        body.Velocity = velocity;
        body.Spin = velocity == default ? default : new(200, 90, 0);
        StartRoutine(CoDelayBreak());
    }

    protected override void OnCreate() => rotateAngle = held = Transform.LocalRotation;

    protected override void OnStart()
    {
        if (!isConnect) SetBreak(default);
    }

    private System.Collections.IEnumerator CoDelayBreak()
    {
        yield return Wait.Seconds(PickupTime);
        isBreak = true;
    }
}
