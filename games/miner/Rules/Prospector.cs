namespace ZaviZaror;

/// <summary>Something that lies in the mine.</summary>
/// <param name="Place">From the middle of the mine.</param>
public readonly record struct Find(int Type, Vector2 Place, float Radius, int Value);

/// <summary>Knows what the hook meets wherever it points, and so how a level can be won.</summary>
public sealed class Prospector(IReadOnlyList<Find> finds)
{
    /// <summary>Where the pulley is, as seen from the middle of the mine.</summary>
    public static readonly Vector2 Pulley = new(0, 615);

    /// <summary>From the pulley to the tip of the resting hook.</summary>
    public const float Start = MachineCtrl.Rest + TipBelow;

    public const float TipBelow = 60;

    /// <summary>Beyond these the hook turns back.</summary>
    private const float Side = 530, Bottom = -585;

    private const int Widest = 58;

    private readonly Dictionary<(int Left, int Throws), int> best = [];

    public IReadOnlyList<Find> Finds => finds;

    public int Everything => (1 << finds.Count) - 1;

    /// <param name="angle">Degrees to the right of straight down.</param>
    public static Vector2 Way(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(sin, -cos);
    }

    /// <summary>What it meets first; -1 for a miss.</summary>
    /// <param name="left">A bit for each thing that is still there.</param>
    public int Meet(float angle, int left, out float distance)
    {
        var way = Way(angle);
        var met = -1;
        var nearest = MathF.Min((Side - HookMono.Radius) / MathF.Max(MathF.Abs(way.X), 1e-4f), (Pulley.Y - Bottom - HookMono.Radius) / -way.Y);
        for (var i = 0; i < finds.Count; i++)
        {
            if ((left & 1 << i) == 0) continue;
            var to = finds[i].Place - Pulley;
            var along = Vector2.Dot(to, way);
            var reach = finds[i].Radius + HookMono.Radius;
            var aside = to.LengthSquared() - along * along;
            if (along < 0 || aside > reach * reach) continue;
            var at = along - MathF.Sqrt(reach * reach - aside);
            if (at < nearest)
            {
                met = i;
                nearest = at;
            }
        }

        distance = nearest;
        return met;
    }

    /// <summary>What can be had with the next throw, and where the middle of its widest gap is.</summary>
    public List<(int Find, float Angle, float Room)> Chances(int left)
    {
        var found = new Dictionary<int, (float Angle, float Room)>();
        var from = -(float)Widest;
        const float step = 0.5f;
        for (float angle = -Widest, before = -2; angle <= Widest + step; angle += step)
        {
            var met = angle > Widest ? -2 : Meet(angle, left, out _);
            if (met == before) continue;
            var room = angle - step - from;
            if (before >= 0 && (!found.TryGetValue((int)before, out var known) || room > known.Room)) found[(int)before] = (from + room / 2, room);
            before = met;
            from = angle;
        }

        return [.. found.Select(one => (one.Key, one.Value.Angle, one.Value.Room))];
    }

    /// <summary>A way past everything, if there is one.</summary>
    public float? Gap()
    {
        const int room = 2;
        for (var angle = Widest - room; angle > -Widest; angle--)
            if (Meet(angle - room, Everything, out _) + Meet(angle, Everything, out _) + Meet(angle + room, Everything, out _) == -3) return angle;
        return null;
    }

    /// <summary>What is left after something was pulled out, and what that has paid.</summary>
    public (int Left, int Paid) Take(int find, int left)
    {
        var taken = finds[find];
        left &= ~(1 << find);
        if (taken.Type != OreKind.TNT) return (left, taken.Value);
        for (var i = 0; i < finds.Count; i++)
            if (Vector2.Distance(finds[i].Place, taken.Place) <= MachineState_Shrink.BoomReach) left &= ~(1 << i);
        return (left, 0);
    }

    /// <summary>The next throw of somebody who plans ahead; null when there is no way.</summary>
    /// <param name="asked">Money that is missing.</param>
    public (int Find, float Angle)? Plan(int asked, int throws, float leastRoom = 3)
    {
        best.Clear();
        return Plan(asked, Everything, throws, leastRoom);
    }

    /// <summary>The fewest throws that are enough; 0 when none are.</summary>
    public int Least(int asked, int most)
    {
        for (var throws = 1; throws <= most; throws++)
            if (Most(Everything, throws, 3) >= asked) return throws;
        return 0;
    }

    /// <summary>How much somebody earns who always takes what he likes best.</summary>
    public int Earn(int throws, Func<Find, float, float> likes)
    {
        var left = Everything;
        var earned = 0;
        for (; throws > 0; throws--)
        {
            var chances = Chances(left);
            if (chances.Count == 0) break;
            var next = chances.MaxBy(one =>
            {
                Meet(one.Angle, left, out var distance);
                return likes(finds[one.Find], distance);
            });
            (left, var paid) = Take(next.Find, left);
            earned += paid;
        }

        return earned;
    }

    private (int Find, float Angle)? Plan(int asked, int left, int throws, float leastRoom)
    {
        // The fewest throws first: whoever is quick has more stars.
        for (var used = 1; used <= throws; used++)
            foreach (var (find, angle, room) in Chances(left).OrderByDescending(one => one.Room))
            {
                if (room < leastRoom) continue;
                var (then, paid) = Take(find, left);
                if (paid + Most(then, used - 1, leastRoom) >= asked) return (find, angle);
            }

        return null;
    }

    /// <summary>The most that so many throws can earn.</summary>
    private int Most(int left, int throws, float leastRoom)
    {
        if (throws == 0) return 0;
        if (best.TryGetValue((left, throws), out var known)) return known;
        var most = 0;
        foreach (var (find, _, room) in Chances(left))
        {
            if (room < leastRoom) continue;
            var (then, paid) = Take(find, left);
            most = Math.Max(most, paid + Most(then, throws - 1, leastRoom));
        }

        return best[(left, throws)] = most;
    }
}
