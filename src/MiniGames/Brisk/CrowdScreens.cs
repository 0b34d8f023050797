namespace Brisk;

/// <summary>Waits for the first touch, which also steers already.</summary>
public abstract class StartScreen : Component
{
    public abstract void StartGame();

    protected override void OnUpdate()
    {
        if (!World.Input.WentDown || GameFunctions.IsPointerOverUiElement()) return;
        StartGame();
        GameSigns.HideHint(World, forGood: true);
    }
}

/// <summary>The age of a crowd, over its heads.</summary>
public abstract class HeadBar : Component
{
    private static readonly Vector2 Height = new(0, 250);

    public Text YearsText = null!;

    /// <summary>What moves.</summary>
    public Rectangle Root = null!;

    private int shownYears = int.MinValue;

    /// <summary>Where it is, and how old.</summary>
    protected abstract (Transform Place, float Years)? Crowd { get; }

    protected override void OnLateUpdate()
    {
        if (Crowd is not var (place, years)) return;
        if (shownYears != (int)years) YearsText.Content = $"{shownYears = (int)years}";
        var goal = World.MainCamera!.WorldToScreen(place.Position).AsVector2() + Height;
        Root.AnchoredPosition += (goal - Root.AnchoredPosition) * (1 - MathF.Pow(0.5f, Clock.Delta * 60));
    }
}
