/*
 * Draws its picture's quad with a material that marks one stencil bit. SpriteRenderer gets from
 * Inside the test that compares this bit. Masks must therefore be drawn first, which the low
 * sorting layer and the background queue are for.
 */
namespace Engine;

/// <summary>Lets sprites show only inside, or only outside, of its own picture. Several masks add up.</summary>
public sealed class SpriteMask : Renderer
{
    private const int Bit = 0x40;
    private const int BelowAll = -8;

    private static readonly Material Hole = MakeHole();

    public Sprite? Sprite;

    public SpriteMask() => SortingLayer = BelowAll;

    public override Bounds LocalBounds => Sprite == null ? default : Bounds.Around(Vector3.Zero, new(Sprite.Size, 0));

    /// <summary>
    /// Compares the bit 0x40 alone: inside expects it set, outside expects 0, so other stencil bits
    /// make no difference.
    /// </summary>
    internal static Stencil Inside(bool inside) => new(inside ? Bit : 0, Comparison.Equal, StencilChange.Keep, Bit);

    protected override void OnDraw(Painter painter)
    {
        if (Sprite == null) return;
        var size = Sprite.Size;
        var uv = Sprite.Uv;
        var matrix = Transform.Matrix;
        // Puts the pivot on the object's origin: a size of 2 with a pivot of 0.5 spans -1 to 1.
        var low = -size * Sprite.Pivot;
        var corners = painter.Quads(1, Hole, Sprite.Texture);
        corners[0] = new(Vector3.Transform(new(low, 0), matrix), uv.Min, uint.MaxValue);
        corners[1] = new(Vector3.Transform(new(low.X, low.Y + size.Y, 0), matrix), new(uv.X, uv.Y + uv.Height), uint.MaxValue);
        corners[2] = new(Vector3.Transform(new(low + size, 0), matrix), uv.Max, uint.MaxValue);
        corners[3] = new(Vector3.Transform(new(low.X + size.X, low.Y, 0), matrix), new(uv.X + uv.Width, uv.Y), uint.MaxValue);
    }

    private static Material MakeHole()
    {
        // Always with Replace sets the bit again where masks overlap, so they join instead of
        // cancelling out.
        var hole = new Material("sprite")
        {
            Name = "Mask", Queue = Material.Queues.Background, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
            IsInvisible = true,
            Stencil = new(Bit, Comparison.Always, StencilChange.Replace, Bit, Bit),
        };
        hole.SetKeyword("CUT", true);
        return hole;
    }
}
