using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Convex shapes from the corners of a mesh.</summary>
internal static class Hull
{
    /// <summary>Each touch looks at every corner, so round things get along with fewer.</summary>
    private const int MostCorners = 64;

    private const float Hair = 0.001f;

    private static readonly JVector[] Hairs = [default, new(Hair, 0, 0), new(0, Hair, 0), new(0, 0, Hair)];

    public static PointCloudShape? Make(Mesh? mesh, Vector3 scale)
    {
        if (mesh == null || mesh.Positions.Count < 4) return null;
        var corners = new HashSet<JVector>();
        foreach (var corner in mesh.Positions) corners.Add(corner * scale);
        JVector[] all = [.. corners];
        if (all.Length > MostCorners) all = [.. ShapeHelper.SampleHull(all)];
        try
        {
            return new(all);
        }
        catch (InvalidOperationException)
        {
            // A sheet, or what is just growing from nothing: the solver wants something that is thick.
            return new([.. all.SelectMany(corner => Hairs.Select(hair => corner + hair))]);
        }
    }

    public static void Weigh(Mesh? mesh, in Fit fit, ref MassSum mass)
    {
        if (mesh == null || mesh.Positions.Count == 0) return;
        // The box round it spreads the mass nearly as the thing itself does, and never fails on flat or open meshes.
        var size = Vector3.Max(Vector3.Abs(mesh.Bounds.Size * fit.Scale), new(1e-3f));
        var squares = size * size;
        var middle = fit with { Center = fit.Center + Vector3.Transform(mesh.Bounds.Center * fit.Scale, fit.Turn) };
        mass.Add(size.X * size.Y * size.Z, middle, new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y) / 12);
    }
}
