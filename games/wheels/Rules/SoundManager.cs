namespace ZozovevaReved;

public enum SoundType
{
    DrawLine,
    Count,
    CountOver,

    /// <summary>While one counts.</summary>
    MotorStart,

    EnterWater,
    Water,
    Ice,
    Wood,
    Trampoline,

    /// <summary>Another one leads.</summary>
    ChangeCrown,

    /// <summary>It burns wheels.</summary>
    Magma,

    Success,
    Fail,
    Fly,
}

public sealed class SoundManager : NumberedSounds<SoundManager, SoundType>;
