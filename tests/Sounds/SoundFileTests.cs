/*
 * Checks the reading of ogg, mp3 and wav files into sixteen-bit samples, including files that are
 * cut off, joined or broken. The packed tones are embedded resources fetched by Load, while Wav
 * builds small files in memory so that a test can choose format, size and content. Load and Wav
 * return a new array on each call, so a test may overwrite its bytes without touching another's.
 */
using System.Buffers.Binary;
using System.Reflection;

namespace Tests.Sounds;

public class SoundFileTests
{
    /// <summary>Half a second of 400 Hz at about a third of full loudness.</summary>
    [Theory]
    [InlineData("tone.ogg")]
    [InlineData("tone.mp3")]
    public void PackedToneIsReadWhole(string name)
    {
        var sound = SoundFile.Read(Load(name), name);
        Assert.Equal((44100, 1), (sound.Rate, sound.Channels));
        Assert.InRange(sound.Seconds, 0.49f, 0.55f);
        Assert.InRange(sound.Samples.Max(), 10000, 14000);
        // Counts how often the wave climbs past 4000, which happens once per wave: 400 Hz for half
        // a second makes about 200.
        var rises = 0;
        for (var i = 1; i < sound.Samples.Length; i++)
            if (sound.Samples[i - 1] < 4000 && sound.Samples[i] >= 4000) rises++;
        Assert.InRange(rises, 190, 205);
    }

    /// <summary>
    /// Eight bits are unsigned, so 255 becomes (255 - 128) * 256 = 32512. Of 24 bits the lowest
    /// byte is dropped. Kind 3 holds floats: 0.5 becomes 16383, and -2 is held at -1, which gives
    /// -32767.
    /// </summary>
    [Theory]
    [InlineData(1, 8, new byte[] { 0, 128, 255 }, new short[] { -32768, 0, 32512 })]
    [InlineData(1, 16, new byte[] { 1, 0, 255, 255 }, new short[] { 1, -1 })]
    [InlineData(1, 24, new byte[] { 9, 1, 0, 9, 255, 255 }, new short[] { 1, -1 })]
    [InlineData(3, 32, new byte[] { 0, 0, 0, 63, 0, 0, 0, 192 }, new short[] { 16383, -32767 })]
    public void WavSamplesOfAnySizeBecomeSixteenBits(int kind, int bits, byte[] data, short[] samples) =>
        Assert.Equal(samples, SoundFile.Read(Wav(kind, bits, data)).Samples);

    [Fact]
    public void AWavThatWasCutOffPlaysAsFarAsItGoes()
    {
        // 100 bytes are 50 samples of two bytes; without the last 20 bytes 40 samples remain,
        // although the header still promises 50.
        var file = Wav(1, 16, new byte[100]);
        Assert.Equal(40, SoundFile.Read(file[..^20]).Samples.Length);

        // Who records writes the lengths at the end.
        file.AsSpan(4, 4).Clear();
        // A data length of zero must be taken as "up to the end of the file", not as no sound.
        file.AsSpan(40, 4).Clear();
        Assert.Equal(50, SoundFile.Read(file).Samples.Length);
        // Remarks may really be empty.
        Assert.Equal(50, SoundFile.Read([.. file[..12], .. "LIST\0\0\0\0"u8, .. file[12..]]).Samples.Length);
    }

    [Fact]
    public void OggFilesThatWereJoinedPlayToTheEnd()
    {
        var tone = Load("tone.ogg");
        Assert.Equal(2 * SoundFile.Read(tone).Length, SoundFile.Read([.. tone, .. tone]).Length);
    }

    [Fact]
    public void AnOggFileMayEndBeforeItsLastPacket()
    {
        const int lastPage = 3536, samples = 10_000;
        const uint sum = 0xEC17CD74;
        var tone = Load("tone.ogg");
        // The end position of an Ogg page stands at its byte 6 and its checksum at byte 22. The
        // checksum covers the position, so both have to be replaced together.
        BinaryPrimitives.WriteInt64LittleEndian(tone.AsSpan(lastPage + 6), samples);
        BinaryPrimitives.WriteUInt32LittleEndian(tone.AsSpan(lastPage + 22), sum);
        Assert.Equal(samples, SoundFile.Read(tone).Length);
    }

    public static TheoryData<byte[]> Broken => new(
        [],
        "nothing that sounds"u8.ToArray(),
        Wav(1, 16, [])[..20],
        Wav(1, 12, new byte[8]),
        Load("tone.ogg")[..60],
        Stuttering(),
        "ID3 and then nothing"u8.ToArray());

    [Theory]
    [MemberData(nameof(Broken))]
    public void BrokenFilesAreRefused(byte[] file) => Assert.Throws<InvalidDataException>(() => SoundFile.Read(file));

    private static byte[] Wav(int kind, int bits, byte[] data)
    {
        var file = new byte[44 + data.Length];
        "RIFF    WAVEfmt "u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        // Writes two fields of 16 bits at once: the kind below and one channel above. The same
        // trick at 32 puts the bits per sample at 34.
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(20), kind | 1 << 16);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), 8000);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(32), bits << 16);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), data.Length);
        data.CopyTo(file, 44);
        return file;
    }

    /// <summary>Its second page begins again and again.</summary>
    private static byte[] Stuttering()
    {
        const int page = 58, part = 298;
        var tone = Load("tone.ogg");
        // The repeated 298 bytes also begin the rest of the file, so they stand there four times
        // in a row.
        return [.. tone[..page], .. Enumerable.Repeat(tone[page..(page + part)], 3).SelectMany(bytes => bytes), .. tone[page..]];
    }

    private static byte[] Load(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Tests.Sounds.{name}")!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
