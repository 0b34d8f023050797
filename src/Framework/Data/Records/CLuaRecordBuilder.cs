/*
 * Reads binary records field by field and leaves each as a Lua table. BuildRule walks the fields
 * of a type and picks one reading method for each from the list made in the constructor;
 * BuildRecord then runs these steps for one record after another. BuildRule must have returned
 * true first. The steps find the Lua instance, the source and the table's stack position in shared
 * fields, so a builder can work on just one record at a time.
 */
namespace basetools.DataCenterLite;

/// <summary>Reads a field and puts it into the record that is being built.</summary>
public delegate void TBuildMethod(string strFieldName, int iStaticArrayLen);

public readonly record struct TBuildEnclosure(string strFieldName, int iStaticArrayLen, TBuildMethod fnValueBuilder);

/// <summary>Turns records of one type into Lua tables. How each field is read is settled once, not for each record.</summary>
[NotPatchable, NotForScripts]
public sealed class CLuaRecordBuilder
{
    /// <summary>
    /// Handed over as the length by DynamicArray. StaticArray gets 2 or more from __SelectMethod,
    /// so the two cannot be mixed up.
    /// </summary>
    private const int CountInData = -1;

    /// <summary>By type id; nothing for those that cannot be read.</summary>
    private readonly TBuildMethods?[] m_arrMethods;

    /// <summary>
    /// In the order of the type's fields. The reads name no position, so a step that is moved or
    /// left out would shift the values of those after it.
    /// </summary>
    private readonly List<TBuildEnclosure> m_arrBuildSteps = [];
    private ILuaInstance m_pLuaInst = null!;
    private IDataChunk m_pDataSource = null!;
    /// <summary>
    /// An absolute index, which stays right while names, values and nested tables lie above the
    /// record's table.
    /// </summary>
    private int m_iRecordPos;
    private string m_strLastError = "";

    /// <summary>
    /// The place in this list is the numeric value of EN_DATATYPE_ID, so both must keep the same
    /// order. A null holds the place of a type without a reader and makes __SelectMethod fail.
    /// </summary>
    public CLuaRecordBuilder() => m_arrMethods =
    [
        Methods(static from => from.ReadINT8(), static (from, length) => from.ReadINT8_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        Methods(static from => from.ReadINT16(), static (from, length) => from.ReadINT16_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        Methods(static from => from.ReadINT32(), static (from, length) => from.ReadINT32_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        Methods(static from => from.ReadINT64(), static (from, length) => from.ReadINT64_Array(length),
            static (lua, value) => lua.lua_pushinteger(value)),
        Methods(static from => from.ReadUINT8(), static (from, length) => from.ReadUINT8_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        Methods(static from => from.ReadUINT16(), static (from, length) => from.ReadUINT16_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        Methods(static from => from.ReadUINT32(), static (from, length) => from.ReadUINT32_Array(length),
            static (lua, value) => lua.lua_pushinteger(value)),
        Methods(static from => from.ReadUINT64(), static (from, length) => from.ReadUINT64_Array(length), PushUnsigned),
        Methods(static from => from.ReadFLOAT(), static (from, length) => from.ReadFLOAT_Array(length),
            static (lua, value) => lua.lua_pushnumber((double)value)),
        Methods(static from => from.ReadDOUBLE(), static (from, length) => from.ReadDOUBLE_Array(length),
            static (lua, value) => lua.lua_pushnumber(value)),
        null,
        Methods(static from => from.ReadSTRING(), static (from, length) => from.ReadSTRING_Array(length),
            static (lua, value) => lua.lua_pushstring(value)),
        null,
    ];

    public string GetLastError() => m_strLastError;

    /// <summary>Settles how records of this type are read. False when they have a field that cannot be.</summary>
    public bool BuildRule(IStructElement pStructElement)
    {
        // After a failure the list holds just the fields before the bad one, so no record may be
        // built from it.
        m_arrBuildSteps.Clear();
        for (var i = 0; i < pStructElement.GetFieldCount(); i++)
        {
            var field = pStructElement.GetFieldByIndex(i)!;
            if (__SelectMethod(field.GetFieldTypeElement(), field.IsPointerType(), field.GetCountProperty()) is not { } method)
                return false;
            m_arrBuildSteps.Add(new(field.GetName(), field.GetCountProperty(), method));
        }

        return true;
    }

    /// <summary>Leaves the next record on the stack.</summary>
    public bool BuildRecord(ILuaInstance pLua, IDataChunk pDataChunk)
    {
        m_pLuaInst = pLua;
        m_pDataSource = pDataChunk;
        pLua.lua_createtable(0, m_arrBuildSteps.Count);
        m_iRecordPos = pLua.lua_gettop();
        foreach (var step in m_arrBuildSteps) step.fnValueBuilder(step.strFieldName, step.iStaticArrayLen);
        return true;
    }

    private TBuildMethod? __SelectMethod(IStructElement pFieldType, bool bIsPointer, int iCount)
    {
        const string error = "__SelectMethod 类型发生未预期情况. ";
        // Tested first, since a fixed length rules out the other forms: int32 with count 5 gets
        // StaticArray, which is later called with 5. A struct type has en_DATATYPE_MAX as its id,
        // so that value needs a null place in the list to end in this message.
        if (iCount >= 2)
            return m_arrMethods[(int)__GetBaseTypeID(pFieldType, bIsPointer)]?.StaticArray
                ?? Fail($"{error}发现非基础类型的静态数组 pFieldType={pFieldType.GetName()}");
        var noArray = $"{error}发现非基础类型的动态数组 pFieldType={pFieldType.GetName()}";
        if (pFieldType.IsBaseType()) return m_arrMethods[(int)__GetBaseTypeID(pFieldType, bIsPointer)]?.Single ?? Fail(noArray);
        if (pFieldType.GetFieldByName("data") is not { } data) return Fail($"{error}预期的动态数组类型不带data字段.  pFieldType={pFieldType.GetName()}");

        // A pointer to bytes is a text anywhere else; here it points to the values.
        var element = data.GetFieldTypeElement();
        // TInt32Array, for example, has a data field of type int32, so the DynamicArray method of
        // int32 is chosen.
        return m_arrMethods[(int)__GetBaseTypeID(element, false)]?.DynamicArray ?? Fail(noArray);
    }

    /// <summary>
    /// The pointer flag matters for int8 alone, which becomes a string; a pointer to int32 keeps
    /// the id of int32.
    /// </summary>
    private static EN_DATATYPE_ID __GetBaseTypeID(IStructElement pFieldType, bool bIsPointer) =>
        bIsPointer && pFieldType.GetBaseTypeID() == EN_DATATYPE_ID.en_DATATYPE_INT8 ? EN_DATATYPE_ID.en_DATATYPE_STRING
            : pFieldType.GetBaseTypeID();

    /// <summary>
    /// A cast to long would turn values above 9223372036854775807 negative, so these go as doubles
    /// and are rounded: 18446744073709551615 arrives as 18446744073709551616.
    /// </summary>
    private static void PushUnsigned(ILuaInstance lua, ulong value)
    {
        if (value <= long.MaxValue) lua.lua_pushinteger((long)value);
        else lua.lua_pushnumber((double)value);
    }

    /// <summary>
    /// Runs in the constructor, when there is no Lua instance or source yet. The local functions
    /// look at the fields only when called, so the same delegates serve every later record.
    /// </summary>
    private TBuildMethods Methods<T>(Func<IDataChunk, T> read, Func<IDataChunk, int, T[]> readArray, Action<ILuaInstance, T> push)
    {
        return new(Single, StaticArray, DynamicArray);

        void Single(string name, int length)
        {
            m_pLuaInst.lua_pushstring(name);
            push(m_pLuaInst, read(m_pDataSource));
            m_pLuaInst.lua_settable(m_iRecordPos);
        }

        void StaticArray(string name, int length)
        {
            m_pLuaInst.lua_pushstring(name);
            PushItems(readArray(m_pDataSource, length));
            m_pLuaInst.lua_settable(m_iRecordPos);
        }

        void DynamicArray(string name, int length)
        {
            // Three values become a table with count = 3 and a nested data table of three items.
            // The count is taken from the values read, so it agrees with data.
            var values = readArray(m_pDataSource, CountInData);
            m_pLuaInst.lua_pushstring(name);
            m_pLuaInst.lua_createtable(0, 2);
            m_pLuaInst.lua_pushstring("count");
            m_pLuaInst.lua_pushnumber(values.Length);
            m_pLuaInst.lua_settable(-3);
            m_pLuaInst.lua_pushstring("data");
            PushItems(values);
            m_pLuaInst.lua_settable(-3);
            m_pLuaInst.lua_settable(m_iRecordPos);
        }

        void PushItems(T[] values)
        {
            m_pLuaInst.lua_createtable(values.Length, 0);
            // Keys start at 0, not at Lua's usual 1: three values get 0, 1 and 2. Scripts that use
            // these tables depend on it, and ipairs would pass over the first item.
            for (var i = 0; i < values.Length; i++)
            {
                m_pLuaInst.lua_pushnumber(i);
                push(m_pLuaInst, values[i]);
                m_pLuaInst.lua_settable(-3);
            }
        }
    }

    private TBuildMethod? Fail(string error)
    {
        m_strLastError = error;
        return null;
    }

    /// <summary>The ways in which a field can hold values of one type.</summary>
    private sealed record TBuildMethods(TBuildMethod Single, TBuildMethod StaticArray, TBuildMethod DynamicArray);
}
