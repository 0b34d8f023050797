using System.Runtime.InteropServices;

namespace Engine.Lua.Binding;

/// <summary>
/// The head of every value of the program that a script holds. Number is that of its class: positive for a struct, whose bytes follow,
/// negative for an object, which lies in a slot.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Handle
{
    public int Number;
    public int Slot;
}

/// <summary>The objects that scripts hold. A script gets the same handle for the same object as long as it keeps it.</summary>
internal sealed unsafe class ObjectTable(LuaRuntime lua)
{
    private const int ChecksPerFrame = 64, AddedPerLook = 8;

    private struct Slot
    {
        public object? Target;

        /// <summary>Handles in Lua's memory: a new one can be made before the old one is finalized.</summary>
        public int Handles;
    }

    private readonly Dictionary<object, int> slotOf = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<int> free = new();
    private readonly Dictionary<(int Class, bool IsStatic), LuaTable> made = [];
    /// <summary>The first one stays empty: it is that of handles whose time is over.</summary>
    private Slot[] slots = new Slot[256];
    private int[] metatables = new int[64];
    private int count = 1;
    private int checkedSlot;
    private int cache;
    private int added;

    /// <summary>The program's memory when scripts last gave back what they held of it, or the least since then.</summary>
    private long heldBefore = long.MaxValue;

    /// <summary>How many objects scripts hold.</summary>
    public int Count => count - 1 - free.Count;

    /// <summary>Makes the table from slot to handle, which keeps no handle alive.</summary>
    public void Prepare(nint stack)
    {
        LuaApi.NewTable(stack, 0, 0);
        LuaApi.NewTable(stack, 0, 1);
        LuaApi.PushBytes(stack, "__mode"u8);
        LuaApi.PushBytes(stack, "v"u8);
        LuaApi.RawSet(stack, -3);
        _ = LuaApi.SetMetatable(stack, -2);
        cache = LuaApi.Reference(stack, LuaApi.Registry);
    }

    /// <summary>What lies in the slot, which may be a faded object.</summary>
    public object? Raw(int slot) => slots[slot].Target;

    public object? Get(int slot)
    {
        if (slots[slot].Target is not Faded faded) return slots[slot].Target;
        if (faded.Target is { } target) return target;
        if (faded.MakeOther() is not { } other) return null;
        // It fades like the one before.
        slots[slot].Target = other;
        return other;
    }

    public void Push(nint stack, object value)
    {
        if (slotOf.TryGetValue(value, out var slot))
        {
            LuaApi.RawGet(stack, LuaApi.Registry, cache);
            var found = LuaApi.RawGet(stack, -1, slot);
            LuaApi.Rotate(stack, -2, 1);
            LuaApi.SetTop(stack, -2);
            if (found == LuaType.Userdata) return;
            LuaApi.SetTop(stack, -2);
        }
        else
        {
            if (++added % AddedPerLook == 0) ClearUp(stack);
            slot = Add(value);
        }

        slots[slot].Handles++;
        var shape = ClassShape.Of(value.GetType());
        var metatable = value is Type type ? Make(ClassShape.Of(type), true).Number : Metatable(shape.Number);
        var handle = (Handle*)LuaApi.NewUserdata(stack, (nuint)sizeof(Handle), 0);
        *handle = new() { Number = -shape.Number, Slot = slot };
        LuaApi.RawGet(stack, LuaApi.Registry, metatable);
        _ = LuaApi.SetMetatable(stack, -2);
        LuaApi.RawGet(stack, LuaApi.Registry, cache);
        LuaApi.PushCopy(stack, -2);
        LuaApi.RawSet(stack, -2, slot);
        LuaApi.SetTop(stack, -2);
    }

    /// <summary>The registry's number of the metatable for a class.</summary>
    public int Metatable(int number)
    {
        if (number < metatables.Length && metatables[number] != 0) return metatables[number];
        if (number >= metatables.Length) Array.Resize(ref metatables, Math.Max(number + 1, metatables.Length * 2));
        return metatables[number] = Make(ClassShape.Of(number), false).Number;
    }

    /// <summary>Called by Lua when it frees a handle.</summary>
    public int Release(LuaRuntime _, nint stack)
    {
        var handle = (Handle*)LuaApi.ToUserdata(stack, 1);
        if (handle == null || handle->Number >= 0) return 0;
        var number = handle->Slot;
        // As a key of a weak table it can still be met for a while. The slot may be another object's by then.
        handle->Slot = 0;
        ref var slot = ref slots[number];
        if (--slot.Handles > 0) return 0;
        if (slot.Target is { } target) slotOf.Remove(target);
        slot.Target = null;
        free.Push(number);
        return 0;
    }

    /// <summary>Looks at some slots for what is over, and from then on holds those only as long as the program does.</summary>
    public void FadeDestroyed()
    {
        for (var left = Math.Min(count, Math.Max(ChecksPerFrame, count / ChecksPerFrame)); left > 0; left--)
        {
            checkedSlot = (checkedSlot + 1) % count;
            var held = slots[checkedSlot].Target;
            if (held is not (EngineObject { IsDestroyed: true } or World { IsClosed: true })) continue;
            slotOf.Remove(held);
            slots[checkedSlot].Target = new Faded(held);
        }
    }

    /// <summary>
    /// What scripts have held of the program is small to their own collector, be it a picture: gigabytes would wait for it.
    /// </summary>
    private void ClearUp(nint stack)
    {
        var held = GC.GetTotalMemory(false);
        heldBefore = Math.Min(heldBefore, held);
        if (held - heldBefore < LuaRuntime.MostMemory) return;
        _ = LuaApi.Collect(stack, 2);
        GC.Collect();
        heldBefore = GC.GetTotalMemory(false);
    }

    private int Add(object value)
    {
        if (!free.TryPop(out var slot))
        {
            slot = count++;
            if (slot == slots.Length) Array.Resize(ref slots, slot * 2);
        }

        slots[slot] = new() { Target = value };
        slotOf[value] = slot;
        return slot;
    }

    private LuaTable Make(ClassShape shape, bool isStatic)
    {
        if (made.TryGetValue((shape.Number, isStatic), out var table)) return table;
        return made[(shape.Number, isStatic)] = lua.Helpers.MakeClass(shape.Number, shape.Name, isStatic, isStatic || !shape.IsInline);
    }
}
