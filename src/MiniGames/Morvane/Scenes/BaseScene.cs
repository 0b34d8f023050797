using System.Collections;

namespace Morvane;

public interface IBaseScene : IEventOperation, ICommandOperation, IChainOperation, IRoutineManager, IMemoryDetector
{
    string SceneName { get; }

    /// <summary>Where its routines run.</summary>
    SceneRoutineRunner? SceneRoutine { set; }

    void Init();

    void Destroy();

    /// <summary>One pass: everybody who is updated, then the events that were posted.</summary>
    void Update();

    void AddToUpdateController(SceneObject obj);

    void RemoveFromUpdateController(SceneObject obj);

    void AddToNotifyController(SceneObject obj);

    void RemoveFromNotifyController(SceneObject obj);
}

/// <summary>
/// What the objects of a part of the game live in: it updates them, and carries their events, commands and routines. Its game calls
/// <see cref="Update"/> once a frame.
/// </summary>
public abstract class BaseScene : IBaseScene
{
    /// <summary>They are updated from the next pass on.</summary>
    private readonly List<SceneObject> preContainer = [];

    private readonly UpdateContainer updateContainer = new();
    private readonly NotifyController notifyController = new();
    private readonly EventLoop loop = new();

    protected BaseScene() => SceneName = GetType().Name;

    public string SceneName { get; }

    public SceneRoutineRunner? SceneRoutine { private get; set; }

    public virtual void Init() { }

    public void Destroy()
    {
        if (SceneRoutine != null) SceneRoutine.StopRoutines();
        OnDestroy();
    }

    public void Update()
    {
        // Whoever is made on the way waits for the next pass.
        foreach (var obj in preContainer)
            if (!obj.IsDestroyed && !obj.IsUpdateMode) updateContainer.Add(obj);
        preContainer.Clear();
        foreach (var obj in updateContainer) ((IUpdate)obj).Update();
        while (loop.GetEvent() is { } ev) loop.SendEvent(ev);
    }

    public void AddToUpdateController(SceneObject obj) => preContainer.Add(obj);

    public void RemoveFromUpdateController(SceneObject obj)
    {
        if (!obj.IsUpdateMode) return;
        updateContainer.Remove(obj);
        obj.UpdateSlot = SceneObject.NoSlot;
    }

    public void AddToNotifyController(SceneObject obj) => notifyController.Add(obj);

    public void RemoveFromNotifyController(SceneObject obj) => notifyController.Remove(obj);

    public void AddEvent(Type type, Action<BaseEvent> del) => loop.AddEvent(type, del);

    public void RemoveEvent(Type type, Action<BaseEvent> del) => loop.RemoveEvent(type, del);

    public void SendEvent(BaseEvent ev) => loop.SendEvent(ev);

    public void PostEvent(BaseEvent ev) => loop.PostEvent(ev);

    public void InitChainPoints(IReadOnlyList<string>? chainPoints) => notifyController.InitChainPoints(chainPoints);

    public void SendCmd(ICommand cmd) => notifyController.SendCmd(cmd);

    public void PostCmd(ICommand cmd) => notifyController.PostCmd(cmd);

    public void DispatchCmd() => notifyController.DispatchCmd();

    public Routine StartRoutine(IEnumerator routine) =>
        SceneRoutine != null ? SceneRoutine.Run(routine) : throw new InvalidOperationException($"Nobody runs the routines of {SceneName}.");

    public void StopRoutine(IEnumerator routine)
    {
        if (SceneRoutine != null) SceneRoutine.Stop(routine);
    }

    public void StopRoutine(Routine routine) => routine.Stop();

    public void StopAllRoutines()
    {
        if (SceneRoutine != null) SceneRoutine.StopRoutines();
    }

    public void MemoryReport(string filePath) => new MemoryDetector(preContainer, updateContainer, loop).MemoryReport(filePath);

    protected virtual void OnDestroy() { }
}

/// <summary>On an object of its own: the routines of a scene run here.</summary>
public sealed class SceneRoutineRunner : Component
{
    private readonly Dictionary<IEnumerator, Routine?> running = [];

    internal Routine Run(IEnumerator routine)
    {
        foreach (var (steps, known) in running)
            if (known is { IsDone: true }) running.Remove(steps);
        running[routine] = null;
        var started = StartRoutine(routine, rests: true);
        // Before its first wait it may have been stopped.
        if (running.ContainsKey(routine)) running[routine] = started;
        else started.Stop();
        return started;
    }

    internal void Stop(IEnumerator routine)
    {
        if (running.Remove(routine, out var known)) known?.Stop();
    }
}
