using System.Globalization;
using System.Runtime.CompilerServices;
using System.Xml;

namespace basetools;

/// <summary>The attributes that carry an object's name and number.</summary>
[NotPatchable]
public static class CReserveKey
{
    public const string NodeID = "_r_nid_", NodeName = "_r_nname_";

    public static bool IsReserveKey(string strKey) => strKey is NodeID or NodeName;
}

/// <summary>An element in the form that has names and numbers of its own.</summary>
[NotPatchable, NotForScripts]
public sealed class CXMLNodeAccessor(XmlElement m_oElement)
{
    private const string Mark = "magic", MarkValue = "xd107", HighestID = "maxobjid";

    public bool IsResScriptXML() => m_oElement.GetAttribute(Mark) == MarkValue;

    /// <summary>Nothing when something else than an element comes first.</summary>
    public CXMLNodeAccessor? GetFirstChild() => m_oElement.FirstChild is XmlElement first ? new(first) : null;

    public uint GetMaxNodeID() => m_oElement.HasAttribute(HighestID) ? Number(HighestID) : 0;

    /// <summary>Copies the element and all below it. What follows after a comment between objects is left out.</summary>
    public void AssignToResObject(CResObject2 oDstResObject)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        oDstResObject.SetObjectName(m_oElement.GetAttribute(CReserveKey.NodeName));
        oDstResObject.SetID(Number(CReserveKey.NodeID));
        CRawXMLNodeAccessor.CopyProperties(m_oElement, oDstResObject);
        for (var child = m_oElement.FirstChild as XmlElement; child is not null; child = child.NextSibling as XmlElement)
            new CXMLNodeAccessor(child).AssignToResObject((CResObject2)oDstResObject.CreateChildObject());
    }

    private uint Number(string name)
    {
        var text = m_oElement.GetAttribute(name);
        return uint.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var value) ? value
            : throw new InvalidDataException($"{name}: {text}");
    }
}

/// <summary>An element of any XML file: its tag is the object's name.</summary>
[NotPatchable, NotForScripts]
public sealed class CRawXMLNodeAccessor(XmlElement m_pElement)
{
    public void AssignToResObject(CResObject2 pDstResObject)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        pDstResObject.SetObjectName(m_pElement.Name);
        CopyProperties(m_pElement, pDstResObject);
        foreach (var child in m_pElement.ChildNodes.OfType<XmlElement>())
            new CRawXMLNodeAccessor(child).AssignToResObject((CResObject2)pDstResObject.CreateChildObject());
    }

    internal static void CopyProperties(XmlElement from, CResObject2 to)
    {
        foreach (XmlAttribute attribute in from.Attributes) to.SetPropertyString(attribute.Name, attribute.Value);
    }
}
