using System.Collections;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

public enum BoomType
{
    /// <summary>Falls, and blows up only when it meets the character.</summary>
    Drop,

    /// <summary>Flies in an arc and blows up at whatever it meets.</summary>
    Fire,
}

public sealed class Boom : MapObject, IContactHooks
{
    private const float Speed = 5;
    private const float Fall = 9.8f;

    public BoomType boomType;

    /// <summary>Where it flies; the character's side if that is not set.</summary>
    public Vector3 targetPos;

    private Vector3 flyDir;
    private float timer;
    private bool isAimed;

    public bool isFire { get; private set; }

    /// <summary>The line has caught it.</summary>
    public bool isTouchLine { get; private set; }

    public void SetFireTarget(Transform target)
    {
        // It may be the very middle of the stage.
        isAimed = true;
        targetPos = target.Position;
    }

    public override void StartShow()
    {
        base.StartShow();
        if (boomType != BoomType.Fire) return;
        var place = Transform.Position;
        flyDir = (isAimed || targetPos != default ? targetPos : new(Player.Transform.Position.X, place.Y, place.Z)) - place;
        isFire = true;
        rigidbody!.GravityShare = 0;
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!IsShowing()) return;
        var isPlayer = IsPlayer(contact);
        if (boomType == BoomType.Drop && !isPlayer)
        {
            isTouchLine |= contact.OtherObject.Layer == LayerUtily.LineLayer;
            return;
        }

        isFire = false;
        AudioMgr.PlaySound(AudioType.Boom);
        EffectMgr.ShowBoomEffect(contact.Point);
        Object.SetActive(false);
        if (isPlayer) Player.Hurt(DeathType.Bomb);
    }

    protected override void OnFixedUpdate()
    {
        if (!isFire) return;
        timer += Clock.FixedStep;
        // Thrown so that it is as high as before when it has gone the whole way.
        var way = flyDir.Length();
        var rise = (way / Speed / 2 - timer) * Fall;
        // Right above the character it only falls.
        rigidbody!.Velocity = flyDir / MathF.Max(0.01f, way) * Speed + new Vector3(0, rise, 0);
    }
}

/// <summary>Shoots its bomb at the target, or at the character.</summary>
public sealed class Cannon : MapObject
{
    public Boom? boom;
    public Transform? target;

    protected override string Call => "cannon";

    protected override void OnStart()
    {
        Get<Collider2D>()!.Ignore(boom!.Get<Collider2D>()!);
        if (target != null) boom.SetFireTarget(target);
    }
}

/// <summary>Drifts over the character while it rains.</summary>
public sealed class Clound : MapObject
{
    private const int Drops = 30;
    private const float Pause = 0.2f;
    private const float Spread = 0.3f;

    public Rain? rainTemple;
    public float moveDis = 5.2f;
    public float duratime = 3;

    public bool isRaining { get; private set; }

    protected override string Call => "thunder";

    public override void StartShow()
    {
        base.StartShow();
        isRaining = true;
        StartRoutine(Fall());
        Transform.MoveXTo(Transform.Position.X + WayToPlayer().X * moveDis, duratime).Ease(Ease.SineInOut).OnDone(EndRain);
    }

    public void EndRain() => isRaining = false;

    private IEnumerator Fall()
    {
        for (var i = 0; i < Drops && isRaining; i++)
        {
            // Not below the cloud, which would take along what has already fallen.
            var drop = World.Instantiate(rainTemple!, Transform.Parent);
            drop.Transform.Position = Transform.Position + new Vector3(World.Dice.Range(-Spread, Spread), 0, 0);
            drop.Object.SetActive(true);
            yield return Pause;
        }
    }
}

public sealed class Rain : QuibMono, IContactHooks
{
    private const float Drying = 1;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        Object.Destroy(Drying);
        if (contact.OtherObject.Get<Player>() is not { } player || !player.Hurt(DeathType.Cry)) return;
        Root.Any<AudioMgr>()!.PlaySound(AudioType.Pound);
        Root.Any<EffectMgr>()!.ShowHitEffect(contact.Point);
    }
}

/// <summary>Throws back what falls on it.</summary>
public sealed class Spring : MapObject, IContactHooks
{
    public float compressTime = 0.05f;
    public float compressScale = 0.8f;
    public float springForce = 10;

    public bool isCompring { get; private set; }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isCompring || contact.OtherObject.Get<MapObject>() == null) return;
        var body = contact.OtherBody;
        var way = contact.Point - Transform.Position;
        var up = Transform.Up;
        var angle = MathF.Atan2(way.X * up.Y - way.Y * up.X, Vector3.Dot(way, up)) * 180 / MathF.PI;
        if (angle is not (< 45 or > 90 and < 135)) return;
        isCompring = true;
        var size = Transform.LocalScale;
        this.Sequence()
            .Append(Transform.ScaleTo(size with { Y = size.Y * compressScale }, compressTime))
            .Append(Transform.ScaleTo(size, compressTime / 2))
            .OnDone(() =>
            {
                isCompring = false;
                if (body == null) return;
                // It may touch the spring again while that stretches, and is not to fly further for it.
                body.Velocity = default;
                body.AddForce(way * springForce, Push.Impulse);
            });
    }
}

/// <summary>Turns on the spot until it meets something; then it rolls to the left.</summary>
public sealed class Gear : MapObject, IContactHooks
{
    private const float FramesASecond = 60;

    public Transform? wheel;

    /// <summary>Degrees in a sixtieth of a second.</summary>
    public float rotateSpeed = 5;

    public float moveSpeed = 4;

    public bool isMoving { get; private set; }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!IsShowing()) return;
        if (!isMoving) rigidbody!.Velocity = new(-moveSpeed, 0, 0);
        isMoving = true;
        if (IsPlayer(contact) && Player.Hurt(DeathType.Fall)) EffectMgr.ShowBloodEffect(contact.Point);
    }

    protected override void OnUpdate() => wheel!.LocalRotation = Rotation.About(Vector3.UnitZ, rotateSpeed * FramesASecond * Clock.Delta) * wheel.LocalRotation;
}
