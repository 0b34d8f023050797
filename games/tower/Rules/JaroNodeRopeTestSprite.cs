using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Paints the ground inside an outline, from a picture that repeats.</summary>
public sealed class JaroNodeRopeTestSprite : QuibMono
{
    private const float PixelsPerUnit = 100;

    public SpriteRenderer? sr;

    /// <summary>Repeated over the ground.</summary>
    public Texture? tex;

    /// <summary>Its points are the outline.</summary>
    public PolygonCollider2D? col;

    /// <summary>An outline in pixels, and how large a picture of it is.</summary>
    public readonly record struct TextureData(int width, int height, Vector2[] array);

    /// <summary>The middle of the outline that was measured last.</summary>
    public Vector3 offsetPos { get; private set; }

    public void DrawSprite()
    {
        sr!.Sprite = SwitchTexture(DrawTexture(tex!, col!.Points));
        sr.Transform.LocalPosition = col.Transform.LocalPosition + offsetPos;
    }

    public Texture DrawTexture(Texture source, IReadOnlyList<Vector2> outline)
    {
        var (width, height, array) = GetPixelArray(outline);
        var job = new MyJob(width, height, source.Width, source.Height, array, PixelsOf(source), new Color[width * height]);
        job.Execute();
        return DrawTextureQuick(width, height, job.colors);
    }

    /// <summary>A picture of the outline's size with pixels that are known already.</summary>
    public Texture DrawTextureQuick(IReadOnlyList<Vector2> outline, Color[] pixels)
    {
        var (width, height, _) = GetPixelArray(outline);
        return DrawTextureQuick(width, height, pixels);
    }

    public Color[] GetTexPixels() => PixelsOf(DrawTexture(tex!, col!.Points));

    public TextureData GetPixelArray(IReadOnlyList<Vector2> outline)
    {
        if (outline.Count == 0) return new(0, 0, []);
        var low = outline.Aggregate(Vector2.Min);
        var high = outline.Aggregate(Vector2.Max);
        offsetPos = new((low + high) / 2, 0);
        var size = (high - low) * PixelsPerUnit;
        return new((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y), [.. outline.Select(point => (point - low) * PixelsPerUnit)]);
    }

    public static Sprite SwitchTexture(Texture texture) => new(texture, pixelsPerUnit: PixelsPerUnit);

    protected override void OnStart() => DrawSprite();

    private static Texture DrawTextureQuick(int width, int height, Color[] pixels)
    {
        var made = new Texture(width, height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) made[x, y] = pixels[x + y * width];
        made.Apply();
        return made;
    }

    private static Color[] PixelsOf(Texture texture)
    {
        var pixels = new Color[texture.Width * texture.Height];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = texture[i % texture.Width, i / texture.Width];
        return pixels;
    }
}

/// <summary>Fills an outline with a picture that repeats. It touches nothing but its own pixels, so any thread can do it.</summary>
/// <param name="width">Of what is painted.</param>
/// <param name="width1">Of the picture.</param>
/// <param name="array">The outline in pixels.</param>
/// <param name="colors1">The picture, row by row.</param>
/// <param name="colors">What is painted; clear outside of the outline.</param>
public readonly record struct MyJob(int width, int height, int width1, int height1, Vector2[] array, Color[] colors1, Color[] colors)
{
    public void Execute()
    {
        Array.Clear(colors);
        var crossings = new List<float>();
        for (var y = 0; y < height; y++)
        {
            crossings.Clear();
            for (int i = 0, j = array.Length - 1; i < array.Length; j = i++)
                if (Crossing(array[i], array[j], y) is { } x) crossings.Add(x);
            crossings.Sort();
            for (var i = 0; i + 1 < crossings.Count; i += 2)
                for (var x = Math.Max(0, (int)MathF.Ceiling(crossings[i])); x < crossings[i + 1] && x < width; x++)
                    colors[x + y * width] = GetColor(colors1, width1, height1, x, y);
        }
    }

    /// <summary>What lies on the left or lower edge is inside.</summary>
    public static bool InPolygon(Vector2 point, IReadOnlyList<Vector2> outline)
    {
        var isInside = false;
        for (int i = 0, j = outline.Count - 1; i < outline.Count; j = i++) isInside ^= point.X < Crossing(outline[i], outline[j], point.Y);
        return isInside;
    }

    /// <summary>A pixel of a picture that repeats to both sides.</summary>
    public static Color GetColor(Color[] colors, int width, int height, int x, int y) => colors[x % width + width * (y % height)];

    /// <summary>Where an edge crosses a row.</summary>
    private static float? Crossing(Vector2 a, Vector2 b, float y) => y < a.Y != y < b.Y ? a.X + (y - a.Y) * (b.X - a.X) / (b.Y - a.Y) : null;
}
