/*
 * Describes the dribble game to whatever runs its pages, and plays it by leading the ball along
 * fixed waypoints. Win takes the row of waypoints for the current level, while Lose and Lazy give
 * a single one each. All three end in Go, which may first wait for a defender, then steers a stick
 * towards one place after the other and flicks where a waypoint asks for it. Level, ball and state
 * are read through WorldManager.Instance, so a level has to be loaded before.
 */
using System.Numerics;
using Engine;
using Kesh;
using PitchDribble;

namespace Client.Games;

internal sealed class DribblePage : GamePage
{
    /// <summary>Where the ball goes in each level: x, z, and whether it is flicked up there.</summary>
    private static readonly Vector3[][] Ways =
    [
        [new(0, 42, 0)],
        [new(-2.9f, 6, 1), new(-2.8f, 27, 0), new(2, 42, 0)],
        [new(-0.9f, 6, 0), new(0.7f, 10, 1), new(-1.5f, 15, 1), new(-0.5f, 19, 0), new(0.7f, 25, 0), new(0.1f, 33, 0), new(0, 42, 0)],
        [new(-2.9f, 6, 0), new(-1.4f, 13, 0), new(-2.2f, 21, 0), new(0.4f, 27, 0), new(-0.5f, 33, 0), new(2, 42, 0)],
        [new(1.2f, 6, 0), new(0.4f, 12, 0), new(-3.3f, 19, 0), new(2.7f, 25, 1), new(0.7f, 29, 1), new(-2, 42, 0)],
        [new(-0.9f, 6, 0), new(0.9f, 14, 0), new(-1.2f, 20, 0), new(-1.2f, 25, 0), new(-0.5f, 29, 1), new(2, 42, 0)],
        [new(2.8f, 6, 0), new(-1.9f, 11, 0), new(-2.5f, 16, 0), new(-2.4f, 21, 0), new(-1.5f, 29, 0), new(2, 42, 0)],
        [new(0.1f, 6, 0), new(0.1f, 10, 0), new(-3.1f, 14, 0), new(2.6f, 19, 0), new(2.9f, 26, 0), new(-1.8f, 33, 0), new(-2, 42, 0)],
        [new(1.9f, 6, 0), new(0, 12, 0), new(0.3f, 16, 0), new(2.6f, 23, 0), new(-1.4f, 29, 1), new(-2, 42, 0)],
        [new(-0.3f, 6, 0), new(-1.5f, 10, 0), new(0.8f, 17, 0), new(3.3f, 21, 0), new(0.1f, 27, 0), new(-0.9f, 32, 0), new(2, 42, 0)],
    ];

    public override string Name => "dribble";

    public override string About => "a brave ball runs home past the pirates";

    public override Tile Tile => new("Pier Dribble", "brave ball", "teal", "Run");

    public override GameEntry Game => PitchDribbleEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "Home!";

    public override string[] Crew => ["brave ball", "corsair", "captain gloam"];

    public override float QuickWin => 15;

    /// <summary>
    /// The hole is asked first and wins over the level number: in level 6 a ball over a hole gives
    /// "Plop!", and one lost elsewhere gives "Whoops!".
    /// </summary>
    public override LossText Loss => WorldManager.Instance!.Level.Ball.IsOverHole ? new("Plop!", "That was a hole.", "Roll round the lifebuoys.")
        : Game.levelId is >= 5 and <= 7 ? new("Whoops!", "It has gone down to the street.", "Come near, then turn off.")
        : new("Splash!", "It swims with the fishes now.", "Come near, then turn off.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<BallBehaviour>() is { } ball ? ball.Transform : null;

    public override Transform? FindGoal(World game) => WorldManager.Instance!.Level.GoalTrans;

    /// <summary>
    /// Level ids count from 1, so level 1 takes Ways[0]. The table needs a row for each of the
    /// Levels, or the index runs out of range.
    /// </summary>
    protected override void Win(GamePlayer player) => Go(player, Ways[Game.levelId - 1]);

    protected override void Lose(GamePlayer player) => Go(player, new Vector3(12, 6, 0));

    /// <summary>Straight on.</summary>
    protected override void Lazy(GamePlayer player) => Go(player, new Vector3(0, 42, 0));

    private static bool IsOn => WorldManager.Instance!.CurGameState == EGameState.Battle;

    /// <summary>Leads the ball from place to place: x, z, and whether it is flicked up there.</summary>
    internal static void Go(GamePlayer player, params Vector3[] way)
    {
        // Seconds for each waypoint, not for the whole way. When they are over, Go moves on as if
        // the place had been reached.
        const float patience = 8;
        var (ball, start) = (WorldManager.Instance!.Level.Ball, new Vector2(360, 320));
        // Whoever walks up and down is watched first.
        var men = WorldManager.Instance.Level.Defenders;
        // Waits until a wandering man has less than 1 left to walk, or else until a goalkeeper
        // stands beyond x 0.9. With neither, the ball sets off at once.
        if (men.FirstOrDefault(man => man.State == EDefenderState.Wander) is { } walker) player.Until(() => walker.NavAgent.Remaining < 1);
        else if (men.FirstOrDefault(man => man.State == EDefenderState.GoalKeep) is { } keeper) player.Until(() => keeper.Transform.Position.X > 0.9f);
        foreach (var step in way)
        {
            var (place, frames, end) = (new Vector2(step.X, step.Y), 0, player.World.Clock.Time + patience);
            player.Follow(() =>
            {
                // A finger that has just come down says nothing yet.
                if (frames++ < 3) return start;
                var (to, eye) = (new Vector3(place.X, 0, place.Y) - ball.Transform.Position, player.World.MainCamera!.Transform);
                // Part of the present velocity is taken off, which brakes and cancels sideways
                // drift. From rest the length is 20, over 12 gives 1.67, cut to a full stick; at
                // speed 20 straight on it is 8, which gives 0.67.
                var wanted = Vector3.Normalize(to with { Y = 0 }) * 20 - ball.Body.Velocity with { Y = 0 } * 0.6f;
                // Forward is flattened and made length 1 again, else a camera that looks down
                // would shorten the stick ahead.
                var (ahead, right) = (Vector3.Normalize(eye.Forward with { Y = 0 }), eye.Right);
                var stick = new Vector2(Vector3.Dot(wanted, right), Vector3.Dot(wanted, ahead)) / 12;
                return start + (stick.Length() > 1 ? Vector2.Normalize(stick) : stick) * 108;
            }, () => !IsOn || player.World.Clock.Time > end || Vector2.Distance(new(ball.Transform.Position.X, ball.Transform.Position.Z), place) < 1.8f);
            // Once the battle is over, neither a flick nor another waypoint may follow.
            if (!IsOn) return;
            if (step.Z > 0) player.Drag(0.1f, start, start + new Vector2(0, 220));
        }
    }
}
