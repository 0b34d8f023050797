/*
 * Chooses, from a type alone, the method of Values that carries it from the Lua stack to C# or
 * back, and decides which types and calls can cross at all. FunctionCode puts the chosen methods
 * straight into its IL, so there the choice is made when code is compiled and not at each call.
 * ReaderOf and PusherOf test special types before general ones, and the first match wins.
 */
using System.Collections;
using System.Reflection;

namespace Engine.Lua.Binding;

/// <summary>Which helper of <see cref="Values"/> carries which type.</summary>
internal static class Marshalling
{
    /// <summary>
    /// Keyed by the open generic type. The reader is closed with the type's own arguments, so
    /// Dictionary&lt;string, int&gt; is read by ReadMap&lt;string, int&gt;.
    /// </summary>
    private static readonly Dictionary<Type, string> CollectionReaders = new()
    {
        [typeof(List<>)] = nameof(Values.ReadList),
        [typeof(Dictionary<,>)] = nameof(Values.ReadMap),
        [typeof(Nullable<>)] = nameof(Values.ReadNullable),
        [typeof(ValueTuple<,>)] = nameof(Values.ReadPair),
    };

    /// <summary>
    /// Nullable has a reader in the same table but is no collection: int? gives false, while (int,
    /// string), int[] and IList&lt;int&gt; give true.
    /// </summary>
    public static bool IsCollection(Type type) => type.IsArray || ItemOf(type) is not null
        || (type.IsGenericType && type.GetGenericTypeDefinition() is var open && open != typeof(Nullable<>) && CollectionReaders.ContainsKey(open));

    /// <summary>
    /// Any interface passes, not only those that a list could stand for.
    /// </summary>
    public static bool TakesTable(Type type) => type == typeof(LuaTable) || type == typeof(object) || type.IsInterface || IsCollection(type);

    /// <summary>Collections that C# gives to a method so that it puts something into them.</summary>
    public static bool IsFilled(Type type) => type.IsGenericType
        && type.GetGenericTypeDefinition() is var open && (open == typeof(List<>) || open == typeof(IList<>) || open == typeof(ICollection<>));

    /// <summary>
    /// Looks the method up by name alone, so a helper used here must be public and have no
    /// overloads: GetMethod throws when several match. Types, if given, must be as many as its type
    /// parameters.
    /// </summary>
    public static MethodInfo Helper(string name, params Type[] types)
    {
        var method = typeof(Values).GetMethod(name)!;
        return types.Length == 0 ? method : method.MakeGenericMethod(types);
    }

    public static MethodInfo ReaderOf(Type type)
    {
        if (type == typeof(string)) return Helper(nameof(Values.ReadString));
        if (type == typeof(object)) return Helper(nameof(Values.ReadAny));
        if (type == typeof(byte[])) return Helper(nameof(Values.ReadBytes));
        // Must come before the test for value types, since Nullable and ValueTuple are structs
        // themselves.
        if (type.IsGenericType && CollectionReaders.TryGetValue(type.GetGenericTypeDefinition(), out var reader))
            return Helper(reader, type.GetGenericArguments());
        // Interfaces that a List can stand for. IEnumerable<KeyValuePair<string, int>> goes to
        // ReadPairs<string, int>, but IList<int> to ReadItems<IList<int>, int>. IDictionary<,> has
        // two arguments, is not matched, and ends at ReadObject.
        if (ItemOf(type) is { } item)
            return item.Name == typeof(KeyValuePair<,>).Name && type.Name == typeof(IEnumerable<>).Name
                ? Helper(nameof(Values.ReadPairs), item.GetGenericArguments())
                : Helper(nameof(Values.ReadItems), type, item);
        if (type.IsValueType) return Helper(nameof(Values.ReadValue), type);
        if (type.IsSubclassOf(typeof(MulticastDelegate))) return Helper(nameof(Values.ReadDelegate), type);
        // Only arrays with one dimension that start at 0 are read item by item; int[,] is taken as
        // an object.
        return type.IsSZArray ? Helper(nameof(Values.ReadArray), type.GetElementType()!) : Helper(nameof(Values.ReadObject), type);
    }

    public static MethodInfo PusherOf(Type type)
    {
        if (type == typeof(string)) return Helper(nameof(Values.PushString));
        // Nullable and the spans are value types too, so they have to be caught before the last
        // line would send them to PushValue.
        if (Nullable.GetUnderlyingType(type) is { } inner) return Helper(nameof(Values.PushNullable), inner);
        if (IsSpan(type)) return Helper(nameof(Values.PushSpan), type.GetGenericArguments());
        if (IsOpenSpan(type)) return Helper(nameof(Values.PushOpenSpan), type.GetGenericArguments());
        // Every reference type other than string shares PushAny, which is not generic and takes
        // the value as an object.
        return type.IsValueType ? Helper(nameof(Values.PushValue), type) : Helper(nameof(Values.PushAny));
    }

    /// <summary>What is written for any engine object, such as getting an asset, scripts call for all of them at once.</summary>
    public static MethodInfo Widen(MethodInfo method) =>
        method.IsGenericMethodDefinition && method.GetGenericArguments() is [var only] && only.BaseType == typeof(EngineObject)
            ? method.MakeGenericMethod(typeof(EngineObject))
            : method;

    /// <summary>Whether a call can be carried over at all. What is only set while an object is made is not for calls.</summary>
    public static bool IsCallable(MethodBase method) =>
        !method.ContainsGenericParameters
        && (method as MethodInfo)?.ReturnParameter.GetRequiredCustomModifiers() is null or []
        && method.GetParameters()
            .All(parameter =>
            CanCarry(parameter.ParameterType.IsByRef ? parameter.ParameterType.GetElementType()! : parameter.ParameterType))
        && (method is not MethodInfo { ReturnType: var result } || result == typeof(void) || (!result.IsByRef && (CanCarry(result) || IsOpenSpan(result))));

    public static bool IsSpan(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ReadOnlySpan<>);

    /// <summary>
    /// A writable span can only be a result: IsCallable allows it there, while CanCarry turns it
    /// down as a parameter.
    /// </summary>
    private static bool IsOpenSpan(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Span<>);

    /// <summary>What a list must hold to pass for an interface; nothing for all other types.</summary>
    private static Type? ItemOf(Type type) =>
        !type.IsInterface ? null
        : type == typeof(IEnumerable) || type == typeof(ICollection) || type == typeof(IList) ? typeof(object)
        : type.IsGenericType && type.GetGenericArguments() is [var item]
            && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;

    /// <summary>
    /// Of the types that may live only on the stack, just ReadOnlySpan passes, and not that of
    /// char. One parameter that fails here makes IsCallable refuse the whole method.
    /// </summary>
    private static bool CanCarry(Type type) =>
        !type.IsPointer && !type.IsFunctionPointer && (!type.IsByRefLike || (IsSpan(type) && type != typeof(ReadOnlySpan<char>)));
}
