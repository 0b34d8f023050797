using System.Runtime.InteropServices;
using Toys;

namespace ContentBuilder;

/// <summary>A picture of every toy, from its best side. They take long, so each is kept for as long as its toy looks the same.</summary>
internal static class PortraitShelf
{
    private const int Size = 160;

    /// <summary>Round enough for a picture of this size.</summary>
    private static readonly Detail Detail = new(2);

    private static readonly string[] Studio = ["art/Pictures", "tools/ContentBuilder/PortraitShelf.cs"];

    private static readonly Type[] Holds = [typeof(Sprite), typeof(Texture)];

    public static readonly Shelf Portraits = new("portraits", ["art/Toys", .. Studio], Holds, () =>
    {
        var studio = Workshop.KeyOf(Studio, Holds);
        return ToyBox.All.Select(toy => new Item($"portraits/{toy.Name}", () => Find(toy, studio)));
    });

    private static Sprite Find(ToyEntry toy, Hash128 studio)
    {
        var still = toy.Make(Detail).Still();
        var look = Hash128.Of([
            .. MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(still.Vertices)), .. MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(still.Indices)),
            .. BitConverter.GetBytes(toy.Picture.Turned), .. BitConverter.GetBytes(toy.Picture.Above),
        ]);
        var kept = Workshop.Keep($"portrait-{look}-{studio}", () =>
        {
            using var picture = Portrait.Draw(still, Size, new(toy.Picture.Turned, toy.Picture.Above));
            return Bundle.Write([(toy.Name, StoredForm.Write(new Sprite(PictureShelves.Convert(picture)) { Name = toy.Name }))]);
        });
        return Bundle.FromBytes(new(), kept)!.First<Sprite>()!;
    }
}
