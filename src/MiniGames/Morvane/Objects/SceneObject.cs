using System.Collections;
using ZaviZaror;
using ITimer = ZaviZaror.ITimer;

namespace Morvane;

/// <summary>Gets called once in each pass of the scene.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>Runs what takes several frames.</summary>
public interface IRoutineManager
{
    Routine StartRoutine(IEnumerator routine);

    void StopRoutine(IEnumerator routine);

    void StopRoutine(Routine routine);

    /// <summary>Those of the whole scene, whoever started them.</summary>
    void StopAllRoutines();
}

public interface ISceneObject : IEventOperation, IRoutineManager
{
    bool IsDestroyed { get; }

    bool IsUpdateMode { get; }

    string? ChainPoint { get; }

    void Destroy();

    void SetUpdate();

    void ReleaseUpdate();

    void SetNotify();

    void SetNotify(string chainPoint);

    void ReleaseNotify();

    void ChangeChainPoint(string chainPoint);

    void SetTweenAutoDestory(Tween? tween);
}

/// <summary>
/// Whatever lives in a scene without being a component. The scene updates it and tells it of commands if it implements
/// <see cref="IUpdate"/> and <see cref="INotify"/>, and what it has started ends with it. A destroyed one equals null.
/// </summary>
public class SceneObject : ISceneObject
{
    internal const int NoSlot = -1;

    private readonly Doings doings = new();
    private bool isGoing;

    public SceneObject()
    {
        if (this is IUpdate) Scene.AddToUpdateController(this);
        if (this is INotify) Scene.AddToNotifyController(this);
    }

    /// <param name="chainPoint">Where it hears of commands, before all who have no such place.</param>
    public SceneObject(string chainPoint)
    {
        if (this is IUpdate) Scene.AddToUpdateController(this);
        NeedNotify();
        ChainPoint = chainPoint;
        Scene.AddToNotifyController(this);
    }

    public bool IsDestroyed { get; private set; }

    /// <summary>False until the pass after it was made.</summary>
    public bool IsUpdateMode => UpdateSlot != NoSlot;

    public string? ChainPoint { get; internal set; }

    internal int UpdateSlot { get; set; } = NoSlot;

    internal int ObserverSlot { get; set; } = NoSlot;

    internal LinkNode<SceneObject>? Link { get; set; }

    /// <summary>The present one: objects outlive their scene only by chance.</summary>
    private static IBaseScene Scene => SceneController.Instance.CurScene ?? throw new InvalidOperationException("There is no scene yet.");

    /// <summary>Undoes all that it has started, then lets it say good-bye.</summary>
    public static void Destroy(SceneObject? obj)
    {
        if (obj is null || obj.isGoing) return;
        obj.isGoing = true;
        if (SceneController.Instance.CurScene is { } scene)
        {
            scene.RemoveFromUpdateController(obj);
            scene.RemoveFromNotifyController(obj);
        }

        obj.doings.Undo();
        try
        {
            obj.OnDestroy();
        }
        finally
        {
            obj.IsDestroyed = true;
        }
    }

    public virtual void Destroy() => Destroy(this);

    public void SetUpdate()
    {
        if (IsUpdateMode) return;
        if (this is not IUpdate) throw new MorvaneFrameworkException();
        Scene.AddToUpdateController(this);
    }

    public void ReleaseUpdate() => Scene.RemoveFromUpdateController(this);

    public void SetNotify()
    {
        if (IsNotified) return;
        NeedNotify();
        Scene.AddToNotifyController(this);
    }

    public void SetNotify(string chainPoint)
    {
        if (IsNotified) return;
        NeedNotify();
        ChainPoint = chainPoint;
        Scene.AddToNotifyController(this);
    }

    public void ReleaseNotify() => Scene.RemoveFromNotifyController(this);

    public void ChangeChainPoint(string chainPoint)
    {
        ReleaseNotify();
        SetNotify(chainPoint);
    }

    public void AddEvent(Type type, Action<BaseEvent> del) => doings.AddEvent(type, del);

    public void RemoveEvent(Type type, Action<BaseEvent> del) => doings.RemoveEvent(type, del);

    public void SendEvent(BaseEvent ev) => Scene.SendEvent(ev);

    public void PostEvent(BaseEvent ev) => Scene.PostEvent(ev);

    /// <inheritdoc cref="ITimerManager.CreateTimer"/>
    public ITimer CreateTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
        doings.Add(TimerManager.Instance.CreateTimer(callback, duration, custom));

    /// <inheritdoc cref="ITimerManager.StartTimer"/>
    public ITimer StartTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
        doings.Add(TimerManager.Instance.StartTimer(callback, duration, custom));

    /// <inheritdoc cref="ITimerManager.StartOnceTimer(Action{ITimer}, float, object)"/>
    public ITimer StartOnceTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
        doings.Add(TimerManager.Instance.StartOnceTimer(callback, duration, custom));

    /// <inheritdoc cref="ITimerManager.StartOnceTimer(Action{ITimer}, Action{ITimer}, float, object)"/>
    public ITimer StartOnceTimer(Action<ITimer>? callback, Action<ITimer>? callbackFrame, float duration, object? custom = null) =>
        doings.Add(TimerManager.Instance.StartOnceTimer(callback, callbackFrame, duration, custom));

    /// <summary>The tween ends with this object.</summary>
    public void SetTweenAutoDestory(Tween? tween) => doings.Add(tween);

    public Routine StartRoutine(IEnumerator routine) => doings.StartRoutine(routine);

    public void StopRoutine(IEnumerator routine) => Scene.StopRoutine(routine);

    public void StopRoutine(Routine routine) => Scene.StopRoutine(routine);

    public void StopAllRoutines() => Scene.StopAllRoutines();

    public static bool operator ==(SceneObject? a, SceneObject? b) => ReferenceEquals(a, b) || (IsNothing(a) && IsNothing(b));

    public static bool operator !=(SceneObject? a, SceneObject? b) => !(a == b);

    public override bool Equals(object? other) => other is null or SceneObject && this == (SceneObject?)other;

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    /// <summary>All that it had started has ended.</summary>
    protected virtual void OnDestroy() { }

    private bool IsNotified => ObserverSlot != NoSlot || ChainPoint is not null;

    private static bool IsNothing(SceneObject? one) => one is null || one.IsDestroyed;

    private void NeedNotify()
    {
        if (this is not INotify) throw new MorvaneFrameworkException();
    }
}
