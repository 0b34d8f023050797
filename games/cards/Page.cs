/*
 * Presents the card game to the client, with its texts, tile, stars and hints after a loss, and
 * plays it by itself in three ways. Win and Lazy both go through Run and differ only in how they
 * rate gates; Lose just starts the run. Run steers by CardWay, which tries places across the road,
 * adds up what each would cost, and returns the way to the cheapest. It reads the live objects of
 * the level anew for each choice and keeps no plan between them.
 */
using CardRun;

namespace Client.Games;

internal sealed class CardsPage : GamePage
{
    /// <summary>
    /// A static constructor runs before the first page is made, so the game's words are set by the
    /// time the page can be used.
    /// </summary>
    static CardsPage()
    {
        CardRunEnter.TapToStartStr = "Tap to start";
        CardRunEnter.RangeStr = "Range";
        CardRunEnter.DualShotStr = "Double";
        CardRunEnter.ThrowRateStr = "Speed";
        CardRunEnter.HelpStr = "Help!";
        CardRunEnter.JumpStr = "Jump";
    }

    public override string Name => "cards";

    public override string About => "a magician throws cards that cut ropes, and frees her partner";

    public override Tile Tile => new("Presto!", "miss presto", "plum", "Run");

    public override GameEntry Game => CardRunEnter.Instance;

    /// <summary>
    /// Must equal the number of rows in CardLevels.
    /// </summary>
    public override int Levels => 12;

    public override string Cheer => "Encore!";

    public override string[] Crew => ["miss presto", "hocus the second", "rabbit"];

    /// <summary>
    /// The hint follows from what the group touched last. With no world, a closed one or no course
    /// the switch sees null and falls to the last text, as does a hazard that has not exploded.
    /// </summary>
    public override LossText Loss => new("Oh no!", "That was no part of the trick.",
        (Game.World is { IsClosed: false } world ? world.Find<SlideController>()?.Group.Touched : null) switch
        {
            ICut => "Cards need time: farther or faster throws cut more ropes.",
            Hazard { HasExploded: true } => "Cards cut the ropes of bombs, too. Run where none hangs.",
            _ => "Cards cut nothing but ropes. Steer round the rest.",
        });

    /// <summary>All that lay there, and nobody left behind.</summary>
    public override int CountStars(float seconds)
    {
        // Needs an open world with a course in it. Money still under the course and posts still
        // asking for help each take a star, but one always remains: one missed gives 2, five give
        // 1.
        var course = Game.World!.Find<SlideController>()!;
        var missed = course.Object.GetAllBelow<MoneyController>().Length + course.Object.GetAllBelow<RopePeopleController>()
            .Count(post => post.textTmp.IsActive);
        return Math.Clamp(3 - missed, 1, 3);
    }

    public override Transform? FindHero(World game, bool isWon) =>
        game.Find<SlideController>() is { IsDestroyed: false, Group.Runners: [var first, ..] } ? first.Figure : null;

    /// <summary>
    /// A gate for speed counts a little less than one for range: +2 is worth 1.6 against 2. For
    /// losses it turns round, so -3 in speed, worth -2.4, is preferred to -3 in range.
    /// </summary>
    protected override void Win(GamePlayer player) => Run(player, gate => gate.IsRate ? gate.Number * 0.8f : gate.Number);

    /// <summary>Always takes the left gate.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, gate => -gate.Transform.Position.X);

    /// <summary>Touches once, and lets her run.</summary>
    protected override void Lose(GamePlayer player) => player.Press(new Vector2(360, 900));

    /// <summary>
    /// The press starts the run. The function handed to Steer then gives three times the distance
    /// to the chosen place, or 0 while the course is not sliding.
    /// </summary>
    private void Run(GamePlayer player, Func<DoorTrigger, float> likes)
    {
        player.Press(new Vector2(360, 900));
        var eye = new CardWay(likes);
        player.Steer(() => player.World.Find<SlideController>() is { isSlide: true } course ? 3 * eye.Choose(course) : 0, 90);
    }
}

/// <summary>Looks at what lies ahead, and chooses where to run.</summary>
internal sealed class CardWay(Func<DoorTrigger, float> likes)
{
    /// <summary>
    /// Ahead is how far it looks, and Body the room it keeps on each side of a runner, more than
    /// the radius of 0.42 in CardRunners.
    /// </summary>
    private const float Ahead = 13, Pace = 6, Body = 0.62f;

    /// <returns>How far to go to the right.</returns>
    public float Choose(SlideController course)
    {
        var group = course.Group;
        var runners = course.Group.Runners;
        if (runners.Length == 0) return 0;
        var here = group.Transform.Position;
        // Half the gap between two runners. The pair needs more room at its sides, and its middle
        // has limits of its own.
        var wide = runners.Length == 2 ? 0.7f : 0;
        var reach = runners.Length == 2 ? PeopleController.Together : PeopleController.Alone;
        var best = here.X;
        var least = float.MaxValue;
        for (var x = -reach; x <= reach; x += 0.2f)
        {
            // Going far costs a little, and standing off the middle a trace, so without other
            // reasons it stays calm and drifts inwards.
            var cost = MathF.Abs(x - here.X) * 0.3f + MathF.Abs(x) * 0.02f;
            foreach (var thing in course.Object.GetAllBelow<ITouched>()) cost += Price((Component)thing, x, here, wide, runners);
            // Hanging bombs are priced here by their rope, since the load hangs above the road
            // until it is cut. At a distance of 2 the price is 300 / 3 = 100, and it rises as the
            // rope comes near.
            foreach (var rope in course.Object.GetAllBelow<HangingRope>())
                if (rope.Load.Object.Get<Hazard>() != null && rope.Transform.Position.Z - here.Z is > -0.5f and < Ahead and var far
                    && MathF.Abs(x - rope.Transform.Position.X) < wide + 1.5f) cost += 300 / (1 + MathF.Max(0, far));
            // Draws the runners into line with a tied friend, so that their cards meet the ropes.
            // The pull ends at 1.5, which leaves time to turn away from the post.
            foreach (var post in course.Object.GetAllBelow<RopePeopleController>())
                if (post.textTmp.IsActive && post.Transform.Position.Z - here.Z is > 1.5f and < Ahead) cost += MathF.Abs(x - post.Transform.Position.X) * 4;
            // Strictly less, so of equal places the leftmost wins.
            if (cost < least)
            {
                best = x;
                least = cost;
            }
        }

        return best - here.X;
    }

    private float Price(Component thing, float x, Vector3 here, float wide, PlayerController[] runners)
    {
        // Things without a working collider, such as one destroyed or switched off, no longer
        // count.
        if (thing.Get<Collider>() is not { IsDestroyed: false, Enabled: true } body) return 0;
        var low = body.Bounds.Min;
        var high = body.Bounds.Max;
        var far = low.Z - here.Z;
        if (high.Z < here.Z - 0.6f || far > Ahead) return 0;
        var isMet = x + wide + Body > low.X && x - wide - Body < high.X;
        // Grows from about 1.4 at the edge of sight to 2 at a distance of 5 and 7 at 0, so near
        // dangers outweigh far ones.
        var near = 1 + 6 / (1 + MathF.Max(0, far));
        switch (thing)
        {
            // All runners must fit between the posts to earn the gate. The minus turns liking into
            // a lower cost: a gate of +3 gives -24, and one of -2 costs 16.
            case DoorTrigger gate: return x - wide > low.X && x + wide < high.X ? -8 * likes(gate) : 0;
            case JumpController: return x > low.X && x < high.X ? -200 : 0;
            case DualShotTrigger or PickUp: return isMet ? -4 : 0;
            case BoxController box:
                if (!isMet) return 0;
                // Cards that can be thrown before the box is reached. At a distance of 12 there
                // are 2 seconds; with a throw every 0.5 that makes 4 cards, and double cards or a
                // second runner double it.
                var cards = far / Pace / (PlayerController.Interval - runners[0].throwRate) * runners.Length * (runners[0].isDoubleForm ? 2 : 1);
                // With those 4 cards a box of 3 ropes costs 2.5, but one of 6 costs about 94.
                // Adding the ropes left makes it choose the weakest when none can be opened in
                // time.
                return box.Left < cards ? 1 + box.Left * 0.5f : 60 * near + box.Left;
            case RopeA: return isMet ? 1 : 0;
            case Hazard: return isMet ? 100 * near : 0;
            default: return 0;
        }
    }
}
