namespace Engine;

public enum ImageKind
{
    Simple,

    /// <summary>The edges that the sprite names keep their size.</summary>
    Sliced,

    /// <summary>Repeated instead of stretched.</summary>
    Tiled,

    /// <summary>Only a part is seen: bars, clocks.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,

    /// <summary>A quarter turn about a corner.</summary>
    Radial90,

    /// <summary>A half turn about the middle of an edge.</summary>
    Radial180,

    /// <summary>A whole turn about the middle.</summary>
    Radial360,
}

/// <summary>Where a fill begins. For corners: bottom left, top left, top right, bottom right.</summary>
public enum FillOrigin
{
    Bottom,
    Left,
    Top,
    Right,
}

/// <summary>Shows a sprite, or a plain colour without one.</summary>
public partial class Image : Graphic, ILayoutItem
{
    [Stored] private Sprite? sprite;
    [Stored] private ImageKind kind;
    [Stored] private FillMethod fillMethod = FillMethod.Radial360;
    [Stored] private FillOrigin fillOrigin;
    [Stored] private float fill = 1;
    [Stored] private bool isClockwise = true;
    [Stored] private bool keepsAspect;
    [Stored] private bool fillsCenter = true;
    [Stored] private Sprite? overrideSprite;

    public Sprite? Sprite
    {
        get => sprite;
        set => Change(ref sprite, value);
    }

    /// <summary>Shown instead of <see cref="Sprite"/> while it is set, as controls do.</summary>
    public Sprite? OverrideSprite
    {
        get => overrideSprite;
        set => Change(ref overrideSprite, value);
    }

    public ImageKind Kind
    {
        get => kind;
        set => Change(ref kind, value);
    }

    public FillMethod FillMethod
    {
        get => fillMethod;
        set => Change(ref fillMethod, value);
    }

    public FillOrigin FillOrigin
    {
        get => fillOrigin;
        set => Change(ref fillOrigin, value);
    }

    /// <summary>How much is seen, always 0 to 1.</summary>
    public float Fill
    {
        get => fill;
        set => Change(ref fill, Math.Clamp(value, 0, 1));
    }

    public bool IsClockwise
    {
        get => isClockwise;
        set => Change(ref isClockwise, value);
    }

    /// <summary>Fits a simple or filled picture into the rectangle instead of stretching it.</summary>
    public bool KeepsAspect
    {
        get => keepsAspect;
        set => Change(ref keepsAspect, value);
    }

    /// <summary>Whether a sliced or tiled picture has its middle part.</summary>
    public bool FillsCenter
    {
        get => fillsCenter;
        set => Change(ref fillsCenter, value);
    }

    public Sprite? ShownSprite => overrideSprite != null ? overrideSprite : sprite;

    public override Texture? Texture => ShownSprite is var shown && shown != null ? shown.Texture : null;

    /// <summary>Pixels of the sprite in a unit of the canvas; in a template, in that of a usual one.</summary>
    public float PixelsPerUnit => ShownSprite is var shown && shown != null
        ? shown.PixelsPerUnit / (Canvas is var canvas && canvas != null ? canvas.ReferencePixelsPerUnit : 100)
        : 1;

    public override void SetNativeSize()
    {
        var shown = ShownSprite;
        if (shown == null) return;
        Rectangle.AnchorMax = Rectangle.AnchorMin;
        Rectangle.SizeDelta = FrameSize(shown) / PixelsPerUnit;
        SetAllDirty();
    }

    public virtual LayoutSize AskedSize(int axis)
    {
        var shown = ShownSprite;
        if (shown == null) return LayoutSize.None;
        var border = kind is ImageKind.Sliced or ImageKind.Tiled ? shown.Border - shown.Overhang : default;
        var size = kind is ImageKind.Sliced or ImageKind.Tiled ? new Vector2(border.X + border.Z, border.Y + border.W) : FrameSize(shown);
        return new(-1, size[axis] / PixelsPerUnit);
    }

    /// <summary>The size that layouts know: without soft shadows round it.</summary>
    private static Vector2 FrameSize(Sprite sprite) =>
        sprite.Area.Size - new Vector2(sprite.Overhang.X + sprite.Overhang.Z, sprite.Overhang.Y + sprite.Overhang.W);

    private void Change<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        SetVerticesDirty();
    }
}

/// <summary>Shows a whole texture or a part of it, such as what a camera draws.</summary>
public class RawImage : Graphic
{
    [Stored] private Texture? texture;
    [Stored] private Rect uv = new(0, 0, 1, 1);

    public override Texture? Texture => texture;

    public Texture? Picture
    {
        get => texture;
        set
        {
            texture = value;
            SetVerticesDirty();
        }
    }

    /// <summary>The part that is seen, in shares of the texture; beyond 1 it repeats if the texture does.</summary>
    public Rect Uv
    {
        get => uv;
        set
        {
            uv = value;
            SetVerticesDirty();
        }
    }

    public override void SetNativeSize()
    {
        if (texture == null) return;
        Rectangle.AnchorMax = Rectangle.AnchorMin;
        Rectangle.SizeDelta = new Vector2(texture.Width, texture.Height) * uv.Size;
    }

    protected override void BuildMesh(MeshBuffer mesh) => mesh.AddQuad(Rectangle.Area, uv, Color.Packed);
}

/// <summary>Shows nothing, but can be touched.</summary>
public class TouchArea : Graphic
{
    protected override void BuildMesh(MeshBuffer mesh) { }
}
