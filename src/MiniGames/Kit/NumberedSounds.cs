namespace Kit;

/// <summary>Plays the sounds of a game by their numbers; derived classes have a name for each.</summary>
public abstract class NumberedSounds<T> : ComponentSingleton<T> where T : NumberedSounds<T>
{
    /// <summary>One for each number.</summary>
    public List<Sound> clipCommonList = [];

    public SoundSource audioSource = null!;

    public static T Ins => Instance!;

    /// <param name="owner">Whose voice it is; the game's own without one. Each has but one, and a new sound cuts off the last.</param>
    protected void Play(int number, bool loops, SceneObject? owner, float volume)
    {
        var source = audioSource;
        if (owner != null && (source = owner.Get<SoundSource>()) == null) (source = owner.Add<SoundSource>()).PlaysWhenEnabled = false;
        (source.Sound, source.Volume, source.Loops) = (clipCommonList[number], volume, loops);
        source.Play();
    }

    protected void Stop(SceneObject? owner)
    {
        if (owner == null) audioSource.Stop();
        else if (owner.Get<SoundSource>() is { } source) source.Stop();
        else Log.Info("没有指定的组件");
    }
}
