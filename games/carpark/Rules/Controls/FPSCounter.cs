namespace Curbline.Gourdle;

/// <summary>Shows the frame rate in the upper right corner, for whoever works on the game.</summary>
public sealed class FPSCounter : Component
{
    private const float Margin = 10, LetterSize = 18, DigitWidth = 0.6f;

    private float fps;

    protected override void OnUpdate()
    {
        if (Clock.UnscaledDelta <= 0) return;
        fps = 1 / Clock.UnscaledDelta;
        var text = $"{fps:00}";
        FrameLabels.Show(World, text, World.Device.ScreenSize.X - Margin - text.Length * DigitWidth * LetterSize, 0, LetterSize, Color.White);
    }
}
