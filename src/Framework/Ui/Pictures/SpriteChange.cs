/*
 * The steps so far plus the offset, wrapped to the array's length, pick the sprite for the Image
 * on the same object.
 */
namespace Zuz.UI;

/// <summary>Steps through a ring of sprites.</summary>
public class SpriteChange : Component
{
    public Sprite?[] spriteList = [];

    /// <summary>The one to begin with.</summary>
    public int offset;

    [NotStored]
    public Image? m_Image;

    [NotStored]
    public int m_SpriteListLength;

    /// <summary>All steps so far.</summary>
    [NotStored]
    public int m_Current;

    public void Change(int i)
    {
        // Counts even before OnStart has found the image; its Change(0) then shows the sum.
        m_Current += i;
        if (m_Image == null || spriteList.Length == 0) return;
        // The remainder keeps its sign: of 4 sprites, -1 gives -1, then place 3.
        var place = (m_Current + offset) % spriteList.Length;
        m_Image.Sprite = spriteList[place < 0 ? place + spriteList.Length : place];
    }

    protected override void OnStart()
    {
        m_SpriteListLength = spriteList.Length;
        m_Image = Object.Get<Image>();
        Change(0);
    }
}
