using System.Globalization;

namespace RazoRadidEnter;

/// <summary>Small things that many parts of the game need.</summary>
public sealed class ToolMgr : Singleton<ToolMgr>
{
    private static readonly (double From, string Unit)[] Coins = [(1e12f, "t"), (1e9, "b"), (1e6, "m"), (1e3, "k")];

    /// <summary>A whole number from the first to the second, both included.</summary>
    public int RandomRange(List<int> list)
    {
        if (list.Count > 0) return list.Count == 1 ? list[0] : World.Dice.Range(list[0], list[1] + 1);
        Log.Error("getrandom list is null");
        return 0;
    }

    public T? RandomAndRemove<T>(List<T> list)
    {
        if (list.Count == 0)
        {
            Log.Error("getrandom list is null");
            return default;
        }

        var place = World.Dice.Range(0, list.Count);
        var picked = list[place];
        list.RemoveAt(place);
        return picked;
    }

    public T? RandomWithWeight<T>(List<T> list, List<int> weights)
    {
        if (list.Count != weights.Count) Log.Error("list and weight count is unique");
        if (list.Count == 0 || list.Count != weights.Count) return list.FirstOrDefault();
        var left = World.Dice.Range(0, weights.Sum());
        for (var i = 0; i < list.Count; i++)
            if ((left -= weights[i]) < 0) return list[i];
        return default;
    }

    /// <summary>A place in the list, the more often the larger its weight; -1 where all are 0.</summary>
    public int Probability(List<int> weights)
    {
        var left = World.Dice.Range(0f, 1f) * weights.Sum();
        return weights.FindIndex(weight => (left -= weight) < 0);
    }

    public int RandomDir() => World.Dice.Chance(0.5f) ? 1 : -1;

    /// <summary>Goes towards a target, fast at first, and never past it.</summary>
    /// <param name="minStep">At least so much a second.</param>
    public float Dampen(float current, float target, float dampening, float elapsed, float minStep)
    {
        var way = target - current;
        var step = elapsed * minStep + MathF.Abs(way) * (1 - MathF.Exp(-dampening * elapsed));
        return MathF.Abs(way) <= step ? target : current + MathF.Sign(way) * step;
    }

    /// <summary>The steps from start to end, bent towards mid.</summary>
    public IEnumerable<Vector3> Bezier(Vector3 start, Vector3 mid, Vector3 end, int vertexCount)
    {
        for (var i = 0; i < vertexCount - 1; i++) yield return GetPoint(start, mid, end, i / (float)vertexCount);
        yield return end;
    }

    public Vector3 GetPoint(Vector3 start, Vector3 mid, Vector3 end, float t) => (1 - t) * (1 - t) * start + 2 * t * (1 - t) * mid + t * t * end;

    /// <summary>Points round a centre, beginning above it.</summary>
    public List<Vector2> GetCirclePoint(Vector2 centre, float r, int count) =>
        [.. Enumerable.Range(0, count).Select(i => centre + new Vector2(MathF.Sin(i * MathF.Tau / count), MathF.Cos(i * MathF.Tau / count)) * r)];

    /// <summary>What lies behind a point of the screen.</summary>
    public Vector3? RayToPoint(Vector2 screen, float RAY_DIS, string layerName, Camera camera)
    {
        var ray = camera.ScreenToRay(screen);
        return World.Physics3D.Ray(ray.Origin, ray.Direction, RAY_DIS, World.Layers.Mask(layerName)) is { } hit ? hit.Point : null;
    }

    /// <summary>"10:05"</summary>
    /// <param name="containZero">Otherwise no time is "--:--".</param>
    public string GetTimeDesc(float _second, bool containZero)
    {
        if (_second == 0 && !containZero) return "--:--";
        var seconds = (int)_second;
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    /// <summary>"1.5k"</summary>
    public string AcCoin(long gold)
    {
        foreach (var (from, unit) in Coins)
            if (gold >= from) return (gold / from).ToString("0.0", CultureInfo.InvariantCulture) + unit;
        return gold.ToString(CultureInfo.InvariantCulture);
    }

    public void DelayCallBack(Action? action, float delayTime)
    {
        if (action is not null) CoDelegator.Instance.CallLater(action, delayTime);
    }
}
