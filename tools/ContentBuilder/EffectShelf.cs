/*
 * Runs each effect recipe when its item's function is called, then enters the recipe pictures in
 * Shelf.Shared under their paths before it hands the effect on.
 */
using Content.Effects;

namespace ContentBuilder;

internal static class EffectShelf
{
    private static readonly Code Maker = new(typeof(EffectShelf), typeof(Effects));

    public static readonly Shelf Effects = new("effects", new Batch(
        () => Maker.Key,
        () => Recipe.All.Select(effect => new Item($"effects/{effect.Key}", () =>
        {
            var made = effect.Value();
            foreach (var (path, stand) in Recipe.Pictures) Shelf.Shared[stand] = path;
            return made;
        }))));
}
