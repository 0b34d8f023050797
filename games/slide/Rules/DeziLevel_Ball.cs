using System.Collections;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>The ball: shot against the stroke of a finger, once for each heart.</summary>
public sealed class DeziLevel_Ball : QuibMono
{
    private const float LeastStroke = 0.02f;
    private const float StillSpeed = 0.7f;
    private const float Patience = 1;
    private const float BounceGap = 0.1f;

    /// <summary>The share of its speed with which it leaves a wall.</summary>
    private const float Liveliness = 0.85f;

    /// <summary>Cosine of the steepest way onto a wall that it follows.</summary>
    private const float LeastAlong = 0.6f;

    /// <summary>Longer in the air than this was a flight.</summary>
    private const float Flight = 0.3f;

    /// <summary>So far below the board it has left it for good.</summary>
    private const float Deep = 3;

    /// <summary>What it can stand on.</summary>
    private const int Grounds = 1 << 12 | 1 << 13 | 1 << 15 | 1 << 16;

    private const int Rays = 90;

    public LineRenderer? lineRenderer;
    public Body3D? rb;
    public Transform? picture;
    public TrailRenderer? trail;

    /// <summary>How it meets walls: lively at first, and not at all when it follows one or falls into the hole.</summary>
    public Surface? phyMat, phyMat2;

    /// <summary>False while the camera is on its way.</summary>
    [NotStored] public bool canAim = true;

    /// <summary>It may fly until it is back on the floor.</summary>
    [NotStored] public bool canUp;

    /// <summary>It is near the hole: nothing can be lost any more.</summary>
    [NotStored] public bool passed;

    private Vector2 downPos;
    private float bounceTimer;
    private bool isAiming;

    /// <summary>0 rolls, 1 is on its way into the hole, 2 follows a wall, 3 is on a ramp.</summary>
    public int state { get; private set; }

    /// <summary>How fast it runs along a wall.</summary>
    public float v { get; private set; }

    public bool fired { get; private set; }

    /// <summary>This try has cost its heart.</summary>
    public bool failed { get; private set; }

    public int lifeCount { get; private set; }

    /// <summary>In the whole level.</summary>
    public int lost { get; private set; }

    public bool grounded { get; private set; }

    /// <summary>The track is all around it.</summary>
    public bool isInside { get; private set; } = true;

    /// <summary>Seconds on the ground beside the track, without moving after the shot, and in the air.</summary>
    public float outTimer { get; private set; }

    /// <inheritdoc cref="outTimer"/>
    public float firedTimer { get; private set; }

    /// <inheritdoc cref="outTimer"/>
    public float flyTimer { get; private set; }

    /// <summary>From before the present step, in which it may have met walls.</summary>
    public Vector3 lastFrameVelocity { get; private set; }

    private ConfigMgr Config => Root.Any<ConfigMgr>()!;

    private DeziInputMgr Input => Root.Any<DeziInputMgr>()!;

    private DeziQuibLevel Level => Root.Any<DeziLevelMgr>()!.curLevel!;

    private UIMgr Signs => Root.Any<UIMgr>()!;

    /// <summary>The stroke so far, in shares of the screen, no longer than the hardest shot.</summary>
    private Vector2 Stroke => Clamp(Input.ped!.Position / screenSqrt - downPos);

    private float screenSqrt => MathF.Sqrt(World.Device.ScreenSize.X * World.Device.ScreenSize.Y);

    public static DeziLevel_Ball? Of(Collider part) => part.Body is var body && body != null ? body.Get<DeziLevel_Ball>() : null;

    public void SetState(int next)
    {
        state = next;
        var isRolling = next == 0;
        Get<SphereCollider>()!.Surface = isRolling ? phyMat : phyMat2;
        rb!.Frozen = next == 1 ? Axes.TurnX | Axes.TurnZ : Axes.None;
        rb.Drag = next == 1 ? Config.ballDrag2 : Config.ballDrag1;
        if (next != 3) v = next == 2 ? (rb.Velocity with { Y = 0 }).Length() : 0;
    }

    public void OnPointerDown()
    {
        if (fired || !canAim || !Root.running) return;
        downPos = Input.ped!.Position / screenSqrt;
        isAiming = true;
    }

    public void OnDrag(Vector2 way)
    {
        if (isAiming) ShowAim();
    }

    public void OnPointerUp()
    {
        if (!isAiming) return;
        var stroke = Stroke;
        HideAim();
        if (stroke.Length() <= LeastStroke || World.Input.WasTaken) return;
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_shoot", 2);
        Kit.GameSigns.HideHint(World);
        Fire(stroke);
    }

    /// <param name="input">It goes the other way.</param>
    public void Fire(Vector2 input)
    {
        fired = true;
        input = Clamp(input);
        rb!.AddForce(new Vector3(-input.X, 0, -input.Y) * Config.ballFireForce, Push.Impulse);
    }

    /// <summary>Leaves a wall as light leaves a mirror, only a little slower, also where physics did not see it so.</summary>
    /// <param name="normal">Into the wall.</param>
    public void Reflect(Vector3 normal)
    {
        if (state == 2) SetState(0);
        normal = Vector3.Normalize(normal with { Y = 0 });
        var due = Vector3.Dot(lastFrameVelocity, normal) * Liveliness;
        var has = -Vector3.Dot(rb!.Velocity, normal);
        if (due > has) rb.Velocity -= normal * (due - has);
    }

    /// <summary>Runs on along a wall as fast as before. False if it comes too steeply for that.</summary>
    public bool Follow(Vector3 normal)
    {
        var speed = lastFrameVelocity with { Y = 0 };
        normal = Vector3.Normalize(normal with { Y = 0 });
        var along = speed - normal * Vector3.Dot(speed, normal);
        if (along.Length() < speed.Length() * LeastAlong || along == default) return false;
        if (state != 2)
        {
            SetState(2);
            v = speed.Length();
        }

        rb!.Velocity = Vector3.Normalize(along) * v + new Vector3(0, rb.Velocity.Y, 0);
        return true;
    }

    /// <summary>A wall kicks it on.</summary>
    public void Bounce(Vector3 forceDir)
    {
        if (bounceTimer > 0 || forceDir.Length() < 0.1f) return;
        bounceTimer = BounceGap;
        if (state == 2) v += Config.ballBounceForce / rb!.Mass;
        else rb!.AddForce(Vector3.Normalize(forceDir) * Config.ballBounceForce, Push.Impulse);
    }

    /// <summary>A heart less, and back to the start; the last one loses the level.</summary>
    public void FailOnce()
    {
        if (passed || failed || !fired || lifeCount < 1) return;
        failed = true;
        if (!Root.Any<ProgressMgr>()!.isTesting)
        {
            lost++;
            lifeCount--;
        }

        Log.Info($"failed : {lifeCount}");
        SyncHeartUI();
        if (lifeCount > 0)
        {
            ResetBall();
            World.Input.PressAgain();
            return;
        }

        StopBall();
        Root.Any<ProgressMgr>()!.FireFailRun();
    }

    public void ResetBall()
    {
        HideAim();
        trail!.IsGrowing = false;
        trail.Clear();
        ForgetTimers();
        passed = false;
        failed = false;
        fired = false;
        canUp = false;
        isInside = true;
        flyTimer = 0;
        Transform.Position = Level.curPart!.Transform.Position + Level.curPart!.posStart;
        Transform.Rotation = Quaternion.Identity;
        SetState(0);
        rb!.Velocity = default;
        rb.Spin = default;
        picture!.KillTweens();
        picture!.LocalScale = Vector3.One;
        picture!.PunchScale(new(0.3f), 0.3f);
        StartRoutine(Wake());
    }

    public void ForgetTimers() => (outTimer, firedTimer) = (0, 0);

    public void ResetLife()
    {
        lifeCount = Config.heartSize;
        SyncHeartUI();
    }

    public void StopBall()
    {
        HideAim();
        canAim = false;
        rb!.Velocity = default;
        rb.Frozen = Axes.All;
    }

    /// <summary>Shows the hearts over the ball.</summary>
    public void OpenUI() => Signs.heartGroup!.Object.SetActive(true);

    public void CloseUI() => Signs.heartGroup!.Object.SetActive(false);

    public void SyncHeartUI()
    {
        for (var i = 0; i < Signs.hearts.Count; i++) Signs.hearts[i].Opacity = i < lifeCount ? 1 : 0.2f;
    }

    public void SyncColor(DeziColorMgr.DeziColorPair colors)
    {
        trail!.Look.StartColor = colors.ballColor.Fade(0.6f);
        trail.Look.EndColor = colors.ballColor.Fade(0);
        lineRenderer!.Look.Color = colors.lightColor;
    }

    protected override void OnStart()
    {
        Input.onPointerDown += OnPointerDown;
        Input.onPointerUp += OnPointerUp;
        Input.onDrag += OnDrag;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (World.Find<DeziInputMgr>(true) is not { } input) return;
        input.onPointerDown -= OnPointerDown;
        input.onPointerUp -= OnPointerUp;
        input.onDrag -= OnDrag;
    }

    protected override void OnFixedUpdate()
    {
        var body = rb!;
        var step = Clock.FixedStep;
        if (body.Velocity.Y > 0 && !canUp) body.Velocity = body.Velocity with { Y = 0 };
        body.AddForce(new(0, -Config.ballGravity, 0));
        FeelGround(step);
        bounceTimer -= step;
        if (state == 2 && fired)
        {
            v /= 1 + body.Drag * step;
            var speed = body.Velocity with { Y = 0 };
            if (speed.Length() > 0.01f) body.Velocity = Vector3.Normalize(speed) * v + new Vector3(0, body.Velocity.Y, 0);
        }

        lastFrameVelocity = body.Velocity;
        if (!fired || passed) return;
        isInside = !grounded || IsInside();
        outTimer = isInside ? 0 : outTimer + step;
        firedTimer = grounded && body.Velocity.Length() < StillSpeed ? firedTimer + step : 0;
        var isLost = Transform.Position.Y - Level.curPart!.Transform.Position.Y < -Deep;
        if (outTimer > Patience || firedTimer > Patience || isLost) FailOnce();
    }

    protected override void OnLateUpdate()
    {
        // A screen that is hidden does not hear the finger go.
        if (isAiming && Input.ped is null) HideAim();
        if (Root.Any<UIMgr>()?.heartGroup is { IsDestroyed: false } hearts) hearts.PutOver(Transform.Position, Root.mainCam, new(0, 58));
    }

    private IEnumerator Wake()
    {
        yield return 0.25f;
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.LightImpact);
        trail!.IsGrowing = true;
    }

    private void FeelGround(float step)
    {
        var was = grounded;
        grounded = World.Physics3D.Sweep(Probe.Ball(0.2f), Transform.Position + new Vector3(0, 0.3f, 0), -Vector3.UnitY, 0.45f, Grounds, false) is not null;
        if (!grounded)
        {
            flyTimer += step;
            return;
        }

        if (!was && canUp && (flyTimer > Flight || state != 3))
        {
            Log.Info("Land");
            canUp = false;
            SetState(0);
        }

        flyTimer = 0;
    }

    /// <summary>Whichever way it looks, there is a wall of the track.</summary>
    private bool IsInside()
    {
        const float Between = MathF.Tau / Rays;
        var start = World.Dice.Value * Between;
        for (var i = 0; i < Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(start + i * Between);
            if (World.Physics3D.Ray(Transform.Position, new(cos, 0, sin), 100, 1 << DeziLevelCSV.TrackLayer, false) is null) return false;
        }

        return true;
    }

    private Vector2 Clamp(Vector2 way) => way.Length() > Config.balMaxFire ? Vector2.Normalize(way) * Config.balMaxFire : way;

    private void ShowAim()
    {
        var stroke = Stroke;
        lineRenderer!.Points.Clear();
        if (stroke.Length() <= LeastStroke) return;
        var way = new Vector3(-stroke.X, 0, -stroke.Y);
        var start = Transform.Position + Vector3.Normalize(way) * 0.35f;
        lineRenderer.Points.AddRange([start, start + way * 14]);
        lineRenderer.Look.StartWidth = stroke.Length() + 0.2f;
    }

    private void HideAim()
    {
        isAiming = false;
        lineRenderer!.Points.Clear();
    }
}
