using Engine;
using Kit;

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

public sealed class SoundManager : NumberedSounds<SoundManager>
{
    /// <param name="trans">Whose voice it is. Each has but one, and a new sound cuts off the last.</param>
    public void PlaySoundByType(SoundType type, bool loop = false, Transform? trans = null, float _volume = 1) =>
        Play((int)type, loop, trans == null ? null : trans.Object, _volume);

    public void StopSound(Transform? trans = null) => Stop(trans == null ? null : trans.Object);
}
