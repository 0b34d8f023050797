using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Zuz.Base;
using Task = System.Threading.Tasks.Task;

namespace Client.Service;

/// <summary>
/// A game server on a port of its own. It sends every message back as it came, with both ends exchanged, and can be asked by a message for a
/// few other things. It has its own reading of the format, so that a mistake in the client shows.
/// </summary>
public sealed class GameServer : Feature
{
    /// <summary>Actions that mean something; all others are echoed.</summary>
    public const uint HangUp = 1000, EchoPacked = 1001;

    private const int HeadLength = 8, WholePiece = 16383, LastSessionAction = 399;
    private const int PackedFlag = 0x8000;

    /// <summary>Of a message. Any web page can send some.</summary>
    private const int Most = 16 << 20;

    private static readonly byte[] Padding = [0xDD, 0xBA, 0xDD, 0xBA];

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentDictionary<TcpClient, uint> clients = new();
    private int sessions;

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>How many clients are connected now.</summary>
    public int Count => clients.Count;

    public override void Open(LocalService service)
    {
        listener.Start();
        service.On("/game", visit => visit.Send($"127.0.0.1:{Port}"), "where the game server is");
        _ = Listen(listener, Serve);
    }

    public override void Close()
    {
        listener.Stop();
        CutOff();
    }

    /// <summary>Ends all connections.</summary>
    public void CutOff()
    {
        foreach (var client in clients.Keys)
        {
            // Whoever writes to everybody must not meet it again.
            clients.TryRemove(client, out _);
            client.Close();
        }
    }

    /// <summary>Sends bytes as they are to everybody.</summary>
    public void SendRaw(ReadOnlySpan<byte> bytes)
    {
        foreach (var client in clients.Keys) client.Client.Send(bytes);
    }

    /// <summary>A message as the server writes it.</summary>
    /// <param name="session">Only stands in messages of low actions.</param>
    public static byte[] Message(byte from, byte to, ushort module, uint action, uint session, ReadOnlySpan<byte> body)
    {
        var head = action <= LastSessionAction ? HeadLength + 4 : HeadLength;
        var message = new byte[head + body.Length];
        message[0] = from;
        message[1] = to;
        BinaryPrimitives.WriteUInt16LittleEndian(message.AsSpan(2), module);
        BinaryPrimitives.WriteUInt32LittleEndian(message.AsSpan(4), action);
        if (head > HeadLength) BinaryPrimitives.WriteUInt32LittleEndian(message.AsSpan(HeadLength), session);
        body.CopyTo(message.AsSpan(head));
        return message;
    }

    /// <summary>Cuts a message into frames.</summary>
    public static byte[] Frames(ReadOnlySpan<byte> message, bool isPacked = false)
    {
        var stream = new MemoryStream();
        while (true)
        {
            var piece = message[..Math.Min(WholePiece, message.Length)];
            message = message[piece.Length..];
            Write(stream, piece, isPacked);
            if (piece.Length < WholePiece) return stream.ToArray();
            if (message.Length > 0) continue;
            Write(stream, Padding, false);
            return stream.ToArray();
        }
    }

    private static void Write(MemoryStream stream, ReadOnlySpan<byte> piece, bool isPacked)
    {
        var flag = 0;
        if (isPacked)
        {
            MiniLZO.Compress(piece.ToArray(), out var packed);
            // What does not become shorter goes as it is.
            if (packed.Length < piece.Length)
            {
                piece = packed;
                flag = PackedFlag;
            }
        }

        stream.Write([(byte)piece.Length, (byte)((piece.Length | flag) >> 8)]);
        stream.Write(piece);
    }

    private async Task Serve(TcpClient client)
    {
        using var _ = client;
        client.NoDelay = true;
        var session = (uint)Interlocked.Increment(ref sessions);
        clients[client] = session;
        try
        {
            var stream = client.GetStream();
            var reader = new BufferedStream(stream);
            while (await Read(reader).ConfigureAwait(false) is { } message)
                if (!await Answer(stream, message, session).ConfigureAwait(false)) break;
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException)
        {
            // The other side has gone, or was cut off.
        }

        clients.TryRemove(client, out var _);
    }

    private static async Task<bool> Answer(NetworkStream stream, byte[] message, uint session)
    {
        var module = BinaryPrimitives.ReadUInt16LittleEndian(message.AsSpan(2));
        var action = BinaryPrimitives.ReadUInt32LittleEndian(message.AsSpan(4));
        switch (action)
        {
            case HangUp: return false;
            default:
                var answer = Message(message[1], message[0], module, action, session, message.AsSpan(HeadLength));
                await stream.WriteAsync(Frames(answer, action == EchoPacked)).ConfigureAwait(false);
                return true;
        }
    }

    private static async Task<byte[]?> Read(Stream stream)
    {
        var message = new MemoryStream();
        while (true)
        {
            var head = new byte[2];
            if (await stream.ReadAtLeastAsync(head, 2, false).ConfigureAwait(false) < 2) return null;
            var piece = new byte[head[0] | (head[1] << 8)];
            await stream.ReadExactlyAsync(piece).ConfigureAwait(false);
            var isPadding = message.Length > 0 && piece.AsSpan().SequenceEqual(Padding);
            if (!isPadding) message.Write(piece);
            if (message.Length > Most) return null;
            if (piece.Length != WholePiece) return message.ToArray();
        }
    }
}
