/*
 * Presents the penguin game to the client and plays it by itself to a win, a loss or a lazy try.
 * Win lets PenguinWay plan a track around the cactuses, and Draw moves the finger along it.
 */
using PenguinTrail;

namespace Client.Games;

public sealed class PenguinPage : GamePage
{
    /// <summary>The line appears so far above the finger.</summary>
    private const float Higher = 90;

    public override string Name => "penguin";

    public override string About => "draw the track on which a penguin rolls, jumps, and believes that he flies";

    public override Tile Tile => new("Roly Flyer", "rolling penguin", "blue", "Draw");

    public override GameEntry Game => PenguinTrailEnter.Instance;

    /// <summary>
    /// Has to match the number of rows in PenguinLevels.
    /// </summary>
    public override int Levels => 10;

    public override float Farewell => 1.8f;

    public override string Cheer => "He flew! Well, nearly.";

    public override LossText Loss
    {
        get
        {
            // A closed world or a missing ball counts as wet. At 52.4 of 80 metres and a height of
            // 0.2 the text says 28 m; past the flag it says 1.
            var (metres, wet) = Game.World is { IsClosed: false } game && game.FindAll<Ball>(true).FirstOrDefault() is { IsDestroyed: false } ball
                ? (LevelEnter.GetLevelSI(Game.levelId).Distance - ball.Transform.Position.X, ball.Transform.Position.Y < 0.5f) : (0, true);
            return wet ? new("Gulp!", $"{MathF.Max(1, metres):0} m before the flag.", "Don't let go: his track grows with your finger.")
                : new("Ouch!", "Thirty spines, one penguin.", "Down first, then up: that makes him jump.");
        }
    }

    public override string[] Crew => ["rolling penguin", "snow penguin", "balloon cactus"];

    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<Ball>()?.Transform : null;

    /// <summary>Looks ahead and draws a soft way between the cactuses.</summary>
    protected override void Win(GamePlayer player)
    {
        // The cactuses have to stand already, since their bounds are read once, here.
        var way = new PenguinWay(player.World.FindAll<Obstacle>().Select(cactus => cactus.Get<Collider>()!.Bounds),
            LevelEnter.GetLevelSI(Game.levelId).Distance);
        Draw(player, way.At);
    }

    /// <summary>One point is no track.</summary>
    protected override void Lose(GamePlayer player) => player.Press(new Vector2(600, 1000));

    /// <summary>Always the same flat line.</summary>
    protected override void Lazy(GamePlayer player) => Draw(player, _ => 6);

    private void Draw(GamePlayer player, Func<float, float> height)
    {
        var ball = player.Find<Ball>().Transform;
        var x = 2f;
        player.Follow(() =>
        {
            // The line grows by at most 0.6 a call and keeps within 7 of the ball.
            if (!ball.IsDestroyed) x = MathF.Min(x + 0.6f, ball.Position.X + 7);
            // Up to x = 3 the line stays at or below 8.2, the top of the starting ice; then it may
            // climb by 2 per metre, to 12.2 at x = 5. Higher is taken off because the line appears
            // that far above the finger.
            return player.PointOf(new Vector3(x, MathF.Min(height(x), 8.2f + MathF.Max(0, x - 3) * 2), 0)) - new Vector2(0, Higher);
        }, () => Game.State() != GAME_STATE.PLAYING, 90);
    }
}
