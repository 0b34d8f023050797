/*
 * Describes the game to its host and plays it with a scripted finger. Win, Lazy and Lose each hand
 * a list of reaches to Climb, which finds the limb for each, lets Drag pull it along its way and
 * then waits. The current level and whether it has ended are read from the shared VedivavAzoEnter
 * instance through Game. The Find methods seek what Hall has put into the scene, by name or by
 * component.
 */
using VedivavAzo;

namespace Client.Games;

internal sealed class ElasticPage : GamePage
{
    /// <summary>
    /// The first four are indices into PlayerCtrl.limbs, in the order Hall.Boy adds them. Arm is no
    /// index there: Climb turns it into arms[0].
    /// </summary>
    private const int LeftHand = 0, RightHand = 1, LeftFoot = 2, RightFoot = 3, Arm = 4;
    /// <summary>
    /// Units a second, below the 10 a dragged limb can do at most, so it keeps up with the finger.
    /// </summary>
    private const float Speed = 7;

    /// <summary>Which limb goes where, one after another.</summary>
    private static readonly Reach[][] Ways =
    [
        [new(LeftHand, (-2.6f, 2.9f)), new(RightHand, (2.6f, 4.2f)), new(LeftFoot, (-1.5f, -2)), new(RightFoot, (1.5f, -2))],
        [new(LeftHand, (-2.6f, 3.9f)), new(RightHand, (2.6f, 3.9f)), new(LeftFoot, (-1, -2)), new(RightFoot, (1, -2))],
        [new(LeftHand, (-2.6f, 3.2f)), new(LeftFoot, (-3, -4.2f)) { Pause = 3 }, new(RightFoot, (1.5f, -2))],
        [new(RightFoot, (3.2f, -4.2f)), new(Arm, (-1.9f, -1.5f), (-1.9f, 0.8f), (-2.8f, 3.4f)) { Pause = 2 }, new(LeftHand, (0.6f, 0.5f), (2.6f, 1.6f)),
            new(RightHand, (2.6f, 4.6f)), new(LeftFoot, (0, -2)), new(RightFoot, (1, -2))],
        [new(LeftHand, (-2.7f, -1.4f)) { Pause = 4 }, new(LeftHand, (-2.6f, 3.4f)), new(RightHand, (2.6f, 3.4f)), new(LeftFoot, (-1, -2)),
            new(RightFoot, (1, -2))],
        [new(LeftHand, Circle(-2.4f, 0.2f, 8)), new(LeftHand, (-2.6f, 3.6f)), new(LeftFoot, (-1, -2)), new(RightFoot, (1, -2))],
        [new(RightFoot, (0.8f, -4.2f)), new(RightHand, (3, -2), (3, -4.2f), (3, -2), (0, -1), (-2.3f, 0.8f)) { Pause = 2 },
            new(RightHand, (2.6f, 3.4f)), new(LeftHand, (-2.6f, 3.4f)), new(LeftFoot, (-1, -2)), new(RightFoot, (1, -2))],
        [new(RightHand, (2.6f, -1.2f)), new(LeftHand, (-2.6f, 1.5f)), new(LeftFoot, (-1, -2)), new(RightFoot, (1, -2)) { Pause = 9 }],
        [new(LeftHand, (-3.2f, -3.9f), (0, -4.4f)) { Pause = 3 }, new(LeftHand, (-3.2f, -3.9f), (0, -4.4f)) { Pause = 3 }, new(LeftHand, (-2.6f, 3.6f)),
            new(RightHand, (2.6f, 3.6f)), new(LeftFoot, (-1, -2)), new(RightFoot, (1, -2))],
        [new(LeftFoot, (-3.1f, -4)), new(LeftFoot, (0, -1), (0.2f, 2.4f), (0.7f, 3.6f), (1.6f, 3.6f)), new(LeftFoot, (0, 0)), new(RightHand, (2.4f, 2.8f)),
            new(LeftHand, (-2.6f, 2.6f)), new(RightFoot, (1, -2))],
        [new(LeftHand, (-3.2f, -3.9f), (0, -0.5f), (0, 1)) { Pause = 1 }, new(LeftHand, (-2.6f, 3.6f)), new(RightHand, (2.6f, 3.6f)), new(LeftFoot, (-1, -2)),
            new(RightFoot, (1, -2))],
        [new(LeftHand, (-2.5f, -2)), new(LeftHand, (-2.6f, 1)), new(RightHand, (2.5f, -2)) { Pause = 2 }, new(RightHand, (2.6f, 1.6f)),
            new(LeftFoot, (-2.6f, -0.2f)), new(RightFoot, (2.6f, -0.2f)), new(LeftHand, (-2.6f, 5)),
            new(RightHand, (2.6f, 5.8f)), new(LeftFoot, (-1, 2)), new(RightFoot, (2.6f, 4.8f)), new(LeftHand, (-2.6f, 6.4f)), new(RightHand, (2.6f, 10.2f)),
            new(LeftHand, (-1.2f, 9)) { Pause = 1 }, new(RightFoot, (1, 4)) { Pause = 8 }],
    ];

    public override string Name => "elastic";

    public override string About => "pull a boy of rubber by his hands and feet, up to his hat";

    public override Tile Tile => new("Rubber Boy", "stretch boy", "plum", "Tumble");

    public override GameEntry Game
    {
        get
        {
            // This is the shared instance, not a new one, and each read sets the same two hints
            // again. GameManager shows the first in level 1 and the second in level 4 as it
            // starts.
            var game = VedivavAzoEnter.Instance;
            game.promptStr1 = "Drag his hands up, then feet";
            game.promptStr2 = "Hold the button, then drag the arm";
            return game;
        }
    }

    /// <summary>
    /// One row of Ways for each level: a new level needs a row, or Win has nothing to play.
    /// </summary>
    public override int Levels => Ways.Length;

    public override string Cheer => "It fits!";

    public override string[] Crew => ["stretchy", "dog"];

    /// <summary>
    /// A goal that is missing or already destroyed gives null.
    /// </summary>
    public override SceneObject? FindHat(World game) => game.Find<FinishPoint>() is { IsDestroyed: false } goal ? goal.hat.Object : null;

    /// <summary>
    /// The first match counts: if he was cut and time is up as well, the saw is named. Without a
    /// live manager, or with neither flag set, it is the rubber's fault.
    /// </summary>
    public override LossText Loss => GameManager.Instance switch
    {
        { IsDestroyed: false, WasCut: true } => new("Ouch!", "The saw has won a glove.", "Red and white things cut. Reach round them."),
        { IsDestroyed: false, IsLate: true } => new("Closing time!", "The lights are out, the hat still hangs.", "Two hands up first, then let the feet go."),
        _ => new("Twang!", "That was too far for rubber.", "Bring a foot along before you reach farther."),
    };

    public override Transform? FindHero(World game, bool isWon) => game.Find("Head") is { } head ? head.Transform : null;

    /// <summary>The last one hangs three floors up: one climbs to see it.</summary>
    public override Transform? FindGoal(World game) => Game.levelId < Levels && game.Find("Hat") is { } hat ? hat.Transform : null;

    /// <summary>
    /// Levels count from 1 and rows from 0: level 1 plays Ways[0], level 12 plays Ways[11]. An id
    /// outside that range throws.
    /// </summary>
    protected override void Win(GamePlayer player) => Climb(player, Ways[Game.levelId - 1]);

    /// <summary>Up with both hands, whatever is in the way, and off with the feet.</summary>
    protected override void Lazy(GamePlayer player) => Climb(player, Ways[0]);

    /// <summary>Pulls wherever it is far, and falls asleep if that does not tear him.</summary>
    protected override void Lose(GamePlayer player)
    {
        // The hands cross over high up, while no reach brings the feet along.
        Climb(player, [new(LeftHand, (3.4f, 6)), new(RightHand, (-3.4f, 6)), new(LeftHand, (3.4f, 6))]);
        // If he tore, this is true at once. Otherwise the clock ends the level, after 100 or 150
        // seconds as Hall sets it, which is less than the 200 given here.
        player.Until(() => Game.isEnd, 200, "the end of the day");
    }

    /// <summary>
    /// Twelve points a turn at radius 0.95, from the top by way of the right, plus one to close the
    /// last turn. Circle(-2.4f, 0.2f, 8) gives 97 points; the first and last are at (-2.4, 1.15),
    /// and point 3 is at (-1.45, 0.2).
    /// </summary>
    private static (float X, float Y)[] Circle(float x, float y, int turns) =>
        [.. Enumerable.Range(0, turns * 12 + 1).Select(i => (x + 0.95f * MathF.Sin(i * MathF.Tau / 12), y + 0.95f * MathF.Cos(i * MathF.Tau / 12)))];

    private void Climb(GamePlayer player, Reach[] reaches)
    {
        var boy = player.Find<PlayerCtrl>();
        foreach (var reach in reaches)
        {
            // Asked before each reach, since the one before may have won or lost the level; the
            // rest is then dropped.
            if (Game.isEnd) return;
            // A reach with Arm needs a level that has put a spring arm into arms, else the index
            // throws.
            var limb = reach.Limb == Arm ? boy.arms[0] : boy.limbs[reach.Limb];
            Drag(player, limb, reach.Way);
            player.Seconds(reach.Pause);
        }
    }

    /// <summary>As fast as the hand can follow.</summary>
    private static void Drag(GamePlayer player, LimbsCtrl limb, (float X, float Y)[] way)
    {
        // Starts where the limb is now, not where its last reach ended: it may have swung or been
        // pulled since.
        var at = limb.Transform.Position;
        var next = 0;
        var rest = 0.2f;
        // The first function tells where the finger is in this frame, the second when to let go.
        // Way needs at least one point, as way[next] is read at once.
        player.Follow(() =>
        {
            var goal = new Vector3(way[next].X, way[next].Y, 0);
            // At 60 frames a second this is a step of about 0.12 units.
            at = Maths.Approach(at, goal, Speed * player.FrameTime);
            if (at != goal) return player.PointOf(at);
            // One point at most is ticked off in a frame, so none is skipped. At the last, the
            // finger stays for 0.2 seconds so that the trailing limb arrives before it is let go.
            if (next < way.Length - 1) next++;
            else rest -= player.FrameTime;
            return player.PointOf(at);
        }, () => rest <= 0);
    }

    /// <param name="Way">Where a finger drags it.</param>
    private sealed record Reach(int Limb, params (float X, float Y)[] Way)
    {
        /// <summary>
        /// Seconds to wait after letting go, before the next reach; a longer one gives moving parts
        /// time to arrive.
        /// </summary>
        public float Pause { get; init; } = 0.6f;
    }
}
