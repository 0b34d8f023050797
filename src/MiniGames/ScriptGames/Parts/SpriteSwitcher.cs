/*
 * Looks a sprite up by index or name and puts it on the picture components that are present:
 * SpriteSwitcher serves an Image and a SpriteRenderer together, SpriteRendererSwitcher the latter
 * alone. References set beforehand win over those found on the object. A failed lookup is logged
 * and gives null, which is assigned too, so the former sprite does not stay.
 */
namespace Kesh.MiniGameBase;

/// <summary>Shows another picture of its list, on the interface and in the world.</summary>
public class SpriteSwitcher : Component
{
    public Image? image;
    public SpriteRenderer? sp;
    public List<Sprite> spriteList = [];

    public Sprite? GetSpriteByIndex(int index) => spriteList.At(index);

    public Sprite? GetSpriteByName(string name) => spriteList.Named(name, "Sprite");

    public void SwitchByIndex(int index) => Show(GetSpriteByIndex(index));

    public void SwitchByName(string name) => Show(GetSpriteByName(name));

    protected override void OnCreate() => FindPictures();

    /// <summary>Scripts also choose on pages that have not been seen yet.</summary>
    private void FindPictures()
    {
        if (image == null) image = Get<Image>();
        if (sp == null) sp = Get<SpriteRenderer>();
    }

    private void Show(Sprite? sprite)
    {
        // Repeated here because a call can come before OnCreate has run; references already found
        // are not sought again.
        FindPictures();
        if (image != null) image.Sprite = sprite;
        if (sp != null) sp.Sprite = sprite;
    }
}

/// <summary>The same for the world alone.</summary>
public class SpriteRendererSwitcher : Component
{
    public SpriteRenderer? image;
    public List<Sprite> spriteList = [];

    public Sprite? GetSpriteByIndex(int index) => spriteList.At(index);

    public Sprite? GetSpriteByName(string name) => spriteList.Named(name, "Sprite");

    public void SwitchByIndex(int index) => Show(GetSpriteByIndex(index));

    public void SwitchByName(string name) => Show(GetSpriteByName(name));

    private void Show(Sprite? sprite)
    {
        if (image == null) image = Get<SpriteRenderer>();
        if (image != null) image.Sprite = sprite;
    }
}
