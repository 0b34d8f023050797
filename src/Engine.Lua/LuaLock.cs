namespace Engine.Lua;

/// <summary>Only one thread at a time works with scripts. Whoever holds the lock may take it again.</summary>
public static class LuaLock
{
    /// <summary>Lua itself gives up at 200 nested calls of C# in one environment; this counts across environments.</summary>
    private const int DeepestCall = 190;

    internal const string TooDeep = "Scripts and C# call each other without end.";

    private static readonly Lock Gate = new();
    private static int owner;
    private static int depth;
    private static long calls, atWork;

    static LuaLock() => Blocking.Wait = Free;

    /// <summary>Whether a script is at work on this thread, itself or by what it has called.</summary>
    public static bool IsHeld => Volatile.Read(ref owner) == Environment.CurrentManagedThreadId;

    /// <summary>The number of the call at work, other for each; 0 when there is none.</summary>
    internal static long AtWork => Volatile.Read(ref atWork);

    /// <summary>Whether the call at work was made by another one, which goes on after it.</summary>
    internal static bool IsNested => depth > 1;

    /// <summary>
    /// Keeps scripts of other threads from work until the result is disposed. Cards, fonts and physics trust what they are given: nobody may
    /// change it meanwhile.
    /// </summary>
    public static Lock.Scope KeepOthersOut() => Gate.EnterScope();

    /// <summary>
    /// Runs something that waits for another thread, and lets that thread use scripts meanwhile. Any wait that a script
    /// can start needs this, or both may wait for each other for ever.
    /// </summary>
    public static void Free(Action wait)
    {
        if (!Gate.IsHeldByCurrentThread)
        {
            wait();
            return;
        }

        var heldOwner = owner;
        var heldDepth = depth;
        var call = atWork;
        var active = LuaRuntime.Active;
        var stack = LuaRuntime.ActiveStack;
        owner = 0;
        depth = 0;
        LuaRuntime.Active = null;
        LuaRuntime.ActiveStack = 0;
        atWork = 0;
        var times = 0;
        for (; Gate.IsHeldByCurrentThread; times++) Gate.Exit();
        try
        {
            wait();
        }
        finally
        {
            for (; times > 0; times--) Gate.Enter();
            owner = heldOwner;
            depth = heldDepth;
            LuaRuntime.Active = active;
            LuaRuntime.ActiveStack = stack;
            atWork = call;
        }
    }

    internal static void Enter()
    {
        var thread = Environment.CurrentManagedThreadId;
        if (owner != thread)
        {
            Gate.Enter();
            owner = thread;
        }

        if (depth == DeepestCall) throw new LuaException(LuaRuntime.Caller() + TooDeep);
        if (depth++ == 0) atWork = ++calls;
    }

    internal static void Exit()
    {
        if (--depth > 0) return;
        owner = 0;
        atWork = 0;
        Gate.Exit();
    }
}
