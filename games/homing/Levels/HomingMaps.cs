namespace Content.HomingGame;

/// <summary>
/// Eleven evenings. A sign is a step of the hill; H is the door. s sheep, l lamb, w wolf, v wolf in wool, T oak that holds the rope, ~ pond, # hedge:
/// no line goes over these two, but hedges fall when the rope lies. With a * the rope has burrs.
/// </summary>
internal static class HomingMaps
{
    public static readonly (string Name, string Hint, string[] Rows)[] All =
    [
        ("Evening", "Draw round the sheep", ["......H......", "", "", "", "....s...s....", "", "......l......", "", "", "", "...w........."]),
        ("The stray", "One of them stands apart", ["......H......", "", "", "..s..........", "", "...s.......w.", "", "", "", ".........l..."]),
        ("The guest", "Go round him, not over him", ["......H......", "", "", "...s.....s...", "", "......w......", "", "...s.....l..."]),
        ("In the doorway", "Lead both ends past one side of him", ["......H......", "", "", "......w......", "", "", "....s...s....", "", "......l......"]),
        ("The pond", "No line on water",
            ["......H......", "", "", ".....~~~.....", "..s..~~~..s..", ".....~~~.....", "", "......w......", "", "..l.........."]),
        ("The old oak", "What stands inside holds the rope",
            ["......H......", "", "", "..s.......s..", "", "......T......", "", "..s.......l..", "", "......w......"]),
        ("Four or three", "One of them has teeth", ["......H......", "", "", "...s.....s...", "", "", "", "...v.....s..."]),
        ("Zigzag", "Two wolves, one line", ["......H......", "", "..s..........", "", "......w...s..", "", "..s..........", "", "......w...l.."]),
        ("Gates", "Hedges fall when the rope lies",
            ["......H......", "####.....####", "", "", "..s...w...s..", "", "", "####.....####", "", "", "..w.......l.."]),
        ("Burrs", "It takes along whom it touches",
            ["......H.....*", "", "~~~......s...", "~~~s.........", "~~~..........", "", "......l......", "..........v..", "...w........."]),
        // A hint would lie over the last wolf.
        ("The whole flock", "",
            ["......H......", "", "..s.......s..", "", "......w......", "", "..v.......T..", "", "......l......", "", "..s.......s..", "", "......w......"]),
    ];
}
