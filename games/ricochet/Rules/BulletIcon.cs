namespace ZoDoziruZoveravi;

/// <summary>One ray that is left, among the signs above.</summary>
public sealed class BulletIcon : Component
{
    private const float Step = 58;

    /// <summary>Fills from below.</summary>
    public Image Charge = null!;

    /// <summary>Lit when she may shoot.</summary>
    public Image Outline = null!;

    /// <summary>In the middle, beside the others.</summary>
    public void Place(int index, int count) => Transform.LocalPosition += new Vector3((index - (count - 1) / 2f) * Step, 0, 0);

    /// <param name="share">How much of the wait is over.</param>
    public void Show(float share)
    {
        Charge.Fill = Math.Clamp(share, 0, 1);
        Outline.Enabled = share >= 1;
    }

    /// <summary>That one is gone.</summary>
    public void Spend()
    {
        Outline.Enabled = false;
        Charge.Fill = 1;
        Charge.ColorTo(Color.White.Fade(0.2f), 0.2f);
    }
}
