using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>A call into Lua. Its end puts back what was at work before.</summary>
/// <param name="Handler">Where the error handler lies; the function that is called lies above it.</param>
internal readonly record struct CallFrame(LuaRuntime Lua, LuaRuntime? Before, nint StackBefore, int Handler) : IDisposable
{
    public void Dispose() => Lua.Close(in this);
}

public sealed unsafe partial class LuaRuntime
{
    /// <summary>All functions that Lua can call, of all environments. Upvalue 1 of the entry says which one is meant.</summary>
    private static LuaNative[] natives = new LuaNative[256];
    private static int nativeCount;
    private static readonly Stack<int> freeNumbers = [];

    private readonly List<int> own = [];

    /// <summary>The environment at work; guarded by <see cref="LuaLock"/>.</summary>
    internal static LuaRuntime? Active;

    /// <summary>The stack of its function at work, which may be that of a coroutine. Guarded in the same way.</summary>
    internal static nint ActiveStack;

    /// <summary>Handler, function, arguments and what conversions need.</summary>
    private const int RoomForCall = 64;

    /// <summary>
    /// The first stack and others that no call uses. A thread that comes while another one waits inside a call needs a stack of its own.
    /// </summary>
    private readonly Stack<nint> spares = new();
    private int stackCount = 1;

    /// <summary>The registry's number of the function that adds a trace to an error.</summary>
    private int handler;

    /// <summary>Takes the lock and a stack with the error handler on it.</summary>
    internal CallFrame Open(out nint stack)
    {
        LuaLock.Enter();
        var before = Active;
        var stackBefore = ActiveStack;
        var top = 1;
        if (before != this)
        {
            TakeStack();
        }
        else
        {
            _ = LuaApi.CheckStack(ActiveStack, RoomForCall);
            LuaApi.RawGet(ActiveStack, LuaApi.Registry, handler);
            top = LuaApi.GetTop(ActiveStack);
        }

        stack = ActiveStack;
        return new(this, before, stackBefore, top);
    }

    internal void Close(in CallFrame frame)
    {
        if (frame.Before == this)
        {
            LuaApi.SetTop(ActiveStack, frame.Handler - 1);
        }
        else
        {
            // The handler stays there for the next call.
            LuaApi.SetTop(ActiveStack, 1);
            spares.Push(ActiveStack);
        }

        Leave(in frame);
    }

    /// <summary>Calls the function above the handler of this frame.</summary>
    internal void Invoke(nint stack, in CallFrame frame, int arguments, int results)
    {
        if (LuaApi.ProtectedCall(stack, arguments, results, frame.Handler) != 0) throw TakeError(stack);
    }

    /// <summary>The same for all results, whatever they are.</summary>
    internal object?[] InvokeForAll(nint stack, in CallFrame frame, int arguments)
    {
        Invoke(stack, in frame, arguments, LuaApi.AllResults);
        var results = new object?[LuaApi.GetTop(stack) - frame.Handler];
        for (var i = 0; i < results.Length; i++) results[i] = Values.ReadAny(this, stack, frame.Handler + 1 + i);
        return results;
    }

    /// <summary>
    /// Looks something up. Whoever wants a function where there is none is told by which name; after the end of the scripts nobody finds
    /// anything.
    /// </summary>
    internal T? CallHelper<T>(LuaFunction helper, object? first = null, object? second = null)
    {
        var begun = helper.BeginHeard(out var stack);
        if (stack == 0) return default;
        using var call = begun;
        try
        {
            Values.PushAny(this, stack, first);
            Values.PushAny(this, stack, second);
            Invoke(stack, in call, 2, 1);
            // Whoever asks for a function by its name calls it himself, and hears of its mistakes.
            return LuaApi.TypeOf(stack, -1) == LuaType.Function && typeof(T).IsSubclassOf(typeof(Delegate))
                ? (T)(object)((LuaFunction)Refer(stack, -1)).As(typeof(T))
                : Reader<T>.Read(this, stack, -1);
        }
        catch (ArgumentException error)
        {
            throw new LuaException($"{first as string ?? second}: {error.Message}", inner: error);
        }
    }

    /// <summary>For what belongs to this environment alone, and ends with it.</summary>
    private void PushOwn(nint stack, LuaNative native)
    {
        var number = AddNative(native);
        own.Add(number);
        PushNative(stack, number);
    }

    internal static void PushNative(nint stack, int number)
    {
        LuaApi.PushInteger(stack, number);
        LuaApi.PushFunction(stack, &Enter, 1);
    }

    internal static int AddNative(LuaNative native)
    {
        if (freeNumbers.TryPop(out var free))
        {
            natives[free] = native;
            return free;
        }

        if (nativeCount == natives.Length) Array.Resize(ref natives, nativeCount * 2);
        natives[nativeCount] = native;
        return nativeCount++;
    }

    /// <summary>The member of the program that a script has just called; nothing for functions that are written by hand.</summary>
    internal static StubTarget? CalledBy(nint stack) => natives[LuaApi.ToInteger(stack, LuaApi.Upvalue(1))]?.Target switch
    {
        StubTarget target => target,
        Overloads overloads => overloads.Target,
        OpenMethods open => open.Target,
        _ => null,
    };

    internal static LuaNative ReplaceNative(int number, LuaNative native) => natives[number] = native;

    /// <summary>Every call from Lua comes in here. No exception may leave it, and no Lua error may be raised below it.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Enter(nint stack)
    {
        var lua = Active!;
        var before = ActiveStack;
        var isRefusing = LuaMemory.IsRefusing;
        // Inside of a try the runtime makes a call of its own for it.
        var number = LuaApi.ToInteger(stack, LuaApi.Upvalue(1), null);
        ActiveStack = stack;
        LuaMemory.IsRefusing = false;
        int results;
        try
        {
            results = natives[number](lua, stack);
        }
        catch (Exception error)
        {
            results = lua.Raise(stack, error);
        }

        ActiveStack = before;
        LuaMemory.IsRefusing = isRefusing;
        return results;
    }

    /// <summary>
    /// Leaves a value behind that raises the error when this function has ended and Lua closes it: raised from here, it would jump over
    /// managed code.
    /// </summary>
    private int Raise(nint stack, Exception error)
    {
        var message = error.Message;
        if (error is NullReferenceException or ArgumentNullException or ArgumentOutOfRangeException or IndexOutOfRangeException)
            message = CalledBy(stack)?.Explain(this, stack, error) ?? message;
        // Sorting, for one, only tells that it has failed.
        if (error is not LuaException && error.InnerException is LuaException cause) message += " " + cause.Message;
        LuaApi.SetTop(stack, 0);
        // Whoever catches it in a script wants to know the line, as with Lua's own errors.
        if (error is not LuaException && Caller() is { Length: > 0 } place) error = new LuaException(place + message, inner: error);
        else if (message != error.Message) error = new InvalidOperationException(message, error);
        LuaApi.NewTable(stack, 1, 0);
        try
        {
            Values.PushAny(this, stack, error is LuaException { Value: { } value } ? value : error);
        }
        catch (Exception)
        {
            // So deep down that no more objects can be made.
            LuaApi.SetTop(stack, 1);
            Values.PushString(this, stack, error.Message);
        }

        LuaApi.RawSet(stack, -2, 1);
        LuaApi.RawGet(stack, LuaApi.Registry, Helpers.Raiser.Number);
        _ = LuaApi.SetMetatable(stack, -2);
        LuaApi.ToClose(stack, -1);
        return 0;
    }

    /// <summary>
    /// The script and line that have called what is at work, as Lua puts them before its own messages; nothing where it was no script.
    /// </summary>
    internal static string Caller()
    {
        for (var level = 1; Active is { } lua; level++)
        {
            LuaApi.PushPlace(ActiveStack, level);
            var place = Values.ReadString(lua, ActiveStack, -1)!;
            LuaApi.SetTop(ActiveStack, -2);
            if (!place.StartsWith("boot:")) return place;
        }

        return "";
    }

    /// <summary>The mistake of a listener. Calls without end all have to end.</summary>
    internal static void Report(Exception error)
    {
        if (IsTooDeep(error.Message)) ExceptionDispatchInfo.Throw(error);
        Log.Exception(error);
    }

    private LuaException TakeError(nint stack)
    {
        LuaPatience.Forgive();
        var problem = Values.ReadAny(this, stack, -1);
        var trace = "";
        if (problem is LuaTable && LuaApi.RawGet(stack, -1, 2) == LuaType.String)
        {
            trace = Values.ReadString(this, stack, -1)!;
            LuaApi.RawGet(stack, -2, 1);
            problem = Values.ReadAny(this, stack, -1);
        }

        var place = Place().Match(trace).Value;
        return problem switch
        {
            LuaException { ScriptTrace: "" } inner => new(inner.Message, trace, null, inner.InnerException),
            // Each of the many calls on the way out would only tell the same again.
            LuaException inner when IsTooDeep(inner.Message) => inner,
            LuaException inner => new(inner.Message, trace, null, inner),
            Exception inner => new(place + inner.Message, trace, null, inner),
            LuaTable table => new(place + "A script raised a table.", trace, table),
            null => new(place + "nil", trace),
            _ => new(Explain(stack, problem.ToString()!, place), trace),
        };
    }

    private static string Explain(nint stack, string problem, string place)
    {
        // What stands between scripts and Lua's own functions is not to blame.
        if (problem.StartsWith("boot:")) problem = place + problem[(problem.IndexOf(' ') + 1)..];
        // Without room for one more call, nobody says where that was; nor when it was in one of Lua's own functions.
        if (problem is LuaLock.TooDeep or "C stack overflow" || problem.StartsWith("attempt to ")) problem = place + problem;
        if (!problem.EndsWith("not enough memory")) return LuaPatience.Explain(problem, place);
        LuaMemory.Relieve(stack);
        return $"{problem}: scripts may hold {MostMemory >> 20} MB.";
    }

    private static bool IsTooDeep(string problem) => problem.EndsWith(LuaLock.TooDeep) || problem.EndsWith("C stack overflow");

    /// <summary>The script and line at work, as Lua puts them before its own messages.</summary>
    [GeneratedRegex(@"(?<=\n\s*)(?!boot:)[^\s\[:][^:\n]*:\d+: ")]
    private static partial Regex Place();

    private void TakeStack()
    {
        if (isClosed)
        {
            LuaLock.Exit();
            throw new ObjectDisposedException(nameof(LuaRuntime));
        }

        LuaPatience.Forgive();

        // Whatever allocates may run finalizers, which must find their environment.
        Active = this;
        if (spares.TryPop(out ActiveStack)) return;
        ActiveStack = LuaApi.NewThread(main);
        _ = LuaApi.Reference(main, LuaApi.Registry);
        Prepare(ActiveStack);
        stackCount++;
    }

    /// <summary>Makes a new stack ready for calls.</summary>
    private void Prepare(nint stack)
    {
        LuaApi.SetTop(stack, 0);
        _ = LuaApi.CheckStack(stack, RoomForCall);
        LuaApi.RawGet(stack, LuaApi.Registry, handler);
    }

    private void Leave(in CallFrame frame)
    {
        Active = frame.Before;
        ActiveStack = frame.StackBefore;
        LuaLock.Exit();
    }
}
