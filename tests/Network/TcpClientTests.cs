/*
 * Drives the socket client over real loopback lines and checks what it tells its sink. A test
 * opens a line either through Connect, to the shared GameServer, or to a listener or proxy gate of
 * its own, and then takes the events from the sink in the order they were told. Sink.Next gives up
 * after 60 seconds, so an event that never comes fails the test instead of hanging it. Client,
 * sink and server are made anew for each test; only the default proxy belongs to the whole
 * process.
 */
using System.Net;
using System.Net.Sockets;
using Client.Service;
using Zuz.Base;

namespace Tests.Network;

[Collection("client")]
public sealed class TcpClientTests : IDisposable
{
    private readonly GameServer server = new();
    private readonly LocalService service;
    private readonly TCPSocketClient client = new();
    private readonly Sink sink = new();
    private readonly IWebProxy proxy = HttpClient.DefaultProxy;

    public TcpClientTests()
    {
        service = new(0, server);
        client.SetSink(sink);
    }

    public void Dispose()
    {
        client.Close();
        service.Dispose();
        // The default proxy is static: left in place, the gate of the proxy test would stand in
        // the way of whatever connects later in this process.
        HttpClient.DefaultProxy = proxy;
    }

    [Fact]
    public void MessagesOfAnyLengthGoThereAndBack()
    {
        Connect();
        // Nobody filled this one; the others go their way.
        client.Send(new() { item = new() });
        // With the 8 bytes that precede the body, the messages are 8, 9, 16383, 16384, 32766,
        // 40008 and 1000008 bytes long, so they fall on both sides of 2^14 and just below 2^15.
        foreach (var length in (int[])[0, 1, 16375, 16376, 32758, 40000, 1_000_000])
        {
            var body = Samples.Bytes(length);
            client.Send(Message(GameServer.EchoPacked, body));
            // The answer can arrive before the sender reports that it has finished, so the two
            // events are sorted before they are compared.
            Assert.Equal(["received " + (8 + length), "sent"], new[] { sink.Next(), sink.Next() }.Order());
            Assert.True(sink.Messages.TryDequeue(out var answer));
            // The echo comes back with the first two numbers swapped: sent as 1, 2, 3, answered as
            // 2, 1, 3.
            Assert.Equal(GameServer.Message(2, 1, 3, GameServer.EchoPacked, 0, body), answer);
        }
    }

    [Fact]
    public void ALostConnectionIsToldOnceAndLeavesNothingRunning()
    {
        Connect();
        server.CutOff();
        Assert.Equal("closed", sink.Next());
        // The client may still be winding up when it tells of the end, so the test polls before it
        // dials again.
        Assert.True(SpinWait.SpinUntil(client.CanClose, 60_000));

        // The next attempt is a new one.
        Connect();
        // A whole message and the bytes that end the line travel together. The message must still
        // be delivered, and the error told after it.
        server.SendRaw([.. GameServer.Frames(new byte[8]), 2, 0x80, 1, 1]);
        Assert.Equal("received 8", sink.Next());
        Assert.Equal("SOCKET_ERROR_CONNECT_ERROR", sink.Next());
        Assert.True(SpinWait.SpinUntil(client.CanClose, 60_000));
        Assert.Empty(sink.Rest());
    }

    [Fact]
    public void ALineThatBreaksInTheMiddleOfAMessageCarriesNoOther()
    {
        using var deaf = new TcpListener(IPAddress.Loopback, 0);
        deaf.Start();
        client.CreateConnection("127.0.0.1", ((IPEndPoint)deaf.LocalEndpoint).Port);
        var peer = deaf.AcceptSocket();
        Assert.Equal("connected", sink.Next());
        // Three messages of 20 MB are far more than a peer takes in that reads at most 1000 bytes,
        // so the line breaks while data is still under way.
        for (var i = 0; i < 3; i++) client.Send(Message(500, new byte[20_000_000]));
        peer.Receive(new byte[1000]);
        peer.Close(0);
        Assert.True(SpinWait.SpinUntil(client.CanClose, 60_000));
        // Who meets the broken line first, the sender or the reader, is the system's affair: one hears of an error, the other of an end.
        var heard = sink.Rest().Order().ToArray();
        // Three messages were queued, yet only one "sent" may be heard besides the end of the
        // line: the others must not be reported as gone out. "connected" was already taken above.
        Assert.True(heard is ["SOCKET_ERROR_CONNECT_ERROR" or "closed", "sent"], string.Join(' ', heard));
    }

    [Theory]
    [InlineData(new byte[0], "closed")]
    [InlineData(new byte[] { 2, 0x80, 1, 1 }, "SOCKET_ERROR_CONNECT_ERROR")]
    public void ALineThatIsOverIsHungUp(byte[] last, string told)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        client.CreateConnection("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        using var peer = listener.AcceptSocket();
        peer.ReceiveTimeout = 60_000;
        peer.Send(last);
        // Sending an empty array puts nothing on the line, so this case ends it by closing the
        // sending side. In the other case the peer leaves its side open, and only the four bytes
        // can bring the error.
        if (last.Length == 0) peer.Shutdown(SocketShutdown.Send);
        Assert.Equal(["connected", told], new[] { sink.Next(), sink.Next() });
        // Receiving 0 bytes means that the client has hung up on its side too. If it kept the line
        // open, the timeout would throw.
        Assert.Equal(0, peer.Receive(new byte[1]));
    }

    [Fact]
    public void WhatHasLeftArrivesWhateverTheClientDoesNext()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Whether data is lost on hanging up is a matter of timing, so a single round would prove
        // little.
        for (var i = 0; i < 50; i++)
        {
            client.CreateConnection("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
            using var peer = listener.AcceptSocket();
            Assert.Equal("connected", sink.Next());
            client.Send(Message(500, new byte[1000]));
            Assert.Equal("sent", sink.Next());
            client.Disconnect();
            using var stream = new NetworkStream(peer) { ReadTimeout = 60_000 };
            var got = new MemoryStream();
            // The copy ends only when the client has ended its sending, so it collects everything
            // that was on its way at Disconnect.
            stream.CopyTo(got);
            // 1000 bytes of body, the 8 before it, and 2 more that frame the message on the line.
            Assert.Equal(1010, got.Length);
            // On Windows the client reads on until the server hangs up as well.
            peer.Close();
            Assert.Equal("closed", sink.Next());
        }
    }

    /// <summary>
    /// Nothing is expected to listen on port 1, and names under .invalid never resolve. A refused
    /// connection and an unknown host must end in the same event.
    /// </summary>
    [Theory]
    [InlineData("127.0.0.1")]
    [InlineData("nowhere.invalid")]
    public void WhereNoServerIsNoConnectionIs(string host)
    {
        client.CreateConnection(host, 1);
        Assert.Equal("SOCKET_ERROR_CONNECT_FAIL", sink.Next());
        Assert.True(SpinWait.SpinUntil(client.CanClose, 60_000));
    }

    /// <summary>
    /// The place is written as SOCKS5 has it: kind 3 with a length and a name, or kind 1 with four
    /// address bytes. The name has 12 letters, of which only the first four are listed here; the
    /// other 8 are read apart.
    /// </summary>
    [Theory]
    [InlineData("game.example", new byte[] { 3, 12, (byte)'g', (byte)'a', (byte)'m', (byte)'e' })]
    [InlineData("192.0.2.7", new byte[] { 1, 192, 0, 2, 7 })]
    public void AProxyForAnythingIsTheWayToTheServer(string host, byte[] place)
    {
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        HttpClient.DefaultProxy = new WebProxy($"socks5://{gate.LocalEndpoint}") { Credentials = new NetworkCredential("me", "secret") };
        client.CreateConnection(host, 258);
        using var line = gate.AcceptTcpClient().GetStream();
        // Version 5 and two ways to log in: none, or name and password. The gate picks the second,
        // so the client has to show its credentials next.
        Assert.Equal([5, 2, 0, 2], Read(4));
        line.Write([5, 2]);
        Assert.Equal([1, 2, .. "me"u8, 6, .. "secret"u8], Read(11));
        line.Write([1, 0]);
        Assert.Equal([5, 1, 0, .. place], Read(3 + place.Length));
        if (host == "game.example") Read(8);
        // The port, high byte first: 258 = 1 * 256 + 2.
        Assert.Equal([1, 2], Read(2));
        // The gate grants the connection and names its own end with a two-letter host, so the
        // reply has no fixed length. The first game message follows in the same write: the client
        // must read exactly to the end of the reply and keep the rest.
        line.Write([5, 0, 0, 3, 2, (byte)'m', (byte)'e', 0, 0, .. GameServer.Frames(GameServer.Message(1, 2, 3, 500, 0, [7]))]);
        Assert.Equal(["connected", "received 9"], new[] { sink.Next(), sink.Next() });

        byte[] Read(int count)
        {
            var bytes = new byte[count];
            line.ReadExactly(bytes);
            return bytes;
        }
    }

    [Fact]
    public void AnAttemptCanBeGivenUp()
    {
        // A server that takes nobody in: its queue is full.
        using var full = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        full.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        full.Listen(0);
        // Nobody accepts these four, so they fill the queue and the client's own attempt stays
        // pending.
        var crowd = Enumerable.Range(0, 4).Select(_ => new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp)).ToArray();
        foreach (var other in crowd) _ = other.ConnectAsync(full.LocalEndPoint!, TestContext.Current.CancellationToken);

        client.CreateConnection("127.0.0.1", ((IPEndPoint)full.LocalEndPoint!).Port);
        Assert.True(client.CanClose());
        client.Close();
        foreach (var other in crowd) other.Dispose();
        // An attempt that is given up is told neither as failed nor as closed.
        Assert.Empty(sink.Rest());
    }

    [Fact]
    public void WhatIsSentBeforeThereIsAConnectionIsDropped()
    {
        client.Send(Message(5, [1]));
        Connect();
        client.Send(Message(500, [2]));
        Assert.Equal(["received 9", "sent"], new[] { sink.Next(), sink.Next() }.Order());
        // Single throws if the early message came through as well, and the last byte, 2, shows
        // which of them arrived.
        Assert.Equal(2, sink.Messages.Single()[^1]);
    }

    /// <summary>Else a line that is lost at once would be told as lost, and then as there.</summary>
    [Fact]
    public void NothingIsToldOfAConnectionBeforeItsBeginning()
    {
        // Runs inside OnConnect, before "connected" is written down. It provokes an answer and
        // gives it 100 ms to show up too early; if it did, Connect would find "received 9" first
        // and fail.
        sink.Connecting = () =>
        {
            client.Send(Message(500, [1]));
            SpinWait.SpinUntil(() => sink.HasNews, 100);
        };
        Connect();
        Assert.Equal(["received 9", "sent"], new[] { sink.Next(), sink.Next() }.Order());
    }

    private static QueueNode<NetData> Message(uint action, byte[] body)
    {
        var message = new NetData();
        message.BuildMessage(1, 2, 3, action, body);
        return new() { item = message };
    }

    private void Connect()
    {
        client.CreateConnection("127.0.0.1", server.Port);
        Assert.Equal("connected", sink.Next());
        // The client can know of the connection before the server has counted it. Without the
        // wait, a CutOff right afterwards could find nobody to cut off.
        Assert.True(SpinWait.SpinUntil(() => server.Count > 0, 60_000));
    }
}
