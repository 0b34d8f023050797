using Quib;

namespace DiviveZeri.ZoraZav;

public sealed class CameraMgr : QuibCameras
{
    private const float ShareForRopes = 0.8f;

    /// <summary>On the rig that carries the camera.</summary>
    public CameraFollower? follower;

    [field: NotStored] public Vector3 initPos { get; private set; }
    [field: NotStored] public Vector3 targetPos { get; private set; }

    /// <summary>Half of the height that the world camera saw at first.</summary>
    [field: NotStored] public float DefalutOtherSize { get; private set; }

    /// <summary>Without anybody to follow the camera stays where it is.</summary>
    public void SetPlayerFollow(SceneObject? player)
    {
        if (follower == null) return;
        follower.SetTarget(player);
        follower.isRunning = true;
    }

    /// <summary>Shows the same width on every screen.</summary>
    public void SetRatio()
    {
        var size = DefalutOtherSize / (Ratio * ShareForRopes);
        mainCam!.HalfHeight = size;
        if (uiCam != null) uiCam.HalfHeight = size;
    }

    public void ZoomWith2D(float orthographicSize, float duration, Action? callback = null)
    {
        if (follower != null) follower.ZoomTo2DWithCallBack(orthographicSize, duration, callback);
        if (uiCam != null) uiCam.HalfHeight = orthographicSize;
    }

    public void ZoomWith3D(float fieldViewSize, float duration)
    {
        if (follower != null) follower.ZoomToWith3D(fieldViewSize, duration);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        initPos = targetPos = mainCam!.Transform.Position;
        DefalutOtherSize = mainCam.HalfHeight;
        if (uiCam != null) uiCam.HalfHeight = DefalutOtherSize;
    }
}

/// <summary>Moves the rig of the camera after somebody, each game in its own way, or holds it at a place for a while.</summary>
[Order(500)]
public sealed class CameraFollower : QuibMono
{
    private const float HighestView = 1;
    private const float Close = 0.1f;
    private const float Hurry = 6;

    public float lerpFactor = 1;
    public float Radius = 50;
    public float ZoomDuration = 1;
    public float clampSize = 50;
    public Vector3 follow_offSet;
    public Vector2 clamp_Y;
    public bool needClamp = true;

    [NotStored] public SceneObject? player;
    [NotStored] public bool isRunning;

    private Vector2 _defaultPosition;
    private float defaultLerpFactor = 1;
    private float tempLerp;
    private bool useFixFollow;
    private Tween? zoom;

    /// <summary>It looks at a place instead of the player.</summary>
    [field: NotStored] public bool isHasPos { get; private set; }

    [field: NotStored] public Vector3 targetPos { get; private set; }

    public float Zoom2D
    {
        get => Eye.HalfHeight;
        set => Eye.HalfHeight = value;
    }

    public float Zoom3D
    {
        get => Eye.FieldOfView;
        set => Eye.FieldOfView = value;
    }

    private Camera Eye => Root.mainCam!;

    /// <param name="clampSize">How far it may go from the middle of the world.</param>
    /// <param name="clamp_Y">How low and how high.</param>
    public void Init(float clampSize, Vector3 offset, float duration, float lerpFactor, Vector2 clamp_Y)
    {
        this.clampSize = clampSize;
        follow_offSet = offset;
        ZoomDuration = duration;
        this.clamp_Y = clamp_Y;
        this.lerpFactor = defaultLerpFactor = lerpFactor;
    }

    public void ResetToDefaultPosition() => Transform.Position = new(_defaultPosition, 0);

    public void SetTarget(SceneObject? target)
    {
        Enabled = target != null;
        if (target == null) return;
        ResetToDefaultPosition();
        player = target;
        var game = Root.Any<FishLevelMgr>()!.GameType;
        useFixFollow = game == ZoraZavGameType.Bubble;
        needClamp = game != ZoraZavGameType.PullRope;
    }

    /// <summary>Shows a place until <see cref="ResumeFollow"/>.</summary>
    public void SetPos(Vector3 pos, float temp)
    {
        if (!isHasPos)
        {
            targetPos = pos;
            tempLerp = temp;
            isHasPos = true;
        }
    }

    public void ResumeFollow() => isHasPos = false;

    public void ZoomTo2D(float zoom, float duration) => ZoomTo2DWithCallBack(zoom, duration, null);

    public void ZoomTo2DWithCallBack(float size, float duration, Action? callback)
    {
        if (zoom != null) zoom.Kill();
        if (duration < 1e-5f) Zoom2D = size;
        zoom = Eye.HalfHeightTo(size, ZoomDuration * duration);
        if (callback is not null) zoom.OnDone(callback);
    }

    public void ZoomToWith3D(float size, float duration)
    {
        if (zoom != null) zoom.Kill();
        if (duration < 1e-5f) Zoom3D = size;
        zoom = Eye.FieldOfViewTo(size, ZoomDuration * duration);
    }

    protected override void OnCreate() => _defaultPosition = new(Transform.Position.X, Transform.Position.Y);

    protected override void OnLateUpdate()
    {
        if (isHasPos) Hold(tempLerp);
        else if (isRunning && player != null) Follow(player.Transform.Position);
    }

    private void Follow(Vector3 place)
    {
        if (needClamp)
        {
            Transform.Position = Near(Clamped(place, useFixFollow ? clamp_Y : new(0, HighestView)), lerpFactor);
            return;
        }

        // The longer it lags behind, the faster it gets.
        var isThere = Vector3.Distance(place, Near(Goal(place), lerpFactor)) < Close;
        lerpFactor = isThere ? defaultLerpFactor : lerpFactor + Hurry * Clock.Delta;
        Transform.Position = Near(Goal(place), lerpFactor);
    }

    /// <summary>It never goes back for that.</summary>
    private void Hold(float rate)
    {
        var place = Clamped(targetPos, new(0, HighestView));
        Transform.Position = Near(place with { X = MathF.Max(place.X, Transform.Position.X) }, rate);
    }

    private Vector3 Clamped(Vector3 followed, Vector2 height)
    {
        // By a fixed time: that of the frame counts already, and twice it would show the player elsewhere on a slow machine.
        var place = Maths.Blend(Transform.Position, Goal(followed), lerpFactor * Clock.FixedStep);
        var clamped = place.Length() > clampSize ? Vector3.Normalize(place) * clampSize : place;
        return clamped with { Y = Math.Clamp(place.Y, height.X, height.Y) };
    }

    private Vector3 Goal(Vector3 followed) => new Vector3(followed.X, followed.Y, Transform.Position.Z) + follow_offSet;

    private Vector3 Near(Vector3 goal, float rate) => Maths.Blend(Transform.Position, goal, Clock.Share(rate));
}
