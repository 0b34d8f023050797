/*
 * Tells a narrator's lines shot by shot, letting each fade in, flow along curves or be typed out.
 * Play starts PlayWork, which runs PlayShot for each shot and ShowTextOneByOne for each line, and
 * then waits a last time. A tap only sets the inherited signaled flag, which is read where a line
 * waits for it. The field timeElapsed is shared by all the waits, so only one may run at a time.
 */
using System.Collections;
using UI;

namespace Zuz.Battle;

/// <summary>A narrator's lines, which fade in, flow past or are typed.</summary>
public class BattleCutsceneNarration : TappedCutscene
{
    /// <summary>
    /// Styles are tested in this order: FadeIn wins over Flow, and Type counts only without both.
    /// With none of them, the line is simply there.
    /// </summary>
    [Flags]
    public enum AnimationStyle
    {
        FadeIn = 1,
        Flow = 2,
        Type = 4,
    }

    [Stored]
    public class Script
    {
        public AnimationStyle style;
        public Text? txt;

        /// <summary>Waits for a tap, or as long as the narration allows.</summary>
        public bool needClick;
    }

    [Stored]
    public class Shot
    {
        public Script[] scripts = [];
    }

    public bool report = true;

    /// <summary>Over seconds.</summary>
    public Curve posy = new();

    public Curve alpha = new();
    public float textSpeed = 0.05f;
    public float autoNext = 4;

    /// <summary>After the last line.</summary>
    public float waitTime;

    public List<Shot> shotList = [];
    [NotStored] public float timeElapsed;

    public override void Play()
    {
        if (!isPlaying) Begin(PlayWork(), () => isPlaying = false);
    }

    public void Skip()
    {
        StopRoutines();
        isPlaying = false;
    }

    /// <summary>
    /// The inherited version calls Stop, which does nothing for a narration, so the routines are
    /// ended through Skip.
    /// </summary>
    protected override void OnDisable()
    {
        if (!Object.IsActive) Skip();
    }

    public IEnumerator PlayWork()
    {
        isPlaying = true;
        // Scripts may add some meanwhile.
        for (var i = 0; i < shotList.Count; i++) yield return PlayShot(shotList[i]);
        for (timeElapsed = 0; timeElapsed < waitTime; timeElapsed += Clock.Delta) yield return null;
        isPlaying = false;
    }

    public IEnumerator PlayShot(Shot shot)
    {
        // All lines are made invisible before the first is told, or later ones would be readable
        // while they wait for their turn.
        foreach (var script in shot.scripts)
            if (script.txt != null) script.txt.Color = Color.White.Fade(0);
        foreach (var script in shot.scripts)
            if (script.txt != null) yield return ShowTextOneByOne(script);
    }

    public IEnumerator ShowTextOneByOne(Script script)
    {
        var text = script.txt!;
        var flows = (script.style & AnimationStyle.Flow) != 0;
        // Drops a tap made before this line, which would otherwise end its wait at once.
        CheckInput(true);
        if (report) Report(text);
        text.Color = Color.White;
        if ((script.style & AnimationStyle.FadeIn) != 0 || flows)
        {
            flows &= (script.style & AnimationStyle.FadeIn) == 0;
            // Without both curves a flowing line stays where it is, fully visible, and its wait
            // for a tap is left out too.
            if (flows && (posy.Count == 0 || alpha.Count == 0)) yield break;
            for (timeElapsed = 0;; timeElapsed += Clock.Delta)
            {
                text.Opacity = alpha.At(timeElapsed);
                if (flows) text.Rectangle.AnchoredPosition = text.Rectangle.AnchoredPosition with { Y = posy.At(timeElapsed) };
                // Only now: it ends where the curves do, however few pictures there are.
                if (timeElapsed > MathF.Max(posy.Length, alpha.Length)) break;
                yield return null;
            }
        }
        else if ((script.style & AnimationStyle.Type) != 0)
        {
            var whole = text.Content;
            try
            {
                // The text is set before the step, so it starts empty, and the last letter comes
                // only with the finally block. If letters are single characters, "abc" shows "",
                // "a" and "ab" for textSpeed each, then "abc".
                for (var shown = 0; shown < whole.Length; shown = TypeWriter.EndOfLetter(text, whole, shown))
                {
                    text.Content = whole[..shown];
                    for (timeElapsed = 0; timeElapsed < textSpeed; timeElapsed += Clock.Delta) yield return null;
                }
            }
            finally
            {
                // The text is its own source: if it were left cut short, the next telling would
                // take the rest for the whole.
                text.Content = whole;
            }
        }

        if (!script.needClick) yield break;
        // Taps are not read while a line appears, but they are kept, so one made during typing
        // ends this wait immediately.
        for (timeElapsed = 0; timeElapsed < autoNext && !CheckInput(true); timeElapsed += Clock.Delta) yield return null;
    }
}
