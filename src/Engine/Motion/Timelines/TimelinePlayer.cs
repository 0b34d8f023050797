namespace Engine;

public enum TimelineEnd
{
    Stop,

    /// <summary>The last moment stays until it is stopped.</summary>
    Hold,
    Loop,
}

/// <summary>
/// Plays a timeline and knows whom its tracks act on. May be stopped, replaced or started again from inside its own clips.
/// </summary>
public sealed class TimelinePlayer : MotionPlayer
{
    [Stored]
    private record struct Binding(TimelineTrack? Track, EngineObject? Target);

    [Stored]
    private record struct Reference(string Name, EngineObject? Target);

    [Stored] private Timeline? timeline;
    [Stored] private List<Binding> bindings = [];
    [Stored] private List<Reference> references = [];

    public bool PlaysOnCreate = true;
    public TimelineEnd AtEnd;

    /// <summary>Where each run begins.</summary>
    public float StartTime;

    private PlayableGraph? graph;
    private float time;
    private bool isPlaying;
    private bool isPaused;
    private bool isFirst;
    private bool hasJumped;
    private bool isStopping;
    private bool playsAfterStop;

    internal override int Stage => 1;

    /// <summary>Setting it ends the present run, also when it is the same one again.</summary>
    public Timeline? Timeline
    {
        get => timeline;
        set
        {
            Stop();
            timeline = value;
        }
    }

    /// <summary>True from the call of <see cref="Play()"/> to the end, not while it is paused.</summary>
    public bool IsPlaying => (isPlaying && !isPaused) || playsAfterStop;

    public bool IsPaused => isPaused;

    public float Duration => timeline == null ? 0 : timeline.Duration;

    public float Time
    {
        get => time;
        set => (time, hasJumped) = (value, true);
    }

    /// <summary>Of the present run. Each run begins with 1.</summary>
    public float Speed
    {
        get => graph?.Speed ?? 1;
        set
        {
            if (graph is not null) graph.Speed = value;
        }
    }

    /// <summary>A run has ended or was stopped.</summary>
    public event Action<TimelinePlayer>? Stopped;

    public void Play(Timeline asset)
    {
        Timeline = asset;
        Play();
    }

    /// <summary>Starts it, or goes on after a pause.</summary>
    public void Play()
    {
        if (isPaused)
        {
            Resume();
            return;
        }

        if (isPlaying || timeline == null) return;
        if (isStopping)
        {
            // Those of the old run hear of its end first.
            playsAfterStop = true;
            return;
        }

        if (graph is not null) End(default);
        if (!hasJumped) time = StartTime;
        isPlaying = true;
        isFirst = true;
        hasJumped = false;
        Build();
    }

    public void Stop() => End(default);

    public void Pause()
    {
        if (!isPlaying || isPaused) return;
        isPaused = true;
        graph?.Pause(default);
    }

    public void Resume() => isPaused = false;

    /// <summary>Shows the present moment once.</summary>
    public void Evaluate()
    {
        if (timeline == null || isStopping) return;
        if (graph is null) Build();
        graph?.Show(time, new(0, true), false);
    }

    /// <summary>Says whom a track acts on.</summary>
    public void Bind(TimelineTrack track, EngineObject? target)
    {
        var place = bindings.FindIndex(known => ReferenceEquals(known.Track, track));
        if (place < 0) bindings.Add(new(track, target));
        else bindings[place] = new(track, target);
    }

    /// <summary>For players of many timelines, one after another.</summary>
    public void ForgetBindings() => bindings.Clear();

    public EngineObject? GetBinding(TimelineTrack track)
    {
        foreach (var (known, target) in bindings)
            if (ReferenceEquals(known, track)) return target == null ? null : target;
        return null;
    }

    /// <summary>What is bound, as that kind; a scene object gives its component.</summary>
    public T? GetBinding<T>(TimelineTrack track) where T : class => As<T>(GetBinding(track));

    /// <summary>Says whom clips mean by a name.</summary>
    public void SetReference(string name, EngineObject? target)
    {
        references.RemoveAll(known => known.Name == name);
        references.Add(new(name, target));
    }

    public EngineObject? GetReference(string name)
    {
        foreach (var (known, target) in references)
            if (known == name) return target == null ? null : target;
        return null;
    }

    /// <summary>Takes over how another one plays, but not what.</summary>
    public void CopySettings(TimelinePlayer other)
    {
        IsRealTime = other.IsRealTime;
        PlaysOnCreate = other.PlaysOnCreate;
        AtEnd = other.AtEnd;
        StartTime = other.StartTime;
    }

    public override void Step(float seconds)
    {
        if (!isPlaying || isPaused || graph is null) return;
        var frame = new FrameInfo(seconds, false);
        // The first frame shows the first moment.
        if (isFirst || hasJumped)
        {
            var starts = isFirst;
            isFirst = false;
            hasJumped = false;
            graph.Show(time, frame, starts && time <= 0);
            return;
        }

        var run = graph;
        var end = Duration;
        time = MathF.Max(time + seconds * run.Speed, 0);
        if (time < end)
        {
            run.Show(time, frame, run.Speed > 0);
            return;
        }

        if (AtEnd == TimelineEnd.Loop && end > 0)
        {
            run.Show(end, frame, true);
            if (graph != run || !isPlaying) return;
            time %= end;
            run.Rewind(frame);
            run.Show(time, frame, true);
            return;
        }

        time = end;
        run.Show(end, frame, true);
        if (graph != run || !isPlaying) return;
        if (AtEnd != TimelineEnd.Hold)
        {
            End(frame);
            return;
        }

        isPlaying = false;
        // Its last clip may have paused it: there is nothing to go on with.
        isPaused = false;
    }

    internal static T? As<T>(EngineObject? target) where T : class =>
        target == null ? null : target as T ?? (target as SceneObject)?.Get<T>() ?? (target as Component)?.Get<T>();

    internal static SceneObject? ObjectOf(EngineObject? target) =>
        target == null ? null : target as SceneObject ?? ((Component)target).Object;

    protected override void OnStart()
    {
        if (PlaysOnCreate) Play();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stop();
    }

    protected override void OnDestroy() => Stop();

    private void Build()
    {
        var run = graph = new(this, timeline!);
        run.Start();
    }

    private void End(FrameInfo frame)
    {
        if (isStopping)
        {
            playsAfterStop = false;
            return;
        }

        var run = graph;
        graph = null;
        isPlaying = false;
        isPaused = false;
        hasJumped = false;
        time = StartTime;
        if (run is null) return;
        isStopping = true;
        run.Stop(frame);
        isStopping = false;
        Stopped.Tell(this);
        if (!playsAfterStop) return;
        playsAfterStop = false;
        if (!IsDestroyed) Play();
    }
}
