using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Holds the joints that are left. It hangs below the camera and rises with it.</summary>
public sealed class JaroNodeRopePointBox : QuibMono
{
    private const int Row = 8;
    private const float Gap = 0.62f;
    private static readonly Color Alarm = new(1, 0.45f, 0.4f);

    /// <summary>From the lower edge of the picture.</summary>
    private const float Above = 0.35f;

    private Tween? blinking;

    public SpriteRenderer? sp;

    public bool isWarning { get; private set; }

    /// <summary>What lies in it. It stands beside the box, for bodies do not move with what is above them.</summary>
    public List<SceneObject> Content { get; } = [];

    /// <summary>Where one more joint is dropped in.</summary>
    public Vector3 NextPlace => Transform.ToWorld(new((Content.Count % Row - (Row - 1) / 2f) * Gap, 0.3f + Content.Count / Row * Gap, 0));

    public void Warning()
    {
        if (isWarning) return;
        isWarning = true;
        blinking = sp!.ColorTo(Alarm, 0.5f).PingPong();
    }

    public void StopeWarning()
    {
        isWarning = false;
        blinking?.Kill();
        sp!.Color = Color.White;
    }

    /// <summary>One sees what is behind it while the finger is down.</summary>
    public void SetFade() => Fade(0.3f);

    public void ResetFade() => Fade(1);

    /// <summary>Nobody needs it any more.</summary>
    public void Leave()
    {
        foreach (var joint in Content) joint.SetActive(false);
        Object.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        var eye = Root.mainCam!;
        var way = new Vector3(0, eye.Transform.Position.Y - eye.HalfHeight + Above - Transform.Position.Y, 0);
        if (way == default) return;
        Transform.Position += way;
        // Nothing shall be left behind or shaken out.
        foreach (var joint in Content) joint.Transform.Position += way;
    }

    private void Fade(float opacity)
    {
        if (!isWarning) sp!.OpacityTo(opacity, 0.2f);
    }
}
