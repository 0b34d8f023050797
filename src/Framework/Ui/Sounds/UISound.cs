using Zuz.Base;

namespace Zuz.Script;

public enum eMixerType
{
    UI,
    SFX,
    CV,
}

/// <summary>Gives a control a sound: when a finger leaves it, and perhaps when it comes into sight.</summary>
public class UISound : Component, IPointerUp
{
    private const int Usual = 300001;

    /// <summary>Has a source of its own instead of one that all controls share.</summary>
    public bool createAudioSource;

    /// <summary>0 for none.</summary>
    public int soundID = Usual;

    /// <summary>Heard whenever it is shown.</summary>
    public bool autoPlay;
    public bool isLoop;

    /// <summary>The bundle that its own source holds.</summary>
    [NotStored]
    public string loadABName = "";
    public SoundSource? source;
    public eMixerType MixerType;

    public void OnPointerUp(PointerEvent pointer)
    {
        // A list that takes the finger away does not let go of it.
        var isTaken = pointer.IsDragging && pointer.Dragged != Object;
        // A toggle that is just going off makes no sound.
        if (!isTaken && Object.Get<Toggle>() is not { IsOn: true }) Play();
    }

    public void Play()
    {
        if (soundID == 0) return;
        if (createAudioSource)
        {
            // Scripts say so when this lives already.
            if (source == null) MakeSource();
            PlayFxAudio();
        }
        else if (MixerType == eMixerType.UI) MusicController.SetUISound(soundID);
        else if (MixerType == eMixerType.SFX) MusicController.PlayFxAudio(soundID, autoPlay, isLoop);
        else MusicController.PlayHeroAudio(soundID);
    }

    /// <summary>On its own source.</summary>
    public void PlayFxAudio()
    {
        if (soundID == 0) return;
        GiveBack();
        var wanted = MusicController.UiPath + soundID + ".mp3";
        loadABName = wanted;
        AssetLoader.LoadAssetAsync(wanted, "", asset =>
        {
            // Another one was asked for since, or the control has gone.
            if (source == null || loadABName != wanted) return;
            source.Sound = asset as Sound;
            source.Play();
        });
    }

    protected override void OnCreate()
    {
        if (soundID == 0) soundID = Usual;
        if (createAudioSource) MakeSource();
    }

    protected override void OnEnable()
    {
        if (autoPlay) Play();
    }

    protected override void OnDestroy() => GiveBack();

    private void MakeSource()
    {
        if (source == null) source = Object.GetOrAdd<SoundSource>();
        var group = MixerType switch
        {
            eMixerType.UI => "Master/UI",
            eMixerType.SFX => "Master/SFX",
            _ => "Master/SFX/CV",
        };
        var mixer = MusicController.mixer != null ? MusicController.mixer : World.Device.Mixer;
        source.Group = mixer.Find(group) is [var first, ..] ? first : null;
        source.Loops = isLoop;
        source.PlaysWhenEnabled = autoPlay;
    }

    private void GiveBack()
    {
        if (loadABName.Length > 0) AssetLoader.UnloadAssetBundle(loadABName, false);
        loadABName = "";
    }
}
