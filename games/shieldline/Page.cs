/*
 * Presents the shield game to the client: its tile, its texts, who appears in its pictures, and
 * how it is played without a player. Win draws a stored line that suits the current level, Lazy an
 * arch that takes no notice of the level, and Lose a line out of the way. All three hand their
 * points to player.Draw.
 */
namespace Client.Games;

internal sealed class ShieldLinePage : GamePage
{
    /// <summary>A good line for each level, from point to point.</summary>
    private static readonly string[] Lines =
    [
        "-2.4 -0.8, -1.2 -0.3, 0 -0.15, 1.2 -0.3, 2.4 -0.8",
        "-1.5 -3.5, -1.3 -2, -0.6 -1.1, 0.6 -1.1, 1.3 -2, 1.5 -3.5",
        "-0.6 -1.2, 3.6 -1.7",
        "-1.5 -3.6, -1.45 -1.2, -0.8 -0.35, 0.8 -0.35, 1.45 -1.2, 1.5 -3.6",
        "-1.6 -1.5, 1.6 -1.5",
        "-2.6 -3.6, -2.4 -1.7, 0 -1.1, 2.4 -1.7, 2.6 -3.6",
        "1.8 -3.6, 1.6 -1.6, -2 -1.6, -2.1 -2.8",
        "-3.1 -0.3, 3.1 -0.3",
        "-3.3 -0.4, 3.3 -0.4",
    ];

    public override string Name => "shieldline";

    public override string About => "draw a line that protects a friend from what falls";

    public override Tile Tile => new("Shield Line", "pencil", "orange", "Draw");

    public override GameEntry Game => ShieldLine.Instance;

    /// <summary>
    /// Counted from the lines, so each level needs one, in the order in which the levels are built.
    /// </summary>
    public override int Levels => Lines.Length;

    /// <summary>Whom the line has saved; the first one stands in the middle.</summary>
    public override string[] Crew => Game.World?.Find("Friends") is { IsDestroyed: false } friends
        ? [.. Enumerable.Range(0, friends.Transform.ChildCount).Select(i => friends.Transform[i].Object.Name), "pencil", "umbrella"]
        : ["girl", "pencil", "umbrella"];

    /// <summary>The friends have cheered before.</summary>
    public override float Farewell => 0.9f;

    public override string Cheer => "Not a scratch!";

    public override LossText Loss => new("Ouch!", "Something found a way past your line.", "Things also roll: close the sides as well.");

    /// <summary>
    /// Null as long as the world has no group of friends.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => game.Find("Friends") is { } friends ? friends.Transform[0] : null;

    /// <summary>
    /// Levels count from 1 and lines from 0. "0 -0.15, 1.2 -0.3" is cut at ", " into points, and
    /// each of them at the space into x and y.
    /// </summary>
    protected override void Win(GamePlayer player) =>
        player.Draw(Lines[Game.levelId - 1].Split(", ").Select(point => point.Split(' '))
        .Select(point => new Vector2(float.Parse(point[0]), float.Parse(point[1]))));

    /// <summary>Always the same arch over the first friend.</summary>
    protected override void Lazy(GamePlayer player)
    {
        // The arch is measured from the friend's feet: for one at 0, -3.9 it begins at -1.4, -3.8
        // and its top is at 0, -1.2.
        var friend = player.Find("Friends")[0].Position.AsVector2();
        player.Draw(new Vector2[] { new(-1.4f, 0.1f), new(-1.2f, 2), new(0, 2.7f), new(1.2f, 2), new(1.4f, 0.1f) }.Select(point => friend + point));
    }

    /// <summary>Draws a post far away from the friend.</summary>
    protected override void Lose(GamePlayer player) => player.Draw([new(-3.2f, 0.8f), new(-3.1f, 2.4f)]);
}
