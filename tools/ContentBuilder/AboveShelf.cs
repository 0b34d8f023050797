using SkiaSharp;
using Toys;

namespace ContentBuilder;

/// <summary>
/// Toys photographed from straight above, their front up, for flat games in which they turn. All are in one texture; units are those of the toy.
/// </summary>
internal static class AboveShelf
{
    private const int Size = 256;
    private const int Columns = 4;

    /// <summary>Share of the picture that its contents fill.</summary>
    private const float Filled = 0.97f;

    /// <summary>A part after a slash is a picture of its own, and turns about its own pivot.</summary>
    private static readonly string[] Names =
    [
        "sports car", "taxi", "jeep", "pickup",
        "police car", "armoured van", "tank", "tank/turret",
        "steel wheel", "ice cream van", "fire engine", "roadster",
        "haystack", "crate", "pine", "boulder",
    ];

    public static readonly Shelf Above = new(
        "above",
        ["art/Toys", "art/Pictures", "tools/ContentBuilder/AboveShelf.cs"],
        [typeof(Engine.Sprite), typeof(Texture)],
        () =>
        {
            using var page = new SKBitmap(Size * Columns, Size * ((Names.Length + Columns - 1) / Columns), SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(page);
            var scales = new float[Names.Length];
            for (var i = 0; i < Names.Length; i++)
            {
                var still = Still(Names[i]);
                using var picture = Photograph(still, out scales[i]);
                canvas.DrawBitmap(picture, i % Columns * Size, i / Columns * Size, SKSamplingOptions.Default);
            }

            var texture = PictureShelves.Convert(page);
            Shelf.Shared[texture] = texture.Name = "above/page";
            return
            [
                new(texture.Name, () => texture),
                .. Names.Select((name, i) => new Item($"above/{name}", () =>
                    new Engine.Sprite(texture, new(i % Columns * Size, texture.Height - (i / Columns + 1) * Size, Size, Size), pixelsPerUnit: scales[i]) { Name = name })),
            ];
        });

    /// <summary>The toy's origin comes to lie in the middle of the picture.</summary>
    private static SKBitmap Photograph(ToyMesh still, out float dotsPerUnit)
    {
        var (low, high) = still.Bounds();
        var reach = new[] { -low.X, high.X, -low.Z, high.Z }.Max();
        dotsPerUnit = Size * Filled / (2 * reach);
        return Portrait.Draw(still, Size, new(180, 89.9f) { Frame = (new(-reach, low.Y, -reach), new(reach, high.Y, reach)) });
    }

    private static ToyMesh Still(string name)
    {
        var (toy, part) = name.Split('/') is [var whole, var only] ? (whole, only) : (name, null);
        // Parts that have pictures of their own are missing in that of the whole.
        var own = Names.Where(other => other.StartsWith(toy + "/", StringComparison.Ordinal)).Select(other => other[(toy.Length + 1)..]).ToArray();
        var (still, places) = (new ToyMesh(), new Dictionary<ToyPart, Matrix4x4>());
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
