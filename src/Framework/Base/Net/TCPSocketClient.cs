using System.Net;
using System.Net.Sockets;

namespace Zuz.Base;

/// <summary>
/// The connection to the game server over TCP. One thread finds the server, connects and then receives; another one sends. What happens
/// is told to the sink on these threads.
/// </summary>
public class TCPSocketClient : ISocketClient
{
    private const string Tag = "Net Debug";
    private const int ReadSize = 65536, LongestFarewell = 500;

    /// <summary>So long a server may say nothing to an attempt, or to what was sent.</summary>
    private const int Patience = 60_000;

    private readonly Queue<QueueNode<NetData>> waiting = new();
    private volatile Connection? connection;
    private ISocketSink? sink;
    private uint socketID;
    private int threads;

    public void SetSink(ISocketSink? sink) => this.sink = sink;

    public void SetSocketID(uint nSocketID) => socketID = nSocketID;

    /// <summary>Returns at once: the sink hears of the result, also when there is no such server.</summary>
    public void CreateConnection(string serverAddress, int port)
    {
        var made = new Connection();
        if (Interlocked.Exchange(ref connection, made) is { } old) TakeDown(old);
        made.Receiver = Start("Game server: receive", () => Work(made, serverAddress, port));
    }

    /// <summary>The message belongs to the client until the sink gets it back.</summary>
    public void Send(QueueNode<NetData> node)
    {
        lock (waiting)
        {
            waiting.Enqueue(node);
            Monitor.Pulse(waiting);
        }
    }

    /// <summary>Takes the connection down; its threads end by themselves.</summary>
    public void Disconnect()
    {
        Log.Warn("关闭TCPsocket：");
        if (connection is { } present) TakeDown(present);
    }

    /// <summary>Ends everything. The sink hears no more once this has returned.</summary>
    public void Close()
    {
        Log.Warn("Close socket：");
        Disconnect();
        if (connection is { } old)
        {
            // The threads may be waiting for the scripts, and these for them.
            LuaLock.Free(() =>
            {
                foreach (var thread in (Thread?[])[old.Sender, old.IsRunning ? old.Receiver : null])
                {
                    if (thread is null || thread == Thread.CurrentThread || thread.Join(LongestFarewell)) continue;
                    // On Windows a thread that reads goes on until the server hangs up, and a dead line never does.
                    old.Socket!.Dispose();
                    thread.Join();
                }
            });
            old.Socket?.Dispose();
        }

        connection = null;
        sink = null;
    }

    public bool CanClose() => Volatile.Read(ref threads) == 0;

    public bool IsConnected() => connection is { IsRunning: true, IsAborted: false };

    /// <summary>For patches.</summary>
    public void Update() { }

    private static Thread Start(string name, Action work)
    {
        // A sink that fails must not end the program.
        var thread = new Thread(() => work.Tell()) { IsBackground = true, Name = name };
        thread.Start();
        return thread;
    }

    private void TakeDown(Connection old)
    {
        bool isConnected;
        lock (waiting)
        {
            old.IsAborted = true;
            isConnected = old.IsRunning;
            waiting.Clear();
            Monitor.PulseAll(waiting);
        }

        try
        {
            if (isConnected) old.Socket?.Shutdown(SocketShutdown.Both);
            else old.Attempt.Cancel();
        }
        catch (ObjectDisposedException)
        {
            // It has just ended by itself.
        }
        catch (SocketException error)
        {
            if (error.SocketErrorCode != SocketError.NotConnected) Log.Error($"Disconnect error:{error}");
        }
    }

    /// <summary>A connection that was replaced has nobody to tell anything.</summary>
    private ISocketSink? SinkOf(Connection own) => own == connection ? sink : null;

    private void Work(Connection own, string host, int port)
    {
        if (!Connect(own, host, port)) return;
        try
        {
            own.Sender = Start("Game server: send", () => SendAll(own));
            Receive(own);
        }
        finally
        {
            End(own);
        }
    }

    private void End(Connection own)
    {
        lock (waiting)
        {
            own.IsRunning = false;
            Monitor.PulseAll(waiting);
        }

        Leave(own);
    }

    /// <summary>
    /// The last thread hangs up: a server may wait for that, or for somebody to read what it still writes. Earlier, it would hear of an
    /// error.
    /// </summary>
    private void Leave(Connection own)
    {
        if (Interlocked.Decrement(ref own.Threads) == 0) own.Socket?.Dispose();
        Interlocked.Decrement(ref threads);
    }

    private bool Connect(Connection own, string host, int port)
    {
        try
        {
            var proxy = Gateway.FindSocks(host, port);
            var addresses = Dns.GetHostAddresses(proxy?.IdnHost ?? IP.GetIpV6(host));
            Log.Warn("connection :" + addresses.FirstOrDefault()?.AddressFamily);
            Log.Warn("CreateConnection：");
            own.Attempt.CancelAfter(Patience);
            own.Socket = Gateway.Open(addresses, proxy is null ? port : Gateway.PortOf(proxy), own.Attempt.Token).GetAwaiter().GetResult();
            if (proxy is not null) Gateway.PassSocks(own.Socket, proxy, host, port, own.Attempt.Token).GetAwaiter().GetResult();
            NoticeSilence(own.Socket);
        }
        catch (Exception error)
        {
            own.Socket?.Dispose();
            if (!Begin(own, 1)) return false;
            try
            {
                var reason = error is OperationCanceledException ? new SocketException((int)SocketError.TimedOut) : error;
                LogDebug.LogError("Connected error:" + reason.Message, Tag);
                SinkOf(own)?.OnConnectError(socketID, SOCKET_ERROR.SOCKET_ERROR_CONNECT_FAIL);
            }
            finally
            {
                End(own);
            }

            return false;
        }

        Log.Warn("Connected：");
        if (Begin(own, 2)) return true;
        own.Socket.Dispose();
        return false;
    }

    /// <summary>After a sleep or a change of network nothing else tells that the line has gone; here it takes a minute.</summary>
    private static void NoticeSilence(Socket socket)
    {
        const int pause = 15, interval = 5, tcp = 6, userTimeout = 18;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, pause);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, interval);
        // It would go on for a quarter of an hour with what is on its way.
        if (OperatingSystem.IsLinux()) socket.SetRawSocketOption(tcp, userTimeout, BitConverter.GetBytes(Patience));
    }

    /// <summary>From here on <see cref="Close"/> waits for the threads; false when nobody wants this connection any more.</summary>
    private bool Begin(Connection own, int count)
    {
        lock (waiting)
        {
            if (own.IsAborted) return false;
            own.IsRunning = true;
            own.Threads = count;
            Interlocked.Add(ref threads, count);
            // What was sent before there was a connection was meant for another one.
            waiting.Clear();
            return true;
        }
    }

    private void Receive(Connection own)
    {
        var pool = new MemPool();
        var buffer = new byte[ReadSize];
        var packer = own.Packer;
        var reads = 0;
        pool.Create();
        try
        {
            SinkOf(own)?.OnConnect(socketID);
            lock (waiting)
            {
                own.IsAnnounced = true;
                Monitor.PulseAll(waiting);
            }

            while (own.Socket!.Receive(buffer) is > 0 and var count)
            {
                reads++;
                try
                {
                    packer.Unpack(buffer, count, pool);
                }
                finally
                {
                    // Messages before a damaged one are whole.
                    while (packer.RecvQueue.Pop() is { } message)
                    {
                        SinkOf(own)?.OnReceive(socketID, message.item!.data!, 0, message.item.nLen);
                        packer.Recycle(message, pool);
                    }
                }

                if (own.IsAborted) break;
            }

            Tell(own, null);
        }
        catch (Exception error) when (own.IsAborted && error is SocketException or ObjectDisposedException)
        {
            Tell(own, null);
        }
        catch (Exception error)
        {
            LogDebug.LogError("ThreadReceive error:" + error, Tag);
            if (error is SocketException problem)
                Log.Warn($"ThreadReceive error>>:{problem.ErrorCode} {problem.SocketErrorCode} {problem.Message} {reads}");
            Tell(own, SOCKET_ERROR.SOCKET_ERROR_CONNECT_ERROR);
        }

        packer.Release(pool);
    }

    /// <summary>Each connection is lost once, whoever notices first.</summary>
    private void Tell(Connection own, SOCKET_ERROR? reason)
    {
        var isTold = Interlocked.Exchange(ref own.IsLost, true);
        // Not before: the other thread would take an error for a line that was closed.
        if (reason is not null) own.IsAborted = true;
        if (isTold) return;
        if (reason is { } known) SinkOf(own)?.OnConnectError(socketID, known);
        else SinkOf(own)?.OnClose(socketID);
    }

    private void SendAll(Connection own)
    {
        var frame = new byte[NetData.MAX_NET_PACKAGE_SIZE + 1024];
        try
        {
            while (Next(own) is { } node)
            {
                var problem = (string?)null;
                try
                {
                    problem = Send(own, node.item!.Data!.item!, frame);
                    SinkOf(own)?.OnFinishSendData(node);
                }
                catch (Exception error)
                {
                    // A record without data or a sink that fails must not keep back what comes after it.
                    Log.Error($"_ThreadSend error:{error}");
                }

                if (problem is null) continue;

                // Half a message has left, so no other may follow.
                if (!own.IsAborted) Log.Error($"Send message error:{problem}");
                Tell(own, SOCKET_ERROR.SOCKET_ERROR_CONNECT_ERROR);
                own.Socket!.Dispose();
                break;
            }
        }
        finally
        {
            Leave(own);
        }
    }

    private QueueNode<NetData>? Next(Connection own)
    {
        lock (waiting)
        {
            // Whoever heard of a loss first, and then of the connection, would wait for ever.
            while ((waiting.Count == 0 || !own.IsAnnounced) && own is { IsAborted: false, IsRunning: true }) Monitor.Wait(waiting);
            return own is { IsAborted: false, IsRunning: true } ? waiting.Dequeue() : null;
        }
    }

    /// <summary>Sends a message piece by piece; one whose last piece is a whole one needs a mark for its end.</summary>
    private static string? Send(Connection own, ByteData message, byte[] frame)
    {
        try
        {
            var at = 0;
            var piece = 0;
            do
            {
                piece = Math.Min(NetData.MAX_NET_PACKAGE_SIZE - 1, message.nLen - at);
                Write(own, message.data!, at, piece, frame);
                at += piece;
            }
            while (at < message.nLen);
            if (piece == NetData.MAX_NET_PACKAGE_SIZE - 1) Write(own, Padding, 0, Padding.Length, frame);
            return null;
        }
        catch (SocketException error)
        {
            return error.SocketErrorCode.ToString();
        }
        catch (ObjectDisposedException)
        {
            return nameof(SocketError.OperationAborted);
        }
    }

    private static readonly byte[] Padding = BitConverter.GetBytes(NetData.COMBIN_SEND_PADDING);

    private static void Write(Connection own, byte[] data, int at, int length, byte[] frame)
    {
        var left = own.Packer.Pack(data, at, length, frame, 0);
        for (var sent = 0; sent < left;) sent += own.Socket!.Send(frame, sent, left - sent, SocketFlags.None);
    }

    /// <summary>One attempt and what came of it; a client that connects anew leaves the old one to its threads.</summary>
    private sealed class Connection
    {
        public readonly TcpPacker Packer = new();
        public readonly CancellationTokenSource Attempt = new();
        public volatile Socket? Socket;
        public volatile bool IsAborted;
        public volatile bool IsRunning;
        public bool IsAnnounced;
        public bool IsLost;
        public int Threads;
        public Thread? Receiver;
        public Thread? Sender;
    }
}
