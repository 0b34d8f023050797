/*
 * Gives each type that is asked for a number, and finds the shape again by either of the two.
 * Of(Type) makes a shape on first demand, while Of(int) only looks up one already made; both go
 * through the same lock. Structs without references also get delegates by which code that knows
 * the type only at run time can push and read their boxes.
 */
using System.Runtime.CompilerServices;

namespace Engine.Lua.Binding;

/// <summary>A class with its number, by which scripts' handles name it. Shared by all environments.</summary>
internal sealed class ClassShape
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<Type, ClassShape> Known = [];
    /// <summary>
    /// The null at 0 makes the numbers start at 1, so that the sign in a handle can tell a struct
    /// (5) from an object (-5).
    /// </summary>
    private static readonly List<ClassShape> All = [null!];

    private ClassShape(Type type, int number)
    {
        Type = type;
        Number = number;
        // The tests before the last one also keep out what cannot fill a type parameter, such as
        // void or a span: MakeGenericMethod or the call would throw for it.
        IsInline = type.IsValueType && !type.IsPrimitive && !type.IsEnum && !type.ContainsGenericParameters && type != typeof(void)
            && !type.IsByRefLike
            && !(bool)typeof(RuntimeHelpers).GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!.MakeGenericMethod(type)
                .Invoke(null, null)!;
        if (!IsInline) return;
        PushBox = typeof(Values).GetMethod(nameof(Values.PushBox))!.MakeGenericMethod(type)
            .CreateDelegate<Action<LuaRuntime, nint, object>>();
        ReadBox = typeof(Values).GetMethod(nameof(Values.ReadBox))!.MakeGenericMethod(type).CreateDelegate<Func<nint, object>>();
    }

    public Type Type { get; }
    public int Number { get; }

    /// <summary>Its values lie in Lua's own memory: structs that hold no references.</summary>
    public bool IsInline { get; }

    public Action<LuaRuntime, nint, object>? PushBox { get; }

    public Func<nint, object>? ReadBox { get; }

    public string Name => Type.ToString();

    public static ClassShape Of(int number)
    {
        lock (Gate) return All[number];
    }

    public static ClassShape Of(Type type)
    {
        lock (Gate)
        {
            if (Known.TryGetValue(type, out var shape)) return shape;
            // The constructor ends before either collection changes. If it throws, nothing is
            // registered, and Number stays the index in All.
            shape = Known[type] = new(type, All.Count);
            All.Add(shape);
            return shape;
        }
    }
}

internal static class StructNumber<T> where T : struct
{
    /// <summary>
    /// Worked out once for each T, so later reads need neither the lock nor the dictionary.
    /// </summary>
    public static readonly int Value = ClassShape.Of(typeof(T)).Number;
}
