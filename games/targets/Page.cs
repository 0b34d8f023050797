/*
 * Presents the carousel game with its texts and picture rules, and plays it automatically in three
 * ways. Win reads the tally and the colliders in the scene to choose its taps, Lazy taps whatever
 * is in front, and Lose wastes the darts. All three stop as soon as the game is no longer PLAYING.
 * They rely on names and colours that TargetsLevels gives to its objects.
 */
using Targets;

namespace Client.Games;

internal sealed class TargetsPage : GamePage
{
    private const string Bomb = "angry bomb";

    public override string Name => "targets";

    public override string About => "a carousel full of balloons, and a few darts";

    public override Tile Tile => new("Carousel", "red balloon", "teal", "Aim");

    public override GameEntry Game => TargetsEnter.Instance;

    /// <summary>
    /// Must match the number of entries in TargetsLevels.
    /// </summary>
    public override int Levels => 8;

    public override string Cheer => "Bull's eye!";

    public override LossText Loss => new("Fair's over!", "A few balloons still go round.", "Wait until one comes to the front, then tap.");

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.InSight] = "The barker stands in a corner; what is played is beside him.",
    };

    /// <summary>
    /// The barker's parent group is named after his kind, such as "harbour clown", while he himself
    /// is named "Barker". Without a world or a living barker it falls back to the plain clown.
    /// </summary>
    public override string[] Crew => [Game.World?.Find("Barker") is { IsDestroyed: false } barker ? barker.Parent!.Name : "clown", "red balloon", "duck"];

    public override Transform? FindHero(World game, bool isWon) => game.Find("Barker") is { } barker ? barker.Transform : null;

    /// <summary>Taps what is wanted as soon as it is in front.</summary>
    protected override void Win(GamePlayer player)
    {
        // The limit keeps a stuck game from looping on. A turn waits at most 0.15 seconds, so 400
        // turns make up to 60, more than the longest level of 34.
        for (var tries = 0; tries < 400 && player.World.Find("Want 1") != null && Game.State() == GAME_STATE.PLAYING; tries++)
        {
            // Numbers without a picture are dropped. What is left is open as long as its picture
            // is not white.
            Image[] open = [.. Enumerable.Range(1, 12).Select(i => player.World.Find($"Want {i}")).OfType<SceneObject>().Select(slot => slot.Get<Image>()!)
                .Where(slot => slot.Color != Color.White)];
            if (open.Length == 0) return;
            // Where the order counts, the next one is larger.
            var large = open.FirstOrDefault(slot => slot.Transform.LocalScale.X > 1.1f);
            var wanted = (large == null ? open : [large]).Select(slot => slot.Sprite!.Name).ToArray();
            var balls = player.World.FindAll<SphereCollider>();
            // If any bomb is worth it, balloons are ignored until that bomb has come round, which
            // saves darts where there are fewer than balloons.
            var bombs = balls.Where(ball => ball.Name == Bomb && IsWorthIt(ball, balls)).ToArray();
            // Only what is on the near side counts, and of that the nearest to the camera. With
            // nothing there MinBy gives null, and a short wait lets the carousel turn.
            var next = (bombs.Length > 0 ? bombs : balls)
                .Where(ball => ball.Transform.Position.Z < -0.6f
                && (bombs.Length > 0 || wanted.Any(name => name.EndsWith(ball.Name, StringComparison.Ordinal)))).MinBy(ball => ball.Transform.Position.Z);
            if (next == null) player.Seconds(0.05f);
            else
            {
                // Aims at the middle of the collider, as the target's own position is at its foot.
                player.Press(next.Transform.ToWorld(next.Offset));
                player.Seconds(0.15f);
            }
        }
    }

    /// <summary>Whether a bomb takes along two balloons or more, and no duck.</summary>
    private static bool IsWorthIt(SphereCollider bomb, SphereCollider[] all)
    {
        List<SphereCollider> hit = [bomb];
        // The list grows while it is walked, so a bomb that is hit adds its own neighbours in
        // turn. With nine slots neighbours are 2 * 1.68 * sin 20° = 1.15 apart and within 1.4; the
        // next but one, at 2.16, is not, nor is another floor, 2.3 away.
        for (var i = 0; i < hit.Count; i++)
            if (hit[i].Name == Bomb) hit.AddRange(all.Where(ball => !hit.Contains(ball)
                && Vector3.Distance(ball.Transform.Position, hit[i].Transform.Position) < 1.4f));
        return hit.Count(ball => ball.Name != Bomb) > 1 && !hit.Exists(ball => ball.Name == "duck");
    }

    /// <summary>Taps whatever comes to the front.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // Has no limit of its own: the level must end by its time or its darts. Ducks and bombs
        // are tapped as well.
        while (Game.State() == GAME_STATE.PLAYING)
        {
            if (player.World.FindAll<SphereCollider>().Where(ball => ball.Transform.Position.Z < -1).MinBy(ball => ball.Transform.Position.Z) is { } next)
                player.Press(next.Transform.ToWorld(next.Offset));
            player.Seconds(0.4f);
        }
    }

    /// <summary>Throws all darts into the sky.</summary>
    protected override void Lose(GamePlayer player)
    {
        // Twenty throws are more than the 13 darts of the best supplied level.
        for (var i = 0; i < 20 && Game.State() == GAME_STATE.PLAYING; i++)
        {
            player.Press(new Vector2(40, 700));
            player.Seconds(0.1f);
        }
    }
}
