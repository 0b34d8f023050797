namespace Kit;

/// <summary>What a game's own table of events says of itself.</summary>
public interface IAnsweredEvents
{
    /// <summary>Whether the log hears of an event that nobody waits for.</summary>
    static virtual bool TellsUnknown => true;
}

/// <summary>Handlers by name, who get values and may answer; the answer of the last one counts. Each game derives a table of its own.</summary>
public abstract class AnsweredEvents<T> where T : IAnsweredEvents
{
    private static readonly PerGame<Events<string>> Hub = new(() => new());

    public static void RegisterEvent(string name, Func<object[], object?> handler) => Hub.Value[name].Add(handler);

    /// <param name="values">All of them together: a script gives them as one table.</param>
    public static object? ExecuteEvent(string name, object[]? values = null)
    {
        var handlers = Hub.Value[name];
        if (handlers.Count == 0 && T.TellsUnknown) Log.Info($"不存在名为 {name} 的事件，请先添加再执行");
        object? answer = null;
        handlers.Tell<Func<object[], object?>>(handler => answer = handler(values ?? []));
        return answer;
    }

    /// <summary>All handlers of that name leave with it.</summary>
    public static void UnRegisterEvent(string name, Func<object[], object?> handler) => DelEvent(name);

    public static void DelEvent(string name) => Hub.Value[name].Clear();

    public static void DelEventAll() => Hub.Value.Clear();

    /// <summary>For those who have nothing to answer.</summary>
    public static void Register(Enum name, Action<object[]> handler, Component owner) => Hub.Value[name.ToString()].Add((object[] values) =>
    {
        handler(values);
        return (object?)null;
    }, owner);

    public static void Send(Enum name, params object[] values) => ExecuteEvent(name.ToString(), values);
}
