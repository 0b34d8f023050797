/*
 * Holds the types that a set can use and finds them by name. The constructor enters the base types
 * and then the arrays made from them; LoadStruct adds the structs described by a resource tree,
 * whose fields AddFields looks up among the types already there. A failure returns false and
 * leaves its text for GetLastError.
 */
namespace basetools.DataCenterLite;

/// <summary>All types of a set by name: the base types, arrays of any length, and the set's own.</summary>
[NotPatchable]
public class CStructElementMgr
{
    private static readonly (string Name, EN_DATATYPE_ID Element)[] Arrays =
    [
        ("TInt8Array", EN_DATATYPE_ID.en_DATATYPE_INT8), ("TUint8Array", EN_DATATYPE_ID.en_DATATYPE_UINT8),
        ("TInt16Array", EN_DATATYPE_ID.en_DATATYPE_INT16), ("TUint16Array", EN_DATATYPE_ID.en_DATATYPE_UINT16),
        ("TInt32Array", EN_DATATYPE_ID.en_DATATYPE_INT32), ("TUint32Array", EN_DATATYPE_ID.en_DATATYPE_UINT32),
        ("TInt64Array", EN_DATATYPE_ID.en_DATATYPE_INT64), ("TUint64Array", EN_DATATYPE_ID.en_DATATYPE_UINT64),
        ("TFloatArray", EN_DATATYPE_ID.en_DATATYPE_FLOAT), ("TDoubleArray", EN_DATATYPE_ID.en_DATATYPE_DOUBLE),
    ];

    private readonly Dictionary<string, IStructElement> m_mapStructDef = new(StringComparer.Ordinal);
    private string m_strLastError = "";

    public CStructElementMgr()
    {
        // en_DATATYPE_MAX is left out because it marks a type that is not a base type.
        for (var id = EN_DATATYPE_ID.en_DATATYPE_MIN; id < EN_DATATYPE_ID.en_DATATYPE_MAX; id++)
        {
            var type = new CStructElement();
            type.SetName(CBasetype.GetOrmTypeName(id));
            type.SetBaseTypeID(id);
            m_mapStructDef[CBasetype.GetOrmTypeName(id)] = type;
        }

        // Must follow the loop above: the indexer throws when int32 or the element type has not
        // been entered yet.
        foreach (var (name, element) in Arrays)
        {
            var type = new CStructElement();
            type.SetName(name);
            type.AddField(MakeField("count", m_mapStructDef["int32"], 0, false));
            // CLuaRecordBuilder looks for a field with just this name to learn the element type of
            // a dynamic array.
            type.AddField(MakeField("data", m_mapStructDef[CBasetype.GetOrmTypeName(element)], 0, true));
            m_mapStructDef[name] = type;
        }
    }

    public IStructElement? GetStructByName(string strStructName) => m_mapStructDef.GetValueOrDefault(strStructName);

    public string GetLastError() => m_strLastError;

    /// <summary>A type can only use those before it.</summary>
    public bool LoadStruct(IResObject2? pStructInfoNode)
    {
        if (pStructInfoNode is null) return Fail("pStructInfoNode == null");
        for (var i = 0; i < pStructInfoNode.GetSubObjectCount(); i++)
        {
            var node = pStructInfoNode.GetSubObjectByIndex(i)!;
            var name = node.GetObjectName();
            // Base types and arrays share this map, so a struct named int32 or TInt8Array is
            // refused, as is loading the same structs twice.
            if (m_mapStructDef.ContainsKey(name)) return Fail($"{name}  定义已经存在");
            var type = new CStructElement();
            type.SetName(name);
            if (!AddFields(type, node)) return false;
            // Entered only once all fields are settled, so a struct cannot contain itself, and one
            // that fails is not kept. Those before it stay.
            m_mapStructDef[name] = type;
        }

        return true;
    }

    private bool AddFields(CStructElement type, IResObject2 node)
    {
        var owner = node.GetObjectName();
        for (var i = 0; i < node.GetSubObjectCount(); i++)
        {
            var field = node.GetSubObjectByIndex(i)!;
            var name = field.GetPropertyString("NAME", "");
            var typeName = field.GetPropertyString("FIELD_TYPE", "");
            if (name == "") return Fail($"{owner} 结构中, 第{i}个字段的名称为空");
            if (GetStructByName(typeName) is not { } fieldType) return Fail($"{owner}.{name} 数据类型异常,  Type:{typeName}  ");
            // A count that is not a whole number makes GetPropertyInt throw, so this ends in an
            // InvalidDataException instead of false.
            var count = field.GetPropertyInt("FIELD_COUNT", 1);
            // A count of 1, also the default, is stored as 0 to mark a single value, while 5 stays
            // 5 and makes a fixed array.
            if (!type.AddField(MakeField(name, fieldType, count == 1 ? 0 : count, field.GetPropertyInt("IS_POINTER", 0) != 0)))
                return Fail($"{owner}.{name} ({typeName})无法添加到结构定义中, 请联系开发人员查证.");
        }

        return true;
    }

    private static CStructFieldElement MakeField(string name, IStructElement type, int count, bool isPointer)
    {
        var field = new CStructFieldElement();
        field.SetName(name);
        field.SetFieldTypeElement(type);
        field.SetCountProperty(count);
        field.SetAsPointer(isPointer);
        return field;
    }

    private bool Fail(string error)
    {
        m_strLastError = error;
        return false;
    }
}
