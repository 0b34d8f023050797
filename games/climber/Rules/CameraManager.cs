namespace VoduduvIdevar;

/// <summary>Goes with the head, and glides from view to view.</summary>
public sealed class CameraManager : TrailingCamera
{
    /// <summary>From the head: before play, in play, and nearer while it flies.</summary>
    public Vector3 startCamera, gameCamera, flyCamera;

    private Tween? change;

    public void SwitchTo(Vector3 view, float seconds)
    {
        change?.Kill();
        change = this.Animate(() => Offset, value => Offset = value, view, seconds).Ease(Ease.SineInOut);
    }

    protected override void OnCreate() => Offset = startCamera;
}
