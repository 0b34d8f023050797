using System.Runtime.InteropServices;

namespace Kit;

/// <summary>
/// A soft round body through some places of the world, as thick at each of its rings as one likes: a snake, an arm of rubber. Give it new
/// <see cref="Anchors"/> in each frame, and then the <see cref="Radii"/> of all rings.
/// </summary>
public sealed class SoftTube : Renderer
{
    /// <summary>Rings that round off an end.</summary>
    private const int Ends = 4;

    private static readonly Material Lit = new("lit") { Name = "Tube" };

    public int Sides = 18;

    /// <summary>Rings from anchor to anchor.</summary>
    public int Steps = 8;

    /// <summary>From ring to ring, again and again.</summary>
    public List<Color> Coat = [Color.White];

    /// <summary>What it feels like, for the engine's own art: the highest byte of <see cref="Mesh.Colors"/>.</summary>
    public int Finish;

    public bool CastsShadow = true;

    [NotStored] public List<Vector3> Anchors = [];

    /// <summary>One for each ring; see <see cref="RingCount"/>.</summary>
    [NotStored] public List<float> Radii = [];

    /// <summary>How much brighter it is at each anchor; empty for nowhere.</summary>
    [NotStored] public List<float> Glow = [];

    private readonly Mesh mesh = new() { Name = "Tube" };
    private int frame = -1;

    public int RingCount => Math.Max(0, (Anchors.Count - 1) * Steps + 1);

    public override Bounds Bounds => mesh.Bounds;

    public override Bounds LocalBounds => mesh.Bounds.Transform(Transform.InverseMatrix);

    protected override Material DefaultMaterial => Lit;

    protected override void OnDraw(Painter painter)
    {
        var material = UsedMaterial;
        if (Anchors.Count < 2 || material == null) return;
        if (frame != Clock.Frame)
        {
            frame = Clock.Frame;
            Build(CollectionsMarshal.AsSpan(Anchors));
        }

        painter.Values = HasValues ? Values : null;
        painter.Mesh(mesh, 0, material, Matrix4x4.Identity, CastsShadow);
    }

    private void Build(ReadOnlySpan<Vector3> way)
    {
        var rings = RingCount + 2 * Ends;
        if (mesh.Positions.Count != rings * Sides) Tile(rings);
        var places = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var colors = CollectionsMarshal.AsSpan(mesh.Colors);
        var side = default(Vector3);
        var ahead = Vector3.UnitX;
        var finish = (uint)Finish << 24;
        for (var ring = 0; ring < rings; ring++)
        {
            var step = Math.Clamp(ring - Ends, 0, rings - 1 - 2 * Ends);
            var i = Math.Min(step / Steps, way.Length - 2);
            var share = step / (float)Steps - i;
            var before = way[Math.Max(i - 1, 0)];
            var from = way[i];
            var to = way[i + 1];
            var after = way[Math.Min(i + 2, way.Length - 1)];
            var at = Spline.Curve(before, from, to, after, share);
            var slope = Spline.Curve(before, from, to, after, share + 0.05f) - Spline.Curve(before, from, to, after, share - 0.05f);
            if (slope.LengthSquared() > 1e-10f) ahead = Vector3.Normalize(slope);

            // The side is carried along and only leans as the way leans: no twist.
            if (ring == 0) side = Vector3.Cross(ahead, MathF.Abs(ahead.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead));
            var up = Vector3.Cross(ahead, side);

            var end = ring < Ends ? ring - Ends : Math.Max(ring - (rings - 1 - Ends), 0);
            var (forth, wide) = MathF.SinCos(end * MathF.PI / 2 / Ends);
            var radius = step < Radii.Count ? Radii[step] : 0.1f;
            var light = i + 1 < Glow.Count ? float.Lerp(Glow[i], Glow[i + 1], share) : 0;
            var color = Color.Lerp(Coat[step % Coat.Count], Color.White, light).Packed & 0xFFFFFF | finish;
            for (var corner = 0; corner < Sides; corner++)
            {
                var (y, x) = MathF.SinCos(corner * MathF.Tau / Sides);
                var normal = (side * x + up * y) * wide + ahead * forth;
                var place = ring * Sides + corner;
                places[place] = at + normal * radius;
                normals[place] = normal;
                colors[place] = color;
            }
        }

        mesh.Apply();
    }

    /// <summary>Triangles stay while the number of rings does.</summary>
    private void Tile(int rings)
    {
        mesh.Clear();
        CollectionsMarshal.SetCount(mesh.Positions, rings * Sides);
        CollectionsMarshal.SetCount(mesh.Normals, rings * Sides);
        CollectionsMarshal.SetCount(mesh.Colors, rings * Sides);
        for (var ring = 1; ring < rings; ring++)
            for (var corner = 0; corner < Sides; corner++)
            {
                var a = (ring - 1) * Sides + corner;
                var b = (ring - 1) * Sides + (corner + 1) % Sides;
                mesh.AddTriangles(a, b, a + Sides, b, b + Sides, a + Sides);
            }
    }
}
