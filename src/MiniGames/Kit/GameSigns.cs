namespace Kit;

/// <summary>
/// What stands over every game: back, again, the level and its goal, and a hint, until <see cref="HideHint()"/>.
/// Put it on any object of a level.
/// </summary>
public sealed class GameSigns : Component
{
    private const float Side = 20;
    private const float Top = 22;
    private const float Height = 80;
    private const float WidestGoal = 410;

    /// <summary>At most four words. A level with a sign of its own leaves it empty.</summary>
    public string Goal = "";

    /// <summary>At most six words.</summary>
    public string Hint = "";

    /// <summary>Shows what the hint says, and goes with it.</summary>
    public SceneObject? Hand;

    /// <summary>Instead of "Level 7".</summary>
    public string Level = "";

    private CanvasGroup? hint;
    private SlabButton back = null!;
    private SlabButton again = null!;

    /// <summary>For levels that may have none.</summary>
    public static void HideHint(World world)
    {
        if (world.Find<GameSigns>() is { } signs) signs.HideHint();
    }

    /// <summary>For the end of a game, if it has signs.</summary>
    public static void HideAll(World world)
    {
        if (world.Find<GameSigns>() is not { back: not null } signs) return;
        signs.HideHint();
        signs.HideButtons();
    }

    /// <summary>The game is over: there is nothing to leave or to begin again any more.</summary>
    public void HideButtons()
    {
        back.Object.SetActive(false);
        again.Object.SetActive(false);
    }

    /// <summary>The player has understood.</summary>
    public void HideHint()
    {
        if (Hand != null) Hand.Destroy();
        if (hint == null) return;
        hint.OpacityTo(0, 0.3f);
        hint.Object.Destroy(0.3f);
        hint = null;
    }

    protected override void OnStart()
    {
        var game = GameEntry.Of(World);
        var widgets = new Widgets(World.Assets);
        var canvas = Widgets.Canvas(World, "Signs", 100).Transform;
        canvas.SetParent(Transform, keepPose: false);

        back = widgets.SignButton(canvas, "back");
        back.Object.Name = "Back";
        back.Rectangle.Pin(0, 1).Put(Side, -Top, Height, Height);
        back.Clicked.Add(() => game?.Close());
        again = widgets.SignButton(canvas, "retry");
        again.Object.Name = "Again";
        again.Rectangle.Pin(1, 1).Put(-Side, -Top, Height, Height);
        again.Clicked.Add(() => game?.Reset());

        if (Goal != "") AddGoal(widgets, canvas, game?.levelId ?? 1);
        if (Hint != "") AddHint(widgets, canvas);
    }

    private void AddGoal(Widgets widgets, Transform canvas, int level)
    {
        var slab = widgets.Show(canvas, "sign/cream", "Goal");
        var goal = widgets.Label(slab.Transform, Goal, 26, null, TextAlignment.MiddleCenter);
        var name = widgets.Label(slab.Transform, Level == "" ? $"Level {level}" : Level, 19, Look.InkSoft, TextAlignment.MiddleCenter);
        slab.Rectangle.Pin(0.5f, 1).Put(0, -Top, Math.Clamp(MathF.Max(WidthOf(goal) + 64, WidthOf(name) + 48), 200, WidestGoal), Height);
        goal.Rectangle.Fill(16, 10, 16, 32);
        name.Rectangle.Fill(0, 42, 0, 8);
        (goal.Wraps, goal.LeastSize, name.Wraps) = (false, 17, false);
    }

    private void AddHint(Widgets widgets, Transform canvas)
    {
        var pill = widgets.Show(canvas, "pill/night", "Hint");
        var text = widgets.Label(pill.Transform, Hint, 25, Color.White);
        pill.Rectangle.Pin(0.5f, 0).Put(0, 44, WidthOf(text) + 96, 60);
        text.Rectangle.Fill(64, 0, 24, 0);
        var bulb = widgets.Show(pill.Transform, "badge/marigold", "Bulb").Rectangle.At(10, 9, 42, 42);
        widgets.Icon(bulb, "hint", 28).Rectangle.At(7, 7, 28, 28);
        hint = pill.Object.Add<CanvasGroup>();
        pill.Transform.ScaleTo(1.04f, 0.6f).Ease(Ease.SineInOut).PingPong();
    }

    private static float WidthOf(Text text) => ((ILayoutItem)text).AskedSize(0).Preferred;
}
