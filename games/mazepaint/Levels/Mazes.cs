/*
 * Holds the mazes of the game as text, together with their names, hints, colours and allowed
 * swipes. Rows is the only source of a maze's shape: Lines cuts it at the spaces, and Width,
 * Height and Start are worked out from that whenever they are asked for. MazePaintLevels builds
 * maps, frames and table rows from All, and MazeThings uses the sizes to place its things. The
 * order of All is the order of the levels, which MazeThings.All and the ways in MazePaintPage
 * follow by index.
 */
namespace Content.MazePaintGame;

/// <param name="Thing">What one sees when all is painted.</param>
/// <param name="Steps">Swipes that are allowed.</param>
/// <param name="Colors">Of the paint and of the walls.</param>
/// <param name="Rows">From above: walls are #, and the ball begins at a.</param>
internal sealed record Maze(string Name, string Thing, string Hint, int Steps, (int Paint, int Wall) Colors, string Rows)
{
    // The brightest thing is always the paint, and walls never have a colour near to it.
    private static readonly (int, int) Blue = (0x2F86F0, 0xB9A2F0), Cherry = (0xE8503C, 0x8FD0C4), Lemon = (0xFFDA3A, 0x8E7BD6), Pine = (0x1FA98F, 0xFFC48A),
        Violet = (0xA967E0, 0xF3CF78), Orange = (0xF78F26, 0x86B4E4), Sky = (0x5CCBF7, 0xF09AA6), Marigold = (0xFFB01F, 0x7A64C4);

    /// <summary>
    /// All must stay below the colour pairs, because static fields are filled in the order in which
    /// they are written; above them each pair would still be (0, 0). A new maze needs rows of equal
    /// length with one space between them, one letter a, and a name without a comma. It also needs
    /// a recipe in MazeThings.All and a way in MazePaintPage, both at the same index, and no fewer
    /// Steps than that way has letters.
    /// </summary>
    public static readonly Maze[] All =
    [
        new("Corridor", "A sock!", "The ball rolls until something stops it.", 7, Blue,
            "####. ####. a###. .###. ....."),
        new("Arch", "A cat in the doorway!", "Two ways round, and both are right.", 8, Cherry,
            "#...# #.#.# #.#.# #.#.# #.a.#"),
        new("Hook", "A hook for a hat!", "Into the dead end last.", 9, Lemon,
            "####. ...#. .#.#. .#.#. ..a.."),
        new("Gate", "A gate with a lamp!", "What is painted may be crossed again.", 10, Pine,
            "##a## ..... .#.#. .#.#. .#.#. ....."),
        new("Courtyard", "A yard with a hen!", "Round the outside first, then through the middle.", 9, Violet,
            "....## a..... .##.#. .##.#. .##.#. ......"),
        new("Lantern", "A lantern and a moth!", "The middle first, then once round.", 10, Orange,
            "..... .#a#. .#.#. .#.#. ..... ##.##"),
        new("Snail", "A snail!", "First the shell, then the long way down.", 10, Sky,
            "a...... .#####. .....#. .###.#. .###.#. .###.#. .....#."),
        new("Two towers", "A dragon's castle!", "One tower, then the other.", 11, Marigold,
            "...#... .#.#.#. .#.#.#. .#.#.#. .#.#.#. .#.a.#. ......."),
        new("Lean-to", "A bicycle shed!", "The longest way is not always the best one.", 12, Blue,
            "#...... #.#.##. #.#.##. ....... .##.##. .##a... ....###"),
        new("Bottle", "A ship in a bottle!", "Up the neck at once. Later the ball rolls past it.", 12, Cherry,
            "...#... .#.#.#. .#.#.#. .#...#. .##.##. .##.##. ...a..."),
        new("Twisted key", "The key to everything!", "Go to both ends of a way before you leave it.", 12, Lemon,
            "....### ##..a.. ###.##. ....... .##.### .##.... .#####. ......."),
        new("Table", "Tea is ready!", "Both sides of the first way, before you turn.", 13, Pine,
            "#.....# #.###.# ....... ..###.. ...a... ..###.. ..###.. #.....#"),
        new("Pipe organ", "A singing organ!", "Up this pipe first. Nothing stops the ball below it again.", 13, Violet,
            "....... .##.### ......# .##.... .#..... .#.##.# .#.##.# ..a...#"),
        new("Crab", "A crab!", "First the alley, then both sides.", 14, Orange,
            "###.### ..#.#.. ..#.#.. ...a... ..###.. ....... #.###.# #.....#"),
        new("Harbour", "A boat in the harbour!", "Down first. The quay can be seen to later.", 14, Sky,
            "###.a.## ##...... ##.#..#. ##.##.#. ........ .#.##.#. .#.##.#. .#.##.#. ......##"),
        new("Throne", "A sleepy king!", "Paint all ways round the seat before you get up.", 15, Marigold,
            "#.....# #.###.# ..###.. ...a... ..#.#.. ..#.#.. ..#.#.. ....... #.#.#.#"),
        new("Comb", "A comb with one hair!", "Twice the right way is the one you came from.", 16, Blue,
            "........ .#.#.##. .#.#.#.# .#.#.#.# .a...#.# .#...... .#.###.# .#.###.# .......#"),
        new("Candlestick", "A candlestick!", "The middle first, then both arms.", 16, Cherry,
            "##...## ##.#.## ...#... .#.#.#. ....... .#.a.#. .#.#.#. .#.#.#. ...#..."),
        new("Bus stop", "A bus that is late!", "Both ends of the row first. Nobody stops here again.", 16, Lemon,
            "###...... ##....### ......... .#..#.##. .#...a... .#..#.##. .#..#.##. .#..##### ......... ##.######"),
        new("Cross", "A kite!", "Left and right before up and down.", 17, Pine,
            "#.#####.# #...#...# #.#.#.#.# ......... .##.#.##. .##.#.##. ....a.... .##.#.##. .##.#.##. ....#...."),
        new("Workshop", "A robot!", "Nothing is ever lost here but swipes.", 17, Violet,
            ".....###. .#a#.###. .#.#..... ......##. ##.#..##. .#.#.###. ......... .#.#.#### .#....... .###....."),
        new("Owl", "An owl!", "Up and down, left and right, and only then away.", 18, Marigold,
            "##.###.## ....#.... .#..#..#. .#.....#. .#.....#. .#.#a#.#. .#.#.#.#. .#.#.#.#. .#.....#. ...###..."),
        new("Castle", "A castle with a ghost!", "The keep first, in all four directions. Nobody comes back to it.", 18, Sky,
            ".....###. .###.###. .#...##.. .#.a..... ........# .#.#.##.# .#.#.##.# .#.#.##.# .#.#.#### ........."),
        new("Beetle", "A beetle!", "All four directions again, and then one swipe to spare.", 19, Orange,
            "...###... .#.....#. .#.#a#.#. .#.#.#.#. .#.....#. ..##.##.. ..##.##.. #.##.##.# #.##.##.# #.......#"),
    ];

    /// <summary>
    /// Splits the text anew at each call, so keep the result in a local when reading cell by cell,
    /// as Map does. A doubled space would yield an empty row and raise Height by one.
    /// </summary>
    public string[] Lines => Rows.Split(' ');

    /// <summary>
    /// Only the first row is measured. Map reads that many letters from the other rows too, so a
    /// shorter row throws and the end of a longer one is left out.
    /// </summary>
    public int Width => Lines[0].Length;

    public int Height => Lines.Length;

    /// <summary>The tile on which the ball begins.</summary>
    public (int Column, int Row) Start
    {
        get
        {
            // Finds the first row from above that has an a. Gate gives column 2, row 0, and Arch
            // column 2, row 4. Without an a the index is -1 and the next line throws.
            var row = Array.FindIndex(Lines, line => line.Contains('a'));
            return (Lines[row].IndexOf('a'), row);
        }
    }
}
