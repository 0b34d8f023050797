/*
 * Joins three threads around one UDP socket. Receive looks up the host, connects the socket and
 * pushes datagrams into received; update, meant to run once a frame, feeds them to kcp and gives
 * whole messages to the sink; what kcp or SendControl wants to send passes through PushSend and
 * outgoing to SendAll. The two socket threads report failures through problem, which the next
 * update turns into OnConnectError. CreateConnection starts both threads, and Close ends the use,
 * waiting for the sender before it frees the socket and the buffers.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Zuz.Base;

/// <summary>
/// The connection to the game server over UDP. It asks for a conversation until the server names one; from then on a <see cref="Kcp"/>
/// makes sure that every message arrives. All of that happens on the game thread, in <see cref="Update()"/>.
/// </summary>
public class UDPSocketClient : ISocketClient
{
    public const uint CONNECT_TIMEOUT = 5000;
    public const uint RESEND_CONNECT = 500;
    public const uint RECEIVE_TIMEOUT = 10000;
    public const uint RESEND_HEART = 1000;
    /// <summary>
    /// Frames, needed on top of RECEIVE_TIMEOUT: at 10 frames a second 300 take 30 s, so silence is
    /// noticed only then; at 60 they take 5 s and the 10 s decide.
    /// </summary>
    public const uint RECEIVE_FRAME_OUT = 300;

    private const int LongestMessage = 16384;
    private const int LongestDatagram = 65536;

    /// <summary>Datagrams that wait for the next frame. Many more than are ever under way; the server sends again what was dropped.</summary>
    private const int MostWaiting = 1024;

    private const int ControlLength = 4;
    private const int LongestSilence = 2000;

    private static readonly byte[] Handshake = [0, 0, 0, 0], Heartbeat = [1, 1, 1, 1], Farewell = [2, 2, 2, 2];

    public static readonly DateTime utc_time = DateTime.UnixEpoch;

    /// <summary>
    /// Used again for each message, so the sink must copy what it needs beyond OnReceive.
    /// </summary>
    private readonly byte[] message = new byte[LongestMessage];
    private readonly SwitchQueue<byte[]> received = new(128);
    private readonly Queue<QueueNode<ByteData>> outgoing = new();
    private readonly ThreadDataSwap buffers = new();

    private ISocketSink? sink;
    private uint socketID;
    private volatile Socket? socket;
    private Kcp? kcp;
    private Thread? sender;
    private bool mustTick;
    private uint nextTick;
    private bool isConnecting;
    private uint connectStart;
    private uint lastSent;
    private uint lastReceived;
    private uint frame;
    private uint frameOfLastReceived;
    private volatile bool isConnected;
    /// <summary>
    /// Set by Disconnect and not taken back by reset_state, which is why a client serves one
    /// connection.
    /// </summary>
    private volatile bool isAborted;
    private volatile bool isSending;

    /// <summary>What went wrong on another thread.</summary>
    private volatile string? problem;

    public UDPSocketClient() => buffers.Create();

    /// <summary>Milliseconds; they wrap around every 49 days, and go on evenly when somebody sets the clock.</summary>
    public static uint iclock() => (uint)(long)(UtilityTool.startTime - utc_time + UtilityTool.SinceStart).TotalMilliseconds;

    public void SetSink(ISocketSink? sink) => this.sink = sink;

    public void SetSocketID(uint nSocketID) => socketID = nSocketID;

    /// <summary>Returns at once; each client is good for one connection.</summary>
    public void CreateConnection(string serverAddress, int port)
    {
        socket?.Dispose();
        reset_state();
        isConnecting = true;
        connectStart = iclock();
        lastReceived = iclock();
        new Thread(() => Receive(serverAddress, port)) { IsBackground = true, Name = "Game server: UDP receive" }.Start();
        isSending = true;
        sender = new(SendAll) { IsBackground = true, Name = "Game server: UDP send" };
        sender.Start();
    }

    /// <summary>Records go over TCP only.</summary>
    public void Send(QueueNode<NetData> node) =>
        throw new NotSupportedException("public void Send(QueueNode<NetData> node) not implemented!");

    public void Send(byte[] data, int nSize)
    {
        if (!isConnected) return;
        if (kcp is null)
        {
            Log.Warn("TCP::Send()-->mKcp==null");
            return;
        }

        if (!kcp.Send(data.AsSpan(0, nSize))) Log.Error($"A message of {nSize} bytes cannot go over UDP.");
        mustTick = true;
    }

    public void Update() => update(iclock());

    /// <param name="current">The time, see <see cref="iclock"/>.</param>
    public void update(uint current)
    {
        frame++;
        // Fail clears both flags, so a problem is reported once although the text stays.
        if (problem is { } text && (isConnecting || isConnected))
        {
            Fail(isConnecting ? SOCKET_ERROR.SOCKET_ERROR_CONNECT_FAIL : SOCKET_ERROR.SOCKET_ERROR_CONNECT_ERROR, text);
            return;
        }

        if (isConnecting)
        {
            Connect(current);
            // The silence of the server counts from the last frame of connecting, not from the
            // first request.
            lastReceived = current;
            frameOfLastReceived = frame;
        }

        if (!isConnected) return;
        process_recv_queue(current);
        // The sink may have closed the connection while it took messages; Close also sets kcp to
        // null.
        if (kcp is null || !isConnected) return;
        // The signed difference survives the wrap of the clock: current 3 and nextTick 4294967295
        // give 4, so it is due; 100 and 110 give -10, so it is not.
        if (mustTick || (int)(current - nextTick) >= 0)
        {
            kcp.Update(current);
            nextTick = kcp.Check(current);
            mustTick = false;
        }

        if (receive_timeout(current))
        {
            // Queued before Fail sets isAborted; SendAll empties the queue before it ends, so the
            // farewell still gets its turn.
            send_disconnect_packet();
            Fail(SOCKET_ERROR.SOCKET_ERROR_CLIENT_HANDSHAKE_TIMEOUT, "send disconnect data....");
        }
        else if (need_send_heart_packet(current))
        {
            lastSent = current;
            send_heart_packet();
        }
    }

    /// <summary>
    /// Unsigned subtraction is right across the wrap: a start at 4294967290 and a time of 5 give 11
    /// ms. The time for the host lookup counts too.
    /// </summary>
    public bool connect_timeout(uint current) => current - connectStart > CONNECT_TIMEOUT;

    /// <summary>Slow frames alone are no silence of the server.</summary>
    public bool receive_timeout(uint current) =>
        current - lastReceived > RECEIVE_TIMEOUT && frame - frameOfLastReceived > RECEIVE_FRAME_OUT;

    public bool need_send_connect_packet(uint current) => current - lastSent > RESEND_CONNECT;

    public bool need_send_heart_packet(uint current) => current - lastSent > RESEND_HEART;

    public void send_hand_shake_packet() => SendControl(Handshake);

    public void send_heart_packet() => SendControl(Heartbeat);

    public void send_disconnect_packet() => SendControl(Farewell);

    public void PushSend(byte[] data, int nLen)
    {
        buffers.Update();
        var node = buffers.Aloc(nLen);
        // The copy lets callers reuse data at once and keeps the shared control arrays out of the
        // recycled buffers.
        Buffer.BlockCopy(data, 0, node.item!.data!, 0, nLen);
        node.item.nLen = nLen;
        lock (outgoing)
        {
            outgoing.Enqueue(node);
            Monitor.Pulse(outgoing);
        }
    }

    /// <summary>Looks for the server's answer, which names the conversation.</summary>
    public void process_connect_packet()
    {
        received.Switch();
        if (received.Empty()) return;
        var answer = received.Pop();
        // The first four bytes, lowest first: 16, 39, 0, 0 give 10000. A shorter answer counts as
        // 0, which is not accepted as a conversation, so both end the attempt.
        var conversation = answer.Length < ControlLength ? 0 : BinaryPrimitives.ReadUInt32LittleEndian(answer);
        if (conversation == 0)
        {
            Fail(SOCKET_ERROR.SOCKET_ERROR_CONNECT_FAIL, "inlvaid connect back packet");
            return;
        }

        init_kcp(conversation);
        isConnecting = false;
        isConnected = true;
        // Comes last, so that the sink can already call Send.
        sink?.OnConnect(socketID);
    }

    public void init_kcp(uint conv) => kcp = new(conv, PushSend);

    public void process_recv_queue(uint current)
    {
        received.Switch();
        if (received.Empty()) return;
        while (!received.Empty())
        {
            var datagram = received.Pop();
            mustTick = true;
            // Longer datagrams belong to kcp; of the short ones only the farewell acts, and the
            // rest, such as heartbeats, just show that the server lives.
            if (datagram.Length > ControlLength)
            {
                kcp!.Input(datagram, current);
                if (!TakeMessages()) return;
            }
            else if (datagram.AsSpan().SequenceEqual(Farewell))
            {
                Fail(SOCKET_ERROR.SOCKET_ERROR_SERVER_HANDSHAKE_DISCONNECT, "recive disconnect data....");
                return;
            }
        }

        lastReceived = current;
        frameOfLastReceived = frame;
    }

    public void OnData(byte[] buf)
    {
        if (received.Count < MostWaiting) received.Push(buf);
    }

    /// <summary>
    /// Stops only the state and the sender's waiting; the socket stays open for what is queued,
    /// until Close.
    /// </summary>
    public void Disconnect()
    {
        isConnecting = false;
        isConnected = false;
        lock (outgoing)
        {
            // With the flag set inside the lock, SendAll cannot check it, miss the pulse and then
            // wait.
            isAborted = true;
            // What still waits may be the farewell.
            Monitor.PulseAll(outgoing);
        }
    }

    public void Close()
    {
        Disconnect();
        // The thread may be waiting for the scripts, and these for it.
        if (sender is { } thread) LuaLock.Free(thread.Join);
        // Only after the join, since SendAll still uses the socket and recycles into buffers.
        // Disposal also breaks the blocking call in Receive.
        socket?.Dispose();
        reset_state();
        buffers.Release();
        sender = null;
        socket = null;
        sink = null;
    }

    public void reset_state()
    {
        mustTick = false;
        nextTick = 0;
        isConnecting = false;
        isConnected = false;
        connectStart = 0;
        lastSent = 0;
        received.Clear();
        kcp = null;
    }

    public bool CanClose() => !isSending;

    public string dump_bytes(byte[] buf, int size) =>
        string.Concat(buf.Take(size).Select(value => value.ToString(CultureInfo.InvariantCulture) + " "));

    private void Connect(uint current)
    {
        if (connect_timeout(current))
        {
            Fail(SOCKET_ERROR.SOCKET_ERROR_CONNECT_FAIL, "No answer from the game server.");
            return;
        }

        if (socket is not null && need_send_connect_packet(current))
        {
            lastSent = current;
            send_hand_shake_packet();
        }

        process_connect_packet();
    }

    /// <summary>
    /// False as soon as the connection has ended; the caller must then leave kcp alone.
    /// </summary>
    private bool TakeMessages()
    {
        while (kcp!.PeekSize() is >= 0 and var size)
        {
            if (size > message.Length)
            {
                Fail(SOCKET_ERROR.SOCKET_ERROR_CONNECT_ERROR, $"The game server sent a message of more than {message.Length} bytes.");
                return false;
            }

            kcp.Recv(message);
            sink?.OnReceive(socketID, message, 0, size);
            // The sink may have closed the connection.
            if (!isConnected) return false;
        }

        return true;
    }

    private void Fail(SOCKET_ERROR reason, string text)
    {
        Log.Warn(text);
        // Before the sink hears of it, so that it finds the connection closed and may call Close
        // itself.
        Disconnect();
        sink?.OnConnectError(socketID, reason);
    }

    private void SendControl(byte[] datagram)
    {
        if (socket is not null) PushSend(datagram, datagram.Length);
    }

    private void Receive(string host, int port)
    {
        try
        {
            var address = Dns.GetHostAddresses(IP.GetIpV6(host)).FirstOrDefault()
                ?? throw new SocketException((int)SocketError.HostNotFound);
            var made = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            made.Connect(address, port);
            socket = made;
            // A Close during the host lookup found no socket to dispose, so it is done here; the
            // Receive below then throws and ends the thread.
            if (isAborted) made.Dispose();
            // The slice is a new array of just the received bytes, so buffer can be filled again.
            // Only an exception ends the loop.
            for (var buffer = new byte[LongestDatagram]; ;) OnData(buffer[..made.Receive(buffer)]);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or ArgumentException)
        {
            problem = error.Message;
        }
    }

    private void SendAll()
    {
        while (true)
        {
            QueueNode<ByteData>? node;
            lock (outgoing)
            {
                if (outgoing.Count == 0 && !isAborted) Monitor.Wait(outgoing, LongestSilence);
                // Takes before it looks at isAborted: after Disconnect the rest is still sent. No
                // node without an abort means that the wait ran out.
                if (!outgoing.TryDequeue(out node) && isAborted) break;
            }

            try
            {
                // Without a socket nothing is sent, and as a comparison with null is false, no
                // error is logged.
                if (node is null) socket?.Send(isConnected ? Heartbeat : Handshake);
                else if (socket?.Send(node.item!.data!, node.item.nLen, SocketFlags.None) < node.item!.nLen)
                    Log.Error("Send message error: num==");
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                problem = error.Message;
            }

            if (node is not null) buffers.Recycle(ref node);
        }

        isSending = false;
    }
}
