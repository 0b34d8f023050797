using Tones;

namespace ContentBuilder;

internal static class SoundShelves
{
    public static readonly Shelf[] All = [Make("sounds", sound => sound.Compose == null), Make("songs", sound => sound.Compose != null)];

    private static Shelf Make(string name, Func<SoundEntry, bool> belongs) =>
        new(name, ["art/Tones", "tools/ContentBuilder/SoundShelves.cs"], [typeof(Sound)], () => SoundBox.All.Where(belongs).Select(sound => new Item($"{name}/{sound.Name}", () =>
        {
            var recording = sound.Record();
            return new Sound { Name = sound.Name, Samples = recording.Samples, Rate = Recording.Rate, IsLoop = recording.IsLoop };
        })));
}
