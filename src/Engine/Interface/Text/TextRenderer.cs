namespace Engine;

/// <summary>Text in the world: on signs, gates and above heads. It lies in the x and y of its object.</summary>
public sealed class TextRenderer : Renderer
{
    private static readonly Material Letters = new("text")
    {
        Name = "Letters", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true,
    };

    /// <summary>In real pixels; what comes nearer is enlarged.</summary>
    private const float LargestLetter = 200;

    private readonly List<FlatVertex> corners = [];
    private readonly List<int> triangles = [];
    private TextGenerator? generator;
    private (string Text, TextSettings How, int Generation) built;

    public string Text = "";

    /// <summary>Its size counts in units of which <see cref="UnitsPerMeter"/> are one of the world.</summary>
    public TextSettings Settings = new() { Size = 100, Alignment = TextAlignment.MiddleCenter, Wraps = false };

    public float UnitsPerMeter = 100;

    public Color Color
    {
        get => Settings.Color;
        set => Settings.Color = value;
    }

    public override Bounds LocalBounds
    {
        get
        {
            var bounds = default(Bounds);
            if (Text.Length > 0) Build(1);
            foreach (var corner in corners) bounds = bounds.With(corner.Position / UnitsPerMeter);
            return bounds;
        }
    }

    protected override Material DefaultMaterial => Letters;

    protected override void OnDraw(Painter painter)
    {
        if (Text.Length == 0) return;
        var scale = Transform.WorldScale.Y / UnitsPerMeter;
        Build(MathF.Abs(painter.PixelsPerMeter(Transform.Position) * scale));
        if (corners.Count == 0) return;
        painter.Triangles(
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(corners),
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(triangles),
            UsedMaterial!, World.Device.Glyphs.Texture, Matrix4x4.CreateScale(1 / UnitsPerMeter) * Transform.Matrix);
    }

    /// <param name="pixels">Real ones a unit. Letters are painted in steps of that, so that a moving camera does not paint them each
    /// frame.</param>
    private void Build(float pixels)
    {
        // Right before the camera letters would fill the atlas, and nobody reads them there.
        var most = Math.Clamp(LargestLetter / Settings.Size, 0.05f, 8);
        var step = MathF.Min(MathF.Pow(1.5f, MathF.Ceiling(MathF.Log(Math.Clamp(pixels, 0.05f, most), 1.5f))), most);
        var glyphs = World.Device.Glyphs;
        var wanted = (Text, Settings with { PixelScale = step }, glyphs.Generation);
        if (wanted.Equals(built)) return;
        built = wanted;
        corners.Clear();
        triangles.Clear();
        generator ??= new(glyphs);
        generator.Generate(Text, built.How);
        // Outlines lie below all letters.
        if (Settings.OutlineWidth > 0) Add(Settings.OutlineColor);
        Add(null);
        built.Generation = glyphs.Generation;
    }

    private void Add(Color? outline)
    {
        foreach (ref readonly var quad in generator!.Quads)
        {
            if (quad.IsImage) continue;
            var first = corners.Count;
            ReadOnlySpan<Corner> four = [quad.BottomLeft, quad.TopLeft, quad.TopRight, quad.BottomRight];
            foreach (ref readonly var corner in four)
                corners.Add(new(corner.Position, outline is null ? corner.Uv : corner.Uv2, outline?.Packed ?? corner.Color));
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
