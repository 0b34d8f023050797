using Toys;

namespace ContentBuilder;

/// <summary>
/// Toys photographed from straight above, their front up, for flat games in which they turn. All are in one texture; units are those of the toy.
/// </summary>
internal static class AboveShelf
{
    private const int Size = 256;
    private const int Columns = 1;

    /// <summary>Share of the picture that its contents fill.</summary>
    private const float Filled = 0.97f;

    /// <summary>A part after a slash is a picture of its own, and turns about its own pivot.</summary>
    private static readonly string[] Names = ["taxi"];

    private static readonly Code Maker = new([typeof(AboveShelf), .. Names.Select(name => ToyBox.Find(name.Split('/')[0]).Recipe.Method)]);

    public static readonly Shelf Above = new("above", new Batch(
        () => Maker.Key,
        () =>
        {
            var page = new Texture(Size * Columns, Size * ((Names.Length + Columns - 1) / Columns)) { Name = "above/page" };
            var scales = Names.Index().AsParallel().AsOrdered().Select(name => Photograph(name.Item, page, PlaceOf(name.Index))).ToArray();
            Shelf.Shared[page] = page.Name;
            return
            [
                new(page.Name, () => page),
                .. Names.Select((name, i) => new Item($"above/{name}", () =>
                    new Sprite(page, new(PlaceOf(i).X, PlaceOf(i).Y, Size, Size), pixelsPerUnit: scales[i]) { Name = name })),
            ];
        }));

    private static (int X, int Y) PlaceOf(int index) => (index % Columns * Size, ((Names.Length - 1) / Columns - index / Columns) * Size);

    /// <summary>The toy's origin comes to lie in the middle of the picture.</summary>
    /// <returns>Dots for each of its units.</returns>
    private static float Photograph(string name, Texture page, (int X, int Y) place)
    {
        var still = Still(name);
        var (low, high) = still.Bounds();
        var reach = new[] { -low.X, high.X, -low.Z, high.Z }.Max();
        var picture = Photographs.Take(still, Size, new(180, 89.9f) { Frame = (new(-reach, low.Y, -reach), new(reach, high.Y, reach)) });
        for (var y = 0; y < Size; y++)
            picture.Pixels.AsSpan(y * Size * 4, Size * 4).CopyTo(page.Pixels.AsSpan(((place.Y + y) * page.Width + place.X) * 4));
        return Size * Filled / (2 * reach);
    }

    private static ToyMesh Still(string name)
    {
        var (toy, part) = name.Split('/') is [var whole, var only] ? (whole, only) : (name, null);
        // Parts that have pictures of their own are missing in that of the whole.
        var own = Names.Where(other => other.StartsWith(toy + "/", StringComparison.Ordinal)).Select(other => other[(toy.Length + 1)..]).ToArray();
        var still = new ToyMesh();
        var places = new Dictionary<ToyPart, Matrix4x4>();
        foreach (var piece in ToyBox.Find(toy).Make().Parts)
        {
            if (piece.Name == part) places[piece] = Matrix4x4.Identity;
            else if (piece.Parent is { } parent && places.TryGetValue(parent, out var above)) places[piece] = piece.Rest.Matrix * above;
            else if (part == null && piece.Parent == null) places[piece] = piece.Rest.Matrix;
            if (part == null && own.Contains(piece.Name)) places.Remove(piece);
            if (places.TryGetValue(piece, out var place)) still.Append(piece.Mesh, place);
        }

        return still;
    }
}
