using Quib;

namespace Content.BigfishGame;

/// <summary>Where a level plays.</summary>
/// <param name="Haze">What is far away has this colour.</param>
/// <param name="Plants">What stands on the ground, with its size.</param>
internal sealed record BigFishSea(string Place, string Song, int Haze, params (string Toy, float Size)[] Plants);

internal static class BigFishSeas
{
    /// <summary>From the back to the front: how high each layer begins, how large it is, and what share of the camera's way it goes.</summary>
    private static readonly (string Layer, float Top, Vector2 Size, Vector2 Share)[] Layers =
    [
        ("sky", 18, new(1.7f, 2.9f), Vector2.One), ("clouds", 15.4f, new(1.6f), new(0.55f, 0)), ("far-hills", -0.6f, new(2.1f), new(0.7f, 0.5f)),
        ("hills", -4.5f, new(1.6f), new(0.4f, 0.2f)), ("ground", -8.3f, new(1.6f), Vector2.Zero),
    ];

    /// <summary>Its water, light, song and plants.</summary>
    public static void Add(Place level, BigFishSea sea, float from, float to, float floor)
    {
        var water = level.Group("Water");
        foreach (var (i, (layer, top, size, share)) in Layers.Index())
        {
            var strip = water.Flat($"skin/{sea.Place}/{layer}", i - 100);
            var picture = strip.Object.Get<SpriteRenderer>()!;
            var measure = picture.Sprite!.Size;
            picture.Style = SpriteStyle.Tiled;
            picture.Size = new(3 * measure.X, measure.Y);
            strip.At(from, top - measure.Y * size.Y / 2, 0).Object.Transform.LocalScale = new(size, 1);
            strip.With<ScrollBackground>(scroll => (scroll.parallaxEffectMult, scroll.effectY) = (share, false));
        }

        level.Group("Light").Light(sea.Place);
        level.Song(sea.Song);
        var garden = level.Group("Garden");
        for (var (x, i) = (from - 9, 0); x < to; x += 3.4f, i++)
        {
            var (toy, size) = sea.Plants[i % sea.Plants.Length];
            var plant = garden.Put($"toys/{toy}").Sized(size).At(x + i * 7 % 5 * 0.4f, floor + i * 3 % 4 * 0.2f, 5 + i % 3).Turned(180 + i * 37 % 60 - 30);
            if (toy is "kelp" or "sea grass") plant.Plays("waft");
        }
    }
}
