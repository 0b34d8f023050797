namespace Zuz.UI;

/// <summary>A switch that asks before it changes: whoever is asked sets <see cref="isOn"/>, or lets it be.</summary>
public class PreHeatToggle : Selectable, IPointerClick, ISubmit
{
    private const float FadeTime = 0.1f;

    public enum ToggleTransition
    {
        None,
        Fade,
    }

    /// <summary>Tells the value that is asked for.</summary>
    [Stored]
    public class ToggleEvent : EventList<bool>;

    public ToggleTransition toggleTransition = ToggleTransition.Fade;

    /// <summary>Only seen while it is on.</summary>
    public Graphic? graphic;

    /// <summary>The knob. Without one it cannot be switched.</summary>
    public Image? switchImage;

    /// <summary>The knob's way from off to on.</summary>
    public Vector3 offset = new(37, 0, 0);

    public ToggleEvent onValueWillChanged = new();
    public bool m_IsOn;

    public bool isOn
    {
        get => m_IsOn;
        set => Set(value);
    }

    /// <param name="sendCallback">Not used: whoever sets it knows.</param>
    public void Set(bool value, bool sendCallback = true)
    {
        if (value == m_IsOn || switchImage == null) return;
        // Not in the world: scripts set switches while their page still grows into sight.
        switchImage.Transform.LocalPosition += value ? offset : -offset;
        m_IsOn = value;
        PlayEffect(toggleTransition == ToggleTransition.None);
    }

    public void PlayEffect(bool instant)
    {
        if (graphic != null) graphic.FadeTo(m_IsOn ? 1 : 0, instant ? 0 : FadeTime);
    }

    /// <summary>Asks.</summary>
    public void InternalToggle()
    {
        if (CanBeUsed) onValueWillChanged.Raise(!m_IsOn);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left) InternalToggle();
    }

    public void OnSubmit() => InternalToggle();

    protected override void OnEnable()
    {
        base.OnEnable();
        PlayEffect(instant: true);
    }

    protected override void OnChanged()
    {
        base.OnChanged();
        PlayEffect(toggleTransition == ToggleTransition.None || !IsSeen(graphic));
    }
}
