namespace Engine;

/// <summary>A corner of a graphic, seen from the pivot of its rectangle.</summary>
public record struct Corner(Vector3 Position, Vector2 Uv, uint Color)
{
    /// <summary>For text the place of the letter's outline; else free for own materials.</summary>
    public Vector2 Uv2 { get; set; }
}

/// <summary>
/// The triangles of a graphic while it is built and changed by effects. A quad runs top left, top right, bottom right, bottom left.
/// </summary>
public sealed class MeshBuffer
{
    private readonly List<Corner> corners = [];
    private readonly List<int> indices = [];

    public int Count => corners.Count;

    public ReadOnlySpan<Corner> Corners => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(corners);

    public ReadOnlySpan<int> Indices => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(indices);

    public Corner this[int index]
    {
        get => corners[index];
        set => corners[index] = value;
    }

    public void Clear()
    {
        corners.Clear();
        indices.Clear();
    }

    public void Add(Corner corner) => corners.Add(corner);

    public void Add(Vector2 position, Vector2 uv, uint color) => corners.Add(new(new(position, 0), uv, color));

    public void AddTriangle(int a, int b, int c)
    {
        indices.Add(a);
        indices.Add(b);
        indices.Add(c);
    }

    public void AddQuad(in Corner topLeft, in Corner topRight, in Corner bottomRight, in Corner bottomLeft)
    {
        var first = corners.Count;
        corners.Add(topLeft);
        corners.Add(topRight);
        corners.Add(bottomRight);
        corners.Add(bottomLeft);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    public void AddQuad(Corner[] four) => AddQuad(four[0], four[1], four[2], four[3]);

    public void AddQuad(Rect area, Rect uv, uint color) => AddQuad(
        new(new(area.X, area.Max.Y, 0), new(uv.X, uv.Max.Y), color),
        new(new(area.Max, 0), uv.Max, color),
        new(new(area.Max.X, area.Y, 0), new(uv.Max.X, uv.Y), color),
        new(new(area.Min, 0), uv.Min, color));

    /// <summary>
    /// Appends three corners a triangle: a quad becomes top left, top right, bottom right, bottom right, bottom left, top left.
    /// </summary>
    public void GetTriangles(List<Corner> stream)
    {
        foreach (var index in indices) stream.Add(corners[index]);
    }

    /// <summary>Adds triangles of three corners each.</summary>
    public void AddTriangles(List<Corner> stream)
    {
        for (var i = 0; i + 2 < stream.Count; i += 3)
        {
            var first = corners.Count;
            corners.Add(stream[i]);
            corners.Add(stream[i + 1]);
            corners.Add(stream[i + 2]);
            AddTriangle(first, first + 1, first + 2);
        }
    }
}
