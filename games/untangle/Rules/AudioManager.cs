/*
 * Keeps the player's choice of volume and mute for music and effects, and plays both. A setter of
 * AudioManager writes to AudioSettingData, saves it and raises an event, on which the subscriber
 * for that kind copies the values to its sound source. Effects are loaded by name through Play,
 * while music goes through MusicSubscriber, which runs at most one fade at a time. The static
 * members reach through AudioManager.instance, so the manager must have been created before they
 * are used.
 */
using System.Collections;

namespace ZedovaVuvavuMiniGame;

/// <summary>How loud music and effects are at first.</summary>
public sealed class AudioConfig : ScriptableSingleton<AudioConfig>
{
    public float _musicVol = 1, _sfxVol = 1;

    public static float musicVol => Given._musicVol;

    public static float sfxVol => Given._sfxVol;
}

[Stored]
public sealed class AudioSetting
{
    public bool mute;
    public float volumn = 1;

    public AudioSetting() { }

    public AudioSetting(bool mute, float volumn) => (this.mute, this.volumn) = (mute, volumn);
}

/// <summary>What the player has chosen.</summary>
public sealed class AudioSettingData : Serializable<AudioSettingData>
{
    /// <summary>
    /// The configured volumes serve only as first values; both kinds start unmuted.
    /// </summary>
    public AudioSetting musicSettings = new(false, AudioConfig.musicVol);
    public AudioSetting sfxSettings = new(false, AudioConfig.sfxVol);
}

/// <summary>The sounds of the game, and how loud they are.</summary>
public sealed class AudioManager : QuessaSingleton<AudioManager>
{
    private MusicSubscriber music = null!;
    private SfxSubscriber sfx = null!;

    /// <summary>
    /// Raised after the new value is stored and saved, so a listener can read it back from the
    /// static properties.
    /// </summary>
    public event Action? UpdateMusicVolumn;
    public event Action? UpdateSfxVolumn;

    public static MusicSubscriber musicSubscriber => instance!.music;
    public static SfxSubscriber sfxSubscriber => instance!.sfx;

    public static bool muteMusic
    {
        get => AudioSettingData.instance.musicSettings.mute;
        set
        {
            AudioSettingData.instance.musicSettings.mute = value;
            instance!.TellMusic();
        }
    }

    public static float musicVol
    {
        get => AudioSettingData.instance.musicSettings.volumn;
        set
        {
            AudioSettingData.instance.musicSettings.volumn = value;
            instance!.TellMusic();
        }
    }

    public static bool muteSFX
    {
        get => AudioSettingData.instance.sfxSettings.mute;
        set
        {
            AudioSettingData.instance.sfxSettings.mute = value;
            instance!.TellSfx();
        }
    }

    public static float sfxVol
    {
        get => AudioSettingData.instance.sfxSettings.volumn;
        set
        {
            AudioSettingData.instance.sfxSettings.volumn = value;
            instance!.TellSfx();
        }
    }

    /// <summary>An effect by its name.</summary>
    public static void Play(string name, bool stopPrevious = false) =>
        ZedovaVuvavuEnter.Instance.Session.Load($"{ZedovaVuvavuEnter.Folder}art/sounds/{name}.wav",
            clip => sfxSubscriber.SFXPlayOneShot(clip as Sound, stopPrevious));

    /// <summary>
    /// Goes through the two properties, so both kinds are saved and both subscribers told.
    /// </summary>
    public void MuteAll(bool value) => (muteMusic, muteSFX) = (value, value);

    protected override void OnCreate()
    {
        // Has to come first: the subscribers read AudioManager.instance in OnEnable, so it must be
        // set by the time they are enabled.
        base.OnCreate();
        music = World.Create<MusicSubscriber>("Music");
        sfx = World.Create<SfxSubscriber>("Effects");
        music.Init(Transform);
        sfx.Init(Transform);
    }

    protected override void OnStart()
    {
        // The events fire only on a change, so the stored values are brought to the sources once
        // by hand.
        music.UpdateVolumn();
        sfx.UpdateVolumn();
    }

    private void TellMusic()
    {
        AudioSettingData.Save();
        UpdateMusicVolumn.Tell();
    }

    private void TellSfx()
    {
        AudioSettingData.Save();
        UpdateSfxVolumn.Tell();
    }
}

/// <summary>Plays one kind of sounds.</summary>
public abstract class AudioSubscriber : Component
{
    /// <summary>Without it nothing is played.</summary>
    public bool audioOn = true;

    /// <summary>
    /// The source is added to the object on first use, and the same one is returned after that.
    /// </summary>
    public SoundSource audioSource => Object.GetOrAdd<SoundSource>();

    public virtual void Init(Transform parent)
    {
        Object.Name = GetType().FullName!;
        Transform.SetParent(parent);
        Transform.LocalPosition = default;
    }

    public abstract void UpdateVolumn();
}

public sealed class MusicSubscriber : AudioSubscriber
{
    private Routine? musicCorou;

    public void MusicPlay(Sound clip, bool loop)
    {
        // A fade still running would otherwise go on changing the volume, and start its own clip
        // at the end.
        StopAllCorou();
        if (audioOn) PlayMusic(clip, loop);
    }

    /// <summary>Lets what is played fade before.</summary>
    public void MusicPlay(Sound clip, bool loop, float durationCrossfade)
    {
        StopAllCorou();
        // The new clip starts in the callback, once the routine has run its time. Another call
        // that stops the routine before then drops this clip as well.
        if (audioOn) VolLerp(AudioManager.musicVol, durationCrossfade, () => PlayMusic(clip, loop));
    }

    public void PlayMusic(Sound clip, bool loop)
    {
        audioSource.Stop();
        audioSource.Sound = clip;
        audioSource.Loops = loop;
        // Set anew for each clip, because a stopped fade may have left the volume anywhere between
        // its ends.
        audioSource.Volume = AudioManager.musicVol;
        audioSource.Play();
    }

    public void MusicStop()
    {
        StopAllCorou();
        StopMusic();
    }

    public void MusicStop(float durationCrossfade)
    {
        StopAllCorou();
        // StopMusic runs only when the volume has reached 0, so the clip isn't cut off at full
        // sound.
        VolLerp(0, durationCrossfade, StopMusic);
    }

    public void StopMusic()
    {
        audioSource.Stop();
        audioSource.Sound = null;
        // Undoes the fade to 0, so that the source isn't left silent.
        audioSource.Volume = AudioManager.musicVol;
    }

    /// <summary>
    /// Nothing happens before the first fade, when the field is still null.
    /// </summary>
    public void StopAllCorou() => musicCorou?.Stop();

    public void VolLerp(float tarVol, float duration, Action? onDone)
    {
        StopAllCorou();
        musicCorou = StartRoutine(VolLerpIE(tarVol, duration, onDone), rests: false);
    }

    public IEnumerator VolLerpIE(float tarVol, float duration, Action? onDone)
    {
        // Starts from the volume of the moment, so a fade that replaces another goes on without a
        // jump.
        var start = audioSource.Volume;
        for (var t = 0f; t < duration;)
        {
            t += Clock.Delta;
            // From 1 to 0 over 2 seconds, the volume is 0.75 after half a second. The last frame
            // can carry t past the duration, hence the clamp.
            audioSource.Volume = float.Lerp(start, tarVol, Math.Clamp(t / duration, 0, 1));
            yield return null;
        }

        // Lands exactly on the target. A duration of 0 skips the loop, so this and the callback
        // come at once.
        audioSource.Volume = tarVol;
        onDone?.Invoke();
    }

    /// <summary>
    /// During a fade the volume set here lasts only until the fade's next step; the mute stays.
    /// </summary>
    public override void UpdateVolumn() => (audioSource.IsMuted, audioSource.Volume) = (AudioManager.muteMusic, AudioManager.musicVol);

    protected override void OnEnable() => AudioManager.instance!.UpdateMusicVolumn += UpdateVolumn;

    protected override void OnDisable()
    {
        // The manager may be gone before its subscribers when the game is taken down.
        if (AudioManager.instance != null) AudioManager.instance.UpdateMusicVolumn -= UpdateVolumn;
        StopAllCorou();
    }
}

public sealed class SfxSubscriber : AudioSubscriber
{
    /// <param name="stopPrevious">Cuts short what it is playing.</param>
    public void SFXPlayOneShot(Sound? clip, bool stopPrevious)
    {
        // Checked when the sound is due to play: an effect that comes while muted is dropped, not
        // kept for later.
        if (AudioManager.muteSFX || !audioOn) return;
        if (stopPrevious) audioSource.Stop();
        // The volume goes along with the single sound.
        audioSource.PlayOnce(clip, AudioManager.sfxVol);
    }

    public override void UpdateVolumn() => (audioSource.IsMuted, audioSource.Volume) = (AudioManager.muteSFX, AudioManager.sfxVol);

    protected override void OnEnable() => AudioManager.instance!.UpdateSfxVolumn += UpdateVolumn;

    protected override void OnDisable()
    {
        if (AudioManager.instance != null) AudioManager.instance.UpdateSfxVolumn -= UpdateVolumn;
    }
}
