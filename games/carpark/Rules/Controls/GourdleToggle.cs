namespace Curbline.Gourdle;

[Stored]
public sealed class GourdleToggleEvent : EventList<bool>;

/// <summary>A picture that changes with each tap.</summary>
public sealed class GourdleToggle : Component, IPointerClick
{
    public bool interactable = true;
    public Sprite trueSprite = null!, falseSprite = null!;

    /// <summary>Only a finger is worth telling of, not a value set by code.</summary>
    public bool clickOnly;

    public GourdleToggleEvent onValueChange = new();

    [Stored] private bool value = true;

    public bool Value
    {
        get => value;
        set
        {
            this.value = value;
            if (!clickOnly) onValueChange.Raise(value);
            Show();
        }
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!interactable) return;
        Value = !Value;
        if (clickOnly) onValueChange.Raise(value);
    }

    protected override void OnCreate() => Show();

    private void Show() => Object.Get<Image>()!.Sprite = value ? trueSprite : falseSprite;
}
