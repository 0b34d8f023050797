namespace Quib;

/// <summary>Someone who listens on the event bus.</summary>
public interface IEventSuber
{
    /// <summary>Has listened at least once.</summary>
    bool isEventSuber { get; set; }

    int GetSuberId();
}

/// <summary>A component of a game of this family. It knows its own root, whichever is current, and leaves the event bus when it ends.</summary>
public abstract class QuibMono : Component, IEventSuber
{
    private QuibRoot? root;

    [field: NotStored] public bool isEventSuber { get; set; }

    /// <summary>Throws for what belongs to no game.</summary>
    public QuibRoot Root => FindRoot() ?? throw new InvalidOperationException($"{this} belongs to no game.");

    public int GetSuberId() => Id;

    public void SyncName() => Object.Name = GetType().Name;

    /// <summary>One game calls it so.</summary>
    public void SetSceneObjectName() => SyncName();

    protected override void OnDestroy()
    {
        if (isEventSuber) LeaveBus();
    }

    protected void LeaveBus()
    {
        if (FindRoot() is { Bus: { } bus }) bus.UnSubAll(this);
    }

    /// <summary>The root above it; for what stands elsewhere, the current one of its world. None for what outlives its game.</summary>
    private protected QuibRoot? FindRoot()
    {
        if (root == null) root = GetAbove<QuibRoot>(true) ?? World.System<QuibRoots>().Current<QuibRoot>();
        return root;
    }
}

/// <summary>A component that needs some time until it is ready, and tells those who wait for it.</summary>
public abstract class QuibMonoAsync : QuibMono, IQuibAsync
{
    private readonly Waiters waiters = new();

    [field: NotStored] public bool isAsyncInited { get; set; }

    public virtual void SetAysncInitBool(bool done)
    {
        isAsyncInited = done;
        if (done) waiters.Run();
    }

    public virtual void RegisterOnAsyncInited(Action? callback)
    {
        waiters.Add(callback);
        if (isAsyncInited) waiters.Run();
    }
}

/// <summary>Callbacks that run once.</summary>
internal sealed class Waiters
{
    private Action? waiting;

    public void Add(Action? callback) => waiting += callback;

    /// <summary>One that is added meanwhile waits for the next time.</summary>
    public void Run()
    {
        var now = waiting;
        waiting = null;
        now.Tell();
    }
}
