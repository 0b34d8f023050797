/*
 * Ties the wall-drawing game to its page: its texts, its stars and loss report read from the
 * running level, and three scripted ways to play it. Win, Lazy and Lose each go through Draw,
 * which turns points on the table into a drag across the screen. DrawLines makes a wall of such a
 * stroke, and the first wall sets the horde running. Walls is looked up by levelId - 1, so it
 * needs a row for each of the levels.
 */
using Kit;
using VodIravIze;

namespace Client.Games;

internal sealed class WallsPage : GamePage
{
    /// <summary>What holds, by level.</summary>
    private static readonly Vector2[][][] Walls =
    [
        [[new(-2.4f, -0.7f), new(2.4f, -0.7f)]],
        [[new(-2.6f, -0.5f), new(-1.2f, -0.5f)]],
        [[new(-2.5f, -1.3f), new(2.5f, 0.5f)]],
        [[new(-2.4f, -0.4f), new(2.4f, -0.4f)]],
        [[new(-2.5f, -1.1f), new(2.5f, -1.1f)], [new(-2.55f, -1.7f), new(-2.55f, -6.1f)]],
        [[new(-2.5f, -1.4f), new(2.5f, -0.4f)]],
        [[new(-1.4f, -1.2f), new(1.4f, -1.2f)]],
        [[new(-2.4f, 0.3f), new(0.9f, -0.8f)]],
        [[new(-2.5f, -1.4f), new(2.5f, -1.4f)], [new(-2.5f, -1), new(2.5f, -1)], [new(-2.5f, -0.6f), new(2.5f, -0.6f)]],
        [[new(-2.4f, -0.8f), new(2.4f, -0.8f)]],
        [[new(-2.5f, -1.8f), new(2.5f, -1.8f)]],
        [[new(-2.5f, -1.1f), new(2.5f, -1.1f)], [new(-2.55f, -1.7f), new(-2.55f, -6.1f)]],
    ];

    /// <summary>Right before the baker and his cake.</summary>
    private static readonly Vector2[] Near = [new(-2.3f, -2.2f), new(2.3f, -2.2f)];

    public override string Name => "walls";

    public override string About => "walls of icing between a cake and nine hungry trolls";

    public override Tile Tile => new("Hands off the Cake", "cake", "candy", "Draw");

    public override GameEntry Game => VodIravIzeEnter.Instance;

    public override int Levels => 12;

    public override string Cheer => "Delicious!";

    public override string[] Crew => ["baker", "troll", "troll"];

    public override string Loser => "baker";

    /// <summary>
    /// The seconds don't matter: DrawLines counts walls, so with Enough at 1 a second wall still
    /// gives 3 stars and a third gives 2. Without a world or a DrawLines it is 1.
    /// </summary>
    public override int CountStars(float seconds) => Game.World?.Find<DrawLines>()?.Stars ?? 1;

    public override LossText Loss => Only<VodIravIzeLevelEnter>.Instance is { IsSmeared: true }
        ? new("Icing on his shoes", "The wall was pushed into him. That counts.", Advice)
        : new("They got the cake", "Head first.", Advice);

    /// <summary>
    /// Only exactly two strokes count as two sides; level 9 has three and gets the other advice.
    /// </summary>
    private string Advice => Walls[Game.levelId - 1].Length == 2 ? "They come from two sides. Draw two walls." : "Let your wall lean on a cup.";

    public override Transform? FindHero(World game, bool isWon) => game.Find<GameDetermine>() is { IsDestroyed: false } judge ? judge.Figure : null;

    protected override void Win(GamePlayer player)
    {
        // On level 5 this makes two drags, the second while the horde already runs.
        foreach (var wall in Walls[Game.levelId - 1]) Draw(player, wall);
        player.Seconds(8);
    }

    protected override void Lazy(GamePlayer player)
    {
        Draw(player, Near);
        player.Seconds(8);
    }

    /// <summary>A little wall beside them.</summary>
    protected override void Lose(GamePlayer player)
    {
        // Must stay longer than the shortest stroke DrawLines.Finish accepts, or no wall is made
        // and nobody starts running.
        Draw(player, [new(2.5f, 1.6f), new(2.5f, 0.3f)]);
        player.Seconds(8);
    }

    /// <summary>
    /// A point's Y is depth on the table, so it becomes world Z, at a fixed height of 0.3.
    /// </summary>
    private static void Draw(GamePlayer player, Vector2[] way)
    {
        var eye = player.World.MainCamera!;
        player.Drag(0.8f, [.. way.Select(point => eye.WorldToScreen(new(point.X, 0.3f, point.Y)).AsVector2())]);
    }
}
