/*
 * Describes the rope game to the client, with its texts, tile, levels and stars, and plays it
 * through for a GamePlayer. Win, Lose and Lazy share one order: Start taps and waits for the
 * flight, Fly or a still finger takes the hook through it, and Pull holds on until the round is
 * over. These steps follow currentGameState, so GameManager.Instance must exist before they run.
 */
using RopeWrecker;

namespace Client.Games;

public sealed class WreckPage : GamePage
{
    private static readonly Vector2 Middle = new(360, 640);

    /// <summary>Scripts of the client know it in all languages.</summary>
    public WreckPage() => RopeWreckerEnter.TapToStart = "Tap to fly the hook";

    public override string Name => "wreck";

    public override string About => "fly a hook over a building, and pull it down";

    public override Tile Tile => new("Timber!", "shaky tower", "violet", "Aim");

    public override GameEntry Game => RopeWreckerEnter.Instance;

    public override int Levels => 10;

    public override string[] Crew => ["worker", "boy", "grandmother"];

    public override string Cheer => "Timber!";

    public override LossText Loss => new("Stubborn!", "It still stands, more or less.", "Try a rope over the roof or round it, or the weakest floor.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<CarController>() is { IsDestroyed: false } car ? car.driver.Transform : null;

    /// <summary>By what lies on the square.</summary>
    public override int CountStars(float seconds)
    {
        if (Game.World?.Find<Builder>() is not { builderBroken: { IsDestroyed: false } broken } building) return 1;
        // The cast keeps the fraction, as both counts are integers. Before the pieces are counted,
        // 0 / 0 gives NaN, both comparisons below fail, and it is one star.
        var share = (float)building.completeNumber / broken.fragmentNumber;
        return share > ProgressBar.Marks[2] ? 3 : share > ProgressBar.Marks[1] ? 2 : 1;
    }

    protected override void Win(GamePlayer player)
    {
        Start(player);
        foreach (var point in player.Find<Flight>().way) Fly(player, point);
        Pull(player);
    }

    /// <summary>Lets the hook fall on the square.</summary>
    protected override void Lose(GamePlayer player)
    {
        Start(player);
        // The target is worked out once, from where the hook is at the start, so it doesn't move
        // along with the hook.
        Fly(player, player.Find<HookController>().Transform.Position + new Vector3(-4, -9, 1));
        Pull(player);
    }

    /// <summary>Straight ahead, and pull.</summary>
    protected override void Lazy(GamePlayer player)
    {
        Start(player);
        player.Follow(() => Middle, () => !IsFlying, 20);
        Pull(player);
    }

    private static bool IsFlying => GameManager.Instance!.currentGameState == GameState.MoveHooking;

    private static void Start(GamePlayer player)
    {
        player.Press(Middle);
        player.Until(() => IsFlying, 5, "the flight");
    }

    /// <summary>Steers to a point, with one long stroke after the other.</summary>
    private static void Fly(GamePlayer player, Vector3 to)
    {
        var hook = player.Find<HookController>();
        while (IsFlying && !IsThere())
        {
            // Each stroke starts in the middle again. It ends when the finger comes near the edge
            // of the screen, and the outer loop begins the next, until the hook is there or the
            // flight is over.
            var finger = Middle;
            player.Follow(() =>
            {
                var wanted = Rotation.ToEuler(Rotation.Towards(to - hook.Transform.Position));
                var now = hook.Transform.LocalEuler;
                finger += new Vector2(Steps(wanted.Y - now.Y, hook.horizontalRotateSpeed), -Steps(wanted.X - now.X, hook.verticalRotateSpeed));
                return finger;
            }, () => !IsFlying || IsThere() || finger.X is < 40 or > 680 || finger.Y is < 60 or > 1220, 20);
        }

        bool IsThere() => Vector3.Distance(hook.Transform.Position, to) < 0.4f;

        // Ten degrees at a speed of 60 give 2, and at 60 frames a second the finger moves 2 units
        // in this frame. The clamp allows 12, so a big turn takes several frames.
        float Steps(float degrees, float speed) => Math.Clamp((Rotation.Wrap(degrees + 180) - 180) * 60 / speed * 0.2f, -12, 12) * 60 * player.FrameTime;
    }

    private static void Pull(GamePlayer player)
    {
        // Over counts too, as a round that ends before the car's turn never gets to MoveCar.
        player.Until(() => GameManager.Instance!.currentGameState is GameState.MoveCar or GameState.Over, 20, "the pull");
        player.Seconds(0.3f);
        player.Follow(() => Middle, () => GameManager.Instance!.currentGameState == GameState.Over, 40);
    }
}
