namespace Quib;

/// <summary>The cameras of a game, made to fit the screen. Derive it for a game, as <c>CameraMgr</c>.</summary>
public abstract class QuibCameras : QuibMonoSingleton
{
    /// <summary>Width by height of the screens that levels are made for.</summary>
    private const float UsualAspect = 0.5625f;

    public Camera? mainCam;
    public Camera? uiCam;

    /// <summary>Followed as long as there is one.</summary>
    public Transform? target;

    public Vector3 offset;

    private Tween? zoom;
    private Tween? uiZoom;

    /// <summary>1 on the usual screen, less on a narrower one.</summary>
    protected float Ratio => World.Device.ScreenSize.X / World.Device.ScreenSize.Y / UsualAspect;

    /// <summary>What share of the way to its target the camera goes each second, at first.</summary>
    protected virtual float Haste => 5;

    public void SetTarget(Transform? followed) => target = followed;

    /// <summary>Shakes the picture and brings it back to where it was.</summary>
    public void Shake(float shakeDuration, float shakeAmount, float decreaseFactor = 1)
    {
        if (mainCam != null) mainCam.Transform.Shake(new(shakeAmount, shakeAmount, 0), shakeDuration / decreaseFactor, fades: false);
    }

    protected override void OnCreate() => (Root.mainCam, Root.uiCam) = (mainCam, uiCam);

    protected override void OnLateUpdate()
    {
        if (target == null || mainCam == null) return;
        var place = mainCam.Transform;
        place.Position = Vector3.Lerp(place.Position, target.Position + offset, Clock.Share(Haste));
    }

    /// <summary>Glides from one view to another: half the height for flat cameras, degrees for others. It replaces the glide before.</summary>
    /// <param name="from">None goes on from the present view.</param>
    protected void Zoom(float? from, float to, float seconds)
    {
        zoom?.Kill();
        uiZoom?.Kill();
        zoom = Glide(mainCam);
        uiZoom = Glide(uiCam);

        Tween? Glide(Camera? camera)
        {
            if (camera == null) return null;
            if (from is { } first) (camera.HalfHeight, camera.FieldOfView) = camera.IsFlat ? (first, camera.FieldOfView) : (camera.HalfHeight, first);
            return camera.IsFlat ? camera.HalfHeightTo(to, seconds) : camera.FieldOfViewTo(to, seconds);
        }
    }
}
