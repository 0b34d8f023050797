using System.Runtime.InteropServices;

namespace Kit;

/// <summary>
/// A soft round body through some places of the world, as thick at each of its rings as one likes: a snake, an arm of rubber. Give it new
/// <see cref="Anchors"/> in each frame, and then the <see cref="Radii"/> of all rings.
/// </summary>
public sealed class SoftTube : Tube
{
    /// <summary>Rings from anchor to anchor.</summary>
    public int Steps = 8;

    /// <summary>From ring to ring, again and again.</summary>
    public List<Color> Coat = [Color.White];

    [NotStored] public List<Vector3> Anchors = [];

    /// <summary>One for each ring; see <see cref="RingCount"/>.</summary>
    [NotStored] public List<float> Radii = [];

    /// <summary>How much brighter it is at each anchor; empty for nowhere.</summary>
    [NotStored] public List<float> Glow = [];

    public int RingCount => Math.Max(0, (Anchors.Count - 1) * Steps + 1);

    protected override int Parts => Steps;

    protected override int Ends => 4;

    protected override ReadOnlySpan<Vector3> FindWay() => CollectionsMarshal.AsSpan(Anchors);

    protected override float RadiusOf(int ring) => ring < Radii.Count ? Radii[ring] : 0.1f;

    protected override void Paint(Span<uint> corners, bool isNew)
    {
        for (var i = 0; i < corners.Length; i += Sides)
        {
            var ring = Math.Clamp(i / Sides - Ends, 0, RingCount - 1);
            var anchor = Math.Min(ring / Steps, Anchors.Count - 2);
            var light = anchor + 1 < Glow.Count ? float.Lerp(Glow[anchor], Glow[anchor + 1], ring / (float)Steps - anchor) : 0;
            corners.Slice(i, Sides).Fill(PackedOf(Color.Lerp(Coat[ring % Coat.Count], Color.White, light)));
        }
    }
}
