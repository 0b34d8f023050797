using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Shows the <see cref="ParticleRope"/> on its object as a round cord of two colours, laid into each other.</summary>
public sealed class RopeTube : Tube
{
    /// <summary>Times the radius of the rope.</summary>
    public float Thickness = 1;

    public Color Light = Color.White;
    public Color Dark = Color.White;

    /// <summary>Rings after which the two colours have gone once round.</summary>
    public int Lay = 18;

    private readonly List<Vector3> points = [];
    private ParticleRope? rope;

    protected override int Parts => 3;

    protected override int Ends => 3;

    protected override ReadOnlySpan<Vector3> FindWay()
    {
        if (rope == null) rope = Get<ParticleRope>();
        if (rope == null) return default;
        rope.CopyShown(points);
        return CollectionsMarshal.AsSpan(points);
    }

    protected override float RadiusOf(int ring) => rope!.Radius * Thickness;

    protected override void Paint(Span<uint> corners, bool isNew)
    {
        if (!isNew) return;
        var light = PackedOf(Light);
        var dark = PackedOf(Dark);
        var lay = Math.Max(Lay, 1);
        for (var i = 0; i < corners.Length; i++) corners[i] = (i % Sides * lay / Sides + i / Sides) % lay < lay / 2 ? light : dark;
    }
}
