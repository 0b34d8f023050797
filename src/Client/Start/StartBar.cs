using Engine;
using Kit;

namespace Client.Start;

/// <summary>The bar that one sees during the start. It moves evenly towards what is done, and its screen goes when all is.</summary>
internal sealed class StartBar : Component
{
    private const float Pace = 0.9f;

    public Bar Visible = null!;
    public Text Percent = null!, Status = null!, Note = null!;
    public SceneObject Picture = null!;

    /// <summary>Downloads move this one.</summary>
    public Slider? Carrier;

    /// <summary>The part of the way that belongs to this screen.</summary>
    public float Share = 1;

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
        if (IsDone())
        {
            // What comes next is there already, and wants to be seen.
            Picture.Destroy();
            Object.Destroy();
            return;
        }

        var goal = MathF.Max(Goal(), Carrier == null ? 0 : Carrier!.Value) * Share;
        if (goal > shown) Show(MathF.Min(goal, shown + Pace * Clock.UnscaledDelta));
    }
}
