/*
 * Presents the puzzle to the pages around it, and can play it by itself to a win, a loss or a lazy
 * attempt. Win replays a stored solution, while Lose and Lazy share Go, which picks one move at a
 * time by counting crossings. Both ways end in Move, which presses a plug and then a place, as a
 * player would. Places are known throughout by their index from the left, which PlacesOf works out
 * anew from their X positions.
 */
using ZedovaVuvavuMiniGame;

namespace Client.Games;

public sealed class UntanglePage : GamePage
{
    /// <summary>The shortest ways, "from>to" by the plug places from the left.</summary>
    private static readonly string[] Solutions =
    [
        "3>1", "1>3 2>4", "4>3 1>4", "1>2 3>1 5>1", "4>1 1>3 2>4", "1>3 4>1 5>2 1>3", "4>3 2>4 1>2 3>1", "3>4 2>3 4>2", "1>3 5>1 3>5 1>5 4>1",
        "4>3 5>4 3>5 4>3 1>4",
        "4>3 2>4 1>2 3>1 5>3 2>5", "1>2 3>1 2>1 4>2 1>3 2>4 5>2",
    ];

    public override string Name => "untangle";

    public override string About => "move the plugs until no rope lies across another";

    public override Tile Tile => new("Loose Ends", "blue rope plug", "blue", "Think");

    public override GameEntry Game => ZedovaVuvavuEnter.Instance;

    /// <summary>
    /// One solution stands for one level, so a new level needs its line in Solutions, at the same
    /// position.
    /// </summary>
    public override int Levels => Solutions.Length;

    public override string[] Crew => ["sailor", "corsair", "duck"];

    public override string Cheer => "Anchors aweigh!";

    /// <summary>
    /// Without a running game the text after the last colon is used. With one, any cause but the
    /// two named means that the steps ran out.
    /// </summary>
    public override LossText Loss => ZedovaVuvavuGame.instance is { Cause: var cause } ? cause switch
    {
        LossCause.Bomb => new("Boom!", "The fuse was shorter than the rope.", "Free all the others first, and move the bomb last."),
        LossCause.WrongPlace => new("Nearly!", "All clear, but in the wrong place.", "A place with a star belongs to the rope of its colour."),
        _ => new("Still a knot!", "No steps are left.", "Find the rope that lies in front, and begin with it."),
    } : new("Still a knot!", "The ship has to wait.", "Find the rope that lies in front, and begin with it.");

    public override Transform? FindHero(World game, bool isWon) => game.Find<Sailor>() is { IsDestroyed: false } sailor ? sailor.Transform : null;

    protected override void Win(GamePlayer player)
    {
        // Levels and places count from 1 in the text, but from 0 here: "3>1" moves from index 2 to
        // index 0. Only single digits can be read, as the characters at 0 and 2 are taken.
        foreach (var move in Solutions[Game.levelId - 1].Split(' ')) Move(player, move[0] - '1', move[2] - '1');
    }

    /// <summary>Always ties one more knot.</summary>
    protected override void Lose(GamePlayer player) => Go(player, -1);

    /// <summary>Takes the move after which the fewest lines between nuts and plugs cross.</summary>
    protected override void Lazy(GamePlayer player) => Go(player, 1);

    /// <summary>Takes a plug from place to place, and waits for what comes of it.</summary>
    public static void Move(GamePlayer player, int from, int to)
    {
        AwaitStart(player);
        var places = PlacesOf(player);
        // The place must hold a plug, or there is nothing to press.
        player.Press(places[from].curRopePlugger!.Transform);
        player.Seconds(0.3f);
        player.Press(places[to].Transform);
        player.Seconds(2);
    }

    private static void AwaitStart(GamePlayer player) => player.Until(() => ZedovaVuvavuGame.instance!.isPlayable, 5, "the start");

    /// <param name="sign">1 for as few crossings as possible, -1 for many.</param>
    private static void Go(GamePlayer player, int sign)
    {
        AwaitStart(player);
        while (ZedovaVuvavuGame.instance!.isPlayable)
        {
            var places = PlacesOf(player);
            // Gives each tied rope's place index, ordered by rope ID, so that the list position
            // stands for the rope. Freed ropes no longer count.
            var ropes = ZedovaVuvavuGame.ropeManager.ropes.Values.Where(rope => !rope.isFree).OrderBy(rope => rope.ID)
                .Select(rope => places.IndexOf(rope.curPlugPlace!)).ToList();
            // Tries each rope on each empty place, and counts the crossings as if that rope
            // already lay there.
            var moves = from rope in Enumerable.Range(0, ropes.Count)
                        from place in Enumerable.Range(0, places.Count)
                        where places[place].curRopePlugger == null
                        select (From: ropes[rope], To: place, Crossings: CountCrossings([.. ropes[..rope], place, .. ropes[(rope + 1)..]]));
            // The query has not run yet. With no ropes it would be empty, and MinBy would throw.
            if (ropes.Count == 0) return;
            // A sign of -1 turns the smallest into the largest: 1 and 3 crossings become -1 and
            // -3, so 3 wins. Of equals the first is taken, that is the lowest rope ID, then the
            // leftmost place.
            var best = moves.MinBy(move => move.Crossings * sign);
            Move(player, best.From, best.To);
        }
    }

    /// <summary>
    /// Two ropes cross when the one with the lower ID is plugged further right. For [2, 0, 1] the 2
    /// stands before 0 and before 1, which makes 2 crossings.
    /// </summary>
    private static int CountCrossings(List<int> places) => places.Index().Sum(one => places.Skip(one.Index + 1).Count(other => other < one.Item));

    private static List<PlugPlace> PlacesOf(GamePlayer player) => [.. player.World.FindAll<PlugPlace>().OrderBy(place => place.Transform.Position.X)];
}
