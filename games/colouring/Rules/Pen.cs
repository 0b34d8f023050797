namespace TracePaint;

public enum PenState
{
    /// <summary>It goes along its line.</summary>
    OnLine,

    /// <summary>It has shot past the end, and goes on straight.</summary>
    Tranlate,

    /// <summary>It waits for a finger.</summary>
    Pause,

    /// <summary>All lines are traced.</summary>
    End,
}

public enum PressState
{
    None,
    Down,
    Up,
}

/// <summary>Traces the lines of a picture one by one as long as a finger is down. Whoever holds on too long gets a spike.</summary>
public sealed class Pen : Component
{
    /// <summary>Units a second on a line, and beyond its end.</summary>
    private const float Quick = 4.6f, Beyond = 2.4f;

    /// <summary>A spike as short as that is forgiven, and so is a line that ends so near to its dot.</summary>
    private const float Forgiven = 0.5f, NearEnd = 0.35f;

    /// <summary>From here on one sees where a line ends.</summary>
    private const float SeesEnd = 0.1f;

    private const string Release = "Release";

    /// <summary>How far it may shoot.</summary>
    private static readonly Vector2 Page = new(2.7f, 2.3f);

    /// <summary>A line of ink; all its strokes show the same points.</summary>
    public SceneObject LinePrefab = null!;

    public List<Spline> wayPaths = [];

    /// <summary>The dots of each line.</summary>
    public List<SceneObject> Virtuallines = [];

    public Painting painting = null!;
    public SplineFollower follower = null!;

    /// <summary>The pencil as one sees it.</summary>
    public Transform pencil = null!;

    public readonly List<SceneObject> lines = [];

    private List<Vector3> points = [];
    private Vector3 LastDire;
    private int linepointCount;
    private PressState pressState;

    /// <summary>The end of the line was reached.</summary>
    private bool tweenerOrSplineover;

    [field: NotStored] public PenState state { get; private set; } = PenState.Pause;

    /// <summary>The line that is traced now.</summary>
    [field: NotStored] public int wayindex { get; private set; } = -1;

    /// <summary>Of each line that was traced, whether it shot past its end.</summary>
    public List<bool> Spikes { get; } = [];

    private static UIManager Show => UIManager.Instance!;

    private Spline Way => wayPaths[wayindex];

    public void SetState(PenState _state) => state = _state;

    public void NextWay() => SetTweenerOrSpline();

    /// <summary>The end of the line is so near that it may count as reached.</summary>
    public bool CheckOver() => state == PenState.OnLine && follower.Rest < 0.1f;

    public void HideAllLines()
    {
        foreach (var shown in lines.Concat(Virtuallines)) shown.SetActive(false);
    }

    /// <summary>Shown again, at the end of the last line.</summary>
    public void Resume()
    {
        pencil.Object.SetActive(true);
        state = PenState.Pause;
        tweenerOrSplineover = false;
        ShowWhichSpline(wayindex);
    }

    /// <summary>The next line, or the colours after the last one.</summary>
    public void SetTweenerOrSpline()
    {
        tweenerOrSplineover = false;
        if (wayindex < wayPaths.Count - 1)
        {
            wayindex++;
            if (wayindex == 2) Show.TeachUndo();
            BeginWay();
            var line = World.Instantiate(LinePrefab, Transform.Parent);
            line.SetActive(true);
            lines.Add(line);
            Spikes.Add(false);
            ClearLine();
            return;
        }

        state = PenState.End;
        Show.StopSound();
        Show.ShowCankao(true);
        pencil.Object.SetActive(false);
        foreach (var dots in Virtuallines) dots.SetActive(false);
        painting.BeginColouring();
    }

    /// <summary>The dots of one line are strong, all others pale.</summary>
    public void ShowWhichSpline(int index)
    {
        for (var i = 0; i < Virtuallines.Count; i++)
        {
            Virtuallines[i].SetActive(true);
            foreach (var dot in Virtuallines[i].GetAllBelow<SpriteRenderer>()) dot.Color = dot.Color.Fade(i == index ? 1 : 0.55f);
        }
    }

    /// <summary>The end of the line is reached.</summary>
    public void SPlineOver()
    {
        state = PenState.Tranlate;
        tweenerOrSplineover = true;
        points[^1] = Way.At(1);
        if (wayindex == 0 && TracePaintEnter.Instance.Teaches(static data => data.Tutorial4))
        {
            state = PenState.Pause;
            Show.ShowNormalTip(Release, Transform.Position + new Vector3(0, -1.3f, -3));
        }

        if (pressState == PressState.Up) SetTweenerOrSpline();
    }

    /// <summary>A short spike becomes none.</summary>
    public void CutMoreLine()
    {
        var end = Way.At(1);
        if (Vector3.Distance(Transform.LocalPosition, end) >= Forgiven)
        {
            Spikes[^1] = true;
            Show.Squeak();
            return;
        }

        points[^1] = end;
        Show.EndLine(Transform.Parent!.ToWorld(end), wayindex);
    }

    /// <summary>Clears the line that is begun, or else goes back to the one before.</summary>
    public void UndoLineOperate()
    {
        if (state is PenState.OnLine or PenState.Tranlate) return;
        if (follower.Fraction == 0)
        {
            if (wayindex == 0) return;
            lines[^1].Destroy();
            lines.RemoveAt(lines.Count - 1);
            Spikes.RemoveAt(Spikes.Count - 1);
            wayindex--;
        }

        ClearLine();
        BeginWay();
        Show.SetUndo(wayindex > 0);
    }

    /// <summary>Shows the line up to the pencil.</summary>
    public void Draw()
    {
        if (state is not (PenState.OnLine or PenState.Tranlate) || points.Count == 0) return;
        for (; linepointCount < Way.Points.Count - 1 && Way.FractionOf(linepointCount + 1) < follower.Fraction; linepointCount++)
            points.Insert(points.Count - 1, Way.Points[linepointCount + 1]);
        if (state == PenState.Tranlate && points[^2] != Way.At(1)) points.Insert(points.Count - 1, Way.At(1));
        points[^1] = Transform.LocalPosition;
    }

    protected override void OnStart()
    {
        follower.Ended += _ => SPlineOver();
        SetTweenerOrSpline();
    }

    protected override void OnUpdate()
    {
        if (state == PenState.End) return;
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position))
        {
            pressState = PressState.Down;
            if (state == PenState.Pause && !tweenerOrSplineover)
            {
                state = PenState.OnLine;
                Show.SetUndo(true);
                Show.BeginLine();
            }
        }

        if (!input.IsHeld && pressState == PressState.Down) LetGo();
        if (state == PenState.Tranlate)
        {
            var next = Transform.LocalPosition + LastDire * Beyond * Clock.Delta;
            if (MathF.Abs(next.X) < Page.X && MathF.Abs(next.Y) < Page.Y) Transform.LocalPosition = next;
        }

        follower.IsMoving = state == PenState.OnLine;
        follower.Speed = Quick;
        if (state is PenState.OnLine or PenState.Tranlate) Show.PlaySound();
        else Show.StopSound();
        // While it waits, it wags.
        pencil.LocalEuler = pencil.LocalEuler with { Z = -32 + (state == PenState.Pause ? 5 * MathF.Sin((float)Clock.Time * 5) : 0) };
    }

    protected override void OnLateUpdate()
    {
        if (state == PenState.OnLine)
        {
            LastDire = Way.DirectionAt(follower.Fraction);
            if (follower.Fraction > SeesEnd) Show.SetDot();
        }

        Draw();
    }

    private void LetGo()
    {
        pressState = PressState.Up;
        if (state == PenState.OnLine && follower.Rest < NearEnd)
        {
            follower.Fraction = 1;
            follower.Place();
            Draw();
            tweenerOrSplineover = true;
        }

        if (state == PenState.Tranlate)
        {
            CutMoreLine();
            SetTweenerOrSpline();
        }
        else if (tweenerOrSplineover)
        {
            Show.EndLine(Transform.Position, wayindex);
            SetTweenerOrSpline();
        }

        if (state != PenState.End) state = PenState.Pause;
    }

    private void BeginWay()
    {
        ShowWhichSpline(wayindex);
        follower.Path = Way;
        follower.Fraction = 0;
        state = PenState.Pause;
        follower.Place();
        LastDire = Way.DirectionAt(0);
        Show.SetCross();
    }

    private void ClearLine()
    {
        points = [Way.At(0), Way.At(0)];
        linepointCount = 0;
        foreach (var stroke in lines[^1].GetAllBelow<LineRenderer>(true)) stroke.Points = points;
        Spikes[^1] = false;
    }
}
