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
    private Tween? spring;

    protected override void OnCreate()
    {
        if (size != default) Transform.LocalScale = size;
        size = default;
    }

    protected override void Show(ControlState state, bool isInstant)
    {
        base.Show(state, isInstant);
        if (Face != null)
        {
            var face = (Rectangle)Face.Transform;
            if (state == ControlState.Pressed != (before == ControlState.Pressed))
                face.AnchoredPosition += new Vector2(0, state == ControlState.Pressed ? -Depth : Depth);
            Face.Opacity = state == ControlState.Disabled ? 0.8f : 1;
        }

        if (Label != null) Label.OutlineColor = state == ControlState.Disabled ? PaleOutline : Outline;

        if (state == ControlState.Pressed && before != ControlState.Pressed)
        {
            spring?.Kill();
            if (size == default) size = Transform.LocalScale;
            spring = Transform.ScaleTo(size * 0.96f, PressTime).RealTime();
        }
        else if (before == ControlState.Pressed && state != ControlState.Pressed && size != default)
        {
            spring?.Kill();
            spring = Transform.ScaleTo(size, ReleaseTime).Ease(Ease.BackOut).RealTime().OnDone(() => size = default);
        }

        before = state;
    }
}
