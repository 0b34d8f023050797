/// <summary>The device's motor, under no namespace: older code calls it so.</summary>
[NotPatchable]
public static class Vibration
{
    public static void Vibrate(long milliseconds) => World.Current.Device.Rumble(1, milliseconds / 1000f);
}
