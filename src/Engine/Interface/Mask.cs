namespace Engine;

/// <summary>Can keep the pointer away from the graphics on its object and below.</summary>
public interface IPointerFilter
{
    /// <param name="camera">None for a canvas that lies over the screen.</param>
    bool Accepts(Vector2 screenPoint, Camera? camera);
}

/// <summary>Shows what is below it only where the graphic on the same object is solid, or only where it is not.</summary>
[Requires(typeof(Rectangle))]
public class Mask : Component, IPointerFilter
{
    /// <summary>Whether the graphic itself is seen as well.</summary>
    public bool ShowsGraphic = true;

    public bool IsInverted;

    public Rectangle Rectangle => (Rectangle)Transform;

    /// <summary>Whether the pointer reaches what is below, and the graphic itself.</summary>
    public virtual bool Accepts(Vector2 screenPoint, Camera? camera) =>
        !IsActive || IsInverted || Rectangle.ContainsScreenPoint(screenPoint, camera);

    protected override void OnChanged() => World.Interface.TreeChanged();

    protected override void OnDisable() => World.Interface.TreeChanged();
}

/// <summary>Cuts what is below it at the edges of its rectangle. Cheaper than a <see cref="Mask"/>.</summary>
[Requires(typeof(Rectangle))]
public class RectangleMask : Component, IPointerFilter
{
    /// <summary>Moves the edges inwards: left, bottom, right, top.</summary>
    public Vector4 Padding;

    internal RectangleMask? Outer;
    private (int Transform, Rect Area, int Outer) seen;
    private int version;

    public Rectangle Rectangle => (Rectangle)Transform;

    /// <summary>What stays, seen from the pivot.</summary>
    public Rect Area
    {
        get
        {
            var area = Canvas.Reach(Rectangle);
            return new(area.X + Padding.X, area.Y + Padding.Y,
                MathF.Max(0, area.Width - Padding.X - Padding.Z), MathF.Max(0, area.Height - Padding.Y - Padding.W));
        }
    }

    /// <summary>Changes whenever it cuts elsewhere.</summary>
    internal int Version
    {
        get
        {
            var now = (Transform.Version, Area, Outer is null ? 0 : Outer.Version);
            if (now == seen) return version;
            seen = now;
            return ++version;
        }
    }

    public virtual bool Accepts(Vector2 screenPoint, Camera? camera) =>
        !IsActive || (Rectangle.ScreenToLocal(screenPoint, camera) is { } local && Area.Contains(local));

    protected override void OnChanged() => World.Interface.TreeChanged();

    protected override void OnDisable() => World.Interface.TreeChanged();
}
