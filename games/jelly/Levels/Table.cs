/*
 * Holds the levels as plain data and offers them as three scenes. Journey has twelve places with
 * four levels each, 48 in all, and a level's number is its position in that order counted from 1,
 * so Coconut is 23. DorivUdudEnter finds the scene and the position within it from this number,
 * JellyPage.Fillings has one entry per level in the same order, and the guide hands expect their
 * lessons at levels 1 and 2. Whoever moves or inserts a level has to move those along. The order
 * of Pieces matters too, as Fillings names the slots of the tray by number.
 */
using DorivUdud;

namespace Content.JellyGame;

/// <summary>The levels of the jelly drop: a glass, a line, and what is to be put below it.</summary>
public static partial class JellyLevels
{
    /// <param name="Width">Of the glass, in cubes.</param>
    /// <param name="Line">How many cubes high it may be filled.</param>
    /// <param name="Pieces">Shapes as they lie in the tray; "bar/90" is turned.</param>
    private sealed record Level(string Name, string Hint, float Width, float Line, params string[] Pieces)
    {
        /// <summary>What else is in the glass.</summary>
        public Action<Place>[] Inside { get; init; } = [];

        /// <summary>How far from the middle pieces can be dropped, where it shall be less than the glass allows.</summary>
        public float? Reach { get; init; }
    }

    /// <summary>Where the cook goes, and what there is to do.</summary>
    private static readonly (string Place, Level[] Levels)[] Journey =
    [
        ("kitchen table",
        [
            new("Two bars", "Drag the jelly up", 3.5f, 2.4f, "bar", "bar") { Reach = 0.2f },
            new("Upside down", "Turn it, then drop it", 3.5f, 2.5f, "bowl") { Reach = 0.2f, Inside = [Post(0, 0.55f, 1)] },
            new("Soup bowl", "Something for the bowl", 3.5f, 2.4f, "bowl", "cube") { Reach = 0.1f },
            new("Side by side", "Beside, not on top", 4.6f, 1.6f, "cube", "bar"),
        ]),

        ("harbour",
        [
            new("Lie down", "Long ones lie", 3.5f, 2.4f, "bar/90", "bar/90"),
            new("Big blocks", "Leave room for both", 4.6f, 2.5f, "block", "block"),
            new("Lid", "First what goes below", 4.6f, 2.4f, "bar", "cube") { Inside = [Post(-1.5f, 1.6f, 1), Post(1.5f, 1.6f, 1)] },
            new("Upstairs", "The small one lives upstairs", 3.6f, 2.5f, "cube", "block") { Inside = [Post(-1.2f, 1.2f, 1)] },
        ]),

        ("playroom",
        [
            new("Headstand", "One of them on its head", 3.5f, 2.3f, "corner", "corner"),
            new("Ball", "A ball rolls", 5.7f, 2.4f, "ball", "bar"),
            new("Lock and key", "A key for the lock", 3.5f, 3.3f, "bowl", "tee"),
            new("Chimney", "Tall and thin", 2.5f, 3.2f, "corner", "corner"),
        ]),

        ("candy fair",
        [
            new("Two in a bed", "Head to foot", 4.6f, 2.3f, "hook", "hook"),
            new("Doorway", "Over the wall", 4.6f, 3.4f, "arch", "bar") { Inside = [Post(-0.6f, 0.5f, 2)] },
            new("Two rooms", "Who lives where?", 5.8f, 2.4f, "corner", "block", "corner") { Inside = [Post(-0.5f, 0.2f, 2)] },
            new("Full house", "All of them have room", 4.6f, 3.4f, "corner/90", "bar", "corner", "bar"),
        ]),

        ("peaks",
        [
            new("Slide", "It slides by itself", 4.6f, 1.75f, "cube", "cube") { Inside = [Slope(-2.3f, 2, -0.6f, 0.1f), Shelf(1.5f, 1.6f, 1.6f)] },
            new("Funnel", "Small ones go deep", 4.6f, 2.7f, "bar", "cube") { Inside = [Slope(-2.3f, 2.3f, 0, 0), Slope(2.3f, 2.3f, 0, 0)] },
            new("Queue", "The next one pushes", 5.7f, 1.75f, "cube", "cube", "cube") { Inside = [Slope(-2.85f, 2, -1.2f, 0.1f), Shelf(1.25f, 1.6f, 3.2f)] },
            new("Snowball", "It rolls under the roof", 5.7f, 2.7f, "ball", "block") { Inside = [Slope(-2.85f, 2, -1.2f, 0.1f), Shelf(1.9f, 2.4f, 1.8f)] },
        ]),

        ("jungle",
        [
            new("Attic", "Above and below", 4.6f, 3.2f, "bar", "cube", "bar") { Inside = [Shelf(-1.4f, 1.5f, 1.8f)] },
            new("Saddle", "It rides on the wall", 5, 3.4f, "bowl", "cube", "cube") { Inside = [Post(0, 0.4f, 2.2f)] },
            new("Coconut", "Push it aside", 4.6f, 2.12f, "block", "cube") { Inside = [Marble(0, 0.65f)] },
            new("Melons", "Small ones fill the corners", 3.5f, 3.3f, "ball", "ball", "cube"),
        ]),

        ("canyon",
        [
            new("Gorge", "Build a bridge", 4.6f, 3.2f, "bar", "bar", "block") { Inside = [Post(-1.75f, 1.1f, 2)] },
            new("Terraces", "All of them equally high", 4.6f, 3.3f, "bar", "cube", "cube", "cube") { Inside = [Post(-1.6f, 1.4f, 2), Post(-0.2f, 1.4f, 1)] },
            new("Staircase", "Step by step", 3.6f, 3.2f, "step", "corner") { Inside = [Post(1.2f, 1.2f, 1)] },
            new("Keyhole", "Turn the key", 5.7f, 2.4f, "tee", "cube", "cube") { Inside = [Post(-1.775f, 2.15f, 1), Post(1.775f, 2.15f, 1)] },
        ]),

        ("stadium",
        [
            new("Egg cup", "A seat for the ball", 3.5f, 3.7f, "ball", "bowl"),
            new("Bowling", "Knock it over", 5.7f, 2.4f, "ball", "bar") { Inside = [Slope(-2.85f, 2, -1.2f, 0.1f), Domino(0.6f, 0.35f, 2.2f)] },
            new("The cup", "Fill the cup", 3.5f, 3.3f, "arch", "cube", "cube"),
            new("Team photo", "Arm in arm", 4.6f, 3.3f, "bowl", "bowl", "cube"),
        ]),

        ("factory",
        [
            new("Seesaw", "The small one sits far out", 4.3f, 2.52f, "bar", "cube") { Inside = [Seesaw(0, 1, 3.9f)] },
            new("Trapdoors", "They open under a load", 4.6f, 2.12f, "bar", "cube") { Inside = [Flap(-2.1f, 2.6f, 2, 3), Flap(2.1f, 2.6f, -2, 3)] },
            new("Hopper", "First what fits through", 3, 3.7f, "block", "cube", "cube")
                { Inside = [Slope(-1.5f, 2.3f, -0.65f, 1.5f), Slope(1.5f, 2.3f, 0.65f, 1.5f), Peg(0, 0.25f, 0.25f)] },
            new("Domino", "Knock it over", 5, 1.7f, "bar", "cube") { Inside = [Domino(0.2f, 0.3f, 2.4f)] },
        ]),

        ("roofs",
        [
            new("Roof tiles", "They slide off the roof", 5.7f, 2.65f, "bar", "bar", "cube") { Inside = [Slope(0, 1.8f, -1, 0.8f), Slope(0, 1.8f, 1, 0.8f)] },
            new("Bottle", "A cork for the bottle", 3.5f, 4.2f, "arch", "tee", "cube"),
            new("Terraced houses", "The right one first", 5.7f, 2.3f, "step", "step", "cube"),
            new("Chimney pots", "Legs between the chimneys", 5.2f, 2.3f, "bowl", "cube", "cube") { Inside = [Post(-0.9f, 0.25f, 1), Post(0.9f, 0.25f, 1)] },
        ]),

        ("night garden",
        [
            new("Tea party", "One stands, one hangs", 5.8f, 2.3f, "tee", "tee", "cube"),
            new("Holding hands", "Two hooks hold hands", 3.5f, 3.2f, "hook", "hook"),
            new("Flower bed", "Fill the gaps", 4.6f, 3.3f, "hook/180", "bar", "block", "cube"),
            new("Garden steps", "Fill the steps", 3.5f, 3.25f, "step", "corner", "cube", "cube"),
        ]),

        ("space camp",
        [
            new("Back to back", "Two hooks, one roof", 5.7f, 3.2f, "hook", "hook/180", "block"),
            new("Lift-off", "A foot in the gap", 4.6f, 3.25f, "block", "hook", "hook"),
            new("Rockets", "One falls, all fall", 5.7f, 2.06f, "bar", "cube")
                { Inside = [Domino(-0.1f, 0.3f, 1.9f), Domino(1, 0.3f, 1.9f), Domino(2.1f, 0.3f, 1.9f)] },
            new("Full moon", "Everybody has a place", 4.6f, 4.2f, "arch", "hook", "bar", "cube"),
        ]),
    ];

    /// <summary>
    /// Levels 1 to 16, from the kitchen table to the candy fair, hence the start at 0. The path has
    /// to match what DorivUdudEnter.AssetsOf builds from (level - 1) / 16 + 1 in whole numbers:
    /// level 1 gives 0 + 1 and level 16 gives 15 / 16 + 1, both list 1. Begin then takes entry
    /// (level - 1) % 16 of the LevelList, so level 16 is entry 15, Full house. The entries must
    /// therefore stand in the order of Journey.
    /// </summary>
    [Scene("divivezeri/dorivudud/prefab/levelcomponents/levellist1.prefab")]
    public static void First(Place list) => List(list, 0);

    /// <summary>
    /// Levels 17 to 32, from the peaks to the stadium. Level 17 gives 16 / 16 + 1 = 2 and entry 0,
    /// which is Slide; level 32 gives 31 / 16 + 1 = 2 and entry 15, which is Team photo. The start
    /// is taken from LevelsInList because AssetsOf, Begin and CookOf divide by the same constant; a
    /// number written out here would fall out of step with them as soon as the constant changed,
    /// and players would get another level than the one they chose.
    /// </summary>
    [Scene("divivezeri/dorivudud/prefab/levelcomponents/levellist2.prefab")]
    public static void Second(Place list) => List(list, DorivUdudEnter.LevelsInList);

    /// <summary>
    /// Levels 33 to 48, from the factory to the space camp: level 33 is entry 0, Seesaw, and level
    /// 48 is entry 15, Full moon. This is the last scene, so level 49 would ask for a list 4 that
    /// has no method here; a thirteenth place needs one, and four more Fillings. The cook would not
    /// change by then, as CookOf clamps its index to the last name. A smaller LevelsInList needs
    /// more scenes as well: with 12, level 37 already gives 36 / 12 + 1 = 4.
    /// </summary>
    [Scene("divivezeri/dorivudud/prefab/levelcomponents/levellist3.prefab")]
    public static void Third(Place list) => List(list, 2 * DorivUdudEnter.LevelsInList);
}
