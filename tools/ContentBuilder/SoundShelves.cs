/*
 * Makes two shelves out of one list of sounds: entries with a Compose go to the songs, the others
 * to the sounds. Those with the same description share a batch, keyed by that description, and are
 * recorded only when their items are made.
 */
using System.Reflection;
using Tones;

namespace ContentBuilder;

internal static class SoundShelves
{
    /// <summary>Seconds. What is short starts at once and takes little room anyway.</summary>
    private const float LongestUnpacked = 1.5f;

    private static readonly Code Maker = new(typeof(SoundShelves), typeof(SoundAttribute), typeof(SongAttribute));

    public static readonly Shelf[] All = [Make("sounds", sound => sound.Compose == null), Make("songs", sound => sound.Compose != null)];

    /// <summary>A description may give several sizes of a sound.</summary>
    private static Shelf Make(string name, Func<SoundEntry, bool> belongs) => new(name,
    [
        .. from sound in SoundBox.All.Where(belongs)
           group sound by sound.Description into sounds
           select new Batch(() => Maker.With(sounds.Key), () => sounds.Select(sound => new Item($"{name}/{sound.Name}", () => Make(sound)))),
    ]);

    private static Sound Make(SoundEntry sound)
    {
        var recording = sound.Record();
        // Songs, too, must carry a SoundAttribute or one derived from it; without one this throws.
        var made = new Sound { Name = sound.Name, Samples = recording.Samples, Rate = Recording.Rate, IsLoop = recording.IsLoop,
            IsMusic = sound.Compose != null, IsNote = sound.Description.GetCustomAttribute<SoundAttribute>()!.IsNote };
        // Exactly 1.5 seconds stays unpacked.
        if (made.Seconds > LongestUnpacked) made.Pack();
        return made;
    }
}
