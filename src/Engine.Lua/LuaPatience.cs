using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Lua;

/// <summary>
/// Ends calls of scripts that would never end by themselves, with an error where they are, in coroutines too.
/// </summary>
internal static unsafe class LuaPatience
{
    private const int EachInstruction = 1 << 3;
    private const int LookPause = 500;

    /// <summary>What Lua makes of being called as a hook by a function that expects a text: a text of one letter, the number of the event.</summary>
    private const char Mark = '\x3';

    /// <summary>Much longer than any frame may take, on any machine.</summary>
    internal static TimeSpan Longest = TimeSpan.FromSeconds(20);

    /// <summary>Raises an error without any managed code: nothing may jump over that.</summary>
    private static readonly nint Raise = NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(LuaPatience).Assembly, null), "luaL_error");

    private static readonly Timer Watch = new(_ => Look(), null, LookPause, LookPause);

    /// <summary>Whether all scripts have been told to stop.</summary>
    private static bool isStopping;

    private static long seen;
    private static int looks;

    public static void Begin() => GC.KeepAlive(Watch);

    /// <summary>The call has ended, and others may follow.</summary>
    public static void Forgive()
    {
        if (isStopping && Interlocked.Exchange(ref isStopping, false)) LuaMemory.Hook(0, 0, 0);
    }

    public static string Explain(string problem, string place) =>
        problem.EndsWith(Mark) ? $"{place}This script has not ended within {Longest.TotalSeconds} seconds." : problem;

    private static void Look()
    {
        // Looks are counted, not time: the machine may have slept in between.
        var call = LuaLock.AtWork;
        looks = call != 0 && call == seen ? looks + 1 : 0;
        seen = call;
        if (looks * LookPause < Longest.TotalMilliseconds || Debugger.IsAttached) return;
        LuaMemory.Hook(Raise, EachInstruction, 1);
        isStopping = true;
        if (LuaLock.AtWork != call) Forgive();
    }
}
