namespace VoduduvIdevar;

/// <summary>Goes with the head, and glides from view to view.</summary>
public sealed class CameraManager : TrailingCamera
{
    /// <summary>From the head: before play, in play, and nearer while it flies.</summary>
    public Vector3 startCamera, gameCamera, flyCamera;

    /// <summary>The lens, and the screen that it is for. Narrower ones see as much from side to side.</summary>
    public float designFieldOfView = 60, designScreenWidth = 1080, designScreenHeight = 1920;

    private Tween? change;

    public void SwitchTo(Vector3 view, float seconds)
    {
        change?.Kill();
        change = this.Animate(() => Offset, value => Offset = value, view, seconds).Ease(Ease.SineInOut);
    }

    protected override void OnCreate()
    {
        Offset = startCamera;
        var screen = World.Device.ScreenSize;
        var wanted = designScreenWidth / designScreenHeight;
        Get<Camera>()!.FieldOfView = designFieldOfView * MathF.Max(1, wanted / (screen.X / screen.Y));
    }
}
