/*
 * Dresses a level: it picks one of three lands by the level's number, paves the road and sets rows
 * of scenery on both sides. One instance serves several levels, and the lolly models it sculpts
 * when constructed are shared by them. Lay does the work, with Pave for the flat layers, Far for
 * the big toys and Dusk for the evening light. Nothing is random: places and kinds come from the
 * row and the side, so a level looks the same each time.
 */
using static Toys.Palette;

namespace Content.CardsGame;

/// <summary>The road to the stage, and what stands beside it: a fair of sweets, the same in the evening, and a town.</summary>
internal sealed class CardLand(Place shelf)
{
    /// <summary>
    /// Edge is half the road's width with its golden border, and Step is the distance between two
    /// rows of scenery.
    /// </summary>
    private const float Edge = 4.1f, Step = 3.6f;

    private static readonly Color Road = Color.Rgb(0x6B4FB0), Check = Color.Rgb(0x7558BC), Gold = Color.Rgb(0xE0AC4C), Pale = Color.Rgb(0x8A6CD0);

    private static readonly string[] Sweets = ["cupcake", "ice cream", "doughnut"], Houses = ["townhouse", "tower house", "house", "skyscraper"];

    /// <summary>By level, four each: the ground, its colour, and that of a strip beside the road.</summary>
    private static readonly (string Ground, int Earth, int Strip)[] Lands =
        [("candy fair", 0xF9B0CB, 0xFFD0E0), ("night garden", 0x9A62B4, 0xB47CC8), ("roofs", 0xC98A7A, 0xE6B49C)];

    /// <summary>
    /// Sculpted once on the shelf. Lay gives each lolly by the road the mesh and materials of one
    /// of these five instead of sculpting it anew.
    /// </summary>
    private readonly MeshRenderer[] lollies =
        [.. new[] { Cherry, Orange, Good, Violet, Sky }.Select(color => shelf.Sculpt("Lolly", Toys.Food.Lolly, 1.2f, main: color).Object.Get<MeshRenderer>()!)];

    public void Lay(Place course, float end, int number)
    {
        // Whole division: levels 0 to 3 get the first land, 4 to 7 the second, 8 to 11 the third.
        // A number of 12 or more would run past the end of Lands.
        var (land, (name, earth, strip)) = (number / 4, Lands[number / 4]);
        var ground = course.Ground(name).At(0, -0.2f, 0);
        ground.Object.Transform.Find("scenery")?.Object.SetActive(false);
        if (land == 1) ground.With<SceneLight>(light => Dusk(light.Surroundings));
        Pave(end, Color.Rgb(earth), Color.Rgb(strip)).On(course.Group("Road"));
        for (var i = 0; i < end / Step; i++)
        {
            foreach (var side in new[] { -1, 1 })
            {
                var z = i * Step;
                // Shifts things by 0 to 1.2 so that the rows look uneven. In row 1 the left side
                // gets 7 % 5 * 0.3 = 0.6, and the right 9 % 5 * 0.3 = 1.2.
                var odd = (i * 7 + side + 1) % 5 * 0.3f;
                if (land > 0 && i % 2 == 0) course.Put("toys/lantern post").At(side * (Edge + 0.7f), 0, z).Turned(side * 90).Sized(1.3f);
                if (land == 2)
                {
                    // Stepping by 3 through four houses meets each of them before one repeats. In
                    // row 0 the left gets index 0 and the right 6 % 4 = 2, so the sides differ.
                    Far(course, Houses[(i + side + 1) * 3 % 4], side * (9.2f + odd), -1.4f, z, 2.3f + odd);
                    continue;
                }

                var look = lollies[(i * 2 + side + 1) % 5];
                var lolly = course.Group("Lolly").At(side * (5.6f + odd), 0, z + odd).Turned(180).Sized(2 + odd * 0.5f).Part<MeshRenderer>();
                lolly.Mesh = look.Mesh;
                lolly.Materials.AddRange(look.Materials);
                if (i % 2 == 1) Far(course, Sweets[(i / 2 + side + 1) % 3], side * (8 + odd), 0, z, 3);
                // A tent stands in every fourth row, from row 2 on, 3 nearer on the left and 3
                // farther on the right, so that two never face each other.
                if (i % 4 == 2) Far(course, "circus tent", side * 13, 0, z + side * 3, 2.7f);
            }
        }
    }

    /// <summary>No shadow of it lies on the road.</summary>
    private static void Far(Place course, string toy, float x, float y, float z, float size) =>
        course.Put($"crowd/{toy}").At(x, y, z).Turned(180).Sized(size).With<MeshRenderer>(shown => shown.CastsShadow = false);

    /// <summary>Dark enough for lanterns, and light enough for her blue dress.</summary>
    private static void Dusk(Surroundings air)
    {
        air.SkyTop = Color.Rgb(0x34358A);
        // The same colour as the fog below, so that far ground fades into the foot of the sky.
        // Change both together.
        air.SkyLow = Color.Rgb(0xB98AD2);
        air.FogColor = Color.Rgb(0xB98AD2);
        air.Sun = new(1.02f, 0.92f, 0.98f);
        air.Shade = Color.Rgb(0xA79CE6);
        air.Bounce = Color.Rgb(0xA386C0);
    }

    private static Paving Pave(float end, Color earth, Color strip)
    {
        // Each layer lies a little higher than the one it covers, because areas at equal height
        // would flicker. Gold shows only between 3.85 and 4.1, where the road leaves it bare.
        var paving = new Paving().Area(-90, -30, 90, end + 90, 0, earth).Area(-7, -12, 7, end, 0.015f, strip).Area(-Edge, -12, Edge, end, 0.03f, Gold)
            .Area(-3.85f, -12, 3.85f, end, 0.05f, Road);
        // Checks are 2 long with gaps of 2. Stopping before end - 2 keeps the last one from
        // sticking out past the road.
        for (var z = -12f; z < end - 2; z += 4) paving.Area(-3.85f, z, 3.85f, z + 2, 0.07f, Check);
        // Outer stars sit in the middle of a check, the first at -11 between -12 and -10. The
        // middle star is 2 farther on, at -9, in the plain band.
        for (var z = -11f; z < end - 2; z += 4)
            foreach (var x in new[] { -2.6f, 0, 2.6f }) AddStar(paving, x, z + (x == 0 ? 2 : 0));
        return paving;
    }

    private static void AddStar(Paving paving, float x, float z)
    {
        // Each point is a kite from the centre through an inner corner, the tip and the next inner
        // corner. Neighbours share corners: the right one of the first tip and the left one of the
        // second both lie at 36 degrees.
        for (var i = 0; i < 5; i++)
        {
            var tip = At(i * 72, 0.5f);
            var left = At(i * 72 - 36, 0.24f);
            var right = At(i * 72 + 36, 0.24f);
            paving.Fan(0.09f, Pale, (x, z), left, tip, right);
        }

        (float, float) At(float degrees, float far) => (x + far * MathF.Sin(degrees * MathF.PI / 180), z + far * MathF.Cos(degrees * MathF.PI / 180));
    }
}
