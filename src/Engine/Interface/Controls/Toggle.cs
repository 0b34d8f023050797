namespace Engine;

/// <summary>On or off.</summary>
public class Toggle : Selectable, IPointerClick, ISubmit
{
    [Stored] private bool isOn;
    [Stored] private ToggleGroup? group;

    /// <summary>Seen while it is on.</summary>
    public Graphic? Mark;

    /// <summary>Only on a change.</summary>
    public EventList<bool> Changed = new();

    /// <summary>Of the toggles of one group at most one is on.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (IsActive && group != null) group.Remove(this);
            group = value;
            if (IsActive && group != null) group.Add(this);
        }
    }

    public bool IsOn
    {
        get => isOn;
        set => Set(value, tells: true);
    }

    /// <summary>Without telling anybody.</summary>
    public void Show(bool on) => Set(on, tells: false);

    public virtual void OnPointerClick(PointerEvent pointer) => Switch();

    public virtual void OnSubmit() => Switch();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Group != null) Group.Add(this);
    }

    protected override void OnChanged()
    {
        base.OnChanged();
        ShowMark(isOn);
    }

    protected override void OnDisable()
    {
        if (Group != null) Group.Remove(this);
        base.OnDisable();
    }

    /// <summary>Lets the state be seen.</summary>
    protected virtual void ShowMark(bool on)
    {
        if (Mark != null) Mark.FadeTo(on ? 1 : 0, IsSeen(Mark) ? Colors.FadeTime : 0);
    }

    private void Switch()
    {
        if (CanBeUsed) IsOn = !isOn;
    }

    private void Set(bool on, bool tells)
    {
        if (isOn == on || (!on && IsActive && Group != null && !Group.Allows(this))) return;
        isOn = on;
        ShowMark(on);
        if (on && Group != null) Group.Choose(this, tells);
        if (tells) Changed.Raise(on);
    }
}

/// <summary>Lets at most one of its toggles be on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether the last one that is on can be switched off.</summary>
    public bool CanBeOff;

    private readonly List<Toggle> toggles = [];

    /// <summary>The last one that was switched on, be it hidden or not.</summary>
    private Toggle? latest;

    public Toggle? Chosen => toggles.Find(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (toggles.Contains(toggle)) return;
        toggles.Add(toggle);
        if (!toggle.IsOn || !toggles.Exists(other => other != toggle && other.IsOn)) return;
        // One of them was chosen while another one, or both, were hidden.
        if (toggle == latest) Choose(toggle, tells: true);
        else toggle.IsOn = false;
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal bool Allows(Toggle toggle) => CanBeOff || toggles.Exists(other => other != toggle && other.IsOn);

    /// <summary>The others go off, as soon as it can be seen.</summary>
    internal void Choose(Toggle chosen, bool tells)
    {
        latest = chosen;
        if (!chosen.IsActive) return;
        foreach (var toggle in toggles.ToArray())
        {
            if (toggle == chosen || !toggle.IsOn) continue;
            if (tells) toggle.IsOn = false;
            else toggle.Show(false);
        }
    }
}
