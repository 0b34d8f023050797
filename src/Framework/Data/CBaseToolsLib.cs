using basetools.DataCenterLite;

namespace basetools;

/// <summary>Makes what reads data tables.</summary>
public interface IBaseToolsLib
{
    /// <param name="dwStartID">The number of the root object.</param>
    IResScript2 CreateResScript(uint dwStartID);

    /// <summary>Each serves one set of tables.</summary>
    IDataCenterLite CreateDataCenter();
}

[NotPatchable, NotForScripts]
public sealed class CBaseToolsLib : IBaseToolsLib
{
    public IResScript2 CreateResScript(uint dwStartID) => new CResScript2(dwStartID);

    public IDataCenterLite CreateDataCenter()
    {
        var center = new CDataCenterLite();
        center.Init(this);
        return center;
    }
}

[NotPatchable, NotForScripts]
public static class CBaseToolsExporter
{
    public static IBaseToolsLib CreateBaseToolsLib() => new CBaseToolsLib();
}
