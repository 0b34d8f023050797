/*
 * Holds the set-up of one state: its ways by trigger, its actions and the state above it.
 * NFsm.Configure makes one per state, and the set-up methods return it so that calls can be
 * chained. To fire, NFsm.Step asks Find for the one way whose condition holds, searching upwards
 * through Above, then uses IsWithin to decide which states are left and entered.
 */
namespace Quib.Fsm;

/// <summary>What a state of a machine does, and where its triggers lead.</summary>
public sealed class StateConfiguration<TState, TTrigger> where TState : notnull where TTrigger : notnull
{
    private readonly Dictionary<TTrigger, List<Way>> ways = [];

    internal StateConfiguration(NFsm<TState, TTrigger> machine, TState state) => (Machine, State) = (machine, state);

    /// <param name="To">Null for a trigger that changes nothing.</param>
    internal sealed record Way(Func<TState>? To, Func<bool>? If, Action? Action);

    public NFsm<TState, TTrigger> Machine { get; }

    public TState State { get; }

    internal StateConfiguration<TState, TTrigger>? Above { get; private set; }

    internal Action? Entering { get; private set; }
    internal Action? Leaving { get; private set; }
    internal Action? Activating { get; private set; }

    internal IEnumerable<(TTrigger Trigger, Way Way)> Ways => ways.SelectMany(pair => pair.Value.Select(way => (pair.Key, way)));

    /// <exception cref="ArgumentException">It would lead back to this state.</exception>
    public StateConfiguration<TState, TTrigger> Permit(TTrigger trigger, TState destination, Func<bool>? condition = null)
    {
        if (destination.Equals(State)) throw new ArgumentException($"'{trigger}' leads from '{State}' back to itself.", nameof(destination));
        return Add(trigger, new(() => destination, condition, null));
    }

    /// <summary>Leaves the state and enters it again.</summary>
    public StateConfiguration<TState, TTrigger> PermitReentry(TTrigger trigger, Func<bool>? condition = null) =>
        Add(trigger, new(() => State, condition, null));

    /// <summary>
    /// The destination is asked for at each step, after the condition. If it gives this same state,
    /// the step counts as a re-entry.
    /// </summary>
    public StateConfiguration<TState, TTrigger> PermitDynamic(TTrigger trigger, Func<TState> destination, Func<bool>? condition = null) =>
        Add(trigger, new(destination, condition, null));

    /// <summary>
    /// Find still returns this way, so Fire does not throw and the states above are not asked.
    /// </summary>
    public StateConfiguration<TState, TTrigger> Ignore(TTrigger trigger, Func<bool>? condition = null) => Add(trigger, new(null, condition, null));

    /// <summary>Does something without leaving the state.</summary>
    public StateConfiguration<TState, TTrigger> InternalTransition(TTrigger trigger, Action action, Func<bool>? condition = null) =>
        Add(trigger, new(null, condition, action));

    /// <summary>Triggers that this state does not know are those of another one.</summary>
    public StateConfiguration<TState, TTrigger> SubstateOf(TState above)
    {
        // Configure makes the state above if it is not there yet. The chain must not close into a
        // ring, or the recursion in Find and IsWithin might not end.
        Above = Machine.Configure(above);
        return this;
    }

    public StateConfiguration<TState, TTrigger> OnEntry(Action action)
    {
        Entering += action;
        return this;
    }

    public StateConfiguration<TState, TTrigger> OnExit(Action action)
    {
        Leaving += action;
        return this;
    }

    public StateConfiguration<TState, TTrigger> OnActivate(Action action)
    {
        Activating += action;
        return this;
    }

    /// <summary>
    /// With A and B both directly below P, going from A to B leaves A but not P, because B is
    /// within P.
    /// </summary>
    internal bool IsWithin(TState other) => State.Equals(other) || (Above is { } above && above.IsWithin(other));

    /// <summary>What a trigger does here and now, or null.</summary>
    internal Way? Find(TTrigger trigger)
    {
        if (ways.TryGetValue(trigger, out var known))
        {
            Way? found = null;
            foreach (var way in known)
            {
                // Without a condition the result is null, not false, so the way counts. A
                // successful TryFire runs conditions twice, once in CanFire and once in Step.
                if (way.If?.Invoke() == false) continue;
                if (found is not null) throw new InvalidOperationException($"'{trigger}' leads from '{State}' to several states.");
                found = way;
            }

            if (found is not null) return found;
        }

        // Reached also when the trigger is known here but each condition failed.
        return Above?.Find(trigger);
    }

    private StateConfiguration<TState, TTrigger> Add(TTrigger trigger, Way way)
    {
        if (!ways.TryGetValue(trigger, out var known)) ways[trigger] = known = [];
        known.Add(way);
        return this;
    }
}
