/// <summary>Keeps a panel inside the part of the screen that no notch or rounded corner hides.</summary>
[NotPatchable]
public class UISafeArea : Component
{
    /// <summary>Phones whose screens can be tried out.</summary>
    public enum SimDevice
    {
        None,
        iPhoneX,
        iPhoneXsMax,
        Pixel3XL_LSL,
        Pixel3XL_LSR,
    }

    // Upright, then lying: as shares of the screen.
    public static readonly Rect[] NSA_iPhoneX =
        [new(0, 102 / 2436f, 1, 2202 / 2436f), new(132 / 2436f, 63 / 1125f, 2172 / 2436f, 1062 / 1125f)];
    public static readonly Rect[] NSA_iPhoneXsMax =
        [new(0, 102 / 2688f, 1, 2454 / 2688f), new(132 / 2688f, 63 / 1242f, 2424 / 2688f, 1179 / 1242f)];
    public static readonly Rect[] NSA_Pixel3XL_LSL = [new(0, 0, 1, 2789 / 2960f), new(0, 0, 2789 / 2960f, 1)];
    public static readonly Rect[] NSA_Pixel3XL_LSR = [new(0, 0, 1, 2789 / 2960f), new(171 / 2960f, 0, 2789 / 2960f, 1)];

    /// <summary>Takes the place of the real screen, for all panels.</summary>
    public static SimDevice Sim;

    /// <summary>Follows the screen as long as it lives; else it only fits once.</summary>
    public bool refreshInUpdate;
    public bool ConformX = true;
    public bool ConformY = true;
    public bool Logging;

    [NotStored]
    public Rectangle? Panel;

    // What it was last fitted to.
    private Rect LastSafeArea;
    private Vector2 LastScreenSize;

    /// <summary>Fits the panel if anything has changed.</summary>
    public void Refresh()
    {
        var area = GetSafeArea();
        var size = World.Device.ScreenSize;
        // Before its page is seen for the first time there is no panel yet.
        if (Panel == null || (area == LastSafeArea && size == LastScreenSize)) return;
        LastScreenSize = size;
        ApplySafeArea(area);
    }

    public Rect GetSafeArea()
    {
        var size = World.Device.ScreenSize;
        Rect[]? shares = Sim switch
        {
            SimDevice.iPhoneX => NSA_iPhoneX,
            SimDevice.iPhoneXsMax => NSA_iPhoneXsMax,
            SimDevice.Pixel3XL_LSL => NSA_Pixel3XL_LSL,
            SimDevice.Pixel3XL_LSR => NSA_Pixel3XL_LSR,
            _ => null,
        };
        if (shares is null) return World.Device.SafeArea;
        var share = shares[size.X < size.Y ? 0 : 1];
        return new(size.X * share.X, size.Y * share.Y, size.X * share.Width, size.Y * share.Height);
    }

    public void ApplySafeArea(Rect r)
    {
        LastSafeArea = r;
        var size = World.Device.ScreenSize;
        if (!ConformX) r = new(0, r.Y, size.X, r.Height);
        if (!ConformY) r = new(r.X, 0, r.Width, size.Y);
        var min = r.Min / size;
        var max = r.Max / size;
        // Written so that what is no number does not pass either.
        if (size is { X: > 0, Y: > 0 } && Panel != null && min.X >= 0 && min.Y >= 0 && max.X >= 0 && max.Y >= 0)
        {
            Panel.AnchorMin = min;
            Panel.AnchorMax = max;
        }

        if (Logging)
            Log.Info($"New safe area applied to {Name}: x={r.X}, y={r.Y}, w={r.Width}, h={r.Height} on full extents w={size.X}, h={size.Y}");
    }

    protected override void OnCreate()
    {
        Panel = Transform as Rectangle;
        if (Panel == null)
        {
            Log.Error($"Cannot apply safe area - no rectangle on {Name}", this);
            Object.Destroy();
            return;
        }

        // It does here what the canvas does by itself for others.
        if (Object.GetAbove<Canvas>(true) is { } canvas) canvas.Root.FillsScreen = true;
        Refresh();
    }

    protected override void OnUpdate()
    {
        if (refreshInUpdate) Refresh();
    }
}
