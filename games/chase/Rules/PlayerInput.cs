namespace CarChase;

/// <summary>Tells which half of the screen is held.</summary>
public sealed class PlayerInput : SingletonBehaviour<PlayerInput>
{
    private float width;

    public event Action<bool>? OnClickLeftEvent;

    public event Action<bool>? OnClickRightEvent;

    protected override void OnCreate()
    {
        base.OnCreate();
        width = World.Device.ScreenSize.X;
    }

    /// <summary>Of two thumbs the one that came last steers.</summary>
    protected override void OnUpdate()
    {
        var side = 0;
        foreach (var finger in World.Input.Touches)
            if (finger.Phase < TouchPhase.Ended) side = finger.Position.X > width / 2 ? 1 : -1;
        OnClickLeftEvent.Tell(side < 0);
        OnClickRightEvent.Tell(side > 0);
    }
}
