namespace Quib;

/// <summary>Plays the sounds of a game by name, on sources from its pool.</summary>
public class QuibSfxMgr : QuibMonoSingleton<QuibSfxMgr>
{
    private const int FirstSources = 5;
    private const float Quiet = 0.1f;

    /// <summary>How the sources are set; without one they are plain.</summary>
    public SoundSource? audioTemplate;

    /// <summary>Sounds of the game's own. Other names are those of the ready sounds.</summary>
    public UDictionary<string, Sound> dict = [];

    private bool isInited;
    private double lastTime = double.NegativeInfinity;

    private QuibCopy Copy => Root.Copy;

    /// <summary>Plays a sound again and again until it is given to <see cref="BackSfx"/>; in some games only if that is asked for.</summary>
    public SoundSource? PlaySfx(string soundName, bool isLoop = false)
    {
        isLoop |= !Copy.LoopsOnlyOnDemand;
        var source = Start(soundName, isLoop);
        if (source != null && !isLoop) Root.Pools!.ReleaseLater(source.Object, source.Sound!.Seconds);
        return source;
    }

    /// <param name="force">Even if the last one was only just heard; counts in games that let one choose.</param>
    /// <param name="v">Pitch.</param>
    public SoundSource? PlaySfxForAWhile(string soundName, float duration, bool force = true, float v = 1)
    {
        var isTooSoon = World.Clock.Time - lastTime < Copy.SoundGap && !(force && Copy.ForcesSounds);
        if (isTooSoon || Start(soundName, false, v) is not { } source) return null;
        lastTime = World.Clock.Time;
        Root.Pools!.ReleaseLater(source.Object, duration);
        return source;
    }

    /// <param name="v">Pitch.</param>
    public SoundSource? PlaySfxForAWhile(string soundName, float duration, float v) => PlaySfxForAWhile(soundName, duration, true, v);

    /// <summary>A quiet sound that goes on, or waits for its moment.</summary>
    public SoundSource? PlayStaticSfx(string soundName, bool Play)
    {
        if (Start(soundName, true) is not { } source) return null;
        source.Volume = Quiet;
        if (!Play) source.Pause();
        return source;
    }

    public void BackSfx(SoundSource? audio)
    {
        if (audio != null && Root.Pools is var pools && pools != null) pools.releaseObject(audio.Object);
    }

    protected override void OnStart() => Root.WhenReady(() =>
    {
        if (audioTemplate == null) audioTemplate = new SceneObject("Source", typeof(SoundSource)).Get<SoundSource>()!;
        audioTemplate.PlaysWhenEnabled = false;
        if (Root.Pools is var pools && pools != null) pools.warmPool(Copy.SoundPool, audioTemplate.Object, FirstSources);
        isInited = true;
    });

    private SoundSource? Start(string soundName, bool loops, float pitch = 1)
    {
        if (string.IsNullOrEmpty(soundName) || !isInited) return null;
        var sound = dict.TryGetValue(soundName, out var own) ? own : World.Sounds.Find(soundName);
        if (sound == null)
        {
            Log.Error($"Sound not found: {soundName}");
            return null;
        }

        if (Root.Pools is var pools && pools == null || pools.spawnObject(Copy.SoundPool, Transform) is not { } lent) return null;
        lent.Name = $"as:{soundName}";
        var source = lent.Get<SoundSource>()!;
        source.Sound = sound;
        source.Loops = loops;
        source.Volume = audioTemplate!.Volume;
        source.Pitch = pitch * audioTemplate.Pitch;
        source.Play();
        return source;
    }
}
