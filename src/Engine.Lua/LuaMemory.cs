using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Lua;

/// <summary>Gives scripts their memory, no more than <see cref="LuaRuntime.MostMemory"/>, and thereby knows their coroutines.</summary>
internal static unsafe class LuaMemory
{
    /// <summary>Small blocks come in steps of this many bytes; freed ones are kept for the next who want as many, up to a number.</summary>
    private const int Step = 16, Steps = 17, MostKept = 4096;

    /// <summary>Above this, getting memory may take longer than others should wait for a garbage collection.</summary>
    private const int Quick = 1 << 16;

    /// <summary>A coroutine lies behind a place of this size that Lua leaves to its host.</summary>
    private static readonly int Margin = sizeof(nint);

    /// <summary>
    /// Whether scripts are at work, who get an error where memory is refused. That error would jump over managed code if C# had
    /// asked, so C# always gets what it needs.
    /// </summary>
    internal static bool IsRefusing;

    private static readonly Lock Gate = new();

    /// <summary>The blocks of all stacks of all environments, and their size.</summary>
    private static readonly HashSet<nint> Stacks = [];
    private static nuint stackSize = nuint.MaxValue;

    private static volatile bool isHooking;

    /// <summary>Lua's own allocator, which asks the C library.</summary>
    private static readonly delegate* unmanaged[Cdecl]<void*, void*, nuint, nuint, void*> Give = FindAllocator();

    private static readonly delegate* unmanaged[Cdecl, SuppressGCTransition]<void*, void*, nuint, nuint, void*> GiveQuickly =
        (delegate* unmanaged[Cdecl, SuppressGCTransition]<void*, void*, nuint, nuint, void*>)Give;

    /// <summary>What one environment holds, and the first of its kept blocks of each size, each of which begins with the next.</summary>
    private struct Account
    {
        public long Held;

        /// <summary>Room beyond the budget.</summary>
        public long Extra;

        /// <summary>How much was held when it was last worth a look.</summary>
        public long Seen;

        public fixed long Kept[Steps];
        public fixed int Counts[Steps];
    }

    public static nint NewState()
    {
        var state = LuaApi.NewState(&Allocate, NativeMemory.AllocZeroed((nuint)sizeof(Account)));
        AddStack((void*)(state - Margin));
        return state;
    }

    public static void Close(nint state)
    {
        void* data;
        _ = LuaApi.GetAllocator(state, &data);
        RemoveStack((void*)(state - Margin));
        LuaApi.Close(state);
        var account = (Account*)data;
        for (var i = 0; i < Steps; i++)
        {
            for (var block = (void*)account->Kept[i]; block != null;)
            {
                var next = *(void**)block;
                Give(null, block, 0, 0);
                block = next;
            }
        }

        NativeMemory.Free(account);
    }

    /// <summary>
    /// After a script was refused memory. If it has put all that it got where it stays, other scripts of the environment get some room,
    /// so that they can go on; until twice the budget is full.
    /// </summary>
    public static void Relieve(nint stack)
    {
        const int parts = 8;
        void* data;
        _ = LuaApi.GetAllocator(stack, &data);
        // What Lua does itself when memory is short leaves objects of C# behind.
        _ = LuaApi.Collect(stack, 2);
        var account = (Account*)data;
        var most = LuaRuntime.MostMemory;
        if (account->Held > most + account->Extra - most / parts && account->Extra < most) account->Extra += most / parts;
    }

    /// <summary>Whether scripts hold more than half of what they may, and much more than when this was last true.</summary>
    public static bool IsFilling(nint stack)
    {
        const int parts = 8;
        void* data;
        _ = LuaApi.GetAllocator(stack, &data);
        var account = (Account*)data;
        var much = LuaRuntime.MostMemory / parts;
        account->Seen = Math.Min(account->Seen, account->Held + much);
        if (account->Held < Math.Max(LuaRuntime.MostMemory / 2, account->Seen + much)) return false;
        account->Seen = account->Held;
        return true;
    }

    /// <summary>Sets or takes away the hook of all stacks. Scripts that run meanwhile wait as soon as they need or return memory.</summary>
    public static void Hook(nint function, int mask, int count)
    {
        lock (Gate)
        {
            isHooking = true;
            // Whoever has not seen that yet is done by then.
            Thread.Sleep(1);
            foreach (var stack in Stacks) LuaApi.SetHook(stack + Margin, function, mask, count);
            isHooking = false;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void* Allocate(void* data, void* block, nuint before, nuint after)
    {
        if (isHooking) Wait();
        var account = (Account*)data;
        if (block == null)
        {
            // Instead of a size, Lua tells what it is for.
            if (IsRefusing && account->Held + (long)after > LuaRuntime.MostMemory + account->Extra) return null;
            var step = (after + Step - 1) / Step;
            if (step < Steps && account->Kept[step] != 0)
            {
                block = (void*)account->Kept[step];
                account->Kept[step] = *(long*)block;
                account->Counts[step]--;
            }
            else
            {
                block = Resize(null, after);
                if (block == null) return null;
            }

            account->Held += (long)after;
            if (before != (nuint)LuaType.Thread) return block;
            // The first stack of an environment is larger: all that belongs to all of them lies behind it.
            stackSize = Math.Min(stackSize, after);
            // Others find nothing there until Lua has filled it in.
            new Span<byte>(block, (int)after).Clear();
            AddStack(block);
            return block;
        }

        if (after == 0)
        {
            if (before == stackSize) RemoveStack(block);
            account->Held -= (long)before;
            var step = (before + Step - 1) / Step;
            if (step >= Steps || account->Counts[step] == MostKept) return Resize(block, 0);
            *(long*)block = account->Kept[step];
            account->Kept[step] = (long)block;
            account->Counts[step]++;
            return null;
        }

        if (after > before && IsRefusing && account->Held + (long)(after - before) > LuaRuntime.MostMemory + account->Extra) return null;
        block = Resize(block, after);
        if (block != null) account->Held += (long)after - (long)before;
        return block;
    }

    private static void* Resize(void* block, nuint size)
    {
        size = (size + Step - 1) / Step * Step;
        return size > Quick ? Give(null, block, 0, size) : GiveQuickly(null, block, 0, size);
    }

    private static void Wait()
    {
        lock (Gate) { }
    }

    private static void AddStack(void* block)
    {
        lock (Gate) Stacks.Add((nint)block);
    }

    private static void RemoveStack(void* block)
    {
        lock (Gate) Stacks.Remove((nint)block);
    }

    private static delegate* unmanaged[Cdecl]<void*, void*, nuint, nuint, void*> FindAllocator()
    {
        void* data;
        var state = LuaApi.NewState();
        var found = LuaApi.GetAllocator(state, &data);
        LuaApi.Close(state);
        return (delegate* unmanaged[Cdecl]<void*, void*, nuint, nuint, void*>)found;
    }
}
