/*
 * Presents the car chase to the client with its texts, crews and stars, and can also play it
 * without a person. Win, Lazy and Lose each hand Drive a function that says where the finger
 * should be, or null for no finger, and Drive obeys it until the game is over. Win chooses by
 * letting Foresee play out each entry of Ways on copies of the cars. They read the running game
 * through Level, so a GameManager has to exist by then.
 */
using CarChase;

namespace Client.Games;

internal sealed class ChasePage : GamePage
{
    private static readonly Vector2 Left = new(120, 300), Right = new(600, 300);

    /// <summary>Near enough to swerve.</summary>
    private const float Near = 9;

    /// <summary>Whoever stays so far away does not matter.</summary>
    private const float Safe = 7;

    /// <summary>Which side to hold, and for how long.</summary>
    private static readonly (int Side, float Seconds)[] Ways = [(0, 0), (-1, 0.2f), (1, 0.2f), (-1, 0.5f), (1, 0.5f), (-1, 2), (1, 2)];

    /// <summary>One for each level.</summary>
    private static readonly string[][] Crews =
    [
        ["pilot", "puppy", "getaway car"], ["chef", "cat", "lemon getaway car"], ["girl", "penguin", "mint getaway car"],
        ["corsair", "monkey", "orange getaway car"],
        ["clown", "rabbit", "violet getaway car"], ["bandit", "fox", "jeep"], ["race ace", "bear", "rose getaway car"], ["moon rogue", "star", "tank"],
    ];

    public ChasePage()
    {
        Say(310311, "Hold to turn right");
        Say(310312, "Hold to turn left");
        Say(310313, "Let them crash!");
    }

    private static GameManager Level => GameManager.Instance!;

    public override string Name => "chase";

    public override string About => "swerve so that police cars crash into each other";

    public override Tile Tile => new("Car Chase", "police car", "orange", "Run");

    public override GameEntry Game => CarChaseEnter.Instance;

    /// <summary>
    /// Has to match the rows of Crews, since Crew clamps the level to it: level 0 gets the first
    /// row, level 9 the eighth.
    /// </summary>
    public override int Levels => 8;

    /// <summary>Whoever sat in the car, and the car.</summary>
    public override string[] Crew => Crews[Math.Clamp(Game.levelId, 1, Levels) - 1];

    public override string Cheer => "Nobody caught you!";

    public override LossText Loss => new("Caught!", "They bumped you three times.", "Cut across their path as soon as you see them.");

    /// <summary>One for each life that is left.</summary>
    public override int CountStars(float seconds) => Level.playerHealth;

    public override Transform? FindHero(World game, bool isWon) => Level.playerController.Transform;

    /// <summary>Thinks a second ahead: takes the way on which nobody comes near, and on which they come near each other.</summary>
    protected override void Win(GamePlayer player)
    {
        // Both live on between the calls of the function below, which needs the last heading to
        // tell how fast the car turns.
        var heading = 0f;
        var turn = 0f;
        Drive(player, () =>
        {
            var now = Level.playerController.Transform.Euler.Z;
            // Takes the short way round, then makes it degrees per second. From 350 to 10 the
            // plain difference is -340; with 180 added, wrapped to 200 and 180 taken off, it is
            // 20.
            turn = (Rotation.Wrap(now - heading + 180) - 180) / player.FrameTime;
            heading = now;
            // On a tie MaxBy keeps the first, and the first way is not to steer.
            var best = Ways.MaxBy(way => Foresee(way.Side, way.Seconds, heading, turn));
            return best.Side == 0 ? null : best.Side > 0 ? Right : Left;
        });
    }

    /// <summary>Knows only one side.</summary>
    protected override void Lazy(GamePlayer player) =>
        Drive(player, () => Level.enemyManager.enemyList.Exists(police =>
            Vector3.Distance(police.Transform.Position, Level.playerController.Transform.Position) < Near) ? Right : null);

    /// <summary>Drives at whoever is nearest: on a straight way they would wreck each other.</summary>
    protected override void Lose(GamePlayer player) => Drive(player, () =>
    {
        var own = Level.playerController.Transform;
        // With no police on the road there is nobody to aim at, so the finger is lifted.
        if (Level.enemyManager.enemyList.MinBy(police => Vector3.Distance(police.Transform.Position, own.Position)) is not { } nearest) return null;
        // Aims 3 ahead of the nearest car's nose, to meet it where it will be. The sign of the
        // product tells on which side of the own car that point lies.
        return Vector3.Dot(nearest.Transform.Position + nearest.Transform.Up * 3 - own.Position, own.Right) > 0 ? Right : Left;
    });

    /// <param name="steer">Where the finger is, if anywhere.</param>
    private static void Drive(GamePlayer player, Func<Vector2?> steer)
    {
        player.Press(Left);
        player.Press(Left);
        // Remembers the last place asked for, so the finger holds still if steer turns null before
        // Follow lets go.
        var finger = Left;
        while (!Level.IsgameOver)
        {
            if (steer() is null) player.Seconds(0.05f);
            else player.Follow(() => finger = steer() ?? finger, () => Level.IsgameOver || steer() is null);
        }
    }

    /// <summary>How well it would go: the higher, the better.</summary>
    private static float Foresee(int side, float seconds, float heading, float turn)
    {
        const float step = 1 / 30f, horizon = 1.4f, speed = 18, fastestTurn = 300;
        var place = Level.playerController.Transform.Position.AsVector2();
        // Copies of place and direction, so that the forecast can move them without touching the
        // real cars.
        var cars = Level.enemyManager.enemyList.Where(car => !car.isDie && !car.TransitionByDistanceExceed(30))
            .Select(car => (Place: car.Transform.Position.AsVector2(), Way: car.Transform.Up.AsVector2())).ToArray();
        // Starting from Safe caps the score: ways that keep everybody more than 7 away count the
        // same, and then crashes and short holds decide.
        var nearest = Safe;
        var crashes = 0f;
        for (var time = 0f; time < horizon; time += step)
        {
            // The turn nears its goal by 4/30 of the gap in each step: from 0 towards -300 the
            // first step gives -40. Right is negative because headings grow to the left.
            turn += ((time < seconds ? -side * fastestTurn : 0) - turn) * 4 * step;
            heading += turn * step;
            var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
            // Heading 0 drives up, 90 drives to the left.
            place += new Vector2(-sin, cos) * speed * step;
            for (var i = 0; i < cars.Length; i++)
            {
                var way = place - cars[i].Place;
                var distance = way.Length();
                // What is far off in time matters less.
                nearest = MathF.Min(nearest, distance + time * 1.2f);
                // The closer a car is, the slower it turns, which is why a late swerve can shake
                // it off.
                var steering = distance > 16 ? 6.5f : distance > 8 ? 4 : 1.5f;
                cars[i].Way += (way / distance - cars[i].Way) * steering * step;
                // Way changes length while it is bent, so it is normalized here to keep the speed
                // even.
                cars[i].Place += Vector2.Normalize(cars[i].Way) * (21 + Level.enemyManager.MoreSpeed) * step;
                // Looking only at earlier cars checks each pair once, after both have moved in
                // this step.
                for (var j = 0; j < i; j++)
                    if (Vector2.Distance(cars[i].Place, cars[j].Place) < 3) crashes = 0.6f;
            }
        }

        // A crash is worth 0.6 of distance, however many there are. Nearest 5 with a crash and a
        // hold of 0.5 seconds gives 5.575.
        return nearest + crashes - seconds * 0.05f;
    }
}
