using System.Buffers.Binary;
using System.Text;

namespace basetools.DataCenterLite;

public enum EN_STRING_ENCODING
{
    enStringEncoding_gbk = 0,
    enStringEncoding_utf8 = 1,
    enStringEncoding_max = 2,
}

/// <summary>A file of a set is damaged.</summary>
/// <param name="offset">Where, from the start of the file.</param>
[NotPatchable]
public sealed class DataStreamException(string message, long offset) : IOException(message)
{
    public long Offset { get; } = offset;
}

/// <summary>Reads numbers and texts from a part of a file. All readers of a file share its bytes.</summary>
[NotPatchable, NotForScripts]
public abstract class CStreamReaderBase
{
    private byte[] m_arrStream = [];
    private int m_iStart;
    private int m_iLen;
    private int m_iCurrentPos;
    private Encoding m_pStringEncoding = Encoding.UTF8;

    /// <summary>What is left to read.</summary>
    internal int Left => Math.Max(0, m_iLen - m_iCurrentPos);

    /// <summary>From the start of the file.</summary>
    internal int Offset => m_iStart + m_iCurrentPos;

    /// <summary>Another reader for the same order of bytes.</summary>
    public abstract CStreamReaderBase Clone();
    public abstract ushort ReadUINT16();
    public abstract uint ReadUINT32();
    public abstract ulong ReadUINT64();

    public void SetStream(byte[] arrStream, int iStartPos, int iLen, Encoding pEncoding)
    {
        m_arrStream = arrStream;
        m_iStart = iStartPos;
        m_iLen = iLen;
        m_iCurrentPos = 0;
        m_pStringEncoding = pEncoding;
    }

    public void SetPosition(int iPos) => m_iCurrentPos = iPos;

    public int GetPosition() => m_iCurrentPos;

    public byte ReadUINT8() => Take(1)[0];

    public sbyte ReadINT8() => (sbyte)ReadUINT8();

    public short ReadINT16() => (short)ReadUINT16();

    public int ReadINT32() => (int)ReadUINT32();

    public long ReadINT64() => (long)ReadUINT64();

    public float ReadFLOAT() => BitConverter.UInt32BitsToSingle(ReadUINT32());

    public double ReadDOUBLE() => BitConverter.UInt64BitsToDouble(ReadUINT64());

    /// <param name="iCapacity">The size of a field that the text may fill, with the zero at its end; 0 when only a zero ends it.</param>
    public string ReadSTRING(int iCapacity)
    {
        if (iCapacity >= 1)
        {
            Check(iCapacity);
            var field = m_arrStream.AsSpan(Offset, iCapacity);
            if (field[^1] == 0)
            {
                m_iCurrentPos += iCapacity;
                return m_pStringEncoding.GetString(field[..^1]);
            }
        }

        var length = m_iCurrentPos >= 0 && Left > 0 ? m_arrStream.AsSpan(Offset, Left).IndexOf((byte)0) : -1;
        if (length < 0) throw new DataStreamException("字符串读取错误, 流数据中未发现结束符", Offset);
        var text = m_pStringEncoding.GetString(m_arrStream, Offset, length);
        m_iCurrentPos += length + 1;
        return text;
    }

    /// <summary>Fails when less than this is left.</summary>
    internal void Check(long size)
    {
        if (m_iCurrentPos < 0 || m_iCurrentPos + size > m_iLen) throw new DataStreamException("已达数据流尾", Offset);
    }

    protected ReadOnlySpan<byte> Take(int size)
    {
        Check(size);
        var bytes = m_arrStream.AsSpan(Offset, size);
        m_iCurrentPos += size;
        return bytes;
    }
}

[NotPatchable, NotForScripts]
public sealed class CStreamReader_LittleEndian : CStreamReaderBase
{
    public override CStreamReaderBase Clone() => new CStreamReader_LittleEndian();

    public override ushort ReadUINT16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)));

    public override uint ReadUINT32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(sizeof(uint)));

    public override ulong ReadUINT64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(sizeof(ulong)));
}

[NotPatchable, NotForScripts]
public sealed class CStreamReader_BigEndian : CStreamReaderBase
{
    public override CStreamReaderBase Clone() => new CStreamReader_BigEndian();

    public override ushort ReadUINT16() => BinaryPrimitives.ReadUInt16BigEndian(Take(sizeof(ushort)));

    public override uint ReadUINT32() => BinaryPrimitives.ReadUInt32BigEndian(Take(sizeof(uint)));

    public override ulong ReadUINT64() => BinaryPrimitives.ReadUInt64BigEndian(Take(sizeof(ulong)));
}
