namespace RazoRadidEnter;

/// <summary>Plays the music and the sounds of the game, each sound at most ten times a second.</summary>
public sealed class SoundMgr : SingletonComponent<SoundMgr>
{
    private const float playCD = 0.1f;

    /// <summary>Blows, falls and bells come all at once, and the song goes on among them.</summary>
    private const float Share = 0.7f;

    private readonly Dictionary<string, float> playRecord = [];
    private SoundSource bgSource = null!, soundSource = null!;

    public void PlayMusic(string _name)
    {
        if (LocalAssetMgr.Instance.Load_Music(_name) is not { } clip) return;
        bgSource.Sound = clip;
        bgSource.Play();
    }

    /// <summary>In seconds.</summary>
    public float GetMusicLength() => bgSource.Sound == null ? 0 : bgSource.Sound.Seconds;

    public void PlaySound(string _name, float volume = 1)
    {
        if (playRecord.TryGetValue(_name, out var last) && Clock.Time - last < playCD) return;
        playRecord[_name] = Clock.Time;
        soundSource.PlayOnce(World.Sounds.Find(_name), volume * Share);
    }

    /// <param name="close">Silent, whatever the volume.</param>
    public void SetMusicVol(float vol, bool close) => bgSource.Volume = close ? 0 : vol;

    /// <inheritdoc cref="SetMusicVol"/>
    public void SetSoundVo(float vol, bool close) => soundSource.Volume = close ? 0 : vol;

    protected override void OnCreate()
    {
        base.OnCreate();
        bgSource = Make("musicBg");
        soundSource = Make("soundGo");
        bgSource.Loops = true;
    }

    private SoundSource Make(string name) => World.Create<SoundSource>(name, Transform);
}
