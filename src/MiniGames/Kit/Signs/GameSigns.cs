namespace Kit;

/// <summary>
/// What stands over every game: back, again, the level and its goal, and a hint. The hint goes with the first right touch, or soon
/// after any other one, and is there again when nothing right has happened for a while. Put it on any object of a level.
/// </summary>
public sealed class GameSigns : Component
{
    private const float Side = 20;
    private const float Top = 22;
    private const float Height = 80;
    private const float WidestGoal = 410;
    private const float WidestHint = 680;

    /// <summary>Seconds for which a hint is shown to somebody who plays, and then not.</summary>
    private const float Reading = 5, Patience = 8;

    /// <summary>At most four words. A level with a sign of its own leaves it empty.</summary>
    public string Goal = "";

    /// <summary>At most six words.</summary>
    public string Hint = "";

    /// <summary>One for each level, where all levels have the same signs. The hand is for the first one then.</summary>
    public string[] Hints = [];

    /// <summary>How far above the lower edge of the screen the hint is.</summary>
    public float HintHeight = 44;

    /// <summary>The hint only comes when nothing right has happened for a while.</summary>
    public bool IsLate;

    /// <summary>Shows what the hint says, until the first right touch.</summary>
    public SceneObject? Hand;

    /// <summary>Some levels bring buttons of their own.</summary>
    public bool HasButtons = true;

    /// <summary>Instead of "Level 7".</summary>
    public string Level = "";

    private CanvasGroup? hint;

    /// <summary>Seconds since the hint came, until it comes again.</summary>
    private float time;

    /// <summary>The length of the present try. Where a level begins again as it stands, the signs do so, too.</summary>
    private float played;

    /// <summary>The game has told of a right touch, so that no other one counts as such. Nobody needs the hand any more.</summary>
    private bool isUnderstood;

    /// <summary>One can only watch.</summary>
    private bool isOver;

    private bool hasBegun, isAway;
    private Text? title;
    private SlabButton? back;
    private SlabButton? again;

    private float Played => GameEntry.Of(World)?.Played ?? 0;

    /// <summary>There is nothing to leave or to begin again any more.</summary>
    private bool IsWon => GameEntry.Of(World) is { IsWon: true };

    /// <summary>For every right touch, also in levels without a hint.</summary>
    /// <param name="forGood">From now on one can only watch, until one begins anew.</param>
    public static void HideHint(World world, bool forGood = false)
    {
        if (world.Find<GameSigns>() is { } signs) signs.HideHint(forGood);
    }

    /// <summary>Something has gone wrong: now it helps.</summary>
    public static void ShowHint(World world)
    {
        if (world.Find<GameSigns>() is { hint: not null, isOver: false } signs) signs.GoTo(0);
    }

    /// <summary>For games that write it on a sign of their own: the name of the level, or its number.</summary>
    public static string TitleOf(World world, int level) => world.Find<GameSigns>() is { } signs ? signs.TitleOf(level) : $"Level {level}";

    /// <summary>For the end of a game, if it has signs.</summary>
    public static void HideAll(World world)
    {
        if (world.Find<GameSigns>() is not { } signs) return;
        signs.HideHint(forGood: true);
        signs.ShowButtons(false);
    }

    public void ShowButtons(bool isShown)
    {
        if (back != null) back.Object.SetActive(isShown);
        if (again != null) again.Object.SetActive(isShown);
    }

    /// <summary>The player has understood.</summary>
    public void HideHint(bool forGood = false)
    {
        isUnderstood = true;
        isOver |= forGood;
        if (Hand != null) Hand.SetActive(false);
        if (hint != null) GoTo(Reading);
    }

    /// <summary>The game went on to another level by itself: what helped with the one before no longer holds.</summary>
    /// <param name="level">What it is called.</param>
    public void GoOn(string level)
    {
        Level = level;
        if (title != null) title.Content = level;
        if (hint != null) hint.Object.Destroy();
        hint = null;
        if (Hand != null) Hand.SetActive(false);
        Hand = null;
    }

    protected override void OnStart()
    {
        var game = GameEntry.Of(World);
        if (Hints.Length > 0 && game?.levelId is { } level)
        {
            Hint = Hints.ElementAtOrDefault(level - 1) ?? "";
            if (level > 1 && Hand != null) Hand.Destroy();
        }

        var widgets = new Widgets(World.Assets);
        var canvas = Widgets.Canvas(World, "Signs", 100).Transform;
        canvas.SetParent(Transform, keepPose: false);

        if (HasButtons)
        {
            back = AddButton("back", "Back", 0, () => game?.Close());
            again = AddButton("retry", "Again", 1, () => game?.Reset());
        }

        if (Goal != "") AddGoal(widgets, canvas, game?.levelId ?? 1);
        if (Hint != "") AddHint(widgets, canvas);

        SlabButton AddButton(string icon, string name, int side, Action act)
        {
            var button = widgets.SignButton(canvas, icon);
            button.Object.Name = name;
            button.Rectangle.Pin(side, 1).Put(side == 0 ? Side : -Side, -Top, Height, Height);
            button.Clicked.Add(() =>
            {
                if (!IsWon) act();
            });
            return button;
        }
    }

    protected override void OnUpdate()
    {
        var isHeld = World.Input.Touches.Length > 0;
        hasBegun |= isHeld;
        if (isAway != IsWon)
        {
            isAway = !isAway;
            ShowButtons(!isAway);
            if (isAway) HideHint(forGood: true);
            else isOver = false;
        }

        var before = played;
        played = Played;
        if (played < before) BeginAnew();
        if (hint == null || isOver) return;

        // One may read as long as one likes before the first touch; and who holds a finger down is at work.
        if (time < Reading ? hasBegun : !isHeld) GoTo((time + Clock.Delta) % (Reading + Patience));
        else if (hasBegun && !isUnderstood && !IsLate) GoTo(Reading);
    }

    private void BeginAnew()
    {
        isOver = false;
        isUnderstood = false;
        hasBegun = false;
        if (Hand != null) Hand.SetActive(true);
        if (hint != null) GoTo(IsLate ? Reading : 0);
    }

    private void GoTo(float moment)
    {
        var wasShown = time < Reading;
        var isShown = moment < Reading;
        time = moment;
        if (wasShown == isShown) return;
        hint!.KillTweens();
        hint!.OpacityTo(isShown ? 1 : 0, 0.3f);
        if (Hand != null) Hand.SetActive(isShown && !isUnderstood);
    }

    private string TitleOf(int level) => Level == "" ? $"Level {level}" : Level;

    private void AddGoal(Widgets widgets, Transform canvas, int level)
    {
        var slab = widgets.Show(canvas, "sign/cream", "Goal");
        var goal = widgets.Label(slab.Transform, Goal, 26, null, TextAlignment.MiddleCenter);
        var name = widgets.Label(slab.Transform, TitleOf(level), 19, Look.InkSoft, TextAlignment.MiddleCenter);
        slab.Rectangle.Pin(0.5f, 1).Put(0, -Top, Math.Clamp(MathF.Max(WidthOf(goal) + 64, WidthOf(name) + 48), 200, WidestGoal), Height);
        title = name;
        goal.Rectangle.Fill(16, 10, 16, 32);
        name.Rectangle.Fill(0, 42, 0, 8);
        goal.Wraps = false;
        goal.LeastSize = 17;
        name.Wraps = false;
    }

    private void AddHint(Widgets widgets, Transform canvas)
    {
        var pill = widgets.Show(canvas, "pill/night", "Hint");
        var text = widgets.Label(pill.Transform, Hint, 25, Color.White);
        pill.Rectangle.Pin(0.5f, 0).Put(0, HintHeight, MathF.Min(WidthOf(text) + 96, WidestHint), 60);
        text.Rectangle.Fill(64, 0, 24, 0);
        text.Wraps = false;
        text.LeastSize = 17;
        var bulb = widgets.Show(pill.Transform, "badge/marigold", "Bulb").Rectangle.At(10, 9, 42, 42);
        widgets.Icon(bulb, "hint", 28).Rectangle.At(7, 7, 28, 28);
        hint = pill.Object.Add<CanvasGroup>();
        if (IsLate)
        {
            hint.Opacity = 0;
            time = Reading;
        }

        pill.Transform.ScaleTo(1.04f, 0.6f).Ease(Ease.SineInOut).PingPong();
    }

    private static float WidthOf(Text text) => ((ILayoutItem)text).AskedSize(0).Preferred;
}
