/*
 * Builds in code the meshes from which Tray lays out a board: floor, hole, lawn, ramps, walls and
 * turning or rising blocks. The builders start from a new Mesh, append vertices through Add and
 * join them by index. Round bodies go through Round, which calls back for one pair of vertices per
 * step; pieces whose winding can come out either way go through Turn, which reads the positions
 * and so has to run after Add. FloorAround and Felt are centred on the hole, Lawn keeps the tray's
 * coordinates, and the others are built about an origin of their own. Nothing but the constants is
 * shared between calls.
 */
namespace Content.SlideGame;

/// <summary>The shapes of which boards are made.</summary>
internal static class TrayShapes
{
    public static readonly Color Dark = Color.Rgb(0x3A2A63), Green = Color.Rgb(0x2CC295), Blue = Color.Rgb(0x2F86F0), Red = Color.Rgb(0xF0564A),
        Rose = Color.Rgb(0xFF8A73), Cream = Color.Rgb(0xFFF3D6), Violet = Color.Rgb(0x7A58D1), Lilac = Color.Rgb(0xA98BF0), Mint = Color.Rgb(0x6FE0A8),
        Lemon = Color.Rgb(0xFFCB3D), Shade = Color.Rgb(0xF3EFEA), Deep = Color.Rgb(0x241A40);

    /// <summary>
    /// Marks for the finish of a surface. Add puts them in the top byte of the packed colour, so
    /// they must leave the lower 24 bits empty.
    /// </summary>
    private const uint Cloth = 2u << 24, Paint = 1u << 24;

    /// <summary>All of the tray but the hole in its middle. White: a level gives it its colour.</summary>
    public static Mesh FloorAround(Vector3 hole, float radius)
    {
        // Positions are relative to the hole, because the mesh is placed at the cup. The hole has
        // to lie further than its radius from every edge, or the outer vertex would fall inside
        // the inner one and turn the quad over.
        var mesh = new Mesh { Name = "Floor" };
        (float X, float Z)[] corners = [(Tray.Left, Tray.Near), (Tray.Left, Tray.Far), (Tray.Right, Tray.Far), (Tray.Right, Tray.Near)];
        // Forty even angles from -π up to just below π, plus the exact angles of the four corners;
        // without these the outline would cut the corners off. Atan2 takes X before Z since angles
        // here count from +Z towards +X, as in the SinCos below. Sorting is needed because each
        // angle is joined to the one after it.
        var turns = Enumerable.Range(0, 40).Select(i => i * MathF.PI / 20 - MathF.PI)
            .Concat(corners.Select(corner => MathF.Atan2(corner.X - hole.X, corner.Z - hole.Z))).Order().ToArray();
        for (var i = 0; i < turns.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(turns[i]);
            var way = new Vector3(sin, 0, cos);
            // The ray leaves the rectangle at whichever edge it meets first. With the hole at X =
            // 0 and a ray straight to the right, the side is 2.3 away and the other axis gives
            // infinity, so the reach is 2.3.
            var reach = MathF.Min(Reach(sin, hole.X, Tray.Left, Tray.Right), Reach(cos, hole.Z, Tray.Near, Tray.Far));
            Add(mesh, way * radius, Vector3.UnitY, Color.White, Cloth);
            Add(mesh, way * reach, Vector3.UnitY, Color.White, Cloth);
            var here = i * 2;
            var next = (i + 1) % turns.Length * 2;
            // Even indices lie on the rim of the hole, odd ones on the tray's edge. With angles
            // rising, this order faces up; the modulo joins the last angle to the first.
            mesh.Triangles.AddRange([here, here + 1, next + 1, here, next + 1, next]);
        }

        return mesh;

        // Distance along one axis to the edge the ray heads for. A ray almost parallel to the
        // edges never meets them, and infinity lets Min take the other axis.
        static float Reach(float way, float from, float low, float high) =>
            way > 1e-6f ? (high - from) / way : way < -1e-6f ? (low - from) / way : float.PositiveInfinity;
    }

    /// <summary>The same to be seen, in stripes like a mown lawn.</summary>
    public static Mesh Felt(Vector3 hole, float radius)
    {
        // The tray is 10.4 long, so a row is 0.1 deep and a stripe 0.8. The rim of the hole is
        // only sampled at row edges, so fewer rows make it visibly coarser.
        const int Rows = 104, Stripe = 8;
        const float Length = Tray.Far - Tray.Near;
        var mesh = new Mesh { Name = "Felt" };
        for (var row = 0; row < Rows; row++)
        {
            var near = Tray.Near + Length * row / Rows - hole.Z;
            var far = Tray.Near + Length * (row + 1) / Rows - hole.Z;
            // Half the width of the hole at both edges of the row. For a radius of 0.48, an edge
            // 0.4 from the centre gives √(0.2304 - 0.16), about 0.27.
            var here = Half(near);
            var next = Half(far);
            var color = row / Stripe % 2 == 0 ? Color.White : Shade;
            // A row that misses the hole is one strip over the whole width; one that touches it is
            // split into a strip on each side. Where only one edge touches, the two strips meet in
            // a point at the other.
            if (here + next == 0) Strip(Tray.Left - hole.X, Tray.Left - hole.X, Tray.Right - hole.X, Tray.Right - hole.X);
            else
            {
                Strip(Tray.Left - hole.X, Tray.Left - hole.X, -here, -next);
                Strip(here, next, Tray.Right - hole.X, Tray.Right - hole.X);
            }

            void Strip(float left, float farLeft, float right, float farRight)
            {
                var first = mesh.Positions.Count;
                foreach (var (x, z) in new[] { (left, near), (farLeft, far), (farRight, far), (right, near) })
                    Add(mesh, new(x, 0, z), Vector3.UnitY, color, Cloth);
                mesh.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }

        return mesh;

        float Half(float z) => MathF.Abs(z) < radius ? MathF.Sqrt(radius * radius - z * z) : 0;
    }

    /// <summary>The bottom of a hole.</summary>
    public static Mesh Disc(float radius, Color color)
    {
        var mesh = Round("Disc", 24, (made, way) =>
        {
            // The centre is added again at each step, because Round needs two vertices per call.
            // One triangle of each quad thereby has no area and does not show.
            Add(made, default, Vector3.UnitY, color, Cloth);
            Add(made, way * radius, Vector3.UnitY, color, Cloth);
        });
        return mesh;
    }

    /// <summary>What a ramp has on it: arrows that point up, cheeks, and a thick lip from which the ball flies.</summary>
    public static Mesh Arrows(float inner, float half, float height)
    {
        // The parameters are those of Wedge, half the width and half the length, so that the paint
        // lies on the slope of a ramp made with the same numbers.
        const float Thick = 0.13f, Wide = 0.36f, Lip = 0.07f;
        var mesh = new Mesh { Name = "Arrows" };
        var rise = Vector3.Normalize(new(0, height, 2 * half));
        // In this order the cross product points away from the slope, upwards and back towards the
        // near edge.
        var up = Vector3.Cross(rise, Vector3.UnitX);
        var length = MathF.Sqrt(height * height + 4 * half * half);
        // As many as fit, but at least one, so that a small ramp has an arrow too. A ramp 4.36
        // wide gets (int)4.59 = 4 columns, centred at about ±0.55 and ±1.64.
        var columns = Math.Max(1, (int)(inner * 2 / 0.95f));
        var rows = Math.Max(1, (int)(length / 0.55f));
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // An arrow reaches 0.1 up the slope from this point but 0.29 down, hence 0.62 of
                // the row and not half. The small lift along the normal keeps the paint from
                // flickering against the ramp.
                var middle = new Vector3(inner * (2 * column + 1 - columns) / columns, 0, -half) + rise * (length * (row + 0.62f) / rows) + up * 0.012f;
                foreach (var side in new[] { -1, 1 })
                {
                    var first = mesh.Positions.Count;
                    var tip = middle + rise * 0.1f;
                    var foot = middle + new Vector3(side * Wide, 0, 0) - rise * 0.16f;
                    foreach (var corner in new[] { tip, foot, foot - rise * Thick, tip - rise * Thick }) Add(mesh, corner, up, Cream, Paint);
                    // The left and right arms mirror each other, so the same order of corners
                    // would leave one of them facing down; Turn settles it for both.
                    Turn(mesh, up, [first, first + 1, first + 2, first, first + 2, first + 3]);
                }
            }
        }

        Bar(new(-inner, height, half), new(inner, height, half));
        // Set in by the bar's own radius, so that the cheeks end flush with the sides of the ramp.
        foreach (var side in new[] { -1, 1 }) Bar(new(side * (inner - Lip), 0, -half), new(side * (inner - Lip), height, half));
        return mesh;

        void Bar(Vector3 from, Vector3 to)
        {
            const int Sides = 10;
            var along = Vector3.Normalize(to - from);
            // A cross product with a parallel vector is zero and cannot be normalised, so a nearly
            // upright bar is measured against X instead of Y.
            var side = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
            var top = Vector3.Cross(side, along);
            var first = mesh.Positions.Count;
            // One step more than there are sides: the last pair repeats the first, which closes
            // the bar without wrapping indices. The first pair has none before it to join, so it
            // adds no triangles.
            for (var i = 0; i <= Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                var way = side * cos + top * sin;
                foreach (var end in new[] { from, to }) Add(mesh, end + way * Lip, way, Lemon, Paint);
                if (i == 0) continue;
                var here = first + i * 2;
                foreach (var corners in new[] { new[] { here - 2, here - 1, here + 1 }, [here - 2, here + 1, here] }) Turn(mesh, way, corners);
            }
        }
    }

    /// <summary>All of the tray that lies outside of a ring.</summary>
    public static Mesh Lawn(Spline ring)
    {
        // The ring must lie within the tray and run round its middle, because each point is pushed
        // outwards from there. Positions are the tray's own, so whoever hangs the mesh on a moved
        // parent has to undo that offset.
        const int Steps = 64;
        var mesh = new Mesh { Name = "Lawn" };
        var middle = new Vector3(0, 0, (Tray.Near + Tray.Far) / 2);
        for (var i = 0; i < Steps; i++)
        {
            // Just above the floor at 0 and just below the rings painted at 0.012, so that these
            // still show on the lawn.
            var inner = ring.At((float)i / Steps) with { Y = 0.01f };
            // Far beyond the tray and back to its edge, so that the corners are filled as well.
            var outer = middle + (inner - middle) * 20;
            Add(mesh, inner, Vector3.UnitY, Mint, Cloth);
            // The middle is (0, 1). A ring point at (1, 3) goes out to (20, 41) and is clamped to
            // the corner (2.3, 6.2), while (1, 1) ends on the side at (2.3, 1).
            Add(mesh, new(Math.Clamp(outer.X, Tray.Left, Tray.Right), 0.01f, Math.Clamp(outer.Z, Tray.Near, Tray.Far)), Vector3.UnitY, Mint, Cloth);
        }

        for (var i = 0; i < Steps; i++)
        {
            var here = i * 2;
            var next = (i + 1) % Steps * 2;
            // The points of a ring may be given in either direction round, so the winding cannot
            // be fixed beforehand.
            Turn(mesh, Vector3.UnitY, [here, here + 1, next + 1, here, next + 1, next]);
        }

        return mesh;
    }

    /// <summary>The inside of a hole.</summary>
    public static Mesh Tube(float radius, float depth) => Round("Tube", 40, (mesh, way) =>
    {
        // Lower vertex first, then upper: with Round's winding this faces inwards, to match the
        // normals. Swapping the two would show the tube from outside only.
        Add(mesh, way * radius - new Vector3(0, depth, 0), -way, Dark, Cloth);
        Add(mesh, way * radius, -way, Dark, Cloth);
    });

    /// <summary>Painted on the floor.</summary>
    public static Mesh Ring(float inner, float outer, Color color) => Round("Ring", 32, (mesh, way) =>
    {
        Add(mesh, way * inner + new Vector3(0, 0.012f, 0), Vector3.UnitY, color, Paint);
        Add(mesh, way * outer + new Vector3(0, 0.012f, 0), Vector3.UnitY, color, Paint);
    });

    /// <summary>Standing, closed above.</summary>
    public static Mesh Drum(float radius, float height, Color color)
    {
        var up = new Vector3(0, height, 0);
        var mesh = Round("Drum", 24, (made, way) =>
        {
            // Upper vertex first, the reverse of Tube, so that the side faces outwards. The lid
            // below also relies on the upper ones having even indices.
            Add(made, way * radius + up, way, color, Paint);
            Add(made, way * radius, way, color, Paint);
        });
        var middle = mesh.Positions.Count;
        // Both numbers must be taken before the lid adds its vertices. The lid copies the upper
        // rim, 24 vertices after the middle one, because the side's normals point outwards and
        // would blur the edge.
        var count = mesh.Positions.Count / 2;
        Add(mesh, up, Vector3.UnitY, color, Paint);
        for (var i = 0; i < count; i++) Add(mesh, mesh.Positions[i * 2], Vector3.UnitY, color, Paint);
        for (var i = 0; i < count; i++) mesh.Triangles.AddRange([middle, middle + 1 + i, middle + 1 + (i + 1) % count]);
        return mesh;
    }

    /// <summary>Standing on the floor, its top in a colour of its own.</summary>
    public static Mesh Box(Vector3 size, Color sides, Color top)
    {
        var mesh = new Mesh { Name = "Box" };
        // There is no underside, since the box stands on the floor.
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ, Vector3.UnitY })
        {
            // Y crossed with itself is zero, so the top needs a direction of its own.
            var right = normal == Vector3.UnitY ? Vector3.UnitX : Vector3.Cross(normal, Vector3.UnitY);
            Face(mesh, normal, right, Vector3.Cross(right, normal), size, normal == Vector3.UnitY ? top : sides);
        }

        return mesh;

        static void Face(Mesh mesh, Vector3 normal, Vector3 right, Vector3 up, Vector3 size, Color color)
        {
            var first = mesh.Positions.Count;
            // Corners of a cube of side 1 about the origin, stretched to size and lifted by half
            // the height so that the foot is at 0. For a size of (1.2, 0.4, 0.3) one top corner is
            // (0.6, 0.2, 0.15) raised to (0.6, 0.4, 0.15).
            foreach (var (x, y) in new[] { (-1, -1), (-1, 1), (1, 1), (1, -1) })
                Add(mesh, (normal + right * x + up * y) / 2 * size + new Vector3(0, size.Y / 2, 0), normal, color, Paint);
            Turn(mesh, normal, [first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }

    /// <summary>Rises from its near edge to its far one.</summary>
    public static Mesh Wedge(float inner, float half, float height)
    {
        // Indices 0 and 1 are the near edge, 2 and 3 the raised far edge, 4 and 5 the floor below
        // it. All three sizes must be above zero, or some faces have no area and no normal.
        Vector3[] corners = [new(-inner, 0, -half), new(inner, 0, -half), new(-inner, height, half), new(inner, height, half), new(-inner, 0, half),
            new(inner, 0, half)];
        var mesh = new Mesh { Name = "Ramp" };
        // Slope, back, underside and two cheeks. The first three corners give both normal and
        // winding, so their order must keep each face pointing outwards. A cheek is a triangle and
        // repeats its last corner, which skips the second half below.
        foreach (var face in new[] { new[] { 0, 2, 3, 1 }, [4, 5, 3, 2], [0, 1, 5, 4], [0, 4, 2, 2], [1, 3, 5, 5] })
        {
            var first = mesh.Positions.Count;
            var normal = Vector3.Normalize(Vector3.Cross(corners[face[1]] - corners[face[0]], corners[face[2]] - corners[face[0]]));
            foreach (var corner in face) Add(mesh, corners[corner], normal, Blue, Paint);
            mesh.Triangles.AddRange([first, first + 1, first + 2]);
            if (face[2] != face[3]) mesh.Triangles.AddRange([first, first + 2, first + 3]);
        }

        return mesh;
    }

    /// <summary>A piece of a round-topped wall, half of it white: bent along a curve it says that one may ride there.</summary>
    public static Mesh Kerb(Color color)
    {
        // The piece is 1 long, wide and high, to be scaled by its user. Cuts along its length give
        // it vertices at which it can bend.
        const int Slices = 4;
        // From the foot on the left over the top to the foot on the right.
        (float X, float Y, float Up)[] outline = [(-0.5f, 0, 0), (-0.5f, 0.86f, 0), (-0.4f, 0.96f, 0.7f), (-0.22f, 1, 1), (0.22f, 1, 1), (0.4f, 0.96f, 0.7f),
            (0.5f, 0.86f, 0), (0.5f, 0, 0)];
        var mesh = new Mesh { Name = "Kerb" };
        for (var slice = 0; slice < Slices; slice++)
        {
            var first = mesh.Positions.Count;
            // Neighbouring slices do not share vertices, so the colour changes sharply at half the
            // length instead of fading.
            foreach (var z in new[] { slice, slice + 1 })
                foreach (var (x, y, up) in outline)
                    Add(mesh, new(x, y, (float)z / Slices), Vector3.Normalize(new(MathF.Sign(x) * (1 - up), up, 0)), slice < Slices / 2 ? color : Cream, Paint);
            for (var i = 0; i + 1 < outline.Length; i++)
            {
                var a = first + i;
                var b = first + i + outline.Length;
                mesh.Triangles.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }
        }

        foreach (var z in new[] { 0, 1 })
        {
            var first = mesh.Positions.Count;
            var normal = new Vector3(0, 0, z * 2 - 1);
            foreach (var (x, y, _) in outline) Add(mesh, new(x, y, z), normal, color, Paint);
            // A fan from the first foot, which works because the outline is convex. The same order
            // faces opposite ways at the two ends, so Turn has to choose.
            for (var i = 1; i + 1 < outline.Length; i++) Turn(mesh, normal, [first, first + i, first + i + 1]);
        }

        return mesh;
    }

    /// <summary>
    /// The callback must add exactly two vertices, as the indices count on it. Quads face up if the
    /// second vertex lies further out, inwards if it lies higher and outwards if it lies lower.
    /// </summary>
    private static Mesh Round(string name, int steps, Action<Mesh, Vector3> pair)
    {
        var mesh = new Mesh { Name = name };
        for (var i = 0; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / steps);
            pair(mesh, new(sin, 0, cos));
            var here = i * 2;
            var next = (i + 1) % steps * 2;
            mesh.Triangles.AddRange([here, here + 1, next + 1, here, next + 1, next]);
        }

        return mesh;
    }

    /// <summary>Adds triangles such that they are seen from where their normal points.</summary>
    private static void Turn(Mesh mesh, Vector3 normal, int[] corners)
    {
        for (var i = 0; i < corners.Length; i += 3)
        {
            var a = corners[i];
            var b = corners[i + 1];
            var c = corners[i + 2];
            var front = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
            // The normal need not be exact, only on the right side of the triangle. Corners come
            // in threes.
            mesh.Triangles.AddRange(Vector3.Dot(front, normal) > 0 ? [a, b, c] : [a, c, b]);
        }
    }

    /// <summary>
    /// The three lists must stay equally long, since one index serves them all.
    /// </summary>
    private static void Add(Mesh mesh, Vector3 position, Vector3 normal, Color color, uint finish)
    {
        mesh.Positions.Add(position);
        mesh.Normals.Add(normal);
        // Whatever the colour holds in its top byte is replaced by the finish.
        mesh.Colors.Add(color.Packed & 0xFFFFFF | finish);
    }
}
