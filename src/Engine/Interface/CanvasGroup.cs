namespace Engine;

/// <summary>Fades and locks everything below it on a canvas.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>0 to 1, times that of groups further up.</summary>
    public float Opacity = 1;

    [Stored] private bool isInteractive = true;

    /// <summary>Whether the controls below can be used.</summary>
    public bool IsInteractive
    {
        get => isInteractive;
        set
        {
            if (isInteractive == value) return;
            isInteractive = value;
            TellControls();
        }
    }

    /// <summary>Whether the graphics below catch the pointer; invisible ones never do.</summary>
    public bool CatchesPointer = true;

    /// <summary>Does not care for groups further up.</summary>
    public bool IgnoresOuter;

    /// <summary>The next group further up, as the canvas found it.</summary>
    internal CanvasGroup? Outer;

    internal float TotalOpacity => IgnoresOuter || Outer is null ? Opacity : Opacity * Outer.TotalOpacity;

    internal bool IsOpen => CatchesPointer && Opacity > 0 && (IgnoresOuter || Outer is null || Outer.IsOpen);

    /// <summary>Whether all groups round a place let its controls be used.</summary>
    public static bool AllowUse(Transform? place)
    {
        for (; place is not null; place = place.Parent)
        {
            if (place.Object.Get<CanvasGroup>() is not { Enabled: true } group) continue;
            if (!group.IsInteractive) return false;
            if (group.IgnoresOuter) break;
        }

        return true;
    }

    protected override void OnEnable() => Refresh();

    protected override void OnDisable() => Refresh();

    private void Refresh()
    {
        World.Interface.TreeChanged();
        if (!isInteractive) TellControls();
    }

    private void TellControls()
    {
        if (!Object.IsActive) return;
        foreach (var control in Object.GetAllBelow<Selectable>()) control.ShowState();
    }
}
