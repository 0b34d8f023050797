/*
 * Holds the rings as drawn text and turns each into the JSON layout that a level is loaded from.
 * ToJson reads Rows sign by sign, looks the animals up in a table and adds the obstacles, which
 * are picked by the ring's Name and not by the drawing. SeparateLevels takes the layouts, names,
 * hints and rope lengths from All, so one entry feeds several lists that must stay in step. The
 * piece names written here must be names that SeparateLevels.Pieces builds.
 */
using System.Text.Json;

namespace Content.SeparateGame;

/// <param name="Rope">How much of it there is, in units: enough to go wrong, and never much more than one needs.</param>
/// <param name="Rows">
/// From above, half a unit for each sign; the winches stand at the ends of the seventh row. Capitals are wild ones, small letters tame ones, and
/// there must be as many of both.
/// </param>
internal sealed record Ring(string Name, string Hint, float Rope, string Rows)
{
    /// <summary>
    /// Thirteen signs in a row thus reach from -3 to 3, which is where the winches and the ends of
    /// the rope are.
    /// </summary>
    private const float Step = 0.5f;
    /// <summary>
    /// Index, from zero, of both the column where x is 0 and the row where y is 0. The columns end
    /// at 12, but rows may run further down: the fifteenth, index 14, lies at y = -4.
    /// </summary>
    private const int Middle = 6;

    /// <summary>
    /// A sign that is missing here, such as the dot or the #, places nothing and raises no error.
    /// The # only shows where an obstacle stands; the piece itself comes from Obstacles, so moving
    /// the sign does not move the piece, and renaming a ring there loses its obstacles.
    /// </summary>
    private static readonly Dictionary<char, string> Animals = new()
    {
        ['L'] = "Lion", ['T'] = "Tiger", ['B'] = "Bear", ['C'] = "Cat", ['W'] = "Wolf", ['S'] = "Snake",
        ['m'] = "Monkey", ['o'] = "Mouse", ['p'] = "Penguin", ['g'] = "Pig", ['r'] = "Rhinoceros", ['h'] = "Sheep",
    };

    /// <summary>
    /// The order is the order of the levels: the entry at index 0 becomes lv1json.
    /// SeparatePage.Lines has a solution at the same index, so a ring that is added, removed or
    /// moved needs its line treated likewise. Rows are parted by one space; a second one would make
    /// an empty row and push all below it down by half a unit.
    /// </summary>
    public static readonly Ring[] All =
    [
        new("Good evening", "Draw a line across.", 14.5f,
            "............. ............. ......L...... ............. ............. ............. ............. ............. ............. ............. ......p...... ............. ............. ............. ............."),
        new("Slalom", "Above one, below the other.", 14.5f,
            "............. ...L......... ............. ............. ............. ............. ............. ............. ...p.....T... ............. ............. ............. ............. .........g... ............."),
        new("Which side", "Cats below the rope, monkeys above.", 23.6f,
            "............. .........m... ............. ............. ...C......... ............. ............. ............. .........C... ............. ...m......... ............. ............. ............."),
        new("Pedestal", "The rope hooks on what is in the way.", 25.5f,
            "............. ............. ..B.......h.. ............. ............. ............. .....###..... .....###..... .....###..... ............. ............. ..h.......B.. ............. ............. ............."),
        new("Pocket", "Fetch one from between two.", 14.5f,
            "............. ............. ..T.......T.. ............. ......o...... ............. ............. ............. ............. ............. ............. ......o...... ............. ............. ............."),
        new("Short rope", "One side costs half.", 19.7f,
            "............. ............. ...p....L.... ............. ............. ............. ....L........ ............. ............. .........p... ............. ............. ............. ............."),
        new("The bowl", "Reach into it.", 14.5f,
            "............. ......W...... ............. ............. ..#.......#.. ..#...W...#.. ..#.......#.. ..#.......#.. ..#########.. ............. ...h.....h... ............. ............. ............. ............."),
        new("Not too tight", "A wide loop, or somebody is tied up.", 20.8f,
            "............. ..C.......S.. ............. ............. ......o...... ............. ............. ............. ..o.......o.. ............. ......C...... ............. ............. ............."),
        new("Chess", "Three against three.", 19.1f,
            "............. ............. ..L...g...L.. ............. ............. ............. ............. ............. ..g...L...g.. ............. ............. ............. ............. ............."),
        new("Soup bowl", "One of them stays for dinner.", 24,
            "............. ......T...... ............. ............. ............. ............. ............. .....W..m.... "
            + "............. ............. ............. ............. ............. ......o......"),
        new("Grand finale", "All at once.", 28.7f,
            "............. ............. ..T...m...B.. ............. ............. ............. ............. ......L...... ..m.......p.. ............. ............. ......#...... ..W...#...r.. ............. ............."),
    ];

    /// <summary>What is in the way, in the rings that have something.</summary>
    private lvInfo[] Obstacles => Name switch
    {
        "Pedestal" => [new("Obstacle_Circle", new(0, -0.5f, 0), default, new(1.5f))],
        "The bowl" =>
        [
            new("Obstacle_Line", new(-2, 0.4f, 0), new(0, 0, 90), new(1.3f, 1, 1)), new("Obstacle_Line", new(2, 0.4f, 0), new(0, 0, 90), new(1.3f, 1, 1)),
            new("Obstacle_Arc1", new(-1, 0, 0), new(0, 0, 180), Vector3.One), new("Obstacle_Arc1", new(1, 0, 0), new(0, 0, 270), Vector3.One),
            new("Obstacle_Line", new(0, -1, 0), default, new(2, 1, 1)),
        ],
        "Soup bowl" =>
        [
            new("Obstacle_Arc3", new(0, 0.2f, 0), new(0, 0, 180), Vector3.One), new("Obstacle_Arc3", new(0, 0.2f, 0), new(0, 0, 270), Vector3.One),
            new("Obstacle_Arc2", new(0, -3.9f, 0), default, Vector3.One), new("Obstacle_Arc2", new(0, -3.9f, 0), new(0, 0, 90), Vector3.One),
        ],
        "Grand finale" => [new("Obstacle_Triangles", new(0, -2.5f, 0), default, Vector3.One)],
        _ => [],
    };

    /// <summary>As the game reads it.</summary>
    public string ToJson()
    {
        // Rows count downwards and y upwards, hence Middle - y but x - Middle. In the first ring
        // the L in row 2, column 6 lands at (0, 2), and the p in row 10 at (0, -2). Animals come
        // first, the obstacles after them.
        var pieces = Rows.Split(' ').SelectMany((row, y) => row.Select((sign, x) => (Sign: sign, X: (x - Middle) * Step, Y: (Middle - y) * Step)))
            .Where(place => Animals.ContainsKey(place.Sign)).Select(place => new lvInfo(Animals[place.Sign], new(place.X, place.Y, 0), default, Vector3.One))
            .Concat(Obstacles);
        // The serializer takes the member names as keys just as they are spelled, mSacle included,
        // so renaming a member of lvInfo or of this object changes the layout's format.
        return JsonSerializer.Serialize(new
        {
            mLvInfo = pieces.Select(piece =>
                new { piece.mName, mPosition = Axes(piece.mPosition), mRotation = Axes(piece.mRotation), mSacle = Axes(piece.mSacle) }),
        });
    }

    /// <summary>
    /// Returned as object, yet x, y and z are written, since the serializer goes by the runtime
    /// type of a value declared as object.
    /// </summary>
    private static object Axes(Vector3 v) => new { x = v.X, y = v.Y, z = v.Z };
}
