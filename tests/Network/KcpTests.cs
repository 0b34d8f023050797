/*
 * Sends messages between two Kcp ends over a simulated line and checks order, flow control and the
 * handling of nonsense. Make connects each end's output to the line, and Run moves time on by one
 * step, delivers what is due and updates the ends. The ends send nothing outside these calls, and
 * the dice have a fixed seed, so a failing run can be repeated.
 */
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

/// <summary>Two ends and a line between them that loses, doubles and delays, in a time of their own.</summary>
public sealed class KcpTests
{
    private const int Delay = 100;
    private const int Step = 10;

    private readonly Random dice = new(5);
    /// <summary>
    /// Ordered by due time, then by number, because the queue does not keep the order of equal
    /// priorities by itself.
    /// </summary>
    private readonly PriorityQueue<(bool IsToServer, byte[] Datagram), (long Due, int Number)> line = new();
    private readonly Kcp client, server;

    /// <summary>The ends only see its lower half, which soon begins anew.</summary>
    private long time = uint.MaxValue - 5000;

    private int number;
    /// <summary>
    /// Bytes the client put out, counted before loss and doubling.
    /// </summary>
    private long sent;
    private double loss = 0.2, doubles = 0.2;

    private uint Now => (uint)time;

    public KcpTests() => (client, server) = (Make(true), Make(false));

    [Fact]
    public void EverythingArrivesInOrderOverABadLine()
    {
        const int count = 400;
        var total = 0L;
        var next = 0;
        var answers = 0;
        var buffer = new byte[20000];
        for (var i = 0; i < count; i++)
        {
            total += LengthOf(i);
            Assert.True(client.Send(Numbered(i)));
        }

        for (var steps = 0; next < count || answers < count; steps++)
        {
            // Guards against an endless loop if the ends stop making progress.
            Assert.True(steps < 100_000, $"{next} of {count} messages have arrived.");
            Run();
            while (server.Recv(buffer) is > 0 and var length)
            {
                Assert.Equal(Numbered(next), buffer[..length]);
                Assert.True(server.Send(BitConverter.GetBytes(next++)));
            }

            while (client.Recv(buffer) is > 0) Assert.Equal(answers++, BitConverter.ToInt32(buffer));
        }

        // At least the messages themselves, and at most as much again for heads and repeats.
        Assert.InRange(sent, total, 2 * total);
    }

    [Fact]
    public void AnEndThatReadsNothingHoldsTheOtherBackAndLetsItGoOn()
    {
        loss = 0;
        doubles = 0;
        for (var i = 0; i < 100; i++) client.Send(new byte[1000]);
        for (var i = 0; i < 1000; i++) Run();
        var buffer = new byte[1000];
        var count = 0;
        while (server.Recv(buffer) > 0) count++;
        // With nobody reading, 32 messages wait at the server and the rest must stay with the
        // client. Reading them makes room, and the client has to find out and go on.
        Assert.Equal(32, count);
        for (var i = 0; i < 1000; i++)
        {
            Run();
            while (server.Recv(buffer) > 0) count++;
        }

        Assert.Equal(100, count);
    }

    [Fact]
    public void NonsenseIsLeftOut()
    {
        Assert.False(client.Send([]));
        Assert.False(client.Send(new byte[Kcp.LongestPart * 32 + 1]));
        Assert.False(client.Input(new byte[30], Now));
        var datagram = new byte[1400];
        for (var i = 0; i < 2000; i++)
        {
            dice.NextBytes(datagram);
            // A matching conversation and a fifth byte from 81 to 84 let the noise get past the
            // first look. The length is negative or often more than the datagram holds, and the
            // cut may even fall inside the head. Nothing may throw.
            BitConverter.TryWriteBytes(datagram, 7u);
            datagram[4] = (byte)(81 + i % 4);
            BitConverter.TryWriteBytes(datagram.AsSpan(20), i % 3 == 0 ? -1 : dice.Next(1500));
            client.Input(datagram.AsSpan(0, dice.Next(datagram.Length)), Now);
            time += Step;
            client.Update(Now);
        }
    }

    private static int LengthOf(int i) => i % 10 == 0 ? 16000 : 600 + i;

    private static byte[] Numbered(int i)
    {
        var message = Samples.Bytes(LengthOf(i));
        BitConverter.TryWriteBytes(message, i);
        return message;
    }

    private Kcp Make(bool isClient) => new(7, (bytes, length) =>
    {
        if (isClient) sent += length;
        // Loss is diced for each copy, so one of two may still arrive. The range copies the bytes,
        // so a later change to the buffer cannot reach what is on the line.
        for (var copies = dice.NextDouble() < doubles ? 2 : 1; copies > 0; copies--)
            if (dice.NextDouble() >= loss) line.Enqueue((isClient, bytes[..length]), (time + Delay, number++));
    });

    private void Run()
    {
        time += Step;
        while (line.TryPeek(out var next, out var due) && due.Due <= time)
        {
            line.Dequeue();
            (next.IsToServer ? server : client).Input(next.Datagram, Now);
        }

        foreach (var end in (Kcp[])[client, server])
            if (end.Check(Now) == Now) end.Update(Now);
    }
}
