/*
 * Plays the dribble game by deciding anew while the ball rolls. Win asks a Dribbler every few
 * frames where to roll, flicks when it says so, and restarts the level when it gives up or time
 * runs out. Lose and Lazy only roll to one place through RollTo. All rolling goes through Lead,
 * which holds the finger until the battle ends or the caller's condition is met, and OnScreen
 * turns ground directions into screen ones.
 */
using PitchDribble;

namespace Client.Games;

internal sealed class DribblePage : GamePage
{
    /// <summary>Beside the ball, so that one sees its face.</summary>
    private static readonly Vector2 Start = new(560, 250);

    public override string Name => "dribble";

    public override string About => "a brave ball runs home past the pirates";

    public override Tile Tile => new("Pier Dribble", "brave ball", "teal", "Run");

    public override GameEntry Game => PitchDribbleEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "Home!";

    public override string[] Crew => ["brave ball", "corsair", "captain gloam"];

    public override float QuickWin => Game.levelId > 5 ? 30 : 15;

    public override LossText Loss => WorldManager.Instance!.Level.Ball.IsOverHole ? new("Plop!", "That was a hole.", "Roll round the lifebuoys.")
        : Game.levelId is >= 5 and <= 7 ? new("Whoops!", "It has gone down to the neighbours.", "Swerve late, or flick it early, over their heads.")
        : new("Splash!", "It swims with the fishes now.", "Swerve late, or flick it early, over their heads.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<BallBehaviour>() is { } ball ? ball.Transform : null;

    public override Transform? FindGoal(World game) => WorldManager.Instance!.Level.GoalTrans;

    private static bool IsOn => WorldManager.Instance!.CurGameState == EGameState.Battle;

    protected override void Win(GamePlayer player)
    {
        // Whoever is nowhere after so long begins again.
        const float thinking = 4 / 60f, patience = 40;
        const int tries = 10;
        // The fixed seed starts the same row of random numbers each time. All attempts share it,
        // so a later one gets other ideas.
        var ideas = new Random(1);
        var eye = new Dribbler(ideas);
        var end = player.World.Clock.Time + patience;
        // Only restarts raise the count; a flick comes round again without using up a try.
        for (var again = 0; IsOn && again < tries; )
        {
            // The first function below writes these and the second reads them. They start afresh
            // each round, so the first question is answered by a new decision.
            var way = Vector2.Zero;
            var isFlick = false;
            var left = 0f;
            Lead(player, () =>
            {
                // The small margin absorbs rounding: four frames of 1/60 taken from 4/60 may leave
                // a tiny rest, which would cost a fifth frame.
                if (left <= 0.001f) ((way, isFlick), left) = (eye.Decide(), thinking);
                left -= player.FrameTime;
                return way;
            }, () => isFlick || eye.IsLost || player.World.Clock.Time > end);
            if (!IsOn) return;
            if (isFlick)
            {
                // Here way is the direction of the flick, of length 1, no longer a share of speed.
                player.Drag(0.1f, Start, Start + OnScreen(player, way) * 220);
                // A finger that came back at once would hold the ball before it is quite up.
                player.Seconds(thinking);
            }
            else
            {
                again++;
                player.Press("Again");
                player.Until(() => IsOn && WorldManager.Instance!.Level.Ball.Transform.Position.Z < 1);
                // A Dribbler collects level, decks and holes when it is made, so it is made only
                // after the restart is through.
                eye = new(ideas);
                end = player.World.Clock.Time + patience;
            }
        }
    }

    /// <summary>Over the edge.</summary>
    protected override void Lose(GamePlayer player) => RollTo(player, new(12, 6));

    /// <summary>Straight on.</summary>
    protected override void Lazy(GamePlayer player) => RollTo(player, new(0, WorldManager.Instance!.Level.GoalTrans.Position.Z + 4));

    private static void RollTo(GamePlayer player, Vector2 place)
    {
        var ball = WorldManager.Instance!.Level.Ball;
        var end = player.World.Clock.Time + 20;
        Lead(player, () =>
        {
            var way = place - new Vector2(ball.Transform.Position.X, ball.Transform.Position.Z);
            // Full speed from afar, less within a distance of 1: 10 away gives length 1, 0.5 away
            // gives 0.5. This also avoids dividing by zero on the spot.
            return way / MathF.Max(way.Length(), 1);
        }, () => player.World.Clock.Time > end);
    }

    /// <summary>Keeps a finger on the stick.</summary>
    /// <param name="way">Where the ball shall roll, x and z, as a share of its greatest speed.</param>
    private static void Lead(GamePlayer player, Func<Vector2> way, Func<bool> until)
    {
        // A finger that has just come down says nothing yet.
        var frames = 0;
        // The way is first asked for on the fourth call. A length of 1 puts the finger 108 from
        // Start.
        player.Follow(() => frames++ < 3 ? Start : Start + OnScreen(player, way()) * 108, () => !IsOn || until());
    }

    /// <summary>
    /// Takes x and z on the ground and gives the shares along the camera's right and ahead. If it
    /// looks along z with x to its right, (0.6, 0.8) stays as it is.
    /// </summary>
    private static Vector2 OnScreen(GamePlayer player, Vector2 way)
    {
        var eye = player.World.MainCamera!.Transform;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        var right = eye.Right;
        return new(way.X * right.X + way.Y * right.Z, way.X * ahead.X + way.Y * ahead.Z);
    }
}
