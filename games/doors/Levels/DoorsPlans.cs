/*
 * Describes each level as a list of track pieces in running order. A piece carries the length of
 * track it takes up, fixed or worked out from its own arguments, so a plan holds no positions:
 * where a piece begins follows from the lengths before it. Strings give the finer detail, one
 * letter for a place, and the rows of Row, Bars and Ice in these plans are all three letters long.
 * Nothing here checks the letters or builds anything.
 */
namespace Content.DoorsGame;

/// <summary>A piece of the track.</summary>
/// <param name="Length">In units, along the track.</param>
internal abstract record Piece(float Length);

/// <summary>Places for food from left to right, two units apart: b is a burger, c a cucumber, o a hole in the track.</summary>
internal sealed record Row(string Places) : Piece(3);

/// <summary>Two doors, s for the slim one and r for the round one; ? lets chance decide.</summary>
internal sealed record Doors(string Pair) : Piece(4.5f);

/// <summary>
/// Has no values of its own, and records compare by value, so two hurdles are equal. Code that must
/// tell them apart has to go by their place in the plan.
/// </summary>
internal sealed record Hurdle() : Piece(4.5f);

/// <summary>
/// Six units, as long as a Wall and twice a Row. An o in a Row is one hole among three places,
/// while this is a piece of its own.
/// </summary>
internal sealed record Gap() : Piece(6);

/// <summary>To be climbed.</summary>
internal sealed record Wall() : Piece(6);

/// <summary>Bars over milk. The food hangs there.</summary>
internal sealed record Bars(params string[] Rows) : Piece(Rows.Length * Spacing + 3.4f)
{
    /// <summary>
    /// Counted once for each row, with 3.4, or two more spacings, on top: four rows make 4 × 1.7 +
    /// 3.4 = 10.2 units. Changing it moves whatever comes after Bars in a plan.
    /// </summary>
    public const float Spacing = 1.7f;
}

/// <summary>A narrow way.</summary>
internal sealed record Spoon(float Long) : Piece(Long + 3);

/// <summary>Thin ice, with food on it.</summary>
internal sealed record Ice(params string[] Rows) : Piece(Rows.Length * 2 + 1.5f);

/// <summary>Whoever is thin does not get through.</summary>
internal sealed record Pane() : Piece(5);

/// <summary>A room to breathe.</summary>
internal sealed record Rest(float Long = 2) : Piece(Long);

/// <param name="Thought">Stands over the picture.</param>
internal sealed record DoorsPlan(string Name, string Thought, Land Land, params Piece[] Pieces);

internal static class DoorsPlans
{
    /// <summary>
    /// Four plans for each land, in the order Kitchen, Playroom, Harbour: twelve, the number that
    /// DoorsPage gives as Levels. Breakfast, for one, takes 8 rows × 3 + 2 pairs of doors × 4.5 + 2
    /// hurdles × 4.5 = 42 units. A Pair of "?" has one letter instead of two, so look for it before
    /// reading a second one. The array is shared, and readonly guards just the field, so readers
    /// must not write into it.
    /// </summary>
    public static readonly DoorsPlan[] All =
    [
        new("Breakfast", "Choose a side", Land.Kitchen,
            new Row("c-b"), new Row("c-b"), new Row("c-b"), new Doors("sr"), new Row("-b-"), new Row("-b-"), new Row("cb-"), new Row("-b-"), new Doors("rs"),
                new Hurdle(), new Row("c-b"), new Hurdle()),
        new("Boards", "Jump light", Land.Kitchen,
            new Row("-b-"), new Row("cb-"), new Doors("rs"), new Row("-bc"), new Row("-b-"), new Gap(), new Row("b-b"), new Row("-b-"), new Doors("sr"),
                new Gap(), new Row("c-b"), new Gap()),
        new("Bars", "Hang on", Land.Kitchen,
            new Row("-b-"), new Row("bb-"), new Doors("sr"), new Row("-b-"), new Bars("b--", "--b", "bb-", "-bb"), new Row("b-c"), new Row("-b-"), new Hurdle(),
                new Bars("-b-", "b-b", "-bb", "b--", "bb-")),
        new("Greed", "Mind the holes", Land.Kitchen,
            new Row("cb-"), new Row("ob-"), new Row("cbo"), new Row("-ob"), new Hurdle(), new Row("b-c"), new Row("b-o"), new Row("ocb"), new Row("c-o"),
                new Hurdle(), new Row("ob-"), new Row("cob"), new Hurdle(),
            new Row("-co"), new Hurdle()),

        new("Wall of blocks", "Climb", Land.Playroom,
            new Row("-b-"), new Rest(3), new Doors("rr"), new Row("c--"), new Row("-bc"), new Row("--c"), new Row("cb-"), new Row("c--"), new Wall(),
                new Row("-b-"), new Doors("?"), new Row("-bc"), new Wall()),
        new("Drumstick", "Light feet", Land.Playroom,
            new Row("-b-"), new Row("cb-"), new Doors("sr"), new Rest(), new Spoon(11), new Row("b-c"), new Row("-b-"), new Row("cb-"), new Hurdle(),
                new Doors("rs"), new Spoon(14)),
        new("Ice cubes", "Too round, and it cracks", Land.Playroom,
            new Row("-bc"), new Row("cb-"), new Doors("rs"), new Ice("b--", "-ob", "b--", "-bo", "o-b"), new Row("-b-"), new Row("cb-"),
                new Ice("-b-", "o-b", "b-o", "-ob", "bo-", "b-b")),
        new("Swing doors", "They change sides", Land.Playroom,
            new Row("-b-"), new Doors("?"), new Doors("?"), new Hurdle(), new Doors("?"), new Doors("?"), new Doors("?"), new Gap(), new Row("obc"),
                new Doors("?"), new Hurdle()),

        new("Glass palace", "Now be round", Land.Harbour,
            new Row("c-c"), new Row("ccb"), new Doors("ss"), new Row("b-c"), new Row("cbc"), new Pane(), new Row("c-b"), new Doors("ss"), new Row("b-o"),
                new Row("-bc"), new Pane(), new Row("-b-"), new Pane()),
        new("Thin and thick", "Change twice", Land.Harbour,
            new Row("cb-"), new Doors("rs"), new Spoon(11), new Row("b-c"), new Doors("rs"), new Row("bob"), new Pane(), new Row("c-b"), new Doors("rs"),
                new Bars("b--", "-bb", "b--", "-bb"), new Hurdle()),
        new("Flood", "No ground to lose", Land.Harbour,
            new Row("o-o"), new Row("obo"), new Row("c-o"), new Row("obo"), new Gap(), new Row("o-c"), new Row("o-o"), new Row("boo"), new Row("-oo"),
                new Ice("o-o", "ob-", "o-o", "-b-"), new Row("ooc"), new Row("oo-"), new Gap(),
            new Row("oco"), new Hurdle()),
        new("The feast", "Everything", Land.Harbour,
            new Row("cb-"), new Doors("?"), new Hurdle(), new Row("-bo"), new Gap(), new Row("b-c"), new Wall(), new Doors("?"), new Bars("-b-", "b--", "--b"),
                new Row("cob"), new Spoon(9), new Pane(), new Ice("b-o", "-b-", "o-b")),
    ];
}
