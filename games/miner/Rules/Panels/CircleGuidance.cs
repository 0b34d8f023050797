namespace ZaviZaror;

/// <summary>On a picture all over the screen whose material is a "hole": darkens everything but what one shall look at.</summary>
public sealed class CircleGuidance : Component
{
    /// <summary>The hole is so much larger than what lies in it.</summary>
    private const float Air = 1.35f;

    private const float Darkness = 0.55f, Softness = 0.12f;

    public static CircleGuidance? instance => Only<CircleGuidance>.Instance;

    /// <summary>Where the middle of the hole is now, on the screen.</summary>
    public Vector2 MoveToTarget(Rectangle target)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        target.GetWorldCorners(corners);
        var low = target.WorldToScreen(corners[0]);
        var high = target.WorldToScreen(corners[2]);
        var screen = World.Device.ScreenSize;
        var center = (low + high) / 2;
        var values = Get<Graphic>()!.OwnMaterial.Values;
        foreach (var (name, value) in new[]
        {
            ("_TargetPositionX", center.X / screen.X), ("_TargetPositionY", center.Y / screen.Y), ("_Size", Vector2.Distance(low, high) / 2 * Air / screen.X),
            ("_Power", Darkness), ("_Power2", Softness),
        }) values.Set(name, value);
        return center;
    }

    protected override void OnCreate() => Only<CircleGuidance>.Instance = this;
}
