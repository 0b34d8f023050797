/*
 * Describes the bazooka game to its host and can play it alone with a simulated finger. Win fires
 * the stored aims of the level, Lose shoots low until the rockets are gone, and Lazy has AimAt
 * search for a shot at the nearest bandit. All three end in Shoot, which drags the finger to a
 * point measured from the shooter's feet. Aims and Tips are both read at levelId - 1, so level 1
 * is row 0 and the two tables have to keep the same length.
 */
using RocketRound;
using RocketRound.Entities;
using RocketRound.Manager;

namespace Client.Games;

internal sealed class BazookaPage : GamePage
{
    /// <summary>Where the finger lets go, seen from the shooter's feet.</summary>
    private static readonly Vector2[][] Aims =
    [
        [new(3.5f, 4.5f)], [new(3, 7.5f), new(3, 6.5f)], [new(3.2f, 2.5f)], [new(4, 2.5f), new(-4, 5.5f)], [new(5.5f, 10.5f)],
        [new(4, 6), new(4.5f, 5.5f), new(6.5f, 8)], [new(3.25f, 10.25f), new(3, 9.25f)], [new(1.75f, 9.25f), new(5, 10.5f)],
        [new(7, 7.8f), new(5, 2), new(4, 6.5f)], [new(1.25f, 11.2f), new(2, 4), new(5.5f, 4.75f), new(-0.5f, 7.5f), new(2, 5.5f)],
    ];

    /// <summary>What to try next, for each level.</summary>
    private static readonly string[] Tips =
    [
        "The barrel takes both of them.", "The higher your finger, the farther it flies.", "Look at what they stand on.", "The barrel takes both on the right.",
        "Look at what they stand on.", "Shoot high, over the rocks.", "Cut the rope above their heads.", "Hit the bell: it lets the weights go.",
        "Light the highest barrel, from above.", "Keep a rocket for whoever sits below.",
    ];

    private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

    public override string Name => "bazooka";

    public override string About => "three rockets, and bandits who sit on much that burns";

    public override Tile Tile => new("Canyon Rockets", "rocket pilot", "orange", "Aim");

    public override GameEntry Game => RocketRoundEnter.Instance;

    /// <summary>
    /// A new row in Aims is a new level; without a new row in Tips, losing it would index past the
    /// end.
    /// </summary>
    public override int Levels => Aims.Length;

    public override string Cheer => "What a firework!";

    public override string[] Crew => ["rocket pilot", "miner", "baker"];

    /// <summary>
    /// Death is asked first, since a shooter who was hit may have no rocket left either.
    /// </summary>
    public override LossText Loss => Level is { player.isDie: true } ? new("Bonk!", "What you blew up hit you, too.", "Let it fall away from you.")
        : new("Click.", "No rocket left, and somebody still waves.", Tips[Game.levelId - 1]);

    /// <summary>One for each rocket that is left, and one for the win.</summary>
    public override int CountStars(float seconds) => Level.BulletNum + 1;

    public override Transform? FindHero(World game, bool isWon) => Level.player.ani.Transform;

    protected override void Win(GamePlayer player)
    {
        // Player ignores a press during the first 0.3 seconds, so the finger waits a little
        // longer.
        player.Seconds(0.4f);
        foreach (var aim in Aims[Game.levelId - 1])
        {
            // She may be on her way to the next camp.
            player.Until(() => Level.CanCon);
            Shoot(player, aim);
            player.Seconds(3);
        }
    }

    /// <summary>Into the rock before her.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Seconds(0.4f);
        while (Game.State() == GAME_STATE.PLAYING && Level.BulletNum > 0)
        {
            // About 3 degrees upwards. The muzzle is then some 1.2 above her feet, so the power is
            // near its least, 0.1 + 0.25 = 0.35.
            Shoot(player, new(4, 0.2f));
            player.Seconds(1);
        }
    }

    /// <summary>Lets the dots end on the nearest bandit, whatever is in between.</summary>
    protected override void Lazy(GamePlayer player)
    {
        player.Seconds(0.4f);
        // MinBy throws on an empty sequence of structs, so EnemyNum is asked before a bandit is
        // looked for.
        while (Game.State() == GAME_STATE.PLAYING && Level.BulletNum > 0 && Level.EnemyNum > 0)
        {
            var from = Level.player.Transform.Position.AsVector2();
            // Half the height of a bandit's box, so the shot goes for his middle and not his feet.
            var foe = player.World.FindAll<Enemy>().Where(enemy => !enemy.isDie).Select(enemy => enemy.Transform.Position.AsVector2() + new Vector2(0, 1.2f))
                .MinBy(place => Vector2.Distance(place, from));
            Shoot(player, AimAt(foe - from));
            player.Seconds(2.5f);
        }
    }

    /// <summary>The flattest shot that gets there.</summary>
    private static Vector2 AimAt(Vector2 place)
    {
        // Stays the answer when no candidate qualifies, as for a bandit straight above or below
        // her.
        var best = new Vector2(3, 6);
        var least = float.MaxValue;
        for (var y = 1.5f; y <= 11; y += 0.25f)
            for (var x = 0.5f; x <= 7.5f; x += 0.25f)
            {
                var way = Vector2.Normalize(new Vector2(x, y));
                var muzzle = new Vector2(0.2f, 1.15f) + way * 1.2f;
                // 12 is maxForce 2 times releaseForce 2 times Stronger 3 in Player, and has to
                // follow them. For the finger at (3, 4) the muzzle is at (0.92, 2.11), the power
                // 0.189 + 0.25 = 0.439 and the speed about 5.3.
                var speed = way * (12 * Player.PowerAt(y, muzzle.Y));
                var ahead = MathF.Abs(place.X) - muzzle.X;
                var time = (MathF.Abs(place.X) - muzzle.X) / speed.X;
                // The height error where the rocket reaches the bandit's x, with 4.9 as half of
                // Player's G. The time term favours flat shots: two seconds of flight cost 0.3.
                var miss = MathF.Abs(muzzle.Y + speed.Y * time - 4.9f * time * time - place.Y) + 0.15f * time;
                if (ahead > 0 && miss < least)
                {
                    best = new(x, y);
                    least = miss;
                }
            }

        // The search ran on the right side alone; the sign of place.X mirrors the result for a
        // bandit on the left.
        return best with { X = MathF.CopySign(best.X, place.X) };
    }

    private static void Shoot(GamePlayer player, Vector2 aim)
    {
        // Player takes angle and power from where the finger is let go, so this starting point
        // does not bend the shot.
        var from = player.PointOf(Level.player.Transform.Position + new Vector3(1, 2, 0));
        player.Drag(0.4f, from, player.PointOf(Level.player.Transform.Position + new Vector3(aim, 0)));
    }
}
