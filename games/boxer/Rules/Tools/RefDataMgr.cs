using System.Collections;

namespace RazoRadidEnter;

/// <summary>Fills tables from the texts that the game comes with.</summary>
public abstract class BaseRefDataMgr<T> : Singleton<T> where T : BaseRefDataMgr<T>, new()
{
    /// <summary>How many tables are still on their way.</summary>
    public int pendings { get; private set; }

    /// <summary>A table that does not exist stays as it was.</summary>
    public void LoadGeneric<TKey, TRef>(Dictionary<TKey, TRef> _table) where TKey : notnull where TRef : RefBase, new()
    {
        pendings++;
        LocalAssetMgr.Instance.Load_RefData(D2TableMgr.NameOf<TRef>(), asset =>
        {
            if (D2TableMgr.LoadByTable(_table, D2TableMgr.LoadTable(asset))) pendings--;
        });
    }

    /// <summary>The same, as a routine that lasts until all tables are there.</summary>
    public IEnumerator Co_LoadGeneric<TKey, TRef>(Dictionary<TKey, TRef> _table) where TKey : notnull where TRef : RefBase, new()
    {
        LoadGeneric(_table);
        while (pendings > 0) yield return null;
    }
}

public sealed class RefDataMgr : BaseRefDataMgr<RefDataMgr>
{
    /// <summary>A routine that loads one table after the other.</summary>
    public IEnumerator Init()
    {
        yield return Co_LoadGeneric(RefUnits.cacheMap);
    }
}
