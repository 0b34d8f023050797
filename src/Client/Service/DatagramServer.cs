using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Zuz.Base;
using Task = System.Threading.Tasks.Task;

namespace Client.Service;

/// <summary>The game server over UDP: it names a conversation to whoever asks, and sends every message back.</summary>
public sealed class DatagramServer : Feature
{
    private const int ControlLength = 4, Pause = 5;

    /// <summary>Whether Windows tells of a client that has gone, as an error to whoever reads next.</summary>
    private const int TellsOfGoneClients = unchecked((int)0x9800000C);

    private readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    private readonly ConcurrentDictionary<EndPoint, Kcp> clients = new();
    private readonly CancellationTokenSource closing = new();

    /// <summary>What is answered to whoever asks for a conversation; 0 makes no sense.</summary>
    public uint Conversation { get; set; } = 7;

    public int Port => ((IPEndPoint)socket.LocalEndPoint!).Port;

    public override void Open(LocalService service)
    {
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        if (OperatingSystem.IsWindows()) socket.IOControl(TellsOfGoneClients, new byte[sizeof(int)], null);
        service.On("/game/udp", visit => visit.Send($"127.0.0.1:{Port}"), "where the game server is by UDP");
        _ = Task.WhenAll(Receive(), Tick());
    }

    public override void Close()
    {
        closing.Cancel();
        socket.Dispose();
    }

    /// <summary>Tells all clients to go.</summary>
    public void SayFarewell()
    {
        foreach (var client in clients.Keys) socket.SendTo([2, 2, 2, 2], client);
    }

    /// <summary>Sends a message to everybody.</summary>
    public void Send(byte[] message)
    {
        foreach (var client in clients.Values)
            lock (client) client.Send(message);
    }

    private static uint Now() => (uint)Environment.TickCount64;

    private async Task Receive()
    {
        var datagram = new byte[65536];
        var message = new byte[65536];
        try
        {
            while (true)
            {
                var got = await socket.ReceiveFromAsync(datagram, SocketFlags.None, new IPEndPoint(IPAddress.Any, 0), closing.Token).ConfigureAwait(false);
                if (got.ReceivedBytes == ControlLength)
                {
                    if (datagram[0] == 0) Welcome(got.RemoteEndPoint);
                    continue;
                }

                if (!clients.TryGetValue(got.RemoteEndPoint, out var client)) continue;
                lock (client)
                {
                    client.Input(datagram.AsSpan(0, got.ReceivedBytes), Now());
                    while (client.Recv(message) is > 0 and var length) client.Send(message.AsSpan(0, length));
                    client.Update(Now());
                }
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or OperationCanceledException)
        {
            // Closed on purpose.
        }
    }

    private void Welcome(EndPoint client)
    {
        if (Conversation != 0) clients.GetOrAdd(client, _ => new(Conversation, (bytes, length) => socket.SendTo(bytes, length, SocketFlags.None, client)));
        socket.SendTo(BitConverter.GetBytes(Conversation), client);
    }

    private async Task Tick()
    {
        while (!closing.IsCancellationRequested)
        {
            await Task.Delay(Pause).ConfigureAwait(false);
            foreach (var client in clients.Values)
                lock (client)
                    if (!closing.IsCancellationRequested) client.Update(Now());
        }
    }
}
