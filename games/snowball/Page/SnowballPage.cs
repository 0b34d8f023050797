/*
 * Puts the snowball race into the client, with its texts and level data, and scripts three
 * players: one that wins, one that dawdles and one that hardly plays. Win and Lazy each give Play
 * a function that reads the race and returns a direction, X to the side and Y along the course.
 * Play turns that into a finger position around Middle, so its length does not count. Lose presses
 * once and goes without Play.
 */
using ZizuVere;

namespace Client.Games;

internal sealed class SnowballPage : GamePage
{
    private static readonly Vector2 Middle = new(360, 900);

    /// <summary>A full ball reaches that far.</summary>
    private const float Fear = 4;

    public override string Name => "snowball";

    public override string About => "roll snow, and build your way to the flag with it";

    public override Tile Tile => new("Snow Roll", "cherry roller", "red", "Run");

    public override GameEntry Game => ZizuVereEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "First at the flag!";

    public override string[] Crew => ["blue roller", "cherry roller", "pine roller"];

    public override float QuickWin => 18 + 6 * Game.levelId;

    public override LossText Loss => new("Brrr!", "Somebody was at the flag before you.", "A full ball builds far, and knocks over smaller ones.");

    public override Transform? FindPlayed(World game) => game.Find("Player") is { IsDestroyed: false } player ? player.Transform.Find("Figure") : null;

    /// <summary>
    /// The hero is whoever won, the player or a rival, so isWon plays no part; without a living
    /// winner there is none.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) =>
        game.Find<GameManagerZizuVere>() is { IsDestroyed: false, Winner: { IsDestroyed: false } first } ? first : null;

    public override bool IsHeroGlad(bool isWon) => true;

    /// <summary>Takes as much as the next way needs, keeps clear of bigger balls, and takes any ride that is free.</summary>
    protected override void Win(GamePlayer player) => Play(player, (me, race) =>
    {
        var here = me.Stretch;
        var next = race.Next(me.Stretch, 1);
        if (!here.IsField) return new(0, here.WayOf(me) is { IsDone: false } && me.CollectNum <= 0 ? -1 : 1);
        if (next == here) return Vector2.UnitY;
        if (next.Rides.Find(static ride => ride.IsFree) is { IsDestroyed: false } free)
            return new Vector2(free.Transform.Position.X, free.Transform.Position.Z) - me.Place;
        var way = next.WayOf(me)!;
        // Asks for 0.2 more than the way still lacks, capped at 9.9: 4 missing needs 4.2, 12
        // missing needs 9.9.
        if (me.CollectNum >= Math.Min(9.9f, way.CurrentRemainNum + 0.2f)) return new Vector2(way.Transform.Position.X, next.From + 1) - me.Place;
        // The nearer a bigger ball, the more one thinks of nothing else.
        var wish = Vector2.Normalize(Circle(race, here.Middle) - me.Place);
        foreach (var other in race.enemyCon)
        {
            var far = Vector2.Distance(other.Place, me.Place);
            // The push is 0 at distance 4, 3 at 2 and 9 at 1, against a wish of length 1. Balls up
            // to 0.5 smaller than ours count as bigger too.
            if (other.CollectNum >= me.CollectNum - 0.5f && !other.Cd_BeHit && far < Fear) wish += (me.Place - other.Place) / far * (Fear / far - 1) * 3;
        }

        return wish;
    });

    /// <summary>Circles until the ball is full, then straight on, blind for everybody.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var isFull = false;
        Play(player, (me, race) =>
        {
            var here = me.Stretch;
            var next = race.Next(me.Stretch, 1);
            // Turns true above 9.8 and holds until no more than 0.1 is left, so the snow is spent
            // before the circling starts again. It is declared outside the lambda to last from one
            // call to the next.
            isFull = me.CollectNum > 9.8f || isFull && me.CollectNum > 0.1f;
            if (!here.IsField) return new(0, me.CollectNum > 0 || here.WayOf(me) is { IsDone: true } ? 1 : -1);
            if (next == here) return Vector2.UnitY;
            return isFull || next.WayOf(me)!.IsDone ? new Vector2(next.WayOf(me)!.Transform.Position.X, next.From + 1) - me.Place
                : Circle(race, here.Middle) - me.Place;
        });
    }

    /// <summary>Touches the screen once, and watches.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press(Middle);
        player.Until(() => Game.isEnd, 120, "the end of a race without us");
    }

    /// <summary>A point that runs round the middle of a field.</summary>
    private static Vector2 Circle(GameManagerZizuVere race, float middle)
    {
        var (sin, cos) = MathF.SinCos(race.Clock.Time * 1.6f);
        return new(cos * 2, middle - 0.6f + sin * 2);
    }

    private void Play(GamePlayer player, Func<PlayerControl, GameManagerZizuVere, Vector2> steer)
    {
        // The finger comes down before it pulls.
        var frame = 0;
        player.Follow(() =>
        {
            var race = player.Find<GameManagerZizuVere>();
            // The first three calls keep the finger on Middle; steer is asked from the fourth on.
            var way = frame++ < 3 ? Vector2.Zero : steer(race.player, race);
            // Zero stays zero, as normalizing it would give NaN. A way of (3, 4) becomes (33, 44),
            // which puts the finger at (393, 944).
            return Middle + (way == Vector2.Zero ? way : Vector2.Normalize(way) * 55);
        }, () => Game.isEnd, 150);
    }
}
