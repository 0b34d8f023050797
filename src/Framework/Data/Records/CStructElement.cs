/*
 * Describes the types of a set so that records can be read without code for each type. A
 * CStructElement is either a base type, known by its id, or a list of named fields; a
 * CStructFieldElement ties a name to the type, count and pointer flag of one field.
 * CStructElementMgr fills both through the setters, and CLuaRecordBuilder reads them through the
 * interfaces.
 */
namespace basetools.DataCenterLite;

/// <summary>A type of record, array or value.</summary>
public interface IStructElement
{
    string GetName();
    int GetFieldCount();
    IStructFieldElement? GetFieldByIndex(int iIndex);
    IStructFieldElement? GetFieldByName(string strFieldName);
    bool IsBaseType();
    EN_DATATYPE_ID GetBaseTypeID();
}

public interface IStructFieldElement
{
    string GetName();
    IStructElement GetFieldTypeElement();

    /// <summary>How many values a fixed array has; 0 for a single one.</summary>
    int GetCountProperty();

    bool IsPointerType();
}

[NotPatchable]
public class CStructElement : IStructElement
{
    /// <summary>
    /// The order of adding is the index order, in which CLuaRecordBuilder reads the values.
    /// </summary>
    private readonly List<CStructFieldElement> m_arrField = [];
    private string m_strName = "";
    /// <summary>
    /// This value means that the type is no base type; any other makes IsBaseType true.
    /// </summary>
    private EN_DATATYPE_ID m_enBaseTypeID = EN_DATATYPE_ID.en_DATATYPE_MAX;

    /// <summary>
    /// A base type answers with the name from CBasetype and ignores the one given to SetName, so
    /// this need not be the name under which CStructElementMgr finds it.
    /// </summary>
    public string GetName() => IsBaseType() ? CBasetype.GetCSTypeName(m_enBaseTypeID) : m_strName;

    public int GetFieldCount() => m_arrField.Count;

    public IStructFieldElement? GetFieldByIndex(int iIndex) => iIndex >= 0 && iIndex < m_arrField.Count ? m_arrField[iIndex] : null;

    public IStructFieldElement? GetFieldByName(string strFieldName) => m_arrField.Find(field => field.GetName() == strFieldName);

    public bool IsBaseType() => m_enBaseTypeID != EN_DATATYPE_ID.en_DATATYPE_MAX;

    public EN_DATATYPE_ID GetBaseTypeID() => m_enBaseTypeID;

    public void SetName(string strName) => m_strName = strName;

    public void SetBaseTypeID(EN_DATATYPE_ID enBaseTypeID) => m_enBaseTypeID = enBaseTypeID;

    /// <summary>False when there is a field of this name.</summary>
    public bool AddField(CStructFieldElement pFieldElement)
    {
        // Keeps names unique, so GetFieldByName has at most one match.
        if (GetFieldByName(pFieldElement.GetName()) is not null) return false;
        m_arrField.Add(pFieldElement);
        return true;
    }
}

[NotPatchable]
public class CStructFieldElement : IStructFieldElement
{
    private string m_strName = "";
    private IStructElement m_pFieldType = null!;
    private int m_iCountProperty;
    private bool m_bIsPointer;

    public string GetName() => m_strName;

    public IStructElement GetFieldTypeElement() => m_pFieldType;

    public int GetCountProperty() => m_iCountProperty;

    public bool IsPointerType() => m_bIsPointer;

    public void SetName(string strName) => m_strName = strName;

    public void SetFieldTypeElement(IStructElement pFieldType) => m_pFieldType = pFieldType;

    public void SetCountProperty(int iCountProperty) => m_iCountProperty = iCountProperty;

    public void SetAsPointer(bool bIsPointer) => m_bIsPointer = bIsPointer;
}
