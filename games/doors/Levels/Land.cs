/*
 * Holds the look of three settings as fixed values, which the plans refer to and AddLand turns
 * into scenery. Far is a recipe rather than a model: AddLand hands it to Sculpt for the wall ahead
 * and again for the one behind, so it should do nothing but add shapes to its builder. Beside
 * needs at least one toy, because AddLand divides by its length to pick one.
 */
using Toys;
using static Toys.Palette;

namespace Content.DoorsGame;

/// <summary>Where a track lies, and what one runs past. Everything there is larger than life.</summary>
/// <param name="Ground">Light, air and the colour of the ground.</param>
/// <param name="Stripes">On the ground, lengthwise and across.</param>
/// <param name="Beside">Right beside the track.</param>
internal sealed record Land(string Ground, string Song, ToyColor Board, Color Stripes, Color Milk, (string Toy, float Size)[] Beside, Action<ToyBuilder> Far)
{
    public static readonly Land Kitchen = new("kitchen table", "toy march", 0xD9AC78, Color.Rgb(0xF5A9B4), Color.Rgb(0xFFF9F2),
        [("milk", 2.8f), ("honey", 2.6f), ("apple", 2.4f), ("bread", 2.8f), ("egg", 2.4f), ("cheese", 2.6f), ("pear", 2.6f), ("cupcake", 2.6f),
            ("orange", 2.4f), ("soda", 2.6f)], far =>
        {
            Wall(far, 0xFFE3BE);
            // Sixteen tiles 4.2 apart reach from -31.5 to 31.5, so the rows are centred; another
            // count needs another start.
            far.Box(3.9f, 1.9f, .2f, .1f).At(-31.5f, 1.4f).Plastic(0xFFF3E2).Row(16, x: 4.2f).Row(5, y: 2.2f);
            far.Box(17, 10, .5f, .5f).At(-12, 15).Wood(0xE8B583);
            // It is .6 deep against the .5 of the frame, so the pane shows in front of it, and the
            // bar with .8 in front of both.
            far.Box(15, 8.4f, .6f, .3f).At(-12, 15).Light(0xC4ECFF);
            far.Box(.5f, 9, .8f, .1f).At(-12, 15).Wood(0xE8B583);
            far.Box(17, .5f, 1.6f, .1f).At(12, 12.4f).Wood(0xE8B583);
            foreach (var (x, color) in new[] { (6f, 0xF49A8A), (9.4f, 0x8FCFE6), (12.8f, 0xFFD06E), (16.4f, 0xA6D99A) })
                far.Can(1.3f, 3.2f, .3f).At(x, 14.3f, -.3f).Plastic(color);
        });

    public static readonly Land Playroom = new("playroom", "wiggle", 0x8FC7F0, Color.Rgb(0xD9A066), Color.Rgb(0x62B8F0),
        [("drum", 2.6f), ("beach ball", 2.6f), ("train engine", 2.2f), ("bear", 2), ("spinning top", 2.6f), ("dice", 2.6f), ("rabbit", 2.2f),
            ("train wagon", 2.2f), ("crayon", 2.6f)], far =>
        {
            Wall(far, 0xB9DCF6);
            far.Box(1.9f, 30, .2f, 0).At(-32, 15).Cloth(0xCDE7FA).Row(17, x: 4);
            far.Box(70, 2, .6f, .1f).At(0, 1).Paint(White);
            foreach (var (x, y, size) in new[] { (-14f, 15f, 1.6f), (3, 17.5f, 1.2f), (17, 13.5f, 1.8f) })
                far.Ball(2.4f * size, 1.3f * size, .5f).At(x, y).Paint(White);
            far.Ball(2.8f, 2.8f, .4f).At(-2, 11).Light(0xFFE07A);
        });

    public static readonly Land Harbour = new("harbour", "pirates", 0xE4AF74, Color.Rgb(0x6FD3E6), Color.Rgb(0x58BFE2),
        [("buoy", 2.6f), ("barrel", 2.4f), ("anchor", 2.4f), ("seahorse", 2.4f), ("crab", 2.6f), ("lighthouse", 1.3f), ("fish", 2.4f), ("crate", 2.2f),
            ("shell gate", 1)], far =>
        {
            // Centred at height 0, so the upper halves rise as hills. Unlike the two rooms, this
            // land puts no Wall behind its shapes.
            foreach (var (x, width, height) in new[] { (-24f, 20f, 6f), (-2, 15, 4), (24, 20, 7) }) far.Ball(width, height, 3).At(x, 0).Cloth(0xA8D09C);
            foreach (var (x, y, size) in new[] { (-14f, 12f, 2.4f), (8, 15, 2), (24, 11, 2.6f) }) far.Add(Nature.Cloud).Scale(size).At(x, y, -2);
            far.Add(Buildings.Lighthouse).Scale(3.4f).At(13, 4.4f, -3);
        });

    /// <summary>
    /// Centred at .5 and .6 thick, so its front lies at .2, behind the shapes that are placed
    /// around 0.
    /// </summary>
    private static void Wall(ToyBuilder far, ToyColor color) => far.Box(90, 40, .6f, 0).At(0, 20, .5f).Cloth(color).Even();
}
