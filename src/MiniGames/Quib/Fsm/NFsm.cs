using System.Text;

namespace Quib.Fsm;

public enum FiringMode
{
    /// <summary>A trigger is carried out at once, even inside the step of another.</summary>
    Immediate,

    /// <summary>It waits until the step at work is done.</summary>
    Queued,
}

public readonly record struct Transition<TState, TTrigger>(TState Source, TState Destination, TTrigger Trigger);

/// <summary>Goes from state to state by triggers.</summary>
public class NFsm<TState, TTrigger>(TState initialState, FiringMode firingMode = FiringMode.Queued) where TState : notnull where TTrigger : notnull
{
    private readonly Dictionary<TState, StateConfiguration<TState, TTrigger>> states = [];
    private readonly Queue<TTrigger> waiting = new();
    private Action<Transition<TState, TTrigger>>? transitioned;
    private Action<Transition<TState, TTrigger>>? completed;
    private FiringMode mode = firingMode;
    private bool isWorking;

    /// <summary>Set by a derived class, nothing hears of it.</summary>
    public TState State { get; protected set; } = initialState;

    public StateConfiguration<TState, TTrigger> Configure(TState state)
    {
        if (!states.TryGetValue(state, out var known)) states[state] = known = new(this, state);
        return known;
    }

    /// <summary>Heard when the state has changed, before the new one is entered.</summary>
    public void OnTransitioned(Action<Transition<TState, TTrigger>> handler) => transitioned += handler;

    /// <summary>Heard when the new state was entered.</summary>
    public void OnTransitionCompleted(Action<Transition<TState, TTrigger>> handler) => completed += handler;

    public NFsm<TState, TTrigger> ChangeFiringMode(FiringMode next)
    {
        mode = next;
        return this;
    }

    /// <summary>Runs what the present state and those above it do when a machine is switched on, the topmost first.</summary>
    public void Activate()
    {
        Run(Configure(State));

        static void Run(StateConfiguration<TState, TTrigger> state)
        {
            if (state.Above is { } above) Run(above);
            state.Activating?.Invoke();
        }
    }

    public bool CanFire(TTrigger trigger) => Configure(State).Find(trigger) is not null;

    /// <summary>Tells whether the present state knows the trigger; if not, nothing happens.</summary>
    public bool TryFire(TTrigger trigger)
    {
        if (!CanFire(trigger)) return false;
        Fire(trigger);
        return true;
    }

    /// <exception cref="InvalidOperationException">The state does not know the trigger when its turn has come.</exception>
    public void Fire(TTrigger trigger)
    {
        if (mode == FiringMode.Immediate)
        {
            Step(trigger);
            return;
        }

        waiting.Enqueue(trigger);
        if (isWorking) return;
        isWorking = true;
        try
        {
            while (waiting.TryDequeue(out var next)) Step(next);
        }
        finally
        {
            isWorking = false;
        }
    }

    /// <summary>The machine as a picture in the language of Graphviz.</summary>
    public string GetGraphString()
    {
        var text = new StringBuilder("digraph {\n");
        foreach (var state in states.Values)
            foreach (var (trigger, way) in state.Ways)
                if (way.To is { } to) text.Append($"\"{state.State}\" -> \"{to()}\" [label=\"{trigger}\"];\n");
        return text.Append('}').ToString();
    }

    private void Step(TTrigger trigger)
    {
        var source = Configure(State);
        var way = source.Find(trigger) ?? throw new InvalidOperationException($"'{State}' does not know '{trigger}'.");
        way.Action?.Invoke();
        if (way.To is null) return;
        var destination = Configure(way.To());
        var step = new Transition<TState, TTrigger>(source.State, destination.State, trigger);
        var isAgain = source == destination;
        for (var left = source; left is not null && (isAgain || !destination.IsWithin(left.State)); left = isAgain ? null : left.Above) left.Leaving?.Invoke();
        State = destination.State;
        transitioned?.Invoke(step);
        Enter(destination);
        completed?.Invoke(step);

        void Enter(StateConfiguration<TState, TTrigger> state)
        {
            if (!isAgain && source.IsWithin(state.State)) return;
            if (!isAgain && state.Above is { } above) Enter(above);
            state.Entering?.Invoke();
        }
    }
}

/// <summary>States and triggers with names, as the games of this family use them.</summary>
public sealed class NFsm(string initialState, FiringMode firingMode = FiringMode.Queued) : NFsm<string, string>(initialState, firingMode);
