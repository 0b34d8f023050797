/*
 * Dresses a level as one of three places: Pier, Roof or Hall. Each sets the colours of the light,
 * puts down its scenery, fills rows with spectators through Fan, and ends with Below, which adds
 * the Overboard component and a wide box to land on. BoxerLevels passes these methods as delegates
 * and lays the floor itself, so Half is the measure both must share. Heights count from the top of
 * that floor, at 0.
 */
using RazoRadidEnter;

namespace Content.BoxerGame;

/// <summary>Where they fight: a pier in the sun, a roof in the evening, and the great hall at night.</summary>
internal static class BoxerPlaces
{
    /// <summary>Of the floor, from its middle to its edge.</summary>
    public const float Half = 4.5f;

    /// <summary>
    /// Fan wraps its number round these 16 names, so 20 gives the grandfather. The place in the
    /// list decides who sits where, and who is near enough to need a model under toys/.
    /// </summary>
    private static readonly string[] People =
    [
        "captain", "girl", "chef", "clown", "grandfather", "sailor", "schoolgirl", "viking", "wizard", "boy", "farmer", "grandmother", "astronaut", "postman",
        "tourist", "knight",
    ];

    public static void Pier(Place level)
    {
        const float water = -1.1f;
        Light(level, 0xFFF9EC, 0xA9B4EC, 0x9BE2F2);
        level.Put("toys/boxing pier");
        level.Put("toys/boxing sea").At(0, water, 0);
        level.Put("toys/boxing jetty").At(0, -0.6f, 7.4f);
        var fans = level.Group("Fans");
        // Three rows of seven, each 0.55 higher and 1.25 farther back, the second shifted by 0.3
        // so that heads don't line up. For i = 8: row 1, column 1, x = -2 * 1.3 + 0.3 = -2.3, z =
        // 8.55.
        for (var i = 0; i < 21; i++) Fan(fans, i, (i % 7 - 3) * 1.3f + i / 7 % 2 * 0.3f, -0.1f + i / 7 * 0.55f, 7.3f + i / 7 * 1.25f, i < 7);
        foreach (var (who, x, z, turn) in new[] { ("penguin", -2.5f, -7.9f, 20f), ("bear", 2.7f, -7.5f, -25), ("frog", -7.2f, -2.4f, 70),
            ("penguin", 7, 0.6f, -90), ("pig", -7, 3.4f, 110) })
        {
            // Sunk 0.4 under the water; the ring, 0.55 * 0.75 = 0.41 higher, then floats just at
            // the surface.
            var swimmer = fans.Group(who).At(x, water - 0.4f, z).Turned(turn).Sized(0.75f);
            swimmer.Put($"fine/{who}");
            swimmer.Put("toys/swim ring").At(0, 0.55f, 0).Sized(1.1f);
        }

        var help = level.Group("Swim ring").Hidden();
        help.Put("toys/swim ring").At(0, 0.66f, 0);
        // The bottom lies 0.5 under the surface, while Height is the surface itself.
        Below(level, water - 0.5f, overboard =>
        {
            overboard.Height = water;
            overboard.Depth = 0.55f;
            overboard.Help = help.Object;
        });
    }

    public static void Roof(Place level)
    {
        Light(level, 0xFFE3C0, 0xA794EA, 0xFFB79A);
        level.Put("toys/boxing roof");
        level.Put("toys/boxing town");
        var fans = level.Group("Fans");
        // Two rows at one height. Adding 5 starts the crowd with the sailor, so the front row
        // differs from the pier's.
        for (var i = 0; i < 14; i++) Fan(fans, i + 5, (i % 7 - 3) * 1.35f + i / 7 * 0.5f, -0.85f, 8.2f + i / 7 * 1.4f, i < 7);
        var help = level.Group("Balloons").Hidden();
        help.Put("toys/balloon bunch").At(0.35f, 1.7f, 0);
        // Here the bottom is 10 below Height, unlike the hall, where both are the same.
        Below(level, -15, overboard =>
        {
            overboard.Height = -5;
            overboard.Help = help.Object;
            overboard.Rise = 3;
            overboard.Effect = "dust";
            overboard.Sound = "fall";
        });
    }

    public static void Hall(Place level)
    {
        const float floor = -1.7f;
        Light(level, 0xFFF6E0, 0xA596E6, 0x3A2A63);
        level.Put("toys/boxing stage");
        level.Put("toys/boxing hall");
        var fans = level.Group("Fans");
        // Three rows of nine, laid out as on the pier, with only the front row near.
        for (var i = 0; i < 27; i++) Fan(fans, i + 3, (i % 9 - 4) * 1.3f + i / 9 % 2 * 0.3f, -1 + i / 9 * 0.7f, 8.8f + i / 9 * 1.5f, i < 9);
        // Some stand before it, with their backs to us.
        foreach (var (who, x) in new[] { (2, -3.4f), (7, -2.2f), (3, 2.3f), (10, 3.5f) }) Fan(fans, who, x, floor, -7.1f, true).Turned(-x * 4);
        Below(level, floor, overboard =>
        {
            overboard.Height = floor;
            overboard.Help = level.Group("Seat").Hidden().Object;
            overboard.Effect = "dust";
            overboard.Sound = "land";
        });
    }

    /// <summary>Toys keep the light of the day, whatever the hour: only its colours change.</summary>
    private static void Light(Place level, int sun, int shade, int sky) => level.Put("grounds/day").At(0, -60, 0).With<SceneLight>(light =>
    {
        var around = light.Surroundings;
        around.FogStart = 62;
        around.FogEnd = 130;
        // Above 1 on purpose of strength: a full channel of 0xFF becomes 1.13.
        around.Sun = Color.Rgb(sun) * 1.13f;
        around.Shade = Color.Rgb(shade);
        around.Sky = null;
        // Top, low and fog share one colour, so far things fade into the sky without a visible
        // edge.
        around.SkyTop = Color.Rgb(sky);
        around.SkyLow = Color.Rgb(sky);
        around.FogColor = Color.Rgb(sky);
    });

    /// <summary>What one falls into, and lands on.</summary>
    private static void Below(Place level, float bottom, Action<Overboard> set)
    {
        // Half is set first and the place's own settings after it, so a place could still override
        // it.
        level.Group("Overboard").With<Overboard>(overboard => overboard.Half = Half).With(set);
        // One unit thick, so its top is exactly at bottom; 60 wide, it reaches far beyond the
        // floor.
        level.Group("Bottom").Box(new(60, 1, 60), new(0, bottom - 0.5f, 0));
    }

    /// <param name="isNear">One sees him well: he is finer, and claps.</param>
    private static Place Fan(Place fans, int who, float x, float y, float z, bool isNear)
    {
        var name = People[who % People.Length];
        // Turned 180 to face the arena from behind it. Those before the stage in Hall are turned
        // anew by the caller, which is why the Place is returned.
        var fan = fans.Put($"{(isNear ? "toys" : "crowd")}/{name}").At(x, y, z).Turned(180).Sized(0.8f);
        return isNear ? fan.With<ClipPlayer>(player => (player.Clip, player.Clips) =
            (fan.MotionOf("idle"), [fan.MotionOf("idle"), fan.MotionOf("cheer")])) : fan;
    }
}
