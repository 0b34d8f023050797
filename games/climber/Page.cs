/*
 * Describes the climber game to its host, with texts, levels and stars, and plays it by script.
 * Win, Lazy and Lose differ in the stops that they hand to Crawl, which waits for control and then
 * holds a finger on the stick, pointing from the head to the next stop. A stop may carry a
 * condition that reads the blade, the lift or the snake, and the head waits there until it holds.
 * Stops are written in units of 1.6 world units, while the conditions compare world heights.
 */
using VoduduvIdevar;

namespace Client.Games;

internal sealed class ClimberPage : GamePage
{
    /// <summary>
    /// World units to one unit of a stop, and how close counts as there, in stop units: 0.5 is 0.8
    /// in the world.
    /// </summary>
    private const float Size = 1.6f, Near = 0.5f;

    /// <summary>Seconds for a way to the next stop. Whoever needs longer has lost his hold, and takes another run.</summary>
    private const float Patience = 6;

    private static readonly Vector2 Middle = new(360, 150);

    /// <summary>For each level the places that the head goes to.</summary>
    private static readonly Stop[][] Ways =
    [
        [new(-0.4f, 6.5f), new(-0.4f, 8.6f), new(-2.8f, 8.6f)],
        [new(-3.6f, 1), new(-3.8f, 2.2f), new(-2.6f, 1.9f), new(-2, 3.3f), new(-3, 2.9f), new(0.4f, 7.1f), new(2.6f, 7.1f)],
        [new(2.4f, 3.8f), new(-2.4f, 3.8f), new(-2.4f, 6.2f), new(2.4f, 6.2f), new(1.6f, 8.5f), new(0.6f, 10), new(2.9f, 10)],
        [new(-3.5f, 0.9f, HasBladeRisen), new(1.8f, 1), new(1.7f, 4.4f), new(3, 4.4f)],
        [new(-2, 2.4f), new(-3.6f, 3), new(-3.8f, 4.1f), new(-2.3f, 4.8f), new(-1.3f, 4.4f), new(-1, 3.3f), new(-1.6f, 10.2f), new(2.7f, 10.4f)],
        [new(-2, 4), new(-1, 7.5f), new(0.4f, 9.6f), new(2.8f, 9.8f)],
        [new(1.4f, 1), new(3.4f, 1.2f), new(3.4f, 8.6f), new(0, 9.6f), new(-2.6f, 9.8f)],
        [new(-1.6f, 1.9f), new(-0.1f, 2.7f), new(1.2f, 3.1f), new(1, 6.2f), new(3.2f, 6.4f)],
        [new(-2.6f, 2.4f), new(0, 2.4f), new(0.6f, 5.4f), new(4, 5.2f), new(3, 7), new(0.3f, 9.6f), new(-2.4f, 9.6f)],
        [
            new(1.2f, 3.4f, HasBladeRisen), new(-6.2f, 3, IsShort), new(-5, 3, HasBladeRisen), new(0.2f, 3.2f), new(0.8f, 0.9f),
            new(2.2f, 0.9f, IsLiftDown), new(2.3f, 2.6f), new(4.8f, 3), Rest(IsUp), new(4.1f, 9.5f), new(3, 9.5f), new(5.2f, 9.5f),
            new(2, 11), new(-0.3f, 11),
        ],
    ];

    /// <summary>Up with the lift, as long as it is.</summary>
    private static readonly Stop[] LongWay = [new(2, 2.6f), new(4.6f, 3), Rest(IsUp), new(4.1f, 10), new(-0.3f, 11)];

    public override string Name => "climber";

    public override string About => "crawl up a kitchen wall, as high as your body can hold you";

    public override Tile Tile => new("Noodle's Cake", "noodle head", "orange", "Tumble");

    public override GameEntry Game => VoduduvIdevarEnter.Instance;

    /// <summary>
    /// A row in Ways is a level. Ids start at 1, so level 1 plays row 0, and the last row gets
    /// special treatment in the loss texts, the stars and the lazy run.
    /// </summary>
    public override int Levels => Ways.Length;

    public override string Cheer => "Cream up to the hat!";

    public override string[] Crew => ["noodle head", "chef", "big cake"];

    /// <summary>
    /// Without a controller the default Loss is used. The case for level 5 has to stand before the
    /// general Burnt, or it would not be reached.
    /// </summary>
    public override LossText Loss =>
        (LevelGameController.Instance is { Loss: var why } ? why : default) switch
        {
            VoduduvIdevar.Loss.Burnt when Game.levelId == 5 => new("Ouch, hot!", "That steam was for dumplings.",
                "Eat all the cherries: wings don't feel it."),
            VoduduvIdevar.Loss.Burnt => new("Ouch, hot!", "The nose was too low.", "The belly may lie on it, the nose may not."),
            VoduduvIdevar.Loss.Caught => new("Caught!", "The cook is back.", Game.levelId == Ways.Length
                ? "A shorter Noodle fits on the lift." : "Let your belly lie on something, then reach up."),
            _ => new("Chop!", "That was the neck.", "Wait until it is out of your way, then don't stop."),
        };

    /// <summary>A snake that has eaten a lot and lost nothing is a happy one. For the last cake half of it has to go.</summary>
    public override int CountStars(float seconds) =>
        (LevelGameController.Instance!.Plumpness + (Game.levelId == Ways.Length ? 0.4f : 0)) switch { > 0.9f => 3, > 0.7f => 2, _ => 1 };

    /// <summary>
    /// "Figure" is the group that Noodle.Lay puts under the head.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find("Figure") is { } head ? head.Transform : null;

    public override Transform? FindGoal(World game) => game.Find("Cake") is { } cake ? cake.Transform : null;

    protected override void Win(GamePlayer player) => Crawl(player, Ways[Game.levelId - 1]);

    /// <summary>Straight to the cake.</summary>
    protected override void Lazy(GamePlayer player) => Crawl(player, Game.levelId == Ways.Length ? LongWay : Ways[Game.levelId - 1][^2..]);

    /// <summary>
    /// A single stop, at 4.96 across and 8.32 up in the world; as there is no next one, the stick
    /// keeps pointing at it until the game ends.
    /// </summary>
    protected override void Lose(GamePlayer player) => Crawl(player, [new(3.1f, 5.2f)]);

    /// <summary>
    /// True just after the blade has come up, with time enough to pass. With an intervalDuration of
    /// 4 it holds while Free is between 4 and 2.5, the first 1.5 seconds; with 2.5 or less it never
    /// holds.
    /// </summary>
    private static bool HasBladeRisen(World game) => game.Find<Guillotine>() is { Free: > 2.5f } blade && blade.Free > blade.intervalDuration - 1.5f;

    private static bool IsShort(World game) => game.Find<Snake>()!.spineList.Count < 10;

    private static bool IsUp(World game) => game.Find<Snake>()!.HeadNode.Place.Y > 11;

    /// <summary>
    /// Watches the first tray, whichever of the trays the snake may be lying on.
    /// </summary>
    private static bool IsLiftDown(World game) => game.Find<CapsuleElevator>()!.capsuleList[0].Position.Y < 2.7f;

    private static bool IsLiftNear(World game) => game.Find<CapsuleElevator>()!.capsuleList[0].Position.Y < 8;

    private void Crawl(GamePlayer player, Stop[] way)
    {
        // The controller takes no first touch before canControl is set.
        player.Until(() => LevelGameController.Instance!.canControl);
        var next = 0;
        var snake = player.Find<Snake>();
        var frame = 0;
        var since = player.World.Clock.Time;
        // Who misses the lift takes the next one.
        var carried = Array.FindIndex(way, static stop => stop.Rests) is var at and >= 0 ? at : way.Length;
        player.Follow(() =>
        {
            // Sideways is Z in the world; X is left out, and the result is in stop units.
            var place = new Vector2(snake.head.Transform.Position.Z, snake.head.Transform.Position.Y) / Size;
            // Still low while the first tray is at 8 or higher: the lift has gone without it. In
            // the last level the rest is stop 8, so it goes back to stop 5, where it waits for the
            // lift. In a way without a rest, carried equals the length and this does not happen.
            if (next >= carried && place.Y < 4 && !IsLiftNear(player.World)) next = Math.Max(0, carried - 3);
            var goal = new Vector2(way[next].X, way[next].Y);
            // The finger comes down in the middle of the stick.
            if (frame++ < 4) return Middle;
            var isThere = way[next].Rests || Vector2.Distance(place, goal) < Near;
            // Waiting at a stop or resting on the lift keeps the clock fresh, so Patience counts
            // the time on the way alone.
            if (isThere) since = player.World.Clock.Time;
            else if (player.World.Clock.Time - since > Patience)
            {
                next = Math.Max(0, next - 1);
                since = player.World.Clock.Time;
            }

            // A stop without a condition gives null, which is not false, so the head goes on. The
            // increment runs before Y is read, so both coordinates belong to the new stop. The
            // last stop is not left.
            if (isThere && next < way.Length - 1 && way[next].GoOn?.Invoke(player.World) != false) goal = new(way[++next].X, way[next].Y);
            // A rest has 0, 0 for its place, which must not be steered to.
            if (way[next].Rests) return Middle;
            var far = goal - place;
            // The stick is pushed 85 from its middle, and less within Near: at a distance of 0.25
            // it is 42.5. The lower bound also avoids dividing by zero on the very spot.
            return Middle + far * (85 / MathF.Max(far.Length(), Near));
        }, () => Game.isEnd, 90);
    }

    /// <summary>It lies still for so long, and is carried.</summary>
    private static Stop Rest(Func<World, bool> goOn) => new(0, 0, goOn, true);

    /// <param name="GoOn">Until then it waits there.</param>
    private sealed record Stop(float X, float Y, Func<World, bool>? GoOn = null, bool Rests = false);
}
