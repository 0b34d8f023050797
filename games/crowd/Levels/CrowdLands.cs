/*
 * Describes the lands as plain data, from which CrowdLevels builds the scenery. Soil takes Ground
 * and Depth, Pave takes Floor, Stones and Line, Light takes the sky, light and sun colours, and
 * AddLand takes the three lists of toys. Colours are written as red, green and blue in
 * hexadecimal, and toys and kerbs are names of art under "crowd/". Lists are walked in order and
 * begin again at their end, so a toy named twice comes twice as often.
 */
namespace Content.CrowdGame;

/// <summary>A land through which a crowd runs. Each track has one of its own.</summary>
/// <param name="Name">Stands over the goal.</param>
/// <param name="Ground">Two tones of one colour; of the sea, where the way is a pier.</param>
/// <param name="Floor">Two tones of what the way is made of.</param>
internal sealed record CrowdLand(
    string Name, (int Top, int Low) Sky, (int Shade, int Bounce) Light, (int Far, int Near) Ground, (int One, int Other) Floor, string Kerb, string Fort,
        string Song)
{
    /// <summary>Stones of the way: how many beside each other, and how long each is.</summary>
    public (int Across, float Length) Stones { get; init; } = (3, 4);

    /// <summary>Right beside the way, looking at those who come.</summary>
    public (string Toy, float Size)[] Near { get; init; } = [];

    /// <summary>A little farther away.</summary>
    public (string Toy, float Size)[] Middle { get; init; } = [];

    /// <summary>Seen for a long time: mountains, pyramids, towers.</summary>
    public (string Toy, float Size)[] Far { get; init; } = [];

    /// <summary>How far below the way the ground lies.</summary>
    public float Depth { get; init; } = 0.14f;

    /// <summary>
    /// Null keeps the sun that the surroundings already have; Light sets it only when there is a
    /// value.
    /// </summary>
    public Color? Sun { get; init; }

    /// <summary>A line in the middle of the way, as on streets.</summary>
    public int? Line { get; init; }
}

/// <summary>
/// Each land must fill Near, Middle and Far, though they default to empty: AddLand takes the number
/// modulo the length of the list, and a length of zero throws. Near toys are set in turn on the
/// side of -1 and of +1, so in a list of even length each entry keeps to one side, while in an odd
/// one it changes sides every round.
/// </summary>
internal static class CrowdLands
{
    /// <summary>
    /// A single slab fills the width and the whole 4 units that are paved at a time, so the two
    /// tones follow each other as broad stripes.
    /// </summary>
    public static readonly CrowdLand SaurValley = new("Saur Valley", (0x59BDF0, 0xFFF0C4), (0xA9A9E4, 0xC2A77C), (0x9ED45A, 0x74BE52), (0xE9BE86, 0xE1B277),
        "stone kerb", "wooden fort", "runner")
    {
        Stones = (1, 4), Near = [("saur cub", 1.3f), ("dry grass", 1.6f), ("big rock", 1.1f), ("bush", 1.8f), ("saur chick", 1.3f), ("dinosaur skull", 1.8f),
            ("mushroom", 1.3f), ("saur hunter", 1.3f)],
        Middle = [("palm", 2.6f), ("saur king", 2), ("boulder", 2.6f), ("palm", 3), ("saur hunter", 1.8f), ("bush", 2.8f)],
            Far = [("smoking peak", 2.6f), ("green hill", 3.6f), ("green hill", 2.6f)],
    };

    /// <summary>
    /// Three stones across and two rows in 4 units make a chequered way. The only far toy is the
    /// pyramid, told apart by its three sizes.
    /// </summary>
    public static readonly CrowdLand Nile = new("The Nile", (0x3FB9DC, 0xFFE9BC), (0xBBA0D4, 0xD99C80), (0xFAD68F, 0xF1C173), (0xF3B08E, 0xEAA180),
        "sandstone kerb", "sand fort", "desert")
    {
        Stones = (3, 2), Near = [("amphora", 1.3f), ("obelisk", 0.9f), ("palm", 1.8f), ("cat", 1.3f), ("dry grass", 1.4f), ("amphora", 1.2f),
            ("obelisk", 0.9f)],
        Middle = [("palm", 2.8f), ("obelisk", 1.6f), ("palm", 2.4f), ("sandstone", 2)], Far = [("pyramid", 3.2f), ("pyramid", 4.4f), ("pyramid", 2.4f)],
    };

    /// <summary>
    /// AddLand tries a far thing after every seventh near one. As this list has seven, that is
    /// always when the turn of the statue has come.
    /// </summary>
    public static readonly CrowdLand Rome = new("Old Rome", (0xFF9C86, 0xFFE9C4), (0xB9A4DC, 0xD8A08C), (0xB4D777, 0x93C564), (0xEFE0EA, 0xE0CFDE),
        "marble kerb", "marble fort", "hero")
    {
        Stones = (4, 2), Near = [("column", 1.1f), ("poplar", 1.9f), ("broken column", 1.2f), ("poplar", 2.1f), ("fountain", 1.1f), ("column", 1.1f),
            ("statue", 1.2f)],
        Middle = [("poplar", 3), ("temple", 1.3f), ("villa", 2.2f), ("poplar", 2.6f)], Far = [("green hill", 3.4f), ("temple", 2.6f), ("soft peak", 12)],
    };

    /// <summary>
    /// Sizes scale each toy's own model and compare only within one toy: a soft peak of 14 need not
    /// be three times as big as a castle of 4.4.
    /// </summary>
    public static readonly CrowdLand Knights = new("Castle Spring", (0x4DB4F5, 0xD9F3FF), (0xA9A9E4, 0xB7A58C), (0xA6DC6E, 0x82CB5E), (0xDED6EA, 0xCFC5E0),
        "castle kerb", "stone fort", "toy march")
    {
        Stones = (4, 2), Near = [("blossom tree", 1.9f), ("flag", 1.4f), ("knight", 1.1f), ("blossom tree", 1.6f), ("tulip", 1.7f), ("sheep", 1.1f),
            ("flag", 1.4f)],
        Middle = [("blossom tree", 3), ("tower house", 2), ("windmill", 2), ("oak", 2.6f)], Far = [("castle", 4.4f), ("green hill", 3.6f), ("soft peak", 14)],
    };

    /// <summary>
    /// Ground is the sea here. Depth lowers it and the toys standing on it by 1.3, while the way
    /// stays at zero. Planks of 0.8 go five times into the 4 units of a stretch, so none is cut.
    /// </summary>
    public static readonly CrowdLand Pier = new("The Long Pier", (0x39AEEA, 0xCFF6FA), (0x9FB4E8, 0x8FC4C4), (0x35C4D4, 0x27AFC9), (0xD99A55, 0xCB8B49),
        "rope kerb", "wooden fort", "pirates")
    {
        Depth = 1.3f, Stones = (1, 0.8f), Near = [("buoy", 1.5f), ("wave", 1.5f), ("raft", 1.2f), ("wave", 1.7f), ("whale", 0.9f), ("buoy", 1.3f)],
        Middle = [("sailing ship", 2.6f), ("wave", 2.4f), ("whale", 1.8f), ("sailing ship", 2.2f)],
            Far = [("lighthouse", 3.2f), ("sailing ship", 4), ("smoking peak", 2)],
    };

    /// <summary>
    /// Stones of 3 do not fill a stretch of 4: each full one has a stone of 3 and then one of 1.
    /// With six near toys, snowman, penguin and snow heap keep to the side of -1, the pines and the
    /// lantern post to the other.
    /// </summary>
    public static readonly CrowdLand Winter = new("Deep Winter", (0x86B6EE, 0xF2F8FF), (0xA6B6EA, 0xB0AEDC), (0xF3F8FF, 0xDCE9FA), (0xC4E2F8, 0xB2D5F2),
        "snow kerb", "stone fort", "winter")
    {
        Stones = (3, 3), Near = [("snowman", 1.3f), ("pine", 2), ("penguin", 1.2f), ("pine", 2.5f), ("snow heap", 1.3f), ("lantern post", 1.8f)],
        Middle = [("pine", 3.6f), ("igloo", 1.8f), ("pine", 3), ("iceberg", 2)], Far = [("soft peak", 12), ("soft peak", 16), ("iceberg", 6)],
    };

    /// <summary>
    /// Slabs of length 1 over the full width: four narrow stripes in every stretch.
    /// </summary>
    public static readonly CrowdLand Canyon = new("Red Canyon", (0xF0795A, 0xFFD79A), (0xB98AC4, 0xD88A6C), (0xF09A5C, 0xE2834A), (0xFFE4B6, 0xF8D69F),
        "fence kerb", "wooden fort", "chase")
    {
        Stones = (1, 1), Near = [("cactus", 1.5f), ("ore cart", 1.2f), ("sandstone", 1.1f), ("cactus", 1.9f), ("barrel", 1.2f), ("horse", 1.1f),
            ("dry grass", 1.4f)],
        Middle = [("cactus", 2.6f), ("sandstone", 2.4f), ("small mesa", 0.8f), ("totem", 1.4f)],
            Far = [("mesa", 1.6f), ("wide mesa", 1.7f), ("small mesa", 1.8f)],
    };

    /// <summary>
    /// The windmill serves twice, at 2 in the middle distance and at 3.6 far away, so a change to
    /// its art shows in both.
    /// </summary>
    public static readonly CrowdLand Harvest = new("Harvest", (0x5BA8E6, 0xFFE4B4), (0xB0A0DC, 0xC89C78), (0xEBC455, 0xDDAE46), (0xCFA27C, 0xC4956E),
        "hedge kerb", "steel fort", "lazy afternoon")
    {
        Stones = (2, 2), Near = [("pumpkin", 1.4f), ("haystack", 1.2f), ("sunflower", 1.8f), ("cow", 1.1f), ("red oak", 1.4f), ("hay", 1.6f),
            ("sunflower", 1.6f)],
        Middle = [("red oak", 2.6f), ("barn", 2.2f), ("haystack", 2), ("windmill", 2)],
            Far = [("golden hill", 3.6f), ("golden hill", 2.8f), ("windmill", 3.6f)],
    };

    /// <summary>
    /// Line gives a dash of 2 units in every 4. The order of Near matters: lamps and the oak fall
    /// on the side of -1, and taxi, bus and mailbox on that of +1, because the list has six
    /// entries.
    /// </summary>
    public static readonly CrowdLand City = new("City Lights", (0x3A2F86, 0xE98AA8), (0x8C7AD0, 0xB07AA0), (0x6E62A8, 0x5E5498), (0x8A80B8, 0x8077B0),
        "street kerb", "steel fort", "night market")
    {
        Stones = (1, 4), Line = 0xFFF0C4, Sun = new(0.98f, 0.88f, 0.94f),
            Near = [("street lamp", 1.5f), ("taxi", 1.5f), ("street lamp", 1.5f), ("bus", 1.3f), ("oak", 1.3f), ("mailbox", 1.3f)],
        Middle = [("townhouse", 2.6f), ("skyscraper", 2.4f), ("shop", 2), ("townhouse", 2.4f)],
            Far = [("skyscraper", 4.4f), ("skyscraper", 5.4f), ("factory", 3.6f)],
    };

    /// <summary>
    /// The lowest ground of these lands: toys start 2.4 below the way, so a small one may hardly
    /// rise above it. Sun may go above 1, as its red and blue do here.
    /// </summary>
    public static readonly CrowdLand Moon = new("Moon Camp", (0x1B1550, 0x7A58C8), (0x8A80E0, 0x7C64B0), (0xA594E2, 0x9080D2), (0xE9E4FB, 0xD9D0F4),
        "glow kerb", "moon fort", "night")
    {
        Depth = 2.4f, Stones = (2, 2), Sun = new(1.02f, 0.98f, 1.02f),
            Near = [("crater", 1), ("crystal cluster", 1.5f), ("astronaut", 1.2f), ("crater", 1.4f), ("saucer", 1.1f), ("crystal cluster", 1.8f)],
        Middle = [("space rocket", 2.4f), ("crater", 2.6f), ("saucer", 2), ("crystal cluster", 3)],
            Far = [("space rocket", 5), ("saucer", 6), ("soft peak", 12)],
    };
}
