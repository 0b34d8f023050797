/*
 * Runs state machines whose states are keyed by their class. BFSM holds the table and makes the
 * changes; MonoFSM puts one on a component and forwards to it, passing itself to Initialize so
 * that the states see the component as their Machine. Start-up runs AddStates, takes the initial
 * state, initializes the whole table and then enters. After that OnUpdate, OnFixedUpdate and the
 * Tick routine call the current state while TimeSet.IsTimeRun is set. A state moves on by calling
 * ChangeState on its Machine, which leaves the old one and enters the new one within the same
 * call.
 */
namespace ZodeRivizaze;

/// <summary>One way to behave. A machine has at most one of each class, and keeps it.</summary>
public interface IState
{
    string StateName { get; set; }

    /// <summary>Ticks it.</summary>
    IFSM? Machine { get; set; }

    /// <summary>The one at the top, which knows whom it moves.</summary>
    IFSM? SuperMachine { get; set; }

    T? GetMachine<T>() where T : class, IFSM;
    T? GetSuperMachine<T>() where T : class, IFSM;

    void Initialize();
    void Enter();

    /// <summary>Each frame.</summary>
    void Execute();

    void Exit();

    /// <summary>Each period of the machine.</summary>
    void ManualExecute();

    /// <summary>Each step of physics.</summary>
    void PhysicsExecute();
}

/// <summary>Is always in one of its states, which it knows by their classes.</summary>
public interface IFSM
{
    /// <summary>Seconds from one periodic tick to the next; 0 for none.</summary>
    float ManualUpdateFrequency { get; set; }

    string MachineName { get; set; }
    Dictionary<Type, IState> States { get; set; }
    IState? CurrentState { get; set; }
    IState? InitialState { get; set; }

    /// <summary>Only during a change.</summary>
    IState? NextState { get; set; }

    IState? PreviousState { get; set; }

    bool ContainsState<T>() where T : IState;
    bool IsCurrentState<T>() where T : IState;
    bool IsPreviousState<T>() where T : IState;
    T? GetCurrentState<T>() where T : class, IState;
    T? GetInitialState<T>() where T : class, IState;
    T? GetPreviousState<T>() where T : class, IState;
    T GetState<T>() where T : class, IState;
    List<T> GetStates<T>() where T : class, IState;

    void AddState<T>() where T : IState, new();
    void ChangeState<T>() where T : IState;
    void RemoveState<T>() where T : IState;

    /// <summary>Without a word to the states.</summary>
    void SetCurrentState<T>() where T : IState;

    void SetInitialState<T>() where T : IState;

    void AddStates();
    void Initialize();
    void SetInitialStateToCurrentState();
    void GoToPreviousState();
    void OnExecute();
    void OnManualExecute();
    void OnPhysicsExecute();
    void RemoveAllStates();
    void StartManualExecute();
    void StopManualExecute();
}

/// <summary>
/// The hooks are empty, so a state overrides only what it needs. StateName is filled in by
/// Initialize and not by the constructor; an override that relies on the name calls the base first.
/// </summary>
public abstract class BState : IState
{
    public virtual string StateName { get; set; } = "";

    public IFSM? Machine { get; set; }

    public IFSM? SuperMachine { get; set; }

    /// <summary>
    /// A hard cast: null stays null, but a machine that is no T throws InvalidCastException.
    /// </summary>
    public T? GetMachine<T>() where T : class, IFSM => (T?)Machine;

    public T? GetSuperMachine<T>() where T : class, IFSM => (T?)SuperMachine;

    public virtual void Initialize()
    {
        if (StateName == "") StateName = GetType().Name;
    }

    public virtual void Enter() { }

    public virtual void Execute() { }

    public virtual void Exit() { }

    public virtual void ManualExecute() { }

    public virtual void PhysicsExecute() { }
}

/// <summary>Keeps the states and changes from one to the other. It never ticks by itself.</summary>
public class BFSM : IFSM
{
    public virtual Dictionary<Type, IState> States { get; set; } = [];

    public float ManualUpdateFrequency { get; set; }

    public string MachineName { get; set; } = "";

    public virtual IState? CurrentState { get; set; }

    public virtual IState? InitialState { get; set; }

    public virtual IState? NextState { get; set; }

    public virtual IState? PreviousState { get; set; }

    public virtual void AddStates() { }

    public virtual void StartManualExecute() { }

    public virtual void StopManualExecute() { }

    public virtual void AddState<T>() where T : IState, new()
    {
        // Adding a class twice keeps the first instance and what it remembers. The SuperMachine
        // given here lasts until Initialize replaces it with the top machine.
        if (!ContainsState<T>()) States.Add(typeof(T), new T { SuperMachine = this });
    }

    /// <summary>A state may change on while it is being entered: what it still does then is done by one that has been left.</summary>
    public virtual void ChangeState<T>() where T : IState => ChangeTo(typeof(T));

    public virtual bool ContainsState<T>() where T : IState => States.ContainsKey(typeof(T));

    /// <summary>
    /// Compares the exact class, as the table does: a current state derived from T gives false.
    /// </summary>
    public bool IsCurrentState<T>() where T : IState => CurrentState?.GetType() == typeof(T);

    public bool IsPreviousState<T>() where T : IState => PreviousState?.GetType() == typeof(T);

    /// <summary>
    /// Throws InvalidCastException when the current state is no T; null comes back only when there
    /// is no current state.
    /// </summary>
    public virtual T? GetCurrentState<T>() where T : class, IState => (T?)CurrentState;

    public virtual T? GetInitialState<T>() where T : class, IState => (T?)InitialState;

    public virtual T? GetPreviousState<T>() where T : class, IState => (T?)PreviousState;

    public virtual T GetState<T>() where T : class, IState => (T)Find(typeof(T));

    /// <summary>
    /// Casts each one, so a single state that is no T makes the whole call throw.
    /// </summary>
    public virtual List<T> GetStates<T>() where T : class, IState => [.. States.Values.Cast<T>()];

    public virtual void GoToPreviousState()
    {
        // The change records the state being left as the previous one, so two calls in a row lead
        // back to where they began. While PreviousState is null nothing happens.
        if (PreviousState is { } before) ChangeTo(before.GetType());
    }

    public virtual void Initialize() => Initialize(this);

    /// <param name="top">Whom the states will know as their machine.</param>
    internal void Initialize(IFSM top)
    {
        if (MachineName == "") MachineName = top.GetType().Name;
        // Called on top, so that a component's own AddStates runs; the states it adds still land
        // in this table.
        top.AddStates();
        CurrentState = InitialState ?? throw new InvalidOperationException($"\n{top.GetType().Name}No initial state.\tSet it in AddStates.\n");
        foreach (var state in States.Values)
        {
            // The whole table gets its machine before the first Enter, because that Enter may
            // already change to another state.
            state.Machine = state.SuperMachine = top;
            state.Initialize();
        }

        CurrentState.Enter();
    }

    public virtual void OnExecute() => CurrentState?.Execute();

    public virtual void OnManualExecute() => CurrentState?.ManualExecute();

    public virtual void OnPhysicsExecute() => CurrentState?.PhysicsExecute();

    /// <summary>
    /// Only the table forgets it: CurrentState, InitialState and PreviousState keep their
    /// references.
    /// </summary>
    public virtual void RemoveState<T>() where T : IState => States.Remove(typeof(T));

    public void RemoveAllStates() => States.Clear();

    /// <summary>
    /// The state must have been added, or the lookup throws KeyNotFoundException. Neither Exit nor
    /// Enter runs, and PreviousState stays as it was.
    /// </summary>
    public virtual void SetCurrentState<T>() where T : IState => CurrentState = States[typeof(T)];

    /// <summary>
    /// Must come after the matching AddState, or the lookup throws. Nothing is entered here;
    /// Initialize does that.
    /// </summary>
    public virtual void SetInitialState<T>() where T : IState => InitialState = States[typeof(T)];

    public void SetInitialStateToCurrentState() => CurrentState = InitialState;

    /// <summary>
    /// Exit runs while CurrentState is still the old state and NextState the new one; Enter runs
    /// when CurrentState has moved on and NextState is null again. PreviousState is set beforehand,
    /// so Enter can ask where it comes from: GoalKeeperInterceptionState sees
    /// WaitMainGoalKeeperState there. A change to the current state leaves it and enters it again.
    /// </summary>
    private void ChangeTo(Type state)
    {
        PreviousState = CurrentState;
        NextState = Find(state);
        CurrentState?.Exit();
        CurrentState = NextState;
        NextState = null;
        CurrentState.Enter();
    }

    /// <summary>
    /// Turns a missing key into an error that names the machine and the state, with the first
    /// exception kept inside.
    /// </summary>
    private IState Find(Type state)
    {
        try
        {
            return States[state];
        }
        catch (KeyNotFoundException error)
        {
            var name = MachineName == "" ? GetType().Name : MachineName;
            throw new InvalidOperationException($"\n{name} has no state '{state.Name}'{error.Message}", error);
        }
    }
}

/// <summary>A machine for somebody on the pitch. It stands still while play time does.</summary>
/// <typeparam name="T">Whom it moves: a component beside it.</typeparam>
public abstract class MonoFSM<T> : Component, IFSM where T : Component
{
    /// <summary>
    /// Holds the table and the current state; this class adds the owner, the ticks and the log.
    /// </summary>
    private readonly BFSM _fsm = new();

    public T Owner { get; private set; } = null!;

    public Routine? ManualCoroutine { get; private set; }

    public float ManualUpdateFrequency { get => _fsm.ManualUpdateFrequency; set => _fsm.ManualUpdateFrequency = value; }

    public string MachineName { get => _fsm.MachineName; set => _fsm.MachineName = value; }

    public virtual Dictionary<Type, IState> States { get => _fsm.States; set => _fsm.States = value; }

    public IState? CurrentState { get => _fsm.CurrentState; set => _fsm.CurrentState = value; }

    public IState? InitialState { get => _fsm.InitialState; set => _fsm.InitialState = value; }

    public IState? NextState { get => _fsm.NextState; set => _fsm.NextState = value; }

    public IState? PreviousState { get => _fsm.PreviousState; set => _fsm.PreviousState = value; }

    /// <summary>
    /// A subclass fills this with AddState and then SetInitialState; without an initial state
    /// Initialize throws.
    /// </summary>
    public virtual void AddStates() { }

    public void AddState<TState>() where TState : IState, new()
    {
        Log.Info($"--add the state- >{typeof(TState).Name}");
        _fsm.AddState<TState>();
    }

    public void Initialize()
    {
        // The states get this component as Machine, not the inner one. The periodic tick is
        // started after the first Enter, which may therefore still set the frequency.
        _fsm.Initialize(this);
        StartManualExecute();
    }

    /// <summary>
    /// With no routine running this starts one, if the period is above 0. A running one goes on and
    /// takes up the new period after its next tick.
    /// </summary>
    public void SetUpdateFrequency(float period)
    {
        ManualUpdateFrequency = period;
        StartManualExecute();
    }

    public void StartManualExecute()
    {
        // The null check keeps a second call from starting a second routine, which would tick
        // twice in each period.
        if (ManualUpdateFrequency > 0 && ManualCoroutine is null) ManualCoroutine = StartRoutine(Tick());
    }

    public void StopManualExecute()
    {
        ManualCoroutine?.Stop();
        // Cleared so that StartManualExecute can start a new one.
        ManualCoroutine = null;
    }

    public bool ContainsState<TState>() where TState : IState => _fsm.ContainsState<TState>();

    public bool IsCurrentState<TState>() where TState : IState => _fsm.IsCurrentState<TState>();

    public bool IsPreviousState<TState>() where TState : IState => _fsm.IsPreviousState<TState>();

    public TState? GetCurrentState<TState>() where TState : class, IState => _fsm.GetCurrentState<TState>();

    public TState? GetInitialState<TState>() where TState : class, IState => _fsm.GetInitialState<TState>();

    public TState? GetPreviousState<TState>() where TState : class, IState => _fsm.GetPreviousState<TState>();

    public TState GetState<TState>() where TState : class, IState => _fsm.GetState<TState>();

    public List<TState> GetStates<TState>() where TState : class, IState => _fsm.GetStates<TState>();

    public void ChangeState<TState>() where TState : IState => _fsm.ChangeState<TState>();

    public void RemoveState<TState>() where TState : IState => _fsm.RemoveState<TState>();

    public void SetCurrentState<TState>() where TState : IState => _fsm.SetCurrentState<TState>();

    public void SetInitialState<TState>() where TState : IState => _fsm.SetInitialState<TState>();

    public void SetInitialStateToCurrentState() => _fsm.SetInitialStateToCurrentState();

    public void GoToPreviousState() => _fsm.GoToPreviousState();

    public void OnExecute() => _fsm.OnExecute();

    public void OnManualExecute() => _fsm.OnManualExecute();

    public void OnPhysicsExecute() => _fsm.OnPhysicsExecute();

    public void RemoveAllStates() => _fsm.RemoveAllStates();

    /// <summary>
    /// Has to be done before OnStart, because the first state may use Owner as soon as Initialize
    /// enters it.
    /// </summary>
    protected override void OnCreate() => Owner = Get<T>()!;

    protected override void OnStart() => Initialize();

    protected override void OnUpdate()
    {
        if (TimeSet.IsTimeRun) OnExecute();
    }

    protected override void OnFixedUpdate()
    {
        if (TimeSet.IsTimeRun) OnPhysicsExecute();
    }

    /// <summary>
    /// Ticks first and waits afterwards. While play time stands still the loop goes on waiting and
    /// only skips the call. The wait object is reused until the period changes: if that goes from
    /// 0.5 to 0.2 during a wait, this wait still lasts 0.5, then comes the tick, and the next wait
    /// is 0.2.
    /// </summary>
    private System.Collections.IEnumerator Tick()
    {
        for (var (wait, period) = (Wait.Seconds(ManualUpdateFrequency), ManualUpdateFrequency); ;)
        {
            if (TimeSet.IsTimeRun) OnManualExecute();
            if (period != ManualUpdateFrequency)
            {
                wait = Wait.Seconds(ManualUpdateFrequency);
                period = ManualUpdateFrequency;
            }

            yield return wait;
        }
    }
}
