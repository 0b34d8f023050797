/*
 * Spreads commands among the scene objects that implement INotify. NotifyController puts an object
 * with a ChainPoint into the chain of that name and one without among the observers. A command
 * passes the chains in the order in which InitChainPoints named them, then the observers, and then
 * runs. Chains must be named before objects are added to them. Posted commands wait in a queue
 * that SendCmd and DispatchCmd empty.
 */
namespace Morvane;

public interface INotify
{
    void OnNotify(ICommand cmd);
}

/// <summary>Is shown to everybody, then does its work.</summary>
public interface ICommand
{
    void Excute();
}

public interface ICommandOperation
{
    /// <summary>Runs it now, then those that were posted.</summary>
    void SendCmd(ICommand cmd);

    /// <summary>It waits for the next one that is sent.</summary>
    void PostCmd(ICommand cmd);

    void DispatchCmd();
}

public interface IChainOperation
{
    /// <summary>Names the places at which objects can hear of commands, the first first.</summary>
    void InitChainPoints(IReadOnlyList<string>? chainPoints);
}

public interface INotifyController : ICommandOperation, IChainOperation
{
    void Add(SceneObject obj);

    void Remove(SceneObject obj);
}

/// <summary>Shows commands to the chains in their order, then to all other listeners, then runs them.</summary>
public sealed class NotifyController : INotifyController
{
    private readonly ObserverController observerController = new();
    private readonly ChainController chainController = new();
    private readonly Queue<ICommand> cmdQue = new(128);

    public bool IsDispatching { get; private set; }

    public void InitChainPoints(IReadOnlyList<string>? chainPoints) => chainController.InitChainPoints(chainPoints);

    public void Add(SceneObject obj)
    {
        // The loops that tell of commands cast to INotify without a test, so nothing else may get
        // in.
        if (obj is not INotify) return;
        if (obj.ChainPoint is null) observerController.Add(obj);
        else chainController.Add(obj);
    }

    public void Remove(SceneObject obj)
    {
        if (obj is not INotify) return;
        if (obj.ChainPoint is not null) chainController.Remove(obj);
        // Reads ChainPoint anew instead of using else: ChainController.Remove clears it when it
        // finds the chain, and an object that also holds an observer slot then leaves the
        // observers too.
        if (obj.ChainPoint is null && obj.ObserverSlot != SceneObject.NoSlot) observerController.Remove(obj);
    }

    public void SendCmd(ICommand cmd)
    {
        // Runs at once even while the queue is being emptied, and so overtakes the posted ones.
        CallCmd(cmd);
        DispatchCmd();
    }

    public void PostCmd(ICommand cmd) => cmdQue.Enqueue(cmd);

    public void DispatchCmd()
    {
        // A command from the queue may send or post others. The inner call ends here, and the loop
        // already running takes the new ones in their turn.
        if (IsDispatching) return;
        IsDispatching = true;
        try
        {
            while (cmdQue.TryDequeue(out var oldest)) CallCmd(oldest);
        }
        finally
        {
            // Also after an exception, or nothing would be dispatched again. What is still queued
            // waits for the next call.
            IsDispatching = false;
        }
    }

    private void CallCmd(ICommand cmd)
    {
        chainController.ChainNotify(cmd);
        observerController.ObserverNotify(cmd);
        cmd.Excute();
    }
}

public interface IObserverController
{
    void Add(SceneObject obj);

    void Remove(SceneObject obj);

    void ObserverNotify(ICommand cmd);
}

public sealed class ObserverController : IObserverController
{
    private readonly ObserverContainer observerContainer = new();

    public void Add(SceneObject obj) => observerContainer.Add(obj);

    public void Remove(SceneObject obj)
    {
        observerContainer.Remove(obj);
        // NotifyController.Remove looks at this mark and does not come here a second time.
        obj.ObserverSlot = SceneObject.NoSlot;
    }

    public void ObserverNotify(ICommand cmd)
    {
        foreach (var listener in observerContainer) ((INotify)listener).OnNotify(cmd);
    }
}

public interface IChainController : IChainOperation
{
    void Add(SceneObject obj);

    void Remove(SceneObject obj);

    void ChainNotify(ICommand cmd);
}

public sealed class ChainController : IChainController
{
    /// <summary>
    /// Keeps the order of telling; chainDic holds the same chains to find them by name.
    /// </summary>
    private readonly List<ChainContainer> mainList = [];
    private readonly Dictionary<string, ChainContainer> chainDic = [];

    public void InitChainPoints(IReadOnlyList<string>? chainPoints)
    {
        if (chainPoints is null) return;
        foreach (var name in chainPoints)
        {
            var chain = new ChainContainer();
            // Throws if a name comes twice, even in a later call, and does so before mainList gets
            // the chain.
            chainDic.Add(name, chain);
            mainList.Add(chain);
        }
    }

    public void Add(SceneObject obj)
    {
        if (obj.ChainPoint is not { } point) return;
        if (chainDic.TryGetValue(point, out var chain)) chain.Add(obj);
        else MorvaneFrameworkLog.Error("添加节点错误 : 没有找到Chain挂载点");
    }

    public void Remove(SceneObject obj)
    {
        if (obj.ChainPoint is not { } point) return;
        if (chainDic.TryGetValue(point, out var chain))
        {
            chain.Remove(obj);
            // Added again without a new ChainPoint, the object would go to the observers.
            obj.ChainPoint = null;
            obj.Link = null;
        }
        else MorvaneFrameworkLog.Error("删除节点错误 : 没有找到Chain挂载点");
    }

    public void ChainNotify(ICommand cmd)
    {
        for (var i = 0; i < mainList.Count; i++)
            foreach (var listener in mainList[i]) ((INotify)listener).OnNotify(cmd);
    }
}
