namespace basetools;

/// <summary>An object of a resource script: a name, some properties, and objects below it.</summary>
public interface IResObject2
{
    string GetObjectName();
    uint GetID();
    int GetSubObjectCount();

    /// <summary>The first with this name.</summary>
    IResObject2? GetSubObjectByName(string strObjectName);

    IResObject2? GetSubObjectByIndex(int iIndex);
    string GetPropertyString(string strPropertyName, string strDefaultVal);

    /// <exception cref="InvalidDataException">There is something, but no whole number.</exception>
    int GetPropertyInt(string strPropertyName, int iDefaultValue);
}

/// <summary>A tree of named objects in an XML file.</summary>
public interface IResScript2
{
    /// <param name="pFileSystem">Without one, any file of this machine can be read.</param>
    bool LoadResScript(string strFileName, IExternalFileSystem? pFileSystem);

    IResObject2 GetResObjectRoot();
    string GetLastError();
}
