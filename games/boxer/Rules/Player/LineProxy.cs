namespace RazoRadidEnter;

public enum ItemState
{
    None,
    Use,
}

/// <summary>The line that a finger leaves. It fades when the finger has gone, and can then be used again.</summary>
public sealed class LineProxy
{
    private const float HIDE_TIME = 1;

    private readonly Color lineColor, edgeColor;

    /// <summary>Dark and a little wider, so that the line is seen on any ground.</summary>
    private readonly LineRenderer edge;

    private bool isHide;
    private float curTime;

    public LineProxy(SceneObject item)
    {
        ItemGO = item;
        Lines = item.Get<LineRenderer>()!;
        edge = item.GetAllBelow<LineRenderer>(true)[^1];
        lineColor = Lines.Look.StartColor;
        edgeColor = edge.Look.StartColor;
    }

    public SceneObject ItemGO { get; }

    public Transform Trans => ItemGO.Transform;

    public LineRenderer Lines { get; }

    /// <summary>Whether it is drawn or fades.</summary>
    public ItemState State { get; private set; }

    public void SetData()
    {
        State = ItemState.Use;
        ItemGO.SetActive(true);
    }

    public void SetLine(List<Vector3> points)
    {
        Lines.Points.Clear();
        Lines.Points.AddRange(points);
        edge.Points.Clear();
        edge.Points.AddRange(points);
    }

    public void HideLine() => isHide = true;

    public void Update()
    {
        if (State != ItemState.Use || !isHide) return;
        curTime += World.Current.Clock.Delta;
        SetAlpha(1 - curTime / HIDE_TIME);
        if (curTime >= HIDE_TIME) ClearData();
    }

    public void ClearData()
    {
        State = ItemState.None;
        isHide = false;
        curTime = 0;
        SetAlpha(1);
        Lines.Points.Clear();
        edge.Points.Clear();
        ItemGO.SetActive(false);
    }

    public void SetAlpha(float alpha)
    {
        Lines.Look.Color = lineColor.Fade(Math.Max(0, alpha) * lineColor.A);
        edge.Look.Color = edgeColor.Fade(Math.Max(0, alpha) * edgeColor.A);
    }
}
