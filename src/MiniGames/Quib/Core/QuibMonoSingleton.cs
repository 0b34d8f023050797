namespace Quib;

public interface IQuibSingleton
{
    /// <summary>The start of the game waits until it is ready.</summary>
    bool needAysncInit { get; }
}

public interface IQuibAsync
{
    bool isAsyncInited { get; set; }

    void SetAysncInitBool(bool done);

    void RegisterOnAsyncInited(Action? callback);
}

/// <summary>A part of a game of which there is one: a manager. The root knows it by the name of its class.</summary>
[Order(-40)]
public abstract class QuibMonoSingleton : QuibMono, IQuibSingleton, IQuibAsync
{
    private readonly Waiters waiters = new();

    public virtual bool needAysncInit => false;

    [field: NotStored] public bool isAsyncInited { get; set; }

    public void SetAysncInitBool(bool done)
    {
        isAsyncInited = done;
        if (needAysncInit) FindRoot()?.Report(this, done);
        if (done) waiters.Run();
    }

    /// <summary>Runs at once for a manager that needs no time.</summary>
    public void RegisterOnAsyncInited(Action? callback)
    {
        waiters.Add(callback);
        if (!needAysncInit || isAsyncInited) waiters.Run();
    }

    protected override void OnDestroy() => LeaveBus();
}

/// <inheritdoc/>
public abstract class QuibMonoSingleton<TSelf> : QuibMonoSingleton where TSelf : QuibMonoSingleton<TSelf>
{
    /// <summary>The one of the world at work, made outside of the game if there is none. A game itself asks its root instead.</summary>
    public static TSelf? _Instance
    {
        get
        {
            if (World.CurrentOrNone is not { } world) return null;
            if (world.Find<TSelf>() is { } found) return found;
            var made = world.Create<TSelf>($"(singleton) {typeof(TSelf).FullName}");
            world.Scenes.Keep(made.Object);
            return made;
        }
    }
}
