/*
 * Things in the house that act on the gun or on burglars. A Board looks in each frame whether the
 * gun is at it, and its type decides between a throw, a win and a loss; ChangeBoardType turns the
 * last one into the way out. Heart, Thorn and AirDuct wait for a contact, while Explosion and
 * WallClock are set off by a call and work once. What happens to the gun's strength or its aim is
 * passed on through EventMgr.
 */
namespace BulletTime;

/// <summary>
/// The numbers are places in Colors and in a board's looks, so the order has to be the same in all
/// three.
/// </summary>
public enum BoardType
{
    None,
    Success,
    KillEnemiesAbove,
    Fail,
}

/// <summary>Throws the gun up again until nobody is left above it. Then it goes, or is the way out.</summary>
public sealed class Board : Component
{
    private const float Height = 2, WidthShare = 0.6f, Fastest = 20;

    private static readonly Color[] Colors = [Color.White, new(0.072f, 0.566f, 0.0914f), new(0.2f, 0.73f, 0.83f), new(0.83f, 0.11f, 0)];

    public BoardType type = BoardType.KillEnemiesAbove;

    /// <summary>The way out.</summary>
    public bool lastBoard = true;

    /// <summary>How springy it is.</summary>
    public float bounds = 1;

    /// <summary>What one sees of each type; those that are missing look like the others.</summary>
    public List<SceneObject?> looks = [];

    private Transform cellTrans = null!;
    private float halfWidths;
    private bool isInside;

    private static BulletTimeLevelEnter Level => BulletTimeLevelEnter.Ins;

    public void Init()
    {
        GetBelow<TextRenderer>()!.Text = type switch
        {
            BoardType.Success => BulletTimeEnter.SuccessTitle,
            BoardType.KillEnemiesAbove => BulletTimeEnter.KillEnemiesAboveTitle,
            BoardType.Fail => BulletTimeEnter.FailTitle,
            _ => "",
        };
        GetBelow<SpriteRenderer>()!.Color = Colors[(int)type];
        foreach (var (i, look) in looks.Index())
            if (look != null) look.SetActive(i == (int)type);
    }

    /// <summary>Nobody is left above it.</summary>
    public void ChangeBoardType()
    {
        if (type is BoardType.Fail or BoardType.Success) return;
        if (!lastBoard)
        {
            // Taken off the level's list before it is destroyed.
            Level.RemoveBoard(this);
            World.Effects.Play("pieces", Transform.Position with { Z = -1 });
            World.Sounds.Play("wood break");
            Object.Destroy();
            return;
        }

        // Set before Init, which takes title, colour and look from it.
        type = BoardType.Success;
        Init();
        World.Sounds.Play("unlock");
        World.Effects.Play("shine", cellTrans.Position with { Z = -1 });
        Transform.PunchScale(new(0.15f), 0.5f);
    }

    /// <param name="spare">So far beside it counts as well.</param>
    public bool IsOver(Vector3 place, float spare = 0)
    {
        var way = place - cellTrans.Position;
        // Counts below the cell as well as above. With halfWidths 3 and no spare, a place 1.5
        // below and 3 aside is in, one 2 above is out.
        return MathF.Abs(way.Y) < Height + spare && MathF.Abs(way.X) <= halfWidths + spare;
    }

    protected override void OnStart()
    {
        cellTrans = Transform[2];
        // A scale of 5 reaches 3 to each side, a little more than half.
        halfWidths = WidthShare * cellTrans.LocalScale.X;
        Init();
    }

    protected override void OnUpdate()
    {
        if (Level.Gun is var gun && gun == null) return;
        // The gun is thrown in each frame it is inside, but Bounce comes only in the first, so
        // sound and squeeze are not repeated.
        var wasInside = isInside;
        isInside = IsOver(gun.Transform.Position);
        if (!isInside) return;
        switch (type)
        {
            case BoardType.Fail:
                World.Sounds.Play("glass break");
                Level.GameFail();
                break;
            case BoardType.Success:
                Level.GameSuccess();
                break;
            case BoardType.KillEnemiesAbove:
                Throw(gun.Get<Body3D>()!);
                if (!wasInside) Bounce();
                break;
        }
    }

    private void Throw(Body3D gun) =>
        gun.AddForce(new(0, SpringOf(gun.Velocity.Y) * bounds * BulletTimeEnter.foreMulti * 5, 0), Push.Impulse);

    /// <summary>It leaves with the same speed, however it came.</summary>
    public static float SpringOf(float speed) => speed <= Fastest ? Fastest - speed : Fastest;

    private void Bounce()
    {
        SoundManager.Ins.PlaySoundByType(SoundType.Rebound, trans: Transform);
        if (looks.ElementAtOrDefault((int)type) is { } look) look.Transform.PunchScale(new(0.1f, -0.3f, 0.1f), 0.4f, 6);
    }
}

/// <summary>Makes the gun a little stronger.</summary>
public sealed class Heart : Component, ITriggerHooks
{
    private bool destroyFlag;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (destroyFlag || other.Object.Tag != WeaponFire.GunTag) return;
        // Set at once, so that another contact before the object is gone does not give a second
        // heart.
        destroyFlag = true;
        // Only the number goes along here, while an EnemyBullet adds its direction, so whoever
        // listens has to cope with one value or two.
        EventMgr.Send(EventEnum.TriggerGun, 1);
        World.Effects.Play("hearts", Transform.Position with { Z = -1 });
        Object.Destroy();
    }
}

/// <summary>Pricks, but not twice in a second.</summary>
public sealed class Thorn : Component, ITriggerHooks
{
    private const float Rest = 1;

    private bool flag = true;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!flag || other.Object.Tag != WeaponFire.GunTag) return;
        flag = false;
        EventMgr.Send(EventEnum.TriggerGun, -1);
        World.Effects.Play("hit", Transform.Position with { Z = -1.5f });
        // Pricked at 0, it ignores a contact at 0.6 and pricks again at 1.2.
        CallLater(() => flag = true, Rest);
    }
}

/// <summary>Blows the gun along its x axis.</summary>
public sealed class AirDuct : Component, ITriggerHooks
{
    public float Strength = 30;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // Only the centre counts, so the gun's other colliders do not each add a push.
        if (!WeaponFire.IsCentre(other)) return;
        other.GetAbove<Body3D>()!.AddForce(Transform.Right * Strength * BulletTimeEnter.foreMulti * 5, Push.Impulse);
        World.Sounds.Play("whoosh 2");
    }
}

/// <summary>Takes all who stand near with it.</summary>
public sealed class Explosion : Component
{
    private const float Radius = 8;

    private bool deadFlag;

    public void BoomExplosion()
    {
        if (deadFlag) return;
        // Set before the others are hit, so a call that comes back here meanwhile ends at once.
        deadFlag = true;
        EventMgr.Send(EventEnum.AimOver);
        // OnExplosion leads to RemoveEnemy while this loop still runs, so GetAroundEnemy has to
        // give a collection that does not shrink with it.
        foreach (var enemy in BulletTimeLevelEnter.Ins.GetAroundEnemy(Transform.Position, Radius)) enemy.Get<Enemy>()!.OnExplosion();
        BulletTimeLevelEnter.Ins.ExplosionEffect(Transform.Position + new Vector3(0, 0.8f, 0));
        SoundManager.Ins.PlaySoundByType(SoundType.Explosion, trans: Transform);
        // Gone from sight and touch at once, though the object itself stays for 2 more seconds.
        Transform.LocalScale = default;
        Get<Collider>()!.Enabled = false;
        Object.Destroy(2);
    }
}

/// <summary>Something heavy on a rope, for whoever stands below.</summary>
public sealed class WallClock : Component
{
    public const string Weight = "tag24", CutRope = "tag22";

    private const float Gone = 1.5f;

    public Transform fallTrans = null!;

    /// <summary>The rope hangs down from its place, as long as it is scaled.</summary>
    public Transform gan = null!;

    private bool breakFlag;

    /// <param name="triggerPos">There it is cut.</param>
    public void TriggerRope(Vector3 triggerPos)
    {
        if (breakFlag) return;
        breakFlag = true;
        EventMgr.Send(EventEnum.AimOver);
        var top = gan.Position;
        var length = gan.LocalScale.Y;
        // A cut beyond either end would otherwise give a piece of negative length.
        var upper = Math.Clamp(top.Y - triggerPos.Y, 0, length);
        gan.Object.Tag = CutRope;
        gan.Get<Collider>()!.Enabled = false;
        // Copied after the tag and collider are changed, so both pieces have that, but before the
        // rope is moved and gets a body, so the copy stays hanging.
        var initGan = World.Instantiate(gan.Object, Transform).Transform;
        initGan.LocalScale = initGan.LocalScale with { Y = upper };
        gan.Position = top - new Vector3(0, upper, 0);
        gan.LocalScale = gan.LocalScale with { Y = length - upper };
        gan.Object.Add<Body3D>();
        var body = fallTrans.Object.Add<Body3D>();
        body.Mass = 30;
        // It may only move up and down, so it comes down straight on whoever is below.
        body.Frozen = Axes.Turn | Axes.MoveX | Axes.MoveZ;
        body.Detection = Detection.Continuous;
        foreach (var rope in new[] { gan, initGan }) rope.Object.Destroy(Gone);
        // Takes away only this component; the weight stays where it fell.
        Destroy(Gone);
    }
}
