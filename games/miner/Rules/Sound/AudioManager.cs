/*
 * Plays music through one source and effects through another, and keeps four settings in
 * SettingData. A sound given by its path goes through Load, which asks GoldMinerEnter for the file
 * and plays it in a callback; the overloads that take a clip use it directly. Two fields carry the
 * music's state between calls: share, the part of the loudness that a fade has reached, and
 * wanted, which makes late files drop out. OnCreate has to run before anything is played, since it
 * makes both sources.
 */
namespace ZaviZaror;

/// <summary>The files of the game's sounds.</summary>
public static class AudioConfig
{
    /// <summary>
    /// Load puts this folder before the path it is given, so the names below stand without it.
    /// </summary>
    public const string AudioRootFolder = "divivezeri/zavizaror/audios/", UIAudioBaseFoldPath = AudioRootFolder;
    public const string Exp_commonBtn_down = "sound_01.mp3", BGM = "bgm.mp3", GetCoin = "getcoin.mp3", Button = "button.mp3", Catch = "catch.mp3",
        Winch = "winch.mp3", FlyCoin = "flycoin.mp3", GetPPAM = "get_pp_am.mp3";
}

/// <summary>Plays the music and the sounds of the game, if the player wants to hear them.</summary>
public interface IAudioManager
{
    /// <summary>0 to 1.</summary>
    float VolumeBGM { get; set; }

    float VolumeEffect { get; set; }

    bool OpenEffectAudio { get; set; }

    bool OpenBGMAudio { get; set; }

    /// <summary>Takes the place of the last one that was played so.</summary>
    void PlayBlockEffect(string path);

    void PlayBlockEffect(Sound? clip);

    void PlayEffect(string path);

    void PlayEffect(Sound? clip);

    void PlayBGM(Sound? clip, bool loop);

    void PlayBGM(string path, bool loop);

    /// <summary>Fades from one piece into the next.</summary>
    void PlayBGMWithTween(string path, bool loop, float fadeIn, float fadeOut);

    void PauseBGM();

    void StopBGM();

    void RestartBGM();
}

/// <inheritdoc cref="IAudioManager"/>
public sealed class AudioManager : Component, IAudioManager
{
    /// <summary>
    /// The first key also tells whether the game has run before. Under another name the next start
    /// would count as the first and overwrite the player's four settings.
    /// </summary>
    private const string openBGMKey = "switchBGMKey", openEffectAudioKey = "SwitchEffectAudioKey", bgmVolumeKey = "bgmVolumeKey",
        effectVolumeKey = "effectVolumeKey";
    private const float UsualVolume = 0.8f;

    private SoundSource audioBackground = null!, audioEffect = null!;
    private float volume_bg = 1, volume_effect = 1;
    private bool openEffectAudio = true, openBGM = true;

    /// <summary>How much of the music's loudness is left while one piece fades into the next.</summary>
    private float share = 1;

    /// <summary>The file that was asked for last: others come too late.</summary>
    private string wanted = "";

    /// <summary>Null until the game has begun.</summary>
    public static IAudioManager? Instance => Only<AudioManager>.Instance;

    public float VolumeBGM
    {
        get => volume_bg;
        set
        {
            volume_bg = Math.Clamp(value, 0, 1);
            // The share is kept, so a change in the middle of a fade does not upset it: share 0.5
            // with volume 0.8 gives 0.4.
            ShowVolume(share);
            SettingData.SetAndSave(bgmVolumeKey, volume_bg);
        }
    }

    public float VolumeEffect
    {
        get => volume_effect;
        // No source is touched here; the next effect takes the new value when it is played.
        set => SettingData.SetAndSave(effectVolumeKey, volume_effect = Math.Clamp(value, 0, 1));
    }

    public bool OpenEffectAudio
    {
        get => openEffectAudio;
        set => SettingData.SetAndSave(openEffectAudioKey, openEffectAudio = value);
    }

    public bool OpenBGMAudio
    {
        get => openBGM;
        set
        {
            SettingData.SetAndSave(openBGMKey, openBGM = value);
            audioBackground.Enabled = value;
        }
    }

    /// <summary>
    /// With effects switched off the file is not even asked for. CanPlay checks again once it has
    /// come, as the switch may have changed meanwhile.
    /// </summary>
    public void PlayBlockEffect(string path) => Load(path, openEffectAudio, PlayBlockEffect);

    public void PlayBlockEffect(Sound? clip)
    {
        if (!CanPlay(clip)) return;
        audioEffect.Sound = clip;
        audioEffect.Volume = volume_effect;
        audioEffect.Play();
    }

    public void PlayEffect(string path) => Load(path, openEffectAudio, PlayEffect);

    public void PlayEffect(Sound? clip)
    {
        if (CanPlay(clip)) audioEffect.PlayOnce(clip, volume_effect);
    }

    public void PlayBGM(Sound? clip, bool loop)
    {
        // A fade left half-way would go on changing the loudness of the new piece, so it is ended
        // and the share set back to 1.
        EndFade();
        audioBackground.Sound = clip;
        audioBackground.Loops = loop;
        audioBackground.Play();
    }

    public void PlayBGM(string path, bool loop)
    {
        if (path != "") Log.Info($"++++++path:{AudioConfig.AudioRootFolder}{path}");
        LoadMusic(path, clip => PlayBGM(clip, loop));
    }

    public void PlayBGMWithTween(string path, bool loop, float fadeIn, float fadeOut) => LoadMusic(path, clip =>
    {
        // Ends an earlier fade but leaves share where it was, so fading out begins at the loudness
        // of the moment, without a jump.
        this.KillTweens();
        Fade(0, fadeOut).OnDone(() =>
        {
            PlayBGM(clip, loop);
            // PlayBGM has just set the share to 1. Without this line the fade in would run from 1
            // to 1.
            ShowVolume(0);
            Fade(1, fadeIn);
        });
    });

    public void PauseBGM() => audioBackground.Pause();

    public void StopBGM()
    {
        // A piece that is still loading has a path that is not empty, so it no longer matches and
        // will not start after the stop.
        wanted = "";
        EndFade();
        audioBackground.Stop();
    }

    public void RestartBGM()
    {
        if (openBGM) audioBackground.Play();
    }

    protected override void OnCreate()
    {
        Only<AudioManager>.Instance = this;
        audioBackground = Object.Add<SoundSource>();
        audioEffect = Object.Add<SoundSource>();
        audioEffect.PlaysWhenEnabled = false;
        // Asked before the setters below, because they save: once they have run, the key is there.
        var isFirst = !SettingData.ContainsKey(openBGMKey);
        // Set through the properties, not the fields, so that the value is clamped, given to the
        // source and saved. Therefore audioBackground must be made first.
        VolumeBGM = isFirst ? UsualVolume : SettingData.Get<float>(bgmVolumeKey);
        VolumeEffect = isFirst ? UsualVolume : SettingData.Get<float>(effectVolumeKey);
        OpenEffectAudio = isFirst || SettingData.Get<bool>(openEffectAudioKey);
        OpenBGMAudio = isFirst || SettingData.Get<bool>(openBGMKey);
    }

    /// <summary>
    /// A null clip is logged as an error while effects are on; with effects off it is refused
    /// silently.
    /// </summary>
    private bool CanPlay(Sound? clip)
    {
        if (openEffectAudio && clip == null) Log.Error("音效_clip为 null，请检测");
        return openEffectAudio && clip != null;
    }

    /// <summary>
    /// Animates the share rather than the volume itself, starting from its present value. The tween
    /// belongs to this component, so KillTweens ends it.
    /// </summary>
    private Tween Fade(float to, float seconds) => this.Animate(() => share, ShowVolume, to, seconds).Ease(Ease.QuadInOut);

    private void ShowVolume(float share)
    {
        this.share = share;
        audioBackground.Volume = share * volume_bg;
    }

    private void EndFade()
    {
        this.KillTweens();
        ShowVolume(1);
    }

    /// <summary>
    /// The piece asked for last wins, whichever file comes first: after A and then B, wanted is B,
    /// and the callback of A does nothing. An empty path leaves both wanted and the music as they
    /// are.
    /// </summary>
    private void LoadMusic(string path, Action<Sound> play)
    {
        if (path != "") wanted = path;
        Load(path, true, clip =>
        {
            if (wanted == path) play(clip);
        });
    }

    /// <summary>
    /// Callers cannot count on play being called: an unwanted sound or an empty path ends here, and
    /// a missing file or one of another type is only logged.
    /// </summary>
    private void Load(string path, bool isWanted, Action<Sound> play)
    {
        if (!isWanted || path == "") return;
        GoldMinerEnter.Instance.resourceLoader(AudioConfig.AudioRootFolder + path, asset =>
        {
            if (asset is not Sound clip) Log.Error($"音效[{AudioConfig.AudioRootFolder}{path}]未找到，请检测");
            else if (this != null) play(clip);
        });
    }
}
