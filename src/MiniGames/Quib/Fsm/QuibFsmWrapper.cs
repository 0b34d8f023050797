/*
 * Builds a running state machine from a QuibFsmSo and writes the machine's present state back into
 * it as curIndex. Init must run before quibFsm can be used; it makes the machine, sets the index
 * and then, if asked, activates it. On a step the machine tells onExit and onEnter first; only
 * then does Follow update the index and raise onTran, so a handler of onEnter still reads the old
 * curIndex.
 */
namespace Quib.Fsm;

public sealed class QuibFsm(QuibFsmState anyState, QuibFsmState initialState, FiringMode firingMode)
    : QbFsm<QuibFsmState, string>(anyState, initialState, firingMode);

/// <summary>Makes a machine from data, and keeps the data up to date with it.</summary>
[Stored]
public sealed class QuibFsmWrapper
{
    /// <summary>The data belongs to all: work on a copy.</summary>
    public bool disk;

    /// <summary>Writes down each step.</summary>
    public bool debug;

    public QuibFsmSo? so;

    public event Action<Transition<QuibFsmState, string>>? onTran;
    public event Action? onEnter;
    public event Action? onExit;

    public QuibFsm? quibFsm { get; private set; }

    public void Init(bool activate)
    {
        if (so == null) return;
        // Clearing disk keeps a second Init from copying the copy.
        if (disk) (disk, so) = (false, (QuibFsmSo)so.Copy());
        if (so.stateList.Count > 0) quibFsm = Make(so);
        if (activate) quibFsm?.Activate();
    }

    private QuibFsm Make(QuibFsmSo data)
    {
        // A machine without a state for any other gets one that nothing leads to.
        var any = data.stateList.Find(state => state.name == "any") ?? new();
        var machine = new QuibFsm(any, data.stateList[data.defaultIndex], FiringMode.Immediate);
        foreach (var state in data.stateList)
        {
            // The lambdas read the events when they fire, so handlers added after Init are heard
            // too.
            var config = machine.Configure(state).OnEntry(() => onEnter.Tell()).OnExit(() => onExit.Tell());
            foreach (var way in state.transitionList)
                if (data.GetFsmByGuid(way.to) is { } next) config.Permit(way.condition, next);
                else Log.Error($"'{way.condition}' leads from '{state}' to a state that is not there.");
        }

        if (debug) Log.Info(machine.GetGraphString());
        machine.OnTransitionCompleted(step => Follow(machine, data, step));
        SetIndex(data, data.defaultIndex);
        return machine;
    }

    private void Follow(QuibFsm machine, QuibFsmSo data, Transition<QuibFsmState, string> step)
    {
        if (debug) Log.Info($"{step.Source}- {step.Trigger} -> {step.Destination}");
        // States are compared by reference. If the machine stands in a state outside the list,
        // curIndex stays as it was.
        for (var i = 0; i < data.stateList.Count; i++)
            if (data.stateList[i] == machine.State) SetIndex(data, i);
        onTran?.Invoke(step);
    }

    private static void SetIndex(QuibFsmSo data, int index)
    {
        data.curIndex = index;
        data.OnIndexChange();
    }
}
