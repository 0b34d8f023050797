namespace Engine;

public enum SpriteStyle
{
    /// <summary>In its own size.</summary>
    Plain,

    /// <summary>Stretched to a size; the borders keep theirs.</summary>
    Sliced,

    /// <summary>Repeated over a size, between the borders if it has some.</summary>
    Tiled,
}

/// <summary>What the masks of the world do to a sprite.</summary>
public enum Masking
{
    None,
    VisibleInside,
    VisibleOutside,
}

/// <summary>Shows a picture flat in the x and y of its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    /// <summary>For all flat pictures without a material of their own.</summary>
    public static readonly Material Plain = new("sprite")
    {
        Name = "Sprite", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true,
    };

    public Sprite? Sprite;
    public Color Color = Color.White;
    public bool IsFlippedX;
    public bool IsFlippedY;
    public SpriteStyle Style;

    /// <summary>In its own units; for sliced and tiled pictures.</summary>
    public Vector2 Size = Vector2.One;

    public Masking Masking;

    public override Bounds LocalBounds
    {
        get
        {
            if (Sprite == null) return default;
            var area = Area(Sprite);
            return new(new(area.Min, 0), new(area.Max, 0));
        }
    }

    protected override Material DefaultMaterial => Plain;

    protected override void OnDraw(Painter painter)
    {
        if (Sprite is not { IsDestroyed: false } sprite || Color.A <= 0) return;
        if (Masking != Masking.None) painter.Stencil = SpriteMask.Inside(Masking == Masking.VisibleInside);
        var material = HasMaterials ? UsedMaterial! : Plain;
        if (Style == SpriteStyle.Plain)
        {
            var (area, uv) = painter.ShapeOf(sprite);
            Quad(painter.Quads(1, material, sprite.Texture), area, uv);
        }
        else
        {
            Slices.Paint(painter, material, sprite, Area(sprite), Style == SpriteStyle.Tiled, this);
        }
    }

    /// <summary>Fills in four corners.</summary>
    internal void Quad(Span<FlatVertex> corners, in Rect area, in Rect uv)
    {
        var place = Place;
        var color = Color.Packed;
        var u = uv.X + uv.Width;
        var v = uv.Y + uv.Height;
        if (place.Parent is null && place.LocalRotation.IsIdentity)
        {
            // The usual flat picture needs no matrix.
            var (scale, middle) = (place.LocalScale, place.LocalPosition);
            if (IsFlippedX) scale.X = -scale.X;
            if (IsFlippedY) scale.Y = -scale.Y;
            var left = middle.X + scale.X * area.X;
            var bottom = middle.Y + scale.Y * area.Y;
            var rightEdge = left + scale.X * area.Width;
            var top = bottom + scale.Y * area.Height;
            corners[3] = new(new(rightEdge, bottom, middle.Z), new(u, uv.Y), color);
            corners[0] = new(new(left, bottom, middle.Z), new(uv.X, uv.Y), color);
            corners[1] = new(new(left, top, middle.Z), new(uv.X, v), color);
            corners[2] = new(new(rightEdge, top, middle.Z), new(u, v), color);
            return;
        }

        var m = place.Matrix;
        var right = new Vector3(m.M11, m.M12, m.M13);
        var up = new Vector3(m.M21, m.M22, m.M23);
        if (IsFlippedX) right = -right;
        if (IsFlippedY) up = -up;
        var corner = m.Translation + right * area.X + up * area.Y;
        right *= area.Width;
        up *= area.Height;
        corners[3] = new(corner + right, new(u, uv.Y), color);
        corners[0] = new(corner, new(uv.X, uv.Y), color);
        corners[1] = new(corner + up, new(uv.X, v), color);
        corners[2] = new(corner + up + right, new(u, v), color);
    }

    private Rect Area(Sprite sprite)
    {
        var size = Style == SpriteStyle.Plain ? sprite.Size : Size;
        return new(-size.X * sprite.Pivot.X, -size.Y * sprite.Pivot.Y, size.X, size.Y);
    }
}
