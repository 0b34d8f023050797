using System.Collections;

namespace Engine;

/// <summary>A running sequence of steps that waits across frames.</summary>
public sealed class Routine : IOperation
{
    private readonly Stack<IEnumerator> steps = new();
    private readonly Component owner;
    private readonly RoutineList list;
    private readonly Clock clock;
    private Wait.Kind waitsFor;
    private double until;
    private int nextFrame;
    private Func<bool>? condition;
    private IOperation? operation;
    private bool isWorking;

    internal Routine(RoutineList list, Component owner, string method, IEnumerator first)
    {
        this.list = list;
        this.owner = owner;
        Method = method;
        clock = owner.Clock;
        steps.Push(first);
    }

    public bool IsRunning { get; internal set; } = true;

    public bool IsDone => !IsRunning;

    internal string Method { get; }

    /// <summary>While its object is inactive, instead of ending with that; null where that goes by the world.</summary>
    internal bool? Rests { get; init; }

    /// <summary>There will be another one like it as soon as its object is back.</summary>
    internal bool IsRenewed { get; init; }

    /// <summary>An older one of the same component that was still running when this one began.</summary>
    internal Routine? Before { get; private set; }

    /// <summary>
    /// Ends it together with what its steps hold by <c>using</c> and <c>finally</c>; one that is just at work ends at its next wait.
    /// </summary>
    public void Stop()
    {
        list.Halt(this);
        list.EndHalted();
    }

    /// <summary>Ends steps that are left in the middle, the innermost first: their <c>finally</c> runs, and what they use is disposed.</summary>
    /// <param name="owner">Is named when one of them fails; the others end nevertheless.</param>
    public static void End(Stack<IEnumerator> steps, EngineObject? owner = null)
    {
        while (steps.TryPop(out var step))
        {
            try
            {
                (step as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, owner);
            }
        }
    }

    /// <summary>One that is at work does it by itself: steps cannot end while they run.</summary>
    internal void EndSteps()
    {
        if (isWorking) return;
        // What ends here may stop it once more.
        isWorking = true;
        End(steps, owner);
        isWorking = false;
    }

    /// <summary>Keeps in mind who was there before, without those who are over by now.</summary>
    internal void Follow(Routine? before)
    {
        Before = before;
        for (var one = this; one is not null; one = one.Before)
            while (one.Before is { IsRunning: false } over) one.Before = over.Before;
    }

    internal void RunIfDue(RoutineList.Pass pass)
    {
        if (IsRunning && !isWorking && owner.Object.IsActive) Run(pass);
    }

    /// <param name="pass">Only if its wait ends there; without one it begins.</param>
    internal void Run(RoutineList.Pass? pass = null)
    {
        isWorking = true;
        try
        {
            if (pass is { } now && !IsDue(now)) return;
            while (IsRunning && steps.TryPeek(out var step))
                if (!step.MoveNext()) steps.Pop();
                else if (MustWait(step.Current)) return;
            IsRunning = false;
        }
        catch (Exception error)
        {
            IsRunning = false;
            Log.Exception(error, owner);
        }
        finally
        {
            if (!IsRunning) End(steps, owner);
            isWorking = false;
        }
    }

    private bool IsDue(RoutineList.Pass pass)
    {
        if (waitsFor is Wait.Kind.FixedStep) return pass == RoutineList.Pass.FixedStep;
        if (waitsFor is Wait.Kind.EndOfFrame) return pass == RoutineList.Pass.EndOfFrame;
        if (pass != RoutineList.Pass.Frame || clock.Frame < nextFrame) return false;
        return waitsFor switch
        {
            Wait.Kind.Seconds => clock.Seconds >= until,
            Wait.Kind.RealSeconds => clock.RealTime >= until,
            Wait.Kind.Until => condition is not null ? condition() : operation!.IsDone,
            _ => true,
        };
    }

    private bool MustWait(object? value)
    {
        nextFrame = clock.Frame + 1;
        condition = null;
        operation = null;
        switch (value)
        {
            case Wait wait:
                waitsFor = wait.For;
                until = (wait.For == Wait.Kind.RealSeconds ? clock.RealTime : clock.Seconds) + wait.Time;
                condition = wait.Condition;
                return condition is null || !condition();
            case IOperation other:
                waitsFor = Wait.Kind.Until;
                operation = other;
                return !other.IsDone;
            case IEnumerator nested:
                steps.Push(nested);
                return false;
            case float or double or int:
                waitsFor = Wait.Kind.Seconds;
                until = clock.Seconds + Convert.ToSingle(value);
                return true;
            default:
                waitsFor = Wait.Kind.Frame;
                return true;
        }
    }
}
