namespace Kit;

/// <summary>Sews the triangles of a cut mesh together for physics: a ball hops where a corner lies on the edge of another triangle.</summary>
public static class Seams
{
    private const float Cell = 0.5f;

    /// <param name="tolerance">What is nearer together is one corner.</param>
    public static Mesh Sew(Mesh mesh, float tolerance = 1e-3f)
    {
        var places = new Places(tolerance);
        var corners = mesh.Triangles.ConvertAll(index => places.Find(mesh.Positions[index]));
        var made = new Mesh { Name = mesh.Name };
        made.Positions.AddRange(places.Points);
        var outline = new List<int>();
        var flat = new List<Vector2>();
        var filled = new List<int>();
        for (var i = 0; i < corners.Count; i += 3)
        {
            var a = corners[i];
            var b = corners[i + 1];
            var c = corners[i + 2];
            if (a == b || b == c || c == a) continue;
            outline.Clear();
            for (var side = 0; side < 3; side++) places.Walk(corners[i + side], corners[i + (side + 1) % 3], outline);
            if (outline.Count == 3)
            {
                made.Triangles.AddRange(outline);
                continue;
            }

            var from = places.Points[a];
            var normal = Vector3.Cross(places.Points[b] - places.Points[a], places.Points[c] - places.Points[a]);
            if (normal.Length() < 1e-9f) continue;
            var x = Vector3.Normalize(places.Points[b] - from);
            var y = Vector3.Cross(Vector3.Normalize(normal), x);
            flat.Clear();
            filled.Clear();
            foreach (var corner in outline) flat.Add(new(Vector3.Dot(places.Points[corner] - from, x), Vector3.Dot(places.Points[corner] - from, y)));
            Ears.Fill([[.. Enumerable.Range(0, outline.Count)]], flat, filled);
            foreach (var corner in filled) made.Triangles.Add(outline[corner]);
        }

        return made;
    }

    /// <summary>Corners by where they are.</summary>
    private sealed class Places(float tolerance)
    {
        private readonly Dictionary<(int, int, int), List<int>> cells = [];
        private readonly List<(float Share, int Corner)> between = [];

        public List<Vector3> Points { get; } = [];

        public int Find(Vector3 place)
        {
            foreach (var known in Near(place, place))
                if (Vector3.DistanceSquared(Points[known], place) < tolerance * tolerance) return known;
            Points.Add(place);
            if (!cells.TryGetValue(CellOf(place), out var own)) cells[CellOf(place)] = own = [];
            own.Add(Points.Count - 1);
            return Points.Count - 1;
        }

        /// <summary>Lists a corner, and all that lie on the way to the next one.</summary>
        public void Walk(int from, int to, List<int> into)
        {
            into.Add(from);
            between.Clear();
            var start = Points[from];
            var way = Points[to] - Points[from];
            var length = way.Length();
            way /= length;
            foreach (var corner in Near(Vector3.Min(start, Points[to]), Vector3.Max(start, Points[to])))
            {
                var far = Vector3.Dot(Points[corner] - start, way);
                if (corner == from || corner == to || far <= 0 || far >= length) continue;
                if (Vector3.DistanceSquared(start + way * far, Points[corner]) < tolerance * tolerance) between.Add((far, corner));
            }

            between.Sort();
            foreach (var (_, corner) in between) into.Add(corner);
        }

        private static (int X, int Y, int Z) CellOf(Vector3 place) =>
            ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Y / Cell), (int)MathF.Floor(place.Z / Cell));

        private IEnumerable<int> Near(Vector3 min, Vector3 max)
        {
            var low = CellOf(min - new Vector3(tolerance));
            var high = CellOf(max + new Vector3(tolerance));
            for (var x = low.X; x <= high.X; x++)
                for (var y = low.Y; y <= high.Y; y++)
                    for (var z = low.Z; z <= high.Z; z++)
                        if (cells.TryGetValue((x, y, z), out var there))
                            foreach (var corner in there) yield return corner;
        }
    }
}
