using System.Collections;

namespace Zuz.UI;

/// <summary>Shows the lines of a film while it plays.</summary>
public class SubtitlePlayer : Component
{
    private const int Thousandths = 1000;

    public Text? text;

    // In thousandths of a second: what all times are moved by, and how long a line comes and goes.
    public int offset;
    public int fade = 100;

    public SubtitleData? subtitle;
    public FilmPlayer? player;

    private FilmPlayer? heard;
    private SubtitleData? shown;
    private Routine? work;

    public void Play(SubtitleData? subtitle)
    {
        StopRoutines();
        shown = subtitle;
        if (subtitle != null && text != null && player != null) work = StartRoutine(PlayWork(subtitle));
    }

    public void Stop()
    {
        StopRoutines();
        shown = null;
        if (text != null) text.Content = "";
    }

    public void Player_started(FilmPlayer source) => Play(subtitle);

    public void Player_errorReceived(FilmPlayer source, string message) => Log.Error(message, source);

    public IEnumerator PlayWork(SubtitleData subtitle)
    {
        if (subtitle.font != null)
        {
            text!.Font = subtitle.font;
            text.Size = subtitle.fontSize;
            text.Style = subtitle.fontStyle;
        }

        var index = 0;
        // A line may be there from the first picture on, and a film half over.
        const int never = int.MinValue;
        var time = never;
        while (index < subtitle.data.Count)
        {
            var now = (int)Math.Round(player!.Time * Thousandths);
            var line = subtitle.data[index];
            var start = offset + line.start;
            var end = offset + line.end;
            var isOver = false;
            if (time < start && start <= now && (time != never || now < end))
            {
                text!.Content = line.text;
            }
            else if (now >= end)
            {
                text!.Content = "";
                index++;
                isOver = true;
            }

            text!.Opacity = OpacityAt(time == never ? now : time, start, end);
            if (isOver) continue;
            time = now;
            yield return null;
        }

        shown = null;
    }

    protected override void OnCreate() => Listen();

    /// <summary>With its page it has lost its place.</summary>
    protected override void OnEnable()
    {
        if (shown != null && work is { IsDone: true }) Play(shown);
    }

    /// <summary>Scripts name the film when this lives already, and may have started it since.</summary>
    protected override void OnStart()
    {
        if (heard != null || player == null) return;
        Listen();
        if (player!.IsPlaying) Player_started(player);
    }

    protected override void OnDestroy()
    {
        if (heard == null) return;
        heard.Started -= Player_started;
        heard.Failed -= Player_errorReceived;
    }

    private void Listen()
    {
        heard = player;
        if (heard == null) return;
        heard.Started += Player_started;
        heard.Failed += Player_errorReceived;
    }

    private float OpacityAt(int time, int start, int end)
    {
        if (time < start || time > end) return 0;
        if (time <= start + fade) return fade > 0 ? (time - start) / (float)fade : 1;
        return time < end - fade || fade <= 0 ? 1 : (end - time) / (float)fade;
    }
}
