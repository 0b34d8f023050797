using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A point that a curve goes through. The tangents are slopes; an endless one holds the value until the next key.</summary>
public record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value over time, drawn by hand: smooth between its keys, and still before the first and after the last one.</summary>
[Stored]
public sealed class Curve
{
    /// <summary>In order of time.</summary>
    public List<CurveKey> Keys = [];

    public Curve() { }

    public Curve(params ReadOnlySpan<CurveKey> keys) => Keys.AddRange(keys);

    public int Count => Keys.Count;

    /// <summary>The time of the last key.</summary>
    public float Length => Keys.Count == 0 ? 0 : Keys[^1].Time;

    /// <summary>The same value at all times.</summary>
    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>Level at each key: slow there, fast between.</summary>
    public static Curve Flat(params ReadOnlySpan<(float Time, float Value)> points) => Make(points, static (_, _) => (0, 0));

    /// <summary>Straight from key to key.</summary>
    public static Curve Linear(params ReadOnlySpan<(float Time, float Value)> points) =>
        Make(points, static (before, after) => (before, after));

    /// <summary>Without corners.</summary>
    public static Curve Smooth(params ReadOnlySpan<(float Time, float Value)> points) =>
        Make(points, static (before, after) => ((before + after) / 2, (before + after) / 2));

    /// <summary>Jumps at each key.</summary>
    public static Curve Steps(params ReadOnlySpan<(float Time, float Value)> points) =>
        Make(points, static (_, _) => (float.PositiveInfinity, float.PositiveInfinity));

    /// <summary>0 where there are no keys.</summary>
    public float At(float time)
    {
        var keys = CollectionsMarshal.AsSpan(Keys);
        if (keys.Length == 0) return 0;
        if (!(time > keys[0].Time)) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;

        var low = 0;
        var high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }

        ref readonly var from = ref keys[low];
        ref readonly var to = ref keys[high];
        if (float.IsInfinity(from.Out) || float.IsInfinity(to.In)) return from.Value;
        var length = to.Time - from.Time;
        var t = (time - from.Time) / length;
        var t2 = t * t;
        var t3 = t * t * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.Out
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.In;
    }

    /// <summary>Adds a key at its place; one at the same time is replaced.</summary>
    public void Add(CurveKey key)
    {
        var place = Keys.FindIndex(other => other.Time >= key.Time);
        if (place < 0) Keys.Add(key);
        else if (Keys[place].Time == key.Time) Keys[place] = key;
        else Keys.Insert(place, key);
    }

    /// <param name="tangents">From the slopes before and after a key; at an end both are that of its only neighbour.</param>
    private static Curve Make(ReadOnlySpan<(float Time, float Value)> points, Func<float, float, (float In, float Out)> tangents)
    {
        var curve = new Curve();
        for (var i = 0; i < points.Length; i++)
        {
            var before = i > 0 ? Slope(points[i - 1], points[i]) : points.Length > 1 ? Slope(points[0], points[1]) : 0;
            var after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : before;
            var (into, onward) = tangents(before, after);
            curve.Keys.Add(new(points[i].Time, points[i].Value, into, onward));
        }

        return curve;
    }

    private static float Slope((float Time, float Value) from, (float Time, float Value) to) =>
        to.Time == from.Time ? 0 : (to.Value - from.Value) / (to.Time - from.Time);
}
