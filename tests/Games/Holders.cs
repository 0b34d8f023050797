/*
 * Searches the object graph breadth first, from static fields down through instance fields and
 * array elements. WayTo fills its queue from Statics and then widens each object by Parts; since
 * nearer objects leave the queue first, the first hit has the shortest way. Looking at static
 * fields runs the static constructors of their types, so a search can itself create objects.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tests.Games;

/// <summary>Finds out why something is still in memory.</summary>
internal static class Holders
{
    /// <summary>
    /// DeclaredOnly gives each type just its own fields. The loops therefore climb through
    /// BaseType, which also reaches the private fields of base classes, and meet no field twice.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The shortest way from a static field of ours to the object, such as "PopItEnter.instance > balloon > World"; null when there is
    /// none.
    /// </summary>
    public static string? WayTo(object wanted)
    {
        // Compares by identity: two equal objects are still two places to search, and cycles come
        // to an end because an object enters the queue once.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var waiting = new Queue<(object Item, string Way)>();
        foreach (var field in Statics())
            if (field.GetValue(null) is { } value && seen.Add(value)) waiting.Enqueue((value, $"{field.DeclaringType!.Name}.{field.Name}"));
        while (waiting.TryDequeue(out var next))
        {
            if (ReferenceEquals(next.Item, wanted)) return next.Way;
            foreach (var (name, value) in Parts(next.Item))
                if (seen.Add(value)) waiting.Enqueue((value, $"{next.Way} > {name}"));
        }

        return null;
    }

    private static IEnumerable<FieldInfo> Statics()
    {
        // Shared base types are met from many classes but looked at once.
        var seen = new HashSet<Type>();
        // Keeps to the assemblies that lie beside the test program. Open generic types are
        // skipped, as their fields have no value to read, but a closed generic base is still
        // reached through BaseType. IsReady comes last in the conditions, so constructors run only
        // for types with a field worth reading.
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => !assembly.IsDynamic && assembly.Location.StartsWith(AppContext.BaseDirectory)))
            foreach (var type in Types(assembly).Where(type => !type.ContainsGenericParameters))
                for (var one = type; one is not null && seen.Add(one); one = one.BaseType)
                    foreach (var field in one.GetFields(Own | BindingFlags.Static))
                        if (!field.IsLiteral && !field.FieldType.IsPointer && !field.IsDefined(typeof(ThreadStaticAttribute))
                            && IsReady(one)) yield return field;
    }

    private static Type[] Types(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException some)
        {
            // Some types could not be loaded and stand as null in the list; OfType drops those and
            // keeps the rest.
            return [.. some.Types.OfType<Type>()];
        }
    }

    /// <summary>A type that cannot begin has no fields to look at.</summary>
    private static bool IsReady(Type type)
    {
        try
        {
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
            return true;
        }
        catch (TypeInitializationException)
        {
            return false;
        }
    }

    private static IEnumerable<(string Name, object Value)> Parts(object item)
    {
        if (item is Array all)
        {
            // Arrays of primitives hold no references and are passed over, as are arrays of more
            // than one dimension.
            if (all.GetType().GetElementType() is { IsPrimitive: false, IsPointer: false } && all.Rank == 1)
                for (var i = 0; i < all.Length; i++)
                    if (all.GetValue(i) is { } value) yield return ($"[{i}]", value);
            yield break;
        }

        // The search ends at these: strings and reflection objects lead nowhere useful, and a
        // WeakReference does not keep its target in memory.
        if (item is string or Pointer or Type or Assembly or MemberInfo or WeakReference) yield break;
        for (var type = item.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Own | BindingFlags.Instance))
                if (field.FieldType is { IsPrimitive: false, IsPointer: false, IsByRefLike: false } && field.GetValue(item) is { } value)
                    yield return (field.Name, value);
    }
}
