namespace basetools.DataCenterLite;

/// <summary>A set of data tables: binary files, and an XML file that lists them and tells the types of their records.</summary>
public interface IDataCenterLite
{
    string GetLastError();

    /// <param name="strBinDataDirectory">Where the data files lie; empty beside the root of the file system.</param>
    /// <param name="pFileSystem">Without one, any file of this machine can be read.</param>
    bool OpenDataSet(string strDataSetFile, string strBinDataDirectory, IExternalFileSystem? pFileSystem);

    /// <summary>
    /// Fills a Lua table: <c>t[file][2]</c> are the records, counted from 1, <c>t[file][1][i]</c> the entries of an index,
    /// <c>t[file].iRecordLen</c>
    /// the size of a record.
    /// </summary>
    /// <param name="iTablePos">Where the table lies on the stack.</param>
    /// <param name="iFileID">Less than 0 for all files.</param>
    [NotForScripts]
    bool ExportDataToLua(ILuaInstance pLuaInstance, int iTablePos, int iFileID);
}

[NotPatchable, NotForScripts]
public sealed class CDataCenterLite : IDataCenterLite
{
    private readonly CFileManager m_pDataFileMgr = new();
    private readonly CStructElementMgr m_pStructMgr = new();
    private IBaseToolsLib m_pBaseLib = null!;
    private string m_strLastError = "";

    public bool Init(IBaseToolsLib pBaseLib)
    {
        m_pBaseLib = pBaseLib;
        return true;
    }

    public string GetLastError() => m_strLastError;

    public bool OpenDataSet(string strDataSetFile, string strBinDataDirectory, IExternalFileSystem? pFileSystem)
    {
        pFileSystem ??= new CDefaultFileSystem();
        var script = m_pBaseLib.CreateResScript(0);
        if (!script.LoadResScript(strDataSetFile, pFileSystem)) return Fail(script.GetLastError());
        try
        {
            var root = script.GetResObjectRoot();
            if (root.GetSubObjectByName("FileInfo") is not { } files) return Fail("数据集文件损坏, 找不到FileInfo结点");
            if (!m_pDataFileMgr.LoadFileList(files, strBinDataDirectory, pFileSystem)) return Fail(m_pDataFileMgr.strLastError);
            if (root.GetSubObjectByName("StructDefine") is not { } types) return Fail("数据集文件损坏, 找不到StructDefine结点");
            return m_pStructMgr.LoadStruct(types) || Fail(m_pStructMgr.GetLastError());
        }
        catch (InvalidDataException error)
        {
            return Fail($"{strDataSetFile}: {error.Message}");
        }
    }

    public bool ExportDataToLua(ILuaInstance pLuaInstance, int iTablePos, int iFileID)
    {
        var exporter = new CExportDataToLua(m_pStructMgr, m_pDataFileMgr, pLuaInstance, iTablePos);
        if (iFileID >= 0) return Export(iFileID);
        for (var id = 0; id < m_pDataFileMgr.GetFileNums(); id++)
            if (!Export(id)) return false;
        return true;

        bool Export(int id) =>
            m_pDataFileMgr.GetFileInfo(id) is { } info ? __LoadDataToLua(info, exporter) : Fail($"指定的数据文件不存在, id = {id}");
    }

    private bool __LoadDataToLua(TDataFileInfo pFileInfo, CExportDataToLua pDataParser)
    {
        if (m_pDataFileMgr.GetDataChunk(pFileInfo.iFileID) is not { } chunk)
            return Fail($"指定的数据文件不存在, iFileID={pFileInfo.iFileID}   FileName:{pFileInfo.strBinFileName}");
        if (chunk.LoadDataArea(pDataParser)) return true;
        var reason = pDataParser.GetLastError();
        return Fail(reason == "" ? chunk.strLastError : reason);
    }

    private bool Fail(string error)
    {
        m_strLastError = error;
        return false;
    }
}
