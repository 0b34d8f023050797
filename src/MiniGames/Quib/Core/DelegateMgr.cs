namespace Quib;

/// <summary>
/// Carries events inside a game. An event has a key and a target, which is the game's root unless another is named. Those with a value
/// are told apart by its type. Listeners may come and go while they are called.
/// </summary>
public sealed class DelegateMgr : QuibMonoSingleton<DelegateMgr>
{
    private readonly record struct Address(string? Key, int Target, bool HasValue);

    private readonly Events<Address> events = new(Changes.OfLeavers);

    public void SubAcion(EngineObject suber, Action action, string? key, EngineObject? targerId = null) =>
        Add(suber, AddressOf(key, targerId), action, Root.Copy.HearsOnce);

    public void UnSubAction(EngineObject suber, Action action, string? key, EngineObject? targerId = null) =>
        Remove(suber, AddressOf(key, targerId), Root.Copy.HearsOnce ? null : action);

    public void FireAction(string? key, EngineObject? targerId = null) => events[AddressOf(key, targerId)].Raise();

    /// <summary>The same for the game itself, which only tells of it: a listener that fails stops nothing.</summary>
    internal void TellAction(string key, EngineObject? target) => events[AddressOf(key, target)].Tell<Action>(static listener => listener());

    /// <inheritdoc cref="TellAction"/>
    internal void Tell(int value) => events[AddressOf<int>(null, null)].TellValues(value);

    /// <summary>An owner listens with one function for each value; a further one is left out.</summary>
    public void Sub<T>(EngineObject suber, Action<T> action, string? extraKey = null, EngineObject? targerId = null) =>
        Add(suber, AddressOf<T>(extraKey, targerId), action, isOnly: true);

    /// <inheritdoc cref="Sub{T}(EngineObject, Action{T}, string, EngineObject)"/>
    public void Sub<T>(EngineObject suber, Func<T, Task> action, string? extraKey = null, EngineObject? targerId = null) =>
        Add(suber, AddressOf<T>(extraKey, targerId), action, isOnly: true);

    /// <summary>For scripts, which name the type.</summary>
    public void Sub(EngineObject suber, Type type, Action<object> action, string? extraKey = null, EngineObject? targerId = null) =>
        Add(suber, AddressOf(type, extraKey, targerId), action, isOnly: true);

    public void UnSub(EngineObject suber, Type type, string? extraKey = null, EngineObject? targerId = null) =>
        Remove(suber, AddressOf(type, extraKey, targerId), null);

    /// <summary>Tells all who listen for values of its type.</summary>
    public void Fire(object obj, string? extraKey = null, EngineObject? targerId = null)
    {
        foreach (var handler in events[AddressOf(obj.GetType(), extraKey, targerId)])
            if (handler is Action<object> any) any(obj);
            else handler.DynamicInvoke(obj);
    }

    /// <param name="action">Whichever: an owner has only one.</param>
    public void UnSub<T>(EngineObject suber, Delegate? action = null, string? extraKey = null, EngineObject? targerId = null) =>
        Remove(suber, AddressOf<T>(extraKey, targerId), null);

    public void Fire<T>(T obj, string? extraKey = null, EngineObject? targerId = null)
    {
        foreach (var handler in events[AddressOf<T>(extraKey, targerId)]) Call(handler, obj);
    }

    /// <summary>Ends when all have done their work. Null when nobody listens.</summary>
    public Task? FireAsync<T>(T obj, string? extraKey = null, EngineObject? targerId = null)
    {
        var listeners = events[AddressOf<T>(extraKey, targerId)];
        if (listeners.Count == 0) return null;
        var tasks = new List<Task>();
        foreach (var handler in listeners)
            if (Call(handler, obj) is { } task) tasks.Add(task);
        return Task.WhenAll(tasks);
    }

    public void UnSubAll(EngineObject suber) => events.Leave(suber);

    protected override void OnDestroy() => events.Clear();

    private static Task? Call<T>(Delegate handler, T value)
    {
        // Two types can share their short name.
        if (handler is Action<T> plain) plain(value);
        else if (handler is Action<object> any) any(value!);
        return handler is Func<T, Task> slow ? slow(value) : null;
    }

    private Address AddressOf(string? key, EngineObject? target) => new(key?.Trim(), IdOf(target), false);

    private Address AddressOf<T>(string? extraKey, EngineObject? target) => AddressOf(typeof(T), extraKey, target);

    private Address AddressOf(Type type, string? extraKey, EngineObject? target)
    {
        var extra = extraKey?.Trim();
        return new(string.IsNullOrEmpty(extra) ? type.Name : $"{type.Name}_{extra}", IdOf(target), true);
    }

    /// <summary>Of the target or, without one, of the root. One that is gone is still meant: what it hears is no matter of all others.</summary>
    private int IdOf(EngineObject? target) => ReferenceEquals(target, null) ? Root.Id : target.Id;

    private void Add(EngineObject owner, Address address, Delegate handler, bool isOnly)
    {
        if (owner is IEventSuber known) known.isEventSuber = true;
        if (!isOnly || !events[address].HasOwner(owner)) events[address].Add(handler, owner, besideOwn: true);
    }

    private void Remove(EngineObject owner, Address address, Delegate? handler)
    {
        if (events[address].Count == 0) Log.Info($"不存在delegate： {address.Key}");
        events[address].Remove(handler, owner);
    }
}
