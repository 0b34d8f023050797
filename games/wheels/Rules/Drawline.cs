namespace ZozovevaReved;

/// <summary>The slate. A line that is done becomes wheels, and stays there until the next one.</summary>
public sealed class Drawline : RacePart
{
    /// <summary>How much longer the slate's units are than those of its rules.</summary>
    private const float Units = 215 / 0.64f;

    /// <summary>Seconds from the slate to the car.</summary>
    public const float Flight = 0.18f;

    /// <summary>Points of a wheel are so far apart at least.</summary>
    private const float Step = 30;

    /// <summary>Fewer points are a tap, more are not drawn.</summary>
    private const int Least = 3, Most = 251;

    /// <summary>A large circle has 45 points.</summary>
    private const int MostPieces = 70;

    /// <summary>Seconds for which a finger is heard that moves so far on the screen.</summary>
    private const float Scratch = 1 / 6f, Moved = 3;

    /// <summary>A finger may come down so far beside the slate.</summary>
    private const float Beside = 60;

    public Pen pen = null!;

    /// <summary>Half the width and height on which one can draw.</summary>
    public Vector2 Half;

    private Vector2 inshiwei;
    private float isjishi;
    private bool isyin;

    /// <summary>The last line, as a wheel needs it.</summary>
    public List<Vector3> linesPoint { get; } = [];

    public static bool ondraw => Only<Drawline>.Instance is { pen.IsDrawing: true };

    /// <summary>The finger has been still for a moment, or is up.</summary>
    public void StopYin()
    {
        if (!isyin) return;
        isyin = false;
        SoundManager.Ins.StopSound(Transform);
    }

    protected override void OnCreate()
    {
        Only<Drawline>.Instance = this;
        pen.Enabled = false;
        pen.Done += Finish;
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (EndEffect.stopdraw)
        {
            pen.Clear();
            StopYin();
            return;
        }

        // A finger that leaves it draws along its edge.
        var finger = Clamp(input.Position);
        if (input.WentDown && Vector2.Distance(finger, input.Position) < Beside && !World.Pointers.IsOverInterface(input.Position)) pen.Begin(finger);
        else if (input.IsHeld || input.WentUp) Follow(input.Way);
        if (!input.IsHeld) pen.End();
        PlayYin(input.Position);
    }

    private void Follow(ReadOnlySpan<Vector2> way)
    {
        foreach (var place in way)
            if (pen.Stroke.Points.Count < Most) pen.Draw(Clamp(place));
    }

    private void PlayYin(Vector2 finger)
    {
        if (!pen.IsDrawing) return;
        isjishi += Clock.Delta;
        if (Vector2.Distance(finger, inshiwei) <= Moved)
        {
            if (isjishi > Scratch) StopYin();
            return;
        }

        // It goes on as long as the finger does; begun anew each time it would rattle.
        (isjishi, inshiwei) = (0, finger);
        if (isyin) return;
        isyin = true;
        SoundManager.Ins.PlaySoundByType(SoundType.DrawLine, true, Transform, 0.6f);
    }

    private Vector2 Clamp(Vector2 finger)
    {
        var eye = World.MainCamera!;
        var slate = pen.Transform;
        var low = eye.WorldToScreen(slate.ToWorld(new(-Half, 0)));
        var high = eye.WorldToScreen(slate.ToWorld(new(Half, 0)));
        return Vector2.Clamp(finger, Vector2.Min(low.AsVector2(), high.AsVector2()), Vector2.Max(low.AsVector2(), high.AsVector2()));
    }

    private void Finish()
    {
        StopYin();
        var drawn = pen.Stroke.Points;
        if (drawn.Count < Least) return;
        linesPoint.Clear();
        foreach (var point in drawn)
        {
            var place = new Vector3(point * Units, 0);
            if (linesPoint.Count == 0 || Vector3.Distance(linesPoint[^1], place) >= Step) linesPoint.Add(place);
        }

        var last = new Vector3(drawn[^1] * Units, 0);
        if (linesPoint[^1] != last) linesPoint.Add(last);
        Thin(linesPoint);
        Race.changjcaozuo.ChangeTire(linesPoint);
        Fly(Race.changjcaozuo.Front);
        Fly(Race.changjcaozuo.Back);
        World.Sounds.Play("pop 2");
        CountDown.canCount = true;
    }

    /// <summary>A wheel of a long scribble would take too long to make. What is usually drawn stays as it is.</summary>
    public static void Thin(List<Vector3> points)
    {
        for (var tolerance = Step / 4; points.Count > MostPieces; tolerance *= 1.5f)
        {
            var kept = Strokes.Simplify([.. points.Select(static point => point.AsVector2())], tolerance);
            points.Clear();
            points.AddRange(kept.Select(static point => new Vector3(point, 0)));
        }
    }

    /// <summary>One sees the line go to an axle. It stays on the slate, too.</summary>
    private void Fly(Transform axle)
    {
        var line = World.Create<LineRenderer>("Flying line");
        var chalk = pen.Line!.Get<LineRenderer>()!;
        line.Transform.SetPose(chalk.Transform.Position, chalk.Transform.Rotation);
        line.IsInWorld = false;
        line.Look = chalk.Look;
        line.Points = [.. chalk.Points];
        line.Transform.MoveTo(axle.Position, Flight).Ease(Ease.QuadIn).OnDone(line.Object.DestroyNow);
    }
}
