using System.Collections;

namespace Engine;

/// <summary>What a scene object does. Override the callbacks that are needed; the others cost nothing.</summary>
public abstract class Component : EngineObject
{
    [Flags]
    internal enum States : byte
    {
        None = 0,
        Created = 1,
        Enabled = 2,
        Started = 4,
        Ticking = 8,
        Destroying = 16,
        Routines = 32,
        Enabling = 64,
    }

    private bool isEnabled = true;
    internal States State;

    /// <summary>Counts the components of its world in the order in which they came to life.</summary>
    internal int CreationNumber;

    /// <summary>Of its public fields, when they were last shown.</summary>
    private int shownSum;

    /// <summary>Sorts callbacks: order number of the class, then order of creation.</summary>
    internal long TickKey => ((long)Shape.Order << 32) + CreationNumber;

    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    /// <summary>Throws for a template, which lives in no world.</summary>
    public World World => Object.World ?? throw new InvalidOperationException($"{this} lives in no world.");

    public Clock Clock => World.Clock;

    public sealed override string Name
    {
        get => Object is null ? "" : Object.Name;
        set => Object.Name = value;
    }

    /// <summary>Its own switch. See <see cref="IsActive"/> for the outcome.</summary>
    public bool Enabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value) return;
            isEnabled = value;
            if (Object is { World: { } world }) Lifecycle.Refresh(world, this);
        }
    }

    /// <summary>Enabled, and its object is active: it gets frame callbacks.</summary>
    public bool IsActive => isEnabled && !IsDestroyed && Object.IsActive;

    internal TypeShape Shape => CachedShape ??= TypeShape.Of(GetType());

    /// <summary>Once, inside the call that makes it, when the whole tree exists; later if its object is inactive.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>
    /// Lets its values be seen: after <see cref="OnEnable"/>, and before each picture for which a public field has got another value, whoever
    /// has set it.
    /// </summary>
    protected virtual void OnChanged() { }

    /// <summary>Once, before its first frame.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnFixedUpdate() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Derives stored values from others, once, when content is built. Never runs in play.</summary>
    protected virtual void OnAuthored() { }

    /// <summary>Its object's parent chain has changed, or the pose of a rectangle above it.</summary>
    protected virtual void OnParentChanged() { }

    internal void CallCreate() => OnCreate();
    internal void CallEnable() => OnEnable();

    /// <param name="always">Also when no field has another value.</param>
    internal void CallChanged(bool always = false)
    {
        if (!always && Shape.SumOf(this) == shownSum) return;
        try
        {
            OnChanged();
        }
        finally
        {
            shownSum = Shape.SumOf(this);
        }
    }

    internal void CallStart() => OnStart();
    internal void CallFixedUpdate() => OnFixedUpdate();
    internal void CallUpdate() => OnUpdate();
    internal void CallLateUpdate() => OnLateUpdate();
    internal void CallDisable() => OnDisable();
    internal void CallDestroy() => OnDestroy();
    internal void CallParentChanged() => OnParentChanged();

    /// <summary>Makes one of these calls. What it fails at is logged, and keeps no other component from going on.</summary>
    internal void Guard(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    /// <summary>For the tool that builds content.</summary>
    public void Author() => OnAuthored();

    public T? Get<T>() where T : class => Object.Get<T>();
    public T? GetBelow<T>(bool inactive = false) where T : class => Object.GetBelow<T>(inactive);
    public T? GetAbove<T>(bool inactive = false) where T : class => Object.GetAbove<T>(inactive);
    public Component? Get(Type type) => Object.Get(type);
    public Component? GetBelow(Type type, bool inactive = false) => Object.GetBelow(type, inactive);
    public Component? GetAbove(Type type, bool inactive = false) => Object.GetAbove(type, inactive);

    public override void Destroy(float delay = 0)
    {
        if (Object is { World: { } world }) world.DestroyLater(this, delay);
        else DestroyNow();
    }

    public override void DestroyNow() => Lifecycle.Destroy(this);

    /// <summary>Starts a routine: its first stretch runs inside this call.</summary>
    /// <param name="rests">
    /// Whether it only rests while this object is inactive, or ends with that. Unless it is said, those in a level rest (<see cref="World.Whole"/>), but for
    /// those that <see cref="OnEnable"/> begins anew; all others end.
    /// </param>
    public Routine StartRoutine(IEnumerator steps, bool? rests = null) => World.Routines.Start(this, steps, rests: rests);

    /// <summary>Starts the routine method of that name.</summary>
    public Routine StartRoutine(string method, object? argument = null) =>
        StartRoutine((IEnumerator)(Shape.Call(this, method, argument) ?? throw new ArgumentException($"{method} is no routine.")), method);

    public void StopRoutine(Routine routine) => routine.Stop();

    public void StopRoutine(string method) => World.Routines.StopAll(this, method);

    public void StopRoutines() => World.Routines.StopAll(this);

    /// <summary>Calls a method of this component after some scaled seconds, and again at each interval if one is given.</summary>
    public void CallLater(string method, float delay, float interval = 0) =>
        World.DelayedCalls.Add(this, method, null, delay, interval, false);

    /// <inheritdoc cref="CallLater(string, float, float)"/>
    public void CallLater(Action action, float delay, float interval = 0, bool realTime = false) =>
        World.DelayedCalls.Add(this, action.Method.Name, action, delay, interval, realTime);

    /// <summary>Cancels the pending calls of a method, or all.</summary>
    public void CancelCalls(string? method = null) => World.DelayedCalls.Cancel(this, method);

    public bool IsCallPending(string? method = null) => World.DelayedCalls.IsPending(this, method);

    private Routine StartRoutine(IEnumerator steps, string method) => World.Routines.Start(this, steps, method);
}
