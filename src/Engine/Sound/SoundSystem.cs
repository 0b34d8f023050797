namespace Engine;

/// <summary>
/// The sounds of a world. They go by real time: neither a slow nor a stopped game clock touches them, only a pause of the world.
/// </summary>
public sealed class SoundSystem : WorldSystem
{
    /// <summary>More of the same sound at once cannot be told apart.</summary>
    private const int MostAlike = 12;

    /// <summary>Seconds within which two of the same are heard as one.</summary>
    private const float Moment = 0.04f;

    /// <summary>Seconds in which one notices that a sound comes again.</summary>
    private const float Memory = 1.5f;

    /// <summary>So many sounds are remembered before those that are forgotten anyway are let go.</summary>
    private const int MostHeard = 64;

    /// <summary>How high it is each time: steps and shots that are all alike sound like a machine.</summary>
    private static readonly float[] Variety = [1, 0.96f, 1.04f, 0.98f, 1.06f, 0.94f, 1.02f];

    private readonly Dictionary<Sound, (double Time, int Times)> heard = [];
    private readonly List<Voice> voices = [];
    private readonly List<Fading> fadings = [];
    private readonly StandIns names = new("sounds/", "pop", SoundWords.Lines);
    private double lastTime;

    /// <summary>What sounds now or is paused, oldest first.</summary>
    public IReadOnlyList<Voice> Voices => voices;

    /// <summary>A sound by name: "coin". For a name that nobody made, the nearest one.</summary>
    public Sound? Find(string name) => names.Find(World.Assets, name) is { } path ? World.Assets.Find<Sound>(path) : null;

    /// <inheritdoc cref="Play(Sound, float, MixerGroup)"/>
    public void Play(string name, float volume = 1, MixerGroup? group = null) => Play(Find(name), volume, group);

    /// <summary>Plays a sound that belongs to no object and cannot be stopped.</summary>
    public void Play(Sound? sound, float volume = 1, MixerGroup? group = null)
    {
        if (sound == null) return;
        Start(new(sound, null, volume, group));
    }

    internal void Start(Voice voice)
    {
        voice.Usual = World.Device.Mixer.Find(voice.Sound.IsMusic ? "Master/BGM" : "Master/SFX") is [var usual, ..] ? usual : null;
        if (!voice.Loops)
        {
            voice.Share = ShareOf(voice);
            if (voice.Share > 0) voice.Tune = TuneOf(voice);
        }

        voices.Add(voice);
    }

    /// <summary>
    /// Thirty coins are more than one, but not thirty times as loud: each is weaker than those before it that still sound.
    /// </summary>
    private float ShareOf(Voice voice)
    {
        var alike = 0;
        foreach (var other in voices)
        {
            if (!ReferenceEquals(other.Sound, voice.Sound) || other.IsOver || other.Share == 0) continue;
            if (other.Place < Moment && other.Gain >= voice.Gain * other.Share) return 0;
            alike++;
        }

        return alike < MostAlike ? 1 / MathF.Sqrt(1 + alike) : 0;
    }

    /// <summary>Notes stay true, and who gives his sounds a pitch of their own keeps it.</summary>
    private float TuneOf(Voice voice)
    {
        if (voice.Sound.IsMusic || voice.Sound.IsNote || voice.Pitch != 1) return 1;
        var now = World.Clock.RealTime;
        if (heard.Count >= MostHeard)
            foreach (var (sound, (time, _)) in heard)
                if (now - time >= Memory) heard.Remove(sound);
        var times = heard.TryGetValue(voice.Sound, out var last) && now - last.Time < Memory ? last.Times + 1 : 0;
        heard[voice.Sound] = (now, times);
        return Variety[times % Variety.Length];
    }

    internal void CutOff(SoundSource source)
    {
        foreach (var voice in voices)
            if (ReferenceEquals(voice.Source, source)) voice.CutOff();
    }

    internal void Pause(SoundSource source, bool paused)
    {
        foreach (var voice in voices)
            if (ReferenceEquals(voice.Source, source)) voice.IsPaused = paused;
    }

    internal void Fade(SoundSource source, float volume, float seconds, bool stops)
    {
        // Whoever stops it twice does not want it softer the next time.
        var usual = fadings.Find(fading => ReferenceEquals(fading.Source, source)).Usual ?? source.Volume;
        fadings.RemoveAll(fading => ReferenceEquals(fading.Source, source));
        fadings.Add(new(source, source.Volume, volume, World.Clock.RealTime, seconds, stops ? usual : null));
    }

    /// <summary>Whoever plays it anew meanwhile wants to hear it.</summary>
    internal void EndFadeOut(SoundSource source)
    {
        for (var i = fadings.Count - 1; i >= 0; i--)
        {
            if (!ReferenceEquals(fadings[i].Source, source) || fadings[i].Usual is not { } usual) continue;
            source.Volume = usual;
            fadings.RemoveAt(i);
        }
    }

    protected override void OnJoin() => lastTime = World.Clock.RealTime;

    // At the start of the frame, so that a sound begun in a frame stands at 0 until the next one.
    protected override void OnInput()
    {
        var seconds = World.Clock.RealTime - lastTime;
        lastTime = World.Clock.RealTime;
        foreach (var voice in voices) voice.Advance(seconds);
        for (var i = fadings.Count - 1; i >= 0; i--)
            if (fadings[i].Step(lastTime)) fadings.RemoveAt(i);
        voices.RemoveAll(static voice => voice.IsOver);
    }

    protected override void OnLayout()
    {
        if (World.IsPaused) return;
        foreach (var voice in voices)
        {
            if (!voice.IsPaused && !voice.IsOver) World.Device.Speaker?.Play(voice);
            voice.IsNew = false;
        }
    }

    protected override void OnClose()
    {
        foreach (var voice in voices) voice.CutOff();
        voices.Clear();
    }

    private readonly record struct Fading(SoundSource Source, float From, float To, double Start, float Seconds, float? Usual)
    {
        /// <summary>True when it is over.</summary>
        public bool Step(double time)
        {
            if (Source.IsDestroyed) return true;
            var share = Seconds <= 0 ? 1 : (float)((time - Start) / Seconds);
            Source.Volume = Maths.Blend(From, To, share);
            if (share < 1) return false;
            if (Usual is not { } usual) return true;
            Source.Stop();
            Source.Volume = usual;
            return true;
        }
    }
}

public sealed partial class World
{
    private SoundSystem? sounds;

    public SoundSystem Sounds => sounds ??= System<SoundSystem>();
}
