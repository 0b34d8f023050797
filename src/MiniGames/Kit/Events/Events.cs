using System.Linq.Expressions;
using System.Reflection;
using Engine.Lua;

namespace Kit;

/// <summary>What holds for those who come or leave while the others are called.</summary>
public enum Changes
{
    /// <summary>They count from the next time on: the round goes as it began.</summary>
    Later,

    /// <summary>Who has left is not called any more; who came is called the next time.</summary>
    OfLeavers,

    /// <summary>Who has left is not called any more, and who came is called at once.</summary>
    AtOnce,
}

/// <summary>
/// The core of every game's own events, which are thin fronts of it with names and signatures of their own. It has one answer to what
/// they all meet: nobody calls what belongs to a destroyed object, and an error ends the round and reaches whoever raised the event, unless
/// he only tells of it.
/// </summary>
public sealed class Events<TKey>(Changes changes = Changes.Later) where TKey : notnull
{
    private readonly Dictionary<TKey, Listeners> all = [];

    /// <summary>Those who want to hear of it; there may be none.</summary>
    public Listeners this[TKey key] => all.TryGetValue(key, out var known) ? known : all[key] = new(changes);

    /// <summary>Takes an owner out of all events.</summary>
    public void Leave(object owner)
    {
        foreach (var listeners in all.Values)
            while (listeners.Remove(null, owner)) { }
    }

    public void Clear()
    {
        foreach (var listeners in all.Values) listeners.Clear();
        all.Clear();
    }
}

/// <summary>
/// Who wants to hear of one thing, in the order in which they came. Whoever calls them in a way of his own walks them:
/// <c>foreach (var call in events[key].As&lt;CallBack&gt;()) call(1, 2);</c>
/// </summary>
public sealed class Listeners(Changes changes = Changes.Later)
{
    private readonly Changes changes = changes;

    /// <summary>Replaced, never changed: someone may be walking it.</summary>
    private Listener[] all = [];

    private long last;

    /// <summary>Nobody has to leave before he is destroyed.</summary>
    private Listener[] Living => Array.Exists(all, static one => one.IsGone) ? all = Array.FindAll(all, static one => !one.IsGone) : all;

    public int Count => Living.Length;

    /// <summary>What all of them are, if there is any; functions of scripts are of every kind.</summary>
    public Type? Kind => Array.Find(Living, one => one.Call.Target is not LuaFunction)?.Call.GetType();

    /// <param name="owner">Whom it belongs to; otherwise the object whose method it is.</param>
    /// <param name="besideOwn">Whether all of one owner are called together.</param>
    public void Add(Delegate call, object? owner = null, bool besideOwn = false)
    {
        var added = new Listener(call, owner ?? call.Target, ++last);
        var own = besideOwn ? Array.FindLastIndex(Living, one => one.Owner == added.Owner) : -1;
        var place = own < 0 ? Count : own + 1;
        all = [.. all[..place], added, .. all[place..]];
    }

    public bool Has(Delegate call) => Find(call, null) is not null;

    public bool HasOwner(object owner) => Find(null, owner) is not null;

    /// <summary>Removes the last that fits.</summary>
    /// <param name="call">Null for whichever.</param>
    /// <param name="owner">Null for anybody's.</param>
    public bool Remove(Delegate? call, object? owner = null)
    {
        if (Find(call, owner) is not { } found) return false;
        found.HasLeft = true;
        all = Array.FindAll(all, one => one != found);
        return true;
    }

    public void Clear()
    {
        foreach (var one in all) one.HasLeft = true;
        all = [];
    }

    public void Raise()
    {
        foreach (var call in As<Action>()) call();
    }

    public void Raise<T>(T value)
    {
        foreach (var call in As<Action<T>>()) call(value);
    }

    /// <summary>Calls each as the event does. One that fails is logged: the others hear of it all the same, and whoever raised the event goes on.</summary>
    public void Tell<TCall>(Action<TCall> call) where TCall : Delegate
    {
        foreach (var listener in As<TCall>()) listener.Tell(call);
    }

    /// <summary>The same for scripts, which name no types: each gets the values as what it takes, such as a whole number as a float.</summary>
    public void TellValues(params object?[] values)
    {
        foreach (var call in this)
            if (!TellValues(call, values)) Log.Error($"{call.Method} does not take {values.Length} values.");
    }

    /// <summary>The same for one of them. False for one that takes more or fewer.</summary>
    public static bool TellValues(Delegate call, object?[] values)
    {
        if (call.Target is LuaFunction function) call = function.As(Expression.GetActionType(Array.ConvertAll(values, static _ => typeof(object))));
        var taken = ValuesOf(call.GetType());
        if (taken.Length != values.Length) return false;
        call.Tell(listener => listener.DynamicInvoke([.. taken.Select((one, i) => As(values[i], one.ParameterType))]));
        return true;
    }

    internal static ParameterInfo[] ValuesOf(Type kind) => kind.GetMethod("Invoke")!.GetParameters();

    private static object? As(object? value, Type type) =>
        value is null || type.IsInstanceOfType(value) ? value : type.IsEnum ? Enum.ToObject(type, value) : Convert.ChangeType(value, type);

    /// <summary>All of them as what the event calls.</summary>
    public Calls<TCall> As<TCall>() where TCall : Delegate => new(GetEnumerator());

    /// <summary>A listener as what the event calls, or null for one of another kind. Functions of scripts hear all values of any event.</summary>
    public static TCall? Fit<TCall>(Delegate call) where TCall : Delegate => call as TCall ?? (call.Target as LuaFunction)?.As<TCall>();

    public Round GetEnumerator() => new(this);

    private Listener? Find(Delegate? call, object? owner) =>
        Array.FindLast(all, one => (call is null || call.Equals(one.Call)) && (owner is null || owner == one.Owner));

    private sealed class Listener(Delegate call, object? owner, long number)
    {
        public readonly Delegate Call = call;
        public readonly object? Owner = owner;
        public readonly long Number = number;
        public bool HasLeft;

        public bool IsGone => Owner is EngineObject { IsDestroyed: true };
    }

    public struct Calls<TCall>(Round round) where TCall : Delegate
    {
        public readonly TCall Current => Fit<TCall>(round.Current) ?? (TCall)round.Current;

        public readonly Calls<TCall> GetEnumerator() => this;

        public bool MoveNext() => round.MoveNext();
    }

    /// <summary>One time that all are called.</summary>
    public struct Round
    {
        private readonly Listeners from;
        private Listener[] all;
        private int next;

        internal Round(Listeners from) => (this.from, all) = (from, from.all);

        public readonly Delegate Current => all[next - 1].Call;

        public bool MoveNext()
        {
            if (from.changes == Changes.AtOnce && all != from.all) CatchUp();
            while (next < all.Length)
            {
                var one = all[next++];
                if (!one.IsGone && (!one.HasLeft || from.changes == Changes.Later)) return true;
            }

            return false;
        }

        private void CatchUp()
        {
            var told = next == 0 ? 0 : all[next - 1].Number;
            all = from.all;
            next = Array.FindIndex(all, one => one.Number > told);
            if (next < 0) next = all.Length;
        }
    }
}

/// <summary>Events that have listeners of one kind each: an error tells whoever adds, removes or raises another.</summary>
/// <param name="unknown">The error for whoever takes something from an event that nobody listens to; null lets it pass.</param>
public sealed class StrictEvents<TKey>(string? unknown = "移除监听错误：没有事件码{0}") where TKey : notnull
{
    private readonly Events<TKey> events = new();

    public void Add(TKey key, Delegate call)
    {
        var listeners = events[key];
        if (listeners.Kind is { } kind && !Suits(call, kind))
            throw Wrong("尝试为事件{0}添加不同类型的委托，当前事件所对应的委托是{1}，要添加的委托类型为{2}", key, kind, call.GetType());
        listeners.Add(call);
    }

    public void Remove(TKey key, Delegate call)
    {
        var listeners = events[key];
        if (listeners.Count == 0)
        {
            if (unknown is null) return;
            throw Wrong(unknown, key);
        }

        if (listeners.Kind is { } kind && !Suits(call, kind)) throw Wrong("移除监听错误：尝试为事件{0}移除不同类型的委托，当前委托类型为{1}，要移除的委托类型为{2}", key, kind, call.GetType());
        listeners.Remove(call);
    }

    /// <summary>Calls those who listen to an event, as <see cref="Listeners.Tell"/> does. All of them must be of this kind.</summary>
    public void Tell<TCall>(TKey key, Action<TCall> call) where TCall : Delegate
    {
        var listeners = events[key];
        if (listeners.Kind is { } kind && kind != typeof(TCall)) throw Wrong("广播事件错误：事件{0}对应委托具有不同的类型", key);
        listeners.Tell(call);
    }

    /// <inheritdoc cref="Listeners.TellValues(object[])"/>
    public void TellValues(TKey key, params object?[] values)
    {
        var listeners = events[key];
        if (listeners.Kind is { } kind && Listeners.ValuesOf(kind).Length != values.Length) throw Wrong("广播事件错误：事件{0}对应委托具有不同的类型", key);
        listeners.TellValues(values);
    }

    public void Clear() => events.Clear();

    private static bool Suits(Delegate call, Type kind) => call.GetType() == kind || call.Target is LuaFunction;

    private static InvalidOperationException Wrong(string text, params object[] about) => new(string.Format(text, about));
}
