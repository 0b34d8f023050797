namespace Morvane;

/// <summary>Something that takes a while, alone or as a part of a sequence.</summary>
public interface IClown
{
    bool IsRunning { get; }

    bool IsCompleted { get; }

    /// <summary>On the time line of its sequence.</summary>
    float SequenceStartTime { get; set; }

    float SequenceEndTime { get; set; }

    /// <summary>Seconds that it takes.</summary>
    float BlockTime { get; }

    /// <summary>It begins with the next step of the controller.</summary>
    void Run();

    void OnComplete(Action? completedCallback);

    /// <summary>It ends without a word.</summary>
    void Kill();
}

/// <summary>For those who run it.</summary>
public interface IInnerClown
{
    void Destroy();

    void InnerRun();
}

/// <summary>Builds something that can be run.</summary>
public interface IClownDirector
{
    IClown Build();
}

/// <summary>An action. Derived ones say what it does, and how long that takes.</summary>
public class Clown : SceneObject, IClown, IInnerClown, IUpdate
{
    private Action? onComplete;
    private float m_time;

    public bool IsRunning { get; private set; }

    public bool IsCompleted { get; private set; }

    public float SequenceStartTime { get; set; }

    public float SequenceEndTime { get; set; }

    public float BlockTime { get; set; }

    public void Run() => ClownController.Instance!.Run(this);

    public void InnerRun()
    {
        IsRunning = true;
        Excute();
        if (BlockTime == 0 && !IsCompleted) Complete();
    }

    public void OnComplete(Action? completedCallback) => onComplete = completedCallback;

    public void Kill()
    {
        OnKill();
        IsCompleted = true;
    }

    public virtual void OnKill() { }

    public override void Destroy()
    {
        // Whoever was about to start it leaves it.
        IsCompleted = true;
        ClownController.Forget(this);
        base.Destroy();
    }

    void IUpdate.Update()
    {
        if (!IsRunning || IsCompleted) return;
        m_time += World.Current.Clock.Delta;
        if (m_time >= BlockTime) Complete();
    }

    /// <summary>What it does, once, when it begins.</summary>
    protected virtual void Excute() { }

    protected virtual void OnCompleted() { }

    private void Complete()
    {
        IsCompleted = true;
        OnCompleted();
        onComplete?.Invoke();
    }
}

/// <summary>Only calls somebody.</summary>
public sealed class CallbackClown(Action _callback) : Clown
{
    protected override void Excute() => _callback();
}

public interface IClownController
{
    bool IsEmpty();

    void Run(IClown clown);
}

/// <summary>Starts what is given to it, and clears it away when it is over. A scene puts its own here.</summary>
public sealed class ClownController : SceneObject, IClownController, IUpdate
{
    private static readonly PerGame<IClownController?> One = new();

    private readonly List<IClown> clownList = [];

    public static IClownController? Instance
    {
        get => One.Value;
        set => One.Value = value;
    }

    public bool IsEmpty() => clownList.Count == 0;

    public void Run(IClown clown) => clownList.Add(clown);

    void IUpdate.Update()
    {
        if (clownList.Count == 0) return;
        foreach (var clown in clownList.ToArray())
        {
            if (!clown.IsRunning && !clown.IsCompleted) ((IInnerClown)clown).InnerRun();
            if (!clown.IsCompleted) continue;
            clownList.Remove(clown);
            ((IInnerClown)clown).Destroy();
        }
    }

    internal static void Forget(IClown clown)
    {
        if (Instance is ClownController known) known.clownList.Remove(clown);
    }
}
