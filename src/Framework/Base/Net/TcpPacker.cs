using System.Buffers.Binary;

namespace Zuz.Base;

/// <summary>
/// Cuts the stream from the game server into messages. A frame is its length (2 bytes, the highest bit says that it is packed) and a piece
/// of a message; a piece of full length says that the message goes on in the next frame.
/// </summary>
public class TcpPacker : IPacker
{
    public const int CompressFlag = 0x8000;

    private const int LongestUnpacked = 17408;
    private const int LongestMessage = 64 << 20;
    private const int MostSpareBytes = 8 << 20;

    private static readonly int WholePiece = NetData.MAX_NET_PACKAGE_SIZE - 1;

    /// <summary>Buffers too large for the pool, which the next long messages take.</summary>
    private readonly Stack<QueueNode<ByteData>> spares = new();

    private int spareBytes;

    /// <summary>A frame whose end has not come yet, if it must be there as a whole.</summary>
    private QueueNode<ByteData>? begun;

    /// <summary>Of a piece that goes to its message as it comes: its length, and how much of it is still to come.</summary>
    private int pieceLength, pieceLeft;

    /// <summary>A message whose last piece has not come yet.</summary>
    private QueueNode<ByteData>? message;

    private QueueNode<ByteData>? unpacked;
    private uint classID;

    public TcpPacker() => RecvQueue.Create();

    public ThreadQueue<ByteData> RecvQueue { get; } = new();

    public void SetClassID(uint nClassID) => classID = nClassID;

    public uint GetClassID() => classID;

    /// <summary>Writes one frame.</summary>
    /// <returns>Its length; 0 when there is no room for it.</returns>
    public int Pack(byte[] inData, int inOffset, int inLen, byte[] outData, int outOffset)
    {
        if (outData.Length < inLen + NetData.MESSAGE_HEAD_LEN) return 0;
        BinaryPrimitives.WriteUInt16LittleEndian(outData.AsSpan(outOffset), (ushort)inLen);
        Buffer.BlockCopy(inData, inOffset, outData, outOffset + NetData.MESSAGE_LENFIELD_LEN, inLen);
        return inLen + NetData.MESSAGE_LENFIELD_LEN;
    }

    /// <returns>How many messages wait in <see cref="RecvQueue"/>.</returns>
    /// <exception cref="InvalidDataException">The stream is damaged; nothing after this can be trusted.</exception>
    public int Unpack(byte[] inData, int inLen, MemPool pool)
    {
        var head = NetData.MESSAGE_LENFIELD_LEN;
        for (var at = 0; at < inLen;)
        {
            if (pieceLeft > 0)
            {
                at += TakePart(inData, at, inLen, pool);
            }
            else if (begun is { item.nLen: > 0 })
            {
                at += Complete(begun, inData, at, inLen, pool);
            }
            else if (inLen - at >= head && inLen - at >= head + FrameLength(inData, at))
            {
                TakeFrame(inData, at, pool);
                at += head + FrameLength(inData, at);
            }
            else if (inLen - at >= head && !IsPacked(inData, at))
            {
                // What is there goes straight to its message.
                pieceLength = pieceLeft = FrameLength(inData, at);
                at += head;
            }
            else
            {
                begun = Resize(begun, inData, inLen - at, at, pool);
                break;
            }
        }

        return RecvQueue.Size();
    }

    /// <summary>Unpacks a piece. What comes out shorter than it went in is odd, yet it is used.</summary>
    public bool UnpackLZO(byte[] data, int size, int offset, MemPool pool)
    {
        var target = (unpacked ??= pool.Aloc(LongestUnpacked)).item!;
        MiniLZO.Decompress(data.AsSpan(offset, size), target.data, out var length);
        target.nLen = length;
        if (target.nLen >= size) return true;
        Log.Error($"error: packet decode size> org size:{target.nLen}>{size}");
        return false;
    }

    /// <summary>Appends bytes to a buffer, or to a larger one that takes its place.</summary>
    public QueueNode<ByteData> Resize(QueueNode<ByteData>? node, byte[]? data, int size, int offset, MemPool pool)
    {
        node ??= Take(size * 2, pool);
        var buffer = node.item!;
        if (buffer.data!.Length < buffer.nLen + size)
        {
            var larger = Take((buffer.nLen + size) * 2, pool);
            Buffer.BlockCopy(buffer.data, 0, larger.item!.data!, 0, buffer.nLen);
            larger.item.nLen = buffer.nLen;
            Recycle(node, pool);
            node = larger;
            buffer = larger.item;
        }

        if (data is null) return node;
        Buffer.BlockCopy(data, offset, buffer.data!, buffer.nLen, size);
        buffer.nLen += size;
        return node;
    }

    /// <summary>Takes back the buffer of a message that came out of <see cref="RecvQueue"/>.</summary>
    public void Recycle(QueueNode<ByteData> node, MemPool pool)
    {
        var size = node.item!.data!.Length;
        if (size <= MemPool.MAX_SIZE)
        {
            pool.Recycle(ref node);
        }
        else if (spares.Count == 0 || spareBytes + size <= MostSpareBytes)
        {
            spares.Push(node);
            spareBytes += size;
        }
    }

    public void Release(MemPool pool)
    {
        foreach (var node in (QueueNode<ByteData>?[])[begun, message, unpacked])
            if (node is { } held) pool.Recycle(ref held);
        begun = null;
        message = null;
        unpacked = null;
        spareBytes = 0;
        pieceLeft = 0;
        spares.Clear();
        RecvQueue.Release();
    }

    private static int FrameLength(byte[] data, int at) => BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(at)) & ~CompressFlag;

    private QueueNode<ByteData> Take(int size, MemPool pool)
    {
        if (size < MemPool.MAX_SIZE || !spares.TryPop(out var node)) return pool.Aloc(size);
        spareBytes -= node.item!.data!.Length;
        node.item.nLen = 0;
        return node.item.data.Length >= size ? node : pool.Aloc(size);
    }

    private static bool IsPacked(byte[] data, int at) => (data[at + 1] & (CompressFlag >> 8)) != 0;

    /// <summary>More of a piece whose beginning is in its message already.</summary>
    private int TakePart(byte[] data, int at, int end, MemPool pool)
    {
        var count = Math.Min(pieceLeft, end - at);
        message = Resize(message, data, count, at, pool);
        pieceLeft -= count;
        if (pieceLeft == 0) EndPiece(pieceLength, message.item!.data!, message.item.nLen - pieceLength, pieceLength);
        return count;
    }

    /// <summary>Adds to a frame that was begun only as much as it still needs.</summary>
    private int Complete(QueueNode<ByteData> frame, byte[] data, int at, int end, MemPool pool)
    {
        var head = NetData.MESSAGE_LENFIELD_LEN;
        var held = frame.item!.nLen;
        var whole = held < head ? head : head + FrameLength(frame.item.data!, 0);
        var count = Math.Min(whole - held, end - at);
        begun = frame = Resize(frame, data, count, at, pool);
        if (frame.item!.nLen < head || frame.item.nLen < head + FrameLength(frame.item.data!, 0)) return count;
        TakeFrame(frame.item.data!, 0, pool);
        frame.item.nLen = 0;
        return count;
    }

    private void TakeFrame(byte[] data, int at, MemPool pool)
    {
        var size = FrameLength(data, at);
        var start = at + NetData.MESSAGE_LENFIELD_LEN;
        if (!IsPacked(data, at))
        {
            message = Resize(message, data, size, start, pool);
            EndPiece(size, data, start, size);
            return;
        }

        if (!UnpackLZO(data, size, start, pool)) Log.Error("error: Unpack failure ");
        message = Resize(message, unpacked!.item!.data!, unpacked.item.nLen, 0, pool);
        EndPiece(unpacked.item.nLen, data, start, size);
    }

    /// <param name="length">Of the piece that was added last.</param>
    /// <param name="data">Holds the piece as it was received, from <paramref name="start"/> on.</param>
    private void EndPiece(int length, byte[] data, int start, int size)
    {
        var whole = message!.item!;
        if (length == WholePiece)
        {
            if (whole.nLen > LongestMessage) throw new InvalidDataException($"A message has no end after {whole.nLen} bytes.");
            return;
        }

        var isPadding = length == NetData.COMBIN_SEND_PADDING_LEN && whole.nLen >= WholePiece && size >= length
            && BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(start)) == NetData.COMBIN_SEND_PADDING;
        if (isPadding) whole.nLen -= length;
        RecvQueue.Push(message);
        message = null;
    }
}
