/*
 * Wraps a Toggle so that the click lands here first and listeners learn whether it chose the
 * toggle or hit one already chosen. OnPointerClick decides that and then sets toggle.IsOn, whose
 * Changed event swaps the two looks. MorvaneSelectBar hands its own listeners and a place number
 * to its toggles, so one listener can serve the whole row and read the number from Inf.
 */
namespace ZaviZaror;

public delegate void OnToggleClickEventHandler(object toggle);

public delegate void OnToggleClickWhileIsOnEventHandler(object toggle);

/// <summary>On or off, with a look for each; it tells a click that chooses it from one on what is chosen already.</summary>
public interface IMorvaneToggle
{
    event OnToggleClickEventHandler? OnClickEvent;

    event OnToggleClickWhileIsOnEventHandler? OnClickWhileIsOnEvent;

    /// <summary>Whatever its owner wants to know of it.</summary>
    object? Inf { get; }

    void Init(OnToggleClickEventHandler? click, object? inf, bool canSwitchOff);

    void Init(OnToggleClickEventHandler? click, OnToggleClickWhileIsOnEventHandler? clickWhileIsOn, object? inf, bool canSwitchOff);

    void SetSelect(bool on);

    bool GetCurSelect();
}

/// <inheritdoc/>
public sealed class MorvaneToggle : BaseBehaviour, IMorvaneToggle, IPointerClick
{
    /// <summary>Below it, and not to be hit itself.</summary>
    public Toggle toggle = null!;

    public Transform normalRoot = null!, selectRoot = null!;

    public event OnToggleClickEventHandler? OnClickEvent;

    public event OnToggleClickWhileIsOnEventHandler? OnClickWhileIsOnEvent;

    [field: NotStored]
    public object? Inf { get; private set; }

    [field: NotStored]
    public bool CanSwitchOff { get; private set; }

    public void Init(OnToggleClickEventHandler? click, object? inf, bool canSwitchOff)
    {
        // Assigned, not added: listeners from before are dropped.
        OnClickEvent = click;
        Inf = inf;
        CanSwitchOff = canSwitchOff;
    }

    public void Init(OnToggleClickEventHandler? click, OnToggleClickWhileIsOnEventHandler? clickWhileIsOn, object? inf, bool canSwitchOff)
    {
        // The shorter Init leaves OnClickWhileIsOnEvent as it was; only this form replaces it.
        Init(click, inf, canSwitchOff);
        OnClickWhileIsOnEvent = clickWhileIsOn;
    }

    public void SetSelect(bool on) => toggle.IsOn = on;

    public bool GetCurSelect() => toggle.IsOn;

    public void OnPointerClick(PointerEvent pointer)
    {
        // Told before the toggle goes on, so GetCurSelect still gives false inside the listener.
        if (!toggle.IsOn) OnClickEvent.Tell(this, static (listener, toggle) => listener(toggle));
        else if (OnClickWhileIsOnEvent is null)
        {
            // Nobody listens for a second click, so it goes off if CanSwitchOff allows it and
            // stays on otherwise. With a listener CanSwitchOff is not asked.
            toggle.IsOn = !CanSwitchOff;
            return;
        }
        else OnClickWhileIsOnEvent.Tell(this, static (listener, toggle) => listener(toggle));

        // Comes after the listeners, so it overrides a SetSelect(false) made in one of them.
        toggle.IsOn = true;
    }

    protected override void OnCreate()
    {
        toggle.Changed.Add(OnValueChange);
        // Called once by hand, so that the look fits the state before the first change.
        OnValueChange(toggle.IsOn);
    }

    private void OnValueChange(bool on)
    {
        Log.Info($"onvaluechange:{on}");
        selectRoot.Object.SetActive(on);
        normalRoot.Object.SetActive(!on);
    }
}

/// <summary>Some of them in a row, each with its number from 0 on.</summary>
public interface IMorvaneSelectBar
{
    event OnToggleClickEventHandler? OnClickEvent;

    event OnToggleClickWhileIsOnEventHandler? OnClickWhileIsOnEvent;

    /// <summary>From now on its toggles tell those who listen.</summary>
    void Init();
}

/// <inheritdoc/>
public sealed class MorvaneSelectBar : BaseBehaviour, IMorvaneSelectBar
{
    public List<MorvaneToggle> toggles = [];
    public bool canSwitchOff;

    public event OnToggleClickEventHandler? OnClickEvent;

    public event OnToggleClickWhileIsOnEventHandler? OnClickWhileIsOnEvent;

    public void Init()
    {
        // Passes on the listeners of this moment. Whoever subscribes to the bar later has to call
        // Init again to be heard. The third toggle gets 2 as its Inf.
        foreach (var (place, toggle) in toggles.Index()) toggle.Init(OnClickEvent, OnClickWhileIsOnEvent, place, canSwitchOff);
    }

    protected override void OnCreate() => Init();
}
