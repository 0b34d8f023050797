/*
 * Runs the worm game in a test host, presses keys as a player would and lets game time pass after
 * them. One test plays whole levels by their own solution, one swaps in small boards drawn as text
 * and compares them after the moves, and two follow the flow of a run: a fall undone, and a win
 * taken back. Each test opens its own host and ends by checking the state, the board or what the
 * host has heard.
 */
using Client.Games;
using DiviveZeri.JaroGridWorm;

namespace Tests.Games;

/// <summary>Each level can be solved as it is meant to be.</summary>
[Collection("client")]
public class WormTests
{
    /// <summary>
    /// Range takes a start and a count, so this gives levels 1 to 24, each as a case of its own.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 24).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void TheWormComesHome(int level)
    {
        using var host = new TestHost(GridWormEnter.Instance);
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(40);
        var player = new GamePlayer(host.Stage, GridWormEnter.Instance);
        // The lesson's keys go before the solution's, and both are joined once, before the first
        // press.
        foreach (var step in WormPage.Lesson(player) + player.Find<GridWormQuibLevel>().solution)
        {
            WormPage.Press(player, step);
            player.Seconds(1.2f);
            // Up to 1.2 seconds after the last key the host must have heard nothing; the end comes
            // later, and the wait below gives it 5 seconds.
            Assert.Empty(host.Heard);
        }

        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>B takes a step back, Z begins the level anew.</summary>
    [Theory]
    [InlineData("bao../#####", "R", ".bao./#####")]
    [InlineData("baoo./#####", "R", ".baoo/#####")]
    [InlineData("bao#./#####", "R", "bao#./#####")]
    [InlineData("bao../###.#/#####", "R", ".ba../###o#/#####")]
    [InlineData("bao../###^#/#####", "RRR", "...ba/###o#/#####")]
    [InlineData("ba+../#####", "R", "cba../#####")]
    [InlineData("ba+../#####", "RRB", "cba../#####")]
    [InlineData("ba+../#####", "RRBBB", "ba+../#####")]
    [InlineData("ba+o./#####", "RRRZ", "ba+o./#####")]
    [InlineData("ba.../#..../...../#####", "R", "...../#..../.ba../#####")]
    [InlineData("..a../..b../..c../#####", "U", "..a../..b../..c../#####")]
    [InlineData("...../.ab../.oc../#####", "U", ".a.../.bc../.o.../#####")]
    [InlineData("o..../ba.../#####", "RR", "...../o.ba./#####")]
    [InlineData("..a../.ob../.dc../.#...", "L", "...../.ab../.oc../.#d..")]
    [InlineData("+..../...o#/bao../..#../...o./#####", "RURULLDRRRU", "+..../....#/...../..#oa/...ob/#####")]
    public void PiecesPushFallAndComeBack(string board, string moves, string after)
    {
        using var host = new TestHost(GridWormEnter.Instance);
        var player = host.Play(2);
        var levels = player.Find<QuibLevelMgr>();
        // Play(2) has already built a level from this entry, so the new rows show only after that
        // level is gone and ResetLua has started another.
        levels.levelParts[2].board = [.. board.Split('/')];
        // As long as there is a level, that one begins anew.
        levels.curLevel!.Object.DestroyNow();
        player.Find<ProgressMgr>().ResetLua();
        host.Stage.Frames(40);
        foreach (var step in moves)
        {
            // Z is not pressed but calls ResetLua directly. Other letters, B too, go through the
            // keys.
            if (step == 'Z') player.Find<ProgressMgr>().ResetLua();
            else WormPage.Press(player, step);
            player.Seconds(1);
        }

        var cells = player.Find<GridMgr>();
        var parts = player.Find<Worm>().partList;
        var height = board.Count(letter => letter == '/') + 1;
        // The text has its highest row first: with two rows, row 0 is y = 1 and row 1 is y = 0.
        // Five columns are read, so a board must be five wide.
        var seen = Enumerable.Range(0, height)
            .Select(row => string.Concat(Enumerable.Range(0, 5).Select(column => Letter(cells.At(new(column, height - 1 - row))))));
        Assert.Equal(after, string.Join('/', seen));

        // Parts are lettered by their index in the list, from a = 0. When "ba+.." becomes "cba..",
        // a is on the food's cell and the new c is at the far end.
        char Letter(GridMono? piece) => piece switch
        {
            Wall => '#',
            Box => 'o',
            Food => '+',
            Dici => '^',
            WormPart part => (char)('a' + parts.IndexOf(part)),
            _ => '.',
        };
    }

    /// <summary>In the second one a box has gone the same way, and must not catch the worm down there. In the last one any key ends a hint.</summary>
    [Theory]
    [InlineData(4, "LDLD")]
    [InlineData(11, "DLLD")]
    [InlineData(4, "LDLD", 2)]
    public void AFallCanBeTakenBack(int level, string way, int hints = 0)
    {
        using var host = new TestHost(GridWormEnter.Instance);
        var player = host.Play(level);
        var signs = player.Find<UIMgr>();
        // With hints = 2 the list holds two equal entries; by default it is empty.
        signs.keyList = [.. Enumerable.Repeat(new EUIKeyAndTutKey(EUIKey.Nothing, "step"), hints)];
        signs.keyListPointer = -1;
        signs.NextKey();
        player.Seconds(0.5f);
        foreach (var step in way)
        {
            WormPage.Press(player, step);
            player.Seconds(0.6f);
        }

        Assert.Equal("fail", player.Find<ProgressMgr>().state);
        // Undo must still work after a failure, and the host must hear nothing of a fall that was
        // taken back.
        player.Press("Undo");
        player.Seconds(4);
        Assert.Equal("running", player.Find<ProgressMgr>().state);
        Assert.Empty(host.Heard);
    }

    /// <summary>A host may take a win back.</summary>
    [Fact]
    public void TheWayBackGoesWithAWinAndComesWithTheNextRun()
    {
        using var host = new TestHost(GridWormEnter.Instance);
        var player = host.Play(2);
        var flow = player.Find<ProgressMgr>();
        // Kept from the first run, so the last check looks at the same object after the restart.
        var back = player.Find("Back").Object;
        using (player.World.Use()) flow.FireWinRun();
        player.Seconds(0.1f);
        Assert.False(back.IsActive);
        using (player.World.Use()) flow.FireForceFailRun();
        flow.ResetLua();
        player.Until(() => flow.state == "running", 3, "the next run");
        player.Seconds(0.1f);
        Assert.True(back.IsActive);
    }
}
