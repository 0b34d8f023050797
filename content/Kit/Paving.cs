namespace Content;

/// <summary>Flat shapes on the ground, painted into one mesh: lawns, roads, kerbs and marks.</summary>
internal sealed class Paving
{
    public static readonly Color Asphalt = Color.Rgb(0x8F85B0), Cream = Color.Rgb(0xFFF6DC), White = Color.White;

    private const uint Cloth = 2u << 24;
    private const int ArcSteps = 10;

    private readonly Mesh mesh = new() { Name = "Paving" };

    /// <param name="height">Higher ones lie on top; keep some hundredths between them.</param>
    public Paving Area(float left, float near, float right, float far, float height, Color color) =>
        Fan(height, color, (left, near), (left, far), (right, far), (right, near));

    /// <summary>Bulges outwards everywhere; its corners run clockwise as seen from above.</summary>
    public Paving Fan(float height, Color color, params ReadOnlySpan<(float X, float Z)> corners)
    {
        var first = mesh.Positions.Count;
        foreach (var corner in corners) Add(corner.X, corner.Z, height, color);
        for (var i = 2; i < corners.Length; i++) mesh.Triangles.AddRange([first, first + i - 1, first + i]);
        return this;
    }

    /// <summary>A line of even width.</summary>
    public Paving Band(float width, float height, Color color, params ReadOnlySpan<(float X, float Z)> points)
    {
        for (var i = 0; i < points.Length; i++)
        {
            var before = points[Math.Max(i - 1, 0)];
            var after = points[Math.Min(i + 1, points.Length - 1)];
            var way = Vector2.Normalize(new(after.X - before.X, after.Z - before.Z)) * width / 2;
            Add(points[i].X - way.Y, points[i].Z + way.X, height, color);
            Add(points[i].X + way.Y, points[i].Z - way.X, height, color);
            if (i == 0) continue;
            var last = mesh.Positions.Count;
            mesh.Triangles.AddRange([last - 4, last - 2, last - 1, last - 4, last - 1, last - 3]);
        }

        return this;
    }

    /// <summary>The round corner between the sides x = 0 and z = 0 of something, from the first to the second.</summary>
    public static (float X, float Z)[] Corner(float radius) =>
    [
        .. Enumerable.Range(0, ArcSteps + 1).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / ArcSteps);
            return (radius * (1 - cos), radius * (1 - sin));
        }),
    ];

    public Place On(Place place) => place.With<MeshRenderer>(shown =>
    {
        shown.Mesh = mesh;
        shown.CastsShadow = false;
        shown.Material = place.Art<Material>("materials/lit");
    });

    private void Add(float x, float z, float height, Color color)
    {
        mesh.Positions.Add(new(x, height, z));
        mesh.Normals.Add(Vector3.UnitY);
        mesh.Uvs.Add(new(x, z));
        mesh.Colors.Add(color.Packed & 0xFFFFFF | Cloth);
    }
}
