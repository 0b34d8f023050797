using System.Collections;

namespace Zuz.UI;

/// <summary>Tells one click from two. A single one is only heard when no second can follow it any more.</summary>
public class DoubleClickButton : Selectable, IPointerClick, ISubmit
{
    private const float LongestPause = 0.25f;

    [Stored]
    public class ButtonClickedEvent : EventList;

    public ButtonClickedEvent m_OnClick = new();
    public ButtonClickedEvent m_OnDoubleClick = new();

    public ButtonClickedEvent onClick { get => m_OnClick; set => m_OnClick = value; }
    public ButtonClickedEvent onDoubleClick { get => m_OnDoubleClick; set => m_OnDoubleClick = value; }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !CanBeUsed) return;
        if (pointer.ClickCount == 1)
        {
            CallLater(SingleClick, LongestPause, realTime: true);
        }
        else if (pointer.ClickCount == 2)
        {
            CancelCalls(nameof(SingleClick));
            DoubleClick();
        }
    }

    public void SingleClick() => m_OnClick.Raise();

    public void DoubleClick() => m_OnDoubleClick.Raise();

    /// <summary>Only looks pressed for a moment.</summary>
    public void OnSubmit()
    {
        if (CanBeUsed) StartRoutine(OnFinishSubmit());
    }

    public IEnumerator OnFinishSubmit() => Flash();
}
