/*
 * Describes the buggy race to the page that shows it, and can also play it by itself. Loss and
 * CountStars read the outcome from the live world. Win, Lazy and Lose share one driver, Drive, and
 * differ just in the weights they hand to Choose, which scores the lanes ahead. PlaceOf turns
 * world positions into road coordinates for both, so the scoring needs no knowledge of bends.
 * Drive presses once to begin and then steers until the state is no longer PLAYING.
 */
using PartsRace;

namespace Client.Games;

internal sealed class BuggyPage : GamePage
{
    /// <summary>No bed of water or snow is as deep.</summary>
    private const float Abyss = -5;

    public override string Name => "buggy";

    public override string About => "race a biker, and build a buggy out of what lies on the road";

    public override Tile Tile => new("Buggy Builders", "blue racer", "blue", "Run");

    public override GameEntry Game => PartsRaceEnter.Instance;

    public override int Levels => 10;

    public override string[] Crew => ["race ace", "biker", "blue racer"];

    public override string Cheer => "First!";

    /// <summary>
    /// The order decides: an arrival comes first, then a fall below Abyss, and whatever remains
    /// gets the text about lost parts, also when there is no runner.
    /// </summary>
    public override LossText Loss => Game.World is { } race && race.FindAll<PartsRace.Player>().Any(rival => rival.HasArrived)
        ? new("Second!", "He was faster.", "Take what shines green.")
        : Runner is var runner && runner != null && runner.Transform.Position.Y < Abyss
        ? new("Whoops!", "There was no road any more.", "Steer gently where there are no walls.")
        : new("Whoops!", "Nothing was left to lose.", "Drive round what has a red sign.");

    public override float Farewell => 2;

    public override Transform? FindHero(World game, bool isWon) => null;

    /// <summary>
    /// First throws if the world holds no real runner, so the race must be built before this is
    /// called.
    /// </summary>
    public override Transform? FindPlayed(World game) => game.FindAll<Player>().First(one => one.RunnerType == PlayerType.RealRunner).Transform;

    /// <summary>For what she still had at the end.</summary>
    public override int CountStars(float seconds)
    {
        var runner = Runner;
        if (runner == null) return 1;
        var data = runner.Parts.CollectableData;
        // Two wheels, a frame and an engine make 4, which gives 2 stars; a body on top makes 5 and
        // 3 stars. The seconds play no part.
        var count = data.wheels.Count + (data.frame is null ? 0 : 1) + (data.engine is null ? 0 : 1) + (data.body is null ? 0 : 1);
        return count >= 5 ? 3 : count >= 3 ? 2 : 1;
    }

    /// <summary>
    /// The var patterns match anything and merely name the values; the null tests behind them
    /// decide.
    /// </summary>
    private static Player? Runner => GameManager.Instance is var manager && manager != null && manager.Runner is var runner
        && runner != null ? runner.Get<Player>() : null;

    /// <summary>
    /// fears scales what a lane loses for an obstacle: 6 keeps away from it, 0 is blind to it, and
    /// the -6 in Lose turns the loss into a gain.
    /// </summary>
    protected override void Win(GamePlayer player) => Drive(player, runner => Choose(runner, likes: 1, fears: 6));

    /// <summary>To the next thing that shines, whatever stands before it.</summary>
    protected override void Lazy(GamePlayer player) => Drive(player, runner => Choose(runner, likes: 1, fears: 0));

    /// <summary>Into whatever stands there.</summary>
    protected override void Lose(GamePlayer player) => Drive(player, runner => Choose(runner, likes: 0, fears: -6));

    private void Drive(GamePlayer player, Func<Player, float> goal)
    {
        player.Press(new Vector2(360, 700));
        player.Until(() => GameManager.Instance!.State != GameState.Idle);
        var runner = player.World.FindAll<Player>().First(one => one.RunnerType == PlayerType.RealRunner);
        var move = runner.Get<PlayerMove>()!;
        while (IsOn())
        {
            // In a bend steering pauses, and the state is looked at again after 0.05 seconds.
            if (move.IsTurnAround)
            {
                player.Seconds(0.05f);
                continue;
            }

            // A finger that was put down before a bend steers no more.
            var frames = 0;
            player.Follow(() =>
            {
                if (frames++ < 3) return new(360, 700);
                var aside = goal(runner) - PlaceOf(runner, runner.Transform.Position).X;
                // Each unit of road moves the finger by 60: a lane 2 units to the right gives 360
                // + 120 = 480. From about 3.3 units on, the clamp holds it at 200 aside.
                return new(360 + Math.Clamp(aside * 60, -200, 200), 700);
            }, () => !IsOn() || move.IsTurnAround, 120);
        }

        bool IsOn() => Game.State() == GAME_STATE.PLAYING;
    }

    /// <summary>Where along the middle of the road, and how far beside it.</summary>
    private static Vector3 PlaceOf(Player runner, Vector3 place)
    {
        // The piece nearest the runner serves for other things too, so that all are measured from
        // one origin. Without a piece she is the origin herself, and her own X is 0.
        var road = GameManager.Instance!.CurLevel!.GetNearestTerrain(runner.Transform);
        var way = place - (road == null ? runner.Transform.Position : road.Position);
        return Vector3.Transform(way, Quaternion.Inverse(Rotation.FromEuler(runner.Get<PlayerMove>()!.ForwardAngle)));
    }

    /// <summary>The lane in which most good and least bad things lie.</summary>
    private static float Choose(Player runner, float likes, float fears)
    {
        var own = PlaceOf(runner, runner.Transform.Position);
        var best = float.MinValue;
        var chosen = 0f;
        var ahead = runner.MoveSpeed * 1.9f;
        // See leaves X as the place across the road but makes Z the distance ahead of her, as the
        // scores below expect.
        var good = runner.World.FindAll<Collectable>().Where(IsBetter).Concat<Component>(runner.World.FindAll<NosBottle>()).Select(See)
            .Where(IsNear).ToArray();
        // A burst box stays in the world with its collider off, so the collider tells whether it
        // still counts.
        var bad = runner.World.FindAll<CommonObstacle>().Concat<Component>(runner.World.FindAll<Box>()).Where(thing => thing.Get<Collider>()!.Enabled)
            .Select(See).Where(IsNear).ToArray();
        for (var lane = -6f; lane <= 6; lane += 0.5f)
        {
            // This small cost for moving aside keeps her in her lane when nothing is in sight.
            var worth = -MathF.Abs(lane - own.X) * 0.02f;
            // What is near is worth more than two things behind it.
            foreach (var way in good)
                if (MathF.Abs(way.X - lane) < 2) worth += likes * MathF.Pow(1.4f - way.Z / ahead, 3);
            // A thing outside the lane counts too if she would cross it on the way. For a lane 5
            // units off, that means lying between and less than 0.7 * 5 * 2 + 4 = 11 ahead.
            foreach (var way in bad)
                if (MathF.Abs(way.X - lane) < 4.4f || IsBetween(way.X, lane) && way.Z < 0.7f * MathF.Abs(lane - own.X) * 2 + 4)
                    worth -= fears * (1.4f - way.Z / ahead);
            // On a tie the earlier lane stays, the one with the smaller X.
            if (worth > best)
            {
                best = worth;
                chosen = lane;
            }
        }

        return chosen;

        // Right before her nobody crosses the road.
        bool IsBetween(float x, float lane) => x > MathF.Min(own.X, lane) && x < MathF.Max(own.X, lane);

        Vector3 See(Component thing) => PlaceOf(runner, thing.Transform.Position) - own with { X = 0 };

        bool IsNear(Vector3 way) => way.Z > -1 && way.Z < ahead && MathF.Abs(way.X) < 9 && way.Y > -1;
    }

    /// <summary>As its sign says.</summary>
    private static bool IsBetter(Collectable part) => part.Transform.Find("Upgrade") is { Object.IsSelfActive: true };
}
