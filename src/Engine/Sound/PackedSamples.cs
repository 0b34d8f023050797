using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>
/// Samples as short packets of Opus. The codec takes them for 48,000 a second, whatever they are: only the time they take is another one.
/// </summary>
[Stored]
internal sealed class PackedSamples
{
    public const int CodecRate = 48000, PacketMoments = 960;

    /// <summary>Packets before the beginning, after which a decoder gives nearly the same wherever it came from.</summary>
    public const int WarmUp = 8;

    private const int BitsPerSecond = 96000, LargestPacket = 1500;

    public int Length;
    public byte[] Bytes = [];

    /// <summary>Where each packet ends.</summary>
    public int[] Ends = [];

    /// <summary>How many moments of all that comes out lie before the beginning.</summary>
    public int Lead;

    public ReadOnlySpan<byte> this[int packet] => Bytes.AsSpan((packet == 0 ? 0 : Ends[packet - 1])..Ends[packet]);

    /// <summary>Whether there is a packet for each sample.</summary>
    public bool IsWhole(int channels)
    {
        if (channels is not (1 or 2) || Length < 0 || Lead < 0 || Bytes is null || Ends is null) return false;
        var end = 0;
        foreach (var next in Ends)
        {
            if (next < end || next > Bytes.Length) return false;
            end = next;
        }

        return (long)Lead * channels + Length <= Math.Min(int.MaxValue, (long)Ends.Length * PacketMoments * channels);
    }

    public static PackedSamples Of(Sound sound)
    {
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        var samples = sound.Samples;
        var channels = sound.Channels;
        var encoder = OpusCodecFactory.CreateEncoder(CodecRate, channels, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = BitsPerSecond / 2 * channels;
        var before = WarmUp * PacketMoments;
        var bytes = new MemoryStream();
        var ends = new List<int>();
        var moment = new short[PacketMoments * channels];
        var packet = new byte[LargestPacket];
        var count = (before + samples.Length / channels + encoder.Lookahead + PacketMoments - 1) / PacketMoments;
        for (var i = 0; i < count; i++)
        {
            for (var k = 0; k < moment.Length; k++)
            {
                // What goes on without a seam is surrounded by itself, all else by silence.
                var place = (i * PacketMoments - before) * channels + k;
                if (sound.IsLoop && samples.Length > 0) place = (place % samples.Length + samples.Length) % samples.Length;
                moment[k] = place >= 0 && place < samples.Length ? samples[place] : (short)0;
            }

            bytes.Write(packet, 0, encoder.Encode(moment, PacketMoments, packet, packet.Length));
            ends.Add((int)bytes.Length);
        }

        return new() { Length = samples.Length, Bytes = bytes.ToArray(), Ends = [.. ends], Lead = before + encoder.Lookahead };
    }
}
