namespace Kit;

/// <summary>Cuts meshes along planes, and closes them where they were cut.</summary>
public static class MeshCutter
{
    /// <summary>What is nearer to the plane than this share of the mesh lies on it.</summary>
    private const float Thickness = 1e-5f;

    /// <summary>They make up to 382 pieces, and each further one many more.</summary>
    private const int MostCuts = 20;

    private readonly record struct Corner(Vector3 Position, Vector3 Normal, uint Color, Vector2 Uv);

    /// <summary>Cuts again and again through one point, each time in another direction.</summary>
    /// <param name="inside">The colour of cut faces.</param>
    public static List<Mesh> Shatter(Mesh mesh, Vector3 point, int cuts, Dice dice, uint inside = uint.MaxValue)
    {
        List<Mesh> pieces = [mesh];
        for (var i = 0; i < Math.Min(cuts, MostCuts); i++)
        {
            var normal = dice.OnSphere();
            var plane = new Plane(normal, -Vector3.Dot(normal, point));
            pieces = [.. pieces.SelectMany(piece => Cut(piece, plane, out var above, out var below, inside) ? new[] { above, below } : [piece])];
        }

        return pieces;
    }

    /// <returns>False when all lies on one side.</returns>
    public static bool Cut(Mesh mesh, Plane plane, out Mesh above, out Mesh below, uint inside = uint.MaxValue)
    {
        var heights = new float[mesh.Positions.Count];
        var thickness = Thickness * MathF.Max(mesh.Bounds.Size.Length(), 1e-3f);
        for (var i = 0; i < heights.Length; i++)
        {
            var height = Plane.DotCoordinate(plane, mesh.Positions[i]);
            heights[i] = MathF.Abs(height) < thickness ? 0 : height;
        }

        var top = new Half(mesh, heights, 1);
        var bottom = new Half(mesh, heights, -1);
        above = top.Mesh;
        below = bottom.Mesh;
        if (!heights.Any(height => height > 0) || !heights.Any(height => height < 0)) return false;
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
        {
            var a = mesh.Triangles[i];
            var b = mesh.Triangles[i + 1];
            var c = mesh.Triangles[i + 2];
            var low = MathF.Min(heights[a], MathF.Min(heights[b], heights[c]));
            var high = MathF.Max(heights[a], MathF.Max(heights[b], heights[c]));
            if (low == 0 && high == 0)
            {
                // It closes the side from which it looks away.
                var normal = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
                (Vector3.Dot(normal, plane.Normal) > 0 ? bottom : top).Take(a, b, c);
            }
            else if (low >= 0) top.Take(a, b, c);
            else if (high <= 0) bottom.Take(a, b, c);
            else
            {
                top.TakePart(a, b, c);
                bottom.TakePart(a, b, c);
            }
        }

        top.Close(plane, inside);
        bottom.Close(plane, inside);
        return above.Triangles.Count > 0 && below.Triangles.Count > 0;
    }

    /// <param name="from">Only for open meshes it matters from where one reckons.</param>
    public static float Volume(Mesh mesh, Vector3 from = default)
    {
        var sum = 0.0;
        for (var i = 0; i < mesh.Triangles.Count; i += 3)
        {
            var a = mesh.Positions[mesh.Triangles[i]] - from;
            var b = mesh.Positions[mesh.Triangles[i + 1]] - from;
            var c = mesh.Positions[mesh.Triangles[i + 2]] - from;
            sum += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
        }

        return (float)sum;
    }

    private static Corner CornerOf(Mesh mesh, int index) => new(
        mesh.Positions[index], index < mesh.Normals.Count ? mesh.Normals[index] : Vector3.UnitY, index < mesh.Colors.Count ? mesh.Colors[index] : uint.MaxValue,
        index < mesh.Uvs.Count ? mesh.Uvs[index] : default);

    /// <summary>What lies on one side.</summary>
    private sealed class Half(Mesh source, float[] heights, int side)
    {
        private readonly Dictionary<int, int> known = [];

        /// <summary>Edges that lie on the plane. Where two triangles share one, it runs both ways.</summary>
        private readonly List<(Vector3 From, Vector3 To)> rim = [];

        public Mesh Mesh { get; } = new() { Name = source.Name };

        public void Take(params ReadOnlySpan<int> corners)
        {
            for (var i = 0; i < corners.Length; i++)
            {
                var from = corners[i];
                var to = corners[(i + 1) % corners.Length];
                if (!known.TryGetValue(from, out var index)) known[from] = index = Add(CornerOf(source, from));
                Mesh.Triangles.Add(index);
                if (heights[from] == 0 && heights[to] == 0) rim.Add((source.Positions[from], source.Positions[to]));
            }
        }

        public void TakePart(params ReadOnlySpan<int> corners)
        {
            Span<(int Index, bool IsOnPlane)> outline = stackalloc (int, bool)[4];
            var count = 0;
            for (var i = 0; i < corners.Length; i++)
            {
                var from = corners[i];
                var to = corners[(i + 1) % corners.Length];
                if (heights[from] * side >= 0) outline[count++] = (Add(CornerOf(source, from)), heights[from] == 0);
                if (heights[from] * heights[to] < 0) outline[count++] = (Add(Between(from, to)), true);
            }

            for (var i = 2; i < count; i++) Mesh.AddTriangles(outline[0].Index, outline[i - 1].Index, outline[i].Index);
            for (var i = 0; i < count; i++)
            {
                var from = outline[i];
                var to = outline[(i + 1) % count];
                if (from.IsOnPlane && to.IsOnPlane) rim.Add((Mesh.Positions[from.Index], Mesh.Positions[to.Index]));
            }
        }

        public void Close(Plane plane, uint color)
        {
            if (rim.Count == 0) return;
            var map = new RimMap(plane, MathF.Max(source.Bounds.Size.Length(), 1e-2f));
            var loops = map.FindLoops(rim);
            if (loops.Count == 0) return;
            // Seen from the same side, the outline of what lies above runs the other way.
            if (loops.Sum(loop => Ears.Area(loop, map.Flat)) < 0)
                foreach (var loop in loops) loop.Reverse();
            var triangles = new List<int>();
            Ears.Fill(loops, map.Flat, triangles);
            var corners = new Dictionary<int, int>();
            for (var i = 0; i < triangles.Count; i += 3)
            {
                var a = At(triangles[i]);
                var b = At(triangles[i + 1]);
                var c = At(triangles[i + 2]);
                Mesh.Triangles.AddRange(side > 0 ? [a, c, b] : [a, b, c]);
            }

            int At(int place) => corners.TryGetValue(place, out var index) ? index
                : corners[place] = Add(new(map.Places[place], plane.Normal * -side, color, new(0.95f)));
        }

        /// <summary>Always reckoned from above to below, so that neighbours get the very same point.</summary>
        private Corner Between(int a, int b)
        {
            if (heights[a] < 0) (a, b) = (b, a);
            var share = heights[a] / (heights[a] - heights[b]);
            var from = CornerOf(source, a);
            var to = CornerOf(source, b);
            return new(Vector3.Lerp(from.Position, to.Position, share), Vector3.Lerp(from.Normal, to.Normal, share), share < 0.5f ? from.Color : to.Color,
                Vector2.Lerp(from.Uv, to.Uv, share));
        }

        private int Add(Corner corner)
        {
            Mesh.Positions.Add(corner.Position);
            Mesh.Normals.Add(corner.Normal);
            Mesh.Colors.Add(corner.Color);
            if (source.Uvs.Count > 0) Mesh.Uvs.Add(corner.Uv);
            return Mesh.Positions.Count - 1;
        }
    }

    /// <summary>The corners of a cut as they lie on its plane. Those a hair apart are one.</summary>
    private sealed class RimMap(Plane plane, float size)
    {
        private readonly Vector3 across = Vector3.Normalize(Vector3.Cross(plane.Normal, MathF.Abs(plane.Normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        private readonly float cell = 4e-6f * size;
        private readonly Dictionary<(int, int), int> cells = [];

        public List<Vector3> Places { get; } = [];

        public List<Vector2> Flat { get; } = [];

        public List<List<int>> FindLoops(List<(Vector3 From, Vector3 To)> edges)
        {
            var next = new Dictionary<int, List<int>>();
            foreach (var (from, to) in edges)
            {
                var a = Find(from);
                var b = Find(to);
                if (a == b || (next.TryGetValue(b, out var back) && back.Remove(a))) continue;
                if (!next.TryGetValue(a, out var list)) next[a] = list = [];
                list.Add(b);
            }

            var loops = new List<List<int>>();
            foreach (var start in next.Keys)
                while (next[start].Count > 0)
                    if (Follow(start, next) is { Count: >= 3 } loop) loops.Add(loop);
            return loops;
        }

        private List<int> Follow(int start, Dictionary<int, List<int>> next)
        {
            var loop = new List<int>();
            var at = start;
            do
            {
                loop.Add(at);
                if (next.TryGetValue(at, out var ways) && ways.Count > 0)
                {
                    at = ways[^1];
                    ways.RemoveAt(ways.Count - 1);
                    continue;
                }

                // An open mesh: it goes on at the nearest open end.
                var here = Flat[at];
                at = next.Where(other => other.Value.Count > 0).Select(other => other.Key).Append(start)
                    .MinBy(other => Vector2.DistanceSquared(Flat[other], here));
            }
            while (at != start);
            return loop;
        }

        private int Find(Vector3 place)
        {
            var flat = new Vector2(Vector3.Dot(place, across), Vector3.Dot(place, Vector3.Cross(plane.Normal, across)));
            var column = (int)MathF.Floor(flat.X / cell);
            var row = (int)MathF.Floor(flat.Y / cell);
            for (var x = column - 1; x <= column + 1; x++)
                for (var y = row - 1; y <= row + 1; y++)
                    if (cells.TryGetValue((x, y), out var known) && Vector2.DistanceSquared(Flat[known], flat) < cell * cell) return known;
            Places.Add(place);
            Flat.Add(flat);
            return cells[(column, row)] = Places.Count - 1;
        }
    }
}
