/*
 * Presents the jelly game to its surroundings: names and texts, the wording of a loss, the stars,
 * whom to look at, and three ways of playing by itself. Loss texts and stars read the running
 * match through Match and fall back to plain answers when there is none. Win, Lazy and Lose each
 * hand Play a function that returns a direction, and Play turns it into thumb positions until the
 * game is over. Win gets its direction from Choose, which first picks a goal and then tries
 * headings towards it.
 */
using JellyArena;

namespace Client.Games;

internal sealed class JellyArenaPage : GamePage
{
    private const float Pull = 80;

    private static readonly Vector2 Thumb = new(360, 230);

    public override string Name => "jellyarena";

    public override string About => "a jelly on the breakfast table eats whoever is smaller";

    public override Tile Tile => new("Breakfast Jelly", "blue jelly head", "candy", "Grow");

    public override GameEntry Game
    {
        // Each read writes the four words again, also the read in the stop test of Play.
        get
        {
            var jelly = JellyArenaEnter.Instance;
            jelly.promptStr1 = "Slide to the yellow sugar";
            jelly.promptStr2 = "Level ";
            jelly.promptStr3 = "Eaten";
            jelly.promptStr4 = "Gulp! ";
            return jelly;
        }
    }

    public override int Levels => 10;

    public override string Cheer => "Burp! You are the biggest!";

    public override string[] Crew => ["blue jelly head", "cupcake", "ice cream"];

    public override string Loser => "blue jelly head";

    /// <summary>
    /// An eater takes precedence over the comparison of scores. A tie still reads as bigger by 1,
    /// and 57 against 40 gives 17.
    /// </summary>
    public override LossText Loss => Match switch
    {
        { Eater: { } eater } => new("Gulp!", $"{eater.PlayerName} had you for breakfast.", "Red numbers are too big. You are faster: turn early."),
        { mPlayer: { } player } match =>
            new("So close!", $"Somebody was bigger by {Math.Max(1, match.Roles.Max(role => role.TotalScore) - player.TotalScore)}.",
                "Whole jellies are worth more than sugar."),
        _ => new("So close!", "Somebody was bigger.", "Whole jellies are worth more than sugar."),
    };

    private WorldManager? Match => JellyArenaEnter.Instance.World is { IsClosed: false } world ? world.Find<WorldManager>() : null;

    public override Transform? FindPlayed(World game) => game.Find<WorldManager>() is { IsDestroyed: false, mPlayer: { } player } ? player.Transform : null;

    /// <summary>Whoever has eaten the player is looked at in his place.</summary>
    public override Transform? FindHero(World game, bool isWon) => FindPlayed(game) is { IsDestroyed: false } player ? player
        : game.Find<WorldManager>() is { IsDestroyed: false, Eater: { IsDestroyed: false } eater } ? eater.Transform : null;

    /// <summary>Who has eaten us is glad.</summary>
    public override bool IsHeroGlad(bool isWon) => isWon || Match is { Eater: not null };

    /// <summary>
    /// Measured against the best rival: if that one has 60, 120 earns three stars, 80 two, and less
    /// one. Without rivals the default of 0 stands in for the best.
    /// </summary>
    public override int CountStars(float seconds) => Match is { mPlayer: { } player } match && match.Roles.Where(role => role != player)
        .Select(role => role.TotalScore).DefaultIfEmpty().Max() is var next
        ? player.TotalScore >= 2 * next ? 3 : player.TotalScore >= next * 4 / 3 ? 2 : 1 : 1;

    protected override void Win(GamePlayer player)
    {
        var course = Vector2.UnitY;
        var frame = 0;
        // Chooses on every sixth call only, since each choice plays out many steps, and keeps the
        // course in between.
        Play(player, (match, me) => frame++ % 6 == 0 ? course = Choose(match, me, course) : course);
    }

    /// <summary>To smaller ones that are near or to where much sugar lies, by a way on which no larger one would catch him.</summary>
    private static Vector2 Choose(WorldManager match, PlayerBehaviour me, Vector2 before)
    {
        const int Ways = 24, Steps = 24;
        // 24 steps of 0.2 look 4.8 ahead.
        const float Step = 0.2f, Sight = 12, Heap = 2, Room = 2, Berth = 4, Calm = 2;

        // Until shortly before the bubble bursts there is nobody to fear.
        var larger = match.Truce > Calm ? [] : match.Roles.Where(other => !me.Beats(other)).ToArray();
        var best = 0f;
        // Towards the origin, unless Weigh finds something worth more than 0.
        var goal = -me.Place;
        foreach (var other in match.Roles)
            if (other != me && me.Beats(other) && Vector2.Distance(other.Place, me.Place) < Sight)
                Weigh(other.Place + other.Velocity * 0.3f, 0.5f * other.TotalScore);
        var drops = match.EmptyDrops.Concat(match.RoleDrops).Where(drop => !drop.IsAttracting).ToArray();
        // The sum includes the drop itself, so a lone one of score 1 weighs 1.5.
        foreach (var drop in drops)
            Weigh(drop.Place, drop.Score + 0.5f * drops.Where(other => Vector2.Distance(other.Place, drop.Place) < Heap).Sum(other => other.Score));
        // The tiny offset keeps a zero goal from normalizing to NaN. Try reads this unit vector,
        // so it may run only after this line.
        goal = Vector2.Normalize(goal + new Vector2(0, 0.001f));
        // Headings lie 15 degrees apart. The bonus of up to 0.3 for the former course stops him
        // from wavering between nearly equal ones.
        return Enumerable.Range(0, Ways).Select(i => MathF.SinCos(i * MathF.Tau / Ways)).Select(way => new Vector2(way.Cos, way.Sin))
            .MaxBy(way => Try(way) + 0.3f * Vector2.Dot(way, before));

        void Weigh(Vector2 place, float worth)
        {
            // Near things count more: a worth of 3 becomes 2 at distance 0 and 0.5 at 4.5. The 1.5
            // also prevents a division by zero.
            worth /= Vector2.Distance(place, me.Place) + 1.5f;
            // The walk in IsInReach costs most, so it comes last and is skipped for whatever the
            // other tests reject.
            if (worth <= best || larger.Any(other => Vector2.Distance(place, other.Place) < Berth + other.EatRange + me.BodySize) || !IsInReach(place)) return;
            best = worth;
            goal = place - me.Place;
        }

        // Straight on, along whatever is in the way.
        bool IsInReach(Vector2 end)
        {
            var place = me.Place;
            // Counts down the first distance, not what remains, so the loop ends even if the way
            // is blocked.
            for (var left = Vector2.Distance(place, end); left > 0; left -= Step) place = match.Map.Keep(Maths.Approach(place, end, Step), me.BodySize);
            return Vector2.Distance(place, end) < me.EatRange;
        }

        // How much nearer to the goal it leads, less the danger if all larger ones came after him.
        float Try(Vector2 way)
        {
            var place = me.Place;
            var heads = larger.Select(other => other.Place).ToArray();
            var gain = 0f;
            var room = Room;
            for (var step = 1; step <= Steps; step++)
            {
                place = match.Map.Keep(place + way * Step, me.BodySize);
                // Gain is taken halfway, after 2.4, while danger is watched over all the steps.
                if (step == Steps / 2) gain = Vector2.Dot(place - me.Place, goal);
                foreach (var (i, other) in larger.Index())
                {
                    heads[i] = Maths.Approach(heads[i], place, Step);
                    room = Math.Min(room, Vector2.Distance(place, heads[i]) - other.EatRange - me.BodySize);
                    // Tails are taken to stay where they are; only heads give chase, at his own
                    // pace.
                    foreach (var cell in other.CellList) room = Math.Min(room, Vector2.Distance(place, cell.Place) - 0.5f * other.Size - me.BodySize);
                }
            }

            // Costs nothing while room stays at 2, but 1 at room 1 and 4 at room 0, which
            // outweighs the gain of about 2.4 at best.
            return gain - (Room - room) * (Room - room);
        }
    }

    /// <summary>Always to the nearest drop, blind for everybody, and slow with its thumb.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var course = Vector2.UnitY;
        var frame = 0;
        Play(player, (match, me) =>
        {
            if (frame++ % 30 == 0 && match.EmptyDrops.Count > 0)
                course = match.EmptyDrops.MinBy(drop => Vector2.DistanceSquared(drop.Place, me.Place))!.Place - me.Place;
            return course;
        });
    }

    /// <summary>Into the arms of the largest one.</summary>
    protected override void Lose(GamePlayer player) => Play(player, (match, me) =>
        match.Roles.Where(role => role != me).MaxBy(role => role.TotalScore) is { } largest && !me.Beats(largest) ? largest.Place - me.Place : Vector2.Zero);

    private void Play(GamePlayer player, Func<WorldManager, PlayerBehaviour, Vector2> steer)
    {
        var match = player.Find<WorldManager>();
        var held = 0;
        player.Follow(() =>
        {
            // The thumb rests in the middle for the first three calls, and steer is not asked
            // until the fourth.
            var way = held++ > 2 && match.mPlayer != null ? steer(match, match.mPlayer) : Vector2.Zero;
            // Only the direction counts: (0, 5) puts the thumb at (360, 310). Zero must be caught
            // first, as it cannot be normalized.
            return way == Vector2.Zero ? Thumb : Thumb + Vector2.Normalize(way) * Pull;
        }, () => Game.isEnd || match.CurGameState == EGameState.Over, 120);
    }
}
