/*
 * Presents the archers game to the player and also plays it by itself. The properties describe the
 * game, and Loss, CountStars and FindPlayed read the running match to judge or show how it went.
 * Win, Lazy and Lose are three ways of playing; each hands a steering function to Play, which
 * turns its direction into a place for the thumb. That function is called again and again, so what
 * it must remember, such as the course, lives in variables outside it.
 */
using RingArena;

namespace Client.Games;

internal sealed class ArchersPage : GamePage
{
    private const float Pull = 80;

    /// <summary>So few hats are missing by a hair.</summary>
    private const int Close = 10;

    private static readonly Vector2 Thumb = new(360, 230);

    public override string Name => "archers";

    public override string About => "a band of archers that never stops, and grows with everybody it meets";

    public override Tile Tile => new("Hat Band", "blue archer", "blue", "Grow");

    public override GameEntry Game => RingArenaEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "The crown is on!";

    public override string[] Crew => ["blue archer", "free archer", "blue archer"];

    public override LossText Loss
    {
        get
        {
            // A match that is gone counts like a fallen player, so the strengths below are read
            // just while both exist.
            if (Match is not { IsDestroyed: false, mPlayerRobot.IsAlive: true } match)
                return new("Swish!", "Your whole band sits in the sand.", "A number with ! is larger than yours. Lead him into somebody else.");
            // At least 1, so that a tie still asks for one more hat. With 22 against 30 it is 8,
            // which is within Close.
            var more = Math.Max(1, match.Robots.Max(robot => robot.Strength) - match.mPlayerRobot.Strength);
            return new(more <= Close ? "So close!" : "Time is up!", $"{(more == 1 ? "One more hat" : $"{more} more hats")}, and the crown was yours.",
                "Straight through the crowd: friends first, quarrels later.");
        }
    }

    private GameMgr? Match => Game.World is { IsClosed: false } world ? world.Find<GameMgr>() : null;

    /// <summary>
    /// The lowest Place.Y is nearest the camera. The result is null when the band is gone, and also
    /// when that archer has no figure just now.
    /// </summary>
    public override Transform? FindPlayed(World game) => game.Find<GameMgr>() is { IsDestroyed: false, mPlayerRobot: { IsAlive: true } band }
        ? band.mAllyList.MinBy(ally => ally.Place.Y)!.Figure : null;

    /// <summary>Whoever stands in front when all have come together.</summary>
    public override Transform? FindHero(World game, bool isWon) => FindPlayed(game);

    /// <summary>
    /// Measured against the strongest rival: if he has 30, 60 give three stars and 40 give two.
    /// Without rivals next is 0, and without a match there is one star.
    /// </summary>
    public override int CountStars(float seconds) => Match is { IsDestroyed: false } match && match.Robots.Where(robot => !robot.IsPlayer)
        .Select(robot => robot.Strength).DefaultIfEmpty().Max() is var next
        ? match.mPlayerRobot.Strength >= 2 * next ? 3 : match.mPlayerRobot.Strength >= next * 4 / 3 ? 2 : 1 : 1;

    /// <summary>Begins again when there is no hope: far behind shortly before the end, or as good as caught.</summary>
    protected override void Win(GamePlayer player)
    {
        // The first four goes may be given up early. On the last, tries > 1 is false, so that go
        // is not broken off for want of hope.
        for (var tries = 5; tries > 0; tries--)
        {
            Gather(player, match => tries > 1 && match.mPlayerRobot is { isFirst: false } me && (player.Find<UIPanel>().mRemainTime < 5
                || match.Robots.Any(robot => robot.Strength > 2 * me.Strength && Vector2.Distance(robot.Place, me.Place) < me.Radius + robot.Radius + 1)));
            if (player.Find<GameMgr>().CurGameState == EGameState.Over) return;
            player.BeginAgain();
        }
    }

    /// <summary>To where many friends are, away from larger bands, and through smaller ones.</summary>
    private void Gather(GamePlayer player, Func<GameMgr, bool> until)
    {
        // Kept between calls: a new course is chosen at every sixth call and held for the five
        // after it. Weigh also reads the old one, to favour going straight on.
        var course = Vector2.UnitY;
        var frame = 0;
        Play(player, match =>
        {
            if (frame++ % 6 != 0) return course;
            var me = match.mPlayerRobot;
            var flight = Vector2.Zero;
            var best = 0f;
            // Towards the middle of the field, unless Weigh finds something better.
            var goal = -me.Place;
            foreach (var robot in match.Robots)
            {
                if (robot == me) continue;
                var way = robot.Place - me.Place;
                var room = way.Length() - me.Radius - robot.Radius;
                // The push grows as the gap closes: 3 away gives 5, touching gives 8.
                if (IsFeared(robot) && room < 8) flight -= Vector2.Normalize(way) * (8 - Math.Max(0, room));
                // Each of his costs one of ours, and leaves a box.
                else if (!IsFeared(robot) && room < 12) Weigh(robot.Place, 0.5f * Math.Min(4, robot.Strength));
            }

            foreach (var free in match.FreeAllies) Weigh(free.Place, 1);
            foreach (var crate in match.Crates) Weigh(crate.Place, 1.2f);
            if (match.Buff is { IsDestroyed: false } shoes) Weigh(new(shoes.Position.X, shoes.Position.Z), 3);
            // The tiny addition keeps Normalize from dividing by zero when the band stands in the
            // middle with no other goal. Flight is added afterwards at its own length, so a near
            // danger outweighs the goal: a push of 5 becomes 1.75 against 1.
            return course = Vector2.Normalize(goal + new Vector2(0, 0.001f)) + flight * 0.35f;

            // Begins well below equal strength: with 10 of ours, a band of 7 is feared and one of
            // 5 is not.
            bool IsFeared(RobotBehaviour robot) => robot != me && robot.Strength > me.Strength * 0.6f;

            // Whoever is within the ring is met by those who run behind.
            void Weigh(Vector2 place, float worth)
            {
                var way = place - me.Place;
                var distance = way.Length();
                if (distance < me.Radius) return;
                // A friend or box in the list counts itself here, so a lonely friend is worth 1.3
                // and a lonely box 1.5.
                foreach (var free in match.FreeAllies)
                    if (Vector2.DistanceSquared(free.Place, place) < 25) worth += 0.3f;
                foreach (var crate in match.Crates)
                    if (Vector2.DistanceSquared(crate.Place, place) < 25) worth += 0.3f;
                foreach (var robot in match.Robots)
                    if (IsFeared(robot) && Vector2.Distance(robot.Place, place) < robot.Radius + me.Radius + 4) return;
                // Nearer is better, and the 2 keeps the divisor from reaching zero at the edge of
                // the ring. Direction multiplies by 2.6 straight ahead down to 0.6 straight
                // behind: a lonely friend 4 beyond the ring gives about 0.56 ahead and 0.13
                // behind.
                var value = worth / (distance - me.Radius + 2) * (1.6f + Vector2.Dot(Vector2.Normalize(course), way / distance));
                if (value > best)
                {
                    best = value;
                    goal = way;
                }
            }
        }, until);
    }

    /// <summary>Always to the nearest friend, blind for everybody else, and slow with its thumb.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var course = Vector2.UnitY;
        var frame = 0;
        Play(player, match =>
        {
            var me = match.mPlayerRobot.Place;
            // Between choices the course stays, even if that friend has joined somebody meanwhile.
            // With nobody free the old course is kept.
            if (frame++ % 45 == 0 && match.FreeAllies.Count > 0) course = match.FreeAllies.MinBy(free => Vector2.DistanceSquared(free.Place, me))!.Place - me;
            return course;
        });
    }

    /// <summary>Straight at the strongest, and round everybody who would join.</summary>
    protected override void Lose(GamePlayer player) => Play(player, match =>
    {
        var me = match.mPlayerRobot.Place;
        var away = Vector2.Zero;
        // Each friend within 5 pushes by 1 / distance, and by 4 times that in the end. At 4 away
        // this equals the pull towards the strongest, at 2 it is double.
        foreach (var free in match.FreeAllies)
            if (me - free.Place is var way && way.LengthSquared() < 25) away += way / Math.Max(0.1f, way.LengthSquared());
        var strongest = match.Robots.Where(robot => !robot.IsPlayer).MaxBy(robot => robot.Strength);
        return (strongest is { IsDestroyed: false } ? Vector2.Normalize(strongest.Place - me) : Vector2.UnitY) + 4 * away;
    });

    private void Play(GamePlayer player, Func<GameMgr, Vector2> steer, Func<GameMgr, bool>? until = null)
    {
        var match = player.Find<GameMgr>();
        var held = 0;
        player.Follow(() =>
        {
            // The thumb rests at its starting point for the first three calls, so that the drag
            // has a beginning, and again once the player has fallen.
            var way = held++ > 2 && match.mPlayerRobot.IsAlive ? steer(match) : Vector2.Zero;
            // Just the direction counts, not the length: (0, 1) and (0, 5) both give (360, 310).
            // Zero is sorted out first because it cannot be normalized.
            return way == Vector2.Zero ? Thumb : Thumb + Vector2.Normalize(way) * Pull;
        }, () => Game.isEnd || match.CurGameState == EGameState.Over || until?.Invoke(match) == true, 120);
    }
}
