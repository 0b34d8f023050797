namespace Engine;

public enum ScreenMatch
{
    /// <summary>By <see cref="CanvasScaler.Match"/> between the width and the height of the reference.</summary>
    WidthOrHeight,

    /// <summary>The whole reference is always seen; the canvas may be larger.</summary>
    Expand,

    /// <summary>The canvas never is larger than the reference.</summary>
    Shrink,
}

/// <summary>Lets a canvas have the size for which it was laid out, whatever the screen's size is.</summary>
[Requires(typeof(Canvas))]
public sealed class CanvasScaler : Component
{
    public Vector2 ReferenceSize = new(720, 1280);
    public ScreenMatch Mode;

    /// <summary>0 keeps the width of the reference, 1 its height.</summary>
    public float Match;

    public float ReferencePixelsPerUnit = 100;

    internal void Apply(Canvas canvas)
    {
        if (!Enabled) return;
        var shares = (canvas.Camera == null ? World.Device.ScreenSize : canvas.Camera.ViewSize) / ReferenceSize;
        canvas.ScaleFactor = Mode switch
        {
            ScreenMatch.Expand => MathF.Min(shares.X, shares.Y),
            ScreenMatch.Shrink => MathF.Max(shares.X, shares.Y),
            _ => MathF.Pow(shares.X, 1 - Match) * MathF.Pow(shares.Y, Match),
        };
        canvas.ReferencePixelsPerUnit = ReferencePixelsPerUnit;
    }
}
