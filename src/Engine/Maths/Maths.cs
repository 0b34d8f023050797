namespace Engine;

/// <summary>Small calculations that games need everywhere and .NET lacks. Angles are degrees.</summary>
public static class Maths
{
    /// <summary>With the share clamped to 0 to 1. For an open one take <see cref="float.Lerp"/>.</summary>
    public static float Blend(float from, float to, float share) => from + (to - from) * Math.Clamp(share, 0, 1);

    public static Vector2 Blend(Vector2 from, Vector2 to, float share) => from + (to - from) * Math.Clamp(share, 0, 1);

    public static Vector3 Blend(Vector3 from, Vector3 to, float share) => from + (to - from) * Math.Clamp(share, 0, 1);

    /// <summary>Turns the direction evenly and blends the length.</summary>
    public static Vector3 Swing(Vector3 from, Vector3 to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        var a = from.Length();
        var b = to.Length();
        if (a < 1e-6f || b < 1e-6f) return Vector3.Lerp(from, to, share);
        var turn = Quaternion.Slerp(Quaternion.Identity, Rotation.Between(from, to), share);
        return Vector3.Transform(from / a, turn) * float.Lerp(a, b, share);
    }

    /// <summary>Where a value lies between two others, 0 to 1.</summary>
    public static float Share(float from, float to, float value) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    public static float Approach(float from, float to, float most) =>
        MathF.Abs(to - from) <= most ? to : from + MathF.CopySign(most, to - from);

    public static Vector2 Approach(Vector2 from, Vector2 to, float most)
    {
        var way = to - from;
        var distance = Vector2.Distance(from, to);
        return distance <= most || distance == 0 ? to : from + way / distance * most;
    }

    public static Vector3 Approach(Vector3 from, Vector3 to, float most)
    {
        var way = to - from;
        var distance = Vector3.Distance(from, to);
        return distance <= most || distance == 0 ? to : from + way / distance * most;
    }

    /// <summary>The short way round, from above -180 to 180.</summary>
    public static float AngleBetween(float from, float to)
    {
        var way = Repeat(to - from, 360);
        return way > 180 ? way - 360 : way;
    }

    public static float Angle(Vector3 from, Vector3 to)
    {
        var lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1, 1)) * 180 / MathF.PI;
    }

    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) =>
        Angle(from, to) * (Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -1 : 1);

    /// <summary>Counter-clockwise is positive.</summary>
    public static float SignedAngle(Vector2 from, Vector2 to) =>
        MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to)) * 180 / MathF.PI;

    /// <summary>Whether a point lies within an outline: a line from it to the right crosses that an odd number of times.</summary>
    public static bool IsInside(Vector2 point, IReadOnlyList<Vector2> outline)
    {
        var isInside = false;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            var a = outline[i];
            var b = outline[before];
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (point.Y - a.Y) * (b.X - a.X) / (b.Y - a.Y)) isInside = !isInside;
        }

        return isInside;
    }

    /// <summary>The rest of a division, never negative.</summary>
    public static float Repeat(float value, float length)
    {
        var rest = value - MathF.Floor(value / length) * length;
        return rest >= length ? 0 : rest;
    }

    /// <summary>Runs up to a length and back again.</summary>
    public static float PingPong(float value, float length) => length - MathF.Abs(Repeat(value, length * 2) - length);

    /// <summary>Follows a target like a damped spring that never swings over. Keep the velocity between the calls.</summary>
    /// <param name="time">About how long it takes.</param>
    public static float Follow(float from, float to, ref float velocity, float time, float step, float fastest = float.PositiveInfinity)
    {
        if (step <= 0) return from;
        time = MathF.Max(0.0001f, time);
        var omega = 2 / time;
        var x = omega * step;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var most = fastest * time;
        var change = Math.Clamp(from - to, -most, most);
        var target = from - change;
        var pull = (velocity + omega * change) * step;
        velocity = (velocity - omega * pull) * decay;
        var result = target + (change + pull) * decay;
        if (to - from > 0 != result > to) return result;
        velocity = 0;
        return to;
    }

    /// <inheritdoc cref="Follow(float, float, ref float, float, float, float)"/>
    public static Vector3 Follow(Vector3 from, Vector3 to, ref Vector3 velocity, float time, float step,
        float fastest = float.PositiveInfinity)
    {
        if (step <= 0) return from;
        time = MathF.Max(0.0001f, time);
        var omega = 2 / time;
        var x = omega * step;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var change = from - to;
        var length = change.Length();
        var most = fastest * time;
        if (length > most) change *= most / length;
        var target = from - change;
        var pull = (velocity + omega * change) * step;
        velocity = (velocity - omega * pull) * decay;
        var result = target + (change + pull) * decay;
        if (Vector3.Dot(to - from, result - to) <= 0) return result;
        velocity = Vector3.Zero;
        return to;
    }
}
