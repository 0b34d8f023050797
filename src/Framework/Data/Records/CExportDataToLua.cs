/*
 * Copies the index entries and records of data files into a Lua table by way of the Lua stack.
 * CDataChunk.LoadDataArea calls OnCreateIndexObject for each index and then OnCreateDataObject.
 * Both find or make the table to fill, let a CLuaRecordBuilder push each object, and store the
 * objects under 1, 2, 3 and so on, while file and index numbers serve as keys unchanged, from 0.
 * The private Push methods leave their result on top of the stack, and the two public methods
 * bring it back to its old height.
 */
namespace basetools.DataCenterLite;

/// <summary>Writes what files hold into a Lua table. What an earlier, longer file left there goes.</summary>
[NotPatchable, NotForScripts]
public sealed class CExportDataToLua : IDataObjectCreator
{
    private const int Indexes = 1, Records = 2;

    private readonly CStructElementMgr m_pStructMgr;
    private readonly CFileManager m_pDataFileMgr;
    private readonly ILuaInstance m_pLuaInstance;
    /// <summary>
    /// An absolute position: with 5 values on the stack, the constructor turns -1 into 5 and -2
    /// into 4.
    /// </summary>
    private readonly int m_iTablePos;
    /// <summary>
    /// Not reset between files: CDataCenterLite makes a new exporter for each export and stops at
    /// the first failure.
    /// </summary>
    private string m_strLastError = "";

    public CExportDataToLua(CStructElementMgr pStructElementMgr, CFileManager pDataFileMgr, ILuaInstance pLuaInstance, int iTablePos)
    {
        m_pStructMgr = pStructElementMgr;
        m_pDataFileMgr = pDataFileMgr;
        m_pLuaInstance = pLuaInstance;
        // Later pushes would move what is counted from the top.
        m_iTablePos = iTablePos < 0 ? iTablePos + pLuaInstance.lua_gettop() + 1 : iTablePos;
    }

    public string GetLastError() => m_strLastError;

    public bool OnCreateDataObject(int iFileID, IDataChunk pDataChunk, int iObjNums)
    {
        var top = m_pLuaInstance.lua_gettop();
        try
        {
            return __OnCreateDataObject(iFileID, pDataChunk, iObjNums);
        }
        finally
        {
            // The helpers leave tables on the stack, and an exception may leave part of a record
            // there. Only the stack is restored; what was already written into the Lua table
            // stays.
            m_pLuaInstance.lua_settop(top);
        }
    }

    public bool OnCreateIndexObject(int iFileID, int iIndexID, IDataChunk pDataChunk, int iObjNums)
    {
        var top = m_pLuaInstance.lua_gettop();
        try
        {
            return __OnCreateIndexObject(iFileID, iIndexID, pDataChunk, iObjNums);
        }
        finally
        {
            m_pLuaInstance.lua_settop(top);
        }
    }

    private bool __OnCreateDataObject(int iFileID, IDataChunk pDataChunk, int iObjNums)
    {
        if (Find(iFileID) is not { } info || !__PushDataChunk(iFileID)) return false;
        m_pLuaInstance.lua_pushstring("iRecordLen");
        // This length comes from the description of the set, not from the head of the data file.
        m_pLuaInstance.lua_pushinteger(info.dwRecordLen);
        // The value is at -1, its key at -2 and the file's table at -3. This call takes off the
        // first two, and the pop after it the table.
        m_pLuaInstance.lua_settable(-3);
        m_pLuaInstance.lua_pop(1);
        return __CreateLuaObject(iFileID, info.strStructName, () => __PushDataArea(iFileID), pDataChunk, iObjNums);
    }

    private bool __OnCreateIndexObject(int iFileID, int iIndexID, IDataChunk pDataChunk, int iObjNums)
    {
        if (Find(iFileID) is not { } info) return false;
        // A file can have more indexes than the set names types for; the first one without a type
        // ends the load.
        return iIndexID < info.arrIndexStruct.Count
            ? __CreateLuaObject(iFileID, info.arrIndexStruct[iIndexID], () => __PushIndicesArea(iFileID, iIndexID), pDataChunk, iObjNums)
            : Fail($"{iFileID} 号文件对应的不存在{iIndexID}号索引, 请检查数据文件的索引项.  file:{info.strBinFileName}");
    }

    /// <summary>
    /// The rule is built before pushTarget runs, so an unknown or unusable type leaves the old
    /// items as they are.
    /// </summary>
    private bool __CreateLuaObject(int iFileID, string strStructName, Func<bool> pushTarget, IDataChunk pDataChunk, int iObjNums)
    {
        if (m_pStructMgr.GetStructByName(strStructName) is not { } type) return Fail($"{iFileID} 号文件对应的结构定义{strStructName}不存在. ");
        var builder = new CLuaRecordBuilder();
        if (!builder.BuildRule(type)) return Fail(builder.GetLastError());
        if (!pushTarget()) return false;
        var target = m_pLuaInstance.lua_gettop();
        for (var i = 1; i <= iObjNums; i++)
        {
            m_pLuaInstance.lua_pushnumber(i);
            // It must leave exactly one value above the key, for settable takes the top two as key
            // and value. The target is an absolute position, so these pushes do not shift it.
            builder.BuildRecord(m_pLuaInstance, pDataChunk);
            m_pLuaInstance.lua_settable(target);
        }

        RemoveFrom(target, iObjNums + 1);
        return true;
    }

    /// <summary>
    /// Goes up to the first nil, so it relies on a list without gaps. With 5 old items and 3 new
    /// ones it starts at 4, clears 4 and 5, and ends at 6.
    /// </summary>
    private void RemoveFrom(int target, int first)
    {
        for (var i = first; ; i++)
        {
            m_pLuaInstance.lua_pushnumber(i);
            m_pLuaInstance.lua_gettable(target);
            var isEnd = m_pLuaInstance.lua_isnil(-1);
            m_pLuaInstance.lua_pop(1);
            if (isEnd) return;
            m_pLuaInstance.lua_pushnumber(i);
            // A higher top means nil above what was there.
            m_pLuaInstance.lua_settop(m_pLuaInstance.lua_gettop() + 1);
            m_pLuaInstance.lua_settable(target);
        }
    }

    /// <summary>The table of a file, made when it is not there yet.</summary>
    private bool __PushDataChunk(int iFileID)
    {
        // The two inner tables are made only together with a new file table. Where a file table
        // exists without them, the methods that push an area fail.
        if (!TryGet(m_iTablePos, iFileID))
        {
            __CreateTable(m_iTablePos, iFileID);
            var file = m_pLuaInstance.lua_gettop();
            __CreateTable(file, Indexes);
            __CreateTable(file, Records);
            // Drops both inner tables, which __CreateTable left on the stack, so that the file's
            // table is on top again.
            m_pLuaInstance.lua_settop(file);
        }

        return m_pLuaInstance.lua_istable(-1) || Fail("创建文件时校验失败, 栈顶对象类型不是table");
    }

    private bool __PushDataArea(int iFileID) =>
        __PushDataChunk(iFileID)
            && (TryGet(m_pLuaInstance.lua_gettop(), Records) && m_pLuaInstance.lua_istable(-1) || Fail("__PushDataArea失败, 栈顶对象类型不是table"));

    private bool __PushIndicesArea(int iFileID, int iIndexID)
    {
        const string error = "__PushIndicesArea失败, 栈顶对象类型不是table";
        if (!__PushDataChunk(iFileID)) return false;
        if (!TryGet(m_pLuaInstance.lua_gettop(), Indexes) || !m_pLuaInstance.lua_istable(-1)) return Fail(error);
        var all = m_pLuaInstance.lua_gettop();
        // Made on first use, under the number counted from 0.
        if (!TryGet(all, iIndexID)) __CreateTable(all, iIndexID);
        return m_pLuaInstance.lua_istable(-1) || Fail(error);
    }

    /// <summary>Pushes an item of a table; nothing, and false, when there is none.</summary>
    private bool TryGet(int table, int key)
    {
        m_pLuaInstance.lua_pushnumber(key);
        m_pLuaInstance.lua_gettable(table);
        if (!m_pLuaInstance.lua_isnil(-1)) return true;
        m_pLuaInstance.lua_pop(1);
        return false;
    }

    /// <summary>Puts a new table into another, and leaves it on the stack.</summary>
    private void __CreateTable(int table, int key)
    {
        m_pLuaInstance.lua_pushnumber(key);
        m_pLuaInstance.lua_newtable();
        // This takes the new table off the stack, so it has to be fetched again to end up on top.
        m_pLuaInstance.lua_settable(table);
        TryGet(table, key);
    }

    private TDataFileInfo? Find(int iFileID)
    {
        if (m_pDataFileMgr.GetFileInfo(iFileID) is { } info) return info;
        Fail($"{iFileID} 号文件对应的配置信息不存在, 请检查文件ID是否正确. ");
        return null;
    }

    private bool Fail(string error)
    {
        m_strLastError = error;
        return false;
    }
}
