using System.Collections;
using Zuz.Common;
using Zuz.UI;

namespace UI;

/// <summary>Types a text letter by letter at a certain time of a film, and lets it fade at another.</summary>
public class TypeWriter : FilmFollower
{
    public Text? text;

    /// <summary>Of the text in the player's language; 0 for the one that is there.</summary>
    public int langID;

    /// <summary>Seconds for the whole text.</summary>
    public float textSpeed;

    // Seconds into the film.
    public float playTime;
    public float fadeTime;
    public float fadeLength;

    private double lastTime;
    private double deltaTime;

    // A copy that is made meanwhile has only half of it on its text.
    [Stored] private string whole = "";
    [Stored] private string? typed;

    public void Play()
    {
        if (text == null) return;
        // What it has typed itself may be only half of it.
        if (langID != 0) whole = GameSchemeProxy.Lang.Get(langID) ?? "";
        else if (text.Content != typed) whole = text.Content;
        StartRoutine(PlayWork(whole), rests: true);
    }

    public void Fade() => StartRoutine(FadeWork(fadeLength), rests: true);

    public void SetTextAlpha(float alpha)
    {
        if (text != null) text.Opacity = alpha;
    }

    public override void Player_started(FilmPlayer source)
    {
        StopRoutines();
        lastTime = 0;
        deltaTime = 0;
        Play();
        Fade();
    }

    public IEnumerator PlayWork(string context)
    {
        var pause = context.Length == 0 ? 0 : textSpeed / context.Length;
        text!.Content = typed = "";
        while (player!.Time < playTime) yield return null;
        text.Enabled = true;
        SetTextAlpha(1);
        for (var length = 0; length < context.Length;)
        {
            for (var time = 0d; time < pause; time += deltaTime) yield return null;
            length = EndOfLetter(text, context, length);
            text.Content = typed = context[..length];
        }
    }

    /// <summary>Half an emoji is a box, and half a tag is read as text.</summary>
    internal static int EndOfLetter(Text text, string whole, int start)
    {
        if (char.IsSurrogatePair(whole, start)) return start + 2;
        return whole[start] == '<' && text.IsRich && whole.IndexOf('>', start) is > 0 and var end ? end + 1 : start + 1;
    }

    public IEnumerator FadeWork(float time)
    {
        while (player!.Time < fadeTime) yield return null;
        for (var passed = 0d; passed < time; passed += deltaTime)
        {
            SetTextAlpha(1 - (float)(passed / time));
            yield return null;
        }

        if (text != null) text.Enabled = false;
    }

    /// <summary>While the film rests, so does the text. What has begun before the film's end goes on at the same pace.</summary>
    protected override void OnUpdate()
    {
        if (player == null || (player.Film is { IsDestroyed: false } film && player.Time >= film.Seconds)) return;
        deltaTime = player.IsPlaying ? Math.Max(0, player.Time - lastTime) : 0;
        lastTime = player.Time;
    }
}
