namespace Engine;

/// <summary>A corner of what is drawn flat: sprites, lines, particles, interfaces. Texture places are shares of the texture.</summary>
public record struct FlatVertex(Vector3 Position, Vector2 Uv, uint Color);

/// <summary>Where one copy of a mesh stands, as the graphics card wants it: the columns of its matrix, then its colour.</summary>
public record struct MeshPlace(Vector4 X, Vector4 Y, Vector4 Z, Vector4 Color)
{
    public MeshPlace(in Matrix4x4 matrix, Vector4 color) : this(
        new(matrix.M11, matrix.M21, matrix.M31, matrix.M41),
        new(matrix.M12, matrix.M22, matrix.M32, matrix.M42),
        new(matrix.M13, matrix.M23, matrix.M33, matrix.M43),
        color) { }

    public readonly Vector3 Position => new(X.W, Y.W, Z.W);

    /// <summary>Turned inside out by a negative scale.</summary>
    public readonly bool IsMirrored =>
        Vector3.Dot(Vector3.Cross(new(X.X, X.Y, X.Z), new(Y.X, Y.Y, Y.Z)), new(Z.X, Z.Y, Z.Z)) < 0;
}

/// <summary>What all things of one draw call share.</summary>
public readonly record struct DrawState(Material Material, Texture? Texture, ValueSet? Values, Stencil? Stencil, Rect? Clip);

public enum DrawKind : byte
{
    /// <summary>Copies of a part of a mesh, see <see cref="Painter.Places"/>.</summary>
    Mesh,

    /// <summary>Four vertices each, without indices.</summary>
    Quads,

    /// <summary>Three <see cref="Painter.Indices"/> each.</summary>
    Triangles,
}

[Flags]
public enum DrawTraits : byte
{
    None = 0,

    /// <summary>Turned inside out by a negative scale.</summary>
    Mirrored = 1,

    /// <summary>Something shines through, although the material itself is solid.</summary>
    Clear = 2,

    CastsShadow = 4,

    /// <summary>Outside the picture: only its shadow may fall in.</summary>
    Unseen = 8,
}

/// <param name="First">The first place, vertex or index.</param>
/// <param name="Count">How many places, vertices or indices.</param>
public readonly record struct DrawCall(DrawKind Kind, int State, Mesh? Mesh, int Part, int First, int Count, DrawTraits Traits = default);
