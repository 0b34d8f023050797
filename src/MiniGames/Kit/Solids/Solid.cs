namespace Kit;

/// <summary>
/// A closed mesh as a tree of planes, which tells what of other meshes lies inside it. With <see cref="Dig"/> it makes a hole in a ground: the
/// hole has no walls, whatever is left keeps its materials, colours and pictures.
/// </summary>
public sealed class Solid
{
    /// <summary>What is nearer to a plane lies on it.</summary>
    private const float Thickness = 1e-5f;

    private readonly Plane plane;
    private readonly Solid? front, back;

    private readonly record struct Corner(Vector3 Position, Vector3 Normal, uint Color, Vector2 Uv)
    {
        public static Corner Between(Corner a, Corner b, float share) =>
            new(Vector3.Lerp(a.Position, b.Position, share), Vector3.Lerp(a.Normal, b.Normal, share),
                share < 0.5f ? a.Color : b.Color, Vector2.Lerp(a.Uv, b.Uv, share));
    }

    /// <param name="place">Where the mesh is.</param>
    public Solid(Mesh mesh, Matrix4x4 place) : this(Faces(mesh, place)) { }

    private Solid(List<Corner[]> faces)
    {
        List<Corner[]> ahead = [], behind = [];
        foreach (var face in faces)
        {
            if (plane == default)
            {
                if (PlaneOf(face) is { } own) plane = own;
                continue;
            }

            Split(face, plane, out var above, out var below);
            if (above != null) ahead.Add(above);
            if (below != null) behind.Add(below);
        }

        if (ahead.Count > 0) front = new(ahead);
        if (behind.Count > 0) back = new(behind);
    }

    /// <summary>Takes solids out of a mesh.</summary>
    /// <param name="place">Where the mesh is; the result is in the same space as the solids.</param>
    public static Mesh Dig(Mesh mesh, Matrix4x4 place, IReadOnlyList<Solid> holes)
    {
        var made = new Mesh { Name = mesh.Name };
        List<Corner[]> faces = [], left = [];
        var known = new Dictionary<Corner, int>();
        var end = mesh.Triangles.Count;
        for (var part = 0; part <= mesh.PartStarts.Count; part++)
        {
            var from = part == 0 ? 0 : mesh.PartStarts[part - 1];
            if (part > 0) made.PartStarts.Add(made.Triangles.Count);
            faces.Clear();
            Collect(mesh, place, from, part < mesh.PartStarts.Count ? mesh.PartStarts[part] : end, faces);
            foreach (var hole in holes)
            {
                left.Clear();
                foreach (var face in faces) hole.TakeOutside(face, left);
                (faces, left) = (left, faces);
            }

            foreach (var face in faces)
                for (var i = 2; i < face.Length; i++) made.AddTriangles(Add(face[0]), Add(face[i - 1]), Add(face[i]));
        }

        return made;

        int Add(Corner corner)
        {
            if (known.TryGetValue(corner, out var index)) return index;
            made.Positions.Add(corner.Position);
            made.Normals.Add(corner.Normal);
            made.Colors.Add(corner.Color);
            made.Uvs.Add(corner.Uv);
            return known[corner] = made.Positions.Count - 1;
        }
    }

    private static List<Corner[]> Faces(Mesh mesh, Matrix4x4 place)
    {
        var faces = new List<Corner[]>();
        Collect(mesh, place, 0, mesh.Triangles.Count, faces);
        return faces;
    }

    private static void Collect(Mesh mesh, Matrix4x4 place, int from, int to, List<Corner[]> into)
    {
        for (var i = from; i < to; i += 3) into.Add([At(mesh.Triangles[i]), At(mesh.Triangles[i + 1]), At(mesh.Triangles[i + 2])]);

        Corner At(int index) => new(Vector3.Transform(mesh.Positions[index], place),
            index < mesh.Normals.Count ? Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[index], place)) : Vector3.UnitY,
            index < mesh.Colors.Count ? mesh.Colors[index] : uint.MaxValue, index < mesh.Uvs.Count ? mesh.Uvs[index] : default);
    }

    /// <returns>Null for a face that is but a line.</returns>
    private static Plane? PlaneOf(Corner[] face)
    {
        var normal = Vector3.Cross(face[1].Position - face[0].Position, face[2].Position - face[0].Position);
        if (normal.Length() < 1e-9f) return null;
        normal = Vector3.Normalize(normal);
        return new(normal, -Vector3.Dot(normal, face[0].Position));
    }

    /// <summary>Both parts are null for what lies in the plane.</summary>
    private static void Split(Corner[] face, Plane plane, out Corner[]? above, out Corner[]? below)
    {
        Span<float> heights = stackalloc float[face.Length];
        var isUp = false;
        var isDown = false;
        for (var i = 0; i < face.Length; i++)
        {
            heights[i] = Plane.DotCoordinate(plane, face[i].Position);
            if (MathF.Abs(heights[i]) < Thickness) heights[i] = 0;
            isUp |= heights[i] > 0;
            isDown |= heights[i] < 0;
        }

        above = isUp && !isDown ? face : null;
        below = isDown && !isUp ? face : null;
        if (!isUp || !isDown) return;
        List<Corner> high = [], low = [];
        for (var i = 0; i < face.Length; i++)
        {
            var next = (i + 1) % face.Length;
            if (heights[i] >= 0) high.Add(face[i]);
            if (heights[i] <= 0) low.Add(face[i]);
            if (heights[i] * heights[next] >= 0) continue;
            // Always reckoned from above to below, so that neighbours get the very same corner.
            var (a, b) = heights[i] > 0 ? (i, next) : (next, i);
            var cut = Corner.Between(face[a], face[b], heights[a] / (heights[a] - heights[b]));
            high.Add(cut);
            low.Add(cut);
        }

        above = high.Count > 2 ? [.. high] : null;
        below = low.Count > 2 ? [.. low] : null;
    }

    /// <summary>What lies in a face that looks the same way counts as inside.</summary>
    /// <returns>Nothing of it was taken away: then it stays in one piece.</returns>
    private bool TakeOutside(Corner[] face, List<Corner[]> into)
    {
        Split(face, plane, out var above, out var below);
        if (above == null && below == null)
        {
            if (PlaneOf(face) is { } own && Vector3.Dot(own.Normal, plane.Normal) > 0) below = face;
            else above = face;
        }

        var before = into.Count;
        var isWhole = true;
        if (above != null)
        {
            if (front != null) isWhole &= front.TakeOutside(above, into);
            else into.Add(above);
        }

        if (below != null) isWhole &= back != null && back.TakeOutside(below, into);
        if (!isWhole || into.Count <= before + 1) return isWhole;
        into.RemoveRange(before, into.Count - before);
        into.Add(face);
        return true;
    }
}
