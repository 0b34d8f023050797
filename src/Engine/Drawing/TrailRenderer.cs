using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A stroke that stays for a while where its object has been. It starts at the object and ends where that was longest ago.
/// </summary>
public sealed class TrailRenderer : Renderer
{
    private readonly Ribbon ribbon = new();
    private readonly List<(Vector3 Place, double Time)> past = [];
    private readonly List<Vector3> placed = [];

    /// <summary>How many seconds a place is remembered.</summary>
    public float Seconds = 0.5f;

    /// <summary>How far the object must move for a new point.</summary>
    public float Step = 0.1f;

    public StrokeLook Look = new() { EndWidth = 0 };

    /// <summary>Lies in the x and y of its object instead of turning to the camera.</summary>
    public bool IsFlat;

    /// <summary>Whether new places are added.</summary>
    public bool IsGrowing = true;

    public int PointCount => past.Count;

    public override Bounds Bounds
    {
        get
        {
            var bounds = default(Bounds).With(Transform.Position);
            foreach (var (place, _) in past) bounds = bounds.With(place);
            return bounds;
        }
    }

    protected override Material DefaultMaterial => SpriteRenderer.Plain;

    public Vector3 PointAt(int index) => past[index].Place;

    /// <summary>Forgets where it was, as before a jump to another place.</summary>
    public void Clear() => past.Clear();

    protected override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }

    protected override void OnLateUpdate()
    {
        // While time stands still nothing would ever be forgotten.
        if (Clock.Delta == 0) return;
        var now = Clock.Seconds;
        var place = Transform.Position;
        var gone = 0;
        while (gone < past.Count && now - past[gone].Time > Seconds) gone++;
        past.RemoveRange(0, gone);
        if (IsGrowing && (past.Count == 0 || Vector3.DistanceSquared(past[^1].Place, place) >= Step * Step)) past.Add((place, now));
    }

    protected override void OnDraw(Painter painter)
    {
        if (past.Count == 0) return;
        placed.Clear();
        if (IsGrowing) placed.Add(Transform.Position);
        for (var i = past.Count - 1; i >= 0; i--) placed.Add(past[i].Place);
        Vector3? sight = IsFlat ? Transform.Forward : painter.Camera is null or { IsFlat: true } ? painter.Forward : null;
        ribbon.Build(CollectionsMarshal.AsSpan(placed), Look, painter.Eye, sight);
        painter.Triangles(ribbon.Corners, ribbon.Triangles, UsedMaterial!, null, Matrix4x4.Identity);
    }
}
