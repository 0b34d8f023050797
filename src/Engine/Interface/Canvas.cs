namespace Engine;

public enum CanvasSpace
{
    /// <summary>Over everything that cameras draw.</summary>
    Screen,

    /// <summary>On a plane that always fills the view of a camera.</summary>
    Camera,

    /// <summary>An object like others.</summary>
    World,
}

/// <summary>
/// Draws the graphics below it in the order of the tree. Those over the screen are placed in units of the portrait screen:
/// there a position in the world is a point of the screen. A canvas below another one is part of it, unless it has an order of its own.
/// </summary>
[Requires(typeof(Rectangle))]
public sealed class Canvas : Renderer
{
    public CanvasSpace Space;

    /// <summary>Through which it is seen and touched; without one the main camera, or for a canvas in a camera's space none.</summary>
    public Camera? Camera;

    /// <summary>How far in front of the camera it lies.</summary>
    public float PlaneDistance = 10;

    /// <summary>
    /// On a canvas below another one: sorted by its own layer and order, and not cut by masks further up.
    /// It needs a <see cref="CanvasRaycaster"/> of its own to be touched.
    /// </summary>
    public bool HasOwnOrder;

    /// <summary>
    /// Over the screen: goes on under notches and rounded corners. Others keep clear of them; only what reaches from edge to edge there
    /// does so too.
    /// </summary>
    public bool FillsScreen;

    /// <summary>Screen units a unit of the canvas. A <see cref="CanvasScaler"/> sets it.</summary>
    public float ScaleFactor = 1;

    /// <summary>Pictures with this many pixels a unit are shown pixel for pixel.</summary>
    public float ReferencePixelsPerUnit = 100;

    private readonly CanvasContent content = new();
    private (bool IsOverlay, bool HasOwnOrder) known;

    public Rectangle Rectangle => (Rectangle)Transform;

    /// <summary>The topmost canvas above, or this one.</summary>
    public Canvas Root => Transform.Parent is { } parent && parent.Object.GetAbove<Canvas>(true) is { } above ? above.Root : this;

    public bool IsRoot => ReferenceEquals(Root, this);

    /// <summary>What it shows, from the back; each graphic's depth is its place here.</summary>
    public IReadOnlyList<Graphic> Graphics
    {
        get
        {
            World.Interface.Prepare();
            return content.Graphics;
        }
    }

    public override bool IsOverlay =>
        Root is var root && (root.Space == CanvasSpace.Screen || (root.Space == CanvasSpace.Camera && root.Camera == null));

    /// <summary>The camera that turns points of the screen into points on it; none over the screen.</summary>
    public Camera? PointerCamera => IsOverlay ? null : Root.Camera is var camera && camera != null ? camera : World.MainCamera;

    /// <summary>
    /// Real pixels that a unit of the world takes at some place, as its camera sees it; in steps, so that text is not painted for every
    /// distance.
    /// </summary>
    internal float PixelsAt(Vector3 point)
    {
        var camera = PointerCamera;
        if (camera == null) return 1;
        var distance = camera.WorldToView(point).Z;
        var height = Vector3.Distance(camera.ViewToWorld(new(0.5f, 0, distance)), camera.ViewToWorld(new(0.5f, 1, distance)));
        var pixels = height > 0 ? camera.ViewSize.Y * World.Device.PixelScale / height : 1;
        return Root.Space == CanvasSpace.World ? MathF.Pow(2, MathF.Round(MathF.Log2(pixels) * 2) / 2) : pixels;
    }

    /// <summary>Whether it draws by itself, instead of as a part of the canvas above.</summary>
    internal bool DrawsItself => HasOwnOrder || IsRoot;

    /// <summary>Where a point of the world is seen on this canvas, from its pivot.</summary>
    public Vector2 WorldToCanvas(Vector3 point, Camera? seenBy = null)
    {
        var camera = seenBy == null ? World.MainCamera : seenBy;
        return camera == null ? default : Rectangle.WorldToLocal(point, camera, PointerCamera) ?? default;
    }

    /// <summary>
    /// One that fills a camera's view goes with it. Who marks things on it, after the camera has moved and before the next picture, would
    /// be off by that movement.
    /// </summary>
    internal void FollowCamera()
    {
        if (Root is { Space: CanvasSpace.Camera } root) root.Fit();
    }

    /// <summary>Fills the screen or its camera's view.</summary>
    internal void Fit()
    {
        if (known != (IsOverlay, HasOwnOrder))
        {
            known = (IsOverlay, HasOwnOrder);
            World.Interface.TreeChanged();
        }

        if (Space == CanvasSpace.World || !IsRoot) return;
        Object.Get<CanvasScaler>()?.Apply(this);
        var screen = World.Device.ScreenSize;
        if (IsOverlay)
        {
            var place = ClearArea;
            Rectangle.Drive(screen / ScaleFactor, new(place.Center, 0), Quaternion.Identity, ScaleFactor * place.Width / screen.X);
            return;
        }

        var pixels = Camera!.ViewSize;
        var low = Camera.ViewToWorld(new(0.5f, 0, PlaneDistance));
        var high = Camera.ViewToWorld(new(0.5f, 1, PlaneDistance));
        Rectangle.Drive(pixels / ScaleFactor, (low + high) / 2, Camera.Transform.Rotation,
            Vector3.Distance(low, high) / pixels.Y * ScaleFactor);
    }

    /// <summary>Where it lies on the screen: as large as it can be in the screen's own shape.</summary>
    private Rect ClearArea
    {
        get
        {
            var screen = World.Device.ScreenSize;
            var safe = World.Device.SafeArea;
            if (FillsScreen || safe.Width <= 0 || safe.Height <= 0) return new(0, 0, screen.X, screen.Y);
            var size = screen * MathF.Min(safe.Width / screen.X, safe.Height / screen.Y);
            var corner = safe.Min + (safe.Size - size) / 2;
            return new(corner.X, corner.Y, size.X, size.Y);
        }
    }

    /// <summary>The area of something on a canvas. What reaches from edge to edge there goes on to the edges of the screen.</summary>
    internal static Rect Reach(Rectangle part)
    {
        const float near = 1.5f;
        var area = part.Area;
        if (part.Object.World is not { } world || world.Device.SafeArea.Size == world.Device.ScreenSize) return area;
        if (part.Object.GetAbove<Canvas>(true) is not { Root: { IsOverlay: true, FillsScreen: false } root }) return area;
        var screen = world.Device.ScreenSize;
        // What is still small, or has no height yet, will grow.
        var (clear, scale) = (root.ClearArea, Vector3.Max(part.WorldScale, root.Transform.WorldScale));
        var low = part.ToWorld(new(area.Min, 0));
        var high = part.ToWorld(new(area.Max, 0));
        var left = low.X <= clear.X + near;
        var right = high.X >= clear.Max.X - near;
        var bottom = low.Y <= clear.Y + near;
        var top = high.Y >= clear.Max.Y - near;
        if (!(left && right) && !(bottom && top)) return area;
        var min = new Vector2(left ? MathF.Max(0, low.X) : 0, bottom ? MathF.Max(0, low.Y) : 0) / new Vector2(scale.X, scale.Y);
        var max = new Vector2(right ? MathF.Max(0, screen.X - high.X) : 0,
            top ? MathF.Max(0, screen.Y - high.Y) : 0) / new Vector2(scale.X, scale.Y);
        return new(area.X - min.X, area.Y - min.Y, area.Width + min.X + max.X, area.Height + min.Y + max.Y);
    }

    internal void Collect() => content.Collect(this);

    protected override void OnEnable()
    {
        base.OnEnable();
        World.Interface.Add(this);
        Fit();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        World.Interface.Remove(this);
    }

    protected override void OnParentChanged() => Object.World?.Interface.TreeChanged();

    protected override void OnDraw(Painter painter)
    {
        // Other cameras would see a small one hang in the world.
        if (Root is { Space: CanvasSpace.Camera } root && root.Camera != painter.Camera) return;
        // What ends with this frame would be seen through the screen that takes its place.
        if (DrawsItself && !World.IsEnding(Object)) content.Draw(painter);
    }
}
