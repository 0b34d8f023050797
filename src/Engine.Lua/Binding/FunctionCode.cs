/*
 * Writes IL through which C# calls a script function like any other method. Compile keeps one
 * DynamicMethod for each kind of delegate and binds it to a LuaFunction as argument 0; Emit writes
 * the body into whatever generator it is given. That body opens the call, pushes the arguments,
 * invokes the function, reads the result and the ref and out parameters back from the Lua stack,
 * and disposes the frame in a finally. The steps share three locals, which must be filled before
 * Invoke and TakeResults use them.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine.Lua.Binding;

/// <summary>Compiles the other direction: C# delegates and interface methods whose body is a call of a script function.</summary>
internal sealed class FunctionCode
{
    /// <summary>
    /// Two caches, because a listener's body catches and reports while the other lets errors
    /// through. A type once compiled as a listener counts as one for IsListener from then on, even
    /// if it returns a value.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, DynamicMethod> Compiled = new(), Listeners = new();

    private readonly ILGenerator il;
    private readonly LocalBuilder frame, stack, lua;

    private FunctionCode(ILGenerator il)
    {
        this.il = il;
        frame = il.DeclareLocal(typeof(CallFrame));
        stack = il.DeclareLocal(typeof(nint));
        lua = il.DeclareLocal(typeof(LuaRuntime));
    }

    /// <summary>Whether nobody waits for a result.</summary>
    public static bool IsListener(Type type) => Listeners.ContainsKey(type) || type.GetMethod("Invoke")?.ReturnType == typeof(void);

    /// <summary>The code is the same for all functions that become the same kind of delegate.</summary>
    public static Delegate Compile(Type type, LuaFunction function, bool isListener) =>
        (isListener ? Listeners : Compiled).GetOrAdd(type, Compile, isListener).CreateDelegate(type, function);

    private static DynamicMethod Compile(Type type, bool isListener)
    {
        var invoke = type.GetMethod("Invoke") ?? throw new ArgumentException($"{type.Name} cannot be called.");
        var parameters = invoke.GetParameters();
        // The LuaFunction comes first, so a parameter of the delegate is argument Position + 1.
        // The final true skips visibility checks: the body calls non-public methods such as
        // BeginHeard.
        var method = new DynamicMethod(
            type.Name, invoke.ReturnType, [typeof(LuaFunction), .. parameters.Select(parameter => parameter.ParameterType)],
                typeof(FunctionCode).Module, true);
        var il = method.GetILGenerator();
        Emit(il, parameters, invoke.ReturnType, false, isListener, stack =>
        {
            // Leaves the CallFrame on the evaluation stack, where Emit stores it next, and passes
            // the address of the stack local to be filled.
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldloca, stack);
            il.Emit(OpCodes.Call,
                typeof(LuaFunction).GetMethod(nameof(LuaFunction.BeginHeard), BindingFlags.Instance | BindingFlags.NonPublic)!);
        });
        return method;
    }

    /// <summary>Nobody could find the function by the trace: it has ended.</summary>
    public static LuaException Blame(Exception error, object source) =>
        new(source is LuaFunction function ? function.Lua.Helpers.Origin(function) + error.Message : error.Message, inner: error);

    /// <param name="isListener">Its mistakes are logged.</param>
    /// <param name="begin">Opens the call, and fills in the stack on which the function lies; 0 when there is none to be called.</param>
    /// <param name="hasSelf">A first argument lies there too.</param>
    public static void Emit(ILGenerator il, ParameterInfo[] parameters, Type returns, bool hasSelf, bool isListener, Action<LocalBuilder> begin)
    {
        var code = new FunctionCode(il);
        var result = returns == typeof(void) ? null : il.DeclareLocal(returns);
        // Parameters passed by in are left out, as they cannot change. For bool F(int a, ref int
        // b, out int c) these are b and c: a and b are pushed, and three results are asked for.
        var changed = parameters.Where(parameter => parameter.ParameterType.IsByRef && !parameter.IsIn).ToArray();
        var end = il.DefineLabel();
        // Opened before begin runs, so that an error while opening the call is reported as well.
        if (isListener) il.BeginExceptionBlock();
        begin(code.stack);
        il.Emit(OpCodes.Stloc, code.frame);
        il.Emit(OpCodes.Ldloc, code.stack);
        // Skips both the call and Dispose. The result keeps its default value, since a
        // DynamicMethod starts with zeroed locals.
        il.Emit(OpCodes.Brfalse, end);

        il.Emit(OpCodes.Ldsfld, typeof(LuaRuntime).GetField(nameof(LuaRuntime.Active), BindingFlags.Static | BindingFlags.NonPublic)!);
        il.Emit(OpCodes.Stloc, code.lua);
        il.BeginExceptionBlock();
        code.Invoke(parameters, hasSelf, changed.Length + (result is null ? 0 : 1));
        if (result is not null || changed.Length > 0) code.TakeResults(result, changed);
        il.BeginFinallyBlock();
        il.Emit(OpCodes.Ldloca, code.frame);
        il.Emit(OpCodes.Call, typeof(CallFrame).GetMethod(nameof(CallFrame.Dispose))!);
        il.EndExceptionBlock();
        // For a listener this label must lie inside the outer try, as an ordinary branch may not
        // leave one.
        il.MarkLabel(end);
        if (isListener)
        {
            il.BeginCatchBlock(typeof(Exception));
            il.Emit(OpCodes.Call, typeof(LuaRuntime).GetMethod(nameof(LuaRuntime.Report), BindingFlags.Static | BindingFlags.NonPublic)!);
            il.EndExceptionBlock();
        }

        // IL forbids returning from within a try, so the result travels in a local. When a
        // listener's call has failed before setting it, the default is returned.
        if (result is not null) il.Emit(OpCodes.Ldloc, result);
        il.Emit(OpCodes.Ret);
    }

    private void Invoke(ParameterInfo[] parameters, bool hasSelf, int results)
    {
        var arguments = hasSelf ? 1 : 0;
        foreach (var parameter in parameters)
        {
            // An out parameter has no value yet; it only counts among the results.
            if (parameter.IsOut) continue;
            var type = Plain(parameter);
            il.Emit(OpCodes.Ldloc, lua);
            il.Emit(OpCodes.Ldloc, stack);
            il.Emit(OpCodes.Ldarg, parameter.Position + 1);
            // The argument is an address here, and the pusher wants the value behind it.
            if (parameter.ParameterType.IsByRef) il.Emit(OpCodes.Ldobj, type);
            il.Emit(OpCodes.Call, Marshalling.PusherOf(type));
            arguments++;
        }

        il.Emit(OpCodes.Ldloc, lua);
        il.Emit(OpCodes.Ldloc, stack);
        il.Emit(OpCodes.Ldloca, frame);
        il.Emit(OpCodes.Ldc_I4, arguments);
        il.Emit(OpCodes.Ldc_I4, results);
        il.Emit(OpCodes.Call, typeof(LuaRuntime).GetMethod(nameof(LuaRuntime.Invoke), BindingFlags.Instance | BindingFlags.NonPublic)!);
    }

    /// <param name="changed">What the function may give another value.</param>
    private void TakeResults(LocalBuilder? result, ParameterInfo[] changed)
    {
        // They are counted from the top.
        var place = -changed.Length;
        // An error in converting a result is thrown again with the function's origin in its
        // message, which Blame adds when argument 0 is a LuaFunction.
        il.BeginExceptionBlock();
        if (result is not null)
        {
            // The result lies below the changed parameters: with two of those it is at -3, and
            // they are at -2 and -1.
            Read(result.LocalType, place - 1);
            il.Emit(OpCodes.Stloc, result);
        }

        foreach (var parameter in changed)
        {
            // What the function says nothing of stays as it is.
            var unchanged = il.DefineLabel();
            // Only a ref parameter can keep its old value. Nil has type number 0 in Lua, so
            // Brfalse jumps past the store. An out parameter is read even from nil, because C#
            // counts on its being set.
            if (!parameter.IsOut)
            {
                il.Emit(OpCodes.Ldloc, stack);
                il.Emit(OpCodes.Ldc_I4, place);
                il.Emit(OpCodes.Call, typeof(LuaApi).GetMethod(nameof(LuaApi.TypeOf))!);
                il.Emit(OpCodes.Brfalse, unchanged);
            }

            // Stobj needs the address beneath the value, so it is loaded before the read.
            il.Emit(OpCodes.Ldarg, parameter.Position + 1);
            // The place advances while the code is written, not when it runs: a parameter skipped
            // for nil does not shift those after it.
            Read(Plain(parameter), place++);
            il.Emit(OpCodes.Stobj, Plain(parameter));
            il.MarkLabel(unchanged);
        }

        il.BeginCatchBlock(typeof(Exception));
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Call, typeof(FunctionCode).GetMethod(nameof(Blame))!);
        il.Emit(OpCodes.Throw);
        il.EndExceptionBlock();
    }

    /// <summary>
    /// Leaves one value of the type on the evaluation stack, for the caller to store. A negative
    /// index counts from the top of the Lua stack.
    /// </summary>
    private void Read(Type type, int index)
    {
        il.Emit(OpCodes.Ldloc, lua);
        il.Emit(OpCodes.Ldloc, stack);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Call, Marshalling.ReaderOf(type));
    }

    private static Type Plain(ParameterInfo parameter) =>
        parameter.ParameterType.IsByRef ? parameter.ParameterType.GetElementType()! : parameter.ParameterType;
}
