namespace Curbline.Gourdle;

/// <summary>Lies under something that is open, and catches the tap beside it.</summary>
public sealed class ClickZone : Component, IPointerClick
{
    private Action<bool>? onZoneClick;

    /// <summary>Told true when the zone opens, and false when it closes.</summary>
    public static Action<bool>? OnZoneClick
    {
        get => Only<ClickZone>.Instance!.onZoneClick;
        set => Only<ClickZone>.Instance!.onZoneClick = value;
    }

    [field: NotStored] public bool isOpened { get; private set; }

    public void Open()
    {
        if (isOpened)
        {
            onZoneClick.Tell(false);
            return;
        }

        isOpened = true;
        Object.SetActive(true);
        onZoneClick.Tell(true);
    }

    public void Close()
    {
        if (!isOpened) return;
        Object.SetActive(false);
        isOpened = false;
        onZoneClick.Tell(false);
    }

    public void OnPointerClick(PointerEvent pointer) => Close();

    protected override void OnCreate()
    {
        Only<ClickZone>.Instance = this;
        // One that was never seen is created as it opens.
        if (!isOpened) Object.SetActive(false);
    }
}
