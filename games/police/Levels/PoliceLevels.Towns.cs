/*
 * Sets up one level per method: a mood, a hint, a number of moves and a town drawn as text go to
 * Build, which makes the whole scene from them. Signs at even rows and columns of the text are
 * places and those between are streets, so a stroke must sit exactly between the two places it
 * joins. A street that ends at a blank makes AddPoints throw. A row may be shorter than the
 * longest, as whatever lies past its end reads as blank. Build needs a T in the town, and numbers
 * the officers in reading order.
 */
namespace Content.PoliceGame;

// From easy to hard. P officer, T thief, G grandmother, B box, E exit, o any other place.
public static partial class PoliceLevels
{
    /// <summary>
    /// The hand goes from the officer at (0, 0) to the free place at (1, 0), counted in places and
    /// not in signs.
    /// </summary>
    [Scene(Folder + "level1.prefab")]
    public static void TheGap(Place scene) => Build(scene, "day", "Leave him no way to go", 3, new(
        "P-o-T",
        "|   |",
        "P-o-o",
        "|    ",
        "o o-o",
        "|/|\\|",
        "o o-E"), hand: (0, 0, 1, 0));

    [Scene(Folder + "level2.prefab")]
    public static void FromBothSides(Place scene) => Build(scene, "snow", "Come from both sides", 2, new(
        "o o-T",
        "|\\| |",
        "o-o P",
        "|/| |",
        "o-P-E"));

    [Scene(Folder + "level3.prefab")]
    public static void TooNarrow(Place scene) => Build(scene, "desert", "Somebody has to make room", 2, new(
        "E o-P",
        "| | |",
        "o P-T",
        "| |  ",
        "o o-o",
        "|\\  |",
        "o-o-o"));

    [Scene(Folder + "level4.prefab")]
    public static void InAndOut(Place scene) => Build(scene, "day", "Wait where he comes out", 3, new(
        "o-o-o",
        " \\  |",
        "T-B-P",
        "| |  ",
        "P-o-o",
        "|  /|",
        "E o-o"));

    /// <summary>
    /// Nine rows of text make five rows of places, 195 units apart. The exit lies on the top row
    /// but in neither outer column, so its road leaves upwards.
    /// </summary>
    [Scene(Folder + "level5.prefab")]
    public static void BlindAlley(Place scene) => Build(scene, "desert", "Drive him into the blind alley", 4, new(
        "o E-P",
        "|   |",
        "o-o-T",
        " \\|  ",
        "o-o-P",
        "|\\  |",
        "o-o-o",
        "| | |",
        "o-o-o"));

    /// <summary>
    /// The two exits lie side by side but leave differently: the one at (0, 4) to the left, because
    /// WayOut asks for the side edges first, the one at (1, 4) downwards.
    /// </summary>
    [Scene(Folder + "level6.prefab")]
    public static void Bottleneck(Place scene) => Build(scene, "snow", "One street leads to both gates", 4, new(
        "o-T-o",
        "|  \\|",
        "o-o P",
        " /|  ",
        "P o-o",
        "  | |",
        "o-o-o",
        "| | |",
        "E-E-o"));

    [Scene(Folder + "level7.prefab")]
    public static void Neck(Place scene) => Build(scene, "day", "One street leads out", 4, new(
        "o-o-o",
        "|   |",
        "E-o-o",
        "  |  ",
        "P-o-P",
        "| | |",
        "o-T-o"));

    [Scene(Folder + "level8.prefab")]
    public static void Grandmother(Place scene) => Build(scene, "desert", "Grandma lets him hide", 6, new(
        "o-o-o",
        "| | |",
        "o o-o",
        "| | |",
        "o P-E",
        "|   |",
        "G-T-P"));

    [Scene(Folder + "level9.prefab")]
    public static void SundayWalk(Place scene) => Build(scene, "day", "Bar the street on the left", 5, new(
        "P-o o",
        "| | |",
        "o-T-o",
        "| |  ",
        "o o o",
        "|   |",
        "o-P-o",
        "| |/|",
        "G-E-o"));

    [Scene(Folder + "level10.prefab")]
    public static void Corner(Place scene) => Build(scene, "snow", "Block his way", 3, new(
        "T-o-P",
        "|   |",
        "o-o-P",
        "  | |",
        "E-o o",
        "| | |",
        "o-o-o"));

    /// <summary>
    /// Seven signs a row make four columns, so places are 500 / 3, about 167 units apart instead of
    /// 242, and the figures shrink to the lower limit of 0.86.
    /// </summary>
    [Scene(Folder + "level11.prefab")]
    public static void LongChase(Place scene) => Build(scene, "desert", "The last street leads nowhere", 7, new(
        "P-o P-o",
        "| | | |",
        "T-o o-E",
        "| |\\| |",
        "o o-o-o",
        "|      ",
        "o-o-o-o"));

    [Scene(Folder + "level12.prefab")]
    public static void KnockKnock(Place scene) => Build(scene, "snow", "Push him into the crate", 7, new(
        "o-o-o",
        "|   |",
        "o-o-T",
        "  |\\ ",
        "o-o-P",
        "|\\| |",
        "E-o-B",
        "| | |",
        "o-P o"));

    [Scene(Folder + "level13.prefab")]
    public static void OldTown(Place scene) => Build(scene, "day", "Two run, one stays", 6, new(
        "E-o P-E",
        "|/  |  ",
        "o o-P o",
        "|/  |/|",
        "o-o-T-o",
        "|   | |",
        "P-o o-o"));

    [Scene(Folder + "level14.prefab")]
    public static void HidingPlace(Place scene) => Build(scene, "desert", "He can hide in the crate", 4, new(
        "o-T-o",
        "| | |",
        "o-o P",
        "  | |",
        "o-B-o",
        "| |/|",
        "o o-E",
        "|   |",
        "P-o-o"));

    [Scene(Folder + "level15.prefab")]
    public static void TwoGates(Place scene) => Build(scene, "snow", "He takes the shortest way", 6, new(
        "P-o-o",
        "| | |",
        "o-o-T",
        "    |",
        "E-o-o",
        "| |  ",
        "o-P-o",
        "|/| |",
        "o-o-E"));
}
