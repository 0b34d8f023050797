/*
 * Drives the gun by its own recoil. OnStart ties it to events: a click runs ClickFire, which
 * throws the body away from the light and then strikes whatever the ray last found. OnLateUpdate
 * casts that ray, so a shot uses the aimTarget and hitPoint of the latest late update. When the
 * ray finds a Head or Target near enough, StopTime sets aimFlag and OnFixedUpdate slows the clock;
 * DelayGravity is the way back and undoes what StopTime did. While aimFlag is set, neither shots
 * nor walls push the gun.
 */
namespace BulletTime;

/// <summary>The flying gun: whatever it shoots throws it the other way, and time almost stops when its light finds somebody.</summary>
public sealed class WeaponFire : Component, IContactHooks
{
    /// <summary>What the tags of things mean to it.</summary>
    public const string Head = "tag26", Target = "tag29", Wall = "tag30", GunTag = "tag27", Dead = "tag20";

    /// <summary>
    /// The ray meets only layer 12. A shot's push is spread over three fixed steps weighted 0.15,
    /// 0.30 and 0.45, together 0.9 of what Kick returns.
    /// </summary>
    private const int layerMask = 1 << 12, testAddCount = 3;
    private const float normalDrag = 0.2f, normalAngularDrag = 0.1f, AimAngularDrag = 3, FastestFall = 15, Sight = 500, AimDistance = 12;
    /// <summary>
    /// pauseTime is counted in slowed time: 0.075 at scale 0.03 lasts about 2.5 real seconds, a
    /// little less because the clock is still slowing at first. HitPause is in real seconds and has
    /// to be multiplied by the scale.
    /// </summary>
    private const float AimScale = 0.03f, timeSpeed = 0.2f, pauseTime = 0.075f, HitPause = 1.5f, checkIntervalTime = 0.5f, cameraChangeSizeTime = 0.3f;
    private const float KickStep = 0.15f, SpinPush = 45, collisionTorques = 10, WallPush = 1.5f, ShotPush = 7, Degrees = 180 / MathF.PI;

    /// <summary>The light begins there and goes along its -x. It has a wider glow below it.</summary>
    public LineRenderer weaponLineRender = null!, glow = null!;

    /// <summary>Marks what the light has found.</summary>
    public SpriteRenderer flash = null!;

    /// <summary>Drops out when it reloads.</summary>
    public SceneObject gunClip = null!;

    /// <summary>What one sees of it.</summary>
    public Transform model = null!;

    [NotStored] public int level;

    private Body3D body = null!;
    private Vector3 hitPoint, testAdd;
    /// <summary>
    /// aimTarget is what the ray meets now. targets is whom time was stopped for; it stays the same
    /// until DelayGravity, even if the light moves on to somebody else.
    /// </summary>
    private SceneObject? aimTarget, targets;
    private float testXiShu, tempTorques = 0.2f, curPauseTime, notCheckTime;
    private Tween? kick;
    private int kicks;
    /// <summary>
    /// firstFlag holds until the first shot, which gives the body its gravity; before that it
    /// neither turns by itself nor stops time. timeFlag is up only while the clock is still
    /// slowing.
    /// </summary>
    private bool firstFlag = true, timeFlag, equipFlag;

    /// <summary>Time stands still for it.</summary>
    public bool aimFlag { get; private set; }

    /// <summary>What its light lies on, if that can be shot.</summary>
    public SceneObject? Seen => aimTarget != null && aimTarget.Tag is Head or Target ? aimTarget : null;

    /// <summary>Where the next cork flies.</summary>
    public Vector3 Way => -weaponLineRender.Transform.Right;

    /// <summary>
    /// Because this property has the same name, the force mode must be written as Engine.Push in
    /// this class.
    /// </summary>
    private static float Push => BulletTimeEnter.foreMulti;

    private static BulletTimeLevelEnter Level => BulletTimeLevelEnter.Ins;

    public static bool IsCentre(Collider other) => other.Object is { Tag: GunTag, Name: "centerCube" };

    /// <summary>Throws it, unless time stands still.</summary>
    /// <param name="dirs">Away from the shot.</param>
    public void GunAddForce(Vector3 dirs)
    {
        // In stopped time a shot still hits, but it does not move the gun.
        if (aimFlag) return;
        FreeDrags();
        testAdd = Kick(body.Velocity, dirs);
        testXiShu = KickStep;
        kicks = testAddCount;
        StartRotate();
    }

    /// <summary>Up it goes about equally high, however it fell; down it only stops to rise.</summary>
    public static Vector3 Kick(Vector3 v, Vector3 dirs)
    {
        // Falling at 5 and thrown up gives 10 + 5 = 15: five to end the fall, ten to rise. Rising
        // faster than 2 already, it gets only 1, so quick shots do not pile up. Only the sign of
        // dirs.Y counts, not its size.
        var up = MathF.Abs(dirs.Y) <= 0.001f ? 0 : dirs.Y > 0 ? v.Y > 2 ? 1 : v.Y < 0 ? 10 - v.Y : 10 : v.Y < 0 ? -v.Y : 0;
        // Thrown right while flying left at 2 gives 3 + 2 = 5, while flying right at 1 gives 4,
        // and beyond 1.5 just 1; the left side mirrors this. Here the size of dirs.X does scale
        // the result.
        var aside = dirs.X > 0 ? v.X > 1.5f ? 1 : v.X < 0 ? 3 - v.X : v.X + 3 : v.X < -1.5f ? -1 : v.X < 0 ? v.X - 3 : -3 - v.X;
        return new(MathF.Abs(dirs.X) * aside, up, 0);
    }

    /// <summary>The other way round with each shot.</summary>
    public void StartRotate()
    {
        var spin = body.Spin.Z / Degrees;
        // Read before the sign flips below. Starting from 0.2, the first shot pushes by -45 and
        // leaves -0.2, so the steady torque and the rolling on floors go the same way as the push
        // until the next shot.
        var wasBack = tempTorques < 0;
        var push = wasBack ? SpinPush : -SpinPush;
        tempTorques = -tempTorques;
        // The old spin is taken out of the push: with a spin of 10, 45 becomes 35 and -45 becomes
        // -55.
        body.AddTorque(new(0, 0, (spin >= 0 || wasBack ? push - spin : spin + push) * Push), Engine.Push.Impulse);
    }

    /// <summary>Time runs again.</summary>
    public void DelayGravity()
    {
        // RayCastLine calls this in every frame without a target, so it must do nothing while time
        // runs. The check also guarantees that targets is set below.
        if (!aimFlag) return;
        targets!.GetAbove<EnemyCollider>()?.targetRagDoll.Highlight(false);
        Level.hitCount = 0;
        Level.tempMainCamera.HalfHeightTo(Level.originOrthographicSize, cameraChangeSizeTime).RealTime();
        flash.Object.SetActive(false);
        targets = null;
        aimFlag = false;
        // Has to fall together with the reset of the scale, or the next fixed step would slow the
        // clock again.
        timeFlag = false;
        curPauseTime = 0;
        // For half a second the light cannot stop time again; otherwise the same foe, still in the
        // light, would stop it in the next frame.
        notCheckTime = checkIntervalTime;
        body.SpinDrag = normalAngularDrag;
        Clock.Scale = 1;
        Level.MaskOperation(false);
        World.Sounds.Play("slow out", 0.7f);
    }

    protected override void OnStart()
    {
        body = Get<Body3D>()!;
        EventMgr.Register(EventEnum.ClickFire, _ => ClickFire(), this);
        EventMgr.Register(EventEnum.Equip, values => WeaponEquip((bool)values[0]), this);
        EventMgr.Register(EventEnum.AimOver, _ => DelayGravity(), this);
        EventMgr.Register(EventEnum.TriggerGun, values =>
        {
            // Only what is thrown at it also pushes it.
            if (values.Length > 1) TriggerGun((Vector3)values[1]);
        }, this);
        // FireOver sends this event too, so the gun's own hits renew or end its pause through
        // here.
        EventMgr.Register(EventEnum.TriggerRagDoll, values => TriggerRagDoll((SceneObject)values[1]), this);
    }

    protected override void OnUpdate()
    {
        if (curPauseTime > 0 && (curPauseTime -= Clock.Delta) <= 0) DelayGravity();
        if (notCheckTime > 0) notCheckTime -= Clock.Delta;
        if (body.Velocity.Y < -FastestFall) body.Velocity = body.Velocity with { Y = -FastestFall };
        if (!firstFlag && !aimFlag && Level.gameFlag) Object.Feel(Level.Strength < 2 ? Mood.Scared : Mood.Smile);
    }

    protected override void OnLateUpdate()
    {
        // Only hits in one breath add up.
        if (!aimFlag) Level.hitCount = 0;
        RayCastLine();
    }

    protected override void OnFixedUpdate()
    {
        if (kicks > 0)
        {
            kicks--;
            body.AddForce(testAdd * testXiShu, Engine.Push.Impulse);
            testXiShu += KickStep;
        }

        if (timeFlag)
        {
            // Goes on step by step until the scale is down at AimScale, then leaves the clock
            // alone.
            Clock.Scale = Maths.Approach(Clock.Scale, AimScale, timeSpeed);
            timeFlag = Clock.Scale > AimScale;
        }

        if (!firstFlag) body.AddTorque(new(0, 0, tempTorques * Push * Degrees), Engine.Push.Acceleration);
        // Wherever a level hangs it and a script puts it, it flies among the others and shows its face.
        if (Transform.Position.Z != 0) Transform.Position = Transform.Position with { Z = 0 };
        if (Transform.LocalEuler.X != 0) Transform.LocalEuler = new(0, 0, Transform.LocalEuler.Z);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Only the sides of walls throw it back: a normal with less than 0.2 across is too level,
        // and one above 0.8 upward is a floor.
        if (aimFlag || contact.Other.Object.Tag != Wall || MathF.Abs(contact.Normal.X) < 0.2f || contact.Normal.Y > 0.8f) return;
        FreeDrags();
        if (body.Velocity.Y > 15 || MathF.Abs(body.Velocity.X) > 15) return;
        body.AddForce(new(WallPush * Push * MathF.Sign(contact.Normal.X), 0, 0), Engine.Push.Impulse);
    }

    /// <summary>On a floor it rolls on.</summary>
    void IContactHooks.OnContactStay(Contact contact)
    {
        if (aimFlag || firstFlag || contact.Other.Object.Tag != Wall || contact.Normal.Y < 0.9f) return;
        body.AddTorque(new(0, 0, MathF.CopySign(collisionTorques * Push, tempTorques)), Engine.Push.Impulse);
    }

    private void RayCastLine()
    {
        var line = weaponLineRender.Transform;
        var way = Way;
        if (World.Physics3D.Ray(line.Position, way, Sight, layerMask) is not { } hit)
        {
            DelayGravity();
            aimTarget = null;
            hitPoint = line.Position + way * Sight;
            Show(line.Position, hitPoint);
            return;
        }

        // Seen reads this field, so it must be set before the test below.
        aimTarget = hit.Object;
        hitPoint = hit.Point;
        Show(line.Position, hitPoint);
        flash.Transform.Position = hitPoint with { Z = -2 };
        // The distance counts only for stopping time. Once time is stopped, a foe farther away
        // than AimDistance keeps it so.
        if (Seen == null || equipFlag || !Level.gameFlag) DelayGravity();
        else if (!aimFlag && !firstFlag && notCheckTime <= 0 && hit.Distance <= AimDistance) StopTime(hit.Object);
    }

    private void StopTime(SceneObject target)
    {
        targets = target;
        aimFlag = true;
        timeFlag = true;
        curPauseTime = pauseTime;
        body.SpinDrag = AimAngularDrag;
        flash.Object.SetActive(true);
        Level.tempMainCamera.HalfHeightTo(Level.originOrthographicSize - 1, cameraChangeSizeTime).RealTime();
        target.GetAbove<EnemyCollider>()?.targetRagDoll.Highlight(true);
        Level.MaskOperation(true);
        World.Sounds.Play("slow in", 0.7f);
    }

    private void Show(Vector3 from, Vector3 to)
    {
        foreach (var line in (ReadOnlySpan<LineRenderer>)[weaponLineRender, glow])
        {
            if (line.Points.Count < 2) line.Points = [default, default];
            line.Points[0] = from;
            line.Points[1] = to;
        }
    }

    private void ClickFire()
    {
        if (equipFlag || !Level.gameFlag) return;
        if (firstFlag)
        {
            firstFlag = false;
            body.GravityShare = 1;
        }

        SoundManager.Ins.PlaySoundByType(SoundType.Shot);
        // Ends a punch that is still running, so that the next one starts from the model's place
        // of rest.
        kick?.Finish();
        kick = model.Punch(new(-0.3f, 0, 0), 0.2f, 3, 0.3f).RealTime();
        Level.LaunchEffect(Transform, weaponLineRender.Transform.LocalPosition);
        var dir = Way;
        // Must come before FireOver: the event sent there can end the stopped time, and then this
        // shot would throw the gun after all.
        GunAddForce(-dir);
        FireOver(dir);
        Level.BulletShell(Transform.Position + new Vector3(0.2f, 0, 0), Transform.Up, Transform.LocalEuler.Z);
    }

    private void FireOver(Vector3 dir)
    {
        var target = aimTarget;
        if (target == null || target.Tag is GunTag or Dead) return;
        if (target.Tag == Wall)
        {
            Level.AttackWall(hitPoint);
            FixedFollowCamera.Ins.ShakeCam(true);
            return;
        }

        if (target.Tag is not (Head or Target)) return;
        FixedFollowCamera.Ins.ShakeCam(false);
        // Stays -1 for barrels and clocks; only a body part puts the id of its ragdoll here.
        var id = -1;
        if (target.Get<Explosion>() is { } barrel) barrel.BoomExplosion();
        else if (target.GetAbove<WallClock>() is { } holder)
        {
            Level.AttackOther(hitPoint);
            SoundManager.Ins.PlaySoundByType(SoundType.CutRope);
            holder.TriggerRope(hitPoint);
        }
        else if (target.Get<EnemyCollider>() is { } part)
        {
            SoundManager.Ins.PlaySoundByType(SoundType.EnemyBodyHit, trans: target.Transform);
            Level.AttackPeople(hitPoint);
            Object.Feel(Mood.Grin);
            id = part.targetRagDoll.Object.Id;
        }
        else return;

        EventMgr.Send(EventEnum.TriggerRagDoll, id, target, -dir);
    }

    private void WeaponEquip(bool isReloading)
    {
        // While this is up, ClickFire ignores clicks and the next ray ends stopped time.
        equipFlag = isReloading;
        if (!isReloading) return;
        SoundManager.Ins.PlaySoundByType(SoundType.Reload);
        // A copy falls and is destroyed after half a second; gunClip itself stays for the next
        // reload.
        var clip = World.Instantiate(gunClip, gunClip.Transform.Position, gunClip.Transform.Rotation, Transform.Parent);
        clip.SetActive(true);
        clip.Transform.LocalMoveYTo(clip.Transform.Position.Y - 30, 0.5f).Ease(Ease.QuadIn).OnDone(() => clip.Destroy());
    }

    private void TriggerGun(Vector3 way)
    {
        DelayGravity();
        FreeDrags();
        body.AddForce(way * ShotPush * Push, Engine.Push.Impulse);
    }

    /// <summary>A hit gives another breath.</summary>
    private void TriggerRagDoll(SceneObject part)
    {
        if (!aimFlag) return;
        // Replaces what is left instead of adding to it: at scale 0.03 it becomes 0.045, about 1.5
        // real seconds. A part that is no longer tagged Head or Target ends the pause at once.
        if (part.Tag is Head or Target) curPauseTime = Clock.Scale * HitPause;
        else DelayGravity();
    }

    private void FreeDrags() => (body.SpinDrag, body.Drag) = (normalAngularDrag, normalDrag);
}
