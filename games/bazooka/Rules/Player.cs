using RocketRound.Manager;
using RocketRound.View;

namespace RocketRound.Entities;

/// <summary>
/// The shooter. She turns towards the finger, and its height over her launcher is the power. Letting go sends the rocket.
/// </summary>
public sealed class Player : Component, IContactHooks
{
    private const float WaitingTime = 0.3f, Tap = 0.12f, G = 9.8f;
    private const float LeastPower = 0.1f, PowerOfHeight = 0.1f, FixedPower = 0.25f, Stronger = 3;
    private const int HideTime = 10, LostAfter = 6000;

    public Camera gamCamera = null!;

    /// <summary>Of the shooter: stands, aims, cheers.</summary>
    public ClipPlayer ani = null!;

    /// <summary>What she becomes when something hits her.</summary>
    public SceneObject ragdallPrefab = null!;

    /// <summary>Bursts where she was hit.</summary>
    public SceneObject bloodPrefab = null!;

    /// <summary>Turns with her aim, and drops out of her hands.</summary>
    public Transform weapon = null!;

    public float maxSpeed = 5;
    public Transform bulletFrom = null!;
    public Transform bulletTo = null!;
    public Transform bulletRoot = null!;
    public Bullet bulletPrefab = null!;

    /// <summary>The dots of the way that the rocket will take.</summary>
    public SpriteRenderer[] line1 = [];

    /// <summary>From the muzzle backwards.</summary>
    public LineRenderer line2 = null!;

    /// <summary>How long that is at most.</summary>
    public float maxForce = 2;

    public float releaseForce = 2;
    public Transform ground = null!;

    private Vector2 releaseVelocity;
    private Bullet? bullet;
    private Vector2 from;
    private Vector2 to;
    private float height;
    private float pressTime;

    /// <summary>The finger has moved since it came down.</summary>
    private bool isPulled;
    private float elevation = 25;

    public bool isDie { get; private set; }

    public bool isDrag { get; private set; }

    public bool isWon { get; private set; }

    /// <summary>She looks to the right.</summary>
    public bool IsRight { get; private set; } = true;

    private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

    private bool IsOpen => !isDie && !isWon && Level.CanCon && Level.BulletNum > 0 && !Level.IsOver;

    /// <summary>Of a rocket that starts now, for the finger at a place of the world.</summary>
    public static float PowerAt(float fingerHeight, float muzzleHeight) =>
        Math.Clamp(MathF.Abs(fingerHeight - muzzleHeight) * PowerOfHeight, LeastPower, 1) + FixedPower;

    public bool JudueIsRight() => IsRight;

    public void WinAni()
    {
        isWon = true;
        ani.Play("cheer", 0.15f);
        ani.Transform.LocalTurnTo(new Vector3(0, IsRight ? 165 : 195, 0), 0.2f);
        weapon.LocalTurnTo(new Vector3(0, IsRight ? 0 : 180, 15), 0.2f);
        weapon.LocalMoveYTo(0.8f, 0.2f);
        ani.Object.Feel(Mood.Grin);
        ShowWay(false);
    }

    /// <summary>To another rock; nothing hits her on the way.</summary>
    public void Leap(Vector3 to, float height, float seconds)
    {
        var body = Get<Body2D>()!;
        var room = Get<BoxCollider2D>()!;
        body.Kind = BodyKind.Kinematic;
        room.Enabled = false;
        SetAimAni(25);
        ani.Play("cheer", 0.15f);
        World.Sounds.Play("rocket start");
        World.Effects.Play("muzzle", Transform.Position with { Z = -2 }, 1.6f);
        Transform.JumpTo(to, height, seconds).OnDone(() =>
        {
            body.Kind = BodyKind.Dynamic;
            room.Enabled = true;
            ani.Play("idle", 0.15f);
            World.Effects.Play("dust", to with { Z = -2 }, 1.2f);
        });
    }

    /// <summary>The launch of a rocket that flies along the launcher.</summary>
    /// <param name="mousePos">Where the finger is.</param>
    public void DragBullet(Vector2 mousePos)
    {
        from = bulletFrom.Position.AsVector2();
        to = bulletTo.Position.AsVector2();
        var back = from - to;
        if (back.Length() > maxForce) back = Vector2.Normalize(back) * maxForce;
        line2.Points = [new(to, -2), new(to + back, -2)];
        releaseVelocity = -back * releaseForce * Stronger * PowerAt(mousePos.Y, to.Y);
        if (bullet != null) bullet.Transform.Position = new(to, 0);
        DrawWay();
    }

    /// <summary>Turns her, and lifts the launcher.</summary>
    /// <param name="angle">From the right upwards.</param>
    public void SetAimAni(float angle)
    {
        IsRight = MathF.Abs(angle) <= 90;
        if (!IsRight) angle = 180 - angle;
        elevation = angle is >= 0 and <= 90 ? angle : 0;
        ani.Transform.LocalEuler = new(0, IsRight ? 128 : 232, 0);
        weapon.LocalEuler = new(0, IsRight ? 0 : 180, elevation);
    }

    /// <summary>How high the way is above a place.</summary>
    public float GetPathY(float x)
    {
        var v = releaseVelocity;
        var way = x - to.X;
        return v.Y / v.X * way - G * way * way / (2 * v.X * v.X) + to.Y;
    }

    public void OnDie()
    {
        if (isDie) return;
        isDie = true;
        GameEntry.Of(World)?.IsWon = false;
        Log.Info($"die: {isDie}");
        Drop();
        ShowWay(false);
        ani.Object.SetActive(false);
        Get<Body2D>()!.Kind = BodyKind.Static;
        Get<BoxCollider2D>()!.Enabled = false;
        weapon.Get<Collider2D>()!.Enabled = true;
        weapon.Object.Layer = Layer.Dropped;
        weapon.Object.GetOrAdd<Body2D>().Kind = BodyKind.Dynamic;
        Fallen.Make(World, ragdallPrefab, bloodPrefab, Transform);
        Level.Fail();
        // What falls on her after the last bandit has gone leaves nobody to win.
        Level.tiemSvc.AddTimerTask(_ => Level.Lose(), LostAfter);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Nothing hurts whoever has won already, although the last things still fall.
        if (contact.Speed <= maxSpeed || isDie || isWon) return;
        Level.PlayAudio(Level.audioClips[1]);
        OnDie();
    }

    protected override void OnEnable() => TouchInput.BeginDragEvt += Pull;

    protected override void OnDisable() => TouchInput.BeginDragEvt -= Pull;

    protected override void OnStart()
    {
        SetAimAni(elevation);
        ShowWay(false);
        CallLater(World.Input.PressAgain, WaitingTime);
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        // Whoever was hidden did not see the finger go.
        if (!IsOpen || isDrag && !input.IsHeld && !input.WentUp)
        {
            if (isDrag) Drop();
            return;
        }

        if (input.WentDown && Clock.Time > WaitingTime && !IsOnButton()) Grab();
        if (!isDrag) return;
        var finger = GetMousetInWord();
        var way = finger - Transform.Position.AsVector2();
        SetAimAni(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        DragBullet(finger);
        if (!input.WentUp) return;
        // A tap is no shot.
        if (input.WasTaken || !isPulled && Clock.UnscaledTime - pressTime < Tap) Drop();
        else ReleaseBullet();
    }

    private Vector2 GetMousetInWord()
    {
        var ray = gamCamera.ScreenToRay(World.Input.Position);
        return (ray.Origin - ray.Direction * (ray.Origin.Z / ray.Direction.Z)).AsVector2();
    }

    private bool IsOnButton() => World.Pointers.IsOverInterface() && World.Pointers.First(World.Input.Position).Object is { IsDestroyed: false } hit
        && hit.Get<TouchInput>() == null;

    private void Pull(PointerEvent finger) => isPulled = true;

    /// <summary>A rocket is in the launcher, and nobody sees it yet.</summary>
    private void Grab()
    {
        isDrag = true;
        isPulled = false;
        pressTime = Clock.UnscaledTime;
        World.Layers.SetTouch(Layer.Shooter, Layer.Rocket, false);
        bullet = World.Instantiate(bulletPrefab, bulletTo.Position with { Z = 0 });
        bullet.Transform.SetParent(bulletRoot);
        bullet.Object.SetActive(true);
        bullet.Hold();
        height = bullet.Transform.Position.Y - ground.Position.Y;
        ShowWay(true);
    }

    private void ReleaseBullet()
    {
        isDrag = false;
        ShowWay(false);
        GameSigns.HideHint(World);
        var rocket = bullet!;
        bullet = null;
        Level.BulletNum--;
        rocket.Launch(releaseVelocity);
        Level.tiemSvc.AddTimerTask(_ =>
        {
            if (rocket != null) rocket.Show();
        }, HideTime);
        ani.Transform.Punch(new(IsRight ? -0.2f : 0.2f, 0, 0), 0.25f, 3);
        World.Effects.Play("muzzle", new(to, -2), 1.2f);
    }

    private void Drop()
    {
        isDrag = false;
        ShowWay(false);
        if (bullet != null) bullet.Object.Destroy();
        bullet = null;
    }

    private void DrawWay()
    {
        var v = releaseVelocity;
        var count = line1.Length;
        var root = v.Y * v.Y / (G * G) + 2 * height / G;
        // Straight up there is no arc to show.
        var isSeen = MathF.Abs(v.X) > 0.05f && root >= 0;
        var unit = isSeen ? (v.Y / G + MathF.Sqrt(root)) * v.X / (v.Y + count) : 0;
        for (var i = 0; i < count; i++)
        {
            line1[i].Object.SetActive(isSeen);
            var x = to.X + (i + 0.5f) * unit;
            if (isSeen) line1[i].Transform.Position = new(x, GetPathY(x), -2);
        }
    }

    private void ShowWay(bool isOn)
    {
        line2.Object.SetActive(isOn);
        if (isOn) return;
        foreach (var dot in line1) dot.Object.SetActive(false);
    }
}
