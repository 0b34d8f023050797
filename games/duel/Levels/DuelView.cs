/*
 * Describes the backdrops of the bouts and puts them up. Each view names a ground, which brings
 * the light, and a list of toys with place and size; Build sets them below the bout it is given.
 * The views are shared, and Build changes only what it has just put there.
 */
namespace Content.DuelGame;

/// <summary>What one sees behind a bout.</summary>
internal sealed record DuelView(string Mood, params (string Toy, float X, float Y, float Z, float Size)[] Things)
{
    /// <summary>
    /// Things stand from z = 11 to 46, behind the farthest opponent at 10.4. Heights fit together
    /// by hand: the island's sand block reaches -3.6 + 4 = 0.4, and its palm is rooted at 0.35.
    /// </summary>
    public static readonly DuelView
        Island = new("day", ("sand block", -7.2f, -3.6f, 29, 4), ("palm", -7.2f, 0.35f, 29, 1.8f), ("lighthouse", 8, -0.3f, 34, 1.7f),
            ("rock", 6, -0.3f, 26, 1.8f),
            ("cloud", -5, 10, 40, 1.6f), ("cloud", 6, 12, 44, 2), ("buoy", -3.1f, -0.2f, 11, 0.8f)),
        Harbour = new("dawn", ("sailing ship", -7.5f, -0.3f, 34, 2), ("rock", 7, -0.3f, 30, 2.6f), ("lighthouse", 7.4f, 0.9f, 31, 1.2f),
            ("small cloud", -4, 12, 44, 2),
            ("cloud", 7, 10, 46, 1.8f), ("buoy", 3.3f, -0.2f, 12, 0.8f)),
        Volcano = new("dusk", ("volcano", -7, -0.8f, 40, 2.6f), ("rock", 6.4f, -0.3f, 27, 1.8f), ("palm", 6.8f, 0.7f, 27, 1.4f), ("airship", 6, 9, 44, 1.3f),
            ("small cloud", -2, 13, 46, 2)),
        Ice = new("snow", ("iceberg", -7.5f, -0.5f, 31, 2.4f), ("iceberg", 7.5f, -0.5f, 36, 3), ("ice slab", 5.2f, -0.4f, 24, 1.8f),
            ("penguin", 5.2f, 0.5f, 24, 1.1f),
            ("cloud", -4, 12, 44, 2)),
        Night = new("night", ("lighthouse", -7, -0.3f, 33, 1.8f), ("moon", 6, 12, 46, 2.2f), ("rock", 7, -0.3f, 28, 2), ("small cloud", -3, 13, 46, 1.8f),
            ("buoy", -3.1f, -0.2f, 11, 0.8f));

    /// <summary>With its light.</summary>
    public void Build(Place bout)
    {
        var land = bout.Put($"grounds/{Mood}");
        // The ground's own scenery, if it has one, makes way for Things.
        if (land.Object.Transform.Find("scenery") is { } around) around.Object.DestroyNow();
        land.At(0, -0.5f, 0);
        // Late in the day one still sees who is who.
        if (Mood is "dusk" or "night")
            land.With<SceneLight>(light => (light.Surroundings.Shade, light.Surroundings.Sun) =
                (Color.Lerp(light.Surroundings.Shade, Color.White, 0.34f), Color.Lerp(light.Surroundings.Sun, new(1.1f, 1.05f, 1), 0.7f)));
        foreach (var (toy, x, y, z, size) in Things) bout.Put($"toys/{toy}").At(x, y, z).Turned(180).Sized(size);
    }
}
