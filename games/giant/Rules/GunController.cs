/*
 * Fires the weapons and stages the last shot of a level. TouchController's events call JJAirShow
 * to aim and OnFire to shoot; OnFire checks that the gun is ready, and OnSheji finds the target
 * with a ray from the camera, not from the muzzle. A giant is told of the hit at once, while the
 * bullet, which ZiDanTool removes, flies after it. If the rifle would fell the only giant left,
 * FireLast starts zidanTime instead, which ends in the giant's OnDie.
 */
using System.Collections;
using System.Globalization;

namespace BriskJuJiJuRen.BriskJuJiJuRen;

/// <summary>A weapon before the camera. It hits what the middle of the screen shows.</summary>
public sealed class GunController : Component
{
    /// <summary>
    /// Must be the names of the clips that GiantLevels.Weapon makes.
    /// </summary>
    private const string Shot = "sheji", Reload = "huandan";
    private const float BulletSpeed = 1000, ReloadSeconds = 0.2f, FlashSeconds = 0.5f, HitSeconds = 2, Shake = 0.1f;
    /// <summary>
    /// A gun with this AimType skips the punch of the sight in ShakeView, and so never uses 2 as an
    /// index into Aim, which has only children 0 and 1.
    /// </summary>
    private const int FirmSight = 2;

    /// <summary>Its sight, a child of <see cref="PlayingUIManage.Aim"/>.</summary>
    public int AimType;

    /// <summary>Its last shot may be followed by the camera.</summary>
    public bool OpenBulletTime;

    /// <summary>The camera's view while it aims.</summary>
    public float beijinValue = 30;

    public SceneObject huoyan = null!;
    public SceneObject zidan = null!;
    public SceneObject zidanTimeObject = null!;
    public float zidanHarm = 100;

    /// <summary>The muzzle.</summary>
    public Transform qiangkou = null!;

    /// <summary>Seconds from shot to shot.</summary>
    public float speed = 0.05f;

    public int ziDanNumber = 30;
    public ClipPlayer animation = null!;
    public SoundSource audio = null!;

    /// <summary>Left in the magazine.</summary>
    [NotStored] public int danJia;

    /// <summary>The last shot flies; there is no other.</summary>
    [field: NotStored] public bool killAll { get; private set; }

    /// <summary>
    /// So low that the first shot is never held back by speed.
    /// </summary>
    private float time = float.MinValue;
    private Vector3 cameraRest;

    private static LevelEnter Level => LevelEnter.Instance!;

    /// <summary>
    /// Grows with the level: 100 in level 3 is 300 while HarmAddNumber is 1.
    /// </summary>
    public float Harm => zidanHarm * Level.HarmAddNumber * Level.LevelId;

    private bool IsReloading => animation.IsPlaying && animation.Clip!.Name == Reload;

    public void JJAirShow()
    {
        if (IsActive) PlayingUIManage.Instance!.OnOpenAim(beijinValue);
    }

    /// <summary>
    /// May be called on every frame of a held finger; the pause, the magazine, the last shot and
    /// the reload clip decide whether a round leaves.
    /// </summary>
    public void OnFire()
    {
        if (!IsActive || BriskJuJiJuRenEnter.Instance.State() != GAME_STATE.PLAYING) return;
        if (Clock.Time - time > speed && danJia >= 1 && !killAll && !IsReloading) OnSheji();
    }

    /// <summary>
    /// The magazine starts empty, so the first reload fills it. The camera's resting place is read
    /// before any shake can move it.
    /// </summary>
    protected override void OnStart()
    {
        cameraRest = Level.gameCamera.Transform.LocalPosition;
        PlayingUIManage.Instance!.OnSelectAim(AimType);
        PlayingUIManage.Instance.ShowHarm(Harm, 1);
        StartRoutine(huanDan());
    }

    private void OnSheji()
    {
        time = Clock.Time;
        animation.Play(Shot);
        audio.Play();
        World.Instantiate(huoyan, qiangkou).Destroy(FlashSeconds);
        ShakeView();

        var eye = Level.gameCamera.Transform;
        // Leaves triggers out, so people and the air round houses do not stop it. If it meets
        // nothing, the aim is a point 1000 ahead.
        var hit = World.Physics3D.Ray(eye.Position, eye.Forward, triggers: false);
        var aim = hit?.Point ?? eye.Position + eye.Forward * BulletSpeed;
        if (hit is { } seen && seen.Object.Get<TaiTanCollider>() is { } zone)
        {
            var giant = zone.taiTan;
            // Only for a single giant left without armour, still standing, with less blood than
            // this shot takes; equal is not enough. It returns before the round is counted.
            if (OpenBulletTime && Level.Giants.ChildCount == 1 && giant.kjBV < 0 && !giant.IsDown && giant.bloodVolume < Harm)
            {
                FireLast(giant, aim);
                return;
            }

            World.Instantiate(giant.penjian, aim, parent: Level.ObjectRoot).Destroy(HitSeconds);
            var bullet = Launch(aim);
            giant.OnCollider(zone.Object, bullet);
        }
        else Launch(aim);

        if (--danJia <= 0) StartRoutine(huanDan());
    }

    private SceneObject Launch(Vector3 aim)
    {
        var bullet = World.Instantiate(zidan, qiangkou.Position, Rotation.Towards(aim - qiangkou.Position), Level.ObjectRoot);
        // The harm travels as the bullet's name, written the same way in every culture so that it
        // can be read back as a number.
        bullet.Name = Harm.ToString(CultureInfo.InvariantCulture);
        bullet.Tag = Tags.Bullet;
        bullet.Get<Body3D>()!.Velocity = bullet.Transform.Forward * BulletSpeed;
        return bullet;
    }

    /// <summary>
    /// killAll comes first and blocks further shots. The win is set before the flight ends, and the
    /// weapons and the screen vanish so that only the shot is seen.
    /// </summary>
    private void FireLast(TaiTanController giant, Vector3 aim)
    {
        killAll = true;
        BriskJuJiJuRenEnter.Instance.IsWon = true;
        var shot = World.Instantiate(zidanTimeObject, qiangkou.Position, Rotation.Towards(aim - qiangkou.Position), Level.ObjectRoot).Get<zidanTime>()!;
        shot.tt = giant;
        shot.Goal = aim;
        PlayingUIManage.Instance!.OnCloseAim();
        PlayingUIManage.Instance.Object.SetActive(false);
        Level.WuQi.Object.SetActive(false);
    }

    /// <summary>Each shake begins where the camera belongs, so that a long burst does not carry it away.</summary>
    private void ShakeView()
    {
        var eye = Level.gameCamera.Transform;
        eye.KillTweens();
        eye.LocalPosition = cameraRest;
        eye.Shake(new(Shake), speed, 1);
        if (AimType == FirmSight) return;
        var sight = PlayingUIManage.Instance!.Aim[AimType];
        sight.KillTweens();
        sight.LocalScale = Vector3.One;
        sight.PunchScale(new(0.25f), 0.2f, 1);
    }

    /// <summary>
    /// The rounds are back after 0.2 seconds, but OnFire still waits for the reload clip to end.
    /// </summary>
    private IEnumerator huanDan()
    {
        animation.Play(Reload);
        World.Sounds.Play("reload");
        yield return Wait.Seconds(ReloadSeconds);
        danJia = ziDanNumber;
    }
}

/// <summary>A bullet flies until it meets something.</summary>
public sealed class ZiDanTool : Component, IContactHooks, ITriggerHooks
{
    /// <summary>
    /// At a speed of 1000 this is 4000 units, well past the hills.
    /// </summary>
    private const float Seconds = 4;

    protected override void OnStart() => Object.Destroy(Seconds);

    void IContactHooks.OnContactEnter(Contact contact) => Object.Destroy();

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == Tags.Person) Object.Destroy();
    }
}

/// <summary>The last shot: time nearly stands still, the camera swings round it and follows it to the last giant.</summary>
public sealed class zidanTime : Component
{
    private const float StartSeconds = 0.5f, SwingSeconds = 1, FlightSeconds = 1.5f, StaySeconds = 2, Drift = 0.3f;

    /// <summary>Where the camera is in the end, seen from the shot.</summary>
    private static readonly Vector3 LastView = new(-22, 9, -74);

    /// <summary>Carries a camera, turns round the shot.</summary>
    public Transform cam = null!;

    public Transform zidan = null!;

    /// <summary>
    /// FireLast sets this and Goal right after making the copy; OnStart already needs it.
    /// </summary>
    [NotStored] public TaiTanController tt = null!;
    [NotStored] public Vector3 Goal;

    private float time;
    private Vector3 from, view;
    private bool hasHit;

    protected override void OnStart()
    {
        tt.Freeze();
        zidan.LocalMoveZTo(0, StartSeconds);
        cam.LocalTurnTo(new Vector3(0, -80, 0), SwingSeconds).Ease(Ease.Linear).Delay(StartSeconds);
    }

    /// <summary>
    /// Drifts slowly for 1.5 seconds while the rig swings, then flies to Goal in another 1.5.
    /// </summary>
    protected override void OnUpdate()
    {
        time += Clock.Delta;
        var flight = time - StartSeconds - SwingSeconds;
        if (hasHit) return;
        if (flight < 0)
        {
            Transform.Position += Transform.Forward * (Drift * Clock.Delta);
            from = Transform.Position;
            return;
        }

        var eye = cam[0];
        // Happens once, as the flight begins: the rig leaves the shot, so the camera can be
        // steered freely and outlives it.
        if (cam.Parent == Transform)
        {
            cam.SetParent(Transform.Parent);
            view = eye.Position - from;
        }

        var share = Math.Min(1, flight / FlightSeconds);
        // Squared, so the shot gathers speed: halfway through the time it has covered a quarter of
        // the way.
        Transform.Position = Vector3.Lerp(from, Goal, share * share);
        eye.Position = Transform.Position + Vector3.Lerp(view, Transform.DirectionToWorld(LastView), share);
        eye.LookAt(Vector3.Lerp(Transform.Position, Goal, share));
        if (share == 1) ttDie();
    }

    /// <summary>
    /// hasHit stops OnUpdate, so the giant dies once. The shot goes after 0.5 seconds, the camera
    /// stays for 2.
    /// </summary>
    public void ttDie()
    {
        hasHit = true;
        World.Instantiate(tt.penjian, Goal, parent: Transform.Parent).Destroy(2);
        tt.bloodVolume = -1;
        tt.OnDie();
        cam.Object.Destroy(StaySeconds);
        Object.Destroy(StartSeconds);
    }
}
