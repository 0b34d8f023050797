using System.Collections.Concurrent;

namespace Engine.Lua;

public sealed partial class LuaRuntime
{
    private readonly Dictionary<nint, WeakReference<LuaReference>> references = [];
    private readonly ConcurrentQueue<(int Number, nint Address)> dropped = new();

    /// <summary>The one object that stands for a function, table or coroutine on the stack.</summary>
    internal LuaReference Refer(nint stack, int index)
    {
        var address = LuaApi.ToPointer(stack, index);
        if (!references.TryGetValue(address, out var known) || !known.TryGetTarget(out var reference))
        {
            if (LuaMemory.IsFilling(stack))
            {
                // A large table that nobody here holds any more is a small object to the collector, which does not hurry for it.
                GC.Collect();
                GC.WaitForPendingFinalizers();
                ReleaseDropped();
            }

            var type = LuaApi.TypeOf(stack, index);
            LuaApi.PushCopy(stack, index);
            var number = LuaApi.Reference(stack, LuaApi.Registry);
            reference = type switch
            {
                LuaType.Table => new LuaTable(this, number, address),
                LuaType.Function => new LuaFunction(this, number, address),
                _ => new LuaCoroutine(this, number, address),
            };
            references[address] = new(reference);
        }

        reference.Holders++;
        return reference;
    }

    internal void ReleaseLater(int number, nint address)
    {
        if (number != 0) dropped.Enqueue((number, address));
    }

    /// <summary>False while others still hold it.</summary>
    internal bool Release(LuaReference reference)
    {
        LuaLock.Enter();
        try
        {
            if (reference.Number == 0) return true;
            if (--reference.Holders > 0) return false;
            Release(reference.Number, reference.Address, reference);
            reference.Number = 0;
            return true;
        }
        finally
        {
            LuaLock.Exit();
        }
    }

    private void ReleaseDropped()
    {
        while (dropped.TryDequeue(out var item)) Release(item.Number, item.Address, null);
    }

    private void Release(int number, nint address, LuaReference? reference)
    {
        if (isClosed) return;
        // A newer object may stand for the same value already.
        if (references.TryGetValue(address, out var known) && (!known.TryGetTarget(out var present) || present == reference))
            references.Remove(address);
        LuaApi.Unreference(main, LuaApi.Registry, number);
    }
}
