/*
 * Turns the file list of a set into two arrays, both indexed by file ID: what the set says of a
 * file, and the CDataChunk that reads it. LoadFileList must run first; for each node it reads the
 * properties, checks them, and prepares the chunk. Contents are not read at this point, but each
 * file must already exist, or Init of its chunk fails. GetFileInfo and GetDataChunk give null for
 * an ID out of range.
 */
using System.Globalization;

namespace basetools.DataCenterLite;

/// <summary>What a set says of one of its files.</summary>
[NotPatchable]
public class TDataFileInfo
{
    /// <summary>From 0 on, without gaps.</summary>
    public int iFileID;

    public string strBinFileName = "";
    public int iIndexNums;
    public uint dwRecordLen;

    /// <summary>0 for GBK, else UTF-8.</summary>
    public int iStringEncoding;

    public int iIsLittleEndian = 1;

    /// <summary>The type of its records, and of the entries of each index.</summary>
    public string strStructName = "";

    public List<string> arrIndexStruct = [];
}

/// <summary>The files of a set.</summary>
[NotPatchable, NotForScripts]
public sealed class CFileManager
{
    private TDataFileInfo?[] m_arrFileInfo = [];
    private CDataChunk?[] m_arrDataChunk = [];

    public string strLastError { get; private set; } = "";

    public int GetFileNums() => m_arrFileInfo.Length;

    public TDataFileInfo? GetFileInfo(int iFileID) => iFileID >= 0 && iFileID < m_arrFileInfo.Length ? m_arrFileInfo[iFileID] : null;

    public CDataChunk? GetDataChunk(int iFileID) => iFileID >= 0 && iFileID < m_arrDataChunk.Length ? m_arrDataChunk[iFileID] : null;

    public bool LoadFileList(IResObject2? pFileInfoNode, string strBinDataDirectory, IExternalFileSystem pFileSystem)
    {
        if (pFileInfoNode is null) return Fail("pFileInfoNode == null");
        var count = pFileInfoNode.GetSubObjectCount();
        // Both arrays are replaced before anything is checked, so a failed load loses the earlier
        // list and may leave empty slots.
        m_arrFileInfo = new TDataFileInfo[count];
        m_arrDataChunk = new CDataChunk[count];
        for (var i = 0; i < count; i++)
        {
            var info = Read(pFileInfoNode.GetSubObjectByIndex(i)!);
            // Has to come before the ID is used as an index and the name as part of a path.
            if (!__VerifyForImport(info)) return false;
            m_arrFileInfo[info.iFileID] = info;
            var path = string.IsNullOrEmpty(strBinDataDirectory) ? info.strBinFileName : $"{strBinDataDirectory}/{info.strBinFileName}";
            var encoding = info.iStringEncoding != 0 ? EN_STRING_ENCODING.enStringEncoding_utf8 : EN_STRING_ENCODING.enStringEncoding_gbk;
            var chunk = new CDataChunk();
            if (!chunk.Init(info.iFileID, path, pFileSystem, info.iIsLittleEndian != 0, encoding))
                return Fail($"加载数据文件发生错误.  FileID:{info.iFileID}   Reason:{chunk.strLastError}");
            // Reached only when Init succeeded; after a failure the file's info is already in its
            // slot, but its chunk is not.
            m_arrDataChunk[info.iFileID] = chunk;
        }

        return true;
    }

    /// <summary>
    /// A missing property gets its default: little endian, GBK, and file ID 0, so that two nodes
    /// without an ID collide in __VerifyForImport.
    /// </summary>
    private static TDataFileInfo Read(IResObject2 node)
    {
        var info = new TDataFileInfo
        {
            iFileID = node.GetPropertyInt("FILEID", 0),
            strBinFileName = node.GetPropertyString("BIN_FILE_NAME", ""),
            iIndexNums = node.GetPropertyInt("INDEX_NUMS", 0),
            dwRecordLen = (uint)node.GetPropertyInt("RECORD_LEN", 0),
            iStringEncoding = node.GetPropertyInt("STR_ENCODING", 0),
            iIsLittleEndian = node.GetPropertyInt("LITTLE_ENDIAN", 1),
            strStructName = node.GetPropertyString("STRCUT_NAME", ""),
        };
        // Index names are numbered from 0 and end at the first one missing or empty: with
        // INDEX_NAME_0, INDEX_NAME_1 and INDEX_NAME_3, only two are taken.
        while (node.GetPropertyString("INDEX_NAME_" + info.arrIndexStruct.Count.ToString(CultureInfo.InvariantCulture), "")
            is { Length: > 0 } name) info.arrIndexStruct.Add(name);
        return info;
    }

    private bool __VerifyForImport(TDataFileInfo info)
    {
        var id = info.iFileID;
        var name = info.strBinFileName;
        // There are as many slots as nodes, so IDs that are in range and differ fill them all. For
        // 3 nodes 2, 0, 1 is accepted, while 0, 1, 3 fails here and 0, 1, 1 at the next check. The
        // range must be tested first, since that check reads the slot.
        if (id < 0 || id >= m_arrFileInfo.Length) return Fail($"文件ID异常.  iFileID:{id}  > {m_arrFileInfo.Length}");
        if (m_arrFileInfo[id] is not null) return Fail($"存在多个ID相同的数据块.  iFileID:{id}");
        if (name == "") return Fail("bin文件名为NULL");
        // A set can come from anywhere, and must not reach beyond its own folder.
        var isOutside = Path.IsPathRooted(name) || name.Contains(':') || name.Split('/', '\\') is var steps
            && (steps[0] == "" || steps.Contains(".."));
        // "sub/a.bin" is accepted; "/a.bin", "C:a.bin" and "../a.bin" are not. A ".." step is
        // refused even where the path would stay inside, as in "sub/../a.bin", but dots within a
        // name, as in "a..b.bin", are allowed.
        return !isOutside || Fail($"bin文件名越界.  {name}");
    }

    private bool Fail(string error)
    {
        strLastError = error;
        return false;
    }
}
