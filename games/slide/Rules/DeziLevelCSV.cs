using Quib;

namespace DiviveZeri.Dezi;

/// <summary>A wall along a line of points.</summary>
[Stored]
public sealed class SplineTrackPair
{
    public List<Vector3> points = [];
    public bool isClosed;

    /// <summary>A smooth line through all points. The ball runs along it instead of bouncing off.</summary>
    public bool isCurved;

    /// <summary>Its thickness and its height.</summary>
    public Vector2 scaler = new(0.3f, 0.5f);
}

/// <summary>Builds the walls of a board from lines, with neat corners.</summary>
[Order(-10)]
public sealed class DeziLevelCSV : QuibMono
{
    private const float CurveStep = 0.3f;
    private static readonly int[][] Faces = [[0, 2, 1, 3], [4, 6, 0, 2], [6, 7, 2, 3], [7, 5, 3, 1], [5, 4, 1, 0], [4, 5, 6, 7]];

    public List<SplineTrackPair> scpList = [];
    public Material? mat;
    public Surface? phyMat;
    public Color color;

    public static Mesh GenerateTest(Vector3? p1, Vector3 p2, Vector3 p3, Vector3? p4, float width, float height, uint color = uint.MaxValue)
    {
        var along = p3 - p2;
        var (s1, s2) = (Side(along, p2 - (p1 ?? p2)), Side(along, (p4 ?? p3) - p3));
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

            mesh.Triangles.AddRange([first, first + 2, first + 1, first + 1, first + 2, first + 3]);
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

    public void ReSync()
    {
        foreach (var pair in scpList) GenerateCore(pair);
    }

    protected override void OnCreate() => ReSync();

    private static List<Vector3> Smooth(Spline way)
    {
        var count = (int)MathF.Ceiling(way.Length / CurveStep);
        return [.. Enumerable.Range(0, way.IsClosed ? count : count + 1).Select(i => way.At((float)i / count))];
    }

    private void GenerateCore(SplineTrackPair pair)
    {
        var points = pair.isCurved ? Smooth(new(pair.points, isClosed: pair.isClosed)) : pair.points;
        var count = points.Count;
        for (var i = 0; i < (pair.isClosed ? count : count - 1); i++)
        {
            var mesh = GenerateTest(Point(i - 1), points[i], Point(i + 1)!.Value, Point(i + 2), pair.scaler.X, pair.scaler.Y, color.Packed & 0xFFFFFF | 1u << 24);
            var wall = World.Create<DeziLevel_Wall>($"part-{i}", Transform).Object;
            wall.Get<DeziLevel_Wall>()!.follow = pair.isCurved;
            (wall.Transform.LocalPosition, wall.Transform.LocalRotation) = (default, Quaternion.Identity);
            var shown = wall.Add<MeshRenderer>();
            (shown.Mesh, shown.Material) = (mesh, mat);
            var solid = wall.Add<ConvexCollider>();
            (solid.Mesh, solid.Surface) = (mesh, phyMat);
        }

        Vector3? Point(int index) => pair.isClosed ? points[(index + count) % count] : index >= 0 && index < count ? points[index] : null;
    }
}
