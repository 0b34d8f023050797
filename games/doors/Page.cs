/*
 * Presents the run as a game page: its texts, what to say after a loss, the stars, and three ways
 * to play by itself. Win, Lazy and Lose differ in the goal they hand to Run, which asks it again
 * and again for the x to head for. Choose finds that x from the food and doors ahead, Avoid bends
 * it round holes, and Holes serves both Avoid and Lose. Items and holes are read from the world
 * anew each time, so no choice is remembered.
 */
using ShapeRun;
using static ShapeRun.ObstacleController;

namespace Client.Games;

internal sealed class DoorsPage : GamePage
{
    /// <summary>A shape that passes everything.</summary>
    private const float Best = 38;

    public DoorsPage()
    {
        // Index counts from 0, so the place in the list is the offset: Stairs gets 310164 and Milk
        // tea 310173. A name put in between shifts those after it.
        foreach (var (i, habit) in new[] { "Stairs", "Bicycle", "Yoga", "Running", "Water", "Games", "Ice cream", "Sofa", "Barbecue", "Milk tea" }.Index())
            Say(310164 + i, habit);
    }

    public override string Name => "doors";

    public override string About => "doors and food change a rubber boy's shape, and each obstacle wants another one";

    public override Tile Tile => new("Any Shape", "rubber ben", "orange", "Run");

    public override GameEntry Game => ShapeRunEnter.Instance;

    public override int Levels => 12;

    public override string[] Crew => ["rubber ben", "chef", "baker"];

    public override string Cheer => "Every shape fits!";

    /// <summary>
    /// The first switch names the cause, the second gives advice, and they group differently:
    /// LogBridgeFail takes the default cause but has advice of its own, while Wall1, Jump, Wall3
    /// and Ice share the default advice.
    /// </summary>
    public override LossText Loss => new("Oh, Ben!", FailedAt switch
    {
        ObstacleType.Wall1 => "Too round for the hurdle.",
        ObstacleType.Jump => "Too round for the jump.",
        ObstacleType.Wall3 => "Too round for the wall.",
        ObstacleType.HorizontalBarStart => "Too round for the bars.",
        ObstacleType.Ice => "Too round for the ice.",
        ObstacleType.GlassDoor => "Too thin for the glass.",
        ObstacleType.LogBridgeStart => "He lost his balance.",
        _ => "He fell into a hole.",
    }, FailedAt switch
    {
        ObstacleType.LogBridgeStart => "Drag against the side to which he leans. Thin ones tip over slowly.",
        ObstacleType.LogBridgeFail => "Steer round the holes, whatever lies beside them.",
        ObstacleType.HorizontalBarStart => "Burgers hang there, too: swing round them.",
        ObstacleType.GlassDoor => "Burgers and round doors make him heavy enough.",
        _ => "Cucumbers and slim doors make him thin.",
    });

    /// <summary>Whoever has fallen in was seen long enough.</summary>
    public override float Farewell => Runner is var runner && runner != null && runner.isAfloat ? 0.2f : 1;

    private int Passed => Runner is var runner && runner != null ? runner.Passed : 0;

    private ObstacleType? FailedAt => Runner is var runner && runner != null ? runner.FailedAt : null;

    private PlayerController? Runner => Game.World is { IsClosed: false } world ? world.Find<PlayerController>() : null;

    public override Transform? FindHero(World game, bool isWon) => game.Find<PlayerController>() is { } runner
        && isWon ? runner._playerAnimator.Transform : null;

    /// <summary>
    /// The time plays no part. Without a runner Passed is 0, which still gives one star.
    /// </summary>
    public override int CountStars(float seconds) => Passed switch { >= 5 => 3, >= 3 => 2, _ => 1 };

    /// <summary>
    /// The liking peaks at 0 when the weight is exactly Best: 50 is worth -12 and 30 is worth -8.
    /// </summary>
    protected override void Win(GamePlayer player) =>
        Run(player, runner => Choose(runner, weight => -MathF.Abs(weight - Best), isCareful: true), balances: true);

    /// <summary>Thin is always right, and straight there.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, runner => Choose(runner, weight => -weight, isCareful: false), balances: false);

    /// <summary>Eats whatever makes him round, and runs into any hole.</summary>
    protected override void Lose(GamePlayer player) => Run(player, runner =>
    {
        // MinBy throws on an empty sequence of values, so DefaultIfEmpty puts in a zero vector,
        // which then means no hole. A real one cannot be mistaken for it, as its Z is above 0.
        var hole = Holes(runner).Where(way => way.Z > 0).DefaultIfEmpty().MinBy(way => way.Z);
        return hole == default ? Choose(runner, weight => weight, isCareful: false) : runner.Transform.Position.X + hole.X;
    }, balances: false);

    private static void Run(GamePlayer player, Func<PlayerController, float> goal, bool balances)
    {
        player.Press(new Vector2(360, 700));
        var runner = player.Find<PlayerController>();
        player.Steer(() =>
        {
            if (!runner.isBrige) return goal(runner) - runner.Transform.Position.X;
            // Against the side to which he leans.
            var lean = runner.targetRot.Z > 180 ? runner.targetRot.Z - 360 : runner.targetRot.Z;
            // Angles over 180 have become negative by now: 350 counts as -10 and steers by -1.
            return balances ? lean / 10 : 0;
        }, 120);
    }

    /// <summary>The place of the best thing among the next ones, from side to side.</summary>
    private static float Choose(PlayerController runner, Func<float, float> like, bool isCareful)
    {
        var place = runner.Transform.Position;
        var weight = runner.playerWeith;
        var goal = place.X;
        // Distance of the row held so far. It shrinks as nearer items turn up, which shuts out the
        // rows behind.
        var ahead = 10f;
        var best = float.MinValue;
        foreach (var item in runner.World.FindAll<ItemController>())
        {
            var at = item.Transform.Position;
            var far = at.Z - place.Z;
            if (far < -0.6f || far > ahead + 0.5f || !item.Get<Collider>()!.Enabled) continue;
            // One may also run past food.
            var worth = like(Math.Clamp(weight + item.weith, 0, 100));
            // Food that would make things worse is passed by, while a door keeps its poor worth.
            // For Win at weight 30, food of +20 is worth -12 against -8 for staying as he is, so
            // he heads for a free lane.
            var leaves = item.IsFood && worth < like(weight);
            if (leaves)
            {
                worth = like(weight);
                at.X = Free(runner, at);
            }

            // An item at least half a unit nearer replaces the choice however poor it is; within
            // the same row it has to be better.
            if (far > ahead - 0.5f && worth <= best) continue;
            goal = at.X;
            ahead = far;
            best = worth;
        }

        return isCareful ? Avoid(runner, goal) : goal;
    }

    /// <summary>A lane without food.</summary>
    private static float Free(PlayerController runner, Vector3 row)
    {
        var taken = runner.World.FindAll<ItemController>().Select(item => item.Transform.Position).Where(at => MathF.Abs(at.Z - row.Z) < 0.5f).ToArray();
        // Takes the nearest lane that is more than 1 unit from the items of the row: food at 0
        // leaves both outer lanes open. With no lane free, he goes for the food's own place.
        return new[] { 0f, -1.75f, 1.75f }.OrderBy(x => MathF.Abs(x - runner.Transform.Position.X))
            .FirstOrDefault(x => taken.All(at => MathF.Abs(at.X - x) > 1), row.X);
    }

    /// <summary>Round the holes, and never across one that is right beside him.</summary>
    private static float Avoid(PlayerController runner, float goal)
    {
        var place = runner.Transform.Position;
        var holes = Holes(runner);
        var aside = goal - place.X;
        // A hole less than 1.3 ahead on the side he would move to keeps him where he is: with one
        // 1.5 aside and a goal 2 aside, 1.5 is below 2 + 1.3.
        if (Array.Exists(holes, way => way.Z < 1.3f && way.X * aside > 0 && MathF.Abs(way.X) < MathF.Abs(aside) + 1.3f)) return place.X;
        if (IsFree(goal)) return goal;
        // If none of these lanes is free either, the goal stays as it was.
        return new[] { 0f, -2.3f, 2.3f }.Where(IsFree).OrderBy(x => MathF.Abs(x - goal)).FirstOrDefault(goal);

        bool IsFree(float x) => !Array.Exists(holes, way => MathF.Abs(place.X + way.X - x) < 1.3f);
    }

    /// <summary>Those that matter now, as seen from him.</summary>
    private static Vector3[] Holes(PlayerController runner) =>
    [
        .. runner.World.FindAll<ObstacleController>().Where(thing => thing.obstacleType == ObstacleType.LogBridgeFail)
            .Select(thing => thing.Transform.Position - runner.Transform.Position).Where(way => way.Z is > -0.95f and < 3.5f),
    ];
}
