namespace Kit;

/// <summary>A button whose face sinks when it is pressed, and springs back.</summary>
public sealed class SlabButton : Button
{
    private const float PressTime = 0.06f;
    private const float ReleaseTime = 0.18f;

    private static readonly Color PaleOutline = Color.Rgb(0x8B7EA8);

    /// <summary>What lies on the face and moves with it.</summary>
    public CanvasGroup? Face;

    public Text? Label;

    /// <summary>Round the letters while it can be used.</summary>
    public Color Outline;

    public float Depth = 4;

    // While it is held, and until it is back: its size at rest. A copy that is made meanwhile is under no finger.
    [Stored] private Vector3 size;
    [Stored] private ControlState before;
    private Vector3 shown;
    private float push;
    private Tween? spring;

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

    private void Push(bool isDown)
    {
        spring?.Kill();
        spring = this.Animate(() => push, Squeeze, isDown ? 1 : 0, isDown ? PressTime : ReleaseTime).RealTime();
        if (!isDown) spring.Ease(Ease.BackOut).OnDone(() => size = default);
    }

    private void Squeeze(float share)
    {
        // Others scale it as well: it may be pressed while it still grows.
        if (size == default || Transform.LocalScale != shown) size = Transform.LocalScale;
        push = share;
        Transform.LocalScale = shown = size * (1 - 0.04f * share);
    }
}
