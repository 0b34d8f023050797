/*
 * Plays sounds in two separate ways. DTAAudioManager exists once per game and plays through the
 * current world; its counters choose the sound for joining men and thin out the noise of fights.
 * SoundMgr is a component with two sources of its own, a looping one for music and one for single
 * sounds, and it holds back repeats name by name.
 */
namespace RediziVovi;

/// <summary>Hears what happens in the storm. Many things happen at once there: it counts them and says each in its turn.</summary>
public sealed class DTAAudioManager
{
    private const int DieLimit = 3, maxAddMusicCnt = 7;

    private static readonly PerGame<DTAAudioManager> Ins = new(() => new());

    private static readonly string[] Adds = ["pop 1", "pop 2", "combo 1", "combo 2", "combo 3", "combo 4", "combo 5"];

    private double lastFight;

    public bool openMusic { get; set; } = true;

    public int curDie { get; private set; }

    public int curAdd { get; private set; }

    public bool playFighting { get; private set; }

    public static DTAAudioManager GetSingleton() => Ins.Value;

    public void PlayDTADie()
    {
        // Stops at 3, so this is no count of the dead. The sound is played either way.
        if (curDie < DieLimit) curDie++;
        Say("oh", 0.4f);
    }

    public void PlayDTAAdd()
    {
        // Each joining sounds one step further along Adds, and after the seventh it starts over.
        // The limit must not exceed the length of Adds.
        if (curAdd >= maxAddMusicCnt) curAdd = 0;
        Say(Adds[curAdd++], 0.5f);
    }

    public void PlayDTAFight()
    {
        playFighting = true;
        var now = World.Current.Clock.Time;
        // A fight that is skipped does not move lastFight: of fights at 1.00, 1.04 and 1.07
        // seconds the first and the third are heard.
        if (now - lastFight < 0.06) return;
        lastFight = now;
        Say("hit soft", 0.6f);
    }

    public void PlayDTABgMusic() { }

    public void StopDTABgMusic() { }

    public void PlayDTAWin() => Say("win short", 1);

    public void PlayDTAFaile() => Say("sad", 1);

    public void SetAudioState(bool isOn) => openMusic = isOn;

    private void Say(string sound, float volume)
    {
        // The switch is asked only here, so the counters go on while it is off.
        if (openMusic) World.Current.Sounds.Play(sound, volume);
    }
}

/// <summary>Music and sounds by name, from wherever <see cref="LocalAssetMgr"/> finds them.</summary>
public sealed class SoundMgr : Component
{
    private const float playCD = 0.1f;

    private readonly Dictionary<string, double> playRecord = [];
    private SoundSource soundSource = null!, bgSource = null!;

    public void PlayMusic(string name)
    {
        // If nothing is found, the music that was playing goes on.
        if (LocalAssetMgr.Instance.Load_Music(name) is not { } music) return;
        bgSource.Sound = music;
        bgSource.Play();
    }

    public float GetMusicLength() => bgSource.Sound is { IsDestroyed: false } music ? music.Seconds : 0;

    /// <summary>Not twice in one moment.</summary>
    public void PlaySound(string name)
    {
        if (playRecord.TryGetValue(name, out var last) && Clock.Time - last < playCD) return;
        // Noted before loading, so a name that cannot be found is not looked for again within 0.1
        // seconds either.
        playRecord[name] = Clock.Time;
        soundSource.PlayOnce(LocalAssetMgr.Instance.Load_Music(name));
    }

    public void SetMusicVol(float vol, bool close) => bgSource.Volume = close ? 0 : vol;

    public void SetSoundVo(float vol, bool close) => soundSource.Volume = close ? 0 : vol;

    protected override void OnCreate()
    {
        // Both sources are made here; the other methods need them and must not be called earlier.
        bgSource = World.Create<SoundSource>("musicBg", Transform);
        soundSource = World.Create<SoundSource>("soundGo", Transform);
        bgSource.Loops = true;
    }
}
