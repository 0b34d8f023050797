namespace Engine;

/// <summary>
/// Leaves a part of a picture, by one or two straight cuts. Turns are measured on a frame stretched to a square, so that an eighth always
/// ends in a corner.
/// </summary>
/// <param name="Share">How much is left, 0 to 1.</param>
public readonly record struct Filling(FillMethod Method, FillOrigin Origin, bool IsClockwise, float Share)
{
    /// <summary>Adds what is left of one piece of a picture.</summary>
    /// <param name="frame">The whole picture.</param>
    /// <param name="place">The piece.</param>
    public void Add(MeshBuffer mesh, Rect frame, Rect place, Rect uv, uint color)
    {
        if (Share <= 0) return;
        if (Share >= 1)
        {
            mesh.AddQuad(place, uv, color);
            return;
        }

        var turn = Method switch
        {
            FillMethod.Radial90 => 90,
            FillMethod.Radial180 => 180,
            FillMethod.Radial360 => 360,
            _ => 0,
        } * Share;
        if (turn == 0)
        {
            var (normal, isFromEnd) = Method == FillMethod.Horizontal
                ? (Vector2.UnitX, Origin == FillOrigin.Right)
                : (Vector2.UnitY, Origin == FillOrigin.Top);
            Add(mesh, frame, place, uv, color, [isFromEnd ? new(normal, 1 - Share) : new(-normal, -Share)]);
            return;
        }

        var (center, start) = Beginning();
        var side = IsClockwise ? -1 : 1;
        if (Method == FillMethod.Radial90)
        {
            // It begins at an edge, where there is nothing to cut.
            Add(mesh, frame, place, uv, color, [Side(center, start + side * turn, -side)]);
            return;
        }

        if (turn <= 180)
        {
            Add(mesh, frame, place, uv, color, [Side(center, start, side), Side(center, start + side * turn, -side)]);
            return;
        }

        Add(mesh, frame, place, uv, color, [Side(center, start, side)]);
        Add(mesh, frame, place, uv, color, [Side(center, start, -side), Side(center, start + side * turn, -side)]);
    }

    /// <summary>The point about which it turns, and the angle at which it begins; 0 points right, 90 up.</summary>
    private (Vector2 Center, float Start) Beginning()
    {
        var origin = (int)Origin;
        switch (Method)
        {
            case FillMethod.Radial90:
                // Bottom left, top left, top right, bottom right: each quarter opens towards the middle.
                Vector2 corner = new(origin >= 2 ? 1 : 0, origin is 1 or 2 ? 1 : 0);
                return (corner, (IsClockwise ? 90 : 0) - 90 * origin);
            case FillMethod.Radial180:
                Vector2 edge = Origin switch
                {
                    FillOrigin.Left => new(0, 0.5f),
                    FillOrigin.Top => new(0.5f, 1),
                    FillOrigin.Right => new(1, 0.5f),
                    _ => new(0.5f, 0),
                };
                return (edge, (IsClockwise ? 180 : 0) - 90 * origin);
            default:
                return (new(0.5f), -90 - 90 * origin);
        }
    }

    /// <summary>What lies to the left of a direction, or to its right.</summary>
    private static CutLine Side(Vector2 center, float angle, int side)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        var normal = new Vector2(-sin, cos) * side;
        return new(normal, Vector2.Dot(center, normal));
    }

    private static void Add(MeshBuffer mesh, Rect frame, Rect place, Rect uv, uint color, ReadOnlySpan<CutLine> lines)
    {
        Span<CutPoint> polygon = stackalloc CutPoint[4 + lines.Length];
        for (var i = 0; i < 4; i++)
        {
            // Top left, top right, bottom right, bottom left.
            var corner = new Vector2(i is 1 or 2 ? 1 : 0, i < 2 ? 1 : 0);
            var point = place.Min + place.Size * corner;
            polygon[i] = new(new(new(point, 0), uv.Min + uv.Size * corner, color), (point - frame.Min) / frame.Size);
        }

        var count = PolygonCut.Cut(polygon, 4, lines);
        var first = mesh.Count;
        for (var i = 0; i < count; i++) mesh.Add(new(polygon[i].Corner.Position, polygon[i].Corner.Uv, color));
        for (var i = 2; i < count; i++) mesh.AddTriangle(first, first + i - 1, first + i);
    }
}
