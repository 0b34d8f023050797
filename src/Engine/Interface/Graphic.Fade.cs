namespace Engine;

public abstract partial class Graphic
{
    private Color fadeFrom;
    private Color fadeTo;
    private float fadeTime;
    private float faded;
    private bool isFading;

    private Color Faded => Color.Lerp(fadeFrom, fadeTo, MathF.Min(faded / fadeTime, 1));

    /// <summary>Moves the tint to a colour, in seconds that no time scale changes.</summary>
    public void FadeTo(Color tint, float seconds)
    {
        // Controls show their state again with every other change: it would come ever more slowly.
        if (isFading && seconds > 0 && seconds == fadeTime && tint == fadeTo && Tint == Faded) return;
        fadeFrom = Tint;
        fadeTo = tint;
        fadeTime = seconds;
        faded = 0;
        if (seconds <= 0 || !IsActive)
        {
            Tint = tint;
            fadeTime = 0;
        }
        else if (!isFading)
        {
            isFading = true;
            World.Interface.StartFading(this);
        }
    }

    /// <summary>The same for the opacity alone.</summary>
    public void FadeTo(float opacity, float seconds) => FadeTo(Tint.Fade(opacity), seconds);

    /// <summary>False when it is over.</summary>
    internal bool Fade(float seconds)
    {
        if (IsDestroyed || faded >= fadeTime) return isFading = false;
        faded += seconds;
        Tint = Faded;
        return isFading = faded < fadeTime;
    }
}
