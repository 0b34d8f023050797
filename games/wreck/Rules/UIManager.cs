/*
 * Switches the signs on screen and turns how much has come down into a bar and stars. Show decides
 * which of five objects are visible. UpdateProgressBar only sets a goal; each later frame in the
 * PLAYING state moves the bar towards it and hands out the stars it has passed.
 */
namespace RopeWrecker;

/// <summary>The signs of the game. Each stage shows its own.</summary>
public sealed class UIManager : VintryMonoSingleton<UIManager>
{
    public Text overLengthText = null!, tapToStartText = null!, levelNumberText = null!;
    public SceneObject HintMouseDownToDrag = null!, HintMouseSlide = null!;
    public ProgressBar buildDestroyProgressBar = null!;

    /// <summary>These, and no others.</summary>
    public void Show(params ReadOnlySpan<SceneObject> signs)
    {
        // What is not named gets hidden, so a call with no signs clears the five; levelNumberText
        // is not among them and keeps its state.
        foreach (var sign in new[] { overLengthText.Object, tapToStartText.Object, HintMouseDownToDrag, HintMouseSlide, buildDestroyProgressBar.Object })
            sign.SetActive(signs.Contains(sign));
    }

    protected override void OnStart()
    {
        tapToStartText.Content = RopeWreckerEnter.TapToStart ?? "";
        foreach (var text in new[] { overLengthText, tapToStartText })
            text.Transform.ScaleTo(text.Transform.LocalScale * 1.15f, 1).Ease(Ease.Linear).PingPong();
    }
}

/// <summary>How much has come down, and what that is worth.</summary>
public sealed class ProgressBar : Component
{
    /// <summary>Shares that earn a star.</summary>
    public static readonly float[] Marks = [0.5f, 0.68f, 0.865f];

    private float fill;

    public Bar progressBarImage = null!;
    public SceneObject star1 = null!, star2 = null!, star3 = null!;

    [NotStored] public float endValue;

    public void UpdateProgressBar(float value) => endValue = value;

    protected override void OnStart()
    {
        progressBarImage.Show(0);
        foreach (var star in new[] { star1, star2, star3 }) star.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (RopeWreckerEnter.Instance.State() != GAME_STATE.PLAYING) return;
        // Stars go by this eased fill, not by endValue, so they appear as the bar reaches them.
        fill = float.Lerp(fill, endValue, Clock.Share(2));
        progressBarImage.Show(fill);
        Earn(star1, Marks[0]);
        Earn(star2, Marks[1]);
        Earn(star3, Marks[2]);
    }

    private void Earn(SceneObject star, float mark)
    {
        // An active star counts as earned, so punch and sound come once. A fill of 0.6 passes 0.5
        // but not 0.68: one star.
        if (fill <= mark || star.IsSelfActive) return;
        star.SetActive(true);
        star.Transform.PunchScale(new(1), 0.2f);
        World.Sounds.Play("star 2");
    }
}

/// <summary>Bobs over the building.</summary>
public sealed class Arrow : Component
{
    protected override void OnStart() => Transform.MoveBy(new(0, 0.5f, 0), 1).PingPong();
}
