using System.Reflection;
using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>
/// Replaces methods of the program by script functions. Each method of a patchable assembly first looks into its slot, a static field
/// of <see cref="SlotClass"/> named "Namespace.Class::__Makeup0_Method"; the number tells overloads apart.
/// </summary>
public static class Patches
{
    public const string SlotClass = "__MakeupSlots";

    /// <summary>The field that holds a patch, or null.</summary>
    public static FieldInfo? FindSlot(Type type, string member, int overload = 0)
    {
        var slot = member is ".ctor" or "ctor" ? $"_c__Makeup{overload}_ctor" : $"__Makeup{overload}_{member}";
        for (var level = type; level is not null; level = level.BaseType)
        {
            var owner = level.IsGenericType ? level.GetGenericTypeDefinition() : level;
            if (owner.Assembly.GetType(SlotClass)?.GetField($"{owner.FullName}::{slot}",
                BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) is { } found) return found;
            if (member is ".ctor" or "ctor") break;
        }

        return null;
    }

    /// <summary>Puts a function into a slot, or takes it out.</summary>
    public static void Set(Type type, string member, LuaFunction? function, int overload = 0)
    {
        var slot = FindSlot(type, member, overload)
            ?? throw new ArgumentException($"{type.FullName} has no patchable '{member}' number {overload}.");
        var patch = function is null ? null : slot.FieldType == typeof(Func<object?[], object?>) ? CallAny(function) : function.As(slot.FieldType);
        if (patch is not null) function!.Lua.PatchedSlots[slot] = patch;
        slot.SetValue(null, patch);
    }

    /// <summary>Takes out all patches that scripts of an environment made, but not those that others have put in their place.</summary>
    public static void Clear(LuaRuntime lua)
    {
        foreach (var (slot, patch) in lua.PatchedSlots)
            if (patch.Equals(slot.GetValue(null))) slot.SetValue(null, null);
        lua.PatchedSlots.Clear();
    }

    /// <summary>patch(type, member, function or nil, overload or nothing)</summary>
    internal static int Install(LuaRuntime lua, nint stack)
    {
        var type = Values.ReadSelf<Type>(lua, stack, 1);
        var function = Values.ReadObject<LuaFunction>(lua, stack, 3);
        Set(type, Values.ReadString(lua, stack, 2) ?? "", function, Values.ReadNullable<int>(lua, stack, 4) ?? 0);
        return 0;
    }

    /// <summary>Generic members have one slot for all their types, so their arguments come as a list.</summary>
    private static Func<object?[], object?> CallAny(LuaFunction function) => arguments =>
        function.Call(arguments) is [var result, ..] ? result : null;
}
