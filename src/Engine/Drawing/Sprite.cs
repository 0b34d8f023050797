namespace Engine;

/// <summary>A piece of a texture that is shown as one picture.</summary>
public sealed class Sprite : Asset
{
    public Texture? Texture;

    /// <summary>In pixels of the texture, from its lower left.</summary>
    public Rect Area;

    /// <summary>The point that lies on the object, 0 to 1 from the lower left.</summary>
    public Vector2 Pivot = new(0.5f);

    public float PixelsPerUnit = 100;

    /// <summary>Left, bottom, right, top, from the sides of the area: these edges keep their size when the picture is stretched.</summary>
    public Vector4 Border;

    /// <summary>What lies between the borders is laid side by side instead of stretched: stitches, dashes.</summary>
    public bool RepeatsMiddle;

    /// <summary>
    /// How far the picture reaches beyond the frame that layouts know: soft shadows. Left, bottom, right, top, in pixels.
    /// </summary>
    public Vector4 Overhang;

    /// <summary>How far inside that frame text and pictures should begin.</summary>
    public Vector4 Padding;

    /// <summary>For the loader.</summary>
    public Sprite() { }

    public Sprite(Texture texture, Rect? area = null, Vector2? pivot = null, float pixelsPerUnit = 100)
    {
        Texture = texture;
        Pivot = pivot ?? new(0.5f);
        PixelsPerUnit = pixelsPerUnit;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
    }

    /// <summary>Width and height in the units of the world.</summary>
    public Vector2 Size => Area.Size / PixelsPerUnit;

    /// <summary>Its area as shares of the texture.</summary>
    public Rect Uv => Texture is null ? new(0, 0, 1, 1)
        : new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height);
}
