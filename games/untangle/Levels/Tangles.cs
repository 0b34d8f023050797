namespace Content.UntangleGame;

/// <summary>
/// The levels, each as somebody would tie it: ropes a, b, c and d hang down in this order from the left, places count from 1. Then plugs move, "from>to",
/// and what was moved last lies in front. So nobody has to write down particles: <see cref="Knots"/> ties them.
/// </summary>
internal sealed record Tangle(string Name, string Start, string Moves, string Solution, int Places, int Steps)
{
    /// <summary>The place that has the colour of a rope, such as "1c".</summary>
    public string Home { get; init; } = "";

    /// <summary>The rope with a bomb that allows one move.</summary>
    public char Bomb { get; init; }

    /// <summary>The rope with the key, then those that are locked.</summary>
    public string Locks { get; init; } = "";

    public string Hint { get; init; } = "";

    public int Fewest => Solution.Split(' ').Length;

    public static readonly Tangle[] All =
    [
        new("Crossed", "12", "1>3", "3>1", 3, 3) { Hint = "Tap a plug, then a place" },
        new("Wound", "34", "4>2 3>1", "1>3 2>4", 4, 4) { Hint = "Both have to move" },
        new("Make room", "234", "4>1 3>4", "4>3 1>4", 4, 4) { Hint = "Blue wants to go last" },
        new("Own colour", "135", "1>4 3>1 4>3", "1>2 3>1 5>1", 5, 5) { Home = "1c", Hint = "Blue wants the place with the star" },
        new("Short fuse", "234", "3>1 4>3 2>4 1>2", "4>1 1>3 2>4", 4, 5) { Bomb = 'b', Hint = "The bomb allows one move" },
        new("Two pairs", "2345", "3>1 5>3 4>5 3>4", "1>3 4>1 5>2 1>3", 5, 6) { Home = "3d" },
        new("Plait", "124", "1>3 2>1 4>2 3>4", "4>3 2>4 1>2 3>1", 4, 6),
        new("Key", "1235", "2>4 3>2 4>3", "3>4 2>3 4>2", 5, 5) { Locks = "cad", Hint = "Free the key first" },
        new("Patience", "1234", "3>5 2>3 1>2 4>1 2>4 3>2", "1>3 5>1 3>5 1>5 4>1", 5, 7) { Bomb = 'a' },
        new("Everything at once", "2345", "4>1 3>4 5>3 4>5 3>4", "4>3 5>4 3>5 4>3 1>4", 5, 7) { Bomb = 'c', Locks = "abd" },
        new("Upside down", "1345", "5>2 3>5 1>3 2>1 4>2 3>4", "4>3 2>4 1>2 3>1 5>3 2>5", 5, 8),
        new("Great knot", "1345", "4>2 3>4 2>3 4>2 3>4 1>3 2>1", "1>2 3>1 2>1 4>2 1>3 2>4 5>2", 5, 9) { Home = "2d" },
    ];
}
