namespace Kit;

/// <summary>A button whose face sinks when it is pressed, and springs back.</summary>
public sealed class SlabButton : Button
{
    private const float PressTime = 0.06f;

    private static readonly Color PaleOutline = Color.Rgb(0x8B7EA8);

    /// <summary>What lies on the face and moves with it.</summary>
    public CanvasGroup? Face;

    public Text? Label;

    /// <summary>Round the letters while it can be used.</summary>
    public Color Outline;

    public float Depth = 4;

    // While it is held: its size at rest. A copy that is made meanwhile is under no finger.
    [Stored] private Vector3 size;
    [Stored] private ControlState before;
    private Vector3 shown;
    private Tween? squeeze;

    protected override void OnCreate()
    {
        if (size != default) Transform.LocalScale = size;
        size = default;
    }

    protected override void Show(ControlState state, bool isInstant)
    {
        base.Show(state, isInstant);
        var isDown = state == ControlState.Pressed;
        var hasMoved = isDown != (before == ControlState.Pressed);
        before = state;
        if (hasMoved) Push(isDown);
        if (Face != null)
        {
            if (hasMoved) ((Rectangle)Face.Transform).AnchoredPosition += new Vector2(0, isDown ? -Depth : Depth);
            Face.Opacity = state == ControlState.Disabled ? 0.8f : 1;
        }

        if (Label != null) Label.OutlineColor = state == ControlState.Disabled ? PaleOutline : Outline;
    }

    /// <summary>Back at once: what a click sets off, such as a hop, begins at its full size.</summary>
    private void Push(bool isDown)
    {
        if (isDown)
        {
            size = shown = Transform.LocalScale;
            squeeze = this.Animate(() => 1, Squeeze, 0.96f, PressTime).RealTime();
            return;
        }

        squeeze?.Kill();
        Squeeze(1);
        size = default;
    }

    /// <summary>Not while others scale it: it may be pressed while it still grows.</summary>
    private void Squeeze(float share)
    {
        if (Transform.LocalScale == shown) Transform.LocalScale = shown = size * share;
    }
}
