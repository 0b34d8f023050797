using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A round body along a way through the world, built anew for each frame in which somebody sees it. Rings of corners lie round the way; those who
/// derive from it say how large they are, and of which colours.
/// </summary>
public abstract class Tube : Renderer
{
    private static readonly Material Lit = new("lit") { Name = "Tube" };

    /// <summary>Corners of a ring.</summary>
    public int Sides = 18;

    /// <summary>What it feels like, for the engine's own art: the highest byte of <see cref="Engine.Mesh.Colors"/>.</summary>
    public int Finish;

    public bool CastsShadow = true;

    private readonly Mesh mesh = new() { Name = "Tube" };
    private int frame = -1;
    private bool isTiled;

    public override Bounds Bounds => mesh.Bounds;

    public override Bounds LocalBounds => mesh.Bounds.Transform(Transform.InverseMatrix);

    protected override Material DefaultMaterial => Lit;

    /// <summary>Rings from point to point of the way.</summary>
    protected abstract int Parts { get; }

    /// <summary>Rings that round off an end. They are as the last one beside them.</summary>
    protected abstract int Ends { get; }

    /// <summary>The points of the way in this frame. With less than two there is nothing to see.</summary>
    protected abstract ReadOnlySpan<Vector3> FindWay();

    /// <param name="ring">Counted from the first point.</param>
    protected abstract float RadiusOf(int ring);

    /// <summary>Gives all corners their colours, ring by ring, with those of the ends.</summary>
    /// <param name="isNew">They have none yet; else they still have those of the frame before.</param>
    protected abstract void Paint(Span<uint> corners, bool isNew);

    protected uint PackedOf(Color color) => color.Packed & 0xFFFFFF | (uint)Finish << 24;

    /// <summary>Triangles and colours stay as long as nothing else is wanted.</summary>
    protected override void OnChanged() => isTiled = false;

    protected override void OnDraw(Painter painter)
    {
        if (UsedMaterial is not { } material) return;
        if (frame != Clock.Frame)
        {
            frame = Clock.Frame;
            var way = FindWay();
            if (way.Length > 1) Build(way);
            else mesh.Clear();
        }

        if (mesh.Positions.Count == 0) return;
        painter.Values = UsedValues;
        painter.Mesh(mesh, 0, material, Matrix4x4.Identity, CastsShadow);
    }

    private void Build(ReadOnlySpan<Vector3> way)
    {
        var last = (way.Length - 1) * Parts;
        var rings = last + 1 + 2 * Ends;
        var isNew = !isTiled || mesh.Positions.Count != rings * Sides;
        if (isNew) Tile(rings);
        var places = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var side = default(Vector3);
        var ahead = Vector3.UnitX;
        for (var ring = 0; ring < rings; ring++)
        {
            var step = Math.Clamp(ring - Ends, 0, last);
            var i = Math.Min(step / Parts, way.Length - 2);
            var share = step / (float)Parts - i;
            var before = way[Math.Max(i - 1, 0)];
            var from = way[i];
            var to = way[i + 1];
            var after = way[Math.Min(i + 2, way.Length - 1)];
            var at = Spline.Curve(before, from, to, after, share);
            var slope = Spline.Slope(before, from, to, after, share);
            if (slope.LengthSquared() > 1e-12f) ahead = Vector3.Normalize(slope);

            // The side is carried along and only leans as the way leans: no twist.
            if (ring == 0) side = Vector3.Cross(ahead, MathF.Abs(ahead.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead));
            var up = Vector3.Cross(ahead, side);

            var end = ring < Ends ? ring - Ends : Math.Max(ring - Ends - last, 0);
            var (forth, wide) = MathF.SinCos(end * MathF.PI / 2 / Ends);
            var radius = RadiusOf(step);
            for (var corner = 0; corner < Sides; corner++)
            {
                var (y, x) = MathF.SinCos(corner * MathF.Tau / Sides);
                var normal = (side * x + up * y) * wide + ahead * forth;
                places[ring * Sides + corner] = at + normal * radius;
                normals[ring * Sides + corner] = normal;
            }
        }

        Paint(CollectionsMarshal.AsSpan(mesh.Colors), isNew);
        mesh.Apply();
    }

    private void Tile(int rings)
    {
        isTiled = true;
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
