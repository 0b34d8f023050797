namespace Engine;

/// <summary>Pictures one after another, with sound.</summary>
public sealed class Film : Asset
{
    public List<Sprite?> Pictures = [];

    /// <summary>May be less than 1.</summary>
    public float PicturesPerSecond = 12;

    public Sound? Sound;

    public float Seconds => MathF.Max(PicturesPerSecond > 0 ? Pictures.Count / PicturesPerSecond : 0, Sound == null ? 0 : Sound.Seconds);
}

/// <summary>Shows a film on an image, and is a clock for all that goes with it.</summary>
public sealed class FilmPlayer : Component
{
    public Film? Film;

    /// <summary>By default the image on its own object.</summary>
    public Image? Screen;

    public bool PlaysWhenEnabled;
    public bool Loops;

    private SoundSource? source;

    /// <summary>From the beginning, not after a pause.</summary>
    public event Action<FilmPlayer>? Started;

    public event Action<FilmPlayer>? Ended;

    /// <summary>There is nothing to show; tells why.</summary>
    public event Action<FilmPlayer, string>? Failed;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the film.</summary>
    public double Time { get; private set; }

    public void Play()
    {
        if (Film == null || Film.Seconds <= 0)
        {
            Failed.Tell(listener => listener(this, "There is no film to play."));
            return;
        }

        Time = 0;
        IsPlaying = true;
        if (Film.Sound != null)
        {
            if (source == null) source = Object.GetOrAdd<SoundSource>();
            source.Sound = Film.Sound;
            source.PlaysWhenEnabled = false;
            source.Play();
        }

        Show();
        Started.Tell(this);
    }

    public void Pause()
    {
        IsPlaying = false;
        if (source != null) source.Pause();
    }

    public void Resume()
    {
        if (Film == null || Time >= Film.Seconds) return;
        IsPlaying = true;
        if (Film.Sound == null || source == null) return;
        source.Resume();
        if (source.IsPlaying || Time >= Film.Sound.Seconds) return;
        // It has stopped, as it does when its page is hidden for a while.
        source.Play();
        source.Time = (float)Time;
    }

    public void Stop()
    {
        IsPlaying = false;
        if (source != null) source.Stop();
    }

    protected override void OnEnable()
    {
        if (PlaysWhenEnabled) Play();
    }

    protected override void OnDisable() => Stop();

    protected override void OnUpdate()
    {
        if (!IsPlaying || Film == null) return;
        Time += Clock.UnscaledDelta;
        // A long frame counts less than it takes, and its sound has gone on.
        if (Film.Sound != null && source != null && source.IsPlaying) Time = Math.Max(Time, source.Time);
        Show();
        if (Time < Film.Seconds) return;
        Stop();
        Time = Film.Seconds;
        Ended.Tell(this);
        if (Loops) Play();
    }

    private void Show()
    {
        var screen = Screen != null ? Screen : Object.Get<Image>();
        if (screen == null || Film!.Pictures.Count == 0) return;
        screen.Sprite = Film.Pictures[Math.Min((int)(Time * Film.PicturesPerSecond), Film.Pictures.Count - 1)];
    }
}
