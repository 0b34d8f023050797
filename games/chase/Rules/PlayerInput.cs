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

    protected override void OnUpdate()
    {
        var isRight = World.Input.IsHeld && World.Input.Position.X > width / 2;
        OnClickLeftEvent?.Invoke(World.Input.IsHeld && !isRight);
        OnClickRightEvent?.Invoke(isRight);
    }
}
