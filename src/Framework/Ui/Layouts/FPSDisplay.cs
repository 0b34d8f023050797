/*
 * Sums the rates of single frames until an interval of game time has run out, then takes their
 * mean, lets two slower figures follow it and writes the mean or the median to the text on the
 * same object, if there is one.
 */
using System.Globalization;

/// <summary>Writes how many frames a second there are.</summary>
public class FPSDisplay : Component
{
    /// <summary>Seconds that are measured together.</summary>
    public float updateInterval = 0.5f;
    public bool showMedian;

    /// <summary>How fast the median moves, as a share of the average.</summary>
    public float medianLearnrate = 0.05f;

    private float accum;
    private int frames;
    private float timeleft;
    private float currentFPS;
    private float median;
    private float average;
    private Text? uiText;

    public float CurrentFPS => currentFPS;

    public float FPSMedian => median;

    public float FPSAverage => average;

    public void ResetMedianAndAverage() => (median, average) = (0, 0);

    protected override void OnStart() => (uiText, timeleft) = (Object.Get<Text>(), updateInterval);

    protected override void OnUpdate()
    {
        var time = Clock.Delta;
        // While game time stands still nothing is counted, and the division below never meets
        // zero.
        if (time <= 0) return;
        timeleft -= time;
        // Delta shrinks with the time scale, so this gives real frames: 0.5 / 0.01 is 50.
        accum += Clock.Scale / time;
        frames++;
        if (timeleft > 0) return;

        currentFPS = accum / frames;
        average += (currentFPS - average) * 0.1f;
        // Needs the average just updated, which limits the step: from zero, a rate of 60 makes the
        // average 6 and the median 0.3.
        median += Math.Clamp(currentFPS - median, -average * medianLearnrate, average * medianLearnrate);
        var shown = showMedian ? median : currentFPS;
        if (uiText != null) uiText.Content = string.Create(CultureInfo.InvariantCulture, $"{shown:F2} FPS ({1000 / shown:F1} ms)");
        accum = 0;
        frames = 0;
        timeleft = updateInterval;
    }
}
