namespace DiviveZeri.Dezi;

/// <summary>Pieces of straight walls.</summary>
public static class GenerateLinearMeshTest
{
    private static readonly int[][] Faces = [[0, 2, 1, 3], [4, 6, 0, 2], [6, 7, 2, 3], [7, 5, 3, 1], [5, 4, 1, 0], [4, 5, 6, 7]];

    /// <summary>A box from the second point to the third. Its ends fit those of its neighbours, or are square where there are none.</summary>
    public static Mesh GenerateTest(Vector3? p1, Vector3 p2, Vector3 p3, Vector3? p4, float width, float height, uint color = uint.MaxValue)
    {
        var along = p3 - p2;
        var s1 = Side(along, p2 - (p1 ?? p2));
        var s2 = Side(along, (p4 ?? p3) - p3);
        var up = new Vector3(0, height, 0);
        Vector3[] corners = [p2 + s1, p2 - s1, p3 + s2, p3 - s2, p2 + s1 + up, p2 - s1 + up, p3 + s2 + up, p3 - s2 + up];
        var mesh = new Mesh { Name = "Wall" };
        foreach (var face in Faces)
        {
            var first = mesh.Positions.Count;
            var normal = Vector3.Normalize(Vector3.Cross(corners[face[2]] - corners[face[0]], corners[face[1]] - corners[face[0]]));
            foreach (var corner in face)
            {
                mesh.Positions.Add(corners[corner]);
                mesh.Normals.Add(normal);
                mesh.Colors.Add(color);
            }

            mesh.AddTriangles(first, first + 2, first + 1, first + 1, first + 2, first + 3);
        }

        return mesh;

        // Half of the thickness, longer where the wall turns.
        Vector3 Side(Vector3 here, Vector3 beside)
        {
            var straight = Vector3.Normalize(here);
            var middle = beside == default ? straight : Vector3.Normalize(straight + Vector3.Normalize(beside));
            return new Vector3(-middle.Z, 0, middle.X) * (width / 2 / MathF.Max(0.3f, Vector3.Dot(straight, middle)));
        }
    }
}

/// <summary>Meshes along curved ways.</summary>
public static class Tracks
{
    /// <summary>
    /// A profile, laid along a way as often as it fits. It goes from z 0 to 1; what closes it there is only kept at the ends of the way.
    /// </summary>
    /// <param name="size">Of the profile: to the side, up, and about how long along the way.</param>
    public static Mesh Bend(Mesh profile, Spline way, Vector3 size)
    {
        var made = new Mesh { Name = profile.Name };
        var count = Math.Max(1, (int)MathF.Round(way.Length / size.Z));
        for (var i = 0; i < count; i++)
        {
            var first = made.Positions.Count;
            for (var corner = 0; corner < profile.Positions.Count; corner++)
            {
                var place = profile.Positions[corner];
                var normal = profile.Normals[corner];
                var fraction = (i + profile.Positions[corner].Z) / count;
                var ahead = Vector3.Normalize(way.DirectionAt(fraction) with { Y = 0 });
                var side = new Vector3(ahead.Z, 0, -ahead.X);
                made.Positions.Add(way.At(fraction) + side * (place.X * size.X) + new Vector3(0, place.Y * size.Y, 0));
                made.Normals.Add(side * normal.X + new Vector3(0, normal.Y, 0) + ahead * normal.Z);
            }

            made.Colors.AddRange(profile.Colors);
            for (var t = 0; t < profile.Triangles.Count; t += 3)
            {
                var a = profile.Triangles[t];
                var b = profile.Triangles[t + 1];
                var c = profile.Triangles[t + 2];
                var isEnd = IsEnd(0) && (i > 0 || way.IsClosed) || IsEnd(1) && (i < count - 1 || way.IsClosed);
                if (!isEnd) made.AddTriangles(first + a, first + b, first + c);

                bool IsEnd(float z) => profile.Positions[a].Z == z && profile.Positions[b].Z == z && profile.Positions[c].Z == z;
            }
        }

        return made;
    }

    /// <summary>
    /// How a straight wall looks from the second point to the third: round on top with a light line, round at its free ends, and bent where it
    /// meets a neighbour. Two neighbours meet in the middle of the bend.
    /// </summary>
    public static Mesh Rail(Vector3? before, Vector3 from, Vector3 to, Vector3? after, float width, float height, Color color)
    {
        const int Bends = 5, Rounds = 8;
        const float Radius = 0.34f;
        // From the right foot over the top to the left one: how far aside, how far up, and where it looks.
        (float Aside, float Up, float Slope)[] outline =
            [(1, 0, 0), (1, 0.84f, 0.1f), (0.9f, 0.94f, 0.5f), (0.7f, 0.99f, 0.85f), (0.42f, 1, 1), (0.42f, 1, 1), (-0.42f, 1, 1), (-0.42f, 1, 1),
                (-0.7f, 0.99f, 0.85f), (-0.9f, 0.94f, 0.5f), (-1, 0.84f, 0.1f), (-1, 0, 0)];
        var mesh = new Mesh { Name = "Rail" };
        var along = Vector3.Normalize(to - from);
        var paint = color.Packed & 0xFFFFFF | 1u << 24;
        var light = Color.Lerp(color, Color.White, 0.45f).Packed & 0xFFFFFF | 1u << 24;
        var rows = 0;
        if (before is { } first) Bend(Vector3.Normalize(from - first), along, from, (to - from).Length(), 0.5f, 1);
        else Round(from, 180, 90);
        if (after is { } last) Bend(along, Vector3.Normalize(last - to), to, (to - from).Length(), 0, 0.5f);
        else Round(to, 90, 0);
        return mesh;

        void Bend(Vector3 ahead, Vector3 next, Vector3 corner, float room, float start, float end)
        {
            var angle = MathF.Acos(Math.Clamp(Vector3.Dot(ahead, next), -1, 1));
            var side = angle > 0.01f ? Vector3.Normalize(next - ahead * Vector3.Dot(ahead, next)) : new(ahead.Z, 0, -ahead.X);
            var radius = MathF.Min(Radius, room * 0.45f / MathF.Max(0.01f, MathF.Tan(angle / 2)));
            var middle = corner - ahead * (radius * MathF.Tan(angle / 2)) + side * radius;
            for (var i = 0; i <= Bends; i++)
            {
                var (sin, cos) = MathF.SinCos(angle * (start + (end - start) * i / Bends));
                var way = ahead * cos + side * sin;
                Row(middle + (ahead * sin - side * cos) * radius, new(way.Z, 0, -way.X), 1);
            }
        }

        // Half a circle round a free end: rows that get narrower towards the tip.
        void Round(Vector3 end, float start, float stop)
        {
            for (var i = 0; i <= Rounds; i++)
            {
                var (sin, cos) = MathF.SinCos((start + (stop - start) * i / Rounds) * MathF.PI / 180);
                Row(end + along * (cos * width / 2), new(along.Z, 0, -along.X), MathF.Max(0.02f, sin), along * cos);
            }
        }

        void Row(Vector3 place, Vector3 right, float share, Vector3 tip = default)
        {
            foreach (var (i, (aside, up, slope)) in outline.Index())
            {
                mesh.Positions.Add(place + right * (aside * share * width / 2) + new Vector3(0, up * height, 0));
                mesh.Normals.Add(Vector3.Normalize((right * (MathF.Sign(aside) * share) + tip) * (1 - slope) + new Vector3(0, slope + 0.001f, 0)));
                mesh.Colors.Add(i is 5 or 6 ? light : paint);
            }

            if (rows++ == 0) return;
            var here = mesh.Positions.Count - outline.Length;
            var last = mesh.Positions.Count - 2 * outline.Length;
            for (var i = 0; i + 1 < outline.Length; i++) mesh.AddTriangles(last + i, last + i + 1, here + i, here + i, last + i + 1, here + i + 1);
        }
    }

    /// <summary>The same surface with one corner at each place, as physics needs it to know which triangles are neighbours.</summary>
    public static Mesh Weld(Mesh from)
    {
        const float Fineness = 1000;
        var made = new Mesh { Name = from.Name };
        var known = new Dictionary<Vector3, int>();
        var corners = new int[from.Positions.Count];
        for (var i = 0; i < corners.Length; i++)
        {
            var place = from.Positions[i];
            var key = new Vector3(MathF.Round(place.X * Fineness), MathF.Round(place.Y * Fineness), MathF.Round(place.Z * Fineness)) + default(Vector3);
            if (!known.TryGetValue(key, out corners[i]))
            {
                known[key] = corners[i] = made.Positions.Count;
                made.Positions.Add(place);
            }
        }

        for (var t = 0; t < from.Triangles.Count; t += 3)
        {
            var a = corners[from.Triangles[t]];
            var b = corners[from.Triangles[t + 1]];
            var c = corners[from.Triangles[t + 2]];
            if (a != b && b != c && c != a) made.AddTriangles(a, b, c);
        }

        return made;
    }
}
