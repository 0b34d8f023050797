using System.Collections;

namespace Engine;

internal sealed class RoutineList(World world)
{
    public enum Pass
    {
        Frame,
        FixedStep,
        EndOfFrame,
    }

    private readonly List<Routine> running = [];

    /// <summary>The youngest routine of each component; it knows the one before.</summary>
    private readonly Dictionary<Component, Routine> latest = [];

    /// <summary>They go on no more, and what they hold has still to end.</summary>
    private readonly Queue<Routine> halted = [];

    private int passes;

    public Routine Start(Component owner, IEnumerator steps, string method = "", bool? rests = null)
    {
        // The compiler names the class of an iterator after its method: <Blink>d__5.
        if (method == "" && steps.GetType().Name is ['<', ..] name) method = name[1..Math.Max(1, name.IndexOf('>'))];
        var routine = new Routine(this, owner, method, steps) { Rests = rests, IsRenewed = owner.State.HasFlag(Component.States.Enabling) };
        var isActive = owner.Object.IsActive;
        if (owner.IsDestroyed || (!isActive && !Rests(routine)))
        {
            Log.Warn($"{owner} is not active and starts no routine '{method}'.", owner);
            routine.Stop();
            return routine;
        }

        using var _ = world.Use();
        running.Add(routine);
        routine.Follow(latest.GetValueOrDefault(owner));
        latest[owner] = routine;
        owner.State |= Component.States.Routines;
        if (isActive) routine.Run();
        return routine;
    }

    public void StopAll(Component owner, string? method = null)
    {
        Halt(owner, method);
        EndHalted();
    }

    /// <summary>
    /// They go on no more. What they hold waits for <see cref="EndHalted"/>: it may change anything, and somebody may be walking a tree.
    /// </summary>
    /// <param name="isHidden">Its object may come back: those that rest until then stay.</param>
    public void Halt(Component owner, string? method = null, bool isHidden = false)
    {
        if (!owner.State.HasFlag(Component.States.Routines)) return;
        var isAnyLeft = false;
        for (var routine = latest.GetValueOrDefault(owner); routine is not null; routine = routine.Before)
        {
            if ((method is null || routine.Method == method) && !(isHidden && Rests(routine))) Halt(routine);
            isAnyLeft |= routine.IsRunning;
        }

        if (isAnyLeft) return;
        owner.State &= ~Component.States.Routines;
        latest.Remove(owner);
    }

    public void Halt(Routine routine)
    {
        if (!routine.IsRunning) return;
        routine.IsRunning = false;
        halted.Enqueue(routine);
    }

    public void EndHalted()
    {
        if (halted.Count == 0) return;
        using var _ = world.Use();
        while (halted.TryDequeue(out var routine)) routine.EndSteps();
    }

    public void Run(Pass pass)
    {
        passes++;
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i].RunIfDue(pass);
        // One of them may have stepped the world itself: then the others are still being walked.
        if (--passes > 0 || pass != Pass.Frame) return;
        running.RemoveAll(static routine => !routine.IsRunning);
    }

    /// <summary>Whether it goes on when its object is back.</summary>
    private bool Rests(Routine routine) => routine.Rests == true
        || (!routine.IsRenewed && (world.IsWholeHidden || (routine.Rests is null && world.Whole != null)));
}
