/*
 * Plays music through one source that can be swapped and each sound through a source of its own,
 * added to this object. Both look up their clip by name in aduioClipList. Sounds are kept in
 * soundAudioList, which OnUpdate clears of those that have ended.
 */
namespace CarChase;

/// <summary>Plays the sounds and the music of the game by name.</summary>
public sealed class AudioManager : SingletonBehaviour<AudioManager>
{
    public List<Sound> aduioClipList = [];

    /// <summary>Each plays one sound and is removed when that is over.</summary>
    private readonly List<SoundSource> soundAudioList = [];

    private float soundValue = 1;

    /// <summary>Its own, or the song that comes with a quarter.</summary>
    public SoundSource? bkMusic
    {
        get;
        set
        {
            // A new source takes the stored music volume at once. Null is allowed, and the music
            // methods then do nothing.
            field = value;
            if (field != null) field.Volume = CarChaseEnter.bgmVolume;
        }
    }

    public float BKValue { get; private set; } = 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        bkMusic = Get<SoundSource>();
    }

    public Sound? GetSoundClipByName(string name) => aduioClipList.Find(clip => clip.Name == name);

    public void PlayBkMusic(string name)
    {
        // An unknown name leaves the music that is playing as it is.
        if (bkMusic == null || GetSoundClipByName(name) is not { } clip) return;
        bkMusic.Sound = clip;
        bkMusic.Loops = true;
        bkMusic.Volume = BKValue;
        bkMusic.Play();
    }

    public void PauseBKMusic()
    {
        if (bkMusic != null) bkMusic.Pause();
    }

    public void StopBKMusic()
    {
        if (bkMusic != null) bkMusic.Stop();
    }

    public void ChangeBKValue(float v)
    {
        // Kept even without a source, so that PlayBkMusic can use it later.
        BKValue = v;
        if (bkMusic != null) bkMusic.Volume = v;
    }

    public SoundSource? PlaySound(string name, bool isLoop = false, Action<SoundSource>? callBack = null)
    {
        if (GetSoundClipByName(name) is not { } clip)
        {
            Log.Info($"不存在该音效:{name}");
            return null;
        }

        var source = Object.Add<SoundSource>();
        source.Sound = clip;
        source.Loops = isLoop;
        source.Volume = soundValue * CarChaseEnter.soundVolume;
        source.Play();
        soundAudioList.Add(source);
        // Runs after the start and before the caller gets the source; an unknown name never comes
        // this far.
        callBack?.Invoke(source);
        return source;
    }

    public void ChangeSoundValue(float value)
    {
        soundValue = value;
        foreach (var source in soundAudioList) source.Volume = value;
    }

    public void StopSound(SoundSource source)
    {
        // Only a source still in the list is destroyed, so stopping one twice does no harm.
        if (soundAudioList.Remove(source)) source.Destroy();
    }

    public void StopAllSound()
    {
        foreach (var source in soundAudioList) source.Destroy();
        soundAudioList.Clear();
    }

    protected override void OnUpdate()
    {
        // Runs backwards because StopSound removes from the list; going forwards would skip the
        // one that moves up.
        for (var i = soundAudioList.Count - 1; i >= 0; i--)
            if (!soundAudioList[i].IsPlaying) StopSound(soundAudioList[i]);
    }
}
