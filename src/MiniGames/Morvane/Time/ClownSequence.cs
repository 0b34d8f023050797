/*
 * Lays actions, calls and pauses out on a time line, and starts each step once the sequence's own
 * time reaches its start. Append and Insert fix the times; Run hands the sequence to the
 * ClownController, which calls InnerRun, and from then on Update adds each frame's time and
 * RunSequence starts what is due. When the time passes BlockTime the sequence completes, and the
 * controller destroys it together with its steps. ClownSequenceBuilder wraps one sequence for
 * chained calls.
 */
namespace Morvane;

public interface IClownSequence : IClown
{
    /// <summary>After all that is there.</summary>
    IClownSequence Append(IClown clown);

    IClownSequence Insert(float insert, IClown clown);

    IClownSequence AppendInterval(float interval);

    IClownSequence AppendCallback(Action callback);

    IClownSequence InsertCallback(float insert, Action callback);
}

public interface IClownSequenceBuilder
{
    /// <inheritdoc cref="IClownSequence.Append"/>
    IClownSequenceBuilder Append(IClown clown);

    IClownSequenceBuilder Insert(float insert, IClown clown);

    IClownSequenceBuilder AppendInterval(float interval);

    IClownSequenceBuilder AppendCallback(Action callback);

    IClownSequenceBuilder InsertCallback(float insert, Action callback);

    IClownSequenceBuilder OnComplete(Action? completedCallback);

    /// <summary>Always the same one.</summary>
    IClownSequence Build();
}

/// <summary>Actions and calls on a time line. It starts each when its time has come, and waits for none of them.</summary>
public sealed class ClownSequence : SceneObject, IClownSequence, IInnerClown, IUpdate
{
    private readonly List<IClown> sequencedClowns = [];
    private Action? onComplete;
    private float m_time;

    public float SequenceStartTime { get; set; }

    public float SequenceEndTime { get; set; }

    public bool IsRunning { get; private set; }

    public bool IsCompleted { get; private set; }

    /// <summary>Up to the end of whatever ends last.</summary>
    public float BlockTime { get; private set; }

    public IClownSequence Append(IClown clown) => Insert(BlockTime, clown);

    public IClownSequence Insert(float insert, IClown clown)
    {
        // Searches the new step and the sequences nested in it for this one, before anything is
        // changed. A circle would make Destroy call itself without end.
        if (IsPartOf(clown)) throw new MorvaneFrameworkException("A sequence cannot be a step of itself.");
        (clown.SequenceStartTime, clown.SequenceEndTime) = (insert, insert + clown.BlockTime);
        // The step's length is read only now, so a nested sequence has to be filled before it is
        // inserted. Steps may overlap: after an Append of 2 seconds, a 3 second step inserted at 1
        // ends at 4, and the next Append starts there.
        BlockTime = MathF.Max(BlockTime, clown.SequenceEndTime);
        sequencedClowns.Add(clown);
        return this;
    }

    public IClownSequence AppendInterval(float interval)
    {
        BlockTime += interval;
        return this;
    }

    public IClownSequence AppendCallback(Action callback) => InsertCallback(BlockTime, callback);

    /// <summary>Also after the end; it makes the time line no longer.</summary>
    public IClownSequence InsertCallback(float insert, Action callback)
    {
        sequencedClowns.Add(new CallbackClown(callback) { SequenceStartTime = insert, SequenceEndTime = insert });
        return this;
    }

    public void Run() => ClownController.Instance!.Run(this);

    public void InnerRun()
    {
        IsRunning = true;
        RunSequence();
    }

    public void OnComplete(Action? completedCallback) => onComplete = completedCallback;

    public void Kill()
    {
        // Steps not yet started can be left alone, as RunSequence starts nothing once IsCompleted
        // is set.
        foreach (var clown in sequencedClowns)
            if (clown is { IsRunning: true, IsCompleted: false }) clown.Kill();
        IsCompleted = true;
    }

    public override void Destroy()
    {
        IsCompleted = true;
        foreach (var clown in sequencedClowns) ((IInnerClown)clown).Destroy();
        ClownController.Forget(this);
        base.Destroy();
    }

    void IUpdate.Update()
    {
        if (!IsRunning || IsCompleted) return;
        m_time += World.Current.Clock.Delta;
        RunSequence();
    }

    private bool IsPartOf(IClown clown) => ReferenceEquals(clown, this) || (clown is ClownSequence other && other.sequencedClowns.Exists(IsPartOf));

    private void RunSequence()
    {
        // Steps due in the same frame start in the order they were added, not by their start
        // times. IsCompleted is asked anew for each, because a step just started may have killed
        // the sequence.
        foreach (var clown in sequencedClowns)
            if (!IsCompleted && !clown.IsCompleted && !clown.IsRunning && m_time >= clown.SequenceStartTime) ((IInnerClown)clown).InnerRun();
        // The end must be passed, not just reached: with BlockTime 0 the call from InnerRun, at
        // time 0, starts the steps due and returns, and completion comes with a later Update.
        if (m_time <= BlockTime || IsCompleted) return;
        IsCompleted = true;
        onComplete?.Invoke();
    }
}

public sealed class ClownSequenceBuilder : IClownSequenceBuilder
{
    private readonly ClownSequence sequence = new();

    public IClownSequenceBuilder Append(IClown clown) => With(sequence.Append(clown));

    public IClownSequenceBuilder Insert(float insert, IClown clown) => With(sequence.Insert(insert, clown));

    public IClownSequenceBuilder AppendInterval(float interval) => With(sequence.AppendInterval(interval));

    public IClownSequenceBuilder AppendCallback(Action callback) => With(sequence.AppendCallback(callback));

    public IClownSequenceBuilder InsertCallback(float insert, Action callback) => With(sequence.InsertCallback(insert, callback));

    public IClownSequenceBuilder OnComplete(Action? completedCallback)
    {
        sequence.OnComplete(completedCallback);
        return this;
    }

    public IClownSequence Build() => sequence;

    /// <summary>
    /// The argument is evaluated first, so the sequence has already changed when the builder is
    /// returned.
    /// </summary>
    private ClownSequenceBuilder With(IClownSequence _) => this;
}
