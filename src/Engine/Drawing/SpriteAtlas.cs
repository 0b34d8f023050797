namespace Engine;

/// <summary>Pictures that belong together.</summary>
public sealed class SpriteAtlas : Asset
{
    public List<Sprite> Sprites = [];

    public int Count => Sprites.Count;

    /// <summary>A copy of the picture of that name, or null.</summary>
    public Sprite? Find(string name) => Sprites.Find(sprite => sprite.Name == name) is { } found ? (Sprite)found.Copy() : null;
}
