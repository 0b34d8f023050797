namespace Engine;

// How ropes lie on each other, and on themselves.
internal sealed partial class RopeSystem
{
    /// <summary>Which links may meet during the coming step.</summary>
    private void FindPairs(Strand one, Strand other, float seconds)
    {
        if (one.IsAsleep && other.IsAsleep) return;
        if (one != other && !one.Bounds(seconds).Overlaps(other.Bounds(seconds))) return;
        var (reach, first) = (one.Radius + other.Radius, pairs.Count);
        for (var i = 0; i < one.Count - 1; i++)
        {
            if (one.IsCut(i)) continue;
            var from = one == other ? i + 2 + (int)(reach * 1.3f / one.Rests[i]) : 0;
            var middle = (one.Places[i] + one.Places[i + 1]) / 2;
            var half = MathF.Max(one.Rests[i], Vector3.Distance(one.Places[i], one.Places[i + 1])) / 2 + reach + one.Velocities[i].Length() * seconds;
            for (var j = from; j < other.Count - 1; j++)
            {
                if (other.IsCut(j)) continue;
                var way = middle - other.Places[j];
                var far = half + other.Rests[j] * 1.5f + 0.5f * reach;
                if (way.LengthSquared() > far * far * 2) continue;
                far += other.Velocities[j].Length() * seconds;
                if (way.LengthSquared() <= far * far) pairs.Add((one, i, other, j));
            }
        }

        // What moves takes away what the sleeping one may lie on.
        if (pairs.Count == first) return;
        if (one.IsAsleep && other.CalmSteps == 0) Wake(one);
        if (other.IsAsleep && one.CalmSteps == 0) Wake(other);
    }

    /// <summary>Pushes two links apart, and brakes how they slide along each other.</summary>
    private static void Part(Strand one, int i, Strand other, int j)
    {
        if (one.IsAsleep && other.IsAsleep) return;
        var a = one.Places.AsSpan(i, 2);
        var b = other.Places.AsSpan(j, 2);
        FindClosest(a[0], a[1], b[0], b[1], out var s, out var t);
        var way = Vector3.Lerp(a[0], a[1], s) - Vector3.Lerp(b[0], b[1], t);
        var (reach, distance) = (one.Radius + other.Radius, way.Length());
        var depth = reach - distance;
        if (depth <= 0) return;
        way = distance > 1e-7f ? way / distance : Vector3.UnitZ;
        var (a0, a1, b0, b1) = (one.Yield(i) * (1 - s), one.Yield(i + 1) * s, other.Yield(j) * (1 - t), other.Yield(j + 1) * t);
        var sum = a0 * (1 - s) + a1 * s + b0 * (1 - t) + b1 * t;
        if (sum <= 0) return;
        var push = way * (MathF.Min(depth, 0.5f * reach) / sum);
        var slide = Vector3.Lerp(a[0] - one.Before[i], a[1] - one.Before[i + 1], s) - Vector3.Lerp(b[0] - other.Before[j], b[1] - other.Before[j + 1], t);
        slide -= way * Vector3.Dot(slide, way);
        var length = slide.Length();
        if (length > 1e-9f) push -= slide * (MathF.Min(one.Friction * depth, length) / length / sum);
        a[0] += push * a0;
        a[1] += push * a1;
        b[0] -= push * b0;
        b[1] -= push * b1;
    }

    /// <summary>How far along two lines they are nearest to each other, 0 to 1.</summary>
    private static void FindClosest(Vector3 a, Vector3 b, Vector3 c, Vector3 d, out float s, out float t)
    {
        var (u, v, r) = (b - a, d - c, a - c);
        var (uu, vv, uv, ur, vr) = (Vector3.Dot(u, u), Vector3.Dot(v, v), Vector3.Dot(u, v), Vector3.Dot(u, r), Vector3.Dot(v, r));
        var slant = uu * vv - uv * uv;
        s = slant > 1e-6f * uu * vv ? Math.Clamp((uv * vr - ur * vv) / slant, 0, 1) : 0.5f;
        t = vv > 0 ? (uv * s + vr) / vv : 0;
        if (t is >= 0 and <= 1) return;
        (t, s) = t < 0 ? (0, uu > 0 ? Math.Clamp(-ur / uu, 0, 1) : 0) : (1, uu > 0 ? Math.Clamp((uv - ur) / uu, 0, 1) : 0);
    }
}
