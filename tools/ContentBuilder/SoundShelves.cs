using Content;
using Tones;

namespace ContentBuilder;

internal static class SoundShelves
{
    /// <summary>Seconds. What is short starts at once and takes little room anyway.</summary>
    private const float LongestUnpacked = 1.5f;

    public static readonly Shelf[] All = [Make("sounds", sound => sound.Compose == null), Make("songs", sound => sound.Compose != null)];

    /// <summary>Those that the client asks for by number.</summary>
    /// <param name="folder">Where the art already lies.</param>
    public static IEnumerable<Shelf> Numbered(string folder)
    {
        var art = new Lazy<AssetStore>(() => new(folder));
        return Recordings.All.Select(recording => new Shelf(recording.Bundle, ["art/Tones", "content/Recordings.cs"], [typeof(Sound)],
            () => [new(recording.Bundle, () => art.Value.Get<Sound>(recording.Art))]) { Art = () => art.Value });
    }

    private static Shelf Make(string name, Func<SoundEntry, bool> belongs) =>
        new(name, ["art/Tones", "tools/ContentBuilder/SoundShelves.cs"], [typeof(Sound)], () => SoundBox.All.Where(belongs).Select(sound => new Item($"{name}/{sound.Name}", () =>
        {
            var recording = sound.Record();
            var made = new Sound { Name = sound.Name, Samples = recording.Samples, Rate = Recording.Rate, IsLoop = recording.IsLoop };
            if (made.Seconds > LongestUnpacked) made.Pack();
            return made;
        })));
}
