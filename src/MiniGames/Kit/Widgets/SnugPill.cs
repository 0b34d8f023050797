namespace Kit;

/// <summary>Keeps a pill with a lamp as wide as the words on it, round the same middle. Where the screen ends, the letters become smaller.</summary>
public sealed class SnugPill : Component
{
    private const float Lamp = 60, End = 24, Top = 4, Height = 52, Widest = 596, LeastSize = 15;

    private Text? words;
    private string shown = "";

    /// <summary>At once: whoever is shown after this frame's starts is already in its picture.</summary>
    protected override void OnEnable()
    {
        if (words == null) words = Object.GetBelow<Text>(true);
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        if (words == null || words.Content == shown) return;
        shown = words.Content;
        var width = words.PreferredWidth + 4;
        if (width > Widest)
        {
            width = Widest;
            words.Wraps = false;
            words.LeastSize = LeastSize;
        }

        ((Rectangle)Transform).SetLength(0, Lamp + width + End);
        words.Rectangle.At(Lamp, Top, width, Height);
    }
}
