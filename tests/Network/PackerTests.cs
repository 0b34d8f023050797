/*
 * Feeds TcpPacker with frames built by GameServer and reads the finished messages from its
 * RecvQueue; NetData then splits a message into header and data. Buffers belong to the MemPool:
 * whoever pops a node gives it back with Recycle and the same pool, and must not use its data
 * afterwards.
 */
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

public sealed class PackerTests : IDisposable
{
    private readonly TcpPacker packer = new();
    private readonly MemPool pool = new();

    public PackerTests() => pool.Create();

    public void Dispose() => packer.Release(pool);

    [Theory]
    [InlineData(8, 1)]
    [InlineData(16383, 1)]
    [InlineData(16384, 1000)]
    [InlineData(32766, 16385)]
    [InlineData(40000, 7)]
    [InlineData(200000, 65536)]
    public void MessagesOfAnyLengthComeOutWholeHoweverTheyArrive(int length, int read)
    {
        // Both rounds use the same packer, so anything the first one left behind would spoil the
        // second.
        foreach (var isPacked in (bool[])[false, true])
        {
            // Half of it can be packed.
            var message = Samples.Bytes(length);
            message.AsSpan(length / 2).Clear();
            byte[] stream = [.. GameServer.Frames(message, isPacked), .. GameServer.Frames([1, 2, 3]), .. GameServer.Frames(message, isPacked)];
            for (var at = 0; at < stream.Length; at += read)
            {
                // Pieces ignore the borders of frames. With one byte at a time, even the two
                // length bytes of a frame arrive apart.
                var piece = stream[at..Math.Min(stream.Length, at + read)];
                packer.Unpack(piece, piece.Length, pool);
            }

            Assert.Equal([message, [1, 2, 3], message], Take());
        }
    }

    [Fact]
    public void WhatOnlyLooksLikeTheEndOfALongMessageIsAMessage()
    {
        // The length 4, low byte first, and four bytes of content, which have to come out as an
        // ordinary message.
        byte[] padding = [4, 0, 0xDD, 0xBA, 0xDD, 0xBA];
        Assert.Equal(1, packer.Unpack(padding, padding.Length, pool));
        Assert.Equal([padding[2..]], Take());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(200)]
    public void ADamagedFrameIsNoMessage(int at)
    {
        var frame = GameServer.Frames(new byte[5000], isPacked: true);
        for (var i = 2 + at; i < Math.Min(frame.Length, 2 + at + 8); i++) frame[i] ^= 0x5A;
        // Zeros pack so well that the frame may end before the chosen place; its last byte is
        // changed then.
        if (at >= frame.Length) frame[^1] ^= 1;
        Assert.Throws<InvalidDataException>(() => packer.Unpack(frame, frame.Length, pool));
        Assert.Empty(Take());
    }

    [Fact]
    public void ASteadyStreamMakesNoGarbage()
    {
        var record = new NetData();
        var small = GameServer.Frames(new byte[64]);
        var large = GameServer.Frames(new byte[100_000]);
        Allocation.None(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                var stream = i % 10 == 0 ? large : small;
                packer.Unpack(stream, stream.Length, pool);
                // Each node goes back before the next piece arrives. Without that the pool would
                // run out and allocate.
                while (packer.RecvQueue.Pop() is { } message)
                {
                    record.ParseData(message.item!.data!, message.item.nLen, 0, pool);
                    packer.Recycle(message, pool);
                }
            }
        });
    }

    [Theory]
    [InlineData(399u, 7u, 3)]
    [InlineData(400u, 0u, 3)]
    [InlineData(uint.MaxValue, 0u, 3)]
    public void OnlyLowActionsCarryASession(uint action, uint session, int length)
    {
        var message = GameServer.Message(1, 2, 513, action, 7, [7, 8, 9]);
        var record = new NetData();
        record.ParseData(message, message.Length, 0, pool);
        Assert.Equal((1, 2, 513, action, session), (record.m_srcEndPoint, record.m_dstEndPoint, record.m_keyModule, record.m_keyAction, record.m_sid));
        Assert.Equal([7, 8, 9], record.Data!.item!.data![..length]);
        Assert.Equal(length, record.Data.item.nLen);

        // Without room for a session it is read as any other.
        record.ParseData(message, 9, 0, pool);
        // The header takes 8 bytes. Of 9 bytes one is left, too few for a session, so it counts as
        // data; 7 bytes are less than a header and are refused.
        Assert.Equal((0u, 1), (record.m_sid, record.Data.item.nLen));
        Assert.Throws<InvalidDataException>(() => record.ParseData(message, 7, 0, pool));
    }

    private List<byte[]> Take()
    {
        var messages = new List<byte[]>();
        while (packer.RecvQueue.Pop() is { } node)
        {
            // Copied, since the buffer may be longer than nLen and is used again after Recycle.
            messages.Add(node.item!.data![..node.item.nLen]);
            packer.Recycle(node, pool);
        }

        return messages;
    }
}
