using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// A triangle of a mesh. Rays meet it at its edges, too: through those of the library they pass between two triangles, as in the middle of a
/// square floor.
/// </summary>
internal sealed class Face(TriangleMesh mesh, int index) : TriangleShape(mesh, index)
{
    /// <summary>Share of the triangle by which it overlaps its neighbours.</summary>
    private const float Seam = 1e-5f;

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly var corners = ref Mesh.Indices[Index];
        normal = corners.Normal;
        lambda = 0;
        Vector3 from = Mesh.Vertices[corners.IndexA];
        var toB = (Vector3)Mesh.Vertices[corners.IndexB] - from;
        var toC = (Vector3)Mesh.Vertices[corners.IndexC] - from;
        Vector3 way = direction;
        var across = Vector3.Cross(way, toC);
        var facing = Vector3.Dot(toB, across);
        // From behind one sees through it.
        if (facing <= 0) return false;
        var start = (Vector3)origin - from;
        var b = Vector3.Dot(start, across) / facing;
        var turned = Vector3.Cross(start, toB);
        var c = Vector3.Dot(way, turned) / facing;
        if (b < -Seam || c < -Seam || b + c > 1 + Seam) return false;
        lambda = Vector3.Dot(toC, turned) / facing;
        return lambda >= 0;
    }
}
