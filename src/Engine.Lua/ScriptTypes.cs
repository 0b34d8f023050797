using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>
/// What scripts see of the program: the public types of the assemblies that were opened to them, and of .NET only values and collections.
/// </summary>
public sealed class ScriptTypes
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.DeclaredOnly;
    private const BindingFlags All = Declared | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    private static readonly HashSet<Type> PlainTypes =
    [
        typeof(object), typeof(string), typeof(decimal), typeof(DateTime), typeof(DateTimeOffset), typeof(TimeSpan), typeof(Guid), typeof(Uri),
        typeof(Exception), typeof(StringBuilder), typeof(Encoding), typeof(CancellationTokenSource),
    ];

    /// <summary>For whoever wants an array of them, or the time of the day.</summary>
    private static readonly Type[] BasicTypes =
    [
        typeof(bool), typeof(char), typeof(sbyte), typeof(byte), typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long),
        typeof(ulong),
        typeof(float), typeof(double), typeof(string), typeof(object), typeof(DateTime),
    ];

    private static readonly string[] PlainNamespaces = ["System.Numerics", "System.Collections", "System.Collections.Generic"];

    private readonly HashSet<Assembly> assemblies = [];
    private readonly Dictionary<string, Type> names = [];
    private readonly HashSet<string> namespaces = [];

    /// <summary>What C# calls as if it belonged to the class of its first argument.</summary>
    private readonly Dictionary<string, List<MethodInfo>> extensions = [];
    private readonly Dictionary<(Type, string, bool IsStatic, bool Writing), Member> members = [];

    /// <summary>What a class has at all, and whether only numbers are keys of its items, so that another text is a mistake.</summary>
    private readonly Dictionary<Type, (HashSet<string> Names, bool HasOnlyNumbers)> known = [];

    /// <summary>An environment was made that sees the program this way.</summary>
    public event Action<LuaRuntime>? Used;

    public ScriptTypes()
    {
        foreach (var type in (Type[])[typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Matrix4x4),
            typeof(Encoding)])
            Alias(type.Name, type);
        foreach (var type in BasicTypes) Alias(type.FullName!, type);
    }

    /// <summary>Lets scripts use the public types of an assembly.</summary>
    public ScriptTypes Open(Assembly assembly)
    {
        if (!assemblies.Add(assembly)) return this;
        known.Clear();
        foreach (var type in assembly.GetExportedTypes())
        {
            if (type.IsNested || type.IsGenericTypeDefinition || IsHidden(type)) continue;
            Alias(type.FullName!, type);
            if (type.IsDefined(typeof(BareNameAttribute), false)) Alias(type.Name, type);
            if (!type.IsAbstract || !type.IsSealed || !type.IsDefined(typeof(ExtensionAttribute), false)) continue;
            foreach (var method in type.GetMethods(Declared | BindingFlags.Static).Where(method => method.IsDefined(typeof(ExtensionAttribute), false)))
            {
                if (!extensions.TryGetValue(method.Name, out var all)) extensions[method.Name] = all = [];
                all.Add(method);
            }
        }

        return this;
    }

    /// <summary>Gives a type another full name.</summary>
    public void Alias(string name, Type type)
    {
        names[name] = type;
        for (var dot = name.LastIndexOf('.'); dot > 0; dot = name.LastIndexOf('.', dot - 1)) namespaces.Add(name[..dot]);
    }

    internal void RaiseUsed(LuaRuntime lua) => Used?.Invoke(lua);

    internal Type? Find(string name) => names.GetValueOrDefault(name);

    internal bool IsNamespace(string name) => namespaces.Contains(name);

    internal Member Find(Type type, string name, bool isStatic, bool writing)
    {
        if (members.TryGetValue((type, name, isStatic, writing), out var member)) return member;
        if (!known.TryGetValue(type, out var own)) known[type] = own = (NamesOf(type), HasOnlyNumbers(type));
        // The keys of a map are asked for here, too, and there is no end to them: nothing is looked up or kept for those.
        if (own.Names.Contains(name) || extensions.ContainsKey(name))
            member = members[(type, name, isStatic, writing)] = Search(type, name, isStatic, writing);
        // Of an enumeration nobody asks for what it may lack.
        return member.Kind == MemberKind.None && (isStatic ? type.IsEnum : own.HasOnlyNumbers) ? new(MemberKind.Unknown) : member;
    }

    private HashSet<string> NamesOf(Type type) =>
    [
        nameof(Array.Length), ConstructorInfo.ConstructorName,
        .. Levels(type, false).SelectMany(level => level.GetMembers(Declared | BindingFlags.Static | BindingFlags.Instance)).Select(member => member.Name),
    ];

    private bool HasOnlyNumbers(Type type) =>
        Levels(type, false).SelectMany(level => level.GetProperties(Declared | BindingFlags.Instance)).Where(property => !IsHidden(property))
            .SelectMany(property => property.GetIndexParameters()).Select(key => key.ParameterType).Distinct().ToArray() is [var only] && only == typeof(int);

    private Member Search(Type type, string name, bool isStatic, bool writing)
    {
        if (name == ConstructorInfo.ConstructorName) return isStatic ? FindConstructors(type) : default;
        if (isStatic) return Search(type, name, true, writing, 1);
        if (type.IsArray && name == nameof(Array.Length)) return Property(typeof(Array).GetProperty(name)!, type, writing);

        // What belongs to the class is found through its objects, too.
        if (Search(type, name, false, writing, 2) is { Kind: not MemberKind.None } own) return own;
        if (Search(type, name, true, writing, 2) is { Kind: not MemberKind.None } common) return common;
        return writing ? default : FindExtensions(type, name);
    }

    private Member FindExtensions(Type type, string name)
    {
        var added = extensions.GetValueOrDefault(name, []).FindAll(method => !IsHidden(method) && Marshalling.IsCallable(method)
            && method.GetParameters()[0].ParameterType is var extended && extended != typeof(object) && extended.IsAssignableFrom(type));
        return added.Count == 0 ? default : Methods([.. added], type, 1);
    }

    /// <param name="first">Where the arguments of a call begin.</param>
    private Member Search(Type type, string name, bool isStatic, bool writing, int first)
    {
        var flags = Declared | (isStatic ? BindingFlags.Static : BindingFlags.Instance);
        var methods = new List<MethodBase>();
        var open = new List<MethodInfo>();
        foreach (var level in Levels(type, isStatic))
        {
            // C# would not see it through the class, either.
            if (level.IsInterface && methods.Count > 0) break;
            foreach (var found in level.GetMember(name, flags))
            {
                if (IsHidden(found)) continue;
                switch (found is MethodInfo generic ? Marshalling.Widen(generic) : found)
                {
                    case FieldInfo field when methods.Count == 0: return Field(field, type, writing);
                    case PropertyInfo property when methods.Count == 0: return Property(property, type, writing);
                    case EventInfo: return new(MemberKind.Unknown, Value: $", but an event: add_{name}(handler)");
                    case Type nested when !writing: return new(MemberKind.Constant, Value: nested);
                    case MethodInfo method when !writing && Marshalling.IsCallable(method):
                        if (!methods.Exists(other => HasSameParameters(other, method))) methods.Add(method);
                        // What looks for something of a type finds anything without one.
                        if (method != found && method.GetParameters().All(parameter => parameter.ParameterType != typeof(EngineObject)))
                            open.Add((MethodInfo)found);
                        break;
                    case MethodInfo { IsGenericMethodDefinition: true } method when !writing && method.GetGenericArguments().Length == 1:
                        open.Add(method);
                        break;
                }
            }
        }

        open.RemoveAll(one => methods.Exists(other => TakesTypeOf(one, other.GetParameters())));
        if (open.Count == 0) return methods.Count == 0 ? default : Methods([.. methods], type, first);
        var typed = new OpenMethods(open, type, first);
        return new(MemberKind.Method, LuaRuntime.AddNative(methods.Count == 0 ? typed.Call : new Overloads([.. methods], type, first, typed).Call));
    }

    /// <summary>As <c>Get(Type)</c> does for <c>Get&lt;T&gt;()</c>.</summary>
    private static bool TakesTypeOf(MethodInfo open, ParameterInfo[] parameters) =>
        parameters.Length == open.GetParameters().Length + 1 && parameters[0].ParameterType == typeof(Type);

    /// <summary>A script may be given a type that it could not name.</summary>
    private Member FindConstructors(Type type)
    {
        if (!IsVisible(type) && !names.ContainsValue(type)) return default;
        if (type.IsAbstract || type.IsSubclassOf(typeof(Delegate)) || type.IsSubclassOf(typeof(Component))) return default;
        var found = type.GetConstructors().Where(constructor => !IsHidden(constructor) && Marshalling.IsCallable(constructor))
            .ToList<MethodBase>();
        if (type.IsValueType && !found.Exists(constructor => constructor.GetParameters().Length == 0))
            found.Add(Marshalling.Helper(type.IsEnum ? nameof(Values.Same) : found.Count > 0 ? nameof(Values.Nothing) : nameof(Values.Empty), type));
        return found.Count == 0 ? default : Methods([.. found], type, 2);
    }

    private static Member Methods(MethodBase[] methods, Type owner, int first) => methods is [var only]
        ? new(MemberKind.Method, Lazily(() => StubCode.Call(only, owner, first)))
        : new(MemberKind.Method, LuaRuntime.AddNative(new Overloads(methods, owner, first).Call));

    private static Member Field(FieldInfo field, Type owner, bool writing)
    {
        if (field.IsLiteral) return writing ? default : new(MemberKind.Constant, Value: field.GetValue(null));
        if (!writing) return new(MemberKind.Getter, Lazily(() => StubCode.Get(field, owner)));
        return field.IsInitOnly ? default : new(MemberKind.Setter, Lazily(() => StubCode.Set(field, owner)));
    }

    private static Member Property(PropertyInfo property, Type owner, bool writing)
    {
        var accessor = writing ? property.GetSetMethod() : property.GetGetMethod();
        if (accessor is null || IsHidden(accessor) || property.GetIndexParameters().Length > 0 || !Marshalling.IsCallable(accessor))
            return default;
        return writing ? new(MemberKind.Setter, Lazily(() => StubCode.Call(accessor, owner, 2)))
            : new(MemberKind.Getter, Lazily(() => StubCode.Get(accessor, owner)));
    }

    /// <summary>A function that compiles itself when it is first called.</summary>
    private static int Lazily(Func<LuaNative> compile)
    {
        var number = 0;
        number = LuaRuntime.AddNative((lua, stack) => LuaRuntime.ReplaceNative(number, compile())(lua, stack));
        return number;
    }

    /// <summary>The class itself, what it derives from and, for what is only there, its interfaces.</summary>
    private IEnumerable<Type> Levels(Type type, bool isStatic)
    {
        for (var level = type; level is not null; level = level.BaseType)
            if (IsVisible(level)) yield return level;
        if (isStatic) yield break;
        // What takes and gives items of their own type comes before what takes any.
        foreach (var contract in type.GetInterfaces().OrderByDescending(contract => contract.IsGenericType))
            if (IsVisible(contract)) yield return contract;
    }

    private bool IsVisible(Type type)
    {
        if (IsHidden(type)) return false;
        if (assemblies.Contains(type.Assembly)) return type.IsVisible || type.IsSubclassOf(typeof(Delegate));
        if (PlainTypes.Contains(type) || PlainNamespaces.Contains(type.Namespace)) return true;
        return type.Assembly == typeof(object).Assembly && (type.IsPrimitive || type.IsArray || type.IsSubclassOf(typeof(MulticastDelegate))
            || (type.FullName?.StartsWith("System.ValueTuple`", StringComparison.Ordinal) ?? false));
    }

    /// <summary>Itself, what it derives from, or the property or event that it serves; and what leads to types that no script can name.</summary>
    private static bool IsHidden(MemberInfo member) => member.IsDefined(typeof(NotForScriptsAttribute), false) || member switch
    {
        Type { BaseType: { } parent } => IsHidden(parent),
        MethodInfo { Name: nameof(GetType) } => true,
        MethodInfo { IsSpecialName: true, DeclaringType: { } type } accessor =>
            type.GetProperties(All).Any(property => IsHidden(property) && property.GetAccessors(true).Contains(accessor))
            || type.GetEvents(All).Any(hidden => IsHidden(hidden) && (hidden.AddMethod == accessor || hidden.RemoveMethod == accessor)),
        _ => false,
    };

    private static bool HasSameParameters(MethodBase a, MethodBase b) =>
        a.GetParameters().Select(parameter => parameter.ParameterType)
            .SequenceEqual(b.GetParameters().Select(parameter => parameter.ParameterType));
}

internal enum MemberKind
{
    None,

    /// <summary>Whoever asks for it has made a mistake; the value may say what he meant.</summary>
    Unknown,
    Method,
    Getter,
    Setter,
    Constant,
}

/// <summary>What a name means for a class: a function that Lua can call, or a value that never changes.</summary>
internal readonly record struct Member(MemberKind Kind, int Native = 0, object? Value = null);
