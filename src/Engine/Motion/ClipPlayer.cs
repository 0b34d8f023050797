namespace Engine;

/// <summary>Plays clips on its object, one after another. For figures that decide by themselves take an <see cref="Animator"/>.</summary>
public sealed class ClipPlayer : MotionPlayer
{
    /// <summary>The one that plays, or would.</summary>
    public Clip? Clip;

    /// <summary>Can be played by their names.</summary>
    public List<Clip> Clips = [];

    public bool PlaysOnStart = true;
    public float Speed = 1;

    private bool lacksClip;
    private float blendTime;
    private float blended;

    /// <summary>Seconds since the clip began, apart from those of whole turns that are left out.</summary>
    private float time, turns;

    /// <summary>False when it was stopped, or when a clip that is no loop has come to its end.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the clip began; loops count on.</summary>
    public float Time
    {
        get => turns + time;
        set => (time, turns) = (value, 0);
    }

    /// <summary>1 at the end of the clip.</summary>
    public float Progress => Clip == null || Clip.Length <= 0 ? 0 : Time / Clip.Length;

    /// <summary>A clip that is no loop has come to its end.</summary>
    public event Action<Clip>? Ended;

    /// <param name="blend">Seconds from the present pose into the clip.</param>
    public void Play(Clip clip, float blend = 0)
    {
        Clip = clip;
        Time = Speed < 0 ? clip.Length : 0;
        IsPlaying = true;
        blendTime = blend;
        blended = 0;
        MyPose.Prepare(clip);
        if (blend > 0) MyPose.Hold();
    }

    /// <summary>Changes to a clip unless it plays already: may be called in every frame.</summary>
    public void Continue(Clip clip, float blend = 0.15f)
    {
        if (!IsPlaying || Clip != clip) Play(clip, blend);
    }

    /// <summary>Plays the clip of that name.</summary>
    /// <inheritdoc cref="Play(Clip, float)"/>
    public void Play(string name, float blend = 0)
    {
        var clip = Clips.Find(known => known.Name == name);
        if (clip == null) Log.Warn($"{this} has no clip '{name}'.", this);
        else Play(clip, blend);
    }

    /// <summary>Plays the present clip from its beginning.</summary>
    public void Play()
    {
        if (Clip != null) Play(Clip);
    }

    /// <summary>Stays as it is.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Shows the beginning.</summary>
    public void Rewind()
    {
        Time = 0;
        Step(0);
    }

    public override void Step(float seconds)
    {
        if (Clip == null || (!IsPlaying && seconds > 0 && blended >= blendTime)) return;
        var clip = Clip;
        if (clip is { IsLoop: true, Length: > 0 } && Clip.TurnsToLeaveOut(time / clip.Length) * clip.Length is var done && done != 0)
        {
            time -= done;
            turns += done;
        }

        var before = time;
        if (IsPlaying) time += seconds * Speed;
        blended += seconds;
        var isOver = IsPlaying && !clip.IsLoop && (Speed < 0 ? time <= 0 : time >= clip.Length);
        if (isOver)
        {
            IsPlaying = false;
            time = Math.Clamp(time, 0, clip.Length);
        }

        var share = blended >= blendTime ? 1 : blended / blendTime;
        MyPose.AddHeld(1 - share);
        MyPose.Add(clip, time, share);
        MyPose.Apply();
        clip.CallEvents(Object, before, time);
        if (isOver) Ended.Tell(clip);
    }

    protected override void OnCreate()
    {
        foreach (var clip in Clips) MyPose.Prepare(clip);
        lacksClip = Clip == null;
        if (PlaysOnStart) Play();
    }

    /// <summary>Scripts add it first, and then give it its clip.</summary>
    protected override void OnStart()
    {
        if (PlaysOnStart && lacksClip && !IsPlaying) Play();
    }
}
