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

    public void DrawSprite()
    {
        var outline = col!.Points;
        var (low, high) = (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
        sr!.Sprite = new(DrawTexture(tex!, [.. outline.Select(point => (point - low) * PixelsPerUnit)], (high - low) * PixelsPerUnit), pixelsPerUnit: PixelsPerUnit);
        sr.Transform.LocalPosition = col.Transform.LocalPosition + new Vector3((low + high) / 2, 0);
    }

    protected override void OnStart() => DrawSprite();

    /// <param name="outline">In pixels.</param>
    public static Texture DrawTexture(Texture source, IReadOnlyList<Vector2> outline, Vector2 size)
    {
        var made = new Texture((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        var crossings = new List<float>();
        for (var y = 0; y < made.Height; y++)
        {
            crossings.Clear();
            for (int i = 0, j = outline.Count - 1; i < outline.Count; j = i++)
            {
                var (a, b) = (outline[i], outline[j]);
                if (y < a.Y != y < b.Y) crossings.Add(a.X + (y - a.Y) * (b.X - a.X) / (b.Y - a.Y));
            }

            crossings.Sort();
            for (var i = 0; i + 1 < crossings.Count; i += 2)
                for (var x = (int)MathF.Ceiling(crossings[i]); x < crossings[i + 1] && x < made.Width; x++) made[x, y] = source[x % source.Width, y % source.Height];
        }

        made.Apply();
        return made;
    }
}
