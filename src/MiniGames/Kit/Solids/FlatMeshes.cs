namespace Kit;

/// <summary>Meshes that lie in x and y, such as earth seen from the side. <see cref="MeshCutter"/> cuts them as well.</summary>
public static class FlatMeshes
{
    private static readonly Vector3 ToViewer = -Vector3.UnitZ;

    /// <param name="outline">Counter-clockwise; it may have dents.</param>
    public static Mesh Fill(IReadOnlyList<Vector2> outline, uint color)
    {
        var mesh = new Mesh { Name = "Flat" };
        var corners = new List<int>();
        Ears.Fill([[.. Enumerable.Range(0, outline.Count)]], [.. outline], corners);
        foreach (var point in outline)
        {
            mesh.Positions.Add(new(point, 0));
            mesh.Normals.Add(ToViewer);
            mesh.Colors.Add(color);
        }

        // Front sides run clockwise.
        for (var i = 0; i < corners.Count; i += 3) mesh.AddTriangles(corners[i], corners[i + 2], corners[i + 1]);
        return mesh;
    }

    /// <summary>What does not hang together any more, each as a mesh of its own. A corner alone holds nothing.</summary>
    public static List<Mesh> Parts(Mesh mesh)
    {
        var groups = new List<int>();
        var known = new Dictionary<(Vector3, Vector3), int>();
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
        {
            groups.Add(groups.Count);
            for (var corner = i; corner < i + 3; corner++)
            {
                var from = At(corner);
                var to = At(corner == i + 2 ? i : corner + 1);
                if (known.TryGetValue((to, from), out var other) || known.TryGetValue((from, to), out other)) groups[Root(i / 3)] = Root(other);
                else known[(from, to)] = i / 3;
            }
        }

        return
        [
            .. Enumerable.Range(0, groups.Count).GroupBy(Root).Select(part => new Mesh
            {
                Name = mesh.Name, Positions = mesh.Positions, Normals = mesh.Normals, Colors = mesh.Colors,
                Triangles = [.. part.SelectMany(triangle => mesh.Triangles.Slice(triangle * 3, 3))],
            }),
        ];

        Vector3 At(int corner) => mesh.Positions[mesh.Triangles[corner]];

        int Root(int triangle)
        {
            while (groups[triangle] != triangle) triangle = groups[triangle];
            return triangle;
        }
    }

    /// <summary>The way round a mesh in one piece: all edges that only one triangle has.</summary>
    public static List<Vector2> Outline(Mesh mesh)
    {
        var edges = new HashSet<(Vector2 From, Vector2 To)>();
        for (var i = 0; i < mesh.Triangles.Count; i++)
        {
            var from = At(i);
            var to = At(i % 3 == 2 ? i - 2 : i + 1);
            if (from != to && !edges.Remove((to, from))) edges.Add((from, to));
        }

        var next = edges.ToLookup(edge => edge.From, edge => edge.To);
        var outline = new List<Vector2>();
        for (var place = edges.First().From; outline.Count <= edges.Count && (outline.Count == 0 || place != outline[0]); place = next[place].First())
            outline.Add(place);
        outline.Reverse();
        return outline;

        Vector2 At(int corner) => mesh.Positions[mesh.Triangles[corner]].AsVector2();
    }
}
