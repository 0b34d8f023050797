using System.Collections;
using UI;

namespace Zuz.Battle;

/// <summary>Somebody speaks. Lines are typed out; a tap shows the rest at once, the next one goes on.</summary>
public class BattleCutsceneDialog : TappedCutscene
{
    [Stored]
    public class Shot
    {
        public Clip? fadeIn;
        public Clip? fadeOut;
        public Text?[] scripts = [];

        /// <summary>After some lines there is something to choose.</summary>
        public SceneObject?[] selection = [];
    }

    public bool report = true;

    /// <summary>Seconds a letter.</summary>
    public float textSpeed = 0.04f;

    /// <summary>Seconds until a line goes on by itself.</summary>
    public float autoNext = 3;

    public Image? nextButton;
    public List<Shot> shotList = [];

    /// <summary>What it listens to. The battle may let go of its stage before this ends.</summary>
    private BattleInput? input;

    public override void Play()
    {
        if (!isPlaying) Begin(PlayWork(), End);
    }

    public override void Stop()
    {
        StopRoutines();
        End();
    }

    public void OnSelect() => Signal();

    public IEnumerator PlayWork()
    {
        isPlaying = true;
        input = player == null || player.hub == null ? null : player.hub.input;
        if (input != null) CaptureInput(input);
        // Scripts may add some meanwhile.
        for (var i = 0; i < shotList.Count; i++) yield return PlayShot(shotList[i]);
        End();
    }

    public IEnumerator PlayShot(Shot shot)
    {
        if (shot.scripts.Length == 0)
        {
            var only = shot.fadeIn != null ? shot.fadeIn : shot.fadeOut;
            if (only != null) yield return PlayAnimation(only);
            yield break;
        }

        if (shot.fadeIn != null) StartRoutine(PlayAnimation(shot.fadeIn));
        for (var i = 0; i < shot.scripts.Length; i++)
        {
            if (shot.scripts[i] is not { IsDestroyed: false } line) continue;
            line.Object.SetActive(true);
            yield return ShowTextOneByOne(line);
            var choice = i < shot.selection.Length ? shot.selection[i] : null;
            yield return choice == null ? WaitForAutoNext() : WaitForSelection(choice);
            ShowNext(false);
            line.Object.SetActive(false);
        }

        if (shot.fadeOut != null) StartRoutine(PlayAnimation(shot.fadeOut));
    }

    public IEnumerator ShowTextOneByOne(Text text)
    {
        if (report) Report(text);
        var whole = text.Content;
        var elapsed = 0f;
        text.Content = "";
        try
        {
            for (var shown = 0; shown < whole.Length && !CheckInput(true);)
            {
                while (elapsed < textSpeed && !CheckInput(false))
                {
                    yield return null;
                    elapsed += Clock.Delta;
                }

                elapsed = 0;
                shown = TypeWriter.EndOfLetter(text, whole, shown);
                text.Content = whole[..shown];
            }
        }
        finally
        {
            // Also when it is cut short: the next time, it is all that there is to say.
            text.Content = whole;
        }

        while (elapsed < textSpeed && !CheckInput(true))
        {
            yield return null;
            elapsed += Clock.Delta;
        }

        ShowNext(true);
    }

    public IEnumerator WaitForAutoNext()
    {
        for (var elapsed = 0f; elapsed < autoNext && !CheckInput(true); elapsed += Clock.Delta) yield return null;
    }

    public IEnumerator WaitForSelection(SceneObject selection)
    {
        selection.SetActive(true);
        while (!signaled) yield return null;
        selection.SetActive(false);
        signaled = false;
    }

    protected override void OnDestroy() => End();

    private void End()
    {
        if (input != null) ReleaseInput(input);
        input = null;
        isPlaying = false;
    }

    private void ShowNext(bool on)
    {
        if (nextButton != null) nextButton.Object.SetActive(on);
    }
}
