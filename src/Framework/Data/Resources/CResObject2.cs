/*
 * Keeps one node of a resource tree: a name, a number, properties as text and children in order.
 * The XML accessors fill nodes through CreateChildObject and the setters, and readers such as
 * CStructElementMgr take them through IResObject2. A node that belongs to a CResScript2 passes it
 * on to its children, which get their numbers from it and are registered there.
 */
using System.Globalization;

namespace basetools;

[NotPatchable]
public class CResObject2 : IResObject2
{
    private readonly List<CResObject2> m_lsChildren = [];
    private readonly Dictionary<string, string> m_mapProperty = [];
    private string m_strObjName = "";
    private uint m_iID;
    private CResObject2? m_oParentObj;
    private CResScript2? m_oScript;

    internal IReadOnlyList<CResObject2> Children => m_lsChildren;

    public string GetObjectName() => m_strObjName;

    public uint GetID() => m_iID;

    public int GetSubObjectCount() => m_lsChildren.Count;

    public IResObject2? GetSubObjectByName(string strObjectName) => m_lsChildren.Find(child => child.m_strObjName == strObjectName);

    public IResObject2? GetSubObjectByIndex(int iIndex) => iIndex >= 0 && iIndex < m_lsChildren.Count ? m_lsChildren[iIndex] : null;

    public string GetPropertyString(string strPropertyName, string strDefaultVal) =>
        m_mapProperty.GetValueOrDefault(strPropertyName, strDefaultVal);

    public int GetPropertyInt(string strPropertyName, int iDefaultValue)
    {
        // The default is for a missing property only. Text that is there must be a plain whole
        // number: "-3" gives -3, but an empty text, "1.5" or " 7" throws.
        if (!m_mapProperty.TryGetValue(strPropertyName, out var text)) return iDefaultValue;
        return int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new InvalidDataException($"{m_strObjName}.{strPropertyName}: {text}");
    }

    public virtual void SetObjectName(string strObjectName) => m_strObjName = strObjectName;

    public virtual IResObject2 CreateChildObject()
    {
        var child = new CResObject2();
        child.SetParentObj(this);
        child.SetScript(m_oScript);
        if (m_oScript is { } script)
        {
            // A provisional number when loading a file with its own numbers: CXMLNodeAccessor
            // overwrites it afterwards. Without a script the number stays 0.
            child.SetID(script.AllocNodeID());
            script.RegisterNode(child.m_iID, child);
        }

        m_lsChildren.Add(child);
        return child;
    }

    /// <summary>False for the names that the file format keeps for itself.</summary>
    public virtual bool SetPropertyString(string strPropertyName, string strValue)
    {
        if (CReserveKey.IsReserveKey(strPropertyName)) return false;
        m_mapProperty[strPropertyName] = strValue;
        return true;
    }

    public virtual void ClearAllPropertys() => m_mapProperty.Clear();

    /// <summary>
    /// Empties this list alone; the script's map keeps the nodes until it is cleared itself.
    /// </summary>
    public virtual void ClearAllChildren() => m_lsChildren.Clear();

    public void SetScript(CResScript2? oScript) => m_oScript = oScript;

    public void SetParentObj(CResObject2? oParentObj) => m_oParentObj = oParentObj;

    public void SetID(uint iID) => m_iID = iID;
}
