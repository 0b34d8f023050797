/*
 * Presents the tower game to its host and plays it by script. Win, Lose and Lazy only choose
 * places; Build turns these into presses and lets game time pass between them. Builder and level
 * are looked up in the running world on each use, so nothing is kept here.
 */
using DiviveZeri.JaroNodeRope;

namespace Client.Games;

public sealed class TowerPage : GamePage
{
    public override string Name => "tower";

    public override string About => "build a wobbly tower up to the landing stage";

    public override Tile Tile => new("Wobble Tower", "worker", "rose", "Tumble");

    public override GameEntry Game => NodeRopeEnter.Instance;

    public override int Levels => 15;

    public override string Cheer => "Top of the world!";

    /// <summary>
    /// Joints left in the box mean that the men were lost. An empty box, a destroyed builder or no
    /// world gives the second text.
    /// </summary>
    public override LossText Loss => Game.World?.Find<JaroNodeRopePlayer>() is { IsDestroyed: false, usablePointNum: > 0 }
        ? new("Where are they?", "Nobody is left on the tower.", "Keep it upright, and away from the fire.")
        : new("Out of joints!", "The stage is still up there.", "Narrow towers need fewer of them. Those that are left make the tower higher.");

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "The builders need room above them for their tower.",
        [PictureRule.InSight] = "A high goal is shown first.",
    };

    public override string[] Crew => ["worker", "miner", "painter"];

    /// <summary>Those who are on the stage, or the box without joints.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        isWon && game.Find<JaroNodeRopeQuibLevel>() is var level && level != null ? level.littleMans.Find(man => !man.IsGone)?.Transform : null;

    /// <summary>Joints that were saved make the tower higher, and the win worth more.</summary>
    public override int CountStars(float seconds) => Game.World?.Find<JaroNodeRopePlayer>() is var builder
        && builder != null ? Math.Clamp(1 + (builder.SavedPoints + 1) / 2, 1, 3) : 1;

    protected override void Win(GamePlayer player) => Build(player, player.Find<JaroNodeRopeQuibLevel>().solution);

    /// <summary>All joints close to the ground.</summary>
    protected override void Lose(GamePlayer player) =>
        Build(player, [.. Enumerable.Range(0, 40).Select(i => new Vector2(i % 2 == 0 ? 2.4f : -2.4f, -4.6f + i % 5 * 0.2f))]);

    /// <summary>Straight up as far as beams reach. Then he puts what is left wherever there is room.</summary>
    protected override void Lazy(GamePlayer player)
    {
        List<Vector2> places = [new(2, -3.4f), new(1, -1.7f), new(-1, -1.7f)];
        for (var floor = 0; floor < 6; floor++)
        {
            var height = 3.47f * floor;
            // Triangles with sides of 2: a row is 1.73 high, a floor of two rows 3.47. Floor 1 has
            // its joints at 3.47 and 5.20.
            places.AddRange([new(0, height), new(2, height), new(1, height + 1.73f), new(-1, height + 1.73f)]);
        }

        // The filter runs lazily: each place is tested when Build asks for it, with the earlier
        // joints already standing. A list made beforehand would know only the first tower.
        Build(player, places.Where(place => player.Find<JaroNodeRopePlayer>().GetClosetPoint(new(place, 0)).Count > 0));
        Lose(player);
    }

    public static void Build(GamePlayer player, IEnumerable<Vector2> places)
    {
        player.Seconds(2);
        foreach (var place in places)
        {
            if (player.Find<JaroNodeRopeQuibLevel>().gameEnd) break;
            // Until nothing is in the way.
            for (var i = 0; i < 40 && player.Find<JaroNodeRopePlayer>().GetClosetPoint(new(place, 0)).Count < 2; i++) player.Seconds(0.1f);
            // After 40 waits, 4 seconds, it presses anyway: one joint in reach can be enough.
            player.Press(new Vector3(place, 0));
            // Outlasts the 1.5 seconds that a beam may work on its length, so new beams are locked
            // before the next press.
            player.Seconds(1.6f);
        }
    }
}
