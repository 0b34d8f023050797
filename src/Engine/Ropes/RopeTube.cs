using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Shows the <see cref="ParticleRope"/> on its object as a round cord of two colours, laid into each other.</summary>
public sealed class RopeTube : Renderer
{
    /// <summary>Rings that round off an end.</summary>
    private const int Ends = 3;

    /// <summary>Rings from particle to particle.</summary>
    private const int Parts = 3;

    private static readonly Material Lit = new("lit") { Name = "Rope" };

    /// <summary>Times the radius of the rope.</summary>
    public float Thickness = 1;

    public int Sides = 18;
    public Color Light = Color.White;
    public Color Dark = Color.White;

    /// <summary>Rings after which the two colours have gone once round.</summary>
    public int Lay = 18;

    /// <summary>What it feels like, for the engine's own art: the highest byte of <see cref="Engine.Mesh.Colors"/>.</summary>
    public int Finish;

    public bool CastsShadow = true;

    private readonly Mesh mesh = new() { Name = "Rope" };
    private readonly List<Vector3> points = [];
    private ParticleRope? rope;
    private int frame = -1;

    public override Bounds Bounds => mesh.Bounds;

    public override Bounds LocalBounds => mesh.Bounds.Transform(Transform.InverseMatrix);

    protected override Material DefaultMaterial => Lit;

    protected override void OnDraw(Painter painter)
    {
        rope ??= Get<ParticleRope>();
        if (rope == null || UsedMaterial is not { } material) return;
        if (frame != Clock.Frame)
        {
            frame = Clock.Frame;
            rope.CopyShown(points);
            Build(CollectionsMarshal.AsSpan(points), rope.Radius * Thickness);
        }

        painter.Values = UsedValues;
        painter.Mesh(mesh, 0, material, Matrix4x4.Identity, CastsShadow);
    }

    private void Build(ReadOnlySpan<Vector3> way, float radius)
    {
        var rings = (way.Length - 1) * Parts + 1 + 2 * Ends;
        if (mesh.Positions.Count != rings * Sides) Tile(rings);
        var places = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var side = default(Vector3);
        var ahead = default(Vector3);
        for (var ring = 0; ring < rings; ring++)
        {
            var step = Math.Clamp(ring - Ends, 0, rings - 1 - 2 * Ends);
            var i = Math.Min(step / Parts, way.Length - 2);
            var t = step / (float)Parts - i;
            var a = way[Math.Max(i - 1, 0)];
            var b = way[i];
            var c = way[i + 1];
            var d = way[Math.Min(i + 2, way.Length - 1)];
            var bend = 2 * a - 5 * b + 4 * c - d;
            var twist = 3 * b - a - 3 * c + d;
            var at = 0.5f * (2 * b + (c - a) * t + bend * (t * t) + twist * (t * t * t));
            var slope = c - a + 2 * t * bend + 3 * t * t * twist;
            if (slope.LengthSquared() > 1e-12f) ahead = Vector3.Normalize(slope);

            // The side is carried along and only leans as the way leans: no twist.
            if (ring == 0) side = Vector3.Cross(ahead, MathF.Abs(ahead.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead));
            var up = Vector3.Cross(ahead, side);

            var end = ring < Ends ? ring - Ends : Math.Max(ring - (rings - 1 - Ends), 0);
            var (forth, wide) = MathF.SinCos(end * MathF.PI / 2 / Ends);
            for (var corner = 0; corner < Sides; corner++)
            {
                var (y, x) = MathF.SinCos(corner * MathF.Tau / Sides);
                var normal = (side * x + up * y) * wide + ahead * forth;
                places[ring * Sides + corner] = at + normal * radius;
                normals[ring * Sides + corner] = normal;
            }
        }

        mesh.Apply();
    }

    /// <summary>Triangles and colours stay while the number of rings does.</summary>
    private void Tile(int rings)
    {
        mesh.Clear();
        CollectionsMarshal.SetCount(mesh.Positions, rings * Sides);
        CollectionsMarshal.SetCount(mesh.Normals, rings * Sides);
        var finish = (uint)Finish << 24;
        for (var ring = 0; ring < rings; ring++)
            for (var corner = 0; corner < Sides; corner++)
            {
                var isLight = (corner * Lay / Sides + ring) % Lay < Lay / 2;
                mesh.Colors.Add((isLight ? Light : Dark).Packed & 0xFFFFFF | finish);
                if (ring == 0) continue;
                var a = (ring - 1) * Sides + corner;
                var b = (ring - 1) * Sides + (corner + 1) % Sides;
                mesh.AddTriangles(a, b, a + Sides, b, b + Sides, a + Sides);
            }
    }
}
