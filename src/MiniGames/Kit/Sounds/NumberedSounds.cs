using System.Runtime.CompilerServices;

namespace Kit;

/// <summary>Plays the sounds of a game by their numbers.</summary>
/// <typeparam name="TSound">Has a name for each.</typeparam>
public abstract class NumberedSounds<T, TSound> : ComponentSingleton<T> where T : NumberedSounds<T, TSound> where TSound : struct, Enum
{
    /// <summary>One for each number.</summary>
    public List<Sound> clipCommonList = [];

    public SoundSource audioSource = null!;

    public static T Ins => Instance!;

    /// <param name="trans">Whose voice it is; the game's own without one. Each has but one, and a new sound cuts off the last.</param>
    public void PlaySoundByType(TSound type, bool loop = false, Transform? trans = null, float volume = 1)
    {
        var source = audioSource;
        if (trans != null && (source = trans.Get<SoundSource>()) == null) (source = trans.Object.Add<SoundSource>()).PlaysWhenEnabled = false;
        source.Sound = clipCommonList[Unsafe.BitCast<TSound, int>(type)];
        source.Volume = volume;
        source.Loops = loop;
        source.Play();
    }

    public void StopSound(Transform? trans = null)
    {
        if (trans == null) audioSource.Stop();
        else if (trans.Get<SoundSource>() is { } source) source.Stop();
        else Log.Info("没有指定的组件");
    }
}
