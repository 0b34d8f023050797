using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Lua;

/// <summary>
/// Ends calls of scripts that would never end by themselves, with an error where they are, in coroutines too.
/// </summary>
internal static unsafe class LuaPatience
{
    /// <summary>When a function returns, also one of Lua's own, and with each instruction.</summary>
    private const int Often = 1 << 1 | 1 << 3;

    private const int LookPause = 500;

    /// <summary>
    /// What Lua makes of being called as a hook by a function that expects a text: a text of one letter, the number of the event.
    /// </summary>
    private static readonly char[] Marks = ['\x1', '\x3'];

    /// <summary>Much longer than any frame may take, on any machine.</summary>
    internal static TimeSpan Longest = TimeSpan.FromSeconds(20);

    /// <summary>
    /// Scripts also take memory through the program's objects. No single call may make it grow by more than this many bytes.
    /// </summary>
    internal static long MostGrowth = 1L << 30;

    /// <summary>Raises an error without any managed code: nothing may jump over that.</summary>
    private static readonly nint Raise =
        NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(LuaPatience).Assembly, null), "luaL_error");

    private static readonly Timer Watch = new(_ => Look(), null, LookPause, LookPause);

    private static readonly Lock Gate = new();

    /// <summary>Whether all scripts have been told to stop.</summary>
    private static volatile bool isStopping;

    private static long seen, heldBefore;
    private static int looks;
    private static bool isGreedy;

    public static void Begin() => GC.KeepAlive(Watch);

    /// <summary>The call has ended, and others may follow; those that made it end, too.</summary>
    public static void Forgive()
    {
        if (!isStopping || LuaLock.IsNested) return;
        lock (Gate)
        {
            if (!isStopping) return;
            Release();
        }
    }

    public static string Explain(string problem, string place) =>
        problem.Length == 0 || !Marks.Contains(problem[^1]) ? problem
        : isGreedy ? $"{place}This script has taken more than {MostGrowth >> 20} MB at once."
        : $"{place}This script has not ended within {Longest.TotalSeconds} seconds.";

    private static void Look()
    {
        // Looks are counted, not time: the machine may have slept in between.
        var (call, held) = (LuaLock.AtWork, GC.GetTotalMemory(false));
        if (call != 0 && call == seen)
        {
            looks++;
            // What others had left lying about may be cleared away meanwhile.
            heldBefore = Math.Min(heldBefore, held);
        }
        else
        {
            seen = call;
            looks = 0;
            heldBefore = held;
        }

        var hasGrown = held - heldBefore > MostGrowth;
        if (hasGrown)
        {
            // Much of it may be what nobody holds any more.
            GC.Collect();
            var heap = GC.GetGCMemoryInfo(GCKind.FullBlocking);
            hasGrown = heap.HeapSizeBytes - heap.FragmentedBytes - heldBefore > MostGrowth;
        }

        if ((looks * LookPause < Longest.TotalMilliseconds && !hasGrown) || Debugger.IsAttached) return;
        isGreedy = hasGrown;
        lock (Gate)
        {
            // The script may end before this thread goes on, and must find out that the hook is there.
            isStopping = true;
            LuaMemory.Hook(Raise, Often, 1);
            if (LuaLock.AtWork != call) Release();
        }
    }

    private static void Release()
    {
        LuaMemory.Hook(0, 0, 0);
        isStopping = false;
    }
}
