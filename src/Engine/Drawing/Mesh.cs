namespace Engine;

/// <summary>
/// Triangles. Lists that are not needed stay empty. A triangle a, b, c is seen from the side on which its corners run clockwise:
/// its normal is Cross(b - a, c - a). After changes call <see cref="Apply"/>.
/// </summary>
public sealed class Mesh : Asset, IStoredHooks
{
    public List<Vector3> Positions = [];
    public List<Vector3> Normals = [];

    /// <summary>Red in the lowest byte; the engine's own art keeps what a surface feels like in the highest.</summary>
    public List<uint> Colors = [];

    public List<Vector2> Uvs = [];
    public List<Vector2> Uvs2 = [];
    public List<Vector4> Tangents = [];

    /// <summary>Three corners a triangle, all parts one after another.</summary>
    public List<int> Triangles = [];

    /// <summary>Where the parts after the first begin in <see cref="Triangles"/>; each part has a material of its own.</summary>
    public List<int> PartStarts = [];

    private Bounds bounds;
    private int boundsVersion;

    public int Version { get; private set; } = 1;

    /// <summary>For whoever shows it: what stands for it there.</summary>
    public object? Shown { get; set; }

    public int PartCount => PartStarts.Count + 1;

    public Bounds Bounds
    {
        get
        {
            if (boundsVersion == Version) return bounds;
            (bounds, boundsVersion) = (default, Version);
            foreach (var position in Positions) bounds = bounds.With(position);
            return bounds;
        }
    }

    public (int First, int Count) Part(int index)
    {
        var first = index == 0 ? 0 : PartStarts[index - 1];
        return (first, (index < PartStarts.Count ? PartStarts[index] : Triangles.Count) - first);
    }

    /// <summary>Makes changes visible.</summary>
    public void Apply() => Version++;

    public void Clear()
    {
        Positions.Clear();
        Normals.Clear();
        Colors.Clear();
        Uvs.Clear();
        Uvs2.Clear();
        Tangents.Clear();
        Triangles.Clear();
        PartStarts.Clear();
    }

    /// <summary>Adds a copy of another mesh, moved by a matrix, to the last part. A mirroring matrix is fine.</summary>
    public void Append(Mesh other, in Matrix4x4 matrix)
    {
        var first = Positions.Count;
        Fill(Normals, first, Vector3.UnitY, other.Normals.Count > 0);
        Fill(Colors, first, uint.MaxValue, other.Colors.Count > 0);
        Fill(Uvs, first, default, other.Uvs.Count > 0);
        Fill(Uvs2, first, default, other.Uvs2.Count > 0);
        Matrix4x4.Invert(matrix, out var inverse);
        var forNormals = Matrix4x4.Transpose(inverse);
        foreach (var position in other.Positions) Positions.Add(Vector3.Transform(position, matrix));
        foreach (var normal in other.Normals) Normals.Add(Vector3.Normalize(Vector3.TransformNormal(normal, forNormals)));
        Colors.AddRange(other.Colors);
        Uvs.AddRange(other.Uvs);
        Uvs2.AddRange(other.Uvs2);
        var (second, third) = matrix.GetDeterminant() < 0 ? (2, 1) : (1, 2);
        for (var i = 0; i + 2 < other.Triangles.Count; i += 3)
            Triangles.AddRange([first + other.Triangles[i], first + other.Triangles[i + second], first + other.Triangles[i + third]]);
    }

    void IStoredHooks.OnBeforeStore() { }

    /// <summary>Whoever draws it trusts that every corner exists.</summary>
    void IStoredHooks.OnAfterLoad()
    {
        (Positions, Normals, Colors, Triangles, PartStarts) = (Positions ?? [], Normals ?? [], Colors ?? [], Triangles ?? [], PartStarts ?? []);
        (Uvs, Uvs2, Tangents) = (Uvs ?? [], Uvs2 ?? [], Tangents ?? []);
        foreach (var corner in Triangles)
        {
            if ((uint)corner < (uint)Positions.Count) continue;
            Triangles.Clear();
            PartStarts.Clear();
            return;
        }
    }

    /// <summary>Smooth normals from the triangles.</summary>
    public void CalculateNormals()
    {
        var sums = new Vector3[Positions.Count];
        for (var i = 0; i + 2 < Triangles.Count; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var normal = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
            sums[a] += normal;
            sums[b] += normal;
            sums[c] += normal;
        }

        Normals.Clear();
        foreach (var sum in sums) Normals.Add(sum == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(sum));
    }

    /// <summary>A list that one of two joined meshes lacks gets plain values there.</summary>
    private static void Fill<T>(List<T> list, int count, T value, bool isNeeded)
    {
        while (isNeeded && list.Count < count) list.Add(value);
    }
}
