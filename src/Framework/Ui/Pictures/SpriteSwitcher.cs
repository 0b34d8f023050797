namespace Zuz.UI;

/// <summary>Shows one of several sprites on the picture of its object.</summary>
public class SpriteSwitcher : Component
{
    public Sprite?[] SpriteList = [];

    /// <summary>The one that was chosen last; it is shown from the beginning.</summary>
    public int UseIndex = -1;

    /// <summary>Scripts also choose on pages that have not been seen yet.</summary>
    [Stored] private bool isChosenByName;

    public void Switch(int nIndex)
    {
        if (Choose(nIndex) && Object.Get<Image>() is var image && image != null) image.Sprite = SpriteList[nIndex];
    }

    /// <summary>The same on a picture in the world.</summary>
    public void SwitchSpriteRenderer(int nIndex)
    {
        if (Choose(nIndex) && Object.Get<SpriteRenderer>() is var picture && picture != null) picture.Sprite = SpriteList[nIndex];
    }

    public void SwitchSpriteByName(string name)
    {
        var sprite = Array.Find(SpriteList, sprite => sprite != null && sprite.Name == name);
        if (sprite == null) return;
        isChosenByName = true;
        if (Object.Get<Image>() is var image && image != null) image.Sprite = sprite;
    }

    protected override void OnCreate()
    {
        if (!isChosenByName) Switch(UseIndex);
    }

    private bool Choose(int index)
    {
        if (index < 0 || index >= SpriteList.Length) return false;
        UseIndex = index;
        return true;
    }
}
