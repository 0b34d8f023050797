/*
 * Gives the page its texts, stars and hero, and steers the swarm by itself in three manners. Win,
 * Lazy and Lose all go through Run, which picks a goal once for each nearest row and returns how
 * far the swarm still is from it. For Win the goal comes from SwarmPlan.Choose, which follows the
 * choices ahead on a simplified count of the swarm; Fetch then bends it towards a star and Dodge
 * away from moving things. The numbers in SwarmPlan have to agree with the rules of play, or it
 * plans for a different game.
 */
using Kit;
using DurOredOza;

namespace Client.Games;

internal sealed class SquadPage : GamePage
{
    public override string Name => "squad";

    public override string About => "bees with honey guns, and sugar that says how much it takes";

    public override Tile Tile => new("Honey Swarm", "honey scout", "candy", "Run");

    public override GameEntry Game => DurOredOzaEnter.Instance;

    /// <summary>
    /// Has to match the number of plans in SquadLevels.
    /// </summary>
    public override int Levels => 8;

    public override string Cheer => "Sweet!";

    public override string[] Crew => ["honey scout", "baker", "girl"];

    /// <summary>
    /// The time plays no part. A level that is missing or destroyed gives 1.
    /// </summary>
    public override int CountStars(float seconds) => Only<DurOredOzaLevelEnter>.Instance is { IsDestroyed: false } level ? level.Stars : 1;

    /// <summary>
    /// The order matters: nobody left wins over any count of drops. The last case is for a single
    /// drop, and also for a missing level, as null matches neither pattern above.
    /// </summary>
    public override LossText Loss => Only<DurOredOzaLevelEnter>.Instance switch
    {
        { Left: 0 } => new("Rolled flat!", "A cake roll came from the side.", "Let go to let them pass."),
        { DropsLeft: > 1 and var drops } => new("Stuck in sugar!", $"{drops} more drops would have burst it.", "Run at what you can break in time."),
        _ => new("Stuck in sugar!", "One more drop would have burst it.", "Run at what you can break in time."),
    };

    /// <summary>
    /// Null if there is no swarm or nobody is left in it; isWon makes no difference.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        var swarm = game.Find<Player>();
        return swarm != null && swarm.Members.Count > 0 ? swarm.Members[0].Human : null;
    }

    /// <summary>Thinks the whole way through, fetches what floats beside it, and steers out of the way of what moves.</summary>
    protected override void Win(GamePlayer player) => Run(player, SwarmPlan.Choose, (swarm, goal) => Dodge(swarm, Fetch(player.World, swarm, goal)));

    /// <summary>Always at the smallest number, and through the left gate.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, (swarm, rows) =>
        (rows[0].Cubes.Count > 0 ? rows[0].Cubes.MinBy(cube => cube.number)!.Transform.Position.X
            : rows[0].Gates.Min(gate => gate.Transform.Position.X)) - Middle(swarm));

    /// <summary>Runs, and never steers.</summary>
    protected override void Lose(GamePlayer player) => Run(player, (_, _) => 0);

    /// <param name="choose">Where to run, decided once for each row.</param>
    private static void Run(GamePlayer player, Func<Player, List<SwarmPlan.Row>, float> choose, Func<Player, float, float>? change = null)
    {
        var swarm = player.World.Find<Player>()!;
        // Below any real z, so the first row counts as new.
        var known = float.MinValue;
        var goal = 0f;
        player.Steer(() =>
        {
            var rows = SwarmPlan.Rows(swarm);
            if (rows.Count > 0 && rows[0].Z != known)
            {
                // Standing rows keep their z, so it serves to tell them apart. The search runs
                // only when the nearest row changes, which also keeps the goal steady while that
                // row is shot at. With no rows left the last goal stays.
                known = rows[0].Z;
                goal = choose(swarm, rows);
            }

            // The result is a way to go, not a place: a goal of 2 with the swarm at 0.5 gives 1.5.
            // Unlike choose, change is asked on each call, since moving things need a fresh
            // answer.
            return (change?.Invoke(swarm, goal) ?? goal) - swarm.Transform.Position.X;
        }, 120);
    }

    /// <summary>First to a star, if no sugar is before it.</summary>
    private static float Fetch(World game, Player swarm, float goal)
    {
        var z = swarm.Transform.Position.Z;
        var star = game.FindAll<LaneStar>().Select(star => star.Transform.Position).Where(place => place.Z > z - 0.5f)
            .OrderBy(place => place.Z).FirstOrDefault();
        // The default position stands for no star; a real one floats at 1.2 and can't equal it.
        // Rows keeps what still stands until it is 1.4 behind, so a star 4 past such a row is
        // steered for with 2.6 to go.
        return star == default || SwarmPlan.Rows(swarm).Any(row => row.Z < star.Z) ? goal : star.X;
    }

    /// <summary>As far from a roller or a sliding cube as the lane lets one, once it is near.</summary>
    private static float Dodge(Player swarm, float goal)
    {
        const float Soon = 12;
        var place = swarm.Transform.Position;
        var level = DurOredOzaLevelEnter.Ins;
        var moving = level.Things.Where(thing => thing.colliderType == ColliderType.WHEEL).Select(thing => (Component)thing)
            .Concat(level.Cubes.Where(cube => cube.Get<Move>() != null))
            .Where(thing => thing.Transform.Position.Z > place.Z - 1 && thing.Transform.Position.Z < place.Z + Soon).MinBy(thing => thing.Transform.Position.Z);
        // Standing rows that come sooner keep the say, so a roller behind a gate doesn't spoil the
        // choice of gate.
        if (moving == null || SwarmPlan.Rows(swarm).Any(row => row.Z < moving.Transform.Position.Z)) return goal;
        // What counts is where it will be when the swarm gets there. A thing already up to 1
        // behind would give a negative time, hence the zero.
        var there = Foresee(moving, Math.Max(0, moving.Transform.Position.Z - place.Z) / swarm.moveSpeedZ);
        // Middle is taken off so that the middle of the swarm, not its leader, aims at 3.5 on the
        // other side.
        return (there > 0 ? -3.5f : 3.5f) - Middle(swarm);
    }

    /// <summary>Of the whole swarm, beside the one in front.</summary>
    private static float Middle(Player swarm) =>
        (swarm.Members.Min(member => member.Transform.LocalPosition.X) + swarm.Members.Max(member => member.Transform.LocalPosition.X)) / 2;

    /// <summary>
    /// Lays the way there and back on a line of 4 * border: going right is the first half, going
    /// left the second. With border 2, x 1, speed 2 and one second to go, moving right, along is 3
    /// + 2 = 5, which is past 4, so the result is 6 - 5 = 1: out to 2 and back again.
    /// </summary>
    private static float Foresee(Component thing, float seconds)
    {
        var (x, speed, border, isRight) = thing.Get<Wheel>() is var wheel && wheel != null
            ? (wheel.moveObject.Position.X, wheel.moveSpeed, wheel.borderX, wheel.rightFlag)
            : thing.Get<Move>() is var way && way != null ? (thing.Transform.Position.X, way.moveSpeed, way.borderX, way.rightFlag)
            : (thing.Transform.Position.X, 0, 1, true);
        // The way there and back, laid out flat.
        var along = ((isRight ? x + border : 3 * border - x) + speed * seconds) % (4 * border);
        return along < 2 * border ? along - border : 3 * border - along;
    }
}

/// <summary>Counts the drops there is time for, row by row, and keeps the way that leaves most of the swarm.</summary>
internal static class SwarmPlan
{
    /// <summary>
    /// Across is the step in which the lane is searched, Steering and Ahead shorten the stretch in
    /// which shots count, Mouth is how far right of the bee its shots start, and Past is how far
    /// behind a row still counts.
    /// </summary>
    private const float Across = 0.1f, Steering = 0.6f, Ahead = 1.3f, Mouth = 0.22f, Past = 1.4f;

    internal sealed record Row(float Z, List<NumerCube> Cubes, List<ColliderObject> Gates);

    /// <summary>
    /// What the search keeps of the swarm. It is a value, so each branch changes its own copy.
    /// </summary>
    private readonly record struct Swarm(int Members, float Interval, float Range, int Gun);

    /// <returns>From side to side.</returns>
    public static float Choose(Player swarm, List<Row> rows) =>
        Best(rows, 0, swarm.Transform.Position.Z, new(swarm.Members.Count, swarm.shotSpeed, swarm.bulletDistance, swarm.gunType)).X;

    /// <summary>What stands still on the way, from near to far.</summary>
    public static List<Row> Rows(Player swarm)
    {
        var z = swarm.Transform.Position.Z;
        var level = DurOredOzaLevelEnter.Ins;
        // The things of one row were built with one z, so grouping by the exact value holds them
        // together.
        return
        [
            .. level.Cubes.Where(cube => cube.Get<Move>() == null).Select(cube => (Component)cube)
                .Concat(level.Things.Where(thing => thing.colliderType is not (ColliderType.WHEEL or ColliderType.END)))
                .Where(thing => thing.Transform.Position.Z > z - Past).GroupBy(thing => thing.Transform.Position.Z).OrderBy(row => row.Key)
                .Select(row => new Row(row.Key, [.. row.OfType<NumerCube>()], [.. row.OfType<ColliderObject>()])),
        ];
    }

    /// <summary>
    /// Worth is how many members are left after the last row, and X is where to cross this one.
    /// Each choice is followed to the end, so a cube far ahead can decide a gate now. A row nobody
    /// gets through keeps float.MinValue, which makes any other way better.
    /// </summary>
    private static (float Worth, float X) Best(List<Row> rows, int at, float from, Swarm swarm)
    {
        if (at == rows.Count) return (swarm.Members, 0);
        var row = rows[at];
        var best = (Worth: float.MinValue, X: 0f);
        foreach (var gate in row.Gates) Try(gate.Transform.Position.X, With(swarm, gate.colliderType, gate.num));
        if (row.Cubes.Count == 0)
        {
            // An empty place beside a single gate.
            if (row.Gates.Count == 1) Try(-row.Gates[0].Transform.Position.X, swarm);
            return best;
        }

        // Of each outcome the middle of the widest way there.
        var ways = new Dictionary<(int Left, int Gun), (float Width, float X)>();
        // A new run begins where the outcome differs from that one step to the left. The same
        // outcome from 1 to 2 is kept as width 1 with x 1.5, which leaves room on both sides for
        // inexact steering. Comparing with >= lets in a run of a single step, whose width is 0.
        for (float x = -3.5f, begin = x; x <= 3.5f; x += Across)
        {
            var found = Pass(row, x, row.Z - from, swarm);
            if (found != Pass(row, x - Across, row.Z - from, swarm)) begin = x;
            if (found.Left > 0 && x - begin >= ways.GetValueOrDefault(found).Width) ways[found] = (x - begin, (begin + x) / 2);
        }

        // Pass already took the better of the old and the found gun, so With can set it outright.
        foreach (var (found, way) in ways) Try(way.X, With(swarm with { Members = found.Left }, ColliderType.GUN, found.Gun));

        return best;

        void Try(float x, Swarm then)
        {
            // Only more survivors replace the best, so on a tie the way tried first stays.
            var worth = Best(rows, at + 1, row.Z, then).Worth;
            if (worth > best.Worth) best = (worth, x);
        }
    }

    /// <returns>How many of them get through, and with which gun.</returns>
    private static (int Left, int Gun) Pass(Row row, float x, float gap, Swarm swarm)
    {
        // Shooting ends at the range or begins after the last row, whichever is shorter. With a
        // gap of 23, range 18 and a pause of 0.4 it is min(22.4, 19.3) - 1.3 = 18, and 18 / 7 /
        // 0.4 = 6.4 gives 6 volleys.
        var volleys = (int)((Math.Min(gap - Steering, swarm.Range + Ahead) - Ahead) / 7 / swarm.Interval);
        var places = Player.PlacesOf(swarm.Members);
        var left = 0;
        var gun = swarm.Gun;
        for (var i = 0; i < swarm.Members; i++)
        {
            // Each bee is judged by its own place, so part of the swarm can get through while the
            // rest runs into sugar.
            var own = x + places[i].X;
            var isFree = true;
            foreach (var cube in row.Cubes)
            {
                var middle = cube.Transform.Position.X;
                if (MathF.Abs(own - middle) >= NumerCube.Half + Player.Side + 0.05f) continue;
                var shots = 0;
                // All volleys of a bee count if its mouth is in line with the cube, and none
                // otherwise.
                for (var other = 0; other < swarm.Members; other++)
                    if (MathF.Abs(x + places[other].X + Mouth - middle) < NumerCube.Half) shots += volleys;
                // Reaching the number exactly is enough: 2 bees with 6 volleys make 12 shots,
                // which at 1 a shot burst a 12 but not a 13.
                if (shots * LevelData.bulletAttackArr[swarm.Gun - 1] < cube.number) isFree = false;
                else if (cube.showGun != null) gun = Math.Max(gun, cube.showGun!.num);
            }

            if (isFree) left++;
        }

        return (left, gun);
    }

    /// <summary>
    /// Counts what a gate changes, within limits, so another member is worth nothing to a swarm of
    /// 5. A gun gate sets its gun even if the present one is higher. TRIPLE falls to the last case,
    /// so the search sees no gain in it.
    /// </summary>
    private static Swarm With(Swarm swarm, ColliderType type, int num) => type switch
    {
        ColliderType.PEOPLE => swarm with { Members = Math.Min(5, swarm.Members + 1) },
        ColliderType.FIRERATE => swarm with { Interval = Math.Clamp(swarm.Interval - num * 0.0004f, 0.1f, 0.4f) },
        ColliderType.DISTANCE => swarm with { Range = Math.Clamp(swarm.Range + num * 0.005f, 18, 40) },
        ColliderType.GUN => swarm with { Gun = num },
        _ => swarm,
    };
}
