namespace Engine;

/// <summary>Tells when it was pressed and let go.</summary>
public class Button : Selectable, IPointerClick, ISubmit
{
    public EventList Clicked = new();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left) Click();
    }

    public virtual void OnSubmit() => Click();

    /// <summary>What a finger does, if it may.</summary>
    public void Click()
    {
        if (CanBeUsed) Clicked.Raise();
    }
}
