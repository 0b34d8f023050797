namespace Kesh.DaziZidaz;

/// <summary>Lets a finger draw lines. Nothing but other lines can be drawn over.</summary>
public class LinesDrawer_DaziZidaz : Component
{
    private const string LineName = "Line(Clone)";

    /// <summary>Lines may touch things with the outer part of their width.</summary>
    private const float Core = 2 / 3f;

    public LineA_DaziZidaz linePrefab = null!;

    /// <summary>For scripts that set it: the steps between two probes, when a line was still probed here and there.</summary>
    public int jiange = 2;

    public Gradient? lineColor;
    public float linePointsMinDistance = 0.1f;
    public float lineWidth = 0.2f;

    /// <summary>Smooths each line when the finger is lifted.</summary>
    public bool isSmooth;

    [NotStored] public LineA_DaziZidaz? currentLine;
    [NotStored] public Camera? cam;

    private Pen pen = null!;
    private int cantDrawOverLayerIndex, next;

    protected override void OnStart()
    {
        cantDrawOverLayerIndex = World.Layers.Find("L12");
        cam = (Object.Parent is var parent && parent != null ? parent : Object).GetBelow<Camera>();
        pen = Object.Add<Pen>();
        (pen.Enabled, pen.Camera, pen.Blocks) = (false, cam, -1);
        pen.Passes = thing => thing.Object.Name == LineName;
        pen.Drawn += Follow;
    }

    /// <summary>Who is hidden does not see the finger go.</summary>
    protected override void OnDisable() => EndDraw();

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
        pen.Width = lineWidth * Core;
        next = 0;
        pen.Begin(World.Input.Position);
    }

    public void Draw() => pen.Draw(World.Input);

    public void EndDraw()
    {
        if (currentLine == null) return;
        pen.End();
        if (pen.Stroke.Points.Count == 0 || currentLine.pointCount <= 1)
        {
            currentLine.Object.DestroyNow();
        }
        else
        {
            if (isSmooth) currentLine.Smooth();
            currentLine.Object.SetLayer(cantDrawOverLayerIndex);
            currentLine.UsePhysics(true);
        }

        currentLine = null;
    }

    /// <summary>Takes over where the pen has been since the last picture, however many places that are. Its tip may still move.</summary>
    private void Follow()
    {
        var way = pen.Stroke.Points;
        for (; next < way.Count; next++) currentLine!.AddPoint(way[next]);
        next = way.Count - 1;
    }
}
