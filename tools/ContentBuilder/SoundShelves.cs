using Content;
using Tones;

namespace ContentBuilder;

internal static class SoundShelves
{
    public static readonly Shelf[] All = [Make("sounds", sound => sound.Compose == null), Make("songs", sound => sound.Compose != null)];

    /// <summary>Those that the client asks for by number.</summary>
    /// <param name="folder">Where the art already lies.</param>
    public static IEnumerable<Shelf> Numbered(string folder)
    {
        var art = new Lazy<AssetStore>(() => new(folder));
        return Recordings.All.Select(recording => new Shelf(recording.Bundle, ["art/Tones", "content/Recordings.cs"], [typeof(Sound)],
            () => [new(recording.Bundle, () => art.Value.Get<Sound>(recording.Art))]) { PathOf = _ => null });
    }

    private static Shelf Make(string name, Func<SoundEntry, bool> belongs) =>
        new(name, ["art/Tones", "tools/ContentBuilder/SoundShelves.cs"], [typeof(Sound)], () => SoundBox.All.Where(belongs).Select(sound => new Item($"{name}/{sound.Name}", () =>
        {
            var recording = sound.Record();
            return new Sound { Name = sound.Name, Samples = recording.Samples, Rate = Recording.Rate, IsLoop = recording.IsLoop };
        })));
}
