namespace Quib;

/// <summary>
/// Carries events inside a game. An event has a key and a target, which is the game's root unless another is named. Those with a value
/// are told apart by its type. Listeners may come and go while they are called.
/// </summary>
public sealed class DelegateMgr : QuibMonoSingleton<DelegateMgr>
{
    private readonly record struct Address(string? Key, int Target, bool HasValue);

    private sealed class Listener(EngineObject owner, Address address, Delegate handler)
    {
        private bool isGone;

        public int Owner { get; } = owner.Id;
        public Address Address { get; } = address;
        public Delegate Handler { get; } = handler;

        /// <summary>Nobody calls what belongs to a destroyed object.</summary>
        public bool IsHeard => !isGone && !owner.IsDestroyed;

        public void Leave() => isGone = true;
    }

    /// <summary>Arrays are replaced, never changed: someone may be walking one.</summary>
    private readonly Dictionary<Address, Listener[]> events = [];

    private readonly Dictionary<int, List<Listener>> owners = [];

    public void SubAcion(EngineObject suber, Action action, string? key, EngineObject? targerId = null) =>
        Add(suber, AddressOf(key, targerId), action, Root.Copy.HearsOnce);

    public void UnSubAction(EngineObject suber, Action action, string? key, EngineObject? targerId = null) =>
        Remove(suber, AddressOf(key, targerId), Root.Copy.HearsOnce ? null : action);

    public void FireAction(string? key, EngineObject? targerId = null)
    {
        foreach (var listener in At(AddressOf(key, targerId)))
            if (listener.IsHeard) ((Action)listener.Handler)();
    }

    /// <summary>An owner listens with one function for each value; a further one is left out.</summary>
    public void Sub<T>(EngineObject suber, Action<T> action, string? extraKey = null, EngineObject? targerId = null) =>
        Add(suber, AddressOf<T>(extraKey, targerId), action, isOnly: true);

    /// <inheritdoc cref="Sub{T}(EngineObject, Action{T}, string, EngineObject)"/>
    public void Sub<T>(EngineObject suber, Func<T, Task> action, string? extraKey = null, EngineObject? targerId = null) =>
        Add(suber, AddressOf<T>(extraKey, targerId), action, isOnly: true);

    /// <param name="action">Whichever: an owner has only one.</param>
    public void UnSub<T>(EngineObject suber, Delegate? action = null, string? extraKey = null, EngineObject? targerId = null) =>
        Remove(suber, AddressOf<T>(extraKey, targerId), null);

    public void Fire<T>(T obj, string? extraKey = null, EngineObject? targerId = null)
    {
        foreach (var listener in At(AddressOf<T>(extraKey, targerId)))
            if (listener.IsHeard) Call(listener, obj);
    }

    /// <summary>Ends when all have done their work. Null when nobody listens.</summary>
    public Task? FireAsync<T>(T obj, string? extraKey = null, EngineObject? targerId = null)
    {
        if (At(AddressOf<T>(extraKey, targerId)) is not { Length: > 0 } listeners) return null;
        var tasks = new List<Task>();
        foreach (var listener in listeners)
            if (listener.IsHeard && Call(listener, obj) is { } task) tasks.Add(task);
        return Task.WhenAll(tasks);
    }

    public void UnSubAll(EngineObject suber)
    {
        if (!owners.Remove(suber.Id, out var own)) return;
        foreach (var listener in own) Drop(listener);
    }

    protected override void OnDestroy()
    {
        events.Clear();
        owners.Clear();
    }

    private static Task? Call<T>(Listener listener, T value)
    {
        // Two types can share their short name.
        if (listener.Handler is Action<T> plain) plain(value);
        return listener.Handler is Func<T, Task> slow ? slow(value) : null;
    }

    private Address AddressOf(string? key, EngineObject? target) => new(key?.Trim(), IdOf(target), false);

    private Address AddressOf<T>(string? extraKey, EngineObject? target)
    {
        var extra = extraKey?.Trim();
        return new(string.IsNullOrEmpty(extra) ? typeof(T).Name : $"{typeof(T).Name}_{extra}", IdOf(target), true);
    }

    /// <summary>Of the target or, without one, of the root.</summary>
    private int IdOf(EngineObject? target) => target is var given && given != null ? given.Id : Root.Id;

    private Listener[] At(Address address) => events.GetValueOrDefault(address) ?? [];

    private void Add(EngineObject owner, Address address, Delegate handler, bool isOnly)
    {
        if (owner is IEventSuber known) known.isEventSuber = true;
        var listeners = At(address);
        var last = Array.FindLastIndex(listeners, listener => listener.Owner == owner.Id);
        if (isOnly && last >= 0) return;
        var added = new Listener(owner, address, handler);
        // All of one owner are called together.
        var place = last < 0 ? listeners.Length : last + 1;
        events[address] = [.. listeners[..place], added, .. listeners[place..]];
        if (!owners.TryGetValue(owner.Id, out var own)) owners[owner.Id] = own = [];
        own.Add(added);
    }

    private void Remove(EngineObject owner, Address address, Delegate? handler)
    {
        var listeners = At(address);
        if (listeners.Length == 0) Log.Info($"不存在delegate： {address.Key}");
        if (Array.FindLast(listeners, listener => listener.Owner == owner.Id && (handler is null || handler.Equals(listener.Handler))) is not { } found) return;
        Drop(found);
        var own = owners[owner.Id];
        own.Remove(found);
        if (own.Count == 0) owners.Remove(owner.Id);
    }

    private void Drop(Listener listener)
    {
        listener.Leave();
        var rest = Array.FindAll(At(listener.Address), other => other != listener);
        if (rest.Length == 0) events.Remove(listener.Address);
        else events[listener.Address] = rest;
    }
}
