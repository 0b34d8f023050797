namespace Curbline.Gourdle;

/// <summary>Fits panels once into the part of the screen that no notch hides.</summary>
public sealed class SafeArea : Component
{
    public List<Rectangle> panels = [];
    public bool ConformX = true, ConformY = true;

    protected override void OnCreate()
    {
        foreach (var panel in panels)
        {
            var fit = panel.Object.GetOrAdd<UISafeArea>();
            fit.ConformX = ConformX;
            fit.ConformY = ConformY;
            fit.ApplySafeArea(World.Device.SafeArea);
        }
    }
}
