using System.Collections;

namespace Zuz.UI;

/// <summary>Shows the lines of a film while it plays.</summary>
public class SubtitlePlayer : FilmFollower
{
    private const int Thousandths = 1000;

    public Text? text;

    // In thousandths of a second: what all times are moved by, and how long a line comes and goes.
    public int offset;
    public int fade = 100;

    public SubtitleData? subtitle;

    public void Play(SubtitleData? subtitle)
    {
        StopRoutines();
        if (subtitle != null && text != null && player != null) StartRoutine(PlayWork(subtitle), rests: true);
    }

    public void Stop()
    {
        StopRoutines();
        if (text != null) text.Content = "";
    }

    public override void Player_started(FilmPlayer source) => Play(subtitle);

    public override void Player_errorReceived(FilmPlayer source, string message) => Log.Error(message, source);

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
    }

    private float OpacityAt(int time, int start, int end)
    {
        if (time < start || time > end) return 0;
        if (time <= start + fade) return fade > 0 ? (time - start) / (float)fade : 1;
        return time < end - fade || fade <= 0 ? 1 : (end - time) / (float)fade;
    }
}
