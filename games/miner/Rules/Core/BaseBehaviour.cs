/*
 * Ties what a component starts to that component's life. Events, timers, routines and tweens are
 * handed to doings, and OnDestroy calls its Undo, so a subclass need not keep track of them.
 * Commands take another way: SetNotify makes a CmdAdaptor, whose OnNotify passes each command on
 * to the component's own OnNotify until ReleaseNotify destroys the adaptor. Sending events and
 * stopping routines goes through GI to the current scene, so a scene must be attached by then.
 */
using System.Collections;
using Morvane;
using SceneObject = Morvane.SceneObject;

namespace ZaviZaror;

public interface IBaseBehaviour
{
    BaseBehaviour behaviour { get; }

    void SetTweenAutoDestory(Tween? tween);

    void SetNotify();

    void SetNotify(string chainPoint);

    void ReleaseNotify();
}

/// <summary>A component of the game. Events, timers, routines and tweens that it starts through itself end with it, also while it is switched off.</summary>
public abstract class BaseBehaviour : Component, IBaseBehaviour, IEventOperation, IRoutineManager, INotify
{
    private readonly Doings doings = new();
    private SceneObject? cmdAdaptor;

    public virtual BaseBehaviour behaviour => this;

    public virtual void SetTweenAutoDestory(Tween? tween) => doings.Add(tween);

    /// <summary>From now on it hears of commands.</summary>
    public virtual void SetNotify() => Adapt(() => new(this));

    /// <inheritdoc cref="SetNotify()"/>
    public virtual void SetNotify(string chainPoint) => Adapt(() => new(this, chainPoint));

    /// <summary>
    /// Clearing the field lets SetNotify be called again, as Adapt refuses while it is set.
    /// OnDestroy also comes here when no adaptor was ever made.
    /// </summary>
    public virtual void ReleaseNotify()
    {
        SceneObject.Destroy(cmdAdaptor);
        cmdAdaptor = null;
    }

    public virtual void AddEvent(Type type, Action<BaseEvent> del) => doings.AddEvent(type, del);

    public virtual void RemoveEvent(Type type, Action<BaseEvent> del) => doings.RemoveEvent(type, del);

    public virtual void SendEvent(BaseEvent ev) => GI.EventCtrl!.SendEvent(ev);

    public virtual void PostEvent(BaseEvent ev) => GI.EventCtrl!.PostEvent(ev);

    /// <inheritdoc cref="ITimerManager.CreateTimer"/>
    public ITimer CreateTimer(Action<ITimer>? callback, float duration, object? custom = null) =>
        doings.Add(GI.TimerMgr.CreateTimer(callback, duration, custom));

    /// <inheritdoc cref="ITimerManager.StartTimer"/>
    public ITimer StartTimer(Action<ITimer>? callback, float duration, object? custom = null) => doings.Add(GI.TimerMgr.StartTimer(callback, duration, custom));

    /// <inheritdoc cref="ITimerManager.StartOnceTimer(Action{ITimer}, float, object)"/>
    public ITimer StartOnceTimer(Action<ITimer>? callback, float duration, object? custom = null) => StartOnceTimer(callback, null, duration, custom);

    /// <inheritdoc cref="ITimerManager.StartOnceTimer(Action{ITimer}, Action{ITimer}, float, object)"/>
    public ITimer StartOnceTimer(Action<ITimer>? callback, Action<ITimer>? callbackFrame, float duration, object? custom = null) =>
        doings.Add(GI.TimerMgr.StartOnceTimer(callback, callbackFrame, duration, custom));

    /// <summary>
    /// Starting goes through doings, which ties the routine to this component; the stop methods
    /// below turn straight to the current scene.
    /// </summary>
    public virtual Routine StartRoutine(IEnumerator routine) => doings.StartRoutine(routine);

    public virtual void StopRoutine(IEnumerator routine) => GI.RoutineMgr!.StopRoutine(routine);

    public new virtual void StopRoutine(Routine routine) => GI.RoutineMgr!.StopRoutine(routine);

    public virtual void StopAllRoutines() => GI.RoutineMgr!.StopAllRoutines();

    public virtual void OnNotify(ICommand cmd) { }

    /// <summary>
    /// An override must call this base method, or neither the adaptor nor what doings holds is
    /// released.
    /// </summary>
    protected override void OnDestroy()
    {
        ReleaseNotify();
        doings.Undo();
    }

    /// <summary>
    /// Takes a factory rather than a finished adaptor, so that a second SetNotify without a
    /// ReleaseNotify between throws before another CmdAdaptor is constructed.
    /// </summary>
    private void Adapt(Func<CmdAdaptor> make)
    {
        if (cmdAdaptor is not null) throw new MorvaneFrameworkException();
        cmdAdaptor = make();
    }
}

/// <summary>Hears of commands for a component.</summary>
public sealed class CmdAdaptor : SceneObject, INotify
{
    private readonly INotify owner;

    public CmdAdaptor(INotify owner) => this.owner = owner;

    public CmdAdaptor(INotify owner, string chainPoint) : base(chainPoint) => this.owner = owner;

    public void OnNotify(ICommand cmd) => owner.OnNotify(cmd);
}
