namespace Zuz.UI;

/// <summary>Changes between two pictures with each press.</summary>
public class SelectButton : Selectable
{
    [Stored]
    public class SelectEvent : EventList;

    [Stored]
    public class UnSelectEvent : EventList;

    public Sprite? selectedSprite;
    public Sprite? unSelectedSprite;
    public SelectEvent m_OnSelect = new();
    public UnSelectEvent m_UnSelect = new();
    public bool m_Selected;

    public SelectEvent onSelect { get => m_OnSelect; set => m_OnSelect = value; }
    public UnSelectEvent onUnSelect { get => m_UnSelect; set => m_UnSelect = value; }

    /// <summary>Tells it even when it was selected already.</summary>
    public new void Select()
    {
        Show(true);
        m_OnSelect.Raise();
    }

    public void UnSelect()
    {
        Show(false);
        m_UnSelect.Raise();
    }

    /// <summary>Does not look pressed: the other picture is answer enough.</summary>
    public override void OnPointerDown(PointerEvent pointer)
    {
        if (!CanBeUsed) return;
        if (m_Selected) UnSelect();
        else Select();
    }

    private void Show(bool isSelected)
    {
        m_Selected = isSelected;
        if (TargetImage is var image && image != null) image.OverrideSprite = isSelected ? selectedSprite : unSelectedSprite;
    }
}
