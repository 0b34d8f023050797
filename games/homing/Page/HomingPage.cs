/*
 * Presents the game to its page and can play it by drawing. Win takes the stored loop of the
 * level, Lazy winds a tight band round all that look like sheep, and Lose draws a short arc before
 * the door; all three end in Draw, which turns points on the hill into a drag on the screen. After
 * a defeat, Loss reads the state of SheepHomingLevel to choose its words.
 */
using SheepHoming;

namespace Client.Games;

public sealed class HomingPage : GamePage
{
    private const float Top = 4.9f, Step = 0.57f, Down = 0.79f, Middle = 6;

    /// <summary>The way round the flock for each evening, in the steps of its map.</summary>
    private static readonly string[] Loops =
    [
        "4,1 2.6,3 2.6,4.5 6,8 9.6,4.5 9.4,3 8,1", "4,1 .8,1.8 .4,4 2,7 8,10.7 10.5,10.6 10.7,8.3 8,7.4 6.4,5 6.4,3 8,1",
        "4,1 1.7,2.5 1.7,8.3 4.4,8.4 4.4,4 5.4,3.2 6.8,3.2 7.6,4 7.6,8.4 10.4,8.4 10.4,2.5 8,1",
        "3.6,.8 3,4 2.4,6.6 6,10 9.6,6.6 9,5 4.6,4.6 4.4,2.2 5.2,1.3 7,1 8,.6", "4,1 .6,3 .6,10.4 3.6,10.4 4.3,6 7.7,6 11.4,5.6 11.7,3 8,1",
        "4,1 .6,2 .6,8.5 3.6,8.5 4.2,4.6 5,3.6 7,3.6 7.8,4.6 8.4,8.5 11.4,8.5 11.4,2 8,1",
        "4,1 1.6,2 1.6,4.4 3.4,4.8 7.5,8.3 10.4,8.4 10.4,2 8,1", "3.8,.7 .6,1.2 .6,7.4 3.4,7.4 4.2,2.6 7.4,2.4 8.4,4 8.4,9.2 11.4,9.2 11.6,3 8,1",
        "4.1,1.4 2,2.6 .6,3 .6,5.4 3.4,5.4 4.4,3 5.2,2.3 6.6,2.3 7.2,3.2 7.2,8 8.4,11.4 11.4,11.4 11.4,8.8 8.3,8.3 8.1,6 11.4,5.4 11.4,3 8.3,1.6",
        "4,1 4,2 3.95,3 4,4 4.6,6.5 6,7.4 7.4,6.5 8.4,4 10.4,3 10.4,1.6 8,1",
        "3.8,.8 .6,1 .6,3.4 3.4,3.4 4.6,2.2 7.3,2.2 7.8,4 6,6.4 4,7 3.6,8.6 .6,9 .6,11.4 3.6,11.4 4.6,10.3 7.4,10.3 8.4,11.4 11.4,11.4 11.4,8.6 8.4,8.2 8.4,4.6 11.4,3.4 11.4,1 8,.8",
    ];

    public override string Name => "homing";

    public override string About => "one loop that hauls the flock home, and no wolf";

    public override Tile Tile => new("Round Up", "sheep dog", "green", "Draw");

    public override GameEntry Game => SheepHomingEnter.Instance;

    /// <summary>
    /// The loops follow the order of HomingMaps.All, and a map added there without a loop here
    /// isn't counted as a level.
    /// </summary>
    public override int Levels => Loops.Length;

    public override string Cheer => "All home. Good night!";

    public override string[] Crew => ["lamb", "grandfather", "sheep"];

    public override string Loser => "grandfather";

    /// <summary>
    /// The first case that fits is taken, so the order matters: a caught wolf is named even if
    /// sheep are missing too, and "Not all!" is left for a rope that isn't stuck and holds sheep
    /// but no wolf.
    /// </summary>
    public override LossText Loss =>
        SheepHomingLevel.Instance is { IsStuck: true } ? new("Stuck!", "The rope has caught on something.", "Leave nothing between the rope and the door.")
        : Caught(AnimalsType.Lang) > 0 ? new("A guest!", "One of them has teeth.", "Bend the line round the wolf.")
        : Caught(AnimalsType.Yang) == 0 ? new("Empty!", "The rope came home alone.", "Draw all the way round them.")
        : new("Not all!", "Somebody is still out there.",
            SheepHomingLevel.Instance is { CatchesByTouch: true } ? "Go close by: burrs hold on to wool." : "All sheep must be inside.");

    public override Transform? FindHero(World game, bool isWon) => game.Find("Shepherd") is { } shepherd ? shepherd.Transform : null;

    /// <summary>
    /// Level ids begin at 1. A corner is column, then row, and fractions lie between the signs:
    /// "4,1" becomes x -1.14, z 4.11.
    /// </summary>
    protected override void Win(GamePlayer player) => Draw(player, Loops[Game.levelId - 1].Split(' ').Select(corner =>
    {
        var numbers = corner.Split(',');
        return new Vector2((float.Parse(numbers[0]) - Middle) * Step, Top - float.Parse(numbers[1]) * Down);
    }));

    /// <summary>Once round all that look like sheep.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var flock = player.World.FindAll<Animals>().Where(animal => animal.AnimalsType == AnimalsType.Yang || animal.Figure[0].Object.Name.Contains("wool"))
            .Select(animal => animal.Place).ToArray();
        // Tight, as a rubber band would lie.
        var corners = flock.SelectMany(place => Enumerable.Range(0, 12)
            .Select(i => place + 0.8f * new Vector2(MathF.Cos(i * MathF.PI / 6), MathF.Sin(i * MathF.PI / 6)))).ToArray();
        // Begins left of the door; the loop ends once the band reaches the point added at its
        // right, 1.95 and 4.6.
        List<Vector2> band = [new(-1.9f, 4.6f)];
        while (band[^1].X < 1.9f || band[^1].Y < 4.5f)
        {
            var here = band[^1];
            // Takes the corner that needs the smallest left turn from the present heading, which
            // leads the band round the outside of the flock. The first step has no heading yet and
            // uses -2.6, down to the left. Adding 4π keeps the sum positive, since % would keep a
            // minus sign.
            band.Add(corners.Append(new(1.95f, 4.6f)).Where(corner => corner != here)
                .MinBy(corner => (MathF.Atan2(corner.Y - here.Y, corner.X - here.X) - (band.Count < 2 ? -2.6f : Turn(band))
                + 4 * MathF.PI - 0.001f) % (2 * MathF.PI)));
        }

        Draw(player, band);

        static float Turn(List<Vector2> band) => MathF.Atan2(band[^1].Y - band[^2].Y, band[^1].X - band[^2].X);
    }

    /// <summary>Round nothing at all.</summary>
    protected override void Lose(GamePlayer player) => Draw(player, [new(-1, 4.4f), new(-0.6f, 4), new(0.6f, 4), new(1, 4.4f)]);

    private static int Caught(AnimalsType type) =>
        SheepHomingLevel.Instance == null ? 0 : SheepHomingLevel.Instance.Animals.Count(animal => animal.AnimalsType == type && animal.IsCaught);

    /// <summary>
    /// Points hold x and z. They are raised to 0.12, where the pen lies, before they are projected.
    /// </summary>
    private static void Draw(GamePlayer player, IEnumerable<Vector2> way)
    {
        player.Drag(2.5f, [.. way.Select(point => player.PointOf(new Vector3(point.X, 0.12f, point.Y)))]);
        player.Seconds(4);
    }
}
