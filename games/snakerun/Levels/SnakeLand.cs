namespace Content.SnakeGame;

/// <summary>What lies round a road.</summary>
/// <param name="Dark">How much of the night is in its air, 0 to 1; the garden has its own.</param>
/// <param name="Things">Stand beside the road, in turn left and right. The garden has lanterns instead.</param>
internal sealed record SnakeLand(string Ground, string Song, float Dark, string[] Things)
{
    private const float First = -8, Gap = 2.3f, Lanterns = 24;

    /// <summary>Above, at the horizon, and of the stones of the road.</summary>
    public int Sky { get; init; } = 0x3C3A7E;

    public int Horizon { get; init; } = 0x8C7CC8;

    public (int Dark, int Pale) Stones { get; init; } = (0x9CC3C4, 0xB4D6D2);

    public void Build(Place level)
    {
        var ground = level.Ground(Ground).At(0, -0.02f, 55).Sized(1.4f);
        ground.Object.Transform.Find("scenery")!.Object.SetActive(false);
        ground.With<SceneLight>(light =>
        {
            // Yellow must not turn to mud in the dark: more sun than a night has by itself, and paler shadows.
            var air = light.Surroundings;
            air.ShadowDistance = 40;
            air.ShadowSoftness = 0.06f;
            air.ShadowStrength = 0.6f;
            air.Sun = new(1.08f, 1.03f, 1);
            air.Shade = Color.Rgb(0xBCC4EC);
            air.Bounce = Color.Rgb(0xC8A894);
            if (Dark == 0) return;
            air.SkyTop = Color.Lerp(air.SkyTop, Color.Rgb(Sky), Dark);
            air.SkyLow = Color.Lerp(air.SkyLow, Color.Rgb(Horizon), Dark);
            air.FogColor = Color.Lerp(air.FogColor, Color.Rgb(Horizon), Dark);
        });
        level.Song(Song);
    }

    public void Border(Place level, float end)
    {
        if (Things.Length == 0)
        {
            for (var z = First; z < end; z += Lanterns) level.Put("toys/night border").At(0, 0, z);
            return;
        }

        for (var (z, i) = (First, 0); z < end; z += Gap, i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            level.Put($"toys/{Things[i % Things.Length]}").At(side * (4 + i * 7 % 5 * 0.5f), 0, z).Turned(i * 67).Sized(1.1f + i % 3 * 0.25f);
        }
    }
}
