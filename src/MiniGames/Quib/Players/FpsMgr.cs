using System.Collections;

namespace Quib;

/// <summary>Counts the frames of each second of play.</summary>
public sealed class FpsMgr : QuibMonoSingleton<FpsMgr>
{
    private const int Longest = 601;
    private const int LeastForAverage = 31;
    private const int SecondsBetweenReports = 6;
    private const int LeastTarget = 30;

    /// <summary>Less than 30 leaves the frame rate as it is.</summary>
    public int tarFps;

    public bool showFps;

    /// <summary>Of the last second; 0 during the first.</summary>
    public int fps;

    /// <summary>Hears now and then how it goes; also games that say nothing on their bus.</summary>
    public Action<int>? onLastFps;

    /// <summary>Each second, the oldest first.</summary>
    [NotStored] public readonly Queue<int> fpsList = new();

    private Text? label;

    /// <summary>-1 in the first half minute.</summary>
    public int averageFpsSinceStart => fpsList.Count < LeastForAverage ? -1 : (int)fpsList.Average();

    /// <summary>Of the last few seconds; the default as long as there are not more than that.</summary>
    public int lastFps(int count, int defaultV = 40) => fpsList.Count <= count ? defaultV : (int)fpsList.Skip(fpsList.Count - count).Average();

    protected override void OnCreate()
    {
        if (tarFps >= LeastTarget) Clock.TargetFrameRate = tarFps;
        World.Device.Quitting += Save;
        StartRoutine(UpdateCounter(), rests: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        World.Device.Quitting -= Save;
    }

    protected override void OnUpdate()
    {
        if (label == null && showFps) label = MakeLabel();
        if (label == null) return;
        label.Object.SetActive(showFps);
        label.Content = $"FPS: {fps}";
    }

    private IEnumerator UpdateCounter()
    {
        for (var second = 1; ; second++)
        {
            var frame = Clock.Frame;
            var time = Clock.RealTime;
            yield return 1;
            // A sum of sixtieths may be a hair longer than a second.
            fps = (int)((Clock.Frame - frame) / (Clock.RealTime - time) + 0.001);
            if (fpsList.Count == Longest) fpsList.Dequeue();
            fpsList.Enqueue(fps);
            if (second % SecondsBetweenReports != 0 || lastFps(SecondsBetweenReports - 1, -1) is not (> 0 and var recent)) continue;
            onLastFps.Tell(recent);
            if (Root.Copy.ReportsFrameRate && Root.Bus is var bus && bus != null) bus.Tell(recent);
        }
    }

    private void Save()
    {
        if (averageFpsSinceStart < 0) return;
        World.Device.Preferences.Set("quibgame_Fps", averageFpsSinceStart);
        World.Device.Preferences.SaveSoon();
        fpsList.Clear();
    }

    private Text MakeLabel()
    {
        var canvas = Widgets.Canvas(World, "Frame rate", 1000);
        canvas.Transform.SetParent(Transform, keepPose: false);
        var made = new Widgets(World.Assets).Label(canvas.Transform, "", World.Device.ScreenSize.X * 0.045f, new Color(0.29f, 1, 0.32f));
        made.Rectangle.Pin(1, 1).Put(0, 0, World.Device.ScreenSize.X * 0.2f, World.Device.ScreenSize.Y * 0.05f);
        return made;
    }
}
