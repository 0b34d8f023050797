using System.Buffers.Binary;
using System.Runtime.InteropServices;
using NLayer;
using NVorbis;

namespace Engine;

/// <summary>
/// Reads the bytes of WAV, OGG and MP3 files, told apart by what is in them. Long ones take a while: read them on another thread.
/// </summary>
public static class SoundFile
{
    /// <summary>Keeps a small file that unpacks without end from filling the memory.</summary>
    private const int LongestSeconds = 3600;

    /// <summary>The same for one that lies about its rate: so many samples, and so many more for each of its bytes.</summary>
    private const long UsualSamples = 32 << 20, MostPacking = 100;

    private const int SlowestMp3 = 11025;

    /// <exception cref="InvalidDataException">These bytes are no sound.</exception>
    public static Sound Read(byte[] file, string name = "")
    {
        try
        {
            var sound = Decode(file);
            sound.Name = name;
            return sound;
        }
        catch (Exception error) when (error is not InvalidDataException)
        {
            // The decoders answer broken files with whatever they stumble over.
            throw new InvalidDataException($"The sound '{name}' cannot be read: {error.Message}", error);
        }
    }

    private static Sound Decode(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8)) return ReadWav(file);
        if (file.AsSpan().StartsWith("OggS"u8))
        {
            using var ogg = new VorbisReader(new EndingStream(file), true);
            // The decoder garbles six, and the others have their loudspeakers in an order of their own.
            if (ogg.Channels is 3 or > 4) throw new InvalidDataException($"An OGG file can have 1, 2 or 4 channels, not {ogg.Channels}.");
            return Collect((into, start, count) => Read(ogg, into, start, count), ogg.Channels, ogg.SampleRate, file.Length);
        }

        if (file.AsSpan().StartsWith("ID3"u8) || file is [0xFF, >= 0xE0, ..])
        {
            using var mp3 = new MpegFile(new MemoryStream(file));
            // The decoder makes noise of these.
            if (mp3.SampleRate < SlowestMp3)
                throw new InvalidDataException($"An MP3 file needs {SlowestMp3} samples a second, not {mp3.SampleRate}.");
            return Collect(mp3.ReadSamples, mp3.Channels, mp3.SampleRate, file.Length);
        }

        throw new InvalidDataException("These bytes are neither WAV nor OGG nor MP3.");
    }

    /// <summary>Files can be joined end to end, as recordings of broadcasts are.</summary>
    private static int Read(VorbisReader ogg, float[] into, int start, int count)
    {
        while (true)
        {
            // Where the end stands before the last packet, the decoder would never come to it.
            var left = Math.Max(0, ogg.TotalSamples - ogg.SamplePosition) * ogg.Channels;
            if (ogg.ReadSamples(into, start, (int)Math.Min(count, left)) is > 0 and var read) return read;
            if (!ogg.FindNextStream()) return 0;
            if (ogg.SwitchStreams(ogg.StreamIndex + 1)) throw new InvalidDataException("The OGG file changes its channels or rate on the way.");
        }
    }

    private static Sound Collect(Func<float[], int, int, int> read, int channels, int rate, int length)
    {
        var samples = new List<short>();
        var part = new float[8192 * channels];
        var most = Math.Min((long)LongestSeconds * rate * channels, UsualSamples + MostPacking * length);
        for (int count; samples.Count < most && (count = read(part, 0, part.Length)) > 0;)
            foreach (var value in part.AsSpan(0, count)) samples.Add(ToShort(value));
        return new() { Rate = rate, Channels = channels, Samples = [.. samples] };
    }

    private static Sound ReadWav(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> format = default;
        for (var place = 12; place + 8 <= file.Length;)
        {
            var name = file.Slice(place, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[(place + 4)..]);
            // A recording that was cut off promises more than there is, or nothing at all.
            var isUnfinished = size == 0 && name.SequenceEqual("data"u8) && BinaryPrimitives.ReadUInt32LittleEndian(file[4..]) < file.Length - 8;
            var body = file.Slice(place + 8, isUnfinished ? file.Length - place - 8 : (int)Math.Min(size, file.Length - place - 8));
            if (name.SequenceEqual("fmt "u8)) format = body;
            if (name.SequenceEqual("data"u8)) return ReadWav(format, body);
            place += 8 + body.Length + (body.Length & 1);
        }

        throw new InvalidDataException("The WAV file holds no samples.");
    }

    private static Sound ReadWav(ReadOnlySpan<byte> format, ReadOnlySpan<byte> data)
    {
        const int whole = 1, real = 3, extended = 0xFFFE;
        if (format.Length < 16) throw new InvalidDataException("The WAV file does not tell its format.");
        var kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
        var channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        var bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        if (kind == extended && format.Length >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        if (channels is < 1 or > 8 || rate is < 1000 or > 400_000 || (kind, bits) is not ((whole, 8 or 16 or 24 or 32) or (real, 32)))
            throw new InvalidDataException($"No WAV format that can be played: kind {kind}, {bits} bits, {channels} channels, {rate} a second.");

        var bytes = bits / 8;
        var samples = new short[data.Length / (bytes * channels) * channels];
        if (bits == 16) MemoryMarshal.Cast<byte, short>(data)[..samples.Length].CopyTo(samples);
        else
            for (var i = 0; i < samples.Length; i++) samples[i] = ToShort(data.Slice(i * bytes, bytes), kind == real);
        return new() { Rate = rate, Channels = channels, Samples = samples };
    }

    private static short ToShort(ReadOnlySpan<byte> value, bool isReal) =>
        isReal ? ToShort(BinaryPrimitives.ReadSingleLittleEndian(value))
        : value.Length == 1 ? (short)((value[0] - 128) << 8)
        : BinaryPrimitives.ReadInt16LittleEndian(value[^2..]);

    private static short ToShort(float value) => float.IsNaN(value) ? (short)0 : (short)(Math.Clamp(value, -1, 1) * short.MaxValue);

    /// <summary>Where a file is damaged, the decoder may ask for what comes after its end for ever.</summary>
    private sealed class EndingStream(byte[] file) : MemoryStream(file)
    {
        private const int MostTries = 1000;
        private int tries;

        public override int Read(byte[] buffer, int offset, int count)
        {
            var read = base.Read(buffer, offset, count);
            tries = read > 0 ? 0 : tries + 1;
            return tries < MostTries ? read : throw new EndOfStreamException();
        }
    }
}
