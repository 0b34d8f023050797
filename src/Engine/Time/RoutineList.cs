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

    public Routine Start(Component owner, IEnumerator steps, string method = "")
    {
        // The compiler names the class of an iterator after its method: <Blink>d__5.
        if (method == "" && steps.GetType().Name is ['<', ..] name) method = name[1..Math.Max(1, name.IndexOf('>'))];
        var routine = new Routine(owner, method, steps);
        if (!owner.Object.IsActive)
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
        routine.Run();
        return routine;
    }

    public void StopAll(Component owner, string? method = null)
    {
        if (!owner.State.HasFlag(Component.States.Routines)) return;
        for (var routine = latest.GetValueOrDefault(owner); routine is not null; routine = routine.Before)
            if (method is null || routine.Method == method) routine.Stop();
        if (method is not null) return;
        owner.State &= ~Component.States.Routines;
        latest.Remove(owner);
    }

    public void Run(Pass pass)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i].RunIfDue(pass);
        if (pass != Pass.Frame) return;
        running.RemoveAll(static routine => !routine.IsRunning);
    }
}
