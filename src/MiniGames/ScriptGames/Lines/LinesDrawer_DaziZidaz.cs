using System.Numerics;
using Engine;

namespace Kesh.DaziZidaz;

/// <summary>Lets a finger draw lines. Nothing but other lines can be drawn over.</summary>
public class LinesDrawer_DaziZidaz : Component
{
    private const string LineName = "Line(Clone)";

    public LineA_DaziZidaz linePrefab = null!;

    /// <summary>How many steps of a line lie between two probes.</summary>
    public int jiange = 2;

    public Gradient? lineColor;
    public float linePointsMinDistance = 0.1f;
    public float lineWidth = 0.2f;

    /// <summary>Smooths each line when the finger is lifted.</summary>
    public bool isSmooth;

    [NotStored] public LineA_DaziZidaz? currentLine;
    [NotStored] public Camera? cam;

    private readonly List<Collider> hitLsit = [];
    private int cantDrawOverLayerIndex;

    protected override void OnStart()
    {
        cantDrawOverLayerIndex = World.Layers.Find("L12");
        cam = (Object.Parent is var parent && parent != null ? parent : Object).GetBelow<Camera>();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown) BeginDraw();
        if (currentLine != null) Draw();
        if (World.Input.WentUp) EndDraw();
    }

    public void BeginDraw()
    {
        currentLine = World.Instantiate(linePrefab, Transform);
        currentLine.UsePhysics(false);
        if (lineColor is { } color) currentLine.SetLineColor(color);
        currentLine.SetPointsMinDistance(linePointsMinDistance);
        currentLine.SetLineWidth(lineWidth);
    }

    public void Draw()
    {
        if (currentLine == null || cam == null) return;
        var place = cam.ScreenToWorld(new(World.Input.Position, cam.WorldToScreen(Transform.Position).Z));
        var point = new Vector2(place.X, place.Y);
        if (IsBlocked(point)) return;
        if (currentLine.pointCount > 0)
        {
            var last = currentLine.GetLastPoint();
            var probes = (int)(Vector2.Distance(last, point) / (currentLine.pointsMinDistance * jiange));
            for (var i = 1; i < probes; i++)
                if (IsBlocked(Vector2.Lerp(last, point, i / (float)probes))) return;
        }

        currentLine.AddPoint(point);
    }

    public void EndDraw()
    {
        if (currentLine == null) return;
        if (currentLine.pointCount <= 1)
        {
            currentLine.Object.Destroy();
        }
        else
        {
            if (isSmooth) currentLine.Smooth();
            currentLine.Object.SetLayer(cantDrawOverLayerIndex);
            currentLine.UsePhysics(true);
        }

        currentLine = null;
    }

    private bool IsBlocked(Vector2 point)
    {
        World.Physics2D.OverlapAll(Probe.Ball(lineWidth / 3), new(point, 0), -1, into: hitLsit);
        foreach (var hit in hitLsit)
            if (hit.Object.Name != LineName) return true;
        return false;
    }
}
