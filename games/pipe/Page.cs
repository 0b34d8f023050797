/*
 * Presents the pipe garden to the kit: its texts and crew, its number of levels, and which tree to
 * look at. It also plays the game by script in three ways: Win, Lazy and Lose read
 * TurnBudget.Solution and press pieces by the name "Piece row column", counted from 1. What it
 * tells of the trees comes from the level's checker and from the headofrays pieces, so a garden
 * must be running when those members are read.
 */
using BriskShuiGuanNew;
using Kit;

namespace Client.Games;

internal sealed class PipePage : GamePage
{
    public override string Name => "pipe";

    public override string About => "turn pipes until every tree gets the water it likes";

    public override Tile Tile => new("Thirsty Trees", "clover tree", "rose", "Think");

    public override GameEntry Game => BriskShuiGuanNewEnter.Instance;

    public override int Levels => 15;

    public override float Farewell => 0.9f;

    public override string[] Crew => ["gardener", "clover tree", "star tree"];

    public override string Cheer => "In full bloom!";

    public override LossText Loss =>
        new("Still thirsty!", Thirsty == 1 ? "One tree is still dreaming of water." : $"{Thirsty} trees are still dreaming of water.",
            "Begin at a tree and follow its pipe back.");

    /// <summary>
    /// First throws while no piece has a tree; headofrays sets it in its OnStart.
    /// </summary>
    public override Transform? FindPlayed(World game) => game.FindAll<headofrays>().First(head => head.tree != null).tree!.Transform;

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "All pipes of a garden must be seen at once.",
    };

    /// <summary>The tree that is in bloom, or still thirsty, next to the middle.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        game.FindAll<headofrays>().Where(head => head.tree != null && head.sender != isWon).Select(head => head.tree!.Transform)
            .MinBy(tree => tree.Position.Length());

    private static checker Trees => BriskShuiGuanNew.Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Checker!;

    private static int Thirsty => Trees.nooftrees - Trees.connectingtrees;

    /// <summary>Any level.</summary>
    protected override void Win(GamePlayer player)
    {
        // Solution holds one digit for each piece: "102 030" presses Piece 1 1 once, Piece 1 3
        // twice and Piece 2 2 three times.
        foreach (var (row, taps) in player.Find<TurnBudget>().Solution.Split(' ').Index())
            for (var column = 0; column < taps.Length; column++)
                for (var tap = '0'; tap < taps[column]; tap++) player.Press($"Piece {row + 1} {column + 1}");
    }

    /// <summary>Knows the way, but taps too fast: every other piece goes round once more.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var isHasty = false;
        foreach (var (row, taps) in player.Find<TurnBudget>().Solution.Split(' ').Index())
            for (var column = 0; column < taps.Length; column++)
            {
                if (taps[column] <= '0') continue;
                isHasty = !isHasty;
                // Four more quarter turns leave a piece as it was but use up the budget, so a '1'
                // becomes 5 taps. An empty bar ends the loop, as TurnBudget refuses further turns.
                for (var tap = taps[column] - '0' + (isHasty ? 4 : 0); tap > 0 && Game.State() == GAME_STATE.PLAYING
                    && player.World.Find<GoalBar>()!.Value > 0; tap--)
                    player.Press($"Piece {row + 1} {column + 1}");
            }

        // Outlasts the 6 seconds that TurnBudget waits after the last turn before it checks for
        // dry trees.
        player.Seconds(7);
    }

    /// <summary>Turns one piece round and round.</summary>
    protected override void Lose(GamePlayer player)
    {
        var rows = player.Find<TurnBudget>().Solution.Split(' ');
        // Some piece must have a digit above 0, otherwise the index is -1 and the next line
        // throws.
        var row = Array.FindIndex(rows, taps => taps.Any(tap => tap > '0'));
        // In a row "0020" two places are skipped, which gives column 3.
        var piece = player.Find($"Piece {row + 1} {rows[row].TakeWhile(tap => tap <= '0').Count() + 1}");
        while (Game.State() == GAME_STATE.PLAYING && player.World.Find<GoalBar>()!.Value > 0) player.Press(piece);
        player.Seconds(6);
    }
}
