/*
 * Collects the ground of a town in a single Mesh with colours at its corners. The public methods
 * break lawn, plots, streets and places into strips and discs, and all of these end in Add, which
 * sets the height from a layer number. So the layer, not the order of calls, decides what covers
 * what. The kerb of a place (2) lies under the roads (3), which keeps the way in open, and its own
 * road disc (5) covers the ends of the dashes (4). The mesh is complete once the caller has added
 * everything.
 */
namespace Content.PoliceGame;

/// <summary>Draws streets on the ground: kerbs below, then the road, then what is painted on it.</summary>
internal sealed class Streets(Color kerb)
{
    private const float RoadWidth = 1.1f, KerbWidth = 1.42f;
    private const float PlaceRadius = 0.82f;
    private const float DashLength = 0.42f, DashWidth = 0.09f;
    /// <summary>
    /// The height between two layers, enough to keep surfaces apart that would otherwise lie in the
    /// same plane.
    /// </summary>
    private const float Layer = 0.012f;

    private static readonly Color Road = Color.Rgb(0x9A8BC6), Place = Color.Rgb(0xCBBDEB), Exit = Color.Rgb(0xFF8066);

    public Mesh Mesh { get; } = new() { Name = "Streets" };

    /// <summary>Everything round the town, in two tones.</summary>
    public void AddLawn(Color color, Color near)
    {
        const int cells = 50;
        const float half = 20;
        for (var row = 0; row <= cells; row++)
            for (var column = 0; column <= cells; column++)
            {
                var x = (column * 2f / cells - 1) * half;
                var z = (row * 2f / cells - 1) * half;
                var wave = MathF.Sin(x * 0.9f + MathF.Sin(z * 0.6f) * 1.4f) + MathF.Sin(z * 0.8f - MathF.Sin(x * 0.5f));
                var corner = Add(new(x, 0, z), 0, Color.Lerp(color, near, Math.Clamp(wave * 0.9f + 0.5f, 0, 1)));
                if (row == 0 || column == 0) continue;
                // A row has cells + 1 corners, so this is the same column one row back. The first
                // row and column have no such neighbours and only add corners.
                var below = corner - cells - 1;
                Mesh.Triangles.AddRange([below - 1, corner - 1, corner, below - 1, corner, below]);
            }
    }

    /// <summary>A garden with round corners.</summary>
    public void AddPlot(Vector3 middle, Vector3 size, Color color)
    {
        // Four discs at the corners and two crossed strips make the shape, first with the rim,
        // then one layer higher without it. Both sides must be longer than 0.9, or the strips have
        // no length.
        const float round = 0.45f;
        var x = new Vector3(size.X / 2 - round, 0, 0);
        var z = new Vector3(0, 0, size.Z / 2 - round);
        foreach (var (rim, layer, tone) in new[] { (0.09f, 0, kerb), (0, 1, color) })
        {
            foreach (var corner in new[] { x + z, x - z, z - x, -x - z }) AddDisc(middle + corner, round + rim, layer + 1, tone);
            AddStrip(middle - x, middle + x, size.Z + 2 * rim, layer + 1, tone);
            AddStrip(middle - z, middle + z, size.X + 2 * rim, layer + 1, tone);
        }
    }

    public void AddStreet(Vector3 from, Vector3 to, bool isMarked = true)
    {
        AddStrip(from, to, KerbWidth, 1, kerb);
        AddStrip(from, to, RoadWidth, 3, Road);
        if (!isMarked) return;
        var way = Vector3.Normalize(to - from);
        var length = Vector3.Distance(from, to) - 2 * PlaceRadius;
        // Rounds down to whole dashes and spreads them evenly. Places 3.78 apart leave 2.14
        // between their rims, which gives 2 dashes; with no room the count is 0 and the loop is
        // skipped.
        var count = (int)(length / (DashLength * 1.8f));
        for (var i = 0; i < count; i++)
        {
            var middle = from + way * (PlaceRadius + (i + 0.5f) * length / count);
            AddStrip(middle - way * DashLength / 2, middle + way * DashLength / 2, DashWidth, 4, Color.White);
        }
    }

    /// <summary>A round place where one can stand.</summary>
    public void AddPlace(Vector3 middle, bool isExit)
    {
        AddDisc(middle, PlaceRadius + (KerbWidth - RoadWidth) / 2, 2, kerb);
        AddDisc(middle, PlaceRadius, 5, Road);
        AddDisc(middle, PlaceRadius * 0.72f, 6, isExit ? Exit : Place);
    }

    /// <summary>
    /// The two ends must differ, as the direction is normalized. Corners run clockwise seen from
    /// above, as in the lawn and the discs.
    /// </summary>
    private void AddStrip(Vector3 from, Vector3 to, float width, int layer, Color color)
    {
        var way = Vector3.Normalize(to - from);
        var side = new Vector3(way.Z, 0, -way.X) * (width / 2);
        var first = Add(from - side, layer, color);
        Add(to - side, layer, color);
        Add(to + side, layer, color);
        Add(from + side, layer, color);
        Mesh.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>
    /// A fan round its middle. The remainder closes it: the last triangle goes from corner 40 back
    /// to corner 1.
    /// </summary>
    private void AddDisc(Vector3 middle, float radius, int layer, Color color)
    {
        const int corners = 40;
        var first = Add(middle, layer, color);
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / corners);
            Add(middle + new Vector3(sin, 0, cos) * radius, layer, color);
            Mesh.Triangles.AddRange([first, first + i + 1, first + (i + 1) % corners + 1]);
        }
    }

    /// <summary>
    /// Replaces whatever height the place had. The lists grow together, so the returned index fits
    /// all of them.
    /// </summary>
    private int Add(Vector3 place, int layer, Color color)
    {
        Mesh.Positions.Add(place with { Y = (layer + 1) * Layer });
        Mesh.Normals.Add(Vector3.UnitY);
        Mesh.Colors.Add(color.Packed & 0xFFFFFF | Meadow.Cloth);
        return Mesh.Positions.Count - 1;
    }
}
