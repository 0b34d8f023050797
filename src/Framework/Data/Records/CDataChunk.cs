/*
 * Reads one binary data file whole and hands its parts to an IDataObjectCreator. The file holds a
 * head, a head for each index, the index entries, the records, and last the data of variable
 * length. Init must succeed before LoadDataArea is called, for it sets the path, the byte order
 * and the text encoding. LoadDataArea works out where each part starts, gives out the entries
 * index by index and then the records, and turns an exception at any step into false and a message
 * in strLastError.
 */
using System.Text;

namespace basetools.DataCenterLite;

/// <summary>Takes in what a file holds: first the entries of its indexes, then its records.</summary>
public interface IDataObjectCreator
{
    /// <summary>
    /// False stops the load, and the text of GetLastError then becomes the reason in the chunk's
    /// message.
    /// </summary>
    bool OnCreateDataObject(int iFileID, IDataChunk pDataChunk, int iObjNums);
    bool OnCreateIndexObject(int iFileID, int iIndexID, IDataChunk pDataChunk, int iObjNums);
    string GetLastError();
}

/// <summary>What a data file begins with.</summary>
public struct TDataTrunkHead
{
    public const uint Magic = 0xffeeddbb;
    public const int Md5Size = 33;

    public uint dwMagic;

    /// <summary>Of the file and of its source, as they were when it was written.</summary>
    public uint dwFileSize;

    public ushort wIndexNums;
    public uint dwRecordLen;
    public uint dwRecordNums;
    public string szSrcMd5;
}

/// <summary>Follows for each index. Their entries lie one after another.</summary>
public struct TDataIndexHead
{
    public uint dwStartByte;
    public uint dwLen;

    /// <summary>The size of an entry.</summary>
    public uint dwKeyLen;
}

/// <summary>One file of a set, read anew each time.</summary>
[NotPatchable, NotForScripts]
public sealed class CDataChunk
{
    private int m_iFileID;
    private string m_strDataFile = "";
    private IExternalFileSystem m_pFileSystem = null!;
    /// <summary>
    /// Only a pattern that carries the byte order: Area clones it for each part instead of reading
    /// through it.
    /// </summary>
    private CStreamReaderBase m_pStreamReader = null!;
    private Encoding m_pStringEncoding = Encoding.UTF8;

    /// <summary>Of the last load.</summary>
    public TDataTrunkHead m_stTrunkHead { get; private set; }

    /// <summary>
    /// A load that succeeds does not reset it, so it has a meaning only after a call returned
    /// false.
    /// </summary>
    public string strLastError { get; private set; } = "";

    public bool Init(int iFileID, string strDataFile, IExternalFileSystem pFileSystem, bool bLittleEndian, EN_STRING_ENCODING enCodePage)
    {
        if (!pFileSystem.IsFileExist(strDataFile)) return Fail($"{strDataFile}文件不存在");
        if (EncodingOf(enCodePage) is not { } encoding) return Fail($"遇到了不支持的字符编码  {(int)enCodePage}");
        // The fields change only after both checks, so a failed Init keeps the earlier setup.
        m_iFileID = iFileID;
        m_strDataFile = strDataFile;
        m_pFileSystem = pFileSystem;
        m_pStringEncoding = encoding;
        m_pStreamReader = bLittleEndian ? new CStreamReader_LittleEndian() : new CStreamReader_BigEndian();
        return true;
    }

    public bool LoadDataArea(IDataObjectCreator pDataParser)
    {
        // Names the step under way, so that the single catch block can tell where the load broke
        // off.
        var stage = "读取文件时发生异常";
        try
        {
            var file = m_pFileSystem.ReadAllBytes(m_strDataFile) ?? throw new IOException("");
            var reader = Area(file, 0, file.Length);

            stage = "加载数据块头结构发生异常";
            // ReadHead throws on a wrong mark before anything is assigned, so m_stTrunkHead then
            // keeps its earlier value.
            var head = m_stTrunkHead = ReadHead(reader);

            stage = "加载索引头结构发生异常";
            // The count is a ushort, so even a damaged head asks for 65535 items at most. The loop
            // fills the array in place by ref, reading the three numbers in the order in which
            // they are written there.
            var indexes = new TDataIndexHead[head.wIndexNums];
            foreach (ref var index in indexes.AsSpan())
                index = new() { dwStartByte = reader.ReadUINT32(), dwLen = reader.ReadUINT32(), dwKeyLen = reader.ReadUINT32() };
            // The reader now stands behind the index heads, where the entries begin. From position
            // 75, with indexes of 40 and 60 bytes and 10 records of 16 bytes, the records start at
            // 175 and the variable data at 335. The sums are done in long, since 32-bit lengths
            // can add up to more than a uint holds.
            var recordStart = reader.GetPosition() + indexes.Sum(index => (long)index.dwLen);
            var extraStart = recordStart + (long)head.dwRecordLen * head.dwRecordNums;
            var extra = Area(file, extraStart, file.Length);

            stage = "加载索引数据发生异常";
            var entries = new CDataChunkImporter(Area(file, reader.GetPosition(), recordStart), extra);
            for (var i = 0; i < indexes.Length; i++)
            {
                // An index of 40 bytes with entries of 8 has 5 of them; an entry size of 0 means
                // none, and avoids a division by zero. All indexes share one importer, so the
                // creator must read each entry it is told of, or the next index starts at the
                // wrong place.
                var count = indexes[i].dwKeyLen == 0 ? 0 : indexes[i].dwLen / indexes[i].dwKeyLen;
                if (!pDataParser.OnCreateIndexObject(m_iFileID, i, entries, Count(count, file)))
                    throw new IOException(pDataParser.GetLastError());
            }

            stage = "加载记录数据发生异常";
            var records = new CDataChunkImporter(Area(file, recordStart, extraStart), extra);
            if (!pDataParser.OnCreateDataObject(m_iFileID, records, Count(head.dwRecordNums, file)))
                throw new IOException(pDataParser.GetLastError());
            return true;
        }
        catch (Exception error)
        {
            var place = error is DataStreamException { Offset: var offset } ? $"  Offset:{offset}" : "";
            return Fail($"{stage}.  File:{m_strDataFile}     Reason:{error.Message}{place}");
        }
    }

    internal static Encoding? EncodingOf(EN_STRING_ENCODING codePage) => codePage switch
    {
        EN_STRING_ENCODING.enStringEncoding_gbk => CodePagesEncodingProvider.Instance.GetEncoding("gbk"),
        EN_STRING_ENCODING.enStringEncoding_utf8 => Encoding.UTF8,
        _ => null,
    };

    private static TDataTrunkHead ReadHead(CStreamReaderBase reader)
    {
        // The initializer runs from top to bottom, so the order of these lines is the order of the
        // fields in the file.
        var head = new TDataTrunkHead
        {
            dwMagic = reader.ReadUINT32(),
            dwFileSize = reader.ReadUINT32(),
            wIndexNums = reader.ReadUINT16(),
            dwRecordLen = reader.ReadUINT32(),
            dwRecordNums = reader.ReadUINT32(),
            szSrcMd5 = reader.ReadSTRING(TDataTrunkHead.Md5Size),
        };
        return head.dwMagic == TDataTrunkHead.Magic ? head : throw new DataStreamException("文件识别标记错误", 0);
    }

    /// <summary>Every record takes some bytes, so there are never more than the file has.</summary>
    private static int Count(uint count, byte[] file) =>
        count <= file.Length ? (int)count : throw new DataStreamException("已达数据流尾", file.Length);

    /// <summary>What of this part lies within the file.</summary>
    private CStreamReaderBase Area(byte[] file, long start, long end)
    {
        // Bounds beyond the end are cut to the file's length, so a part that a short file lacks
        // becomes an empty one: in 100 bytes, 175 to 335 gives length 0.
        var from = (int)Math.Min(start, file.Length);
        var to = (int)Math.Min(end, file.Length);
        var reader = m_pStreamReader.Clone();
        reader.SetStream(file, from, to - from, m_pStringEncoding);
        return reader;
    }

    private bool Fail(string error)
    {
        strLastError = error;
        return false;
    }
}
