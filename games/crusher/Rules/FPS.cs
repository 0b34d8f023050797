namespace ZevireVirevav;

/// <summary>Shows how many frames a second there are, and for how long the game has run.</summary>
public sealed class FPS : Component
{
    public Text? fpsText;
    public bool isShowFPS = true;

    /// <summary>Seconds from one number to the next.</summary>
    public float updateTimeT = 0.5f;

    private int framesCount;
    private float accumTime;
    private float leftTime;
    private float gameTime;

    protected override void OnUpdate()
    {
        if (fpsText == null || !isShowFPS) return;
        leftTime -= Clock.UnscaledDelta;
        accumTime += Clock.UnscaledDelta;
        gameTime += Clock.Delta;
        framesCount++;
        if (leftTime > 0) return;
        fpsText.Content = $"FPS: {framesCount / accumTime:f0}\r\nGameTime:{gameTime}";
        framesCount = 0;
        accumTime = 0;
        leftTime = updateTimeT;
    }
}
