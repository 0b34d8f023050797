namespace Zuz.Battle;

/// <summary>Where things are on a card's picture, in its own units.</summary>
public class CardConfig : Component
{
    /// <summary>How a picture of another shape than its window is laid in.</summary>
    public enum Alignment
    {
        Auto,
        UpperFit,
        MiddleFit,
        LowerFit,
        FitLeft,
        FitCenter,
        FitRight,
        HeadFit,
        FitHead,
    }

    /// <summary>The head.</summary>
    public Vector2 anchor;

    public Vector2 center;
    public Vector2 size = new(5.82f, 8.9f);

    /// <summary>Where effects come from, and where they hit.</summary>
    public Vector2 shifaPoint;

    public Vector2 shoujiPoint;
    public Alignment aligment;

    protected override void OnCreate() => Object.GetOrAdd<Card>();
}
