namespace PathGlider;

/// <summary>Knocks the acrobat off his handle, or worse.</summary>
public sealed class DamageObstacle : Component, IContactHooks, ITriggerHooks
{
    private static readonly string[] Effects =
    [
        GameDefine.PREFAB_KEY_FX_BLOOD, GameDefine.PREFAB_KEY_FX_SMOKE, GameDefine.PREFAB_KEY_FX_FIRE,
        GameDefine.PREFAB_KEY_FX_DROPWATER, GameDefine.PREFAB_KEY_FX_DROPVENOM, GameDefine.PREFAB_KEY_FX_DROPMAGMA,
    ];

    public bool mIsTriggerDead;
    public EFxHitType mFxHitType;

    public void AddHitFx(Vector3 pos, Transform? parentTrans)
    {
        if (mFxHitType != EFxHitType.None) PrefabPoolManager.Instance!.Play(Effects[(int)mFxHitType], 1, pos with { Z = -3 }, parentTrans, Quaternion.Identity);
    }

    void IContactHooks.OnContactEnter(Contact contact) => Hit(contact.Other, contact.PointCount > 0 ? contact.Point : null);

    void ITriggerHooks.OnTriggerEnter(Collider other) => Hit(other, other.ClosestPoint(Transform.Position));

    private void Hit(Collider other, Vector3? place)
    {
        if (other.Object.GetAbove<PlayerController>() is not { } flyer) return;
        if (place is { } point) AddHitFx(point, flyer.Transform.Parent);
        if (mIsTriggerDead) flyer.OnTriggerDead(mFxHitType);
        else flyer.OnTriggerBreak();
    }
}

/// <summary>Moves its body between two places. A move takes two seconds, divided by its speed.</summary>
public abstract class Mover : Component
{
    public float mSpeedRatio = 1;
    public Ease mEase = Ease.Linear;

    /// <summary>Its places, or its angles, are meant as its parent sees them.</summary>
    public bool mIsLocalPos, mIsLocalRot;

    protected float mElpase;

    protected Body3D Body => Get<Body3D>()!;

    protected Vector3 PlaceOf(Vector3 point) => mIsLocalPos && Transform.Parent != null ? Transform.Parent.ToWorld(point) : point;

    protected Quaternion TurnOf(Vector3 angle) =>
        (mIsLocalRot && Transform.Parent != null ? Transform.Parent.Rotation : Quaternion.Identity) * Rotation.FromEuler(angle);

    /// <summary>How far it is on its way, and whether that is the way back.</summary>
    protected (float Share, bool IsBack) GoOn()
    {
        mElpase += Clock.FixedStep * mSpeedRatio * 0.5f;
        var turn = mElpase % 2;
        return (Math.Clamp(Eases.At(mEase, turn % 1), 0, 1), turn >= 1);
    }
}

/// <summary>Once, from the start of the flight on.</summary>
public sealed class MoveTo : Mover, IBattleStateListener
{
    public Vector3 mStartPos, mTargetPos;

    private bool mIsDoing;

    public void OnStartRun() => (mIsDoing, mElpase) = (true, 0);

    public void OnResetBattle(float duration)
    {
        mIsDoing = false;
        Transform.MoveTo(PlaceOf(mStartPos), duration);
    }

    protected override void OnFixedUpdate()
    {
        if (!mIsDoing) return;
        mElpase = MathF.Min(1, mElpase + Clock.FixedStep * mSpeedRatio * 0.5f);
        mIsDoing = mElpase < 1;
        Body.MoveTo(Vector3.Lerp(PlaceOf(mStartPos), PlaceOf(mTargetPos), Math.Clamp(Eases.At(mEase, mElpase), 0, 1)));
    }
}

/// <summary>To and fro for ever.</summary>
public sealed class MoveYoyo : Mover
{
    public Vector3 mStartPos, mTargetPos;

    /// <summary>It turns to where it goes.</summary>
    public bool mIsLookTarget;

    protected override void OnFixedUpdate()
    {
        var (share, isBack) = GoOn();
        var (from, to) = isBack ? (PlaceOf(mTargetPos), PlaceOf(mStartPos)) : (PlaceOf(mStartPos), PlaceOf(mTargetPos));
        Body.MoveTo(Vector3.Lerp(from, to, share));
        if (mIsLookTarget) Body.TurnTo(Quaternion.Slerp(Transform.Rotation, Rotation.Towards(to - from) * Rotation.FromEuler(0, 90, 0), 0.2f));
    }
}

/// <summary>Swings to and fro.</summary>
public sealed class RotateYoyo : Mover
{
    public Vector3 mStartAngle, mTargetAngle;

    protected override void OnFixedUpdate()
    {
        var (share, isBack) = GoOn();
        var from = TurnOf(mStartAngle);
        var to = TurnOf(mTargetAngle);
        Body.TurnTo(isBack ? Quaternion.Slerp(to, from, share) : Quaternion.Slerp(from, to, share));
    }
}

/// <summary>Turns on and on, ten degrees a second for each 1.</summary>
public sealed class RotateForever : Component
{
    public float mSpeedRatio = 1;

    protected override void OnFixedUpdate() => Get<Body3D>()!.TurnTo(Transform.Rotation * Rotation.FromEuler(0, 0, mSpeedRatio * 10 * Clock.FixedStep));
}
