namespace RazoRadidEnter;

/// <summary>A shape as it is drawn in one go.</summary>
[Stored]
public sealed class GestureTemplate
{
    public string Id = "";
    public List<Vector2> Points = [];

    /// <summary>It counts only if it is drawn in this direction.</summary>
    public bool IsOneWay;
}

/// <summary>Tells which of some shapes a stroke is most like, wherever and however large it was drawn.</summary>
public sealed class Recognizer : Component
{
    private const int Samples = 100;

    /// <summary>A sum of differences that makes something quite another shape.</summary>
    private const float WorstSum = 50;

    public List<GestureTemplate> Templates = [];

    /// <summary>The best shape and how good it is, 0 to 1; null for less than a line. May be called on any thread.</summary>
    public (GestureTemplate Template, float Score)? Recognize(IReadOnlyList<Vector2> stroke)
    {
        if (stroke.Count < 2) return null;
        var drawn = Trace.Of(stroke);
        var back = Trace.Of([.. stroke.Reverse()]);
        (GestureTemplate, float)? best = null;
        foreach (var template in Templates)
        {
            var wanted = Trace.Of(template.Points);
            var score = drawn.Compare(wanted);
            if (!template.IsOneWay) score = MathF.Max(score, back.Compare(wanted));
            if (best is not var (_, known) || score > known) best = (template, score);
        }

        return best;
    }

    /// <summary>A stroke in a square of side 1, as points of the same distance with their headings and bends in degrees.</summary>
    private sealed class Trace
    {
        private readonly Vector2[] points = new Vector2[Samples];
        private readonly float[] headings = new float[Samples], bends = new float[Samples];

        public static Trace Of(IReadOnlyList<Vector2> stroke)
        {
            var low = stroke[0];
            var high = stroke[0];
            foreach (var point in stroke)
            {
                low = Vector2.Min(low, point);
                high = Vector2.Max(high, point);
            }

            var size = Vector2.Max(high - low, new(1e-5f));
            var trace = new Trace();
            trace.Sample([.. stroke.Select(point => (point - low) / size)]);
            for (var i = 0; i < Samples; i++)
            {
                var way = trace.points[Math.Min(i + 1, Samples - 1)] - trace.points[Math.Max(i - 1, 0)];
                trace.headings[i] = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
                if (i > 0) trace.bends[i] = Maths.AngleBetween(trace.headings[i - 1], trace.headings[i]);
            }

            return trace;
        }

        public float Compare(Trace other)
        {
            var position = 0f;
            var turning = 0f;
            var direction = 0f;
            for (var i = 0; i < Samples; i++)
            {
                position += Vector2.Distance(points[i], other.points[i]) / MathF.Sqrt(2);
                turning += MathF.Abs(bends[i] - other.bends[i]) / 360;
                direction += MathF.Abs(Maths.AngleBetween(headings[i], other.headings[i])) / 360;
            }

            return (4 * Likeness(position) + Likeness(turning) + Likeness(direction)) / 6;
        }

        private static float Likeness(float sum) => Math.Clamp(1 - sum / WorstSum, 0, 1);

        private void Sample(Vector2[] way)
        {
            var length = 0f;
            for (var i = 1; i < way.Length; i++) length += Vector2.Distance(way[i - 1], way[i]);
            var next = 1;
            var passed = 0f;
            for (var i = 0; i < Samples; i++)
            {
                var wanted = length * i / (Samples - 1);
                while (next < way.Length - 1 && passed + Vector2.Distance(way[next - 1], way[next]) < wanted)
                {
                    passed += Vector2.Distance(way[next - 1], way[next]);
                    next++;
                }

                var step = Vector2.Distance(way[next - 1], way[next]);
                points[i] = step > 0 ? Vector2.Lerp(way[next - 1], way[next], Math.Clamp((wanted - passed) / step, 0, 1)) : way[next];
            }
        }
    }
}
