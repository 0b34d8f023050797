/*
 * Plays a game's music and effects by name, and mutes the music of the worlds listed before its
 * own until it is destroyed. OnCreate makes the sources for music and interface, so that a track
 * can be set before OnStart, which adds the remaining sources, assigns the mixer groups and may
 * start the first track. The sources it muted are kept in silenced, and OnDestroy either wakes
 * them or passes them on to a newer controller.
 */
namespace Kesh.MiniGameBase;

[Stored]
public class SoundItem
{
    public string Name = "";
    public Sound? audioClip;
}

/// <summary>A game's music and sounds by name. The client's music is silent as long as this lives.</summary>
public class MusicController : Component
{
    private const string Music = "Master/BGM";

    private readonly List<SoundSource> silenced = [];

    public static MusicController? Instance => Only<MusicController>.Instance;

    /// <summary>Starts the first track by itself, unless another one was chosen.</summary>
    public bool AutoPlayFirstOne = true;

    public List<SoundItem> BGM = [];
    public List<SoundItem> UI = [];
    public List<SoundItem> FX = [];

    [NotStored] public SoundSource BGM_AS = null!;
    [NotStored] public SoundSource UI_AS = null!;
    [NotStored] public List<SoundSource> FX_AS = [];

    private MixerGroup? bgm_AM;
    private MixerGroup? ui_AM;
    private MixerGroup? fx_AM;

    public void InitVolume()
    {
        // Muting skips what is muted already, so calling this again adds no source to silenced
        // twice.
        SilenceClient();
        bgm_AM = Group(Music);
        ui_AM = Group("Master/UI");
        fx_AM = Group("Master/SFX");
        BGM_AS.Group = bgm_AM;
        UI_AS.Group = ui_AM;
        foreach (var source in FX_AS) source.Group = fx_AM;
    }

    public MixerGroup? GetBGMAudioMixer() => bgm_AM;

    public MixerGroup? GetUIAudioMixer() => ui_AM;

    public MixerGroup? GetFXAudioMixer() => fx_AM;

    public void SetBackgroundMusic(string key, bool auto, bool loop)
    {
        if (!Contains(BGM, key, out var index))
        {
            Log.Error("bgm -- " + key + " == null");
            return;
        }

        BGM_AS.Sound = BGM[index].audioClip;
        BGM_AS.Loops = loop;
        if (auto) BGM_AS.Play();
        else BGM_AS.Stop();
    }

    public void PlayUI(string key)
    {
        if (Contains(FX, key, out var index)) UI_AS.PlayOnce(FX[index].audioClip);
        else Log.Error("FX -- " + key + " == null");
    }

    /// <param name="callback">Hears how many seconds it takes.</param>
    public void PlayFX(string key, Vector3 position, Action<float>? callback)
    {
        // An unknown key is logged and the callback is not called.
        if (!Contains(FX, key, out var index))
        {
            Log.Error("FX -- " + key + " == null");
            return;
        }

        // A sound is equally loud wherever it is.
        World.Sounds.Play(FX[index].audioClip, 1, fx_AM);
        // The clip cannot be null here, because Contains accepts only items that have one.
        callback?.Invoke(FX[index].audioClip!.Seconds);
    }

    public bool Contains(List<SoundItem> soundItems, string key, out int index)
    {
        // An item without a clip counts as missing, and of several with the same name the first
        // with a clip wins: if places 0 and 1 are both "win" and only 1 has a clip, index is 1.
        // Without a match it is -1.
        index = soundItems.FindIndex(item => item.Name == key && item.audioClip != null);
        return index >= 0;
    }

    /// <summary>Scripts may choose their music before the first frame.</summary>
    protected override void OnCreate()
    {
        Only<MusicController>.Instance = this;
        BGM_AS = AddSource(null);
        UI_AS = AddSource(null);
    }

    protected override void OnStart()
    {
        Object.GetOrAdd<SoundListener>();
        // These sources must exist before InitVolume, which gives its group to whatever FX_AS
        // holds by then.
        foreach (var item in UI) FX_AS.Add(AddSource(item.audioClip));
        InitVolume();
        // A sound already in BGM_AS was chosen between OnCreate and now, and is left alone.
        if (!AutoPlayFirstOne || BGM.Count == 0 || BGM_AS.Sound != null) return;
        BGM_AS.Sound = BGM[0].audioClip;
        BGM_AS.Loops = true;
        BGM_AS.Play();
    }

    protected override void OnDestroy()
    {
        // A level that begins anew brings another one before this has gone.
        if (Instance is { IsDestroyed: false } next && next != this)
        {
            // The newer controller passes over sources that are still muted, so it would not know
            // of these. Handing them on keeps them silent now and lets it wake them later.
            next.silenced.AddRange(silenced);
            return;
        }

        foreach (var source in silenced)
        {
            if (source == null) continue;
            source.IsMuted = false;
            if (source.Get<SoundListener>() is { } listener) listener.Enabled = true;
        }
    }

    private SoundSource AddSource(Sound? clip)
    {
        var source = Object.Add<SoundSource>();
        source.Sound = clip;
        source.PlaysWhenEnabled = false;
        return source;
    }

    private MixerGroup? Group(string path) => World.Device.Mixer.Find(path) is [var first, ..] ? first : null;

    private void SilenceClient()
    {
        var worlds = World.Device.Worlds;
        // The search ends at the controller's own world, so its own sources are not muted.
        for (var i = 0; i < worlds.Count && worlds[i] != World; i++)
            foreach (var source in worlds[i].FindAll<SoundSource>())
            {
                // Leaving out what is already muted also means that OnDestroy does not unmute what
                // somebody else had silenced.
                if (source.IsMuted || source.Group is not { Path: Music }) continue;
                source.IsMuted = true;
                silenced.Add(source);
                if (source.Get<SoundListener>() is { } listener) listener.Enabled = false;
            }
    }
}
