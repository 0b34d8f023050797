namespace Engine;

/// <summary>A soft dark spot on the ground below its object. It makes toys stand instead of float, and costs next to nothing.</summary>
public sealed class BlobShadow : Renderer
{
    private static readonly Material Spot =
        new("blob") { Queue = Material.Queues.Solid + 400, Blending = Blending.Alpha, WritesDepth = false };

    public float Radius = 0.7f;
    public Color Color = Color.Rgb(0x3B2A63, 0.35f);

    /// <summary>The height of the ground in the world.</summary>
    public float Ground;

    /// <summary>So high above the ground it has faded away.</summary>
    public float FadeHeight = 4;

    public override Bounds LocalBounds => Bounds.Around(Vector3.Zero, new(Radius * 2, 0, Radius * 2));

    protected override Material DefaultMaterial => Spot;

    protected override void OnDraw(Painter painter)
    {
        var place = Transform.Position;
        var left = 1 - Math.Clamp((place.Y - Ground) / FadeHeight, 0, 1);
        if (left <= 0) return;
        // Wider and paler as its object rises, as real ones do.
        var radius = Radius * (1.6f - 0.6f * left);
        var color = Color.Fade(Color.A * left).Packed;
        // A little above the ground, and more so when seen from far away.
        var height = Ground + 0.01f + 0.0006f * Vector3.Distance(place, painter.Eye);
        var corners = painter.Quads(1, UsedMaterial!, null);
        corners[0] = new(new(place.X - radius, height, place.Z - radius), new(0, 0), color);
        corners[1] = new(new(place.X - radius, height, place.Z + radius), new(0, 1), color);
        corners[2] = new(new(place.X + radius, height, place.Z + radius), new(1, 1), color);
        corners[3] = new(new(place.X + radius, height, place.Z - radius), new(1, 0), color);
    }
}
