namespace BriskCrowdAges.Script;

/// <summary>Makes a text in the world readable on anything.</summary>
public sealed class TextOutline : Engine.Component
{
    public float pixelSize = 1;
    public Color outlineColor = Color.Black;

    /// <summary>Twice as wide on large screens.</summary>
    public bool resolutionDependant;

    public int doubleResolution = 1024;

    protected override void OnLateUpdate()
    {
        var text = Get<TextRenderer>()!;
        var screen = World.Device.ScreenSize;
        var isLarge = resolutionDependant && Math.Max(screen.X, screen.Y) > doubleResolution;
        text.Settings.OutlineWidth = pixelSize * (isLarge ? 2 : 1);
        text.Settings.OutlineColor = outlineColor.Fade(text.Color.A * text.Color.A);
    }
}
