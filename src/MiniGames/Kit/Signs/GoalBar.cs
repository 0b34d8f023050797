namespace Kit;

/// <summary>
/// The one bar below the goal: how much ink, time or strength is left. It also tells how many stars a win is worth now: each star stands
/// on the bar where it will be lost.
/// </summary>
public sealed class GoalBar : Component
{
    private static readonly Vector2 Size = new(300, 38);

    private Bar? bar;
    private Image? sign;
    private readonly StarMark[] stars = new StarMark[2];
    private Widgets widgets = null!;

    /// <summary>A name of skin/icon, such as "edit" or "clock".</summary>
    public string Icon = "edit";

    /// <summary>What must be left for two stars, and for three.</summary>
    public float TwoStars = 0.25f, ThreeStars = 0.55f;

    /// <summary>For a win at this moment.</summary>
    public int Stars => Value >= ThreeStars ? 3 : Value >= TwoStars ? 2 : 1;

    /// <summary>1 to 0.</summary>
    public float Value
    {
        get => bar == null ? 1 : bar.Value;
        set
        {
            if (bar == null || bar.Value == value) return;
            bar.Show(value);
            ShowStars();
        }
    }

    /// <summary>Tells of something else from now on.</summary>
    public void ShowAnother(string icon)
    {
        Icon = icon;
        if (bar == null || sign == null) return;
        sign.Sprite = widgets.Picture("icon/" + icon);
        Warn();
        bar.Show(1);
        ShowStars();
    }

    /// <summary>Makes one look at it.</summary>
    public void Warn()
    {
        if (bar != null) bar.Transform.Parent!.PunchScale(new(0.12f), 0.3f);
    }

    protected override void OnStart()
    {
        widgets = new(World.Assets);
        var canvas = Widgets.Canvas(World, "Goal bar", 99).Transform;
        canvas.SetParent(Transform, keepPose: false);
        var pill = widgets.Show(canvas, "pill/dark", "Pill");
        pill.Rectangle.Pin(0.5f, 1).Put(0, -118, Size.X, Size.Y);
        sign = widgets.Icon(pill.Transform, Icon, 22, Color.White);
        sign.Rectangle.At(15, 8, 22, 22);
        bar = widgets.Bar(pill.Transform, "energy", new(240, 24));
        ((Rectangle)bar.Transform).At(47, 7, 240, 24);
        for (var i = 0; i < stars.Length; i++)
        {
            var star = widgets.Show(pill.Transform, World.Assets.Get<Sprite>("portraits/star"), "Star");
            var limit = i == 0 ? TwoStars : ThreeStars;
            star.Rectangle.At(47 + 240 * limit - 15, 4, 30, 30);
            stars[i] = new(star, limit);
        }
    }

    private void ShowStars()
    {
        foreach (var star in stars) star.Show(Value);
    }
}
