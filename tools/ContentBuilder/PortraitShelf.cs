using Toys;

namespace ContentBuilder;

/// <summary>A picture of every toy, from its best side.</summary>
internal static class PortraitShelf
{
    private const int Size = 160;

    /// <summary>Round enough for a picture of this size.</summary>
    private static readonly Detail Detail = new(2);

    public static readonly Shelf Portraits = new(
        "portraits",
        ["art/Toys", "art/Pictures", "tools/ContentBuilder/PortraitShelf.cs"],
        [typeof(Sprite), typeof(Texture)],
        () => ToyBox.All.Select(toy => new Item($"portraits/{toy.Name}", () =>
        {
            using var picture = Portrait.Draw(toy.Make(Detail).Still(), Size, new(toy.Picture.Turned, toy.Picture.Above));
            return new Sprite(PictureShelves.Convert(picture)) { Name = toy.Name };
        })));
}
