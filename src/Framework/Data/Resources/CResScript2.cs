/*
 * Loads a resource script into a tree of objects and keeps a map of them by number. LoadResScript
 * has CResScriptSerializer read and parse the file, empties the root and hands over to Load, which
 * tells two forms apart: plain XML gets its numbers from AllocNodeID, while the marked form brings
 * its own, which RegisterTree checks.
 */
using System.Runtime.CompilerServices;
using System.Xml;

namespace basetools;

[NotPatchable, NotForScripts]
public class CResScript2 : IResScript2
{
    private readonly Dictionary<uint, IResObject2> m_mapAllObjects = [];
    private readonly CResObject2 m_pRootObject = new();
    private uint m_dwMaxNodeID;
    private string m_strLastError = "";

    public CResScript2(uint dwStartID)
    {
        m_dwMaxNodeID = dwStartID;
        m_pRootObject.SetObjectName("root");
        m_pRootObject.SetID(dwStartID);
        m_pRootObject.SetScript(this);
        RegisterNode(dwStartID, m_pRootObject);
    }

    /// <summary>Of the file that was loaded last.</summary>
    public ENCODE_MODE m_enFileEncode { get; private set; }

    public bool m_bEncrypt { get; private set; }

    public IResObject2 GetResObjectRoot() => m_pRootObject;

    public string GetLastError() => m_strLastError;

    /// <summary>
    /// Counts up before it returns, so a start of 10, which the root takes, gives 11 to the first
    /// child.
    /// </summary>
    public uint AllocNodeID() => ++m_dwMaxNodeID;

    public void RegisterNode(uint dwNodeID, IResObject2 oResObj) => m_mapAllObjects[dwNodeID] = oResObj;

    public bool LoadResScript(string strFileName, IExternalFileSystem? pFileSystem)
    {
        var serializer = new CResScriptSerializer();
        var document = serializer.LoadFromFile(strFileName, pFileSystem ?? new CDefaultFileSystem(), out var isEncrypted);
        m_bEncrypt = isEncrypted;
        if (document is null) return Fail(serializer.GetLastError());

        m_enFileEncode = serializer.GetXmlEncoding(document);
        // Reached only after the file was parsed, so the old tree outlives a file that cannot be
        // read. A later failure leaves the root partly filled.
        m_pRootObject.ClearAllChildren();
        m_pRootObject.ClearAllPropertys();
        try
        {
            return Load(document.DocumentElement!);
        }
        catch (Exception error) when (error is InvalidDataException or InsufficientExecutionStackException)
        {
            return Fail($"{strFileName}: {error.Message}");
        }
    }

    private bool Load(XmlElement element)
    {
        var accessor = new CXMLNodeAccessor(element);
        if (!accessor.IsResScriptXML())
        {
            new CRawXMLNodeAccessor(element).AssignToResObject(m_pRootObject);
            return true;
        }

        if (accessor.GetFirstChild() is not { } root) return Fail("RootElement 结点为null, 脚本文件已经损坏. 如果不是手工编辑文件, 请联系开发人员.");
        root.AssignToResObject(m_pRootObject);
        // Only now are the numbers those of the file.
        m_dwMaxNodeID = accessor.GetMaxNodeID();
        // CreateChildObject entered the nodes under provisional numbers; these must go before the
        // file's own are registered, or they would count as duplicates.
        m_mapAllObjects.Clear();
        return RegisterTree(m_pRootObject);
    }

    private bool RegisterTree(CResObject2 top)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var id = top.GetID();
        if (m_mapAllObjects.ContainsKey(id)) return Fail($"注册结点时发现重复的ObjID: {id}");
        // Keeps AllocNodeID from giving out a number in use: with a highest of 20, a node 21 is
        // refused and the next new one gets 21.
        if (id > m_dwMaxNodeID) return Fail($"注册结点时ID产生异常,  ObjID: {id}     MaxObjID:{m_dwMaxNodeID} ");
        RegisterNode(id, top);
        return top.Children.All(RegisterTree);
    }

    private bool Fail(string error)
    {
        m_strLastError = error;
        return false;
    }
}
