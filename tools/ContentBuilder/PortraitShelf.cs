using Toys;

namespace ContentBuilder;

/// <summary>A picture of every toy, from its best side.</summary>
internal static class PortraitShelf
{
    private const int Size = 160;

    /// <summary>Round enough for a picture of this size.</summary>
    private static readonly Detail Detail = new(2);

    private static readonly Code Maker = new(typeof(PortraitShelf));

    public static readonly Shelf Portraits = new("portraits", [.. ToyBox.All.Select(toy => new Batch(() => Maker.With(toy.Recipe.Method), () =>
        [new($"portraits/{toy.Name}",
            () => new Sprite(Photographs.Take(toy.Make(Detail).Still(), Size, new(toy.Picture.Turned, toy.Picture.Above))) { Name = toy.Name })]))]);
}
