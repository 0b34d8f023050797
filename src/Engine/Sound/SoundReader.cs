using Concentus;

namespace Engine;

/// <summary>Gives the samples of a sound one after another, from any place on.</summary>
public sealed class SoundReader(Sound sound)
{
    private readonly IOpusDecoder? decoder = sound.Packed is null ? null
        : OpusCodecFactory.CreateDecoder(PackedSamples.CodecRate, sound.Channels);
    private readonly short[] ready = sound.Packed is null ? [] : new short[PackedSamples.PacketMoments * sound.Channels];
    private int packet = -1;

    /// <summary>The sample that comes next, 0 to <see cref="Sound.Length"/>.</summary>
    public int Place { get; set; }

    /// <returns>How many there were; 0 at the end.</returns>
    public int Read(Span<short> into)
    {
        var count = Math.Min(into.Length, sound.Length - Place);
        if (count <= 0) return 0;
        if (sound.Packed is not { } packed)
        {
            sound.Samples.AsSpan(Place, count).CopyTo(into);
        }
        else
        {
            for (var done = 0; done < count;)
            {
                var (wanted, start) = Math.DivRem(packed.Lead * sound.Channels + Place + done, ready.Length);
                Unpack(packed, wanted);
                var part = Math.Min(count - done, ready.Length - start);
                ready.AsSpan(start, part).CopyTo(into[done..]);
                done += part;
            }
        }

        Place += count;
        return count;
    }

    private void Unpack(PackedSamples packed, int wanted)
    {
        if (packet == wanted) return;
        if (packet != wanted - 1) packet = Math.Max(-1, wanted - PackedSamples.WarmUp - 1);
        while (packet < wanted)
        {
            packet++;
            try
            {
                decoder!.Decode(packed[packet], ready, PackedSamples.PacketMoments);
            }
            catch (OpusException)
            {
                // A damaged packet is a moment of silence.
                Array.Clear(ready);
            }
        }
    }
}
