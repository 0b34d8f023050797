namespace PenguinTrail;

/// <summary>The part of the screen that is drawn on. The line appears a little higher, so that no finger hides it.</summary>
public sealed class DrawingFrame : Component, IOneFinger, IPointerDown
{
    /// <summary>Where one touches, and where the line appears for it.</summary>
    public Rectangle touchTrans = null!, paintTrans = null!;

    private PointerEvent? finger => World.Pointers.On(this);

    public bool IsTouchOverFrame => finger is not null && touchTrans.ContainsScreenPoint(finger.Position, touchTrans.PointerCamera);

    /// <summary>Where the finger is in the frame, from 0 to 1.</summary>
    public Vector2 GetOffsetRatio()
    {
        var place = touchTrans.ScreenToLocal(finger?.Position ?? default, touchTrans.PointerCamera) ?? default;
        return (place - touchTrans.Area.Min) / touchTrans.Area.Size;
    }

    public Vector3 GetWorldPosForPaint(Camera camera)
    {
        var area = paintTrans.Area;
        var place = paintTrans.ToWorld(new(area.Min + area.Size * Vector2.Clamp(GetOffsetRatio(), default, Vector2.One), 0));
        return camera.ScreenToWorld(new(paintTrans.WorldToScreen(place), 0)) with { Z = 0 };
    }

    /// <summary>Below the finger itself; the origin when it is outside.</summary>
    public Vector3 GetWorldPosForTouch() => IsTouchOverFrame ? World.MainCamera!.ScreenToWorld(new(finger!.Position, 0)) with { Z = 0 } : default;

    void IPointerDown.OnPointerDown(PointerEvent pointer) { }
}

/// <summary>There is the line that is drawn, and the one before it until a new one begins.</summary>
public sealed class LineManager : Component
{
    private const float Farewell = 0.2f;

    public SceneObject LinePrefab = null!;
    public float mMinSegmentLength = 1, mMaxLineLength = 20;

    private LinePainter? mCurLine, mLastLine;

    public float MinSegmentLength => mMinSegmentLength;

    public float MaxLineLength => mMaxLineLength;

    public void SpawnNewLine()
    {
        var line = mCurLine = World.Instantiate(LinePrefab, Transform).Get<LinePainter>()!;
        line.Object.SetActive(true);
        line.enabledDrawing = true;
        line.OnBeginDrawEvent += () =>
        {
            LevelEnter.Instance!.CheckGameStart();
            ClearLastLine();
        };
        line.OnEndDrawEvent += () =>
        {
            ClearLastLine();
            mLastLine = line;
            line.enabledDrawing = false;
            SpawnNewLine();
        };
    }

    public void ClearLastLine()
    {
        if (mLastLine != null) mLastLine.Object.Destroy(Farewell);
        mLastLine = null;
    }

    public void ClearAllLines()
    {
        foreach (var line in new[] { mLastLine, mCurLine })
        {
            if (line == null) continue;
            // Nor does it begin another one before it is gone.
            line.enabledDrawing = false;
            line.Object.Destroy();
        }

        mLastLine = null;
        mCurLine = null;
    }
}

/// <summary>A track: a line of a certain length that follows the finger like a snake.</summary>
public sealed class LinePainter : Component
{
    /// <summary>The tag of what a penguin rolls on.</summary>
    public const string Road = "Road";

    private const float Step = 0.15f;

    private readonly Stroke stroke = new() { InkEnd = InkEnd.Crumbles };
    private LineRenderer mLineRenderer = null!;
    private EdgeCollider2D mEdgeCollider = null!;
    private bool mIsDrawing;

    [NotStored] public bool enabledDrawing;

    public event Action? OnBeginDrawEvent, OnEndDrawEvent;

    public void AddTouchPos(Vector3 point)
    {
        var all = LevelEnter.Instance!.LineMgr;
        stroke.LeastStep = all.MinSegmentLength;
        stroke.Ink = all.MaxLineLength;
        stroke.Lead(point.AsVector2());
        UpdateLineRenderer();
    }

    public void UpdateLineRenderer()
    {
        var points = mLineRenderer.Points;
        points.Clear();
        foreach (var point in stroke.Points) points.Add(new(point, 0));
        Strokes.Round(points, Step);
        mEdgeCollider.Points = [.. points.Select(point => point.AsVector2())];
    }

    protected override void OnCreate()
    {
        mLineRenderer = Get<LineRenderer>()!;
        mEdgeCollider = Get<EdgeCollider2D>()!;
        foreach (var part in Object.GetAllBelow<LineRenderer>()) part.Points = mLineRenderer.Points;
    }

    protected override void OnUpdate()
    {
        if (!enabledDrawing || InGameUI.Instance == null) return;
        var frame = InGameUI.Instance.Drawing;
        if (mIsDrawing != frame.IsTouchOverFrame)
        {
            mIsDrawing = !mIsDrawing;
            (mIsDrawing ? OnBeginDrawEvent : OnEndDrawEvent).Tell();
        }

        if (mIsDrawing) AddTouchPos(frame.GetWorldPosForPaint(World.MainCamera!));
    }
}

/// <summary>Snow glitters where the finger goes.</summary>
public sealed class FingerTrail : Component
{
    private TrailRenderer mTrail = null!;
    private Emitter? mTouchFx;
    private bool mIsDrawing;

    protected override void OnStart() => (mTrail, mTouchFx) = (Get<TrailRenderer>()!, GetBelow<Emitter>());

    protected override void OnLateUpdate()
    {
        if (InGameUI.Instance == null) return;
        var frame = InGameUI.Instance.Drawing;
        var isOver = frame.IsTouchOverFrame;
        if (isOver) Transform.Position = frame.GetWorldPosForTouch() with { Z = Transform.Position.Z };
        if (isOver == mIsDrawing) return;
        mIsDrawing = isOver;
        if (isOver) mTrail.Clear();
        if (mTouchFx == null) return;
        if (isOver) mTouchFx.Play();
        else mTouchFx.Stop();
    }
}
