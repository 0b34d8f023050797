using Quib;

namespace DiviveZeri.Dezi;

/// <summary>The ball: shot against the stroke of a finger, once for each heart.</summary>
public sealed class DeziLevel_Ball : QuibMono
{
    private const float LeastStroke = 0.02f;
    private const float StillSpeed = 0.7f;
    private const float Patience = 1;
    private const float BounceGap = 0.1f;
    private const float Liveliness = 0.85f;

    /// <summary>Cosine of the steepest way onto a wall that it follows.</summary>
    private const float LeastAlong = 0.6f;

    private const float Floor = 0.3f;

    /// <summary>So far below the board it has left it for good.</summary>
    private const float Deep = 3;

    public LineRenderer? lineRenderer;
    public Body3D? rb;
    public Transform? picture;

    /// <summary>False while the camera is on its way.</summary>
    [NotStored] public bool canAim = true;

    /// <summary>It may fly until it is back on the floor.</summary>
    [NotStored] public bool canUp;

    private Vector2 downPos;
    private float firedTimer;
    private float bounceTimer;
    private bool isAiming;

    /// <summary>It rolls for the hole: nothing can be lost any more.</summary>
    [field: NotStored] public bool passed { get; set; }

    public bool fired { get; private set; }

    public int lifeCount { get; private set; }

    /// <summary>In the whole level.</summary>
    public int lost { get; private set; }

    /// <summary>From before the present step, in which it may have met walls.</summary>
    public Vector3 lastFrameVelocity { get; private set; }

    private ConfigMgr Config => Root.Any<ConfigMgr>()!;

    private DeziInputMgr Input => Root.Any<DeziInputMgr>()!;

    private DeziQuibLevel Level => Root.Any<DeziLevelMgr>()!.curLevel!;

    /// <summary>The stroke so far, in shares of the screen, no longer than the hardest shot.</summary>
    private Vector2 Stroke
    {
        get
        {
            var way = Input.ped!.Position / Scale - downPos;
            return way.Length() > Config.balMaxFire ? Vector2.Normalize(way) * Config.balMaxFire : way;
        }
    }

    private float Scale => MathF.Sqrt(World.Device.ScreenSize.X * World.Device.ScreenSize.Y);

    public void OnPointerDown()
    {
        if (fired || !canAim || !Root.running) return;
        downPos = Input.ped!.Position / Scale;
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
        if (stroke.Length() <= LeastStroke) return;
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("ball_shoot", 2);
        Kit.GameSigns.HideHint(World);
        Fire(stroke);
    }

    /// <param name="input">It goes the other way.</param>
    public void Fire(Vector2 input)
    {
        fired = true;
        rb!.AddForce(new Vector3(-input.X, 0, -input.Y) * Config.ballFireForce, Push.Impulse);
    }

    /// <summary>Leaves a wall as light leaves a mirror, only a little slower.</summary>
    public void Reflect(Vector3 normal)
    {
        normal = Vector3.Normalize(normal with { Y = 0 });
        var inwards = Vector3.Dot(lastFrameVelocity, normal);
        // The side from which the normal is seen does not matter.
        rb!.Velocity = lastFrameVelocity -= normal * (inwards * (1 + Liveliness));
    }

    /// <summary>Runs on along a wall as fast as before. False if it comes too steeply for that.</summary>
    public bool Follow(Vector3 normal)
    {
        var speed = lastFrameVelocity with { Y = 0 };
        normal = Vector3.Normalize(normal with { Y = 0 });
        var along = speed - normal * Vector3.Dot(speed, normal);
        if (along.Length() < speed.Length() * LeastAlong || along == default) return false;
        rb!.Velocity = lastFrameVelocity = Vector3.Normalize(along) * speed.Length();
        return true;
    }

    /// <summary>A wall kicks it on.</summary>
    public void Bounce(Vector3 forceDir)
    {
        if (bounceTimer > 0) return;
        bounceTimer = BounceGap;
        rb!.AddForce(forceDir * Config.ballBounceForce, Push.Impulse);
    }

    /// <summary>A heart less, and back to the start; the last one loses the level.</summary>
    public void FailOnce()
    {
        if (passed || !fired || lifeCount < 1) return;
        lost++;
        lifeCount--;
        Root.Any<UIMgr>()!.ShowHearts(lifeCount);
        if (lifeCount > 0)
        {
            ResetBall();
            return;
        }

        StopBall();
        Root.Any<ProgressMgr>()!.FireFailRun();
    }

    public void ResetBall()
    {
        HideAim();
        (passed, fired, canUp, firedTimer) = (false, false, false, 0);
        Transform.Position = Level.curPart.Transform.Position + Level.curPart.posStart;
        (rb!.Velocity, rb.Spin) = (default, default);
        picture!.KillTweens();
        picture!.LocalScale = Vector3.One;
        picture!.PunchScale(new(0.3f), 0.3f);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.LightImpact);
    }

    public void ResetLife()
    {
        lifeCount = Config.heartSize;
        Root.Any<UIMgr>()!.ShowHearts(lifeCount);
    }

    public void StopBall()
    {
        HideAim();
        canAim = false;
        rb!.Velocity = default;
        rb.Frozen = Axes.All;
    }

    protected override void OnStart()
    {
        rb!.Drag = Config.ballDrag1;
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
        var velocity = rb!.Velocity;
        var height = Transform.Position.Y - Level.curPart.Transform.Position.Y;
        if (height < Floor && velocity.Y <= 0) canUp = false;
        if (velocity.Y > 0 && !canUp) rb.Velocity = velocity with { Y = 0 };
        rb.AddForce(new(0, -Config.ballGravity, 0));
        bounceTimer -= Clock.FixedStep;
        lastFrameVelocity = rb.Velocity;
        if (!fired || passed) return;
        firedTimer = velocity.Length() < StillSpeed ? firedTimer + Clock.FixedStep : 0;
        if (firedTimer > Patience || height < -Deep) FailOnce();
    }

    protected override void OnLateUpdate()
    {
        if (Root.Any<UIMgr>()?.heartGroup is { IsDestroyed: false } hearts) hearts.PutOver(Transform.Position, Root.mainCam, new(0, 58));
    }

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
