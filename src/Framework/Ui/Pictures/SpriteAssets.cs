namespace Zuz.UI;

/// <summary>Sprites in order, and by name since they were loaded.</summary>
public class SpriteAssets : Asset, IStoredHooks
{
    public List<Sprite?> m_SpriteList = [];

    [NotStored]
    public Dictionary<string, Sprite> m_SpriteMaps = [];

    public void AddSpriteList(IEnumerable<Sprite?> list) => m_SpriteList.AddRange(list);

    public int GetSpriteCount() => m_SpriteList.Count;

    public Sprite? GetSpriteByIndex(int index) => m_SpriteList[index];

    public Sprite? GetSpriteByName(string name) => m_SpriteMaps.GetValueOrDefault(name);

    /// <summary>For patches, like the next one.</summary>
    public bool CompareSpriteMD5IsSame(Sprite sp, Sprite sp2) => false;

    public bool RemoveSpriteList(bool cleanRepeat, bool cleanEmpty) => true;

    public void OnBeforeStore() { }

    /// <summary>Of several with one name the first counts.</summary>
    public void OnAfterLoad()
    {
        m_SpriteMaps = [];
        foreach (var sprite in m_SpriteList)
            if (sprite != null) m_SpriteMaps.TryAdd(sprite.Name, sprite);
    }
}
