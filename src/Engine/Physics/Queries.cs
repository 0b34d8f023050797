namespace Engine;

/// <summary>Something that a query has met.</summary>
/// <param name="Collider">Nothing where scripts get a hit that is none.</param>
/// <param name="Normal">Of the surface there; zero where the query began inside.</param>
/// <param name="Distance">How far the query went until then.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public Body? Body => Collider?.Body;

    public SceneObject Object => Collider?.Object!;
}

/// <summary>A shape to ask with. In 2D a ball is a disc, and only turns about z count.</summary>
public readonly record struct Probe
{
    private Probe(Kinds kind, Vector3 size, Quaternion turn) => (Kind, Size, Turn) = (kind, size, turn);

    internal enum Kinds : byte
    {
        Point,
        Ball,
        Box,
        Capsule,
    }

    internal Kinds Kind { get; }

    /// <summary>A box's sides; else the radius, and the length of a capsule without its ends.</summary>
    internal Vector3 Size { get; }

    internal Quaternion Turn { get; }

    public static Probe Ball(float radius) => new(Kinds.Ball, new(radius, 0, 0), Quaternion.Identity);

    public static Probe Box(Vector3 size, Quaternion? turn = null) => new(Kinds.Box, size, turn ?? Quaternion.Identity);

    /// <summary>Upright unless turned.</summary>
    /// <param name="height">With both ends.</param>
    public static Probe Capsule(float radius, float height, Quaternion? turn = null) =>
        new(Kinds.Capsule, new(radius, MathF.Max(0, height - 2 * radius), 0), turn ?? Quaternion.Identity);
}
