using System.Text;
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

public sealed class MiniLZOTests
{
    /// <summary>Servers may use every kind of copy; our own packer leaves some out.</summary>
    /// <param name="before">So many letters come first: ABCDABCD and so on.</param>
    [Theory]
    [InlineData(0, "16 4142434445", "ABCDE")]
    [InlineData(0, "02 4142434445", "ABCDE")]
    [InlineData(0, "14 414243 09 00 5A", "ABCABZ")]
    [InlineData(0, "15 41424344 EE 00 595A", "ABCDABCDABCDYZ")]
    [InlineData(0, "15 41424344 23 0D00 5A", "ABCDABCDAZ")]
    [InlineData(2400, "01 5758595A 00 00", "WXYZDAB")]
    [InlineData(40000, "11 0400", "DAB")]
    [InlineData(40000, "1A 0600 595A", "DABCYZ")]
    public void EveryKindOfCopyIsRead(int before, string packed, string expected)
    {
        expected = string.Concat(Enumerable.Repeat("ABCD", before / 4)) + expected;
        packed = (before > 0 ? Letters(before) : "") + packed + "110000";
        var unpacked = new byte[expected.Length];
        MiniLZO.Decompress(Convert.FromHexString(packed.Replace(" ", "")), unpacked, out var length);
        Assert.Equal((expected, expected.Length), (Encoding.ASCII.GetString(unpacked), length));
    }

    [Fact]
    public void WhatWasPackedComesOutAgainAndNoPartOfItIsTakenForTheWhole()
    {
        // What comes again lies near, further away and very far; some of it is long.
        var (fresh, zeros) = (Samples.Bytes(30_000), new byte[3000]);
        byte[] data = [.. fresh, .. fresh[^900..], .. zeros, .. fresh[12_000..12_005], .. fresh[..9000], 1, 2, 3];
        for (var length = data.Length; length > 0; length = length * 4 / 5)
        {
            MiniLZO.Compress(data[..length], out var packed);
            var unpacked = new byte[length];
            MiniLZO.Decompress(packed, unpacked, out var count);
            Assert.Equal(length, count);
            Assert.Equal(data[..length], unpacked);
            Assert.Throws<InvalidDataException>(() => MiniLZO.Decompress(packed, new byte[length - 1], out _));
            Assert.Throws<InvalidDataException>(() => MiniLZO.Decompress(packed.AsSpan(0, packed.Length - 1), unpacked, out _));
        }
    }

    /// <summary>Four letters, and a long copy of them.</summary>
    private static string Letters(int count)
    {
        var (zeros, rest) = Math.DivRem(count - 4 - 33 - 1, byte.MaxValue);
        return $"15 41424344 20 {new string('0', zeros * 2)} {rest + 1:X2} 0C00";
    }
}
