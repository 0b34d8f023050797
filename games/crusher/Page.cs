/*
 * Presents the crusher to the game site and plays it by itself in three ways. Texts, stars and the
 * closing scene are read from the running game through its singletons and the saw's MoveCtrl. Win,
 * Lazy and Lose are the three players; all of them steer through Pull, which turns a direction and
 * a time into one finger drag.
 */
using ZevireVirevav;

namespace Client.Games;

internal sealed class CrusherPage : GamePage
{
    /// <summary>
    /// Keeps a stroke short, so that SawNearest soon chooses its target anew.
    /// </summary>
    private const float LongestStroke = 0.35f;
    /// <summary>
    /// Units a second, used to turn a distance into the time of a drag.
    /// </summary>
    private const float Speed = 4.5f;

    public CrusherPage()
    {
        Crusher.promptStr1 = "Press anywhere, pull to steer";
        Crusher.promptStr2 = "Level";
        ZevireVirevavEnter.bgmVolume = 0.5f;
    }

    public override string Name => "crusher";

    public override string About => "saw a building to pieces before the fuel runs out";

    public override Tile Tile => new("Arm Crusher", "excavator", "red", "Tumble");

    public override GameEntry Game => Crusher;

    /// <summary>
    /// Has to agree with the scenes level1 to level8 in CrusherLevels.
    /// </summary>
    public override int Levels => 8;

    public override string Cheer => "Timber!";

    public override LossText Loss => new("Out of fuel!", Left, "What has no feet falls by itself.");

    /// <summary>
    /// Goes by the share of fuel left. CrusherPanel places the stars beside the fuel bar by the
    /// same two limits, so bar and result agree; a win gives at least one star.
    /// </summary>
    public override int CountStars(float seconds)
    {
        var saw = Game.World!.Find<MoveCtrl>()!;
        var left = saw.currentFuelCount / saw.totalFuelCount;
        return left >= GamePanel.ThreeStars ? 3 : left >= GamePanel.TwoStars ? 2 : 1;
    }

    /// <summary>He stood behind it all, and comes out to look at it.</summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        if (game.Find("Worker") is not { } worker) return null;
        if (!isWon) worker.Get<ClipPlayer>()!.Play("sad", 0.2f);
        worker.Transform.JumpTo(new(0.6f, 0, -3.4f), isWon ? 5 : 10, 0.9f);
        return worker.Transform;
    }

    /// <summary>One sees it all come down. What still stands will not.</summary>
    public override float Farewell => Building.dropCount < Building.breakerCount ? 1.2f : 2.6f;

    public override string[] Crew => ["worker", "excavator", "bulldozer"];

    private static BreakerManager Building => BreakerManager.Instance!;

    private static ZevireVirevavEnter Crusher => ZevireVirevavEnter.Instance;

    /// <summary>
    /// The pattern also matches null and only names the value; the test after it decides. With 120
    /// blocks and 45 dropped it reads "75 of 120 blocks still stand."
    /// </summary>
    private static string Left => BreakerManager.Instance is var building
        && building != null ? $"{building.breakerCount - building.dropCount} of {building.breakerCount} blocks still stand." : "";

    protected override void Win(GamePlayer player) => SawNearest(player);

    /// <summary>Saws from side to side, from the top to the ground, whatever is there.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var saw = player.Find("Saw");
        // Each round crosses to one side at the present height, then moves down by 1 there, as
        // from 3.4 to 2.4. Below 1.2 it goes back up to 7.
        for (var side = 1; Building.gameState == GameState.Playing; side = -side)
        {
            Go(new(side * 3, saw.Position.Y));
            Go(new(side * 3, saw.Position.Y < 1.2f ? 7 : saw.Position.Y - 1));
        }

        void Go(Vector2 to)
        {
            var way = to - saw.Position.AsVector2();
            // A way of no length has no direction, and Pull would normalize it to NaN.
            if (way.Length() > 0.05f) Pull(player, way, way.Length() / Speed);
        }
    }

    /// <summary>Always pulls towards the nearest block that stands.</summary>
    private static void SawNearest(GamePlayer player)
    {
        var saw = player.Find("Saw");
        while (Building.gameState == GameState.Playing && player.World.FindAll<Breaker>().Where(block => !block.IsLoose).MinBy(Distance) is { } next)
        {
            var way = next.Transform.Position - saw.Position;
            // A block 0.9 away takes 0.2 seconds; from 1.575 on, the cap of 0.35 holds.
            Pull(player, new(way.X, way.Y), MathF.Min(way.Length() / Speed, LongestStroke));
        }

        float Distance(Breaker block) => Vector3.Distance(block.Transform.Position, saw.Position);
    }

    /// <summary>Saws the air.</summary>
    protected override void Lose(GamePlayer player)
    {
        while (Game.State() == GAME_STATE.PLAYING)
        {
            Pull(player, Vector2.UnitX, 1);
            Pull(player, -Vector2.UnitX, 1);
        }
    }

    /// <summary>
    /// Only the direction of the way counts, since the finger always moves 90; how far the saw goes
    /// depends on the seconds.
    /// </summary>
    private static void Pull(GamePlayer player, Vector2 way, float seconds)
    {
        var finger = new Vector2(360, 160);
        player.Drag(seconds, finger, finger + Vector2.Normalize(way) * 90);
    }
}
