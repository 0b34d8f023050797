using Kit;

namespace Client.Start;

/// <summary>The bar that one sees during the start. It moves evenly towards what is done, and its screen goes when all is.</summary>
internal sealed class StartBar : Component
{
    private const float Pace = 0.9f;

    /// <summary>For what the game has to do without.</summary>
    private const float ReadingTime = 6;

    public Bar Visible = null!;
    public Text Percent = null!, Status = null!, Note = null!;
    public SceneObject Picture = null!;
    public Graphic Shade = null!;

    /// <summary>Downloads move this one; before that it is below 0. While there is one, the bar tells the same as the words above it.</summary>
    public Slider? Carrier;

    public Func<float> Goal = () => 0;
    public Func<bool> IsDone = () => false;

    private float shown;

    public void Show(float share)
    {
        shown = share;
        Visible.Show(share);
        Percent.Content = $"{(int)(share * 100)}%";
    }

    protected override void OnUpdate()
    {
        if (Carrier != null && Carrier.Value >= 0)
        {
            Show(Carrier.Value);
            return;
        }

        var goal = Goal();
        if (goal > shown) Show(MathF.Min(goal, shown + Pace * Clock.UnscaledDelta));
    }

    /// <summary>What comes next was made in this frame, and is not to be seen under what was there before.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsDone()) return;
        End(Picture);
        if (Note.Content == "") End(Object);
        else LeaveNote();
    }

    private static void End(SceneObject part)
    {
        part.SetActive(false);
        part.Destroy();
    }

    private void LeaveNote()
    {
        foreach (var part in Transform)
            if (part != Shade.Transform && !Note.Transform.IsBelow(part)) End(part.Object);
        Shade.CatchesPointer = false;
        Object.Destroy(ReadingTime);
        Enabled = false;
    }
}
