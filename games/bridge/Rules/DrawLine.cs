namespace StrokeBridge;

/// <summary>Takes one straight line. It counts when it crosses the earth and does not end in firm ground.</summary>
public sealed class DrawLine : Component
{
    /// <summary>"L12".</summary>
    private const int Ground = 1 << 12;

    /// <summary>The cut goes on to both edges of the picture.</summary>
    private const float Edge = 6;

    private static readonly Color Useless = Color.Rgb(0xE8473F);

    /// <summary>Shows the line; an object named "Line" with an edge collider.</summary>
    public LineRenderer Line = null!;

    /// <summary>Shows how far it will cut.</summary>
    public LineRenderer further = null!;

    public StrokeBridgeScene SceneMgr = null!;

    private readonly Vector3[] _paths = new Vector3[2], _pathsLast = new Vector3[2];
    private Pen pen = null!;
    private Clod _clod = null!;
    private LineRenderer _lineLast = null!;
    private Color color;
    private int _levelId = 1;
    private bool _isCut;

    public void SetLevelId(int levelId) => _levelId = levelId;

    public void SetClod(Clod clod) => _clod = clod;

    public void SetLineLast(SceneObject line)
    {
        line.Transform.SetParent(Transform);
        _lineLast = line.Get<LineRenderer>()!;
        line.SetActive(false);
    }

    public void Restart()
    {
        _isCut = false;
        pen.Clear();
        Show(false);
        if (_levelId > 1 && _pathsLast[0] != _pathsLast[1]) Recall(_pathsLast[0], _pathsLast[1]);
    }

    /// <summary>Shows an earlier line until a new one is drawn.</summary>
    public void Recall(Vector3 from, Vector3 to)
    {
        if (_levelId == 1) return;
        Extend(_lineLast, from, to);
        _lineLast.Object.SetActive(true);
    }

    protected override void OnCreate()
    {
        pen = Get<Pen>()!;
        color = Line.Look.StartColor;
        pen.Began += HideGuide;
        pen.Drawn += OnDrawn;
        pen.Done += OnDone;
        Show(false);
    }

    protected override void OnUpdate() => pen.Enabled = !_isCut && StrokeBridgeEnter.Instance.State() == GAME_STATE.PLAYING;

    private void HideGuide() => SceneMgr.ResetGuide();

    private void OnDrawn()
    {
        _paths[0] = new(pen.Stroke.Points[0], 0);
        _paths[1] = new(pen.Tip, 0);
        Show(true);
        Extend(further, _paths[0], _paths[1]);
        Line.Get<EdgeCollider2D>()!.Points = [_paths[0].AsVector2(), _paths[1].AsVector2()];
        Line.Look.Color = IsOut() ? color : Useless;
    }

    private void OnDone()
    {
        if (pen.Stroke.Points.Count == 0)
        {
            Show(false);
            return;
        }

        if (_clod.GetTriggerLine() && IsOut()) _isCut = SceneMgr.Cut(_paths);
        if (!_isCut) World.Sounds.Play("error");
        Show(false);
        _lineLast.Object.SetActive(false);
        _pathsLast[0] = _paths[0];
        _pathsLast[1] = _paths[1];
        if (_isCut) StrokeBridgeEnter.Instance.Remember(_paths[0], _paths[1]);
    }

    /// <summary>Neither end lies in firm ground.</summary>
    private bool IsOut() => Array.TrueForAll(_paths, end => World.Physics2D.Point(end, Ground) == null);

    private void Show(bool isShown)
    {
        Line.Object.SetActive(isShown);
        further.Object.SetActive(isShown);
    }

    private static void Extend(LineRenderer line, Vector3 from, Vector3 to)
    {
        var rise = from.X == to.X ? 0 : (to.Y - from.Y) / (to.X - from.X);
        line.Points = [new(-Edge, from.Y + rise * (-Edge - from.X), 0), new(Edge, from.Y + rise * (Edge - from.X), 0)];
    }
}

/// <summary>On the block of earth: knows whether the line crosses it.</summary>
public sealed class Clod : Component, ITriggerHooks
{
    private bool _triggerLine;

    public void SetTrigger(bool isCrossed) => _triggerLine = isCrossed;

    public bool GetTriggerLine() => _triggerLine;

    void ITriggerHooks.OnTriggerEnter(Collider other) => _triggerLine |= other.Object.Name == "Line";

    void ITriggerHooks.OnTriggerExit(Collider other) => _triggerLine &= other.Object.Name != "Line";
}
