using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Draws a stroke through points. Change <see cref="Points"/> as you like, each frame if need be.</summary>
public sealed class LineRenderer : Renderer
{
    private readonly Ribbon ribbon = new();
    private readonly List<Vector3> placed = [];

    public List<Vector3> Points = [];
    public StrokeLook Look = new();

    /// <summary>The points are places in the world; else they move with the object.</summary>
    public bool IsInWorld = true;

    public bool IsClosed;

    /// <summary>Lies in the x and y of its object instead of turning to the camera.</summary>
    public bool IsFlat;

    public override Bounds LocalBounds
    {
        get
        {
            var bounds = default(Bounds);
            foreach (var point in Points) bounds = bounds.With(IsInWorld ? Transform.ToLocal(point) : point);
            return bounds;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            var bounds = default(Bounds);
            foreach (var point in Points) bounds = bounds.With(IsInWorld ? point : Transform.ToWorld(point));
            return bounds;
        }
    }

    protected override Material DefaultMaterial => SpriteRenderer.Plain;

    protected override void OnDraw(Painter painter)
    {
        if (Points.Count < 2) return;
        placed.Clear();
        foreach (var point in Points) placed.Add(IsInWorld ? point : Transform.ToWorld(point));
        Vector3? sight = IsFlat ? Transform.Forward : painter.Camera is null or { IsFlat: true } ? painter.Forward : null;
        ribbon.Build(CollectionsMarshal.AsSpan(placed), Look, painter.Eye, sight, IsClosed);
        painter.Triangles(ribbon.Corners, ribbon.Triangles, UsedMaterial!, null, Matrix4x4.Identity);
    }
}
