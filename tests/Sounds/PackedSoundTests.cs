/*
 * Checks that a sound survives being packed and stored: it keeps its length, can be read from any
 * place and stays close to the plain one. Make builds the tone and Read fetches a stretch of it
 * through a SoundReader. The last test damages the stored bytes at random and plays what is left.
 */
namespace Tests.Sounds;

public class PackedSoundTests
{
    private const int Rate = 44100, Length = Rate * 2;

    /// <summary>A second whose left and right sides are different tones without a seam.</summary>
    private static Sound Make(bool isLoop)
    {
        var samples = new short[Length];
        // Even samples are the left side and odd ones the right, so i / 2 is the moment both
        // share. 300 and 500 whole waves fit into the second, which is why the loop has no seam.
        for (var i = 0; i < Length; i++) samples[i] = (short)(9000 * MathF.Sin(i / 2 * MathF.Tau * (i % 2 == 0 ? 300 : 500) / Rate));
        return new() { Samples = samples, IsLoop = isLoop };
    }

    private static short[] Read(SoundReader reader, int from, int count)
    {
        var samples = new short[count];
        reader.Place = from;
        // A read may give less than was asked for. Zero means the end, and going back to place 0
        // there carries the stretch over the seam.
        for (var done = 0; done < count;)
        {
            var part = reader.Read(samples.AsSpan(done, Math.Min(count - done, 1000)));
            if (part == 0) reader.Place = 0;
            done += part;
        }

        return samples;
    }

    [Theory]
    [InlineData(false, 0, Length)]
    [InlineData(false, 31234, 5000)]
    [InlineData(true, Length - 3000, 6000)] // over the seam
    public void APackedSoundIsAsLongAndSoundsTheSameFromAnywhere(bool isLoop, int from, int count)
    {
        var plain = Make(isLoop);
        var packed = Make(isLoop);
        packed.Pack();
        packed = (Sound)StoredForm.Read(StoredForm.Write(packed));
        Assert.Equal((plain.Length, plain.Seconds), (packed.Length, packed.Seconds));
        Assert.Empty(packed.Samples);

        var wanted = Read(new(plain), from, count);
        var heard = Read(new(packed), from, count);
        // Packing loses detail, so a tenth of the tone's height of 9000 is allowed as difference.
        Assert.True(wanted.Zip(heard, (a, b) => MathF.Abs(a - b)).Max() < 900, "It sounds different.");
        Assert.Equal(0, new SoundReader(packed) { Place = Length }.Read(new short[9]));
    }

    [Fact]
    public void WhatIsLeftOfADamagedOneCanBePlayed()
    {
        var dice = new Dice(5);
        var sound = new Sound { Samples = new short[Rate / 5] };
        sound.Pack();
        var whole = StoredForm.Write(sound);
        for (var round = 0; round < 1000; round++)
        {
            try
            {
                var left = (Sound)StoredForm.Read(Content.StoredFormTests.Damage(whole, dice));
                // Reading starts near the end, and Math.Max keeps the place from going below zero
                // when fewer than 100 samples are left. DamagedException is the one failure that
                // is accepted.
                var reader = new SoundReader(left) { Place = Math.Max(0, left.Length - 100) };
                reader.Read(new short[100]);
            }
            catch (DamagedException)
            {
            }
        }
    }
}
