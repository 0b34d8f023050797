namespace Zuz.UI;

/// <summary>Tells scripts how the device was turned in each frame.</summary>
public class GyroscopeInput : Component
{
    /// <summary>Takes the turn about each axis of the device.</summary>
    public delegate void GetGyroscopeInput(float x, float y, float z);

    public GetGyroscopeInput? onGetGyroscopeInput;

    [NotStored]
    public bool m_IsEnable;

    /// <summary>A device's attitude as the world sees it.</summary>
    public Quaternion GyroToEngine(Quaternion q) => new(q.X, q.Y, -q.Z, -q.W);

    protected override void OnEnable() => m_IsEnable = World.Input.WantsTurns = true;

    protected override void OnDisable()
    {
        m_IsEnable = false;
        World.Input.WantsTurns = Array.Exists(World.FindAll<GyroscopeInput>(), static other => other.m_IsEnable);
    }

    protected override void OnUpdate()
    {
        if (!m_IsEnable || onGetGyroscopeInput is null) return;
        var turn = World.Input.Turning * Clock.Delta;
        onGetGyroscopeInput(turn.X, turn.Y, turn.Z);
    }
}
