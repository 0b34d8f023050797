using System.Buffers.Binary;

namespace Zuz.Base;

/// <summary>What a segment is for.</summary>
internal enum KcpCommand : byte
{
    Push = 81,
    Ack,
    AskWindow,
    TellWindow,
}

/// <summary>What stands before the data of each segment: 24 bytes, every number with its lowest byte first.</summary>
/// <param name="Part">How many parts of the same message follow this one.</param>
/// <param name="Window">How many more segments the sender has room for.</param>
/// <param name="Time">When it was sent; an acknowledgement repeats the time of what it speaks of.</param>
/// <param name="Next">The sender has everything before this number.</param>
internal readonly record struct KcpHead(uint Conversation, KcpCommand Command, byte Part, ushort Window, uint Time, uint Number, uint Next,
    int Length)
{
    public const int Size = 24;

    public static KcpHead Read(ReadOnlySpan<byte> from) => new(
        BinaryPrimitives.ReadUInt32LittleEndian(from),
        (KcpCommand)from[4],
        from[5],
        BinaryPrimitives.ReadUInt16LittleEndian(from[6..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[8..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[12..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[16..]),
        BinaryPrimitives.ReadInt32LittleEndian(from[20..]));

    public void Write(Span<byte> to)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(to, Conversation);
        to[4] = (byte)Command;
        to[5] = Part;
        BinaryPrimitives.WriteUInt16LittleEndian(to[6..], Window);
        BinaryPrimitives.WriteUInt32LittleEndian(to[8..], Time);
        BinaryPrimitives.WriteUInt32LittleEndian(to[12..], Number);
        BinaryPrimitives.WriteUInt32LittleEndian(to[16..], Next);
        BinaryPrimitives.WriteInt32LittleEndian(to[20..], Length);
    }
}

/// <summary>A part of a message on its way.</summary>
internal sealed class KcpSegment
{
    public byte[] Data = new byte[Kcp.LongestPart];
    public int Length;
    public byte Part;
    public uint Number;
    public uint SentAt;
    public uint ResendAt;
    public uint Timeout;
    public bool IsSent;

    /// <summary>How many that were sent later have arrived before it.</summary>
    public int Overtaken;
}
