using Content;
using Tones;

namespace ContentBuilder;

internal static class SoundShelves
{
    /// <summary>Seconds. What is short starts at once and takes little room anyway.</summary>
    private const float LongestUnpacked = 1.5f;

    /// <summary>A new sound leaves the songs as they are, and a new song the sounds.</summary>
    public static readonly Shelf[] All = [Make("sounds", "art/Tones/Effects", sound => sound.Compose == null), Make("songs", "art/Tones/Songs", sound => sound.Compose != null)];

    /// <summary>Those that the client asks for by number.</summary>
    /// <param name="folder">Where the art already lies.</param>
    public static IEnumerable<Shelf> Numbered(string folder)
    {
        var art = new Lazy<AssetStore>(() => new(folder));
        return Recordings.All.Select(recording => new Shelf(recording.Bundle, ["art/Tones", "content/Recordings.cs"], [typeof(Sound)],
            () => [new(recording.Bundle, () => art.Value.Get<Sound>(recording.Art))]) { Art = () => art.Value });
    }

    private static Shelf Make(string name, string folder, Func<SoundEntry, bool> belongs) =>
        new(name, [folder, "art/Tones/Instruments", "art/Tones/Music", "art/Tones/Synthesis", .. Directory.GetFiles("art/Tones", "*.cs"), "tools/ContentBuilder/SoundShelves.cs"], [typeof(Sound)], () => SoundBox.All.Where(belongs).Select(sound => new Item($"{name}/{sound.Name}", () =>
        {
            var recording = sound.Record();
            var made = new Sound { Name = sound.Name, Samples = recording.Samples, Rate = Recording.Rate, IsLoop = recording.IsLoop, IsMusic = sound.Compose != null };
            if (made.Seconds > LongestUnpacked) made.Pack();
            return made;
        })));
}
