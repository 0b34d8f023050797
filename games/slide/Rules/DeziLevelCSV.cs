using DiviveZeri.Dezi.Extension;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Whether the ball feels a curved track itself, or only what else stands there.</summary>
public enum ColliderType
{
    Self,
    Wall,
}

public enum WallCollideType
{
    /// <summary>A track along the way.</summary>
    Spline,

    /// <summary>A block from each point to the next, and back to the first.</summary>
    Normal,
}

/// <summary>What is to be built along a way.</summary>
[Stored]
public sealed class SplineTrackPair
{
    public Spline sc = new();

    /// <summary>Thickness and height, and for curved tracks the length of a piece of the profile.</summary>
    public Vector3 scaler = new(0.2f);

    public ColliderType collideType;
    public WallCollideType wallCollideType;

    [NotStored] public List<MeshRenderer> renders = [];

    public bool isClosed => sc.IsClosed;

    public bool isWall => wallCollideType != WallCollideType.Spline;
}

/// <summary>
/// Builds the walls of a board along its splines: a profile that is bent along curved ones, pieces with neat corners along straight ones, or
/// blocks from point to point.
/// </summary>
[Order(-10)]
public sealed class DeziLevelCSV : QuibMono
{
    public const int TrackLayer = 13;

    public List<SplineTrackPair> scpList = [];

    /// <summary>From z 0 to 1 along the way, x to the right of it.</summary>
    public Mesh? mesh;

    public Material? mat;
    public Surface? phyMat;
    public Color color;

    /// <summary>The ball shall stay inside of what is on <see cref="TrackLayer"/>.</summary>
    public int layer = TrackLayer;

    /// <summary>A block of size 1 for walls of blocks.</summary>
    public DeziLevel_Wall? meshTemplate;

    /// <summary>Builds everything anew.</summary>
    public void ReSync()
    {
        foreach (var pair in scpList) GenerateCore(pair);
    }

    public void GenerateCore(SplineTrackPair pair)
    {
        foreach (var old in pair.renders) old.GetAbove<DeziLevel_Wall>()!.Object.Destroy();
        pair.renders.Clear();
        if (pair.isWall) GenerateCubeCore(pair);
        else if (pair.sc.Kind == SplineKind.Straight) GenerateStraight(pair);
        else GenerateCurve(pair);
    }

    protected override void OnCreate() => ReSync();

    private void GenerateCurve(SplineTrackPair pair)
    {
        var track = Tracks.Bend(mesh!, pair.sc, pair.scaler);
        var wall = Wall(pair, "track", track);
        wall.follow = true;
        if (pair.collideType == ColliderType.Wall) return;
        var solid = wall.GetOrAddComponent<MeshCollider>();
        solid.Mesh = Tracks.Weld(track);
        solid.Surface = phyMat;
    }

    private void GenerateStraight(SplineTrackPair pair)
    {
        var points = pair.sc.Points;
        var count = points.Count;
        for (var i = 0; i < (pair.isClosed ? count : count - 1); i++)
        {
            var part = GenerateLinearMeshTest.GenerateTest(Point(i - 1), points[i], Point(i + 1)!.Value, Point(i + 2), pair.scaler.X, pair.scaler.Y);
            var look = Tracks.Rail(Point(i - 1), points[i], Point(i + 1)!.Value, Point(i + 2), pair.scaler.X, pair.scaler.Y, color);
            var solid = Wall(pair, $"part-{i}", look).GetOrAddComponent<ConvexCollider>();
            solid.Mesh = part;
            solid.Surface = phyMat;
        }

        Vector3? Point(int index) => pair.isClosed ? points[(index + count) % count] : index >= 0 && index < count ? points[index] : null;
    }

    private void GenerateCubeCore(SplineTrackPair pair)
    {
        var points = pair.sc.Points;
        for (var i = 0; i < points.Count; i++)
        {
            var a = points[i];
            var b = points[(i + 1) % points.Count];
            var block = World.Instantiate(meshTemplate!, Transform);
            block.Transform.LocalPosition = (a + b) / 2;
            block.Transform.LocalRotation = Rotation.About(Vector3.UnitY, MathF.Atan2(a.Z - b.Z, b.X - a.X) * 180 / MathF.PI);
            block.Transform.LocalScale = new((b - a).Length() + pair.scaler.X, pair.scaler.Y, pair.scaler.X);
            block.Object.SetActive(true);
            pair.renders.AddRange(block.Object.GetAllBelow<MeshRenderer>());
        }
    }

    /// <summary>What is seen hangs below what is solid.</summary>
    private DeziLevel_Wall Wall(SplineTrackPair pair, string name, Mesh shape)
    {
        var wall = World.Create<DeziLevel_Wall>(name, Transform);
        wall.Transform.LocalPosition = default;
        wall.Transform.LocalRotation = Quaternion.Identity;
        wall.Object.Layer = layer;
        var shown = World.Create<MeshRenderer>("Look", wall.Transform);
        shown.Transform.LocalPosition = default;
        shown.Transform.LocalRotation = Quaternion.Identity;
        shown.Mesh = shape;
        shown.Material = mat;
        wall.look = shown.Transform;
        pair.renders.Add(shown);
        return wall;
    }
}
