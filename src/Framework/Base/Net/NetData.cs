using System.Buffers.Binary;

namespace Zuz.Base;

/// <summary>
/// One message between client and game server. What is sent begins with the two ends (a byte each), the module (2 bytes) and the action
/// (4 bytes), lowest byte first. What the server sends has a session number (4 bytes) after them if the action is below
/// <see cref="MAX_ACTION_MODULE_MSG"/>.
/// </summary>
public class NetData
{
    public static readonly int MAX_ACTION_MODULE_MSG = 400;
    public static readonly int MESSAGE_HEAD_LEN = 8;
    public static readonly int MESSAGE_LENFIELD_LEN = 2;

    /// <summary>One more than the longest piece of a message.</summary>
    public static readonly int MAX_NET_PACKAGE_SIZE = 16384;

    public static readonly int FLAG_COMBIN = 1;

    /// <summary>Ends a message whose last piece is as long as one that goes on.</summary>
    public static readonly uint COMBIN_SEND_PADDING = 0xbaddbadd;

    public static readonly int COMBIN_SEND_PADDING_LEN = 4;
    public static readonly int ACTIONMSG_UID_LEN = 4;

    public byte m_srcEndPoint;
    public byte m_dstEndPoint;
    public ushort m_keyModule;
    public uint m_keyAction;
    public uint m_sid;

    /// <summary>For whoever owns the record.</summary>
    public uint m_nClassID;

    /// <summary>The whole message when it is sent, and only its body when it was received. Kept for the next message.</summary>
    public QueueNode<ByteData>? Data { get; set; }

    public void SetClassID(uint nClassID) => m_nClassID = nClassID;

    public uint GetClassID() => m_nClassID;

    public void BuildMessage(byte srcEndPoint, byte dstEndPoint, ushort keyModule, uint keyAction, byte[] messageBuffer)
    {
        m_srcEndPoint = srcEndPoint;
        m_dstEndPoint = dstEndPoint;
        m_keyModule = keyModule;
        m_keyAction = keyAction;
        m_sid = 0;
        var buffer = (Data ??= new()).item ??= new();
        buffer.nLen = MESSAGE_HEAD_LEN + messageBuffer.Length;
        if (buffer.data is null || buffer.data.Length < buffer.nLen) buffer.data = new byte[buffer.nLen];
        var index = 0;
        Push(srcEndPoint, 1, ref index, buffer.data);
        Push(dstEndPoint, 1, ref index, buffer.data);
        Push(keyModule, 2, ref index, buffer.data);
        Push(keyAction, 4, ref index, buffer.data);
        messageBuffer.CopyTo(buffer.data, index);
    }

    /// <param name="len">Where the message ends.</param>
    /// <param name="offset">Where it begins.</param>
    /// <param name="pool">Gives a buffer for the body, if the present one is too small.</param>
    public void ParseData(byte[] data, int len, int offset, MemPool pool)
    {
        if (len - offset < MESSAGE_HEAD_LEN) throw new InvalidDataException($"A message of {len - offset} bytes has no room for its head.");
        var message = data.AsSpan(offset, len - offset);
        m_srcEndPoint = message[0];
        m_dstEndPoint = message[1];
        m_keyModule = BinaryPrimitives.ReadUInt16LittleEndian(message[2..]);
        m_keyAction = BinaryPrimitives.ReadUInt32LittleEndian(message[4..]);
        var body = message[MESSAGE_HEAD_LEN..];
        if (m_keyAction < MAX_ACTION_MODULE_MSG)
        {
            if (body.Length >= ACTIONMSG_UID_LEN)
            {
                m_sid = BinaryPrimitives.ReadUInt32LittleEndian(body);
                body = body[ACTIONMSG_UID_LEN..];
            }
            else
            {
                m_sid = 0;
                Log.Warn($"协议进行Action类型解析失败: no session number。将当作普通协议处理。Module={m_keyModule}, ID={m_keyAction}");
            }
        }

        if (Data?.item?.data is not { } held || held.Length < body.Length)
        {
            if (Data is { item: not null } old) pool.Recycle(ref old);
            Data = pool.Aloc(body.Length);
        }

        body.CopyTo(Data!.item!.data);
        Data.item.nLen = body.Length;
    }

    /// <summary>For patches: the record keeps its buffer.</summary>
    public void Release(MemPool? pool) { }

    /// <summary>Writes the lowest bytes of a number, the lowest first.</summary>
    public static byte[] Push(ushort v, int count, ref int destIndex, byte[] dest) => Push((uint)v, count, ref destIndex, dest);

    /// <inheritdoc cref="Push(ushort, int, ref int, byte[])"/>
    public static byte[] Push(uint v, int count, ref int destIndex, byte[] dest)
    {
        for (var i = 0; i < count; i++) dest[destIndex++] = (byte)(v >> (8 * i));
        return dest;
    }
}
