/*
 * Describes the colouring game to the client and plays it by itself. Win first traces every line
 * through Pen, then takes a crayon for each piece and rubs until Painting moves on to the next.
 * Spikes reads the pen's record of overshot lines, and both the stars and the cheer follow from
 * it.
 */
using TracePaint;

namespace Client.Games;

public sealed class ColouringPage : GamePage
{
    public override string Name => "colouring";

    public override string About => "trace a picture, rub colour into it, and it comes off its page";

    public override Tile Tile => new("Crayon Crew", "cherry crayon", "yellow", "Draw");

    public override GameEntry Game => TracePaintEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => Spikes == 0 ? "Alive, and not one spike!" : "It is alive!";

    public override LossText Loss => new("Oh!", "The page is still empty.", "Hold a finger down to draw.");

    public override string[] Crew => ["painter", "cherry crayon", "sky crayon"];

    /// <summary>
    /// Counts the true entries of Pen.Spikes, and is 0 when the world is closed or holds no living
    /// pen.
    /// </summary>
    private int Spikes => Game.World is { IsClosed: false } world
        && world.Find<Pen>() is { IsDestroyed: false } pen ? pen.Spikes.Count(static spike => spike) : 0;

    public override int CountStars(float seconds) => Spikes switch { 0 => 3, 1 => 2, _ => 1 };

    /// <summary>The picture dances by itself, and is large enough.</summary>
    public override Transform? FindHero(World game, bool isWon) => null;

    public override Transform? FindPlayed(World game) => game.Find<Pen>() is { IsDestroyed: false } pen ? pen.pencil : null;

    protected override void Win(GamePlayer player)
    {
        Trace(player);
        var painting = player.Find<Painting>();
        // Ends when Painting runs out of pieces. The crayons take turns: piece 0 presses Crayon 1,
        // piece 2 Crayon 3, piece 3 Crayon 1 again.
        for (var i = 0; painting.CurImage != null; i++)
        {
            player.Seconds(0.3f);
            player.Press($"Crayon {i % 3 + 1}");
            player.Seconds(0.3f);
            Rub(player);
        }
    }

    /// <summary>Watches, and leaves.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Seconds(2);
        Game.Fail();
    }

    public static void Trace(GamePlayer player)
    {
        // Each Hold finishes one line, and letting go makes the pen begin the next, until none is
        // left and its state is End.
        for (var pen = player.Find<Pen>(); pen.state != PenState.End; ) Hold(player, pen, 0);
    }

    /// <summary>Keeps a finger down to the end of a line, and some seconds longer.</summary>
    public static void Hold(GamePlayer player, Pen pen, float longer)
    {
        var over = 0f;
        // Time counts only while the follower is at the end, so with 0 the finger lifts on the
        // first such frame. Past the end the pen runs 2.4 units a second and 0.5 is forgiven, so
        // about 0.2 seconds more make a spike.
        player.Follow(static () => new(360, 300), () => (over += pen.follower.Fraction == 1 ? player.FrameTime : 0) > longer);
        player.Seconds(0.2f);
    }

    /// <summary>From side to side over the piece that is due.</summary>
    public static void Rub(GamePlayer player)
    {
        var painting = player.Find<Painting>();
        var piece = painting.CurImage!;
        var low = piece.Bounds.Min;
        var high = piece.Bounds.Max;
        List<Vector2> way = [];
        // Rows lie 0.42 apart, less than the 0.6 units a crayon of radius 30 dots covers, so they
        // overlap. A piece from y 0 to 1 gets rows at 0.9, 0.48, 0.06 and -0.36: eight points,
        // dragged in 1.12 seconds.
        for (var (y, side) = (high.Y - 0.1f, 0); y > low.Y - 0.4f; y -= 0.42f, side++)
        {
            way.Add(player.PointOf(new Vector3(side % 2 == 0 ? low.X : high.X, y, 0)));
            way.Add(player.PointOf(new Vector3(side % 2 == 0 ? high.X : low.X, y, 0)));
        }

        player.Drag(0.14f * way.Count, [.. way]);
        player.Seconds(0.3f);
        // Painting changes CurImage as soon as 92% of the dots are laid, so the same piece here
        // means the strokes missed too much.
        if (painting.CurImage == piece) throw new InvalidOperationException("The piece is not full yet.");
    }
}
