namespace DaroVova;

public static class GameDefine
{
    /// <summary>Seconds from one trampoline to the next.</summary>
    public const float FlyTime = 5;
}
