using System.Collections.Concurrent;

namespace Engine;

public sealed partial class World
{
    private readonly TickList fixedUpdates = new FixedUpdates();
    private readonly TickList updates = new Updates();
    private readonly TickList lateUpdates = new LateUpdates();
    private readonly TickList changes = new Changes();
    private readonly ConcurrentQueue<Action> posted = new();
    private readonly GameThreadContext context;
    private List<Component> starting = [];
    private List<Component> awaitingStart = [];
    private List<EngineObject> dying = [];
    private List<EngineObject> doomed = [];
    private int pendingWork;
    private int loads;

    /// <summary>Nothing moves while it is set; what there is stays visible.</summary>
    public bool IsPaused { get; set; }

    /// <summary>A load, request or job is on its way: a world without a window then keeps the real pace instead of racing ahead.</summary>
    public bool HasPendingWork => pendingWork > 0 || HasNews;

    /// <summary>
    /// Something is being read on another thread, which needs nobody else to end. A world without a window stands still meanwhile.
    /// </summary>
    internal bool IsLoading => Volatile.Read(ref loads) > 0;

    /// <summary>Others have something for the next frame.</summary>
    internal bool HasNews => !posted.IsEmpty;

    /// <summary>Runs an action on the game thread, at the start of its next frame. May be called from any thread.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Marks work on another thread; call <see cref="EndWork"/> when it is over.</summary>
    public void BeginWork() => Interlocked.Increment(ref pendingWork);

    public void EndWork() => Interlocked.Decrement(ref pendingWork);

    internal void BeginLoad() => Interlocked.Increment(ref loads);

    internal void EndLoad() => Interlocked.Decrement(ref loads);

    /// <summary>One whole frame without a picture.</summary>
    public void Step(float seconds)
    {
        BeginFrame(seconds);
        EndFrame();
    }

    /// <summary>Runs a frame up to the moment when it can be drawn.</summary>
    public void BeginFrame(float seconds)
    {
        using var _ = Use();
        var before = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(context);
        try
        {
            RunPosted();
            if (!IsPaused) Advance(seconds);
            changes.Run();
            foreach (var system in systems) system.CallLayout();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    /// <summary>What waits until the picture is drawn: last routines, then the end of what was destroyed.</summary>
    public void EndFrame()
    {
        using var _ = Use();
        foreach (var system in systems) system.CallEndFrame();
        if (!IsPaused) Routines.Run(RoutineList.Pass.EndOfFrame);
        // One of them may step the world itself.
        if (doomed.Count > 0) return;
        while (dying.Count > 0)
        {
            (dying, doomed) = (doomed, dying);
            foreach (var item in doomed) item.DestroyNow();
            doomed.Clear();
        }
    }

    internal void DestroyLater(EngineObject item, float delay)
    {
        if (delay > 0) DelayedCalls.Add(null, "", item.DestroyNow, delay, 0, false);
        else dying.Add(item);
    }

    /// <summary>Whether it ends with this frame, by itself or with what it belongs to.</summary>
    public bool IsEnding(SceneObject item)
    {
        for (var place = dying.Count > 0 ? item : null; place is not null; place = place.Parent)
            if (dying.Contains(place)) return true;
        return false;
    }

    /// <summary>Shows it, and from now on whatever changes of it.</summary>
    internal void Show(Component component)
    {
        changes.Add(component);
        component.Guard(static component => component.CallChanged(always: true));
    }

    internal void AwaitStart(Component component) => awaitingStart.Add(component);

    internal void Join(Component component)
    {
        var shape = component.Shape;
        if (!shape.HasFrames || component.State.HasFlag(Component.States.Ticking)) return;
        component.State |= Component.States.Ticking;
        if (shape.HasFixedUpdate) fixedUpdates.Add(component);
        if (shape.HasUpdate) updates.Add(component);
        if (shape.HasLateUpdate) lateUpdates.Add(component);
    }

    internal void Leave(Component component)
    {
        if (component.Shape.HasChanged) changes.Remove(component);
        if (!component.State.HasFlag(Component.States.Ticking)) return;
        component.State &= ~Component.States.Ticking;
        var shape = component.Shape;
        if (shape.HasFixedUpdate) fixedUpdates.Remove(component);
        if (shape.HasUpdate) updates.Remove(component);
        if (shape.HasLateUpdate) lateUpdates.Remove(component);
    }

    private void Advance(float seconds)
    {
        Clock.Advance(seconds);
        Input.BeginFrame(seconds);
        // Nothing is touched before it has started.
        RunStarts();
        foreach (var system in systems) system.CallInput();
        RunStarts();
        while (Clock.TakeFixedStep()) FixedStep();
        Clock.LeaveFixedSteps();
        updates.Run();
        Routines.Run(RoutineList.Pass.Frame);
        DelayedCalls.Run();
        foreach (var system in systems) system.CallMotion();
        lateUpdates.Run();
    }

    /// <summary>One step of physics and of everything that goes with it; for games that step by hand.</summary>
    public void FixedStep()
    {
        fixedUpdates.Run();
        foreach (var system in systems) system.CallFixedStep();
        Routines.Run(RoutineList.Pass.FixedStep);
        RunStarts();
    }

    private void RunPosted()
    {
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var action); count--) action.Tell();
    }

    private void RunStarts()
    {
        // One of them may step the world itself.
        if (starting.Count > 0) return;
        while (awaitingStart.Count > 0)
        {
            (awaitingStart, starting) = (starting, awaitingStart);
            starting.Sort(static (a, b) => a.TickKey.CompareTo(b.TickKey));
            foreach (var component in starting)
            {
                if ((component.State & (Component.States.Enabled | Component.States.Started)) != Component.States.Enabled) continue;
                component.State |= Component.States.Started;
                if (component.Shape.HasStart) component.Guard(static component => component.CallStart());
                if (component.State.HasFlag(Component.States.Enabled)) Join(component);
            }

            starting.Clear();
        }
    }

    private sealed class Changes : TickList
    {
        protected override void CallAll(Component?[] items, int count, ref int index)
        {
            for (; index < count; index++)
                if (items[index] is { } item) item.CallChanged();
        }
    }

    private sealed class FixedUpdates : TickList
    {
        protected override void CallAll(Component?[] items, int count, ref int index)
        {
            for (; index < count; index++)
                if (items[index] is { } item) item.CallFixedUpdate();
        }
    }

    private sealed class Updates : TickList
    {
        protected override void CallAll(Component?[] items, int count, ref int index)
        {
            for (; index < count; index++)
                if (items[index] is { } item) item.CallUpdate();
        }
    }

    private sealed class LateUpdates : TickList
    {
        protected override void CallAll(Component?[] items, int count, ref int index)
        {
            for (; index < count; index++)
                if (items[index] is { } item) item.CallLateUpdate();
        }
    }

    private sealed class GameThreadContext(World world) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback call, object? state) => world.Post(() => call(state));
    }
}
