namespace Engine;

public enum LoopKind
{
    /// <summary>Each run begins where the first one began.</summary>
    Restart,

    /// <summary>Every second run goes back.</summary>
    PingPong,

    /// <summary>Each run goes on from where the last one ended.</summary>
    AddUp,
}

/// <summary>When in a frame tweens move their values.</summary>
public enum TweenPass
{
    /// <summary>Once a frame, after all updates.</summary>
    Frame,

    /// <summary>In each fixed step, before bodies move.</summary>
    FixedStep,

    /// <summary>Once a frame, after the late updates.</summary>
    Late,
}

/// <summary>
/// Something that happens over time by itself. It starts when it is made, goes on while its object is inactive,
/// and ends without a word when its object is destroyed. Routines can wait for it.
/// </summary>
public abstract class Tween : IOperation
{
    // An endless loop of almost no length runs once a step, not a million times.
    private const float ShortestRun = 0.001f;

    private enum State : byte
    {
        Running,
        Ending,
        Done,
        Killed,
    }

    private readonly EngineObject? owner;
    private TweenList? list;

    // Of the present run; below 0 while it is delayed.
    private float time;
    private float speed = 1;
    private float delay;
    private int runs = 1;
    private int run;
    private LoopKind loop;
    private State state;
    private bool isPaused;
    private bool hasBegun;
    private bool isPrepared;
    private bool isRealTime;
    private Func<float, float> formula = Engine.Ease.QuadOut.Formula();
    private Calls? calls;

    private protected Tween(EngineObject? owner, float seconds) => (this.owner, Length) = (owner, MathF.Max(seconds, 0));

    private sealed class Calls
    {
        public Action? Start;
        public Action? Update;
        public Action? Loop;
        public Action? Done;
        public string Id = "";
    }

    /// <summary>False once it has ended or was killed.</summary>
    public bool IsRunning => state < State.Done;

    public bool IsDone => !IsRunning;

    public bool IsPaused => isPaused;

    /// <summary>Seconds of one run.</summary>
    public float Length { get; private protected set; }

    /// <summary>Seconds of the present run.</summary>
    public float Elapsed => Math.Clamp(time, 0, Length);

    /// <summary>Its own time scale, which may change on the way.</summary>
    public float Speed
    {
        get => speed;
        set => speed = MathF.Max(value, 0);
    }

    public string Id => calls?.Id ?? "";

    private protected bool IsRelative { get; private set; }

    /// <summary>Units a second when it goes by speed, else 0.</summary>
    private protected float Pace { get; private set; }

    private protected bool IsFirstRun => run == 0;

    private protected bool AddsUp => loop == LoopKind.AddUp;

    /// <summary>How many whole ways were added up before this run.</summary>
    private protected int WaysBefore => AddsUp ? run : 0;

    /// <summary>Goes to and fro, or over and over again, about the place where it begins.</summary>
    private protected bool ComesBack => runs < 0 ? !AddsUp : loop == LoopKind.PingPong && runs % 2 == 0;

    private protected bool IsUnderWay => isPrepared && IsRunning && !isPaused;

    /// <summary>Seconds until the end of the last run.</summary>
    private protected float Left => runs < 0 ? float.PositiveInfinity : Length * (runs - run) - time;

    internal EngineObject? Owner => owner;

    /// <summary>Everything from the first moment of the delay to the end of the last run.</summary>
    internal virtual float WholeLength =>
        runs > 0 ? delay + Length * runs : throw new InvalidOperationException("An endless tween cannot be a step of a sequence.");

    public Tween Ease(Ease ease) => Ease(ease.Formula());

    public Tween Ease(Curve curve) => Ease(p => curve.At(p * curve.Length));

    /// <summary>Any function of the progress from 0 to 1.</summary>
    public Tween Ease(Func<float, float> formula)
    {
        this.formula = formula;
        return this;
    }

    /// <summary>Start values are read when the delay is over.</summary>
    public Tween Delay(float seconds)
    {
        if (!hasBegun) time -= seconds - delay;
        delay = seconds;
        return this;
    }

    /// <param name="times">How many runs in all; endless unless given.</param>
    public Tween Loop(int times = -1, LoopKind kind = LoopKind.Restart)
    {
        runs = times == 0 ? 1 : times;
        loop = kind;
        return this;
    }

    /// <summary>There and back again without end.</summary>
    public Tween PingPong(int times = -1) => Loop(times, LoopKind.PingPong);

    /// <summary>Goes on at the same pace whatever the time scale is.</summary>
    public Tween RealTime(bool on = true)
    {
        isRealTime = on;
        return this;
    }

    /// <summary>The end is meant as seen from the start.</summary>
    public Tween Relative()
    {
        IsRelative = true;
        return this;
    }

    /// <summary>The given seconds are units a second instead.</summary>
    public Tween BySpeed()
    {
        Pace = Length;
        return this;
    }

    public Tween In(TweenPass pass)
    {
        if (list is not null) list.Motion[pass].Add(this);
        return this;
    }

    /// <summary>A name by which <see cref="MotionSystem.Kill(string)"/> finds it.</summary>
    public Tween Named(string id)
    {
        (calls ??= new()).Id = id;
        return this;
    }

    /// <summary>When the delay is over.</summary>
    public Tween OnStart(Action action)
    {
        (calls ??= new()).Start += action;
        return this;
    }

    /// <summary>After each change.</summary>
    public Tween OnUpdate(Action action)
    {
        (calls ??= new()).Update += action;
        return this;
    }

    /// <summary>At the end of each run but the last.</summary>
    public Tween OnLoop(Action action)
    {
        (calls ??= new()).Loop += action;
        return this;
    }

    /// <summary>When it has come to its end; not when it was killed.</summary>
    public Tween OnDone(Action action)
    {
        (calls ??= new()).Done += action;
        return this;
    }

    public Tween Pause()
    {
        isPaused = true;
        return this;
    }

    public Tween Resume()
    {
        isPaused = false;
        return this;
    }

    /// <summary>Ends it where it is.</summary>
    public void Kill() => state = State.Killed;

    /// <summary>Takes it to its end now.</summary>
    /// <param name="callbacks">Whether those hear of it who wait for its end.</param>
    public void Finish(bool callbacks = true)
    {
        if (state != State.Running || IsOrphan()) return;
        isPaused = false;
        if (!hasBegun && !Begin(callbacks)) return;
        if (runs > 0) run = runs - 1;
        End(callbacks);
    }

    /// <summary>From the beginning, delay included, with the start values of the first time. Also when it is over.</summary>
    public void Restart()
    {
        if (IsOrphan()) return;
        state = State.Running;
        GoTo(0);
        isPaused = false;
        list?.Add(this);
    }

    /// <summary>How much of the way is done at a moment of a run; exact at both ends.</summary>
    private protected float ShareAt(float moment) => moment >= Length ? 1 : moment <= 0 ? 0 : formula(moment / Length);

    /// <summary>Tells one that begins now, and moves the same value, where that belongs.</summary>
    internal virtual void HandOver(Tween next) { }

    /// <summary>Reads start values.</summary>
    private protected virtual void Prepare() { }

    /// <summary>Puts everything where it belongs at a moment of a run.</summary>
    private protected abstract void Show(float moment, bool callbacks);

    /// <summary>A further run is about to begin where the first one began.</summary>
    private protected virtual void Rewind() { }

    internal virtual void KillFor(EngineObject target)
    {
        if (ReferenceEquals(owner, target) || (owner is Component part && ReferenceEquals(part.Object, target))) Kill();
    }

    /// <summary>Whether the other one is this one, or a step of it.</summary>
    internal virtual bool Has(Tween tween) => tween == this;

    /// <summary>The list that steps it from now on; a tween inside a sequence has none.</summary>
    internal void BelongTo(TweenList? value) => list = value;

    internal bool BelongsTo(TweenList by) => list == by && IsRunning;

    /// <summary>Tells whether it stays in its list.</summary>
    internal bool Step(TweenList by, float delta, float realDelta)
    {
        if (!BelongsTo(by)) return false;
        var passed = isRealTime ? realDelta : delta;
        if (isPaused || passed <= 0) return !IsOrphan();
        Advance(passed * speed, true);
        return IsRunning;
    }

    internal void Advance(float seconds, bool callbacks)
    {
        if (state != State.Running || IsOrphan()) return;
        time += seconds;
        if (time < 0 || (!hasBegun && !Begin(callbacks))) return;
        while (time >= Length)
        {
            if (run + 1 == runs)
            {
                End(callbacks);
                return;
            }

            ShowRun(Length, callbacks);
            if (callbacks) calls?.Loop?.Invoke();
            if (state != State.Running) return;
            run++;
            if (loop != LoopKind.PingPong) Rewind();
            time = Length < ShortestRun ? 0 : time - Length;
            if (Length < ShortestRun) return;
        }

        ShowRun(time, callbacks);
        if (callbacks && calls is { Update: { } update }) update();
    }

    /// <summary>Jumps to a moment without telling anybody.</summary>
    internal void GoTo(float moment)
    {
        if (state == State.Killed || IsOrphan()) return;
        state = State.Running;
        moment -= delay;
        run = Length > 0 ? Math.Clamp((int)(moment / Length), 0, runs > 0 ? runs - 1 : int.MaxValue) : 0;
        time = moment - run * Length;
        hasBegun = moment > 0;
        if (isPrepared) ShowRun(Math.Clamp(time, 0, Length), false);
    }

    private bool IsOrphan()
    {
        if (owner is not { IsDestroyed: true }) return false;
        state = State.Killed;
        return true;
    }

    private bool Begin(bool callbacks)
    {
        hasBegun = true;
        if (!isPrepared) Prepare();
        isPrepared = true;
        if (callbacks) calls?.Start?.Invoke();
        return state == State.Running;
    }

    private void End(bool callbacks)
    {
        state = State.Ending;
        time = Length;
        ShowRun(Length, callbacks);
        // Whoever was told the value may have killed or restarted it.
        if (state != State.Ending) return;
        state = State.Done;
        if (!callbacks || calls is null) return;
        calls.Update?.Invoke();
        calls.Done.Tell();
    }

    private void ShowRun(float moment, bool callbacks) =>
        Show(loop == LoopKind.PingPong && (run & 1) == 1 ? Length - moment : moment, callbacks);
}
