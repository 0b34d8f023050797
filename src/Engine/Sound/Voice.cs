namespace Engine;

/// <summary>
/// One sound on its way from start to end. The world's clock moves it, so games go on alike whether anybody hears it or not;
/// a <see cref="ISpeaker"/> makes it audible.
/// </summary>
public sealed class Voice
{
    private readonly SoundSource? source;
    private readonly float volume;
    private readonly MixerGroup? group;
    private readonly bool goesRound;
    private double place;

    internal Voice(Sound sound, SoundSource? source, float volume, MixerGroup? group, bool isOwn = false, bool goesRound = false)
    {
        Sound = sound;
        this.source = source;
        this.volume = volume;
        this.group = group;
        IsOwn = isOwn;
        this.goesRound = goesRound;
    }

    public Sound Sound { get; }

    public bool Loops => goesRound || (IsOwn && source!.Loops);

    /// <summary>What samples are multiplied with.</summary>
    public float Gain
    {
        get
        {
            if (source is null) return Share * volume * ((group ?? Usual)?.Gain ?? 1);
            return source.IsMuted ? 0 : Share * volume * MathF.Max(source.Volume, 0) * ((source.Group ?? Usual)?.Gain ?? 1);
        }
    }

    /// <summary>How fast it runs: 2 is an octave higher and takes half the time.</summary>
    public float Pitch => Tune * (source is null ? 1 : MathF.Max(source.Pitch, 0));

    /// <summary>Seconds into the sound.</summary>
    public float Place => (float)place;

    /// <summary>
    /// Where a speaker begins that has not played it yet. What began since the last frame has lost nothing, however long that one was.
    /// </summary>
    public float Entry => IsNew && Jumps == 0 ? 0 : Place;

    /// <summary>No speaker was told of it yet.</summary>
    internal bool IsNew { get; set; } = true;

    /// <summary>Rises when it goes on from somewhere else.</summary>
    public int Jumps { get; private set; }

    public bool IsPaused { get; internal set; }

    /// <summary>It has played to its end or was cut off.</summary>
    public bool IsOver { get; private set; }

    public bool WasCutOff { get; private set; }

    /// <summary>The source's own sound, not one played over it.</summary>
    internal bool IsOwn { get; }

    internal SoundSource? Source => source;

    /// <summary>What is left of its loudness among others of the same sound.</summary>
    internal float Share { get; set; } = 1;

    /// <summary>A little higher or lower than the last one of the same sound.</summary>
    internal float Tune { get; set; } = 1;

    /// <summary>For sounds without a group of their own.</summary>
    internal MixerGroup? Usual { get; set; }

    internal void Jump(float to)
    {
        place = Math.Clamp(to, 0, Sound.Seconds);
        Jumps++;
    }

    internal void CutOff() => IsOver = WasCutOff = true;

    internal void Advance(double seconds)
    {
        if (IsPaused) return;
        place += seconds * Pitch;
        if (place < Sound.Seconds || IsNew) return;
        if (Loops && Sound.Seconds > 0) place %= Sound.Seconds;
        else IsOver = true;
    }
}

/// <summary>Makes voices audible.</summary>
public interface ISpeaker
{
    /// <summary>Comes once a frame for each voice that should be heard now. One that no longer comes is silent.</summary>
    void Play(Voice voice);
}
