namespace Zuz.Base;

public enum LoadState
{
    NONE,
    LOADING,
    LOADED,
    LOADFAILED,
    STOP,
}

/// <summary>Copies of the template of one bundle, which is loaded for the first of them.</summary>
[NotPatchable]
public class ObjectPool<T> where T : EngineObject
{
    private readonly Stack<T> m_Stack = new();
    private readonly Action<T>? m_ActionOnGet, m_ActionOnRelease;
    private readonly Action<T, ObjectPool<T>>? m_ActionOnAdd, m_ActionOnRemove;

    /// <summary>It may clear itself when nothing is handed out.</summary>
    private readonly bool markAutoClear;

    private LoadState m_LoadState = LoadState.LOADING;

    /// <summary>It holds its bundle.</summary>
    private bool is_on_ab_state = true;

    public ObjectPool(
        string assetBundleName, string assetName, Action<T>? actionOnGet, Action<T>? actionOnRelease,
        Action<T, ObjectPool<T>>? actionOnAdd, Action<T, ObjectPool<T>>? actionOnRemove, bool autoRelease)
    {
        m_AssetBundleName = assetBundleName;
        m_AssetName = assetName;
        m_ActionOnGet = actionOnGet;
        m_ActionOnRelease = actionOnRelease;
        m_ActionOnAdd = actionOnAdd;
        m_ActionOnRemove = actionOnRemove;
        markAutoClear = autoRelease && assetBundleName.Contains("art/", StringComparison.Ordinal);
        AssetLoader.LoadAssetAsync(assetBundleName, assetName, OnResLoaded);
    }

    public T? prefab { get; private set; }

    /// <summary>Asked for or handed out, and not given back.</summary>
    public int countActive { get; private set; }

    public string m_AssetBundleName { get; }

    public string m_AssetName { get; }

    public string GetBundleName() => m_AssetBundleName;

    /// <summary>What comes after the pool was cleared is for nobody.</summary>
    public void OnResLoaded(object? go)
    {
        if (!is_on_ab_state || m_LoadState != LoadState.LOADING) return;
        prefab = go as T;
        m_LoadState = prefab == null ? LoadState.LOADFAILED : LoadState.LOADED;
    }

    public void Process(Action<T?>? callback)
    {
        try
        {
            callback?.Invoke(Get());
        }
        catch (Exception error)
        {
            Log.Error($"Process error:{(prefab == null ? "" : prefab!.ToString())} ,{m_AssetBundleName}, {error}");
            callback?.Invoke(null);
        }
    }

    public void Touch() => countActive++;

    public T? Get()
    {
        if (prefab == null)
        {
            GameObjectPool.PrintError($"ObjectPool Get null prefab-{m_AssetBundleName}, load state: {m_LoadState}");
            return null;
        }

        T? element = null;
        while (element == null && m_Stack.TryPop(out element)) { }
        if (element == null) element = World.Current.Instantiate(prefab!);
        m_ActionOnAdd?.Invoke(element, this);
        m_ActionOnGet?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        if (m_Stack.Contains(element))
        {
            GameObjectPool.PrintError("Object is already back in its pool.");
            return;
        }

        countActive--;
        m_ActionOnRemove?.Invoke(element, this);
        m_ActionOnRelease?.Invoke(element);
        m_Stack.Push(element);
    }

    public LoadState GetLoadState() => m_LoadState;

    public void AutoClear()
    {
        if (markAutoClear && countActive == 0) Clear(false);
    }

    /// <summary>Somebody destroyed the template.</summary>
    public bool IsCorrupted() => m_LoadState == LoadState.LOADED && prefab == null;

    /// <summary>It has ended for that reason: whoever still waits must ask a new one.</summary>
    internal bool WasCorrupted { get; private set; }

    public bool ClearCorrupted(bool bDestory)
    {
        if (!IsCorrupted())
        {
            Log.Error("缓存池未损坏，用 Clear 方法替代 ClearCorrupted");
            return false;
        }

        Empty(element => element.DestroyNow());
        if (!bDestory) return false;

        // The request that loaded it is given back; whoever asks next loads anew.
        WasCorrupted = true;
        AssetLoader.UnloadAssetBundle(m_AssetBundleName, false);
        End();
        return true;
    }

    /// <summary>Destroys what waits.</summary>
    /// <param name="bDestroy">Ends the pool even while copies are handed out.</param>
    /// <returns>Whether it has ended, and given its bundle back.</returns>
    public bool Clear(bool bDestroy)
    {
        Empty(element => element.Destroy());
        if (countActive != 0 && !bDestroy) return false;
        if (is_on_ab_state) AssetLoader.UnloadAssetBundle(m_AssetBundleName, false);
        else GameObjectPool.PrintError($"Clear_double-{m_AssetBundleName} : {m_LoadState}");
        End();
        return true;
    }

    public void LogDebug() => Log.Warn($"Leak:{m_AssetBundleName}:{m_Stack.Count} {countActive}");

    private void Empty(Action<T> destroy)
    {
        while (m_Stack.TryPop(out var element))
            if (element != null) destroy(element);
    }

    private void End()
    {
        prefab = null;
        is_on_ab_state = false;
        m_LoadState = LoadState.STOP;
    }
}
