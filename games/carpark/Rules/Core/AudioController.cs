/*
 * Plays the game's music and sounds through one controller, which Init must set up first: until
 * then, and after Reset, Instance throws. A request picks a free source, gives it clip, volume and
 * pitch, and enters an AudioCase for it in active; PlaySound and PlayMusic start it at once, while
 * the smart variants hand the silent case to the caller. Changes of volume and the stopping of
 * sounds work through active, which holds at most one case per source. Sources of custom cases
 * stand apart in customSources and are lent out again after their release.
 */
namespace Curbline.Gourdle;

public sealed class AudioSettings : Asset
{
    public List<Sound> MusicAudioClips = [];
    public Sounds sounds = new();
    public Vibrations vibrations = new(30, 100);
}

/// <summary>How long they last, in thousandths of a second.</summary>
[Stored]
public record struct Vibrations(int shortVibration, int longVibration);

/// <summary>The sounds that the game asks for.</summary>
[Stored]
public sealed class Sounds
{
    public Sound? buttonSound;
    public Sound? finishAudioClip;
    public Sound? obstacleHitAudioClip;
    public Sound? drivingAwayAudioClip;
    public Sound? finalCoinCollectClip;
    public Sound? bounceSpawnAudioClip;
    public Sound? bounceHideAudioClip;
    public Sound? hornShort;
    public Sound? hornLong;
}

public enum AudioType
{
    Music,
    Sound,
}

/// <summary>Plays music and sounds on a few sources that are used again and again, all under one volume.</summary>
public sealed class AudioController
{
    private const int AUDIO_SOURCES_AMOUNT = 4;

    /// <summary>
    /// Null before Init and after Reset. ReleaseAll reads this one, so that silencing without a
    /// controller does nothing where Instance would throw.
    /// </summary>
    private static AudioController? audioController => Only<AudioController>.Instance;

    private readonly SceneObject target;
    private readonly AudioSettings settings;
    private readonly List<SoundSource> audioSources = [];
    /// <summary>
    /// Entries can outlive their sound: one that ended by itself stays until its source is used
    /// again or released.
    /// </summary>
    private readonly List<AudioCase> active = [];
    /// <summary>
    /// The custom sources that are free at the moment; one that is lent out is known through its
    /// case in active.
    /// </summary>
    private readonly List<SoundSource> customSources = [];

    private AudioController(AudioSettings settings, SceneObject target)
    {
        this.settings = settings;
        this.target = target;
        for (var i = 0; i < AUDIO_SOURCES_AMOUNT; i++) AddSource();
    }

    public static event Action<float>? OnVolumeChanged;
    public static event Action<bool>? OnVibrationChanged;

    public static Sounds Sounds => Instance.settings.sounds;

    public static Vibrations Vibrations => Instance.settings.vibrations;

    private static AudioController Instance => audioController ?? throw new InvalidOperationException("There is no audio controller.");

    public static void Init(AudioSettings? settings, SceneObject target)
    {
        // A second call keeps the first controller and its settings. Without settings no
        // controller is made.
        if (audioController is not null) Log.Info("[Audio Controller]: Module already exists!");
        else if (settings == null) Log.Error("[AudioController]: Audio Settings is NULL! Please assign audio settings scriptable on Audio Controller script.");
        else Only<AudioController>.Instance = new(settings, target);
    }

    /// <summary>Forgets everything; the next opening of the game has its own.</summary>
    public static void Reset()
    {
        Only<AudioController>.Instance = null;
        // The events are static, so handlers from the last game would otherwise be called in the
        // next one.
        OnVolumeChanged = null;
        OnVibrationChanged = null;
    }

    public static SoundSource? PlaySound(Sound? clip, float volumePercentage = 1, float pitch = 1) =>
        Play(PlaySmartSound(clip, volumePercentage, pitch));

    public static SoundSource? PlayMusic(Sound? clip, float volumePercentage = 1) => Play(PlaySmartMusic(clip, volumePercentage));

    /// <summary>Ready, but silent until <see cref="AudioCase.Play"/>.</summary>
    public static AudioCase? PlaySmartSound(Sound? clip, float volumePercentage = 1, float pitch = 1) =>
        Prepare(clip, AudioType.Sound, volumePercentage, pitch);

    /// <inheritdoc cref="PlaySmartSound"/>
    public static AudioCase? PlaySmartMusic(Sound? clip, float volumePercentage = 1, float pitch = 1) =>
        Prepare(clip, AudioType.Music, volumePercentage, pitch);

    public static void PlayRandomMusic()
    {
        var clips = Instance.settings.MusicAudioClips;
        // An empty list plays nothing.
        if (clips.Count > 0) PlayMusic(Instance.target.World!.Dice.Pick(clips));
    }

    public static void StopSound(SoundSource source, float fadeTime = 0)
    {
        // A source without an entry, perhaps because it was released before, is left as it is.
        if (Instance.active.Find(entry => entry.source == source) is not { } playing) return;
        // Keeps FindFree from handing the source out while it fades, even if it falls silent
        // before the fade is over. Release takes the mark off again through Stop.
        playing.IsReserved = true;
        if (fadeTime > 0) source.DOVolume(0, fadeTime).OnComplete(() => Instance.Release(playing));
        else Instance.Release(playing);
    }

    public static void StopMusic(SoundSource source, float fadeTime = 0) => StopSound(source, fadeTime);

    /// <summary>Lets a source of somebody else follow the volume.</summary>
    public static void AddSound(SoundSource source) => Instance.Add(new(source, AudioType.Sound));

    /// <inheritdoc cref="AddSound"/>
    public static void AddMusic(SoundSource source) => Instance.Add(new(source, AudioType.Music));

    /// <summary>A source that is the caller's alone until it is given back.</summary>
    /// <param name="autoRelease">Gives itself back when its sound has ended.</param>
    public static AudioCaseCustom GetCustomSource(bool autoRelease, AudioType audioType)
    {
        var free = Instance.customSources;
        // A custom source is not put into audioSources, so FindFree cannot give it to an ordinary
        // sound.
        var source = free.Count > 0 ? free[0] : Instance.MakeSource();
        free.Remove(source);
        // No clip yet: that is left to the caller. The type still decides here whether the source
        // loops.
        SetUp(source, null, audioType, 1, 1);
        var made = new AudioCaseCustom(source, audioType, autoRelease);
        Instance.Add(made);
        return made;
    }

    public static void ReleaseCustomSource(AudioCaseCustom audioCase, float fadeTime = 0)
    {
        // Asks for the case and not just its source: after a release the source may belong to
        // another caller's case, and StopSound, which searches by source, would end that one.
        if (Instance.active.Contains(audioCase)) StopSound(audioCase.source, fadeTime);
    }

    public static void ReleaseMusic() => ReleaseAll(entry => entry is not AudioCaseCustom && entry.type == AudioType.Music);

    public static void ReleaseSounds() => ReleaseAll(entry => entry is not AudioCaseCustom && entry.type == AudioType.Sound);

    public static void ReleaseCustomStreams() => ReleaseAll(static entry => entry is AudioCaseCustom);

    /// <summary>Silences everything.</summary>
    public static void ReleaseStreams() => ReleaseAll(static _ => true);

    public static float GetVolume() => PrefsSettings.GetFloat(PrefsSettings.Key.Volume);

    public static void SetVolume(float volume)
    {
        PrefsSettings.SetFloat(PrefsSettings.Key.Volume, volume);
        // Each case keeps its own share of the new volume: at 0.5, a sound with a share of 0.4
        // gets 0.2.
        foreach (var entry in Instance.active) entry.source.Volume = volume * entry.Share;
        OnVolumeChanged.Tell(volume);
    }

    public static bool IsVibrationEnabled() => PrefsSettings.GetBool(PrefsSettings.Key.Vibration);

    public static void SetVibrationState(bool vibrationState)
    {
        PrefsSettings.SetBool(PrefsSettings.Key.Vibration, vibrationState);
        OnVibrationChanged.Tell(vibrationState);
    }

    private static SoundSource? Play(AudioCase? prepared)
    {
        prepared?.Play();
        return prepared?.source;
    }

    private static AudioCase? Prepare(Sound? clip, AudioType type, float share, float pitch)
    {
        // A missing clip is logged and gives null, which Play passes on, so callers need not check
        // the clip first.
        if (clip == null)
        {
            Log.Error("[AudioController]: Audio clip is null");
            return null;
        }

        var source = Instance.FindFree();
        SetUp(source, clip, type, share, pitch);
        var made = new AudioCase(source, type, share);
        Instance.Add(made);
        return made;
    }

    private static void SetUp(SoundSource source, Sound? clip, AudioType type, float share, float pitch)
    {
        source.Sound = clip;
        // Music goes round until it is stopped; a sound ends by itself, which frees its source for
        // FindFree.
        source.Loops = type == AudioType.Music;
        source.Volume = GetVolume() * share;
        source.Pitch = pitch;
    }

    private static void ReleaseAll(Predicate<AudioCase> which)
    {
        if (audioController is not { } own) return;
        // Backwards, because Release takes the entry out of the list and would shift those still
        // to be visited.
        for (var i = own.active.Count - 1; i >= 0; i--)
            if (which(own.active[i])) own.Release(own.active[i]);
    }

    /// <summary>One that is neither heard nor promised to somebody; as many as it takes.</summary>
    private SoundSource FindFree()
    {
        // Silence alone is not enough: a case that was prepared but not yet played is silent too,
        // and its IsReserved keeps the source for it.
        foreach (var source in audioSources)
            if (!source.IsPlaying && !active.Exists(entry => entry.source == source && entry.IsReserved)) return source;
        return AddSource();
    }

    private SoundSource AddSource()
    {
        var source = MakeSource();
        audioSources.Add(source);
        return source;
    }

    private SoundSource MakeSource()
    {
        var source = target.Add<SoundSource>();
        source.PlaysWhenEnabled = false;
        return source;
    }

    private void Add(AudioCase made)
    {
        // Drops the case of the source's previous sound. Otherwise StopSound could find the old
        // case, and SetVolume would apply its share as well.
        active.RemoveAll(entry => entry.source == made.source);
        active.Add(made);
    }

    private void Release(AudioCase playing)
    {
        // A case that is gone already is not released twice, or its custom source would stand in
        // the free list twice and go to two callers.
        if (!active.Remove(playing)) return;
        // Also ends the wait for the end of the sound, so callbacks given to OnComplete are not
        // called.
        playing.Stop();
        playing.source.Sound = null;
        if (playing is AudioCaseCustom) customSources.Add(playing.source);
    }
}
