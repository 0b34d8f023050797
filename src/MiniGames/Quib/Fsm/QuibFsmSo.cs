namespace Quib.Fsm;

/// <summary>A way from state to state, both named by their identifiers.</summary>
[Stored]
public record struct QuibFsmTransition(string condition, string from, string to);

[Stored]
public sealed class QuibFsmState
{
    public string name = "";
    public string guid = "";

    /// <summary>Where an editor draws it.</summary>
    public Vector2 postion;

    public List<QuibFsmTransition> transitionList = [];

    /// <summary>There is one way to each state: adding another changes its trigger.</summary>
    public bool AddTransition(QuibFsmState next, string condition)
    {
        var way = new QuibFsmTransition(condition, guid, next.guid);
        var known = transitionList.FindIndex(other => other.from == way.from && other.to == way.to);
        if (known < 0) transitionList.Add(way);
        else transitionList[known] = way;
        return true;
    }

    public bool RemoveTransition(QuibFsmState next, string condition) => transitionList.Remove(new(condition, guid, next.guid));

    public override string ToString() => name;
}

/// <summary>A state machine as data.</summary>
public sealed class QuibFsmSo : Asset
{
    public string label = "";

    /// <summary>Of the state in which the machine is.</summary>
    public int curIndex;

    /// <summary>Of the first state.</summary>
    public int defaultIndex;

    public List<string> conditinlist = [];
    public List<QuibFsmState> stateList = [];

    public EventList onIndexChange = new();

    public void OnIndexChange() => onIndexChange.Raise();

    public void AddState(QuibFsmState state)
    {
        if (!stateList.Contains(state)) stateList.Add(state);
    }

    public bool RemoveState(QuibFsmState state) => stateList.Remove(state);

    public void AddCondition(string condtion)
    {
        if (!conditinlist.Contains(condtion)) conditinlist.Add(condtion);
    }

    public bool RemoveCondition(string condtion) => conditinlist.Remove(condtion);

    public QuibFsmState? GetFsmByGuid(string guid) => stateList.Find(state => state.guid == guid);
}
