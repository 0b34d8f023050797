namespace Zuz.UI;

/// <summary>Tells of a press at once, not when it is let go.</summary>
public class ClickButton : Selectable
{
    [Stored]
    public class ClickEvent : EventList;

    public Sprite? selectedSprite;
    public Sprite? unSelectedSprite;
    public ClickEvent m_OnClick = new();

    public ClickEvent onClick { get => m_OnClick; set => m_OnClick = value; }

    public override void OnPointerDown(PointerEvent pointer)
    {
        if (CanBeUsed) m_OnClick.Raise();
    }

    /// <summary>Only shows the picture for it.</summary>
    public new void Select() => Show(selectedSprite);

    public void UnSelect() => Show(unSelectedSprite);

    private void Show(Sprite? sprite)
    {
        if (TargetImage is var image && image != null) image.OverrideSprite = sprite;
    }
}
