/*
 * Presents the slide game to the client and plays it by itself to win, to lose or to idle. Win,
 * Lose and Lazy differ only in the shot they hand to Play, which waits for the ball, picks the
 * moment and lets Shoot turn angle and strength into a drag, until IsOver reports the end.
 */
using DiviveZeri.Dezi;

namespace Client.Games;

public sealed class SlidePage : GamePage
{
    /// <summary>From the touch until the ball is on its way.</summary>
    private const float SecondsToAim = 0.48f;

    public override string Name => "slide";

    public override string About => "fling a ball round all corners into the hole";

    public override Tile Tile => new("Hole Story", "golf flag", "blue", "Aim");

    public override GameEntry Game => DeziEnter.Instance;

    public override int Levels => 12;

    public override string Cheer => "Plop!";

    public override LossText Loss => new("So close!", "The ball has run out of hearts.", "Walls are friends: let the ball bounce off them.");

    public override Transform? FindPlayed(World game) => game.Find<DeziLevel_Ball>()?.Transform;

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "The whole lane must be seen, from the ball to the hole.",
    };

    /// <summary>Who has looked on stands in the middle.</summary>
    public override string[] Crew => [Game.World?.Find<DeziOnlooker>() is { IsDestroyed: false } guest ? guest.Object.Name : "clown", "golf flag", "golf flag"];

    public override Transform? FindHero(World game, bool isWon) => game.Find<DeziOnlooker>()?.Transform.FindDeep("head");

    /// <summary>Hearts that were saved.</summary>
    public override int CountStars(float seconds) => Game.World?.Find<DeziLevel_Ball>() is { IsDestroyed: false } ball ? Math.Clamp(3 - ball.lost, 1, 3) : 1;

    protected override void Win(GamePlayer player) => Play(player, part => part.solution);

    /// <summary>Too softly, again and again.</summary>
    protected override void Lose(GamePlayer player) => Play(player, _ => new(0, 0.15f));

    /// <summary>With all there is: first straight ahead, then to the left, then to the right.</summary>
    protected override void Lazy(GamePlayer player) =>
        Play(player, _ => new(player.Find<DeziLevel_Ball>().lifeCount switch { 3 => 0, 2 => -25, _ => 25 }, 1), waits: false);

    /// <param name="shot">Degrees to the right of straight ahead, and the strength.</param>
    /// <param name="waits">Lets go at the right moment where something moves.</param>
    public static void Play(GamePlayer player, Func<DeziQuibLevelPart, Vector2> shot, bool waits = true)
    {
        var level = player.Find<DeziQuibLevel>();
        var ball = player.Find<DeziLevel_Ball>();
        while (true)
        {
            // The wait ends for either reason, so the end has to be checked again before a shot.
            player.Until(() => IsOver(ball) || (ball.canAim && !ball.fired), 40, "the next shot");
            if (IsOver(ball)) return;
            player.Seconds(0.5f);
            // Read anew for each shot, since the level may have moved on to another part.
            var board = level.curPart!;
            if (waits && board.cycle > 0)
            {
                // The touch must come earlier than the wanted moment by the time a shot takes.
                // With a cycle of 3 and a moment of 0.3, 0.3 - 0.48 wraps round to 2.82.
                var start = Maths.Repeat(board.moment - SecondsToAim, board.cycle);
                player.Until(() => Maths.Repeat(player.World.Clock.Time - start, board.cycle) < 0.05f, 20, "a free way");
            }

            // The shot is asked for each time, so Lazy sees the hearts that are left now.
            Shoot(player, shot(board));
        }
    }

    public static void Shoot(GamePlayer player, Vector2 shot)
    {
        var screen = player.World.Device.ScreenSize;
        var (sin, cos) = MathF.SinCos(shot.X * MathF.PI / 180);
        // Scaled by the geometric mean of the sides, so that strength means the same on upright
        // and wide screens: at 900 by 1600 full strength is 0.2 * 1200 = 240.
        var pull = new Vector2(sin, cos) * (shot.Y * 0.2f * MathF.Sqrt(screen.X * screen.Y));
        var finger = screen * new Vector2(0.5f, 0.5f);
        // The finger pulls back from the middle, against the direction of the shot, as with a
        // slingshot.
        player.Drag(0.4f, finger, finger - pull);
    }

    /// <summary>
    /// Destroyed is tested first, so that the body of a ball that is gone is not touched.
    /// </summary>
    private static bool IsOver(DeziLevel_Ball ball) => ball.IsDestroyed || ball.rb!.Frozen == Axes.All;
}
