using Content;

namespace ContentBuilder;

/// <summary>Sounds and songs that the client asks for by number, each in a bundle of its own.</summary>
internal static class RecordingShelves
{
    private static readonly Code Maker = new(typeof(Storing), typeof(RecordingShelves), typeof(AssetStore));

    public static IEnumerable<Shelf> All =>
        from recording in Recordings.All
        let sound = new Batch(() => Workshop.KeyOf([Maker.Key, recording.Art]), art => [new(recording.Bundle, () => art!.Get<Sound>(recording.Art))])
        select new Shelf(recording.Bundle, sound) { UsesArt = true };
}
