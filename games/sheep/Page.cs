/*
 * Describes the sheep game to the client and plays it by itself. Win presses the fields of the
 * hill's Solution; Lose picks the free field whose nearest wolf is farthest away; Lazy blocks the
 * way of a wolf. The last two go through PlaceAll, which asks for a new field before each post,
 * and all end in Place, which presses the screen.
 */
using DuvevorIzozozOV;

namespace Client.Games;

internal sealed class SheepPage : GamePage
{
    private static QuiltHill Hill => QuiltHill.Instance!;

    public override string Name => "sheep";

    public override string About => "a few lanterns on a hill, and no wolf finds the sheep";

    public override Tile Tile => new("Sweet Dreams", "sleeping sheep", "violet", "Think");

    public override GameEntry Game => DuvevorIzozozOVEnter.Instance;

    /// <summary>
    /// Has to equal the number of entries in Pasture.All.
    /// </summary>
    public override int Levels => 14;

    public override string Cheer => "Good morning!";

    public override LossText Loss => new("Baa!", "He had one way left, and he found it.", "A wolf needs fewer lanterns than a sheep.");

    public override string[] Crew => ["night sheep", "sleeping sheep", "lantern post"];

    public override float QuickWin => 45;

    /// <summary>The night is over already, or she is awake.</summary>
    public override float Farewell => 0.4f;

    /// <summary>Whoever sleeps there.</summary>
    public override Transform? FindPlayed(World game) => game.Find<Sleeper>() is { IsDestroyed: false } sheep ? sheep.Transform : null;

    protected override void Win(GamePlayer player) => Place(player, Hill.Solution);

    /// <summary>Next to each other in the first corner that is free.</summary>
    protected override void Lose(GamePlayer player) => PlaceAll(player, () =>
        Free().OrderByDescending(index => Wolves(player).Min(wolf => Vector3.Distance(wolf, PathGrid.PlaceOf(index)))).Append(-1).First());

    /// <summary>Always into the way of a wolf, right before him.</summary>
    protected override void Lazy(GamePlayer player) => PlaceAll(player, () =>
    {
        var ends = player.World.Find("Target")!.Transform;
        foreach (var wolf in Wolves(player))
        {
            // The way from this wolf to the sheep markers; null, when there is none, counts as
            // empty, and the next wolf is tried.
            var way = Hill.Grid.Find(wolf, Enumerable.Range(0, ends.ChildCount).Select(i => ends[i].Position));
            foreach (var step in way ?? [])
                if (Free().Contains(IndexOf(step))) return IndexOf(step);
        }

        // The default must be -1, because 0 is a real field, the lower left one.
        return Free().FirstOrDefault(-1);
    });

    /// <summary>
    /// Column 3, row 2 becomes 3 + 2 * RowGridNum; the same numbering as in Free and Solution.
    /// </summary>
    private static int IndexOf(Vector3 place) => (int)place.X + (int)place.Y * Const.RowGridNum;

    private static Vector3[] Wolves(GamePlayer player) => [.. player.World.FindAll<Seeker>().Select(wolf => wolf.Transform.Position)];

    /// <summary>
    /// Goes from the lowest row up and from left to right, leaving out blocked fields and those
    /// already in mIndexList.
    /// </summary>
    private static IEnumerable<int> Free() =>
        from y in Enumerable.Range(0, Hill.Grid.Rows)
        from x in Enumerable.Range(0, Hill.Grid.Columns)
        let index = x + y * Const.RowGridNum
        where Hill.Grid.IsWalkable(index) && !GameMgr.Instance.mIndexList.Contains(index)
        select index;

    private static void PlaceAll(GamePlayer player, Func<int> next)
    {
        // Ends after 20 tries, once the round has begun, or on a negative index. The field is
        // chosen anew each time, so posts already set are taken into account.
        for (var i = 0; i < 20 && !GameMgr.Instance.HasBegun && next() is var index && index >= 0; i++) Place(player, [index]);
    }

    private static void Place(GamePlayer player, IEnumerable<int> posts)
    {
        foreach (var post in posts)
        {
            // Beside the middle, which the lantern before it may hide.
            player.Press(player.PointOf(Hill.Lift(PathGrid.PlaceOf(post) + new Vector3(0.36f, 0, 0))));
            // Lets the game run on after a press, before the next field is chosen or pressed.
            player.Seconds(0.3f);
        }
    }
}
