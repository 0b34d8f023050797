/*
 * Builds at run time, for an interface, a sealed class whose methods call the functions of the
 * same name in a Lua table. For hands out one class per interface and has Make build it on first
 * demand. Each method body comes from FunctionCode, which is given the instructions for its start:
 * a call of TableObject.Begin, which looks up the function and prepares the Lua stack.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Engine.Lua.Binding;

/// <summary>Makes a class for each interface that a script's table stands for.</summary>
internal static class TableClasses
{
    private static readonly ModuleBuilder Module = AssemblyBuilder
        .DefineDynamicAssembly(new("Engine.Lua.Tables"), AssemblyBuilderAccess.Run).DefineDynamicModule("Tables");
    private static readonly Dictionary<Type, Type> Made = [];

    public static Type For(Type contract)
    {
        // Held while building too, so that an interface gets a single class and the count used in
        // its name does not change midway.
        lock (Made)
        {
            if (!Made.TryGetValue(contract, out var made)) Made[contract] = made = Make(contract);
            return made;
        }
    }

    private static Type Make(Type contract)
    {
        // The count grows with each class stored, which keeps names apart.
        var type = Module.DefineType($"{contract.FullName}Of{Made.Count}", TypeAttributes.Public | TypeAttributes.Sealed,
            typeof(TableObject), [contract]);
        // The constructor of an abstract class with primary parameters is protected, hence
        // NonPublic.
        var parent = typeof(TableObject).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, [typeof(LuaTable)])!;
        var constructor = type.DefineConstructor(MethodAttributes.Public, CallingConventions.Standard, [typeof(LuaTable)]).GetILGenerator();
        constructor.Emit(OpCodes.Ldarg_0);
        constructor.Emit(OpCodes.Ldarg_1);
        constructor.Emit(OpCodes.Call, parent);
        constructor.Emit(OpCodes.Ret);

        // GetMethods on an interface leaves out what it inherits, so the base interfaces are
        // added. Accessors of properties are included; methods with a body of their own keep it.
        foreach (var method in contract.GetInterfaces().Append(contract).SelectMany(level => level.GetMethods())
            .Where(method => method.IsAbstract && !method.IsStatic))
        {
            var parameters = method.GetParameters();
            // Private and tied to its interface method below, like an explicit implementation, so
            // equal names from two interfaces do not clash.
            var body = type.DefineMethod(
                method.Name,
                MethodAttributes.Private | MethodAttributes.Virtual | MethodAttributes.Final | MethodAttributes.NewSlot
                    | MethodAttributes.HideBySig,
                method.ReturnType, [.. parameters.Select(parameter => parameter.ParameterType)]);
            var il = body.GetILGenerator();
            var isListener = method.ReturnType == typeof(void) && !method.IsDefined(typeof(TellsFailureAttribute));
            FunctionCode.Emit(il, parameters, method.ReturnType, true, isListener, stack =>
            {
                il.Emit(OpCodes.Ldarg_0);
                il.Emit(OpCodes.Ldstr, method.Name);
                il.Emit(OpCodes.Ldloca, stack);
                il.Emit(OpCodes.Call, typeof(TableObject).GetMethod(nameof(TableObject.Begin))!);
            });
            type.DefineMethodOverride(body, method);
        }

        // Completes the class; no instance can be made before this.
        return type.CreateType();
    }
}

/// <summary>The base of those classes.</summary>
internal abstract class TableObject(LuaTable table)
{
    public LuaTable Table { get; } = table;

    /// <summary>Puts the function of that name and the table on the stack, which is 0 when there is none, or its scripts have ended.</summary>
    public CallFrame Begin(string name, out nint stack)
    {
        stack = 0;
        // A function in the table itself comes first; only without one is Helpers.Property asked.
        if ((Table.Get<LuaFunction>(name) ?? Table.Lua.Helpers.Property(Table, name)) is not { } function) return default;
        var call = function.BeginHeard(out stack);
        // The table follows the function as its first argument, as in table:name(...), and the
        // remaining arguments come after it.
        if (stack != 0) Values.PushAny(Table.Lua, stack, Table);
        return call;
    }
}
