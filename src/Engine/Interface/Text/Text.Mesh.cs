namespace Engine;

public partial class Text
{
    /// <summary>In real pixels, among things: right before a camera letters would fill the atlas, and nobody reads them there.</summary>
    private const float LargestLetter = 200;

    private TextGenerator? generator;
    private TextGenerator? measuring;
    private (int Transform, int Eye, float Device) seenScale;
    private float scale;
    private float lastScale;
    private int generation;
    private int painted;
    private (float Width, float Height, float Room) preferred;

    /// <summary>What was laid out last: source and line of each quad, lines, carets.</summary>
    public TextGenerator Layout => generator ??= new(World.Device.Glyphs);

    /// <summary>Units of the text in a unit of its rectangle.</summary>
    public float PixelsPerUnit => 1;

    /// <summary>The size that it takes up without a limit to its width.</summary>
    public float PreferredWidth => Measured().Width;

    /// <summary>Its height with the present width.</summary>
    public float PreferredHeight => Measured().Height;

    public virtual LayoutSize AskedSize(int axis) => new(-1, axis == 0 ? PreferredWidth : PreferredHeight);

    public override Texture? Texture => World.Device.Glyphs.TextureOf(painted);

    public override Material UsedMaterial =>
        Material != null ? Material : IsOnScreen ? World.Interface.ScreenLetters : World.Interface.WorldLetters;

    /// <summary>What is laid out; derived classes may add to the content or take from it.</summary>
    protected virtual string ShownContent => Content;

    private protected override Color? LowerColor => settings.OutlineWidth > 0 ? settings.OutlineColor : null;

    /// <summary>Puts the text's zero on a whole pixel, so that its letters are shown as they were painted.</summary>
    private protected override Matrix4x4 PaintMatrix
    {
        get
        {
            var matrix = Transform.Matrix;
            if (!IsOnScreen || matrix.M12 != 0 || matrix.M21 != 0) return matrix;
            var pixels = World.Device.PixelScale;
            matrix.M41 = MathF.Round(matrix.M41 * pixels) / pixels;
            matrix.M42 = MathF.Round(matrix.M42 * pixels) / pixels;
            return matrix;
        }
    }

    /// <summary>The settings for a room of that size.</summary>
    public TextSettings Fitted(Vector2 extent) => settings with
    {
        Extent = extent, Pivot = Rectangle.Pivot, Color = Color, PixelScale = scale > 0 ? scale : 1,
    };

    protected override void BuildMesh(MeshBuffer mesh)
    {
        scale = PixelScale();
        generation = World.Device.Glyphs.Generation;
        Layout.Generate(ShownContent, Fitted(Rectangle.Size));
        painted = World.Device.Glyphs.Generation;
        foreach (ref readonly var quad in Layout.Quads) mesh.AddQuad(quad.TopLeft, quad.TopRight, quad.BottomRight, quad.BottomLeft);
    }

    protected override void OnEnable() => World.Interface.Add(this);

    protected override void OnDisable()
    {
        base.OnDisable();
        World.Interface.Remove(this);
    }

    /// <summary>Layouts ask often, and mostly nothing has changed.</summary>
    private (float Width, float Height, float Room) Measured()
    {
        if (preferred.Height > 0 && preferred.Room == Rectangle.Width) return preferred;
        measuring ??= new(World.Device.Glyphs);
        var how = Fitted(default) with { LeastSize = 0 };
        var size = measuring.Measure(ShownContent, how with { Wraps = false });
        if (Wraps && size.X > Rectangle.Width) size.Y = measuring.Measure(ShownContent, how with { Extent = new(Rectangle.Width, 0) }).Y;
        return preferred = (MathF.Ceiling(size.X * 8) / 8, size.Y, Rectangle.Width);
    }

    /// <summary>Lays it out anew when it has come to rest at another size on the screen, or its letters are gone.</summary>
    internal void FollowScreen()
    {
        if (generation != World.Device.Glyphs.Generation)
        {
            generation = World.Device.Glyphs.Generation;
            SetVerticesDirty();
        }

        var eye = IsOnScreen ? null : World.MainCamera;
        var now = (Transform.Version, eye == null ? 0 : eye.Transform.Version, World.Device.PixelScale);
        if (now == seenScale && lastScale == scale) return;
        seenScale = now;
        var wanted = PixelScale();
        if (wanted == lastScale && wanted != scale) SetVerticesDirty();
        lastScale = wanted;
    }

    /// <summary>Real pixels a unit of this text.</summary>
    private float PixelScale()
    {
        var canvas = Canvas;
        if (canvas == null) return 1;
        var own = MathF.Abs(Transform.WorldScale.Y);
        // Tweens and parents leave it a hair beside 1, where all letters would be painted once more.
        if (MathF.Abs(own - 1) < 0.001f) own = 1;
        // Wherever a camera comes to rest, the same size is never quite the same number.
        var result = canvas.IsOverlay ? own * World.Device.PixelScale
            : MathF.Round(canvas.PixelsAt(Transform.Position) * own * 256) / 256;
        if (canvas.Root.Space == CanvasSpace.World) result = MathF.Min(result, LargestLetter / Size);
        return result is > 0.01f and < 100 ? result : 1;
    }
}
