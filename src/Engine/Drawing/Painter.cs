namespace Engine;

/// <summary>A corner of what is drawn flat: sprites, lines, particles, interfaces. Texture places are shares of the texture.</summary>
public record struct FlatVertex(Vector3 Position, Vector2 Uv, uint Color);

/// <summary>Takes down what one camera sees. The list is sorted afterwards and drawn by whoever owns a screen.</summary>
public sealed class Painter
{
    private readonly List<DrawItem> items = [];
    private Renderer? current;

    public Camera Camera { get; private set; } = null!;

    /// <summary>What was painted, in the order in which to draw it once <see cref="Finish"/> has run.</summary>
    public IReadOnlyList<DrawItem> Items => items;

    public List<FlatVertex> Vertices { get; } = [];
    public List<int> Indices { get; } = [];

    public void Mesh(Mesh mesh, int part, Material material, in Matrix4x4 matrix) =>
        items.Add(new(current!, material, matrix) { Mesh = mesh, Part = part });

    /// <summary>Triangles made for this frame only, in the space of a matrix.</summary>
    /// <param name="texture">Stands in for the material's own.</param>
    public void Triangles(ReadOnlySpan<FlatVertex> vertices, ReadOnlySpan<int> indices, Material material, Texture? texture, in Matrix4x4 matrix)
    {
        var (firstVertex, firstIndex) = (Vertices.Count, Indices.Count);
        Vertices.AddRange(vertices);
        foreach (var index in indices) Indices.Add(firstVertex + index);
        items.Add(new(current!, material, matrix) { Texture = texture, FirstIndex = firstIndex, IndexCount = indices.Length });
    }

    internal void Start(Camera camera)
    {
        Camera = camera;
        items.Clear();
        Vertices.Clear();
        Indices.Clear();
    }

    internal void Ask(Renderer renderer)
    {
        current = renderer;
        renderer.Draw(this);
    }
}

/// <summary>One thing to draw: a part of a mesh, or triangles of the frame.</summary>
public readonly record struct DrawItem(Renderer Renderer, Material Material, Matrix4x4 Matrix)
{
    public Mesh? Mesh { get; init; }
    public int Part { get; init; }
    public Texture? Texture { get; init; }
    public int FirstIndex { get; init; }
    public int IndexCount { get; init; }
}
