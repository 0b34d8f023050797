/*
 * Reads typed values for index entries and records out of two readers. m_pMainData moves forward
 * through values of fixed size, while m_pVarLenData is set to an offset found there before each
 * use. Values must therefore be asked for in the order in which they are stored. Because the
 * second reader is placed anew each time, the importers for entries and for records can share it,
 * one after the other.
 */
namespace basetools.DataCenterLite;

/// <summary>The values of records, one after another. Arrays take their length, or -1 when it stands before their values.</summary>
public interface IDataChunk
{
    byte ReadUINT8();
    ushort ReadUINT16();
    uint ReadUINT32();
    ulong ReadUINT64();
    sbyte ReadINT8();
    short ReadINT16();
    int ReadINT32();
    long ReadINT64();
    float ReadFLOAT();
    double ReadDOUBLE();
    string ReadSTRING();
    byte[] ReadUINT8_Array(int iLength);
    ushort[] ReadUINT16_Array(int iLength);
    uint[] ReadUINT32_Array(int iLength);
    ulong[] ReadUINT64_Array(int iLength);
    sbyte[] ReadINT8_Array(int iLength);
    short[] ReadINT16_Array(int iLength);
    int[] ReadINT32_Array(int iLength);
    long[] ReadINT64_Array(int iLength);
    float[] ReadFLOAT_Array(int iLength);
    double[] ReadDOUBLE_Array(int iLength);
    string[] ReadSTRING_Array(int iLength);
}

/// <param name="m_pMainData">The records, all of the same size.</param>
/// <param name="m_pVarLenData">Where texts and arrays lie that records point to.</param>
[NotPatchable, NotForScripts]
public sealed class CDataChunkImporter(CStreamReaderBase m_pMainData, CStreamReaderBase m_pVarLenData) : IDataChunk
{
    public byte ReadUINT8() => m_pMainData.ReadUINT8();

    public ushort ReadUINT16() => m_pMainData.ReadUINT16();

    public uint ReadUINT32() => m_pMainData.ReadUINT32();

    public ulong ReadUINT64() => m_pMainData.ReadUINT64();

    public sbyte ReadINT8() => m_pMainData.ReadINT8();

    public short ReadINT16() => m_pMainData.ReadINT16();

    public int ReadINT32() => m_pMainData.ReadINT32();

    public long ReadINT64() => m_pMainData.ReadINT64();

    public float ReadFLOAT() => m_pMainData.ReadFLOAT();

    public double ReadDOUBLE() => m_pMainData.ReadDOUBLE();

    public string ReadSTRING()
    {
        // The record holds only the offset of its text. The two readers must be separate objects,
        // or this jump would lose the place in the record.
        m_pVarLenData.SetPosition(m_pMainData.ReadINT32());
        return m_pVarLenData.ReadSTRING(0);
    }

    public byte[] ReadUINT8_Array(int iLength) => ReadArray(iLength, sizeof(byte), static from => from.ReadUINT8());

    public ushort[] ReadUINT16_Array(int iLength) => ReadArray(iLength, sizeof(ushort), static from => from.ReadUINT16());

    public uint[] ReadUINT32_Array(int iLength) => ReadArray(iLength, sizeof(uint), static from => from.ReadUINT32());

    public ulong[] ReadUINT64_Array(int iLength) => ReadArray(iLength, sizeof(ulong), static from => from.ReadUINT64());

    public sbyte[] ReadINT8_Array(int iLength) => ReadArray(iLength, sizeof(sbyte), static from => from.ReadINT8());

    public short[] ReadINT16_Array(int iLength) => ReadArray(iLength, sizeof(short), static from => from.ReadINT16());

    public int[] ReadINT32_Array(int iLength) => ReadArray(iLength, sizeof(int), static from => from.ReadINT32());

    public long[] ReadINT64_Array(int iLength) => ReadArray(iLength, sizeof(long), static from => from.ReadINT64());

    public float[] ReadFLOAT_Array(int iLength) => ReadArray(iLength, sizeof(float), static from => from.ReadFLOAT());

    public double[] ReadDOUBLE_Array(int iLength) => ReadArray(iLength, sizeof(double), static from => from.ReadDOUBLE());

    public string[] ReadSTRING_Array(int iLength)
    {
        // The offsets of the texts lie in the record itself, so their number has to come from the
        // caller.
        if (iLength < 0) throw new DataStreamException("动态不支持字符串类型", m_pMainData.Offset);
        // Each text takes 4 bytes here, those of its offset, so 3 texts need 12. The cast to long
        // keeps a large length from wrapping around in the product.
        m_pMainData.Check(iLength * (long)sizeof(uint));
        var texts = new string[iLength];
        for (var i = 0; i < iLength; i++) texts[i] = ReadSTRING();
        return texts;
    }

    /// <summary>
    /// With a length of 0 or more the values lie in the record itself. With a negative one the
    /// record holds an offset into the variable data, where a count stands before the values: for
    /// offset 20 and 3 values of ushort, the count takes 4 bytes from 20 and the values 6 bytes
    /// from 24.
    /// </summary>
    private T[] ReadArray<T>(int length, int width, Func<CStreamReaderBase, T> read)
    {
        var from = m_pMainData;
        if (length < 0)
        {
            from = m_pVarLenData;
            from.SetPosition(m_pMainData.ReadINT32());
            // The stored count takes the place of the -1. Should it be negative as well, the check
            // below asks for more bytes than an array can have.
            length = from.ReadINT32();
        }

        // Before anything is made: the length may be nonsense.
        from.Check(length < 0 ? long.MaxValue / 2 : length * (long)width);
        var values = new T[length];
        for (var i = 0; i < length; i++) values[i] = read(from);
        return values;
    }
}
