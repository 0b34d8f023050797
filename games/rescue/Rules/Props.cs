namespace RescueLine;

// What levels are built of. Each waits until the level's events call it.

/// <summary>Floats until it is fired, by an event or by whatever it touches.</summary>
public sealed class BulletBehaviour : Component, IContactHooks
{
    /// <summary>Shots rise a little.</summary>
    private const float Rise = 15 * MathF.PI / 180;

    /// <summary>While one draws it creeps ahead with this speed.</summary>
    public float mLowSpeed = 0.4f;

    public float mAddForce = 9;

    private Vector3 mMoveDir;
    private bool mIsWaitTrigger, mIsLow;

    private Body2D Body => Get<Body2D>()!;

    public void ResetBullet()
    {
        mIsWaitTrigger = true;
        mIsLow = false;
        Body.GravityShare = 0;
    }

    public void FireByLowSpeed() => mIsLow = true;

    public void FireByForce() => Trigger();

    public void PlayHitFx(string fxKey) => WorldManager.Instance!.PlayFx(fxKey, 1, Transform.Position);

    void IContactHooks.OnContactEnter(Contact contact) => Trigger();

    protected override void OnCreate() => mMoveDir = Transform.Right;

    protected override void OnFixedUpdate()
    {
        if (mIsLow) Body.Velocity = mMoveDir with { Z = 0 } * mLowSpeed;
    }

    private void Trigger()
    {
        if (!mIsWaitTrigger) return;
        mIsWaitTrigger = false;
        mIsLow = false;
        Body.GravityShare = 1;
        var way = Vector3.Transform(mMoveDir, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, mMoveDir.X >= 0 ? Rise : -Rise));
        Body.AddForce(way * mAddForce, Push.Impulse);
    }
}

/// <summary>Blows whoever is to be saved, and nothing else.</summary>
public sealed class WindBehaviour : Component, ITriggerHooks
{
    public Vector3 mWindForce;

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other.Get<PlayerBehaviour>() != null && other.Body is { IsDestroyed: false, Kind: not BodyKind.Kinematic } body)
            body.AddForce(mWindForce with { Z = 0 });
    }
}

/// <summary>Something that is done to a body once, or in each step until it is stopped.</summary>
public abstract class BodyPush : Component
{
    public float mForceVal;

    private bool mIsContinuous;

    protected Body2D Body => Get<Body2D>()!;

    public virtual void StartPhysics(bool isContinuous)
    {
        mIsContinuous = isContinuous;
        Apply();
    }

    public void StopPhysics() => mIsContinuous = false;

    protected abstract void Apply();

    protected override void OnFixedUpdate()
    {
        if (mIsContinuous) Apply();
    }
}

public sealed class ChangeVelocity : BodyPush
{
    /// <summary>In degrees, from the right upwards.</summary>
    public float mForceAngle;

    protected override void Apply()
    {
        var (sin, cos) = MathF.SinCos(mForceAngle * MathF.PI / 180);
        Body.Velocity = new Vector3(cos, sin, 0) * mForceVal;
    }
}

public sealed class ChangeAngular : BodyPush
{
    /// <summary>It turns round its origin, wherever its weight lies.</summary>
    public bool mIsMakeCenterZero;

    public override void StartPhysics(bool isContinuous)
    {
        if (mIsMakeCenterZero) Body.CenterOfMass = Vector3.Zero;
        base.StartPhysics(isContinuous);
    }

    protected override void Apply() => Body.Spin = new(0, 0, mForceVal);
}

/// <summary>Puts a body back to where it was.</summary>
public sealed class RigidbodyReset : Component
{
    /// <summary>Null as long as it is hidden: then it has not moved yet.</summary>
    private (Vector3 Place, Quaternion Turn)? start;

    private Body2D Body => Get<Body2D>()!;

    public void ResetRigidbody()
    {
        if (start is var (place, turn)) Transform.SetPose(place, turn);
        Stop();
    }

    public void SetKinematic()
    {
        Body.Kind = BodyKind.Kinematic;
        Stop();
    }

    /// <summary>From now on it falls.</summary>
    public void SetDynamic() => Body.Kind = BodyKind.Dynamic;

    protected override void OnCreate() => start = (Transform.Position, Transform.Rotation);

    private void Stop()
    {
        Body.Velocity = default;
        Body.Spin = default;
    }
}

/// <summary>Two things that pass through each other.</summary>
public sealed class IgnoreCollision : Component
{
    public SceneObject colliderA = null!, colliderB = null!;

    protected override void OnEnable()
    {
        foreach (var one in colliderA.GetAllBelow<Collider2D>())
            foreach (var other in colliderB.GetAllBelow<Collider2D>()) one.Ignore(other);
    }
}

/// <summary>Leaves copies of something on its way, never two at the same place and none out of sight.</summary>
public sealed class CreateObjByTime : Component
{
    private const float LeastWay = 0.1f;

    public SceneObject mTemplate = null!;
    public float mSpaceTime = 0.5f;

    private readonly List<SceneObject> mObjList = [];
    private bool mIsDoing;
    private float mElpaseTime;
    private Vector3 mLastPos;

    public void StartCreate() => (mElpaseTime, mIsDoing) = (0, true);

    public void RecoverAllObj()
    {
        foreach (var made in mObjList) made.SetActive(false);
        mIsDoing = false;
        mLastPos = default;
    }

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        if (!mIsDoing || !WorldManager.Instance!.IsVisibleInCamera(place) || Vector3.DistanceSquared(place, mLastPos) < LeastWay) return;
        mElpaseTime += Clock.Delta;
        if (mElpaseTime <= mSpaceTime) return;
        mElpaseTime -= mSpaceTime;
        var made = mObjList.Find(one => !one.IsSelfActive);
        if (made == null) mObjList.Add(made = World.Instantiate(mTemplate, mTemplate.Transform.Parent));
        made.SetActive(true);
        made.Transform.SetPose(place, Quaternion.Identity);
        mLastPos = place;
    }
}

public sealed class FxPlayer : Component
{
    public void PlayFx(string fxKey)
    {
        if (!string.IsNullOrEmpty(fxKey)) WorldManager.Instance!.PlayFx(fxKey, 1, Transform.Position);
    }
}

/// <summary>Marks a fire.</summary>
public sealed class FireBehaviour : Component;

/// <summary>Turns on and on, by so many degrees in each step.</summary>
public sealed class RotateForever : Component
{
    public float mSpeedRatio = 1;

    protected override void OnFixedUpdate()
    {
        if (Get<Body2D>() is var body && body != null) body.TurnTo(Transform.Rotation * Rotation.FromEuler(0, 0, mSpeedRatio));
        else Transform.LocalEuler += new Vector3(0, 0, mSpeedRatio);
    }
}
