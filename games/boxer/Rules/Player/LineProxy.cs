namespace RazoRadidEnter;

/// <summary>The line that a finger leaves. It fades when the finger has gone, and can then be used again.</summary>
public sealed class LineProxy(SceneObject item)
{
    private const float HIDE_TIME = 1;

    private readonly LineRenderer lines = item.Get<LineRenderer>()!;
    private readonly Color lineColor = item.Get<LineRenderer>()!.Look.StartColor;
    private bool isHide;
    private float curTime;

    public bool IsUsed { get; private set; }

    public void SetData()
    {
        IsUsed = true;
        item.SetActive(true);
    }

    public void SetLine(List<Vector3> points)
    {
        lines.Points.Clear();
        lines.Points.AddRange(points);
    }

    public void HideLine() => isHide = true;

    public void Update()
    {
        if (!IsUsed || !isHide) return;
        curTime += World.Current.Clock.Delta;
        SetAlpha(1 - curTime);
        if (curTime >= HIDE_TIME) ClearData();
    }

    public void ClearData()
    {
        (IsUsed, isHide, curTime) = (false, false, 0);
        SetAlpha(1);
        lines.Points.Clear();
        item.SetActive(false);
    }

    private void SetAlpha(float alpha) => lines.Look.Color = lineColor.Fade(Math.Max(0, alpha) * lineColor.A);
}
