using System.Numerics;
using Engine;

namespace Kit;

/// <summary>The one bar below the goal: how much ink, time or strength is left.</summary>
public sealed class GoalBar : Component
{
    private static readonly Vector2 Size = new(300, 38);

    private Bar? bar;
    private Image? sign;
    private Widgets widgets = null!;

    /// <summary>A name of skin/icon, such as "edit" or "clock".</summary>
    public string Icon = "edit";

    /// <summary>1 to 0.</summary>
    public float Value
    {
        get => bar == null ? 1 : bar.Value;
        set
        {
            if (bar != null && bar.Value != value) bar.Show(value);
        }
    }

    /// <summary>Tells of something else from now on.</summary>
    public void ShowAnother(string icon)
    {
        Icon = icon;
        if (bar == null || sign == null) return;
        sign.Sprite = widgets.Picture("icon/" + icon);
        bar.Transform.Parent!.PunchScale(new(0.12f), 0.3f);
        bar.Show(1);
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
    }
}
