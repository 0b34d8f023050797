using DuZhuTa;

namespace Client.Games;

/// <summary>Thinks some moves ahead, as a patient player does: the thief takes the nearest free way out, or runs anywhere when there is none.</summary>
internal sealed class Hunt
{
    private const int Moves = 12;

    /// <summary>A catch is worth so much less with each move.</summary>
    private const float Haste = 0.95f;

    private readonly List<MovePoint> places = PointManager.Instance!.allPoint;
    private readonly Dictionary<(int Thief, int Officers, int Left), float> hopes = [];
    private readonly int[][] ways;

    public Hunt() => ways = [.. places.Select(place => place.connectPointList.Select(next => places.IndexOf(next)).ToArray())];

    /// <summary>How good it is when the officers stand so, and the thief moves next: from 0 to 1.</summary>
    public float Rate(MovePoint thief, IEnumerable<MovePoint> officers) =>
        Flee(places.IndexOf(thief), officers.Sum(place => 1 << places.IndexOf(place)), Moves);

    private float Flee(int thief, int officers, int left)
    {
        var sum = 0f;
        var free = 0;
        if (WayOut(thief, officers) is { } step) return IsExit(step) ? 0 : Haste * Chase(step, officers, left);
        foreach (var way in ways[thief])
        {
            if (IsTaken(way, officers)) continue;
            sum += Chase(way, officers, left);
            free++;
        }

        return free == 0 ? 1 : Haste * sum / free;
    }

    private float Chase(int thief, int officers, int left)
    {
        if (left == 0) return 0;
        if (hopes.TryGetValue((thief, officers, left), out var best)) return best;
        for (var from = 0; from < ways.Length; from++)
        {
            if (!IsTaken(from, officers)) continue;
            foreach (var to in ways[from])
                if (to != thief && !IsTaken(to, officers)) best = MathF.Max(best, Flee(thief, officers ^ 1 << from ^ 1 << to, left - 1));
        }

        return hopes[(thief, officers, left)] = best;
    }

    /// <summary>His next step towards the nearest exit that he can reach.</summary>
    private int? WayOut(int thief, int officers)
    {
        Span<int> queue = stackalloc int[ways.Length], first = stackalloc int[ways.Length];
        var seen = 1 << thief;
        var count = 1;
        queue[0] = thief;
        first[0] = -1;
        for (var i = 0; i < count; i++)
        {
            if (i > 0 && IsExit(queue[i])) return first[i];
            foreach (var to in ways[queue[i]])
            {
                if (IsTaken(to, officers | seen)) continue;
                (queue[count], first[count++]) = (to, i == 0 ? to : first[i]);
                seen |= 1 << to;
            }
        }

        return null;
    }

    private bool IsExit(int place) => places[place].pointType == E_PointType.Exit;

    private static bool IsTaken(int place, int places) => (places >> place & 1) != 0;
}
