namespace DaroVova;

public static class GameDefine
{
    /// <summary>Seconds from one trampoline to the next.</summary>
    public const float FlyTime = 5;

    // Names of layers.
    public const string ObjectLayer_Default = "Default";
    public const string ObjectLayer_FololowObj = "L12";
    public const string ObjectLayer_LevelPart = "L13";
    public const string ObjectLayer_Ball = "L14";
    public const string ObjectLayer_StackBox = "L15";
}
