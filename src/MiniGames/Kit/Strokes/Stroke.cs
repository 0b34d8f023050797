using System.Numerics;

namespace Kit;

/// <summary>Records what a finger draws, as long as there is ink.</summary>
public sealed class Stroke
{
    public List<Vector2> Points = [];

    /// <summary>Points nearer to the last one are left out.</summary>
    public float LeastStep = 0.1f;

    /// <summary>So are points farther away.</summary>
    public float MostStep = float.PositiveInfinity;

    /// <summary>How long it can become.</summary>
    public float Ink = float.PositiveInfinity;

    public float Length { get; private set; }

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
        if (step < LeastStep || step > MostStep || Length >= Ink) return false;
        if (Length + step > Ink)
        {
            // As far as the ink reaches.
            point = Vector2.Lerp(Points[^1], point, (Ink - Length) / step);
            step = Ink - Length;
        }

        Points.Add(point);
        Length += step;
        return true;
    }

    public void Clear()
    {
        Points.Clear();
        Length = 0;
    }
}
