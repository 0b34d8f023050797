/*
 * Finds pictures by place or exact name; a miss gives null, and of equal names the first wins.
 */
namespace Zuz.UI;

/// <summary>The pictures that a text may show.</summary>
public class SpritePools : Component
{
    public List<Sprite> m_SpriteList = [];

    public Sprite? GetByIndex(int index) => index >= 0 && index < m_SpriteList.Count ? m_SpriteList[index] : null;

    public Sprite? GetByName(string name) => m_SpriteList.Find(sprite => sprite != null && sprite.Name == name);
}
