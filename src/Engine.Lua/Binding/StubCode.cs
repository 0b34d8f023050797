/*
 * Writes a small dynamic method for a member, which reads its arguments from the Lua stack, calls
 * or accesses the member, pushes the results and returns how many there are. Call, Get and Set are
 * the ways in; Compile does the work for methods and constructors, and the field versions emit
 * theirs directly. The instructions are emitted in the order in which the values must lie on the
 * evaluation stack: self, arguments, call, results. Finish has to come before ToNative, as it ends
 * the method and hands the collected default values to the StubTarget that the delegate is bound
 * to.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Engine.Lua.Binding;

/// <summary>Compiles functions that Lua can call, one for each member of the program that a script names.</summary>
internal sealed class StubCode
{
    /// <summary>What many classes inherit or override, each would compile anew: the home screen asks a hundred pages for their names.</summary>
    private static readonly ConcurrentDictionary<MethodInfo, DynamicMethod> Getters = new();

    private readonly DynamicMethod method;
    private readonly ILGenerator il;
    private readonly StubTarget target;
    /// <summary>
    /// Values that cannot be written into the instructions; the stub loads them by position from
    /// StubTarget.Defaults.
    /// </summary>
    private readonly List<object?> defaults = [];

    private StubCode(MemberInfo member, Type owner, int first)
    {
        // The first parameter is the StubTarget that CreateDelegate binds, so the rest matches
        // LuaNative. The last argument switches visibility checks off, which lets stubs reach
        // members that are not public.
        method = new(member.Name, typeof(int), [typeof(StubTarget), typeof(LuaRuntime), typeof(nint)], typeof(StubCode).Module, true);
        il = method.GetILGenerator();
        target = new(member, owner, first);
    }

    /// <param name="owner">The class of the object; the member may come from a base class or an interface.</param>
    /// <param name="first">Where the arguments begin.</param>
    public static LuaNative Call(MethodBase target, Type owner, int first) => Compile(target, owner, first).ToNative();

    /// <summary>
    /// A struct getter is compiled for its owner, because StructAt needs the exact type. Getters of
    /// classes share one method, compiled for the base definition: the virtual call finds the
    /// override, and each delegate gets a StubTarget of its own, so messages still name the real
    /// class.
    /// </summary>
    public static LuaNative Get(MethodInfo getter, Type owner) => owner.IsValueType
        ? Call(getter, owner, 2)
        : Getters.GetOrAdd(getter.GetBaseDefinition(), original => Compile(original, original.DeclaringType!, 2).method)
            .CreateDelegate<LuaNative>(new StubTarget(getter, owner, 2));

    public static LuaNative Get(FieldInfo field, Type owner)
    {
        var code = new StubCode(field, owner, 2);
        // Self is an object or, for a struct, a reference to it; ldfld takes either. A static
        // field needs none.
        if (!field.IsStatic) code.PushSelf(field.DeclaringType!, owner);
        code.il.Emit(field.IsStatic ? OpCodes.Ldsfld : OpCodes.Ldfld, field);
        var results = 0;
        code.Return(field.FieldType, ref results);
        return code.Finish(results).ToNative();
    }

    public static LuaNative Set(FieldInfo field, Type owner)
    {
        var code = new StubCode(field, owner, 2);
        // Self must lie below the value for stfld. For a struct it is a reference into the stored
        // value, so the script's own copy changes.
        if (!field.IsStatic) code.PushSelf(field.DeclaringType!, owner);
        code.Read(field.FieldType, 2);
        code.il.Emit(field.IsStatic ? OpCodes.Stsfld : OpCodes.Stfld, field);
        return code.Finish(0).ToNative();
    }

    private static StubCode Compile(MethodBase target, Type owner, int first)
    {
        var code = new StubCode(target, owner, first);
        if (!target.IsStatic && !target.IsConstructor) code.PushSelf(target.DeclaringType!, owner);

        var changed = new List<LocalBuilder>();
        var filled = new List<(LocalBuilder Items, LocalBuilder Before, int Index)>();
        foreach (var parameter in target.GetParameters())
        {
            // The index moves on with each parameter that a script gives. Out parameters are
            // skipped, so positions on the Lua stack may lag behind those in C#.
            if (!parameter.ParameterType.IsByRef)
            {
                // Accessors are left out of the copying back: what is assigned to a property is
                // kept, not filled.
                if (target.IsSpecialName || !Marshalling.IsFilled(parameter.ParameterType)) code.PushArgument(parameter, first++);
                else filled.Add(code.PushOpenItems(parameter.ParameterType, first++));
                continue;
            }

            var local = code.il.DeclareLocal(parameter.ParameterType.GetElementType()!);
            if (!parameter.IsOut)
            {
                code.Read(local.LocalType, first++);
                code.il.Emit(OpCodes.Stloc, local);
            }

            code.il.Emit(OpCodes.Ldloca, local);
            // Both ref and out values go back as further results; an 'in' value cannot have
            // changed.
            if (!parameter.IsIn) changed.Add(local);
        }

        // The return value comes first, then the changed parameters in their order: bool
        // TryGet(string key, out int value) takes one argument and gives two results.
        var results = 0;
        if (target is ConstructorInfo constructor)
        {
            code.il.Emit(OpCodes.Newobj, constructor);
            code.Return(owner, ref results);
        }
        else
        {
            var called = (MethodInfo)target;
            // Self is a reference to a struct here, while the method belongs to object or an
            // interface. The prefix makes the virtual call work on such a reference and must stand
            // directly before it.
            if (owner.IsValueType && !called.IsStatic && called.DeclaringType != owner) code.il.Emit(OpCodes.Constrained, owner);
            code.il.Emit(called.IsStatic || called.DeclaringType!.IsValueType ? OpCodes.Call : OpCodes.Callvirt, called);
            if (called.ReturnType != typeof(void)) code.Return(called.ReturnType, ref results);
        }

        foreach (var local in changed) code.Push(local, ref results);
        // Changes to lists go into the script's own tables and are not counted as results. The
        // indices count from the bottom, so the results already pushed do not shift them.
        foreach (var (items, before, index) in filled)
        {
            code.il.Emit(OpCodes.Ldarg_1);
            code.il.Emit(OpCodes.Ldarg_2);
            code.il.Emit(OpCodes.Ldc_I4, index);
            code.il.Emit(OpCodes.Ldloc, items);
            code.il.Emit(OpCodes.Ldloc, before);
            code.il.Emit(OpCodes.Call, Marshalling.Helper(nameof(Values.ReturnItems), items.LocalType.GetGenericArguments()));
        }

        return code.Finish(results);
    }

    private void PushSelf(Type declaring, Type owner)
    {
        // Self lies at index 1. ReadSelf refuses nil, so the call is not reached without an
        // object.
        if (!owner.IsValueType) ReadFast(declaring, 1, nameof(Values.ReadSelf));
        else Call(Marshalling.Helper(nameof(Values.StructAt), owner), 1);
    }

    private void PushArgument(ParameterInfo parameter, int index)
    {
        var type = parameter.ParameterType;
        // Spans come first, since a params span would not be caught by the ParamArray test below.
        // A nil gives a null array, from which the constructor makes an empty span.
        if (Marshalling.IsSpan(type))
        {
            var isRest = parameter.IsDefined(typeof(ParamCollectionAttribute));
            Call(Marshalling.Helper(isRest ? nameof(Values.ReadRest) : nameof(Values.ReadArray), type.GetGenericArguments()), index);
            il.Emit(OpCodes.Newobj, type.GetConstructor([type.GetGenericArguments()[0].MakeArrayType()])!);
        }
        else if (parameter.IsDefined(typeof(ParamArrayAttribute)))
        {
            Call(Marshalling.Helper(nameof(Values.ReadRest), type.GetElementType()!), index);
        }
        else if (parameter.HasDefaultValue)
        {
            var given = il.DefineLabel();
            var end = il.DefineLabel();
            il.Emit(OpCodes.Ldarg_2);
            il.Emit(OpCodes.Ldc_I4, index);
            il.Emit(OpCodes.Call, typeof(LuaApi).GetMethod(nameof(LuaApi.TypeOf))!);
            il.Emit(OpCodes.Ldc_I4_0);
            // Lua numbers a missing argument -1 and nil 0, so both take the default. Either branch
            // must leave exactly one value of the parameter's type behind.
            il.Emit(OpCodes.Bgt, given);
            PushDefault(parameter);
            il.Emit(OpCodes.Br, end);
            il.MarkLabel(given);
            Read(type, index);
            il.MarkLabel(end);
        }
        else
        {
            Read(type, index);
        }
    }

    private (LocalBuilder, LocalBuilder, int) PushOpenItems(Type type, int index)
    {
        var item = type.GetGenericArguments()[0];
        var items = il.DeclareLocal(type);
        var before = il.DeclareLocal(item.MakeArrayType());
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Ldloca, before);
        il.Emit(OpCodes.Call, Marshalling.Helper(nameof(Values.ReadOpenItems), type, item));
        // One copy goes to the call, the other stays in the local, where ReturnItems finds it
        // afterwards.
        il.Emit(OpCodes.Dup);
        il.Emit(OpCodes.Stloc, items);
        return (items, before, index);
    }

    private void PushDefault(ParameterInfo parameter)
    {
        // A null default also stands for 'default' of a struct, so the typed Nothing supplies it
        // rather than a plain null.
        if (parameter.DefaultValue is not { } value)
        {
            il.Emit(OpCodes.Call, Marshalling.Helper(nameof(Values.Nothing), parameter.ParameterType));
            return;
        }

        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldfld, typeof(StubTarget).GetField(nameof(StubTarget.Defaults))!);
        // The count before adding is the position that the value gets below, so both must stay
        // together.
        il.Emit(OpCodes.Ldc_I4, defaults.Count);
        il.Emit(OpCodes.Ldelem_Ref);
        il.Emit(OpCodes.Unbox_Any, parameter.ParameterType);
        defaults.Add(value);
    }

    private void Read(Type type, int index)
    {
        // Adding to an event refuses nil, and a list of listeners set to nil becomes a new empty
        // one. What remains is read by type alone.
        var reader = target.IsNewListener ? Marshalling.Helper(nameof(Values.ReadHandler), type)
            : target.IsProperty && type.IsAssignableTo(typeof(IListeners)) && type.GetConstructor([]) is not null
            ? Marshalling.Helper(nameof(Values.ReadListeners), type)
            : Marshalling.ReaderOf(type);
        if (reader.Name == nameof(Values.ReadObject)) ReadFast(type, index, reader.Name);
        else Call(reader, index);
    }

    /// <summary>Most arguments are what they should be: a look at the object's class is enough.</summary>
    private void ReadFast(Type type, int index, string otherwise)
    {
        var end = il.DefineLabel();
        Call(Marshalling.Helper(nameof(Values.ReadHandle)), index);
        // Isinst leaves the object or null. On null the copy is popped and the slower reader
        // decides, so one value remains at the end either way.
        il.Emit(OpCodes.Isinst, type);
        il.Emit(OpCodes.Dup);
        il.Emit(OpCodes.Brtrue, end);
        il.Emit(OpCodes.Pop);
        Call(Marshalling.Helper(otherwise, type), index);
        il.MarkLabel(end);
    }

    private void Call(MethodInfo reader, int index)
    {
        // Works for helpers that take the runtime, the stack and an index, in this order.
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Call, reader);
    }

    private void Return(Type type, ref int results)
    {
        // The value already lies on the evaluation stack, but the pusher wants runtime and stack
        // below it; going through a local puts them in order.
        var local = il.DeclareLocal(type);
        il.Emit(OpCodes.Stloc, local);
        Push(local, ref results);
    }

    private void Push(LocalBuilder local, ref int results)
    {
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldloc, local);
        il.Emit(OpCodes.Call, Marshalling.PusherOf(local.LocalType));
        results++;
    }

    private StubCode Finish(int results)
    {
        // Lua takes this many values from the top of its stack as results.
        il.Emit(OpCodes.Ldc_I4, results);
        il.Emit(OpCodes.Ret);
        // Set only now, when all parameters have added their defaults.
        target.Defaults = [.. defaults];
        return this;
    }

    /// <summary>
    /// The bound target is also what Overloads.Target reads to find out which member was called.
    /// </summary>
    private LuaNative ToNative() => method.CreateDelegate<LuaNative>(target);
}
