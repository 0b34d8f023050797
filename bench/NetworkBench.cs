/*
 * Measures three stages of receiving messages: the client's socket over loopback, the unpacker on
 * bytes already in memory, and delivery to a Lua function. Line is the far end for the first: it
 * accepts the client and a bare socket on one listener, sends prepared batches to either, and
 * blocks in Receive until the client has reported the expected count. Unpacking and Scripts make
 * their input in memory, so no sender's speed enters into them.
 */
using System.Net;
using System.Net.Sockets;
using Client.Service;
using Engine.Lua;
using Zuz.Base;
using Zuz.Script;

namespace Bench;

[Area("network")]
public static class NetworkBench
{
    private const int Small = 64, Large = 1 << 20;

    public static IEnumerable<Measure> Receiving()
    {
        const int many = 100_000;
        var small = new Line(GameServer.Frames(new byte[Small]), many, 1000);
        var reader = new BinaryReader(new BufferedStream(small.ConnectBare(), 65536));
        yield return new("100,000 messages of 64 bytes", small.Receive, "stream and binary reader, an array for each", () =>
        {
            small.Send(1);
            // A two-byte length and then its payload; reading exactly as many messages as Send
            // writes leaves the stream at the start of a message for the next run.
            for (var i = 0; i < many; i++) reader.ReadBytes(reader.ReadUInt16());
        }, 3);
    }

    /// <summary>Without the line: what the system takes for a gigabyte swings more than what is done with it here.</summary>
    public static IEnumerable<Measure> Unpacking()
    {
        var packer = new TcpPacker();
        var pool = new MemPool();
        var copy = new byte[2 * Large];
        var pieces = GameServer.Frames(new byte[Large]).Chunk(65536).ToArray();
        pool.Create();
        yield return new("a message of 1 MB", () =>
        {
            foreach (var piece in pieces) packer.Unpack(piece, piece.Length, pool);
            // Popping in each run keeps the queue from growing, and Recycle gets the message
            // together with the pool that Unpack was given.
            packer.Recycle(packer.RecvQueue.Pop()!, pool);
        }, "a copy of what was received", () =>
        {
            var at = 0;
            foreach (var piece in pieces)
            {
                piece.CopyTo(copy, at);
                at += piece.Length;
            }
        }, 1.4);
    }

    public static IEnumerable<Measure> Scripts()
    {
        const int portion = 50;
        // These live only until the enumeration moves on, so the measure below must be run before
        // the next one is asked for, as the main loop does.
        using var stage = new Stage();
        using var lua = new LuaRuntime();
        lua.Run("sum = 0 function message(from, to, module, action, session, body) sum = sum + #body end function connected() end");
        Net net;
        using (stage.World.Use()) net = stage.World.Create<Net>("Net");
        net.RegistMessageFunction(lua.Get<LuaFunction>("message"));
        // Nobody is there; what arrives is made here.
        net.Connect("127.0.0.1", 1, 1, lua.Get<LuaFunction>("connected")!);
        var message = GameServer.Message(1, 2, 3, 500, 0, new byte[Small]);
        var bare = lua.Get<Action<int, int, int, int, int, byte[]>>("message")!;
        var body = new byte[Small];
        yield return new("50 messages to a script", () =>
        {
            for (var i = 0; i < portion; i++) net.OnReceive(net.m_nCurSocketID, message, 0, message.Length);
            net.ProccessMessage();
        }, "50 calls of its function", () =>
        {
            for (var i = 0; i < portion; i++) bare(1, 2, 3, 500, 0, body);
        }, 3);
    }

    /// <summary>A sender and two who listen to it: the client, and something simpler.</summary>
    private sealed class Line : ISocketSink
    {
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);
        private readonly TCPSocketClient client = new();
        private readonly Socket[] ends = new Socket[2];
        private readonly SemaphoreSlim isDone = new(0);
        private readonly byte[] batch;
        private readonly int count, batches;
        private int received;

        /// <param name="atOnce">How many frames go out in one write.</param>
        public Line(byte[] frames, int count, int atOnce)
        {
            this.count = count;
            // count must be a multiple of atOnce: 100,000 / 1,000 gives 100 batches, while a
            // remainder would be cut off and Receive would wait for ever.
            batches = count / atOnce;
            batch = [.. Enumerable.Repeat(frames, atOnce).SelectMany(bytes => bytes)];
            listener.Start();
            client.SetSink(this);
            client.CreateConnection("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
            ends[0] = listener.AcceptSocket();
        }

        /// <summary>
        /// Fills ends[1], so it has to be called before Send(1).
        /// </summary>
        public NetworkStream ConnectBare()
        {
            var other = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            other.Connect(listener.LocalEndpoint);
            ends[1] = listener.AcceptSocket();
            return new(other);
        }

        /// <summary>
        /// Sends from a pool thread so that the caller can read meanwhile; a blocking send on the
        /// reader's own thread could fill the socket buffers and never return.
        /// </summary>
        public void Send(int end) => System.Threading.Tasks.Task.Run(() =>
        {
            for (var i = 0; i < batches; i++) ends[end].Send(batch);
        });

        public void Receive()
        {
            // Reset before sending, because messages may be counted as soon as the first batch is
            // out.
            received = 0;
            Send(0);
            isDone.Wait();
        }

        public void OnReceive(uint nSocketID, byte[] buffer, int nOffset, int size)
        {
            if (++received == count) isDone.Release();
        }

        public void OnConnect(uint nSocketID) { }
        public void OnClose(uint nSocketID) { }
        public void OnConnectError(uint nSocketID, SOCKET_ERROR eReason) => throw new IOException(eReason.ToString());
        public void OnReconnect(uint nSocketID) { }
        public void OnFinishSendData(QueueNode<NetData> node) { }
    }
}
