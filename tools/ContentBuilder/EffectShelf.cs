using Content.Effects;

namespace ContentBuilder;

internal static class EffectShelf
{
    public static readonly Shelf Effects = new(
        "effects",
        ["content/Effects", "tools/ContentBuilder/EffectShelf.cs"],
        [typeof(Emitter), typeof(ParticleColor), typeof(Gradient), typeof(Curve)],
        () => Recipe.All.Select(effect => new Item($"effects/{effect.Key}", () =>
        {
            var made = effect.Value();
            foreach (var (path, stand) in Recipe.Pictures) Shelf.Shared[stand] = path;
            return made;
        })));
}
