using static Kesh.MiniGameBase.MiniVibration;

namespace InkCarts;

/// <summary>
/// Draws the frame of our chariot on the sheet, as long as there is ink, and marks the parts that a line touches. A finished line becomes beads.
/// </summary>
public sealed class DrawLineManager : Component
{
    private const float Keep = 0.2f, Touch = 0.07f;

    /// <summary>How much there is, in steps of <see cref="GameManager.line_Interval"/>.</summary>
    public int inkNum = 450;

    public LineController lineController = null!;
    public readonly List<LineController> lineControllers = [];

    private readonly List<Collider> below = [];

    /// <summary>Parts that belong to the chariot since this line touched them.</summary>
    private readonly List<BaseItem> gained = [];

    private Pen pen = null!;
    private Vector2 lastPos;
    private int olength;
    private float SoundTime;
    private bool isEndDrawLine, isPlayingSound, isdraw;

    /// <summary>A line grows.</summary>
    public event Action? OnStartDraw;

    public static DrawLineManager? _drawLineManager => Only<DrawLineManager>.Instance;

    /// <summary>The ink that is used up, in the same steps.</summary>
    [field: NotStored] public int lineLength { get; private set; }

    private static GameManager Fight => GameManager._gameManager!;

    public Vector3? ScreenPointToUIPoint(Rectangle area, Vector2 point) => area.ScreenToWorld(point, UIManager._uiManager!.UICamera);

    /// <summary>Hands over the last line, once.</summary>
    public void EndDrawLine()
    {
        if (isEndDrawLine) return;
        isEndDrawLine = true;
        pen.End();
        pen.Enabled = false;
    }

    public void SetLineRenderer(LineController line)
    {
        lineController = line;
        lineControllers.Add(line);
        pen.Line = line.Object;
    }

    public void ClearAllLine()
    {
        foreach (var line in lineControllers) line.ClearLine();
        AudioManager.instance!.StopAudio(AudioType.buble);
    }

    public void ClearLine(int index)
    {
        lineControllers[index].ClearLine();
        AudioManager.instance!.StopAudio(AudioType.buble);
    }

    protected override void OnCreate()
    {
        Only<DrawLineManager>.Instance = this;
        pen = Get<Pen>()!;
        pen.Began += Begin;
        pen.Drawn += Draw;
        pen.Done += HandOver;
    }

    protected override void OnStart() => pen.Ink = inkNum * Fight.line_Interval;

    protected override void OnUpdate()
    {
        if (!isPlayingSound || Clock.Time <= SoundTime) return;
        isPlayingSound = false;
        AudioManager.instance!.StopAudio(AudioType.draw);
    }

    private void Begin()
    {
        isdraw = false;
        gained.Clear();
        olength = lineLength;
        PlayPreset(PresetType.Warning);
    }

    private void Draw()
    {
        var tip = pen.Tip;
        var step = Fight.line_Interval;
        if (pen.Stroke.Points.Count < 2)
        {
            lastPos = tip;
            Mark(tip);
            return;
        }

        if (Vector2.Distance(tip, lastPos) < step) return;
        isdraw = true;
        OnStartDraw.Tell();
        SoundTime = Clock.Time + Keep;
        lineLength = olength + (int)(pen.Stroke.Length / step + 0.01f);
        UIManager._uiManager!.ChangeInkFillAmount(1 - lineLength / (float)inkNum);
        if (!isPlayingSound) AudioManager.instance!.PlayAudio(AudioType.draw, true);
        isPlayingSound = true;
        for (var way = Vector2.Distance(tip, lastPos); way > 0; way -= Touch) Mark(Vector2.Lerp(tip, lastPos, way / Vector2.Distance(tip, lastPos)));
        Mark(tip);
        lastPos = tip;
        if (lineLength >= inkNum) EndDrawLine();
    }

    /// <summary>As if the line had never been begun.</summary>
    private void TakeBack()
    {
        isdraw = false;
        lineLength = olength;
        UIManager._uiManager!.ChangeInkFillAmount(1 - lineLength / (float)inkNum);
        foreach (var part in gained)
        {
            part.isset = false;
            part.SetNodeColor(Color.White);
        }
    }

    /// <summary>Parts below the line belong to it.</summary>
    private void Mark(Vector2 point)
    {
        World.Physics3D.OverlapAll(Probe.Ball(Touch), Transform.ToWorld(new(point, 0)), 1 << GameManager.Ours, triggers: false, into: below);
        foreach (var thing in below)
        {
            if (thing.Object.Get<BaseItem>() is not { isset: false } part) continue;
            part.SetNodeColor(BaseItem.Green);
            gained.Add(part);
        }
    }

    private void HandOver()
    {
        if (pen.Stroke.Points.Count == 0) TakeBack();
        pen.Ink = Math.Max(0, inkNum - lineLength) * Fight.line_Interval;
        var line = lineController;
        if (!isdraw)
        {
            line.ClearLine();
            return;
        }

        isdraw = false;
        Fight.DrawCar(lineControllers.Count - 1, line, Fight.ShowStartButton);
        line.NextLine();
    }
}

/// <summary>A line as one sees it until its beads lie.</summary>
public sealed class LineController : Component
{
    public LineRenderer line => Get<LineRenderer>()!;

    public void AddPoint(Vector3 point) => line.Points.Add(point);

    public void MoveLastPoint(Vector3 point) => line.Points[^1] = point;

    /// <summary>All its points, as they lie in the world.</summary>
    public Vector3[] GetVec() => [.. line.Points.Select(Transform.ToWorld)];

    public void ClearLine()
    {
        foreach (var stroke in Object.GetAllBelow<LineRenderer>()) stroke.Points = [];
    }

    /// <summary>The next line is drawn with another one like this.</summary>
    public void NextLine()
    {
        if (line.Points.Count > 0) World.Instantiate(this, Transform.Parent).ClearLine();
    }

    protected override void OnCreate() => DrawLineManager._drawLineManager!.SetLineRenderer(this);
}

public enum CartsTactic
{
    /// <summary>Straight at him.</summary>
    Charge,

    /// <summary>The same, but not over the edge.</summary>
    Push,

    /// <summary>Stay away from him.</summary>
    Shoot,

    /// <summary>Where one is.</summary>
    Stand,
}

/// <summary>A good way to tie a chariot together and to drive it, for players who show how it goes.</summary>
public sealed class CartsAnswer : Component
{
    public List<List<Vector2>> lines = [];
    public CartsTactic tactic;
}
