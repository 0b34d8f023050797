/*
 * Describes the game to its surroundings and plays it through a GamePlayer. Win and Lazy share
 * Fight, which waits for a target, asks a plan for the points of a drag and carries it out, until
 * the game is won or lost. BestWay plans round the striking limbs, Lazy goes straight from the
 * nearest ring, and Lose only waits until the hero has been hit.
 */
using LimbFight;

namespace Client.Games;

internal sealed class LimbsPage : GamePage
{
    public override string Name => "limbs";

    public override string About => "a film fight that waits for your fist";

    public override Tile Tile => new("Rubber Fists", "rubber fighter", "blue", "Aim");

    public override GameEntry Game => LimbFightEnter.Instance;

    /// <summary>
    /// Has to equal the number of plans in LimbsLevels.
    /// </summary>
    public override int Levels => 10;

    public override string[] Crew => ["rubber fighter", "captain", "clown"];

    public override string Cheer => "Cut! That was it.";

    public override LossText Loss => new("Ouch!", "He was faster.", "Be quick, and go round what has a red ring.");

    /// <summary>
    /// Shown follows the fallen body's trunk as well, so the hero is found after a loss too;
    /// without a PlayerController the result is null.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find<PlayerController>()?.Get<Character>()?.Shown;

    protected override void Win(GamePlayer player) => Fight(player, BestWay);

    /// <summary>Looks at what comes.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => LimbFightRoot.myself is { failed: true }, 40);

    /// <summary>Always the nearest ring, and straight to the sight.</summary>
    protected override void Lazy(GamePlayer player) => Fight(player, (player, view) =>
    {
        var sight = Belly(player, view);
        // Needs at least one ring, as there is no nearest one among none.
        return [view.Rings.Select(ring => player.PointOf(ring.button)).MinBy(ring => Vector2.Distance(ring, sight)), sight];
    });

    private static void Fight(GamePlayer player, Func<GamePlayer, UIInputView, Vector2[]> plan)
    {
        var view = player.Find<UIInputView>();
        // Twenty turns are the limit, so a fight that never ends still lets the caller go on.
        for (var turn = 0; turn < 20; turn++)
        {
            player.Until(() => IsOver() || view.Target != null, 15);
            if (IsOver()) return;
            player.Seconds(0.3f);
            // The target is asked for again because the wait may have run out, or the target may
            // have gone during the pause.
            if (view.Target != null) player.Drag(0.9f, plan(player, view));
            player.Seconds(0.2f);
        }

        // A missing root counts as over too, since null doesn't match the pattern.
        static bool IsOver() => LimbFightRoot.myself is not { failed: false, completed: false };
    }

    private static Vector2 Belly(GamePlayer player, UIInputView view) => player.PointOf(view.Target!.GetIKPosition(Effector.Body) + new Vector3(0, 0.25f, 0));

    /// <summary>The shortest one from any ring to belly or head that keeps away from what strikes.</summary>
    private static Vector2[] BestWay(GamePlayer player, UIInputView view)
    {
        const float Away = 120;
        var dangers = view.Target!.Object.GetAllBelow<HitBox>().Select(fist => player.PointOf(fist.Transform.Position)).ToArray();
        Vector2[] goals = [Belly(player, view), player.PointOf(view.Target.Transform.FindDeep("head")!.Position + new Vector3(0, 0.4f, 0))];
        var ways = new List<Vector2[]>();
        foreach (var ring in view.Rings)
            foreach (var goal in goals)
            {
                var from = player.PointOf(ring.button);
                ways.Add([from, goal]);
                // Each pair of ring and goal gets one straight way and 8 times 12 bent ones: x
                // runs from 60 to 620, y from 180 to 1060.
                for (var x = 60; x < 700; x += 80)
                    for (var y = 180; y < 1120; y += 80) ways.Add([from, new(x, y), goal]);
            }

        // If no way keeps clear, the first one is taken: straight from the first ring to the
        // belly. This needs at least one ring.
        return ways.Where(way => dangers.All(danger => Distance(way, danger) > Away)).OrderBy(Length).FirstOrDefault() ?? ways[0];

        static float Length(Vector2[] way) => way.Zip(way.Skip(1), Vector2.Distance).Sum();

        // Finds the nearest point on each leg and keeps the smallest distance. For a leg from (0,
        // 0) to (100, 0) and a danger at (50, 30) the share is 5000 / 10000 = 0.5, the nearest
        // point (50, 0) and the distance 30, too close for Away.
        static float Distance(Vector2[] way, Vector2 point) => way.Zip(way.Skip(1), (from, to) =>
            Vector2.Distance(point, Vector2.Lerp(from, to, Math.Clamp(Vector2.Dot(point - from, to - from) / (to - from).LengthSquared(), 0, 1)))).Min();
    }
}
