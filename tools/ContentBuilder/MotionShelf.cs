using System.Text.RegularExpressions;
using Toys;

namespace ContentBuilder;

/// <summary>The motions of the toys as clips. They fit all that have parts of the same names.</summary>
internal static partial class MotionShelf
{
    private static readonly Code Maker = new(typeof(MotionShelf), typeof(Motions));

    public static readonly Shelf Motions = new("motions", new Batch(
        () => Maker.Key,
        () => Toys.Motions.All.Select(motion => new Item($"motions/{Spaced(motion.Key)}", () => Convert(Spaced(motion.Key), motion.Value)))));

    private static Clip Convert(string name, ToyMotion motion)
    {
        var clip = new Clip(name, motion.Seconds, motion.Loops);
        foreach (var track in motion.Tracks)
        {
            var field = track.Channel switch { MotionChannel.Move => "Position", MotionChannel.Turn => "Turn", _ => "Scale" };
            var rest = track.Channel == MotionChannel.Scale ? Vector3.One : Vector3.Zero;
            clip.Tracks.Add(new(track.Part, field, [.. Enumerable.Range(0, 3).Select(axis => Draw(motion, track, key => (key.Value ?? rest)[axis]))])
            {
                IsFactor = track.Channel == MotionChannel.Scale,
                Rest = track.Channel switch
                {
                    MotionChannel.Move => Curve.Constant(1),
                    // A turn replaces how the part rests, except where it is on its way back there.
                    MotionChannel.Turn => Draw(motion, track, key => key.Value == null ? 1 : 0),
                    _ => null,
                },
            });
        }

        return clip;
    }

    private static Curve Draw(ToyMotion motion, MotionTrack track, Func<MotionKey, float> valueOf)
    {
        var keys = track.Keys.Select(key => (Time: key.Seconds + track.Delay, Value: valueOf(key), key.Ease)).ToList();
        if (motion.Loops)
        {
            // One turn before and one after, so that the way from the last key to the first is in the curve too.
            var length = motion.Seconds;
            keys = [.. keys.Select(key => key with { Time = key.Time - length }), .. keys, .. keys.Select(key => key with { Time = key.Time + length })];
            while (keys.Count > 1 && keys[1].Time <= 0) keys.RemoveAt(0);
            while (keys.Count > 1 && keys[^2].Time >= length) keys.RemoveAt(keys.Count - 1);
        }

        if (keys.TrueForAll(key => key.Value == keys[0].Value)) return Curve.Constant(keys[0].Value);
        var curve = new Curve();
        for (var i = 0; i < keys.Count; i++)
        {
            var into = i == 0 ? 0 : Slope(i - 1) * Ends(keys[i].Ease).Arriving;
            var onward = i == keys.Count - 1 ? 0 : Slope(i) * Ends(keys[i + 1].Ease).Leaving;
            curve.Keys.Add(new(keys[i].Time, keys[i].Value, into, onward));
        }

        return curve;

        float Slope(int from) => keys[from + 1].Time > keys[from].Time
            ? (keys[from + 1].Value - keys[from].Value) / (keys[from + 1].Time - keys[from].Time) : 0;
    }

    /// <summary>How steep an ease begins and ends. All are cubic, so this says everything about them.</summary>
    private static (float Leaving, float Arriving) Ends(MotionEase ease) => ease switch
    {
        MotionEase.Linear => (1, 1),
        MotionEase.In => (0, 2),
        MotionEase.Out => (2, 0),
        MotionEase.Overshoot => (4.7f, 0),
        _ => (0, 0),
    };

    private static string Spaced(string name) => Capital().Replace(name, " $0").Trim().ToLowerInvariant();

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
