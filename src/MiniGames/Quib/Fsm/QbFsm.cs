namespace Quib.Fsm;

/// <summary>A machine in which some triggers lead on from wherever it is, by way of a state that stands for any other.</summary>
public class QbFsm<TState, TTrigger> : NFsm<TState, TTrigger> where TState : notnull where TTrigger : notnull
{
    private readonly TState anyState;
    private readonly FiringMode defaultMode;
    private readonly Dictionary<TTrigger, TState> anyToSet = [];

    public QbFsm(TState anyState, TState initialState, FiringMode defaultMode) : base(initialState, defaultMode) =>
        (this.anyState, this.defaultMode) = (anyState, defaultMode);

    public void AddAnyTo(TState state, TTrigger trigger)
    {
        anyToSet.Add(trigger, state);
        Configure(anyState).Permit(trigger, state);
    }

    /// <param name="Immediate">Even inside the step of another trigger.</param>
    /// <param name="canReEnter">Also if it is in that state already.</param>
    public void FireAny(TTrigger trigger, bool Immediate, bool canReEnter)
    {
        if (!canReEnter && anyToSet.TryGetValue(trigger, out var target) && target.Equals(State)) return;
        if (Immediate) ChangeFiringMode(FiringMode.Immediate);
        try
        {
            SetStateAsAny();
            TryFire(trigger);
        }
        finally
        {
            ChangeFiringMode(defaultMode);
        }
    }

    /// <summary>Nothing hears of it.</summary>
    protected void SetStateAsAny() => State = anyState;
}

public static class QbFsmEx
{
    /// <summary>This state can be reached by the trigger from anywhere. Its machine must be a <see cref="QbFsm{TState, TTrigger}"/>.</summary>
    public static StateConfiguration<TState, TTrigger> Any<TState, TTrigger>(this StateConfiguration<TState, TTrigger> config, TTrigger trigger)
        where TState : notnull where TTrigger : notnull
    {
        ((QbFsm<TState, TTrigger>)config.Machine).AddAnyTo(config.State, trigger);
        return config;
    }

    /// <summary>When the machine is switched on in this state, it fires the first of all triggers.</summary>
    public static StateConfiguration<TState, TTrigger> OnActiveFireDefault<TState, TTrigger>(this StateConfiguration<TState, TTrigger> config)
        where TState : notnull where TTrigger : struct => config.OnActivate(() => config.Machine.TryFire(default));
}
