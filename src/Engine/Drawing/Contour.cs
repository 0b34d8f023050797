namespace Engine;

/// <summary>A line round the whole of its object and all below it. What others hide of it shines through them.</summary>
public sealed class Contour : Renderer
{
    /// <summary>Marks what is done already. Masks of content use the lower bits.</summary>
    private const int Bit = 128;

    private static readonly Stencil Once = new(Bit, Comparison.NotEqual, StencilChange.Replace, Bit, Bit);

    private static readonly Material Seen = new("contour")
    {
        Queue = Material.Queues.Clear + 100, IsInvisible = true, WritesDepth = false, Stencil = Once with { Passes = Comparison.Always },
    };

    private readonly Material hidden = Flat(101), line = Flat(102);

    public Color Color = Color.White;

    /// <summary>Of the line, as a share of the picture's height.</summary>
    public float Width = 0.003f;

    /// <summary>How much of what is hidden shines through.</summary>
    public float Glow = 0.5f;

    /// <summary>Also those that are not shown so far: a weapon may be taken up later.</summary>
    private MeshRenderer[]? parts;

    public override Bounds LocalBounds => Bounds.Around(Vector3.Zero, new(4));

    /// <summary>Looks again at what hangs below the object.</summary>
    public void Gather() => parts = Object.GetAllBelow<MeshRenderer>(true);

    protected override void OnDraw(Painter painter)
    {
        if (Color.A <= 0) return;
        if (parts is null) Gather();
        hidden.Color = Color.Fade(Color.A * Glow);
        line.Color = Color;
        line.Values.Set("_Width", Width * 2);
        Paint(painter, Seen);
        Paint(painter, hidden);
        Paint(painter, line);
    }

    private static Material Flat(int order) => new("contour")
    {
        Queue = Material.Queues.Clear + order, Blending = Blending.Alpha, IsTwoSided = true, WritesDepth = false, TestsDepth = false,
        Stencil = Once,
    };

    private void Paint(Painter painter, Material material)
    {
        foreach (var part in parts!)
            if (!part.IsDestroyed && part.IsActive && part.Mesh != null) painter.Mesh(part.Mesh, 0, material, part.Transform.Matrix);
    }
}
