/*
 * Turns types into text names and back, so that stored content can say which type it holds. Of
 * builds a name recursively, and Find reverses it: an alias replaces the whole name first, Resolve
 * takes it apart down to plain types or a search through assemblies, and IsContent judges the
 * outermost result. Answers in both directions are cached for the whole program, refusals
 * included, which is why AddAlias must clear one.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The names under which types are stored, without assembly or version. Reading gives only types that content may hold:
/// components, assets and records, never whatever else a file might ask for.
/// </summary>
internal static class TypeNames
{
    /// <summary>Arrays of arrays without end would end the program.</summary>
    private const int LongestName = 1000;

    private static readonly ConcurrentDictionary<string, Type?> Known = new();
    private static readonly ConcurrentDictionary<Type, string> Names = new();
    private static readonly ConcurrentDictionary<string, string> Aliases = new();

    /// <summary>
    /// Looked up by full name before any assembly is searched. Strings and lists serve only as
    /// parts of other types: asked for alone they fail IsContent.
    /// </summary>
    private static readonly Type[] Plain =
    [
        typeof(bool), typeof(byte), typeof(sbyte), typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long), typeof(ulong),
        typeof(float), typeof(double), typeof(char), typeof(string), typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion),
        typeof(List<>), typeof(Dictionary<,>), typeof(KeyValuePair<,>), typeof(Nullable<>),
    ];

    public static string Of(Type type) => Names.GetOrAdd(type, static type =>
    {
        if (type.IsArray) return Of(type.GetElementType()!) + "[]";
        if (!type.IsGenericType) return type.FullName!;
        // A dictionary from string to int[] becomes
        // "System.Collections.Generic.Dictionary`2<System.String|System.Int32[]>".
        return $"{type.GetGenericTypeDefinition().FullName}<{string.Join('|', type.GetGenericArguments().Select(Of))}>";
    });

    /// <summary>The type that content means by a name, or null.</summary>
    public static Type? Find(string name) => Known.GetOrAdd(name, static name =>
    {
        // An empty name makes Assembly.GetType throw, and arguments that break a constraint, as in
        // a Nullable of string, make MakeGenericType throw; both count as unknown.
        try
        {
            return name.Length <= LongestName && Resolve(Aliases.GetValueOrDefault(name, name)) is { } type && IsContent(type) ? type : null;
        }
        catch (ArgumentException)
        {
            return null;
        }
    });

    /// <summary>Lets content that was saved under an old name find its type.</summary>
    public static void AddAlias(string old, Type type)
    {
        Aliases[old] = Of(type);
        // An earlier Find may have cached null for the old name. The alias is set first, so that a
        // Find after the removal sees it.
        Known.TryRemove(old, out _);
    }

    private static bool IsContent(Type type) =>
        typeof(Component).IsAssignableFrom(type) || typeof(Asset).IsAssignableFrom(type) || type.IsDefined(typeof(StoredAttribute), true)
            || type.IsValueType;

    private static Type? Resolve(string name)
    {
        // The suffix goes first, so "A<B>[]" is an array of A<B>, and the generic branch below can
        // rely on a closing bracket at the end.
        if (name.EndsWith("[]", StringComparison.Ordinal)) return Resolve(name[..^2])?.MakeArrayType();
        var start = name.IndexOf('<');
        if (start < 0) return Array.Find(Plain, type => type.FullName == name) ?? Search(name);
        if (!name.EndsWith('>') || Resolve(name[..start]) is not { IsGenericTypeDefinition: true } definition) return null;
        var arguments = SplitOutside(name[(start + 1)..^1]).Select(Resolve).ToArray();
        return arguments.Contains(null) || arguments.Length != definition.GetGenericArguments().Length ? null
            : definition.MakeGenericType(arguments!);
    }

    private static List<string> SplitOutside(string list)
    {
        var parts = new List<string>();
        var depth = 0;
        var from = 0;
        for (var i = 0; i < list.Length; i++)
        {
            if (list[i] == '<') depth++;
            else if (list[i] == '>') depth--;
            // Only bars outside inner brackets separate: "A|B<C|D>" gives "A" and "B<C|D>".
            if (list[i] != '|' || depth > 0) continue;
            parts.Add(list[from..i]);
            from = i + 1;
        }

        parts.Add(list[from..]);
        return parts;
    }

    private static Type? Search(string name)
    {
        foreach (var assembly in Assemblies())
            if (assembly.GetType(name) is { } found) return found;
        return null;
    }

    /// <summary>The engine and all that is built on it, loaded yet or not.</summary>
    private static IEnumerable<Assembly> Assemblies()
    {
        var engine = typeof(TypeNames).Assembly;
        yield return engine;
        var seen = new HashSet<string> { engine.FullName! };
        var waiting = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies());
        while (waiting.TryDequeue(out var assembly))
        {
            // Marked as seen before the test below, so that an assembly queued by several others
            // is examined once.
            if (assembly.IsDynamic || !seen.Add(assembly.FullName!)) continue;
            var references = assembly.GetReferencedAssemblies();
            if (Array.TrueForAll(references, reference => reference.FullName != engine.FullName)) continue;
            yield return assembly;
            // Loading happens only as the caller goes on, so a search that finds its type early
            // loads nothing further.
            foreach (var reference in references)
                if (!seen.Contains(reference.FullName) && !reference.Name!.StartsWith("System", StringComparison.Ordinal))
                    waiting.Enqueue(Assembly.Load(reference));
        }
    }
}
