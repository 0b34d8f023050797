/*
 * Carries numbered messages over a TCP connection and brings what arrives back to the game.
 * RPCData builds a message for sending and also collects one that comes in, first its header and
 * then its body. RPCReceiver cuts the incoming stream into such messages, since a read may end
 * anywhere. RPCClient connects, reads and writes in tasks of its own; its results travel as
 * RPCClientMsg through the Runloop, whose Operate calls OnRunLoop and so the callbacks. The field
 * m_client decides which connection is the current one, and a task that no longer matches it falls
 * silent.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;
using K4os.Compression.LZ4;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Network.RPC;

public static class ProtocalType
{
    /// <summary>
    /// Single bits that can be joined: a packed JSON message carries 1 | 4 = 5. Test them with
    /// &amp;, as AppendBodyData does.
    /// </summary>
    public const byte JSON = 1, PROTOBUF = 2, LZ4 = 4;
}

public enum RPCMsgType
{
    Unknow = 0,
    ConnectResult = 1,
    Disconnnect = 2,
    OneRPCDataFinish = 3,
    RPCDestory = 4,
}

public static class Converter
{
    /// <summary>
    /// Swaps the bytes only on a little-endian machine, where 0x1234 becomes 0x3412. Swapping twice
    /// gives the first value back, so it serves both directions.
    /// </summary>
    public static ushort GetBigEndian(ushort value) => BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(value) : value;

    public static uint GetBigEndian(uint value) => BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(value) : value;
}

/// <summary>
/// A message: its number, what it holds, the size of its body and a command, all with the high byte first, and then the body.
/// Long bodies are packed, after their plain size.
/// </summary>
public sealed class RPCData
{
    public const int HeadFixSize = 7, LZ4MinSize = 1024;
    private const int m_fixLz4RawBodySize = 4;

    /// <summary>A packed byte cannot stand for more.</summary>
    private const int MostPerByte = 255;

    /// <summary>
    /// Shared by all messages and raised before use, so the first number is 2. The cast to ushort
    /// lets it wrap: after 65535 comes 0.
    /// </summary>
    private static int m_userReqId = 1;

    /// <summary>
    /// Plays three parts: the whole message after SetData, the header while one arrives, and then
    /// the body, which is replaced by its plain form if it came packed.
    /// </summary>
    private byte[] full = new byte[HeadFixSize];
    private int m_headCopySize, m_bodyCopySize;

    /// <summary>All of a message to send; the body of one that came.</summary>
    public ReadOnlySpan<byte> FullData => full;

    public bool IsHeaderFinished => m_headCopySize == HeadFixSize;

    /// <summary>
    /// An empty body is finished as soon as the header is, because 0 equals 0.
    /// </summary>
    public bool IsBodyFinished => IsHeaderFinished && m_bodyCopySize == BodySize;

    public ushort BodySize { get; private set; }

    public int HeadSize => HeadFixSize;

    public ushort ReqId { get; private set; }

    public ushort Cmd { get; set; }

    public byte MsgType { get; private set; } = ProtocalType.JSON;

    public static RPCData Create() => new();

    public void SetData(int cmd, string json)
    {
        var bytes = Encoding.UTF8.GetBytes(json);
        SetData(cmd, bytes, bytes.Length);
    }

    public void SetData(int cmd, byte[] data, int size)
    {
        var body = data[..size];
        var plainSize = size;
        MsgType = ProtocalType.JSON;
        // 1024 bytes still go plain, 1025 are packed. Encode writes behind the four bytes of the
        // plain size, into room for the worst case, and the range then cuts off what stayed
        // unused.
        if (size > LZ4MinSize)
        {
            var packed = new byte[m_fixLz4RawBodySize + LZ4Codec.MaximumOutputSize(size)];
            BinaryPrimitives.WriteInt32BigEndian(packed, plainSize);
            body = packed[..(m_fixLz4RawBodySize + LZ4Codec.Encode(body, packed.AsSpan(m_fixLz4RawBodySize)))];
            MsgType |= ProtocalType.LZ4;
        }

        // The size field has two bytes, so 65535 is the limit. It applies after packing: a longer
        // text passes if it shrinks enough. A refused message uses up no number.
        if (body.Length > ushort.MaxValue) throw new ArgumentException($"A message of {body.Length} bytes is too long.", nameof(data));
        ReqId = (ushort)Interlocked.Increment(ref m_userReqId);
        BodySize = (ushort)body.Length;
        Cmd = (ushort)cmd;
        full = new byte[HeadFixSize + body.Length];
        BinaryPrimitives.WriteUInt16BigEndian(full, ReqId);
        full[2] = MsgType;
        BinaryPrimitives.WriteUInt16BigEndian(full.AsSpan(3), BodySize);
        BinaryPrimitives.WriteUInt16BigEndian(full.AsSpan(5), Cmd);
        body.CopyTo(full, HeadFixSize);
    }

    /// <summary>Takes what is missing of the header, and tells how much that was.</summary>
    public int AppendHeaderData(byte[] data, int byteOffset, int size)
    {
        // Takes no more than the header lacks, as the rest belongs to the body. From pieces of 3
        // and 10 bytes it takes 3 and then 4, and leaves 6 to the caller.
        var taken = Math.Min(size, HeadFixSize - m_headCopySize);
        data.AsSpan(byteOffset, taken).CopyTo(full.AsSpan(m_headCopySize));
        m_headCopySize += taken;
        if (!IsHeaderFinished) return taken;
        ReqId = BinaryPrimitives.ReadUInt16BigEndian(full);
        MsgType = full[2];
        BodySize = BinaryPrimitives.ReadUInt16BigEndian(full.AsSpan(3));
        Cmd = BinaryPrimitives.ReadUInt16BigEndian(full.AsSpan(5));
        // The header fields have been read out by now, so its buffer can give way to one for the
        // body.
        full = new byte[BodySize];
        return taken;
    }

    public int AppendBodyData(byte[] data, int byteOffset, int size)
    {
        var taken = Math.Min(size, BodySize - m_bodyCopySize);
        data.AsSpan(byteOffset, taken).CopyTo(full.AsSpan(m_bodyCopySize));
        m_bodyCopySize += taken;
        // Happens on the piece that completes the body. Another call would try to unpack plain
        // bytes, so let go of a finished message, as RPCReceiver does.
        if (IsBodyFinished && (MsgType & ProtocalType.LZ4) != 0) full = Unpack(full);
        return taken;
    }

    public void Reset()
    {
        // After a message has come, full holds its body. It must have the size of a header again
        // before another one can be read into it.
        full = new byte[HeadFixSize];
        m_headCopySize = 0;
        m_bodyCopySize = 0;
        BodySize = 0;
        Cmd = 0;
    }

    public void Close() => Reset();

    private static byte[] Unpack(byte[] packed)
    {
        var size = packed.Length < m_fixLz4RawBodySize ? -1 : BinaryPrimitives.ReadInt32BigEndian(packed);
        // Checked before the allocation, so that a damaged size cannot claim huge memory: 10
        // packed bytes allow at most 2550. Fewer than four bytes give -1 and fail here too.
        if (size < 0 || size > (long)packed.Length * MostPerByte) throw new InvalidDataException("A packed message has no possible size.");
        var plain = new byte[size];
        if (LZ4Codec.Decode(packed.AsSpan(m_fixLz4RawBodySize), plain) != size) throw new InvalidDataException("A packed message is damaged.");
        return plain;
    }
}

/// <summary>Puts messages together from whatever pieces arrive.</summary>
public sealed class RPCReceiver
{
    private RPCData? m_curData;

    /// <summary>
    /// Nothing is read until the caller loops, and the loop has to reach its end before the buffer
    /// is filled again, or the rest of the piece is lost. A message cut off by the end of a piece
    /// waits in m_curData for the next call.
    /// </summary>
    public IEnumerable<RPCData> OnReceive(byte[] bytes, int size)
    {
        var at = 0;
        while (at < size)
        {
            var data = m_curData ??= RPCData.Create();
            if (!data.IsHeaderFinished) at += data.AppendHeaderData(bytes, at, size - at);
            if (!data.IsHeaderFinished) yield break;
            // Also runs with nothing left over. That is how a message of only a header, such as a
            // heartbeat, gets finished when it ends the piece.
            at += data.AppendBodyData(bytes, at, size - at);
            if (!data.IsBodyFinished) yield break;
            // Cleared before the message goes out, so that the next header starts a new object and
            // the receiver no longer touches this one.
            m_curData = null;
            yield return data;
        }
    }
}

/// <summary>Brings news of a connection to the game.</summary>
public sealed class RPCClientMsg : RunloopObserver
{
    public RPCMsgType MsgType { get; set; }

    public bool IsSuccess { get; set; }

    public RPCData? RPCData { get; set; }

    public RPCClient? RPCClient { get; set; }

    public override void Operate() => RPCClient?.OnRunLoop(this);

    public override void Reset()
    {
        MsgType = RPCMsgType.Unknow;
        IsSuccess = false;
        RPCData = null;
        RPCClient = null;
    }
}

/// <summary>A connection that carries messages both ways and shows from time to time that it lives.</summary>
public sealed class RPCClient
{
    public const int MaxRead = 8192;

    private readonly Runloop loop = Runloop.Instance;
    /// <summary>
    /// Work compares its own client with this one; a difference means that the connection was
    /// closed or replaced.
    /// </summary>
    private TcpClient? m_client;

    /// <summary>
    /// Goes through the setter, so the heartbeat timer starts with the object and not with the
    /// connection. OnHeartTimeReach does nothing while there is none.
    /// </summary>
    public RPCClient() => HeartTime = 15;

    public Action<bool>? OnConnectResultCallback { private get; set; }

    public Action? OnDisconnectCallback { private get; set; }

    public Action<ushort, string>? OnOneRPCDataFinishCallback { private get; set; }

    public bool IsConnected { get; private set; }

    public string Name { get; set; } = "";

    /// <summary>In seconds.</summary>
    public int SendTimeout { get; set; } = 10;

    public int RecvTimeout { get; set; } = 30;

    /// <summary>Answers with this command are not told.</summary>
    public ushort HeartCmd { get; set; }

    public int HeartTime
    {
        get;
        set
        {
            field = value;
            // Removed first, so that a new interval takes the place of the old timer.
            GameTimers.inst.Remove(OnHeartTimeReach);
            GameTimers.inst.Add(value, 0, OnHeartTimeReach);
        }
    }

    public void Connect(string host, int port)
    {
        DestoryOperate();
        IPV6Util.GetIpType(host, $"{port}", out var address, out var family);
        var client = m_client = new(family) { NoDelay = true, SendTimeout = SendTimeout * 1000, ReceiveTimeout = RecvTimeout * 1000 };
        _ = Work(client, address, port);
    }

    public void SendData(RPCData rpcData)
    {
        // Without a connection the message is dropped without notice. The bytes are copied because
        // a span cannot live on across the await in Write.
        if (m_client is { } client && IsConnected) _ = Write(client, rpcData.FullData.ToArray());
    }

    public void Close() => DestoryOperate();

    internal void OnRunLoop(RPCClientMsg message)
    {
        switch (message.MsgType)
        {
            case RPCMsgType.ConnectResult: OnConnectResultCallback?.Invoke(message.IsSuccess); break;
            case RPCMsgType.Disconnnect: OnDisconnectCallback?.Invoke(); break;
            case RPCMsgType.OneRPCDataFinish: OnOneRPCDataFinishCallback?.Invoke(message.RPCData!.Cmd,
                Encoding.UTF8.GetString(message.RPCData.FullData)); break;
            case RPCMsgType.RPCDestory: DestoryOperate(); break;
        }
    }

    /// <summary>Everything here happens on other threads; the game only sees what is posted.</summary>
    private async Task Work(TcpClient client, string host, int port)
    {
        try
        {
            await client.ConnectAsync(host, port).ConfigureAwait(false);
        }
        // A port that cannot be, or no host at all.
        catch (Exception error) when (error is SocketException or IOException or ObjectDisposedException or ArgumentException)
        {
            Log.Warn($"NetWorkError: {error}");
        }

        // Closed or replaced during the attempt, so nobody waits for this result any more.
        if (m_client != client) return;
        // A failed attempt arrives here too, with Connected false, and the game hears of both
        // outcomes through the same message.
        IsConnected = client.Connected;
        Post(RPCMsgType.ConnectResult, IsConnected);
        if (!IsConnected) return;
        try
        {
            var stream = client.GetStream();
            var buffer = new byte[MaxRead];
            var receiver = new RPCReceiver();
            // A read of zero bytes means that the other side has closed. The receiver copies what
            // it needs, so one buffer serves all reads.
            while (await stream.ReadAsync(buffer).ConfigureAwait(false) is > 0 and var size)
                foreach (var data in receiver.OnReceive(buffer, size))
                    if (data.Cmd != HeartCmd) Post(RPCMsgType.OneRPCDataFinish, true, data);
        }
        catch (Exception error) when (error is SocketException or IOException or ObjectDisposedException or InvalidDataException)
        {
            if (m_client == client) Log.Warn($"NetWorkError: {error}");
        }

        // Whoever closed it himself hears nothing of it.
        if (m_client != client) return;
        DestoryOperate();
        Post(RPCMsgType.Disconnnect, false);
    }

    /// <summary>
    /// A failure is only logged here. News of a lost connection comes from the reading in Work.
    /// </summary>
    private static async Task Write(TcpClient client, byte[] bytes)
    {
        try
        {
            await client.GetStream().WriteAsync(bytes).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or InvalidOperationException)
        {
            Log.Error($"NetWorkError: {error.Message}");
        }
    }

    private void OnHeartTimeReach(object? param)
    {
        if (!IsConnected) return;
        var beat = RPCData.Create();
        beat.SetData(HeartCmd, [], 0);
        SendData(beat);
    }

    private void DestoryOperate()
    {
        IsConnected = false;
        // The field is emptied before the close, so the read that fails because of it finds no
        // match in Work and reports nothing. The exchange hands the client to one caller, so two
        // threads do not both close it.
        Interlocked.Exchange(ref m_client, null)?.Close();
    }

    private void Post(RPCMsgType type, bool isSuccess, RPCData? data = null)
    {
        var message = loop.Make<RPCClientMsg>();
        message.MsgType = type;
        message.IsSuccess = isSuccess;
        message.RPCData = data;
        message.RPCClient = this;
        loop.AddObserver(message);
    }
}
