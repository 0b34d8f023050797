/*
 * Holds the boards of the sheep game as text, together with a known solution for each. SheepLevels
 * builds a level from every entry, and SheepPage wins with the same posts by way of the hill's
 * Solution. Text rows count from above while the grid counts from below, so whoever turns a row
 * into a grid place must flip it with Height - 1 - row.
 */
namespace Content.SheepGame;

/// <param name="Posts">Where they hold all wolves: column and row from 0,0 at the upper left. With one less nobody could.</param>
/// <param name="Rows">From above: s is a sheep, w a wolf, # a stone.</param>
internal sealed record Pasture(string Name, string Hint, string Posts, string Rows)
{
    /// <summary>
    /// The order matters: an entry's index plus one is its level number, which decides its template
    /// path, its weather and whether the hand is shown. SheepPage.Levels repeats the count, 14, and
    /// has to change with it.
    /// </summary>
    public static readonly Pasture[] All =
    [
        new("One post", "He has only one way out", "1,3",
            "..... .s... ..#.. ..w#. ..#.. ....."),
        new("Doorstep", "Fence the wolf, not the sheep", "1,0 1,1",
            "..... w...s #.... ....."),
        new("Aslant", "Posts hold at their corners too", "1,2 2,3 3,4",
            "...... ...... #..... ....w. ...... ..s.#. ...#.."),
        new("Stepping stones", "Stones cost nothing", "1,1 2,2 2,4",
            "#..... ...s.. ...... .w.#.. ...... .#.... .#..s."),
        new("Room to turn", "His ears need some room", "4,1 4,3 6,3 5,4",
            ".....#. ....... s..#... .....w. ....... #.....s ....... ......."),
        new("One fold", "Both fit behind one long fence", "0,2 2,4 3,5 4,6",
            "....... w.#.... ....#.. .#..... s....w. ....... ....... ...s.#."),
        new("Corners", "A corner for each sheep", "5,3 6,4 7,5 0,6 1,7 2,8",
            ".#...#.. #...#... ....#... .#...... .......s .w...... ......w. .....##. s......."),
        new("One against three", "Leave him the lower half", "1,2 0,3 2,3 3,4 4,5",
            ".....## s...#.s ....#.. ....... .w..... .....s# .....#. .#.#... ....#.."),
        new("Two pens", "Each wolf gets his own pen", "3,1 5,1 4,2 1,4 5,4",
            "....#... ....w... .s....s. ..###... ........ #.....## .#.w.... .#...#.. ........"),
        new("Ring", "One ring round both wolves", "3,1 2,2 7,2 6,3 2,4 5,4",
            "....#... ........ #s....w. .#..w... .......s ...##... ......#. ...s.#.. ........ .#..#..."),
        new("In between", "The sheep keep the middle", "1,1 2,2 3,3 3,4 2,5 3,7 6,7",
            "..#...... ..s.#.... ......s## ......... ..w...... ......... .#.s##... #.......# ..#....#. ...#.w..."),
        new("Border", "One pen, and one border", "3,5 0,6 4,6 1,7 7,7 1,8 0,9",
            ".##.#.... ....##... #.#..#... .#....... ..#w..... ....w.... ......#.. ..s..#... w....#..# ....#s... ........."),
        new("Pack", "One long fence for all three", "5,3 6,3 4,4 7,4 4,5 5,6 5,7 4,8 2,9",
            "....#.... .#......s #........ ....s.... ......... .##..ww.# ......... ...#s.... ...#..... #........ .#......# .......w#"),
        new("Not one too many", "Two small pens", "5,2 4,3 0,4 7,4 1,5 6,5 1,6 0,7",
            "...##..#. #s....#.. #.......# ..s....#. ...#..w.. ....#.... w....#.s. ......... ......... ##....... .s...#..."),
    ];

    /// <summary>
    /// Splits the text anew on each call; "Doorstep" gives four rows of five characters.
    /// </summary>
    public string[] Lines => Rows.Split(' ');

    /// <summary>
    /// Measured on the first row alone, so the others must be just as long: a shorter one would
    /// fail in Build, and the end of a longer one would be ignored.
    /// </summary>
    public int Width => Lines[0].Length;

    public int Height => Lines.Length;

    /// <summary>
    /// "1,0 1,1" becomes (1, 0) and (1, 1), the column first and the row still counted from above.
    /// </summary>
    public (int Column, int Row)[] Places => [.. Posts.Split(' ').Select(post => (int.Parse(post.Split(',')[0]), int.Parse(post.Split(',')[1])))];
}
