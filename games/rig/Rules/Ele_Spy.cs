/*
 * Keeps one hostage under threat: the fuse burns while the level runs and the spy is live, and
 * Shoot starts when it is empty or when the hostage's onCageChange reports a release. Shoot starts
 * Fire, which aims, checks again, and then kills the hostage. Watch keeps the hostage's count of
 * spies, the gun and the fuse in step as the spy is lifted, caged or killed. Fuse only draws the
 * share of time left.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Aims at a hostage. He shoots when his fuse has burnt down, and as soon as somebody frees the hostage under his eyes.</summary>
public sealed class Ele_Spy : Person, IContactHooks
{
    private const int Rest = 0, Dead = 2, Shooting = 3, Done = 5, Lifted = 6, Caged = 7;
    private const float Reaction = 0.35f, Aiming = 0.25f, Flight = 0.3f;

    /// <summary>Of what hits him.</summary>
    private const float Hard = 2;

    /// <summary>
    /// Indexed by the constants above, so the order must match them.
    /// </summary>
    private static readonly Act[] All =
    [
        new("guard", Mood.Grim), new("guard", Mood.Grim), new("fall", Mood.Surprised, 105), new("shoot", Mood.Grim), new("shoot", Mood.Grim),
        new("laugh", Mood.Grin), new("tremble", Mood.Scared), new("sad", Mood.Sad),
    ];

    /// <summary>In the air he does not aim.</summary>
    public bool isDragDie = true;

    /// <summary>He aims at the first hostage of the level.</summary>
    public bool autoHostage2 = true;

    public Ele_Hostage? targetHostage;

    /// <summary>Burns at half the speed: 10 are 20 seconds.</summary>
    public float shootTimer = 10;

    /// <summary>His water gun.</summary>
    public Transform? gunFirePoint;

    public Emitter? spray;

    public Fuse? fuse;

    /// <summary>
    /// Until ignoreTimer runs out, neither hits nor releases of the hostage count.
    /// </summary>
    private float whole, ignoreTimer = 0.5f;
    /// <summary>
    /// isShooting stays true after a finished shot, so he shoots once; only a broken-off aim clears
    /// it.
    /// </summary>
    private bool isShooting, isWatching;

    public bool isLive => !isDie && !isAir && !isCage;

    protected override IReadOnlyList<Act> Acts => All;

    public override void PlayAnim(int index)
    {
        // Death wins over later requests, such as the Done that Fire plays at its end.
        if (isDie) index = Dead;
        if (hat != null && index is Dead or Done) hat!.OnDie();
        Play(index);
    }

    public void SetIdle() => PlayAnim(Rest);

    public void Shoot()
    {
        if (!isLive || isShooting || targetHostage == null || targetHostage.isDie) return;
        isShooting = true;
        StartRoutine(Fire());
    }

    public override void Die(Harm by = Harm.Blow)
    {
        if (isDie) return;
        isDie = true;
        PlayAnim(Dead);
        Sound("Grunt 5", 3);
        Shake(HapticType.RigidImpact);
        Effect("stars", Transform.Position + new Vector3(0, 1, 0));
        Watch(false);
    }

    public override void SetAir(bool on)
    {
        base.SetAir(on);
        PlayAnim(on ? Lifted : Rest);
        // Without isDragDie the hostage still counts as watched, yet the fuse stops and no shot
        // starts, since isLive is false.
        if (isDragDie) Watch(isLive);
    }

    public override void SetCage(bool on)
    {
        if (isCage == on) return;
        base.SetCage(on);
        PlayAnim(on ? Caged : Rest);
        Shake(HapticType.SoftImpact);
        Watch(isLive);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (ignoreTimer > 0 || contact.Speed < Hard || contact.OtherObject.Layer != Layer.Stone || contact.OtherObject.Get<Ele_Water>() is { }) return;
        Die();
    }

    protected override void OnStart()
    {
        whole = shootTimer;
        if (autoHostage2) targetHostage = GetAbove<SampleQuibLevel>()!.Object.GetBelow<Ele_Hostage>();
        SetIdle();
        if (targetHostage == null) return;
        Watch(true);
        targetHostage.onCageChange += OnHostageFreed;
    }

    protected override void OnUpdate()
    {
        if (ignoreTimer > 0) ignoreTimer -= Clock.Delta;
        if (!IsRunning || !isLive) return;
        // With whole at 10, ten seconds leave 5, shown as a share of 0.5.
        shootTimer = MathF.Max(0, shootTimer - Clock.Delta / 2);
        fuse!.Show(shootTimer / whole);
        if (shootTimer <= 0) Shoot();
    }

    private void OnHostageFreed(bool isHeld)
    {
        if (!isHeld && isLive && ignoreTimer <= 0) StartRoutine(ShootWhenStanding());
    }

    private IEnumerator ShootWhenStanding()
    {
        yield return Reaction;
        // onCageChange also tells when he is let go in mid-air, so the shot waits for him to land.
        yield return Wait.Until(() => targetHostage == null || targetHostage.isGound);
        Shoot();
    }

    private IEnumerator Fire()
    {
        PlayAnim(Shooting);
        yield return Aiming;
        // He may have been lifted, caged or killed while aiming. Clearing isShooting lets an empty
        // fuse try again; past this point the shot runs to its end.
        if (!isLive || !IsRunning)
        {
            isShooting = false;
            yield break;
        }

        spray!.Play();
        Sound("spy_shoot");
        Shake(HapticType.RigidImpact);
        yield return Flight;
        Effect("splash", targetHostage!.Transform.Position + new Vector3(0, 1, 0));
        targetHostage.Die(Harm.Soaking);
        yield return 0.5f;
        spray.Stop();
        PlayAnim(Done);
    }

    private void Watch(bool on)
    {
        // SetSpy counts up and down, so only a change may be passed on: lifted and then caged must
        // take away one, not two.
        if (targetHostage != null && isWatching != on) targetHostage.SetSpy(on);
        isWatching = on;
        fuse!.Object.SetActive(on);
        gunFirePoint!.Object.SetActive(on);
    }
}

/// <summary>A cord that gets shorter from its right end, where the spark is.</summary>
public sealed class Fuse : QuibMono
{
    public Transform? cord, spark;
    public float length = 1.4f;

    /// <param name="share">1 is whole.</param>
    public void Show(float share)
    {
        share = Math.Clamp(share, 0, 1);
        cord!.LocalScale = new(MathF.Max(0.01f, share), 1, 1);
        // At half a share the spark sits at 0.7 of the 1.4 length, on the cord's shrinking end.
        spark!.LocalPosition = spark.LocalPosition with { X = length * share };
    }
}
