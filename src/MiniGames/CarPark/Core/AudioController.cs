/*
 * Plays clips through a pool of sound sources on one object, behind static methods that share a
 * single controller. Init has to come first: until then, and again after Reset, whatever needs the
 * controller throws. Playing takes an idle source or adds one, and notes it in the active list,
 * which volume changes, stopping and silencing work through. The volume and the vibration switch
 * themselves are kept in PrefsSettings.
 */
using Engine;

namespace Curbline.Gourdle;

public sealed class AudioSettings : Asset
{
    public List<Sound> musicAudioClips = [];
    public Sounds sounds = new();
}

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

    private static AudioController? audioController;

    private readonly SceneObject target;
    private readonly AudioSettings settings;
    private readonly List<SoundSource> audioSources = [];
    /// <summary>
    /// Share is the volume asked for before the player's volume is applied. A source has at most
    /// one entry, and one whose clip has run out keeps it until the source is reused or released.
    /// </summary>
    private readonly List<(SoundSource Source, AudioType Type, float Share)> active = [];

    private AudioController(AudioSettings settings, SceneObject target)
    {
        (this.settings, this.target) = (settings, target);
        for (var i = 0; i < AUDIO_SOURCES_AMOUNT; i++) AddSource();
    }

    public static event Action<float>? OnVolumeChanged;
    public static event Action<bool>? OnVibrationChanged;

    public static Sounds Sounds => Instance.settings.sounds;

    private static AudioController Instance => audioController ?? throw new InvalidOperationException("There is no audio controller.");

    public static void Init(AudioSettings? settings, SceneObject target)
    {
        // A second call keeps the first controller with its settings and target; only Reset makes
        // room for another.
        if (audioController is not null) Log.Info("[Audio Controller]: Module already exists!");
        else if (settings == null) Log.Error("[AudioController]: Audio Settings is NULL! Please assign audio settings scriptable on Audio Controller script.");
        else audioController = new(settings, target);
    }

    /// <summary>Forgets everything; the next opening of the game has its own.</summary>
    public static void Reset() => (audioController, OnVolumeChanged, OnVibrationChanged) = (null, null, null);

    public static SoundSource? PlaySound(Sound? clip, float volumePercentage = 1, float pitch = 1) => Play(clip, AudioType.Sound, volumePercentage, pitch);

    public static SoundSource? PlayMusic(Sound? clip, float volumePercentage = 1) => Play(clip, AudioType.Music, volumePercentage, 1);

    public static void PlayRandomMusic()
    {
        var clips = Instance.settings.musicAudioClips;
        // With no music listed, nothing is played or logged.
        if (clips.Count > 0) PlayMusic(Instance.target.World!.Dice.Pick(clips));
    }

    public static void StopSound(SoundSource source, float fadeTime = 0)
    {
        var index = Instance.active.FindIndex(entry => entry.Source == source);
        if (index < 0) return;
        // The entry stays until the fade is complete, since only Release takes it out.
        if (fadeTime > 0) source.DOVolume(0, fadeTime).OnComplete(() => Instance.Release(source));
        else Instance.Release(source);
    }

    /// <summary>Silences everything.</summary>
    public static void ReleaseStreams()
    {
        if (audioController is not { } own) return;
        // Release removes the entry from this very list, so walking from the end keeps the
        // remaining indexes valid.
        for (var i = own.active.Count - 1; i >= 0; i--) own.Release(own.active[i].Source);
    }

    public static float GetVolume() => PrefsSettings.GetFloat(PrefsSettings.Key.Volume);

    public static void SetVolume(float volume)
    {
        PrefsSettings.SetFloat(PrefsSettings.Key.Volume, volume);
        // Worked out from the share, not from the present volume, so repeated changes do not add
        // up: a share of 0.5 at volume 0.8 gives 0.4, and after volume 0 it can still come back.
        foreach (var (source, _, share) in Instance.active) source.Volume = volume * share;
        OnVolumeChanged?.Invoke(volume);
    }

    public static bool IsVibrationEnabled() => PrefsSettings.GetBool(PrefsSettings.Key.Vibration);

    public static void SetVibrationState(bool vibrationState)
    {
        PrefsSettings.SetBool(PrefsSettings.Key.Vibration, vibrationState);
        OnVibrationChanged?.Invoke(vibrationState);
    }

    private static SoundSource? Play(Sound? clip, AudioType type, float share, float pitch)
    {
        if (clip == null)
        {
            Log.Error("[AudioController]: Audio clip is null");
            return null;
        }

        // Reached only with a clip, so a missing one is logged even where there is no controller,
        // while a real one throws there.
        return Instance.Start(clip, type, share, pitch);
    }

    private SoundSource Start(Sound clip, AudioType type, float share, float pitch)
    {
        // The pool grows with need: a fifth clip while all four first sources play adds another,
        // which then stays for reuse.
        var source = audioSources.Find(free => !free.IsPlaying);
        if (source == null) source = AddSource();
        // A reused source may still have the entry of its finished clip; left in, it would make
        // SetVolume apply the old share too.
        active.RemoveAll(entry => entry.Source == source);
        active.Add((source, type, share));
        (source.Sound, source.Loops, source.Volume, source.Pitch) = (clip, type == AudioType.Music, GetVolume() * share, pitch);
        source.Play();
        return source;
    }

    private SoundSource AddSource()
    {
        var source = target.Add<SoundSource>();
        source.PlaysWhenEnabled = false;
        audioSources.Add(source);
        return source;
    }

    private void Release(SoundSource source)
    {
        source.Stop();
        source.Sound = null;
        active.RemoveAll(entry => entry.Source == source);
    }
}
