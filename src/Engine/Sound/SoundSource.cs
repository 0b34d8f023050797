namespace Engine;

/// <summary>
/// Plays sounds for its object: one of its own, and any number over it. It falls silent with its object.
/// </summary>
public sealed class SoundSource : Component
{
    /// <summary>Its own sound. Another one is heard from the next <see cref="Play"/> on.</summary>
    public Sound? Sound;

    public bool Loops;
    public float Volume = 1;

    /// <summary>2 is an octave higher and twice as fast.</summary>
    public float Pitch = 1;

    public bool IsMuted;
    public MixerGroup? Group;

    /// <summary>Whenever it becomes active, from the start.</summary>
    public bool PlaysWhenEnabled = true;

    private Voice? own;

    /// <summary>Its own sound is playing and not paused.</summary>
    public bool IsPlaying => own is { IsOver: false, IsPaused: false };

    /// <summary>Seconds into its own sound.</summary>
    public float Time
    {
        get => own is { IsOver: false } ? own.Place : 0;
        set
        {
            if (own is { IsOver: false }) own.Jump(value);
        }
    }

    /// <summary>Its own sound from the start.</summary>
    public void Play()
    {
        own?.CutOff();
        own = null;
        if (Sound == null || !IsActive) return;
        World.Sounds.EndFadeOut(this);
        own = new(Sound, this, 1, null, isOwn: true);
        World.Sounds.Start(own);
    }

    /// <summary>Plays a sound over everything else from this source.</summary>
    public void PlayOnce(Sound? sound, float volume = 1)
    {
        if (sound != null && IsActive) World.Sounds.Start(new(sound, this, volume, null));
    }

    /// <summary>The same again and again, until whoever asked for it cuts it off.</summary>
    internal Voice? PlayRound(Sound sound, float volume)
    {
        if (!IsActive) return null;
        var voice = new Voice(sound, this, volume, null, goesRound: true);
        World.Sounds.Start(voice);
        return voice;
    }

    public void Pause() => World.Sounds.Pause(this, true);

    public void Resume() => World.Sounds.Pause(this, false);

    /// <summary>Ends all it plays.</summary>
    public void Stop()
    {
        if (Object.World is { } world) world.Sounds.CutOff(this);
        own = null;
    }

    /// <summary>Moves the volume evenly in real seconds; a new fade takes the place of the last one.</summary>
    /// <param name="stops">Stops at the end, and has its old volume again for the next time.</param>
    public void Fade(float volume, float seconds, bool stops = false) => World.Sounds.Fade(this, volume, seconds, stops);

    protected override void OnEnable()
    {
        if (PlaysWhenEnabled) Play();
    }

    protected override void OnDisable() => Stop();
}
