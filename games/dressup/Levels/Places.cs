namespace Content.DressupGame;

/// <summary>Where the ball is: ground, light and what stands round the gate, and three sights for the way there.</summary>
internal static class Places
{
    /// <summary>From the end of the carpet to the middle of the yard before the gate.</summary>
    private const float Yard = 11.3f, Spread = 3;

    private static readonly (string Name, string Ground, (string Toy, float Size)[] Sights)[] Known =
    [
        ("Castle", "castle yard", [("haystack", 1), ("barrel", 1.2f), ("oak", 1.1f), ("flag", 1.4f), ("well", 1), ("tulip", 1.6f)]),
        ("Fair", "candy fair", [("lolly", 2.2f), ("cupcake", 2), ("circus tent", 1), ("ice cream", 1.8f), ("balloon bunch", 1.2f), ("carousel", 1)]),
        ("Garden", "night garden",
            [("lantern post", 1.2f), ("tulip", 1.8f), ("bush", 2.4f), ("lantern post", 1.2f), ("mushroom house", 1), ("blossom tree", 1)]),
        ("Evening", "castle yard", [("torch", 1.6f), ("flag", 1.4f), ("oak", 1.1f), ("torch", 1.6f), ("barrel", 1.2f), ("tulip", 1.6f)]),
    ];

    public static IEnumerable<Parcel> All() => Known.SelectMany(place => (Parcel[])
    [
        Pieces.Piece(place.Name, root => Ground(root, place.Ground, place.Name == "Evening")),
        .. Enumerable.Range(0, 3).Select(i => Pieces.Piece($"{place.Name}_{i + 1}", root =>
        {
            foreach (var (side, (toy, size)) in new[] { (-1, place.Sights[2 * i]), (1, place.Sights[2 * i + 1]) })
                root.Put($"toys/{toy}").At(side * (4.6f + i * 0.5f), 0, i * side * 0.8f).Turned(180 - side * 20).Sized(size);
        })),
        Pieces.Piece($"{place.Name}_Left", root => Corner(root, place.Sights, -1)), Pieces.Piece($"{place.Name}_Right", root => Corner(root, place.Sights, 1)),
    ]);

    /// <summary>Stands on the outer side of a bend, so that one always looks at something.</summary>
    private static void Corner(Place root, (string Toy, float Size)[] sights, int side)
    {
        for (var i = 0; i < 14; i++)
        {
            var (isFar, (toy, size)) = (i % 2 == 1, sights[i * 5 % sights.Length]);
            var (sin, cos) = MathF.SinCos((-14 + i * 9) * MathF.PI / 180);
            var radius = Track.Bend + (isFar ? 13 : 5.6f);
            root.Put($"toys/{toy}").At(side * (Track.Bend - radius * cos), 0, radius * sin).Turned(side * (i * 9 - 14) + 180 + side * 40)
                .Sized(isFar ? size * 1.9f : size);
        }
    }

    private static void Ground(Place root, string ground, bool isEvening)
    {
        var land = root.Put($"grounds/{ground}").At(0, -0.02f, Yard);
        var scenery = land.Object.Transform.Find("scenery")!;
        // The land reaches as far as the carpet; what stands on it stays at the gate.
        land.Sized(Spread);
        scenery.LocalScale = new(1 / Spread);
        land.With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.FogStart = 35;
            air.FogEnd = 110;
            if (!isEvening) return;
            air.SkyTop = Color.Rgb(0x6A5AC8);
            air.SkyLow = Color.Rgb(0xFFB48C);
            air.FogColor = Color.Rgb(0xFFB48C);
            air.Sun = new(1.12f, 0.92f, 0.76f);
            air.Shade = Color.Rgb(0xA79CE6);
            air.Bounce = Color.Rgb(0xB8A0B4);
        });
    }
}
