using System.Runtime.InteropServices;
using System.Text;
using K4os.Compression.LZ4;
using Toys;

namespace ContentBuilder;

/// <summary>Pictures of toys. They take long, so each is kept for as long as its toy looks the same.</summary>
internal static class Photographs
{
    private static readonly Code Studio = new(typeof(Portrait));

    public static Texture Take(ToyMesh still, int size, Viewpoint view)
    {
        var look = Hash128.Of([
            .. MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(still.Vertices)), .. MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(still.Indices)),
            .. Encoding.UTF8.GetBytes($"{size} {view}"),
        ]);
        return new(size, size, LZ4Pickler.Unpickle(Workshop.Keep($"photograph-{look}-{Studio.Key}", () =>
        {
            using var picture = Portrait.Draw(still, size, view);
            return LZ4Pickler.Pickle(PictureShelves.Convert(picture).Pixels);
        })));
    }
}
