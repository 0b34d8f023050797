namespace RoruzizaDeduruz;

/// <summary>A mark that pulses as long as the player may draw.</summary>
public sealed class TipAni : Component
{
    private const float MaxSC = 1.3f, MinSC = 0.8f;

    public float speed = 1;

    private float curSpeed = 1;
    private bool canTip;

    public void ShowTip() => Show(true);

    public void HideTip() => Show(false);

    protected override void OnUpdate()
    {
        if (!canTip) return;
        var size = Transform.LocalScale.X;
        if (size >= MaxSC) curSpeed = -speed;
        else if (size <= MinSC) curSpeed = speed;
        Transform.LocalScale += new Vector3(Clock.Delta * curSpeed);
    }

    private void Show(bool on)
    {
        canTip = on;
        Get<SpriteRenderer>()!.Enabled = on;
    }
}

/// <summary>On narrow screens the camera sees more, so that the whole ring is always there from side to side.</summary>
public sealed class CalcCameraSize : Component
{
    public float devWidth = 7.2f;

    /// <summary>How far away that width lies, for cameras that are not flat.</summary>
    public float Distance = 10;

    protected override void OnStart()
    {
        var camera = Get<Camera>()!;
        var screen = World.Device.ScreenSize;
        var half = camera.IsFlat ? camera.HalfHeight : MathF.Tan(camera.FieldOfView * MathF.PI / 360) * Distance;
        var width = 2 * half * screen.X / screen.Y;
        Log.Info($"screenHeight = {screen.Y}");
        Log.Info($"cameraWidth = {width}");
        if (width >= devWidth) return;
        half *= devWidth / width;
        Log.Info($"new orthographicSize = {half}");
        if (camera.IsFlat) camera.HalfHeight = half;
        else camera.FieldOfView = MathF.Atan(half / Distance) * 360 / MathF.PI;
    }
}
