using Kesh.MiniGameBase;

namespace ZodeRivizaze;

/// <summary>While the world holds its breath: a finger draws from the footballer to where the ball shall go, or turns the camera.</summary>
public sealed class ShootBallController : Component
{
    private const string FirstTime = "FIRST_TIME_SHOOT";
    private const float Above = 0.2f, GuidePause = 3, TurnOfSwipe = 60;

    /// <summary>How far ahead of the ball the camera looks: both it and the goal are in sight.</summary>
    private const float LookAhead = 4;

    /// <summary>A finger that is lifted so near to where it came down has only tapped, or thinks better of it.</summary>
    private const float LeastStroke = 0.3f;

    /// <summary>How far a shot may leave aside, and how much of a drawn bow it follows.</summary>
    private const float WidestBow = 0.364f, BowShare = 4;

    public DrawTrailLine drawTrailLine = null!;
    public ScanAnim scanAnim = null!;
    public FlightLine flight = null!;
    public Camera mainCamera = null!;

    /// <summary>A touch so near to the footballer begins a shot.</summary>
    public float raduis = 1;

    /// <summary>Seconds until a hint comes back.</summary>
    public float duration = GuidePause;

    public float rotateSpeed = 2;
    public float maxAngle = 60;

    private readonly List<Vector3> stroke = [];
    private Football fooball = null!;
    private Ray _ray;
    private Vector3 _targetPos, guideVector3, _footBallPos;
    private bool _isDrawing, _isSwiping, _isOpen, _isWaitting;
    private Action<Vector3>? finishAction;
    private float _angle, curValue;

    public static ShootBallController? instance => Only<ShootBallController>.Instance;

    /// <summary>A shot can be drawn now.</summary>
    public bool IsOpen => _isOpen;

    /// <summary>A hint may still be shown.</summary>
    public bool IsFirstTimeShoot
    {
        get => World.Device.Preferences.GetInt(FirstTime) == 0;
        set => World.Device.Preferences.Set(FirstTime, value ? 0 : 1);
    }

    /// <param name="shootAction">Hears the way from the ball to where the shot ends.</param>
    /// <param name="guidePlayer">Where a beginner is told to shoot; zero for nowhere.</param>
    public void OnOpenShootBall(Player player, Action<Vector3>? shootAction, Vector3 guidePlayer)
    {
        TimeSet.UpdateTimeState(false);
        fooball = GlobalObject.Instance!.Football;
        var d = player.Transform.Forward;
        var k = 4f;
        if (Angle(d, Vector3.UnitZ) > 90 && Angle(d, mainCamera.Transform.Forward) > 90)
        {
            d = -d;
            k = 6;
        }

        var follow = mainCamera.Get<CameraFollow>()!;
        follow.SetCameraPoint(PlaceBehind(fooball.Position, d, k), fooball.Position + d * LookAhead, () =>
        {
            IsFirstTimeShoot = UIManager.Instance!.IsShowLine;
            _angle = 0;
            _isOpen = true;
            World.Input.PressAgain();
            scanAnim.Show(player.Position, Rotation.Towards(-Vector3.UnitY, -player.Transform.Forward), UIManager.Instance.IsShowLine);
            // Also when there is none: that of the last shot leads nowhere from here.
            guideVector3 = guidePlayer;
            if (IsFirstTimeShoot && guidePlayer != Vector3.Zero) ShowGuide();
        });
        finishAction = way =>
        {
            follow.ChangeMode(CameraMode.Follow);
            IsFirstTimeShoot = false;
            shootAction.Tell(way);
            TimeSet.UpdateTimeState(true);
        };

        static float Angle(Vector3 from, Vector3 to) => MathF.Abs(Maths.SignedAngle(from.Flat(), to.Flat(), Vector3.UnitY));
    }

    /// <summary>From where a shot is aimed.</summary>
    public static Vector3 PlaceBehind(Vector3 ball, Vector3 direction, float k = 4) => ball + Vector3.UnitY * k - direction * (k * 1.414f);

    public void OnAIShootBall(Vector3 dir)
    {
        fooball = GlobalObject.Instance!.Football;
        fooball.ShootBall(dir * 10);
    }

    public void HideScanAim()
    {
        _isDrawing = false;
        _isSwiping = false;
        drawTrailLine.Hide();
        flight.Hide();
        scanAnim.Hide();
    }

    public void SetWaiting(bool isWait) => _isWaitting = isWait;

    protected override void OnCreate() => Only<ShootBallController>.Instance = this;

    protected override void OnUpdate()
    {
        if (!_isWaitting && _isOpen) UpdateOperateDraw();
    }

    private void UpdateOperateDraw()
    {
        if (fooball.owner == null) return;
        var holder = fooball.owner;
        var input = World.Input;
        _ray = mainCamera.ScreenToRay(input.Position);
        _targetPos = holder.Position + Vector3.UnitY * Above;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position)) Begin(input.Position);
        if (_isSwiping)
        {
            SwipeScreen();
            if (!input.IsHeld) _isSwiping = false;
        }

        if (_isDrawing) Draw(holder, !input.IsHeld);
        if (IsFirstTimeShoot && !_isDrawing) Guide();
    }

    private void Begin(Vector2 finger)
    {
        MiniVibration.PlayPreset(MiniVibration.PresetType.Selection);
        curValue = finger.X / World.Device.ScreenSize.X;
        var point = PlaneAim();
        if (Vector3.Distance(point, _targetPos) < raduis)
        {
            MusicPlay.Play(MusicType.Click);
            _isDrawing = true;
            stroke.Clear();
            drawTrailLine.Show(point, Rotation.Towards(-Vector3.UnitY, Vector3.UnitZ));
            return;
        }

        _isSwiping = true;
        UIManager.Instance!.HideGuideUi();
    }

    private void Draw(Player holder, bool isUp)
    {
        if (IsFirstTimeShoot) UIManager.Instance!.HideGuideUi();
        var point = PlaneAim();
        // Above the horizon there is no ground to point at.
        if (Vector3.Dot(point - _ray.Origin, _ray.Direction) <= 0 || !float.IsFinite(point.LengthSquared())) point = stroke.Count > 0 ? stroke[^1] : _targetPos;
        if (stroke.Count == 0 || Vector3.Distance(stroke[^1], point) > 0.1f) stroke.Add(point);
        drawTrailLine.UpdateDrawPos(point);
        var way = point - fooball.Position;
        fooball.Bow = FindBow(point);
        flight.Show(fooball.Position, point, fooball.Bow, holder.IsDirInArea(way));
        if (!isUp) return;
        _isDrawing = false;
        drawTrailLine.Hide();
        flight.Hide();
        if (World.Input.WasTaken || Vector3.Distance(stroke[0], point) < LeastStroke) return;
        _isOpen = false;
        if (holder.IsDirInArea(way))
        {
            MiniVibration.PlayPreset(MiniVibration.PresetType.Selection);
            scanAnim.Hide();
            GameSigns.HideHint(World);
            finishAction!(way);
            return;
        }

        scanAnim.LightWrong(() => _isOpen = true);
    }

    /// <summary>A drawn bow becomes one in the air.</summary>
    private float FindBow(Vector3 end)
    {
        var way = (end - fooball.Position).Flat();
        var length = way.Length();
        if (length < 1) return 0;
        var right = Vector3.Cross(Vector3.UnitY, way / length);
        var most = 0f;
        foreach (var point in stroke)
        {
            var from = (point - fooball.Position).Flat();
            // Where the stroke begins beside the ball it says nothing yet.
            if (Vector3.Dot(from, way) < 0.15f * length * length) continue;
            var aside = Vector3.Dot(from, right);
            if (MathF.Abs(aside) > MathF.Abs(most)) most = aside;
        }

        var bow = BowShare * most / length;
        // No hand draws quite straight.
        return MathF.Abs(bow) < 0.08f ? 0 : Math.Clamp(bow, -WidestBow, WidestBow);
    }

    private void SwipeScreen()
    {
        var a = World.Input.Position.X / World.Device.ScreenSize.X;
        _footBallPos = fooball.Position;
        if (a == curValue) return;
        var step = Math.Clamp(_angle + (a - curValue) * rotateSpeed * TurnOfSwipe, -maxAngle, maxAngle) - _angle;
        _angle += step;
        mainCamera.Transform.RotateAround(_footBallPos, Vector3.UnitY, step);
        curValue = a;
    }

    private void Guide()
    {
        if (guideVector3 == Vector3.Zero) return;
        if (UIManager.Instance!.guideUiPanel.IsActive)
        {
            ShowGuide();
            return;
        }

        duration -= Clock.Delta;
        if (duration > 0) return;
        duration = GuidePause;
        ShowGuide();
    }

    private void ShowGuide() => UIManager.Instance!.ShowGuideUi(fooball.Position, guideVector3);

    /// <summary>Below the finger, as high as the aim.</summary>
    private Vector3 PlaneAim() =>
        UtilTools.CalculateLineIntersectPanelPoint(_ray.Origin, _ray.Origin + _ray.Direction * 0.4f, Vector3.UnitY, _targetPos, false);
}

/// <summary>What stays on the grass where the finger was.</summary>
public sealed class DrawTrailLine : Component
{
    public float duration = 2;
    public float width = 0.2f;

    private TrailRenderer? _trailRenderer;

    private TrailRenderer Trail
    {
        get
        {
            if (_trailRenderer != null) return _trailRenderer;
            _trailRenderer = Get<TrailRenderer>();
            if (_trailRenderer == null) Init();
            return _trailRenderer!;
        }
    }

    public void Init()
    {
        var trail = _trailRenderer = Object.GetOrAdd<TrailRenderer>();
        trail.Seconds = duration;
        trail.Look.Width = width;
        trail.IsFlat = true;
        trail.Look.IsRound = true;
        trail.Step = 0.2f;
    }

    public void Show(Vector3 pos, Quaternion rotate)
    {
        Transform.Position = pos;
        Trail.Clear();
        Trail.Enabled = true;
        Transform.Rotation = rotate;
    }

    public void UpdateDrawPos(Vector3 pos) => Transform.Position = pos;

    public void Hide()
    {
        Trail.Clear();
        Trail.Enabled = false;
    }
}

/// <summary>Shows how the ball will fly: a line that leaves the grass, and its shadow. Red where it cannot go.</summary>
public sealed class FlightLine : Component
{
    private static readonly Color Refused = Color.Rgb(0xE8473F);

    public LineRenderer Core = null!;
    public LineRenderer Shine = null!;
    public LineRenderer Shadow = null!;

    public void Show(Vector3 from, Vector3 to, float bow, bool isRight)
    {
        Object.SetActive(true);
        Football.Foresee(from, to, bow, -World.Physics3D.Gravity.Y, Core.Points);
        Core.Look.Color = isRight ? Color.White : Refused;
        Shine.Points.Clear();
        Shadow.Points.Clear();
        foreach (var point in Core.Points)
        {
            Shine.Points.Add(point);
            Shadow.Points.Add(point with { Y = 0.03f });
        }
    }

    public void Hide() => Object.SetActive(false);
}

/// <summary>Where lines meet planes, and bows between two places.</summary>
public static class UtilTools
{
    /// <param name="isLimit">Not beyond the two points that the line goes through.</param>
    public static Vector3 CalculateLineIntersectPanelPoint(Vector3 startPos, Vector3 endPos, Vector3 planeNormal, Vector3 pointOnPlane, bool isLimit)
    {
        var d = startPos - endPos;
        var t = Vector3.Dot(pointOnPlane - endPos, planeNormal) / Vector3.Dot(d, planeNormal);
        return endPos + d * (isLimit ? Math.Clamp(t, 0, 1) : t);
    }

    /// <inheritdoc cref="CalculateLineIntersectPanelPoint(Vector3, Vector3, Vector3, Vector3, bool)"/>
    public static Vector2 CalculateLineIntersectPanelPoint(Vector2 startPos, Vector2 endPos, Vector2 planeNormal, Vector2 pointOnPlane, bool isLimit) =>
        CalculateLineIntersectPanelPoint(new Vector3(startPos, 0), new(endPos, 0), new(planeNormal, 0), new(pointOnPlane, 0), isLimit).AsVector2();

    public static Vector3 GetBezierPoint(float t, Vector3 start, Vector3 center, Vector3 end) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * center + t * t * end;

    public static Vector3[] GetBezierPath(Vector3 startPoint, Vector3 endPoint, float height, int resolution) =>
        GetBezierPath(startPoint, endPoint, Vector3.UnitY * height, resolution);

    /// <returns>Without the start.</returns>
    public static Vector3[] GetBezierPath(Vector3 startPoint, Vector3 endPoint, Vector3 offsetHeight, int resolution)
    {
        var path = new Vector3[resolution];
        var center = (startPoint + endPoint) / 2 + offsetHeight;
        for (var i = 0; i < resolution; i++) path[i] = GetBezierPoint((i + 1) / (float)resolution, startPoint, center, endPoint);
        return path;
    }
}
