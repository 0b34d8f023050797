/*
 * Drives the UDP client against a server inside the test process and reads what it reports through
 * the sink. Connect comes first in tests that need a connection; RunUntilTold then updates the
 * client until the sink has something to tell. The client does nothing by itself between updates,
 * so a test can also set its time by hand. The collection keeps these tests from running beside
 * others in the same one.
 */
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

/// <summary>The client over UDP, in a time of its own.</summary>
[Collection("client")]
public sealed class DatagramClientTests : IDisposable
{
    private readonly DatagramServer server = new();
    private readonly LocalService service;
    private readonly UDPSocketClient client = new();
    private readonly Sink sink = new();
    /// <summary>
    /// Kept from call to call, so that a test can go on from the time at which the connection was
    /// made.
    /// </summary>
    private uint now = UDPSocketClient.iclock();

    public DatagramClientTests()
    {
        service = new(0, server);
        client.SetSink(sink);
    }

    public void Dispose()
    {
        client.Close();
        service.Dispose();
    }

    [Fact]
    public void MessagesGoThereAndBackUntilTheServerLeaves()
    {
        Connect();
        // 16384 is the longest message that must pass; the test with 16385 expects the connection
        // to end.
        foreach (var length in (int[])[1, 5, 1376, 1377, 16384])
        {
            var message = Samples.Bytes(length);
            client.Send(message, length);
            Assert.Equal($"received {length}", RunUntilTold());
            Assert.True(sink.Messages.TryDequeue(out var answer));
            Assert.Equal(message, answer);
        }

        server.SayFarewell();
        Assert.Equal("SOCKET_ERROR_SERVER_HANDSHAKE_DISCONNECT", RunUntilTold());
        Assert.True(SpinWait.SpinUntil(client.CanClose, 60_000));
    }

    [Fact]
    public void TheServerMayCutItsMessagesInAnyWay()
    {
        Connect();
        var number = 0;
        foreach (var length in (int[])[0, 1, 1448])
        {
            // Segments are written by hand and given to OnData directly, past the socket. The
            // number at 12 must rise by one from 0 to keep the order, and the length at 20 must
            // match what follows the 24 bytes of head. A message of length 0 is told as well.
            var segment = new byte[24 + length];
            segment[0] = 7;
            segment[4] = 81;
            BitConverter.TryWriteBytes(segment.AsSpan(12), number++);
            BitConverter.TryWriteBytes(segment.AsSpan(20), length);
            client.OnData(segment);
            Assert.Equal($"received {length}", RunUntilTold());
        }
    }

    [Fact]
    public void AMessageThatIsTooLongEndsTheConnection()
    {
        Connect();
        server.Send(new byte[16385]);
        Assert.Equal("SOCKET_ERROR_CONNECT_ERROR", RunUntilTold());
    }

    [Fact]
    public void ASenselessAnswerIsNoConnection()
    {
        server.Conversation = 0;
        client.CreateConnection("127.0.0.1", server.Port);
        Assert.Equal("SOCKET_ERROR_CONNECT_FAIL", RunUntilTold());
    }

    [Fact]
    public void SilenceCountsInTimeAndInFrames()
    {
        // Asked only once, the server answers only once.
        Connect(isTimeStill: true);
        // 299 steps of 100 make 29,900 and must stay quiet; three more pass 30,000 and may report
        // the timeout just once. No real time is waited for.
        for (var i = 0; i < 299; i++) client.update(now += 100);
        Assert.Empty(sink.Rest());
        for (var i = 0; i < 3; i++) client.update(now += 100);
        Assert.Equal(["SOCKET_ERROR_CLIENT_HANDSHAKE_TIMEOUT"], sink.Rest());
    }

    private void Connect(bool isTimeStill = false)
    {
        client.CreateConnection("127.0.0.1", server.Port);
        Assert.Equal("connected", RunUntilTold(isTimeStill));
    }

    private string RunUntilTold(bool isTimeStill = false)
    {
        var told = "";
        now = UDPSocketClient.iclock();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            client.update(isTimeStill ? now : now = UDPSocketClient.iclock());
            // Ends the wait at the first word that is not empty. Further words taken in the same
            // round are dropped.
            return sink.Rest() is [var first, ..] && (told = first) != "";
        }, 60_000));
        return told;
    }
}
