namespace Engine;

// How ropes lie on each other, and on themselves.
internal sealed partial class RopeSystem
{
    /// <summary>So many times their thickness away from a place that both are tied to, ropes have room beside each other.</summary>
    private const float Beside = 3;

    /// <summary>Which links may meet during the coming step.</summary>
    private void FindPairs(Strand one, Strand other, float seconds)
    {
        if (one.IsAsleep && other.IsAsleep) return;
        if (one != other && !one.Bounds(seconds).Overlaps(other.Bounds(seconds))) return;
        var reach = one.Radius + other.Radius;
        var first = pairs.Count;
        for (var i = 0; i < one.Count - 1; i++)
        {
            if (one.IsCut(i)) continue;
            var from = one == other ? i + 2 + (int)Math.Clamp(reach * 1.3f / one.Rests[i], 0, one.Count) : 0;
            var middle = (one.Places[i] + one.Places[i + 1]) / 2;
            var half = MathF.Max(one.Rests[i], Vector3.Distance(one.Places[i], one.Places[i + 1])) / 2 + reach
                + one.Velocities[i].Length() * seconds;
            for (var j = from; j < other.Count - 1; j++)
            {
                if (other.IsCut(j)) continue;
                var way = middle - other.Places[j];
                var far = half + other.Rests[j] * 1.5f + 0.5f * reach;
                if (way.LengthSquared() > far * far * 2) continue;
                far += other.Velocities[j].Length() * seconds;
                if (way.LengthSquared() <= far * far && !MeetAtTie(one, i, other, j, reach)) pairs.Add(new(one, i, other, j));
            }
        }

        // What moves takes away what the sleeping one may lie on.
        if (pairs.Count == first) return;
        if (one.IsAsleep && other.CalmSteps == 0) Wake(one);
        if (other.IsAsleep && one.CalmSteps == 0) Wake(other);
    }

    /// <summary>At a place that both are tied to they cannot make room for each other: they would whirl about what hangs there.</summary>
    private static bool MeetAtTie(Strand one, int i, Strand other, int j, float reach)
    {
        var near = (int)Math.Clamp(reach * Beside / one.Rests[i], 0, one.Count);
        var far = (int)Math.Clamp(reach * Beside / other.Rests[j], 0, other.Count);
        for (var a = Math.Max(i - near, 0); a <= Math.Min(i + 1 + near, one.Count - 1); a++)
            for (var b = Math.Max(j - far, 0); one.Ties[a] is not null && b <= Math.Min(j + 1 + far, other.Count - 1); b++)
                if (other.Ties[b] is not null && one.Ties[a] != other.Ties[b]
                    && Vector3.DistanceSquared(one.Places[a], other.Places[b]) < reach * reach) return true;
        return false;
    }

    /// <summary>Two links that may lie on each other.</summary>
    private struct Crossing(Strand one, int i, Strand other, int j)
    {
        private Vector3 way;

        /// <summary>How much the push moves each of the four ends.</summary>
        private Vector4 shares;

        /// <summary>Pushes them apart, and brakes how they slide along each other.</summary>
        public void Part()
        {
            way = default;
            if (one.IsAsleep && other.IsAsleep) return;
            var a = one.Places.AsSpan(i, 2);
            var b = other.Places.AsSpan(j, 2);
            FindClosest(a[0], a[1], b[0], b[1], out var s, out var t);
            var gap = Vector3.Lerp(a[0], a[1], s) - Vector3.Lerp(b[0], b[1], t);
            var reach = one.Radius + other.Radius;
            var distance = gap.Length();
            var depth = reach - distance;
            if (depth <= 0) return;
            var weights = new Vector4(1 - s, s, 1 - t, t);
            shares = weights * new Vector4(one.Yield(i), one.Yield(i + 1), other.Yield(j), other.Yield(j + 1));
            var sum = Vector4.Dot(shares, weights);
            if (sum <= 0) return;
            // Right beside a particle that is held, the free one would have to go any distance.
            shares /= MathF.Max(sum, MathF.Min(one.Lightness, other.Lightness) / 4);
            way = distance > 1e-7f ? gap / distance : Vector3.UnitZ;
            var push = way * MathF.Min(depth, 0.5f * reach);
            var slide = Vector3.Lerp(a[0] - one.Before[i], a[1] - one.Before[i + 1], s) - Vector3.Lerp(b[0] - other.Before[j],
                b[1] - other.Before[j + 1], t);
            slide -= way * Vector3.Dot(slide, way);
            var length = slide.Length();
            if (length > 1e-9f) push -= slide * (MathF.Min(one.Friction * depth, length) / length);
            Move(a, b, push);
        }

        /// <summary>Takes the speed that the push has given them: they would tremble on each other for ever.</summary>
        public readonly void Calm()
        {
            if (way == default) return;
            var a = one.Velocities.AsSpan(i, 2);
            var b = other.Velocities.AsSpan(j, 2);
            FindClosest(one.Places[i], one.Places[i + 1], other.Places[j], other.Places[j + 1], out var s, out var t);
            var speed = Vector3.Dot(Vector3.Lerp(a[0], a[1], s) - Vector3.Lerp(b[0], b[1], t), way);
            if (speed > 0) Move(a, b, way * -speed);
        }

        private readonly void Move(Span<Vector3> a, Span<Vector3> b, Vector3 by)
        {
            a[0] += by * shares.X;
            a[1] += by * shares.Y;
            b[0] -= by * shares.Z;
            b[1] -= by * shares.W;
        }
    }

    /// <summary>How far along two lines they are nearest to each other, 0 to 1.</summary>
    private static void FindClosest(Vector3 a, Vector3 b, Vector3 c, Vector3 d, out float s, out float t)
    {
        var u = b - a;
        var v = d - c;
        var r = a - c;
        var uu = Vector3.Dot(u, u);
        var vv = Vector3.Dot(v, v);
        var uv = Vector3.Dot(u, v);
        var ur = Vector3.Dot(u, r);
        var vr = Vector3.Dot(v, r);
        var slant = uu * vv - uv * uv;
        s = slant > 1e-6f * uu * vv ? Math.Clamp((uv * vr - ur * vv) / slant, 0, 1) : 0.5f;
        t = vv > 0 ? (uv * s + vr) / vv : 0;
        if (t is >= 0 and <= 1) return;
        (t, s) = t < 0 ? (0, uu > 0 ? Math.Clamp(-ur / uu, 0, 1) : 0) : (1, uu > 0 ? Math.Clamp((uv - ur) / uu, 0, 1) : 0);
    }
}
