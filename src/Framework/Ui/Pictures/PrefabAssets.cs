/*
 * Keeps templates in a list and builds a lookup by name from it in OnAfterLoad. What AddPrefabList
 * adds is found by index at once, but by name only after that hook has run again.
 */
namespace Zuz.UI;

/// <summary>Templates in order, and by name since they were loaded.</summary>
public class PrefabAssets : Asset, IStoredHooks
{
    public List<SceneObject?> m_PrefabList = [];

    [NotStored]
    public Dictionary<string, SceneObject> m_PrefabMaps = [];

    public void AddPrefabList(IEnumerable<SceneObject?> list) => m_PrefabList.AddRange(list);

    public int GetPrefabCount() => m_PrefabList.Count;

    public SceneObject? GetPrefabByIndex(int index) => m_PrefabList[index];

    public SceneObject? GetPrefabByName(string name) => m_PrefabMaps.GetValueOrDefault(name);

    public void OnBeforeStore() { }

    public void OnAfterLoad()
    {
        m_PrefabMaps = [];
        foreach (var prefab in m_PrefabList)
        {
            // Of two with the same name the first keeps it; the later one is still reached by
            // index.
            if (prefab == null) Log.Error($"[{Name}]PrefabAssets中有Prefab为空！", this);
            else if (!m_PrefabMaps.TryAdd(prefab.Name, prefab)) Log.Error($"[{Name}]PrefabAssets中已存在名叫[{prefab.Name}]的Prefab！", this);
        }
    }
}
