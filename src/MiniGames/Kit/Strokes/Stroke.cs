namespace Kit;

/// <summary>What becomes of a line that is longer than its ink.</summary>
public enum InkEnd
{
    Stops,

    /// <summary>It goes on; only the bar is empty.</summary>
    GoesOn,

    /// <summary>It loses at its beginning what it gains at the finger.</summary>
    Crumbles,
}

/// <summary>Records what a finger draws, as long as there is ink.</summary>
[Stored]
public sealed class Stroke
{
    public List<Vector2> Points = [];

    /// <summary>Points nearer to the last one are left out.</summary>
    public float LeastStep = 0.1f;

    /// <summary>So are points farther away.</summary>
    public float MostStep = float.PositiveInfinity;

    /// <summary>How long it can become.</summary>
    public float Ink = float.PositiveInfinity;

    public InkEnd InkEnd;

    [field: Stored] public float Length { get; private set; }

    /// <summary>How much of the ink is left, 1 to 0.</summary>
    public float InkLeft => float.IsFinite(Ink) ? Math.Clamp(1 - Length / Ink, 0, 1) : 1;

    /// <summary>False when the point was left out.</summary>
    public bool Add(Vector2 point)
    {
        if (Points.Count == 0)
        {
            Points.Add(point);
            return true;
        }

        var step = Vector2.Distance(Points[^1], point);
        if (step < LeastStep || step > MostStep) return false;
        var length = Length;
        Append(point, step);
        return Length > length;
    }

    /// <summary>Ends at the finger in any case: the last point goes with it until it is a step away from the one before.</summary>
    public void Lead(Vector2 point)
    {
        if (Points.Count > 1 && Vector2.Distance(Points[^1], Points[^2]) is var last && last <= LeastStep)
        {
            Points.RemoveAt(Points.Count - 1);
            Length -= last;
        }

        if (Points.Count == 0) Points.Add(point);
        else Append(point, Vector2.Distance(Points[^1], point));
    }

    public void Clear()
    {
        Points.Clear();
        Length = 0;
    }

    private void Append(Vector2 point, float step)
    {
        if (InkEnd == InkEnd.Stops && Length + step > Ink)
        {
            // As far as the ink reaches.
            point = Vector2.Lerp(Points[^1], point, (Ink - Length) / step);
            step = Ink - Length;
        }

        if (step <= 0) return;
        Points.Add(point);
        Length += step;
        if (InkEnd == InkEnd.Crumbles && Length > Ink) Crumble(Length - Ink);
    }

    private void Crumble(float rest)
    {
        var gone = 0;
        for (; rest > 0; gone++)
        {
            var step = Vector2.Distance(Points[gone], Points[gone + 1]);
            if (step > rest)
            {
                Points[gone] = Vector2.Lerp(Points[gone], Points[gone + 1], rest / step);
                break;
            }

            rest -= step;
        }

        Points.RemoveRange(0, gone);
        Length = Ink;
    }
}
